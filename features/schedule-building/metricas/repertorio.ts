/*
 * The repertoire answer for a ministry is fetched here and turned into song statistics, hints
 * about incomplete song data, and alerts. The query maps the answer once; everything after it is a
 * pure function of that data and leaves it unchanged, sorting only new arrays. Figures per song
 * come from the answer's own counts, while tempo, length, keys and new songs per service are
 * worked out from the services' song lists. Several results lean on the order in which the answer
 * comes: songs by how often they were played, services by day.
 */
import type { ApiClient } from '@/core/api/client';
import { numero, texto, umRegistro } from '@/core/api/dto';
import { cru, type Lido, lista, quanto, registro, sim } from '@/core/api/registro';
import { GOOD_FOR_FIVE_MINUTES, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { escalasPath } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { diaMes, mesSemAno } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import type { AlertaDasMetricas } from '@/features/schedule-building/metricas/equipe';

/**
 * A song with vezes 0 can be in the list too; those are the ones sairamDoRepertorio looks for.
 */
const musicaDoPeriodo = registro({
  musicaId: cru,
  titulo: cru,
  /** In how many services it was played, and in how many of the period before. */
  vezes: quanto,
  vezesAnterior: quanto,
  ultimaVez: texto,
  tom: texto,
  /** The day on which it was new, if that was in the period. */
  estreia: texto,
});
export type MusicaDoPeriodo = Lido<typeof musicaDoPeriodo>;

/**
 * Here estreia is a yes or no for this service, whereas in musicaDoPeriodo it is a day.
 */
const musicaNoCulto = registro({
  musicaId: cru,
  titulo: cru,
  /** The key in which it was sung. */
  tom: texto,
  bpm: numero,
  duracaoSegundos: numero,
  estreia: sim,
});
export type MusicaNoCulto = Lido<typeof musicaNoCulto>;

const cultoDasMetricas = registro({ escalaId: cru, dia: cru, musicas: lista(musicaNoCulto) });
export type CultoDasMetricas = Lido<typeof cultoDasMetricas>;

/** What a ministry's services had for songs in some months, and in as many before. */
const repertorioDasMetricas = registro({
  meses: quanto,
  inicio: cru,
  fim: cru,
  cultos: quanto,
  cultosComMusicaAnterior: quanto,
  musicasDiferentesAnterior: quanto,
  noRepertorio: quanto,
  /** How many songs lack a length, or a BPM. */
  semDuracao: quanto,
  semBpm: quanto,
  /** The one classification that all songs have, if so. */
  classificacaoUnica: texto,
  /** The most played first. */
  musicas: lista(musicaDoPeriodo),
  /** By day. */
  porCulto: lista(cultoDasMetricas),
  /** Still to come, by day. */
  proximas: lista(cultoDasMetricas),
});
export type RepertorioDasMetricas = Lido<typeof repertorioDasMetricas>;

/**
 * The key has its own name, "metricas-repertorio", so this answer doesn't share a cache entry with
 * the team's metrics of the same ministry and months.
 */
export const repertorioDasMetricasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  meses: number,
): QueryOptions<RepertorioDasMetricas> => ({
  ...GOOD_FOR_FIVE_MINUTES,
  queryKey: chaveDaGestao({ scope }, ministerioId, 'metricas-repertorio', meses),
  queryFn: async ({ signal }) => {
    const path = `${escalasPath(ministerioId)}/metricas/repertorio?meses=${meses}`;
    return repertorioDasMetricas(umRegistro(await lerAgora(api, path, signal)));
  },
});

type Dados = RepertorioDasMetricas;

const comMusica = ({ musicas }: CultoDasMetricas) => musicas.length > 0;

export const cultosComMusica = ({ porCulto }: Dados): number => porCulto.filter(comMusica).length;

/**
 * Keeps the answer's order, on which repetidas relies to get the most played.
 */
export const tocadas = ({ musicas }: Dados): MusicaDoPeriodo[] =>
  musicas.filter(({ vezes }) => vezes > 0);

/**
 * Both limits belong to their kind: 120 is already fast and 79 still slow. RITMOS builds its
 * labels from them, so the texts follow a change.
 */
