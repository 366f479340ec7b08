/*
 * These tests check the figures, alerts and wordings of the metrics screens in two ways. Pure
 * functions get small tables whose rows sit on both sides of a threshold. Alerts and song figures
 * go through the real query functions against a test server, so the answer's snake_case fields are
 * mapped before anything is computed. Today is passed in as a fixed day, which keeps counts of
 * weeks the same whenever the tests run.
 */
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import {
  alertasDasMetricas,
  comSinal,
  type FuncaoDasMetricas,
  metricasOptions,
  periodoPorExtenso,
  porcento,
  situacaoDaFuncao,
  vezesPorPessoa,
} from '@/features/schedule-building/metricas/equipe';
import {
  alertasDoRepertorio,
  estreiasNoDia,
  pendenciasDoCadastro,
  repertorioDasMetricasOptions,
  ritmoDe,
  tempoDeLouvor,
  tonsMaisUsados,
} from '@/features/schedule-building/metricas/repertorio';
import { quandoFoiGerada } from '@/features/schedule-building/metricas/sugestoes';

/**
 * Runs an options factory's queryFn by hand for ministry "m" and three months. T is only asserted
 * by the cast, so a caller must name the type that its factory gives.
 */
const ler = async <T>(
  opcoes: (api: never, de: typeof scope, m: string, meses: number) => { queryFn: unknown },
  resposta: object,
): Promise<T> => {
  // Both paths give the same answer, so one helper serves either factory.
  const { api } = servidorDeTeste({
    'GET /api/ministerios/m/escalas/metricas?meses=3': () => resposta,
    'GET /api/ministerios/m/escalas/metricas/repertorio?meses=3': () => resposta,
  });
  const { queryFn } = opcoes(api as never, scope, 'm', 3);
  // queryFn takes a signal; this one is never aborted.
  return (queryFn as (c: { signal: AbortSignal }) => Promise<T>)({
    signal: new AbortController().signal,
  });
};

test.each([
  ['2027-03', '2027-03', 'Março de 2027'],
  ['2027-01', '2027-03', 'Janeiro a março de 2027'],
  ['2026-11', '2027-01', 'Novembro de 2026 a janeiro de 2027'],
])('from %s to %s reads "%s"', (de, ate, texto) => expect(periodoPorExtenso(de, ate)).toBe(texto));

test('changes carry their sign', () => {
  expect([3, 0, -3].map(comSinal)).toEqual(['+3', '0', '−3']);
});

// 23 of 40 are 57.5 and 1 of 8 is 12.5, which both round up.
test('an exact half goes up, and nothing of nothing has no share', () => {
  expect([porcento(23, 40), porcento(1, 8), porcento(3, 0)]).toEqual([58, 13, undefined]);
});

/**
 * 12 filled places among 3 people are 4 each, so a greatest load of 4 is even and the base reads
 * "coberta". Each case changes only what it is about.
 */
const funcao = (mais: Partial<FuncaoDasMetricas>): FuncaoDasMetricas => ({
  funcao: 'Baixo',
  pessoas: 3,
  postos: 12,
  vagas: 0,
  cultosComVaga: 0,
  maiorCarga: 4,
  ...mais,
});

// 2 of 10 services are exactly the share of 0.2, 2 of 11 fall below it, and a single service with
// a gap is too few even when it is the only one. A load of 8 is just twice the mean of 4, and only
// 9 is more.
test.each([
  ['sem-postos', { postos: 0, cultosComVaga: 9 }, 10],
  ['falta', { cultosComVaga: 2 }, 10],
  ['coberta', { cultosComVaga: 2 }, 11],
  ['coberta', { cultosComVaga: 1 }, 1],
  ['coberta', { maiorCarga: 8 }, 10],
  ['desigual', { maiorCarga: 9 }, 10],
  ['coberta', { maiorCarga: 12, pessoas: 1 }, 10],
])('a role is "%s" with %j in %d services', (situacao, mais, cultos) => {
  expect(situacaoDaFuncao(funcao(mais), cultos)).toBe(situacao);
});

test('how often each one does a role', () => {
  const vezes = [{ postos: 9, vagas: 3, pessoas: 4 }, { pessoas: 0 }].map(funcao);
  expect(vezes.map(vezesPorPessoa)).toEqual(['1,5', '—']);
});

// The mean is 11 / 4 = 2.75, shown as 2,8, and Ana's 9 exceed twice that. Bia last served 49 days
// before, which are 7 whole weeks. Caio never served, but joined only 18 days ago, so he isn't
// idle.
test('who does too much, who is idle and who stayed away; nobody did where nobody was counted', async () => {
  const pessoa = (nome: string, vezes: number, mais: object = {}) => ({
    pessoa_id: nome,
    nome,
    vezes,
    ultima_vez: '2027-03-07',
    ...mais,
  });
  const resposta = {
    cultos: 10,
    faltaram: 2,
    com_checkin: 5,
    funcoes: [{ funcao: 'Bateria', pessoas: 1, postos: 10, vagas: 3, cultos_com_vaga: 3 }],
    pessoas: [
      pessoa('Ana Reis', 9),
      pessoa('Bia', 1, { ultima_vez: '2027-01-20' }),
      pessoa('Caio', 0, { ultima_vez: null, desde: '2027-02-20' }),
      pessoa('Davi', 1),
    ],
  };
  const titulos = async (mais: object = {}) =>
    alertasDasMetricas(
      await ler(metricasOptions as never, { ...resposta, ...mais }),
      '2027-03-10',
    ).map(({ titulo, detalhe }) => `${titulo}: ${detalhe}`);
  expect(await titulos()).toEqual([
    'Bateria tem só 1 pessoa: Ficou vaga em 3 dos 10 cultos',
    'Ana serviu 9 vezes: Mais que o dobro da média (2,8)',
    'Bia não serve há mais de 6 semanas: A última vez foi há 7 semanas',
    '2 confirmaram e não vieram: Sem check-in nem presença marcada',
  ]);
  // Without any check-in the two absences are dropped, and null roles read as an empty list; Ana
  // and Bia remain.
  expect(await titulos({ com_checkin: 0, funcoes: null })).toHaveLength(2);
});

