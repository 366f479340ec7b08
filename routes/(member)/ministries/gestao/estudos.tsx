/*
 * Shows the management of studies by handing its screen to the common route.
 */
import { EstudosDaGestao } from '@/features/community/grupo/estudos/EstudosDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function EstudosRoute() {
  return <RotaDaGestao Tela={EstudosDaGestao} />;
}
