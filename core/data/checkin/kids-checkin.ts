/*
 * Turns the server's Kids check-in replies into typed state and offers them as cached queries. A
 * reply is fetched, passed through the registro readers and then put in order: reasons are limited
 * to the known ones, and children are placed in groups that share a code. The screens can thus
 * rely on groups, whether the server sent them or only a code. After a check-in, comQuemEntrou
 * merges the answer into the cached state until the next reading. The query keys here also serve
 * the presence check-in.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru, umRegistro } from '@/core/api/dto';
import { cru, type Lido, lista, registro, sim } from '@/core/api/registro';
import { lerAgora, type QueryOptions, READ_EACH_TIME } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { ehRegistro } from '@/core/domain/registro';

/**
 * The Kids and presence keys begin with this prefix, so a match on checkinKeys.all reaches them
 * together.
 */
const checkin = (scope: MemberScope) => [...memberKeys.scope(scope), 'checkin'] as const;

export const checkinKeys = {
  all: checkin,
  kidsOptions: (scope: MemberScope) => [...checkin(scope), 'kids-opcoes'] as const,
  kidsToday: (scope: MemberScope) => [...checkin(scope), 'kids-hoje'] as const,
  servicePresence: (scope: MemberScope) => [...checkin(scope), 'minha-presenca'] as const,
  // Built on the member's scope and not on the check-in prefix, so a match on checkinKeys.all
  // doesn't touch the schedules.
  schedules: (scope: MemberScope) => [...memberKeys.scope(scope), 'escalas'] as const,
};

/**
 * Both Kids queries carry this list in their meta, so a change here applies to the two of them.
 */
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

const MOTIVOS = ['Disponivel', 'SemTurma', 'SemSalaAberta', 'JaFezCheckin', 'JaSaiu'] as const;
export type MotivoCheckin = (typeof MOTIVOS)[number];

/**
 * A known reason wins over the flag. For an unknown or absent one only a literal true counts:
 * 'Novidade' with the text 'true' gives 'SemSalaAberta'.
 */
export const normalizarMotivoCheckin = (motivo: unknown, disponivel: unknown): MotivoCheckin =>
  MOTIVOS.find((conhecido) => conhecido === motivo) ??
  (disponivel === true ? 'Disponivel' : 'SemSalaAberta');

const opcao = registro({
  criancaId: cru,
  criancaNome: cru,
  turmaId: textoCru,
  turmaNome: textoCru,
  salaId: textoCru,
  /** "19:00 - 21:30" */
  salaHorario: textoCru,
  // A field reader sees its own value and not the flag beside it, so an unknown reason becomes
  // 'SemSalaAberta' here. opcaoCheckinFromDto works it out again with both, which is why DTOs
  // should go through that function and not through this reader alone.
  motivo: (valor): MotivoCheckin => normalizarMotivoCheckin(valor, false),
  disponivel: sim,
  /** The reason, as the church puts it. */
  mensagem: textoCru,
  dataNascimento: textoCru,
  alergias: textoCru,
  /** Path of the stored file. */
  foto: textoCru,
});
/** Whether one of the guardian's children can enter a room now, or why not. */
export type OpcaoCheckin = Lido<typeof opcao>;

export function opcaoCheckinFromDto(dto: Dto): OpcaoCheckin {
  const lida = opcao(dto);
  const motivo = normalizarMotivoCheckin(dto.motivo, dto.disponivel);
  // Both must agree before a child can be picked: a true flag with 'JaSaiu' gives false, and so
  // does 'Disponivel' with a false flag.
  return { ...lida, motivo, disponivel: lida.disponivel && motivo === 'Disponivel' };
}

const criancaNaSala = registro({
  criancaId: cru,
  nome: cru,
  sala: textoCru,
  foto: textoCru,
  /** Needed to take the child out. */
  checkinId: textoCru,
  /** This guardian may take the child out. */
  podeRetirar: sim,
  codigo: textoCru,
  codigoGrupo: textoCru,
  grupoId: textoCru,
  salaId: textoCru,
  evento: textoCru,
  dataHora: textoCru,
});
export type CriancaNaSala = Lido<typeof criancaNaSala>;

const grupo = registro({
  grupoId: cru,
  codigoGrupo: cru,
  dataHora: cru,
  criancas: lista(criancaNaSala),
});
/** Children checked in together share one code. */
export type GrupoDoCheckin = Lido<typeof grupo>;

const saida = registro({ criancaId: cru, nome: cru, checkinId: cru, saidaEm: cru });
export type SaidaDoCheckin = Lido<typeof saida>;

/**
 * Printing counts as on unless the server says false outright, so an absent field or null reads as
 * true.
 */
const naoDesligada = (valor: unknown) => valor !== false;

const hoje = registro({
  criancas: lista(criancaNaSala),
  grupos: lista(grupo),
  codigoGrupo: textoCru,
  // A reply without departures stays undefined, which keeps it apart from one that lists none.
  saidas: (valor) => (valor == null ? undefined : asDtoList(valor).map(saida)),
  /** Labels are printed at the room. */
  impressaoLigada: naoDesligada,
  // Date and time are kept only as a pair of texts. With one of them missing there is no next
  // opening at all.
  proximaAbertura: (valor) => {
    if (!ehRegistro(valor)) return undefined;
    const { data, hora } = valor;
    return typeof data === 'string' && typeof hora === 'string' ? { data, hora } : undefined;
  },
});
export type CheckinDeHoje = Lido<typeof hoje>;