const BPM_RAPIDA = 120;
const BPM_LENTA = 79;

/** In the order in which they show. */
export const RITMOS = [
  { id: 'rapida', rotulo: 'Rápidas', faixa: `${BPM_RAPIDA}+ BPM` },
  { id: 'media', rotulo: 'Médias', faixa: `${BPM_LENTA + 1} a ${BPM_RAPIDA - 1}` },
  { id: 'lenta', rotulo: 'Lentas', faixa: `até ${BPM_LENTA}` },
  { id: 'sem-bpm', rotulo: 'Sem BPM', faixa: 'sem BPM' },
] as const;

/**
 * Taken from the ids in RITMOS, so a kind added there becomes part of the type.
 */
export type Ritmo = (typeof RITMOS)[number]['id'];

export function ritmoDe(bpm: number | undefined): Ritmo {
  // Catches undefined, 0 and NaN as well as negative values, which would otherwise pass for slow.
  if (!bpm || bpm <= 0) return 'sem-bpm';
  if (bpm >= BPM_RAPIDA) return 'rapida';
  return bpm <= BPM_LENTA ? 'lenta' : 'media';
}

/** How many songs of each kind a service had; only the kinds that it had. */
export const ritmosDoCulto = ({ musicas }: CultoDasMetricas) =>
  RITMOS.map((ritmo) => ({
    ...ritmo,
    quantas: musicas.filter(({ bpm }) => ritmoDe(bpm) === ritmo.id).length,
  })).filter(({ quantas }) => quantas > 0);

/** In minutes. A song without a duration counts as long as the service's others. */
export function tempoDeLouvor({ porCulto }: Dados) {
  // Each service gives one number of minutes. With lengths of 240 and 300 seconds and a third song
  // without one, the mean of 270 counts three times: 810 seconds, or 13.5 minutes.
  const minutos = porCulto.flatMap(({ musicas }) => {
    const duracoes = musicas.flatMap(({ duracaoSegundos: s }) => (s && s > 0 ? s : []));
    // A service in which no length is known drops out entirely, rather than pulling the mean down
    // as zero.
    if (duracoes.length === 0) return [];
    const soma = duracoes.reduce((total, segundos) => total + segundos, 0);
    return ((soma / duracoes.length) * musicas.length) / 60;
  });
  // With no service left, the mean would be NaN and the smallest Infinity.
  if (minutos.length === 0) return undefined;
  const total = minutos.reduce((soma, valor) => soma + valor, 0);
  // Rounded only here, so the mean is taken from the exact minutes.
  return {
    media: Math.round(total / minutos.length),
    menor: Math.round(Math.min(...minutos)),
    maior: Math.round(Math.max(...minutos)),
  };
}

const porTitulo = (a: MusicaDoPeriodo, b: MusicaDoPeriodo) => collator.compare(a.titulo, b.titulo);

/** What the team played more than once before, and not at all now. */
export const sairamDoRepertorio = ({ musicas }: Dados): MusicaDoPeriodo[] =>
  musicas
    .filter(({ vezes, vezesAnterior }) => vezes === 0 && vezesAnterior >= 2)
    .sort(
      (a, b) =>
        b.vezesAnterior - a.vezesAnterior ||
        comparar(b.ultimaVez ?? '', a.ultimaVez ?? '') ||
        porTitulo(a, b),
    );

/**
 * Newest first, then by title.
 */
export const estreiasDoPeriodo = ({ musicas }: Dados): MusicaDoPeriodo[] =>
  musicas
    .filter(({ estreia }) => estreia !== undefined)
    .sort((a, b) => comparar(b.estreia ?? '', a.estreia ?? '') || porTitulo(a, b));

/** A service may have a song twice. */
function umaVezCada(musicas: readonly MusicaNoCulto[]): MusicaNoCulto[] {
  // A Map keeps the place of a song's first entry and the value of its last.
  return [...new Map(musicas.map((musica) => [musica.musicaId, musica])).values()];
}

/**
 * Filtered before the doubles go, so a song listed twice counts as new even if only one of its
 * entries says so.
 */
