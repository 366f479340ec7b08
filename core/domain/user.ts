/*
 * Turns the server's untyped profile into a `User`, and holds the tables of labels that say which
 * keys are known. `meDtoToUser` is the way in: it reads each field through a small reader that
 * gives a fallback for unknown values, then adds level, permissions and module access unless the
 * account was sent as pending. The tables serve twice, as texts to show and as the lists that
 * roles, levels and links are checked against at run time.
 */
import { type Dto, textoCru } from '@/core/api/dto';
import { ehRegistro } from '@/core/domain/registro';

export const APP_NAME = 'Quelmar';
export const APP_DISPLAY_NAME = 'ORVU';
export const SHARED_VERSION = '0.0.1';

export const TIPO_DE_VINCULO_LABEL = { membro: 'Membro', visitante: 'Visitante' } as const;

/**
 * A key added here widens the `Role` type and also lets that role through from the server; one
 * removed is dropped from every profile read afterwards.
 */
export const ROLE_LABEL = {
  admin: 'Administrador',
  lider_ministerio: 'Líder de Ministério',
  obreiro: 'Obreiro',
  professor_kids: 'Professor Kids',
  membro: 'Membro',
  visitante: 'Visitante',
} as const;

export const NIVEL_ECLESIASTICO_LABEL = {
  membro: 'Membro',
  voluntario: 'Voluntário',
  obreiro: 'Obreiro',
  diacono: 'Diácono',
  presbitero: 'Presbítero',
  evangelista: 'Evangelista',
  pastor: 'Pastor',
  pastor_presidente: 'Pastor Presidente',
} as const;

export const VINCULO_DA_CONTA_LABEL = {
  visitante: 'Visitante',
  membro_pendente: 'Membro (aguardando confirmação)',
  membro: 'Membro',
} as const;

export type TipoDeVinculo = keyof typeof TIPO_DE_VINCULO_LABEL;
export type Role = keyof typeof ROLE_LABEL;
type NivelEclesiastico = keyof typeof NIVEL_ECLESIASTICO_LABEL;
type VinculoDaConta = keyof typeof VINCULO_DA_CONTA_LABEL;
type StatusDeAprovacao = 'aprovado' | 'recusado' | 'pendente';
type StatusDoOnboarding = 'concluido' | 'pulado' | 'dispensado' | 'pendente';
export type TemaDoApp = 'claro' | 'escuro';

/** What the user may do in one ministry. */
export type PermissoesDoMinisterio = {
  ministerioId: string;
  vinculado: boolean;
  tipoVinculo?: 'voluntario' | 'participante';
  areaDoMembro: boolean;
  recursos: boolean;
  areaAdministrativa: boolean;
  lidera: boolean;
  podeEscrever: boolean;
  indisponibilidade: boolean;
  checkinServico: boolean;
  gerenciarReuniaoCelula: boolean;
  listaParticipantes: boolean;
  tesoureiro: boolean;
  financeiro: boolean;
};

/** Modules ("kids", …) opened or closed for this user alone. */
export type AcessosDeModulo = { liberados: string[]; bloqueados: string[] };

export type User = {
  id: string;
  nome: string;
  email: string;
  foto?: string;
  roles: Role[];
  ministerios: string[];
  ativo: boolean;
  ultimoAcesso?: string;
  /** The person's record in the church, when the account is linked to one. */
  pessoaId?: string;
  /**
   * Also 'pendente' when the server sent no status or an unknown one, so this value alone doesn't
   * tell that the rights were cut down.
   */
  statusAprovacao: StatusDeAprovacao;
  /** As the server sent it; `missingRequiredData` reads it. */
  dadosObrigatorios?: Record<string, unknown>;
  /**
   * Either true or absent, never false: a 1 from the server leaves it undefined.
   */
  onboardingOpcional?: true;
  vinculo?: VinculoDaConta;
  onboardingStatus?: StatusDoOnboarding;
  nivelEclesiastico?: NivelEclesiastico;
  /** By ministry id. Read it through `permissoesDe`. */
  permissoesMinisterios?: Record<string, PermissoesDoMinisterio>;
  acessosDeModulo?: AcessosDeModulo;
  tema?: TemaDoApp;
  temaPadrao?: TemaDoApp;
};

