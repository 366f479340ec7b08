/*
 * Decides, without touching screen or network, who may enter the check-in, what it offers and how
 * an outcome is worded. The screen asks the guard first and then has the view model built from
 * each reading; `registrar.ts` uses the remaining functions once a send has ended.
 */
import { ApiError } from '@/core/api/errors';
import type { PresencaDoMembro, ServicePresenceOutcome } from '@/core/data/checkin/presence';
import { CHURCH_TIME_LABEL, type EventTime, eventTime } from '@/core/domain/church-time';
import { formatarHoraCurta } from '@/core/domain/datas';
import { canShowMinistries, type SessionState } from '@/session/session-kinds';

export const resolvePresenceGuard = (session: SessionState): 'allowed' | 'denied' =>
  session.kind === 'approved' && canShowMinistries(session) ? 'allowed' : 'denied';

export type PresenceViewModel = {
  /** There is a ministry in which the member's presence counts. */
  hasAccess: boolean;
  hasCulto: boolean;
  canRegister: boolean;
  cultoTime?: EventTime;
  windowSummary?: string;
  /** In place of the button. */
  closedWindowMessage?: string;
};

export function buildPresenceViewModel(presenca: PresencaDoMembro): PresenceViewModel {
  const { culto, aberta, abreAs, fechaAs, registrada, ministerios } = presenca;
  const hasAccess = ministerios.length > 0;
  // The member still has something to do here. Both `canRegister` and `closedWindowMessage` need
  // it and split on `aberta`, so they can't appear together.
  const espera = hasAccess && culto !== undefined && !registrada;
  // The limit that matters next. With a window from 18:30 to 20:00, an open check-in shows its
  // end, 20:00, and a closed one its opening, 18:30. If that hour is missing, there is no summary.
  const limite = aberta ? fechaAs : abreAs;
  const quando = abreAs ? `abre às ${formatarHoraCurta(abreAs)}` : 'está fechado no momento';
  return {
    hasAccess,
    hasCulto: culto !== undefined,
    canRegister: espera && aberta,
    cultoTime: culto?.horaInicio ? eventTime(culto.dia, culto.horaInicio) : undefined,
    windowSummary: limite && `check-in ${aberta ? 'até' : 'abre às'} ${formatarHoraCurta(limite)}`,
    closedWindowMessage:
      espera && !aberta ? `O check-in deste culto ${quando} (${CHURCH_TIME_LABEL}).` : undefined,
  };
}

export type PresenceOutcomeBanner = {
  tone: 'success' | 'info' | 'error';
  title: string;
  detail?: string;
};

export function describePresenceOutcome(resultado: ServicePresenceOutcome): PresenceOutcomeBanner {
  // Here the presence was found on the server after the send had seemed to fail, so it counts as a
  // success whatever the earlier state was.
  if (resultado.kind === 'recovered') {
    return {
      tone: 'success',
      title: 'Conexão oscilou, mas sua presença já estava confirmada',
      detail: 'O estado foi sincronizado com o servidor sem repetir o envio.',
    };
  }
  return resultado.alreadyRegistered
    ? { tone: 'info', title: 'Presença já registrada neste culto' }
    : { tone: 'success', title: 'Presença registrada com sucesso' };
}

export const describePresenceFailure = (erro: unknown): PresenceOutcomeBanner => ({
  tone: 'error',
  title: 'Não foi possível registrar presença',
  detail: erro instanceof ApiError ? erro.message : 'Não foi possível registrar agora.',
});

/**
 * The phone vibrates for a presence that has just been confirmed, recovered ones included, but not
 * when the answer is that it was already registered.
 */
export const shouldTriggerPresenceHaptic = (resultado: ServicePresenceOutcome): boolean =>
  resultado.kind === 'recovered' || !resultado.alreadyRegistered;
