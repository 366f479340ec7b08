import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SectionLink, TituloDeSecao } from '@/design/kit/TituloDeSecao';

type SecaoProps = {
  titulo: string;
  /** Label of the link beside the title; it needs `aoAgir` too. */
  acao?: string;
  aoAgir?: () => void;
  children: ReactNode;
};

/** A section of the ministry's home. */
export function Secao({ titulo, acao, aoAgir, children }: SecaoProps) {
  const link =
    acao && aoAgir ? (
      <SectionLink label={acao} rotuloAcessivel={`${acao}: ${titulo}`} onPress={aoAgir} />
    ) : null;
  return (
    <View style={{ gap: 10 }}>
      <TituloDeSecao titulo={titulo} acao={link} />
      {children}
    </View>
  );
}
