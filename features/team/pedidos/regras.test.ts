/*
 * Pins the church's day for a request's timestamp: without a zone it counts as UTC, and unreadable
 * text gives nothing.
 */
import { dataDoPedido } from '@/features/team/pedidos/regras';

test.each([
  ['2025-03-05T02:00:00', '04/03/2025'],
  ['2025-03-05T02:00:00Z', '04/03/2025'],
  ['2025-03-05T02:00:00-03:00', '05/03/2025'],
  ['2025-03-05', '05/03/2025'],
  ['ontem', ''],
  ['', ''],
])('a request of "%s" is of %s', (criadoEm, dia) => {
  expect(dataDoPedido(criadoEm)).toBe(dia);
});
