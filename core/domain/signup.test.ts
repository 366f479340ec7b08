/*
 * Covers the sign-up form's checks, the cleaning of its data, the body built from the first
 * questions and the comparison of two profiles. Most cases are tables of an input and the expected
 * message or answer, with undefined meaning no problem. Today is given as a fixed day, so the
 * birth date cases do not age.
 */
import {
  hojeCivilUtc,
  mensagemDeValidacao,
  montarPedidoOnboarding,
  normalizarCadastro,
  perdeuAcesso,
  problemaDoCadastro,
  telefoneValido,
} from '@/core/domain/signup';
import { meDtoToUser, type User } from '@/core/domain/user';

const EMAIL_INVALIDO = 'Informe um e-mail válido.';
const emailCom = (tamanho: number) => `${'a'.repeat(tamanho - 5)}@b.co`;

// The limit of 254 counts the address as typed, before trimming: one blank before emailCom(254)
// makes 255 and is refused. The pattern sees the trimmed text, so short addresses may have blanks
// around them.
test.each([
  ['ana@exemplo.com', undefined],
  ['  ana@exemplo.com.br ', undefined],
  [emailCom(254), undefined],
  [emailCom(255), EMAIL_INVALIDO],
  [` ${emailCom(254)}`, EMAIL_INVALIDO],
  ['ana maria@exemplo.com', EMAIL_INVALIDO],
  ['ana@@exemplo.com', EMAIL_INVALIDO],
  ['ana@exemplo', EMAIL_INVALIDO],
  ['ana@exemplo.', EMAIL_INVALIDO],
  ['ana@.com', EMAIL_INVALIDO],
  ['', EMAIL_INVALIDO],
])('e-mail %s', (email, problema) => {
  expect(problemaDoCadastro({ nome: 'Ana', tipo: 'membro' }, email)).toBe(problema);
});

test('problemaDoCadastro tells the first problem', () => {
  const email = 'ana@exemplo.com';
  // Name and e-mail are both wrong here; the name is checked first, so its message wins.
  expect(problemaDoCadastro({ nome: '  ', tipo: 'membro' }, 'x')).toBe(
    'Informe seu nome completo.',
  );
  expect(problemaDoCadastro({ nome: 'a'.repeat(201), tipo: 'membro' }, email)).toBe(
    'Use até 200 caracteres no nome.',
  );
  const comTelefone = (telefone: string) =>
    problemaDoCadastro({ nome: 'Ana', telefone, tipo: 'membro' }, email);
  // Forty letters pass because this check measures only the length; the digits are counted by
  // telefoneValido.
  expect(comTelefone('x'.repeat(40))).toBeUndefined();
  expect(comTelefone('x'.repeat(41))).toBe('Use até 40 caracteres no telefone.');
});

test('normalizarCadastro leaves a blank phone out', () => {
  const corpo = normalizarCadastro({ nome: ' Ana ', telefone: '   ', tipo: 'visitante' });
  // JSON.stringify drops a key whose value is undefined, so this shows the body as it would be
  // sent, without `telefone`.
  expect(JSON.stringify(corpo)).toBe('{"nome":"Ana","tipo":"visitante"}');
});

// The bounds are 8 and 15 digits, with one plus sign allowed at the front. The last row has enough
// digits, but 8 of them and 33 blanks make 41 characters, one over the limit.
test.each([
  ['(11) 98888-7777', true],
  [' +55 (11) 98888-7777', true],
  ['1234567', false],
  ['12345678', true],
  ['1'.repeat(16), false],
  ['11+988887777', false],
  ['++11988887777', false],
  ['11 98888 7777 r. 2', false],
  [`12345678${' '.repeat(33)}`, false],
])('telefoneValido %s', (telefone, valido) => {
  expect(telefoneValido(telefone)).toBe(valido);
});

