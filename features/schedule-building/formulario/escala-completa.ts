import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { cru, type Lido, lista, registro, umDe, verdadeiro } from '@/core/api/registro';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { escalaPath, escalasPath } from '@/core/data/schedule-months';
import { ehRegistro } from '@/core/domain/registro';
import type { RepeticaoDaEscala } from '@/features/schedule-building/formulario/repeticao';

/** One schedule, whole, as its leaders read it. */
const escalaCompleta = registro({
  id: cru,
  ministerioId: cru,
  /** Its own title. */
  nome: textoCru,
  data: textoCru,
  /** HH:MM; seconds may follow. */
  horaInicio: textoCru,
  horaCheckinInicio: textoCru,
  horaCheckinFim: textoCru,
  local: textoCru,
  status: umDe('publicada', 'rascunho'),
  /** The service of the church's agenda that it is for. */
  eventoId: textoCru,
  soDoMinisterio: verdadeiro,
  pedirConfirmacao: (valor) => valor !== false,
  observacoes: textoCru,
  /** The series that it was made with. */
  recorrenciaId: textoCru,
  itens: lista(
    registro({
      pessoaId: cru,
      funcao: cru,
      confirmada: verdadeiro,
      precisaSubstituto: verdadeiro,
      motivoSubstituto: textoCru,
    }),
  ),
});
export type EscalaCompleta = Lido<typeof escalaCompleta>;

/** What is sent of a schedule; the church keeps the answers of whoever stays in it. */
export type PedidoDaEscala = {
  nome: string;
  status: EscalaCompleta['status'];
  pedirConfirmacao: boolean;
  observacoes: string;
  data?: string;
  itens: readonly { pessoaId: string; funcao: string }[];
  soDoMinisterio?: boolean;
  eventoId?: string;
  /** Only of a schedule that no service gives its hour and place. */
  hora?: string;
  local?: string;
  repetir?: RepeticaoDaEscala;
  repetirAte?: string;
};

export async function lerEscalaCompleta(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  signal?: AbortSignal,
): Promise<EscalaCompleta> {
  const reply = await lerAgora(api, `${escalaPath(ministerioId, escalaId)}/completa`, signal);
  const escala = escalaCompleta(umRegistro(reply));
  // Read as a schedule without people, a reply that is none would take them all away.
  if (!escala.id) throw unreadableReply();
  return escala;
}

export const escalaFormKeys = {
  completa: (scope: MemberScope, ministerioId: string, escalaId: string) =>
    ministryShellKeys.tab(scope, ministerioId, 'escala-completa', escalaId),
};

export const escalaCompletaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  escalaId: string,
): QueryOptions<EscalaCompleta> => ({
  queryKey: escalaFormKeys.completa(scope, ministerioId, escalaId),
  queryFn: ({ signal }) => lerEscalaCompleta(api, ministerioId, escalaId, signal),
  staleTime: 0,
  gcTime: 300_000,
  retry: false,
});

/** `undefined` leaves a field out; an empty text clears it. */
const ouNulo = (texto: string | undefined) =>
  texto === undefined ? undefined : texto.trim() || null;

const corpoDaEscala = (pedido: PedidoDaEscala) => ({
  nome: pedido.nome.trim() || null,
  status: pedido.status,
  pedir_confirmacao: pedido.pedirConfirmacao,
  observacoes: pedido.observacoes.trim(),
  itens: pedido.itens.map(({ pessoaId, funcao }) => ({ pessoa_id: pessoaId, funcao })),
  so_do_ministerio: pedido.soDoMinisterio || undefined,
  evento_id: pedido.eventoId,
  data: pedido.data || undefined,
  hora: ouNulo(pedido.hora),
  local: ouNulo(pedido.local),
  ...(pedido.repetir &&
    pedido.repetir !== 'nao' && {
      repetir: pedido.repetir,
      repetir_ate: pedido.repetirAte || undefined,
    }),
});

/** Gives the first one of a series. */
export async function criarEscala(
  api: ApiClient,
  ministerioId: string,
  pedido: PedidoDaEscala,
): Promise<{ id: string }> {
  const reply = await api.post(escalasPath(ministerioId), corpoDaEscala(pedido));
  const id = textoCru(umRegistro(reply).id);
  // Nobody could save its songs, and the next save would make another one.
  if (!id) throw unreadableReply();
  return { id };
}

export async function atualizarEscala(
  api: ApiClient,
  ministerioId: string,
  escalaId: string,
  { repetir, repetirAte, soDoMinisterio, ...pedido }: PedidoDaEscala,
): Promise<{ id: string }> {
  const reply = await api.put(escalaPath(ministerioId, escalaId), corpoDaEscala(pedido));
  return { id: (ehRegistro(reply) && textoCru(reply.id)) || escalaId };
}
