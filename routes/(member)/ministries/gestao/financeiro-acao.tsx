/*
 * Shows a single finance action; `registro` gives the route the name 'acao'.
 */
import { AcaoScreen } from '@/features/finance/acoes/AcaoScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function AcaoDoFinanceiroRoute() {
  return <RotaDaGestao Tela={AcaoScreen} registro="acao" />;
}
