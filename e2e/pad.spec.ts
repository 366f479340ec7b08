/*
 * Listens to what the pad really plays instead of trusting the key on its bar. `listen` is set up
 * before each test, `hear` then hands over recorded samples, and `tomQueSoa` turns them into the
 * name of a key or into silence. `ouvir` repeats that until the expected answer comes, as sound
 * takes time to start, change and fade. The tests follow the pad over pages, failures, signing out
 * and the songs of a service.
 */
import type { Page } from '@playwright/test';
import { analisarTom, TONS_MAIORES } from '@/core/domain/musical-keys';
import { loudness, strengthOf } from '@/platform/test-sound';
import { ateVer } from './support/ate-ver';
import { hear, listen } from './support/hearing';
import { aba, abrir, botao, expect, test, titulo } from './support/test';

const SILENCIO = 'silêncio';

/** The key in which the page sounds, and not only the one that it names. */
async function tomQueSoa(page: Page): Promise<string> {
  const [pad] = await hear(page);
  const som = new Float32Array(pad?.samples ?? []);
  // Silence has to be ruled out first. The comparison below picks the strongest key in any case,
  // and would name one even for mere noise.
  if (!pad || loudness(som) < -70) return SILENCIO;
  // Takes the root of a key in three octaves and keeps the strongest. 48, 60 and 72 are the MIDI
  // numbers of C, and 69 is A at 440 Hz: for `tom` 5 the middle one is 65, so 440 × 2^(-4/12),
  // about 349 Hz, an F.
  const forca = (tom: number) =>
    Math.max(
      ...[48, 60, 72].map((c) => strengthOf(440 * 2 ** ((c + tom - 69) / 12), som, pad.sampleRate)),
    );
  // The place in the list serves as the distance from C in semitones, so this relies on the list
  // going up from C in order.
  const forcas = TONS_MAIORES.map((_, tom) => forca(tom));
  return TONS_MAIORES[forcas.indexOf(Math.max(...forcas))] ?? '';
}
const ouvir = (page: Page, tom: string) => expect.poll(() => tomQueSoa(page)).toBe(tom);

const barra = (page: Page) => page.getByTestId('barra-do-pad');
const tocar = (page: Page) => page.getByTestId('ferramentas-pad-tocar');

test.beforeEach(({ page }) => listen(page));

test('the pad sounds over all pages and in the last of many keys, until its bar stops it', async ({
  page,
}) => {
  await abrir(page, 'ana', '/ministries/louvor?aba=ferramentas');
  // `exact` is needed because a name otherwise matches any label that contains it.
  await page.getByRole('radio', { name: 'Tom F', exact: true }).click();
  expect(await tomQueSoa(page)).toBe(SILENCIO);
  await tocar(page).click();
  await ouvir(page, 'F');

  // Pressed without waiting for the sound in between. Keys that are still starting must not
  // outlast the last one, E.
  for (const tom of ['C', 'D', 'A', 'D', 'E']) {
    await page.getByRole('radio', { name: `Tom ${tom}`, exact: true }).click();
  }
  await ouvir(page, 'E');
  const volume = page.getByRole('slider', { name: 'Volume do pad' });
  const trilho = await volume.boundingBox();
  // A press at 30% of the track's width must give the value 30. Without a box the width counts as
  // 0 and the check fails.
  await volume.click({ position: { x: (trilho?.width ?? 0) * 0.3, y: 20 } });
  await expect(volume).toHaveAttribute('aria-valuenow', '30');

  for (const nome of ['Agenda', 'Início', 'Perfil']) {
    await aba(page, nome).click();
    await expect(barra(page)).toContainText('Pad em E');
  }
  await ouvir(page, 'E');
  await botao(page, 'Parar o pad').click();
  await expect(barra(page)).toBeHidden();
  await ouvir(page, SILENCIO);
});

test('a failed check of the access leaves the pad on; who signs out takes it along', async ({
  page,
  igreja,
}) => {
  // The clock is taken over before the page loads, so the page's own timers run on it from the
  // start.
  await page.clock.install();
  await abrir(page, 'ana', '/ministries/louvor?aba=ferramentas');
  await tocar(page).click();
  await ouvir(page, 'G');

  // Refuses every check until `volta()` is called, so that the app gives up and shows its error
  // page.
  const volta = igreja.disturb('GET /api/atualizacoes', { kind: 'refused', status: 503 });
  await ateVer(page, titulo(page, 'Não foi possível carregar sua sessão'));
  await ouvir(page, 'G');
  volta();
  await botao(page, 'Tentar de novo').click();
  await expect(barra(page)).toBeVisible();

  await aba(page, 'Perfil').click();
  await botao(page, 'Sair').click();
  await ouvir(page, SILENCIO);
});

test('played from a service, the pad goes on to the key of each next song', async ({
  page,
  igreja,
}) => {
  const { escalas, musicas } = igreja.church;
  const hoje = escalas.get('louvor-2027-03-10');
  const [primeira, segunda, terceira, semTom] = hoje?.musicas ?? [];
  if (!hoje || !primeira || !segunda || !terceira || !semTom) throw new Error('Songs are missing.');
  // The song without a key is put in second place, between songs that have one. Moving on has to
  // pass over it without losing the pad.
  escalas.change(hoje.id, { musicas: [primeira, semTom, segunda, terceira] });
  // Names the key by its semitone in the same list that `tomQueSoa` uses, so both sides agree on
  // the spelling.
  const tomDe = ({ musica_id }: typeof primeira) =>
    TONS_MAIORES[analisarTom(musicas.get(musica_id)?.versoes[0]?.tom)?.semitom ?? -1] ?? '';
  const proxima = () => botao(page, 'Próxima música').click();

  await abrir(
    page,
    'ana',
    `/ministries/musica?ministerio=min-louvor&musica=${primeira.musica_id}&escala=${hoje.id}&vez=1`,
  );
  const doTom = page.getByTestId('musica-pad-no-tom');
  await doTom.click();
  await ouvir(page, tomDe(primeira));
  await proxima();
  await expect(doTom).toBeHidden();
  await expect(barra(page)).toContainText('Tocando · segue o culto');
  await proxima();
  await ouvir(page, tomDe(segunda));
  await proxima();
  await ouvir(page, tomDe(terceira));

  await doTom.click();
  await ouvir(page, SILENCIO);
  await botao(page, 'Música anterior').click();
  // The label is awaited so that the page has settled on the earlier song. Only then does a single
  // reading show that a pad stopped by hand doesn't start again with the next change of song.
  await expect(doTom).toHaveAttribute('aria-label', /^Tocar/);
  expect(await tomQueSoa(page)).toBe(SILENCIO);
});
