/*
 * Reads the member's home in one request and turns it into typed parts. readHome asks the server,
 * refuses a reply that lacks a required part, and passes the lists through their record readers;
 * the lines of the schedules are then merged into one per schedule. homeOptions wraps this in a
 * query under the member's own key and names the tables that concern it, setting those of the
 * rooms apart for a member without children.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, textoCru } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { cru, dito, type Lido, quanto, registro, verdadeiro } from '@/core/api/registro';
import { KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { minhasFuncoes } from '@/core/domain/minhas-funcoes';
import { ehRegistro } from '@/core/domain/registro';

/**
 * Keeps true, false and unknown apart. Null or a string gives undefined, so an open answer is not
 * taken for a no.
 */
const flag = (valor: unknown): boolean | undefined =>
  typeof valor === 'boolean' ? valor : undefined;

/** One time that the member serves. */
const escala = registro({
  escalaId: cru,
  titulo: cru,
  /** All that the member does there: "Vocal e Violão". */
  funcao: cru,
  data: textoCru,
  horaInicio: textoCru,
  horaCheckinInicio: textoCru,
  local: textoCru,
  /** Absent: not answered yet. */
  confirmada: flag,
  /** The member has asked for somebody else. */
  precisaSubstituto: flag,
  ministerioId: textoCru,
  ministerioNome: textoCru,
  ministerioCor: textoCru,
});
export type EscalaDoInicio = Lido<typeof escala>;

const MOTIVOS = ['disponivel', 'sem_turma', 'sem_sala_aberta', 'ja_fez_checkin'] as const;

const crianca = registro({
  criancaId: cru,
  nome: cru,
  jaFezCheckin: verdadeiro,
  turmaNome: textoCru,
});
export type FilhoDoInicio = Lido<typeof crianca> & {
  /** Whether the child can be checked in now, or why not. */
  motivo: (typeof MOTIVOS)[number];
};

const banner = registro({
  id: cru,
  /** Path of the stored file. */
  imagem: cru,
  titulo: textoCru,
  etiqueta: textoCru,
  subtitulo: textoCru,
  link: dito,
});
export type BannerDoInicio = Lido<typeof banner>;

const jornada = registro({
  trilhaNome: cru,
  concluidas: quanto,
  total: quanto,
  proximaEtapa: textoCru,
  concluida: verdadeiro,
});
export type Jornada = Lido<typeof jornada>;

const aviso = registro({ id: cru, titulo: cru, corpo: textoCru });
export type AvisoDoInicio = Lido<typeof aviso>;

export type HomeData = {
  escalas: EscalaDoInicio[];
  filhos: FilhoDoInicio[];
  /**
   * Passed on unchecked, so whoever shows them has to test their types.
   */
  aniversariantes: { nome: unknown; diaMes: unknown; daquiADias: unknown }[];
  banners: BannerDoInicio[];
  avisos: AvisoDoInicio[];
  jornada?: Jornada;
  versiculo?: unknown;
};

/** What goes on there while a service lasts concerns only who has a child. */
const TABELAS_DAS_SALAS = ['turmas', 'salas', 'sala_criancas', 'checkins'] as const;

export const HOME_TABLES = [
  ...TABELAS_DA_IDENTIDADE,
  'avisos',
  'escalas',
  'eventos',
  'ministerio_banners',
  'progressos_jornada',
  'progresso_jornada_etapas',
  'trilhas_jornada',
  'versiculos_dia',
  'criancas',
  'crianca_responsaveis',
  ...TABELAS_DAS_SALAS,
] as const;

/**
 * The church sends a line for each role. Who has two roles at one service still has one schedule: it
 * is answered for both at once.
 */
function umaPorEscala(linhas: readonly EscalaDoInicio[]): EscalaDoInicio[] {
  // A later line with the same id replaces the value but keeps the first one's place: the order
  // stays the server's, while fields such as `local` come from the last line.
  const escalas = new Map(linhas.map((linha) => [linha.escalaId, linha]));
  return Array.from(escalas.values(), (escala) => {
    const minhas = linhas.filter(({ escalaId }) => escalaId === escala.escalaId);
    // A single line goes out as it came, so its `precisaSubstituto` may still be undefined; for
    // merged lines it is a boolean.
    if (minhas.length === 1) return escala;
    // One open answer leaves the whole open; failing that, one no makes it a no. True with
    // undefined gives undefined, true with false gives false.
    const respostas = minhas.map(({ confirmada }) => confirmada);
    return {
      ...escala,
      funcao: minhasFuncoes(minhas),
      confirmada: respostas.includes(undefined) ? undefined : !respostas.includes(false),
      precisaSubstituto: minhas.some(({ precisaSubstituto }) => precisaSubstituto),
    };
  });
}

function filho(dto: Dto): FilhoDoInicio {
  const lida = crianca(dto);
  // A reason outside the list counts as none. The flag then chooses between two reasons, neither
  // of them 'disponivel', so an unknown reason doesn't offer a check-in.
  const motivo = MOTIVOS.find((este) => este === dto.motivo);
  return { ...lida, motivo: motivo ?? (lida.jaFezCheckin ? 'ja_fez_checkin' : 'sem_sala_aberta') };
}

const OBRIGATORIOS = ['escalas', 'filhos', 'aniversariantes', 'banners', 'avisos'];

export async function readHome(api: ApiClient, signal?: AbortSignal): Promise<HomeData> {
  const dto = await lerAgora(api, '/api/meu-inicio', signal);
  // `in` looks at the key and not at its value: a null list passes here, an absent one fails.
  // `jornada` and `versiculo` are not required and come out undefined.
  if (!ehRegistro(dto) || !OBRIGATORIOS.every((campo) => campo in dto)) {
    throw new ApiError(0, 'Não foi possível carregar o início.');
  }
  return {
    escalas: umaPorEscala(asDtoList(dto.escalas).map(escala)),
    filhos: asDtoList(dto.filhos).map(filho),
    aniversariantes: asDtoList(dto.aniversariantes).map((pessoa) => ({
      nome: pessoa.nome,
      diaMes: pessoa.dia_mes,
      daquiADias: pessoa.daqui_a_dias,
    })),
    banners: asDtoList(dto.banners).map(banner),
    avisos: asDtoList(dto.avisos).map(aviso),
    jornada: ehRegistro(dto.jornada) ? jornada(dto.jornada) : undefined,
    versiculo: dto.versiculo ?? undefined,
  };
}

export const homeOptions = (api: ApiClient, scope: MemberScope): QueryOptions<HomeData> => ({
  queryKey: memberKeys.home(scope),
  queryFn: ({ signal }) => readHome(api, signal),
  ...KEPT_FRESH,
  meta: {
    tabelas: HOME_TABLES,
    // `criancas` and `crianca_responsaveis` are not among those returned, so the tables that tell
    // of a first child still count for a member who has none yet.
    alheias: ({ filhos }) => (filhos.length > 0 ? [] : TABELAS_DAS_SALAS),
  },
});
