/*
 * Shows the templates for a service's running order by handing their screen to the management
 * route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { ModelosDeRoteiroScreen } from '@/features/services/modelos/ModelosDeRoteiroScreen';

export default function ModelosDeRoteiroRoute() {
  return <RotaDaGestao Tela={ModelosDeRoteiroScreen} />;
}
