/*
 * Drives the version watcher through a whole life on a clock moved by hand and checks when it
 * reads, what it reports and how long it waits next. Two tests call the pure comparison functions
 * directly; the others build a harness with `vigia`, change its reply or the app's state, then
 * advance time and look at the recorded reads and changes. The watcher reads as soon as it is
 * created, so a test lets that first reply settle before it swaps the answer.
 */
import {
  createVersionWatcher,
  interessa,
  type MudancaDeTabelas,
  tabelasMudadas,
} from '@/core/data/version-watcher';
import type { Atualizacoes } from '@/core/data/watcher-group';

const versoes = (tabelas: Record<string, number>, instancia = 'a'): Atualizacoes => ({
  instancia,
  tabelas,
});

/**
 * Promise callbacks run before the next immediate, so after this wait a reply that is ready has
 * been compared, handed on and followed by a newly armed timer.
 */
const assentar = () => new Promise((pronto) => setImmediate(pronto));

/** A watcher on a clock that the test moves by hand; every timer waits half of the random extra. */
function vigia(acao: { onChanges?: (mudanca: MudancaDeTabelas) => Promise<void> } = {}) {
  // With the random value fixed at 0.5, each wait is the interval plus 1,500 ms: 16,500 after a
  // success, then 31,500 and 61,500 after failures.
  let agora = 0;
  let ativa = true;
  let timer: { acao: () => void; em: number } | undefined;
  let avisar = () => {};
  let responder: () => Promise<Atualizacoes> = async () => versoes({ eventos: 1 });
  const leituras: number[] = [];
  const mudancas: unknown[] = [];
  let bases = 0;
  const watcher = createVersionWatcher({
    clock: {
      now: () => agora,
      random: () => 0.5,
      schedule: (quando, espera) => {
        const este = { acao: quando, em: agora + espera };
        timer = este;
        // A cancel that comes late must not remove a newer timer, hence the identity check.
        return () => {
          if (timer === este) timer = undefined;
        };
      },
    },
    lifecycle: {
      isActive: () => ativa,
      subscribe: (onChange) => {
        avisar = onChange;
        return () => {
          avisar = () => {};
        };
      },
    },
    read: () => {
      leituras.push(agora);
      return responder();
    },
    onChanges: async (mudanca) => {
      // Recorded before the test's own handler runs, so a report that its owner fails to act on is
      // listed too. The set becomes an array to be compared in order.
      mudancas.push(mudanca === 'tudo' ? mudanca : [...mudanca]);
      await acao.onChanges?.(mudanca);
    },
    onBaseline: () => {
      bases += 1;
    },
  });
  return {
    watcher,
    leituras,
    mudancas,
    bases: () => bases,
    /** How long the armed timer still waits. */
    espera: () => timer && timer.em - agora,
    responde: (proxima: () => Promise<Atualizacoes>) => {
      responder = proxima;
    },
    // Fires at most one timer per call, however far the clock moves. The slot is emptied before
    // the callback runs, because the cycle it starts arms the next timer there.
    andar: async (ms: number) => {
      agora += ms;
      if (timer && timer.em <= agora) {
        const { acao: quando } = timer;
        timer = undefined;
        quando();
      }
      await assentar();
    },
    vida: async (estado: boolean) => {
      ativa = estado;
      avisar();
      await assentar();
    },
  };
}

// A table missing on either side counts as version 0, so one that appears at 0 is no change, while
// one that vanishes from version 3 is.
test.each([
  ['the first reply', undefined, versoes({ eventos: 1 }), undefined],
  ['a missing table at version 0', versoes({ a: 3 }), versoes({ a: 3, b: 0 }), undefined],
  ['a table gone and one new', versoes({ a: 3 }), versoes({ b: 1 }), new Set(['a', 'b'])],
  ['another instance', versoes({ a: 3 }), versoes({ a: 3 }, 'b'), 'tudo'],
])('changed tables: %s', (_caso, antes, depois, mudanca) => {
  expect(tabelasMudadas(antes, depois)).toEqual(mudanca);
});

