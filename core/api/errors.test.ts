/*
 * Pins down how the body and status of a refusal become the text a member sees: first which fields
 * of a body count, then how the fixed text of a status fills in when the body gives none.
 */
import { errorOfReply, extractProblemDetails } from '@/core/api/errors';

test.each([
  ['both texts trimmed', { detail: ' a ', title: ' b ' }, { detail: 'a', title: 'b' }],
  ['a title never alone', { title: 'b' }, {}],
  ['blank entries skipped', { detail: ' ', errors: { nome: ['', 'falta'] } }, { detail: 'falta' }],
  ['one level only', { errors: { a: [['x']], b: 'falta' } }, { detail: 'falta' }],
  ['errors as a list', { errors: [1, ' falta '] }, { detail: 'falta' }],
  ['errors as a text', { errors: 'falta' }, {}],
  ['the older shape', { erro: ' falta ' }, { detail: 'falta' }],
  ['no record at all', 'falta', {}],
])('problem details: %s', (_case, body, expected) => {
  expect(extractProblemDetails(body)).toEqual(expected);
});

test('a refusal shows what the server says, else the text of its status', () => {
  const explained = errorOfReply(409, { detail: 'Já existe.', title: 'Conflito' });
  expect(explained).toMatchObject({ message: 'Já existe.', titulo: 'Conflito', status: 409 });
  // 503 is not in the table but lies above the limit of 500; 418 is below it and gets the general
  // text.
  expect(errorOfReply(503).message).toBe('Erro no servidor. Tente novamente mais tarde.');
  expect(errorOfReply(418).message).toBe('Ocorreu um erro inesperado. Tente novamente.');
});
