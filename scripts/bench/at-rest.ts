import { startChurch } from '@/local-church/server';
import { line, memberAt } from './member';

const MINUTES = 2;
/** After it a screen has everything that it shows. */
const SETTLED_MS = 10_000;

/** What a phone asks in a minute while it lies beside somebody with a screen open. */
async function askedByScreen(files: string, path: string, executablePath?: string) {
  const church = await startChurch({ files });
  const { browser, page } = await memberAt(church.url, 'davi@orvu.test', executablePath);
  await page.goto(church.url + path);
  await page.waitForTimeout(SETTLED_MS);
  church.requests.length = 0;
  await page.waitForTimeout(MINUTES * 60_000);
  const paths = church.requests.map((request) => request.path);
  await browser.close();
  await church.stop();
  return {
    all: paths.length / MINUTES,
    versions: paths.filter((asked) => asked === '/api/atualizacoes').length / MINUTES,
  };
}

/** Each request wakes the phone's radio; `files` is the browser build's folder. */
export async function atRest(files: string, executablePath?: string) {
  const screens = ['/', '/ministries/louvor?aba=escala'];
  const asked = await Promise.all(
    screens.map((path) => askedByScreen(files, path, executablePath)),
  );
  line('', 'home', 'ministry');
  line('requests a minute', ...asked.map(({ all }) => all));
  line('  of them for the table versions', ...asked.map(({ versions }) => versions));
}

if (require.main === module) atRest(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
