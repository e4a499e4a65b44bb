// The information mode, which a family may leave on all day beside a channel that plays: the script of its moving
// skies, and of a second in which nothing new has come.
import type { Page } from 'playwright-core';
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { startProgram, until } from '../test/program.ts';
import { openAlone } from '../test/screen.ts';
import { calm, report } from './report.ts';

const ROUNDS = 8;

/** The script's milliseconds for each of the things that `count` has seen, in seconds one after the other. */
async function scriptFor(page: Page, count: () => Promise<number>): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const used = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? Number.NaN);
  };
  const rounds: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    const before = await used();
    const done = await count();
    rounds.push(((await used()) - before) / done);
  }
  return calm(rounds);
}

const standIn = await startStandIn(SERVICES);
const program = await startProgram({ standIn });
const { page } = program;

await openAlone(
  program,
  `import { wx } from './info/sky/picture.ts';
  const skies = ['🌧', '⛈', '❄', '🌦', '🌙', '🌤', '☁', '🌫'];
  const row = document.createElement('div');
  row.style.cssText = '--unit: 1.4px; display: flex';
  row.append(...skies.map((sky) => wx(sky, 36)));
  document.body.append(row);`,
);
const frames = () =>
  page.evaluate(async () => {
    const end = performance.now() + 1000;
    let count = 0;
    for (; performance.now() < end; count += 1) await new Promise(requestAnimationFrame);
    return count;
  });
report({
  what: 'eight moving skies, the script of a frame',
  value: await scriptFor(page, frames),
  unit: 'ms',
  limit: 4,
});

// Without a channel, and with skies that stand still: what is left is the mode's own work.
await page.emulateMedia({ reducedMotion: 'reduce' });
await openAlone(
  program,
  `import { infoMode } from './home/modes/info.ts';
  const content = document.createElement('div');
  content.style.cssText = 'position: fixed; inset: 0';
  document.body.append(content);
  const nothing = () => {};
  infoMode({ content, sound: () => true, openChannel: nothing, toTopBar: nothing, toChips: nothing,
    setBare: nothing, isBare: () => true, openModes: nothing });`,
);
await until(() => page.locator('.slide-box').first().isVisible(), 'the weather');
const second = async () => {
  await page.waitForTimeout(1000);
  return 1;
};
report({
  what: 'a second of the mode with nothing new',
  value: await scriptFor(page, second),
  unit: 'ms',
  limit: 3,
});
await program.stop();
await standIn.close();
