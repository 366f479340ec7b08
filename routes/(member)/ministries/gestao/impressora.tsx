/*
 * Shows the printer settings for kids by handing their screen to the management route.
 */
import { ImpressoraKidsScreen } from '@/features/kids/gestao/impressora/ImpressoraKidsScreen';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function ImpressoraKidsRoute() {
  return <RotaDaGestao Tela={ImpressoraKidsScreen} />;
}
