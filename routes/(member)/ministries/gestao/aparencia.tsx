/*
 * Shows the appearance settings by handing their screen to the common management route.
 */
import { AparenciaScreen } from '@/features/community/aparencia/AparenciaScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function AparenciaRoute() {
  return <RotaDaGestao Tela={AparenciaScreen} />;
}
