/*
 * Shows one person of the team; `registro` gives the route the name 'pessoa'.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { PessoaScreen } from '@/features/team/pessoa/PessoaScreen';

export default function PessoaRoute() {
  return <RotaDaGestao Tela={PessoaScreen} registro="pessoa" />;
}
