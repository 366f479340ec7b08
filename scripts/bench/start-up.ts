import type { Browser } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { line, median, ms, openPhone, SLOWER } from './member';

const ROUNDS = 5;

/** As Chromium's own developer tools imitate a good 3G line. */
const THIN_LINE = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};

/** Milliseconds until somebody on a thin line, who has nothing of the app yet, can sign in. */
async function formOnThinLine(browser: Browser, url: string) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Network.enable');
  await devTools.send('Network.emulateNetworkConditions', THIN_LINE);
  await page.goto(url, { waitUntil: 'commit' });
  await page.getByLabel('E-mail', { exact: true }).waitFor();
  const form = await page.evaluate(() => performance.now());
  await context.close();
  return form;
}

/** One person who opens the app for the first time and signs in. */
async function arrive(browser: Browser, url: string) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const now = () => page.evaluate(() => performance.now());
  /** By the page's own clock: an answer from outside waits for whatever the page draws next. */
  const shownAt = async (label: string) => {
    const handle = await page.waitForFunction(
      (name) => document.querySelector(`[aria-label="${name}"]`) && performance.now(),
      label,
    );
    return Number(await handle.jsonValue());
  };

  await page.goto(url, { waitUntil: 'commit' });
  await page.getByLabel('E-mail', { exact: true }).waitFor();
  const form = await now();

  await page.getByLabel('E-mail', { exact: true }).fill('ana@orvu.test');
  await page.getByLabel('Senha', { exact: true }).fill('igreja-local');
  const pressed = await now();
  await page.getByRole('button', { name: 'Entrar', exact: true }).click();
  const member = (await shownAt('Início')) - pressed;
  const moment = (await shownAt('Presença aberta agora')) - pressed;

  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize: memory } = await devTools.send('Runtime.getHeapUsage');
  await context.close();
  return { form, member, moment, memory };
}

/** How long people wait at the door on a cheap phone; `files` is the folder of the browser build. */
export async function startUp(files: string, executablePath?: string) {
  const church = await startChurch({ files });
  const { browser } = await openPhone(executablePath);
  const arrivals = [];
  for (let round = 0; round < ROUNDS; round++) arrivals.push(await arrive(browser, church.url));
  // Whether there is a newer app is asked at each start, and may take as long as it likes.
  church.disturb('GET /api/app/android-distribuicao', { kind: 'silent' });
  const unanswered = [];
  for (let round = 0; round < ROUNDS; round++) unanswered.push(await arrive(browser, church.url));
  const thin = [];
  for (let round = 0; round < ROUNDS; round++) thin.push(await formOnThinLine(browser, church.url));
  await browser.close();
  await church.stop();

  line('sign-in form, on a 3G line', ms(thin));
  line('sign-in form', ms(arrivals.map(({ form }) => form)));
  line('  while nobody says if there is a newer app', ms(unanswered.map(({ form }) => form)));
  line('from there to the member area', ms(arrivals.map(({ member }) => member)));
  line('to what matters right now', ms(arrivals.map(({ moment }) => moment)));
  // The home may make nobody wait much longer than an empty screen would: 1.3 times at most.
  const ratio = median(arrivals.map(({ moment, member }) => moment / member));
  line('  against the member area alone', `${ratio.toFixed(2)} x`);
  line('script memory', `${(median(arrivals.map((a) => a.memory)) / 1e6).toFixed(1)} MB`);
}

if (require.main === module) startUp(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
