// Sets up what is missing, then runs the type check, the linter and all tests side by side.
// Words behind "npm test --" go to the test runner, which then runs alone.
import { spawn } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import { ROOT } from './root.js';
import { setUp } from './setup.js';

/** More failures than this are no accident. */
const MOST_AGAIN = 3;

await setUp({ forTests: true });

/** @param {string} file @param {string[]} words @returns {Promise<boolean>} */
function run(file, ...words) {
  const child = spawn(process.execPath, [join(ROOT, 'node_modules', file), ...words], {
    cwd: ROOT,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  return new Promise((done) => child.on('exit', (code) => done(code === 0)));
}

/** @param {string[]} words */
const runTests = (...words) => run('vitest/vitest.mjs', 'run', ...words);

/** Tests that failed before they passed, each with what it said. @type {string[]} */
const racy = [];

/**
 * Real windows and streams side by side depend on how busy the machine is. So files that failed get one more try,
 * with the machine to themselves.
 */
async function runAllTests() {
  const report = join(ROOT, 'node_modules/.cache/tests.json');
  rmSync(report, { force: true });
  if (await runTests('--reporter=default', '--reporter=json', `--outputFile.json=${report}`)) return true;
  /** @type {{ testResults: FileResult[] }} */
  const { testResults } = JSON.parse(readFileSync(report, 'utf8'));
  const failed = testResults.filter(({ status }) => status === 'failed');
  if (!failed.length || failed.length > MOST_AGAIN) return false;
  console.log(`Once more, one by one: ${failed.map(({ name }) => relative(ROOT, name)).join(', ')}`);
  if (!(await runTests('--maxWorkers=1', ...failed.map(({ name }) => name)))) return false;
  racy.push(...failed.flatMap(failuresOf));
  return true;
}

/**
 * @typedef {{ fullName: string, status: string, failureMessages: string[] }} TestResult
 * @typedef {{ name: string, status: string, message: string, assertionResults: TestResult[] }} FileResult
 */

/** @param {FileResult} file */
function failuresOf({ name, message, assertionResults }) {
  const tests = assertionResults.filter(({ status }) => status === 'failed');
  // A file may fail outside its tests, while it sets itself up.
  const failures = tests.length
    ? tests.map(({ fullName, failureMessages }) => [fullName, failureMessages[0]])
    : [['set-up', message]];
  return failures.map(([test, said = '']) => `${relative(ROOT, name)}: ${test}\n    ${said.split('\n')[0]}`);
}

const chosen = process.argv.slice(2);
const passed = chosen.length
  ? [await runTests(...chosen)]
  : await Promise.all([
      run('typescript/bin/tsc', '--noEmit'),
      run('@biomejs/biome/bin/biome', 'ci', '--reporter=summary'),
      runAllTests(),
    ]);
if (racy.length) {
  const line = '!'.repeat(80);
  console.error(`\n${line}\nPassed only at the second try. Something races here, and wants mending:\n`);
  console.error(`${racy.join('\n')}\n${line}`);
}
if (!passed.every(Boolean)) {
  console.error('Failed: see above.');
  process.exit(1);
}
