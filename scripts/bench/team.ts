/*
 * Measures how busy the page's thread is when a leader works with a small team and with a large
 * one: opening the list, typing in its search and marking attendance. `fill` enlarges the team in
 * a fresh local church, `measure` walks through the three tasks in turn and keeps the median of
 * each, and `team` prints them with a column for each size.
 */
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, median, memberAt } from './member';
import { busyWith } from './schedules';

const SIZES = [30, 300];
const ROUNDS = 5;

/** Makes the worship team that large; a day's service has nobody marked yet. */
function fill({ church }: RunningChurch, people: number) {
  const { pessoas, vinculos } = church;
  const one = pessoas.get('pessoa-bruna');
  const place = vinculos.get('min-louvor-bruna');
  if (!one || !place) throw new Error('The church knows nobody to copy.');
  const there = vinculos.rows().filter(({ ministerio_id }) => ministerio_id === 'min-louvor');
  // Counting starts at the members already there, so `people` is the final size: with 12 present
  // and 30 wanted, numbers 12 to 29 are added. A team that is already large enough stays as it is.
  for (let i = there.length; i < people; i++) {
    const id = `pessoa-de-numero-${i}`;
    pessoas.put({ ...one, id, nome: `Estêvão de número ${i}` });
    vinculos.put({ ...place, id: `min-louvor-${i}`, pessoa_id: id });
  }
}

async function measure(files: string, people: number, executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, people);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'davi@orvu.test',
    executablePath,
  );
  await devTools.send('Performance.enable');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const cost = (work: () => Promise<unknown>) => busyWith(page, devTools, work);
  const times = new Map<string, number>();
  const address = (section: string) =>
    `${church.url}/ministries/gestao/${section}?ministerio=min-louvor`;

  await page.goto(`${church.url}/ministries/louvor?aba=time`);
  await button('Gerenciar equipe').waitFor();
  await slowDown();
  const openings = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Only the opening is measured. The way back stays outside `cost`, and ends when the button
    // for the next round is there again.
    openings.push(
      await cost(async () => {
        await button('Gerenciar equipe').click();
        await button(/^Opções de/)
          .first()
          .waitFor();
      }),
    );
    await button('Voltar para Louvor').click();
    await button('Gerenciar equipe').waitFor();
  }
  times.set('opening the list', median(openings));

  // The last round ended outside the list, so it is opened once more for the search.
  await button('Gerenciar equipe').click();
  await page.getByPlaceholder('Buscar na equipe').focus();
  const letters = [];
  // The letters add up in one field, from "b" to "bruna", so the median covers searches that grow
  // narrower.
  for (const typed of 'bruna') letters.push(await cost(() => page.keyboard.press(typed)));
  times.set('a letter in the search', median(letters));

  await page.goto(address('presenca'));
  const marks = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Rounds 0, 2 and 4 press an absence and rounds 1 and 3 a presence, so neighbouring taps ask
    // for opposite marks.
    const mark = button(round % 2 ? /^Presente: / : /^Falta: /).first();
    await mark.waitFor();
    marks.push(await cost(() => mark.click()));
  }
  times.set('a tap on a mark', median(marks));
  await browser.close();
  await church.stop();
  return times;
}

/** The leaders' lists of a small team and of a large one, on a cheap phone. */
export async function team(files: string, executablePath?: string) {
  line('people in a team: thread busy with', ...SIZES);
  const all = [];
  for (const people of SIZES) all.push(await measure(files, people, executablePath));
  for (const what of all[0]?.keys() ?? []) {
    line(`  ${what}`, ...all.map((times) => `${(times.get(what) ?? 0).toFixed(0)} ms`));
  }
}

if (require.main === module) team(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
