/*
 * Shows the church's banners stacked in one frame, with a single one visible, and changes it by a
 * timer or by the dots. The chosen position is the shared state: it decides which picture fades
 * in, which texts lie above it and where a press leads. The timer runs while its conditions hold
 * and is taken down when one of them changes. Pictures, texts and dots are separate layers, so the
 * press area and the dots stay usable while the pictures fade.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import { useIsFocused } from 'expo-router/react-navigation';
import { memo, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';
import type { BannerDoInicio } from '@/core/data/home-data';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { FaixaDaMarca } from '@/design/brand';
import { misturarCores } from '@/design/colors';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { useReduceMotion } from '@/design/motion';
import { movimento, theme, useCores } from '@/design/theme';
import { type BannerAccess, bannerDestination } from '@/features/home/inicio/destinos';
import { abrirEndereco } from '@/platform/open-url';
import { useScreenReader } from '@/platform/screen-reader';

type BannersDaIgrejaProps = {
  banners: readonly BannerDoInicio[];
  baseUrl: string;
  access: BannerAccess;
};

/**
 * The frame needs a fixed height, since the layers inside it are placed absolutely and give it
 * none.
 */
export const ALTURA_DO_BANNER = 178;
/**
 * Used for the touch width of a dot and for the space that the texts leave free, so the two change
 * together.
 */
const LARGURA_DE_UM_PONTO = 26;

/**
 * The church's banners, one at a time. They turn by themselves until somebody touches them; never for
 * who listens: a double tap would open another one than was just read out.
 */
export const BannersDaIgreja = memo(function BannersDaIgreja({
  banners,
  baseUrl,
  access,
}: BannersDaIgrejaProps) {
  const cores = useCores();
  const semMovimento = useReduceMotion();
  const ouvindo = useScreenReader();
  // A position, not an id. It may point past the end after the list has changed, so drawing goes
  // by atual.
  const [escolhido, setEscolhido] = useState(0);
  const [tocando, setTocando] = useState(false);
  // Holds the id of the banner whose link failed, not a plain flag, so the notice does not appear
  // under another banner once they have turned.
  const [falhou, setFalhou] = useState<string>();
  const quantos = banners.length;
  // The list may have got shorter.
  const atual = escolhido < quantos ? escolhido : 0;
  const banner = banners[atual];
  const naFrente = useIsFocused();
  // Turning needs at least two banners, a focused screen, no finger on the frame, and neither
  // reduced motion nor a screen reader.
  const gira = quantos > 1 && naFrente && !tocando && !semMovimento && !ouvindo;

  useEffect(() => {
    if (!gira) return;
    // With three banners 0 goes to 1, and 2 goes to 3 % 3, back to 0. If the list shrank to two
    // while 4 was stored, position 0 is on display, so the next is 1. Working from antes keeps the
    // position out of the dependencies, and a turn does not restart the timer.
    const timer = setInterval(
      () => setEscolhido((antes) => (antes < quantos ? antes + 1 : 1) % quantos),
      movimento.giroDoCarrossel,
    );
    // A touch clears the timer through gira, and lifting the finger starts a full interval again,
    // so the banner does not change right after being touched.
    return () => clearInterval(timer);
  }, [gira, quantos]);

  // An empty list draws nothing. This must stay below the hooks, which have to run in the same
  // order on each render.
  if (!banner) return null;
  const destino = bannerDestination(banner.link, access);
  // Made once and placed either in the button or in the plain view, depending on whether the
  // banner leads anywhere.
  const textos = <TextosDoBanner banner={banner} quantos={quantos} />;

  // The optional access to banner is needed because the check above does not narrow the type
  // inside a function declaration.
  async function abrir() {
    // An earlier failure is cleared first, so the notice goes away while the new attempt runs.
    setFalhou(undefined);
    // A route of the app goes through the router; another address is handed to the platform, and a
    // false result puts up the notice for this banner.
    if (destino?.tipo === 'app') router.navigate(destino.route);
    else if (destino && !(await abrirEndereco(destino.url))) setFalhou(banner?.id);
  }

  return (
    <View style={estilos.tudo}>
      <View
        role="group"
        aria-label="Comunicados da igreja"
        onTouchStart={() => setTocando(true)}
        onTouchEnd={() => setTocando(false)}
        onTouchCancel={() => setTocando(false)}
        style={estilos.quadro}
      >
        {/* The texts are white: they must be readable before a picture is there, and without one. */}
        <FaixaDaMarca trecho="topo" />
        {banners.map((cada, lugar) => (
          <ImagemDoBanner key={cada.id} banner={cada} baseUrl={baseUrl} visivel={lugar === atual} />
        ))}
        {destino ? (
          <Pressable
            role="button"
            aria-label={`${destino.tipo === 'externo' ? 'Abrir site' : 'Saiba mais'}: ${banner.titulo ?? 'comunicado'}`}
            onPress={abrir}
            style={StyleSheet.absoluteFill}
          >
            {textos}
          </Pressable>
        ) : (
          <View style={StyleSheet.absoluteFill}>{textos}</View>
        )}
        {quantos > 1 ? (
          <View style={estilos.pontos}>
            {banners.map(({ id }, lugar) => (
              <Pressable
                key={id}
                role="button"
                aria-label={`Comunicado ${lugar + 1} de ${quantos}`}
                aria-selected={lugar === atual}
                onPress={() => setEscolhido(lugar)}
                style={estilos.ponto}
              >
                <View style={[estilos.marca, lugar === atual && estilos.marcaAtual]} />
              </Pressable>
            ))}
          </View>
        ) : null}
      </View>
      {falhou === banner.id ? (
        <View accessible role="alert" aria-live="polite">
          <Text style={[estilos.falha, { color: misturarCores(cores.alerta, 0.9, cores.texto) }]}>
            Não foi possível abrir o link.
          </Text>
        </View>
      ) : null}
    </View>
  );
});

