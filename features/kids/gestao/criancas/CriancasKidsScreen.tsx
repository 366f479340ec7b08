/*
 * Lists the children of one ministry with search and filters, and registers new ones. Criancas
 * holds the readings, the filters and how many rows may be drawn, while Lista picks the matching
 * children and cuts them to that number. A new child goes through the sheet: abrir prepares what
 * the registration needs, cadastrar writes it and, once it succeeds, notes the route of the new
 * record before the sheet closes. The same acao serves the sheet and the notice on the screen, so
 * the notice is drawn there only while the sheet is shut.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Text } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { rotaDaGestao } from '@/core/rotas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { ChevronRight } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { useFolhaQueLeva } from '@/design/kit/folha-que-leva';
import { Linha } from '@/design/kit/Linha';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import type { OpcaoDeEscolha } from '@/design/kit/OpcaoDeEscolha';
import { Rosto } from '@/design/kit/Rosto';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { type FichaAberta, FolhaDaCrianca } from '@/features/kids/gestao/criancas/FolhaDaCrianca';
import {
  cadastroDaCrianca,
  novaFicha,
  relerAposRecusa,
} from '@/features/kids/gestao/criancas/gravar-ficha';
import {
  type FiltroDasCriancas,
  filtrarCriancas,
  nomesParaBusca,
  type ResumoDasCriancas,
  resumoDasCriancas,
  type SituacaoDasCriancas,
  subtituloDaCrianca,
} from '@/features/kids/gestao/criancas/regras';
import { useCriancasKids, useTurmasKids } from '@/features/kids/gestao/leituras';
import type { Crianca, Turma } from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

/** All children whom the kids' team looks after. */
export const CriancasKidsScreen = ({ ministerioId }: { ministerioId: string }) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Crianças e responsáveis"
    exige="kids"
    aoAtualizar={useReler(ministerioId)}
  >
    {(gestao) => <Criancas gestao={gestao} />}
  </TelaDaGestao>
);

/** So many at first, and so many more at each press. */
const DE_CADA_VEZ = 60;

