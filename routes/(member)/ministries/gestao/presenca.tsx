/*
 * Serves the attendance screen at this address by handing its component to RotaDaGestao.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { PresencaScreen } from '@/features/team/lista-de-presenca/PresencaScreen';

export default function PresencaRoute() {
  return <RotaDaGestao Tela={PresencaScreen} />;
}
