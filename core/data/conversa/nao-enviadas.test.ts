/*
 * Runs unsent messages through several starts of the app over one localStorage, a map that the
 * tests can make fail. Each start has fresh module state, so what it knows of earlier ones has
 * come out of that map. Reading and writing go on in promises that aren't handed to the caller, so
 * a short pause must come before the next start or check.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { scope } from '@/core/data/test-scope';

const guardado = new Map<string, string>();
/** So many readings of the phone's storage fail. */
let falhas = 0;
Object.assign(globalThis, {
  localStorage: {
    getItem: (chave: string) => {
      // The count may run below zero, which fails nothing: with 1 set, the first reading throws
      // and the second answers.
      if (falhas-- > 0) throw new Error('Out of order.');
      return guardado.get(chave) ?? null;
    },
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

afterEach(() => guardado.clear());

/** The app, started anew. */
function abrirApp() {
  // Without the reset, require would hand back the same module with its messages still in memory.
  jest.resetModules();
  const app: typeof import('@/core/data/conversa/nao-enviadas') = require('@/core/data/conversa/nao-enviadas');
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
  // x was stored as "enviando" and comes back as "falhou", ahead of y, which was written before
  // the storage had answered.
  expect(depois.estados()).toEqual(['falhou', 'enviando']);
  depois.reconhecerNaoEnviadas(lugar, [{ idCliente: 'y' }]);
  await pausa(5);

  const saindo = abrirApp();
  await pausa(5);
  expect(saindo.estados()).toEqual(['falhou']);
  saindo.rascunhar(lugar, 'Estou quase');
  saindo.esquecerNaoEnviadas();
  expect(saindo.rascunhoEm(lugar)).toBe('');
  await pausa(5);
  const outraPessoa = abrirApp();
  await pausa(5);
  expect([outraPessoa.estados(), guardado.size]).toEqual([[], 0]);
});

test('a storage that can’t be read for a moment, or for longer, loses nothing that it holds', async () => {
  // With 1 the immediate second try succeeds, so b is stored beside a. 4 outlasts both tries: c is
  // never written, and a and b aren't overwritten.
  for (const [idCliente, falham] of Object.entries({ a: 0, b: 1, c: 4 })) {
    falhas = falham;
    const app = abrirApp();
    app.guardarNaoEnviada(lugar, app.naoEnviada({ ...escrita, idCliente }, 'falhou'));
    await pausa(5);
  }
  falhas = 0;
  const depois = abrirApp();
  await pausa(5);
  expect(depois.naoEnviadasEm(lugar).map(({ idCliente }) => idCliente)).toEqual(['a', 'b']);
});
