import type { BrowserContext } from '@playwright/test';

const MINUTE = 60_000;
const SOME = 7;
/** The watchers ask for the versions of the tables four times, and once more at each change that they hear of. */
const VERSIONS = { path: '/api/atualizacoes', times: 12 };

/** What time it is on a phone whose clock a test lets run ahead. */
function phoneTime({ clock }: BrowserContext) {
  let ahead = 0;
  for (const jump of ['fastForward', 'runFor'] as const) {
    const original = clock[jump].bind(clock);
    clock[jump] = (ms) => {
      ahead += Number(ms);
      return original(ms);
    };
  }
  return () => Date.now() + ahead;
}

/**
 * Counts what a phone asks the church for. Gives the reads that it repeated within a minute more often
 * than a calm app does; a write or a new page has reads of its own, so the count begins anew.
 */
export function watchReads(context: BrowserContext): () => string[] {
  const now = phoneTime(context);
  const repeated = new Map<string, number>();
  let reads = new Map<string, number[]>();
  context.on('request', (request) => {
    const { pathname, search } = new URL(request.url());
    if (request.method() !== 'GET' || request.isNavigationRequest()) reads = new Map();
    else if (pathname.startsWith('/api/')) {
      const read = pathname + search;
      const times = [...(reads.get(read) ?? []), now()].filter((time) => time > now() - MINUTE);
      reads.set(read, times);
      const allowed = read === VERSIONS.path ? VERSIONS.times : SOME;
      if (times.length > allowed)
        repeated.set(read, Math.max(repeated.get(read) ?? 0, times.length));
    }
  });
  return () => [...repeated].map(([read, times]) => `${read}: ${times} times in a minute`);
}
