import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type LinhaDeEditorProps = {
  primeira?: boolean;
  children: ReactNode;
  /** The row's controls, such as `SetasDeOrdem`. */
  fim?: ReactNode;
};

/** One entry of a list that is being put in order, in a card without padding. */
export function LinhaDeEditor({ primeira = false, children, fim }: LinhaDeEditorProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Large letters take the whole width, and the controls move under them.
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[estilos.linha, !primeira && estilos.separada]}>
      <View style={[estilos.conteudo, { flexBasis: 150 * fontScale }]}>{children}</View>
      {fim ? <View style={estilos.fim}>{fim}</View> : null}
    </View>
  );
}

/** The texts of such a row. */
export const useTextosDaLinha = () => textosDaLinha[useEsquemaDeCor()];

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      minHeight: 56,
      paddingVertical: 6,
      paddingLeft: 14,
      paddingRight: 4,
    },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    conteudo: {
      flexDirection: 'row',
      alignItems: 'center',
      flexGrow: 1,
      flexShrink: 1,
      minWidth: 0,
      gap: 10,
    },
    fim: { flexDirection: 'row', alignItems: 'center', marginLeft: 'auto' },
  }),
);

const textosDaLinha = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    textos: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, gap: 2 },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 20,
      color: cores.texto,
    },
    detalhe: textos[esquema].ajudaDoCampo,
    /** A time or a number before the others. */
    marca: {
      fontFamily: theme.fonts.mono,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
  }),
);
