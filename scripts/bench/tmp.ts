/*
 * Prints which requests reach the local church while a signed-in member loads the home page twice,
 * with five seconds for each load.
 */
import { startChurch } from '@/local-church/server';
import { memberAt } from './member';
async function go() {
  const church = await startChurch({ files: process.argv[2] });
  const { browser, page, slowDown } = await memberAt(church.url, 'ana@orvu.test', process.env.CHROMIUM_PATH);
  await page.waitForTimeout(2000);
  if (process.env.SLOW) await slowDown();
  for (let i = 0; i < 2; i++) {
  // Emptied in place before each load, so that requests from signing in or from the previous load
  // are not listed again.
  church.requests.length = 0;
  await page.goto(`${church.url}/`);
  await page.waitForTimeout(5000);
  console.log(church.requests.map(({method, path}) => `${method} ${path}`).join('\n')); console.log('--')
  }
  await browser.close(); await church.stop();
}
go();
