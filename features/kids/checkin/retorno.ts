import type { CheckinDeHoje, OpcaoCheckin } from '@/core/data/kids-checkin';
import { kidsAvailableIds } from '@/core/data/kids-checkin-rules';
import type { KidsOutcomeBanner } from '@/features/kids/checkin/visao';

/** What the last check-in or check-out said, and of which service it spoke. */
export type Retorno = {
  banner: KidsOutcomeBanner;
  /** Those whom it has brought into their rooms. */
  entraram: readonly string[];
  /** Who could go in when it was said. */
  podiam: ReadonlySet<string>;
};

/**
 * A banner goes with its service: once the children it speaks of have left their rooms, or once a room
 * has opened for somebody since. "Check-in feito" over the evening's service would leave them outside.
 */
export function aindaVale(
  { entraram, podiam }: Retorno,
  opcoes: readonly OpcaoCheckin[],
  hoje: CheckinDeHoje,
): boolean {
  const abriu = [...kidsAvailableIds(opcoes, hoje)].some((id) => !podiam.has(id));
  const dentro = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  return !abriu && (entraram.length === 0 || entraram.some((id) => dentro.has(id)));
}
