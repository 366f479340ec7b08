/*
 * Shows the management agenda, and names 'editar' and 'apagar' to the route as its `pedidos`.
 */
import { AgendaDaGestao } from '@/features/communication/publicar/encontros/AgendaDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function AgendaDaGestaoRoute() {
  return <RotaDaGestao Tela={AgendaDaGestao} pedidos={['editar', 'apagar']} />;
}
