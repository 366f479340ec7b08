/*
 * Checks the UUID's shape, and its lowest and highest digits by fixing the random source at 0 and
 * 0.999.
 */
import { novoIdCliente } from '@/core/domain/id-cliente';

test('the id of a message is a version 4 UUID', () => {
  const uuid = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;
  expect(novoIdCliente()).toMatch(uuid);
  expect(novoIdCliente(() => 0)).toBe('00000000-0000-4000-8000-000000000000');
  expect(novoIdCliente(() => 0.999)).toBe('ffffffff-ffff-4fff-bfff-ffffffffffff');
});
