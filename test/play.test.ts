// The games as viewers play them: opened from the games screen, played with the remote's keys, left and taken up again.
import type { Frame, Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

let program: Program;
let page: Page;

beforeAll(async () => {
  program = await startProgram();
  page = program.page;
});
afterAll(() => program.stop());

beforeEach(() =>
  openAlone(
    program,
    `import { install } from './frame/nav.ts';
     import { openGames } from './games/games.ts';
     localStorage.clear();
     install();
     openGames();`,
  ),
);

const ask = <Value>(where: Page | Frame, code: string) => where.evaluate(code) as Promise<Value>;
const card = () => ask<string>(page, 'document.activeElement.innerText');

/** Opens the highlighted game, and waits until it hears the keys. `hook` is the game's own. */
async function open(hook: string): Promise<Frame> {
  await page.keyboard.press('Enter');
  return until(async () => {
    const frame = page.frames()[1];
    const hears = `globalThis.${hook}?.screen === 'menu' && document.hasFocus()`;
    return frame && (await ask<boolean>(frame, hears).catch(() => false)) ? frame : null;
  }, 'the game');
}

async function leave(): Promise<void> {
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await until(() => page.frames().length === 1, 'the end of the game');
}

it('Zavid Irazi keeps the game and its record', async () => {
  const game = await open('__bb');
  // Classic; then each piece goes to the nearest place where it fits.
  await program.press('Enter', 'Enter', 'Enter', 'Enter', 'Enter');
  const left = await ask<{ score: number; tray: object[] }>(game, '({ score: __bb.score, tray: __bb.tray })');
  expect(left.score).toBeGreaterThan(1);
  expect(left.tray.filter((piece) => 'used' in piece && piece.used)).toHaveLength(2);
  await leave();
  expect(await card()).toContain(`Best: ${left.score}`);

  const again = await open('__bb');
  await program.press('Enter');
  expect(await ask(again, '({ score: __bb.score, tray: __bb.tray })')).toEqual(left);
});

it('Dirur Ezaz makes no pour that was left on its way, and keeps the level that was done', async () => {
  const nearlyDone = {
    level: 1,
    start: [[0, 1, 1, 1], [1, 0, 0, 0], [], []],
    tubes: [[0], [1, 1, 1, 1], [0, 0, 0], []],
  };
  await ask(page, `localStorage['colorpour.game'] = '${JSON.stringify(nearlyDone)}'`);
  await program.press('ArrowRight');
  const game = await open('__cp');
  // Classic; the first tube into the third.
  await program.press('Enter', 'Enter', 'ArrowRight', 'ArrowRight');
  // Both at once, or a slow machine would leave after the pour.
  const press = (key: string) => `dispatchEvent(new KeyboardEvent('keydown', { key: '${key}' }))`;
  expect(await ask(game, `${press('Enter')}; [__cp.pouring, ${press('Escape')}, __cp.screen]`)).toEqual([
    true,
    true,
    'menu',
  ]);
  await program.press('Enter');
  expect(await ask(game, '[__cp.pouring, __cp.tubes]')).toEqual([false, nearlyDone.tubes]);

  await program.press('Enter', 'ArrowRight', 'ArrowRight', 'Enter');
  await until(() => ask(game, '__cp.won'), 'the last pour');
  await until(async () => {
    await program.press('Enter');
    return ask(game, '!__cp.won');
  }, 'the next level');
  await leave();
  expect(await card()).toContain('Level 1 done');
});
