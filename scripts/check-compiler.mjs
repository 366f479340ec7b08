/*
 * Runs the app's source files, tests excepted, through the React Compiler and reports what it did
 * not take. `check` handles one file: it gathers the compiler's own events and also the hook calls
 * that lie outside every function the compiler looked at. The lists are then joined, and any entry
 * in them makes the process end with code 1.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';

// The React Compiler passes over what it can't handle without a word, and such a component then
// draws anew whenever anything above it does. This names each of them, with the reason.

const root = fileURLToPath(new URL('..', import.meta.url));
// From where the build takes them.
const require = createRequire(createRequire(import.meta.url).resolve('babel-preset-expo'));
const { transformSync } = require('@babel/core');
const compiler = require('babel-plugin-react-compiler');

function check(filename) {
  const seen = [];
  const leftOut = [];
  const hookCalls = [];

  function logEvent(_file, { kind, fnLoc, detail, data }) {
    if (fnLoc) seen.push(fnLoc);
    if (kind === 'CompileSkip') leftOut.push([fnLoc.start.line, 'switched off by a directive']);
    if (kind === 'PipelineError') leftOut.push([fnLoc?.start.line ?? 1, data]);
    if (kind === 'CompileError') {
      const place = detail.primaryLocation() ?? fnLoc;
      leftOut.push([place?.start?.line ?? 1, detail.reason]);
    }
  }
  const noteHookCalls = {
    visitor: {
      // The whole tree is walked as soon as the program is entered, and this plugin stands before
      // the compiler, so the calls are noted as they were written.
      Program: (program) =>
        program.traverse({
          CallExpression({ node: { callee, loc } }) {
            // Takes the last part of a member call, so `React.useState` counts as `useState`.
            const name = callee.type === 'MemberExpression' ? callee.property.name : callee.name;
            if (/^use[A-Z]/.test(name)) hookCalls.push({ name, ...loc.start });
          },
        }),
    },
  };
  transformSync(readFileSync(root + filename, 'utf8'), {
    filename,
    babelrc: false,
    configFile: false,
    code: false,
    parserOpts: { plugins: filename.endsWith('x') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [
      noteHookCalls,
      [compiler, { target: '19', panicThreshold: 'none', logger: { logEvent } }],
    ],
  });

  const within = ({ line }) =>
    seen.some(({ start, end }) => start.line <= line && line <= end.line);
  for (const call of hookCalls.filter((call) => !within(call))) {
    leftOut.push([call.line, `calls ${call.name}, but has no name of a component or hook`]);
  }
  return {
    looked: seen.length,
    leftOut: leftOut.map(([line, why]) => `${filename}:${line}  ${why}`),
  };
}

const files = ['design', 'features', 'frame', 'platform', 'routes', 'session'].flatMap((room) =>
  readdirSync(root + room, { recursive: true })
    .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$/.test(name))
    .map((name) => `${room}/${name}`),
);
const results = files.map(check);
/**
 * The same line with the same reason is listed once, however often it was logged.
 */
const leftOut = [...new Set(results.flatMap((result) => result.leftOut))];
const looked = results.reduce((sum, result) => sum + result.looked, 0);

if (leftOut.length > 0) {
  console.error(`The React Compiler leaves out:\n${leftOut.join('\n')}`);
  process.exitCode = 1;
} else {
  console.log(`The React Compiler takes all ${looked} components and hooks.`);
}
