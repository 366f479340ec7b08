/*
 * Turns the church's replies about conversations into the app's types, and sends what the member
 * does there. Readings go through lerAgora and can take a signal, while writes go straight to the
 * client. Each message and channel passes through a mapper that fills missing fields with
 * defaults. Nothing is kept between calls: sorting, merging and holding unsent messages is left to
 * the modules that work with the results.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, texto, textoCru, textos, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { lerAgora } from '@/core/data/data-cache';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/**
 * Holds plain values only. mensagens.ts compares two copies field by field with ===, so a nested
 * object would make each fresh copy look changed and its row would be drawn again.
 */
export type Mensagem = {
  id: string;
  canal: string;
  autorUserId: string;
  autorNome: string;
  autorFoto?: string;
  texto: string;
  criadaEm: string;
  editadaEm?: string;
  /** A deleted message keeps its place. */
  apagada: boolean;
  /** Written by the system, not by a person. */
  sistema: boolean;
  minha: boolean;
  /** The id that the sending phone gave it. */
  idCliente?: string;
  /** The author's ministry, where several share the channel. */
  ministerioId?: string;
  ministerioNome?: string;
  /** Only while this phone has not seen it at the church. */
  estado?: EstadoDoEnvio;
};

/**
 * "falhou" also marks what comes back from the phone's storage after a restart, since no request
 * for it is running any more.
 */
export type EstadoDoEnvio = 'enviando' | 'falhou';

export type Canal = {
  /** "geral", or "escala:" and the schedule's id. */
  canal: string;
  titulo: string;
  escalaId?: string;
  data?: string;
  naoLidas: number;
  ultima?: Mensagem;
  arquivada: boolean;
  /** The channel that the ministries serving at the same schedule share. */
  conjunta?: { canal: string; ministerios: string[]; naoLidas: number; ultima?: Mensagem };
};

/** `porMinisterio`: by the ministry's id. */
export type NaoLidas = { total: number; porMinisterio: Readonly<Record<string, number>> };

/**
 * Leaves estado unset, and that absence marks a message as the church's when lists are sorted and
 * merged. Without meuUserId no message is minha; with it, a match on either author field is
 * enough, unless the system wrote the message.
 */
export function mensagemDoDto(dto: Dto, meuUserId: string | undefined): Mensagem {
  const sistema = dto.sistema === true;
  // Decides over the id as well: without a readable name ministerioId is dropped too, so it never
  // comes alone.
  const ministerioNome = texto(dto.ministerio_nome);
  return {
    id: textoCru(dto.id) ?? '',
    canal: textoCru(dto.canal) ?? '',
    autorUserId: textoCru(dto.autor_user_id) ?? '',
    autorNome: texto(dto.autor_nome) ?? 'Alguém',
    autorFoto: texto(dto.autor_foto),
    texto: textoCru(dto.texto) ?? '',
    criadaEm: textoCru(dto.criada_em) ?? '',
    editadaEm: texto(dto.editada_em),
    apagada: dto.apagada === true,
    sistema,
    minha:
      Boolean(meuUserId) &&
      !sistema &&
      (dto.autor_perfil_id === meuUserId || dto.autor_user_id === meuUserId),
    idCliente: texto(dto.id_cliente),
    ministerioId: ministerioNome && texto(dto.ministerio_id),
    ministerioNome,
  };
}

const ultimaDoDto = (valor: unknown, meuUserId: string | undefined) =>
  ehRegistro(valor) ? mensagemDoDto(valor, meuUserId) : undefined;

/** What a channel or a service shows of its conversation without opening it. */
export const resumoDaConversa = (dto: Dto, meuUserId: string | undefined) => ({
  naoLidas: numero(dto.nao_lidas) ?? 0,
  ultima: ultimaDoDto(dto.ultima, meuUserId),
});

export function canalDoDto(dto: Dto, meuUserId: string | undefined): Canal {
  const canal = textoCru(dto.canal) ?? '';
  const conjunta = ehRegistro(dto.conjunta) ? dto.conjunta : {};
  const canalConjunto = textoCru(conjunta.canal);
  // Without a title "geral" is called Geral and any other channel, such as "escala:12", Escala.
  // conjunta is set only where its channel isn't blank; a value that is no record was replaced by
  // an empty one and ends as undefined.
  return {
    canal,
    titulo: texto(dto.titulo) ?? (canal === 'geral' ? 'Geral' : 'Escala'),
    escalaId: texto(dto.escala_id),
    data: texto(dto.data),
    ...resumoDaConversa(dto, meuUserId),
    arquivada: dto.arquivada === true,
    conjunta: canalConjunto?.trim()
      ? {
          canal: canalConjunto,
          ministerios: textos(conjunta.ministerios),
          ...resumoDaConversa(conjunta, meuUserId),
        }
      : undefined,
  };
}

