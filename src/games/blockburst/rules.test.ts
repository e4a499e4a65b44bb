/*
 * Tests the rules of play through their exported functions. Most boards are drawn as rows of
 * signs, and place, revive or deal is then called on them to compare points, lines, combo, goals
 * and the end of the game with numbers worked out by hand. Chance comes from fixed seeds
 * throughout, so each run sees the same deals. The last test pins the puzzles that two seeds give,
 * since players on different machines must get the same ones.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { emptyCells } from '../shared/blocks/gems.ts';
import { chancesOf, classicGame, deal, type Game, gemGame, type Piece, place, revive } from './rules.ts';
import { SHAPES } from './shapes.ts';

const chances = chancesOf('test');
const piece = (shape: number): Piece => ({ shape, colour: 0, used: false });

/** A board from rows of "#" and ".", the rest of it empty, with single blocks and a bar of two in the tray. */
function game(rows: string[], more: Partial<Game> = {}): Game {
  // Rows may be short or missing: whatever is not drawn stays empty. The tray that classicGame
  // deals is replaced, so slot 0 and slot 2 hold one block and slot 1 holds two side by side,
  // unless more says otherwise.
  const grid = emptyCells();
  for (const [row, text] of rows.entries()) {
    for (const [column, sign] of [...text].entries()) if (sign === '#') grid[row]![column] = 1;
  }
  return { ...classicGame(rng(1)), grid, tray: [piece(0), piece(1), piece(0)], ...more };
}

// Saves hold only an index into SHAPES, so a shape that is inserted, removed or moved would turn
// saved pieces into others. The length, the sum of the weights and one uneven shape show such a
// shift.
it('has the shapes that saved games name, row by row', () => {
  expect(SHAPES).toHaveLength(35);
  expect(SHAPES.reduce((sum, { weight }) => sum + weight, 0)).toBeCloseTo(57.6);
  expect(SHAPES[28]).toMatchObject({
    w: 2,
    h: 3,
    size: 4,
    cells: [
      [0, 1],
      [1, 0],
      [1, 1],
      [2, 1],
    ],
  });
});

describe('a drop', () => {
  it('counts its cells, its lines and the combo', () => {
    // The block at the corner fills row 0 and column 0 together. Two lines at combo 1 give 10 * 2
    // ** 2 * 1 = 40, the block itself gives 1, and the emptied board gives 300.
    const cross = game(['.#######', '#', '#', '#', '#', '#', '#', '#', '']);
    const drop = place(cross, 0, 0, 0, chances)!;
    expect(drop).toMatchObject({
      lines: 2,
      points: 1 + 40 + 300,
      isClear: true,
      game: { combo: 1, score: 341 },
    });
    // The corner belongs to both lines but bursts once: 8 + 8 - 1.
    expect(drop.bursts).toHaveLength(15);
    // The block in row 1 survives, so there is no bonus for a clear board. The combo rises before
    // it multiplies: 1 + 10 * 1 * 2 = 21, and 13 + 21 = 34.
    const next = game(['.#######', '#'], { combo: 1, score: 13 });
    expect(place(next, 0, 0, 0, chances)).toMatchObject({ points: 21, game: { combo: 2, score: 34 } });
  });

  it('loses the combo with the third drop in a row without a line', () => {
    let now = game([], { combo: 2 });
    const combos = [0, 1, 2].map((slot) => {
      // Every other row is used, so the pieces never touch or fill a line. Misses go 1, 2, 3, and
      // the combo falls to 0 only at the third.
      now = place(now, slot, 2 * slot, 0, chances)!.game;
      return now.combo;
    });
    expect(combos).toEqual([2, 2, 0]);
    // The third drop also used up the tray, so place has already dealt three new pieces.
    expect(now.tray.every(({ used }) => !used)).toBe(true);
  });

  it('is refused where it does not fit, and from a slot that is empty', () => {
    const now = game(['#']);
    // In order: the cell is taken, the bar of two would reach past the last column, and the tray
    // has no slot 3.
    expect([
      place(now, 0, 0, 0, chances),
      place(now, 1, 0, 7, chances),
      place(now, 3, 4, 4, chances),
    ]).toEqual([null, null, null]);
    // Cell 5, 5 is free, so only the used mark on slot 0 can refuse this second drop.
    expect(place(place(now, 0, 4, 4, chances)!.game, 0, 5, 5, chances)).toBeNull();
  });

  it('counts gems up to their goal, and wins when all are met', () => {
    const gems = emptyCells();
    // The row holds three gems of kind 0 and one of kind 1. With two needed of each, got stops at
    // 2 for the first, and the second is still one short.
    gems[0] = [-1, 0, 0, 0, 1, -1, -1, -1];
    const goals = [
      { g: 0, need: 2, got: 0 },
      { g: 1, need: 2, got: 0 },
    ];
    const row = game(['.#######', '#'], { gems, goals });
    const drop = place(row, 0, 0, 0, chances)!;
    expect(drop.game.goals).toEqual([
      { g: 0, need: 2, got: 2 },
      { g: 1, need: 2, got: 1 },
    ]);
    expect(drop.game.won).toBe(false);
    const last = game(['.#######'], { gems, goals: goals.map((goal) => ({ ...goal, need: 1 })) });
    expect(place(last, 0, 0, 0, chances)!.game.won).toBe(true);
  });
});

