import { expect, type Locator, type Page } from '@playwright/test';

/**
 * To be waited for before time leaps: the sign-in SDK gives its first read a few seconds, and once they are over
 * the app stands there signed out.
 */
export const appIniciado = (page: Page) => page.waitForFunction('window.Clerk?.loaded');

/**
 * Lets the page's clock run until something shows: for what comes only after several waits, with
 * answers in between that take their own time. The clock must be installed.
 */
export async function ateVer(page: Page, alvo: Locator) {
  await appIniciado(page);
  await expect(async () => {
    await page.clock.runFor(5_000);
    await expect(alvo).toBeVisible({ timeout: 100 });
  }).toPass();
}

/**
 * Lets time pass, for the church too, until the app has asked again and something shows, or has gone
 * (`vezes` 0): when it asks depends on when its last answer came.
 */
export const esperarMudanca = (
  relogio: { avancar: (ms: number) => Promise<void> },
  alvo: Locator,
  vezes = 1,
) =>
  expect(async () => {
    await relogio.avancar(20_000);
    await expect(alvo).toHaveCount(vezes, { timeout: 1_000 });
  }).toPass();
