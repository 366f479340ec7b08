/*
 * Joins the reading of what needs attention to a card that leads to building the schedules. The
 * hook takes a list of ministries; with one passed in, the first item is the one used.
 */
import { router } from 'expo-router';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDeEscalar } from '@/core/rotas';
import { CartaoDaGestao } from '@/features/management/CartaoDaGestao';
import { resumoDaAtencao } from '@/features/schedule-building/atencao';
import { useAtencaoDaLideranca } from '@/features/schedule-building/use-atencao-da-lideranca';

/** What this month's and the next one's schedules want of the ministry's leaders. */
export function CartaoDaLideranca({ ministry }: { ministry: MinistrySummary }) {
  const { itens, carregando } = useAtencaoDaLideranca([ministry]);
  const atencao = itens[0]?.atencao;
  // A summary that is there wins over `carregando`, so reading again doesn't hide it. With
  // neither, the card has no summary.
  return (
    <CartaoDaGestao
      titulo="Escalas do ministério"
      resumo={
        atencao ? resumoDaAtencao(atencao) : carregando ? 'Conferindo as escalas...' : undefined
      }
      botao="Gerenciar escalas"
      onPress={() => router.navigate(rotaDeEscalar(ministry.id))}
    />
  );
}