function Criancas({ gestao: { resources, ministerio } }: { gestao: Gestao }) {
  const criancas = useCriancasKids(ministerio.id);
  // Kept as read, undefined included, because no answer yet and no classes at all lead to
  // different screens: the class filter goes away only when the list is known to be empty.
  const turmasLidas = useTurmasKids(ministerio.id)?.data;
  // For places that only go through the classes. Before they are read, the class filter holds just
  // the option for all of them.
  const turmas = turmasLidas ?? [];
  const acao = useAcao(
    relerAposRecusa(resources, ministerio.id),
    'Não foi possível salvar a ficha. Verifique a conexão.',
  );
  const [busca, setBusca] = useState('');
  // Begins with the one option that is offered even before the children have been read.
  const [situacao, setSituacao] = useState<SituacaoDasCriancas>('ativas');
  // Empty means every class, the same value as the first option of that filter.
  const [turmaId, setTurmaId] = useState('');
  // A limit for the rows drawn, not a count of them; it may well pass the number of matches.
  const [mostradas, setMostradas] = useState(DE_CADA_VEZ);
  const { folha, seguir, levarA } = useFolhaQueLeva<FichaAberta>();
  // After a failed reading there is no summary even if older data is still held. The numbers then
  // show a dash, and the count of children awaiting review falls back to 0.
  const resumo = criancas?.data && !criancas.isError ? resumoDasCriancas(criancas.data) : undefined;

  /** Another filter begins at the top again. */
  const filtrar =
    <T,>(por: (valor: T) => void) =>
    (valor: T) => {
      // Wraps any of the three setters, so none of them can change the filter and leave the limit
      // behind. With 180 rows allowed after two presses for more, one more letter in the search
      // brings the limit back to 60.
      por(valor);
      setMostradas(DE_CADA_VEZ);
    };
  const abrir = () => {
    // The sheet shows the same acao, so without this it would open with the message of an earlier
    // write.
    acao.setAviso(null);
    // Made once for each opening and not at each save: a second try from the same sheet hands over
    // the same nova as the first.
    folha.abrir({ nova: novaFicha(criancas?.data) });
  };
  const cadastrar = async (ficha: Crianca) => {
    // What the sheet was opened with. If nothing is there, the empty object leaves nova undefined
    // and the next line ends without writing.
    const { nova } = folha.com ?? {};
    if (!nova) return;
    const escrita = cadastroDaCrianca(resources, ministerio.id, ficha, nova);
    // The callback runs on success with the new child, whose id is needed for the route, and the
    // text it returns is the notice.
    const salvou = await escrever(acao, escrita, ({ id }) => {
      // The route is only handed over here. The sheet gets seguir as the step for when it has
      // finished closing, so this must come before folha.fechar.
      levarA(rotaDaGestao('kids-crianca', ministerio.id, { crianca: id }));
      return 'Criança cadastrada. Agora ligue os responsáveis.';
    });
    // After a failure the sheet stays open with all that was typed, and the message is shown
    // inside it.
    if (salvou) folha.fechar();
  };

  // Only the list stands inside Lida. The summary, the button and the filters are drawn at once
  // and don't wait for the children.
  return (
    <>
      <Resumo resumo={resumo} />
      <BotaoLargo onPress={abrir}>Nova criança</BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <CampoDeBusca
        rotulo="Buscar"
        placeholder="Nome ou apelido da criança"
        valor={busca}
        aoMudar={filtrar(setBusca)}
      />
      <FiltrosEmPilula
        rotulo="Situação"
        valor={situacao}
        aoMudar={filtrar(setSituacao)}
        // Until it is known whether any child awaits review, the filters after that one have no place.
        opcoes={situacoes(resumo?.revisao ?? 0).slice(0, criancas?.data ? undefined : 1)}
      />
      {turmasLidas?.length === 0 ? null : (
        <FiltrosEmPilula
          rotulo="Turma"
          valor={turmaId}
          aoMudar={filtrar(setTurmaId)}
          opcoes={[
            { valor: '', rotulo: 'Todas as turmas' },
            ...turmas.map(({ id, nome }) => ({ valor: id, rotulo: nome })),
          ]}
        />
      )}
      {/* It stays while it is read again: whoever comes back from a record goes on with the next child. */}
      <Lida leitura={criancas} antiga="esconder" carregando="Carregando crianças…">
        {(lista) => (
          <Lista
            criancas={lista}
            filtro={{ busca, situacao, turmaId }}
            turmas={turmas}
            mostradas={mostradas}
            aoMostrarMais={() => setMostradas(mostradas + DE_CADA_VEZ)}
            ministerioId={ministerio.id}
            baseUrl={resources.api.baseUrl}
          />
        )}
      </Lida>
      <FolhaDaCrianca
        folha={folha}
        aoTerminarDeFechar={seguir}
        turmas={turmasLidas}
        baseUrl={resources.api.baseUrl}
        acao={acao}
        aoSalvar={cadastrar}
      />
    </>
  );
}

/**
 * The active ones must stay first, since the caller cuts the options to that single one until the
 * children are read. With 3 awaiting review there are four options, the second reading "Aguardando
 * revisão (3)"; with 0 there are three.
 */
const situacoes = (revisao: number): OpcaoDeEscolha<SituacaoDasCriancas>[] => [
  { valor: 'ativas', rotulo: 'Ativas' },
  ...(revisao > 0
    ? [{ valor: 'revisao' as const, rotulo: `Aguardando revisão (${revisao})` }]
    : []),
  { valor: 'inativas', rotulo: 'Inativas' },
  { valor: 'todas', rotulo: 'Todas' },
];

/** It has its place from the beginning: the buttons below must not move under a finger. */
function Resumo({ resumo }: { resumo: ResumoDasCriancas | undefined }) {
  const estilos = useEstilosDaGestao();
  const { destrutivo } = useCores();
  return (
    <Cartao style={estilos.cartao}>
      <GradeDeNumeros>
        <Numero valor={resumo?.total ?? '—'} rotulo="Crianças" />
        <Numero
          valor={resumo?.comAlergia ?? '—'}
          rotulo="Com alergia"
          cor={resumo?.comAlergia ? destrutivo : undefined}
        />
        <Numero valor={resumo?.semImagem ?? '—'} rotulo="Sem autorização de imagem" />
      </GradeDeNumeros>
    </Cartao>
  );
}

