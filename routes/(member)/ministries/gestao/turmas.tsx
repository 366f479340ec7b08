/*
 * Puts the Kids classes screen at this address through the shared RotaDaGestao.
 */
import { TurmasKidsScreen } from '@/features/kids/gestao/turmas/TurmasKidsScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function TurmasKidsRoute() {
  return <RotaDaGestao Tela={TurmasKidsScreen} />;
}
