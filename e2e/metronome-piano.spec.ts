/*
 * Tests that listen to what the metronome and the piano play. The metronome is judged by recorded
 * samples, in which `entreCliques` finds the clicks and measures the time between them. The piano
 * is judged by the length of each sound it starts, from which `ouvirNotas` tells the note. Both
 * ways of listening have to be set up before the page is opened: `listen` and `ouvirNotas` come
 * before `abrir`.
 */
import { statSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { hear, listen } from './support/hearing';
import { abrir, botao, expect, test, titulo, usarOApp } from './support/test';

const FERRAMENTAS = '/ministries/louvor?aba=ferramentas';

/** The milliseconds between the clicks of the last half second and a bit. */
async function entreCliques(page: Page): Promise<number[]> {
  const [som] = await hear(page);
  if (!som) return [];
  const cliques: number[] = [];
  // Minus infinity makes the first loud sample count as the start of a click.
  let ultimoAlto = Number.NEGATIVE_INFINITY;
  for (const [i, amostra] of som.samples.entries()) {
    if (Math.abs(amostra) < 0.1) continue;
    // A click is a wave that swings through quiet samples too. A new one begins only after more
    // than a fiftieth of a second without a loud sample; at 48,000 samples a second that is 960 of
    // them.
    if (i - ultimoAlto > som.sampleRate / 50) cliques.push((1000 * i) / som.sampleRate);
    ultimoAlto = i;
  }
  // Leaving out the first click shifts the index by one, so `cliques[i]` is the one before. Clicks
  // at 100, 300 and 500 ms give [200, 200].
  return cliques.slice(1).map((clique, i) => Math.round(clique - (cliques[i] ?? 0)));
}

/** Nothing but clicks this far apart. */
const baterACada = (page: Page, ms: number) =>
  expect(async () => {
    const intervalos = await entreCliques(page);
    // The loop would pass an empty list, so at least two clicks must have been heard. A failure
    // only repeats the whole block with a new recording, by which time clicks of an earlier tempo
    // have gone.
    expect(intervalos.length).toBeGreaterThan(0);
    for (const intervalo of intervalos) expect(Math.abs(intervalo - ms)).toBeLessThan(4);
  }).toPass();

/**
 * Samples must be exactly 0, not just quiet. No recorded sound at all counts as silence as well.
 */
const silencio = (page: Page) =>
  expect
    .poll(async () => (await hear(page)).flatMap(({ samples }) => samples).some((a) => a !== 0))
    .toBe(false);

test('a metronome is set by hand, goes on while nobody looks, and never beats against another', async ({
  page,
}) => {
  await listen(page);
  await abrir(page, 'ana', FERRAMENTAS);
  const bpm = page.getByRole('textbox', { name: 'Batidas por minuto' });
  await bpm.fill('300');
  await botao(page, 'Começar o metrônomo').click();
  // 300 beats a minute are 60,000 / 300 = 200 ms apart, close enough for several clicks to fall
  // into one short recording.
  await baterACada(page, 200);

  const toque = page.getByTestId('ferramentas-metronomo-tap');
  await toque.scrollIntoViewIfNeeded();
  for (let i = 0; i < 5; i += 1) {
    await toque.tap();
    await page.waitForTimeout(220);
  }
  await expect(bpm).not.toHaveValue('300');
  // Five taps at least 220 ms apart give a tempo that depends on how fast the browser ran. It is
  // therefore read from the field, and the clicks are compared with that.
  const achado = Number(await bpm.inputValue());
  await baterACada(page, 60_000 / achado);

  await usarOApp(page, 'hidden');
  await page.waitForTimeout(1000);
  // Measured while the app is still hidden, after a second in which beats planned in advance could
  // have run out.
  await baterACada(page, 60_000 / achado);
  await usarOApp(page, 'visible');

  await page.getByRole('checkbox', { name: 'Tempo 3' }).click();
  await botao(page, 'Abrir o metrônomo em tela cheia').click();
  await expect(titulo(page, 'Metrônomo')).toBeVisible();
  // Opening the full screen must stop the metronome below it. Otherwise starting this one would
  // mix two rows of clicks, and the even gaps checked next would be broken.
  await silencio(page);
  await expect(page.getByTestId('metronomo-tempo-3')).toBeChecked();
  await expect(page.getByRole('slider', { name: `${achado} batidas por minuto, ` })).toBeVisible();
  await botao(page, 'Começar o metrônomo').click();
  await baterACada(page, 60_000 / achado);
  await botao(page, 'Voltar').click();
  await silencio(page);
  await expect(botao(page, 'Começar o metrônomo')).toBeVisible();
});

test('a song opens the metronome in its own tempo', async ({ page }) => {
  await abrir(page, 'ana', '/ministries/musica?ministerio=min-louvor&musica=musica-6');
  const andamento = botao(page, /BPM/);
  const [bpm] = /\d+/.exec((await andamento.getAttribute('aria-label')) ?? '') ?? [];
  const musica = await page.getByRole('heading').first().innerText();
  await andamento.click();
  // The tempo comes from the song's own button. Had no number been found there, `bpm` would be
  // undefined and this comparison would fail.
  await expect(page.getByRole('slider')).toHaveAttribute('aria-valuenow', String(bpm));
  await expect(page.getByText(musica).last()).toBeVisible();
  await botao(page, 'Voltar').click();
  await expect(andamento).toBeVisible();
});

test('the dial, the buttons and the bars of the full-screen metronome', async ({ page }) => {
  // 297 lies just under the upper limit of 300, so a few steps are enough to reach it.
  await abrir(page, 'ana', '/ministries/metronomo?bpm=297&titulo=Vale&acentos=1,4');
  await expect(page.getByText('Vale')).toBeVisible();
  const bpm = page.getByRole('slider');
  const mais = botao(page, 'Mais 1 BPM (segure para mais 10)');
  await mais.click();
  await expect(bpm).toHaveAttribute('aria-valuenow', '298');
  // Held down, the button adds ten: 298 would become 308 and stops at 300.
  await mais.click({ delay: 700 });
  await expect(bpm).toHaveAttribute('aria-valuenow', '300');
  await expect(mais).toBeDisabled();

  const roda = await page.getByTestId('metronomo-roda').boundingBox();
  if (!roda) throw new Error('no dial');
  const [x, y] = [roda.x + roda.width / 2, roda.y + roda.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // A pull to the right at the limit leaves 300 standing. The pull back, to 70 pixels left of the
  // centre, ends at 290, sent in five steps like the movement of a hand.
  await page.mouse.move(x + 50, y);
  await expect(bpm).toHaveAttribute('aria-valuenow', '300');
  await page.mouse.move(x - 70, y, { steps: 5 });
  await page.mouse.up();
  await expect(bpm).toHaveAttribute('aria-valuenow', '290');
  await bpm.press('ArrowUp');
  await expect(bpm).toHaveAttribute('aria-valuenow', '291');

  await page.getByRole('tab', { name: '6/8' }).click();
  await expect(page.getByText(/^Em 6\/8 o BPM conta/)).toBeVisible();
  await expect(page.getByRole('checkbox', { name: /^Tempo/, checked: true })).toHaveCount(2);
  await page.getByRole('tab', { name: '3/4' }).click();
  await expect(page.getByText('Toque num tempo')).toBeVisible();
  await botao(page, 'Tirar todos os acentos').click();
  await expect(botao(page, 'Acentuar o tempo 1')).toBeVisible();
});

/** How long a note sounds tells which one it is: each has a length of its own. */
const segundosDaNota = (nota: number) =>
  (statSync(`assets/sons/piano-${nota}.wav`).size - 44) / 2 / 24_000;

/** The notes that the page has begun to play. */
async function ouvirNotas(page: Page) {
  // Runs before the page's own scripts at each load, so no note can start unnoticed; the list
  // begins empty again after a new load.
  await page.addInitScript(() => {
    const tocadas: number[] = [];
    Object.assign(globalThis, { tocadas });
    const { start } = AudioBufferSourceNode.prototype;
    // A plain function and not an arrow, because `this` is the sound being started. Its length is
    // noted, and then the real `start` is called with the same arguments, so the page still plays.
    AudioBufferSourceNode.prototype.start = function (...quando) {
      tocadas.push(this.buffer?.duration ?? 0);
      return start.apply(this, quando);
    };
  });
  return async () => {
    const tocadas = await page.evaluate<number[]>('tocadas');
    return tocadas.map((segundos) => {
      const notas = Array.from({ length: 49 }, (_, i) => 36 + i);
      // Compares with the 49 files from 36 to 84. A file of 48,044 bytes, for example, lasts
      // (48,044 - 44) / 2 / 24,000 = 1 second. The 2 ms leave room for a length that shifts a
      // little when the sound is decoded. Without a match the result is undefined, which fails the
      // comparison.
      return notas.find((nota) => Math.abs(segundosDaNota(nota) - segundos) < 0.002);
    });
  };
}

test('on the turned piano every key gives its own note, and the bars are gone until it closes', async ({
  page,
}) => {
  const notas = await ouvirNotas(page);
  await abrir(page, 'ana', FERRAMENTAS);
  await botao(page, /^Abrir o piano com duas oitavas/).click();
  await expect(page.getByText('C3 a C5')).toBeVisible();
  await expect(page.getByRole('tablist')).toHaveCount(0);

  const teclas = await page.getByRole('button', { name: /, [A-G][#b]?$/ }).all();
  const lugares = await Promise.all(teclas.map((tecla) => tecla.boundingBox()));
  // On the turned piano the keys run down the screen. Sorted by their middles, black and white
  // ones alternate as they do in pitch, so tapping from top to bottom must give rising notes.
  const deCimaABaixo = lugares
    .flatMap((lugar) => lugar ?? [])
    .map(({ x, y, height }) => ({ x: x + 20, y: y + height / 2 }))
    .sort((a, b) => a.y - b.y);
  for (const { x, y } of deCimaABaixo) await page.touchscreen.tap(x, y);
  // Two octaves with both ends, 48 to 72. The lists are compared in order, so a silent key, a
  // doubled note or two keys exchanged would all fail.
  const todas = Array.from({ length: 25 }, (_, i) => 48 + i);
  await expect.poll(notas).toEqual(todas);

  // In a wide window it stands upright.
  await page.setViewportSize({ width: 844, height: 390 });
  const sol = botao(page, 'Sol, G').first();
  await expect(async () => {
    const { width, height } = (await sol.boundingBox()) ?? { width: 0, height: 0 };
    expect(height).toBeGreaterThan(width);
  }).toPass();
  // Measured again only after the key has been seen upright, since a box read during the change
  // would send the tap elsewhere.
  const { x = 0, y = 0, height = 0 } = (await sol.boundingBox()) ?? {};
  await page.touchscreen.tap(x + 10, y + height - 10);
  // Sol lies seven half steps above the lowest key: 48 + 7 = 55.
  await expect.poll(notas).toEqual([...todas, 55]);
  await page.setViewportSize({ width: 390, height: 844 });

  await botao(page, 'Oitavas mais agudas').click();
  await expect(page.getByText('C4 a C6')).toBeVisible();
  await expect(botao(page, 'Oitavas mais agudas')).toBeDisabled();
  await botao(page, 'Fechar o piano').click();
  await expect(page.getByRole('tablist', { name: 'Abas do app' })).toBeVisible();
});

test('two fingers play on the piano of the tools, slide over its keys, and leave the page where it is', async ({
  page,
}) => {
  const notas = await ouvirNotas(page);
  await abrir(page, 'ana', FERRAMENTAS);
  const lugarDe = async (nome: string) => {
    const { x, y, width, height } = (await botao(page, nome).first().boundingBox()) ?? {
      x: 0,
      y: 0,
      width: 0,
      height: 0,
    };
    // Ten pixels above the lower edge, where a white key isn't covered by black ones.
    return { x: x + width / 2, y: y + height - 10 };
  };
  // The places are measured from the window's edge, so the piano has to be in view before they are
  // read.
  await botao(page, 'Dó, C').first().scrollIntoViewIfNeeded();
  const [c, d, e, g] = await Promise.all(['Dó, C', 'Ré, D', 'Mi, E', 'Sol, G'].map(lugarDe));
  if (!c || !d || !e || !g) throw new Error('no keys');
  // Playwright's touchscreen only taps with one finger, so the touches are sent through the
  // browser's own protocol.
  const celular = await page.context().newCDPSession(page);
  // Each call names all fingers then on the glass, and a finger is known by its place in the list.
  // Whoever leaves one out or changes the order lifts or swaps fingers.
  const tocar = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    ...dedos: { x: number; y: number }[]
  ) =>
    celular.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: dedos.map((dedo, id) => ({ ...dedo, id })),
    });

  await tocar('touchStart', c);
  await tocar('touchStart', c, g);
  await tocar('touchMove', d, g);
  await tocar('touchMove', e, { x: g.x, y: g.y - 5 });
  await tocar('touchMove', e, { x: g.x, y: g.y - 300 });
  await tocar('touchEnd');
  // The first finger plays 60 and the second 67; then the first slides on to 62 and 64. Moving the
  // second by 5 pixels within its key, or 300 pixels up, adds no note.
  await expect.poll(notas).toEqual([60, 67, 62, 64]);
  // The long pull upwards would scroll an ordinary page. The key is still where it was, so the
  // piano kept the gesture to itself.
  expect(await lugarDe('Dó, C')).toEqual(c);
});
