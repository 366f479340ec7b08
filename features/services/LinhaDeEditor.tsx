/*
 * Lays out one row of a list that is being edited: the content takes the width that is left, and
 * the controls in `fim` keep theirs at the end.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

type LinhaDeEditorProps = {
  /**
   * Leaves out the top border, so that lines stand between rows and not above the list.
   */
  primeira?: boolean;
  children: ReactNode;
  /** The row's controls, such as `SetasDeOrdem`. */
  fim?: ReactNode;
};

/** One entry of a list that is being put in order. */
export function LinhaDeEditor({ primeira = false, children, fim }: LinhaDeEditorProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.linha, !primeira && estilos.separada]}>
      <View style={estilos.conteudo}>{children}</View>
      {fim}
    </View>
  );
}

/**
 * The zero basis and `minWidth: 0` let long content shrink instead of pushing `fim` out.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: { flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingVertical: 6 },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    conteudo: {
      flexDirection: 'row',
      alignItems: 'center',
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      minWidth: 0,
      gap: 10,
    },
  }),
);
