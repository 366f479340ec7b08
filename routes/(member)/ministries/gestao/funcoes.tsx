/*
 * Shows the team's functions by handing their screen to the management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { FuncoesScreen } from '@/features/team/funcoes/FuncoesScreen';

export default function FuncoesRoute() {
  return <RotaDaGestao Tela={FuncoesScreen} />;
}
