/*
 * Reads and changes a ministry's conversations at the church, and turns its loose replies into the
 * messages, channels and counts that the caches hold. Reads go through `lerAgora` and then through
 * `mensagemDoDto` or `canalDoDto`, which need the reader's user id to tell his own messages from
 * those of others. Writes go straight to the api client and touch no cache. The paths are built in
 * one place, where the channel is escaped.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, textos, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, type Lido, quanto, registro, sim } from '@/core/api/registro';
import { lerAgora } from '@/core/data/data-cache';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/**
 * The keys stand for the reply's snake_case fields: `criadaEm` is read from `criada_em`.
 */
const mensagem = registro({
  id: cru,
  canal: cru,
  autorUserId: cru,
  // A missing or blank name still gives the screen something to show.
  autorNome: (valor) => texto(valor) ?? 'Alguém',
  autorFoto: texto,
  texto: cru,
  criadaEm: cru,
  editadaEm: texto,
  /** A deleted message keeps its place. */
  apagada: sim,
  /** Written by the system, not by a person. */
  sistema: sim,
  /** The id that the sending phone gave it. */
  idCliente: texto,
  /** The author's ministry, where several share the channel. */
  ministerioId: texto,
  ministerioNome: texto,
});
/**
 * `minha` depends on who is reading, so the same reply gives different messages for different
 * members.
 */
export type Mensagem = Lido<typeof mensagem> & {
  minha: boolean;
  /** Only while this phone has not seen it at the church. */
  estado?: EstadoDoEnvio;
};

/**
 * `mensagemDoDto` never sets a state, so having one marks a message as the phone's own copy.
 * Clearing a channel relies on this to leave unsent messages alone.
 */
export type EstadoDoEnvio = 'enviando' | 'falhou';

/**
 * Live events come through here as well as fetched replies, so both give messages of the same
 * shape. The ministry's id is kept only along with its name.
 */
export function mensagemDoDto(dto: Dto, meuUserId: string | undefined): Mensagem {
  const lida = mensagem(dto);
  // The reader's id may match the author's profile or account. With no reader and no author this
  // is true, as undefined equals undefined, which is why `minha` also asks for `meuUserId`.
  const deMim = dto.autor_perfil_id === meuUserId || dto.autor_user_id === meuUserId;
  return {
    ...lida,
    minha: Boolean(meuUserId) && !lida.sistema && deMim,
    ministerioId: lida.ministerioNome && lida.ministerioId,
  };
}

/** What a channel or a service shows of its conversation without opening it. */
export const resumoDaConversa = (
  { nao_lidas, ultima }: Dto,
  meuUserId: string | undefined,
): { naoLidas: number; ultima?: Mensagem } => ({
  naoLidas: quanto(nao_lidas),
  ultima: ehRegistro(ultima) ? mensagemDoDto(ultima, meuUserId) : undefined,
});

type Resumo = ReturnType<typeof resumoDaConversa>;

const canalDaLinha = registro({
  /** "geral", or "escala:" and the schedule's id. */
  canal: cru,
  titulo: cru,
  escalaId: texto,
  data: texto,
  arquivada: sim,
});
const conjuntaDaLinha = registro({ canal: cru, ministerios: textos });

/**
 * The two sides of a row count apart: each has its own `naoLidas` and its own last message, under
 * its own channel name.
 */
export type Canal = Lido<typeof canalDaLinha> &
  Resumo & {
    /** The channel that the ministries serving at the same schedule share. */
    conjunta?: Lido<typeof conjuntaDaLinha> & Resumo;
  };

/**
 * A blank title falls back to 'Geral' for the channel "geral" and to 'Escala' for the others. The
 * joint side exists only if it names a channel, since without one it could be neither opened nor
 * matched with an event.
 */
export function canalDoDto(dto: Dto, meuUserId: string | undefined): Canal {
  const lido = canalDaLinha(dto);
  // An empty record stands in for anything unreadable, so the check of its channel below fails
  // quietly instead of throwing.
  const conjunta = ehRegistro(dto.conjunta) ? dto.conjunta : {};
  return {
    ...lido,
    titulo: lido.titulo.trim() || (lido.canal === 'geral' ? 'Geral' : 'Escala'),
    ...resumoDaConversa(dto, meuUserId),
    conjunta: texto(conjunta.canal)
      ? { ...conjuntaDaLinha(conjunta), ...resumoDaConversa(conjunta, meuUserId) }
      : undefined,
  };
}

/** `porMinisterio`: by the ministry's id. */
export type NaoLidas = { total: number; porMinisterio: Readonly<Record<string, number>> };

const conversasPath = (ministerioId: string) => `${ministryPath(ministerioId)}/conversas`;
/**
 * Channel names hold a colon: "escala:1" has to go into the path as "escala%3A1".
 */
const canalPath = (ministerioId: string, canal: string) =>
  `${conversasPath(ministerioId)}/${segmento(canal)}`;

