/*
 * Measures how long a press in the agenda takes to settle, in a church with 200 events and in one
 * with 2000. Each size gets a local server of its own, whose store is filled up with copies of one
 * event before a member's page opens. The page is slowed once the agenda is showing, and the
 * presses are then timed inside it.
 */
import { startChurch } from '@/local-church/server';
import { line, memberAt, ms } from './member';

const ROUNDS = 9;
const DAY = 86_400_000;

/** Four a week, as a church has them: the more there are, the further back they go. */
const dayOf = (event: number) =>
  new Date(Date.now() + (200 - event) * 1.75 * DAY).toISOString().slice(0, 10);

/** What a touch in the agenda costs on a cheap phone; `files` is the browser build's folder. */
export async function agenda(files: string, executablePath?: string) {
  for (const events of [200, 2000]) {
    const church = await startChurch({ files });
    const { eventos } = church.church;
    const [model] = eventos.rows();
    if (!model) throw new Error('The church has no event to copy.');
    // Counts on from the events already there, so the total comes to the wanted size. By dayOf,
    // event 200 falls on today and event 204 a week ago.
    for (let event = eventos.rows().length; event < events; event++) {
      eventos.put({
        ...model,
        id: `bench-${event}`,
        data: dayOf(event),
        tipo: event % 3 ? 'culto' : 'curso',
      });
    }

    const { browser, page, slowDown } = await memberAt(church.url, 'ana@orvu.test', executablePath);
    await page.getByRole('tab', { name: 'Agenda' }).click();
    await page
      .getByRole('group', { name: /, \d+ de / })
      .first()
      .waitFor();
    await slowDown();

    /** Milliseconds from the press until nothing on the page changes any more. */
    const press = (name: string | RegExp) =>
      page
        .getByRole('button', { name, exact: true })
        .first()
        .evaluate(
          (button) =>
            new Promise<number>((resolve) => {
              const pressed = performance.now();
              // Every change restarts the 300 ms wait, but the result runs to the last change and
              // leaves the wait out. The press has to change something, since the first change
              // starts the timer.
              const changes = new MutationObserver(() => {
                const changed = performance.now();
                clearTimeout(end);
                end = setTimeout(() => {
                  changes.disconnect();
                  resolve(changed - pressed);
                }, 300);
              });
              // Declared after the callback that uses it, which works because the observer can't
              // call back before this code has finished.
              let end: ReturnType<typeof setTimeout> | undefined;
              changes.observe(document, { subtree: true, childList: true, attributes: true });
              (button as HTMLElement).click();
            }),
        );
    const measure = async (name: string, presses: (string | RegExp)[]) => {
      const times: number[] = [];
      for (let round = 0; round < ROUNDS; round++) {
        // Both presses of a pair are timed, which makes 18 times in nine rounds; the second one
        // brings back the view for the next round.
        for (const button of presses) times.push(await press(button));
      }
      line(`agenda of ${events} events: ${name}`, ms(times));
    };
    // The button's own label is read below because press finds buttons by their accessible name.
    const today = page.getByLabel('Próximos 7 dias').getByRole('button').first();
    await measure('a filter', ['Cultos', 'Tudo']);
    await measure('a day', [(await today.getAttribute('aria-label')) ?? '']);
    await measure('the month', ['Mês', 'Lista']);
    await browser.close();
    await church.stop();
  }
}

if (require.main === module) agenda(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
