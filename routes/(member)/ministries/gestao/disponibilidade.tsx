/*
 * Shows availability as schedule building needs it, through the management route; members have a
 * separate screen.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { DisponibilidadeScreen } from '@/features/schedule-building/disponibilidade/DisponibilidadeScreen';

export default function DisponibilidadeRoute() {
  return <RotaDaGestao Tela={DisponibilidadeScreen} />;
}
