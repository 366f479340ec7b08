/*
 * Checks which reads catchUp starts again after the table versions have been looked at, and that
 * it leaves the rest alone. One cache and one rising version number serve all the tests: olhar
 * asks for the versions, tela mounts an observer whose reads wait until the test answers or fails
 * them, and catchUp then compares what was read with the answer heard last. The length of leituras
 * is the count of reads.
 */
import { QueryObserver } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import { catchUp } from '@/core/data/catch-up';
import { createDataCache, KEPT_FRESH, refreshMemberQuery } from '@/core/data/data-cache';
import { watcherGroupOf } from '@/core/data/watcher-group';

const chave = ['escalas'];
const cache = createDataCache();
const group = watcherGroupOf(cache);
let versao = 0;
let fechar = () => {};

/** The versions are looked at, with or without a change since the last time. */
const olhar = (mudou: boolean) => {
  // The number is never set back, so a change in one test is also new against those before it.
  versao += mudou ? 1 : 0;
  return group.ask(async () => ({ instancia: 'a', tabelas: { escalas: versao, musicas: 1 } }));
};
/**
 * setImmediate fires after the promise callbacks that are already queued, so an answer has reached
 * the cache before the next step looks.
 */
const assentar = () => new Promise((pronto) => setImmediate(pronto));

/** A screen whose reads the test answers in its own time. */
function tela() {
  const leituras: { responder: (texto: string) => void; falhar: (status: number) => void }[] = [];
  const observer = new QueryObserver<string>(cache, {
    ...KEPT_FRESH,
    retry: false,
    queryKey: chave,
    queryFn: () =>
      new Promise((responder, rejeitar) => {
        leituras.push({ responder, falhar: (status) => rejeitar(new ApiError(status, '')) });
      }),
    meta: { tabelas: ['escalas'] },
  });
  const situacoes: string[] = [];
  fechar = observer.subscribe(({ status }) => situacoes.push(status));
  return { leituras, situacoes, mostra: () => observer.getCurrentResult().data };
}

// A read must begin with versions already heard: without them, unchanged has nothing to compare
// and takes the read for old.
beforeEach(() => olhar(true));
afterEach(() => {
  fechar();
  cache.clear();
});

test.each([
  ['read before a change', [200], true, 1],
  ['as new as its tables', [200], false, 0],
  ['left old by a refresh that failed', [200, 503], false, 1],
  ['refused when it was read again', [200, 403], false, 0],
  ['refused before a change', [200, 403], true, 1],
  ['never read, for want of a reply', [0], false, 1],
  ['never read, being refused', [403], false, 0],
])('what is %s', async (_caso, respostas, mudou, releituras) => {
  const { leituras } = tela();
  for (const [i, status] of respostas.entries()) {
    // The first read comes from mounting the screen; a later status needs a refresh, whose failure
    // is expected here.
    if (i > 0) refreshMemberQuery(cache, chave, () => true).catch(() => {});
    await assentar();
    if (status === 200) leituras.at(-1)?.responder('dados');
    else leituras.at(-1)?.falhar(status);
    await assentar();
  }
  const antes = leituras.length;
  await olhar(mudou);
  // Two watchers hear the same answer.
  for (const _vigia of [1, 2]) catchUp(cache, chave);
  await assentar();
  // The new read fails, so the data may still be behind when the second watcher's turn comes. It
  // reads nothing more, because tries already holds this answer.
  leituras[antes]?.falhar(503);
  await assentar();
  expect(leituras.length - antes).toBe(releituras);
});

test('a first read is let through to the screen that waits for it, and followed by another one', async () => {
  const { leituras, mostra } = tela();
  await olhar(true);
  catchUp(cache, chave);
  await assentar();
  // The read under way began before the change, but with no data yet catchUp waits for it.
  expect(leituras).toHaveLength(1);
  leituras[0]?.responder('antes da mudança');
  await assentar();
  expect([mostra(), leituras.length]).toEqual(['antes da mudança', 2]);
  leituras[1]?.responder('depois');
  await assentar();
  await catchUp(cache, chave);
  expect([mostra(), leituras.length]).toEqual(['depois', 2]);
});

test('a screen goes on saying that a read failed until another one is answered', async () => {
  const { leituras, situacoes } = tela();
  leituras[0]?.falhar(503);
  await assentar();
  // Drops the states of the first load, where pending is in order.
  situacoes.length = 0;
  const tentar = async (fim: (leitura: (typeof leituras)[number] | undefined) => void) => {
    // Versions that stay the same still make a new answer, which allows one more try.
    await olhar(false);
    catchUp(cache, chave);
    await assentar();
    fim(leituras.at(-1));
    await assentar();
  };
  await tentar((leitura) => leitura?.falhar(503));
  await tentar((leitura) => leitura?.falhar(503));
  expect(situacoes).not.toContain('pending');
  await tentar((leitura) => leitura?.responder('dados'));
  // Answers a read that may have followed; if there was none, resolving the same promise twice
  // does nothing.
  leituras.at(-1)?.responder('dados');
  await assentar();
  expect(situacoes.at(-1)).toBe('success');
});
