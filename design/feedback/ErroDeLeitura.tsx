/*
 * Error card for a read that failed, spoken as an alert, with a retry button only when the caller
 * passes `aoTentar`.
 */
import { Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';

type ErroDeLeituraProps = {
  texto?: string;
  /** Missing where trying again can't help. */
  aoTentar?: () => void;
  rotulo?: string;
};

export function ErroDeLeitura({
  texto = 'Não foi possível carregar. Verifique a conexão.',
  aoTentar,
  rotulo = 'Tentar de novo',
}: ErroDeLeituraProps) {
  const estilos = useEstilosDaGestao();
  // `aoTentar` is called without arguments, so that a `refetch` handed over by `Lida` doesn't
  // receive the press event as its options.
  return (
    <Cartao style={estilos.cartaoErro}>
      <View accessible role="alert" aria-live="polite">
        <Text style={estilos.textoErro}>{texto}</Text>
      </View>
      {aoTentar ? (
        <BotaoLargo secundaria onPress={() => aoTentar()}>
          {rotulo}
        </BotaoLargo>
      ) : null}
    </Cartao>
  );
}
