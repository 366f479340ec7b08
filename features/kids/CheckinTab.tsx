import { TelaAindaSemConteudo } from '@/features/home/TelaAindaSemConteudo';

export function CheckinTab() {
  return <TelaAindaSemConteudo titulo="Kids" />;
}