/**
 * Exact and case-sensitive, so 'Claro' is no theme.
 */
export const ehTemaDoApp = (valor: unknown): valor is TemaDoApp =>
  valor === 'claro' || valor === 'escuro';

/**
 * Looks at the table's own keys only. With `in`, inherited names such as "constructor" or
 * "toString" would pass as roles.
 */
const ehChaveDe = <T extends object>(tabela: T, valor: unknown): valor is keyof T & string =>
  typeof valor === 'string' && Object.hasOwn(tabela, valor);

/**
 * Drops the entries that aren't texts and keeps order and repeats: ['admin', 5, 'admin'] gives
 * ['admin', 'admin']. What is no list at all gives an empty one.
 */
const textosDaLista = (valor: unknown): string[] =>
  Array.isArray(valor) ? valor.filter((item) => typeof item === 'string') : [];

/**
 * Each right needs an exact `true`; 'true' and 1 leave it off, so a malformed reply can only take
 * rights away. A `tipo_vinculo` outside the two known ones, such as 'lider', becomes undefined.
 */
export function permissoesDoMinisterioDtoToModel(dto: Dto): PermissoesDoMinisterio {
  const tipo = dto.tipo_vinculo;
  return {
    ministerioId: textoCru(dto.ministerio_id) ?? '',
    vinculado: dto.vinculado === true,
    tipoVinculo: tipo === 'voluntario' || tipo === 'participante' ? tipo : undefined,
    areaDoMembro: dto.area_do_membro === true,
    recursos: dto.recursos === true,
    areaAdministrativa: dto.area_administrativa === true,
    lidera: dto.lidera === true,
    podeEscrever: dto.pode_escrever === true,
    indisponibilidade: dto.indisponibilidade === true,
    checkinServico: dto.checkin_servico === true,
    gerenciarReuniaoCelula: dto.gerenciar_reuniao_celula === true,
    listaParticipantes: dto.lista_participantes === true,
    tesoureiro: dto.tesoureiro === true,
    financeiro: dto.financeiro === true,
  };
}

function permissoesPorMinisterio(valor: unknown): Record<string, PermissoesDoMinisterio> {
  // No prototype: an id such as "constructor" must find nothing.
  const mapa: Record<string, PermissoesDoMinisterio> = Object.create(null);
  if (!ehRegistro(valor)) return mapa;
  for (const [id, dto] of Object.entries(valor)) {
    // The key and the entry's own id must agree; otherwise the rights of one ministry could be
    // looked up under another. An entry that fails is skipped and the rest still count.
    if (ehRegistro(dto) && dto.ministerio_id === id) {
      mapa[id] = permissoesDoMinisterioDtoToModel(dto);
    }
  }
  return mapa;
}

/** A list that is no list fails the whole profile: read as empty, it would lift a block. */
function listaDeModulos(valor: unknown): string[] {
  // Not sent is not the same as unreadable: null or undefined means that nothing is listed.
  if (valor == null) return [];
  if (!Array.isArray(valor)) throw new TypeError('A lista de módulos do perfil não é uma lista.');
  // Inside a real list, odd entries are dropped without failing: ['kids', 3] gives ['kids'].
  return textosDaLista(valor);
}

function acessosDeModulo(valor: unknown): AcessosDeModulo {
  const acessos = ehRegistro(valor) ? valor : {};
  return {
    liberados: listaDeModulos(acessos.liberados),
    bloqueados: listaDeModulos(acessos.bloqueados),
  };
}

/**
 * Gives the key back when the table has it, else undefined, so an unknown level or link is absent
 * instead of replaced by a default.
 */
