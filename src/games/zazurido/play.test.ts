/*
 * Checks the game at three levels. The rules run without a page, with seeded chance, recorded
 * effects and time moved on by hand; the presses are looked up in a real layout; and one whole
 * game is played through the page with keys, pauses and a resize. The quiet tests share a helper
 * that waits for a state and answers a sequence, while the page is kept in a variable so that it
 * is closed even after a failure.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame as openPage } from '../../../test/gamepage.ts';
import { listen } from '../../../test/heard.ts';
import { rng } from '../base/chance.ts';
import { type Effects, openGame } from './game.ts';
import { layOut, padAt } from './layout.ts';
import { speed } from './rules.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

/** A game without a page, and all that it effects. */
function openQuiet(best = 0, random = rng(7)) {
  const { effects, heard } = listen<Effects>();
  const kept: number[] = [];
  const play = openGame({ random, effects, best, keep: (value) => void kept.push(value) });
  const { game } = play;
  const until = (state: string) => {
    // Gives up after 2000 steps, 40 seconds of play, so a state that never comes fails the check
    // below instead of hanging the run.
    for (let step = 0; step < 2000 && game.state !== state; step += 1) play.update(0.02);
    expect(game.state).toBe(state);
  };
  const repeat = () => {
    until('input');
    // Walks over a copy, because the last right press already adds the next step to the order, and
    // that one must not be pressed yet.
    for (const pad of [...game.order]) play.pressPad(pad);
  };
  return { ...play, heard, kept, until, repeat };
}

it('grows by a step each round, keeps a new best and ends at the first wrong pad', () => {
  const { game, start, repeat, until, pressPad, heard, kept } = openQuiet(5);
  start();
  let before: number[] = [];
  for (let round = 1; round <= 17; round += 1) {
    expect(game.order).toEqual([...before, expect.any(Number)]);
    before = [...game.order];
    const notes = heard.length;
    until('input');
    // Seventeen rounds get past the shortest time: round 15 still has 0.175 seconds, while 16
    // would have 0.156 and is held at 0.17.
    const { lit } = speed(round);
    expect(heard.slice(notes).filter((effect) => effect.startsWith('note'))).toEqual(
      before.map((pad) => `note ${pad} ${lit}`),
    );
    repeat();
    expect(game.score).toBe(round);
  }
  // The old best is 5, so the first five rounds keep nothing. Each later one is kept, but the
  // fanfare comes once.
  expect(kept).toEqual([6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17]);
  expect(heard.filter((effect) => effect === 'newBest')).toHaveLength(1);

  until('input');
  const due = game.order[0]!;
  pressPad((due + 1) % 4);
  expect([game.state, game.rightPad, game.wrongPad]).toEqual(['fail', due, (due + 1) % 4]);
  until('over');
  pressPad(due);
  expect([game.state, game.score]).toEqual(['over', 17]);
});

it('takes no press for an answer while the pads play, and none too late', () => {
  const { game, start, update, until, pressPad, repeat } = openQuiet();
  start();
  update(0.5);
  for (const pad of [0, 1, 2, 3]) pressPad(pad);
  repeat();
  // These come right after the last answer. Were they taken for the next turn, at least one would
  // be wrong and end the game.
  for (const pad of [0, 1, 2, 3]) pressPad(pad);
  expect([game.state, game.best, game.newBest]).toEqual(['good', 1, false]);
  until('input');
  expect(game.typed).toBe(0);
});

it('goes on after a pause: the turn where it was, a showing from its start', () => {
  const { game, start, repeat, until, pressPad, pause, resume } = openQuiet();
  start();
  repeat();
  pause();
  // The pause came during the praise, yet it counts as one from the showing that follows.
  expect(game.pausedFrom).toBe('show');
  resume();
  until('input');
  pressPad(game.order[0]!);
  pause();
  resume();
  expect([game.state, game.typed]).toEqual(['input', 1]);
  pressPad(game.order[1]!);
  expect(game.score).toBe(2);
});

// Places are in units of ro from the centre, with y pointing down. Slightly above the diagonal the
// top pad wins; exactly on it the left one does.
it.each([
  ['the dial', 0, 0.41, 'dial'],
  ['the gap between two pads, above the diagonal', -0.5, -0.51, 0],
  ['the diagonal itself', -0.5, -0.5, 3],
  ['a band outside the rim', 1.09, 0, 1],
  ['further out', 0, 1.11, undefined],
])('finds the pad of a press on %s', (_, x, y, pad) => {
  const layout = layOut(1920, 1080);
  const { cx, cy, ro } = layout;
  expect(padAt(layout, { x: cx + x * ro, y: cy + y * ro })).toBe(pad);
});

it('is played with the remote, from the menu to the next game', async () => {
  // Chance is always 0.3, so every step is the right pad and the left one is always wrong.
  page = await openPage('zazurido', { stored: { 'zazurido.best': 2 }, random: () => 0.3 });
  const words = () => page!.texts().join('\n');
  expect(words()).toContain('Arrows  try the pads');
  page.press('ArrowUp', 'r', 'Enter');
  page.run(0.5);
  page.press('ArrowRight');
  expect(words()).toContain('Watch first…');
  // A showing that is interrupted begins anew.
  page.hide(true);
  page.hide(false);
  page.run(0.1);
  expect(words()).toContain('OK to carry on (the pads play again)');
  page.press('Enter');
  page.runUntil('Your turn  1 / 1', 3);
  page.press('ArrowRight');
  page.runUntil('Your turn  1 / 2', 4);
  page.press('ArrowRight');
  page.hide(true);
  page.hide(false);
  page.press('r');
  page.run(0.2);
  // The line must end there: a turn goes on where it was, so no replay is promised.
  expect(words()).toMatch(/OK to carry on$/m);
  page.resize(700, 1200);
  // Left would be the wrong answer, but in a pause it only resumes.
  page.press('ArrowLeft');
  page.run(0.1);
  expect(words()).toContain('Your turn  2 / 2');
  page.press('ArrowLeft');
  page.runUntil('step remembered', 3);
  expect(words()).toContain('👑 Best 2');
  // Too early for the panel, which takes presses only after 0.9 seconds.
  page.press('Enter');
  expect(words()).toContain('step remembered');
  page.run(1);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('Watch…');
  // One message for the stored best at the start, one at the end of the game.
  expect(page.messages).toEqual(Array(2).fill({ ririrIrez: 'record', id: 'zazurido', value: 2 }));
});