type ListaProps = {
  /**
   * All children as read, before any filter; Lista needs them whole to tell an empty register from
   * a filter without matches.
   */
  criancas: readonly Crianca[];
  filtro: FiltroDasCriancas;
  turmas: readonly Turma[];
  /**
   * The most rows to draw, counted after filtering.
   */
  mostradas: number;
  aoMostrarMais: () => void;
  ministerioId: string;
  baseUrl: string;
};

/**
 * Keeps no state: the filter and the limit come from Criancas, so they outlive the list when Lida
 * takes it away during a reading.
 */
function Lista({
  criancas,
  filtro,
  turmas,
  mostradas,
  aoMostrarMais,
  ministerioId,
  baseUrl,
}: ListaProps) {
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  // Made by map over the same array, so each entry has the index of its child. Sorting or
  // filtering one of the two before the next line would pair names with the wrong children.
  const nomes = criancas.map(nomesParaBusca);
  const achadas = filtrarCriancas(criancas, filtro, nomes);
  // May be negative. With 130 matches and 60 shown, 70 are left; after one press 120 are shown and
  // 10 are left; after another the limit is 180 and the result is -50, so the total takes the
  // place of the button.
  const restantes = achadas.length - mostradas;

  // Asked before the filter's result, because an empty register also has no matches and would
  // otherwise advise another name or filter where there is nobody to find.
  if (criancas.length === 0) {
    return (
      <Vazio titulo="Nenhuma criança cadastrada">
        Cadastre a primeira criança pelo botão acima.
      </Vazio>
    );
  }
  // Here there are children, but none fits the search, the situation and the class together.
  if (achadas.length === 0) {
    return <Vazio titulo="Nenhuma criança encontrada">Tente outro nome ou outro filtro.</Vazio>;
  }
  // The number on the button is everything still hidden, while one press adds 60 at most.
  return (
    <>
      <Cartao>
        <ListaLonga
          semEstado
          itens={achadas.slice(0, mostradas)}
          chave={({ id }) => id}
          linha={(crianca, indice) => (
            <LinhaDaCrianca
              crianca={crianca}
              subtitulo={subtituloDaCrianca(crianca, turmas, hoje)}
              primeira={indice === 0}
              baseUrl={baseUrl}
              aoAbrir={() =>
                router.navigate(rotaDaGestao('kids-crianca', ministerioId, { crianca: crianca.id }))
              }
            />
          )}
        />
      </Cartao>
      {restantes > 0 ? (
        <BotaoLargo secundaria onPress={aoMostrarMais}>
          {`Mostrar mais (${restantes})`}
        </BotaoLargo>
      ) : (
        <Text style={estilos.textoSecundario}>
          {contagem(achadas.length, 'criança', 'crianças')}
        </Text>
      )}
    </>
  );
}

/**
 * The row only draws: its second line is worked out by Lista, which has the classes and today's
 * date, and Lista also decides where a press leads.
 */
type LinhaDaCriancaProps = {
  crianca: Crianca;
  subtitulo: string;
  primeira: boolean;
  baseUrl: string;
  aoAbrir: () => void;
};

function LinhaDaCrianca({ crianca, subtitulo, primeira, baseUrl, aoAbrir }: LinhaDaCriancaProps) {
  const { textoSecundario } = useCores();
  // An inactive child is drawn paler but can still be pressed, since its record is where it is
  // made active again.
  const { nome, foto, ativo } = crianca;
  return (
    <Linha
      primeira={primeira}
      inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={40} />}
      titulo={nome}
      subtitulo={subtitulo}
      fim={<ChevronRight size={18} color={textoSecundario} />}
      accessibilityLabel={`${nome}. ${subtitulo}`}
      onPress={aoAbrir}
      style={!ativo && { opacity: 0.6 }}
    />
  );
}
