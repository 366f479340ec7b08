/*
 * Holds the app's colours, sizes and durations, and turns a colour scheme into a ready theme. The
 * base roles grow into a light palette, whose keys the dark one must match; `buildTheme` joins a
 * palette with spacing, radii and fonts, once per scheme, while the module loads. Components learn
 * the scheme from a context and pick the finished theme or palette by it, and `porEsquema` does
 * the same for things derived from a theme. Because the themes are built on loading, the constants
 * they read have to stand above them.
 */
import { createContext, useContext } from 'react';
import { misturar } from '@/design/color-math';

export type EsquemaDeCor = 'light' | 'dark';

/** The base roles: what the colour functions fall back on, and where the light palette starts. */
export const cores = {
  fundo: '#f6f4f8',
  superficie: '#ffffff',
  superficie2: '#f2eff4',
  texto: '#13161a',
  textoSecundario: '#575b62',
  linha: '#e0dee4',
  primaria: '#a95095',
  sobrePrimaria: '#fefafd',
  dado: '#106fb1',
  identidade: '#2989c8',
  agora: '#008290',
  agoraClaro: '#65d0dc',
  compromisso: '#a9651b',
  ok: '#287c42',
  alerta: '#c13234',
  destrutivo: '#e60016',
};

/**
 * The values are widened to `string`, so either full palette fits here as well as `cores` itself.
 */
export type CoresBase = Readonly<Record<keyof typeof cores, string>>;

/**
 * The spread comes first, so what follows replaces it: `fundo` turns from #f6f4f8 into #eef1f6,
 * while `primaria` keeps #a95095.
 */
export const coresClaras = {
  ...cores,
  fundo: '#eef1f6',
  superficie2: '#f1f3f8',
  texto: '#141821',
  textoSecundario: '#596170',
  linha: '#d9dee7',
  selecao: '#1c79b8',
  sobreSelecao: '#ffffff',
  selecaoSuave: '#e1edf8',
  tintaSelecao: '#145d91',
  bordaSelecao: '#b7d3ec',
  faixaInicio: '#4b2048',
  faixaMeio: '#243f66',
  faixaFim: '#183552',
  sobreFaixa: '#ffffff',
  marcaSobreFaixa: '#f2a7de',
  soDoMinisterio: '#1e9c86',
  soDoMinisterioSuave: '#dcf2ed',
  tintaSoDoMinisterio: '#13705f',
};

/**
 * Its keys come from the light palette. A role added there stops `coresEscuras` from compiling
 * until the dark scheme has a value for it too.
 */
export type PaletaDeCores = Readonly<Record<keyof typeof coresClaras, string>>;

export const coresEscuras: PaletaDeCores = {
  fundo: '#0e1116',
  superficie: '#171b22',
  superficie2: '#1f242c',
  texto: '#f2f4f7',
  textoSecundario: '#a3abb7',
  linha: '#2a303a',
  primaria: '#cf78bd',
  sobrePrimaria: '#160a14',
  dado: '#53a7e4',
  identidade: '#3b99d8',
  agora: '#2cb8c7',
  agoraClaro: '#65d0dc',
  compromisso: '#e39a42',
  ok: '#4bb86e',
  alerta: '#e66567',
  destrutivo: '#ff5c67',
  selecao: '#3b99d8',
  sobreSelecao: '#07131f',
  selecaoSuave: '#152a3d',
  tintaSelecao: '#8fc6ec',
  bordaSelecao: '#24476a',
  faixaInicio: '#2a1b2d',
  faixaMeio: '#152131',
  faixaFim: '#0e1116',
  sobreFaixa: '#f2f4f7',
  marcaSobreFaixa: '#cf78bd',
  soDoMinisterio: '#5fc7b4',
  soDoMinisterioSuave: '#163430',
  tintaSoDoMinisterio: '#7fd8c6',
};

export const coresDosMinisterios = {
  obreiros: '#106fb1',
  kids: '#cc7a26',
  louvor: '#b0579c',
  midia: '#7a5ccc',
  grupoA: '#c36fad',
  grupoB: '#2f8a73',
  grupoC: '#3b82c4',
} as const;

/** Corner radii, in points. */
export const raios = {
  pequeno: 8,
  controle: 10,
  cartao: 12,
  cartaoApp: 18,
  folha: 26,
  pilula: 999,
} as const;

export const tipografia = {
  /** For reference; a screen names a font through the `fonts` of its `Tema`. */
  familias: { titulo: 'Outfit', leitura: 'Fraunces', texto: 'DM Sans', rotulo: 'DM Mono' },
  tamanhos: {
    tituloDeTela: 27,
    tituloDeMinisterio: 28,
    tituloDeSecao: 18,
    tituloDeCartao: 16,
    numeroGrande: 28,
    horaDoAgora: 46,
    texto: 15,
    textoSecundario: 13,
    rotulo: 11,
    codigoDoCheckin: 44,
  },
  /** Letter spacing of small labels, as a fraction of their font size. */
  espacamentoDoRotulo: 0.12,
} as const;

/** Durations, in milliseconds. */
export const movimento = {
  rapido: 150,
  padrao: 200,
  folha: 260,
  troca: 700,
  pulsoAoVivo: 1800,
  giroDoCarrossel: 6000,
} as const;

