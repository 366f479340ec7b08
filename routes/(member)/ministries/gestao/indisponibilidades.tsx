/*
 * Shows the times when people are unavailable by handing their screen to the management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { IndisponibilidadesScreen } from '@/features/schedule-building/indisponibilidades/IndisponibilidadesScreen';

export default function IndisponibilidadesRoute() {
  return <RotaDaGestao Tela={IndisponibilidadesScreen} />;
}