test('a change concerns its own tables, any table, and after a restart everybody', () => {
  expect(interessa(new Set(['eventos']), ['escalas'])).toBe(false);
  expect(interessa(new Set(['eventos']), ['escalas', 'eventos'])).toBe(true);
  expect(interessa(new Set(['eventos']), '*')).toBe(true);
  expect(interessa('tudo', [])).toBe(true);
});

test('the first reply is the baseline; later ones are compared with the last good one', async () => {
  const v = vigia();
  await assentar();
  expect([v.bases(), v.mudancas]).toEqual([1, []]);

  v.responde(() => Promise.reject(new Error('sem rede')));
  await v.andar(16_500);
  v.responde(async () => versoes({ eventos: 2 }));
  await v.andar(31_500);
  await v.andar(16_500);
  // The failed read leaves version 1 as the basis, so version 2 is reported once; the third read
  // finds it accepted and reports nothing.
  expect([v.bases(), v.mudancas]).toEqual([1, [['eventos']]]);
});

test('failures double the interval up to a minute and one success resets it', async () => {
  const v = vigia();
  await assentar();
  const esperas = [v.espera()];
  v.responde(() => Promise.reject(new Error('sem rede')));
  for (let i = 0; i < 3; i++) {
    await v.andar(v.espera() ?? 0);
    esperas.push(v.espera());
  }
  v.responde(async () => versoes({ eventos: 1 }));
  await v.andar(v.espera() ?? 0);
  esperas.push(v.espera());
  expect(esperas).toEqual([16_500, 31_500, 61_500, 61_500, 16_500]);
});

// The accepted versions move on only after the owner succeeds. The second comparison therefore
// still starts from `eventos` 1 and yields both tables, not just `avisos`.
test('a change that its owner could not act on is reported again', async () => {
  let falhar = true;
  const v = vigia({
    onChanges: async () => {
      if (falhar) throw new Error('a releitura falhou');
    },
  });
  await assentar();
  v.responde(async () => versoes({ eventos: 2 }));
  await v.andar(16_500);
  falhar = false;
  v.responde(async () => versoes({ eventos: 2, avisos: 1 }));
  await v.andar(31_500);
  await v.andar(16_500);
  expect(v.mudancas).toEqual([['eventos'], ['eventos', 'avisos']]);
});

test('coming back reads at once, but not within five seconds of the last read', async () => {
  const v = vigia();
  // The clock moves before the first reply settles, so the read counts from 0 while the timer is
  // armed at 4999.
  await v.andar(4999);
  await v.vida(true);
  expect([v.leituras, v.espera()]).toEqual([[0], 16_500]);
  await v.andar(1);
  await v.vida(true);
  expect(v.leituras).toEqual([0, 5000]);

  await v.vida(false);
  expect(v.espera()).toBeUndefined();
  await v.andar(60_000);
  expect(v.leituras).toEqual([0, 5000]);
  await v.vida(true);
  expect(v.leituras).toEqual([0, 5000, 65_000]);

  await v.vida(false);
  // Sets the clock back behind the last read. The watcher takes the absolute distance, 60,000 ms,
  // so it reads at once instead of waiting for the clock to catch up.
  await v.andar(-60_000);
  await v.vida(true);
  expect(v.leituras).toEqual([0, 5000, 65_000, 5000]);
});

test('a reply that arrives while inactive still counts, but nothing is armed', async () => {
  const v = vigia();
  await assentar();
  let chegar = (_versoes: Atualizacoes) => {};
  v.responde(() => new Promise((pronto) => (chegar = pronto)));
  await v.andar(16_500);
  // Leaving cancels the timer but not the read under way; only a return would abort that.
  await v.vida(false);
  chegar(versoes({ eventos: 2 }));
  await assentar();
  expect([v.mudancas, v.espera()]).toEqual([[['eventos']], undefined]);
});

test('stopped while its owner acts, it reads no more', async () => {
  let terminar = () => {};
  const v = vigia({ onChanges: () => new Promise((pronto) => (terminar = pronto)) });
  await assentar();
  v.responde(async () => versoes({ eventos: 2 }));
  await v.andar(16_500);
  v.watcher.stop();
  // Lets the pending owner finish after the stop: the cycle resumes, finds itself stopped and arms
  // nothing.
  terminar();
  await v.vida(true);
  await v.andar(60_000);
  expect([v.leituras.length, v.espera()]).toEqual([2, undefined]);
});
