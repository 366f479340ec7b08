import { type ReactNode, useContext } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { RecuoDasLinhas } from '@/design/kit/Cartao';
import { TextoOuElementos } from '@/design/kit/TextoOuElementos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type ListaDeLinhasProps = { children?: ReactNode; style?: StyleProp<ViewStyle> };

export function ListaDeLinhas({ children, style }: ListaDeLinhasProps) {
  return <View style={style}>{children}</View>;
}

type LinhaProps = {
  titulo: ReactNode;
  subtitulo?: ReactNode;
  /** Stands before the texts: an avatar, an icon. */
  inicio?: ReactNode;
  /** Stands after them: a chip, a chevron. */
  fim?: ReactNode;
  /** The first row of a list has no line above it. */
  primeira?: boolean;
  /** Makes the row a button. */
  onPress?: () => void;
  accessibilityLabel?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

export function Linha({
  titulo,
  subtitulo,
  inicio,
  fim,
  primeira = false,
  onPress,
  accessibilityLabel,
  testID,
  style,
}: LinhaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const recuo = useContext(RecuoDasLinhas);
  const { fontScale } = useWindowDimensions();
  const conteudo = (
    <>
      {inicio}
      <View style={[estilos.textos, { minWidth: LARGURA_DOS_TEXTOS * fontScale }]}>
        <TextoOuElementos style={estilos.titulo}>{titulo}</TextoOuElementos>
        {subtitulo ? (
          <TextoOuElementos style={estilos.subtitulo}>{subtitulo}</TextoOuElementos>
        ) : null}
      </View>
      {fim ? <View style={estilos.fim}>{fim}</View> : null}
    </>
  );
  const aparencia = [estilos.linha, { paddingHorizontal: recuo }, !primeira && estilos.separada];

  if (!onPress) {
    return (
      <View
        testID={testID}
        // One sentence for the reader; what can be pressed in it is still reached by itself.
        accessible
        aria-label={accessibilityLabel}
        style={[aparencia, style]}
      >
        {conteudo}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={accessibilityLabel}
      onPress={onPress}
      style={({ pressed }) => [
        aparencia,
        pressed && estilos.pressionada,
        pressed && recuo === 0 && estilos.alemDoTexto,
        style,
      ]}
    >
      {conteudo}
    </Pressable>
  );
}

/** One long word. */
const LARGURA_DOS_TEXTOS = 88;

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      alignContent: 'center',
      columnGap: 12,
      rowGap: 6,
      minHeight: 44,
      paddingVertical: 10,
    },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    pressionada: { backgroundColor: cores.superficie2 },
    // A row that begins with its text reaches out to both sides, and the text stays where it is.
    alemDoTexto: {
      marginHorizontal: -10,
      paddingHorizontal: 10,
      borderRadius: raios.pequeno,
      borderTopColor: 'transparent',
    },
    textos: { flexGrow: 1, flexShrink: 1, flexBasis: 0, gap: 2 },
    titulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.texto,
    },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    // What would squeeze the texts below their least width moves under them instead.
    fim: { marginLeft: 'auto', maxWidth: '100%' },
  }),
);
