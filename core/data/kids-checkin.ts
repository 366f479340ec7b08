/*
 * Reads what a guardian needs to check children in and out: the options for each child, and who is
 * in a room today. The two read functions fetch a reply and map it with the FromDto functions, and
 * the query options at the end put them under keys of the member's scope. The mappers are lenient
 * with texts, where a required one that wasn't sent becomes '', and strict with permission, which
 * needs a literal true. Groups are the server's own or, failing that, one group made from the
 * reply's single code.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru, umRegistro } from '@/core/api/dto';
import { lerAgora, type QueryOptions, READ_EACH_TIME } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { ehRegistro } from '@/core/domain/registro';

/**
 * The three keys built on this one begin with it, so a match on `all` reaches them together.
 */
const checkin = (scope: MemberScope) => [...memberKeys.scope(scope), 'checkin'] as const;

export const checkinKeys = {
  all: checkin,
  kidsOptions: (scope: MemberScope) => [...checkin(scope), 'kids-opcoes'] as const,
  kidsToday: (scope: MemberScope) => [...checkin(scope), 'kids-hoje'] as const,
  servicePresence: (scope: MemberScope) => [...checkin(scope), 'minha-presenca'] as const,
  // Stands beside the check-in keys and not below them: a match on `all` leaves the schedules
  // alone.
  schedules: (scope: MemberScope) => [...memberKeys.scope(scope), 'escalas'] as const,
};

export const KIDS_CHECKIN_TABLES = [
  'checkins',
  'salas',
  'sala_criancas',
  'criancas',
  'crianca_responsaveis',
  'eventos',
  'impressora_config',
] as const;

export const SERVICE_PRESENCE_TABLES = [
  'presencas_servico',
  'escalas',
  'eventos',
  ...TABELAS_DA_IDENTIDADE,
] as const;

/**
 * Compared letter for letter, so the home's spelling 'disponivel' is not recognised here.
 */
const MOTIVOS = ['Disponivel', 'SemTurma', 'SemSalaAberta', 'JaFezCheckin', 'JaSaiu'] as const;
export type MotivoCheckin = (typeof MOTIVOS)[number];

/** Whether one of the guardian's children can enter a room now, or why not. */
export type OpcaoCheckin = {
  criancaId: string;
  criancaNome: string;
  turmaId?: string;
  turmaNome?: string;
  salaId?: string;
  /** "19:00 - 21:30" */
  salaHorario?: string;
  motivo: MotivoCheckin;
  disponivel: boolean;
  mensagem?: string;
  dataNascimento?: string;
  alergias?: string;
  /** Path of the stored file. */
  foto?: string;
};

export type CriancaNaSala = {
  criancaId: string;
  nome: string;
  sala?: string;
  foto?: string;
  /** Needed to take the child out. */
  checkinId?: string;
  /** This guardian may take the child out. */
  podeRetirar: boolean;
  codigo?: string;
  codigoGrupo?: string;
  grupoId?: string;
  salaId?: string;
  evento?: string;
  dataHora?: string;
};

/** Children checked in together share one code. */
export type GrupoDoCheckin = {
  /**
   * Equal to the code where the group was made here and not sent by the server.
   */
  grupoId: string;
  codigoGrupo: string;
  dataHora: string;
  criancas: CriancaNaSala[];
};

export type SaidaDoCheckin = {
  criancaId: string;
  nome: string;
  checkinId: string;
  saidaEm: string;
};

export type CheckinDeHoje = {
  criancas: CriancaNaSala[];
  grupos: GrupoDoCheckin[];
  /**
   * The code sent for the whole reply or, without one, that of the first group.
   */
  codigoGrupo?: string;
  /**
   * Undefined when the server sent null or nothing, which is kept apart from an empty list.
   */
  saidas?: SaidaDoCheckin[];
  /** Labels are printed at the room. */
  impressaoLigada: boolean;
  proximaAbertura?: { data: string; hora: string };
};