const estreiasNo = ({ musicas }: CultoDasMetricas): number =>
  umaVezCada(musicas.filter(({ estreia }) => estreia)).length;

/** How many songs were new on a day. */
export function estreiasNoDia({ porCulto }: Dados, dia: string): number {
  const culto = porCulto.find((cada) => cada.dia === dia);
  return culto ? estreiasNo(culto) : 0;
}

/** The service in which the most songs were new, if it had more than one; the later of two. */
export function cultoComMaisEstreias({ porCulto }: Dados) {
  let achado: { dia: string; estreias: number } | undefined;
  for (const culto of porCulto) {
    const estreias = estreiasNo(culto);
    // At least 2 are needed, and an equal number replaces the earlier find. For 2, 3 and 3 new
    // songs the third service wins, which is the later one because the services come by day.
    if (estreias >= Math.max(2, achado?.estreias ?? 0)) achado = { dia: culto.dia, estreias };
  }
  return achado;
}

/** The keys in which the services' songs were sung, the most used first. */
export function tonsMaisUsados({ porCulto }: Dados): { tom: string; vezes: number }[] {
  const vezes = new Map<string, number>();
  for (const { tom } of porCulto.flatMap(({ musicas }) => musicas)) {
    // Counts each time a song was sung, so one listed twice in a service adds two. Songs without a
    // key are left out.
    if (tom) vezes.set(tom, (vezes.get(tom) ?? 0) + 1);
  }
  return [...vezes]
    .map(([tom, quantas]) => ({ tom, vezes: quantas }))
    .sort((a, b) => b.vezes - a.vezes || collator.compare(a.tom, b.tom));
}

export type PendenciaDoCadastro = {
  id: 'duracao' | 'bpm' | 'classificacao';
  titulo: string;
  detalhe: string;
};

/** What the songs lack for these figures to say more. */
export function pendenciasDoCadastro(dados: Dados): PendenciaDoCadastro[] {
  const { semDuracao, semBpm, classificacaoUnica, noRepertorio } = dados;
  const pendencias: PendenciaDoCadastro[] = [];
  if (semDuracao > 0) {
    pendencias.push({
      id: 'duracao',
      titulo: `${contagem(semDuracao, 'música', 'músicas')} sem duração`,
      detalhe: 'O tempo de louvor conta só as que têm, e estima o resto pela média.',
    });
  }
  if (semBpm > 0) {
    pendencias.push({
      id: 'bpm',
      titulo: `${contagem(semBpm, 'música', 'músicas')} sem BPM`,
      detalhe: 'Aparecem em cinza no ritmo. O metrônomo das Ferramentas descobre o BPM no toque.',
    });
  }
  // A single song trivially shares its classification with all, so that says nothing yet.
  if (classificacaoUnica && noRepertorio > 1) {
    pendencias.push({
      id: 'classificacao',
      titulo: `Todas como “${classificacaoUnica}”`,
      detalhe:
        'Classificando as músicas (Adoração, Alegria…), dá para ver o equilíbrio de estilos.',
    });
  }
  return pendencias;
}

function repetidas(dados: Dados): AlertaDasMetricas[] {
  const cultos = cultosComMusica(dados);
  // Needs at least 3 services and half of those with songs: 3 of 6 count, 3 of 7 don't. Only the
  // first two that qualify are reported.
  return tocadas(dados)
    .filter(({ vezes }) => vezes >= 3 && vezes / Math.max(1, cultos) >= 0.5)
    .slice(0, 2)
    .map(({ musicaId, titulo, vezes }) => {
      // fim is a month such as "2027-03", so a day belongs to it if it starts with that. This
      // counts services, not entries, so a song twice in one service adds one.
      const noUltimoMes = dados.porCulto.filter(
        ({ dia, musicas }) =>
          dia.startsWith(dados.fim) && musicas.some((musica) => musica.musicaId === musicaId),
      ).length;
      // In a period of one month this would only repeat the title.
      const soNele = dados.meses > 1 && noUltimoMes >= 2;
      return {
        id: `repetida:${musicaId}`,
        gravidade: 'alta',
        titulo: `${titulo} entrou em ${vezes} dos ${contagem(cultos, 'culto', 'cultos')}`,
        detalhe: `${soNele ? `${noUltimoMes} vezes só em ${mesSemAno(dados.fim)}. ` : ''}Repetir demais cansa o time e a igreja.`,
        secao: 'repertorio',
        acao: 'Ver a música',
        musicaId,
      };
    });
}

