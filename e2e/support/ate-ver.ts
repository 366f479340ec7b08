import { expect, type Locator, type Page } from '@playwright/test';

/**
 * Lets the page's clock run until something shows: for what comes only after several waits, with
 * answers in between that take their own time. The clock must be installed.
 */
export async function ateVer(page: Page, alvo: Locator) {
  await expect(async () => {
    await page.clock.runFor(5_000);
    await expect(alvo).toBeVisible({ timeout: 100 });
  }).toPass();
}
