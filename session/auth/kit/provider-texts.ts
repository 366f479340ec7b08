import { ApiError } from '@/core/api/errors';
import { clerkErrorMessage } from '@/core/domain/provider-errors';
import { ehRegistro } from '@/core/domain/registro';

/** Ends every notice that announces a code sent by e-mail. */
export const AVISO_SPAM = 'Não chegou em alguns minutos? Confira a caixa de spam.';

/** Words a failure of the sign-in provider; `reserva` belongs to the step that failed. */
export function traduzirErroClerk(erro: unknown, reserva: string): string {
  // Without a connection nobody should look for a typo.
  if (erro instanceof ApiError) return erro.message;
  const umSo = ehRegistro(erro) && !('errors' in erro) && typeof erro.code === 'string';
  return clerkErrorMessage(umSo ? { errors: [erro] } : erro, reserva);
}
