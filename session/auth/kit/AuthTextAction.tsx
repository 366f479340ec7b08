/*
 * Renders a small text button whose colour, alignment and underline are chosen by props. The tone
 * and align values double as keys of the style sheet, which is looked up by colour scheme on each
 * render.
 */
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type AuthTextActionProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /**
   * Each value of tone, like each of align, needs a style of the same name in porTema.
   */
  tone?: 'muted' | 'primary' | 'ghost';
  align?: 'left' | 'center' | 'right';
  underline?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
};

/**
 * The caller's style and textStyle come last in their arrays and so override the built-in ones.
 * While disabled, the press dimming is left out and the built-in opacity stays at 0.5.
 */
export function AuthTextAction({
  label,
  onPress,
  disabled = false,
  tone = 'muted',
  align = 'center',
  underline = false,
  testID,
  style,
  textStyle,
}: AuthTextActionProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={12}
      onPress={onPress}
      style={({ pressed }) => [
        estilos[align],
        disabled && estilos.desativada,
        pressed && !disabled && estilos.pressionada,
        style,
      ]}
    >
      <Text style={[estilos.texto, estilos[tone], underline && estilos.sublinhada, textStyle]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The tone style is applied after texto, so primary's fontSize of 13 replaces 14 while the
 * lineHeight stays 20.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    left: { alignSelf: 'flex-start' },
    center: { alignSelf: 'center' },
    right: { alignSelf: 'flex-end' },
    desativada: { opacity: 0.5 },
    pressionada: { opacity: 0.7 },
    texto: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20 },
    muted: { color: cores.textoSecundario },
    primary: { fontSize: 13, color: cores.primaria },
    ghost: { color: cores.texto },
    sublinhada: { textDecorationLine: 'underline' },
  }),
);
