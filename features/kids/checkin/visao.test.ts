/*
 * Checks the pure rules behind the tab: how the children are split, how an outcome is worded, and
 * when a banner lapses. The two builders at the top pass raw church data through the real
 * converters, so a change in those can break these tests too.
 */
import { checkinDeHojeFromDto, opcaoCheckinFromDto } from '@/core/data/checkin/kids-checkin';
import { aindaVale } from '@/features/kids/checkin/retorno';
import { describeKidsOutcome, partitionKidsView } from '@/features/kids/checkin/visao';

/**
 * The id doubles as the name, and `disponivel` follows `motivo` unless `resto` overrides it.
 */
const opcao = (id: string, motivo = 'Disponivel', resto = {}) =>
  opcaoCheckinFromDto({
    crianca_id: id,
    crianca_nome: id,
    motivo,
    disponivel: motivo === 'Disponivel',
    ...resto,
  });
/**
 * The id also serves as `checkin_id`, and a group code is given only while somebody is inside.
 */
const hoje = (naSala: string[], sairam: string[] = []) =>
  checkinDeHojeFromDto({
    criancas: naSala.map((id) => ({ crianca_id: id, nome: id, checkin_id: id })),
    codigo_grupo: naSala.length > 0 ? 'AB-12' : undefined,
    saidas: sairam.map((id) => ({ crianca_id: id, nome: id, checkin_id: id, saida_em: '' })),
  });

// Each row holds a title, the options, today's rooms, and then the expected `tudoFeito` and
// `faltam`.
test.each([
  ['all are inside', [opcao('ana', 'JaFezCheckin')], hoje(['ana']), true, []],
  [
    'one can still go in',
    [opcao('ana', 'JaFezCheckin'), opcao('bia')],
    hoje(['ana']),
    false,
    ['bia'],
  ],
  [
    'one has no class',
    [opcao('ana', 'JaFezCheckin'), opcao('bia', 'SemTurma')],
    hoje(['ana']),
    false,
    ['bia'],
  ],
  [
    'one has gone home',
    [opcao('ana', 'JaFezCheckin'), opcao('bia', 'JaSaiu')],
    hoje(['ana'], ['bia']),
    true,
    [],
  ],
  ['one has left and may come back', [opcao('bia')], hoje([], ['bia']), false, ['bia']],
  ['nobody came', [opcao('ana', 'SemSalaAberta')], hoje([]), false, ['ana']],
])('%s', (_quem, opcoes, agora, tudoFeito, faltam) => {
  const visao = partitionKidsView(opcoes, agora, '2027-03-07');
  expect(visao.tudoFeito).toBe(tudoFeito);
  expect(visao.faltam.map(({ criancaId }) => criancaId)).toEqual(faltam);
});

test('what a check-in came to names who was refused, and why', () => {
  const criado = {
    id: '1',
    criancaId: 'ana',
    criancaNome: 'Ana',
    codigo: 'x',
    salaId: '',
    evento: '',
  };
  // The options stay empty because a completed outcome takes its names from the refusals, not from
  // them.
  const dizer = (
    criados: (typeof criado)[],
    recusados: ReturnType<typeof opcao>[],
    jaFeito = false,
  ) =>
    describeKidsOutcome(
      {
        kind: 'completed',
        resultado: { criados, recusados, impressaoLigada: false },
        alreadyRegistered: jaFeito,
      },
      [],
    );
  expect(
    dizer([criado], [opcao('Bia', 'SemTurma', { mensagem: 'sem turma para a idade.' })]),
  ).toEqual({
    tone: 'warning',
    title: 'Check-in parcial feito. Mostre o código dos confirmados na sala.',
    details: ['Bia: sem turma para a idade.'],
  });
  expect(dizer([], [], true).details).toEqual(['Exibindo os códigos de hoje abaixo.']);
  expect(dizer([], [opcao('Bia', 'SemTurma')]).title).toBe('Nenhuma criança pôde entrar agora');
});

test('“Check-in feito” goes with its service', () => {
  // `sabido` is undefined, so whatever `hoje` is passed in counts as newer.
  const feito = {
    banner: { tone: 'success' as const, title: 'Check-in feito.', details: [] },
    entraram: ['ana'],
    podiam: new Set(['bia']),
    sabido: undefined,
  };
  const deManha = [opcao('ana', 'JaFezCheckin'), opcao('bia')];
  expect(aindaVale(feito, deManha, hoje(['ana']))).toBe(true);
  expect(aindaVale(feito, deManha, hoje([], ['ana']))).toBe(false);
  // ana can go in again but isn't in `podiam`, so a room has opened for her since.
  expect(aindaVale(feito, [opcao('ana'), opcao('bia')], hoje([]))).toBe(false);

  // The line has gone since: nothing newer is known than what stood there before the check-in.
  const antes = hoje([]);
  // `antes` must be the very same object as `sabido`: `aindaVale` compares by identity, and a
  // second `hoje([])` would read as ana having left.
  const semLinha = { ...feito, podiam: new Set(['ana', 'bia']), sabido: antes };
  expect(aindaVale(semLinha, [opcao('ana'), opcao('bia')], antes)).toBe(true);
});