export async function fetchCanais(
  api: ApiClient,
  ministerioId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Canal[]> {
  const reply = await lerAgora(api, conversasPath(ministerioId), signal);
  return asDtoList(reply).map((dto) => canalDoDto(dto, meuUserId));
}

export async function fetchCanaisArquivados(
  api: ApiClient,
  ministerioId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Canal[]> {
  const reply = await lerAgora(api, `${conversasPath(ministerioId)}/arquivadas`, signal);
  // Everything on this path is archived, so the flag is set whatever the row itself says.
  return asDtoList(reply).map((dto) => ({ ...canalDoDto(dto, meuUserId), arquivada: true }));
}

export type PaginaDeMensagens = {
  /** Only messages older than this moment. */
  antes?: string;
  /** Only messages newer than this moment. */
  depois?: string;
  limite?: number;
  /**
   * Without it `minha` is false in each message.
   */
  meuUserId?: string;
};

/**
 * The messages come back in the order of the reply. Whoever needs the oldest or the newest has to
 * sort them first, as the reading of a page does.
 */
export async function fetchMensagens(
  api: ApiClient,
  ministerioId: string,
  canal: string,
  { antes, depois, limite = 50, meuUserId }: PaginaDeMensagens = {},
  signal?: AbortSignal,
): Promise<Mensagem[]> {
  // `URLSearchParams` escapes the plus sign of a time zone: "+00:00" goes as "%2B00%3A00". Left
  // bare, it would be read as a space and spoil the moment.
  const query = new URLSearchParams();
  // An empty string counts as no bound, the same as undefined.
  if (antes) query.set('antes', antes);
  if (depois) query.set('depois', depois);
  query.set('limite', String(limite));
  const reply = await lerAgora(api, `${canalPath(ministerioId, canal)}/mensagens?${query}`, signal);
  return asDtoList(reply).map((dto) => mensagemDoDto(dto, meuUserId));
}

/**
 * `idCliente` is the id the phone gave its own copy. By it the church's copy later takes that
 * one's place in the page instead of standing beside it.
 */
export async function enviarMensagem(
  api: ApiClient,
  ministerioId: string,
  canal: string,
  mensagem: string,
  idCliente: string,
  meuUserId: string | undefined,
): Promise<Mensagem> {
  const reply = await api.post(`${canalPath(ministerioId, canal)}/mensagens`, {
    texto: mensagem,
    id_cliente: idCliente,
  });
  const guardada = mensagemDoDto(umRegistro(reply), meuUserId);
  // Without an id the message couldn't be found again by an event, and without a moment it would
  // have no place in the order, so such a reply counts as unreadable.
  if (!guardada.id || !guardada.criadaEm) throw unreadableReply();
  return guardada;
}

/**
 * Only asks the church. On a page the message keeps its place and loses its text when the
 * `mensagem_apagada` event is applied.
 */
export async function apagarMensagem(
  api: ApiClient,
  ministerioId: string,
  canal: string,
  mensagemId: string,
): Promise<void> {
  await api.delete(`${canalPath(ministerioId, canal)}/mensagens/${segmento(mensagemId)}`);
}

/** `ate`: the `criadaEm` of the newest message seen. */
export async function marcarConversaLida(
  api: ApiClient,
  ministerioId: string,
  canal: string,
  ate?: string,
): Promise<void> {
  // A missing `ate` is sent as an explicit null, because JSON leaves out undefined fields.
  await api.post(`${canalPath(ministerioId, canal)}/lida`, { ate: ate ?? null });
}

/** Empties the channel for everyone. */
export async function limparConversa(
  api: ApiClient,
  ministerioId: string,
  canal: string,
): Promise<void> {
  await api.post(`${canalPath(ministerioId, canal)}/limpar`);
}

/**
 * An empty reply means nothing is unread. The total is taken as the church gives it, not added up
 * from the ministries, so the two may differ.
 */
export async function fetchNaoLidas(api: ApiClient, signal?: AbortSignal): Promise<NaoLidas> {
  const reply = await lerAgora(api, '/api/me/conversas/nao-lidas', signal);
  const { total, por_ministerio } = umRegistro(reply ?? {});
  const porMinisterio: Record<string, number> = {};
  for (const [ministerioId, valor] of Object.entries(umRegistro(por_ministerio ?? {}))) {
    // A count that can't be read becomes 0 and its ministry stays in the record.
    porMinisterio[ministerioId] = numero(valor) ?? 0;
  }
  return { total: numero(total) ?? 0, porMinisterio };
}

/** Sends this phone the notices of new messages. */
export async function registrarDispositivo(
  api: ApiClient,
  token: string,
  plataforma: string,
  versaoDoApp?: string,
): Promise<void> {
  await api.post('/api/me/dispositivos', {
    token,
    plataforma,
    app_versao: versaoDoApp ?? null,
  });
}

export async function removerDispositivo(api: ApiClient, token: string): Promise<void> {
  await api.delete(`/api/me/dispositivos/${segmento(token)}`);
}
