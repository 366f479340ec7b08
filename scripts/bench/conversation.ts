/*
 * Compares a team conversation of 50 messages with one of 5000 on a slowed phone. For each size it
 * fills a fresh local server, times the opening of the conversation, then loads the full history
 * and measures live messages, typing and scrolling with it on screen. The phases share one page
 * and depend on their order: the openings come before the request for messages is rewritten, and
 * the rest need the long list that this brings. The results are printed side by side at the end.
 */
import type { Page } from '@playwright/test';
import type { Canal } from '@/local-church/conversas';
import { mensagemNaRede } from '@/local-church/conversas';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, memberAt, ms, pressUntil, scrollBy } from './member';
import { framesDuring, reportFrames } from './scroll';

const ROUNDS = 7;
const MESSAGES = [50, 5000];
/** Points a second: somebody who reads what came before. */
const SPEED = 3000;
/** Up and down over the same way, for the short conversation ends soon. */
const WAY = [-2000, 2000, -2000, 2000, -2000, 2000];

const LOUVOR = 'min-louvor';
const GENERAL: Canal = {
  canal: 'geral',
  conversa: `geral:${LOUVOR}`,
  ministerios: [LOUVOR],
  arquivado: false,
};

/** Leaves the team that many messages, written by everybody in turn; gives what writes one more. */
function fill({ church }: RunningChurch, count: number) {
  const { mensagens } = church;
  // Taken before the deletion below, since the new messages are copied from these. System messages
  // don't serve as models.
  const models = mensagens.rows().filter((m) => m.conversa === GENERAL.conversa && !m.sistema);
  for (const { id, conversa } of mensagens.rows()) {
    if (conversa === GENERAL.conversa) mensagens.delete(id);
  }
  const write = (i: number, at: number) => {
    // Takes the models in turn: with three of them, message 4 copies the one at index 1. With
    // none, the slice is empty and the error below is thrown.
    const [model] = models.slice(i % models.length);
    if (!model) throw new Error('No message to copy.');
    return mensagens.put({ ...model, id: `m-${i}`, criada_em: new Date(at).toISOString() });
  };
  const now = Date.now();
  // Puts the messages four minutes apart, oldest first. Of 50, the first is 200 minutes old and
  // the last is four, so a live message is newer than them all.
  for (let i = 0; i < count; i++) write(i, now - (count - i) * 240_000);
  let next = count;
  return () => {
    // Stores the message and also publishes it to the ministry, as an open page learns of it
    // through the publication. The counter goes on from count, so no id is used twice.
    const mensagem = mensagemNaRede(church, GENERAL, write(next++, Date.now()));
    church.publish(LOUVOR, { tipo: 'mensagem', canal: GENERAL.canal, mensagem });
  };
}

/** The longest time for which the screen stood still in the second after something, in milliseconds. */
async function standstillAfter(page: Page, happens: () => void): Promise<number> {
  // Not awaited yet: the frames must already be watched when the message goes out, or its
  // standstill could be missed.
  const longest = page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const start = performance.now();
        let last = start;
        let most = 0;
        const look = () => {
          const now = performance.now();
          // Keeps the widest gap between two frames: frames at 0, 16 and 96 ms give 80.
          most = Math.max(most, now - last);
          last = now;
          if (now - start < 1000) requestAnimationFrame(look);
          else resolve(most);
        };
        requestAnimationFrame(look);
      }),
  );
  happens();
  return longest;
}

/** Milliseconds from each key to the picture with its letter. */
const watchTyping = (page: Page) =>
  page.evaluateHandle(() => {
    const times: number[] = [];
    const typed = ({ timeStamp }: Event) => {
      // The event's timeStamp and performance.now() share a clock, so the difference includes the
      // time that the key waited for a busy thread.
      requestAnimationFrame(() => times.push(performance.now() - timeStamp));
    };
    // Listens in the capture phase, so a handler further down that stops the event can't hide it.
    addEventListener('keydown', typed, { capture: true });
    return times;
  });

async function measure(files: string, count: number, executablePath?: string) {
  const church = await startChurch({ files });
  const write = fill(church, count);
  const phone = await memberAt(church.url, 'ana@orvu.test', executablePath);
  const { browser, page, devTools, slowDown } = phone;
  const row = '[aria-label^="Geral,"]';
  const message = '[role="article"]';
  await page.goto(`${church.url}/ministries/louvor?aba=conversa`);
  await page.locator(row).waitFor();
  await slowDown();

  const opening: number[] = [];
  const open = async () => {
    // The second after it lies outside the measured time and lets the page finish before it is
    // closed again.
    opening.push(await pressUntil(page, row, message));
    await page.waitForTimeout(1000);
  };
  const close = async () => {
    await page.getByRole('button', { name: 'Voltar', exact: true }).click();
    // Waits until the messages have left the page; otherwise the next opening would find the old
    // ones at once.
    await page.locator(message).first().waitFor({ state: 'detached' });
  };
  for (let round = 0; round < ROUNDS; round++) {
    await open();
    await close();
  }

  // From here on as if the member had scrolled up to the very first message.
  await page.route('**/mensagens?limite=50', (route) =>
    route.continue({ url: route.request().url().replace('=50', `=${count}`) }),
  );
  // Opened once more so that the request passes through the rewritten route and asks for count
  // messages instead of 50.
  await open();
  // Drops that opening from the times, because it loaded the whole history.
  opening.pop();
  await page.waitForTimeout(4000);

  const live: number[] = [];
  for (let round = 0; round < ROUNDS; round++) live.push(await standstillAfter(page, write));

  const typing = await watchTyping(page);
  await page.getByRole('textbox').click();
  // The pause between keys gives a letter time to be drawn before the next one comes.
  await page.keyboard.type('Chego em dez minutos', { delay: 150 });
  const letters = await typing.jsonValue();

  const frames = await framesDuring(browser, () => scrollBy(devTools, WAY, SPEED));
  await browser.close();
  await church.stop();
  return { count, opening, live, letters, frames };
}

/** A team that has written for a month, and one that has for years. */
export async function conversation(files: string, executablePath?: string) {
  const results: Awaited<ReturnType<typeof measure>>[] = [];
  // One size after the other, so that two browsers don't slow each other down.
  for (const count of MESSAGES) results.push(await measure(files, count, executablePath));
  line('messages of a conversation', ...results.map(({ count }) => count));
  line('  opening it', ...results.map(({ opening }) => ms(opening)));
  line('  a live message: longest standstill', ...results.map(({ live }) => ms(live)));
  line('  a typed letter', ...results.map(({ letters }) => ms(letters)));
  reportFrames(results.map(({ frames }) => frames));
}

if (require.main === module) conversation(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
