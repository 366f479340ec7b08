import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type SecaoProps = {
  titulo: string;
  /** Label of the button beside the title; it needs `aoAgir` too. */
  acao?: string;
  aoAgir?: () => void;
  children: ReactNode;
};

/** A section of the ministry's home. */
export function Secao({ titulo, acao, aoAgir, children }: SecaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.secao}>
      <View style={estilos.cabeca}>
        <Text role="heading" style={estilos.titulo}>
          {titulo}
        </Text>
        {acao && aoAgir ? (
          <Pressable
            role="button"
            aria-label={`${acao}: ${titulo}`}
            onPress={aoAgir}
            style={({ pressed }) => [estilos.acao, pressed && estilos.pressionada]}
          >
            <Text style={estilos.textoDaAcao}>{acao}</Text>
          </Pressable>
        ) : null}
      </View>
      {children}
    </View>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    secao: { gap: 10 },
    cabeca: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      columnGap: 12,
    },
    titulo: {
      flexShrink: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 19,
      lineHeight: 25,
      color: cores.texto,
    },
    // 44 points to touch around one line of text.
    acao: { marginVertical: -9, paddingVertical: 11 },
    pressionada: { opacity: 0.75 },
    textoDaAcao: textos[esquema].botaoTextoRotulo,
  }),
);
