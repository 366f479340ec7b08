import type { Locator, Page } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { line, memberAt, ms, openPhone } from './member';

const ROUNDS = 9;

/** As little as a page can do: it plays one sound when it is touched. */
const BARE = `<button style="width: 200px; height: 200px">Som</button><script>
  const context = new AudioContext({ sampleRate: 48000 });
  const sound = context.createBuffer(1, 4800, 48000);
  document.onclick = () => context.resume();
  document.querySelector('button').ontouchstart = () => {
    const source = context.createBufferSource();
    source.buffer = sound;
    source.connect(context.destination);
    source.start();
  };
</script>`;

/** Milliseconds from each touch to the moment for which the page has ordered the next sound. */
const watchSounds = (page: Page) =>
  page.evaluateHandle(() => {
    const times: number[] = [];
    let touched = 0;
    const note = ({ timeStamp }: Event) => {
      touched = timeStamp;
    };
    addEventListener('touchstart', note, { capture: true });
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (when = 0, ...rest) {
      const ahead = Math.max(0, when - this.context.currentTime);
      if (touched) times.push(performance.now() - touched + 1000 * ahead);
      touched = 0;
      return start.call(this, when, ...rest);
    };
    return times;
  });

/** Touches something again and again, and gives how long its sound takes. */
async function touch(page: Page, what: Locator) {
  // Not at the screen's edge, where the tab bar lies over it.
  await what.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const place = await what.boundingBox();
  if (!place) throw new Error('Nothing to touch.');
  const times = await watchSounds(page);
  for (let round = 0; round < ROUNDS; round++) {
    await page.touchscreen.tap(place.x + place.width / 2, place.y + 0.9 * place.height);
    await page.waitForTimeout(400);
  }
  return ms(await times.jsonValue());
}

/** From the finger to the sound on a cheap phone; `files` is the browser build's folder. */
export async function musicTools(files: string, executablePath?: string) {
  const bare = await openPhone(executablePath);
  await bare.page.goto(`data:text/html,${encodeURIComponent(BARE)}`);
  await bare.page.getByRole('button').click();
  await bare.slowDown();
  line('touch to the sound of a bare page', await touch(bare.page, bare.page.getByRole('button')));
  await bare.browser.close();

  const church = await startChurch({ files });
  const { browser, page, slowDown } = await memberAt(church.url, 'ana@orvu.test', executablePath);
  await page.goto(`${church.url}/ministries/louvor?aba=ferramentas`);
  const key = page.getByRole('button', { name: 'Lá, A' });
  // A browser lets nothing sound before the page has been touched, and the notes take their time.
  await page.getByRole('heading', { name: 'Piano' }).click();
  await page.waitForTimeout(2000);
  await slowDown();
  line('  of the piano', await touch(page, key));
  // Every other touch stops it.
  line('  of the metronome', await touch(page, page.getByTestId('ferramentas-metronomo-tocar')));
  await browser.close();
  await church.stop();
}

if (require.main === module) musicTools(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
