/*
 * Reads and writes a ministry's songs, folders, classifications and play report. Each kind of
 * record is described once with `registro`: called, the description turns a reply into the app's
 * type, and its `inteira` turns an input into a request body. Replies to writes of songs and
 * folders also pass through `salvo`, which refuses a record without an id. `repertorioOptions`
 * wraps the main reading for the query cache; the write functions leave that cache alone, so
 * refreshing it is up to whoever calls them.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, asStringList, numero, texto, textos, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro, textoOu } from '@/core/api/registro';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';

/**
 * `repertorioOptions` puts these names in the query's `meta`, as the tables that its answer draws
 * on.
 */
export const LOUVOR_TABLES = [
  'musicas',
  'versoes_de_musica',
  'pastas_de_musicas',
  'classificacoes_de_musica',
] as const;

export type Referencia = { titulo: string; url: string };

/**
 * A link is what makes a reference. `flatMap` lets an entry without one vanish by giving an empty
 * list, and a blank title is replaced by the link itself.
 */
const referencias = (valor: unknown): Referencia[] =>
  asDtoList(valor).flatMap((dto) => {
    const url = texto(dto.url);
    return url ? [{ titulo: texto(dto.titulo) ?? url, url }] : [];
  });

/**
 * The keys are the app's names; replies and bodies have them in snake case, such as
 * `duracao_segundos`. A field added here joins the reading, the type and the body at once.
 */
export const versaoDoDto = registro({
  id: cru,
  nome: textoOu('Original'),
  tom: texto,
  bpm: numero,
  duracaoSegundos: numero,
  observacao: texto,
  classificacoes: textos,
  video: texto,
  letra: texto,
  cifra: texto,
  audio: texto,
  referencias,
});
export type Versao = Lido<typeof versaoDoDto>;

export const musicaDoDto = registro({
  id: cru,
  titulo: textoOu('Sem título'),
  artista: textoOu(''),
  album: texto,
  observacao: texto,
  capa: texto,
  atualizadaEm: cru,
  versoes: lista(versaoDoDto),
});
export type Musica = Lido<typeof musicaDoDto>;

/** A song, and the version to use where one was chosen. */
const itemDaPasta = registro({ musicaId: cru, versaoId: texto });
export type ItemDaPasta = Lido<typeof itemDaPasta>;

export const pastaDoDto = registro({
  id: cru,
  nome: textoOu('Pasta'),
  descricao: texto,
  itens: lista(itemDaPasta),
});
export type Pasta = Lido<typeof pastaDoDto>;

/**
 * A missing list reads as an empty one, but anything else in its place, such as text, makes the
 * whole reading fail.
 */
const repertorio = registro({
  musicas: lista(musicaDoDto),
  /** In the order in which they are offered as filters. */
  classificacoes: textos,
  pastas: lista(pastaDoDto),
});
export type Repertorio = Lido<typeof repertorio>;

/** An empty reply is an empty repertoire. */
export const repertorioDoDto = (reply: unknown): Repertorio => repertorio(umRegistro(reply ?? {}));

/**
 * Counts that are missing read as 0 and `ultimaData` as '', so neither is ever undefined.
 */
const relatorio = registro({
  escalas: quanto,
  musicasDistintas: quanto,
  ranking: lista(registro({ musicaId: cru, versaoId: texto, vezes: quanto, ultimaData: cru })),
});
export type Relatorio = Lido<typeof relatorio>;

export const relatorioDoDto = (reply: unknown): Relatorio => relatorio(umRegistro(reply ?? {}));

/**
 * Lets null stand wherever undefined may: an optional `tom` also takes null, while `nome`, which
 * is required, stays as it is.
 */
type OuNulo<T> = { [K in keyof T]: undefined extends T[K] ? T[K] | null : T[K] };

/** A new version has no id yet. */
export type VersaoInput = OuNulo<Omit<Versao, 'id'>> & { id?: string };
/**
 * `versoes` is left out and declared again, since the versions of an input may lack the id that
 * those of a `Musica` have.
 */
export type MusicaInput = OuNulo<Omit<Musica, 'id' | 'atualizadaEm' | 'versoes'>> & {
  versoes: VersaoInput[];
};
export type PastaParaSalvar = OuNulo<Omit<Pasta, 'id'>>;

/** In a body, null empties a field; a missing one would keep its old value. */
export const versaoParaApi = (versao: VersaoInput) => versaoDoDto.inteira(versao);
/**
 * The versions are written one by one and placed after the spread, so that this list is the one
 * that stands in the body.
 */
export const musicaParaApi = ({ versoes, ...musica }: MusicaInput) => ({
  ...musicaDoDto.inteira(musica),
  versoes: versoes.map(versaoParaApi),
});

export const repertorioPath = (ministerioId: string) => `${ministryPath(ministerioId)}/repertorio`;
/**
 * `segmento` gets the id before it enters the path, where a slash would otherwise begin a new
 * segment.
 */
const musicaPath = (ministerioId: string, musicaId: string) =>
  `${repertorioPath(ministerioId)}/musicas/${segmento(musicaId)}`;
