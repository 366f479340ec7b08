/*
 * Puts the Kids rooms screen at this address by way of RotaDaGestao.
 */
import { SalasKidsScreen } from '@/features/kids/gestao/salas/SalasKidsScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function SalasKidsRoute() {
  return <RotaDaGestao Tela={SalasKidsScreen} />;
}
