// The home screen with 12,000 channels: what a press costs, and how long a viewer waits for the program
// and for a picture.
import { rmSync } from 'node:fs';
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { newFolder, type Program, startProgram, until } from '../test/program.ts';
import { calm, report } from './report.ts';

const STEPS = 60;
const CHANGES = 12;
const STARTS = 5;

type Work = () => Promise<number>;

/** The work of the page's main thread so far: script, styles and layout, in milliseconds. */
async function workOf({ page }: Program): Promise<Work> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const counted = new Set(['ScriptDuration', 'LayoutDuration', 'RecalcStyleDuration']);
  return async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.reduce((sum, { name, value }) => sum + (counted.has(name) ? value * 1000 : 0), 0);
  };
}

const frames = ({ page }: Program, count: number) =>
  page.evaluate(async (count) => {
    for (let frame = 0; frame < count; frame += 1) await new Promise(requestAnimationFrame);
  }, count);

/** What an action costs, until the page has drawn what follows from it. */
async function costOf(program: Program, work: Work, action: () => Promise<unknown>): Promise<number> {
  await frames(program, 2);
  const before = await work();
  await action();
  await frames(program, 2);
  return (await work()) - before;
}

const isHomeUp = ({ page }: Program) => page.evaluate(() => document.querySelector('.channel') !== null);
const isPlaying = ({ page }: Program) =>
  page.evaluate(() => {
    const video = document.querySelector<HTMLVideoElement>('.list-picture video');
    return video !== null && !video.paused && video.readyState > video.HAVE_CURRENT_DATA;
  });

const standIn = await startStandIn(SERVICES);
const userData = newFolder();

// The first start fills the folder with the kept list.
const program = await startProgram({ userData, standIn });
await until(() => isHomeUp(program), 'the channel list');
const work = await workOf(program);

const steps: number[] = [];
for (let step = 0; step < STEPS; step += 1) {
  steps.push(await costOf(program, work, () => program.press('ArrowDown')));
}
report({ what: 'one step among 12,000 channels', value: calm(steps), unit: 'ms', limit: 16 });

const presses: number[] = [];
for (const name of ['News', 'News', 'Hindi', 'Hindi', 'Kids', 'Kids']) {
  const chip = program.page.locator('.chip', { hasText: new RegExp(`^${name}$`) });
  presses.push(await costOf(program, work, () => chip.evaluate((found: HTMLElement) => found.click())));
}
report({ what: 'a press on a chip', value: calm(presses), unit: 'ms', limit: 150 });

// Two channels that play as streams.
await program.page.locator('.chip', { hasText: /^Kids$/ }).click();
await program.press('ArrowDown', 'PageDown');
await until(() => isPlaying(program), 'the first picture');
const changes: number[] = [];
for (let change = 0; change < CHANGES; change += 1) {
  const begin = performance.now();
  await program.press(change % 2 ? 'PageUp' : 'PageDown');
  await until(() => isPlaying(program), 'the next picture');
  changes.push(performance.now() - begin);
}
report({
  what: 'from one channel to the picture of the next',
  value: calm(changes),
  unit: 'ms',
  limit: 1500,
});
await program.stop();

const starts: number[] = [];
for (let start = 0; start < STARTS; start += 1) {
  const again = await startProgram({ userData, standIn });
  await until(() => isHomeUp(again), 'the channel list');
  // The start screen has neither words nor pictures, so the first of them come with the home screen.
  const first = () =>
    again.page.evaluate(() => performance.getEntriesByName('first-contentful-paint')[0]?.startTime);
  starts.push(await until(first, 'the home screen'));
  await again.stop();
}
report({ what: 'the home screen, after the bare window', value: calm(starts), unit: 'ms', limit: 2000 });
await standIn.close();
rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
