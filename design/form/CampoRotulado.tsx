import type { ReactNode, Ref } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { textos } from '@/design/textos';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

type CampoRotuladoProps = {
  rotulo: string;
  /** Where the control takes its spoken name from its label: `aria-labelledby`. */
  idDoRotulo?: string;
  /** The control says its label itself, and the reader passes over the one above it. */
  ditoPeloCampo?: boolean;
  /** Where the page already says what the control is for, it is only spoken. */
  rotuloOculto?: boolean;
  ajuda?: string;
  erro?: string;
  /** For who brings the field into view. */
  ref?: Ref<View>;
  children: ReactNode;
};

/** What form controls share: a label above, and below the error or else the help. */
export function CampoRotulado({
  rotulo,
  idDoRotulo,
  ditoPeloCampo = false,
  rotuloOculto = false,
  ajuda,
  erro,
  ref,
  children,
}: CampoRotuladoProps) {
  const estilos = estilosDoCampo[useEsquemaDeCor()];
  return (
    <View ref={ref} style={estilos.campo}>
      {rotuloOculto ? null : (
        <Text id={idDoRotulo} aria-hidden={ditoPeloCampo} style={estilos.rotulo}>
          {rotulo}
        </Text>
      )}
      {children}
      {erro ? (
        <TextoDeErro texto={erro} />
      ) : ajuda ? (
        <Text style={estilos.ajuda}>{ajuda}</Text>
      ) : null}
    </View>
  );
}

export const estilosDoCampo = porEsquema(({ esquema }) =>
  StyleSheet.create({
    campo: { gap: 6 },
    rotulo: textos[esquema].rotuloDoCampo,
    ajuda: textos[esquema].ajudaDoCampo,
  }),
);
