import { defineConfig } from '@playwright/test';
import { chromium } from './scripts/lib/chromium.mjs';

const inCi = Boolean(process.env.CI);

export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.spec.ts',
  globalSetup: './e2e/support/build-app.ts',
  fullyParallel: true,
  // Half of the cores would stand idle.
  workers: '100%',
  forbidOnly: inCi,
  // On a machine that is busy with other things, a long story takes its time.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  reporter: [['list']],
  use: {
    browserName: 'chromium',
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    // Drawing movement takes a sixth of a test's computing. Where it matters, a test asks for it.
    reducedMotion: 'reduce',
    screenshot: 'only-on-failure',
    launchOptions: {
      ...chromium(),
      // The sign-in SDK swallows network failures in a browser that says it is driven by a program.
      args: ['--disable-blink-features=AutomationControlled'],
    },
  },
});
