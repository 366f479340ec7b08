/*
 * Draws one month of a ministry's team, with how often each person serves. The chosen month
 * decides what is read; once read, the data goes to `Contagem`, which has `quantasVezes` work out
 * the figures and the ordered rows. Tapping a row opens a sheet with that person's services. The
 * only state kept here besides the month is the id of the person whose sheet is open.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type MesDeEscalas, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { contagem } from '@/core/domain/contagem';
import { diaPorExtenso, horaDoCulto, mesSemAno, semanaEData } from '@/core/domain/datas';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { Barra } from '@/design/kit/Barra';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { GradeDeNumeros } from '@/design/kit/Numero';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useMesDaTela } from '@/features/schedule-building/mes-da-tela';
import { NumeroContado } from '@/features/schedule-building/NumeroContado';
import {
  quantasVezes,
  type VezesDaPessoa,
} from '@/features/schedule-building/quantas-vezes/quantas-vezes';
import { falhaDaLideranca, semQuebra, umaCasa } from '@/features/schedule-building/textos';

const escalas = (n: number) => contagem(n, 'escala', 'escalas');

/** How often each one of the team serves in a month. */
export function QuantasVezesScreen({ ministerioId }: { ministerioId: string }) {
  const { mes, trocarMes } = useMesDaTela(1);
  // The month is part of what is read, so changing it leads to another reading. There may be no
  // reading at all, hence the optional `refetch` below.
  const leitura = useLeituraDaGestao(ministerioId, (api, scope) =>
    mesDeEscalasOptions(api, scope, ministerioId, mes),
  );
  // The month navigation stands outside `Lida`, so the month can still be changed while one is
  // loading or has failed.
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Quantas vezes" aoAtualizar={leitura?.refetch}>
      {({ resources: { scope } }) => (
        <>
          <NavegacaoDoMes mes={mes} aoTrocarMes={trocarMes} />
          <Lida
            leitura={leitura}
            falha={falhaDaLideranca('Não foi possível carregar o mês. Verifique a conexão.')}
            carregando="Carregando o mês…"
          >
            {(dados) => <Contagem dados={dados} baseUrl={scope.baseUrl} />}
          </Lida>
        </>
      )}
    </TelaDaGestao>
  );
}

/**
 * Works everything out again from `dados` at each drawing. If three people serve 2, 1 and 0 times,
 * the figures read "1,0", "0–2" and 1, the last one marked as an alert. With an empty team the
 * figures are zeros and a notice takes the place of the list.
 */
function Contagem({ dados, baseUrl }: { dados: MesDeEscalas; baseUrl: string }) {
  const estilos = useEstilosDaGestao();
  // Holds a `pessoaId`, not a row, so an open sheet follows the data when the month is read again.
  const folha = useAbertura<string>();
  const { linhas, media, minimo, maximo, semEscala, escala } = quantasVezes(dados);
  // Taken from the data and not from the navigation, so the headings name the month that the
  // figures belong to.
  const mes = mesSemAno(dados.mes);
  // Undefined when the id matches no one, as when the person has left the team since. The sheet
  // then counts as closed, even if `folha` still says open.
  const aberta = linhas.find(({ pessoa }) => pessoa.pessoaId === folha.com);
  return (
    <>
      <Cartao style={estilos.cartao}>
        <GradeDeNumeros>
          <NumeroContado valor={umaCasa(media)} legenda="escalas por pessoa, em média" />
          <NumeroContado
            valor={`${minimo}–${maximo}`}
            legenda="de quem serve menos a quem serve mais"
          />
          <NumeroContado
            valor={semEscala}
            legenda={semEscala === 1 ? 'pessoa ainda sem escala' : 'pessoas ainda sem escala'}
            alerta={semEscala > 0}
          />
        </GradeDeNumeros>
      </Cartao>
      {linhas.length === 0 ? (
        <Vazio titulo="Ninguém na equipe como voluntário ainda">
          Quem entra na equipe aparece aqui com quantas vezes serve no mês.
        </Vazio>
      ) : (
        <>
          <Rotulo role="heading" style={estilos.rotuloSecao}>{`Equipe em ${mes}`}</Rotulo>
          <Cartao>
            <ListaLonga
              semEstado
              itens={linhas}
              chave={({ pessoa }) => pessoa.pessoaId}
              linha={(linha, indice) => (
                <LinhaDaPessoa
                  linha={linha}
                  primeira={indice === 0}
                  escala={escala}
                  baseUrl={baseUrl}
                  aoTocar={() => folha.abrir(linha.pessoa.pessoaId)}
                />
              )}
            />
          </Cartao>
        </>
      )}
      <Folha
        aberta={folha.aberta && aberta !== undefined}
        aoMudar={folha.fechar}
        titulo={aberta?.pessoa.nome ?? ''}
        subtitulo={aberta && `${escalas(aberta.n)} em ${mes}`}
      >
        {aberta ? <CultosDaPessoa linha={aberta} mes={mes} /> : null}
      </Folha>
    </>
  );
}

