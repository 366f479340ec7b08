/*
 * Checks that `postosDoMes` leaves past and cancelled services out of its sums.
 */
import { postosDoMes } from '@/features/schedules/equipe/postos-do-mes';

test('only the posts of services to come count', () => {
  const culto = { passou: false, cancelado: false };
  const foraDaConta = [
    { passou: true, cancelado: false, totalDePostos: 8, vagas: 8 },
    { passou: false, cancelado: true, totalDePostos: 8, vagas: 8 },
  ];
  const porVir = [
    { ...culto, totalDePostos: 7, vagas: 1 },
    { ...culto, totalDePostos: 6, vagas: 2 },
  ];
  // 7 + 6 posts make 13 and 1 + 2 vacancies make 3, so 10 are filled; the two groups of 8 add
  // nothing.
  expect(postosDoMes([...foraDaConta, ...porVir])).toEqual({
    total: 13,
    vagos: 3,
    preenchidos: 10,
  });
  expect(postosDoMes(foraDaConta)).toBeUndefined();
});
