/*
 * Checks the route to the schedule form for a service, with and without a month.
 */
import { rotaDaNovaEscala } from '@/features/schedules/rotas';

test('the form for a service takes its month only where it is known', () => {
  const rota = rotaDaNovaEscala('louvor', { tipo: 'culto', eventoId: 'e1' });
  // Strict on purpose: `toEqual` would also accept a `mes` key holding undefined.
  expect(rota).toStrictEqual({
    pathname: '/(member)/ministries/escala-form',
    params: { ministryId: 'louvor', tipo: 'culto', eventoId: 'e1' },
  });
  const comMes = rotaDaNovaEscala('louvor', { tipo: 'culto', eventoId: 'e1', mes: '2027-03' });
  expect(comMes.params).toEqual({ ...rota.params, mes: '2027-03' });
});
