/*
 * Shows the cash screen of finance through the common management route.
 */
import { CaixaScreen } from '@/features/finance/caixa/CaixaScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function CaixaRoute() {
  return <RotaDaGestao Tela={CaixaScreen} />;
}
