/*
 * Plays the game on a test page with seeded chance and checks what it stores. The tests share one
 * hand-made stored game, a move away from winning, and each opens its own page, which is closed
 * afterwards. The last test drives the round directly, without keys or drawing, and compares its
 * outcome at three frame rates.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { layOut } from './layout.ts';

let page: GamePage;
afterEach(() => page.close());

type Saved = { level: number; movesLeft: number; score: number; cells: unknown } | null;
const saved = () => page.stored('gemswap.game') as Saved;

/** A row of hearts is one swap away; nothing else lines up. */
const cells = Array.from({ length: 8 }, (_, r) =>
  Array.from({ length: 8 }, (__, c): [number, string | null] => [1 + ((c + 2 * r) % 4), null]),
);
// Hearts stand at row 3, columns 2 and 3, and at row 4, column 4. Swapping the last one upwards
// fills columns 2 to 4 of row 3.
for (const [r, c] of [
  [3, 2],
  [3, 3],
  [4, 4],
] as const)
  cells[r]![c] = [0, null];
/**
 * Level 1 asks for 20 hearts, so 17 and the three of the swap meet the goal with the one move
 * left.
 */
const game = { level: 1, score: 500, movesLeft: 1, prog: [17], cursor: { r: 4, c: 4 }, cells };

it('wins with the last move, pays, keeps the stars, and goes on to the next level', async () => {
  page = await openGame('gemswap', { stored: { 'gemswap.game': game }, random: rng(2) });
  page.run(2);
  page.down('Enter');
  // A repeat of the held key. Taken as a new press, it would put the gem down, and the arrow would
  // merely move the cursor.
  page.down('Enter', true);
  page.press('ArrowUp');
  page.runUntil('Goal complete!', 10);
  // The next level is stored as soon as the goal is met, before the payout and the stars.
  expect([page.stored('gemswap.level'), saved()]).toEqual([2, null]);
  page.runUntil('Level 1 complete!', 5);
  expect(page.stored('gemswap.stars')).toEqual({ 1: 1 });
  page.run(1);
  // The end panel ignores keys for its first 0.9 seconds, hence the run before this one.
  page.press('Enter');
  expect(saved()).toMatchObject({ level: 2, movesLeft: 20, score: 0 });
});

it('takes back a swap that lines nothing up, and spends no move', async () => {
  page = await openGame('gemswap', { stored: { 'gemswap.game': game }, random: rng(2) });
  page.run(2);
  page.press('Enter', 'ArrowDown');
  page.run(1);
  expect(saved()).toMatchObject({ movesLeft: 1, cells });
});

it.each([
  ['of another level', { ...game, level: 4 }],
  ['with a stone that there is not', { ...game, cells: [[[7, null]]] }],
  ['with a goal too many', { ...game, prog: [1, 2] }],
  ['that is no game', 'x'],
])('begins anew when it finds a game %s', async (_, stored) => {
  page = await openGame('gemswap', {
    stored: { 'gemswap.game': stored, 'gemswap.level': '1' },
    random: rng(2),
  });
  expect(saved()).toMatchObject({ level: 1, movesLeft: 20, score: 0 });
});

/** The outcome of a match at so many frames a second. */
async function playedAt(frames: number) {
  page = await openGame('gemswap', { random: rng(5) });
  const { openRound } = await import('./round.ts');
  const layout = layOut(1920, 1080);
  Kit.store.set('gemswap.game', null);
  const { round, ...play } = openRound(rng(8), () => layout);
  const { allMoves } = await import('./rules.ts');
  while (!round.result) {
    while (round.phase !== 'idle' && !round.result) play.update(1 / frames);
    const move = allMoves(round.board)[0];
    if (!round.result && move) play.trySwap(...move);
  }
  // Places and speeds are left out, since they may differ between frame rates.
  return [round.score, round.progress, round.board.map((piece) => piece?.kind)];
}

it('comes out the same at 30, 60 and 144 frames a second', async () => {
  const expected = await playedAt(60);
  expect(await playedAt(30)).toEqual(expected);
  expect(await playedAt(144)).toEqual(expected);
});
