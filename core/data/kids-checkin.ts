import { type ApiClient, asDtoList } from '@/core/api/client';
import type { QueryOptions } from '@/core/data/data-cache';
import { type Dto, lerAgora, textoCru, umRegistro } from '@/core/data/dto';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { churchHour, civilDate } from '@/core/domain/church-time';
import { paraYmd } from '@/core/domain/form-dates';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { destinoDoLink } from '@/core/domain/link-targets';
import { ehRegistro } from '@/core/domain/registro';

const checkin = (scope: MemberScope) => [...memberKeys.scope(scope), 'checkin'] as const;

export const checkinKeys = {
  all: checkin,
  kidsOptions: (scope: MemberScope) => [...checkin(scope), 'kids-opcoes'] as const,
  kidsToday: (scope: MemberScope) => [...checkin(scope), 'kids-hoje'] as const,
  servicePresence: (scope: MemberScope) => [...checkin(scope), 'minha-presenca'] as const,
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
  codigoGrupo?: string;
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

export type CheckinResultado = {
  codigoGrupo?: string;
  impressaoLigada: boolean;
  criados: CheckinCriado[];
  recusados: OpcaoCheckin[];
};

export const normalizarMotivoCheckin = (motivo: unknown, disponivel: unknown): MotivoCheckin =>
  MOTIVOS.find((conhecido) => conhecido === motivo) ??
  (disponivel === true ? 'Disponivel' : 'SemSalaAberta');

export function opcaoCheckinFromDto(dto: Dto): OpcaoCheckin {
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
  const { data, hora } = valor;
  return typeof data === 'string' && typeof hora === 'string' ? { data, hora } : undefined;
};

/** One group of everybody, for a server that names only the code. */
function grupoUnico(criancas: CriancaNaSala[], codigo: string | undefined): GrupoDoCheckin[] {
  const [primeira] = criancas;
  if (!codigo || !primeira) return [];
  return [{ grupoId: codigo, codigoGrupo: codigo, dataHora: primeira.dataHora ?? '', criancas }];
}

export function checkinDeHojeFromDto(dto: Dto): CheckinDeHoje {
  const criancas = asDtoList(dto.criancas).map(criancaNaSala);
  const codigo = textoCru(dto.codigo_grupo);
  const enviados = asDtoList(dto.grupos).map(grupoDoDto);
  const grupos =
    enviados.length > 0 ? enviados : grupoUnico(comCodigo(criancas, codigo ?? ''), codigo);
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

export const gruposDoCheckinDeHoje = (hoje: CheckinDeHoje): GrupoDoCheckin[] =>
  hoje.grupos.length > 0 ? hoje.grupos : grupoUnico(hoje.criancas, hoje.codigoGrupo);

export async function readKidsOptions(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<OpcaoCheckin[]> {
  return asDtoList(await lerAgora(api, '/api/checkin/opcoes', signal)).map(opcaoCheckinFromDto);
}

export async function readKidsToday(api: ApiClient, signal?: AbortSignal): Promise<CheckinDeHoje> {
  return checkinDeHojeFromDto(umRegistro(await lerAgora(api, '/api/checkin/hoje', signal)));
}

/** Check-in data is read again by every screen that shows it. */
export const LIDO_A_CADA_VEZ = {
  staleTime: 0,
  gcTime: Number.POSITIVE_INFINITY,
  retry: false,
} as const;

export const kidsOptionsQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<OpcaoCheckin[]> => ({
  queryKey: checkinKeys.kidsOptions(scope),
  queryFn: ({ signal }) => readKidsOptions(api, signal),
  ...LIDO_A_CADA_VEZ,
});

export const kidsTodayQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<CheckinDeHoje> => ({
  queryKey: checkinKeys.kidsToday(scope),
  queryFn: ({ signal }) => readKidsToday(api, signal),
  ...LIDO_A_CADA_VEZ,
});

/** The children that can be chosen for check-in. */
export function kidsAvailableIds(
  opcoes: readonly OpcaoCheckin[],
  hoje: CheckinDeHoje,
): Set<string> {
  const naSala = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  return new Set(
    opcoes
      .filter(({ disponivel, criancaId }) => disponivel && !naSala.has(criancaId))
      .map(({ criancaId }) => criancaId),
  );
}

/**
 * The selection after a refresh: every child that can be chosen, less those that could already be
 * chosen before and weren't. So a child whose room has just opened comes in ticked, and one that
 * the guardian left out stays out.
 */
export function reconcileKidsSelection(
  selecionadas: ReadonlySet<string>,
  disponiveis: ReadonlySet<string>,
  antesDisponiveis?: ReadonlySet<string>,
): Set<string> {
  return new Set(
    [...disponiveis].filter((id) => !antesDisponiveis?.has(id) || selecionadas.has(id)),
  );
}

export const kidsCheckoutTargets = (hoje: CheckinDeHoje): CriancaNaSala[] =>
  hoje.criancas.filter(({ podeRetirar, checkinId }) => podeRetirar && Boolean(checkinId));

/** Today's exits of children who didn't come back, one for each child. */
export function kidsCheckoutHistory(hoje: CheckinDeHoje): SaidaDoCheckin[] {
  const vistas = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  return (hoje.saidas ?? []).filter(({ criancaId }) => {
    if (vistas.has(criancaId)) return false;
    vistas.add(criancaId);
    return true;
  });
}

export const KIDS_CHECKOUT_SUCCESS = 'Saída registrada. Até a próxima!';

export const kidsCheckoutConfirmation = (criancas: readonly { nome: string }[]): string =>
  `Confirmar a saída de ${juntarNomes(criancas.map(({ nome }) => nome))}?`;

/** "19h", "9h30"; unlike the hour of an event, also of a text that only begins with one. */
export function formatarHoraCurta(texto: string | undefined): string {
  const [, horas, minutos] = /^(\d{1,2}):(\d{2})/.exec(texto ?? '') ?? [];
  if (horas === undefined) return texto ?? '';
  return `${Number(horas)}h${minutos === '00' ? '' : minutos}`;
}

export const kidsCheckoutTime = (instante: string): string =>
  formatarHoraCurta(churchHour(instante));

/** "das 19h às 21h30" */
export function formatarHorarioDaSala(texto: string | undefined): string | undefined {
  const [, inicio, fim] = /^\s*(\d{1,2}:\d{2})\s*-\s*(\d{1,2}:\d{2})/.exec(texto ?? '') ?? [];
  return inicio && fim && `das ${formatarHoraCurta(inicio)} às ${formatarHoraCurta(fim)}`;
}

/** The code letter by letter, as a screen reader should say it. */
export const codigoParaLeitor = (codigo: string): string =>
  Array.from(codigo.trim(), (letra) => (letra === '-' ? 'traço' : letra))
    .join(' ')
    .replace(/\s+/g, ' ');

/** Whole years at the reference day; without a valid one, at the device's today. */
export function calcularIdadeNaData(
  nascimento: string | undefined,
  referencia?: string,
): number | undefined {
  const nasceu = nascimento?.trim().slice(0, 10) ?? '';
  if (!civilDate(nasceu) || nasceu < '1900') return undefined;
  const dia = referencia?.trim() ?? '';
  const hoje = civilDate(dia) ? dia : paraYmd(new Date());
  const anos = Number(hoje.slice(0, 4)) - Number(nasceu.slice(0, 4));
  const idade = hoje.slice(5) < nasceu.slice(5) ? anos - 1 : anos;
  return idade < 0 ? undefined : idade;
}

/** "7 anos · Turma Azul · alergia a amendoim" */
export function descreverFilhoCheckin(opcao: OpcaoCheckin, referencia?: string): string {
  const idade = calcularIdadeNaData(opcao.dataNascimento, referencia);
  return [
    idade === undefined ? '' : `${idade} ${idade === 1 ? 'ano' : 'anos'}`,
    opcao.turmaNome,
    opcao.alergias && `alergia a ${opcao.alergias}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** Where a stored file is loaded from; nothing for what is neither stored nor on the web. */
export function resolverUrlArquivo(
  caminho: string | null | undefined,
  baseUrl?: string,
): string | undefined {
  const arquivo = caminho?.trim() ?? '';
  if (arquivo.startsWith('/api/')) return `${(baseUrl ?? '').replace(/\/+$/, '')}${arquivo}`;
  const destino = destinoDoLink(arquivo);
  return destino?.tipo === 'externo' ? destino.url : undefined;
}

/** The avatar colours of a family's members, by their position. */
export const CORES_DA_FAMILIA = ['#106fb1', '#c36fad', '#2f8a73', '#cc7a26', '#7a5ccc'] as const;

export const inicialDoNome = (nome: string): string =>
  Array.from(nome.trim())[0]?.toUpperCase() ?? '?';
