/*
 * Checks the wording chosen for failures of different shapes: a lone error, a list of errors and
 * none at all.
 */
import { traduzirErroClerk } from '@/session/auth/kit/provider-texts';

// An errors key wins over a code beside it, even when its list is empty, which leads to the
// reserve text.
test.each([
  [{ code: 'form_code_incorrect' }, 'Código inválido. Verifique e tente novamente.'],
  [{ code: 'form_code_incorrect', errors: [] }, 'Não deu.'],
  [
    { errors: [{ code: 'form_password_incorrect' }], code: 'form_code_incorrect' },
    'Senha incorreta.',
  ],
  [Object.assign(new Error('x'), { code: 'too_many_requests' }), /^Muitas tentativas/],
  [null, 'Não deu.'],
])('%j reads as %s', (failure, text) => {
  expect(traduzirErroClerk(failure, 'Não deu.')).toMatch(text);
});
