/*
 * Draws one pressable pill that names a ministry and leaves the opening to the `onPress` of its
 * caller. The mark on the left is an image when `useImagem` gives something back for the resolved
 * logo address, and otherwise a dot on a disc, both from the ministry's colour. The styles are
 * built per colour scheme at the bottom and picked by the current scheme on each render.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { corSegura, fundoDeMatiz } from '@/design/colors';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type { MinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';

type PilulaDoMinisterioProps = {
  ministerio: Pick<MinistryListItem, 'nome' | 'cor' | 'logo'>;
  baseUrl: string;
  onPress: () => void;
};

/** A ministry by its logo, or by its colour where there is none to show. */
export function PilulaDoMinisterio({ ministerio, baseUrl, onPress }: PilulaDoMinisterioProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { primaria } = useCores();
  // A hook, so it must run on every render, above the choice between image and dot, even for a
  // ministry without a logo.
  const logo = useImagem(resolverUrlArquivo(ministerio.logo, baseUrl));
  const cor = corSegura(ministerio.cor, primaria);
  return (
    <Pressable
      role="button"
      aria-label={`Abrir ${ministerio.nome}`}
      onPress={onPress}
      style={({ pressed }) => [estilos.pilula, pressed && estilos.pressionada]}
    >
      {logo ? (
        <Imagem {...logo} style={estilos.marca} />
      ) : (
        <View style={[estilos.marca, { backgroundColor: fundoDeMatiz(cor, 0.18) }]}>
          <View style={[estilos.ponto, { backgroundColor: cor }]} />
        </View>
      )}
      <Text style={estilos.nome}>{ministerio.nome}</Text>
    </Pressable>
  );
}

/**
 * The mark with its padding and border comes to 28 + 12 + 2 = 42, so `minHeight` lifts a one-line
 * pill to 44, and the radius of 22 makes its ends half circles. A long name shrinks and wraps; the
 * mark keeps its size.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    pilula: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      maxWidth: '100%',
      minHeight: 44,
      paddingVertical: 6,
      paddingLeft: 8,
      paddingRight: 14,
      borderRadius: 22,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    pressionada: { opacity: 0.75 },
    marca: {
      width: 28,
      height: 28,
      flexShrink: 0,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 14,
    },
    ponto: { width: 10, height: 10, borderRadius: raios.pilula },
    nome: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
      color: cores.texto,
    },
  }),
);
