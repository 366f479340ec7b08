/*
 * Draws the card that tells a member what matters now, in one of three looks, and the pieces that
 * go inside it: title, line, hour and button. MomentoSurface lays the ground and tells its
 * children through a context whether a picture lies beneath them, and the title and line then take
 * on a shadow. That context carries nothing else, so each piece has to be given the same visual as
 * its card, or its letters get the colours of another ground. Colours that depend on the scheme
 * come from porTema, which each component reads with the scheme of the moment.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { Href } from 'expo-router';
import type { LucideIcon } from 'lucide-react-native';
import { createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { eventTime } from '@/core/domain/church-time';
import { horaCurta } from '@/core/domain/datas';
import { corComOpacidade, degradeDaCapa, misturarCores } from '@/design/colors';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { Rotulo } from '@/design/kit/Rotulo';
import { coresClaras, porEsquema, theme, tipografia, useEsquemaDeCor } from '@/design/theme';
import { UmQuadroDepois } from '@/design/um-quadro-depois';
import { BotaoQueLeva } from '@/features/home/inicio/BotaoQueLeva';
import { PulsoDot } from '@/features/home/inicio/PulsoDot';

/** "teal": it is on now; "pendente": it waits for the member; "calmo": nothing is to be done. */
type VisualDoMomento = 'teal' | 'pendente' | 'calmo';

/** Over a picture, a long line reaches where it may be as bright as the letters. */
const SobreCapaContext = createContext(false);

type MomentoSurfaceProps = {
  visual: VisualDoMomento;
  rotulo: string;
  /** What the card tells of is on now. */
  vivo?: boolean;
  /** Address of a picture, for a "teal" card. */
  capa?: string;
  children: ReactNode;
};

/**
 * Later siblings are painted over earlier ones, so the order is fixed: gradient, picture, veil,
 * label, children. The gradient stays beneath the picture and is what shows until the picture is
 * drawn, or when there is none. The label names the whole group for a screen reader.
 */
export function MomentoSurface(props: MomentoSurfaceProps) {
  const { visual, rotulo, vivo = false, capa, children } = props;
  const esquema = useEsquemaDeCor();
  const { superficie, tintas, veu } = porTema[esquema];
  // A hook has to run on every render, so the choice is made in its argument. A capa given to a
  // "pendente" or "calmo" card is ignored, as their dark-on-light or scheme colours aren't meant
  // for a picture.
  const imagem = useImagem(visual === 'teal' ? capa : undefined);
  return (
    <View role="group" aria-label={rotulo} style={[estilos.cartao, superficie[visual]]}>
      {visual === 'teal' ? <LinearGradient {...AGORA} style={StyleSheet.absoluteFill} /> : null}
      {imagem ? (
        <UmQuadroDepois>
          <Imagem {...imagem} style={StyleSheet.absoluteFill} />
          <LinearGradient {...veu} style={StyleSheet.absoluteFill} />
        </UmQuadroDepois>
      ) : null}
      {/* The card itself is called so. */}
      <View aria-hidden style={estilos.rotulo}>
        <PulsoDot color={tintas[visual].rotulo} active={vivo} />
        <Rotulo style={[estilos.textoDoRotulo, { color: tintas[visual].rotulo }]}>{rotulo}</Rotulo>
      </View>
      <SobreCapaContext value={imagem !== undefined}>{children}</SobreCapaContext>
    </View>
  );
}

type ParteDoMomento = { visual: VisualDoMomento; children: ReactNode };

/**
 * The shadow comes last in the style list and only over a picture. Outside a MomentoSurface the
 * context gives false, so the title is drawn plain.
 */
export function MomentoTitulo({ visual, children }: ParteDoMomento) {
  const { tintas, sombra } = porTema[useEsquemaDeCor()];
  const sobreCapa = useContext(SobreCapaContext);
  return (
    <Text role="heading" style={[estilos.titulo, tintas[visual].titulo, sobreCapa && sombra]}>
      {children}
    </Text>
  );
}

export function MomentoLinha({ visual, children }: ParteDoMomento) {
  const { tintas, sombra } = porTema[useEsquemaDeCor()];
  const sobreCapa = useContext(SobreCapaContext);
  // An empty string or a missing value draws no Text at all. An empty one would still count as a
  // child of the card and take up its gap of 6.
  if (!children) return null;
  return <Text style={[estilos.linha, tintas[visual].linha, sobreCapa && sombra]}>{children}</Text>;
}

type HoraProps = { dia: string | undefined; hora: string | undefined; visual: VisualDoMomento };

/**
 * Shows the church's hour large and, below it, the phone's own when there is one to show. Both
 * props may be undefined, so a caller can pass an event without an hour as it is.
 */