// 79.5 lies above the slow limit of 79, so it is already medium.
test.each([
  [79, 'lenta'],
  [79.5, 'media'],
  [119.9, 'media'],
  [120, 'rapida'],
  [0, 'sem-bpm'],
  [undefined, 'sem-bpm'],
])('%s BPM are "%s"', (bpm, ritmo) => expect(ritmoDe(bpm)).toBe(ritmo));

test('songs that repeat, that left, and that were new together; the worship’s length', async () => {
  const musica = (musica_id: string, mais: object = {}) => ({
    musica_id,
    titulo: musica_id.toUpperCase(),
    ...mais,
  });
  const culto = (dia: string, ids: string[], mais: object = {}) => ({
    escala_id: dia,
    dia,
    musicas: ids.map((id) => musica(id, mais)),
  });
  // The service without songs doesn't count, hence "3 dos 2": the 3 comes from the song's own
  // figure, the 2 from the services listed. 21 March shares just one song with 14 March, too few
  // for an alert.
  const dados = await ler<Awaited<Parameters<typeof alertasDoRepertorio>[0]>>(
    repertorioDasMetricasOptions as never,
    {
      meses: 3,
      fim: '2027-03',
      musicas: [
        musica('a', { vezes: 3 }),
        musica('b', { vezes: 2 }),
        musica('c', { vezes: 0, vezes_anterior: 2 }),
      ],
      por_culto: [
        culto('2027-02-28', ['a', 'b'], { duracao_segundos: 300 }),
        culto('2027-03-03', []),
        culto('2027-03-07', ['a', 'b'], { estreia: true, duracao_segundos: 240 }),
      ],
      proximas: [culto('2027-03-14', ['b', 'a']), culto('2027-03-21', ['a'])],
    },
  );
  expect(alertasDoRepertorio(dados).map(({ titulo }) => titulo)).toEqual([
    'A entrou em 3 dos 2 cultos',
    'O culto de 14 mar repete 2 músicas de 7 mar',
    'C saiu do repertório',
    '2 estreias no mesmo culto, em 7 mar',
  ]);
  // Two songs of 300 seconds make 10 minutes and two of 240 make 8.
  expect(tempoDeLouvor(dados)).toEqual({ media: 9, menor: 8, maior: 10 });
});

test('a song that a service has twice repeats once, and is new once', async () => {
  const musica = { musica_id: 'a', titulo: 'A', tom: 'G', estreia: true };
  const duasVezes = (dia: string) => ({ escala_id: dia, dia, musicas: [musica, musica] });
  const outra = { musica_id: 'b', titulo: 'B', tom: 'D' };
  const dados = await ler<Parameters<typeof alertasDoRepertorio>[0]>(
    repertorioDasMetricasOptions as never,
    {
      no_repertorio: 2,
      sem_duracao: 1,
      sem_bpm: 0,
      classificacao_unica: 'Adoração',
      por_culto: [{ ...duasVezes('2027-03-07'), musicas: [outra, musica, musica] }],
      proximas: [duasVezes('2027-03-14')],
    },
  );
  // The repeated song is one shared song and one new song, and both alerts need two. The keys
  // below still count it twice, once for each time it was sung.
  expect(alertasDoRepertorio(dados)).toEqual([]);
  expect(estreiasNoDia(dados, '2027-03-07')).toBe(1);
  expect(tonsMaisUsados(dados)).toEqual([
    { tom: 'G', vezes: 2 },
    { tom: 'D', vezes: 1 },
  ]);
  expect(pendenciasDoCadastro(dados).map(({ titulo }) => titulo)).toEqual([
    '1 música sem duração',
    'Todas como “Adoração”',
  ]);
});

// The expected hours are three behind UTC, so 03:30Z is half past midnight of the same day. What
// can't be read as a time gives an empty text.
test.each([
  ['2027-03-10T12:05:00Z', 'Hoje às 9h05'],
  ['2027-03-10T03:30:00Z', 'Hoje às 0h30'],
  ['2027-03-09T21:05:00-03:00', 'Ontem às 21h05'],
  ['2027-03-07T21:05:00-03:00', '7 de mar. às 21h05'],
  ['ontem', ''],
])('suggestions of %s read "%s"', (quando, texto) => {
  expect(quandoFoiGerada(quando, '2027-03-10')).toBe(texto);
});
