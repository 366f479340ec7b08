/*
 * Pins down the pure functions behind the service screens: running times, typed and shown
 * durations, dates, team states, open places, songs and reordering. The functions get plain values
 * and return plain values, so no screen is rendered and no server is asked. "Today" is passed in
 * as an argument, which keeps the date cases independent of the day on which they run.
 */
import { repertorioDoDto } from '@/core/data/repertoire';
import type { ItemDoCulto } from '@/core/data/schedule-months';
import { mover } from '@/core/domain/mover';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import {
  participantesDaEscala,
  resumoDaEquipe,
  vagasPorFuncao,
} from '@/features/services/culto/equipe';
import {
  duracaoDoMomento,
  duracaoEmMinutos,
  lerDuracao,
  periodoDoCulto,
  quandoFalta,
  segundosDaHora,
  sobrelinhaDoCulto,
} from '@/features/services/horario';
import { buscarNoRepertorio, resolverMusica } from '@/features/services/musicas-do-culto';
import { calcularRoteiro, roteiroDasMusicas } from '@/features/services/roteiro';

const momento = (duracaoSegundos?: number) => ({ id: 'm', titulo: 'M', duracaoSegundos });

test('moments follow each other by the second; those without a duration count five minutes', () => {
  // The sum keeps the seconds and only the shown hour drops them: 19:00:30 plus 285 s is 19:05:15,
  // plus the assumed 300 s is 19:10:15, plus 90.5 s is 19:11:45.5, shown as 19:11.
  const { momentos, ...resto } = calcularRoteiro(
    [momento(285), momento(0), momento(90.5)],
    '19:00:30',
  );
  expect(momentos.map(({ inicio, duracao, estimada }) => [inicio, duracao, estimada])).toEqual([
    ['19:00', 285, false],
    ['19:05', 300, true],
    ['19:10', 90.5, false],
  ]);
  expect(resto).toEqual({ inicio: '19:00', termino: '19:11', totalSegundos: 675.5 });
  // The end wraps past midnight: 45 minutes after 23:30 is 00:15.
  expect(calcularRoteiro([momento(45 * 60)], '23:30').termino).toBe('00:15');
  // Without moments there is a start but no end.
  expect(calcularRoteiro([], '19:00')).toMatchObject({ inicio: '19:00', termino: undefined });
  // 24:00 is not accepted as an hour, so start and end are missing while the total is still added
  // up.
  expect(calcularRoteiro([momento(60)], '24:00')).toMatchObject({
    momentos: [{ inicio: undefined }],
    termino: undefined,
    totalSegundos: 60,
  });
});

// Text after the hour is ignored, but the minutes need two digits below 60. 19:30 is 19 × 3600 +
// 30 × 60 = 70,200.
test.each([
  ['19:30 em ponto', 70_200],
  ['7:30', 27_000],
  ['19:3', undefined],
  ['19:60', undefined],
  [undefined, undefined],
])('the hour "%s" is second %s', (texto, segundos) => {
  expect(segundosDaHora(texto)).toBe(segundos);
});

// Rounds to the nearest minute before splitting off hours: 3570 s is 59.5 minutes, which becomes
// 60 and so "1h", not "60 min".
test.each([
  [0, '0 min'],
  [29, '0 min'],
  [30, '1 min'],
  [3570, '1h'],
  [3900, '1h05'],
])('%d seconds are %s', (segundos, texto) => {
  expect(duracaoEmMinutos(segundos)).toBe(texto);
});

test('a typed duration is read as it is written', () => {
  // The key 5 becomes the string "5", so it is typed text like the others. A bare number means
  // minutes; with a colon, 4:5 is 4 × 60 + 5 = 245 seconds.
  const lidas = { '': 'vazia', 5: 300, '05': 300, '4:5': 245, '0:30': 30, '999:59': 59_999 };
  for (const [texto, valor] of Object.entries(lidas))
    expect([texto, lerDuracao(texto)]).toEqual([texto, valor]);
  // Zero is refused rather than read as "no duration", which is what the empty text stands for. So
  // are 60 seconds, four-digit minutes and hours.
  for (const texto of ['0', '0:00', '4:60', '1000', '4,5', '4 min', '1:00:00']) {
    expect([texto, lerDuracao(texto)]).toEqual([texto, 'invalida']);
  }
  expect([undefined, 5, 270, 3600].map((s) => duracaoDoMomento(s))).toEqual([
    '0:00',
    '0:05',
    '4:30',
    '60:00',
  ]);
  // Minutes are never carried into hours, since "1:00:00" could not be read back; "60:00" can.
  expect(lerDuracao(duracaoDoMomento(3600))).toBe(3600);
});

test('a service says when it is', () => {
  expect(sobrelinhaDoCulto('2025-01-05', '19:00')).toBe('DOMINGO · 19:00 · 5 JAN');
  // A missing date or hour is left out together with its separator.
  expect([sobrelinhaDoCulto('', '19:00'), sobrelinhaDoCulto('')]).toEqual(['19:00', '']);
  const dias = [
    '2025-02-28',
    '2025-03-01',
    '2025-03-02',
    '2025-03-14',
    '2025-03-15',
    '2025-03-19',
    '2025-02-15',
    'x',
  ];
  // Up to 13 days are counted in days, from 14 on in weeks rounded to the nearest: 19 March is 18
  // days away, about 2.6 weeks, hence 3. An unreadable date gives an empty text.
  expect(dias.map((dia) => quandoFalta(dia, '2025-03-01'))).toEqual([
    'ontem',
    'hoje',
    'amanhã',
    'daqui a 13 dias',
    'daqui a 2 semanas',
    'daqui a 3 semanas',
    'há 2 semanas',
    '',
  ]);
  // Evening begins at 18:00 sharp, and an unknown hour counts as day.
  expect(['18:00', '17:59', '7:00', undefined].map(periodoDoCulto)).toEqual([
    'noite',
    'dia',
    'dia',
    'dia',
  ]);
});

