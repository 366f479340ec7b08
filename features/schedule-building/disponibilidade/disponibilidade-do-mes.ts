import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro, talvez, verdadeiro } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { gestaoEscalasKeys } from '@/features/schedule-building/chaves';
import { pessoaDaEquipe } from '@/features/schedule-building/equipe-do-mes';

/** A ministry asks its team once about a month: at which services can each one serve? */
const pedidoDaEquipe = registro({
  id: cru,
  mes: cru,
  pedidoEm: cru,
  respostasAte: cru,
  recado: textoCru,
});
export type PedidoDaEquipe = Lido<typeof pedidoDaEquipe>;

const cultoDaDisponibilidade = registro({
  eventoId: cru,
  nome: cru,
  data: cru,
  hora: cru,
  /** How many people the service needs. */
  postos: quanto,
});
export type CultoDaDisponibilidade = Lido<typeof cultoDaDisponibilidade>;

export const mapearDisponibilidade = registro({
  mes: cru,
  /** Absent: the team hasn't been asked. */
  pedido: talvez(pedidoDaEquipe),
  equipe: lista(pessoaDaEquipe),
  cultos: lista(cultoDaDisponibilidade),
  respostas: lista(registro({ pessoaId: cru, eventoId: cru, pode: verdadeiro })),
  /** The coming months in which there are services. */
  meses: lista(registro({ mes: cru, jaPedido: verdadeiro })),
});
export type DisponibilidadeDoMes = Lido<typeof mapearDisponibilidade>;

/** `pessoas`: how many have been asked. */
const pedidoFeito = registro({
  pedido: (valor) => pedidoDaEquipe(umRegistro(valor)),
  pessoas: quanto,
});
export type PerguntaFeita = Lido<typeof pedidoFeito>;

const caminho = (ministerioId: string) => `${ministryPath(ministerioId)}/disponibilidade`;

/** Without a month the church answers for the next one. */
export async function lerDisponibilidade(
  api: ApiClient,
  ministerioId: string,
  mes?: string,
  signal?: AbortSignal,
): Promise<DisponibilidadeDoMes> {
  const qual = mes ? `?${new URLSearchParams({ mes })}` : '';
  return mapearDisponibilidade(
    umRegistro(await lerAgora(api, `${caminho(ministerioId)}${qual}`, signal)),
  );
}

export type Pergunta = { mes: string; respostasAte: string; recado?: string };

/** Every member of the team finds the question in the app. */
export async function pedirDisponibilidade(
  api: ApiClient,
  ministerioId: string,
  { mes, respostasAte, recado }: Pergunta,
): Promise<PerguntaFeita> {
  const reply = await api.post(`${caminho(ministerioId)}/pedidos`, {
    mes,
    respostas_ate: respostasAte,
    recado: recado ?? null,
  });
  return pedidoFeito(umRegistro(reply));
}

/** The answers that have come go with the question. */
export async function desfazerPedidoDeDisponibilidade(
  api: ApiClient,
  ministerioId: string,
  pedidoId: string,
): Promise<void> {
  await api.delete(`${caminho(ministerioId)}/pedidos/${segmento(pedidoId)}`);
}

const TABELAS = [
  'pedidos_disponibilidade',
  'respostas_disponibilidade',
  'indisponibilidades',
  'eventos',
] as const;

export const disponibilidadeOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: string,
): QueryOptions<DisponibilidadeDoMes> => ({
  queryKey: gestaoEscalasKeys.disponibilidade(scope, ministerioId, mes),
  queryFn: ({ signal }) => lerDisponibilidade(api, ministerioId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: TABELAS },
});
