/*
 * Shows the attendance summary by passing ResumoDaPresencaScreen to RotaDaGestao as Tela.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { ResumoDaPresencaScreen } from '@/features/team/lista-de-presenca/ResumoDaPresencaScreen';

export default function ResumoDaPresencaRoute() {
  return <RotaDaGestao Tela={ResumoDaPresencaScreen} />;
}
