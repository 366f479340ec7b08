import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

export const cantoDoQuadrado = (tamanho: number) => Math.max(8, Math.round(tamanho * 0.18));

export const fundoTingido = porEsquema(({ cores }) => ({
  backgroundColor: corComOpacidade(cores.primaria, 0.12),
}));

type MarcaProps = {
  /** An icon in the primary colour. */
  children: ReactNode;
  tamanho?: number;
};

/** The tinted square that stands for what has no picture: a folder, an artist, a classification. */
export function Marca({ children, tamanho = 48 }: MarcaProps) {
  const fundo = fundoTingido[useEsquemaDeCor()];
  const quadrado = { width: tamanho, height: tamanho, borderRadius: cantoDoQuadrado(tamanho) };
  return (
    <View aria-hidden style={[estilos.quadrado, fundo, quadrado]}>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  quadrado: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
});
