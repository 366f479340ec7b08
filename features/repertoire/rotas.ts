import { router } from 'expo-router';
import { voltar } from '@/design/abrir-rota';

type Parametros = Record<string, string | number | null | undefined>;

/** What the parameters say; those that are empty or zero are left out. */
const cheios = (parametros: Parametros) =>
  Object.fromEntries(
    Object.entries(parametros).flatMap(([nome, valor]) => (valor ? [[nome, String(valor)]] : [])),
  );

// `navigate`, because a second tap on the same row must not open a second screen.
const abrir = (
  tela: 'musica' | 'musica-editar' | 'pasta' | 'metronomo' | 'piano',
  parametros: Parametros,
) => router.navigate({ pathname: `/(member)/ministries/${tela}`, params: cheios(parametros) });

/** The ways to the screens of the repertoire and of the music tools. */
export const rotasDoRepertorio = {
  musica: (p: {
    ministerio: string;
    musica: string;
    versao?: string;
    escala?: string;
    /** Its place among the service's songs, from 0: the same song may be sung twice. */
    lugar?: number;
  }) => abrir('musica', p),
  /** In place of the screen that is open, which "Voltar" then passes over. */
  trocarPelaMusica: (p: { ministerio: string; musica: string }) =>
    router.replace({ pathname: '/(member)/ministries/musica', params: p }),
  /** Without a song: a new one. */
  editar: (p: { ministerio: string; musica?: string }) => abrir('musica-editar', p),
  pasta: (p: { ministerio: string; pasta?: string; nova?: '1' }) => abrir('pasta', p),
  metronomo: (p: { bpm?: number; titulo?: string; acentos?: string }) => abrir('metronomo', p),
  /** `inicio`: the first key, as a MIDI note. */
  piano: (p: { inicio?: number }) => abrir('piano', p),
  voltar: () => voltar('/(member)/(tabs)/ministries'),
};

/** A route's parameter: the first one where it was given several times, nothing when it is empty. */
export const primeiro = (parametro: string | string[] | undefined): string | undefined =>
  (Array.isArray(parametro) ? parametro[0] : parametro) || undefined;