const criado = registro({
  id: cru,
  criancaId: cru,
  criancaNome: cru,
  codigo: cru,
  salaId: cru,
  evento: cru,
});

/**
 * Refused children go through opcaoCheckinFromDto, so their reasons are limited in the same way as
 * those of the options.
 */
export const checkinResultadoFromDto = registro({
  codigoGrupo: textoCru,
  impressaoLigada: naoDesligada,
  criados: lista(criado),
  recusados: lista(opcaoCheckinFromDto),
});
export type CheckinResultado = Lido<typeof checkinResultadoFromDto>;

/**
 * A child's own code wins over the group's. The children are copied, and the list passed in stays
 * as it was.
 */
const comCodigo = (criancas: CriancaNaSala[], codigoGrupo: string): CriancaNaSala[] =>
  criancas.map((crianca) => ({ ...crianca, codigoGrupo: crianca.codigoGrupo ?? codigoGrupo }));

/** One group of everybody, for a server that names only the code. */
function grupoUnico(criancas: CriancaNaSala[], codigo: string | undefined): GrupoDoCheckin[] {
  const [primeira] = criancas;
  // Without a code or without children there is no group, so callers may append the result without
  // checking it.
  if (!codigo || !primeira) return [];
  // The code also serves as the group's id, and the first child's time stands for everybody's.
  return [{ grupoId: codigo, codigoGrupo: codigo, dataHora: primeira.dataHora ?? '', criancas }];
}

export function checkinDeHojeFromDto(dto: Dto): CheckinDeHoje {
  const lido = hoje(dto);
  const { criancas, codigoGrupo } = lido;
  // Groups from the server are used when there are any, and one is built from the code otherwise.
  // The empty text passed to comCodigo doesn't end up in a group, because grupoUnico gives none
  // when the code is missing.
  const grupos =
    lido.grupos.length > 0
      ? lido.grupos.map((um) => ({ ...um, criancas: comCodigo(um.criancas, um.codigoGrupo) }))
      : grupoUnico(comCodigo(criancas, codigoGrupo ?? ''), codigoGrupo);
  // Only the children inside the groups have had their codes filled in; criancas stays as it was
  // read. Without a code at the top of the reply, that of the first group is taken.
  return { ...lido, grupos, codigoGrupo: codigoGrupo ?? grupos[0]?.codigoGrupo };
}

/**
 * Also serves a state whose grupos is empty although it has children and a code. The parameter
 * hides the reader of the same name.
 */
export const gruposDoCheckinDeHoje = (hoje: CheckinDeHoje): GrupoDoCheckin[] =>
  hoje.grupos.length > 0 ? hoje.grupos : grupoUnico(hoje.criancas, hoje.codigoGrupo);

/**
 * Today's children with those whom a check-in has just brought in, until the church has been read again: the
 * answer has the code already, and somebody stands at the door.
 */
export function comQuemEntrou(
  hoje: CheckinDeHoje,
  { criados, codigoGrupo, impressaoLigada }: CheckinResultado,
): CheckinDeHoje {
  // Another read may have brought them while the answer was on its way.
  const jaEstao = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  // These entries have no checkinId and podeRetirar is false, so they give no leave to take a
  // child out until the next reading brings it.
  const entraram = criados
    .filter(({ criancaId }) => !jaEstao.has(criancaId))
    .map(({ criancaId, criancaNome: nome, codigo }) => ({
      criancaId,
      nome,
      codigo,
      codigoGrupo,
      podeRetirar: false,
    }));
  // The earlier groups come from gruposDoCheckinDeHoje and not from hoje.grupos. If grupos was
  // empty and only the new group were put in, the fallback to a single group would no longer run,
  // and the children who were there before would vanish from the groups.
  return {
    ...hoje,
    impressaoLigada,
    criancas: [...hoje.criancas, ...entraram],
    grupos: [...gruposDoCheckinDeHoje(hoje), ...grupoUnico(entraram, codigoGrupo)],
  };
}

export async function readKidsOptions(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<OpcaoCheckin[]> {
  return asDtoList(await lerAgora(api, '/api/checkin/opcoes', signal)).map(opcaoCheckinFromDto);
}

export async function readKidsToday(api: ApiClient, signal?: AbortSignal): Promise<CheckinDeHoje> {
  return checkinDeHojeFromDto(umRegistro(await lerAgora(api, '/api/checkin/hoje', signal)));
}

export const kidsOptionsQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<OpcaoCheckin[]> => ({
  queryKey: checkinKeys.kidsOptions(scope),
  // The signal comes from the query, so a reading that is cancelled can stop its request too.
  queryFn: ({ signal }) => readKidsOptions(api, signal),
  ...READ_EACH_TIME,
  meta: { tabelas: KIDS_CHECKIN_TABLES },
});

export const kidsTodayQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<CheckinDeHoje> => ({
  queryKey: checkinKeys.kidsToday(scope),
  queryFn: ({ signal }) => readKidsToday(api, signal),
  ...READ_EACH_TIME,
  meta: { tabelas: KIDS_CHECKIN_TABLES },
});
