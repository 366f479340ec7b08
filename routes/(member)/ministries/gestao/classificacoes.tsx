/*
 * Shows the repertoire's classifications by handing their screen to the common management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { ClassificacoesScreen } from '@/features/repertoire/gestao/ClassificacoesScreen';

export default function ClassificacoesRoute() {
  return <RotaDaGestao Tela={ClassificacoesScreen} />;
}
