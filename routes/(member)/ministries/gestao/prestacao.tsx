/*
 * Serves the accounts screen by giving PrestacaoScreen to RotaDaGestao as its Tela.
 */
import { PrestacaoScreen } from '@/features/finance/prestacao/PrestacaoScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function PrestacaoRoute() {
  return <RotaDaGestao Tela={PrestacaoScreen} />;
}
