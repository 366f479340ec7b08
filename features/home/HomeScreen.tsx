/*
 * Shows the shared screen without content under the title "Início".
 */
import { TelaAindaSemConteudo } from '@/features/kids/TelaAindaSemConteudo';

export function HomeScreen() {
  return <TelaAindaSemConteudo titulo="Início" />;
}
