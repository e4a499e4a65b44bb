// Every game's page opens in the running program, takes keys, and nothing fails. No game starts the program for itself.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { findGames } from '../scripts/games.js';
import { type Program, startProgram, until } from './program.ts';

/** So many pages stand on the screen at once, each in a frame of its own. */
const [ACROSS, DOWN] = [4, 3];
const AT_ONCE = ACROSS * DOWN;
/** Into a game and about in it, out of its menus and boxes, and into the next. */
const KEYS = 'ArrowRight ArrowDown Enter Enter ArrowLeft Enter ArrowUp ArrowRight Enter ArrowDown Enter';

const games = findGames();
// Dealt out in turn, the heavy ones first: 3D scenes, which build their pages by themselves, never stand all in one group.
const heavyFirst = ['own', 'kit'].flatMap((kind) => games.filter(({ page }) => page === kind));
const count = Math.ceil(games.length / AT_ONCE);
const groups = Array.from({ length: count }, (_, group) =>
  heavyFirst.filter((_game, place) => place % count === group),
);

let program: Program;
const faults: string[] = [];
beforeAll(async () => {
  program = await startProgram();
  program.page.on('pageerror', (error) => faults.push(String(error.stack ?? error)));
  await program.page.goto(new URL('/boot.html', program.page.url()).href);
});
afterAll(() => program.stop());

it.each(groups.map((group) => [group.map(({ id }) => id).join(' '), group] as const))(
  '%s',
  async (_, group) => {
    const { page } = program;
    const ids = group.map(({ id }) => id);
    await page.evaluate(
      ([ids, across, down]) => {
        const size = `width:${100 / across}vw;height:${100 / down}vh`;
        document.body.innerHTML = ids
          .map(
            (id) =>
              `<iframe name="${id}" src="shared/games/${id}.html" style="border:0;float:left;${size}"></iframe>`,
          )
          .join('');
      },
      [ids, ACROSS, DOWN] as const,
    );
    const drawn = () =>
      page.evaluate(
        (ids) =>
          ids.filter((id) => {
            const canvas = Object(window)[id].document.querySelector('canvas');
            if (!canvas?.width) return false;
            const copy = document.createElement('canvas');
            copy.width = copy.height = 1;
            const c = copy.getContext('2d') as CanvasRenderingContext2D;
            c.drawImage(canvas, 0, 0, 1, 1);
            return c.getImageData(0, 0, 1, 1).data[3] === 255;
          }),
        ids,
      );
    const onCanvas = group.filter(({ page }) => page === 'kit').map(({ id }) => id);
    await until(async () => {
      const seen = await drawn();
      return onCanvas.every((id) => seen.includes(id));
    }, `the first pictures of ${onCanvas}`);
    await page.evaluate((ids) => Promise.all(ids.map((id) => Object(window)[id].opened)), ids);
    for (const key of KEYS.split(' ')) {
      await page.evaluate(
        async ([ids, key]) => {
          for (const id of ids) {
            const game = Object(window)[id];
            for (const type of ['keydown', 'keyup']) {
              game.dispatchEvent(new game.KeyboardEvent(type, { key, bubbles: true, cancelable: true }));
            }
          }
          for (let frame = 0; frame < 10; frame += 1) await new Promise(requestAnimationFrame);
        },
        [ids, key] as const,
      );
    }
    expect(faults).toEqual([]);
  },
);
