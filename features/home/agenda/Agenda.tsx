/*
 * Shows the member's agenda as a strip of seven days with a list, or as a month calendar with a
 * list. The hooks bring events, schedules and today's date; the state holds the raw choices of
 * view, month, day, filter and open event. During render those choices are checked against the
 * current data and turned into periods, which selecao.ts and the core functions use to pick the
 * items for the strip, the calendar and the list. A tap on an event stores its id, and the detail
 * sheet looks the event up again.
 */
import { useRef, useState } from 'react';
import { type ScrollView, Text } from 'react-native';
import { diasDaFaixa, mesesDaJanela, porDia } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { nomeDoMes, somarDias } from '@/core/domain/datas';
import { periodoDoFiltro, somarMeses } from '@/core/domain/meses';
import { CabecaDaAgenda, type VistaDaAgenda } from '@/design/calendar/CabecaDaAgenda';
import { FaixaDeDias } from '@/design/calendar/FaixaDeDias';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import { EventDetail } from '@/design/cards/EventDetail';
import { CalendarDays } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { Vazio } from '@/design/kit/Vazio';
import { TabSkeleton } from '@/design/motion';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Screen } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import { AgendaCalendar } from '@/features/home/agenda/AgendaCalendar';
import { DiasDaAgenda } from '@/features/home/agenda/DiasDaAgenda';
import {
  DIAS_DA_FAIXA,
  type Filtro,
  itensDoPeriodo,
  opcoesDoFiltro,
  periodoDaLista,
} from '@/features/home/agenda/selecao';
import { telasDoMembro } from '@/features/home/telas-do-membro';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';
import { useNativeAgenda, useNativeHome } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';
import { useChurchToday } from '@/session/use-church-today';
import { useDeviceTimeZone } from '@/session/use-device-time-zone';

/**
 * One shared empty list keeps its identity between renders, so the memoised days do not see a new
 * prop while the home is loading.
 */
const NENHUMA: readonly EscalaDoInicio[] = [];
/**
 * Heights of the two placeholder blocks shown until the first events arrive.
 */
const CARREGANDO = [74, 74];