/**
 * The pictures stay mounted when hidden; visivel changes their opacity and whether a screen reader
 * finds them.
 */
type ImagemDoBannerProps = { banner: BannerDoInicio; baseUrl: string; visivel: boolean };

/** All lie on top of one another, so that the next one is there when its turn comes. */
function ImagemDoBanner({ banner, baseUrl, visivel }: ImagemDoBannerProps) {
  const semMovimento = useReduceMotion();
  const imagem = useImagem(resolverUrlArquivo(banner.imagem, baseUrl));
  // Created once and kept for the life of the picture. The first banner starts fully visible, so
  // it does not fade in when the screen opens.
  const [opacity] = useState(() => new Animated.Value(visivel ? 1 : 0));

  useLayoutEffect(() => {
    // Old and new picture fade at the same time, each from its own effect. With reduced motion the
    // duration is 0, and the change is immediate.
    const animacao = Animated.timing(opacity, {
      toValue: visivel ? 1 : 0,
      duration: semMovimento ? 0 : movimento.troca,
      useNativeDriver: true,
    });
    animacao.start();
    // A fade still running is stopped before the opposite one starts; otherwise two animations
    // would drive the same opacity.
    return () => animacao.stop();
  }, [opacity, visivel, semMovimento]);

  // Without a picture the brand's strip below stays in view, and the texts still lie above it.
  if (!imagem) return null;
  return (
    <Animated.View
      accessible={visivel}
      role="img"
      aria-label={banner.titulo ?? 'Comunicado da igreja'}
      aria-hidden={!visivel}
      style={[StyleSheet.absoluteFill, { opacity }]}
    >
      <Imagem {...imagem} style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

/**
 * The texts and their shading for the banner in front. The shading is left out when there is
 * neither title nor subtitle, so a picture alone is not darkened.
 */
function TextosDoBanner({ banner, quantos }: { banner: BannerDoInicio; quantos: number }) {
  const { titulo, subtitulo, etiqueta } = banner;
  // Space on the right for the dots, so long texts do not run under them. Two banners need 26 * 2
  // + 16 = 68 and get the minimum of 84; five get 146. A single banner has no dots and keeps 18.
  const paraOsPontos = quantos > 1 ? Math.max(84, LARGURA_DE_UM_PONTO * quantos + 16) : 18;
  return (
    <>
      {titulo || subtitulo ? <LinearGradient {...SOMBRA} style={StyleSheet.absoluteFill} /> : null}
      {etiqueta ? (
        <View style={estilos.etiqueta}>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={estilos.textoDaEtiqueta}>
            {etiqueta}
          </Text>
        </View>
      ) : null}
      <View style={[estilos.textos, { paddingRight: paraOsPontos }]}>
        {titulo ? (
          <Text numberOfLines={2} maxFontSizeMultiplier={1.4} style={estilos.titulo}>
            {titulo}
          </Text>
        ) : null}
        {subtitulo ? (
          <Text numberOfLines={2} maxFontSizeMultiplier={1.4} style={estilos.subtitulo}>
            {subtitulo}
          </Text>
        ) : null}
      </View>
    </>
  );
}

/**
 * Clear down to 40% of the height, then darker towards the bottom edge, where the title and
 * subtitle stand.
 */
const SOMBRA = {
  colors: ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.55)'],
  start: { x: 0.5, y: 0.4 },
  end: { x: 0.5, y: 1 },
} as const;

/**
 * Fixed in both colour schemes, because these letters lie on pictures and not on the theme's
 * surfaces.
 */
const BRANCO = '#ffffff';

/** The church's pictures may be as bright as the letters. */
const CONTORNO = {
  textShadowColor: 'rgba(0, 0, 0, 0.85)',
  textShadowRadius: 4,
  textShadowOffset: { width: 0, height: 0 },
} as const;

/**
 * The frame clips its layers, which is what rounds the corners of the pictures. A dot is drawn 6
 * wide, or 18 when current, inside a touch area of 26 by 40; the current one therefore grows
 * without moving its neighbours.
 */
const estilos = StyleSheet.create({
  tudo: { gap: 8 },
  quadro: { height: ALTURA_DO_BANNER, borderRadius: 20, overflow: 'hidden' },
  etiqueta: {
    position: 'absolute',
    top: 14,
    left: 14,
    maxWidth: '80%',
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: 12,
    // Letters this small need more than an outline.
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
  textoDaEtiqueta: {
    fontFamily: theme.fonts.mono,
    fontSize: 10.5,
    lineHeight: 14,
    letterSpacing: 1,
    textTransform: 'uppercase',
    color: BRANCO,
  },
  textos: { position: 'absolute', left: 0, right: 0, bottom: 0, padding: 16, paddingLeft: 18 },
  titulo: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: 18,
    lineHeight: 23,
    color: BRANCO,
    ...CONTORNO,
  },
  subtitulo: {
    fontFamily: theme.fonts.regular,
    fontSize: 13,
    lineHeight: 18,
    color: BRANCO,
    ...CONTORNO,
  },
  pontos: { position: 'absolute', right: 10, bottom: 12, flexDirection: 'row' },
  ponto: {
    width: LARGURA_DE_UM_PONTO,
    height: 40,
    alignItems: 'center',
    justifyContent: 'flex-end',
  },
  marca: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255, 255, 255, 0.55)' },
  marcaAtual: { width: 18, backgroundColor: BRANCO },
  falha: { fontFamily: theme.fonts.medium, fontSize: 13, lineHeight: 18 },
});