/** Services to come that have songs of the one before; there is still time to choose others. */
function repetemOAnterior({ porCulto, proximas }: Dados): AlertaDasMetricas[] {
  // Past services without songs are skipped, so the next one is compared with the last that had
  // any. Those to come all stay in, which also lets one of them be compared with another.
  const emOrdem = [...porCulto.filter(comMusica), ...proximas].sort((a, b) =>
    comparar(a.dia, b.dia),
  );
  // Looks no further than the next three services.
  return proximas.slice(0, 3).flatMap(({ escalaId, dia, musicas }) => {
    // The first service of all has none before it: index -1 gives undefined, and the set below is
    // then empty.
    const anterior = emOrdem[emOrdem.findIndex((culto) => culto.escalaId === escalaId) - 1];
    const deAntes = new Set(anterior?.musicas.map(({ musicaId }) => musicaId));
    const iguais = umaVezCada(musicas.filter(({ musicaId }) => deAntes.has(musicaId)));
    // One song in common is no reason for an alert.
    if (!anterior || iguais.length < 2) return [];
    return {
      id: `repete:${escalaId}`,
      gravidade: 'alta',
      titulo: `O culto de ${diaMes(dia)} repete ${iguais.length} músicas de ${diaMes(anterior.dia)}`,
      detalhe: `${juntarNomes(iguais.map(({ titulo }) => titulo))}. Ainda dá tempo de trocar.`,
      secao: 'escalar',
      acao: 'Abrir escala',
      mes: dia.slice(0, 7),
    };
  });
}

function sumiram(dados: Dados): AlertaDasMetricas[] {
  const [primeira, ...outras] = sairamDoRepertorio(dados);
  if (!primeira) return [];
  const alerta = { id: 'sairam', gravidade: 'media', secao: 'mais-tocadas' } as const;
  // With several songs the alert carries no musicaId, so a press leads to the section and not to
  // one song.
  if (outras.length > 0) {
    return [
      {
        ...alerta,
        titulo: `${outras.length + 1} músicas que o time tocava sumiram`,
        detalhe: 'Tocaram no período anterior e nenhuma vez neste.',
        acao: 'Ver quais',
      },
    ];
  }
  // vezesAnterior is at least 2 for these songs, so the plural "vezes" fits.
  const { titulo, vezesAnterior, musicaId } = primeira;
  return [
    {
      ...alerta,
      titulo: `${titulo} saiu do repertório`,
      detalhe: `Tocou ${vezesAnterior} vezes no período anterior e nenhuma neste.`,
      acao: 'Ver',
      musicaId,
    },
  ];
}

function estreiasJuntas(dados: Dados): AlertaDasMetricas[] {
  // Undefined unless some service had two new songs or more, so the plurals below fit too.
  const culto = cultoComMaisEstreias(dados);
  if (!culto) return [];
  const { dia, estreias } = culto;
  return [
    {
      id: `estreias:${dia}`,
      gravidade: 'media',
      titulo: `${estreias} estreias no mesmo culto, em ${diaMes(dia)}`,
      detalhe: `Pouco tempo para o time ensaiar ${estreias} músicas novas.`,
      secao: 'mais-tocadas',
      acao: 'Ver estreias',
    },
  ];
}

/**
 * The order here is the order shown: the first two sources give only "alta", the last two only
 * "media". At most 2 + 3 + 1 + 1 = 7 alerts come out.
 */
export const alertasDoRepertorio = (dados: Dados): AlertaDasMetricas[] => [
  ...repetidas(dados),
  ...repetemOAnterior(dados),
  ...sumiram(dados),
  ...estreiasJuntas(dados),
];