export type CheckinCriado = {
  id: string;
  criancaId: string;
  criancaNome: string;
  codigo: string;
  salaId: string;
  evento: string;
};

/**
 * One request can end with some children in and others refused, so both lists have to be looked
 * at.
 */
export type CheckinResultado = {
  codigoGrupo?: string;
  impressaoLigada: boolean;
  criados: CheckinCriado[];
  recusados: OpcaoCheckin[];
};

/**
 * A known reason stands, whatever the flag says. Otherwise the flag chooses: 'Novo' with true
 * gives 'Disponivel', with anything else 'SemSalaAberta'.
 */
export const normalizarMotivoCheckin = (motivo: unknown, disponivel: unknown): MotivoCheckin =>
  MOTIVOS.find((conhecido) => conhecido === motivo) ??
  (disponivel === true ? 'Disponivel' : 'SemSalaAberta');

export function opcaoCheckinFromDto(dto: Dto): OpcaoCheckin {
  // Settled first because `disponivel` needs both to agree: 'SemTurma' with a true flag is not
  // available, nor is 'Disponivel' with a false one.
  const motivo = normalizarMotivoCheckin(dto.motivo, dto.disponivel);
  return {
    criancaId: textoCru(dto.crianca_id) ?? '',
    criancaNome: textoCru(dto.crianca_nome) ?? '',
    turmaId: textoCru(dto.turma_id),
    turmaNome: textoCru(dto.turma_nome),
    salaId: textoCru(dto.sala_id),
    salaHorario: textoCru(dto.sala_horario),
    motivo,
    disponivel: dto.disponivel === true && motivo === 'Disponivel',
    mensagem: textoCru(dto.mensagem),
    dataNascimento: textoCru(dto.data_nascimento),
    alergias: textoCru(dto.alergias),
    foto: textoCru(dto.foto),
  };
}

/**
 * Printing counts as on unless the server says false, so a reply without the field leaves it on.
 */
export const checkinResultadoFromDto = (dto: Dto): CheckinResultado => ({
  codigoGrupo: textoCru(dto.codigo_grupo),
  impressaoLigada: dto.impressao_ligada !== false,
  criados: asDtoList(dto.criados).map((criado) => ({
    id: textoCru(criado.id) ?? '',
    criancaId: textoCru(criado.crianca_id) ?? '',
    criancaNome: textoCru(criado.crianca_nome) ?? '',
    codigo: textoCru(criado.codigo) ?? '',
    salaId: textoCru(criado.sala_id) ?? '',
    evento: textoCru(criado.evento) ?? '',
  })),
  recusados: asDtoList(dto.recusados).map(opcaoCheckinFromDto),
});

/**
 * `podeRetirar` needs a literal true: a 1 or a 'true' gives nobody the right to take the child
 * out.
 */
const criancaNaSala = (dto: Dto): CriancaNaSala => ({
  criancaId: textoCru(dto.crianca_id) ?? '',
  nome: textoCru(dto.nome) ?? '',
  sala: textoCru(dto.sala),
  foto: textoCru(dto.foto),
  checkinId: textoCru(dto.checkin_id),
  podeRetirar: dto.pode_retirar === true,
  codigo: textoCru(dto.codigo),
  codigoGrupo: textoCru(dto.codigo_grupo),
  grupoId: textoCru(dto.grupo_id),
  salaId: textoCru(dto.sala_id),
  evento: textoCru(dto.evento),
  dataHora: textoCru(dto.data_hora),
});

/**
 * Returns copies, and a child that came with a group code keeps its own.
 */
const comCodigo = (criancas: CriancaNaSala[], codigoGrupo: string): CriancaNaSala[] =>
  criancas.map((crianca) => ({ ...crianca, codigoGrupo: crianca.codigoGrupo ?? codigoGrupo }));

