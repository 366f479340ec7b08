import type { MinistrySummary } from '@/core/data/ministries';
import { contagem } from '@/core/domain/contagem';
import { API_BASE_URL } from '@/core/settings';
import { corCanonica } from '@/design/color-math';
import { resolveMinistryCoverUrl } from '@/features/ministry-shell/cabecalho/cover-url';
import {
  type MinistryLeader,
  normalizeMinistryLeaders,
} from '@/features/ministry-shell/cabecalho/leaders';
import type { MinistryShellState } from '@/features/ministry-shell/context';
import { SEM_ACESSO_AO_MINISTERIO } from '@/features/ministry-shell/shell-state';

export const DEFAULT_MINISTRY_COLOR = '#833e76';

export const normalizeMinistryColor = (
  cor: string | undefined,
  reserva: string = DEFAULT_MINISTRY_COLOR,
): string => corCanonica(cor) ?? corCanonica(reserva) ?? DEFAULT_MINISTRY_COLOR;

export type MinistryHeaderModel = {
  readonly id: string;
  readonly name: string;
  readonly servico: boolean;
  readonly kindLabel: string;
  readonly pessoasCount: number;
  readonly metaLabel: string;
  readonly color: string;
  readonly coverUrl?: string;
  readonly hasCover: boolean;
  readonly leaders: readonly MinistryLeader[];
  readonly emptyLeadersMessage: string;
};

export function buildMinistryHeaderModel(
  ministerio: MinistrySummary,
  apiBaseUrl: string | undefined,
): MinistryHeaderModel {
  const { id, servico, cor, capa, lideranca } = ministerio;
  const kindLabel = `Ministério de ${servico ? 'serviço' : 'convivência'}`;
  const pessoasCount = Math.max(0, Math.floor(ministerio.pessoasCount));
  const coverUrl = resolveMinistryCoverUrl(capa, apiBaseUrl);
  return {
    id,
    name: ministerio.nome.trim() || 'Ministério',
    servico,
    kindLabel,
    pessoasCount,
    metaLabel:
      pessoasCount > 0
        ? `${kindLabel} · ${contagem(pessoasCount, 'pessoa', 'pessoas')}`
        : kindLabel,
    color: normalizeMinistryColor(cor),
    coverUrl,
    hasCover: coverUrl !== undefined,
    leaders: normalizeMinistryLeaders(lideranca),
    emptyLeadersMessage: 'Ainda sem liderança definida.',
  };
}

type MotivoDaRecusa = Extract<MinistryShellState, { reason: unknown }>['reason'];

export type MinistryHeaderState =
  | { readonly status: 'loading'; readonly message: string }
  | {
      readonly status: 'error';
      readonly reason: MotivoDaRecusa;
      readonly message: string;
      readonly retryLabel: string;
    }
  | {
      readonly status: 'not_found' | 'forbidden';
      readonly reason: MotivoDaRecusa;
      readonly eyebrow: string;
      readonly title: string;
      readonly message: string;
    }
  | { readonly status: 'ready'; readonly header: MinistryHeaderModel };

function semAcesso(reason: MotivoDaRecusa, message: string): MinistryHeaderState {
  const semSessao = reason === 'unauthenticated';
  return {
    status: 'forbidden',
    reason,
    eyebrow: semSessao ? 'Sessão necessária' : 'Acesso restrito',
    title: semSessao ? 'Sessão necessária' : 'Você não tem acesso a este ministério',
    message,
  };
}

/** What the top of the ministry screen says in each state of the shell. */
export function buildMinistryHeaderStateModel(
  state: MinistryShellState,
  apiBaseUrl: string = API_BASE_URL,
): MinistryHeaderState {
  switch (state.status) {
    case 'loading':
      return { status: 'loading', message: 'Carregando ministério...' };
    case 'error':
      return { ...state, status: 'error', retryLabel: 'Tentar novamente' };
    case 'not_found':
      return {
        ...state,
        status: 'not_found',
        eyebrow: state.reason === 'invalid_slug' ? 'Endereço inválido' : 'Indisponível',
        title: 'Ministério não encontrado',
      };
    case 'forbidden':
      return semAcesso(state.reason, state.message);
    case 'ready':
      return state.permissions.areaDoMembro
        ? { status: 'ready', header: buildMinistryHeaderModel(state.ministry, apiBaseUrl) }
        : semAcesso('forbidden', SEM_ACESSO_AO_MINISTERIO);
  }
}

/** Over a cover the name needs room, and more of it where the phone's letters are large. */
export function computeHeaderMinHeight(fontScale: number, comCapa: boolean): number | undefined {
  if (!comCapa) return undefined;
  return Math.round(248 + (Math.max(1, fontScale || 1) - 1) * 48);
}