describe('a full board', () => {
  // A chequered board of 32 blocks, in which no two empty cells share a side, so only a single
  // block can go down.
  const walls = Array.from({ length: 8 }, (_, row) => (row % 2 ? '#.#.#.#.' : '.#.#.#.#'));

  it('ends the game, which is revived once', () => {
    // The single block goes into the corner without filling a line. The bar of two and the three
    // by three square that remain fit nowhere, which ends the game.
    const end = game(walls, { tray: [piece(1), piece(0), piece(10)] });
    const over = place(end, 1, 0, 0, chances)!.game;
    expect(over.over).toBe(true);
    const again = revive(over, chances)!;
    expect(again).toMatchObject({ over: false, revived: true, score: over.score });
    // 32 blocks and the one just placed make 33, of which clearing the middle takes eight.
    expect(again.grid.flat().filter((colour) => colour >= 0)).toHaveLength(33 - 8);
    // Setting over again leaves the revived flag as the only reason to refuse.
    expect(revive({ ...again, over: true }, chances)).toBeNull();
  });

  it('is dealt smaller pieces', () => {
    const sizes = (now: Game) => {
      // One run of chance goes through all 300 deals. Starting it anew for each deal would give
      // the same three pieces every time.
      const random = rng(7);
      let sum = 0;
      for (let deals = 0; deals < 300; deals += 1) {
        sum += deal(now, () => random).tray.reduce((all, { shape }) => all + SHAPES[shape]!.size, 0);
      }
      return sum / 900;
    };
    // Three full rows and five blocks are 29 of 64 cells, about 0.453 and just past the 0.45 at
    // which larger shapes lose weight. With 28 blocks, 0.4375, nothing would change.
    expect(sizes(game(['########', '########', '########', '#####']))).toBeLessThan(
      sizes(game(['####'])) - 0.15,
    );
  });
});

it('makes the same puzzles on every machine', () => {
  const [one, same, thirteen] = [
    gemGame('bb-level-1', 1),
    gemGame('bb-level-1', 1),
    gemGame('bb-day-2026-05-01', 13),
  ];
  expect(one).toEqual(same);
  const filled = (now: Game) => now.grid.flat().filter((colour) => colour >= 0).length;
  expect([filled(one), filled(thirteen)]).toEqual([7, 23]);
  expect([one, thirteen].map(({ goals }) => goals?.map(({ need }) => need))).toEqual([[3], [5, 4, 4]]);
  // Kept from the first build: a change here would give every player another level.
  expect(one.tray.map(({ shape, colour }) => [shape, colour])).toEqual([
    [4, 0],
    [14, 3],
    [5, 1],
  ]);
});
