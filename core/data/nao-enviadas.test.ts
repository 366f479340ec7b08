/*
 * Takes the store of unsent messages through several starts of the app over one fake phone
 * storage, to see what passes from one start to the next. The storage is a map outside the
 * modules, so it keeps its entries while they are loaded anew. The steps build on each other: each
 * start finds what the one before it has left.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { scope } from '@/core/data/test-scope';

const guardado = new Map<string, string>();
Object.assign(globalThis, {
  localStorage: {
    getItem: (chave: string) => guardado.get(chave) ?? null,
    setItem: (chave: string, valor: string) => guardado.set(chave, valor),
    removeItem: (chave: string) => guardado.delete(chave),
  },
});

const lugar = { scope, ministryId: 'louvor', canal: 'geral' };
const escrita = {
  canal: 'geral',
  autorUserId: scope.userId,
  texto: 'Cheguei',
  criadaEm: '2027-03-10T10:00:00Z',
  idCliente: 'x',
  depoisDe: '2027-03-10T09:00:00Z',
};

/** The app, started anew. */
function abrirApp() {
  // Empties Jest's module registry, so that the `require` below runs the module again with nothing
  // in memory. Without it each start would get the same instance, and the storage would go
  // untested.
  jest.resetModules();
  const app: typeof import('@/core/data/nao-enviadas') = require('@/core/data/nao-enviadas');
  app.assinarNaoEnviadas(() => {});
  return { ...app, estados: () => app.naoEnviadasEm(lugar).map(({ estado }) => estado) };
}

test('what wasn’t sent is still there when the phone has ended the app, until it arrives or the member signs out', async () => {
  const antes = abrirApp();
  antes.guardarNaoEnviada(lugar, antes.naoEnviada(escrita, 'enviando'));
  await pausa(5);

  const depois = abrirApp();
  // Written before the phone's storage has answered.
  depois.guardarNaoEnviada(lugar, depois.naoEnviada({ ...escrita, idCliente: 'y' }, 'enviando'));
  await pausa(5);
  // The first was still being sent when its app ended, so this start shows it as failed. The
  // second was added in this start and is still on its way.
  expect(depois.estados()).toEqual(['falhou', 'enviando']);
  depois.reconhecerNaoEnviadas(lugar, [{ idCliente: 'y' }]);
  await pausa(5);

  const saindo = abrirApp();
  await pausa(5);
  expect(saindo.estados()).toEqual(['falhou']);
  saindo.esquecerNaoEnviadas();
  await pausa(5);
  const outraPessoa = abrirApp();
  await pausa(5);
  // The size is checked as well, since an empty list alone could hide entries that stayed in the
  // storage.
  expect([outraPessoa.estados(), guardado.size]).toEqual([[], 0]);
});
