/*
 * Plays real moves on small boards and checks score, combo, tray, goals and deals after each. A
 * helper turns rows of text into a game in a known state, and one or more calls of place or revive
 * then give the result to compare. The hand-made boards mostly share one seeded chance. The levels
 * at the end are played to their finish by a simple greedy player, and repeat exactly because
 * their deals are seeded by level.
 */
import { describe, expect, it } from 'vitest';
import { chanceOf } from '../base/chance.ts';
import { emptyCells } from '../shared/blocks/gems.ts';
import {
  chancesOf,
  type Drop,
  fits,
  type Game,
  type Mode,
  newGame,
  type Piece,
  place,
  revive,
} from './rules.ts';
import { PIECE_SHAPES } from './shapes.ts';

const classic: Mode = { kind: 'classic' };
const chances = chancesOf(classic, chanceOf('test'));
const one: Piece = { shape: 0, colour: 2 };

/** A board from rows of "#" and ".", the rest of it empty, with three single blocks in the tray. */
function game(rows: string[], more: Partial<Game> = {}): Game {
  const grid = emptyCells();
  for (const [row, text] of rows.entries()) {
    for (const [column, sign] of [...text].entries()) if (sign === '#') grid[row]![column] = 1;
  }
  // newGame has already dealt once, so deals starts at 1 in these tests. Fields in more come last
  // and win over the rest.
  return { ...newGame(classic, chances), grid, tray: [one, one, one], over: false, ...more };
}
const CROSS = ['.#######', '#', '#', '#', '#', '#', '#', '#'];

// One point for the placed cell, plus 10 x blasted cells x lines x the new combo. CROSS blasts 15
// cells, as the shared corner counts once: with the combo going from 1 to 2 that is 10 x 15 x 2 x
// 2 = 600, and the emptied board adds 300.
it.each([
  ['a row', ['.#######', '#'], 0, 1 + 80],
  ['a row, as the third in a row', ['.#######', '#'], 2, 1 + 240],
  ['a row and a column', [...CROSS.slice(0, 7), '##'], 0, 1 + 300],
  ['a row and a column, and with them the board', CROSS, 1, 1 + 600 + 300],
  ['nothing', ['#.'], 4, 1],
])('counts %s', (_, rows, combo, score) => {
  const at = rows[0] === '#.' ? 1 : 0;
  const drop = place(game(rows, { combo }), 0, 0, at, chances)!;
  expect(drop.game).toMatchObject({ score, combo: score > 1 ? combo + 1 : 0 });
  expect(drop.game.grid[0]![at]).toBe(score > 1 ? -1 : one.colour);
});

it('refuses what does not fit, and deals when all three are placed', () => {
  const now = game(['#']);
  // Refused in turn for a taken cell, a row below the board, and a slot that the tray lacks.
  expect([place(now, 0, 0, 0, chances), place(now, 0, 8, 0, chances), place(now, 3, 1, 1, chances)]).toEqual([
    null,
    null,
    null,
  ]);
  let next = now;
  for (const slot of [1, 0]) next = place(next, slot, 4, 2 * slot, chances)!.game;
  expect([next.tray, next.deals]).toEqual([[null, null, one], 1]);
  next = place(next, 2, 6, 6, chances)!.game;
  expect([next.tray.every(Boolean), next.deals]).toEqual([true, 2]);
});

it('begins any level at once, also one from a damaged store', () => {
  expect(newGame({ kind: 'adv', level: 1e15 }, chances).goals).toHaveLength(3);
});

describe('gems', () => {
  const goals = [
    { g: 0, need: 2, got: 0 },
    { g: 1, need: 1, got: 1 },
  ];
  const gems = emptyCells();
  gems[0] = [-1, 0, 1, -1, -1, -1, -1, -1];

  it('count up to their goal, also those that a piece brings, and win the game', () => {
    const piece: Piece = { ...one, gem: { g: 0, at: 0 } };
    const drop = place(
      game(['.#######', '#'], { gems, goals, tray: [piece, null, null] }),
      0,
      0,
      0,
      chances,
    )!;
    // Gem 0 bursts once on the board and once on the piece, which makes 2. Gem 1 had already met
    // its goal and stays at 1.
    expect(drop.game.goals.map(({ got }) => got)).toEqual([2, 1]);
    expect(drop.bursts.filter(({ counts }) => counts)).toHaveLength(2);
    // The tray is empty now, yet deals stays 1, because a win returns before the next deal. The
    // goals passed in must not change.
    expect([drop.game.won, drop.game.deals, goals[0]!.got]).toEqual([true, 1, 0]);
  });

  it('come with new pieces while the board has too few of them', () => {
    // Each drop uses up the last piece and so deals three: 60 x 3 = 180 pieces.
    const dealt = Array.from({ length: 60 }, (_, deal) => {
      const tray = [one, null, null];
      return place(game([], { goals, tray, deals: deal }), 0, 7, 7, (deal) => chanceOf(`gems ${deal}`))!.game
        .tray;
    });
    const kinds = dealt.flat().flatMap((piece) => piece?.gem ?? []);
    expect(new Set(kinds.map(({ g }) => g))).toEqual(new Set([0]));
    expect(kinds.length / 180).toBeGreaterThan(0.35);
    expect(kinds.length / 180).toBeLessThan(0.55);
  });
});

