/*
 * Shows the modules screen of the community through the common management route.
 */
import { ModulosScreen } from '@/features/community/ModulosScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function ModulosRoute() {
  return <RotaDaGestao Tela={ModulosScreen} />;
}
