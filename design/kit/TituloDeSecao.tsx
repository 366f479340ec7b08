import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { porEsquema, theme, tipografia, useEsquemaDeCor } from '@/design/theme';

type TituloDeSecaoProps = {
  titulo: string;
  /** Stands at the other end of the line. */
  acao?: ReactNode;
};

/** Stands above one part of a page. */
export function TituloDeSecao({ titulo, acao }: TituloDeSecaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.linha}>
      <Text role="heading" style={estilos.titulo}>
        {titulo}
      </Text>
      {acao}
    </View>
  );
}

type SectionLinkProps = {
  label: string;
  /** Spoken in place of the label, where that could belong to several sections. */
  rotuloAcessivel?: string;
  onPress: () => void;
};

export function SectionLink({ label, rotuloAcessivel = label, onPress }: SectionLinkProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      aria-label={rotuloAcessivel}
      onPress={onPress}
      style={({ pressed }) => [estilos.link, pressed && estilos.pressionado]}
    >
      <Text style={estilos.textoDoLink}>{label}</Text>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      columnGap: 12,
      rowGap: 4,
      marginTop: 8,
    },
    titulo: {
      flexShrink: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: tipografia.tamanhos.tituloDeSecao,
      lineHeight: 24,
      color: cores.texto,
    },
    // 44 points to touch around one line of text.
    link: { marginVertical: -10, marginRight: -8, paddingVertical: 12, paddingHorizontal: 8 },
    pressionado: { opacity: 0.6 },
    textoDoLink: {
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
      color: cores.tintaSelecao,
    },
  }),
);