it('ends when nothing fits, and goes on once with an empty middle', () => {
  // In this pattern no 2 by 2 square is free, so the game ends once the single block is down.
  const checks = Array.from({ length: 8 }, (_, row) => (row % 2 ? '.#.#.#.#' : '#.#.#.#.'));
  const square: Piece = { shape: 9, colour: 0 };
  const stuck = place(game(checks, { tray: [one, square, null], combo: 3 }), 0, 0, 1, chances)!.game;
  expect(stuck.over).toBe(true);
  const alive = revive(stuck, chances)!;
  expect(alive.grid.map((row) => row.map((colour) => (colour < 0 ? '.' : '#')).join(''))[2]).toBe('#.....#.');
  expect([alive.deals, alive.score, alive.revived]).toEqual([2, 1, true]);
  expect([revive({ ...alive, over: true }, chances), revive(game([]), chances)]).toEqual([null, null]);
});

it('has the shapes in their order', () => {
  const sizes = PIECE_SHAPES.map(({ cells, w, h }) => `${w}${h}${cells.length}`).join(' ');
  expect(sizes).toBe(
    '111 212 122 313 133 414 144 515 155 224 339 223 223 223 223 234 234 324 324 324 234 324 324 335 335',
  );
});

/** Plays with a plain sense for order: bursts first, then what leaves few holes. */
function playOut(mode: Mode): Game {
  const dealt = chancesOf(mode, Math.random);
  let now = newGame(mode, dealt);
  // Edges are borders between full and empty cells, and everything outside the board counts as
  // full. An empty board has 32; a lone block in a corner keeps it at 32, one in the middle makes
  // it 36.
  const rate = ({ game: { grid, goals }, lines }: Drop) => {
    const got = goals.reduce((sum, goal) => sum + goal.got, 0);
    const isFull = (row: number, column: number) => (grid[row] ? (grid[row][column] ?? 0) >= 0 : true);
    let edges = 0;
    for (let row = 0; row <= 8; row += 1) {
      for (let column = 0; column <= 8; column += 1) {
        edges += Number(isFull(row, column) !== isFull(row - 1, column));
        edges += Number(isFull(row, column) !== isFull(row, column - 1));
      }
    }
    return 30 * got + 8 * lines - edges;
  };
  while (!now.won && !now.over) {
    // While over is false some piece still fits, so each round finds a drop and the loop can't
    // stand still.
    let best: [rate: number, game: Game] = [Number.NEGATIVE_INFINITY, now];
    for (const [slot, piece] of now.tray.entries()) {
      for (let cell = 0; piece && cell < 64; cell += 1) {
        const drop = fits(now, slot, cell >> 3, cell & 7) && place(now, slot, cell >> 3, cell & 7, dealt);
        // Only a better rating replaces the best, so the first of equals stays and a replay makes
        // the same moves.
        if (drop && rate(drop) > best[0]) best = [rate(drop), drop.game];
      }
    }
    now = best[1];
  }
  return now;
}

it('has levels that can be won, the same each time, and harder days', () => {
  const ends = [1, 2, 5, 10].map((level) => playOut({ kind: 'adv', level }));
  expect(ends.map(({ won }) => won)).toEqual([true, true, true, true]);
  expect(playOut({ kind: 'adv', level: 5 })).toEqual(ends[2]);
  const day: Mode = { kind: 'daily', day: '2027-01-15' };
  expect(newGame(day, chancesOf(day, Math.random)).goals.map(({ need }) => need)).toEqual([5, 4, 4]);
});
