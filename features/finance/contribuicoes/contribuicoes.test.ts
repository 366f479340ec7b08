/*
 * Tests how contributions are read, kept and put into words. The tests of reading go through
 * `membro`, which starts a church, signs one person in and reads with the real
 * `contributionsOptions`, so that keys and refusals act on a real cache. They stop their church at
 * the end. The others call pure functions and need no church.
 */
import { createDataCache } from '@/core/data/data-cache';
import {
  adjacentContributionYear,
  type ContributionsQuery,
  contributionsOptions,
  EMPTY_CONTRIBUTIONS,
  selectContributionSnapshot,
} from '@/features/finance/contribuicoes/dados';
import { situacaoDasMinhasParcelas } from '@/features/finance/contribuicoes/minhas-parcelas';
import type { Parcela } from '@/features/finance/registros';
import { startTestChurch } from '@/local-church/test-members';

const MINHAS = 'GET /api/ministerios/min-jovens/financeiro/minhas';

async function membro(quem: string) {
  // The church's clock stands in March 2027, hence the 2027 that is expected when no year is asked
  // for.
  const igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
  const { client: api, scope } = await igreja.entrar(quem);
  const cache = createDataCache();
  const pedido: ContributionsQuery = {
    api,
    cache,
    scope,
    ministryId: 'min-jovens',
    personId: `pessoa-${quem}`,
  };
  // `staleTime: 0` sends each call to the church even if the cache has an answer, and `retry:
  // false` lets a failure reach the test at once.
  const ler = (year?: string, diferente: Partial<ContributionsQuery> = {}) =>
    cache.fetchQuery({
      ...contributionsOptions({ ...pedido, year, ...diferente }),
      retry: false,
      staleTime: 0,
    });
  // Looks into the cache without asking. The key ends in the year, or in null without one, so
  // `lido()` and `lido('2027')` are two entries.
  const lido = (year?: string) =>
    cache.getQueryData(contributionsOptions({ ...pedido, year }).queryKey);
  return { igreja, scope, ler, lido };
}

test('who has nothing in one year has nothing in any: what was read of the others goes', async () => {
  const { igreja, ler, lido } = await membro('ana');
  expect(await ler()).toMatchObject({ temAlgo: true, mensalidade: { ano: '2027' } });
  await ler('2026');
  // A 403 isn't tried again: it becomes `EMPTY_CONTRIBUTIONS`, and its false `temAlgo` overwrites
  // the entries of the other years.
  igreja.disturb(MINHAS, { kind: 'refused', status: 403 });
  await ler('2028');
  expect([lido(), lido('2026'), lido('2028')]).toEqual(Array(3).fill(EMPTY_CONTRIBUTIONS));
  await igreja.stop();
});

test('an expired token is no lost access, and a failure keeps what was read', async () => {
  const { igreja, scope, ler, lido } = await membro('ana');
  // Only the first request is refused, so the second try inside the same read gets the data.
  igreja.disturb(MINHAS, { kind: 'refused', status: 401 }, { times: 1 });
  const lidas = await ler();
  expect(lidas.temAlgo).toBe(true);
  // 503 is not among the statuses of lost access, so the error is thrown on and the cache entry
  // keeps its data.
  const fim = igreja.disturb(MINHAS, { kind: 'refused', status: 503 });
  await expect(ler()).rejects.toThrow();
  expect(lido()).toEqual(lidas);
  fim();
  // Counted before the visitor's read, to show that it is answered without a request.
  const antes = igreja.requests.length;
  expect(await ler(undefined, { scope: { ...scope, access: 'visitor' } })).toBe(
    EMPTY_CONTRIBUTIONS,
  );
  expect(igreja.requests).toHaveLength(antes);
  await igreja.stop();
});

test('the years to go through', () => {
  expect(adjacentContributionYear('2027', 1)).toBe('2028');
  expect(adjacentContributionYear('0010', -1)).toBe('0009');
  // 1 - 1 = 0 and 9998 + 1 = 9999 fall outside 1 to 9998; '?' becomes NaN, which fails both
  // comparisons.
  expect(adjacentContributionYear('0001', -1)).toBeNull();
  expect(adjacentContributionYear('9998', 1)).toBeNull();
  expect(adjacentContributionYear('?', 1)).toBeNull();
});

test('the year before stays while the next one is read', () => {
  // Three objects with equal content: only `toBe` can tell which one came back.
  const [padrao, antes, nova] = [1, 2, 3].map(() => ({ ...EMPTY_CONTRIBUTIONS, temAlgo: true }));
  expect(selectContributionSnapshot(padrao, undefined, antes)).toBe(antes);
  expect(selectContributionSnapshot(padrao, nova, antes)).toBe(nova);
  expect(selectContributionSnapshot(padrao, undefined, undefined)).toBe(padrao);
  // A year that was read as empty hides everything, even what was kept.
  expect(selectContributionSnapshot(padrao, EMPTY_CONTRIBUTIONS, antes)).toBeUndefined();
  expect(selectContributionSnapshot(undefined, nova, antes)).toBeUndefined();
});

/**
 * The number is also the month, so it has to stay between 1 and 9.
 */
const parcela = (numero: number, pagoCentavos: number, situacao: Parcela['situacao']): Parcela => ({
  numero,
  mes: `2027-0${numero}`,
  valorCentavos: 8000,
  pagoCentavos,
  situacao,
});

// Late: 8000 - 3000 = 5000 for February and 8000 for March make 13000, as the current month counts
// too. Coming: April still lacks 8000 - 3000 = 5000.
test.each<[string, Parcela[], number, string]>([
  ['late', [parcela(2, 3000, 'parcial'), parcela(3, 0, 'aberta')], 13000, '2 vencidas (R$ 130,00)'],
  [
    'a coming one paid in part',
    [parcela(3, 8000, 'paga'), parcela(4, 3000, 'parcial')],
    0,
    'próxima: abr/2027, R$ 50,00',
  ],
])('the own instalments: %s', (_, parcelas, emAbertoCentavos, fim) => {
  const dita = situacaoDasMinhasParcelas(
    { faltaCentavos: 5000, emAbertoCentavos },
    parcelas,
    '2027-03',
  );
  expect(dita.split(' · ').at(-1)).toBe(fim);
});
