/*
 * Shows the most played songs by handing their screen to the management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { MaisTocadasScreen } from '@/features/repertoire/gestao/MaisTocadasScreen';

export default function MaisTocadasRoute() {
  return <RotaDaGestao Tela={MaisTocadasScreen} />;
}
