/*
 * Checks how the rooms' rules read typed hours, refuse a wrong form, group rooms under services
 * and order the roll call. Services, rooms and attendance aren't built by hand: raw rows go
 * through cultoDoEvento, salaDaLinha and presencaDaLinha first, so a change in those readers can
 * fail a test here too. The day is a constant passed in, and the tests share no state that
 * changes, so they can run in any order.
 */
import { cultoDoEvento, presencaDaLinha, salaDaLinha } from '@/features/kids/gestao/registros';
import {
  agruparSalasPorCulto,
  cultosParaSala,
  normalizarHora,
  ordemDaChamada,
  quandoDoCulto,
  situacaoNaChamada,
  validarSala,
} from '@/features/kids/gestao/salas/regras';

const HOJE = '2027-03-10';

const culto = (id: string, data: string, hora_inicio: string, resto = {}) =>
  cultoDoEvento({ id, nome: id, data, hora_inicio, ...resto });
const sala = (id: string, evento_id: string | null, resto = {}) =>
  salaDaLinha({ id, evento_id, data: HOJE, hora_inicio: '08:00', hora_fim: '', ...resto });

// Both ways of splitting digits are covered. In "830" the hour takes as few digits as it can,
// leaving 8 and 30; "19" has no two digits left for minutes after the 1, so the hour grows to 19.
test.each([
  ['', ''],
  ['8h30', '08:30'],
  ['830', '08:30'],
  ['19', '19:00'],
  ['19h', '19:00'],
  ['7:5', '07:05'],
  ['24:00', null],
  ['8.30', null],
  ['12345', null],
])('"%s" is read as %s', (digitado, hora) => {
  expect(normalizarHora(digitado)).toBe(hora);
});

test('check-in can’t open after its service, wherever the room has moved from', () => {
  const manha = culto('manhã', HOJE, '09:00', { hora_fim: '11:00' });
  const semFim = culto('sem fim', HOJE, '09:00');
  const vigilia = culto('vigília', HOJE, '22:00', { hora_fim: '02:00' });
  const conferir = (onde: typeof manha, horaCheckin: string, atual?: ReturnType<typeof sala>) =>
    validarSala({ culto: onde, turmas: ['t'], capacidade: ' 12 ', horaCheckin }, atual).horaCheckin;
  // 08:30 lies before the end at 11:00. The capacity is typed with spaces around it on purpose,
  // and must not matter.
  expect(conferir(manha, '8h30')).toBeUndefined();
  expect(conferir(manha, '18:30')).toBe('O culto vai até 11:00: abra o check-in antes.');
  // The end itself is already too late: 11:00 is refused just like 18:30.
  expect(conferir(manha, '11h')).toBeDefined();
  expect(conferir(semFim, '18:30')).toBe('O culto começa às 09:00: abra o check-in antes.');
  // The room knows until when its own service goes, and that of another one doesn't matter.
  expect(conferir(semFim, '10:00', sala('s', 'sem fim', { hora_fim: '11:00' }))).toBeUndefined();
  expect(conferir(semFim, '10:00', sala('s', 'noite', { hora_fim: '21:00' }))).toBeDefined();
  // 02:00 is before 22:00, so the service runs past midnight and no hour is refused.
  expect(conferir(vigilia, '22:30')).toBeUndefined();
  expect(validarSala({ turmas: [], capacidade: '0', horaCheckin: '25:00' })).toEqual({
    culto: 'Escolha o culto.',
    turmas: 'Marque ao menos uma turma.',
    capacidade: 'Informe quantas crianças cabem.',
    horaCheckin: 'Use o formato 08:30.',
  });
});

test('rooms stand under their services; those of a service that is gone under their day', () => {
  const cultos = [
    culto('noite', HOJE, '19:00'),
    culto('manhã', HOJE, '09:00'),
    culto('cancelado', HOJE, '15:00', { cancelado: 1 }),
    culto('ontem', '2027-03-09', '19:00'),
    culto('antes', '2027-03-07', '19:00'),
  ];
  // Each room's own date is HOJE. "velha" and "mais velha" still belong to the history, because
  // the day of a known service wins over the room's.
  const salas = [
    sala('tarde', 'noite', { hora_inicio: '20:00' }),
    sala('cedo', 'noite', { hora_inicio: '19:00' }),
    sala('só', 'apagado'),
    sala('velha', 'ontem'),
    sala('mais velha', 'antes'),
  ];
  const agrupar = (periodo: 'hoje' | 'historico', comCultosVazios: boolean) =>
    agruparSalasPorCulto({ salas, cultos, hoje: HOJE, periodo, comCultosVazios }).map((grupo) => [
      grupo.chave,
      grupo.salas.map(({ id }) => id),
    ]);
  // "só" has no service in the list, so its own 08:00 places its group before the one of 09:00.
  expect(agrupar('hoje', true)).toEqual([
    [`dia:${HOJE}`, ['só']],
    ['manhã', []],
    ['noite', ['cedo', 'tarde']],
  ]);
  expect(agrupar('hoje', false)).toHaveLength(2);
  expect(agrupar('historico', true)).toEqual([
    ['ontem', ['velha']],
    ['antes', ['mais velha']],
  ]);
  // "ontem" is past but stays, being the room's current service; "antes" and the cancelled one
  // drop out.
  expect(cultosParaSala(cultos, HOJE, 'ontem').map(({ id }) => id)).toEqual([
    'ontem',
    'manhã',
    'noite',
  ]);
  expect(quandoDoCulto(culto('', '2027-05-02', '19:00'))).toBe('dom, 02/05 · 19:00');
});

test('the roll call begins with who is there, and says who brought or took whom', () => {
  const { criancas } = presencaDaLinha({
    criancas: [
      { nome: 'Alice' },
      { nome: 'Zeca', saida_em: '2027-03-10T22:00:00Z', saida_origem: 'equipe' },
      {
        nome: 'Théo',
        presente: true,
        origem: 'responsavel',
        responsavel_nome: 'Ana',
        registrado_em: '2027-03-10T12:05:00Z',
      },
      { nome: 'Íris', presente: true, origem: 'professor' },
    ],
  });
  // Times come in UTC and are told three hours earlier: 12:05 becomes 9h05. Íris has no time
  // recorded, so only who checked her in is said.
  expect(ordemDaChamada(criancas).map((uma) => [uma.nome, situacaoNaChamada(uma)])).toEqual([
    ['Íris', 'equipe'],
    ['Théo', 'Ana · 9h05'],
    ['Zeca', 'saiu às 19h · equipe'],
    ['Alice', 'pendente'],
  ]);
  // A row without its list of children must fail, not pass for an empty room.
  expect(() => presencaDaLinha({ presentes: 0 })).toThrow();
});
