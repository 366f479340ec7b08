import type { ApiClient } from '@/core/api/client';
import { asStringList, numero, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { cru, type Lido, lista, quanto, registro, umDe, verdadeiro } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import { gestaoEscalasKeys } from '@/features/schedule-building/chaves';
import { pessoaDaEquipe } from '@/features/schedule-building/equipe-do-mes';

/** A service that somebody can't serve at. */
const CULTO = { eventoId: cru, nome: cru, data: cru, hora: cru, passou: verdadeiro };
const cultoAtingido = registro(CULTO);
export type CultoAtingido = Lido<typeof cultoAtingido>;

const cultoDoMes = registro({
  ...CULTO,
  cancelado: verdadeiro,
  /** The roles that nobody has, each as often as it is missing. */
  postosVagos: asStringList,
});
export type CultoDasIndisponibilidades = Lido<typeof cultoDoMes>;

const registrada = registro({
  id: cru,
  pessoaId: cru,
  nome: cru,
  foto: textoCru,
  /** Some days, or one weekday every week. */
  tipo: umDe('fixa', 'periodo'),
  dataInicio: textoCru,
  /** Absent: the period is its first day alone. */
  dataFim: textoCru,
  /** 0 is Sunday. */
  diaSemana: numero,
  motivo: cru,
  observacao: textoCru,
  /** "app": the member told it; "painel": a leader recorded it. */
  origem: textoCru,
  registradoPor: textoCru,
  em: cru,
  cultos: lista(cultoAtingido),
});
export type RegistroDeIndisponibilidade = Lido<typeof registrada>;
export type TipoDeIndisponibilidade = RegistroDeIndisponibilidade['tipo'];

export const mapearMesDeIndisponibilidades = registro({
  mes: cru,
  equipe: lista(pessoaDaEquipe),
  cultos: lista(cultoDoMes),
  registros: lista(registrada),
});
export type MesDeIndisponibilidades = Lido<typeof mapearMesDeIndisponibilidades>;

export type NovaIndisponibilidade = Pick<RegistroDeIndisponibilidade, 'pessoaId' | 'tipo'> &
  Partial<
    Pick<
      RegistroDeIndisponibilidade,
      'dataInicio' | 'dataFim' | 'diaSemana' | 'motivo' | 'observacao'
    >
  >;

/** A place that the person has in a schedule of those days. */
const escalaAtingida = registro({
  data: cru,
  hora: textoCru,
  funcao: cru,
  /** Its name, where the schedule is another ministry's. */
  outroMinisterio: textoCru,
});
export type EscalaAtingida = Lido<typeof escalaAtingida>;

const previa = registro({
  /** How many services the person would miss. */
  cultos: quanto,
  escalas: lista(escalaAtingida),
});
export type PreviaDaIndisponibilidade = Lido<typeof previa>;

const registroComSaidas = registro({
  registro: (valor) => registrada(umRegistro(valor)),
  saidas: lista(escalaAtingida),
});

const devolucao = registro({ devolvidos: quanto, naoDevolvidos: quanto });

/** All seven fields, each time; those that don't belong to the kind are null. */
export function corpoDaIndisponibilidade(nova: NovaIndisponibilidade) {
  const { pessoaId, tipo, dataInicio, dataFim = dataInicio, diaSemana } = nova;
  const periodo = tipo === 'periodo';
  return {
    pessoa_id: pessoaId,
    tipo,
    data_inicio: (periodo && dataInicio) || null,
    data_fim: (periodo && dataFim) || null,
    dia_semana: periodo ? null : (diaSemana ?? null),
    motivo: nova.motivo?.trim() || null,
    observacao: nova.observacao?.trim() || null,
  };
}

const caminho = (ministerioId: string) => `${ministryPath(ministerioId)}/indisponibilidades`;
const caminhoDo = (ministerioId: string, registroId: string) =>
  `${caminho(ministerioId)}/${segmento(registroId)}`;

export async function lerIndisponibilidades(
  api: ApiClient,
  ministerioId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<MesDeIndisponibilidades> {
  const path = `${caminho(ministerioId)}?${new URLSearchParams({ mes })}`;
  return mapearMesDeIndisponibilidades(umRegistro(await lerAgora(api, path, signal)));
}

/** What a registration would do; it writes nothing. */
export async function previaDaIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  nova: NovaIndisponibilidade,
  signal?: AbortSignal,
): Promise<PreviaDaIndisponibilidade> {
  const path = `${caminho(ministerioId)}/previa`;
  return previa(umRegistro(await api.post(path, corpoDaIndisponibilidade(nova), { signal })));
}

/** The person leaves every schedule of those days, in all ministries: `saidas` says which. */
export async function registrarIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  nova: NovaIndisponibilidade,
): Promise<Lido<typeof registroComSaidas>> {
  const reply = await api.post(caminho(ministerioId), corpoDaIndisponibilidade(nova));
  return registroComSaidas(umRegistro(reply));
}

/** Takes a registration back, and gives the person those places that are still free. */
export async function desfazerIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  registroId: string,
): Promise<Lido<typeof devolucao>> {
  const reply = await api.post(`${caminhoDo(ministerioId, registroId)}/desfazer`);
  return devolucao(ehRegistro(reply) ? reply : {});
}

/** The person can be chosen again, and returns to no schedule. */
export async function removerIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  registroId: string,
): Promise<void> {
  await api.delete(caminhoDo(ministerioId, registroId));
}

/** Brings a removed record back. */
export async function restaurarIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  registroId: string,
): Promise<void> {
  await api.post(`${caminhoDo(ministerioId, registroId)}/restaurar`);
}

const TABELAS = ['indisponibilidades', 'escalas', 'eventos'] as const;

export const indisponibilidadesOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: string,
): QueryOptions<MesDeIndisponibilidades> => ({
  queryKey: gestaoEscalasKeys.indisponibilidades(scope, ministerioId, mes),
  queryFn: ({ signal }) => lerIndisponibilidades(api, ministerioId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: TABELAS },
});
