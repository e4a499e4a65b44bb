/*
 * Checks the rules without a page: which cells touch, the steps of a turn, levels and dealing, and
 * what is drawn for a new game. `settle` carries a turn out as a caller of `nextStep` must, and
 * changes the cells it is given. On it rests `play`, a simple player that looks one move ahead and
 * shows how far games get before the board fills. Chance comes from `rng` with given seeds.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  CELLS,
  coloursAt,
  endTurn,
  type Game,
  goalOf,
  makeStack,
  newGame,
  nextStep,
  runOf,
  type Stack,
  scoreBurst,
  takeRun,
  topOf,
} from './rules.ts';

const many = (colour: number, count: number) => new Array<number>(count).fill(colour);
const boardOf = (stacks: Readonly<Record<number, Stack>>): Stack[] =>
  CELLS.map((_, cell) => [...(stacks[cell] ?? [])]);

/** Plays a turn to its end, and tells its steps: "4>5" for a hop, "5!10" for a burst of ten. */
function settle(game: Game, cell: number): string {
  const dirty = [cell];
  const told: string[] = [];
  // `nextStep` only names the step and updates `dirty`. The discs must be moved before it is asked
  // again, or it would find them still matching.
  for (let step = nextStep(game.cells, dirty); step; step = nextStep(game.cells, dirty)) {
    if (step.kind === 'hop') {
      game.cells[step.to]!.push(...takeRun(game.cells, step.from));
      told.push(`${step.from}>${step.to}`);
    } else told.push(`${step.cell}!${scoreBurst(game, takeRun(game.cells, step.cell).length)}`);
  }
  return told.join(' ');
}
/**
 * One stack is left in the tray, so that `endTurn` does not deal.
 */
const gameOf = (cells: Stack[]): Game => ({ cells, tray: [null, [0], null], score: 0, level: 1, chain: 0 });

it('knows which cells touch', () => {
  expect(CELLS[5]!.nb).toEqual([0, 1, 4, 6, 10, 11]);
  const counts = CELLS.map(({ nb }) => nb.length);
  expect([6, 4, 3].map((count) => counts.filter((one) => one === count).length)).toEqual([10, 8, 6]);
  expect([0, 3, 9, 14, 20, 23].map((cell) => counts[cell])).toEqual(many(3, 6));
});

// In the fourth case both 4 and 6 match cell 5, so 4, the first neighbour, gives. Now 5 is [1, 0,
// 0] and only 6 matches; 5 is mixed and 6 is not, so this time 5 gives and shows its 1.
it.each([
  [
    'a mixed stack gives to a uniform one, then shows its next colour',
    { 5: [1, 0], 6: [0], 4: [1] },
    '5>6 4>5',
  ],
  ['a mixed stack takes from a mixed one', { 5: [1, 0], 6: [2, 0] }, '6>5'],
  ['a uniform stack takes from a uniform one', { 5: [0], 6: [0] }, '6>5'],
  [
    'of two neighbours the first gives, then the other is the only one',
    { 5: [1, 0], 4: [2, 0], 6: [0] },
    '4>5 5>6',
  ],
  ['a run of ten hops before it bursts', { 5: many(0, 11), 6: [1, 0] }, '6>5 5!12'],
  [
    'a burst shows what is below, and the next one counts twice',
    { 5: [2, ...many(1, 9), ...many(0, 10)], 6: [3, 1] },
    '5!10 6>5 5!20',
  ],
  ['nothing meets an empty cell', { 6: [0] }, ''],
])('%s', (_, stacks, told) => {
  expect(settle(gameOf(boardOf(stacks)), 5)).toBe(told);
});

it('raises the level as far as the score reaches, and deals only when all is placed', () => {
  // A score of 100 reaches the goals of level 1, which is 40, and of level 2, which is 100, but
  // not 180, so it stops at level 3.
  const game = { ...gameOf(boardOf({})), score: 100 };
  expect(endTurn(game, rng(1))).toBe(false);
  expect([game.level, game.tray]).toEqual([3, [null, [0], null]]);
  game.tray[1] = null;
  endTurn(game, rng(1));
  expect(game.tray.every((stack) => stack?.length)).toBe(true);
  // One array shared by all cells will do, as only its length is read.
  game.cells.fill([0]);
  expect(endTurn(game, rng(1))).toBe(true);
  expect([1, 2, 3, 8].map(goalOf)).toEqual([40, 100, 180, 880]);
});

it('begins with four stacks apart from each other, and deals the colours of the level', () => {
  for (let seed = 0; seed < 60; seed += 1) {
    const random = rng(seed);
    const { cells } = newGame(random);
    expect(cells.filter((stack) => stack.length)).toHaveLength(4);
    for (const [cell, stack] of cells.entries()) {
      const tops = CELLS[cell]!.nb.map((other) => topOf(cells[other]!));
      if (stack.length) expect(tops).not.toContain(topOf(stack));
    }
    // Levels 1 to 9, so also beyond level 6, where the colours stop at 8.
    const level = 1 + (seed % 9);
    const stack = makeStack(level, random);
    expect(stack.length).toBeGreaterThanOrEqual(2);
    expect(stack.length).toBeLessThanOrEqual(5);
    expect(stack.every((colour) => colour >= 0 && colour < coloursAt(level))).toBe(true);
  }
});

/** Sets each stack where its turn scores most, or next to a stack of its colour. */
function play(seed: number): Game {
  const random = rng(seed);
  const game = newGame(random);
  for (;;) {
    let best: { worth: number; slot: number; cell: number } | undefined;
    for (const [slot, stack] of game.tray.entries()) {
      if (!stack) continue;
      for (const [cell, there] of game.cells.entries()) {
        if (there.length) continue;
        // Tried on a copy, since `settle` changes the cells. Score and chain start at 0, so
        // `tried.score` is what this one turn brings.
        const tried = { ...gameOf(game.cells.map((one) => [...one])) };
        tried.cells[cell] = [...stack];
        settle(tried, cell);
        // A run on top is worth its square, and each colour in a stack costs 4: six alike give 36
        // - 4 = 32, while [1, 0] gives 1 - 8 = -7.
        const runs = tried.cells.reduce((sum, one) => sum + runOf(one) ** 2 - 4 * new Set(one).size, 0);
        const worth = 20 * tried.score + runs + 12 * tried.cells.filter((one) => !one.length).length;
        if (!best || worth > best.worth) best = { worth, slot, cell };
      }
    }
    // There is a move each time: the game goes on only with an empty cell, and `endTurn` leaves at
    // least one stack in the tray.
    const { slot, cell } = best!;
    game.cells[cell] = game.tray[slot]!;
    game.tray[slot] = null;
    game.chain = 0;
    settle(game, cell);
    // The limit on the level stops a game that would not fill the board; it then fails the last
    // check below.
    if (endTurn(game, random) || game.level > 40) return game;
  }
}

it('lasts for some levels, and not for ever', () => {
  const levels = [1, 2, 3, 4, 5, 6].map((seed) => play(seed).level).sort((a, b) => a - b);
  // In rising order index 2 is the third lowest, so at least four of the six games must reach
  // level 4.
  expect(levels[2]).toBeGreaterThanOrEqual(4);
  expect(levels.at(-1)).toBeLessThan(40);
});
