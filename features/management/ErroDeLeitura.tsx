/*
 * Shows a failed read as an announced alert with a button to try again.
 */
import { Text, View } from 'react-native';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useEstilosDaGestao } from '@/features/management/estilos';

type ErroDeLeituraProps = { texto?: string; aoTentar: () => void };

export function ErroDeLeitura({
  texto = 'Não foi possível carregar. Verifique a conexão.',
  aoTentar,
}: ErroDeLeituraProps) {
  const estilos = useEstilosDaGestao();
  // The press calls `aoTentar` without arguments: passed on directly, a query's `refetch` would
  // receive the press event as its options.
  return (
    <Cartao style={estilos.cartaoErro}>
      <View accessible role="alert" aria-live="polite">
        <Text style={estilos.textoErro}>{texto}</Text>
      </View>
      <BotaoLargo secundaria onPress={() => aoTentar()}>
        Tentar de novo
      </BotaoLargo>
    </Cartao>
  );
}
