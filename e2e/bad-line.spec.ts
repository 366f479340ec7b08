/*
 * Puts screens through failing reads and checks that they still come to rest. One test breaks the
 * updates until the gate appears and then returns through it. The others are generated from ABAS,
 * one for each address, and break the reads of that address one at a time. In both, disturb starts
 * a refusal and returns the function that ends it.
 */
import type { Page } from '@playwright/test';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { ateVer } from './support/ate-ver';
import { aba, abrir, botao, entrar, expect, test, titulo } from './support/test';

const portao = (page: Page) => titulo(page, 'Não foi possível carregar sua sessão');

test('whoever comes back from the gate finds the screen as it was, an open sheet included', async ({
  page,
  igreja,
}) => {
  await page.clock.install();
  await entrar(page, 'ana@orvu.test');
  await aba(page, 'Agenda').click();
  await botao(page, 'Novidades, há itens novos').click();
  const folha = page.getByRole('dialog', { name: 'Novidades' });
  await expect(folha).toBeVisible();

  const volta = igreja.disturb('GET /api/atualizacoes', { kind: 'refused', status: 503 });
  await ateVer(page, portao(page));
  // The read must work again before the retry, or the gate would stay.
  volta();
  await botao(page, 'Tentar de novo').click();
  await expect(portao(page)).toBeHidden();
  await expect(folha).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(aba(page, 'Agenda')).toHaveAttribute('aria-selected', 'true');
});

/** What only a group has, or shows only in one. */
const DOS_GRUPOS = ['avisos', 'encontros', 'estudos', 'contribuicoes'];
/**
 * The ministry tabs come from MINISTRY_TAB_LABELS, so a tab added there gets its test without a
 * change here.
 */
const ABAS = [
  ['ana', '/'],
  ['ana', '/agenda'],
  ['ana', '/ministries'],
  ['ana', '/profile'],
  ['ana', '/check-in'],
  // Without modules a ministry shows its members their own schedules.
  ['marta', '/ministries/diaconia?aba=escala'],
  ...Object.keys(MINISTRY_TAB_LABELS).map((id) => [
    'davi',
    `/ministries/${DOS_GRUPOS.includes(id) ? 'jovens' : 'louvor'}?aba=${id}`,
  ]),
] as [quem: string, endereco: string][];
/** Without them nobody is let in. */
const DA_SESSAO = ['/api/me', '/api/atualizacoes'];
/** What the member area reads behind every page. */
const DE_TODA_PAGINA = [
  '/api/meu-inicio',
  '/api/eventos',
  '/api/eventos-ministerio',
  '/api/minha-presenca',
];

for (const [quem, endereco] of ABAS) {
  test(`${endereco} is drawn whichever of its reads fails, and the phone keeps calm`, async ({
    page,
    igreja,
  }) => {
    test.slow();
    const carregando = page.getByLabel(/^Carregando/).or(page.getByText(/^Carregando/));
    let ultimoPedido = 0;
    page.on('request', () => {
      ultimoPedido = Date.now();
    });
    // Settled means a selected tab, nothing loading and more than a second without a request.
    // Loading is checked again at the end, because it may have started during the wait.
    const assentar = async () => {
      await expect(page.getByRole('tab', { selected: true }).first()).toBeVisible();
      await expect(carregando.locator('visible=true')).toHaveCount(0);
      // What asks for ever does so several times a second.
      await expect
        .poll(() => Date.now() - ultimoPedido, { intervals: [100] })
        .toBeGreaterThan(1000);
      await expect(carregando.locator('visible=true')).toHaveCount(0);
    };
    await abrir(page, quem, endereco);
    await assentar();
    // Ministry addresses skip the shared reads; '/ministries' itself has no slash after it, so
    // there they are still broken.
    const deFora = endereco.startsWith('/ministries/') ? DE_TODA_PAGINA : [];
    // Taken once from the first, undisturbed load as a list of its own, so the requests of the
    // reloads below don't lengthen it.
    const leituras = igreja.requests
      .filter(({ method, path }) => method === 'GET' && /^\/api\/(?!arquivos)/.test(path))
      .map(({ path }) => path);
    for (const leitura of new Set(leituras)) {
      if ([...DA_SESSAO, ...deFora].includes(leitura)) continue;
      await test.step(leitura, async () => {
        const voltar = igreja.disturb(`GET ${leitura}`, { kind: 'refused', status: 500 });
        await page.reload();
        await assentar();
        // Ended before the next round, so that one read fails at a time.
        voltar();
      });
    }
  });
}
