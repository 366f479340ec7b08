import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { diaComFeira, nomeDoMes, semanaEData } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { QrCode } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { nomeCurto } from '@/design/kit/nomes';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import {
  type MarcaComVolta,
  marcacao,
  voltaDasMarcas,
} from '@/features/team/lista-de-presenca/dados';
import { FolhaDoQr } from '@/features/team/lista-de-presenca/FolhaDoQr';
import { Legenda } from '@/features/team/lista-de-presenca/Legenda';
import { LinhaDaPresenca } from '@/features/team/lista-de-presenca/LinhaDaPresenca';
import { mesDeHoje, SEM_PRESENCA, useListaDoMes } from '@/features/team/lista-de-presenca/leituras';
import { PilulaDeCulto } from '@/features/team/lista-de-presenca/PilulaDeCulto';
import {
  type CelulaDaPresenca,
  cultoInicial,
  fraseDaPessoa,
  fraseDeTodosPresentes,
  type ListaDePresenca,
  NOME_DO_STATUS,
  pessoasDoCulto,
  podeMarcarTodos,
  type StatusDaPresenca,
  statusAoTocar,
  todosPresentes,
  voltaDaCelula,
} from '@/features/team/lista-de-presenca/regras';
import { useChurchToday } from '@/session/use-church-today';

/** Who of a service ministry came to each service of a month, to be corrected by its leaders. */
export function PresencaScreen({ ministerioId }: { ministerioId: string }) {
  const [mes, setMes] = useState(mesDeHoje);
  const { result, observer } = useListaDoMes(ministerioId, mes);
  const qr = useAbertura();
  const estilos = useEstilosDaGestao();
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Lista do mês" aoAtualizar={observer?.refetch}>
      {(gestao) => (
        <>
          <Text style={estilos.textoSecundario}>
            O check-in do time preenche sozinho. Falta e justificativa entram automáticas quando a
            janela fecha; toque numa letra para corrigir.
          </Text>
          <BotaoPilula Icone={QrCode} rotulo="QR da entrada" onPress={() => qr.abrir()} />
          <NavegacaoDoMes mes={mes} aoTrocarMes={(passo) => setMes(somarMeses(mes, passo))} />
          {result?.data ? (
            // The chosen service and what was said of it belong to their month.
            <Mes key={mes} gestao={gestao} mes={mes} lista={result.data} />
          ) : result?.isError ? (
            <ErroDeLeitura texto={SEM_PRESENCA} aoTentar={result.refetch} />
          ) : (
            <Carregando texto="Carregando a presença…" />
          )}
          <FolhaDoQr ministerioId={ministerioId} abertura={qr} />
        </>
      )}
    </TelaDaGestao>
  );
}

type MesProps = { gestao: Gestao; mes: string; lista: ListaDePresenca };

function Mes({ gestao: { resources, ministerio }, mes, lista }: MesProps) {
  const hoje = useChurchToday();
  const [escolhido, setEscolhido] = useState<string>();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível corrigir agora. Verifique a conexão e tente de novo.',
  );
  const estilos = useEstilosDaGestao();
  const { cultos, pessoas } = lista;

  if (pessoas.length === 0) {
    return (
      <Vazio titulo="Ninguém na equipe ainda">
        A presença aparece aqui quando houver pessoas no ministério.
      </Vazio>
    );
  }
  const inicial = cultoInicial(cultos, hoje);
  const culto =
    cultos.find(({ id }) => id === escolhido) ?? cultos.find(({ id }) => id === inicial);
  if (!culto) {
    return (
      <Vazio titulo={`Nenhum culto em ${nomeDoMes(mes)}`}>
        Os cultos vêm da Programação da igreja.
      </Vazio>
    );
  }

  const aberto = { ministerioId: ministerio.id, mes, eventoId: culto.id };
  const doCulto = pessoasDoCulto(pessoas, culto.id);
  const faltando = podeMarcarTodos(culto, hoje) ? todosPresentes(pessoas, culto.id) : [];

  const marcar = (escritas: readonly MarcaComVolta[], texto: string) =>
    escrever(acao, marcacao(resources, aberto, escritas), () => ({
      texto,
      ...voltaDasMarcas(resources, aberto, escritas),
    }));
  const tocar = (
    { pessoaId, nome }: { pessoaId: string; nome: string },
    celula: CelulaDaPresenca,
    tocado: StatusDaPresenca,
  ) => {
    const status = statusAoTocar(celula, tocado);
    const escritas = [{ pessoaId, status, volta: voltaDaCelula(celula) }];
    const como = status
      ? `: ${NOME_DO_STATUS[status].toLowerCase()}.`
      : ': voltou ao que a escala diz.';
    marcar(escritas, `${nomeCurto(nome)}${como}`);
  };
  const marcarTodos = () => {
    const escritas = faltando.map((uma) => ({ ...uma, status: 'presente' as const }));
    marcar(escritas, `${fraseDeTodosPresentes(escritas.length)}.`);
  };

  return (
    <>
      <ScrollView
        horizontal
        aria-label={`Cultos de ${nomeDoMes(mes)}`}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={tela.cultos}
      >
        {cultos.map(({ id, dia, horaInicio, nome }) => (
          <PilulaDeCulto
            key={id}
            titulo={dia.slice(0, 10) === hoje ? 'Hoje' : semanaEData(dia)}
            detalhe={horaInicio}
            ativo={id === culto.id}
            rotuloAcessivel={[diaComFeira(dia), horaInicio, nome].filter(Boolean).join(', ')}
            aoTocar={() => {
              if (id === culto.id) return;
              acao.setAviso(null);
              setEscolhido(id);
            }}
          />
        ))}
      </ScrollView>
      <Cartao style={estilos.cartao}>
        <View>
          <Rotulo>{[diaComFeira(culto.dia), culto.horaInicio].filter(Boolean).join(' · ')}</Rotulo>
          <Text role="heading" style={estilos.subtituloFolha}>
            {culto.nome}
          </Text>
          <Text style={estilos.textoSecundario}>{fraseDaPessoa(doCulto.contagem)}</Text>
        </View>
        {faltando.length > 0 ? (
          <BotaoLargo disabled={acao.ocupado} onPress={marcarTodos}>
            Todos presentes
          </BotaoLargo>
        ) : null}
        <Legenda />
        <CaixaDeAviso acao={acao} />
      </Cartao>
      <Cartao>
        <ListaLonga
          semEstado
          itens={doCulto.pessoas}
          chave={({ pessoaId }) => pessoaId}
          linha={(pessoa, indice) => (
            <LinhaDaPresenca
              pessoa={pessoa}
              primeira={indice === 0}
              baseUrl={resources.api.baseUrl}
              ocupada={acao.ocupado}
              aoEscolher={(status) => tocar(pessoa, pessoa.celula, status)}
            />
          )}
        />
      </Cartao>
    </>
  );
}

const tela = StyleSheet.create({ cultos: { gap: 8, paddingVertical: 2 } });
