/*
 * Tests the reads, the answer to a request and the invalidation against a scripted server that
 * records what it is asked. The query functions are called directly with a signal, so no cache
 * stands between a read and its reply. The last test fills a data cache by hand and looks only at
 * which entries get marked as invalidated.
 */
import { createDataCache } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import { memberKeys } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import {
  disponibilidadeOptions,
  invalidateAvailabilityRelatedQueries,
  responderDisponibilidade,
  servirJuntoOptions,
} from '@/features/schedules/disponibilidade/availability-data';
import { scheduleKeys } from '@/features/schedules/schedule-data';

const signal = new AbortController().signal;

test('a visitor serves with nobody, and nothing is asked', async () => {
  const { api, pedidos } = servidorDeTeste({});
  const visitante = { ...scope, access: 'visitor' } as const;
  expect(await servirJuntoOptions(api, visitante).queryFn({ signal })).toBe(null);
  expect(pedidos).toHaveLength(0);
});

test('availability requests: a reply that is no list is a failed read, not a broken screen', async () => {
  const pedido = { pedido_id: 'p', cultos: [] };
  // Each read shifts one reply off, so the order of the reads matters: a list, null that counts as
  // empty, an object, and a list whose item lacks its cultos. The last two both reject with status
  // 0.
  const respostas = [[pedido], null, { erro: 1 }, [{ pedido_id: 'p' }]];
  const { api, pedidos } = servidorDeTeste({
    'GET /api/minha-disponibilidade': () => respostas.shift(),
    'PUT /api/minha-disponibilidade/p': () => new Response(null, { status: 204 }),
  });
  const ler = () => disponibilidadeOptions(api, scope).queryFn({ signal });
  expect(await ler()).toMatchObject([{ pedidoId: 'p' }]);
  expect(await ler()).toEqual([]);
  for (const _ of [1, 2]) await expect(ler()).rejects.toMatchObject({ status: 0 });

  // A 204 carries no body, which gives undefined rather than a mapped request.
  expect(await responderDisponibilidade(api, 'p', ['e1'])).toBeUndefined();
  expect(pedidos.at(-1)?.body).toEqual({ pode: ['e1'] });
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
  // The first key is the same member's but doesn't match the schedule predicate; the second has
  // the right shape under another user.
  const frescas = [louvorKeys.repertorio(scope, 'l'), scheduleKeys.ministry(outro, 'l')];
  for (const chave of [...velhas, ...frescas]) cache.setQueryData(chave, []);
  await invalidateAvailabilityRelatedQueries(cache, scope, () => false);
  const estado = (chaves: readonly (readonly unknown[])[]) =>
    chaves.map((chave) => cache.getQueryState(chave)?.isInvalidated);
  // With isAlive false from the start, no entry may be marked.
  expect(estado(velhas)).not.toContain(true);
  await invalidateAvailabilityRelatedQueries(cache, scope, () => true);
  expect([estado(velhas), estado(frescas)]).toEqual([
    [true, true, true, true],
    [false, false],
  ]);
});
