import type { ApiClient } from '@/core/api/client';
import { asDtoList, asStringList, type Dto, numero, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath, ministryShellKeys } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/** How many people a service needs in one role. */
export type PostoDoCulto = { funcao: string; quantidade: number };

/** One person in one role of a service. */
export type ItemDoCulto = {
  pessoaId: string;
  funcao: string;
  /** Absent: not answered yet. */
  confirmada?: boolean;
  precisaSubstituto: boolean;
  motivoSubstituto?: string;
  /** Placed by hand: the automatic month leaves such a place alone. */
  manual: boolean;
};

const SITUACOES = ['publicada', 'rascunho', 'vaga', 'vazio', 'passou', 'cancelado'] as const;
export type SituacaoDoCulto = (typeof SITUACOES)[number];

/** A church service as those see it who fill its places. */
export type CultoDoMes = {
  eventoId: string;
  nome: string;
  data: string;
  hora: string;
  horaFim?: string;
  local?: string;
  cancelado: boolean;
  /** Has happened already; the server decides. */
  passou: boolean;
  /** Absent while the service has no schedule. */
  escalaId?: string;
  status?: 'publicada' | 'rascunho';
  situacao: SituacaoDoCulto;
  vagas: number;
  totalDePostos: number;
  postos: PostoDoCulto[];
  itens: ItemDoCulto[];
  /** Who can't serve that day, by person, with the reason to show. */
  impedimentos: Record<string, string>;
  /** What each person has answered: "pode", "sem" (nothing yet) or else. */
  disponibilidade?: Record<string, string>;
};

/** A member of the ministry's team in one month. */
export type VoluntarioDoMes = {
  pessoaId: string;
  nome: string;
  foto?: string;
  funcoes: string[];
  escalasNoMes: number;
  conjugeId?: string;
  conjugeNome?: string;
  servemJuntos: boolean;
  pediuServirJunto: boolean;
  conjugeNaEquipe: boolean;
};

/** One ministry's month for those who build its schedules. */
export type MesDeEscalas = { mes: string; cultos: CultoDoMes[]; equipe: VoluntarioDoMes[] };

const lista = (valor: unknown): Dto[] => {
  if (!Array.isArray(valor)) throw unreadableReply();
  return asDtoList(valor);
};

const textosPorPessoa = (valor: unknown): Record<string, string> | undefined =>
  ehRegistro(valor)
    ? Object.fromEntries(
        Object.entries(valor).flatMap(([id, texto]) =>
          typeof texto === 'string' ? [[id, texto]] : [],
        ),
      )
    : undefined;

const itemDoCulto = (dto: Dto): ItemDoCulto => ({
  pessoaId: textoCru(dto.pessoa_id) ?? '',
  funcao: textoCru(dto.funcao) ?? '',
  confirmada: typeof dto.confirmada === 'boolean' ? dto.confirmada : undefined,
  precisaSubstituto: Boolean(dto.precisa_substituto),
  motivoSubstituto: textoCru(dto.motivo_substituto),
  manual: Boolean(dto.manual),
});

const cultoDoMes = (dto: Dto): CultoDoMes => ({
  eventoId: textoCru(dto.evento_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  data: textoCru(dto.data) ?? '',
  hora: textoCru(dto.hora) ?? '',
  horaFim: textoCru(dto.hora_fim),
  local: textoCru(dto.local),
  cancelado: Boolean(dto.cancelado),
  passou: Boolean(dto.passou),
  escalaId: textoCru(dto.escala_id),
  status: dto.status === 'publicada' || dto.status === 'rascunho' ? dto.status : undefined,
  situacao: SITUACOES.find((situacao) => situacao === dto.situacao) ?? 'vazio',
  vagas: numero(dto.vagas) ?? 0,
  totalDePostos: numero(dto.total_de_postos) ?? 0,
  postos: asDtoList(dto.postos).map((posto) => ({
    funcao: textoCru(posto.funcao) ?? '',
    quantidade: numero(posto.quantidade) ?? 0,
  })),
  itens: lista(dto.itens).map(itemDoCulto),
  impedimentos: textosPorPessoa(dto.impedimentos) ?? {},
  disponibilidade: textosPorPessoa(dto.disponibilidade),
});

const voluntarioDoMes = (dto: Dto): VoluntarioDoMes => ({
  pessoaId: textoCru(dto.pessoa_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  foto: textoCru(dto.foto),
  funcoes: asStringList(dto.funcoes),
  escalasNoMes: numero(dto.escalas_no_mes) ?? 0,
  conjugeId: textoCru(dto.conjuge_id),
  conjugeNome: textoCru(dto.conjuge_nome),
  servemJuntos: Boolean(dto.servem_juntos),
  pediuServirJunto: Boolean(dto.pediu_servir_junto),
  conjugeNaEquipe: Boolean(dto.conjuge_na_equipe),
});

export const ESCALAR_TABLES = [
  'escalas',
  'eventos',
  'pessoas',
  'funcoes_ministerio',
  'indisponibilidades',
] as const;

export const escalarKeys = {
  /** The head of the keys of all months. */
  meses: (scope: MemberScope, ministryId: string) =>
    ministryShellKeys.tab(scope, ministryId, 'escalar'),
  mes: (scope: MemberScope, ministryId: string, mes: string) =>
    ministryShellKeys.tab(scope, ministryId, 'escalar', mes),
};

export async function lerMesDeEscalas(
  api: ApiClient,
  ministryId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<MesDeEscalas> {
  const path = `${ministryPath(ministryId)}/escalas/mes?${new URLSearchParams({ mes })}`;
  const dto = umRegistro(await lerAgora(api, path, signal));
  return {
    mes: textoCru(dto.mes) ?? mes,
    cultos: lista(dto.cultos).map(cultoDoMes),
    equipe: lista(dto.equipe).map(voluntarioDoMes),
  };
}

/** For leaders only: the server refuses everybody else. */
export const mesDeEscalasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministryId: string,
  mes: string,
): QueryOptions<MesDeEscalas> => ({
  queryKey: escalarKeys.mes(scope, ministryId, mes),
  queryFn: ({ signal }) => lerMesDeEscalas(api, ministryId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: ESCALAR_TABLES },
});
