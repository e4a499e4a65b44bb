// What a frame of the games costs on a machine without a graphics card, at 1920 × 1080: all that the page's thread
// does for it, with the painting of the canvas.
import type { Page } from 'playwright-core';
import { startProgram } from '../test/program.ts';
import { median, report } from './report.ts';

const LIMIT_MS = 8;
const SETTLE_MS = 1500;
/** Each run sees every moment of a scene. Other programs disturb some, so the middle one counts. */
const RUNS = 5;
const RUN_MS = 1000;

interface Scene {
  what: string;
  /** A game's page; without one the kit alone, with `start` as its game. */
  game?: string;
  /** What the game finds in its storage. */
  stored?: Readonly<Record<string, unknown>>;
  /** Runs on the page, and brings it to its busiest moment again and again. */
  start: string;
}

/** Three rows that one piece fills, with as many gems as a hard level has. */
const gems = (row: number) =>
  Array.from({ length: 8 }, (_, column) => (row < 3 && column % 2 ? (row + column) % 3 : -1));
const rows = [0, 1, 2, 3, 4, 5, 6, 7];
const FULL_BOARD = {
  grid: rows.map((row) => rows.map((column) => (row < 3 && !column ? -1 : (row + column) % 8))),
  gems: rows.map(gems),
  goals: [0, 1, 2].map((g) => ({ g, need: 20, got: 0 })),
  tray: [4, 10, 33].map((k) => ({ k, color: '#3bceac', used: false })),
  score: 1234,
  combo: 3,
  misses: 0,
  revived: false,
  level: 9,
  dealN: 1,
};

/** As many tubes as a level ever has, one of them about to be poured to and fro. */
const colours = rows.concat(8, 9, 10, 11);
const mixed = colours.map((colour) => [0, 1, 2, 3].map((place) => (colour + place) % 12));
const FULL_RACK = {
  level: 18,
  start: [...mixed, [], []],
  tubes: [...mixed.slice(1), [0, 1, 2], [3], []],
  moves: 1,
};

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
  {
    what: 'a frame of Zavid Irazi, with every line bursting',
    game: 'blockburst',
    stored: { 'blockburst.adv': 9, 'blockburst.advGame': FULL_BOARD },
    start: `
      const press = (key) => dispatchEvent(new KeyboardEvent('keydown', { key }));
      const full = localStorage['blockburst.advGame'];
      press('ArrowRight');
      const burst = () => {
        if (__bb.screen === 'play') press('Escape');
        localStorage['blockburst.advGame'] = full;
        press('Enter');
        if (!__bb.place(0, 0, 0)) throw new Error('No burst');
      };
      burst();
      setInterval(burst, 1000);`,
  },
  {
    what: 'a frame of Dirur Ezaz, with a tube pouring',
    game: 'colorpour',
    stored: { 'colorpour.level': 18, 'colorpour.game': FULL_RACK },
    start: `
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
      setInterval(() => {
        if (__cp.pouring) return;
        const from = __cp.tubes.findIndex((tube) => tube.length === 1);
        __cp.select(from);
        __cp.select(__cp.tubes.findIndex((tube) => !tube.length));
      }, 10);`,
  },
];

async function open(page: Page, { game, stored = {}, start }: Scene): Promise<void> {
  await page.evaluate((stored) => {
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, JSON.stringify(value));
  }, stored);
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

/** Counts frames for a while, on the page. */
const countFrames = async (ms: number) => {
  let count = 0;
  for (const end = performance.now() + ms; performance.now() < end; count += 1) {
    await new Promise(requestAnimationFrame);
  }
  return count;
};

for (const scene of SCENES) {
  await open(page, scene);
  await page.waitForTimeout(SETTLE_MS);
  const runs: number[] = [];
  while (runs.length < RUNS) {
    const before = await taskMs();
    const frames = await page.evaluate(countFrames, RUN_MS);
    runs.push(((await taskMs()) - before) / frames);
  }
  report({ what: scene.what, value: median(runs), unit: 'ms', limit: LIMIT_MS });
}
await stop();