// A field that is null or left out counts as skipped, while an empty birth date is an invalid
// answer. For a member, the birth date is demanded before the sex. A birth date equal to today
// passes; the day after does not.
test.each([
  [{ membro: true }, 'Membro precisa informar a data de nascimento.'],
  [{ membro: true, data_nascimento: '1990-01-01' }, 'Membro precisa informar o sexo.'],
  [{ sexo: 'X' }, 'Escolha masculino ou feminino.'],
  [
    { nome_completo: 'a'.repeat(201) },
    'Informe um nome com até 200 caracteres ou pule a pergunta.',
  ],
  [{ data_nascimento: '2025-02-29' }, 'Informe uma data de nascimento válida ou pule a pergunta.'],
  [{ data_nascimento: '' }, 'Informe uma data de nascimento válida ou pule a pergunta.'],
  [{ data_nascimento: '2025-03-11' }, 'A data de nascimento não pode estar no futuro.'],
  [{ data_nascimento: '2025-03-10' }, undefined],
  [{ telefone: '123' }, 'Informe um telefone válido, com 8 a 15 dígitos, ou pule a pergunta.'],
  [
    { membro: false, nome_completo: null, data_nascimento: null, sexo: null, telefone: null },
    undefined,
  ],
])('mensagemDeValidacao %j', (pedido, mensagem) => {
  expect(mensagemDeValidacao(pedido, '2025-03-10')).toBe(mensagem);
});

test('the questions’ body, and the day it is checked against', () => {
  const respostas = {
    nomeCompleto: ' ',
    dataNascimento: ' 1990-01-01 ',
    telefone: ' 11988887777 ',
  };
  // A blank name and a missing sex both become null, and the date loses its blanks.
  const corpo = { nome_completo: null, data_nascimento: '1990-01-01', sexo: null };
  expect(montarPedidoOnboarding({ ...respostas, membro: true })).toEqual({
    ...corpo,
    membro: true,
    telefone: null,
  });
  // Only `membro: true` drops the phone; someone who skipped the question keeps it, trimmed.
  expect(montarPedidoOnboarding({ ...respostas, membro: null })).toEqual({
    ...corpo,
    membro: null,
    telefone: '11988887777',
  });
  // 23:30 at three hours behind UTC is 02:30 UTC on the next day, hence the 11th.
  expect(hojeCivilUtc(new Date('2025-03-10T23:30:00-03:00'))).toBe('2025-03-11');
});

describe('perdeuAcesso', () => {
  const dto = {
    id: 'u1',
    pessoa_id: 'p1',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles: ['membro'],
    ministerios: ['m'],
    permissoes_ministerios: { m: { ministerio_id: 'm', recursos: true } },
  };
  const antes = meDtoToUser(dto);

  // The rows change the same profile, so the difference is what decides. 'visitante' in place of
  // 'membro' is a loss despite the new role, and an entry that stays without `recursos` counts as
  // one too.
  test.each<[string, User | undefined, boolean]>([
    ['nothing changed', meDtoToUser(dto), false],
    [
      'a new role and a new flag',
      meDtoToUser({
        ...dto,
        roles: ['admin', 'membro'],
        permissoes_ministerios: { m: { ministerio_id: 'm', recursos: true, lidera: true } },
      }),
      false,
    ],
    ['nobody', undefined, true],
    ['another person record', meDtoToUser({ ...dto, pessoa_id: null }), true],
    ['deactivated', meDtoToUser({ ...dto, ativo: false }), true],
    ['refused', meDtoToUser({ ...dto, status_aprovacao: 'recusado' }), true],
    ['a role gone', meDtoToUser({ ...dto, roles: ['visitante'] }), true],
    ['a ministry gone', meDtoToUser({ ...dto, ministerios: [] }), true],
    [
      'a flag gone',
      meDtoToUser({ ...dto, permissoes_ministerios: { m: { ministerio_id: 'm' } } }),
      true,
    ],
    ['an entry gone', meDtoToUser({ ...dto, permissoes_ministerios: null }), true],
  ])('%s', (_caso, depois, perdeu) => {
    expect(perdeuAcesso(antes, depois)).toBe(perdeu);
  });

  test('there was nothing to lose', () => {
    // Without an earlier profile the answer is false, whatever the new one holds.
    expect(perdeuAcesso(undefined, antes)).toBe(false);
  });
});
