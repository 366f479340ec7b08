import { type Browser, chromium, type Page } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { SLOWER } from './member';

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
  const frames = { shown: 0, dropped: 0, late: 0 };
  const devTools = await browser.newBrowserCDPSession();
  devTools.on('Tracing.dataCollected', ({ value }) => {
    for (const { name, args } of value) {
      if (name === 'DrawFrame') frames.shown++;
      if (name !== 'DroppedFrame') continue;
      // "Partial" ones scrolled in time; what the app had to draw on them came in a later one.
      if (JSON.stringify(args).includes('"hasPartialUpdate":true')) frames.late++;
      else frames.dropped++;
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

/** Counts the frames that reach a place in the list before its rows do. */
const watchForGaps = (page: Page) =>
  page.evaluateHandle(() => {
    const seen = { gaps: 0 };
    const rowAt = (y: number) => document.elementFromPoint(innerWidth / 2, y)?.closest('button');
    const look = () => {
      // Two points, for one may lie between two rows.
      if (!rowAt(innerHeight - 2) && !rowAt(innerHeight - 18)) seen.gaps++;
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
    return seen;
  });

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

const line = (name: string, value: string | number) =>
  console.log(name.padEnd(44) + String(value).padStart(10));

/** Lists of the kit's heaviest card on a cheap phone; `files` is the browser build's folder. */
export async function scrolling(files: string, executablePath?: string) {
  const church = await startChurch({ files });
  const browser = await chromium.launch({ executablePath });
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  // The TypeScript runner marks functions with this helper, which a page doesn't have.
  await page.addInitScript('globalThis.__name = (named) => named');
  const devTools = await page.context().newCDPSession(page);

  for (const { cards, way } of LISTS) {
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    await page.goto(`${church.url}/kit-lista?quantos=${cards}`, { waitUntil: 'networkidle' });
    await page.getByRole('button').first().waitFor();
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    const scroll = async () => {
      for (const distance of way) {
        await devTools.send('Input.synthesizeScrollGesture', {
          x: 195,
          y: 420,
          yDistance: -distance,
          speed: SPEED,
          gestureSourceType: 'mouse',
        });
      }
    };
    const frames = await framesDuring(browser, scroll);
    // Looking at each frame costs time itself, so it has a stretch of its own.
    const seen = await watchForGaps(page);
    await scroll();
    const { gaps } = await seen.evaluate((counted) => counted);
    line(`scrolling a list of ${cards}: frames shown`, frames.shown);
    line('  dropped', frames.dropped);
    line('  with something drawn late', frames.late);
    line('  ahead of the rows', gaps);
  }

  const presses = await watchPresses(page);
  const close = page.getByRole('button', { name: 'Fechar', exact: true }).first();
  await page.getByRole('button').first().focus();
  for (let press = 0; press < PRESSES; press++) {
    await page.keyboard.press('Space', { delay: 100 });
    await close.waitFor();
    await page.keyboard.press('Escape');
    await close.waitFor({ state: 'detached' });
  }
  const times = (await presses.evaluate((measured) => measured)).sort((a, b) => a - b);
  await browser.close();
  await church.stop();

  line('press to pressed look, median', `${times[Math.floor(times.length / 2)]?.toFixed(0)} ms`);
}

if (require.main === module) scrolling(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
