/*
 * Draws the button that the gates use for their actions, filled or outlined, with an optional icon
 * before the label. It keeps no state; the look follows from the variant, the colour scheme and
 * whether it is disabled or pressed.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type AuthGateButtonProps = {
  label: string;
  onPress: () => void;
  /**
   * Drawn as it is given: its size and colour are up to the caller, and must suit the variant.
   */
  icon?: ReactNode;
  variant?: 'primary' | 'outline';
  disabled?: boolean;
  testID?: string;
};

export function AuthGateButton({
  label,
  onPress,
  icon,
  variant = 'primary',
  disabled = false,
  testID,
}: AuthGateButtonProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // Decides the background and the label's colour together, so that the label stays readable on
  // it.
  const cheio = variant === 'primary';
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        cheio ? estilos.cheio : estilos.contornado,
        disabled && estilos.desativado,
        pressed && !disabled && estilos.pressionado,
      ]}
    >
      {icon}
      <Text style={[estilos.texto, cheio ? estilos.textoDoCheio : estilos.textoDoContornado]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The label may shrink and wrap, and the height is only a minimum, so long words make the button
 * taller instead of wider than its parent.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 8,
      maxWidth: '100%',
      minHeight: 44,
      paddingVertical: 10,
      paddingHorizontal: 18,
      borderRadius: raios.controle,
    },
    cheio: { backgroundColor: cores.primaria },
    contornado: { backgroundColor: cores.superficie, borderWidth: 1, borderColor: cores.linha },
    desativado: { opacity: 0.5 },
    pressionado: { opacity: 0.9, transform: [{ scale: 0.985 }] },
    texto: { flexShrink: 1, fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20 },
    textoDoCheio: { color: cores.sobrePrimaria },
    textoDoContornado: { color: cores.texto },
  }),
);