test('who has several roles counts once, with what needs attention most', () => {
  const linha = (pessoa_id: string, funcao: string, resto: object = {}) =>
    mapLinhaDaEscalaDto({ escala_id: 'e', pessoa_id, pessoa_nome: pessoa_id, funcao, ...resto });
  const substituto = { precisa_substituto: true, motivo_substituto: 'Viagem' };
  // Zé's request outweighs his confirmed role, and Ana's open answer outweighs her confirmed one,
  // so nobody counts as confirmed. The reason comes from the line that asks for a substitute, not
  // from the old one. Bia is on another schedule and drops out.
  const equipe = participantesDaEscala(
    [
      linha('Zé', 'Vocal', { confirmada: true, motivo_substituto: 'Antigo' }),
      linha('Zé', 'Violão', substituto),
      linha('Ana', 'Vocal', { confirmada: true }),
      linha('Ana', ''),
      { ...linha('Bia', 'Vocal'), escalaId: 'outra' },
    ],
    'e',
  );
  expect(equipe).toMatchObject({
    membros: [
      { nome: 'Ana', estado: 'aguardando', funcoes: ['Vocal'] },
      { nome: 'Zé', estado: 'substituto', funcoes: ['Vocal', 'Violão'], motivo: 'Viagem' },
    ],
    funcoes: [
      { funcao: 'Vocal', pessoas: [{ estado: 'confirmada' }, { estado: 'confirmada' }] },
      { funcao: 'Violão', pessoas: [{ estado: 'substituto' }] },
      { funcao: 'Sem função', pessoas: [{ estado: 'aguardando' }] },
    ],
    confirmados: 0,
    total: 2,
  });
  expect(resumoDaEquipe(equipe)).toBe('1 pendente · 1 pediu substituto');
});

test('open places are counted by role, however it is typed', () => {
  const item = (funcao: string): ItemDoCulto => ({
    pessoaId: 'p',
    funcao,
    precisaSubstituto: false,
    manual: false,
  });
  const postos = [
    { funcao: 'Vocal', quantidade: 3 },
    { funcao: 'Som', quantidade: 1 },
  ];
  // Case and outer spaces don't matter, so "vocal " fills one of three places. Som has two people
  // for one place and is left out instead of going to −1.
  expect(vagasPorFuncao(postos, [item('vocal '), item('Som'), item('Som')])).toEqual([
    { funcao: 'Vocal', vagas: 2 },
  ]);
});

describe('the songs of a service', () => {
  const repertorio = repertorioDoDto({
    musicas: [
      {
        id: 's',
        titulo: 'Santo',
        versoes: [
          { id: '1', tom: 'D', duracao_segundos: 240 },
          { id: '2', nome: 'Acústica', tom: 'E', classificacoes: ['Adoração'] },
        ],
      },
      { id: 'b', titulo: 'Bênção' },
    ],
  });

  test('take their own key, or else that of the version', () => {
    const tom = (item: object) =>
      resolverMusica({ musicaId: 's', versaoId: '2', ...item }, repertorio).tom;
    // A version that can't be found falls back to version 1 and its D; a song that can't be found
    // has no key at all.
    expect([
      tom({}),
      tom({ tom: 'G' }),
      tom({ versaoId: 'apagada' }),
      tom({ musicaId: 'x' }),
    ]).toEqual(['E', 'G', 'D', undefined]);
  });

  test('become moments; those that have left the repertoire too', () => {
    const musicas = ['s', 'x'].map((musicaId) => ({ musicaId, versaoId: '1' }));
    // The position is part of the id and, for a song that is gone, of the title as well.
    expect(roteiroDasMusicas(musicas, (item) => resolverMusica(item, repertorio))).toEqual([
      { id: 'musica-1-s', titulo: 'Santo', duracaoSegundos: 240, musicaId: 's' },
      { id: 'musica-2-x', titulo: 'Música 2', musicaId: 'x' },
    ]);
  });

  // A blank search returns everything. Otherwise accents and case are ignored, and the words may
  // match in different places: "ador" in a classification, "acust" in a version's name.
  test.each([
    [' ', ['Bênção', 'Santo']],
    ['BENCAO', ['Bênção']],
    ['ador acust', ['Santo']],
  ])('are found by "%s", versions and classifications included', (busca, titulos) => {
    expect(buscarNoRepertorio(repertorio.musicas, busca).map(({ titulo }) => titulo)).toEqual(
      titulos,
    );
  });
});

// A step beyond either end leaves the order as it was.
test('moving goes as far as the list does', () => {
  expect([mover(['a', 'b', 'c'], 0, 1), mover(['a', 'b'], 0, -1), mover(['a', 'b'], 1, 1)]).toEqual(
    [
      ['b', 'a', 'c'],
      ['a', 'b'],
      ['a', 'b'],
    ],
  );
});
