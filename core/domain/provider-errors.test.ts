/*
 * Checks which text clerkErrorMessage returns for each shape of failure, and how often it warns.
 */
import { clerkErrorMessage } from '@/core/domain/provider-errors';

/**
 * The English message stands on the error to show that it never reaches the result. Called without
 * codes, this gives an empty `errors` list.
 */
const comCodigos = (...codigos: unknown[]) =>
  Object.assign(new Error('Password is incorrect.'), { errors: codigos.map((code) => ({ code })) });

test.each([
  ['a known code', comCodigos('form_password_incorrect'), 'Senha incorreta.', 0],
  ['only the first code counts', comCodigos('nova_regra', 'session_exists'), 'Não entrou.', 1],
  ['an inherited name is no code', comCodigos('constructor'), 'Não entrou.', 1],
  ['a code that is no text', comCodigos(404), 'Não entrou.', 0],
  ['no codes', comCodigos(), 'Não entrou.', 0],
  ['no provider error', 'Network request failed', 'Não entrou.', 0],
  ['nothing', undefined, 'Não entrou.', 0],
])('%s', (_caso, erro, texto, avisos) => {
  // Replaced and restored in each row, so every count starts at zero.
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  expect(clerkErrorMessage(erro, 'Não entrou.')).toBe(texto);
  expect(warn).toHaveBeenCalledTimes(avisos);
  warn.mockRestore();
});
