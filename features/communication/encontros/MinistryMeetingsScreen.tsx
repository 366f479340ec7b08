/*
 * Shows one ministry's meetings in a tab, as a list from today on or as a month calendar, and lets
 * the member answer them in a sheet. The screen holds the reading, the open sheet and the answer
 * under way, while Encontros holds the choice of view, month and day and filters what it is given.
 * A tap on a card goes up as an id, which the screen looks up in the current list on each drawing,
 * so the sheet follows new data. Feedback on an answer appears in the sheet while that is open on
 * the same meeting, and on the page once it is closed.
 */
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { diasDaFaixa, MINISTRY_AGENDA_TABLES, mesesDaJanela } from '@/core/data/agenda';
import type { MinistrySummary } from '@/core/data/ministries';
import { contagem } from '@/core/domain/contagem';
import { nomeDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { CabecaDaAgenda, type VistaDaAgenda } from '@/design/calendar/CabecaDaAgenda';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { DiaDeEventos } from '@/design/calendar/DiaDeEventos';
import { FaixaDeDias } from '@/design/calendar/FaixaDeDias';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { CalendarDays } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Vazio } from '@/design/kit/Vazio';
import { AVista } from '@/design/list/a-vista';
import { ListaLonga } from '@/design/list/ListaLonga';
import { TabSkeleton } from '@/design/motion';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { AtalhoDaComunicacao } from '@/features/communication/AtalhoDaComunicacao';
import {
  groupMeetingsByDay,
  nativeMinistryMeetingsOptions,
  selectMinistryMeetings,
} from '@/features/communication/encontros/dados';
import { MinistryMeetingCard } from '@/features/communication/encontros/MinistryMeetingCard';
import { MinistryMeetingDetail } from '@/features/communication/encontros/MinistryMeetingDetail';
import {
  type MeetingFeedback,
  respostaAgora,
  toggleMinistryMeetingRsvp,
} from '@/features/communication/encontros/responder';
import type { MinistryMeeting } from '@/features/communication/registros';
import { canAccessMemberMinistryList } from '@/features/ministry-shell/access';
import { normalizeMinistryColor } from '@/features/ministry-shell/cabecalho/header-model';
import {
  type MinistryTabEntry,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { useChurchToday } from '@/session/use-church-today';
import { useDeviceTimeZone } from '@/session/use-device-time-zone';

const CARREGANDO = [148];
const DIAS_DA_FAIXA = 7;

/** What a ministry of fellowship gathers for, and who comes. */
function MinistryMeetingsScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const { user, api, cache, scope, subscription } = useMinistryShell();
  const podeVer = permissions.areaDoMembro && canAccessMemberMinistryList(user);
  const leitura = useLeituraAoVivo(
    podeVer ? nativeMinistryMeetingsOptions : undefined,
    MINISTRY_AGENDA_TABLES,
  );
  const hoje = useChurchToday();
  const [enviando, setEnviando] = useState(false);
  // A ref because it changes at once; enviando is state and reaches the button only with the next
  // drawing.
  const respondendo = useRef(false);
  const [ouvida, setResposta] = useState<MeetingFeedback>();
  const folha = useAbertura<string>();

  // Stands below the hooks, which must run on each drawing. It also narrows user, api, cache,
  // scope and subscription for the code after it.
  if (!podeVer || !user || !api || !cache || !scope || !subscription) {
    return (
      <Vazio titulo="Você não tem acesso a estes encontros">
        Esta seção é reservada a quem tem acesso à área do membro deste ministério.
      </Vazio>
    );
  }

  const { data, isError, isFetchedAfterMount } = leitura ?? {};
  const encontros = data && selectMinistryMeetings(data, ministry.id, hoje);
  // Undefined also while nothing has been read, which is why the closing below asks for encontros
  // too: a list still loading must not shut the sheet.
  const aberto = encontros?.find(({ id }) => id === folha.com);
  // Gone from the list: its sheet goes too.
  if (folha.aberta && encontros && !aberto) folha.fechar();
  const { pessoaId } = user;
  // What was heard is passed through respostaAgora on each drawing, together with the list of the
  // moment. Show resposta, not the stored ouvida.
  const resposta = respostaAgora(ouvida, encontros, pessoaId);
  const idAberto = aberto?.id;
  // Feedback on another meeting must not appear in this one's sheet.
  const respostaDoAberto = resposta?.meetingId === idAberto ? resposta : undefined;

  const abrir = (id: string) => {
    // Otherwise the feedback on an earlier answer could still stand in the sheet when the same
    // meeting is opened again.
    setResposta(undefined);
    folha.abrir(id);
  };
  // The caller has already found de to be there: without a pessoaId the sheet gets no onToggleRsvp
  // at all.
  const responder = async (meeting: MinistryMeeting, de: string) => {
    // Two taps can come before the next drawing has disabled the button.
    if (respondendo.current) return;
    respondendo.current = true;
    setEnviando(true);
    setResposta(undefined);
    const { isActive } = subscription;
    setResposta(
      await toggleMinistryMeetingRsvp({ api, cache, scope, pessoaId: de, meeting, isActive }),
    );
    respondendo.current = false;
    setEnviando(false);
  };

  // A list from before this mount is held back from Encontros, though the sheet's lookup and the
  // error text already use it. If the fetch fails with a list at hand, list and message stand
  // together and the text says "atualizar" instead of "carregar".
  return (
    <>
      {permissions.podeEscrever ? (
        <AtalhoDaComunicacao
          secao="agenda"
          rotulo={ministry.servico ? 'Nova reunião' : 'Novo encontro'}
          ministerioId={ministry.id}
        />
      ) : null}
      <Encontros
        ministry={ministry}
        hoje={hoje}
        // Others answer all the time: what was read an hour ago is no answer to who is coming.
        encontros={isFetchedAfterMount ? encontros : undefined}
        pessoaId={pessoaId}
        falha={
          isError && isFetchedAfterMount ? (
            <ErroDeLeitura
              texto={`Não foi possível ${data ? 'atualizar' : 'carregar'} os encontros deste ministério.`}
              rotulo="Tentar novamente"
              aoTentar={leitura?.refetch}
            />
          ) : null
        }
        aviso={folha.aberta ? null : <CaixaDeAviso aviso={resposta} deFolha />}
        aoAbrir={abrir}
      />
      <MinistryMeetingDetail
        meeting={aberto}
        aberta={folha.aberta}
        aoFechar={folha.fechar}
        ministryColor={ministry.cor}
        pessoaId={pessoaId}
        pending={enviando}
        feedback={respostaDoAberto}
        onToggleRsvp={aberto && pessoaId ? () => responder(aberto, pessoaId) : undefined}
        lider={permissions.podeEscrever}
      />
    </>
  );
}

