/*
 * Reads and saves what the players of a service work with: its songs, its order of service, the
 * short summaries of schedules and the reusable templates. Replies pass through record readers
 * that fill in defaults, and saves turn items back into rows with the same readers' inteira. Calls
 * that return a whole service end in umCulto, which refuses a reply without a schedule id. The
 * query options wrap the reads with a cache key and lifetimes.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro, sim, textoOu } from '@/core/api/registro';
import { type Mensagem, resumoDaConversa } from '@/core/data/conversa/conversations';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { escalaPath, escalasPath } from '@/core/data/schedule-months';
import { ehRegistro } from '@/core/domain/registro';

/** Whoever is taken off a schedule, or finds it at another hour, reads so on the page that stands open. */
const CULTO_TABLES = ['escalas', 'eventos'] as const;

/** One moment of an order of service. */
const itemDoRoteiro = registro({
  id: cru,
  titulo: textoOu(''),
  /** Who leads it. */
  responsavel: texto,
  duracaoSegundos: numero,
  musicaId: texto,
});
export type ItemDoRoteiro = Lido<typeof itemDoRoteiro>;

/** A song as it will be played at one service. */
const musicaDoCulto = registro({ musicaId: cru, versaoId: cru, tom: texto, observacao: texto });
export type MusicaDoCulto = Lido<typeof musicaDoCulto>;

/**
 * Defaults stand for the usual case: a blank status reads as 'publicada', and the two flags with
 * their own functions appear only as exceptions. So so_do_ministerio 1 gives true while 0 leaves
 * the field undefined, and pedir_confirmacao true is left undefined too.
 */
const culto = registro({
  escalaId: cru,
  nome: texto,
  data: cru,
  horaInicio: texto,
  local: texto,
  status: textoOu('publicada'),
  musicas: lista(musicaDoCulto),
  roteiro: lista(itemDoRoteiro),
  podeEditar: sim,
  /** Not on the church's agenda. */
  soDoMinisterio: (valor): true | undefined => (valor ? true : undefined),
  /** Set only where no confirmation is asked. */
  pedirConfirmacao: (valor): false | undefined => (valor === false ? false : undefined),
  observacoes: texto,
});
/** What a schedule is to those who play at it. */
export type Culto = Lido<typeof culto> & {
  /**
   * Null means that the reply held no conversation, which is different from one with nothing
   * unread.
   */
  conversa: { naoLidas: number; ultima?: Mensagem } | null;
};

/**
 * meuUserId decides which messages count as one's own: with 'eu', a last message whose
 * autor_user_id is 'eu' gets minha true.
 */
export const cultoDoDto = (dto: Dto, meuUserId: string | undefined): Culto => ({
  ...culto(dto),
  conversa: ehRegistro(dto.conversa) ? resumoDaConversa(dto.conversa, meuUserId) : null,
});

/** Read as a service without songs, a reply that is none would take them away with the next save. */
function umCulto(reply: unknown, meuUserId: string | undefined): Culto {
  const lido = cultoDoDto(umRegistro(reply), meuUserId);
  // A record without an id, such as {}, would otherwise pass as a service with empty musicas and
  // roteiro.
  if (!lido.escalaId) throw unreadableReply();
  return lido;
}

const musicaDoResumo = registro({ musicaId: cru, titulo: textoOu('Música') });
const resumoDaEscala = registro({
  escalaId: cru,
  musicas: quanto,
  duracaoSegundos: numero,
  podeConversar: sim,
  naoLidas: quanto,
  // Songs without an id are dropped after the conversion, so the list can be shorter than the one
  // received. An entry with an id but a blank title stays and is called 'Música'.
  listaDeMusicas: (valor) =>
    asDtoList(valor)
      .map(musicaDoResumo)
      .filter(({ musicaId }) => musicaId),
});
export type ResumoDaEscala = Lido<typeof resumoDaEscala>;

const modeloDeRoteiro = registro({
  id: cru,
  nome: textoOu('Roteiro'),
  itens: lista(itemDoRoteiro),
});
export type ModeloDeRoteiro = Lido<typeof modeloDeRoteiro>;

const modelosPath = (ministerioId: string) => `${ministryPath(ministerioId)}/modelos-de-roteiro`;

export async function fetchCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Culto> {
  const reply = await lerAgora(api, `${escalaPath(ministerioId, escalaId)}/culto`, signal);
  return umCulto(reply, meuUserId);
}

