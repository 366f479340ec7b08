/*
 * Shows the repertoire's trash by handing its screen to the common management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { LixeiraScreen } from '@/features/repertoire/gestao/LixeiraScreen';

export default function LixeiraRoute() {
  return <RotaDaGestao Tela={LixeiraScreen} />;
}
