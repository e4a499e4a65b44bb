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

/**
 * Real windows and streams side by side depend on how busy the machine is. So files that failed get one more try,
 * with the machine to themselves; the first failure stays to be read above.
 */
async function runAllTests() {
  const report = join(ROOT, 'node_modules/.cache/tests.json');
  rmSync(report, { force: true });
  if (await runTests('--reporter=default', '--reporter=json', `--outputFile.json=${report}`)) return true;
  /** @type {{ testResults: { name: string, status: string }[] }} */
  const { testResults } = JSON.parse(readFileSync(report, 'utf8'));
  const failed = testResults.filter(({ status }) => status === 'failed').map(({ name }) => name);
  if (!failed.length || failed.length > MOST_AGAIN) return false;
  console.log(`Once more, one by one: ${failed.map((name) => relative(ROOT, name)).join(', ')}`);
  return runTests('--maxWorkers=1', ...failed);
}

const chosen = process.argv.slice(2);
const passed = chosen.length
  ? [await runTests(...chosen)]
  : await Promise.all([
      run('typescript/bin/tsc', '--noEmit'),
      run('@biomejs/biome/bin/biome', 'ci', '--reporter=summary'),
      runAllTests(),
    ]);
if (!passed.every(Boolean)) {
  console.error('Failed: see above.');
  process.exit(1);
}
