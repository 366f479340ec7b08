import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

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
