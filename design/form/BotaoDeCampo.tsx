/*
 * Draws a pressable box that shows a field's value as text beside an icon. The value, the open
 * state and the error state all belong to the parent, which passes them in as props and reacts to
 * `onPress`; nothing is kept in state here. A lock from `useTravado` or the parent's own flag
 * stops presses, and the style sheet is looked up by the current colour scheme at render.
 */
import type { LucideIcon } from 'lucide-react-native';
import { useId } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { useTravado } from '@/design/form/travado';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';

type BotaoDeCampoProps = {
  rotulo: string;
  /**
   * Also read out when `falado` is undefined.
   */
  mostrado: string;
  /** What is shown only says what belongs here. */
  vazio?: boolean;
  /** Spoken in place of what is shown. */
  falado?: string;
  dica?: string;
  icone: LucideIcon;
  aberto: boolean;
  /**
   * Wins over `aberto` when both are true: both set `borderColor`, and the error style comes later
   * in the style list.
   */
  comErro?: boolean;
  desabilitado?: boolean;
  onPress: () => void;
  testID?: string;
};

/** A field whose value is chosen in a dialog of the phone. */
export function BotaoDeCampo({
  rotulo,
  mostrado,
  vazio = false,
  falado = mostrado,
  dica,
  icone: Icone,
  aberto,
  comErro = false,
  desabilitado: parado = false,
  onPress,
  testID,
}: BotaoDeCampoProps) {
  // The hook stands on the left of `||` on purpose: after a true `parado` it would be skipped, and
  // the order of hooks would change between renders.
  const desabilitado = useTravado() || parado;
  // Ties the button to the text inside it through `aria-describedby`; a fixed id would clash as
  // soon as two of these fields were on one screen.
  const idDoValor = useId();
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={rotulo}
      // The value is spoken after the label: the phone takes the first, the browser the second.
      aria-valuetext={falado}
      aria-describedby={idDoValor}
      accessibilityHint={dica}
      aria-disabled={desabilitado}
      aria-expanded={aberto}
      disabled={desabilitado}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.campo,
        aberto && estilos.aberto,
        comErro && estilos.comErro,
        pressed && estilos.pressionado,
        desabilitado && estilos.desabilitado,
      ]}
    >
      <Text id={idDoValor} style={[estilos.valor, vazio && { color: textoSecundario }]}>
        {mostrado}
      </Text>
      <Icone size={16} color={textoSecundario} />
    </Pressable>
  );
}

/**
 * Declared below the component but read only while rendering, when the module has already run.
 * Pressed and disabled both set the opacity, and disabled comes later in the list, so 0.5 beats
 * 0.75.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    campo: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 12,
      minHeight: 48,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    aberto: { borderColor: cores.selecao },
    comErro: { borderColor: cores.destrutivo },
    pressionado: { opacity: 0.75 },
    desabilitado: { opacity: 0.5 },
    valor: {
      ...textos[esquema].entrada,
      flexShrink: 1,
      lineHeight: 22,
    },
  }),
);
