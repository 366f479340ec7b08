/*
 * Runs the cache's read, refresh and clear functions against a real query client and checks how
 * many reads start and which reply ends up on screen. Where a screen is needed, `tela` subscribes
 * an observer and hands each pending read to the test, which settles them in the order it wants to
 * provoke. The tests share one client and mostly one key, so each of them relies on the emptying
 * done after the one before.
 */
import { CancelledError, onlineManager, QueryObserver } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import {
  clearMemberScope,
  createDataCache,
  GOOD_FOR_A_MINUTE,
  KEPT_FRESH,
  type QueryOptions,
  readAfterWrite,
  readIfOld,
  readNow,
  readOnceMore,
  refreshMemberQuery,
} from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';

const chave = memberKeys.home(scope);
const sempre = () => true;

const cache = createDataCache();
afterEach(() => {
  cache.clear();
  onlineManager.setOnline(true);
});

/** A screen that shows one query, whose reads the test answers in its own time. */
function tela() {
  const leituras: { responder: (texto: string) => void; falhar: (erro?: Error) => void }[] = [];
  const options: QueryOptions<string> = {
    queryKey: chave,
    // Taking `signal` out of the context counts as using it, so react-query aborts the read when
    // it is cancelled or its last observer leaves.
    queryFn: ({ signal }) =>
      new Promise((responder, rejeitar) => {
        const falhar = (erro = new Error('sem rede')) => rejeitar(erro);
        signal.addEventListener('abort', () => falhar());
        leituras.push({ responder, falhar });
      }),
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  };
  const observer = new QueryObserver(cache, options);
  const situacoes: string[] = [];
  // Subscribing with an empty cache starts the first read, so `leituras[0]` exists as soon as
  // `tela` returns.
  const fechar = observer.subscribe(({ status }) => situacoes.push(status));
  return { leituras, options, fechar, situacoes, mostra: () => observer.getCurrentResult().data };
}

const assentar = () => new Promise((pronto) => setImmediate(pronto));

test('a refresh does not take the first read, still under way, for the new one', async () => {
  const { leituras, mostra } = tela();
  const refresh = refreshMemberQuery(cache, chave, sempre);
  await assentar();
  // The refresh has cancelled this read, so its promise is already rejected and the answer goes
  // nowhere. Without that cancel, invalidating a query that has no data yet would join this read
  // instead of starting `leituras[1]`.
  leituras[0]?.responder('antes da mudança');
  leituras[1]?.responder('depois da mudança');
  await refresh;
  expect(mostra()).toBe('depois da mudança');
});

test('a change that no version tells of is read behind the first read, and in place of a later one', async () => {
  const { leituras, mostra, fechar } = tela();
  const mostrados: unknown[] = [];
  // Not awaited: it ends only once the loop below has answered both the first read and the one
  // that follows it.
  readOnceMore(cache, chave);
  for (const texto of ['antes da mudança', 'depois']) {
    leituras.at(-1)?.responder(texto);
    await assentar();
    mostrados.push(mostra());
  }
  expect([leituras.length, ...mostrados]).toEqual([2, 'antes da mudança', 'depois']);

  cache.invalidateQueries({ queryKey: chave });
  // Data is there by now, so the read just started is cancelled and replaced: index 2 is dropped
  // and index 3 counts.
  readOnceMore(cache, memberKeys.scope(scope));
  leituras[2]?.responder('antes da outra');
  leituras[3]?.responder('depois da outra');
  await assentar();
  expect(mostra()).toBe('depois da outra');
  fechar();
});

test('a refresh fails while the screen is left with the old data', async () => {
  const { leituras, mostra, fechar } = tela();
  leituras[0]?.responder('velho');
  await assentar();

  const refresh = refreshMemberQuery(cache, chave, sempre);
  await assentar();
  leituras[1]?.falhar();
  await expect(refresh).rejects.toThrow('sem rede');
  expect([mostra(), cache.getQueryState(chave)?.isInvalidated]).toEqual(['velho', true]);

  // With the screen closed there is nobody to show old data to: the next one reads by itself.
  const outro = refreshMemberQuery(cache, chave, sempre);
  await assentar();
  // Closing aborts the read and leaves the query inactive, so the refresh resolves although the
  // query is still marked old.
  fechar();
  await outro;
  expect(cache.getQueryState(chave)?.isInvalidated).toBe(true);
});

test('who sends back what was read gets what the server holds, whoever cancels the read', async () => {
  const { leituras, options, fechar } = tela();
  leituras[0]?.responder('antes');
  await assentar();
  const agora = readNow(cache, options);
  await assentar();
  // The cancelled fetch resolves with the earlier data without setting `reply`, so `readNow` goes
  // round again and starts the read at index 2.
  await cache.cancelQueries({ queryKey: chave });
  cache.setQueryData(chave, 'antes, com a resposta de uma gravação');
  await assentar();
  leituras[2]?.responder('agora');
  await expect(agora).resolves.toBe('agora');
  expect(cache.getQueryData(chave)).toBe('agora');

  fechar();
  const depoisDeSair = readNow(cache, options);
  await assentar();
  cache.cancelQueries();
  // Runs before `readNow` resumes: it then finds neither a reply nor cached data, and throws
  // instead of starting a fifth read.
  clearMemberScope(cache, scope);
  await expect(depoisDeSair).rejects.toThrow(CancelledError);
  expect(leituras).toHaveLength(4);
});

