/*
 * Turns the lines of a ministry into schedules and shows them in one of three modes: full cards by
 * day, compact cards by month, or a calendar. The schedules pass through the applied filters and,
 * outside the calendar, through the chosen period, before they are grouped. Mode, period, filters,
 * day and month are held here rather than in the views, so they survive when a view is replaced.
 * Answers, summaries and the target to open at are also read here and handed down by the
 * schedule's id.
 */
import { router } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { MinistrySummary } from '@/core/data/ministries';
import { linhaDaData } from '@/core/domain/datas';
import { canalDaEscala, rotaDaConversa, rotaDoCulto } from '@/core/rotas';
import { ESPACO_DO_BOTAO_FLUTUANTE } from '@/design/kit/BotaoFlutuante';
import { Segmentos } from '@/design/kit/Segmentos';
import { useAbrirEm } from '@/design/list/a-vista';
import { FadeIn } from '@/design/motion';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { useTemCamadaFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { temEscalasDoTime } from '@/features/ministry-shell/tab-choice';
import { AcimaDasEscalas } from '@/features/schedules/AcimaDasEscalas';
import { CartaoDaEscala } from '@/features/schedules/CartaoDaEscala';
import { BotaoDoFunil } from '@/features/schedules/equipe/BotaoDoFunil';
import { BotaoDoModo } from '@/features/schedules/equipe/BotaoDoModo';
import { CabecalhoDoDia } from '@/features/schedules/equipe/CabecalhoDoDia';
import { CalendarioDasEscalas } from '@/features/schedules/equipe/CalendarioDasEscalas';
import { CartaoCompacto } from '@/features/schedules/equipe/CartaoCompacto';
import { FolhaDeFiltros } from '@/features/schedules/equipe/FolhaDeFiltros';
import {
  FILTROS_VAZIOS,
  type FiltrosDasEscalas,
  filtrarEscalas,
  opcoesDosFiltros,
} from '@/features/schedules/equipe/filtros-das-escalas';
import { ListaDasEscalas } from '@/features/schedules/equipe/ListaDasEscalas';
import { useModoDasEscalas } from '@/features/schedules/equipe/modo-das-escalas';
import { NenhumaEscala } from '@/features/schedules/equipe/NenhumaEscala';
import {
  agruparPorDia,
  agruparPorMes,
  escalasDoPeriodo,
  montarEscalasDoMinisterio,
  type PeriodoDasEscalas,
} from '@/features/schedules/escala-do-ministerio';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { useRespostaDaEscala } from '@/features/schedules/respostas/use-resposta-da-escala';
import { useResumosDasEscalas } from '@/features/schedules/use-resumos-das-escalas';
import { useNativeAgenda } from '@/session/member-resources';
import { useChurchToday } from '@/session/use-church-today';

type EscalasDaEquipeProps = {
  ministry: MinistrySummary;
  /** Sees how the month's posts are filled. */
  lideranca: boolean;
  /** The schedule that the member came for. */
  destacada: string | null;
  /**
   * Serve twice: the schedules are built from them, and the hook for answers works on the same
   * lines.
   */
  linhas: readonly LinhaDaEscala[];
  /** Why the lines may be out of date. */
  falha: Error | null;
  /**
   * Handed to the notices at the top, next to falha.
   */
  aoTentar: () => void;
};

/** Coming and past schedules by day, by month or in the calendar, and the filters that narrow them. */
export function EscalasDaEquipe({
  ministry,
  lideranca,
  destacada,
  linhas,
  falha,
  aoTentar,
}: EscalasDaEquipeProps) {
  const { id, nome, cor, abas } = ministry;
  const { user, api } = useMinistryShell();
  const hoje = useChurchToday();
  const temCamada = useTemCamadaFlutuante();
  // The system's letter size widens the periods' minimum, but by no more than 1.3: at scale 1 it
  // is 160, at scale 2 it is 208 and not 320.
  const { fontScale } = useWindowDimensions();

  // Undefined while there is no user; the schedules are built again once it is known.
  const pessoaId = user?.pessoaId;
  // The same schedules while their lines are the same: an answer draws its own card and no other.
  const { events } = useNativeAgenda();
  // The memo also keeps the identity of the schedules, on which the memoised cards and the
  // comparison with buscada rely.
  const escalas = useMemo(
    () => montarEscalasDoMinisterio(linhas, pessoaId, events),
    [linhas, pessoaId, events],
  );
  // Undefined when destacada is null or its schedule isn't among the lines. The lists compare by
  // identity with this object, so filters and groupings have to pass on the same objects, not
  // copies.
  const buscada = escalas.find(({ escalaId }) => escalaId === destacada);
  // The hook learns whether there is a schedule to open at. Its ref goes to the target card in the
  // lists, and to the whole calendar in the other mode.
  const destino = useAbrirEm(buscada !== undefined);

  const [modo, trocarModo] = useModoDasEscalas();
  // Only the first render counts: with hoje 2024-05-10, a wanted schedule of 2024-05-03 opens the
  // past ones, and one of today or later the coming ones. A different destacada later on doesn't
  // move the period, the day or the month.
  const [periodo, setPeriodo] = useState<PeriodoDasEscalas>(
    buscada && buscada.data < hoje ? 'anteriores' : 'proximas',
  );
  const [filtros, setFiltros] = useState(FILTROS_VAZIOS);
  const [filtrando, setFiltrando] = useState(false);
  // Starts on the wanted schedule's day, or on today without one.
  const [dia, setDia] = useState(buscada?.data ?? hoje);
  // Derived from the day at the start only; from then on the calendar sets each on its own.
  const [mes, setMes] = useState(dia.slice(0, 7));

  // Taken as the earliest, which holds only while the schedules are in order of time.
  const [primeira] = escalas;
  // Summaries are needed from the first schedule on, or from today if none is past. With the first
  // on 2024-03-02 and hoje 2024-05-10 they start at 2024-03-02; with an empty list they start at
  // 2024-05-10.
  const { porEscala } = useResumosDasEscalas(
    id,
    primeira && primeira.data < hoje ? primeira.data : hoje,
    temEscalasDoTime(ministry),
  );
  // The two records are looked up by the schedule's id for each card, while feedback is shown
  // once, above them all.
  const { handleRespond, busyScales, optimisticByScale, feedback } = useRespostaDaEscala({
    ministerioId: id,
    lines: linhas,
    enabled: true,
  });

  const noCalendario = modo === 'calendario';
  // Takes the filters as an argument, so the applied ones and the copy in the sheet go through the
  // same rule. Songs come from the summaries: a schedule without one gives undefined, not an empty
  // list.
  const filtrar = (escolhidos: FiltrosDasEscalas) =>
    filtrarEscalas(escalas, escolhidos, (escalaId) =>
      porEscala.get(escalaId)?.listaDeMusicas.map(({ musicaId }) => musicaId),
    );
  const filtradas = filtrar(filtros);
  // The calendar shows past and coming days alike, so the period isn't applied there. The empty
  // list doesn't lead to the empty message, as the calendar is checked for first when drawing.
  const doPeriodo = noCalendario ? [] : escalasDoPeriodo(filtradas, periodo, hoje);

  // From a card here the member can only confirm; no other answer is sent by this function.
  const confirmar = (escalaId: string) => {
    handleRespond(escalaId, { confirmada: true });
  };
  // Shared by all three modes.
  const abrir = (escalaId: string) => router.navigate(rotaDoCulto(id, escalaId));
  // The conversation's channel is worked out from the schedule's id.
  const conversar = (escalaId: string) =>
    router.navigate(rotaDaConversa(id, canalDaEscala(escalaId)));

  const comRepertorio = abas.includes('repertorio');
  // The key made of mode and period mounts the content anew when either changes, which plays the
  // fade again and drops any state kept inside it. New filters don't change the key, so the view
  // stays mounted. The room at the end is left only for leaders, and only when there is a floating
  // layer.
  return (
    <FadeIn style={estilos.coluna}>
      <AcimaDasEscalas
        ministerioId={id}
        aviso={feedback}
        falha={falha}
        oQue="as escalas"
        aoTentar={aoTentar}
      />
      <View style={estilos.barra}>
        {noCalendario ? null : (
          <Segmentos
            rotulo="Quais escalas"
            opcoes={PERIODOS}
            valor={periodo}
            aoMudar={setPeriodo}
            style={[
              estilos.periodos,
              { minWidth: LARGURA_DOS_PERIODOS * Math.min(fontScale, 1.3) },
            ]}
          />
        )}
        <View style={estilos.botoes}>
          <BotaoDoModo modo={modo} aoTrocar={trocarModo} />
          <BotaoDoFunil filtros={filtros} aoAbrir={() => setFiltrando(true)} />
        </View>
      </View>

      <FadeIn key={`${modo} ${periodo}`}>
        {noCalendario ? (
          <View ref={destino}>
            <CalendarioDasEscalas
              escalas={filtradas}
              mes={mes}
              aoTrocarMes={setMes}
              selecionado={dia}
              aoEscolher={setDia}
              hoje={hoje}
              ministerioId={id}
              ministerio={nome}
              corDoMinisterio={cor}
              lideranca={lideranca}
              comRepertorio={comRepertorio}
              porEscala={porEscala}
              optimisticByScale={optimisticByScale}
              onAbrir={abrir}
            />
          </View>
        ) : doPeriodo.length === 0 ? (
          <NenhumaEscala
            periodo={periodo}
            filtros={filtros}
            aoLimparFiltros={() => setFiltros(FILTROS_VAZIOS)}
          />
        ) : modo === 'lista' ? (
          <ListaDasEscalas
            grupos={agruparPorMes(doPeriodo)}
            alvo={buscada?.escalaId}
            alvoRef={destino}
            cabecalho={({ titulo }) => <NomeDoMes titulo={titulo} />}
            cartao={(escala) => (
              <CartaoCompacto
                escala={escala}
                destacada={escala === buscada}
                resumo={porEscala.get(escala.escalaId)}
                linhaDeData={linhaDaData(escala.data, hoje)}
                ministerio={nome}
                corDoMinisterio={cor}
                comRepertorio={comRepertorio}
                estadoOtimista={optimisticByScale[escala.escalaId]}
                onAbrir={abrir}
              />
            )}
          />
        ) : (
          <ListaDasEscalas
            grupos={agruparPorDia(doPeriodo, hoje)}
            alvo={buscada?.escalaId}
            alvoRef={destino}
            cabecalho={(grupo) => <CabecalhoDoDia dia={grupo} />}
            cartao={(escala) => (
              <CartaoDaEscala
                escala={escala}
                destacada={escala === buscada}
                resumo={porEscala.get(escala.escalaId)}
                corDoMinisterio={cor}
                nomeDoMinisterio={nome}
                comRepertorio={comRepertorio}
                comConversa={abas.includes('conversa')}
                baseUrl={api?.baseUrl ?? ''}
                estadoOtimista={optimisticByScale[escala.escalaId]}
                enviando={busyScales[escala.escalaId]}
                onConfirmar={confirmar}
                onAbrir={abrir}
                onConversa={conversar}
              />
            )}
          />
        )}
      </FadeIn>
      {lideranca && temCamada ? <View style={estilos.sobOBotao} /> : null}

      <FolhaDeFiltros
        aberta={filtrando}
        aoFechar={() => setFiltrando(false)}
        filtros={filtros}
        aoAplicar={(escolhidos) => {
          // Both changes are made in one event, so React draws them together: the new result
          // appears as the sheet closes.
          setFiltros(escolhidos);
          setFiltrando(false);
        }}
        opcoes={() =>
          opcoesDosFiltros(
            escalas,
            [...porEscala.values()].flatMap(({ listaDeMusicas }) => listaDeMusicas),
          )
        }
        contar={(escolhidos) => {
          // Follows the same steps as the screen: filters first, then the period unless the
          // calendar is shown. If 8 schedules pass and 3 of them lie in the chosen period, the
          // lists count 3 and the calendar 8.
          const passam = filtrar(escolhidos);
          return (noCalendario ? passam : escalasDoPeriodo(passam, periodo, hoje)).length;
        }}
        ministerio={nome}
      />
    </FadeIn>
  );
}

/** What the names of the periods need, in letters of the usual size. */
const LARGURA_DOS_PERIODOS = 160;

/**
 * The const assertion keeps each valor a literal, so that setPeriodo accepts it; as plain strings
 * they wouldn't fit the type.
 */
const PERIODOS = [
  { valor: 'proximas', rotulo: 'Próximas' },
  { valor: 'anteriores', rotulo: 'Anteriores' },
] as const;

/**
 * A component of its own because it calls a hook, which the cabecalho callback of the list must
 * not do.
 */
function NomeDoMes({ titulo }: { titulo: string }) {
  return (
    <Text role="heading" style={porTema[useEsquemaDeCor()].mes}>
      {titulo}
    </Text>
  );
}

/**
 * Without colours, so one set serves both schemes. The automatic left margin keeps the buttons at
 * the right edge even in the calendar, where the periods aren't drawn.
 */
const estilos = StyleSheet.create({
  coluna: { gap: 14 },
  // On a narrow screen, or in large letters, the buttons move to a line of their own.
  barra: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  periodos: { flex: 1 },
  botoes: { flexDirection: 'row', gap: 8, marginLeft: 'auto' },
  sobOBotao: { height: ESPACO_DO_BOTAO_FLUTUANTE },
});

/**
 * Only the month's name needs a colour from the theme, so it alone is kept by scheme.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    mes: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 22,
      color: cores.texto,
    },
  }),
);
