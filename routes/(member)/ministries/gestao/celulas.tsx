/*
 * Shows the management of cells by handing its screen to the common route.
 */
import { CelulasDaGestao } from '@/features/community/grupo/celulas/CelulasDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function CelulasRoute() {
  return <RotaDaGestao Tela={CelulasDaGestao} />;
}
