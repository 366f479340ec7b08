/*
 * Runs a real church on a free port and talks to it over HTTP, to check the tools other tests lean
 * on: faults set with `disturb`, the list of requests, the control over open streams, and the
 * serving of the app's files. Each test puts its church in the shared `igreja`, and the hook after
 * it stops that church, so no port or connection is carried into the next.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { startTestChurch } from '@/local-church/test-members';

let igreja: RunningChurch;
afterEach(() => igreja.stop());

test('an endpoint goes wrong until it is told otherwise', async () => {
  igreja = await startChurch();
  const pedir = () => fetch(`${igreja.url}/api/convite/convite-da-lia`);
  // Sets the fault, does the work and lifts the fault again. A failure is turned into its name
  // before `mend` runs, so an expected error can't leave the fault in place for the next step.
  const comFalha = async <T>(
    fault: Parameters<RunningChurch['disturb']>[1],
    work: () => Promise<T>,
  ) => {
    const mend = igreja.disturb('GET /api/convite/*', fault);
    const result = await work().catch((error: Error) => error.name);
    mend();
    return result;
  };

  const recusado = await comFalha({ kind: 'refused', status: 503, detail: 'Já voltamos.' }, pedir);
  // `fetch` doesn't reject on an error status, so the response itself comes back here and not the
  // name of an error.
  expect(recusado).toMatchObject({ status: 503 });
  // The next two faults show only when the body is read, which is why `ler` goes on to `json()`.
  const ler = async () => (await pedir()).json();
  expect(await comFalha({ kind: 'half' }, ler)).toBe('TypeError');
  expect(await comFalha({ kind: 'nonsense' }, ler)).toBe('SyntaxError');
  // A silent endpoint gives no answer to wait for, so the request brings its own limit of 50 ms.
  const comPressa = () =>
    fetch(`${igreja.url}/api/convite/convite-da-lia`, { signal: AbortSignal.timeout(50) });
  expect(await comFalha({ kind: 'silent' }, comPressa)).toBe('TimeoutError');

  expect(await ler()).toMatchObject({ email: 'lia@orvu.test' });
  // Four disturbed requests and the good one: a request is noted before the faults are looked up.
  expect(igreja.requests).toHaveLength(5);
});

test('a fault can pass by itself, and answer in its own words', async () => {
  igreja = await startChurch();
  const pedir = () => fetch(`${igreja.url}/api/convite/convite-da-lia`);
  igreja.disturb(
    'GET /api/convite/*',
    { kind: 'instead', status: 429, headers: { 'Retry-After': '7' } },
    { times: 1 },
  );
  // The newest fault is tried first, so the two resets come before the 429 set earlier. Each is
  // dropped once its `times` are used up, and the fourth request gets the real answer.
  igreja.disturb('GET /api/convite/*', { kind: 'reset' }, { times: 2 });
  for (const _ of [1, 2]) await expect(pedir()).rejects.toThrow('fetch failed');
  const cheia = await pedir();
  expect([cheia.status, cheia.headers.get('Retry-After')]).toEqual([429, '7']);
  expect((await pedir()).status).toBe(200);
});

test('open streams are counted, die in silence, end, and leave nothing behind', async () => {
  const comMembros = await startTestChurch();
  igreja = comMembros;
  const { client } = await comMembros.entrar('ana');
  const { streams, church } = igreja;
  // Opening and closing reach the server a little later than the client's call, so the test asks
  // again every 5 ms instead of counting on a fixed delay.
  const ate = async (aconteceu: () => boolean) => {
    while (!aconteceu()) await new Promise((resolve) => setTimeout(resolve, 5));
  };
  const abrir = () => {
    const ouvidos: string[] = [];
    const aberta = new AbortController();
    // Ends quietly when the stream is aborted or breaks; without the catch that would be an
    // unhandled rejection.
    const fim = client
      .assinarStream(
        '/api/ministerios/min-louvor/stream',
        (_nome, dados) => ouvidos.push(dados),
        aberta.signal,
      )
      .catch(() => {});
    return { ouvidos, fim, sair: () => aberta.abort() };
  };

  const muda = abrir();
  // The stream must be registered before `kill`, which silences only those already open.
  await ate(() => streams.open().length === 1);
  expect(streams.open()).toEqual([{ ministerioId: 'min-louvor', perfilId: 'conta-ana' }]);
  streams.kill();
  const viva = abrir();
  // Two, because the silenced stream still counts as open.
  await ate(() => streams.open().length === 2);
  church.publish('min-louvor', { tipo: 'oracao' });
  // Waiting for the living stream first gives the empty list of the silent one a meaning: the
  // message has been delivered by then.
  await ate(() => viva.ouvidos.length === 1);
  expect(muda.ouvidos).toEqual([]);

  muda.sair();
  await ate(() => streams.open().length === 1);
  streams.close();
  // Nobody called `sair` on this one, so `fim` settles only because the server ended the stream.
  await viva.fim;
  igreja.disturb('GET /api/ministerios/*/stream', { kind: 'half' }, { times: 1 });
  await abrir().fim;
  expect(streams.open()).toEqual([]);
});

test('every path outside the services is a file of the app or the app itself', async () => {
  const files = mkdtempSync(join(tmpdir(), 'app-'));
  for (const [name, text] of [
    ['index.html', 'o aplicativo'],
    ['_expo/static/js/web/entry-1f.js', 'código'],
  ] as const) {
    // The second name lies several folders deep, and they have to exist before the file is
    // written.
    mkdirSync(dirname(join(files, name)), { recursive: true });
    writeFileSync(join(files, name), text);
  }
  igreja = await startChurch({ files });
  const ler = async (path: string) => {
    const response = await fetch(igreja.url + path);
    const { status, headers } = response;
    return [status, await response.text(), headers.get('Cache-Control')];
  };

  const app = [200, 'o aplicativo', 'no-cache'];
  expect(await ler('/')).toEqual(app);
  // An unknown path gets the app, even with an encoded slash and a query, so that a link into the
  // app can be opened directly.
  expect(await ler('/ministerios/louvor%2Fjovens?escala=1')).toEqual(app);
  expect(await ler('/_expo/static/js/web/entry-1f.js')).toEqual([
    200,
    'código',
    'public, max-age=31536000, immutable',
  ]);
  // A missing script must not be answered with the page, or the browser would try to run HTML as
  // code.
  expect((await ler('/_expo/static/js/web/entry-0a.js'))[0]).toBe(404);
  // Paths under `/provedor/` are taken by the services before the files get a turn, so an unknown
  // one stays a 404.
  expect((await ler('/provedor/v1/nada'))[0]).toBe(404);
  rmSync(files, { recursive: true });
});
