import { StyleSheet, Text, View } from 'react-native';
import { noSelo } from '@/core/domain/contagem';
import { textoSobreCor } from '@/design/colors';
import { raios, theme } from '@/design/theme';

type SeloDeNaoLidasProps = { quantas: number; cor: string };

/** How many messages are new. Whatever it stands on says so too: the phone's reader passes it by. */
export function SeloDeNaoLidas({ quantas, cor }: SeloDeNaoLidasProps) {
  return (
    <View aria-hidden style={[estilos.selo, { backgroundColor: cor }]}>
      <Text maxFontSizeMultiplier={1.3} style={[estilos.numero, { color: textoSobreCor(cor) }]}>
        {noSelo(quantas)}
      </Text>
    </View>
  );
}

const estilos = StyleSheet.create({
  selo: {
    flexShrink: 0,
    minWidth: 24,
    minHeight: 24,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: raios.pilula,
  },
  numero: { fontFamily: theme.fonts.bold, fontSize: 12.5, lineHeight: 16 },
});