test('what a write has looked at once it was done isn’t read again for it, unless it has changed since', async () => {
  const { leituras, options, mostra } = tela();
  const ler = async () => {
    const lido = readAfterWrite(cache, options);
    await assentar();
    leituras.at(-1)?.responder(`leitura ${leituras.length}`);
    await lido;
  };
  await ler();
  const quantas = leituras.length;
  // The first `ler` replaced the unanswered opening read, so `quantas` is 2. The reply count noted
  // by the write still matches, so nothing is read, and the note is used up.
  await readOnceMore(cache, chave);
  expect([leituras.length, mostra()]).toEqual([quantas, `leitura ${quantas}`]);

  // The next change is another one.
  readOnceMore(cache, chave);
  await ler();
  // Marks the data old without reading. The reply count stays the same, so the mark alone makes
  // the next call read: one replaced read, one by `ler` and this one give `quantas + 3`.
  await cache.invalidateQueries({ queryKey: chave, refetchType: 'none' });
  readOnceMore(cache, chave);
  await assentar();
  expect(leituras).toHaveLength(quantas + 3);
});

test('on a phone whose clock was set back, what is asked for now is read at once, and no list passes for new', async () => {
  const { leituras, options, fechar } = tela();
  // With a `staleTime` of 0 this data would count as fresh for another 1000 ms; negative infinity
  // makes it old whatever the clock says.
  cache.setQueryData(chave, 'antes', { updatedAt: Date.now() + 1000 });
  const agora = readNow(cache, options);
  // No timer: one would only run once the clock has caught up.
  for (let volta = 0; volta < 50; volta += 1) await null;
  expect(leituras).toHaveLength(2);
  leituras[1]?.responder('agora');
  await expect(agora).resolves.toBe('agora');

  const lista = { ...options, ...GOOD_FOR_A_MINUTE };
  for (const [adiantado, quantas] of [
    [0, 2],
    [3_600_000, 3],
  ] as const) {
    // Data stamped now is within its minute and the count stays at 2; data stamped an hour ahead
    // is read despite the 60,000 ms, which makes 3.
    cache.setQueryData(chave, 'antes', { updatedAt: Date.now() + adiantado });
    readIfOld(cache, lista);
    expect(leituras).toHaveLength(quantas);
  }
  fechar();
});

test('a read that fails leaves what is shown; one that is refused takes it away', async () => {
  const { leituras, mostra, fechar } = tela();
  leituras[0]?.responder('da equipe');
  await assentar();
  for (const [vez, status, fica] of [
    [1, 503, 'da equipe'],
    [2, 403, undefined],
  ] as const) {
    cache.invalidateQueries({ queryKey: chave });
    await assentar();
    leituras[vez]?.falhar(new ApiError(status, ''));
    await assentar();
    // After the 503 the last data stays; after the 403 the cache's `onError` sets it to undefined.
    expect(mostra()).toBe(fica);
  }
  fechar();
});

test('a session token that ran out on its way is renewed before anything goes out of sight', async () => {
  const ler = (status: number) => {
    const queryFn = jest.fn().mockResolvedValue('veio');
    queryFn.mockRejectedValueOnce(new ApiError(status, 'não'));
    // A key for each status keeps the three reads from joining. Only a 401 on the first failure is
    // retried, so the 403 and the 500 come back as errors.
    const lido = cache.fetchQuery({ ...KEPT_FRESH, queryKey: [status], queryFn, retryDelay: 0 });
    return lido.catch((erro: ApiError) => erro.status);
  };
  expect(await Promise.all([401, 403, 500].map(ler))).toEqual(['veio', 403, 500]);
});

test('a refresh that is no longer wanted stops where it is', async () => {
  cache.setQueryData(chave, 'dados');
  let perguntas = 0;
  // True on entry and false after the cancel, so it returns before invalidating: two questions, no
  // mark.
  await refreshMemberQuery(cache, chave, () => perguntas++ === 0);
  expect([perguntas, cache.getQueryState(chave)?.isInvalidated]).toEqual([2, false]);
});

test('a read without a connection fails instead of waiting for one', async () => {
  onlineManager.setOnline(false);
  // In the default network mode the read would pause before calling `queryFn`, and this promise
  // would stay pending.
  const leitura = cache.query({
    queryKey: chave,
    queryFn: () => Promise.reject(new Error('sem rede')),
  });
  await expect(leitura).rejects.toThrow('sem rede');
});

test('one identity goes whole and no other with it', () => {
  // Each differs from `scope` in a single field, so a key that left one of them out would lose
  // that identity's data too.
  const outras = [
    { ...scope, sessionId: 's2' },
    { ...scope, userId: 'u2' },
    { ...scope, access: 'visitor' as const },
  ];
  for (const dono of [scope, ...outras]) cache.setQueryData(memberKeys.churchEvents(dono), [1]);
  clearMemberScope(cache, scope);
  expect(cache.getQueryData(memberKeys.churchEvents(scope))).toBeUndefined();
  for (const dono of outras) expect(cache.getQueryData(memberKeys.churchEvents(dono))).toEqual([1]);
});
