/**
 * The addresses of the member area. What decides whether and how somebody goes there (rights, back or
 * forward) stands with whoever sends them: `router.navigate(rotaDoCulto(ministerioId, escalaId))`.
 */

/** Outside it: where people sign in, and where they begin to belong. */
export const ROTA_DA_ENTRADA = '/(auth)';
export const ROTA_DO_CADASTRO = '/(auth)/cadastro';

export const ROTA_DO_INICIO = '/(member)/(tabs)';
export const ROTA_DA_AGENDA = '/(member)/(tabs)/agenda';
export const ROTA_DOS_MINISTERIOS = '/(member)/(tabs)/ministries';
export const ROTA_DO_KIDS = '/(member)/(tabs)/check-in';
export const ROTA_DO_PERFIL = '/(member)/(tabs)/profile';
export const ROTA_DA_PRESENCA = '/(member)/presence';
export const ROTA_DA_DISPONIBILIDADE = '/(member)/ministries/availability';

type Parametros = Record<string, string | number | null | undefined>;

/** What the parameters say; those that are empty or zero are left out. */
const cheios = (parametros: Parametros): Record<string, string> =>
  Object.fromEntries(
    Object.entries(parametros).flatMap(([nome, valor]) => (valor ? [[nome, String(valor)]] : [])),
  );

const para = <P extends string>(pathname: P, parametros: Parametros) => ({
  pathname,
  params: cheios(parametros),
});

/** A route's parameter: the first one where it was given several times, nothing when it is empty. */
export const primeiro = (parametro: string | string[] | undefined): string | undefined =>
  (Array.isArray(parametro) ? parametro[0] : parametro) || undefined;

/** `slug` comes from `enderecoDoMinisterio`; `aba` is the tab to open, `escala` a schedule to show in it. */
export const rotaDoMinisterio = (slug: string, aberto: { aba?: string; escala?: string } = {}) => ({
  pathname: '/(member)/ministries/[slug]' as const,
  params: { ...cheios(aberto), slug },
});

/** Where leaders manage one part of a ministry; `registro` names what to open there. */
export const rotaDaGestao = (secao: string, ministerio: string, registro: Parametros = {}) =>
  para(`/(member)/ministries/gestao/${secao}`, { ministerio, ...registro });

/** Where a schedule opens as the service that it is. */
export const rotaDoCulto = (ministerio: string, escala: string) =>
  para('/(member)/ministries/culto', { ministerio, escala });

/** `canal` is the general one, or the one in which those who serve at a schedule talk. */
export const rotaDaConversa = (ministerio: string, canal: string) =>
  para('/(member)/ministries/conversa', { ministerio, canal });

export const CANAL_GERAL = 'geral';

export const canalDaEscala = (escala: string) => `escala:${escala}`;

export const rotaDasConversasArquivadas = (ministerio: string) =>
  para('/(member)/ministries/conversas-arquivadas', { ministerio });

/** Where leaders fill the places of a month; `culto` is the event to begin with, `mes` YYYY-MM. */
export const rotaDeEscalar = (ministerio: string, de: { culto?: string; mes?: string } = {}) =>
  para('/(member)/ministries/escalar', { ministerio, ...de });

export const rotaDeEscolherCulto = (ministryId: string) =>
  para('/(member)/ministries/escolher-culto', { ministryId });

/** The form of one schedule: a new one of this `tipo`, or the one that `escalaId` names. */
export const rotaDoFormularioDaEscala = (
  ministryId: string,
  escala: { tipo?: 'culto' | 'ministerio'; eventoId?: string; escalaId?: string; mes?: string },
) => para('/(member)/ministries/escala-form', { ministryId, ...escala });

/** `vez`: which time it is sung at the service, from 1 on, for the same song may be sung twice. */
export const rotaDaMusica = (p: {
  ministerio: string;
  musica: string;
  versao?: string;
  escala?: string;
  vez?: number;
}) => para('/(member)/ministries/musica', p);

/** Without a song: a new one. */
export const rotaDoEditorDaMusica = (p: { ministerio: string; musica?: string }) =>
  para('/(member)/ministries/musica-editar', p);

export const rotaDaPasta = (p: { ministerio: string; pasta?: string; nova?: '1' }) =>
  para('/(member)/ministries/pasta', p);

export const rotaDoMetronomo = (p: { bpm?: number; titulo?: string; acentos?: string }) =>
  para('/(member)/ministries/metronomo', p);

/** `inicio`: the first key, as a MIDI note. */
export const rotaDoPiano = (p: { inicio?: number }) => para('/(member)/ministries/piano', p);
