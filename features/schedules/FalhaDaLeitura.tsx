import { StyleSheet, Text, View } from 'react-native';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useTextos } from '@/design/textos';

type FalhaDaLeituraProps = {
  texto: string;
  /** Missing where trying again can't help. */
  aoTentar?: () => void;
};

export function FalhaDaLeitura({ texto, aoTentar }: FalhaDaLeituraProps) {
  const { textoErro } = useTextos();
  return (
    <Cartao style={estilos.cartao}>
      <View accessible role="alert" aria-live="polite">
        <Text style={textoErro}>{texto}</Text>
      </View>
      {aoTentar ? (
        <BotaoLargo secundaria onPress={aoTentar}>
          Tentar novamente
        </BotaoLargo>
      ) : null}
    </Cartao>
  );
}

const estilos = StyleSheet.create({ cartao: { gap: 14, padding: 16 } });
