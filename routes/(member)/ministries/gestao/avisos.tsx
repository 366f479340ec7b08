/*
 * Shows the management notices, and names 'editar' alone to the route as its `pedidos`.
 */
import { AvisosDaGestao } from '@/features/communication/publicar/avisos/AvisosDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function AvisosDaGestaoRoute() {
  return <RotaDaGestao Tela={AvisosDaGestao} pedidos={['editar']} />;
}