const daTabela = <T extends object>(tabela: T, valor: unknown): (keyof T & string) | undefined =>
  ehChaveDe(tabela, valor) ? valor : undefined;

const tema = (valor: unknown): TemaDoApp | undefined => (ehTemaDoApp(valor) ? valor : undefined);

/**
 * Whatever isn't one of the two final answers, a missing status included, reads as 'pendente'.
 */
function statusDeAprovacao(valor: unknown): StatusDeAprovacao {
  return valor === 'aprovado' || valor === 'recusado' ? valor : 'pendente';
}

/**
 * Called only for a value that was sent. So 'x' becomes 'pendente', whereas null stays undefined
 * in `meDtoToUser`.
 */
function statusDoOnboarding(valor: unknown): StatusDoOnboarding {
  return valor === 'concluido' || valor === 'pulado' || valor === 'dispensado' ? valor : 'pendente';
}

/**
 * The profile as GET /api/me tells it. Nothing counts but the exact values: a flag is `true` or
 * it is off, a key is in its table or it is gone. A profile without a usable id gets a blank
 * one, which the session refuses.
 */
export function meDtoToUser(reply: unknown, fallbackEmail?: string): User {
  // An empty reply fails here, before any field is read. Another reply that is no record goes on
  // as an empty one and ends with a blank id.
  if (reply == null) throw new TypeError('O perfil veio vazio.');
  const dto: Dto = ehRegistro(reply) ? reply : {};
  // `??` passes over null and undefined only: an empty object under the first name still wins over
  // a filled one under the second.
  const dadosObrigatorios = dto.dados_da_ficha ?? dto.dados_obrigatorios;

  // Holds what both outcomes below share. Fields that grant more, such as level and permissions,
  // are left out here so that the pending account never receives them.
  const user: User = {
    id: textoCru(dto.id) ?? '',
    nome: textoCru(dto.nome) ?? '',
    email: textoCru(dto.email) ?? fallbackEmail ?? '',
    foto: textoCru(dto.foto),
    roles: textosDaLista(dto.roles).filter((role) => ehChaveDe(ROLE_LABEL, role)),
    ministerios: textosDaLista(dto.ministerios),
    ativo: dto.ativo === true,
    ultimoAcesso: textoCru(dto.ultimo_acesso),
    pessoaId: textoCru(dto.pessoa_id),
    statusAprovacao: statusDeAprovacao(dto.status_aprovacao),
    dadosObrigatorios: ehRegistro(dadosObrigatorios) ? dadosObrigatorios : undefined,
    onboardingOpcional: dto.onboarding_opcional === true ? true : undefined,
    vinculo: daTabela(VINCULO_DA_CONTA_LABEL, dto.vinculo),
    onboardingStatus:
      dto.onboarding_status == null ? undefined : statusDoOnboarding(dto.onboarding_status),
    tema: tema(dto.tema),
    temaPadrao: tema(dto.tema_padrao),
  };

  // Until somebody approves the account it has a visitor's rights, whatever else was sent.
  if (dto.status_aprovacao === 'pendente') {
    // Tests the raw value, not `user.statusAprovacao`, which is 'pendente' for unknown statuses
    // too; with 'concluido' sent, the roles stay.
    return { ...user, roles: ['visitante'], ministerios: [] };
  }
  // Permissions that weren't sent stay undefined, while an unusable value gives an empty map:
  // callers can tell the two apart.
  return {
    ...user,
    nivelEclesiastico: daTabela(NIVEL_ECLESIASTICO_LABEL, dto.nivel_eclesiastico),
    permissoesMinisterios:
      dto.permissoes_ministerios == null
        ? undefined
        : permissoesPorMinisterio(dto.permissoes_ministerios),
    acessosDeModulo:
      dto.acessos_de_modulo == null ? undefined : acessosDeModulo(dto.acessos_de_modulo),
  };
}
