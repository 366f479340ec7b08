/*
 * Draws the church's mark in its various forms: the small logo with or without words, the full
 * logo, a white watermark, a header and the coloured band. The components keep no state; they take
 * colours from the current theme, and name and motto from the build's settings. `Logo` is the
 * building block that `Brand` reuses, and `coresDaFaixa` picks the colours that `FaixaDaMarca`
 * paints.
 */
import { Image, type ImageStyle } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import logo from '@/assets/marca/logo-orvu.png';
import logoCompleto from '@/assets/marca/logo-orvu-completo.png';
import logoCompletoBranco from '@/assets/marca/splash-logo-dark.png';
import { LEMA_DA_IGREJA, NOME_DA_IGREJA } from '@/core/settings';
import { type PaletaDeCores, theme, useCores, useEsquemaDeCor } from '@/design/theme';

const SIGLA = 'ORVU';

type LogoProps = { size?: number; withText?: boolean; style?: StyleProp<ImageStyle> };

export function Logo({ size = 48, withText = false, style }: LogoProps) {
  const cores = useCores();
  // Made once for both outcomes, so `style` goes to the image even when words stand beside it, not
  // to the row around them.
  const imagem = (
    <Image
      source={logo}
      contentFit="contain"
      accessibilityLabel={`Logo ${SIGLA}`}
      style={[{ width: size, height: size }, style]}
    />
  );
  if (!withText) return imagem;
  return (
    <View style={estilos.linha}>
      {imagem}
      <View style={estilos.coluna}>
        <Text style={[estilos.sigla, { color: cores.texto }]}>{SIGLA}</Text>
        <Text style={[estilos.lema, { color: cores.textoSecundario }]}>{LEMA_DA_IGREJA}</Text>
      </View>
    </View>
  );
}

type LogoCompletoProps = { altura?: number; branco?: boolean; style?: StyleProp<ImageStyle> };

export function LogoCompleto({ altura = 36, branco = false, style }: LogoCompletoProps) {
  // In the dark scheme the white logo is used even without `branco`, which is for dark grounds in
  // the light scheme.
  const esquema = useEsquemaDeCor();
  // The width follows from the height at a ratio of 600 to 316, rounded to whole units: a height
  // of 36 gives 68.
  return (
    <Image
      source={branco || esquema === 'dark' ? logoCompletoBranco : logoCompleto}
      contentFit="contain"
      accessibilityLabel={NOME_DA_IGREJA}
      style={[{ height: altura, width: Math.round((altura * 600) / 316) }, style]}
    />
  );
}

/** The mark as a plain white watermark; `style` gives it size, place and opacity. */
export function PombaDaMarca({ style }: { style?: StyleProp<ViewStyle> }) {
  // Hidden from screen readers, as it is mere decoration. The tint paints every opaque part of the
  // logo white, so its own colours don't show.
  return (
    <View aria-hidden style={style}>
      <Image
        source={logo}
        contentFit="contain"
        tintColor="#ffffff"
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

export function Brand() {
  const cores = useCores();
  // Leaves out `withText`, for the words here are larger and give the church's name in place of
  // the motto.
  return (
    <View style={estilos.linha}>
      <Logo size={64} />
      <View style={estilos.coluna}>
        <Text style={[estilos.titulo, { color: cores.texto }]}>{SIGLA}</Text>
        <Text style={[estilos.nome, { color: cores.textoSecundario }]}>{NOME_DA_IGREJA}</Text>
      </View>
    </View>
  );
}

/** The brand band's two colours, top to bottom: its upper half ("topo") or its lower one. */
export function coresDaFaixa(cores: PaletaDeCores, trecho: string): [string, string] {
  // Both halves share the middle colour, so they join without a seam when one stands above the
  // other. Anything but 'topo' gives the lower half.
  return trecho === 'topo'
    ? [cores.faixaInicio, cores.faixaMeio]
    : [cores.faixaMeio, cores.faixaFim];
}

type FaixaDaMarcaProps = { trecho: string; style?: StyleProp<ViewStyle>; testID?: string };

/** Fills its parent with half of the brand band. */
export function FaixaDaMarca({ trecho, style, testID }: FaixaDaMarcaProps) {
  // Read from the theme on each render, so the band changes along with the colour scheme.
  const cores = useCores();
  return (
    // The gradient's own view would catch touches on the phone; a plain one lets them through.
    <View testID={testID} style={[StyleSheet.absoluteFill, estilos.semToque, style]}>
      <LinearGradient
        colors={coresDaFaixa(cores, trecho)}
        start={{ x: 0.5, y: 0 }}
        end={{ x: 0.5, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

/**
 * Colours that depend on the theme are absent here and added at render, since this sheet is
 * created once, when the module loads.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  coluna: { flex: 1, gap: 2 },
  sigla: { fontFamily: theme.fonts.displaySemiBold, fontSize: 14 },
  lema: {
    fontFamily: theme.fonts.regular,
    fontSize: 10,
    letterSpacing: 1.8,
    textTransform: 'uppercase',
  },
  titulo: { fontFamily: theme.fonts.displaySemiBold, fontSize: 24 },
  nome: { fontFamily: theme.fonts.regular, fontSize: 15 },
  semToque: { pointerEvents: 'none' },
});
