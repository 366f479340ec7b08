/*
 * Draws a field's label, with room for something at the other end of its line, which wraps below
 * where both don't fit.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useTextos } from '@/design/textos';

type AuthLabelProps = { children: ReactNode; right?: ReactNode };

export function AuthLabel({ children, right }: AuthLabelProps) {
  const { textoDoAviso } = useTextos();
  const rotulo = <Text style={textoDoAviso}>{children}</Text>;
  // With nothing on the right the text stands alone, without a row around it.
  if (!right) return rotulo;
  return (
    <View style={estilos.linha}>
      {rotulo}
      {right}
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
  },
});
