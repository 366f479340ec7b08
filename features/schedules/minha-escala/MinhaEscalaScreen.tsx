/*
 * Shows a member's schedules in one ministry and lets each be answered on its card. The lines from
 * useLinhasDaEscala feed both the answering hook and selectMyScheduleLines, whose result
 * SuasEscalas lays out and draws through ScheduleCard. An answer goes from the card to
 * handleRespond, and its busy and optimistic states come back to the card by escalaId. Hooks run
 * before the early returns for no permission, failure and loading.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { escalaCancelada } from '@/core/data/agenda';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { diaEHora } from '@/core/domain/datas';
import { eAdmin } from '@/core/domain/permissions';
import { Vazio } from '@/design/kit/Vazio';
import { useAbrirEm } from '@/design/list/a-vista';
import { TabSkeleton } from '@/design/motion';
import { type MinistryTabScreenProps, useMinistryShell } from '@/features/ministry-shell/context';
import { ALTURAS_DO_ESQUELETO } from '@/features/ministry-shell/MinistryShellScreen';
import { AcimaDasEscalas, useDesenharJunto } from '@/features/schedules/AcimaDasEscalas';
import { myAvailabilityOptions } from '@/features/schedules/disponibilidade/availability-data';
import type { Indisponibilidade } from '@/features/schedules/disponibilidade/indisponibilidade';
import { FalhaDaPrimeiraLeitura, SEM_PERMISSAO } from '@/features/schedules/FalhaDaLeitura';
import {
  findHighlightedSchedule,
  selectMyScheduleLines,
} from '@/features/schedules/minha-escala/my-schedules';
import { ScheduleCard } from '@/features/schedules/minha-escala/ScheduleCard';
import { SuasEscalas } from '@/features/schedules/minha-escala/SuasEscalas';
import type { EstadoDasRespostas } from '@/features/schedules/respostas/respostas';
import { useRespostaDaEscala } from '@/features/schedules/respostas/use-resposta-da-escala';
import { useLinhasDaEscala } from '@/features/schedules/use-linhas-da-escala';
import { useMemberQuery, useNativeAgenda } from '@/session/member-resources';
import { useChurchToday } from '@/session/use-church-today';

type MinhaEscalaScreenProps = MinistryTabScreenProps & {
  /** What the ministry's leaders see first. */
  lideranca?: ReactNode;
};

/**
 * One shared empty list keeps the same reference from render to render, which a literal in the
 * hook would not.
 */
const NENHUMA: readonly Indisponibilidade[] = [];

