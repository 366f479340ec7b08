/*
 * Checks in the browser when the app shows its notice about the Play Store or a newer file, when
 * that notice can be put aside and when it stays. Each test sets what the simulated church
 * publishes in igreja.church.distribuicao.publicada, then lets the app read it on a load, a reload
 * or a return from the background. In an app that is already open, relogio.avancar has to come
 * before sairEVoltar, because a return soon after the last reading doesn't read again.
 */
import type { Page } from '@playwright/test';
import { aba, botao, entrar, expect, test, titulo } from './support/test';

const LOJA = 'O app ORVU Zarovav chegou na Play Store';
const noAr = { playStore: { disponivel: true } };
const obrigatoria = { playStore: { disponivel: true, obrigatorio: true } };
/**
 * With minVersionCode left at 0 the file is an offer that can be put aside. The notice shows the
 * 12_345_678 bytes as 12 MB.
 */
const arquivo = (versionCode: number, minVersionCode = 0) => ({
  playStore: {},
  sideload: {
    versionCode,
    minVersionCode,
    versionName: '9.1.0',
    apkUrl: 'https://igreja.example/orvu.apk',
    sha256: 'a'.repeat(64),
    tamanhoBytes: 12_345_678,
  },
});
const agoraNao = (page: Page) => botao(page, 'Agora não');

/** Leaves the app and comes back to it. */
async function sairEVoltar(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate((visibilityState) => {
      // An own property on the document hides the browser's read-only one. It has to be
      // configurable, or the second round would throw on redefining it.
      Object.defineProperty(document, 'visibilityState', {
        value: visibilityState,
        configurable: true,
      });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }
}

test('nothing published, nonsense, or no answer: no notice, and nobody’s token goes along', async ({
  page,
  igreja,
}) => {
  await entrar(page, 'ana@orvu.test');
  await expect(aba(page, 'Perfil')).toBeVisible();
  igreja.church.distribuicao.publicada = ['x'];
  // The waiting starts before the reload, or the request could be over by then. Ana is signed in,
  // so there is a token that could have gone along.
  const pedido = page.waitForRequest('**/api/app/android-distribuicao');
  await page.reload();
  expect((await pedido).headers()).not.toHaveProperty('authorization');
  await expect(aba(page, 'Perfil')).toBeVisible();
  igreja.disturb('GET /api/app/android-distribuicao', { kind: 'silent' });
  await page.reload();
  await expect(aba(page, 'Perfil')).toBeVisible();
  await expect(titulo(page, LOJA)).toBeHidden();
});

test('the move to the store is put aside for the church’s day, and read again after half an hour only', async ({
  page,
  igreja,
  relogio,
}) => {
  igreja.church.distribuicao.publicada = noAr;
  await page.goto('/');
  await expect(titulo(page, LOJA)).toBeVisible();
  await agoraNao(page).click();
  await expect(titulo(page, LOJA)).toBeHidden();
  await page.reload();
  await expect(botao(page, 'Entrar')).toBeVisible();
  await expect(titulo(page, LOJA)).toBeHidden();

  igreja.church.distribuicao.publicada = obrigatoria;
  await relogio.avancar(10 * 60_000);
  await sairEVoltar(page);
  await expect(titulo(page, LOJA)).toBeHidden();
  // 10 and 21 minutes make 31, just past the half hour. This return reads the mandatory notice,
  // which shows although the optional one was put aside today.
  await relogio.avancar(21 * 60_000);
  await sairEVoltar(page);
  await expect(titulo(page, LOJA)).toBeVisible();

  igreja.church.distribuicao.publicada = noAr;
  await relogio.avancar(24 * 3_600_000);
  await sairEVoltar(page);
  await expect(agoraNao(page)).toBeVisible();
});

test('one that must be done stays, over an open sheet and against the back button', async ({
  page,
  igreja,
  relogio,
}) => {
  await entrar(page, 'ana@orvu.test');
  await botao(page, /^Novidades/).click();
  await expect(titulo(page, 'Novidades')).toBeVisible();
  igreja.church.distribuicao.publicada = obrigatoria;
  await relogio.avancar(31 * 60_000);
  await sairEVoltar(page);
  await expect(titulo(page, LOJA)).toBeInViewport();
  await expect(agoraNao(page)).toBeHidden();
  await page.keyboard.press('Escape');
  // A trial click only checks that the button could be pressed: it fails if the open sheet covers
  // the notice, and it doesn't leave the page.
  await botao(page, 'Abrir a Play Store').click({ trial: true });
  await expect(titulo(page, LOJA)).toBeVisible();
});

test('a newer file is put aside until a still newer one comes; the oldest that works is the limit', async ({
  page,
  igreja,
}) => {
  // A storage that refuses to write must not bring the notice back at once.
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new Error('full');
    };
  });
  igreja.church.distribuicao.publicada = arquivo(9_001_000);
  await page.goto('/');
  await expect(page.getByText('A versão 9.1.0 (12 MB) já está disponível.')).toBeVisible();
  await agoraNao(page).click();
  await expect(titulo(page, 'Nova versão do app ORVU')).toBeHidden();

  // The same file as before; only the minimum is new, and it takes away the button that puts the
  // notice aside.
  igreja.church.distribuicao.publicada = arquivo(9_001_000, 9_000_000);
  await page.reload();
  await expect(titulo(page, 'Atualize o app ORVU para continuar')).toBeVisible();
  await expect(agoraNao(page)).toBeHidden();
});