/** What happens at the church and in the member's ministries: the next days, or a whole month. */
export function Agenda() {
  const { session, api } = useSession();
  // ready and error are read together. With both, the failure notice speaks of updating; with an
  // error alone, of loading. The empty notice waits for ready, and the skeleton shows when there
  // are no days, no readiness and no error.
  const { events, ready, error, retry } = useNativeAgenda();
  const inicio = useNativeHome();
  const hoje = useChurchToday();
  const deviceZone = useDeviceTimeZone();
  const cores = useCores();
  const { textoSecundario } = useTextos();
  const refreshControl = usePuxarParaAtualizar(async () => {
    // The events are asked for again without waiting; the pull ends with the refetch of the home
    // below. There, cancelRefetch: false joins a request that is already running instead of
    // starting it over.
    retry();
    await inicio?.refetch({ cancelRefetch: false });
  });
  const rolagem = useRef<ScrollView>(null);

  // These five are the choices as they were made. The values used for drawing are derived from
  // them below, so a choice that no longer fits is passed over without an effect to correct it.
  const [vista, setVista] = useState<VistaDaAgenda>('lista');
  const [mesEscolhido, setMes] = useState<string>();
  const [diaEscolhido, setDia] = useState<string>();
  const [filtroEscolhido, setFiltro] = useState<Filtro>('tudo');
  const [idAberto, setIdAberto] = useState<string>();
  // The touch is answered first, however long a slow phone takes to prepare the sheet.
  const abrir = (id: string) => requestAnimationFrame(() => setIdAberto(id));

  const baseUrl = api?.baseUrl ?? '';
  // Until a month is chosen it follows today: '2025-03-10' gives '2025-03'.
  const mes = mesEscolhido ?? hoje.slice(0, 7);
  const emLista = vista === 'lista';
  // At midnight the strip moves on, and a day chosen in it can no longer be let go there.
  const dia = emLista && diaEscolhido && diaEscolhido < hoje ? undefined : diaEscolhido;

  // Before the home is read there are no schedules, so the filter for where the member serves is
  // not offered yet.
  const escalas = inicio?.data?.escalas ?? NENHUMA;
  const quemVe = { perfil: session.kind === 'approved' ? session.profile : undefined, escalas };
  const opcoes = opcoesDoFiltro(quemVe);
  // The choice itself is kept: it applies again when its option comes back.
  const filtroMarcado = opcoes.find(({ valor }) => valor === filtroEscolhido)?.valor ?? 'tudo';
  // The pills are marked with filtroMarcado, while the strip, the list and the calendar are
  // computed from the value that this hook hands back.
  const filtro = useNoProximoQuadro(filtroMarcado);

  // Both ends count, hence the minus one: from 2025-03-10 the seven days end on 2025-03-16.
  const daFaixa = { de: hoje, ate: somarDias(hoje, DIAS_DA_FAIXA - 1) };
  const faixa = diasDaFaixa(hoje, itensDoPeriodo(events, daFaixa, filtro, quemVe), DIAS_DA_FAIXA);
  // The list has its own period, longer than the strip's when no day is chosen, and just that day
  // when one is.
  const daLista = periodoDaLista({ vista, hoje, mes, dia });
  const dias = porDia(itensDoPeriodo(events, daLista, filtro, quemVe));

  // Items by day for the calendar's dots. The period is the month as periodoDoFiltro gives it,
  // without the cut at today that the list makes. In the list view no calendar is drawn, so the
  // work is spared.
  const doMes = new Map(
    emLista
      ? []
      : porDia(itensDoPeriodo(events, periodoDoFiltro('mes', hoje, mes), filtro, quemVe)).map(
          ({ dia: doDia, itens }) => [doDia, itens],
        ),
  );

  // Found by id on each render, so the open sheet follows updated event data. When the id is no
  // longer found, the state is cleared during render; the condition is then false, which keeps
  // this from looping.
  const aberto = events.find(({ id }) => id === idAberto);
  // Gone from the agenda: closed, and not opened again should it come back.
  if (idAberto !== undefined && !aberto) setIdAberto(undefined);

  // The chosen day is dropped with the view, as a day picked in the calendar may lie outside the
  // strip. The chosen month stays.
  const trocarVista = (nova: VistaDaAgenda) => {
    setVista(nova);
    setDia(undefined);
  };
  // A second tap on the marked day lets it go, and the list returns to its full period.
  const escolherDia = (tocado: string) => setDia(tocado === dia ? undefined : tocado);

  const verMes = () => {
    trocarVista('mes');
    // Its button stands at the end of the page, the calendar at the top.
    rolagem.current?.scrollTo({ y: 0, animated: false });
  };

  return (
    <>
      <Screen scrollRef={rolagem} refreshControl={refreshControl}>
        <CabecaDaAgenda
          titulo="Agenda"
          rotulo="Como ver a agenda"
          meses={emLista ? mesesDaJanela(faixa) : nomeDoMes(mes)}
          vista={vista}
          aoMudar={trocarVista}
        />
        <FiltrosEmPilula
          rotulo="Filtrar a agenda"
          valor={filtroMarcado}
          opcoes={opcoes}
          aoMudar={setFiltro}
        />
        {emLista ? (
          <FaixaDeDias dias={faixa} escolhido={dia} aoEscolher={escolherDia} />
        ) : (
          <AgendaCalendar
            month={mes}
            today={hoje}
            selectedDay={dia}
            eventsByDay={doMes}
            navigate={(passo) => {
              // Steps from the month on display, even if none was chosen yet: from '2025-03' one
              // step forward stores '2025-04', and from then on the month no longer follows today.
              setMes(somarMeses(mes, passo));
              // A day of the month just left would keep the list on a date that the calendar no
              // longer shows.
              setDia(undefined);
            }}
            choose={escolherDia}
            legend={
              <Legenda comMinisterios={events.some(({ origem }) => origem === 'ministerio')} />
            }
          />
        )}
        {emLista || dia ? null : (
          <Text style={textoSecundario}>
            Toque num dia para ver só ele. Abaixo, o que ainda vem neste mês.
          </Text>
        )}
        {error ? (
          <FalhaDaLeitura
            texto={
              ready
                ? 'Não foi possível atualizar agenda.'
                : 'Não foi possível carregar todos os eventos da agenda.'
            }
            aoTentar={retry}
          />
        ) : null}
        {dias.length > 0 ? (
          <DiasDaAgenda
            dias={dias}
            hoje={hoje}
            escalas={escalas}
            baseUrl={baseUrl}
            deviceZone={deviceZone}
            abrir={abrir}
          />
        ) : ready ? (
          <Vazio titulo={nadaEm(dia, vista)}>
            {filtro === 'tudo' ? 'Escolha outro dia ou veja o mês.' : 'Tente outro filtro.'}
          </Vazio>
        ) : error ? null : (
          <TabSkeleton heights={CARREGANDO} label="Carregando agenda" />
        )}
        {emLista && !dia ? (
          <BotaoLargo secundaria onPress={verMes}>
            <CalendarDays size={18} color={cores.texto} />
            Ver o mês inteiro
          </BotaoLargo>
        ) : null}
      </Screen>
      <EventDetail
        event={aberto}
        close={() => setIdAberto(undefined)}
        podeAbrir={telasDoMembro(session, (inicio?.data?.filhos.length ?? 0) > 0)}
        baseUrl={baseUrl}
      />
    </>
  );
}

/**
 * The chosen day comes first, whatever the view. The "duas semanas" in the text must agree with
 * DIAS_DA_LISTA in selecao.ts, which is 14.
 */
function nadaEm(dia: string | undefined, vista: VistaDaAgenda): string {
  if (dia) return 'Nada neste dia';
  return vista === 'lista' ? 'Nada nas próximas duas semanas' : 'Nada neste mês';
}

/**
 * The entry for ministries depends on the loaded events before filtering, so it does not come and
 * go with the chosen filter.
 */
function Legenda({ comMinisterios }: { comMinisterios: boolean }) {
  const { dado, agora, primaria } = useCores();
  return (
    <>
      <ItemDaLegenda tipo="ponto" cor={dado}>
        Culto
      </ItemDaLegenda>
      <ItemDaLegenda tipo="ponto" cor={agora}>
        Evento
      </ItemDaLegenda>
      {comMinisterios ? (
        <ItemDaLegenda tipo="ponto" cor={primaria}>
          Ministérios
        </ItemDaLegenda>
      ) : null}
    </>
  );
}
