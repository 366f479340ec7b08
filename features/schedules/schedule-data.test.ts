/*
 * Runs the reading and the answering of schedules against a test server that records its requests.
 * Both tests look at the result and also at what was sent, since a refused read or answer must
 * stop before the network.
 */
import type { MemberScope } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import {
  ministryScheduleOptions,
  respondToMinistrySchedule,
} from '@/features/schedules/schedule-data';

const signal = new AbortController().signal;

test('with and without the schedules that have nobody; a visitor reads nothing', async () => {
  const { api, pedidos } = servidorDeTeste({
    'GET /api/ministerios/l%2F1/escalas': () => null,
    'GET /api/ministerios/l%2F1/escalas?incluir_vazias=true': () => [{ id: 'a' }, null],
  });
  const ler = async (access: MemberScope['access'], id: string, incluirVazias = false) =>
    (
      await ministryScheduleOptions(api, { ...scope, access }, id, { incluirVazias }).queryFn({
        signal,
      })
    ).length;
  // A null body counts as an empty list, and the slash in the id travels as %2F.
  expect(await ler('member', 'l/1')).toBe(0);
  // The null entry is dropped before mapping, so two entries give one line.
  expect(await ler('member', 'l/1', true)).toBe(1);
  expect(pedidos.map(({ cacheControl }) => cacheControl)).toEqual(['no-store', 'no-store']);
  await ler('visitor', 'l/1');
  await ler('member', '');
  // Still the two reads from above: a visitor and an empty ministry id get an empty list without a
  // request.
  expect(pedidos).toHaveLength(2);
});

test.each([
  ["somebody else's line", { line: 'davi', expectedPessoaId: 'ana' }, false],
  ['the line of another schedule', { line: 'ana', expectedPessoaId: 'ana', de: 'outra' }, false],
  ['a line of nobody', { line: '', expectedPessoaId: '' }, false],
  ['a member without a person', { expectedPessoaId: '' }, false],
  ["one's own line", { line: 'ana', expectedPessoaId: 'ana' }, true],
  ['neither line nor person', {}, true],
])(
  'an answer to %s',
  async (_, envio: { line?: string; expectedPessoaId?: string; de?: string }, vai) => {
    const { api, enviados } = servidorDeTeste({ 'PATCH /api/ministerios/l/escalas/e': () => null });
    const { line, expectedPessoaId, de = 'e' } = envio;
    // Not awaited here, so that each case can expect either success or refusal. Without a line
    // only an empty `expectedPessoaId` is refused; undefined passes, as in the last case.
    const resposta = respondToMinistrySchedule(api, {
      ministerioId: 'l',
      escalaId: 'e',
      resposta: { confirmada: true },
      expectedPessoaId,
      line:
        line === undefined ? undefined : mapLinhaDaEscalaDto({ escala_id: de, pessoa_id: line }),
    });
    if (vai) await resposta;
    else await expect(resposta).rejects.toThrow('Você só pode responder à sua própria escala.');
    expect(enviados()).toHaveLength(vai ? 1 : 0);
  },
);
