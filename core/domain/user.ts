import { ehRegistro } from '@/core/domain/registro';

export const APP_NAME = 'Quelmar';
export const APP_DISPLAY_NAME = 'ORVU';
export const SHARED_VERSION = '0.0.1';

export const TIPO_DE_VINCULO_LABEL = { membro: 'Membro', visitante: 'Visitante' } as const;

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
export type NivelEclesiastico = keyof typeof NIVEL_ECLESIASTICO_LABEL;
export type VinculoDaConta = keyof typeof VINCULO_DA_CONTA_LABEL;
export type StatusDeAprovacao = 'aprovado' | 'recusado' | 'pendente';
export type StatusDoOnboarding = 'concluido' | 'pulado' | 'dispensado' | 'pendente';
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
  statusAprovacao: StatusDeAprovacao;
  /** As the server sent it; `missingRequiredData` reads it. */
  dadosObrigatorios?: Record<string, unknown>;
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

export const ehTemaDoApp = (valor: unknown): valor is TemaDoApp =>
  valor === 'claro' || valor === 'escuro';

const ehChaveDe = <T extends object>(tabela: T, valor: unknown): valor is keyof T & string =>
  typeof valor === 'string' && Object.hasOwn(tabela, valor);

const texto = (valor: unknown): string | undefined =>
  typeof valor === 'string' ? valor : undefined;

const textos = (valor: unknown): string[] =>
  Array.isArray(valor) ? valor.filter((item) => typeof item === 'string') : [];

export function permissoesDoMinisterioDtoToModel(
  dto: Record<string, unknown>,
): PermissoesDoMinisterio {
  const tipoVinculo = dto.tipo_vinculo;
  return {
    ministerioId: texto(dto.ministerio_id) ?? '',
    vinculado: dto.vinculado === true,
    ...(tipoVinculo === 'voluntario' || tipoVinculo === 'participante' ? { tipoVinculo } : {}),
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
    if (ehRegistro(dto) && dto.ministerio_id === id) {
      mapa[id] = permissoesDoMinisterioDtoToModel(dto);
    }
  }
  return mapa;
}

/** A list that is no list fails the whole profile: read as empty, it would lift a block. */
function listaDeModulos(valor: unknown): string[] {
  if (valor == null) return [];
  if (!Array.isArray(valor)) throw new TypeError('A lista de módulos do perfil não é uma lista.');
  return textos(valor);
}

function statusDeAprovacao(valor: unknown): StatusDeAprovacao {
  return valor === 'aprovado' || valor === 'recusado' ? valor : 'pendente';
}

function statusDoOnboarding(valor: unknown): StatusDoOnboarding {
  return valor === 'concluido' || valor === 'pulado' || valor === 'dispensado' ? valor : 'pendente';
}

/**
 * The profile as GET /api/me tells it. Nothing counts but the exact values: a flag is `true` or
 * it is off, a key is in its table or it is gone. A profile without a usable id gets a blank
 * one, which the session refuses.
 */
export function meDtoToUser(reply: unknown, fallbackEmail?: string): User {
  if (reply == null) throw new TypeError('O perfil veio vazio.');
  const dto = ehRegistro(reply) ? reply : {};

  const user: User = {
    id: texto(dto.id) ?? '',
    nome: texto(dto.nome) ?? '',
    email: texto(dto.email) ?? fallbackEmail ?? '',
    roles: textos(dto.roles).filter((role) => ehChaveDe(ROLE_LABEL, role)),
    ministerios: textos(dto.ministerios),
    ativo: dto.ativo === true,
    statusAprovacao: statusDeAprovacao(dto.status_aprovacao),
  };

  const foto = texto(dto.foto);
  if (foto !== undefined) user.foto = foto;
  const ultimoAcesso = texto(dto.ultimo_acesso);
  if (ultimoAcesso !== undefined) user.ultimoAcesso = ultimoAcesso;
  const pessoaId = texto(dto.pessoa_id);
  if (pessoaId !== undefined) user.pessoaId = pessoaId;

  const dadosObrigatorios = dto.dados_da_ficha ?? dto.dados_obrigatorios;
  if (ehRegistro(dadosObrigatorios)) user.dadosObrigatorios = dadosObrigatorios;
  if (dto.onboarding_opcional === true) user.onboardingOpcional = true;
  if (ehChaveDe(VINCULO_DA_CONTA_LABEL, dto.vinculo)) user.vinculo = dto.vinculo;
  if (dto.onboarding_status != null) {
    user.onboardingStatus = statusDoOnboarding(dto.onboarding_status);
  }
  if (ehTemaDoApp(dto.tema)) user.tema = dto.tema;
  if (ehTemaDoApp(dto.tema_padrao)) user.temaPadrao = dto.tema_padrao;

  // Until somebody approves the account it has a visitor's rights, whatever else was sent.
  if (dto.status_aprovacao === 'pendente') {
    return { ...user, roles: ['visitante'], ministerios: [] };
  }

  if (ehChaveDe(NIVEL_ECLESIASTICO_LABEL, dto.nivel_eclesiastico)) {
    user.nivelEclesiastico = dto.nivel_eclesiastico;
  }
  if (dto.permissoes_ministerios != null) {
    user.permissoesMinisterios = permissoesPorMinisterio(dto.permissoes_ministerios);
  }
  if (dto.acessos_de_modulo != null) {
    const acessos = ehRegistro(dto.acessos_de_modulo) ? dto.acessos_de_modulo : {};
    user.acessosDeModulo = {
      liberados: listaDeModulos(acessos.liberados),
      bloqueados: listaDeModulos(acessos.bloqueados),
    };
  }
  return user;
}
