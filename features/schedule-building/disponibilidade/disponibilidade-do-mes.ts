import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { gestaoEscalasKeys } from '@/features/schedule-building/chaves';
import {
  type PessoaDaEquipeDoMes,
  pessoaDaEquipe,
} from '@/features/schedule-building/equipe-do-mes';

/** A ministry asks its team once about a month: at which services can each one serve? */
export type PedidoDaEquipe = {
  id: string;
  mes: string;
  pedidoEm: string;
  respostasAte: string;
  recado?: string;
};

export type CultoDaDisponibilidade = {
  eventoId: string;
  nome: string;
  data: string;
  hora: string;
  /** How many people the service needs. */
  postos: number;
};

export type DisponibilidadeDoMes = {
  mes: string;
  /** Absent: the team hasn't been asked. */
  pedido?: PedidoDaEquipe;
  equipe: PessoaDaEquipeDoMes[];
  cultos: CultoDaDisponibilidade[];
  respostas: { pessoaId: string; eventoId: string; pode: boolean }[];
  /** The coming months in which there are services. */
  meses: { mes: string; jaPedido: boolean }[];
};

const pedidoDaEquipe = (dto: Dto): PedidoDaEquipe => ({
  id: textoCru(dto.id) ?? '',
  mes: textoCru(dto.mes) ?? '',
  pedidoEm: textoCru(dto.pedido_em) ?? '',
  respostasAte: textoCru(dto.respostas_ate) ?? '',
  recado: textoCru(dto.recado),
});

export const mapearDisponibilidade = (dto: Dto): DisponibilidadeDoMes => ({
  mes: textoCru(dto.mes) ?? '',
  pedido: dto.pedido ? pedidoDaEquipe(umRegistro(dto.pedido)) : undefined,
  equipe: asDtoList(dto.equipe).map(pessoaDaEquipe),
  cultos: asDtoList(dto.cultos).map((culto) => ({
    eventoId: textoCru(culto.evento_id) ?? '',
    nome: textoCru(culto.nome) ?? '',
    data: textoCru(culto.data) ?? '',
    hora: textoCru(culto.hora) ?? '',
    postos: numero(culto.postos) ?? 0,
  })),
  respostas: asDtoList(dto.respostas).map((resposta) => ({
    pessoaId: textoCru(resposta.pessoa_id) ?? '',
    eventoId: textoCru(resposta.evento_id) ?? '',
    pode: Boolean(resposta.pode),
  })),
  meses: asDtoList(dto.meses).map((outro) => ({
    mes: textoCru(outro.mes) ?? '',
    jaPedido: Boolean(outro.ja_pedido),
  })),
});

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

/** Every member of the team finds the question in the app. `pessoas`: how many they are. */
export async function pedirDisponibilidade(
  api: ApiClient,
  ministerioId: string,
  { mes, respostasAte, recado }: Pergunta,
): Promise<{ pedido: PedidoDaEquipe; pessoas: number }> {
  const dto = umRegistro(
    await api.post(`${caminho(ministerioId)}/pedidos`, {
      mes,
      respostas_ate: respostasAte,
      recado: recado ?? null,
    }),
  );
  return { pedido: pedidoDaEquipe(umRegistro(dto.pedido)), pessoas: numero(dto.pessoas) ?? 0 };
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