export function HoraDoEvento({ dia, hora, visual }: HoraProps) {
  const { tintas } = porTema[useEsquemaDeCor()];
  return (
    <View>
      <Text maxFontSizeMultiplier={1.6} style={[estilos.hora, tintas[visual].titulo]}>
        {horaCurta(hora)}
      </Text>
      <HoraDoAparelho dia={dia} hora={hora} visual={visual} />
    </View>
  );
}

/** For a phone in another zone. */
export function HoraDoAparelho({ dia, hora, visual }: HoraProps) {
  // Without a day or an hour eventTime isn't called, and without a device text nothing is drawn.
  const noAparelho = dia && hora && eventTime(dia, hora)?.device;
  return noAparelho ? <MomentoLinha visual={visual}>{noAparelho}</MomentoLinha> : null;
}

type MomentoAcaoProps = { visual: VisualDoMomento; label: string; icone?: LucideIcon; to: Href };

/**
 * visual is taken out here to choose the colours; label, icone and to go on to the button
 * unchanged.
 */
export function MomentoAcao({ visual, ...botao }: MomentoAcaoProps) {
  const { botaoCalmo } = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.acao}>
      <BotaoQueLeva {...botao} cores={visual === 'teal' ? BOTAO_SOBRE_AGORA : botaoCalmo} />
    </View>
  );
}

/**
 * These two stand above the constants that read them while the module loads, since a const can't
 * be read before its declaration has run.
 */
const PRETO = '#000000';
const BRANCO = '#ffffff';

/** The same in both schemes. */
const AGORA = {
  colors: [
    misturarCores(coresClaras.agora, 0.92, PRETO),
    misturarCores(coresClaras.agora, 0.62, coresClaras.dado),
  ],
  start: { x: 0, y: 0 },
  end: { x: 1, y: 1 },
} as const;

/**
 * Built from the light scheme's colours, like the gradient beneath it, so the button on a "teal"
 * card doesn't change with the scheme.
 */
const BOTAO_SOBRE_AGORA = { fundo: BRANCO, tinta: misturarCores(coresClaras.agora, 0.8, PRETO) };

/**
 * rotulo stays a bare colour because PulsoDot takes a string, while titulo and linha are style
 * objects that go straight into a style list.
 */
const tintasDe = (cor: string, linha: string, rotulo: string) => ({
  rotulo,
  titulo: { color: cor },
  linha: { color: linha },
});

const porTema = porEsquema(({ cores }) => {
  const naSuperficie = (rotulo: string) =>
    tintasDe(cores.texto, corComOpacidade(cores.texto, 0.88), rotulo);
  // One gradient serves twice: as the veil, which runs from left to right since both ends have y
  // 0.5, and with its first colour as the shadow of the letters. A change to it alters both.
  const degrade = degradeDaCapa(cores.agora);
  return {
    veu: { ...degrade, start: { x: 0, y: 0.5 }, end: { x: 1, y: 0.5 } },
    sombra: {
      textShadowColor: degrade.colors[0],
      textShadowRadius: 3,
      textShadowOffset: { width: 0, height: 0 },
    },
    botaoCalmo: { fundo: cores.primaria, tinta: cores.sobrePrimaria },
    tintas: {
      teal: tintasDe(BRANCO, corComOpacidade(BRANCO, 0.88), BRANCO),
      pendente: naSuperficie(misturarCores(cores.compromisso, 0.8, cores.texto)),
      calmo: naSuperficie(cores.textoSecundario),
    },
    superficie: StyleSheet.create({
      teal: {},
      pendente: {
        borderWidth: 1,
        borderColor: misturarCores(cores.compromisso, 0.5, cores.linha),
        backgroundColor: cores.superficie,
      },
      calmo: { borderWidth: 1, borderColor: cores.linha, backgroundColor: cores.superficie },
    }),
  };
});

/**
 * overflow "hidden" cuts the gradient and the picture, which fill the card to its edges, to the
 * round corners. flexShrink lets a long label wrap beside the dot instead of running out of the
 * row, as React Native doesn't shrink children by default.
 */
const estilos = StyleSheet.create({
  cartao: { gap: 6, padding: 18, borderRadius: 22, overflow: 'hidden' },
  rotulo: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  textoDoRotulo: { flexShrink: 1 },
  titulo: { fontFamily: theme.fonts.displaySemiBold, fontSize: 21, lineHeight: 27 },
  linha: { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 20 },
  hora: {
    fontFamily: theme.fonts.displayLight,
    fontSize: tipografia.tamanhos.horaDoAgora,
    lineHeight: 54,
    fontVariant: ['tabular-nums'],
  },
  acao: { marginTop: 8 },
});
