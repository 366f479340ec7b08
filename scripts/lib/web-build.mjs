import { createHash } from 'node:crypto';
import {
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join, relative } from 'node:path';
import { gzipSync } from 'node:zlib';
import { ROOT, runNode } from './processes.mjs';

const BUILDS = join(ROOT, '.cache/web');

/** Everything that the app in the browser is made of. */
const SOURCES = [
  'app.config.js',
  'assets',
  'babel.config.js',
  'core',
  'design',
  'features',
  'frame',
  'metro.config.js',
  'package-lock.json',
  'package.json',
  'platform',
  'routes',
  'session',
  'tsconfig.json',
];

function* filesUnder(path) {
  const entries = readdirSync(path, { withFileTypes: true });
  for (const entry of entries.sort((a, b) => (a.name < b.name ? -1 : 1))) {
    const file = join(path, entry.name);
    if (entry.isDirectory()) yield* filesUnder(file);
    else if (!/\.test\.tsx?$/.test(entry.name)) yield file;
  }
}

/** A build for the local church must not talk to another one, whatever `.env.local` says. */
const LOCAL_CHURCH = {
  EXPO_PUBLIC_API_BASE_URL: '',
  EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY: '',
  EXPO_PUBLIC_CLERK_PROXY_URL: '',
};

function fingerprint() {
  const hash = createHash('sha256');
  const settings = readdirSync(ROOT).filter((name) => name.startsWith('.env'));
  for (const source of [...SOURCES, ...settings]) {
    const path = join(ROOT, source);
    for (const file of statSync(path).isDirectory() ? filesUnder(path) : [path]) {
      hash.update(`${relative(ROOT, file)}\0`).update(readFileSync(file));
    }
  }
  const given = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  hash.update(JSON.stringify({ ...Object.fromEntries(given.sort()), ...LOCAL_CHURCH }));
  return hash.digest('hex').slice(0, 16);
}

/** Browsers take the large files compressed; that is done once, here. */
function compress(folder) {
  for (const file of filesUnder(folder)) {
    if (/\.(js|css|html|json|svg|ttf)$/.test(file)) {
      writeFileSync(`${file}.gz`, gzipSync(readFileSync(file)));
    }
  }
}

/** Builds of other days are of no use, but somebody may still be looking at today's. */
function removeOldBuilds() {
  for (const name of readdirSync(BUILDS)) {
    const path = join(BUILDS, name);
    if (Date.now() - statSync(path).mtimeMs > 24 * 3600 * 1000) rmSync(path, { recursive: true });
  }
}

/** The folder of the app's browser build; it is built only when something in it has changed. */
export async function webBuild() {
  const folder = join(BUILDS, fingerprint());
  if (existsSync(folder)) return folder;

  const unfinished = `${folder}.${process.pid}`;
  const { code, output } = await runNode(
    'node_modules/expo/bin/cli',
    ['export', '--platform', 'web', '--output-dir', relative(ROOT, unfinished)],
    { env: { ...LOCAL_CHURCH, CI: '1', EXPO_NO_TELEMETRY: '1' }, quiet: true },
  );
  if (code !== 0) throw new Error(`The app could not be built for the browser.\n${output}`);

  compress(unfinished);
  // Somebody else may have built the same meanwhile.
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  removeOldBuilds();
  return folder;
}
