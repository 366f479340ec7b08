/*
 * Passes QuantasVezesScreen, as a component and not an element, to RotaDaGestao.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { QuantasVezesScreen } from '@/features/schedule-building/quantas-vezes/QuantasVezesScreen';

export default function QuantasRoute() {
  return <RotaDaGestao Tela={QuantasVezesScreen} />;
}
