import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { ROOT, run, runNode } from './processes.mjs';

/** Stands in the script for the address of a church that has not started yet. */
export const CHURCH = 'https://igreja.invalid';

const COMPILERS = {
  darwin: 'osx-bin/hermesc',
  linux: 'linux64-bin/hermesc',
  win32: 'win64-bin/hermesc.exe',
};

async function succeed(work) {
  const { code, output } = await work;
  if (code !== 0) throw new Error(`The app could not be built for Android.\n${output}`);
}

/** Builds the app's Android script into a folder, as text that Node.js can run; gives its file. */
export async function androidBuild(folder) {
  const env = {
    EXPO_PUBLIC_API_BASE_URL: CHURCH,
    EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY: '',
    EXPO_PUBLIC_CLERK_PROXY_URL: `${CHURCH}/provedor`,
    CI: '1',
    EXPO_NO_TELEMETRY: '1',
  };
  const asText = ['--no-bytecode', '--no-minify'];
  await succeed(
    runNode(
      'node_modules/expo/bin/cli',
      ['export', '--platform', 'android', ...asText, '--output-dir', folder],
      { env, quiet: true },
    ),
  );
  const scripts = join(folder, '_expo/static/js/android');
  const script = join(scripts, readdirSync(scripts)[0]);

  // The phone's engine must take it. Optimising it too, as a real build does, takes far longer.
  const compiler = join(ROOT, 'node_modules/hermes-compiler/hermesc', COMPILERS[process.platform]);
  const compiled = join(folder, 'script.hbc');
  await succeed(run(compiler, ['-O0', '-emit-binary', '-out', compiled, script], { quiet: true }));
  return script;
}
