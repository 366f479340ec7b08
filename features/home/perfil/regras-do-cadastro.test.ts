/*
 * Pins down the telephone mask, the form's validation and the written-out birth date, by tables of
 * inputs and by variations on one valid record. `certos` passes as it stands, so in a case that
 * changes one field a message can only come from that change. `hoje` is a fixed day, which keeps
 * the date cases independent of the clock.
 */
import { dataPorExtenso } from '@/core/domain/datas';
import { mascararCelular, validarMeuCadastro } from '@/features/home/perfil/regras-do-cadastro';

// The country code goes only when more than 11 digits are left: 55987654321 has 11 and keeps its
// 55, while +55 (011) 98765-4321 has 14, loses the 55 and then the 0.
test.each([
  ['', ''],
  ['1', '(1'],
  ['11', '(11'],
  ['119', '(11) 9'],
  ['119876', '(11) 9876'],
  ['1198765', '(11) 9876-5'],
  ['1133334444', '(11) 3333-4444'],
  ['11987654321', '(11) 98765-4321'],
  ['+55 (11) 98765-4321', '(11) 98765-4321'],
  // From the south, where the area code is 55.
  ['55987654321', '(55) 98765-4321'],
  ['119876543210', '(11) 98765-4321'],
  ['0', ''],
  ['011 98765-4321', '(11) 98765-4321'],
  ['(011) 3333-4444', '(11) 3333-4444'],
  ['+55 (011) 98765-4321', '(11) 98765-4321'],
  ['055 98765-4321', '(55) 98765-4321'],
])('%s is shown as "%s"', (digitado, mostrado) => {
  expect(mascararCelular(digitado)).toBe(mostrado);
});

/**
 * The birth date equals `hoje`, the last day that is accepted.
 */
const certos = {
  nome: 'Ana Souza',
  email: 'ana@exemplo.org',
  telefone: '(11) 3333-4444',
  dataNascimento: '2026-03-10',
  endereco: '',
};
const opcoes = { precisaDeNome: true, hoje: '2026-03-10' };

test('every wrong field gets its message at once; what is empty is right', () => {
  expect(validarMeuCadastro(certos, opcoes)).toEqual({});
  const vazios = { nome: '', email: ' ', telefone: '', dataNascimento: '', endereco: '' };
  expect(validarMeuCadastro(vazios, { ...opcoes, precisaDeNome: false })).toEqual({});
  // Near misses: 9 digits where 10 or 11 are needed, the day after `hoje`, 301 characters against
  // a limit of 300.
  const errados = {
    nome: 'ana@exemplo.org',
    email: 'ana@exemplo',
    telefone: '(11) 9876-543',
    dataNascimento: '2026-03-11',
    endereco: 'x'.repeat(301),
  };
  expect(Object.keys(validarMeuCadastro(errados, opcoes)).sort()).toEqual(
    Object.keys(errados).sort(),
  );
  // Eleven digits are the right count, but the first may not be 0.
  expect(validarMeuCadastro({ ...certos, telefone: '(01) 19876-5432' }, opcoes)).toHaveProperty(
    'telefone',
  );
  expect(validarMeuCadastro({ ...certos, dataNascimento: '1899-12-31' }, opcoes)).toHaveProperty(
    'dataNascimento',
  );
});

test('a number that the church already has may be written in any way', () => {
  // It has 13 digits, so only being identical to `telefoneGuardado` lets it through.
  const telefone = '+351 21 123 45 67 r. 8';
  expect(validarMeuCadastro({ ...certos, telefone }, opcoes)).toHaveProperty('telefone');
  const guardado = { ...opcoes, telefoneGuardado: telefone };
  expect(validarMeuCadastro({ ...certos, telefone }, guardado)).toEqual({});
});

test.each([
  ['1991-04-02', '2 de abril de 1991'],
  ['1991-13-02', ''],
  ['02/04/1991', ''],
])('the birth date %s reads "%s"', (dia, texto) => {
  expect(dataPorExtenso(dia)).toBe(texto);
});
