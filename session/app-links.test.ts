import { externalEntry, internalDestination, inviteToken } from '@/session/app-links';

test.each([
  ['orvu://retorno', { destination: null }],
  ['orvu://retorno?destino=/app/agenda', { destination: '/app/agenda' }],
  ['orvu://cadastro?convite=abc&destino=%2Fapp', { destination: '/app' }],
  ['orvu://retorno?destino=/app&destino=/app/perfil', { destination: null }],
  ['orvu://cadastro?destino=/app/financeiro', { destination: null }],
  ['orvu://retorno?destino=constructor', { destination: null }],
  ['orvu://retorno/x', null],
  ['orvu://outro', null],
  ['orvu://retorno#x', null],
  ['orvu://ana@retorno', null],
  ['orvu://:senha@retorno', null],
  ['orvu://retorno:80', null],
  ['https://retorno', null],
  ['retorno', null],
])('%s', (link, entrada) => {
  expect(externalEntry(link)).toEqual(entrada);
});

test.each([['/app/'], ['/APP'], [['/app']], [undefined]])('no destination: %s', (valor) => {
  expect(internalDestination(valor)).toBeNull();
});

test.each([
  ['aZ_-9', true],
  ['a'.repeat(200), true],
  ['a'.repeat(201), false],
  ['', false],
  ['a.b', false],
  ['a\n', false],
  ['é', false],
  [['abc'], false],
])('inviteToken %s', (valor, aceito) => {
  expect(inviteToken(valor)).toBe(aceito ? valor : null);
});
