import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ROOT, run } from './processes.mjs';

function packagesIn(file) {
  try {
    return JSON.parse(readFileSync(join(ROOT, file), 'utf8')).packages;
  } catch {
    return {};
  }
}

/** npm notes what it has installed in a lock file of its own, as its last step. */
function isInstalled() {
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).every(([path, wanted]) => {
    if (path === '') return true;
    const found = installed[path];
    // Optional packages are mostly builds for other machines.
    return found ? found.version === wanted.version : wanted.optional;
  });
}

export async function install() {
  if (isInstalled()) return;
  console.log('Installing the packages …');
  const quietly = ['--no-audit', '--no-fund', '--loglevel=error'];
  const { code } = await run('npm', ['ci', '--include=dev', ...quietly]);
  if (code !== 0) {
    console.error('The packages could not be installed; what npm says is above.');
    process.exit(code);
  }
}
