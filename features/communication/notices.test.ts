/*
 * Feeds the notice query a mixed list and checks which notices stay and in what order. It calls
 * `queryFn` directly, so filter, sort and today's date are tested together without a cache.
 */
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { ministryNoticesOptions } from '@/features/communication/notices';

const AVISOS = 'GET /api/avisos?orderBy=criado_em&desc=true';

test('the notices of the open ministry that are on the air today, the newest first', async () => {
  // Today is thus 2025-03-10: `b` starts and ends on it and stays, `amanhã` starts a day later and
  // drops out.
  jest.useFakeTimers({ now: new Date('2025-03-10T12:00:00-03:00') });
  const aviso = (id: string, criado_em: string | null, mais: object = {}) => ({
    id,
    ministerio_id: 'l',
    criado_em,
    ...mais,
  });
  const { api } = servidorDeTeste({
    [AVISOS]: () => [
      aviso('sem data', null),
      // The same instant twice, in two zones.
      aviso('b', '2025-03-01T09:00:00-03:00', { inicio_em: '2025-03-10', fim_em: '2025-03-10' }),
      aviso('a', '2025-03-01T12:00:00Z'),
      aviso('novo', '2025-03-09T12:00:00Z'),
      aviso('amanhã', '2025-03-09T12:00:00Z', { inicio_em: '2025-03-11' }),
      aviso('foi', '2025-03-09T12:00:00Z', { fim_em: '2025-03-09' }),
      aviso('desligado', '2025-03-09T12:00:00Z', { ativo: false }),
      aviso('de outro', '2025-03-09T12:00:00Z', { ministerio_id: 'm' }),
      aviso(' ', '2025-03-09T12:00:00Z'),
    ],
  });
  const { queryFn } = ministryNoticesOptions(api, scope, 'l');
  const lidos = await queryFn({ signal: new AbortController().signal });
  // `a` and `b` tie at 12:00Z, so the text decides: `T12` is greater than `T09` and `a` comes
  // first.
  expect(lidos.map(({ id }) => id)).toEqual(['novo', 'a', 'b', 'sem data']);
});
