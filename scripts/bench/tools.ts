import type { Browser, Locator, Page } from '@playwright/test';
import { startChurch } from '@/local-church/server';
import { line, memberAt, ms, openPhone } from './member';
import { framesDuring } from './scroll';

const ROUNDS = 9;

/** As little as a page can do: it plays one sound when it is touched, and has a slider. */
const BARE = `<button style="width: 200px; height: 200px">Som</button><input type="range"><script>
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

/** Brings something to the middle of the screen: at its edge the tab bar may lie over it. */
async function placeOf(what: Locator) {
  await what.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const place = await what.boundingBox();
  if (!place) throw new Error('Nothing to touch.');
  return place;
}

/** Touches something again and again, and gives how long its sound takes. */
async function touch(page: Page, what: Locator) {
  const { x, y, width, height } = await placeOf(what);
  const times = await watchSounds(page);
  for (let round = 0; round < ROUNDS; round++) {
    await page.touchscreen.tap(x + width / 2, y + 0.9 * height);
    await page.waitForTimeout(400);
  }
  return ms(await times.jsonValue());
}

/** The frames while a finger moves a slider to and fro, a little in each of 120. */
async function dragging(browser: Browser, slider: Locator) {
  const place = await placeOf(slider);
  const devTools = await slider.page().context().newCDPSession(slider.page());
  const finger = (type: 'touchStart' | 'touchMove', part: number) =>
    devTools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: place.x + part * place.width, y: place.y + place.height / 2 }],
    });
  return framesDuring(browser, async () => {
    await finger('touchStart', 0);
    for (let step = 1; step <= 120; step++) {
      await finger('touchMove', Math.abs(Math.sin(step / 20)));
      await slider.page().waitForTimeout(1000 / 60);
    }
    await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  });
}

/** From the finger to the sound on a cheap phone; `files` is the browser build's folder. */
export async function musicTools(files: string, executablePath?: string) {
  const bare = await openPhone(executablePath);
  await bare.page.goto(`data:text/html,${encodeURIComponent(BARE)}`);
  const button = bare.page.getByRole('button');
  await button.click();
  await bare.slowDown();
  const bareTouch = await touch(bare.page, button);
  const bareDrag = await dragging(bare.browser, bare.page.getByRole('slider'));
  await bare.browser.close();

  const church = await startChurch({ files });
  const { browser, page, slowDown } = await memberAt(church.url, 'ana@orvu.test', executablePath);
  await page.goto(`${church.url}/ministries/louvor?aba=ferramentas`);
  const key = page.getByRole('button', { name: 'Lá, A' });
  // A browser lets nothing sound before the page has been touched, and the notes take their time.
  await page.getByRole('heading', { name: 'Piano' }).click();
  await page.waitForTimeout(2000);
  await slowDown();
  const piano = await touch(page, key);
  // Every other touch stops it.
  const metronome = await touch(page, page.getByTestId('ferramentas-metronomo-tocar'));
  const volume = await dragging(browser, page.getByRole('slider', { name: 'Volume do pad' }));
  await browser.close();
  await church.stop();

  line('touch to sound: bare page, piano, metronome', bareTouch, piano, metronome);
  line('dragging a bare slider, and the volume', bareDrag.shown, volume.shown);
  line('  dropped', bareDrag.dropped, volume.dropped);
}

if (require.main === module) musicTools(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
