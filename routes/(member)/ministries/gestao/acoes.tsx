/*
 * Shows the finance actions by handing their screen to the common management route.
 */
import { AcoesScreen } from '@/features/finance/acoes/AcoesScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function AcoesRoute() {
  return <RotaDaGestao Tela={AcoesScreen} />;
}
