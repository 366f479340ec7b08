import { spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';

export const ROOT = fileURLToPath(new URL('../..', import.meta.url));

/** What this command has started and what has not ended yet. */
const running = new Set();

const isWindows = process.platform === 'win32';

function end(child) {
  try {
    // The whole group: what is started here starts others in its turn.
    if (isWindows) child.kill();
    else process.kill(-child.pid, 'SIGTERM');
  } catch {
    // It ended by itself in this moment.
  }
}

export function endWithTheCommand() {
  for (const [signal, code] of [
    ['SIGINT', 130],
    ['SIGTERM', 143],
    ['SIGHUP', 129],
  ]) {
    process.on(signal, () => process.exit(code));
  }
  process.on('exit', () => {
    for (const child of running) end(child);
  });

  // npm passes a signal on to the shell that it started, and that shell to nobody.
  const parent = process.ppid;
  if (process.env.npm_lifecycle_event) {
    setInterval(() => process.ppid === parent || process.exit(143), 300).unref();
  }
}

/** Runs a program to its end; gives its exit code and, when `quiet`, all that it printed. */
export function run(program, args, { env = {}, cwd = ROOT, quiet = false } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
      detached: !isWindows,
      shell: isWindows,
    });
    running.add(child);
    let output = '';
    child.stdout?.on('data', (text) => {
      output += text;
    });
    child.stderr?.on('data', (text) => {
      output += text;
    });
    child.on('error', reject);
    child.on('close', (code) => {
      running.delete(child);
      resolve({ code: code ?? 1, output });
    });
  });
}

/** Runs a program that an installed package brings, without looking for it on the PATH. */
export const runNode = (file, args, options) => run(process.execPath, [file, ...args], options);
