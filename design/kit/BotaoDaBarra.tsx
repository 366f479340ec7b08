/*
 * Draws a round icon button in one of two looks: a translucent tint on the brand band, or a small
 * raised card. The flag sobreFaixa picks both the container's style and the icon's colour, so the
 * two change together. The styles are built per colour scheme by porEsquema and looked up at
 * render.
 */
import type { LucideIcon } from 'lucide-react-native';
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { porEsquema, useCores, useEsquemaDeCor } from '@/design/theme';

type BotaoDaBarraProps = {
  /** Spoken name: the button shows nothing but its icon. */
  rotulo: string;
  Icone: LucideIcon;
  /** On the brand band of the top bar; elsewhere it looks like a small card. */
  sobreFaixa?: boolean;
  onPress: () => void;
  /** Lies over the icon. */
  children?: ReactNode;
  testID?: string;
  /**
   * Stands last in the style list, so it wins over the look, and a transform of its own replaces
   * the pressed scale.
   */
  style?: StyleProp<ViewStyle>;
};

/** A round button of the member area's top bar. */
export function BotaoDaBarra({
  rotulo,
  Icone,
  sobreFaixa = false,
  onPress,
  children,
  testID,
  style,
}: BotaoDaBarraProps) {
  const cores = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  // hitSlop adds 2 on each side, so the touch area is 44 by 44 while the circle stays 40.
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={rotulo}
      hitSlop={2}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        sobreFaixa ? estilos.sobreFaixa : estilos.cartao,
        pressed && estilos.pressionado,
        style,
      ]}
    >
      <Icone size={19} color={sobreFaixa ? cores.sobreFaixa : cores.texto} />
      {children}
    </Pressable>
  );
}

/**
 * The card has a border in the dark scheme only; in the others its shadow alone sets it off. The
 * band look takes border and fill from one colour at 0.22 and 0.12 opacity, so the band shows
 * through.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    botao: {
      width: 40,
      height: 40,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 20,
    },
    sobreFaixa: {
      borderWidth: 1,
      borderColor: corComOpacidade(cores.sobreFaixa, 0.22),
      backgroundColor: corComOpacidade(cores.sobreFaixa, 0.12),
    },
    cartao: {
      borderWidth: esquema === 'dark' ? 1 : 0,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      shadowColor: '#281432',
      shadowOpacity: 0.08,
      shadowRadius: 10,
      shadowOffset: { width: 0, height: 2 },
      elevation: 2,
    },
    pressionado: { transform: [{ scale: 0.95 }] },
  }),
);
