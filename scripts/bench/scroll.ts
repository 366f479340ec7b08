import type { Browser, Page } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { line, ms, openPhone, scrollBy } from './member';

const PRESSES = 9;
/** The long list goes by once; the short one, as a measure for it, up and down over the same way. */
const LISTS = [
  { cards: 1000, way: [9000] },
  { cards: 20, way: [2250, -2250, 2250, -2250] },
];
/** Points a second: somebody who looks for something far down. */
const SPEED = 1500;

/** The browser's own account of its frames while something runs. */
export async function framesDuring(browser: Browser, work: () => Promise<unknown>) {
  const frames = { shown: 0, dropped: 0 };
  const devTools = await browser.newBrowserCDPSession();
  devTools.on('Tracing.dataCollected', ({ value }) => {
    for (const { name, args } of value) {
      if (name === 'DrawFrame') frames.shown++;
      // "Partial" ones scrolled in time: a row far outside the picture came one picture later.
      const partial = JSON.stringify(args).includes('"hasPartialUpdate":true');
      if (name === 'DroppedFrame' && !partial) frames.dropped++;
    }
  });
  await devTools.send('Tracing.start', {
    traceConfig: { includedCategories: ['disabled-by-default-devtools.timeline.frame'] },
  });
  await work();
  const complete = new Promise((resolve) => devTools.once('Tracing.tracingComplete', resolve));
  await devTools.send('Tracing.end');
  await complete;
  return frames;
}

/** How many frames come to a place of the screen before the list's rows do, while something runs. */
export async function gapsDuring(
  page: Page,
  { row, y }: { row: string; y: number },
  work: () => Promise<unknown>,
) {
  const seen = await page.evaluateHandle(
    ([selector, at]) => {
      const counted = { gaps: 0 };
      const rowAt = (place: number) =>
        document.elementFromPoint(innerWidth / 2, place)?.closest(selector);
      const look = () => {
        // Two points, for one may lie between two rows.
        if (!rowAt(at) && !rowAt(at - 16)) counted.gaps++;
        requestAnimationFrame(look);
      };
      requestAnimationFrame(look);
      return counted;
    },
    [row, y] as const,
  );
  await work();
  return seen.evaluate(({ gaps }) => gaps);
}

export function reportFrames(all: Awaited<ReturnType<typeof framesDuring>>[]) {
  line('  scrolling: frames shown', ...all.map(({ shown }) => shown));
  line('  dropped', ...all.map(({ dropped }) => dropped));
}

/**
 * Milliseconds from each press to the picture in which the card looks pressed. They are presses of
 * a key: for a touch, the browser's stand-in for the phone's button sets a timer first.
 */
const watchPresses = (page: Page) =>
  page.evaluateHandle(() => {
    const presses: number[] = [];
    let pressed = 0;
    const start = ({ timeStamp }: Event) => {
      pressed = timeStamp;
    };
    addEventListener('keydown', start, { capture: true });
    new MutationObserver((changes) => {
      if (!pressed || !changes.some(({ target }) => target === document.activeElement)) return;
      const since = pressed;
      pressed = 0;
      requestAnimationFrame(() => presses.push(performance.now() - since));
    }).observe(document.body, { subtree: true, attributeFilter: ['class', 'style'] });
    return presses;
  });

/** Lists of the kit's heaviest card on a cheap phone; `files` is the browser build's folder. */
export async function scrolling(files: string, executablePath?: string) {
  const church = await startChurch({ files });
  const { browser, page, devTools, slowDown } = await openPhone(executablePath);

  for (const { cards, way } of LISTS) {
    await slowDown(1);
    await page.goto(`${church.url}/kit-lista?quantos=${cards}`, { waitUntil: 'networkidle' });
    await page.getByRole('button').first().waitFor();
    await slowDown();
    const scroll = () => scrollBy(devTools, way, SPEED);
    line('cards in a list', cards);
    reportFrames([await framesDuring(browser, scroll)]);
    // Looking at each frame costs time itself, so it has a stretch of its own.
    const gaps = await gapsDuring(page, { row: 'button', y: 842 }, scroll);
    line('  ahead of the rows', gaps);
  }

  const presses = await watchPresses(page);
  const close = page.getByRole('button', { name: 'Fechar', exact: true }).first();
  for (let press = 0; press < PRESSES; press++) {
    // A closed sheet may take its time to give the focus back.
    await page.getByRole('button').first().focus();
    await page.keyboard.press('Space', { delay: 100 });
    await close.waitFor();
    await page.keyboard.press('Escape');
    await close.waitFor({ state: 'detached' });
  }
  const times = await presses.jsonValue();
  await browser.close();
  await church.stop();

  line('press to pressed look', ms(times));
}

if (require.main === module) scrolling(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
