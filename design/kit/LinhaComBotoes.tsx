import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { TextoOuElementos } from '@/design/kit/TextoOuElementos';
import { useEsquemaDeCor } from '@/design/theme';

type LinhaComBotoesProps = {
  inicio?: ReactNode;
  titulo: ReactNode;
  subtitulo?: ReactNode;
  /** The first row of its card. */
  primeira: boolean;
  rotuloAcessivel: string;
  onPress: () => void;
  /** Buttons of its own, such as `SetasDeOrdem`. */
  fim: ReactNode;
};

/** A row that opens something, and can be acted on without opening it. */
export function LinhaComBotoes({
  inicio,
  titulo,
  subtitulo,
  primeira,
  rotuloAcessivel,
  onPress,
  fim,
}: LinhaComBotoesProps) {
  const linha = estilosDaLinha[useEsquemaDeCor()];
  // Large letters take the whole width, and the buttons move under them.
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[linha.linha, estilos.linha, !primeira && linha.separada]}>
      <Pressable
        role="button"
        aria-label={rotuloAcessivel}
        onPress={onPress}
        style={({ pressed }) => [
          estilos.corpo,
          { flexBasis: 66 + 120 * fontScale },
          pressed && linha.pressionada,
        ]}
      >
        {inicio}
        <View style={linha.textos}>
          <TextoOuElementos style={linha.titulo}>{titulo}</TextoOuElementos>
          {subtitulo ? (
            <TextoOuElementos style={linha.subtitulo}>{subtitulo}</TextoOuElementos>
          ) : null}
        </View>
      </Pressable>
      <View style={estilos.fim}>{fim}</View>
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: { flexWrap: 'wrap', gap: 0, paddingVertical: 0, paddingLeft: 0, paddingRight: 4 },
  corpo: {
    flexDirection: 'row',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    gap: 12,
    minHeight: 68,
    paddingVertical: 9,
    paddingLeft: 14,
  },
  fim: { flexDirection: 'row', marginLeft: 'auto' },
});
