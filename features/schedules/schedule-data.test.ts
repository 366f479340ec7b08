import { createDataCache } from '@/core/data/data-cache';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { louvorKeys } from '@/core/data/repertoire';
import { servidorDeTeste } from '@/core/data/test-server';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import { createOrderedMutationTracker } from '@/features/schedules/respostas/ordered-mutations';
import {
  disponibilidadeOptions,
  invalidateAvailabilityRelatedQueries,
  ministryScheduleOptions,
  responderDisponibilidade,
  respondToMinistrySchedule,
  scheduleKeys,
  servirJuntoOptions,
} from '@/features/schedules/schedule-data';

const scope: MemberScope = {
  baseUrl: 'https://igreja.example',
  sessionId: 's',
  userId: 'u',
  access: 'member',
};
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
  expect(await ler('member', 'l/1')).toBe(0);
  expect(await ler('member', 'l/1', true)).toBe(1);
  expect(pedidos.map(({ cacheControl }) => cacheControl)).toEqual(['no-store', 'no-store']);
  await ler('visitor', 'l/1');
  await ler('member', '');
  expect(await servirJuntoOptions(api, { ...scope, access: 'visitor' }).queryFn({ signal })).toBe(
    null,
  );
  expect(pedidos).toHaveLength(2);
});

test('availability requests: a reply that is no list is a failed read, not a broken screen', async () => {
  const pedido = { pedido_id: 'p', cultos: [] };
  const respostas = [[pedido], null, { erro: 1 }, [{ pedido_id: 'p' }]];
  const { api, pedidos } = servidorDeTeste({
    'GET /api/minha-disponibilidade': () => respostas.shift(),
    'PUT /api/minha-disponibilidade/p': () => new Response(null, { status: 204 }),
  });
  const ler = () => disponibilidadeOptions(api, scope).queryFn({ signal });
  expect(await ler()).toMatchObject([{ pedidoId: 'p' }]);
  expect(await ler()).toEqual([]);
  for (const _ of [1, 2]) await expect(ler()).rejects.toMatchObject({ status: 0 });

  expect(await responderDisponibilidade(api, 'p', ['e1'])).toBeUndefined();
  expect(pedidos.at(-1)?.body).toEqual({ pode: ['e1'] });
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
    const resposta = respondToMinistrySchedule(api, {
      ministryId: 'l',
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

test('only the latest write on a thing counts, and none from before the tracker was emptied', () => {
  const tracker = createOrderedMutationTracker();
  const [primeira, outra, segunda] = ['e1', 'e2', 'e1'].map(tracker.begin);
  const valem = () => [primeira, outra, segunda].map((escrita) => escrita?.isLatest());
  expect(valem()).toEqual([false, true, true]);
  tracker.invalidate();
  expect(tracker.begin('e1').seq).toBe(1);
  expect(valem()).toEqual([false, false, false]);
});

test('a changed unavailability makes the schedules of every ministry old, and nobody else’s', async () => {
  const cache = createDataCache();
  const outro = { ...scope, userId: 'outro' };
  const velhas = [
    scheduleKeys.ministry(scope, 'l'),
    scheduleKeys.ministryComVazias(scope, 'k'),
    louvorKeys.culto(scope, 'l', 'e'),
    memberKeys.home(scope),
  ];
  const frescas = [louvorKeys.repertorio(scope, 'l'), scheduleKeys.ministry(outro, 'l')];
  for (const chave of [...velhas, ...frescas]) cache.setQueryData(chave, []);
  await invalidateAvailabilityRelatedQueries(cache, scope, () => false);
  const estado = (chaves: readonly (readonly unknown[])[]) =>
    chaves.map((chave) => cache.getQueryState(chave)?.isInvalidated);
  expect(estado(velhas)).not.toContain(true);
  await invalidateAvailabilityRelatedQueries(cache, scope, () => true);
  expect([estado(velhas), estado(frescas)]).toEqual([
    [true, true, true, true],
    [false, false],
  ]);
});
