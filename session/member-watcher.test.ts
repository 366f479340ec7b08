/*
 * Runs the watcher against a simulated church, with a clock and a lifecycle moved by hand. A test
 * raises a table's number in `church.versions`, advances the clock, and compares the paths that
 * were asked for since the last look. `abrir` sets up the cache and the open screens, and `vigiar`
 * starts the watcher only when the test is ready for it. At the end the screens close before the
 * watcher stops.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createMobileApi } from '@/core/api/mobile-api';
import { churchAgendaOptions, ministryAgendaOptions } from '@/core/data/agenda';
import { createDataCache, refreshMemberQueries } from '@/core/data/data-cache';
import { familiaOptions } from '@/core/data/familia';
import { homeOptions } from '@/core/data/home-data';
import { memberKeys } from '@/core/data/member-keys';
import { ministryListOptions } from '@/core/data/ministries';
import { scope } from '@/core/data/test-scope';
import { lerAtualizacoes } from '@/core/data/version-watcher';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { watchMemberData } from '@/session/member-watcher';
import {
  createHandClock,
  createHandLifecycle,
  createTestChurch,
  settle,
} from '@/session/test-world';

const INICIO = '/api/meu-inicio';
const EVENTOS = '/api/eventos';
const DOS_MINISTERIOS = '/api/eventos-ministerio';
const FAMILIA = '/api/me/filhos';
const LISTA = '/api/ministerios';

/** A member who has everything on the screen, as the first versions of the session were. */
async function abrir() {
  const { clock, advance } = createHandClock();
  const { lifecycle, setActive } = createHandLifecycle();
  const church = createTestChurch();
  const answers = {
    [INICIO]: { escalas: [], filhos: [], aniversariantes: [], banners: [], avisos: [] },
  };
  for (const [path, body] of Object.entries(answers))
    church.answer(`GET ${path}`, () => ({ body }));
  church.answer(`GET ${FAMILIA}`, () => ({ body: { hoje: '2027-03-07', turmas: [], filhos: [] } }));
  for (const path of [EVENTOS, DOS_MINISTERIOS, LISTA]) {
    church.answer(`GET ${path}`, () => ({ body: [] }));
  }
  const cache = createDataCache();
  const { api } = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  // Awaited before any screen subscribes, so the versions have been answered once by the time the
  // first data are read.
  await watcherGroupOf(cache).ask(() => lerAtualizacoes(api));
  // Subscribed observers stand in for open screens: a query that nobody observes would not be
  // fetched again when it is invalidated.
  const telas = [
    new QueryObserver(cache, churchAgendaOptions(api, scope)),
    new QueryObserver(cache, ministryAgendaOptions(api, scope)),
    new QueryObserver(cache, homeOptions(api, scope)),
    new QueryObserver(cache, familiaOptions(api, scope)),
    new QueryObserver(cache, ministryListOptions(api, scope)),
  ].map((tela) => tela.subscribe(() => {}));
  await settle();
  // `splice(0)` empties the church's record, so each call tells only what was asked since the one
  // before. The version checks themselves are left out.
  const lidos = () =>
    church.requests
      .splice(0)
      .map(({ path }) => path)
      .filter((path) => path !== '/api/atualizacoes');
  // Throws away the opening reads of the five screens, which would otherwise show up in the first
  // comparison.
  lidos();
  return {
    cache,
    church,
    advance,
    lidos,
    usar: setActive,
    // A function, so that a test can still change versions, answers or the cache before the
    // watcher starts.
    vigiar: () => watchMemberData({ api, cache, scope }, lifecycle, clock),
    fechar: () => {
      for (const fechar of telas) fechar();
    },
  };
}

test('a change has what depends on it read again, and the end takes away what the identity read', async () => {
  const { cache, church, advance, lidos, vigiar, fechar } = await abrir();
  // This key lies outside the member's scope and must outlive the cleanup below.
  cache.setQueryData(['de outra pessoa'], 1);
  const parar = vigiar();
  // One change may reach several screens: 'eventos' has both the church's agenda and the home read
  // again, while 'musicas' concerns none of the open ones.
  for (const [table, expected] of [
    ['eventos', [EVENTOS, INICIO]],
    ['eventos_ministerio', [DOS_MINISTERIOS]],
    ['criancas', [INICIO, FAMILIA]],
    ['pessoa_ministerios', [DOS_MINISTERIOS, INICIO, LISTA]],
    ['musicas', []],
  ] as const) {
    // The number itself means nothing here; it only has to differ from the one seen before.
    church.versions[table] = 7;
    await advance(15_000);
    expect(lidos()).toEqual(expected);
  }

  fechar();
  parar();
  // The one entry left is the other person's; everything under the scope is gone.
  expect(cache.getQueryCache().getAll()).toHaveLength(1);
  await advance(60_000);
  expect(lidos()).toEqual([]);
});

