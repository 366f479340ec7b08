/*
 * Measures a ministry's schedules with few and with many of them: the thread's time for each view
 * and filter, the bytes read on opening them again, and how smoothly they scroll. One page goes
 * through all the steps, so each begins where the one before ended, and the scrolling comes last,
 * with a filter applied. The measure of thread time is shared with group.ts and kids.ts. Results
 * are printed side by side when both sizes are done.
 */
import type { CDPSession, Page } from '@playwright/test';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, memberAt, scrollBy } from './member';
import { framesDuring, gapsDuring, reportFrames } from './scroll';

/**
 * The way of scrolling in measure depends on whether a size is above 100, so a new size has to
 * suit that choice.
 */
const SIZES = [20, 400];
const PEOPLE = 12;
const DAY_MS = 86_400_000;
/** After it nothing more comes of what was done. */
const SETTLED_MS = 1000;
/** What holds one row of a long list. */
const ROW = '[style^="top:"]';

/** Leaves the ministry that many schedules, half of them past, one a day. */
function fill({ church }: RunningChurch, schedules: number) {
  const people = church.pessoas.rows().slice(0, 60);
  const model = church.escalas.get(
    church.escalas.rows().find(({ musicas }) => musicas.length > 2)?.id ?? '',
  );
  if (!model) throw new Error('No schedule to copy.');
  for (const { id, ministerio_id } of church.escalas.rows()) {
    if (ministerio_id === 'min-louvor') church.escalas.delete(id);
  }
  for (let i = 0; i < schedules; i++) {
    // With 20 schedules, number 0 was ten days ago, number 10 is today and number 19 is nine days
    // ahead.
    const day = new Date(Date.now() + (i - schedules / 2) * DAY_MS).toISOString().slice(0, 10);
    // The team moves on by seven people a day: of 60, day 0 takes 0 to 11 and day 1 takes 7 to 18.
    // Nine roles go round, so places 9 to 11 repeat the first three. Every third place is
    // confirmed and the rest are null, unanswered rather than refused.
    church.escalas.put({
      ...model,
      id: `escala-${i}`,
      ministerio_id: 'min-louvor',
      nome: `Culto de número ${i}`,
      quando: { evento_id: null, data: day, hora: '19:00', local: 'Templo' },
      status: 'publicada',
      itens: Array.from({ length: PEOPLE }, (_, place) => ({
        pessoa_id: people[(i * 7 + place) % people.length]?.id ?? '',
        funcao: `Função ${place % 9}`,
        confirmada: (i + place) % 3 === 0 || null,
        precisa_substituto: false,
        motivo_substituto: null,
        manual: true,
      })),
    });
  }
}

/** How long the page's thread is busy with something, until nothing more comes of it. */
export async function busyWith(page: Page, devTools: CDPSession, work: () => Promise<unknown>) {
  // TaskDuration is a running total in seconds, so a cost is the difference of two readings: 1.25
  // before and 1.5 after make 250 ms. Callers have to send Performance.enable beforehand.
  const busy = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0) * 1000;
  };
  const before = await busy();
  await work();
  // Work that the page puts off until after the step still counts, while idle waiting adds no task
  // time.
  await page.waitForTimeout(SETTLED_MS);
  return (await busy()) - before;
}

async function measure(files: string, schedules: number, executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, schedules);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'davi@orvu.test',
    executablePath,
  );
  await devTools.send('Performance.enable');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await page.goto(`${church.url}/ministries/louvor?aba=gestao`);

  const cost = (work: () => Promise<unknown>) => busyWith(page, devTools, work);
  const tab = page.getByRole('tab', { name: /^Escalas/ });
  const away = page.getByRole('tab', { name: /^Gestão/ });
  // The page starts on the other tab, so that the first opening of the schedules is still to come
  // when the clock starts.
  await away.waitFor();
  await page.waitForTimeout(SETTLED_MS);
  await slowDown();
  const mode = async (name: string) => {
    await button(/^Modo de ver/).click();
    await page.getByRole('menuitem', { name }).click();
    await button(`Modo de ver: ${name}`).waitFor();
  };
  const times = new Map<string, number>();
  times.set('opened for the first time', await cost(() => tab.click()));
  await away.click();
  await page.waitForTimeout(SETTLED_MS);
  // Counting starts after the first opening, so only what the second one reads is included.
  let received = 0;
  await devTools.send('Network.enable');
  devTools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    received += encodedDataLength;
  });
  times.set('opened again', await cost(() => tab.click()));
  // Copied now, because the listener stays on and goes on adding during the later steps.
  const bytes = received;
  times.set('as a list', await cost(() => mode('Lista')));
  times.set('as a calendar', await cost(() => mode('Calendário')));
  times.set('by day', await cost(() => mode('Linha do tempo')));
  times.set('filters opened', await cost(() => button('Filtrar escalas').click()));
  await button(/^Funções/).click();
  await page.waitForTimeout(SETTLED_MS);
  times.set('a filter ticked', await cost(() => page.getByRole('checkbox').nth(3).click()));
  times.set('filters applied', await cost(() => button(/^Aplicar/).click()));

  // The short list, as a measure for the long one, up and down below what stands above it.
  const way = schedules > 100 ? [9000] : [2500, -1300, 1300, -1300, 1300, -1300];
  // Both ways add up to 9000 points, about six seconds at this speed, so the frame counts of the
  // two lists can be compared.
  const scroll = () => scrollBy(devTools, way, 1500);
  const frames = await framesDuring(browser, scroll);
  // Looking at each frame costs time itself, so it has a stretch of its own.
  const gaps = await gapsDuring(page, { row: ROW, y: 422 }, scroll);
  await browser.close();
  await church.stop();
  return { times, bytes, frames, gaps };
}

/** What a ministry's schedules cost on a cheap phone when there are many, beside a few. */
export async function manySchedules(files: string, executablePath?: string) {
  const results = [];
  for (const schedules of SIZES) results.push(await measure(files, schedules, executablePath));
  // The 12 is written out, so it has to change along with PEOPLE.
  line('schedules of 12 people', ...SIZES);
  for (const name of results[0]?.times.keys() ?? []) {
    line(`  ${name}`, ...results.map(({ times }) => `${times.get(name)?.toFixed(0)} ms`));
  }
  line('  read to open again', ...results.map(({ bytes }) => `${(bytes / 1e3).toFixed(0)} kB`));
  reportFrames(results.map(({ frames }) => frames));
  line('  ahead of the schedules', ...results.map(({ gaps }) => gaps));
}

if (require.main === module) manySchedules(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
