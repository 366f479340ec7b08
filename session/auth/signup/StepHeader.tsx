/*
 * Draws a step's title as a level-one heading for screen readers, above a subtitle that is nested
 * in a Text and so may hold styled parts.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';

type StepHeaderProps = { titulo: string; subtitulo: ReactNode };

/** What a step is about, and what it asks for. */
export function StepHeader({ titulo, subtitulo }: StepHeaderProps) {
  const estilos = useAuthStyles();
  return (
    <View>
      <Text role="heading" aria-level={1} style={estilos.cardTitle}>
        {titulo}
      </Text>
      <Text style={estilos.cardSubtitle}>{subtitulo}</Text>
    </View>
  );
}