const pastaPath = (ministerioId: string, pastaId: string) =>
  `${repertorioPath(ministerioId)}/pastas/${segmento(pastaId)}`;

/** What a write answers with. Without an id it is no record, and nobody knows what was saved. */
function salvo<T extends { id: string }>(registro: T): T {
  // Reading doesn't fail for want of an id but gives an empty one, so it has to be caught here.
  // The error says that the reply was unreadable, not that the write was refused.
  if (!registro.id) throw unreadableReply();
  return registro;
}

export async function fetchRepertorio(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Repertorio> {
  return repertorioDoDto(await lerAgora(api, repertorioPath(ministerioId), signal));
}

/**
 * The answer counts as fresh for five minutes (300,000 ms). An infinite `gcTime` keeps it in
 * memory even while no screen uses it, and a failed fetch is tried once more.
 */
export const repertorioOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<Repertorio> => ({
  queryKey: louvorKeys.repertorio(scope, ministerioId),
  // The signal is passed on so that cancelling the query also ends its request.
  queryFn: ({ signal }) => fetchRepertorio(api, ministerioId, signal),
  staleTime: 300_000,
  gcTime: Number.POSITIVE_INFINITY,
  retry: 1,
  meta: { tabelas: LOUVOR_TABLES },
});

/**
 * Gives the song as the reply has it, not as it was passed in: the new ids are found only there.
 */
export async function criarMusica(
  api: ApiClient,
  ministerioId: string,
  musica: MusicaInput,
): Promise<Musica> {
  const path = `${repertorioPath(ministerioId)}/musicas`;
  return salvo(musicaDoDto(umRegistro(await api.post(path, musicaParaApi(musica)))));
}

/**
 * Takes the whole song: an optional field left out goes as null and is emptied, so passing just
 * what changed would lose the rest.
 */
export async function salvarMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
  musica: MusicaInput,
): Promise<Musica> {
  const reply = await api.put(musicaPath(ministerioId, musicaId), musicaParaApi(musica));
  return salvo(musicaDoDto(umRegistro(reply)));
}

/** The song goes to the ministry's trash. */
export async function excluirMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
): Promise<void> {
  // The reply isn't read: that the request didn't fail is all the caller learns.
  await api.delete(musicaPath(ministerioId, musicaId));
}

export async function restaurarMusica(
  api: ApiClient,
  ministerioId: string,
  musicaId: string,
): Promise<Musica> {
  // Goes without a body, since the path alone says which song; its contents come back in the
  // reply.
  const reply = await api.post(`${musicaPath(ministerioId, musicaId)}/restaurar`);
  return salvo(musicaDoDto(umRegistro(reply)));
}

export async function fetchLixeira(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<Musica[]> {
  const reply = await lerAgora(api, `${repertorioPath(ministerioId)}/lixeira`, signal);
  // The reply is the list itself, not an object around it. These songs don't pass through `salvo`,
  // so one without an id isn't refused here.
  return asDtoList(reply).map(musicaDoDto);
}

export async function criarPasta(
  api: ApiClient,
  ministerioId: string,
  pasta: PastaParaSalvar,
): Promise<Pasta> {
  const reply = await api.post(`${repertorioPath(ministerioId)}/pastas`, pastaDoDto.inteira(pasta));
  return salvo(pastaDoDto(umRegistro(reply)));
}

/**
 * A folder goes out whole, as a song does: a `descricao` left out is sent as null, and `itens` has
 * to be the full list.
 */
export async function salvarPasta(
  api: ApiClient,
  ministerioId: string,
  pastaId: string,
  pasta: PastaParaSalvar,
): Promise<Pasta> {
  const reply = await api.put(pastaPath(ministerioId, pastaId), pastaDoDto.inteira(pasta));
  return salvo(pastaDoDto(umRegistro(reply)));
}

/** For good: folders have no trash. */
export async function excluirPasta(
  api: ApiClient,
  ministerioId: string,
  pastaId: string,
): Promise<void> {
  await api.delete(pastaPath(ministerioId, pastaId));
}

export async function salvarClassificacoes(
  api: ApiClient,
  ministerioId: string,
  nomes: readonly string[],
): Promise<string[]> {
  // The names returned are those of the reply, not `nomes`. Entries that are no text are left out:
  // 'Ceia', null, 'Natal', 2 gives 'Ceia' and 'Natal'.
  return asStringList(await api.put(`${repertorioPath(ministerioId)}/classificacoes`, { nomes }));
}

/** The most played songs between two days. */
export async function fetchRelatorio(
  api: ApiClient,
  ministerioId: string,
  de: string,
  ate: string,
  signal?: AbortSignal,
): Promise<Relatorio> {
  // Escapes both values, and in the template below becomes text such as
  // de=2026-01-01&ate=2026-01-31.
  const periodo = new URLSearchParams({ de, ate });
  const path = `${repertorioPath(ministerioId)}/relatorio?${periodo}`;
  // An empty reply gives a report of zeros with an empty ranking, not an error.
  return relatorioDoDto(await lerAgora(api, path, signal));
}
