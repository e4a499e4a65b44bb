/*
 * Plays whole games without a screen to look at, in two ways. The first tests open a match
 * directly, with silent effects and a list in place of the store, and step it by sixtieths of a
 * second; the last one drives the real page by keys, time and stored values. Both need the page
 * from `openGame`, which is closed after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Effects } from './effects.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

const words = () => page!.texts().join('\n');

async function open(random = rng(1)) {
  page = await openGame('revedover');
  // Imported once the page is open, not at the top; the `Effects` import up there is a type and
  // loads nothing.
  const { openMatch } = await import('./match.ts');
  // Any effect asked for is a function that does nothing and returns undefined.
  const effects = new Proxy({}, { get: () => () => {} }) as Effects;
  const kept: number[] = [];
  return { play: openMatch({ random, effects, best: () => 0, keep: (best) => void kept.push(best) }), kept };
}

it('clears maze after maze behind the menu, where nobody dies or scores', async () => {
  const { play, kept } = await open();
  const { match } = play;
  play.toMenu();
  let mazes = 0;
  // 240 seconds of play. Eating lowers the number of dots, so a rise means a fresh maze; the first
  // filling came before the loop and is not counted.
  for (let step = 0; step < 60 * 240; step += 1) {
    const before = match.dots.filter(Boolean).length;
    play.show(1 / 60);
    play.update(1 / 60);
    if (match.dots.filter(Boolean).length > before) mazes += 1;
  }
  expect(mazes).toBeGreaterThan(1);
  expect([match.state, match.score, kept]).toEqual(['play', 0, []]);
});

it('doubles the points of each ghost, brings fruit, and keeps the dots after a life', async () => {
  const { play } = await open();
  const { match } = play;
  play.pick(1);
  play.start();
  const run = (seconds: number) => {
    for (let step = 0; step < 60 * seconds; step += 1) {
      play.show(1 / 60);
      play.update(1 / 60);
    }
  };
  const onPlayer = () => {
    const { x, y, t, dir } = match.player;
    return { x, y, t, dir };
  };
  run(2.2);
  // All four ghosts stand where the player is, and are afraid.
  match.clock.frightT = match.clock.frightMax = 5;
  for (const ghost of match.ghosts) Object.assign(ghost, onPlayer(), { mode: 'normal', scared: true });
  const before = match.score;
  // 60 · 0.02 is 1.2, so this runs two frames, steps 0 and 1.
  run(0.02);
  // At least 3000, as the player may score in other ways during these frames.
  expect(match.score - before).toBeGreaterThanOrEqual(200 + 400 + 800 + 1600);
  expect([match.ghostsEaten, match.ghosts.every(({ mode }) => mode === 'eyes')]).toEqual([4, true]);
  run(0.5);
  const left = match.dots.filter(Boolean).length;
  Object.assign(match.ghosts[0]!, onPlayer(), { mode: 'normal', scared: false });
  run(0.02);
  expect([match.state, match.lives]).toEqual(['dying', 2]);
  run(2.1);
  expect([match.state, match.dots.filter(Boolean).length]).toEqual(['ready', left]);
});

it('keeps a best for each skill, also when the player leaves in the middle', async () => {
  // The old single best has to turn up under Normal, while the skill and the best for Hard, which
  // are no numbers, have to fall back to 0.
  page = await openGame('revedover', {
    stored: { 'revedover.best': 20, 'revedover.skill': 'x', 'revedover.bests': { hard: 'much' } },
    random: rng(2),
  });
  expect(words()).toContain('👑 Best (Beginner) 0');
  page.press('ArrowRight');
  expect(words()).toContain('👑 Best (Normal) 20');
  page.press('Enter');
  page.run(2.2);
  page.run(1.5);
  page.hide(true);
  // The second type is what the store would still hold had nothing been saved: saving writes the
  // bests of all skills, and so replaces 'much' by 0.
  const bests = page.stored('revedover.bests') as { normal: number; hard: number } | { hard: string };
  expect(bests).toMatchObject({ normal: expect.any(Number), hard: 0 });
  expect(page.messages.at(-1)).toMatchObject({ id: 'revedover' });
  page.hide(false);
  // The pause outlasts the return to the page, and a frame has to be drawn before its words can be
  // read.
  page.run(0.1);
  expect(words()).toContain('Paused');
});
