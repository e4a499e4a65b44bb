// What a frame of the games costs on a machine without a graphics card, at 1920 × 1080: all that the page's thread
// does for it, with the painting of the canvas.
import type { Page } from 'playwright-core';
import { startProgram } from '../test/program.ts';
import { report } from './report.ts';

const LIMIT_MS = 8;
const SETTLE_MS = 1500;
const MEASURE_MS = 2000;

interface Scene {
  what: string;
  /** A game's page; without one the kit alone, with `start` as its game. */
  game?: string;
  /** Runs on the page, and brings it to its busiest moment. */
  start: string;
}

const SCENES: readonly Scene[] = [
  {
    what: "a frame of the games' menu, with an effect on top",
    start: `
      let since = 0;
      Kit.run(
        (dt) => {
          since -= dt;
          if (since > 0) return;
          since = 0.5;
          Kit.confetti(60);
          Kit.burst(960, 500, '#ffd23f', 60);
          for (const y of [300, 500, 700]) Kit.float('Combo ×' + y, 960, y, { size: 70 });
        },
        (c, t) => {
          Kit.background(c, t, '#2a1366', '#0d0726', 'rgba(160,90,255,0.3)');
          Kit.title(c, 'Zavid Irazi', 960, 130, 130, { glow: '#ff9f1c' });
          for (const x of [150, 710, 1270]) Kit.glass(c, x, 330, 500, 540, 32, { focus: x === 710, t });
          for (const x of [200, 600, 1000, 1400]) {
            Kit.button(c, { x, y: 930, w: 300, h: 64 }, '▶  Play today', { focus: x === 600, t });
          }
        },
      );`,
  },
];

async function open(page: Page, { game, start }: Scene): Promise<void> {
  await page.goto(new URL(game ? `/shared/games/${game}.html` : '/boot.html', page.url()).href);
  if (!game) {
    await page.evaluate(() => {
      document.body.innerHTML = '<canvas id="game" style="position:fixed;inset:0"></canvas>';
      const script = document.createElement('script');
      script.src = '/shared/games/kit.js';
      document.body.append(script);
      return new Promise((loaded) => script.addEventListener('load', loaded));
    });
  }
  await page.evaluate(start);
}

const { page, stop } = await startProgram({ width: 1920, height: 1080 });
const session = await page.context().newCDPSession(page);
// The thread's own time: what other programs do meanwhile doesn't count.
await session.send('Performance.enable', { timeDomain: 'threadTicks' });

async function taskMs(): Promise<number> {
  const { metrics } = await session.send('Performance.getMetrics');
  return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN) * 1000;
}

for (const scene of SCENES) {
  await open(page, scene);
  await page.waitForTimeout(SETTLE_MS);
  const before = await taskMs();
  const frames = await page.evaluate(async (ms) => {
    let count = 0;
    const end = performance.now() + ms;
    while (performance.now() < end) {
      await new Promise(requestAnimationFrame);
      count += 1;
    }
    return count;
  }, MEASURE_MS);
  report({ what: scene.what, value: ((await taskMs()) - before) / frames, unit: 'ms', limit: LIMIT_MS });
}
await stop();
