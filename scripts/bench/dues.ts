/*
 * Measures how long the browser's thread is busy in a ministry's monthly dues, with 20 people and
 * with 200. For each size a fresh local server is filled, the treasurer's page is opened and
 * slowed, and years, search letters and amount letters are timed in that order. The medians go
 * back in a Map by name, and setBeside receives the function that measures one size.
 */
import { type RunningChurch, startChurch } from '@/local-church/server';
import { costOfALetter } from './finance';
import { median, memberAt, setBeside } from './member';
import { busyWith } from './schedules';

const SIZES = [20, 200];
const ROUNDS = 5;

/** Leaves the ministry that many people, all of them in arrears, and the treasurer. */
function fill({ church }: RunningChurch, people: number) {
  // One membership and one person serve as models. They are read before the deletion below, which
  // may take that very membership out of the store.
  const place = church.vinculos.rows().find((one) => one.ministerio_id === 'min-jovens');
  const person = church.pessoas.get('pessoa-joao');
  if (!place || !person) throw new Error('The church has changed.');
  for (const { id, ministerio_id, pessoa_id } of church.vinculos.rows()) {
    // Larissa's membership stays, as the page is opened with her account.
    if (ministerio_id === 'min-jovens' && pessoa_id !== 'pessoa-larissa') {
      church.vinculos.delete(id);
    }
  }
  for (let i = 0; i < people; i++) {
    const id = `membro-${i}`;
    // Starting at 1000 gives the names equal length at both sizes: from 1000 to 1019, or to 1199.
    church.pessoas.put({ ...person, id, nome: `Membro de número ${1000 + i}` });
    church.vinculos.put({ ...place, id, pessoa_id: id });
  }
}

async function measure(files: string, people: number, executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, people);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'larissa@orvu.test',
    executablePath,
  );
  // The protocol's performance figures have to be switched on before they can be read.
  await devTools.send('Performance.enable');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await page.goto(`${church.url}/ministries/gestao/mensalidades?ministerio=min-jovens`);
  const person = button(/^Membro de número/).first();
  await person.waitFor();
  await slowDown();

  const openings = [];
  for (let round = 1; round <= ROUNDS; round++) {
    // A press moves on by one year, so round 1 waits for next year's total and round 5 for the
    // fifth year ahead. The year in the label shows that the new page has replaced the old one.
    const year = Number(church.church.agora().dia.slice(0, 4)) + round;
    openings.push(
      await busyWith(page, devTools, async () => {
        await button('Próximo ano').click();
        await page.getByLabel(`Recebido em ${year}: R$ 0,00`).waitFor();
        await person.waitFor();
      }),
    );
  }
  const times = new Map([['opening a year', median(openings)]]);
  await page.getByPlaceholder('Buscar pessoa').focus();
  times.set('a letter of the search', await costOfALetter(page, devTools, 'membro'));
  // The form is opened after the search has been timed, so that it adds nothing to the cost of
  // those letters.
  await button('Registrar pagamento').click();
  await button(/^Escolher Membro/)
    .first()
    .click();
  await page.getByLabel('Valor recebido (R$)').focus();
  times.set('a letter of an amount', await costOfALetter(page, devTools, '123456'));
  await browser.close();
  await church.stop();
  return times;
}

/** A ministry's monthly dues on a cheap phone, with few people and with many. */
export const dues = (files: string, executablePath?: string) =>
  setBeside("people's monthly dues: thread busy with", SIZES, (people) =>
    measure(files, people, executablePath),
  );

if (require.main === module) dues(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
