/*
 * Leaves the rendering of QueremServirScreen at this address to RotaDaGestao.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { QueremServirScreen } from '@/features/team/pedidos/QueremServirScreen';

export default function QueremRoute() {
  return <RotaDaGestao Tela={QueremServirScreen} />;
}