const conversasPath = (ministryId: string) => `${ministryPath(ministryId)}/conversas`;
const canalPath = (ministryId: string, canal: string) =>
  `${conversasPath(ministryId)}/${segmento(canal)}`;

export async function fetchCanais(
  api: ApiClient,
  ministryId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Canal[]> {
  const reply = await lerAgora(api, conversasPath(ministryId), signal);
  return asDtoList(reply).map((dto) => canalDoDto(dto, meuUserId));
}

export async function fetchCanaisArquivados(
  api: ApiClient,
  ministryId: string,
  meuUserId: string | undefined,
  signal?: AbortSignal,
): Promise<Canal[]> {
  const reply = await lerAgora(api, `${conversasPath(ministryId)}/arquivadas`, signal);
  // Set whatever the entry says of itself, so that each row agrees with the path it came from.
  return asDtoList(reply).map((dto) => ({ ...canalDoDto(dto, meuUserId), arquivada: true }));
}

export type PaginaDeMensagens = {
  /** Only messages older than this moment. */
  antes?: string;
  /** Only messages newer than this moment. */
  depois?: string;
  limite?: number;
  meuUserId?: string;
};

/**
 * Keeps the order of the reply; conciliarPagina sorts it. The default limit must match
 * LIMITE_DA_PAGINA, by which a page counts as full: with 30 here and 50 there, temMais could be
 * false while older messages remain.
 */
export async function fetchMensagens(
  api: ApiClient,
  ministryId: string,
  canal: string,
  { antes, depois, limite = 50, meuUserId }: PaginaDeMensagens = {},
  signal?: AbortSignal,
): Promise<Mensagem[]> {
  // Encodes the moments too: the + in "10:00:00+00:00" becomes %2B, where a bare one would be read
  // as a space.
  const query = new URLSearchParams();
  if (antes) query.set('antes', antes);
  if (depois) query.set('depois', depois);
  query.set('limite', String(limite));
  const reply = await lerAgora(api, `${canalPath(ministryId, canal)}/mensagens?${query}`, signal);
  return asDtoList(reply).map((dto) => mensagemDoDto(dto, meuUserId));
}

/**
 * idCliente goes along so that the church's copy can bring it back: mesclarMensagens and
 * reconhecerNaoEnviadas find the phone's own message by it.
 */
export async function enviarMensagem(
  api: ApiClient,
  ministryId: string,
  canal: string,
  mensagem: string,
  idCliente: string,
  meuUserId: string | undefined,
): Promise<Mensagem> {
  const reply = await api.post(`${canalPath(ministryId, canal)}/mensagens`, {
    texto: mensagem,
    id_cliente: idCliente,
  });
  const guardada = mensagemDoDto(umRegistro(reply), meuUserId);
  // The mapper turns a missing id or time into an empty text, which can neither identify the
  // message nor place it in the list. The request itself has gone through by then, so this error
  // doesn't prove that nothing was stored.
  if (!guardada.id || !guardada.criadaEm) throw unreadableReply();
  return guardada;
}

export async function apagarMensagem(
  api: ApiClient,
  ministryId: string,
  canal: string,
  mensagemId: string,
): Promise<void> {
  await api.delete(`${canalPath(ministryId, canal)}/mensagens/${segmento(mensagemId)}`);
}

/** `ate`: the `criadaEm` of the newest message seen. */
export async function marcarConversaLida(
  api: ApiClient,
  ministryId: string,
  canal: string,
  ate?: string,
): Promise<void> {
  await api.post(`${canalPath(ministryId, canal)}/lida`, { ate: ate ?? null });
}

/** Empties the channel for everyone. */
export async function limparConversa(
  api: ApiClient,
  ministryId: string,
  canal: string,
): Promise<void> {
  await api.post(`${canalPath(ministryId, canal)}/limpar`);
}

/**
 * The total is the church's own figure, not a sum made here. A null reply gives 0 and no
 * ministries, and one unreadable count becomes 0 without losing the others.
 */
export async function fetchNaoLidas(api: ApiClient, signal?: AbortSignal): Promise<NaoLidas> {
  const reply = await lerAgora(api, '/api/me/conversas/nao-lidas', signal);
  const { total, por_ministerio } = umRegistro(reply ?? {});
  const porMinisterio: Record<string, number> = {};
  for (const [ministryId, valor] of Object.entries(umRegistro(por_ministerio ?? {}))) {
    porMinisterio[ministryId] = numero(valor) ?? 0;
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
