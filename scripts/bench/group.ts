/*
 * Times two screens of one group, its current study and its prayer requests, with little data and
 * with much. For each size a church is started and filled before a member signs in, and the phone
 * is slowed only after that, so signing in runs at full speed. Each measurement gives its medians
 * by label, which setBeside prints in columns. The sizes and the two tables follow one another, so
 * that no two of these browsers compete for the machine.
 */
import { type RunningChurch, startChurch } from '@/local-church/server';
import { median, memberAt, pressUntil, setBeside } from './member';
import { EMPTY, go } from './ministry';
import { busyWith } from './schedules';

/**
 * No size may be smaller than ROUNDS, for each round ticks a lesson of its own: five rounds press
 * licao-0 to licao-4, which is all that the small study has.
 */
const LESSONS = [5, 100];
const REQUESTS = [50, 2000];
const ROUNDS = 5;
const JOVENS = 'min-jovens';

/** Gives the group's current study that many lessons, none of them done. */
function fillStudy({ church }: RunningChurch, lessons: number) {
  const study = church.estudos
    .rows()
    .find(({ atual, ministerio_id }) => atual && ministerio_id === JOVENS);
  if (!study) throw new Error('The church has changed.');
  church.estudos.change(study.id, {
    licoes: Array.from({ length: lessons }, (_, i) => ({
      id: `licao-${i}`,
      ordem: i + 1,
      titulo: `Lição de número ${i + 1}`,
    })),
  });
}

async function measureStudy(files: string, lessons: number, executablePath?: string) {
  const church = await startChurch({ files });
  fillStudy(church, lessons);
  const { browser, page, slowDown } = await memberAt(church.url, 'ana@orvu.test', executablePath);
  await slowDown();
  const openings = [];
  for (let round = 0; round < ROUNDS; round++) {
    openings.push(await go(page, '/ministries/jovens?aba=estudos'));
    // Leaves the study again, so that the next round has something to open; the time of this step
    // is not kept.
    await go(page, EMPTY);
  }
  await go(page, '/ministries/jovens?aba=estudos');
  const ticks = [];
  for (let round = 0; round < ROUNDS; round++) {
    const row = `[data-testid="study-lesson-row-licao-${round}"]`;
    // The one before has been saved.
    await page
      .locator('[data-testid="study-continue-button"]:not([aria-disabled="true"])')
      .waitFor();
    // pressUntil ends at the first match, so a row ticked already would stop its clock at once.
    // That is why each round takes another lesson.
    ticks.push(await pressUntil(page, row, `${row}[aria-checked="true"]`));
  }
  await browser.close();
  await church.stop();
  return new Map([
    ['opening it: longest standstill', median(openings)],
    ['press to the tick', median(ticks)],
  ]);
}

/** Leaves the church that many prayer requests, every other one of them the group's. */
function fillRequests({ church }: RunningChurch, requests: number) {
  const { pedidosDeOracao } = church;
  const model = pedidosDeOracao.rows().find(({ anonimo }) => !anonimo);
  if (!model) throw new Error('No request to copy.');
  for (const { id } of pedidosDeOracao.rows()) pedidosDeOracao.delete(id);
  for (let i = 0; i < requests; i++) {
    // Odd numbers go to another group, so 50 requests leave 25 for this one. Each is an hour older
    // than the one before, and none starts featured, whatever the model was.
    pedidosDeOracao.put({
      ...model,
      id: `pedido-${i}`,
      ministerio_id: i % 2 ? 'min-mulheres' : JOVENS,
      created_at: new Date(Date.now() - i * 3_600_000).toISOString(),
      destaque: false,
    });
  }
}

async function measureRequests(files: string, requests: number, executablePath?: string) {
  const church = await startChurch({ files });
  fillRequests(church, requests);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'davi@orvu.test',
    executablePath,
  );
  await devTools.send('Performance.enable');
  await slowDown();
  const list = `/ministries/gestao/oracao?ministerio=${JOVENS}`;
  const openings = [];
  for (let round = 0; round < ROUNDS; round++) {
    openings.push(await go(page, list));
    await go(page, EMPTY);
  }
  await go(page, list);
  const features = [];
  for (let round = 0; round < ROUNDS; round++) {
    features.push(
      await busyWith(page, devTools, async () => {
        // Listens before the press, since a reply that came earlier than the listener would be
        // missed. Waiting for it within the work makes the second reading part of the cost.
        const readAgain = page.waitForResponse(/pedidos-oracao\?/);
        await page.getByRole('button', { name: 'Destacar', exact: true }).first().click();
        await readAgain;
      }),
    );
  }
  await browser.close();
  await church.stop();
  return new Map([
    ['opening them: longest standstill', median(openings)],
    ['featuring one: thread busy with', median(features)],
  ]);
}

/** A group's study and its prayer requests on a cheap phone, with few and with many of them. */
export async function groupLife(files: string, executablePath?: string) {
  await setBeside('lessons of a study', LESSONS, (lessons) =>
    measureStudy(files, lessons, executablePath),
  );
  await setBeside("the whole church's prayer requests", REQUESTS, (requests) =>
    measureRequests(files, requests, executablePath),
  );
}

if (require.main === module) groupLife(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
