/*
 * Shows the management of prayer requests by handing its screen to the common route.
 */
import { OracaoDaGestao } from '@/features/community/grupo/mural/OracaoDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function OracaoRoute() {
  return <RotaDaGestao Tela={OracaoDaGestao} />;
}
