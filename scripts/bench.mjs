/*
 * Runs the whole benchmark as one command: it prints the size of the browser and Android builds,
 * then the timings taken in a browser. Installation comes first, then the hook that lets the
 * TypeScript benchmarks be required. The browser build's folder and Chromium's path are then
 * handed from one benchmark to the next.
 */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { chromium, installChromium } from './lib/chromium.mjs';
import { install } from './lib/install.mjs';
import { endWithTheCommand, ROOT, runNode } from './lib/processes.mjs';
import { webBuild } from './lib/web-build.mjs';

const ANDROID = '.cache/bench/android';

/**
 * Prints decimal megabytes in a fixed column: 2,500,000 bytes become "2.50 MB", padded to ten
 * characters.
 */
const line = (name, bytes) =>
  console.log(name.padEnd(44) + `${(bytes / 1e6).toFixed(2)} MB`.padStart(10));

/**
 * Counts the scripts that index.html itself names, so chunks loaded later are left out. A
 * compressed .gz file must lie beside each script, or statSync throws.
 */
function browserBuild(files) {
  const page = readFileSync(join(files, 'index.html'), 'utf8');
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => join(files, path));
  const size = (ending) => scripts.reduce((sum, script) => sum + statSync(script + ending).size, 0);
  line('browser build, script at the start', size(''));
  line('  as it is sent, compressed', size('.gz'));
}

/** As the phone's app is packed: with a source map beside it, and so without one's data inside. */
async function androidBuild() {
  const { code, output } = await runNode(
    'node_modules/expo/bin/cli',
    ['export', '--platform', 'android', '--source-maps', '--output-dir', ANDROID],
    { env: { CI: '1', EXPO_NO_TELEMETRY: '1' }, quiet: true },
  );
  if (code !== 0) throw new Error(`The app could not be built for Android.\n${output}`);
  const folder = join(ROOT, ANDROID, '_expo/static/js/android');
  // The source map is written too, so the sum takes files by the .hbc ending.
  const bytecode = readdirSync(folder).filter((name) => name.endsWith('.hbc'));
  line(
    'Android bytecode',
    bytecode.reduce((sum, name) => sum + statSync(join(folder, name)).size, 0),
  );
}

endWithTheCommand();
await install();
await installChromium();

const require = createRequire(import.meta.url);
// Set before the hook is loaded, so that tsx finds this configuration when it starts.
process.env.TSX_TSCONFIG_PATH = join(ROOT, 'scripts/bench/tsconfig.json');
require('tsx/cjs');

console.log('Reading what the church sends');
// Requiring it is enough: its measurements run as the module loads.
require('./bench/data.ts');

console.log('\nSize');
const files = await webBuild();
browserBuild(files);
await androidBuild();

console.log('\nIn a browser on a processor slowed six times');
const { executablePath, env } = chromium();
// Merged before the first benchmark, so that the browsers launched from here on inherit it.
Object.assign(process.env, env);
// The benchmarks are awaited one after another, as two at once would compete for the processor and
// spoil the times.
await require('./bench/start-up.ts').startUp(files, executablePath);
await require('./bench/scroll.ts').scrolling(files, executablePath);
await require('./bench/agenda.ts').agenda(files, executablePath);
await require('./bench/ministry.ts').ministry(files, executablePath);
await require('./bench/schedules.ts').manySchedules(files, executablePath);
await require('./bench/month.ts').month(files, executablePath);
await require('./bench/repertoire.ts').repertoire(files, executablePath);
await require('./bench/service.ts').service(files, executablePath);
await require('./bench/conversation.ts').conversation(files, executablePath);
await require('./bench/finance.ts').cashBook(files, executablePath);
await require('./bench/team.ts').team(files, executablePath);
await require('./bench/dues.ts').dues(files, executablePath);
await require('./bench/kids.ts').kids(files, executablePath);
await require('./bench/group.ts').groupLife(files, executablePath);

console.log('\nWhat a job costs on the line');
await require('./bench/jobs.ts').jobs(files, executablePath);

console.log('\nLeft alone with a screen open');
await require('./bench/at-rest.ts').atRest(files, executablePath);
await require('./bench/tools.ts').musicTools(files, executablePath);
