/*
 * Shows the team by handing its screen to the common management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { EquipeScreen } from '@/features/team/equipe/EquipeScreen';

export default function EquipeRoute() {
  return <RotaDaGestao Tela={EquipeScreen} />;
}
