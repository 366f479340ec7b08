import { type ComponentProps, useId, useState } from 'react';
import { StyleSheet } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { TextInput } from '@/platform/text-input';

type CampoDeTextoProps = ComponentProps<typeof TextInput> & {
  rotulo: string;
  /** Spoken in place of the label, where that is short. */
  'aria-label'?: string;
  ajuda?: string;
  /** Stands in place of the help. */
  erro?: string;
};

/** A typed field of one line or, with `multiline`, of several. */
export function CampoDeTexto({
  rotulo,
  'aria-label': rotuloAcessivel,
  ajuda,
  erro,
  editable: editavel = true,
  multiline = false,
  onFocus,
  onBlur,
  style,
  ...entrada
}: CampoDeTextoProps) {
  const idDoRotulo = useId();
  const editable = !useTravado() && editavel;
  const [focado, setFocado] = useState(false);
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <CampoRotulado rotulo={rotulo} idDoRotulo={idDoRotulo} ajuda={ajuda} erro={erro}>
      <TextInput
        // Of a filled field with a name of its own, the phone reads either that or what stands in it.
        aria-labelledby={rotuloAcessivel === undefined ? idDoRotulo : undefined}
        aria-label={rotuloAcessivel}
        accessibilityHint={erro}
        placeholderTextColor={textoSecundario}
        {...entrada}
        editable={editable}
        aria-disabled={!editable}
        multiline={multiline}
        onFocus={(evento) => {
          setFocado(true);
          onFocus?.(evento);
        }}
        onBlur={(evento) => {
          setFocado(false);
          onBlur?.(evento);
        }}
        style={[
          estilos.entrada,
          multiline && estilos.longa,
          focado && estilos.focada,
          Boolean(erro) && estilos.comErro,
          !editable && estilos.travada,
          style,
        ]}
      />
    </CampoRotulado>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    entrada: {
      ...textos[esquema].entrada,
      minHeight: 48,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie,
      // The border already shows the focus; the browser would add its own line.
      outlineWidth: 0,
      outlineStyle: 'solid',
    },
    longa: { minHeight: 110, textAlignVertical: 'top' },
    focada: { borderColor: cores.selecao },
    comErro: { borderColor: cores.destrutivo },
    travada: { opacity: 0.6 },
  }),
);
