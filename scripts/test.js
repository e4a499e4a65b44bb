// Sets up what is missing, then runs the type check, the linter and all tests side by side.
// Words behind "npm test --" go to the test runner, which then runs alone.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { ROOT, setUp } from './setup.js';

await setUp({ forTests: true });

/** @param {string} file @param {string[]} words @returns {Promise<boolean>} */
function run(file, ...words) {
  const child = spawn(process.execPath, [join(ROOT, 'node_modules', file), ...words], {
    cwd: ROOT,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  return new Promise((done) => child.on('exit', (code) => done(code === 0)));
}

const chosen = process.argv.slice(2);
const checks = chosen.length
  ? []
  : [run('typescript/bin/tsc', '--noEmit'), run('@biomejs/biome/bin/biome', 'ci', '--reporter=summary')];
const passed = await Promise.all([...checks, run('vitest/vitest.mjs', 'run', ...chosen)]);
if (!passed.every(Boolean)) {
  console.error('Failed: see above.');
  process.exit(1);
}
