/*
 * Measures how long the page's thread is busy with a list of children: opening it first, opening
 * it again, and typing in its search. The church's own children are replaced before anybody signs
 * in, by a function that jobs.ts uses too. One page then serves all the steps in a fixed order,
 * since a first opening can be had only once per load, and the phone is slowed when that page is
 * ready.
 */
import { retrato } from '@/local-church/desenhos';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { costOfALetter } from './finance';
import { median, memberAt, setBeside } from './member';
import { busyWith } from './schedules';

const SIZES = [60, 300];
const ROUNDS = 5;
/** As large as the app sends them. */
const PHOTO_SIDE = 320;

export function fillWithChildren({ church }: RunningChurch, children: number) {
  const { criancas } = church;
  const [model] = criancas.rows();
  if (!model) throw new Error('The church has no child to copy.');
  for (const { id } of criancas.rows()) criancas.delete(id);
  // Three pictures are drawn once and handed out in turn, so among 300 children each picture
  // appears 100 times. Every row still carries its photo as text, within the data URL.
  const photos = ['#2989c8', '#b0579c', '#2f8a73'].map(
    (background) =>
      `data:image/png;base64,${retrato(background, '#b47a55', '#3a2416', '#f4e3b5', PHOTO_SIDE).toString('base64')}`,
  );
  for (let i = 0; i < children; i++) {
    // The measurement here and the allergy job in jobs.ts find a child by the start of this name,
    // so they have to change with it.
    const nome = `Criança de número ${i}`;
    criancas.put({ ...model, id: `bench-${i}`, nome, foto: photos[i % photos.length] ?? null });
  }
}

async function measure(files: string, children: number, executablePath?: string) {
  const church = await startChurch({ files });
  fillWithChildren(church, children);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'kezia@orvu.test',
    executablePath,
  );
  await devTools.send('Performance.enable');
  const cost = (work: () => Promise<unknown>) => busyWith(page, devTools, work);
  await page.goto(`${church.url}/ministries/kids-ministerio?aba=gestao`);
  const section = page.getByRole('button', { name: /^Crianças e responsáveis/ });
  await section.waitFor();
  await slowDown();
  const open = () =>
    cost(async () => {
      await section.click();
      await page
        .getByRole('button', { name: /^Criança de número/ })
        .first()
        .waitFor();
    });
  const times = new Map([['opened for the first time', await open()]]);

  const openings = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Going back and coming to rest stay outside the cost, so that only the opening is counted.
    await page.getByRole('button', { name: 'Voltar para Kids' }).click();
    await page.waitForTimeout(1000);
    openings.push(await open());
  }
  times.set('opened again', median(openings));
  // The last round left the list open, which the search needs.
  await page.getByLabel('Buscar', { exact: true }).focus();
  times.set('a letter of the search', await costOfALetter(page, devTools, 'numero'));
  await browser.close();
  await church.stop();
  return times;
}

/** The list of all children on a cheap phone, each with a photo. */
export const kids = (files: string, executablePath?: string) =>
  setBeside('children with photos: thread busy with', SIZES, (children) =>
    measure(files, children, executablePath),
  );

if (require.main === module) kids(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
