/*
 * Fills the agenda tab with the shared screen without content, passing just its title.
 */
import { TelaAindaSemConteudo } from '@/features/home/TelaAindaSemConteudo';

export function Agenda() {
  return <TelaAindaSemConteudo titulo="Agenda" />;
}
