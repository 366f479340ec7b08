import { readFileSync } from 'node:fs';
import { inspect } from 'node:util';
import { startChurch } from '@/local-church/server';
import { startPhone } from './phone';

/** The app's Android script. Without one it is built here, and all the phone hears is shown. */
const [given] = process.argv.slice(2);

const heard: string[] = [];
let phone: ReturnType<typeof startPhone> | undefined;

function log(text: string) {
  heard.push(text);
  if (!given) console.log(text);
}

/** The first error tells most. */
function fail(error: unknown) {
  const lines = inspect(error).split('\n').slice(0, 20);
  console.error([...heard.slice(-10), '', ...lines].join('\n'));
  console.error(`\nOn the screen: ${phone?.texts().join(' | ')}`);
  process.exit(1);
}

async function visit() {
  const { androidBuild, CHURCH } = await import('../lib/android-build.mjs');
  const script = readFileSync(given ?? (await androidBuild('.cache/phone')), 'utf8');
  const church = await startChurch();
  phone = startPhone(script.replaceAll(CHURCH, church.url), { onError: fail, log });

  await phone.type('E-mail', 'ana@orvu.test');
  await phone.type('Senha', 'igreja-local');
  await phone.press('Entrar');

  await phone.press('Novidades');
  await phone.see('Fechar');
  phone.back();

  for (const tab of ['Agenda', 'Ministérios', 'Início', 'Perfil']) await phone.press(tab);
  await phone.press('Sair');
  await phone.see('E-mail');
  process.exit();
}

process.on('uncaughtException', fail);
process.on('unhandledRejection', fail);
visit();
