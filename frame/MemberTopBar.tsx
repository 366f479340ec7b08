/*
 * Draws the bar at the top of the member area: a brand band that reaches up behind the status bar,
 * the logo as a way home, the theme button and the bell. A soft shadow hangs below it, over the
 * page. The bar's height adds the safe area to `ALTURA_BARRA_SUPERIOR`, the same sum that
 * `MemberTabs` gives the pages as top padding.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ROTA_DO_INICIO } from '@/core/rotas';
import { abrirRota } from '@/design/abrir-rota';
import { FaixaDaMarca, LogoCompleto } from '@/design/brand';
import { corComOpacidade } from '@/design/colors';
import { SinoDeNovidades } from '@/features/home/SinoDeNovidades';
import { ALTURA_BARRA_SUPERIOR } from '@/frame/chrome-sizes';
import { BotaoDeTema } from '@/session/theme-preference';

/**
 * Twelve lines, each 1 high, fade downwards: the first has opacity 0.08, the sixth about 0.044,
 * the last 0. Dividing by 11, one less than the length, is what brings the end to exactly 0.
 */
const SOMBRA = Array.from({ length: 12 }, (_, linha) => ({
  linha,
  cor: corComOpacidade('#0b1220', 0.08 * (1 - linha / 11)),
}));

export function MemberTopBar() {
  const insets = useSafeAreaInsets();
  // The shadow lies beside the clipped band, not in it, because `overflow: 'hidden'` would cut off
  // whatever hangs below.
  return (
    <View testID="member-top-bar" style={estilos.acima}>
      <View
        style={[
          estilos.recorte,
          { height: insets.top + ALTURA_BARRA_SUPERIOR, paddingTop: insets.top },
        ]}
      >
        <FaixaDaMarca trecho="topo" testID="member-top-bar-faixa" />
        <View style={estilos.barra}>
          <View style={estilos.centro}>
            <Pressable
              testID="member-top-bar-logo"
              role="button"
              aria-label="Início"
              onPress={() => abrirRota(ROTA_DO_INICIO)}
              style={({ pressed }) => [estilos.logo, pressed && estilos.pressionado]}
            >
              <LogoCompleto altura={36} branco />
            </Pressable>
          </View>
          <BotaoDeTema sobreFaixa />
          <SinoDeNovidades sobreFaixa />
        </View>
      </View>
      <View style={estilos.sombra}>
        {SOMBRA.map(({ linha, cor }) => (
          <View key={linha} style={{ height: 1, backgroundColor: cor }} />
        ))}
      </View>
    </View>
  );
}

/**
 * `centro` fills the bar, so the logo is centred on the full width whatever the buttons on the
 * right take up. With 'box-none' it catches no touches itself, only the logo does.
 */
const estilos = StyleSheet.create({
  acima: { zIndex: 10 },
  recorte: { overflow: 'hidden' },
  barra: {
    height: ALTURA_BARRA_SUPERIOR,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingHorizontal: 18,
  },
  centro: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  logo: { minHeight: 44, paddingHorizontal: 8, justifyContent: 'center' },
  pressionado: { opacity: 0.75 },
  sombra: { position: 'absolute', top: '100%', left: 0, right: 0, pointerEvents: 'none' },
});
