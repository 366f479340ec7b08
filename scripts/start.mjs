/*
 * Serves the local church with a fresh web build and prints its address and the accounts to sign
 * in with. PORT and FAULT are checked first, then whether the address is free, because installing
 * and building take much longer. The server is written in TypeScript, so it's required only after
 * tsx/cjs has registered its loader.
 */
import { createRequire } from 'node:module';
import { createServer } from 'node:net';
import { install } from './lib/install.mjs';
import { endWithTheCommand } from './lib/processes.mjs';
import { webBuild } from './lib/web-build.mjs';

const port = Number(process.env.PORT || 4100);

function fail(text) {
  console.error(text);
  process.exit(1);
}

/** Nobody should wait for a build only to hear that the address is taken. */
function checkPort() {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', ({ code, message }) =>
      fail(
        code === 'EADDRINUSE' ? `Port ${port} is taken. Another one: PORT=4200 npm start` : message,
      ),
    );
    // Resolves only once the probe is closed, because the server is to listen on the same port.
    probe.listen(port, process.env.HOST || 'localhost', () => probe.close(resolve));
  });
}

endWithTheCommand();
if (!Number.isInteger(port) || port < 1 || port > 65535)
  fail(`PORT is no port: ${process.env.PORT}`);
// "PATCH /api/* reset": what goes wrong, as local-church/faults.ts names it.
const [, endpoint, kind, ms] =
  /^([A-Z*]+ \/\S+) (refused|silent|late|reset|half|nonsense) ?(\d*)$/.exec(
    process.env.FAULT ?? '',
  ) ?? [];
if (process.env.FAULT && !endpoint) fail(`FAULT is no fault: ${process.env.FAULT}`);
await checkPort();
await install();

console.log('Preparing the app …');
const files = await webBuild().catch((error) => fail(error.message));

const require = createRequire(import.meta.url);
require('tsx/cjs');
const { startChurch } = require('../local-church/server.ts');
const { CONTAS_DA_IGREJA } = require('../local-church/seed/contas.ts');

const { url, disturb } = await startChurch({
  port,
  host: process.env.HOST || undefined,
  files,
  sugestaoLeva: 20_000,
}).catch((error) => fail(error.message));
// "GET /api/me late 200" disturbs that endpoint with 200 ms. Without digits ms is an empty string,
// so 5000 counts.
if (endpoint) disturb(endpoint, { kind, ms: Number(ms || 5000), status: 500 });

const accounts = CONTAS_DA_IGREJA.map(({ email, quem }) => `  ${email.padEnd(17)} ${quem}`);
console.log(`
${url}

${accounts.join('\n')}

Password: igreja-local   Every code: 424242   Invitation: ${url}/cadastro?convite=convite-da-lia
`);
