import type { Page } from '@playwright/test';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, memberAt, ms, scrollBy } from './member';
import { framesDuring, gapsDuring, reportFrames } from './scroll';

const ROUNDS = 5;
/** Points a second: flicks of the thumb, one after the other. */
const SPEED = 6000;
/** The long list goes by to its end; the short one, as a measure for it, up and down. */
const LISTS = [
  { songs: 20, way: Array.from({ length: 60 }, (_, i) => (i % 2 ? -1200 : 1200)) },
  { songs: 1000, way: [78_000] },
];
/** By them the first song of either list changes at each letter, and back. */
const KEYS = ['1', '0', 'Backspace', 'Backspace'];

const SONG = /^Canção \d/;

/** Leaves the ministry that many songs, all alike. */
function fill({ church: { musicas } }: RunningChurch, songs: number) {
  const [model] = musicas.rows();
  if (!model) throw new Error('No song to copy.');
  for (const { id } of musicas.rows()) musicas.delete(id);
  for (let i = 0; i < songs; i++) {
    musicas.put({ ...model, id: `musica-${i}`, titulo: `Canção ${i}`, capa: null });
  }
}

/** Milliseconds from each letter to the picture in which the list has followed. */
const watchTyping = (page: Page) =>
  page.evaluateHandle(() => {
    const times: number[] = [];
    const first = () => document.querySelector('[aria-label^="Canção"]')?.ariaLabel;
    let typed = 0;
    let before = first();
    const start = ({ timeStamp }: Event) => {
      typed = timeStamp;
      before = first();
    };
    addEventListener('keydown', start, { capture: true });
    new MutationObserver(() => {
      if (!typed || first() === before) return;
      const since = typed;
      typed = 0;
      requestAnimationFrame(() => times.push(performance.now() - since));
    }).observe(document.body, { subtree: true, childList: true, attributeFilter: ['aria-label'] });
    return times;
  });

async function measure(files: string, { songs, way }: (typeof LISTS)[number], path?: string) {
  const church = await startChurch({ files });
  fill(church, songs);
  const { browser, page, devTools, slowDown } = await memberAt(church.url, 'ana@orvu.test', path);
  await page.goto(`${church.url}/ministries/louvor?aba=repertorio`);
  const song = page.getByRole('button', { name: SONG });
  await song.first().waitFor();
  await slowDown();

  const watched = await watchTyping(page);
  await page.getByTestId('repertorio-busca').click();
  for (let round = 0; round < ROUNDS; round++) {
    for (const key of KEYS) {
      await page.keyboard.press(key);
      await page.waitForTimeout(500);
    }
  }
  const letters = await watched.jsonValue();

  const [there, back]: [number[], number[]] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    await song.first().click();
    await page.getByRole('heading', { name: SONG }).waitFor();
    const open = performance.now();
    await page.getByRole('button', { name: 'Voltar para Repertório' }).click();
    await song.first().waitFor();
    there.push(open - start);
    back.push(performance.now() - open);
  }

  const fling = () => scrollBy(devTools, way, SPEED);
  const frames = await framesDuring(browser, fling);
  await page.getByRole('button', { name: 'Atualizar o repertório' }).waitFor();
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  const elements = await page.evaluate(() => document.querySelectorAll('*').length);
  // Looking at each frame costs time itself, so it has a stretch of its own.
  await page.reload();
  await song.first().waitFor();
  await page.mouse.wheel(0, 500);
  const gaps = await gapsDuring(page, { row: '[aria-label^="Canção"]', y: 422 }, fling);

  await browser.close();
  await church.stop();
  return { songs, letters, there, back, frames, gaps, usedSize, elements };
}

/** A leader counts in, and a musician looks for the song: among twenty, and among a thousand. */
export async function repertoire(files: string, executablePath?: string) {
  const results: Awaited<ReturnType<typeof measure>>[] = [];
  for (const list of LISTS) results.push(await measure(files, list, executablePath));
  line('songs of a repertoire', ...results.map(({ songs }) => songs));
  line('  a typed letter until the list', ...results.map(({ letters }) => ms(letters)));
  line('  into a song', ...results.map(({ there }) => ms(there)));
  line('  and back', ...results.map(({ back }) => ms(back)));
  reportFrames(results.map(({ frames }) => frames));
  line('  ahead of the songs', ...results.map(({ gaps }) => gaps));
  line('  script memory', ...results.map(({ usedSize }) => `${(usedSize / 1e6).toFixed(1)} MB`));
  line('  elements', ...results.map(({ elements }) => elements));
}

if (require.main === module) repertoire(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
