/*
 * Checks the rules behind the list of children and their form: search, subtitle, validation, the
 * way from record to form and back, phone numbers and kinship. Records are built from rows by the
 * same converters, and the day is fixed, so ages don't move with the clock.
 */
import {
  fichaDoFormulario,
  filtrarCriancas,
  formularioDaCrianca,
  rotuloDoParentesco,
  subtituloDaCrianca,
  telefoneParaDiscar,
  validarCrianca,
} from '@/features/kids/gestao/criancas/regras';
import { criancaDaLinha, turmaDaLinha } from '@/features/kids/gestao/registros';

/**
 * One day before the fifth birthday of the child below, who is therefore still 4.
 */
const HOJE = '2027-03-10';

/**
 * The name serves as the id too, and `resto` overrides single columns of the row.
 */
const crianca = (nome: string, resto = {}) =>
  criancaDaLinha({ id: nome, nome, data_nascimento: '2022-03-11', autoriza_imagem: 1, ...resto });
const maternal = turmaDaLinha({ id: 'm', nome: 'Maternal', faixa_min: 2, faixa_max: 4 });

test('children are found without accents and by nickname; the others by their filter', () => {
  const todas = [
    crianca('Íris'),
    crianca('Clara', { apelido: 'Irinha', turma_id: 'm' }),
    crianca('Irene', { ativo: false, revisao_pendente: 1 }),
  ];
  const achar = (filtro: object) => filtrarCriancas(todas, filtro).map(({ nome }) => nome);
  expect(achar({ busca: ' iri ' })).toEqual(['Íris', 'Clara']);
  // Irene stays out even with every situation allowed: "irene" doesn't contain "iri".
  expect(achar({ busca: 'ÍRI', situacao: 'todas' })).toEqual(['Íris', 'Clara']);
  // Irene is inactive and still found, since this filter looks only at the pending review.
  expect(achar({ situacao: 'revisao' })).toEqual(['Irene']);
  expect(achar({ situacao: 'inativas', busca: 'x' })).toEqual([]);
  expect(achar({ turmaId: 'm' })).toEqual(['Clara']);
});

test('a row says what to mind', () => {
  const outra = crianca('Théo', { alergias: 'ovo', autoriza_imagem: 0, revisao_pendente: 1 });
  expect(subtituloDaCrianca(outra, [maternal], HOJE)).toBe(
    '4 anos · Sem turma · Alergia · Sem imagem · Aguardando revisão',
  );
});

test('what a record must say, and that an old one may stay as it is', () => {
  // Without `editada` the form starts empty and the leave given to older records doesn't apply.
  const conferir = (mudancas: object, editada?: ReturnType<typeof crianca>) =>
    validarCrianca(
      { ...formularioDaCrianca(editada), ...mudancas },
      { hoje: HOJE, turmas: [maternal], crianca: editada },
    );
  expect(conferir({ autorizaTerceiros: true })).toEqual({
    nome: 'Informe o nome da criança.',
    dataNascimento: 'Informe a data de nascimento.',
    responsavelNome: 'Informe ao menos um responsável, com telefone.',
    pessoasAutorizadas: 'Diga quem mais pode buscar a criança.',
  });
  const semTelefone = crianca('Théo', { responsaveis: [{ nome: 'Ana', telefone: '' }] });
  // The phone is missing, but the contact is just as the record has it, so it passes.
  expect(conferir({}, semTelefone)).toEqual({});
  // Once the name differs the contact counts as changed, and the empty phone is an error.
  expect(conferir({ responsavelNome: 'Ana S.' }, semTelefone)).toHaveProperty('responsavelNome');
  expect(conferir({ dataNascimento: '2026-01-10', turmaId: 'm' }, semTelefone).turmaId).toBe(
    'Com 1 ano, a criança fica fora da turma Maternal (2–4 anos).',
  );
  // A birth date after today gives no age, and an unknown age fits every class, so only the date
  // is reported.
  expect(conferir({ dataNascimento: '2028-01-10', turmaId: 'm' }, semTelefone)).toEqual({
    dataNascimento: 'Confira a data de nascimento.',
  });
});

test('a contact that was changed leaves the others, and a form that says nothing new changes nothing', () => {
  const responsaveis = [
    { nome: 'Ana', telefone: '1' },
    { nome: 'Davi', telefone: '2' },
  ];
  // Names may stand there from before, though nobody else may fetch him.
  const theo = crianca('Théo', { responsaveis, pessoas_autorizadas: 'Tio Rui' });
  const form = formularioDaCrianca(theo);
  expect(fichaDoFormulario(form, theo)).toEqual(theo);
  // Only the first contact comes from the form; Davi is carried over from the record.
  expect(fichaDoFormulario({ ...form, responsavelTelefone: ' 3 ' }, theo).responsaveis).toEqual([
    { nome: 'Ana', telefone: '3' },
    { nome: 'Davi', telefone: '2' },
  ]);
});

// The first number wins, with its area code if it has one. "0800 123 4567" has no four or five
// digits followed by four, so all its digits are kept.
test.each([
  ['(11) 97777-0142', '11977770142'],
  ['+55 (11) 3555-0142', '+551135550142'],
  ['(11) 3555-0142 / (11) 97777-0142', '1135550142'],
  ['Vó: 11 97777-0142 ou 3555-0142', '11977770142'],
  ['11 97777-0142 11 3555-0142', '11977770142'],
  ['99777-0142 98888-0000', '997770142'],
  ['97777-0142 - 98888-0000', '977770142'],
  ['+55 11 97777-0142 +55 11 98888-0000', '+5511977770142'],
  ['11-97777-0142', '11977770142'],
  ['0800 123 4567', '08001234567'],
  ['não tem', ''],
])('of "%s" the phone dials %s', (escrito, numero) => {
  expect(telefoneParaDiscar(escrito)).toBe(numero);
});

test('kinship as people say it', () => {
  // An unknown kinship such as "madrinha" only gets a capital letter.
  expect(['Avo', ' mae ', 'madrinha', ''].map(rotuloDoParentesco)).toEqual([
    'Avó/Avô',
    'Mãe',
    'Madrinha',
    '',
  ]);
});
