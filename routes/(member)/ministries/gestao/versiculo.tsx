/*
 * Gives VersiculoDaGestao to RotaDaGestao, so the verse view is rendered through it.
 */
import { VersiculoDaGestao } from '@/features/community/grupo/versiculo/VersiculoDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function VersiculoRoute() {
  return <RotaDaGestao Tela={VersiculoDaGestao} />;
}
