/*
 * Shows leaders one pressable line that sums up what is still open in the schedules and leads to
 * the month builder. The hook supplies the findings, `resumoDaAtencao` turns them into a sentence,
 * and that sentence serves both as the text and as the start of the spoken label. With nothing to
 * report, the whole section is gone, title included.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDeEscalar } from '@/core/rotas';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { LinhaQueLeva } from '@/features/ministry-home/LinhaQueLeva';
import { Secao } from '@/features/ministry-home/Secao';
import { resumoDaAtencao } from '@/features/schedule-building/atencao';
import { useAtencaoDaLideranca } from '@/features/schedule-building/use-atencao-da-lideranca';

/** For leaders: what the schedules of this month and the next still need. */
export function PedeSuaAtencao({ ministry }: { ministry: MinistrySummary }) {
  const { alerta, texto } = useCores();
  const { forte } = useTextos();
  // The hook takes a list of ministries; with one passed in, the first item is the one wanted.
  // Until there is an item, `atencao` is undefined and the next line draws nothing.
  const atencao = useAtencaoDaLideranca([ministry]).itens[0]?.atencao;
  // This return must stay below the hooks, which React needs called in the same order at each
  // render.
  if (!atencao?.temAlgo) return null;
  const resumo = resumoDaAtencao(atencao);
  return (
    <Secao titulo="Pede sua atenção">
      <LinhaQueLeva
        rotulo={`${resumo}. Gerenciar escalas`}
        onPress={() => router.navigate(rotaDeEscalar(ministry.id))}
        inicio={<View style={[estilos.ponto, { backgroundColor: alerta }]} />}
        style={{
          borderColor: corComOpacidade(alerta, 0.28),
          backgroundColor: corComOpacidade(alerta, 0.1),
        }}
      >
        <Text style={[forte, estilos.resumo]}>{resumo}</Text>
        <Text style={[estilos.gerenciar, { color: misturarCores(alerta, 0.8, texto) }]}>
          Gerenciar escalas
        </Text>
      </LinhaQueLeva>
    </Secao>
  );
}

/**
 * A radius of 4.5 is half of 9, which makes the dot round.
 */
const estilos = StyleSheet.create({
  ponto: { width: 9, height: 9, borderRadius: 4.5 },
  resumo: { fontSize: 15, lineHeight: 21 },
  gerenciar: { fontFamily: theme.fonts.semibold, fontSize: 13.5, lineHeight: 19 },
});