const grupoDoDto = (dto: Dto): GrupoDoCheckin => {
  const codigoGrupo = textoCru(dto.codigo_grupo) ?? '';
  return {
    grupoId: textoCru(dto.grupo_id) ?? '',
    codigoGrupo,
    dataHora: textoCru(dto.data_hora) ?? '',
    criancas: comCodigo(asDtoList(dto.criancas).map(criancaNaSala), codigoGrupo),
  };
};

const proximaAbertura = (valor: unknown) => {
  if (!ehRegistro(valor)) return undefined;
  // Half an opening is none: unless both day and hour are texts, the whole is dropped.
  const { data, hora } = valor;
  return typeof data === 'string' && typeof hora === 'string' ? { data, hora } : undefined;
};

/** One group of everybody, for a server that names only the code. */
function grupoUnico(criancas: CriancaNaSala[], codigo: string | undefined): GrupoDoCheckin[] {
  const [primeira] = criancas;
  // Without a child or a code there is nothing to group, and an empty code counts as none.
  if (!codigo || !primeira) return [];
  // The code doubles as the group's id, and the time is that of the first child in the list.
  return [{ grupoId: codigo, codigoGrupo: codigo, dataHora: primeira.dataHora ?? '', criancas }];
}

export function checkinDeHojeFromDto(dto: Dto): CheckinDeHoje {
  const criancas = asDtoList(dto.criancas).map(criancaNaSala);
  const codigo = textoCru(dto.codigo_grupo);
  const enviados = asDtoList(dto.grupos).map(grupoDoDto);
  // Groups that were sent win over the single one. The '' reaches no result, because grupoUnico
  // returns an empty list when there is no code.
  const grupos =
    enviados.length > 0 ? enviados : grupoUnico(comCodigo(criancas, codigo ?? ''), codigo);
  // `criancas` goes out as read; the group's code is filled in on the copies inside `grupos`.
  return {
    criancas,
    grupos,
    codigoGrupo: codigo ?? grupos[0]?.codigoGrupo,
    saidas:
      dto.saidas == null
        ? undefined
        : asDtoList(dto.saidas).map((saida) => ({
            criancaId: textoCru(saida.crianca_id) ?? '',
            nome: textoCru(saida.nome) ?? '',
            checkinId: textoCru(saida.checkin_id) ?? '',
            saidaEm: textoCru(saida.saida_em) ?? '',
          })),
    impressaoLigada: dto.impressao_ligada !== false,
    proximaAbertura: proximaAbertura(dto.proxima_abertura),
  };
}

/**
 * A value from checkinDeHojeFromDto has been through the same fallback, so this one matters for a
 * value put together or altered elsewhere. It doesn't fill in the children's group code.
 */
export const gruposDoCheckinDeHoje = (hoje: CheckinDeHoje): GrupoDoCheckin[] =>
  hoje.grupos.length > 0 ? hoje.grupos : grupoUnico(hoje.criancas, hoje.codigoGrupo);

export async function readKidsOptions(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<OpcaoCheckin[]> {
  return asDtoList(await lerAgora(api, '/api/checkin/opcoes', signal)).map(opcaoCheckinFromDto);
}

export async function readKidsToday(api: ApiClient, signal?: AbortSignal): Promise<CheckinDeHoje> {
  // Today's reply is one record, while the options come as a list.
  return checkinDeHojeFromDto(umRegistro(await lerAgora(api, '/api/checkin/hoje', signal)));
}

export const kidsOptionsQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<OpcaoCheckin[]> => ({
  queryKey: checkinKeys.kidsOptions(scope),
  queryFn: ({ signal }) => readKidsOptions(api, signal),
  ...READ_EACH_TIME,
});

export const kidsTodayQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<CheckinDeHoje> => ({
  queryKey: checkinKeys.kidsToday(scope),
  queryFn: ({ signal }) => readKidsToday(api, signal),
  ...READ_EACH_TIME,
});
