// What a frame of the games costs on a machine without a graphics card, at 1920 × 1080: all that the page's thread
// does for it, with the painting of the canvas. The ids of games behind the command choose them.
import { existsSync, readdirSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import type { Page } from 'playwright-core';
import { type Program, startProgram } from '../test/program.ts';
import { report } from './report.ts';
import type { GameScene } from './scene.ts';

const LIMIT_MS = 8;
/** A page takes long to open while other programs keep the machine busy. */
const OPENING_MS = 120_000;
/** Each run sees every moment of a scene. */
const RUN_MS = 1000;
/**
 * A game paints pictures in its first seconds, and other programs disturb it at any time. So it is measured until this
 * many runs one after the other were no quieter, and the quietest of all counts.
 */
const CALM_RUNS = 3;
const QUIETER = 0.95;
/** Only the page's own thread is measured, so several games run side by side, each in a window of its own. */
const WINDOWS = Math.max(1, Math.floor(availableParallelism() / 2));

const KIT: GameScene = {
  what: "the games' menu, with an effect on top",
  start() {
    let since = 0;
    Kit.run(
      (dt) => {
        since -= dt;
        if (since > 0) return;
        since = 0.5;
        Kit.confetti(60);
        Kit.burst(960, 500, '#ffd23f', 60);
        for (const y of [300, 500, 700]) Kit.float(`Combo ×${y}`, 960, y, { size: 70 });
      },
      (c, t) => {
        Kit.background(c, t, '#2a1366', '#0d0726', 'rgba(160,90,255,0.3)');
        Kit.title(c, 'Zavid Irazi', 960, 130, 130, { glow: '#ff9f1c' });
        for (const x of [150, 710, 1270]) Kit.glass(c, x, 330, 500, 540, 32, { focus: x === 710, t });
        for (const x of [200, 600, 1000, 1400]) {
          Kit.button(c, { x, y: 930, w: 300, h: 64 }, '▶  Play today', { focus: x === 600, t });
        }
        Kit.drawTexts(c);
      },
    );
  },
};

/** The same numbers each time the page opens, so that a game takes the same course; a scene may have its own. */
function fixChance(): void {
  let state = 8;
  const page = Object(window);
  page.chance = () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
  Math.random = () => page.chance();
}

/** Without a game it opens the kit alone, with the scene as its game. */
async function open(page: Page, { stored = {}, hash = '', start }: GameScene, game?: string): Promise<void> {
  await page.evaluate((stored) => {
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, JSON.stringify(value));
  }, stored);
  const address = new URL(game ? `/shared/games/${game}.html${hash}` : '/boot.html', page.url()).href;
  await page.goto(address, { timeout: OPENING_MS });
  if (!game) {
    await page.evaluate(() => {
      document.body.innerHTML = '<canvas id="game" style="position:fixed;inset:0"></canvas>';
      const script = document.createElement('script');
      script.src = '/shared/games/kit.js';
      document.body.append(script);
      return new Promise((loaded) => script.addEventListener('load', loaded));
    });
  }
  // The scene of a 3D game comes after its page.
  await page.evaluate('globalThis.opened');
  await page.evaluate(start);
}

/** Counts frames for a while, on the page. */
const countFrames = async (ms: number) => {
  let count = 0;
  for (const end = performance.now() + ms; performance.now() < end; count += 1) {
    await new Promise(requestAnimationFrame);
  }
  return count;
};

interface Subject {
  scene: GameScene;
  game?: string;
}

/** Milliseconds of the page's thread for a frame. */
async function measure({ page }: Program, { scene, game }: Subject): Promise<number> {
  const session = await page.context().newCDPSession(page);
  // The thread's own time: what other programs do meanwhile doesn't count.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const taskMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN) * 1000;
  };
  await open(page, scene, game);
  let least = Number.POSITIVE_INFINITY;
  for (let calm = 0; calm < CALM_RUNS; calm += 1) {
    const before = await taskMs();
    const frames = await page.evaluate(countFrames, RUN_MS);
    const cost = ((await taskMs()) - before) / frames;
    if (cost < QUIETER * least) calm = -1;
    least = Math.min(least, cost);
  }
  await session.detach();
  return least;
}

const say = ({ scene }: Subject, value: number) =>
  report({ what: `a frame of ${scene.what}`, value, unit: 'ms', limit: LIMIT_MS });

const all = readdirSync('src/games').filter((id) => existsSync(`src/games/${id}/bench.ts`));
const chosen = all.filter((id) => process.argv.includes(id));
const subjects: Subject[] = chosen.length ? [] : [{ scene: KIT }];
for (const game of chosen.length ? chosen : all) {
  subjects.push({ scene: (await import(`../src/games/${game}/bench.ts`)).scene, game });
}

const programs = await Promise.all(
  Array.from({ length: Math.min(WINDOWS, subjects.length) }, () =>
    startProgram({ width: 1920, height: 1080 }),
  ),
);
for (const { page } of programs) await page.addInitScript(fixChance);
const measureAll = (subjects: Subject[], tell: (subject: Subject, value: number) => void) => {
  const next = subjects.values();
  return Promise.all(
    programs.map(async (program) => {
      for (const subject of next) tell(subject, await measure(program, subject));
    }),
  );
};
const slow: Subject[] = [];
await measureAll(subjects, (subject, value) => {
  if (value > LIMIT_MS) slow.push(subject);
  else say(subject, value);
});
// Many windows slow each other down. With half as many, a game costs what it costs alone.
await Promise.all(programs.splice(Math.ceil(programs.length / 2)).map(({ stop }) => stop()));
await measureAll(slow, say);
await Promise.all(programs.map(({ stop }) => stop()));
