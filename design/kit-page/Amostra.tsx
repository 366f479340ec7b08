import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Rotulo } from '@/design/kit/Rotulo';
import { theme, useCores } from '@/design/theme';

/** One component of the kit with all its samples. */
export function Peca({ nome, children }: { nome: string; children: ReactNode }) {
  const { texto } = useCores();
  return (
    <View role="region" aria-label={nome} style={estilos.peca}>
      <Text role="heading" style={[estilos.nome, { color: texto }]}>
        {nome}
      </Text>
      {children}
    </View>
  );
}

/** One state of it. */
export function Amostra({ estado, children }: { estado: string; children: ReactNode }) {
  return (
    <View style={estilos.amostra}>
      <Rotulo>{estado}</Rotulo>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  peca: { gap: 16, paddingTop: 24 },
  nome: { fontFamily: theme.fonts.displaySemiBold, fontSize: 21, lineHeight: 27 },
  amostra: { gap: 8 },
});
