import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath, ministryShellKeys } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import type { RepeticaoDaEscala } from '@/features/schedule-building/formulario/repeticao';

type StatusDaEscala = 'publicada' | 'rascunho';

/** One schedule, whole, as its leaders read it. */
export type EscalaCompleta = {
  id: string;
  ministerioId: string;
  /** Its own title. */
  nome?: string;
  data?: string;
  /** HH:MM; seconds may follow. */
  horaInicio?: string;
  horaCheckinInicio?: string;
  horaCheckinFim?: string;
  local?: string;
  status: StatusDaEscala;
  /** The service of the church's agenda that it is for. */
  eventoId?: string;
  soDoMinisterio: boolean;
  pedirConfirmacao: boolean;
  observacoes?: string;
  /** The series that it was made with. */
  recorrenciaId?: string;
  itens: {
    pessoaId: string;
    funcao: string;
    confirmada: boolean;
    precisaSubstituto: boolean;
    motivoSubstituto?: string;
  }[];
};

/** What is sent of a schedule; the church keeps the answers of whoever stays in it. */
export type PedidoDaEscala = {
  nome: string;
  status: StatusDaEscala;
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

const escalasPath = (ministryId: string) => `${ministryPath(ministryId)}/escalas`;
const escalaPath = (ministryId: string, escalaId: string) =>
  `${escalasPath(ministryId)}/${segmento(escalaId)}`;

/** Read as a schedule without people, a reply that is none would take them all away. */
function mapEscalaCompleta(dto: Dto): EscalaCompleta {
  const id = textoCru(dto.id);
  if (!id) throw unreadableReply();
  return {
    id,
    ministerioId: textoCru(dto.ministerio_id) ?? '',
    nome: textoCru(dto.nome),
    data: textoCru(dto.data),
    horaInicio: textoCru(dto.hora_inicio),
    horaCheckinInicio: textoCru(dto.hora_checkin_inicio),
    horaCheckinFim: textoCru(dto.hora_checkin_fim),
    local: textoCru(dto.local),
    status: dto.status === 'publicada' ? 'publicada' : 'rascunho',
    eventoId: textoCru(dto.evento_id),
    soDoMinisterio: Boolean(dto.so_do_ministerio),
    pedirConfirmacao: dto.pedir_confirmacao !== false,
    observacoes: textoCru(dto.observacoes),
    recorrenciaId: textoCru(dto.recorrencia_id),
    itens: asDtoList(dto.itens).map((item) => ({
      pessoaId: textoCru(item.pessoa_id) ?? '',
      funcao: textoCru(item.funcao) ?? '',
      confirmada: Boolean(item.confirmada),
      precisaSubstituto: Boolean(item.precisa_substituto),
      motivoSubstituto: textoCru(item.motivo_substituto),
    })),
  };
}

export async function lerEscalaCompleta(
  api: ApiClient,
  ministryId: string,
  escalaId: string,
  signal?: AbortSignal,
): Promise<EscalaCompleta> {
  const reply = await lerAgora(api, `${escalaPath(ministryId, escalaId)}/completa`, signal);
  return mapEscalaCompleta(umRegistro(reply));
}

export const escalaFormKeys = {
  completa: (scope: MemberScope, ministryId: string, escalaId: string) =>
    ministryShellKeys.tab(scope, ministryId, 'escala-completa', escalaId),
};

export const escalaCompletaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
  escalaId: string,
): QueryOptions<EscalaCompleta> => ({
  queryKey: escalaFormKeys.completa(scope, ministryId, escalaId),
  queryFn: ({ signal }) => lerEscalaCompleta(api, ministryId, escalaId, signal),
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
  ministryId: string,
  pedido: PedidoDaEscala,
): Promise<{ id: string }> {
  const reply = await api.post(escalasPath(ministryId), corpoDaEscala(pedido));
  const id = textoCru(umRegistro(reply).id);
  // Nobody could save its songs, and the next save would make another one.
  if (!id) throw unreadableReply();
  return { id };
}

export async function atualizarEscala(
  api: ApiClient,
  ministryId: string,
  escalaId: string,
  { repetir, repetirAte, soDoMinisterio, ...pedido }: PedidoDaEscala,
): Promise<{ id: string }> {
  const reply = await api.put(escalaPath(ministryId, escalaId), corpoDaEscala(pedido));
  return { id: (ehRegistro(reply) && textoCru(reply.id)) || escalaId };
}
