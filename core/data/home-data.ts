import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, numero, textoCru } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { KEPT_FRESH, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type MemberScope, memberKeys, TABELAS_DA_IDENTIDADE } from '@/core/data/member-keys';
import { minhasFuncoes } from '@/core/domain/minhas-funcoes';
import { ehRegistro } from '@/core/domain/registro';

/** One time that the member serves. */
export type EscalaDoInicio = {
  escalaId: string;
  titulo: string;
  /** All that the member does there: "Vocal e Violão". */
  funcao: string;
  data?: string;
  horaInicio?: string;
  horaCheckinInicio?: string;
  local?: string;
  /** Absent: not answered yet. */
  confirmada?: boolean;
  /** The member has asked for somebody else. */
  precisaSubstituto?: boolean;
  ministerioId?: string;
  ministerioNome?: string;
  ministerioCor?: string;
};

const MOTIVOS = ['disponivel', 'sem_turma', 'sem_sala_aberta', 'ja_fez_checkin'] as const;

export type FilhoDoInicio = {
  criancaId: string;
  nome: string;
  jaFezCheckin: boolean;
  turmaNome?: string;
  /** Whether the child can be checked in now, or why not. */
  motivo: (typeof MOTIVOS)[number];
};

export type BannerDoInicio = {
  id: string;
  /** Path of the stored file. */
  imagem: string;
  titulo?: string;
  etiqueta?: string;
  subtitulo?: string;
  link?: string;
};

export type Jornada = {
  trilhaNome: string;
  concluidas: number;
  total: number;
  proximaEtapa?: string;
  concluida: boolean;
};

export type AvisoDoInicio = { id: string; titulo: string; corpo?: string };

export type HomeData = {
  escalas: EscalaDoInicio[];
  filhos: FilhoDoInicio[];
  aniversariantes: { nome: unknown; diaMes: unknown; daquiADias: unknown }[];
  banners: BannerDoInicio[];
  avisos: AvisoDoInicio[];
  jornada?: Jornada;
  versiculo?: unknown;
};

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
  'turmas',
  'salas',
  'sala_criancas',
  'checkins',
] as const;

const flag = (valor: unknown): boolean | undefined =>
  typeof valor === 'boolean' ? valor : undefined;

const escala = (dto: Dto): EscalaDoInicio => ({
  escalaId: textoCru(dto.escala_id) ?? '',
  titulo: textoCru(dto.titulo) ?? '',
  funcao: textoCru(dto.funcao) ?? '',
  data: textoCru(dto.data),
  horaInicio: textoCru(dto.hora_inicio),
  horaCheckinInicio: textoCru(dto.hora_checkin_inicio),
  local: textoCru(dto.local),
  confirmada: flag(dto.confirmada),
  precisaSubstituto: flag(dto.precisa_substituto),
  ministerioId: textoCru(dto.ministerio_id),
  ministerioNome: textoCru(dto.ministerio_nome),
  ministerioCor: textoCru(dto.ministerio_cor),
});

/**
 * The church sends a line for each role. Who has two roles at one service still has one schedule: it
 * is answered for both at once.
 */
function umaPorEscala(linhas: readonly EscalaDoInicio[]): EscalaDoInicio[] {
  const escalas = new Map(linhas.map((linha) => [linha.escalaId, linha]));
  return Array.from(escalas.values(), (escala) => {
    const minhas = linhas.filter(({ escalaId }) => escalaId === escala.escalaId);
    if (minhas.length === 1) return escala;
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
  const jaFezCheckin = Boolean(dto.ja_fez_checkin);
  return {
    criancaId: textoCru(dto.crianca_id) ?? '',
    nome: textoCru(dto.nome) ?? '',
    jaFezCheckin,
    turmaNome: textoCru(dto.turma_nome),
    motivo:
      MOTIVOS.find((motivo) => motivo === dto.motivo) ??
      (jaFezCheckin ? 'ja_fez_checkin' : 'sem_sala_aberta'),
  };
}

const banner = (dto: Dto): BannerDoInicio => ({
  id: textoCru(dto.id) ?? '',
  imagem: textoCru(dto.imagem) ?? '',
  titulo: textoCru(dto.titulo),
  etiqueta: textoCru(dto.etiqueta),
  subtitulo: textoCru(dto.subtitulo),
  link: textoCru(dto.link) || undefined,
});

const jornada = (dto: Dto): Jornada => ({
  trilhaNome: textoCru(dto.trilha_nome) ?? '',
  concluidas: numero(dto.concluidas) ?? 0,
  total: numero(dto.total) ?? 0,
  proximaEtapa: textoCru(dto.proxima_etapa),
  concluida: Boolean(dto.concluida),
});

const aviso = (dto: Dto): AvisoDoInicio => ({
  id: textoCru(dto.id) ?? '',
  titulo: textoCru(dto.titulo) ?? '',
  corpo: textoCru(dto.corpo),
});

const OBRIGATORIOS = ['escalas', 'filhos', 'aniversariantes', 'banners', 'avisos'];

export async function readHome(api: ApiClient, signal?: AbortSignal): Promise<HomeData> {
  const dto = await lerAgora(api, '/api/meu-inicio', signal);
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
  meta: { tabelas: HOME_TABLES },
});
