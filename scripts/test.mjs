import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { androidBuild } from './lib/android-build.mjs';
import { checkAndroidProject } from './lib/android-project.mjs';
import { installChromium } from './lib/chromium.mjs';
import { install } from './lib/install.mjs';
import { endWithTheCommand, runNode } from './lib/processes.mjs';
import { webBuild } from './lib/web-build.mjs';

/** What the tools leave behind for this run. */
const results = mkdtempSync(join(tmpdir(), 'orvu-'));
const REPORT = join(results, 'report.json');

/** A tool that knows only right and wrong. */
async function tool(file, args, env) {
  const { code, output } = await runNode(file, args, { env, quiet: true });
  return code === 0 ? { passed: 1, failed: 0 } : { passed: 0, failed: 1, output };
}

/** Runs tests that leave a report, and reads from it how many there were. */
async function tests(file, args, count, env) {
  rmSync(REPORT, { force: true });
  const { code, output } = await runNode(file, args, { env, quiet: true });
  let counted = { passed: 0, failed: 0 };
  try {
    counted = count(JSON.parse(readFileSync(REPORT, 'utf8')));
  } catch {
    // It failed before it could write one.
  }
  // It can also fail without a failed test.
  return { ...counted, failed: code === 0 ? 0 : Math.max(counted.failed, 1), output };
}

const unitTests = () =>
  tests(
    'node_modules/jest/bin/jest.js',
    [
      ...['--ci', '--silent', '--forceExit', '--reporters=summary'],
      ...['--json', `--outputFile=${REPORT}`],
    ],
    ({ numPassedTests, numFailedTests, numRuntimeErrorTestSuites: unreadable }) => ({
      passed: numPassedTests,
      failed: numFailedTests + unreadable,
    }),
  );

const browserTests = () =>
  tests(
    'node_modules/@playwright/test/cli.js',
    ['test', '--reporter=dot,json'],
    ({ stats }) => ({ passed: stats.expected, failed: stats.unexpected + stats.flaky }),
    { PLAYWRIGHT_JSON_OUTPUT_NAME: REPORT },
  );

const totals = { passed: 0, failed: 0 };

function finish() {
  console.log(`\n${totals.passed} passed, ${totals.failed} failed`);
  process.exit(totals.failed === 0 ? 0 : 1);
}

/** Runs checks side by side and shows them in order; the first kind that fails is the last one. */
async function check(kinds) {
  const running = Object.entries(kinds).map(([name, start]) => [
    name,
    start().catch((error) => ({ passed: 0, failed: 1, output: error.message })),
  ]);
  for (const [name, result] of running) {
    const { passed, failed, output } = await result;
    totals.passed += passed;
    totals.failed += failed;
    console.log(`${failed === 0 ? '✓' : '✗'} ${name}`);
    if (failed === 0) continue;
    console.log(output);
    finish();
  }
}

endWithTheCommand();
process.on('exit', () => rmSync(results, { recursive: true, force: true, maxRetries: 5 }));
await install();

await check({
  Types: () => tool('node_modules/typescript/bin/tsc', ['--noEmit']),
  Lint: () =>
    tool('node_modules/@biomejs/biome/bin/biome', [
      'check',
      '--max-diagnostics=none',
      '--error-on-warnings',
    ]),
  'React Compiler': () => tool('scripts/check-compiler.mjs', []),
  'Unit tests': unitTests,
});
let androidScript;
// The builds keep a core busy each, the browser tests all of them.
await check({
  'Browser build': async () => {
    await Promise.all([installChromium(), webBuild()]);
    return { passed: 1, failed: 0 };
  },
  'Android bundle': async () => {
    androidScript = await androidBuild(join(results, 'android'));
    return { passed: 1, failed: 0 };
  },
  'Android project': () => checkAndroidProject(join(results, 'project')),
});
await check({
  Phone: () => tool('node_modules/tsx/dist/cli.mjs', ['scripts/phone/check.ts', androidScript]),
  'Browser tests': browserTests,
});
finish();
