/*
 * Checks the pure functions that tell whom an absence covers, what state it is in and how it
 * reads, with a fixed day as today. Small builders make the records, and each case overrides only
 * the fields that it is about. The largest case puts one month through the summary, the names of a
 * day and the ordering, so that their different ways of counting people show side by side.
 */
import type {
  MesDeIndisponibilidades,
  RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  cobre,
  duracao,
  estadoDaIndisponibilidade,
  indisponiveisNoDia,
  ordenar,
  quando,
  resumoDasIndisponibilidades,
  textoDaOrigem,
} from '@/features/schedule-building/indisponibilidades/quem-nao-pode';

/** A Wednesday. */
const HOJE = '2025-03-12';

/**
 * `dados` is spread last and overrides any default. Two records of one person also share an id
 * here, as it is taken from `pessoaId`.
 */
const registro = (
  pessoaId: string,
  dados: Partial<RegistroDeIndisponibilidade>,
): RegistroDeIndisponibilidade => ({
  id: pessoaId,
  pessoaId,
  nome: pessoaId,
  tipo: 'periodo',
  motivo: 'Viagem',
  em: '2025-03-02T01:00:00Z',
  cultos: [],
  ...dados,
});

const periodo = (dataInicio?: string, dataFim?: string) => ({ dataInicio, dataFim });
/**
 * The start date is there to show that a weekly absence ignores it.
 */
const fixa = (diaSemana?: number) => ({ tipo: 'fixa' as const, diaSemana, dataInicio: HOJE });

test.each([
  [periodo('2025-03-12'), 'agora', '1 dia', '12 mar'],
  [periodo('2025-03-10', '2025-03-12'), 'agora', '3 dias', '10 mar → 12 mar'],
  [periodo('2025-03-11', '2025-03-11'), 'passou', '1 dia', '11 mar'],
  [periodo('2025-03-13'), 'logo', '1 dia', '13 mar'],
  [fixa(3), 'fixa', 'Toda semana', 'Toda quarta'],
])('%o is "%s"', (dados, estado, dura, texto) => {
  const r = registro('ana', dados);
  expect([estadoDaIndisponibilidade(r, HOJE), duracao(r), quando(r)]).toEqual([
    estado,
    dura,
    texto,
  ]);
});

test('days that it covers, whatever dates a weekly one has', () => {
  const dias = ['2025-03-05', '2025-03-11', '2025-03-12', '2025-03-13'];
  const cobertos = (dados: object) => dias.filter((dia) => cobre(registro('ana', dados), dia));
  // Both days are Wednesdays. 5 March counts although the record's start date is 12 March.
  expect(cobertos(fixa(3))).toEqual(['2025-03-05', '2025-03-12']);
  expect(cobertos(fixa())).toEqual([]);
  expect(cobertos(periodo())).toEqual([]);
  expect(cobertos(periodo('2025-03-11', '2025-03-12'))).toEqual(['2025-03-11', '2025-03-12']);
});

test('what leaders must still see to, and everybody who is away, also two of one name', () => {
  const culto = (data: string, dados: object = {}) => ({
    eventoId: data,
    nome: 'Culto',
    data,
    hora: '19:00',
    passou: false,
    cancelado: false,
    postosVagos: ['Vocal', 'Vocal'],
    ...dados,
  });
  // Only 12 March can be affected: the 5th has passed, the 19th is cancelled, and nobody's absence
  // covers Thursday the 20th.
  const mes: MesDeIndisponibilidades = {
    mes: '2025-03',
    equipe: ['joão', 'ana', 'bia'].map((pessoaId) => ({ pessoaId, nome: pessoaId })),
    cultos: [
      culto('2025-03-05', { passou: true }),
      culto('2025-03-12'),
      culto('2025-03-19', { cancelado: true }),
      culto('2025-03-20'),
    ],
    registros: [
      registro('joão', fixa(3)),
      registro('ana', periodo('2025-03-12')),
      registro('ana', periodo('2025-03-10', '2025-03-12')),
      registro('saiu da equipe', { ...periodo('2025-03-12'), nome: 'ana' }),
      registro('bia', periodo('2025-03-01', '2025-03-03')),
    ],
  };
  const { afetados, pessoas, vagos } = resumoDasIndisponibilidades(mes);
  // Ana has two records for that day and is listed once; the person who is not in `equipe` is left
  // out.
  expect(afetados.map(({ culto, quem }) => [culto.data, quem.map(({ nome }) => nome)])).toEqual([
    ['2025-03-12', ['ana', 'joão']],
  ]);
  // Four different ids have records, including Bia, whose days are over, and the one outside the
  // team. The two open places are those of 12 March alone.
  expect([pessoas, vagos]).toEqual([4, 2]);
  // The two "ana" are different people who share a name, not one person's two records.
  expect(indisponiveisNoDia(mes, '2025-03-12')).toEqual(['ana', 'ana', 'joão']);
  // Bia starts earliest and still comes last, because her days are over. The three that start on
  // the 12th go by name.
  expect(
    ordenar(mes.registros, HOJE).map(({ nome, dataInicio }) => `${nome} ${dataInicio}`),
  ).toEqual([
    'ana 2025-03-10',
    'ana 2025-03-12',
    'ana 2025-03-12',
    'joão 2025-03-12',
    'bia 2025-03-01',
  ]);
});

// The default `em` is 01:00 UTC on 2 March, which is still 1 March for the church.
test.each([
  [{ origem: 'app' }, 'Avisada pelo app por Ana em 01/03.'],
  [{ origem: 'painel', registradoPor: 'Davi Lima' }, 'Registrada por Davi Lima em 01/03.'],
  [{ origem: 'painel' }, 'Registrada por alguém da liderança em 01/03.'],
  [{}, 'Registrada em 01/03.'],
])('where it came from, with the church’s own day: %o', (dados, texto) => {
  expect(textoDaOrigem(registro('ana', { nome: 'Ana Souza', ...dados }))).toBe(texto);
});
