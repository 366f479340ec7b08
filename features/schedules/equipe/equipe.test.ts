/*
 * Checks the route parameters for a new schedule and the count of a month's posts, both with plain
 * objects and no rendering.
 */
import { postosDoMes } from '@/features/schedules/equipe/postos-do-mes';
import { rotaDaNovaEscala } from '@/features/schedules/rotas';

test('the form for a service takes its month only where it is known', () => {
  const rota = rotaDaNovaEscala('louvor', { tipo: 'culto', eventoId: 'e1' });
  // `toStrictEqual` also fails on a key that holds undefined, so `mes` has to be absent when it
  // isn't known.
  expect(rota).toStrictEqual({
    pathname: '/(member)/ministries/escala-form',
    params: { ministryId: 'louvor', tipo: 'culto', eventoId: 'e1' },
  });
  const comMes = rotaDaNovaEscala('louvor', { tipo: 'culto', eventoId: 'e1', mes: '2027-03' });
  expect(comMes.params).toEqual({ ...rota.params, mes: '2027-03' });
});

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
  expect(postosDoMes([...foraDaConta, ...porVir])).toEqual({
    total: 13,
    vagos: 3,
    preenchidos: 10,
  });
  // Past and cancelled services leave a total of 0, which gives undefined rather than a row of
  // zeros.
  expect(postosDoMes(foraDaConta)).toBeUndefined();
});