export const cultoOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  escalaId: string,
): QueryOptions<Culto> => ({
  queryKey: louvorKeys.culto(scope, ministerioId, escalaId),
  // The user id comes from the same scope that builds the key, so the person whose messages are
  // marked as own matches the scope of the cache entry.
  queryFn: ({ signal }) => fetchCulto(api, ministerioId, escalaId, scope.userId, signal),
  staleTime: 60_000,
  gcTime: 1_800_000,
  retry: 1,
  meta: { tabelas: CULTO_TABLES },
});

/** `de`: only schedules from this day on. */
export async function fetchResumosDasEscalas(
  api: ApiClient,
  ministerioId: string,
  de?: string,
  signal?: AbortSignal,
): Promise<ResumoDaEscala[]> {
  // An empty string counts as no day, like undefined; '2026-03-01' gives '?de=2026-03-01'.
  const desde = de ? `?${new URLSearchParams({ de })}` : '';
  const path = `${escalasPath(ministerioId)}/resumos${desde}`;
  return asDtoList(await lerAgora(api, path, signal)).map(resumoDaEscala);
}

/**
 * A summary goes stale after 30 seconds, sooner than a whole service with its 60, and is dropped
 * after ten minutes without use instead of thirty.
 */
export const resumosDasEscalasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  de?: string,
): QueryOptions<ResumoDaEscala[]> => ({
  queryKey: louvorKeys.resumos(scope, ministerioId, de),
  queryFn: ({ signal }) => fetchResumosDasEscalas(api, ministerioId, de, signal),
  staleTime: 30_000,
  gcTime: 600_000,
  retry: 1,
});

export async function salvarMusicasDoCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  musicas: readonly MusicaDoCulto[],
  meuUserId: string | undefined,
): Promise<Culto> {
  // The complete list goes out, not just the changed songs, so a caller has to pass the songs that
  // should stay too.
  const reply = await api.put(`${escalaPath(ministerioId, escalaId)}/musicas`, {
    musicas: musicas.map(musicaDoCulto.inteira),
  });
  // The result is the service as the server answered it, not the list passed in; callers should go
  // on with this one.
  return umCulto(reply, meuUserId);
}

/** An empty list clears the order of service. */
export async function salvarRoteiroDoCulto(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  itens: readonly ItemDoRoteiro[],
  meuUserId: string | undefined,
): Promise<Culto> {
  const reply = await api.put(`${escalaPath(ministerioId, escalaId)}/roteiro`, {
    roteiro: itens.map(itemDoRoteiro.inteira),
  });
  return umCulto(reply, meuUserId);
}

export async function fetchModelosDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  signal?: AbortSignal,
): Promise<ModeloDeRoteiro[]> {
  const reply = await lerAgora(api, modelosPath(ministerioId), signal);
  return asDtoList(reply).map(modeloDeRoteiro);
}

/** Without an id it is a new template, even when it repeats a deleted one. */
export async function salvarModeloDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  modelo: Omit<ModeloDeRoteiro, 'id'> & { id?: string },
): Promise<ModeloDeRoteiro> {
  const path = modelosPath(ministerioId);
  // Items take the same row form as in salvarRoteiroDoCulto, so a template's items and those of a
  // service are interchangeable.
  const body = { nome: modelo.nome, itens: modelo.itens.map(itemDoRoteiro.inteira) };
  // An empty id counts as none and leads to the POST, where the new id comes from the reply.
  const reply = modelo.id
    ? await api.put(`${path}/${segmento(modelo.id)}`, body)
    : await api.post(path, body);
  const dto = umRegistro(reply);
  // The spread comes first so that this name wins over the one in the reply. If the reply's name
  // is blank, the name just saved is kept; otherwise the reader would put 'Roteiro' in its place.
  const salvo = modeloDeRoteiro({ ...dto, nome: texto(dto.nome) ?? modelo.nome });
  // A template returned without an id would be created again by the next save instead of being
  // changed.
  if (!salvo.id) throw unreadableReply();
  return salvo;
}

export async function excluirModeloDeRoteiro(
  api: ApiClient,
  ministerioId: string,
  modeloId: string,
): Promise<void> {
  // segmento keeps an id that contains a slash within one part of the path.
  await api.delete(`${modelosPath(ministerioId)}/${segmento(modeloId)}`);
}
