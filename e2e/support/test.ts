import {
  type BrowserContext,
  test as base,
  expect,
  type Locator,
  type Page,
} from '@playwright/test';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { appIniciado } from './ate-ver';
import { openInternet } from './internet';
import { watchReads } from './repeated-reads';

/**
 * A Wednesday in the middle of a month: the services of last Sunday and next Sunday are in the same
 * month, whenever the tests run.
 */
const MOMENT = '2027-03-10T10:00:00-03:00';

type Fixtures = {
  /** When the test begins, for the church and for the browser; the clocks go on from there. */
  momento: string;
  /** A church for this test alone. */
  igreja: RunningChurch;
  /** A second phone, with nobody signed in. */
  outroCelular: Page;
  /** For tests that look at covers, listen to previews or follow a link out of the app. */
  internet: { visited: string[] };
  /** For tests that can't wait: with it in the test's arguments, its clocks stand under control. */
  relogio: {
    /** Lets that many milliseconds pass at once, in the church and in the app. */
    avancar: (ms: number) => Promise<void>;
  };
};

const setClock = (context: BrowserContext, momento: string) =>
  context.addInitScript((ahead) => {
    const RealDate = Date;
    const now = () => RealDate.now() + ahead;
    globalThis.Date = new Proxy(RealDate, {
      construct: (target, given, newTarget) =>
        Reflect.construct(target, given.length === 0 ? [now()] : given, newTarget),
      apply: () => new RealDate(now()).toString(),
      get: (target, name) => (name === 'now' ? now : Reflect.get(target, name)),
    });
  }, Date.parse(momento) - Date.now());

export const test = base.extend<Fixtures>({
  momento: [MOMENT, { option: true }],

  igreja: async ({ momento }, use) => {
    const ahead = Date.parse(momento) - Date.now();
    const igreja = await startChurch({
      files: process.env.APP_FILES,
      now: () => new Date(Date.now() + ahead),
    });
    await use(igreja);
    await igreja.stop();
  },

  baseURL: async ({ igreja }, use) => use(igreja.url),

  context: async ({ context, momento }, use) => {
    await setClock(context, momento);
    const repeated = watchReads(context);
    await use(context);
    expect(repeated(), 'what the phone asked for again and again').toEqual([]);
  },

  outroCelular: async ({ browser, baseURL, momento }, use) => {
    const context = await browser.newContext({ baseURL });
    await setClock(context, momento);
    const repeated = watchReads(context);
    await use(await context.newPage());
    await context.close();
    expect(repeated(), 'what the second phone asked for again and again').toEqual([]);
  },

  internet: async ({ context }, use) => use(await openInternet(context)),

  relogio: async ({ igreja, context }, use) => {
    // Without a time of its own it goes on from the page's `Date`, which is the church's already.
    await context.clock.install();
    await use({
      avancar: async (ms) => {
        await Promise.all(context.pages().map(appIniciado));
        igreja.advance(ms);
        await context.clock.fastForward(ms);
      },
    });
  },

  page: async ({ page }, use) => {
    const failures: Error[] = [];
    page.on('pageerror', (error) => failures.push(error));
    await use(page);
    expect(failures, 'what the app did not catch').toEqual([]);
  },
});

export { expect };

const SENHA = 'igreja-local';

/** Opens the app and sends off the sign-in; what comes of it is for the test to see. */
export async function entrar(page: Page, email: string) {
  await page.goto('/');
  await identificarSe(page, email);
}

/** Fills in and sends off the sign-in that is on the screen. */
export async function identificarSe(page: Page, email: string) {
  await page.getByLabel('E-mail', { exact: true }).fill(email);
  await page.getByLabel('Senha', { exact: true }).fill(SENHA);
  await page.getByRole('button', { name: 'Entrar', exact: true }).click();
}

/**
 * Opens an address as somebody who has signed in before; `quem` is what stands before the "@". The
 * sign-in screens would start the app once more for it, which takes longer than most of what follows.
 */
export async function abrir(page: Page, quem: string, endereco: string) {
  const form = { identifier: `${quem}@orvu.test`, password: SENHA };
  const resposta = await page.request.post('/provedor/v1/client/sign_ins', { form });
  await expect(resposta).toBeOK();
  await page.goto(endereco);
}

/** By its whole name, or by whatever a pattern matches. */
export const botao = (lugar: Page | Locator, name: string | RegExp) =>
  lugar.getByRole('button', { name, exact: true });
export const titulo = (lugar: Page | Locator, name: string | RegExp) =>
  lugar.getByRole('heading', { name, exact: true });
export const aba = (lugar: Page | Locator, name: string | RegExp) =>
  lugar.getByRole('tab', { name, exact: true });

/** Leaves the app for another one, or comes back to it. */
export const usarOApp = (page: Page, estado: 'hidden' | 'visible') =>
  page.evaluate((visibilidade) => {
    Object.defineProperty(document, 'visibilityState', {
      configurable: true,
      value: visibilidade,
    });
    document.dispatchEvent(new Event('visibilitychange'));
  }, estado);

/** Holds requests to an address back until the function that this returns is called. */
export async function segurar(page: Page, endereco: string) {
  let soltar = () => {};
  const solto = new Promise<void>((resolve) => {
    soltar = resolve;
  });
  await page.route(endereco, async (route) => {
    await solto;
    // Nobody may be waiting for it any more.
    await route.fallback().catch(() => {});
  });
  return soltar;
}

/**
 * Changes something at the church, such as that it answers again, and presses before the app hears of it: by
 * itself it asks again too, and what was to be pressed could be gone.
 */
export async function apertarAntes(alvo: Locator, mudar: () => unknown) {
  const soltar = await segurar(alvo.page(), '**/api/**');
  mudar();
  await alvo.click();
  soltar();
}

/** Waits until the phones have asked for all that they want to know. */
export const sossegar = (page: Page, { requests }: RunningChurch) =>
  expect(async () => {
    const pedidos = requests.length;
    await page.waitForTimeout(500);
    expect(requests).toHaveLength(pedidos);
  }).toPass();

/** Waits until all of it shows: the page has it in view, and neither a bar nor a footer stands over it. */
export const naVista = (alvo: Locator) =>
  expect
    .poll(() =>
      alvo.evaluate((no) => {
        const { left, top, bottom, width } = no.getBoundingClientRect();
        return [top + 1, bottom - 1].every((y) =>
          no.contains(document.elementFromPoint(left + width / 2, y)),
        );
      }),
    )
    .toBe(true);

/** Scrolls whatever `linha` scrolls in, until `ultima` shows: unseen rows only have a supposed height. */
export const rolarAte = (linha: Locator, ultima: Locator) =>
  expect(async () => {
    await linha.evaluate((no) => {
      let pagina = no.parentElement;
      while (pagina && !/auto|scroll/.test(getComputedStyle(pagina).overflowY)) {
        pagina = pagina.parentElement;
      }
      if (pagina) pagina.scrollTop = pagina.scrollHeight;
    });
    await expect(ultima).toBeInViewport({ timeout: 500 });
  }).toPass();
