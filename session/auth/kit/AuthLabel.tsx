import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { theme, useCores } from '@/design/theme';

type AuthLabelProps = { children: ReactNode; right?: ReactNode };

export function AuthLabel({ children, right }: AuthLabelProps) {
  const { texto } = useCores();
  const rotulo = <Text style={[estilos.rotulo, { color: texto }]}>{children}</Text>;
  if (!right) return rotulo;
  return (
    <View style={estilos.linha}>
      {rotulo}
      {right}
    </View>
  );
}

const estilos = StyleSheet.create({
  rotulo: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20 },
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
  },
});