type LinhaDaPessoaProps = {
  linha: VezesDaPessoa;
  primeira: boolean;
  /** What a full bar stands for. */
  escala: number;
  baseUrl: string;
  /**
   * Opens the sheet of this row's person.
   */
  aoTocar: () => void;
};

/**
 * One person's row: the services in brief, the count, and a bar for the share of `escala`. With
 * `n` 2 and `escala` 4 the bar is half full. `escala` must not be 0; `quantasVezes` keeps it at 1
 * or more. Someone with no service gets a text in the alert colour instead of dates.
 */
function LinhaDaPessoa({
  linha: { pessoa, n, cultos },
  primeira,
  escala,
  baseUrl,
  aoTocar,
}: LinhaDaPessoaProps) {
  const estilos = useEstilosDaGestao();
  const { alerta } = useCores();
  const { pessoaId, nome, foto } = pessoa;
  // Day and hour are held together by unbreakable spaces, so a line can break only after the comma
  // between two services. The row shows two lines at most; the sheet has the full list.
  const quando = cultos.map(({ data, hora }) =>
    semQuebra(`${semanaEData(data)} · ${horaDoCulto(hora)}`),
  );
  return (
    <Linha
      primeira={primeira}
      testID={`quantas-${pessoaId}`}
      inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} />}
      titulo={<Text style={estilos.forte}>{nome}</Text>}
      subtitulo={
        <Text numberOfLines={2} style={[estilos.ajudaDoCampo, n === 0 && { color: alerta }]}>
          {quando.join(', ') || 'Nenhum culto ainda'}
        </Text>
      }
      fim={
        <View style={estilosDaLinha.vezes}>
          <Text style={estilos.forte}>{n}</Text>
          <Barra fracao={n / escala} style={estilosDaLinha.barra} />
        </View>
      }
      accessibilityLabel={`${nome}: ${escalas(n)} no mês. Toque para ver os cultos.`}
      onPress={aoTocar}
    />
  );
}

/**
 * What the sheet shows of one person. Its list can use `eventoId` as key because `quantasVezes`
 * joins several roles at one service into one entry.
 */
function CultosDaPessoa({ linha: { pessoa, cultos }, mes }: { linha: VezesDaPessoa; mes: string }) {
  const estilos = useEstilosDaGestao();
  // `funcoes` are the person's roles in the team; what they do at a given service is that
  // service's own `funcao`. Serving together is mentioned only beside a spouse's name.
  const { funcoes, conjugeNome, servemJuntos } = pessoa;
  return (
    <View style={estilos.folha}>
      {funcoes.length > 0 ? (
        <Text style={estilos.textoSecundario}>{`Funções: ${funcoes.join(' · ')}`}</Text>
      ) : null}
      {conjugeNome ? (
        <Text style={estilos.textoSecundario}>
          {`Casado(a) com ${conjugeNome}${servemJuntos ? ' · servem juntos' : ''}`}
        </Text>
      ) : null}
      {cultos.length === 0 ? (
        <Vazio titulo="Nenhum culto ainda">{`Ainda não está em nenhuma escala de ${mes}.`}</Vazio>
      ) : (
        <Cartao>
          {cultos.map(({ eventoId, nome, data, hora, funcao }, indice) => (
            <Linha
              key={eventoId}
              primeira={indice === 0}
              titulo={`${diaPorExtenso(data)} · ${horaDoCulto(hora)}`}
              subtitulo={`${nome} · ${funcao}`}
            />
          ))}
        </Cartao>
      )}
    </View>
  );
}

/**
 * The fixed width gives the bars of all rows the same full length, so they can be compared.
 * `stretch` is needed because the centred column would otherwise not widen the bar.
 */
const estilosDaLinha = StyleSheet.create({
  vezes: { width: 56, alignItems: 'center', gap: 4 },
  barra: { alignSelf: 'stretch' },
});