test('each family’s check-in on Sunday morning is read only by who has children', async () => {
  const { church, advance, lidos, vigiar, fechar } = await abrir();
  const parar = vigiar();
  // A table without a number counts as 0, so its first change makes it 1.
  const mudar = async (table: string) => {
    church.versions[table] = (church.versions[table] ?? 0) + 1;
    await advance(15_000);
    return lidos();
  };
  // The home was read with an empty `filhos`, so a check-in concerns nobody on this screen.
  expect(await mudar('checkins')).toEqual([]);
  const vazio = { escalas: [], aniversariantes: [], banners: [], avisos: [] };
  const filhos = [{ crianca_id: 'theo', nome: 'Théo' }];
  church.answer(`GET ${INICIO}`, () => ({ body: { ...vazio, filhos } }));
  // The new answer counts only once the home has been read again, and this change brings that
  // about. `toContain` leaves room for other paths that the same table touches.
  expect(await mudar('crianca_responsaveis')).toContain(INICIO);
  expect(await mudar('checkins')).toEqual([INICIO]);
  fechar();
  parar();
});

test('what changed while the first checks were refused shows all the same', async () => {
  const { church, advance, lidos, vigiar, fechar } = await abrir();
  // The counter is compared before it drops: 2 and 1 are refused, and from 0 on the standard
  // answer comes.
  let recusas = 2;
  church.answer('GET /api/atualizacoes', (request) =>
    recusas-- > 0 ? { status: 503 } : church.standard(request),
  );
  // Changed after the screens were read and before the watcher starts, so only a check that
  // succeeds can reveal it.
  church.versions.eventos = 2;
  const parar = vigiar();
  await settle();
  expect(lidos()).toEqual([]);
  // Much longer than the 15 seconds of the other tests, to leave time for both refusals and the
  // check after them.
  await advance(90_000);
  expect(lidos()).toEqual([EVENTOS, INICIO]);
  fechar();
  parar();
});

test('what was read after one’s own write isn’t read again, but for what others change since', async () => {
  const { cache, church, advance, lidos, vigiar, fechar } = await abrir();
  const parar = vigiar();
  await settle();
  // Like a screen that saves something: the table's number goes up, and the home is read again at
  // once by the writer itself.
  const escrever = async () => {
    church.versions.escalas = (church.versions.escalas ?? 0) + 1;
    await refreshMemberQueries(cache, [memberKeys.home(scope)], () => true);
  };
  await escrever();
  await advance(20_000);
  // The single read is the writer's own; the check that then meets the raised number adds none.
  expect(lidos()).toEqual([INICIO]);
  await escrever();
  // Stands for somebody else's change after the writer's read. Hence two reads: the writer's, and
  // the one that the check asks for.
  church.versions.escalas = 9;
  await advance(20_000);
  expect(lidos()).toEqual([INICIO, INICIO]);
  fechar();
  parar();
});

test('a read that lost its line in the pocket is asked for again on the return', async () => {
  const { cache, church, advance, lidos, vigiar, fechar, usar } = await abrir();
  const parar = vigiar();
  await settle();
  let vezes = 0;
  // The first call never settles and the second gives 'veio', so data can only come from asking
  // again. The key starts with the scope because only reads under it are taken up on the return.
  const primeira = new QueryObserver(cache, {
    queryKey: [...memberKeys.scope(scope), 'primeira leitura'],
    queryFn: () => (vezes++ === 0 ? new Promise(() => {}) : 'veio'),
  });
  const fecharPrimeira = primeira.subscribe(() => {});
  church.answer(`GET ${INICIO}`, () => new Promise(() => {}));
  church.versions.escalas = 2;
  await advance(15_000);
  // The clock does not move between leaving and returning, so the absence is 0 ms and the hanging
  // read is left alone. The one home request was caused by the change of 'escalas'.
  await usar(false);
  await usar(true);
  expect(lidos()).toEqual([INICIO]);
  await usar(false);
  // Three hours, 10,800,000 ms, count as a real absence: both hanging reads are asked for again.
  await advance(3 * 3_600_000);
  await usar(true);
  expect([lidos(), primeira.getCurrentResult().data]).toEqual([[INICIO], 'veio']);
  fecharPrimeira();
  fechar();
  parar();
});
