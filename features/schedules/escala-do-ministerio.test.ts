/*
 * Follows schedule lines from their raw form to what the screens show. `linha` maps raw fields,
 * `montarEscalasDoMinisterio` joins lines of one id into a schedule, and the tests then check
 * periods, groups, calendar marks and filters on the result. The later tests feed the same kind of
 * lines to the member's own list. Dates are fixed through `HOJE`, so the outcome doesn't hang on
 * the day of the run.
 */
import { minhasFuncoes } from '@/core/domain/minhas-funcoes';
import {
  contarFiltros,
  FILTROS_VAZIOS,
  type FiltrosDasEscalas,
  filtrarEscalas,
  opcoesDosFiltros,
} from '@/features/schedules/equipe/filtros-das-escalas';
import {
  agruparEscalasDoMinisterio,
  agruparPorMes,
  escalasDoPeriodo,
  estadoVisivelNaEscala,
  marcasDoMes,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import {
  filterMyScheduleByPeriod,
  getAvailabilityDayMark,
  getScheduleDayMark,
  selectMyScheduleLines,
} from '@/features/schedules/minha-escala/my-schedules';

/**
 * Fields in `mais` come last and win over the id and date.
 */
const linha = (escala_id: string, data: string, mais: object = {}) =>
  mapLinhaDaEscalaDto({ escala_id, data, ...mais });
const ids = (escalas: readonly { escalaId: string }[]) => escalas.map(({ escalaId }) => escalaId);

const ANA = { pessoa_id: 'ana', pessoa_nome: 'Ana' };
const DAVI = { pessoa_id: 'davi', pessoa_nome: 'Davi' };

test('lines become schedules: two roles are one person, a placeholder is nobody', () => {
  const escalas = montarEscalasDoMinisterio(
    [
      linha('vazia', '2025-01-12', { sem_participantes: true, observacoes: ' Ceia ' }),
      linha('culto', '2025-01-05', { ...ANA, hora: '9:00', funcao: 'Vocal', confirmada: true }),
      linha('culto', '2025-01-05', { ...DAVI, funcao: 'Som', pedir_confirmacao: false }),
      linha('culto', '2025-01-05', { ...ANA, funcao: ' Violão ' }),
      linha('sem data', 'domingo', ANA),
      linha('cedo', '2025-01-05', { ...DAVI, hora: '08:00' }),
    ],
    'ana',
  );
  // The order is by day and then by hour, 08:00 before 09:00, and the line dated "domingo" is
  // dropped because it names no day.
  expect(ids(escalas)).toEqual(['cedo', 'culto', 'vazia']);
  const [, culto, vazia] = escalas;
  // `total` counts lines, so Ana's two roles and Davi's one make 3, while `pessoas` holds two
  // people. One line that asks for no confirmation is enough to turn it off for the whole
  // schedule.
  expect(culto).toMatchObject({
    hora: '09:00',
    total: 3,
    confirmadas: 1,
    pedirConfirmacao: false,
    pessoas: [{ pessoaId: 'ana' }, { pessoaId: 'davi' }],
  });
  expect(minhasFuncoes(culto?.minhas ?? [])).toBe('Vocal e Violão');
  expect(vazia).toMatchObject({ total: 0, semParticipantes: true, observacoes: 'Ceia' });
});

// Each case lists the lines of one schedule, Ana's unless it names another person. Needing a
// substitute outweighs a confirmed role and even a schedule that asks for no answer; one
// unanswered role keeps the whole card waiting.
test.each([
  ['one role of two unanswered', [{ confirmada: true }, {}], {}, 'aguardando'],
  ['one role without me', [{ confirmada: true }, { precisa_substituto: true }], {}, 'substituto'],
  ['no confirmation asked', [{ confirmada: true, pedir_confirmacao: false }], {}, undefined],
  [
    'no confirmation asked, yet a substitute',
    [{ precisa_substituto: true, pedir_confirmacao: false }],
    {},
    'substituto',
  ],
  ['just tapped', [{}], { otimista: 'confirmada' as const }, 'confirmada'],
  ['not in it', [{ pessoa_id: 'davi' }], {}, undefined],
])('what my card says: %s', (_, linhas, { otimista }: { otimista?: 'confirmada' }, estado) => {
  const [escala] = montarEscalasDoMinisterio(
    linhas.map((mais) => linha('culto', '2025-01-05', { ...ANA, ...mais })),
    'ana',
  );
  expect(escala && estadoVisivelNaEscala(escala, otimista)).toBe(estado);
});

const HOJE = '2025-01-10';
const NO_TEMPO = [
  linha('anteontem', '2025-01-08', ANA),
  linha('ontem à noite', '2025-01-09', { ...ANA, hora: '20:00' }),
  linha('ontem cedo', '2025-01-09', { ...DAVI, hora: '07:00' }),
  // Half past one in London is still the evening of the 10th at the church.
  linha('hoje', '2025-01-11T01:30:00Z', { ...ANA, hora: '22:30' }),
  linha('fevereiro', '2025-02-02', { ...DAVI, so_do_ministerio: true }),
];

test('what is to come and what has been, by day and by month', () => {
  const escalas = montarEscalasDoMinisterio(NO_TEMPO, 'ana');
  // Today belongs to what is to come, whatever the hour.
  expect(ids(escalasDoPeriodo(escalas, 'proximas', HOJE))).toEqual(['hoje', 'fevereiro']);
  const anteriores = { pessoaId: 'ana', periodo: 'anteriores', hoje: HOJE } as const;
  const porDia = (soAsMinhas: boolean) =>
    agruparEscalasDoMinisterio(NO_TEMPO, { ...anteriores, soAsMinhas }).map((grupo) => [
      grupo.detalhe,
      ...ids(grupo.escalas),
    ]);
  // Past days run from the latest back, yet within a day the hours run forward: 07:00 before
  // 20:00.
  expect(porDia(false)).toEqual([
    ['jan · ontem', 'ontem cedo', 'ontem à noite'],
    ['jan · há 2 dias', 'anteontem'],
  ]);
  expect(porDia(true)[0]).toEqual(['jan · ontem', 'ontem à noite']);
  expect(agruparPorMes(escalas).map(({ titulo, escalas: as }) => [titulo, as.length])).toEqual([
    ['Janeiro de 2025', 4],
    ['Fevereiro de 2025', 1],
  ]);
  // The ministry's own schedule is counted apart from the cultos, and `minha` is false because the
  // line is Davi's.
  expect([...marcasDoMes(escalas, '2025-02')]).toEqual([
    ['2025-02-02', { cultos: 0, soDoMinisterio: 1, minha: false }],
  ]);
  // Both schedules of the 9th count, and Ana's being one of them is enough for `minha`.
  expect(marcasDoMes(escalas, '2025-01').get('2025-01-09')).toMatchObject({
    cultos: 2,
    minha: true,
  });
});

test('a service that the church has called off is nobody’s any more; the ministry’s own meeting at that hour stands', () => {
  const dia = { ...ANA, hora: '19:00' };
  const culto = { id: 'igreja:1', origem: 'igreja', titulo: 'Culto', hora: '19:00' } as const;
  // The third argument is the church's agenda, with a cancelled service at 19:00 on both days. It
  // empties the first schedule of any state for Ana; the second is `so_do_ministerio`, so the same
  // entry doesn't touch it.
  const escalas = montarEscalasDoMinisterio(
    [
      linha('culto', '2025-01-12', dia),
      linha('ensaio', '2025-01-19', { ...dia, so_do_ministerio: true }),
    ],
    'ana',
    ['2025-01-12', '2025-01-19'].map((data) => ({ ...culto, data, cancelado: true })),
  );
  expect(escalas.map((escala) => estadoVisivelNaEscala(escala))).toEqual([undefined, 'aguardando']);
  expect([...marcasDoMes(escalas, '2025-01').values()].map(({ minha }) => minha)).toEqual([
    false,
    true,
  ]);
});

/**
 * Person x has no name in 'a' and gets one, with a photo, in 'b'. In 'b' just one of two lines is
 * marked `so_do_ministerio`, yet the whole schedule counts as the ministry's own.
 */
const FILTRADAS = montarEscalasDoMinisterio(
  [
    linha('a', '2025-01-01', { pessoa_id: 'x', funcao: ' violão' }),
    linha('b', '2025-01-02', { pessoa_id: 'x', pessoa_nome: 'Álvaro', pessoa_foto: '/f' }),
    linha('b', '2025-01-02', { ...ANA, funcao: 'Violão', so_do_ministerio: true }),
    linha('c', '2025-01-03', { ...DAVI, funcao: 'Bateria' }),
  ],
  'ana',
);

test.each<[Partial<FiltrosDasEscalas>, string[]]>([
  [{}, ['a', 'b', 'c']],
  [{ soAsMinhas: true }, ['b']],
  [{ funcoes: ['VIOLÃO '] }, ['a', 'b']],
  [{ tipo: 'ministerio', pessoas: ['x'] }, ['b']],
  [{ tipo: 'cultos', pessoas: ['x', 'davi'] }, ['a', 'c']],
  [{ musicas: ['m'] }, ['c']],
])('the filter %j', (filtro, esperadas) => {
  const filtros = { ...FILTROS_VAZIOS, ...filtro };
  // Songs are known for 'c' alone; undefined for the others must keep them out of a song filter.
  const musicas = (id: string) => (id === 'c' ? ['m'] : undefined);
  expect(ids(filtrarEscalas(FILTRADAS, filtros, musicas))).toEqual(esperadas);
  // Each case sets just filters that differ from the empty ones, so its number of keys is the
  // count expected.
  expect(contarFiltros(filtros)).toBe(Object.keys(filtro).length);
});

test('what can be chosen: each person as the best known line tells, each role once', () => {
  const musica = { musicaId: 'm', titulo: 'Canção' };
  // Sorting follows the language, with "Álvaro" before "Ana", where plain character order would
  // put the accented letter last. "violão" comes from the first line that has it, trimmed.
  expect(opcoesDosFiltros(FILTRADAS, [musica, musica])).toEqual({
    pessoas: [
      { pessoaId: 'x', nome: 'Álvaro', foto: '/f' },
      { pessoaId: 'ana', nome: 'Ana' },
      { pessoaId: 'davi', nome: 'Davi' },
    ],
    funcoes: ['Bateria', 'violão'],
    musicas: [musica],
    temSoDoMinisterio: true,
  });
});

const LOUVOR = { id: 'l', nome: 'Louvor', cor: '#123456' };

test('my schedules from today on; two roles are one schedule', () => {
  const linhas = [
    ...NO_TEMPO,
    linha('b', '2025-01-20', { ...ANA, hora: 'à noite', funcao: 'Vocal', confirmada: true }),
    linha('a', '2025-01-20', { ...ANA, hora: '7:05', nome: 'Ceia', hora_checkin_inicio: '6:30' }),
    linha('b', '2025-01-20', { ...ANA, funcao: 'Teclado' }),
    linha('a2', '2025-01-20', { ...ANA, hora: '7:05', confirmada: true }),
  ];
  // Without a known person there are no schedules of theirs, rather than everybody's.
  expect(selectMyScheduleLines(linhas, undefined, HOJE, LOUVOR)).toEqual([]);
  const minhas = selectMyScheduleLines(linhas, 'ana', HOJE, LOUVOR);
  // An hour that can't be read, "à noite", stays as written, while "7:05" is padded to "07:05". A
  // schedule without a name gets the title "Escala".
  expect(minhas).toMatchObject([
    { escalaId: 'hoje', data: HOJE, titulo: 'Escala', ministerioNome: 'Louvor' },
    { escalaId: 'b', horaInicio: 'à noite', funcao: 'Vocal e Teclado' },
    { escalaId: 'a', horaInicio: '07:05', horaCheckinInicio: '06:30', titulo: 'Ceia' },
    { escalaId: 'a2', confirmada: true },
  ]);
  // Ana confirmed "Vocal" but not "Teclado", so the joined schedule isn't confirmed.
  expect(minhas[1]?.confirmada).toBeUndefined();

  // The seven days include today, so they run from the 10th to the 16th. The first schedule beyond
  // them, 'b' on the 20th, is given as `nextAfter`.
  const semana = filterMyScheduleByPeriod(minhas, '7dias', HOJE, '2025-01');
  expect([semana.ate, ids(semana.items), semana.nextAfter?.escalaId]).toEqual([
    '2025-01-16',
    ['hoje'],
    'b',
  ]);
});

test.each([
  ['confirmed', { confirmada: true }, 'serve', 'você serve'],
  ['unanswered', {}, 'pede', 'escala sem resposta'],
  ['looking for a substitute', { precisa_substituto: true }, 'indisponivel', 'indisponível'],
])('a day on which I am away and %s', (_, mais, estado, rotulo) => {
  const dia = '2025-01-20';
  const linhas = [linha('a', dia, { ...ANA, ...mais })];
  const minhas = selectMyScheduleLines(linhas, 'ana', HOJE, LOUVOR);
  const viagem = [{ id: 'i', tipo: 'periodo', motivo: 'viagem', dataInicio: dia } as const];
  // The two calendars weigh the same day differently: here a confirmed or unanswered schedule
  // comes before the journey, whereas the availability mark below puts the journey first.
  expect(getScheduleDayMark(dia, minhas, viagem, '#abc')).toMatchObject({ estado, rotulo });
  expect(getAvailabilityDayMark(dia, viagem, minhas)?.estado).toBe('indisponivel');
  // Without the journey the schedules of all ministries count.
  expect(getAvailabilityDayMark(dia, [], minhas)?.rotulo).toBe(
    estado === 'indisponivel' ? undefined : 'você serve em Louvor',
  );
});
