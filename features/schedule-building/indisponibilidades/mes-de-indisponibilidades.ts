import type { ApiClient } from '@/core/api/client';
import { asDtoList, asStringList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';
import { gestaoEscalasKeys } from '@/features/schedule-building/chaves';
import {
  type PessoaDaEquipeDoMes,
  pessoaDaEquipe,
} from '@/features/schedule-building/equipe-do-mes';

/** A service that somebody can't serve at. */
export type CultoAtingido = {
  eventoId: string;
  nome: string;
  data: string;
  hora: string;
  passou: boolean;
};

export type CultoDasIndisponibilidades = CultoAtingido & {
  cancelado: boolean;
  /** The roles that nobody has, each as often as it is missing. */
  postosVagos: string[];
};

/** Some days, or one weekday every week. */
export type TipoDeIndisponibilidade = 'periodo' | 'fixa';

export type RegistroDeIndisponibilidade = {
  id: string;
  pessoaId: string;
  nome: string;
  foto?: string;
  tipo: TipoDeIndisponibilidade;
  dataInicio?: string;
  /** Absent: the period is its first day alone. */
  dataFim?: string;
  /** 0 is Sunday. */
  diaSemana?: number;
  motivo: string;
  observacao?: string;
  /** "app": the member told it; "painel": a leader recorded it. */
  origem?: string;
  registradoPor?: string;
  em: string;
  cultos: CultoAtingido[];
};

export type MesDeIndisponibilidades = {
  mes: string;
  equipe: PessoaDaEquipeDoMes[];
  cultos: CultoDasIndisponibilidades[];
  registros: RegistroDeIndisponibilidade[];
};

export type NovaIndisponibilidade = {
  pessoaId: string;
  tipo: TipoDeIndisponibilidade;
  dataInicio?: string;
  dataFim?: string;
  diaSemana?: number;
  motivo?: string;
  observacao?: string;
};

/** A place that the person has in a schedule of those days. */
export type EscalaAtingida = {
  data: string;
  hora?: string;
  funcao: string;
  /** Its name, where the schedule is another ministry's. */
  outroMinisterio?: string;
};

export type PreviaDaIndisponibilidade = {
  /** How many services the person would miss. */
  cultos: number;
  escalas: EscalaAtingida[];
};

const atingido = (dto: Dto): CultoAtingido => ({
  eventoId: textoCru(dto.evento_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  data: textoCru(dto.data) ?? '',
  hora: textoCru(dto.hora) ?? '',
  passou: Boolean(dto.passou),
});

const registro = (dto: Dto): RegistroDeIndisponibilidade => ({
  id: textoCru(dto.id) ?? '',
  pessoaId: textoCru(dto.pessoa_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  foto: textoCru(dto.foto),
  tipo: dto.tipo === 'fixa' ? 'fixa' : 'periodo',
  dataInicio: textoCru(dto.data_inicio),
  dataFim: textoCru(dto.data_fim),
  diaSemana: numero(dto.dia_semana),
  motivo: textoCru(dto.motivo) ?? '',
  observacao: textoCru(dto.observacao),
  origem: textoCru(dto.origem),
  registradoPor: textoCru(dto.registrado_por),
  em: textoCru(dto.em) ?? '',
  cultos: asDtoList(dto.cultos).map(atingido),
});

const escalaAtingida = (dto: Dto): EscalaAtingida => ({
  data: textoCru(dto.data) ?? '',
  hora: textoCru(dto.hora),
  funcao: textoCru(dto.funcao) ?? '',
  outroMinisterio: textoCru(dto.outro_ministerio),
});

export const mapearMesDeIndisponibilidades = (dto: Dto): MesDeIndisponibilidades => ({
  mes: textoCru(dto.mes) ?? '',
  equipe: asDtoList(dto.equipe).map(pessoaDaEquipe),
  cultos: asDtoList(dto.cultos).map((culto) => ({
    ...atingido(culto),
    cancelado: Boolean(culto.cancelado),
    postosVagos: asStringList(culto.postos_vagos),
  })),
  registros: asDtoList(dto.registros).map(registro),
});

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
  const dto = umRegistro(await api.post(path, corpoDaIndisponibilidade(nova), { signal }));
  return {
    cultos: numero(dto.cultos) ?? 0,
    escalas: asDtoList(dto.escalas).map(escalaAtingida),
  };
}

/** The person leaves every schedule of those days, in all ministries: `saidas` says which. */
export async function registrarIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  nova: NovaIndisponibilidade,
): Promise<{ registro: RegistroDeIndisponibilidade; saidas: EscalaAtingida[] }> {
  const dto = umRegistro(await api.post(caminho(ministerioId), corpoDaIndisponibilidade(nova)));
  return {
    registro: registro(umRegistro(dto.registro)),
    saidas: asDtoList(dto.saidas).map(escalaAtingida),
  };
}

/** Takes a registration back, and gives the person those places that are still free. */
export async function desfazerIndisponibilidade(
  api: ApiClient,
  ministerioId: string,
  registroId: string,
): Promise<{ devolvidos: number; naoDevolvidos: number }> {
  const reply = await api.post(`${caminhoDo(ministerioId, registroId)}/desfazer`);
  const dto: Dto = ehRegistro(reply) ? reply : {};
  return {
    devolvidos: numero(dto.devolvidos) ?? 0,
    naoDevolvidos: numero(dto.nao_devolvidos) ?? 0,
  };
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
