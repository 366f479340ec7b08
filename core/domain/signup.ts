import { civilDate, civilDay, type Instant } from '@/core/domain/church-time';
import type { TipoDeVinculo, User } from '@/core/domain/user';
import { NOME_DA_IGREJA } from '@/core/settings';

export type DadosDoCadastro = { nome: string; telefone?: string; tipo: TipoDeVinculo };

export type Sexo = 'M' | 'F';

/** The first questions' answers as the form holds them; `membro` is null when skipped. */
export type RespostasDoOnboarding = {
  membro: boolean | null;
  nomeCompleto?: string | null;
  dataNascimento?: string | null;
  sexo?: Sexo | null;
  telefone?: string | null;
};

/** The body of PUT /api/me/onboarding. */
export type PedidoOnboarding = {
  membro: boolean | null;
  nome_completo: string | null;
  data_nascimento: string | null;
  sexo: Sexo | null;
  telefone: string | null;
};

export type OnboardingRecord = { kind: 'skip' } | { kind: 'submit'; answers: PedidoOnboarding };

export const ONBOARDING_PERGUNTA_MEMBRO = `Você é membro da ${NOME_DA_IGREJA}?`;

/** The trimmed text; null when there is none. */
export const textoOpcional = (texto: string | null | undefined): string | null =>
  texto?.trim() || null;

const ehEmail = (email: string): boolean =>
  email.length <= 254 && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email.trim());

/** One person's address is written in many ways; compare and keep it in this one. */
export const normalizarEmail = (email: string): string => email.trim().toLowerCase();

type CampoErrado<C> = { campo: C; texto: string };

/** The first problem of a sign-up, and the field that has it. */
export function campoErradoDoCadastro(
  dados: DadosDoCadastro,
  email: string,
): CampoErrado<'nome' | 'email' | 'telefone'> | undefined {
  const nome = dados.nome.trim();
  if (!nome) return { campo: 'nome', texto: 'Informe seu nome completo.' };
  if (nome.length > 200) return { campo: 'nome', texto: 'Use até 200 caracteres no nome.' };
  if (!ehEmail(email)) return { campo: 'email', texto: 'Informe um e-mail válido.' };
  if ((dados.telefone?.length ?? 0) > 40) {
    return { campo: 'telefone', texto: 'Use até 40 caracteres no telefone.' };
  }
  return undefined;
}

export const problemaDoCadastro = (dados: DadosDoCadastro, email: string): string | undefined =>
  campoErradoDoCadastro(dados, email)?.texto;

/** The body of POST /api/cadastro. */
export function normalizarCadastro({ nome, telefone, tipo }: DadosDoCadastro): DadosDoCadastro {
  return {
    nome: nome.trim(),
    telefone: telefone?.trim() || undefined,
    tipo: tipo === 'visitante' ? 'visitante' : 'membro',
  };
}

export const precisaDeOnboarding = (
  onboardingStatus: string | undefined,
  statusAprovacao: string | undefined,
): boolean => statusAprovacao !== 'recusado' && onboardingStatus === 'pendente';

/** Birth dates are checked against the day in UTC, not the church's. */
export const hojeCivilUtc = (instante: Instant): string => civilDay(new Date(instante));

export function telefoneValido(telefone: string): boolean {
  const digitos = telefone.replace(/\D/g, '').length;
  return (
    telefone.length <= 40 && digitos >= 8 && digitos <= 15 && /^ *\+?[\d() .-]*$/.test(telefone)
  );
}

export const montarPedidoOnboarding = (respostas: RespostasDoOnboarding): PedidoOnboarding => ({
  membro: respostas.membro,
  nome_completo: textoOpcional(respostas.nomeCompleto),
  data_nascimento: textoOpcional(respostas.dataNascimento),
  sexo: respostas.sexo ?? null,
  // The church already has its members' phones.
  telefone: respostas.membro === true ? null : textoOpcional(respostas.telefone),
});

type PedidoConferido = Partial<Omit<PedidoOnboarding, 'sexo'>> & { sexo?: string | null };

/** The first problem of the answers, or of the few that are given, and the question that has it. */
export function respostaErrada(
  { membro, nome_completo: nome, data_nascimento: nascimento, sexo, telefone }: PedidoConferido,
  hoje: string,
): CampoErrado<'nome' | 'nascimento' | 'sexo' | 'telefone'> | undefined {
  if (membro === true && nascimento == null) {
    return { campo: 'nascimento', texto: 'Membro precisa informar a data de nascimento.' };
  }
  if (membro === true && sexo == null) {
    return { campo: 'sexo', texto: 'Membro precisa informar o sexo.' };
  }
  if (sexo != null && sexo !== 'M' && sexo !== 'F') {
    return { campo: 'sexo', texto: 'Escolha masculino ou feminino.' };
  }
  if (nome != null && (nome === '' || nome.length > 200)) {
    const texto = 'Informe um nome com até 200 caracteres ou pule a pergunta.';
    return { campo: 'nome', texto };
  }
  if (nascimento != null) {
    if (!civilDate(nascimento)) {
      const texto = 'Informe uma data de nascimento válida ou pule a pergunta.';
      return { campo: 'nascimento', texto };
    }
    if (nascimento > hoje) {
      return { campo: 'nascimento', texto: 'A data de nascimento não pode estar no futuro.' };
    }
  }
  if (telefone != null && !telefoneValido(telefone)) {
    const texto = 'Informe um telefone válido, com 8 a 15 dígitos, ou pule a pergunta.';
    return { campo: 'telefone', texto };
  }
  return undefined;
}

export const mensagemDeValidacao = (pedido: PedidoConferido, hoje: string): string | undefined =>
  respostaErrada(pedido, hoje)?.texto;

/** True when the new profile takes something away from the person; gains never count. */
export function perdeuAcesso(anterior?: User | null, novo?: User | null): boolean {
  if (!anterior) return false;
  if (!novo || novo.id !== anterior.id || novo.pessoaId !== anterior.pessoaId) return true;
  if (anterior.ativo && !novo.ativo) return true;
  if (anterior.statusAprovacao === 'aprovado' && novo.statusAprovacao !== 'aprovado') return true;
  if (anterior.roles.some((role) => !novo.roles.includes(role))) return true;
  if (anterior.ministerios.some((id) => !novo.ministerios.includes(id))) return true;
  return Object.entries(anterior.permissoesMinisterios ?? {}).some(([id, antes]) => {
    const agora = new Map<string, unknown>(Object.entries(novo.permissoesMinisterios?.[id] ?? {}));
    return Object.entries(antes).some(
      ([flag, valor]) => valor === true && agora.get(flag) !== true,
    );
  });
}