/** The member's own schedules in a ministry, each to be answered where it stands. */
export function MinhaEscalaScreen({
  ministry,
  permissions,
  highlightedScaleId,
  lideranca,
}: MinhaEscalaScreenProps) {
  const { user } = useMinistryShell();
  const hoje = useChurchToday();
  // No scheduleResult at all means that the member may not read the schedules. A result without
  // data is still loading or has failed.
  const { scheduleResult, lines } = useLinhasDaEscala(ministry.id, permissions);
  const podeLer = scheduleResult !== undefined;
  // Data alone is not enough to draw: until this turns true the skeleton stays, even with the
  // lines at hand.
  const pronta = useDesenharJunto(scheduleResult?.data !== undefined);
  // All these states are kept by escalaId. Answering is enabled only for those who can read the
  // schedules.
  const { handleRespond, busyScales, optimisticByScale, feedback, recusas, aoRecusar } =
    useRespostaDaEscala({ ministerioId: ministry.id, lines, enabled: podeLer });
  // Asked for only with the right to read the schedules, and then only with the ministry's
  // availability permission or for an admin.
  const indisponibilidades = useMinhaIndisponibilidade(
    podeLer && (permissions.indisponibilidade || eAdmin(user)),
  );
  const { events } = useNativeAgenda();
  // A schedule that is only the ministry's is not on the church's agenda, so an event called off
  // at the same time must not cancel it. One such line is enough to tell.
  const cancelada = ({ escalaId, data, horaInicio }: EscalaDoInicio) =>
    !lines.some((linha) => linha.escalaId === escalaId && linha.soDoMinisterio) &&
    escalaCancelada({ data, horaInicio }, events);
  const escalas = selectMyScheduleLines(lines, user?.pessoaId, hoje, ministry);
  // The cards are compared with item by reference, so the schedules handed to desenhar must be
  // these same objects and not copies.
  const destaque = findHighlightedSchedule(escalas, highlightedScaleId);
  // Waits for the drawing as well as the match, since the View that takes this ref does not exist
  // while the skeleton shows.
  const destacada = useAbrirEm(pronta && destaque.item !== undefined);

  // This return and those below must stay after the hooks, which have to run in the same order on
  // every render.
  if (!scheduleResult) return <Vazio titulo={SEM_PERMISSAO} />;
  const { data, error, refetch } = scheduleResult;
  // The failure takes the whole screen only while there is no data. If a later read fails, the old
  // schedules stay and AcimaDasEscalas gets the error.
  if (!data || !pronta) {
    return error && !data ? (
      <FalhaDaPrimeiraLeitura error={error} oQue="suas escalas" aoTentar={refetch} />
    ) : (
      <TabSkeleton heights={ALTURAS_DO_ESQUELETO} label="Carregando escalas" />
    );
  }

  // With a highlighted id the list opens on a month, the schedule's own if found and otherwise the
  // current one; without an id it opens on seven days. The outer key keeps a card's place by
  // schedule, while the inner one follows the answer.
  return (
    <View style={estilos.coluna}>
      {lideranca}
      <AcimaDasEscalas
        ministerioId={ministry.id}
        aviso={feedback}
        recusas={textosDasRecusas(recusas, escalas)}
        falha={error}
        oQue="suas escalas"
        aoTentar={refetch}
      />
      {escalas.length === 0 ? (
        <Vazio titulo="Você não está em nenhuma escala próxima">
          Quando a liderança publicar uma escala com você, ela aparece aqui para confirmar.
        </Vazio>
      ) : (
        <SuasEscalas
          escalas={escalas}
          cancelada={cancelada}
          hoje={hoje}
          periodoInicial={highlightedScaleId ? 'mes' : '7dias'}
          mesInicial={destaque.month ?? hoje.slice(0, 7)}
          indisponibilidades={indisponibilidades}
          corDoMinisterio={ministry.cor}
          desenhar={(escala) => (
            <View key={escala.escalaId} ref={escala === destaque.item ? destacada : undefined}>
              <ScheduleCard
                // A card whose answer the church has changed starts anew, with its sheet.
                key={`${escala.confirmada}:${escala.precisaSubstituto}`}
                escala={escala}
                highlighted={escala === destaque.item}
                cancelada={cancelada(escala)}
                canRespond
                busy={busyScales[escala.escalaId]}
                optimisticStatus={optimisticByScale[escala.escalaId]}
                onRespond={handleRespond}
                onLateError={aoRecusar}
              />
            </View>
          )}
        />
      )}
    </View>
  );
}

/**
 * Refused requests arrive by escalaId, detached from their cards, so each text has to say which
 * schedule it is about.
 */
const textosDasRecusas = (
  recusas: EstadoDasRespostas['recusas'],
  escalas: readonly EscalaDoInicio[],
): string[] =>
  Object.entries(recusas).flatMap(([id, texto]) => {
    // An empty list makes flatMap leave the entry out.
    if (!texto) return [];
    const escala = escalas.find(({ escalaId }) => escalaId === id);
    // A refusal can outlast its schedule in the list. Its text is then shown without day and hour
    // rather than lost.
    if (!escala) return [texto];
    const quando = diaEHora(escala.data ?? '', escala.horaInicio);
    return [`O pedido de substituto para ${quando} não foi enviado. ${texto}`];
  });

/** Only for the calendar's marks: without it, they are missing and nothing else. */
function useMinhaIndisponibilidade(pode: boolean): readonly Indisponibilidade[] {
  // Without the right, no options are passed. No result, loading and failure without data all end
  // in the same empty list.
  return useMemberQuery(pode ? myAvailabilityOptions : undefined)?.data ?? NENHUMA;
}

const estilos = StyleSheet.create({ coluna: { gap: 14 } });
