/*
 * Lays out the kit page: a titled block for a component and, inside it, labelled blocks for its
 * states. Both only arrange the children they are given and hold no state. Colours come from hooks
 * at each render, so the style sheet at the bottom keeps just spacing and type.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Rotulo } from '@/design/kit/Rotulo';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';

/**
 * nome is both the visible heading and the accessible name of the region.
 */
type PecaProps = {
  nome: string;
  /** When to take it, and what to take otherwise. */
  quando: string;
  children: ReactNode;
};

/** One component of the kit with all its samples. */
export function Peca({ nome, quando, children }: PecaProps) {
  const { texto } = useCores();
  const { textoSecundario } = useTextos();
  return (
    <View role="region" aria-label={nome} style={estilos.peca}>
      <View style={estilos.cabeca}>
        <Text role="heading" style={[estilos.nome, { color: texto }]}>
          {nome}
        </Text>
        <Text style={textoSecundario}>{quando}</Text>
      </View>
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
  cabeca: { gap: 4 },
  nome: { fontFamily: theme.fonts.displaySemiBold, fontSize: 21, lineHeight: 27 },
  amostra: { gap: 8 },
});
