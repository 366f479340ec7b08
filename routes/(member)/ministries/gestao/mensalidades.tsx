/*
 * Shows the monthly fees of finance by handing their screen to the common management route.
 */
import { MensalidadesScreen } from '@/features/finance/mensalidades/MensalidadesScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function MensalidadesRoute() {
  return <RotaDaGestao Tela={MensalidadesScreen} />;
}