type EncontrosProps = {
  ministry: MinistrySummary;
  hoje: string;
  /** Missing until they have been read since the tab was opened. */
  encontros: readonly MinistryMeeting[] | undefined;
  pessoaId: string | undefined;
  /**
   * Null when there is nothing to report. Encontros also reads it to tell a failure from a reading
   * still on its way.
   */
  falha: ReactNode;
  aviso: ReactNode;
  aoAbrir: (id: string) => void;
};

function Encontros({ ministry, hoje, encontros, pessoaId, falha, aviso, aoAbrir }: EncontrosProps) {
  const { primaria, texto } = useCores();
  const { textoSecundario } = useTextos();
  const deviceZone = useDeviceTimeZone();
  const [vista, setVista] = useState<VistaDaAgenda>('lista');
  // Undefined until an arrow is used, so the month shown follows hoje. Once set, it outlasts a
  // change of view.
  const [mesEscolhido, setMes] = useState<string>();
  const [diaEscolhido, setDia] = useState<string>();
  const emLista = vista === 'lista';
  // At midnight the strip moves on, and a day chosen in it can no longer be let go there.
  const dia = emLista && diaEscolhido && diaEscolhido < hoje ? undefined : diaEscolhido;
  const mes = mesEscolhido ?? hoje.slice(0, 7);
  const cor = normalizeMinistryColor(ministry.cor, primaria);

  const faixa = diasDaFaixa(hoje, encontros ?? [], DIAS_DA_FAIXA);
  // A chosen day wins in both views. Without one, the list takes everything from today on, not
  // just the strip's seven days, and the month takes what begins with its prefix. With hoje at
  // 2027-03-10, the list drops 2027-03-09 and keeps 2027-04-02; the month 2027-03 does the
  // reverse. Plain string comparison works because the dates are written year first with padded
  // numbers.
  const mostrados = (encontros ?? []).filter(({ data }) =>
    dia ? data === dia : emLista ? data >= hoje : data.startsWith(mes),
  );
  const trocarVista = (nova: VistaDaAgenda) => {
    setVista(nova);
    // A day picked in the calendar may lie outside the strip, which would leave nothing there to
    // tap to let it go.
    setDia(undefined);
  };
  // A second tap on the chosen day lets it go and brings back the whole list or month.
  const escolherDia = (tocado: string) => setDia(tocado === dia ? undefined : tocado);

  // The lower part has four outcomes, tried in this order: meetings to show, a list that was read
  // but has none for this choice, a failure, whose message already stands above, and a reading
  // still under way, which gets the skeleton. The empty text must not come before encontros is
  // there, or it would claim that nothing is planned while loading.
  return (
    <>
      {/* The button that opens the month stands at the end of the page. */}
      <AVista novidade={!emLista} style={estilos.mes}>
        <CabecaDaAgenda
          titulo="Encontros"
          rotulo="Como ver os encontros"
          meses={emLista ? mesesDaJanela(faixa) : nomeDoMes(mes)}
          vista={vista}
          aoMudar={trocarVista}
        />
        {emLista ? (
          <FaixaDeDias dias={faixa} escolhido={dia} aoEscolher={escolherDia} cor={cor} />
        ) : (
          <CalendarioDoMes
            mes={mes}
            hoje={hoje}
            selecionado={dia}
            aoTrocarMes={(passo) => {
              // Counts from the month on show, since mesEscolhido may still be undefined.
              setMes(somarMeses(mes, passo));
              // The day goes before the month in the filter, so keeping it would leave the old
              // day's meetings under the new month.
              setDia(undefined);
            }}
            aoEscolher={escolherDia}
            marca={(doMes) => {
              // Counts in encontros and not in mostrados, or choosing one day would wipe the dots
              // off the others.
              const quantos = (encontros ?? []).filter(({ data }) => data === doMes).length;
              // One dot for each meeting, so three on a day give three dots; a day without any
              // gets no mark.
              return quantos > 0
                ? {
                    pontos: Array.from({ length: quantos }, () => cor),
                    rotulo: contagem(quantos, 'encontro', 'encontros'),
                  }
                : undefined;
            }}
          />
        )}
      </AVista>
      {emLista || dia ? null : (
        <Text style={textoSecundario}>
          Toque num dia para ver só ele. Use as setas para ver os meses anteriores.
        </Text>
      )}
      {falha}
      {aviso}
      <AVista novidade={dia}>
        {mostrados.length > 0 ? (
          <ListaLonga
            semEstado
            itens={groupMeetingsByDay(mostrados)}
            chave={(grupo) => grupo.dia}
            intervalo={20}
            linha={(grupo) => (
              <DiaDeEventos dia={grupo.dia} hoje={hoje}>
                {grupo.itens.map((meeting) => (
                  <MinistryMeetingCard
                    key={meeting.id}
                    meeting={meeting}
                    ministryColor={ministry.cor}
                    pessoaId={pessoaId}
                    deviceZone={deviceZone}
                    onPress={aoAbrir}
                  />
                ))}
              </DiaDeEventos>
            )}
          />
        ) : encontros ? (
          <NenhumEncontro vista={vista} dia={dia} />
        ) : falha ? null : (
          <TabSkeleton heights={CARREGANDO} label="Carregando encontros" />
        )}
      </AVista>
      {emLista && !dia ? (
        <BotaoLargo secundaria onPress={() => trocarVista('mes')}>
          <CalendarDays size={18} color={texto} />
          Ver o mês inteiro
        </BotaoLargo>
      ) : null}
      <View style={estilos.dica}>
        <CalendarDays size={18} color={textoSecundario.color} />
        <Text style={[textoSecundario, estilos.textoDaDica]}>
          {`Aqui aparecem só os encontros de ${ministry.nome}. Para ver a agenda da igreja, toque em `}
          <Text style={estilos.forte}>Agenda</Text>
          {' no menu abaixo.'}
        </Text>
      </View>
    </>
  );
}

function NenhumEncontro({ vista, dia }: { vista: VistaDaAgenda; dia: string | undefined }) {
  // The one case in which nothing at all lies ahead, so there is no other day to suggest.
  if (vista === 'lista' && !dia) {
    return (
      <Vazio titulo="Nenhum encontro marcado">
        Quando a liderança marcar um encontro, ele aparece aqui.
      </Vazio>
    );
  }
  // Reached from the strip with a day chosen, or from the month with or without one; only the day
  // decides the title.
  return (
    <Vazio titulo={dia ? 'Nenhum encontro neste dia' : 'Nenhum encontro neste mês'}>
      Escolha outro dia ou outro mês.
    </Vazio>
  );
}

/**
 * The screen itself isn't exported: this entry is how the shell gets hold of it.
 */
export const ministryTab: MinistryTabEntry = {
  id: 'encontros',
  label: MINISTRY_TAB_LABELS.encontros,
  ready: true,
  Screen: MinistryMeetingsScreen,
};

const estilos = StyleSheet.create({
  mes: { gap: 14 },
  dica: { flexDirection: 'row', gap: 10, paddingVertical: 4 },
  textoDaDica: { flex: 1 },
  forte: { fontFamily: theme.fonts.bold },
});
