/*
 * Shows one room of the kids' ministry; `registro` gives the route the name 'sala'.
 */
import { SalaKidsScreen } from '@/features/kids/gestao/salas/SalaKidsScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function SalaKidsRoute() {
  return <RotaDaGestao Tela={SalaKidsScreen} registro="sala" />;
}
