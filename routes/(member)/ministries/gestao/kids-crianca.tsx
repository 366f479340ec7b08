/*
 * Shows one child's record; `registro` gives the route the name 'crianca', unlike the list of
 * children.
 */
import { FichaDaCriancaScreen } from '@/features/kids/gestao/criancas/FichaDaCriancaScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function FichaDaCriancaRoute() {
  return <RotaDaGestao Tela={FichaDaCriancaScreen} registro="crianca" />;
}
