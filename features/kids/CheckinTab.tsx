/*
 * Shows the Kids tab as a part not yet available.
 */
import { TelaAindaSemConteudo } from '@/features/kids/TelaAindaSemConteudo';

export function CheckinTab() {
  return <TelaAindaSemConteudo titulo="Kids" />;
}
