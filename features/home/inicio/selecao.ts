/*
 * Turns what the app has loaded, and what the member may see, into all that the home shows.
 * selectHome first narrows schedules and children by the session's rights, then leaves the choice
 * of the first card to escolherMomento and of the children's card to escolherKids. It holds no
 * state and can be called again whenever a part arrives; until then the missing part gives an
 * empty list or undefined.
 */
import { escalaCancelada, type ItemDaAgenda, porDia } from '@/core/data/agenda';
import {
  type CheckinDeHoje,
  type GrupoDoCheckin,
  gruposDoCheckinDeHoje,
} from '@/core/data/checkin/kids-checkin';
import type { PresencaDoMembro } from '@/core/data/checkin/presence';
import type { EscalaDoInicio, FilhoDoInicio, HomeData } from '@/core/data/home-data';
import { churchToday, type Instant } from '@/core/domain/church-time';
import { eAdmin, temRecursos } from '@/core/domain/permissions';
import {
  escolherKids,
  escolherMomento,
  type KidsDoInicio,
  type Momento,
} from '@/features/home/inicio/momento';
import {
  canConfirmPresence,
  canShowKids,
  canShowMinistries,
  type SessionState,
} from '@/session/session-kinds';

export type HomeAccess = {
  /** Sees ministries, as against a visitor. */
  internal: boolean;
  kids: boolean;
  /** May confirm the presence at a service in some ministry. */
  presence: boolean;
};

export type HomeSelection = {
  /** Absent while something that it depends on isn't known. */
  moment?: Momento;
  scales: EscalaDoInicio[];
  nextScale?: EscalaDoInicio;
  week: ItemDaAgenda[];
  kids?: KidsDoInicio;
  /** The children who are in their rooms. */
  checkedIn: FilhoDoInicio[];
};

const perfilDe = (session: SessionState) =>
  session.kind === 'approved' ? session.profile : undefined;

/**
 * Before the home data is there, the children count as none; the presence right depends on the
 * session alone.
 */
export function homeAccess(session: SessionState, home: HomeData | undefined): HomeAccess {
  return {
    internal: canShowMinistries(session),
    kids: canShowKids(session, home !== undefined && home.filhos.length > 0),
    presence: canConfirmPresence(session),
  };
}

function escalasVisiveis(session: SessionState, home: HomeData | undefined): EscalaDoInicio[] {
  const perfil = perfilDe(session);
  // A schedule without a ministry can't be checked against a permission, so only an administrator
  // sees it.
  return (home?.escalas ?? []).filter(({ ministerioId }) =>
    ministerioId ? temRecursos(perfil, ministerioId) : eAdmin(perfil),
  );
}

export function selectHome({
  now,
  home,
  events,
  agendaReady,
  presence,
  session,
}: {
  now: Instant;
  home: HomeData | undefined;
  events: readonly ItemDaAgenda[];
  agendaReady: boolean;
  presence: PresencaDoMembro | undefined;
  session: SessionState;
}): HomeSelection {
  const access = homeAccess(session, home);
  const scales = access.internal ? escalasVisiveis(session, home) : [];
  const filhos = access.kids ? (home?.filhos ?? []) : [];
  // The moment and the children's card must not see cancelled events. The full list is still
  // needed below: escalaCancelada finds a cancelled schedule by its cancelled event, and the week
  // keeps such events.
  const eventos = events.filter(({ cancelado }) => !cancelado);
  const hoje = churchToday(now);

  // The presence is waited for only when the member has the right to confirm it; for others it
  // would hold the card back for good.
  const completo =
    home !== undefined && agendaReady && (!access.presence || presence !== undefined);
  // scales itself keeps the cancelled ones; only the moment and the next schedule leave them out.
  const mantidas = scales.filter((escala) => !escalaCancelada(escala, events));
  const moment = completo
    ? escolherMomento({ agora: now, escalas: mantidas, eventos, presenca: presence })
    : undefined;
  // Only "serve-hoje" and "responder" carry a schedule. Its id is left out of the search for the
  // next one, which also skips a second role at the same service.
  const noMomento = moment && 'escala' in moment ? moment.escala.escalaId : undefined;
  return {
    moment,
    scales,
    nextScale:
      moment &&
      mantidas.find(
        ({ escalaId, precisaSubstituto }) => !precisaSubstituto && escalaId !== noMomento,
      ),
    week: agendaReady
      ? porDia(events.filter(({ data }) => data >= hoje))
          .flatMap(({ itens }) => itens)
          .slice(0, 3)
      : [],
    kids: escolherKids({ agora: now, filhos, eventos }),
    checkedIn: filhos.filter(({ jaFezCheckin, motivo }) => jaFezCheckin && motivo !== 'disponivel'),
  };
}

/** Today's check-ins with one code each, of these children alone. */
export function checkedInGroups(
  hoje: CheckinDeHoje | undefined,
  filhos: readonly FilhoDoInicio[],
): GrupoDoCheckin[] {
  if (!hoje) return [];
  // A group may hold children who aren't in filhos. They are taken out of a copy of it, and a
  // group left with nobody is dropped, so no code is shown without a child.
  const ids = new Set(filhos.map(({ criancaId }) => criancaId));
  return gruposDoCheckinDeHoje(hoje)
    .map((grupo) => ({
      ...grupo,
      criancas: grupo.criancas.filter(({ criancaId }) => ids.has(criancaId)),
    }))
    .filter(({ criancas }) => criancas.length > 0);
}
