// Finds the winning deals of Solitaire, and writes them down with the moves that prove them:
//
//      node scripts/winningdeals.js
//
// It takes some minutes on three cores. Each deal is won by its moves under the game's own rules before it is listed.
import { once } from 'node:events';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { isMainThread, parentPort, Worker } from 'node:worker_threads';
import { build } from 'esbuild';
import { ROOT } from './root.js';

const GAME = join(ROOT, 'src/games/solitaireplus');
const SEARCH = join(ROOT, 'node_modules/.cache/winningdeals.mjs');
const WORKERS = 3;
const ATTEMPTS = 12;
/** For the deals that have to be there, however hard they are. */
const MORE_ATTEMPTS = 400;
const POSITIONS = 12_000;

/** Players know these by their numbers: each list begins with the first ones and ends with the last. */
const LISTS = /** @type {const} */ ([
  { draw: 1, length: 600, first: [1, 3, 4, 5, 6], last: 909 },
  { draw: 3, length: 400, first: [1, 2, 3, 5, 6], last: 657 },
]);

/** @typedef {{ draw: 1 | 3, step: number, attempts: number }} Task */
/** @typedef {{ step: number, line: string, seen: number }} Found */

async function work() {
  const { find } = await import(pathToFileURL(SEARCH).href);
  parentPort?.on('message', (/** @type {Task} */ { draw, step, attempts }) => {
    parentPort?.postMessage({ step, ...find(step, draw, attempts, POSITIONS) });
  });
}

/** @param {Task[]} tasks @returns {Promise<Found[]>} */
async function findAll(tasks) {
  /** @type {Found[]} */
  const found = [];
  const open = async () => {
    const worker = new Worker(new URL(import.meta.url));
    for (let task = tasks.pop(); task; task = tasks.pop()) {
      worker.postMessage(task);
      const [answer] = await once(worker, 'message');
      if (answer.line) found.push(answer);
    }
    await worker.terminate();
  };
  await Promise.all(Array.from({ length: WORKERS }, open));
  return found;
}

async function main() {
  await build({
    stdin: {
      contents: `export { find } from './klondike.ts'`,
      resolveDir: join(ROOT, 'scripts'),
      loader: 'ts',
    },
    outfile: SEARCH,
    bundle: true,
    platform: 'node',
    format: 'esm',
  });
  /** @type {Record<string, string>} */
  const lists = {};
  /** @type {Record<string, Record<string, string>>} */
  const lines = {};
  for (const { draw, length, first, last } of LISTS) {
    /** @type {number[]} */
    const known = [...first, last];
    const between = Array.from({ length: last - 7 }, (_, index) => index + 7);
    const found = await findAll([
      ...between.map((step) => ({ draw, step, attempts: ATTEMPTS })),
      ...known.map((step) => ({ draw, step, attempts: MORE_ATTEMPTS })),
    ]);
    // The easier ones: those that took the least search.
    const rankOf = (/** @type {Found} */ { step, seen }) => (known.includes(step) ? 0 : seen);
    const chosen = found.sort((a, b) => rankOf(a) - rankOf(b)).slice(0, length);
    chosen.sort((a, b) => a.step - b.step);
    const missing = known.filter((step) => !chosen.some((deal) => deal.step === step));
    console.log(`Draw ${draw}: ${found.length} of ${between.length + known.length} deals won`);
    if (missing.length || chosen.length < length) throw new Error(`Not enough, or without ${missing}`);
    lists[draw] = chosen.map(({ step }) => step.toString(36)).join(' ');
    lines[draw] = Object.fromEntries(chosen.map(({ step, line }) => [step, line]));
  }
  const write = (/** @type {string} */ name, /** @type {unknown} */ value) =>
    writeFileSync(join(GAME, name), `${JSON.stringify(value, null, 2)}\n`);
  write('winning.json', lists);
  write('lines.json', lines);
}

if (isMainThread) {
  mkdirSync(join(ROOT, 'node_modules/.cache'), { recursive: true });
  await main();
} else await work();
