// From nothing to the first picture on the screen, beside the same browser showing a coloured page; and the bridge.
import { spawn } from 'node:child_process';
import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser } from '../scripts/browser.js';
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { type Display, openDisplay } from '../test/display.ts';
import { newFolder, startProgram } from '../test/program.ts';
import { median, report } from './report.ts';

const RUNS = 7;
const CALLS = 500;
const SETTLE_MS = 1000;
const BARE = '123456';

type Look = (row: string[]) => boolean;
const isBarePage: Look = (row) => row.includes(BARE);
/** The start screen's turning circle is yellow on blue: nothing before it has more red than blue. */
const hasCircle: Look = (row) =>
  row.some((colour) => Number.parseInt(colour.slice(0, 2), 16) > Number.parseInt(colour.slice(4), 16) + 4);

/** When that is first seen in the middle of the screen. */
async function shows(display: Display, look: Look): Promise<number> {
  for (;;) {
    const rows = [528, 536, 553, 570, 578].map((y) => display.row(900, y, 120));
    if (rows.some(look)) return performance.now();
    await new Promise((next) => setTimeout(next, 2));
  }
}

async function bare(userData: string): Promise<number> {
  const display = await openDisplay(1920, 1080);
  const file = join(userData, 'page.html');
  writeFileSync(file, `<!doctype html><title>bare</title><body bgcolor="#${BARE}">`);
  const start = performance.now();
  const browser = spawn(
    findBrowser() ?? '',
    [
      `--user-data-dir=${userData}`,
      '--no-first-run',
      '--disable-background-networking',
      '--disable-component-update',
      // As for the program: without a graphics card the engine prepares for 3D before its first picture.
      '--enable-unsafe-swiftshader',
      '--start-maximized',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      `--app=file://${file}`,
    ],
    { env: { ...process.env, DISPLAY: display.name }, stdio: 'ignore' },
  );
  const ended = new Promise((done) => browser.once('exit', done));
  const took = (await shows(display, isBarePage)) - start;
  browser.kill('SIGTERM');
  await ended;
  display.close();
  return took;
}

const standIn = await startStandIn(SERVICES);
const [own, plain] = [newFolder(), newFolder()];
const [times, bareTimes]: [number[], number[]] = [[], []];
let callTimes: number[] = [];
for (let run = 0; run <= RUNS; run += 1) {
  let took = Number.NaN;
  const program = await startProgram({
    userData: own,
    standIn,
    async onSpawn(display) {
      const start = performance.now();
      took = (await shows(display, hasCircle)) - start;
    },
  });
  if (run === RUNS) {
    await program.page.waitForTimeout(SETTLE_MS);
    callTimes = await program.page.evaluate(async (calls) => {
      const took: number[] = [];
      for (let call = 0; call < calls; call += 1) {
        const begin = performance.now();
        await pc?.info?.();
        took.push(performance.now() - begin);
      }
      return took;
    }, CALLS);
  }
  await program.stop();
  const bareTook = await bare(plain);
  // The first start of each makes its profile.
  if (run) {
    times.push(took);
    bareTimes.push(bareTook);
  }
}
const ratio = median(times) / median(bareTimes);
report({ what: 'first picture, against the bare browser', value: ratio, unit: '×', limit: 1.5 });
report({ what: 'one call over the bridge', value: median(callTimes), unit: 'ms', limit: 1.5 });
await standIn.close();
for (const folder of [own, plain]) rmSync(folder, { recursive: true, force: true, maxRetries: 10 });
