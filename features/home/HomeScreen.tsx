import { TelaAindaSemConteudo } from '@/features/home/TelaAindaSemConteudo';

export function HomeScreen() {
  return <TelaAindaSemConteudo titulo="Início" />;
}
