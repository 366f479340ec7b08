/*
 * Shows the children of the kids' ministry by handing their screen to the management route.
 */
import { CriancasKidsScreen } from '@/features/kids/gestao/criancas/CriancasKidsScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function CriancasKidsRoute() {
  return <RotaDaGestao Tela={CriancasKidsScreen} />;
}
