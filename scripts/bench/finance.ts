/*
 * Measures how long the browser's thread is busy in a ministry's cash book, with 50 entries in the
 * month and with 500. A fresh local server is filled for each size, then one page goes through
 * opening the month, typing a reason for a reversal and typing a new entry. The letter measurement
 * is exported because the benchmark of the dues uses it too.
 */
import type { CDPSession, Page } from '@playwright/test';
import { completo } from '@/local-church/livro';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { median, memberAt, setBeside } from './member';
import { busyWith } from './schedules';

const SIZES = [50, 500];
const ROUNDS = 5;

/** Leaves the ministry that many entries in the current month. */
function fill({ church }: RunningChurch, entries: number) {
  const { dia } = church.agora();
  // Clears the current month by the start of the date, such as "2026-03", in every ministry.
  // Earlier months stay as they are.
  for (const { id, data } of church.lancamentos.rows()) {
    if (data.startsWith(dia.slice(0, 7))) church.lancamentos.delete(id);
  }
  for (let i = 0; i < entries; i++) {
    const entry = {
      id: `lancamento-${i}`,
      ministerio_id: 'min-jovens',
      tipo: i % 3 ? 'entrada' : 'saida',
      valor_centavos: 1000 + i,
      data: dia,
      forma: 'pix',
      categoria: i % 3 ? null : 'alimentacao',
      descricao: `Lançamento de número ${i}`,
      criado_por: 'pessoa-larissa',
    } as const;
    church.lancamentos.put(completo(entry, `${dia}T10:00:00Z`));
  }
}

/** Of one typed into the field that has the cursor. */
export async function costOfALetter(page: Page, devTools: CDPSession, word: string) {
  const letters = [];
  // The keys are measured one by one, and the median keeps a single slow letter from deciding the
  // result. The caller has to focus the field first.
  for (const typed of word) {
    letters.push(await busyWith(page, devTools, () => page.keyboard.press(typed)));
  }
  return median(letters);
}

async function measure(files: string, entries: number, executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, entries);
  const { browser, page, devTools, slowDown } = await memberAt(
    church.url,
    'larissa@orvu.test',
    executablePath,
  );
  await devTools.send('Performance.enable');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const cost = (work: () => Promise<unknown>) => busyWith(page, devTools, work);
  const letter = () => costOfALetter(page, devTools, 'oferta');
  await page.goto(`${church.url}/ministries/gestao/caixa?ministerio=min-jovens`);
  const entry = button(/^Lançamento de número/).first();
  await entry.waitFor();
  await slowDown();

  const openings = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Leaving the month isn't timed. The entry must be gone before the way back is measured, or
    // the wait for it would end at once, and the half second lets leftover work finish.
    await button('Mês anterior').click();
    await entry.waitFor({ state: 'hidden' });
    await page.waitForTimeout(500);
    openings.push(
      await cost(async () => {
        await button('Próximo mês').click();
        await entry.waitFor();
      }),
    );
  }
  const times = new Map([['opening the month', median(openings)]]);
  // The entry is opened first, as the button for reversing it is looked for after that.
  await entry.click();
  await button(/^Estornar Lançamento/).click();
  const reason = page.getByLabel('Por que está sendo estornado?');
  await reason.focus();
  times.set('a letter of a reason', await letter());
  // The second form is timed on the same page, with the month's entries loaded as before.
  await button('Nova entrada').click();
  await page.getByLabel('Descrição').focus();
  times.set('a letter of a new entry', await letter());
  await browser.close();
  await church.stop();
  return times;
}

/** A month of a ministry's books on a cheap phone, with few entries and with many. */
export const cashBook = (files: string, executablePath?: string) =>
  setBeside("a month's entries: thread busy with", SIZES, (entries) =>
    measure(files, entries, executablePath),
  );

if (require.main === module) cashBook(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
