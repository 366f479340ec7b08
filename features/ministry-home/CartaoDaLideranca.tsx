import { router } from 'expo-router';
import { Text } from 'react-native';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDeEscalar } from '@/core/rotas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';
import { resumoDaAtencao } from '@/features/schedule-building/atencao';
import { useAtencaoDaLideranca } from '@/features/schedule-building/use-atencao-da-lideranca';

/** What this month's and the next one's schedules want of the ministry's leaders. */
export function CartaoDaLideranca({ ministry }: { ministry: MinistrySummary }) {
  const estilos = useEstilosDaGestao();
  const { itens, carregando } = useAtencaoDaLideranca([ministry]);
  const atencao = itens[0]?.atencao;
  const resumo = atencao
    ? resumoDaAtencao(atencao)
    : carregando
      ? 'Conferindo as escalas...'
      : null;
  return (
    <Cartao style={estilos.cartao}>
      <SeloDeLideranca />
      <Text role="heading" style={estilos.subtituloFolha}>
        Escalas do ministério
      </Text>
      {resumo ? <Text style={estilos.textoSecundario}>{resumo}</Text> : null}
      <BotaoLargo onPress={() => router.navigate(rotaDeEscalar(ministry.id))}>
        Gerenciar escalas
      </BotaoLargo>
    </Cartao>
  );
}
