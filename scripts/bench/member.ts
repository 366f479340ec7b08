import { chromium } from '@playwright/test';

/** How many times as long a cheap phone takes. */
export const SLOWER = 6;

export const median = (values: number[]) =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** The app in a browser, with a member signed in; `slowDown` makes it as slow as a cheap phone. */
export async function memberAt(url: string, email: string, executablePath?: string) {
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
  await page.goto(url);
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Senha', { exact: true }).fill('igreja-local');
  await page.getByRole('button', { name: 'Entrar', exact: true }).click();
  await page.getByRole('tab', { name: 'Ministérios' }).waitFor();
  const devTools = await page.context().newCDPSession(page);
  const slowDown = () => devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  return { browser, page, devTools, slowDown };
}
