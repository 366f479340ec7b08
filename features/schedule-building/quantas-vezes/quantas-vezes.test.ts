/*
 * Checks the counting, the order and the summary figures of `quantasVezes` on small invented
 * months. `culto` and `mes` fill in the fields that the counting does not use. A service's date is
 * also its id, so services in one month need different dates.
 */
import type { CultoDoMes, MesDeEscalas } from '@/core/data/schedule-months';
import { quantasVezes } from '@/features/schedule-building/quantas-vezes/quantas-vezes';

/** "ana:Vocal" is Ana, singing. */
const culto = (data: string, lugares: string[], cancelado = false): CultoDoMes => ({
  eventoId: data,
  nome: 'Culto',
  data,
  hora: '19:00',
  cancelado,
  passou: false,
  situacao: 'publicada',
  vagas: 0,
  totalDePostos: 0,
  postos: [],
  itens: lugares.map((lugar) => {
    const [pessoaId = '', funcao = ''] = lugar.split(':');
    return { pessoaId, funcao, precisaSubstituto: false, manual: false };
  }),
  impedimentos: {},
});

/**
 * The id doubles as the name, so it also settles the order between equal counts.
 */
const mes = (quem: string[], cultos: CultoDoMes[]): MesDeEscalas => ({
  mes: '2025-03',
  cultos,
  equipe: quem.map((pessoaId) => ({
    pessoaId,
    nome: pessoaId,
    funcoes: [],
    escalasNoMes: 0,
    servemJuntos: false,
    pediuServirJunto: false,
    conjugeNaEquipe: false,
  })),
});

test('who serves least comes first; two roles at one service are one time, a cancelled service none', () => {
  const { linhas, ...numeros } = quantasVezes(
    mes(
      ['caio', 'érica', 'ana', 'davi'],
      [
        culto('2025-03-02', ['ana:Vocal', 'ana:Teclado', 'caio:Som', 'saiu:Som']),
        culto('2025-03-09', ['ana:Vocal']),
        culto('2025-03-16', ['davi:Vocal'], true),
      ],
    ),
  );
  // Davi's only service is cancelled, so he ties with Érica at 0 and goes first by name. "saiu" is
  // not in the team and gets no row.
  expect(
    linhas.map(({ pessoa, cultos }) => [pessoa.nome, ...cultos.map(({ funcao }) => funcao)]),
  ).toEqual([['davi'], ['érica'], ['caio', 'Som'], ['ana', 'Vocal · Teclado', 'Vocal']]);
  // Ana 2, Caio 1 and two people with 0 make 3 / 4 = 0.75.
  expect(numeros).toEqual({ media: 0.75, minimo: 0, maximo: 2, semEscala: 2, escala: 2 });
});

// `escala` stays at 1 here, so it can still be divided by.
test('a team of nobody', () => {
  expect(quantasVezes(mes([], []))).toEqual({
    linhas: [],
    media: 0,
    minimo: 0,
    maximo: 0,
    semEscala: 0,
    escala: 1,
  });
});
