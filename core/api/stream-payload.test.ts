/*
 * Only a text that holds a JSON object comes through parsed; every other case gives null and
 * throws nothing.
 */
import { parseMinistryStreamPayload } from '@/core/api/stream-payload';

test.each([
  ['{"tipo":"escala"}', { tipo: 'escala' }],
  ['{}', {}],
  ['[1]', null],
  ['null', null],
  ['7', null],
  ['{"tipo":', null],
  ['', null],
  [undefined, null],
])('%s', (texto, payload) => {
  expect(parseMinistryStreamPayload(texto)).toEqual(payload);
});