export const tokens = { cores, coresDosMinisterios, raios, tipografia, movimento };

const space = { xs: 4, sm: 8, md: 16, lg: 24, xl: 32 } as const;

/**
 * `md` and `lg` are the same 18 points; a change to `cartaoApp` moves both.
 */
const radius = {
  xs: raios.pequeno,
  controle: raios.controle,
  sm: raios.cartao,
  md: raios.cartaoApp,
  lg: raios.cartaoApp,
  xl: raios.folha,
  pill: raios.pilula,
} as const;

const fonts = {
  regular: 'DMSans-Regular',
  medium: 'DMSans-Medium',
  semibold: 'DMSans-SemiBold',
  bold: 'DMSans-Bold',
  displayLight: 'Outfit-Light',
  displaySemiBold: 'Outfit-SemiBold',
  mono: 'DMMono-Medium',
} as const;

export type FonteDoTema = (typeof fonts)[keyof typeof fonts];

/**
 * Offers the palette twice: whole as `cores`, and as `colors` under other names for part of it.
 * The selection, band and `soDoMinisterio` roles are reached through `cores` alone.
 */
export function buildTheme(esquema: EsquemaDeCor) {
  const paleta = paletaDeCores(esquema);
  return {
    esquema,
    cores: paleta,
    colors: {
      background: paleta.fundo,
      surface: paleta.superficie,
      surface2: paleta.superficie2,
      text: paleta.texto,
      muted: paleta.textoSecundario,
      primary: paleta.primaria,
      primarySoft: misturar(paleta.primaria, 0.12, paleta.superficie),
      border: paleta.linha,
      onPrimary: paleta.sobrePrimaria,
      dado: paleta.dado,
      identidade: paleta.identidade,
      agora: paleta.agora,
      agoraClaro: paleta.agoraClaro,
      compromisso: paleta.compromisso,
      ok: paleta.ok,
      alerta: paleta.alerta,
      destructive: paleta.destrutivo,
    },
    space,
    radius,
    fonts,
  };
}

export type Tema = Readonly<ReturnType<typeof buildTheme>>;

/**
 * Built on import, so both palettes, `space`, `radius` and `fonts` must be initialised by now.
 * Moving one of those constants below this line would throw at start; the functions are hoisted
 * and may stand lower.
 */
const temas: Readonly<Record<EsquemaDeCor, Tema>> = {
  light: buildTheme('light'),
  dark: buildTheme('dark'),
};

/** For code that needs fonts, space and radii but no colours. */
export const theme = { colors: temas.light.colors, space, radius, fonts };

export function paletaDeCores(esquema: EsquemaDeCor): PaletaDeCores {
  return esquema === 'dark' ? coresEscuras : coresClaras;
}

export function temaParaEsquema(esquema: EsquemaDeCor): Tema {
  return esquema === 'dark' ? temas.dark : temas.light;
}

/**
 * Builds something once for each scheme, mostly a style sheet; pick by `useEsquemaDeCor`. A scheme
 * that nobody looks at costs nothing: the first screen needs some thirty of these at once.
 */
export function porEsquema<T>(fn: (tema: Tema) => T): Readonly<Record<EsquemaDeCor, T>> {
  // One result per scheme, kept as long as the returned object lives, so a style sheet keeps its
  // identity between renders. If `fn` gives null or undefined, the `??` takes it for missing and
  // runs `fn` again at the next read.
  const feitos = new Map<EsquemaDeCor, T>();
  const de = (esquema: EsquemaDeCor): T => {
    const feito = feitos.get(esquema) ?? fn(temas[esquema]);
    feitos.set(esquema, feito);
    return feito;
  };
  // Getters put the work off until a scheme is read. Spreading this object or destructuring both
  // keys would build both.
  return {
    get light() {
      return de('light');
    },
    get dark() {
      return de('dark');
    },
  };
}

/**
 * Without a provider above it, a component gets the light scheme.
 */
export const EsquemaDeCorContext = createContext<EsquemaDeCor>('light');

export const useEsquemaDeCor = (): EsquemaDeCor => useContext(EsquemaDeCorContext);
export const useCores = (): PaletaDeCores => paletaDeCores(useContext(EsquemaDeCorContext));
export const useTema = (): Tema => temaParaEsquema(useContext(EsquemaDeCorContext));

/**
 * Asks for no more than the base roles, since `navigationOptions` below passes `cores`, which
 * lacks the selection colours.
 */
function opcoesDePilha(paleta: CoresBase) {
  return {
    headerStyle: { backgroundColor: paleta.superficie },
    headerTintColor: paleta.primaria,
    headerTitleStyle: { fontFamily: fonts.displaySemiBold, color: paleta.texto },
    headerBackButtonDisplayMode: 'minimal' as const,
    contentStyle: { backgroundColor: paleta.fundo },
  };
}

/** Options for the screens of every stack. */
export const navigationOptionsForTheme = (tema: Tema) => opcoesDePilha(tema.cores);
/**
 * Drawn from the base roles and not from the light palette: the page behind a screen is #f6f4f8
 * here, but #eef1f6 through `navigationOptionsForTheme` with the light theme.
 */
export const navigationOptions = opcoesDePilha(cores);
