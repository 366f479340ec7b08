import { type CDPSession, chromium, type Page } from '@playwright/test';

/** How many times as long a cheap phone takes. */
export const SLOWER = 6;

export const median = (values: number[]) =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

export const ms = (values: number[]) => `${median(values).toFixed(0)} ms`;

/** A browser as large as a phone; `slowDown` makes it as slow as a cheap one. */
export async function openPhone(executablePath?: string) {
  const browser = await chromium.launch({
    executablePath,
    args: ['--disable-blink-features=AutomationControlled'],
  });
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  // The TypeScript runner marks functions with this helper, which a page doesn't have.
  await page.addInitScript('globalThis.__name = (named) => named');
  const devTools = await page.context().newCDPSession(page);
  const slowDown = (rate = SLOWER) => devTools.send('Emulation.setCPUThrottlingRate', { rate });
  return { browser, page, devTools, slowDown };
}

/** The app on such a phone, with a member signed in. */
export async function memberAt(url: string, email: string, executablePath?: string) {
  const phone = await openPhone(executablePath);
  const { page } = phone;
  await page.goto(url);
  await page.getByLabel('E-mail', { exact: true }).fill(email);
  await page.getByLabel('Senha', { exact: true }).fill('igreja-local');
  await page.getByRole('button', { name: 'Entrar', exact: true }).click();
  await page.getByRole('tab', { name: 'Ministérios' }).waitFor();
  return phone;
}

/** Milliseconds from the press of one thing to the picture in which another one shows. */
export const pressUntil = (page: Page, pressed: string, shown: string) =>
  page
    .locator(pressed)
    .first()
    .evaluate(
      (button, selector) =>
        new Promise<number>((resolve) => {
          const start = performance.now();
          const look = () => {
            if (document.querySelector(selector)) resolve(performance.now() - start);
            else requestAnimationFrame(look);
          };
          (button as HTMLElement).click();
          look();
        }),
      shown,
    );

/** Scrolls by each distance in turn, at so many points a second. */
export async function scrollBy(devTools: CDPSession, distances: number[], speed: number) {
  for (const distance of distances) {
    await devTools.send('Input.synthesizeScrollGesture', {
      x: 195,
      y: 420,
      yDistance: -distance,
      speed,
      gestureSourceType: 'mouse',
    });
  }
}

/** One line of the report, with a column for each value. */
export const line = (name: string, ...values: (string | number)[]) =>
  console.log(name.padEnd(44) + values.map((value) => String(value).padStart(10)).join(''));

/** Sets the milliseconds that something takes with little data beside those that it takes with much. */
export async function setBeside(
  title: string,
  sizes: readonly number[],
  measure: (size: number) => Promise<ReadonlyMap<string, number>>,
) {
  line(title, ...sizes);
  const all: ReadonlyMap<string, number>[] = [];
  for (const size of sizes) all.push(await measure(size));
  for (const what of all[0]?.keys() ?? []) {
    line(`  ${what}`, ...all.map((times) => `${(times.get(what) ?? 0).toFixed(0)} ms`));
  }
}
