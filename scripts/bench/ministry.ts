import type { Page } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { line, memberAt, ms } from './member';

const ROUNDS = 7;

/** An address that no part of the app has, so that its screen is all but empty. */
export const EMPTY = '/ministries/gestao/nada';

/**
 * Goes there as the browser's own buttons do, without loading the page anew. Gives the milliseconds
 * for which the screen stood still at most, in the second after.
 */
export const go = (page: Page, path: string): Promise<number> =>
  page.evaluate(
    (to) =>
      new Promise((resolve) => {
        const start = performance.now();
        let last = start;
        let longest = 0;
        const look = () => {
          const now = performance.now();
          longest = Math.max(longest, now - last);
          last = now;
          if (now - start < 1000) requestAnimationFrame(look);
          else resolve(longest);
        };
        history.pushState(null, '', to);
        dispatchEvent(new PopStateEvent('popstate'));
        requestAnimationFrame(look);
      }),
    path,
  );

/** Milliseconds from a key to the picture in which another tab is the chosen one. */
const watchChoice = (page: Page) =>
  page.evaluateHandle(() => {
    const answer = new Promise<number>((resolve) => {
      const start = ({ timeStamp: pressed }: Event) => {
        const changes = new MutationObserver(() => {
          changes.disconnect();
          requestAnimationFrame(() => resolve(performance.now() - pressed));
        });
        changes.observe(document.body, { subtree: true, attributeFilter: ['aria-selected'] });
      };
      addEventListener('keydown', start, { capture: true, once: true });
    });
    return { answer };
  });

/** A ministry on a cheap phone, beside an empty screen; `files` is the browser build. */
export async function ministry(files: string, executablePath?: string) {
  const church = await startChurch({ files });
  const { browser, page, slowDown } = await memberAt(church.url, 'davi@orvu.test', executablePath);
  await page.getByRole('tab', { name: 'Ministérios' }).click();

  await slowDown();
  for (const [what, path] of [
    ['an empty screen', EMPTY],
    ['a ministry', '/ministries/louvor'],
  ] as const) {
    const times = [];
    for (let round = 0; round < ROUNDS; round++) {
      times.push(await go(page, path));
      await go(page, '/ministries');
    }
    line(`opening ${what}: longest standstill`, ms(times));
  }

  await go(page, '/ministries/louvor');
  const tabs = page.getByRole('tablist', { name: 'Seções de Louvor' });
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    for (const name of ['Gestão', 'Escalas']) {
      const seen = await watchChoice(page);
      await tabs.getByRole('tab', { name }).focus();
      await page.keyboard.press('Enter');
      times.push(await seen.evaluate(({ answer }) => answer));
    }
  }
  line('press to the chosen tab of a ministry', ms(times));
  await browser.close();
  await church.stop();
}

if (require.main === module) ministry(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
