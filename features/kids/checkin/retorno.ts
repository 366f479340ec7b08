import type { CheckinDeHoje, OpcaoCheckin } from '@/core/data/checkin/kids-checkin';
import { kidsAvailableIds } from '@/core/data/checkin/kids-checkin-rules';
import type { KidsOutcomeBanner } from '@/features/kids/checkin/visao';

/** What the last check-in or check-out said, and of which service it spoke. */
export type Retorno = {
  banner: KidsOutcomeBanner;
  /** Those whom it has brought into their rooms. */
  entraram: readonly string[];
  /** Who could go in when it was said. */
  podiam: ReadonlySet<string>;
  /** What was known of the rooms by then: on a bad line, still that of before the check-in. */
  sabido: CheckinDeHoje | undefined;
  /** For a failure that leaves open what became of it: whether it has arrived after all. */
  chegou?: (hoje: CheckinDeHoje) => boolean;
};

/**
 * A banner goes with its service: once the children it speaks of have left their rooms, or once a room
 * has opened for somebody since. "Check-in feito" over the evening's service would leave them outside.
 * A failure goes once the rooms show that it was none.
 */
export function aindaVale(
  { entraram, podiam, sabido, chegou }: Retorno,
  opcoes: readonly OpcaoCheckin[],
  hoje: CheckinDeHoje,
): boolean {
  const abriu = [...kidsAvailableIds(opcoes, hoje)].some((id) => !podiam.has(id));
  const dentro = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  const sairam = hoje !== sabido && entraram.length > 0 && !entraram.some((id) => dentro.has(id));
  return !abriu && !sairam && !chegou?.(hoje);
}
