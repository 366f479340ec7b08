/*
 * Turns a sign-in failure of unknown shape into a Portuguese text. clerkErrorCode narrows the
 * value step by step until it has a text code or gives up with undefined; clerkErrorMessage then
 * looks that code up in TEXTOS and falls back to `reserva` when either step finds nothing.
 */
import { ehRegistro } from '@/core/domain/registro';

/**
 * A Map has no inherited keys to find: get('constructor') is undefined, where a plain object would
 * return a function instead of a text.
 */
const TEXTOS: ReadonlyMap<string, string> = new Map([
  ['form_identifier_not_found', 'E-mail não encontrado. Verifique e tente novamente.'],
  ['form_password_incorrect', 'Senha incorreta.'],
  [
    'form_password_pwned',
    'Esta senha apareceu em vazamentos de dados. Escolha uma senha diferente.',
  ],
  ['form_password_length_too_short', 'A senha é muito curta.'],
  [
    'form_password_not_strong_enough',
    'Esta senha é fraca demais. Misture letras, números e símbolos, ou use uma frase longa.',
  ],
  ['form_password_validation_failed', 'Esta senha não atende aos requisitos. Tente uma diferente.'],
  ['form_password_size_in_bytes_exceeded', 'A senha é longa demais.'],
  ['form_code_expired', 'O código expirou. Peça um novo.'],
  ['verification_not_sent', 'Este código já foi usado. Peça um novo código.'],
  ['form_code_not_sent', 'Este código já foi usado. Peça um novo código.'],
  ['client_state_invalid', 'A sessão de acesso expirou. Comece de novo.'],
  ['strategy_for_user_invalid_no_factors', 'Não há como redefinir a senha desta conta por aqui.'],
  ['form_param_format_invalid', 'Formato inválido. Verifique os dados informados.'],
  ['form_param_nil', 'Preencha todos os campos obrigatórios.'],
  ['form_code_incorrect', 'Código inválido. Verifique e tente novamente.'],
  ['verification_failed', 'Não foi possível verificar o código. Tente novamente.'],
  ['verification_expired', 'O código expirou. Solicite um novo.'],
  ['too_many_requests', 'Muitas tentativas. Aguarde um momento e tente novamente.'],
  ['session_exists', 'Você já está autenticado.'],
  ['identifier_already_signed_in', 'Você já está autenticado.'],
  ['strategy_for_user_invalid', 'Este método de acesso não está disponível para esta conta.'],
  [
    'form_identifier_exists',
    'Já existe uma conta com este e-mail. Use “Entrar” ou redefina a senha.',
  ],
]);

/** The sign-in provider's code for a failure: that of the first error it lists. */
export function clerkErrorCode(erro: unknown): string | undefined {
  if (!ehRegistro(erro) || !Array.isArray(erro.errors)) return undefined;
  // An empty list leaves `primeiro` undefined, which ehRegistro rejects on the next line. Later
  // errors are ignored, even when only they have a translation.
  const [primeiro]: unknown[] = erro.errors;
  // A numeric code such as 404 counts as no code.
  return ehRegistro(primeiro) && typeof primeiro.code === 'string' ? primeiro.code : undefined;
}

/** The provider's own texts are English and never shown. */
export function clerkErrorMessage(
  erro: unknown,
  reserva = 'Algo deu errado. Tente novamente.',
): string {
  const codigo = clerkErrorCode(erro);
  // Without a code, as in a network failure, there is nothing to translate, so no warning is due.
  if (codigo === undefined) return reserva;
  const texto = TEXTOS.get(codigo);
  // Makes a gap in TEXTOS noticeable: 'nova_regra' is logged by name while the user reads
  // `reserva`.
  if (texto === undefined) console.warn(`[clerk] código de erro sem tradução: ${codigo}`);
  return texto ?? reserva;
}
