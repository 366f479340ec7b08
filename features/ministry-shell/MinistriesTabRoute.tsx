/*
 * Shows a screen without content yet, under the title "Ministérios".
 */
import { TelaAindaSemConteudo } from '@/features/home/TelaAindaSemConteudo';

export function MinistriesTabRoute() {
  return <TelaAindaSemConteudo titulo="Ministérios" />;
}
