/*
 * Checks the rules of the board and the computer's choices without any page. `after` builds a
 * position by drawing lines for seat 0 and throws when one can't be drawn, while `almostFull`
 * writes the arrays directly. Chance is either constant or seeded, so the choices are the same in
 * each run.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  type Board,
  boxesAt,
  type Cursor,
  chooseLine,
  draw,
  emptyBoard,
  FREE,
  freeLines,
  giftOf,
  isFull,
  lineAt,
  middleCursor,
  moveCursor,
  placeOf,
  scoreOf,
  sidesOf,
} from './rules.ts';

/** The board after those lines, all of the first seat. */
const after = (size: number, ...lines: number[]) =>
  lines.reduce((board, line) => draw(board, line, 0)!.board, emptyBoard(size));

// Each row: boxes on a side, lines, boxes. For 4 that is 2 × 4 × 5 = 40 lines and 4 × 4 = 16
// boxes.
it.each([
  [4, 40, 16],
  [5, 60, 25],
  [6, 84, 36],
])('numbers the lines of a board with %d boxes a side: %d, round %d boxes', (size, lines, boxes) => {
  const board = emptyBoard(size);
  expect([board.lines.length, board.boxes.length]).toEqual([lines, boxes]);
  for (const line of freeLines(board)) {
    expect(lineAt(size, placeOf(size, line))).toBe(line);
    for (const box of boxesAt(size, line)) expect(sidesOf(size, box)).toContain(line);
  }
});

describe('a line', () => {
  it('closes both boxes that it borders', () => {
    const [left, right] = [sidesOf(4, 0), sidesOf(4, 1)];
    const shared = left[3];
    const around = [...left, ...right].filter((line) => line !== shared);
    const drawn = draw(after(4, ...around), shared, 1)!;
    expect([drawn.closed, scoreOf(drawn.board, 1)]).toEqual([[0, 1], 2]);
  });
  it('is drawn once, and only where there is one', () => {
    expect([draw(after(4, 3), 3, 1), draw(emptyBoard(4), 40, 1), draw(emptyBoard(4), -1, 1)]).toEqual([
      null,
      null,
      null,
    ]);
  });
});

/** Chance that always says the same. */
const always = (value: number) => () => value;
/** Everything is drawn but a way through the four boxes of the first row, and two sides of the last box. */
function almostFull(): Board {
  const way = [0, 1, 2, 3, 4].map((column) => lineAt(4, { across: false, row: 0, column }));
  const [, bottom, , right] = sidesOf(4, 15);
  const open = [...way, bottom, right];
  const lines = emptyBoard(4).lines.map((_, line) => (open.includes(line) ? FREE : 0));
  const boxes = emptyBoard(4).boxes.map((_, box) =>
    sidesOf(4, box).every((side) => lines[side] === 0) ? 0 : FREE,
  );
  return { size: 4, lines, boxes };
}

describe('the computer', () => {
  it('counts what the next player could take, also where one line closes two boxes', () => {
    const [left, right] = [sidesOf(4, 0), sidesOf(4, 1)];
    const around = [...left, ...right].filter((line) => line !== left[3]);
    expect([
      giftOf(after(4, ...around)),
      giftOf(emptyBoard(4)),
      giftOf(draw(almostFull(), 20, 0)!.board),
    ]).toEqual([2, 0, 4]);
  });

  const threeSides = after(4, ...sidesOf(4, 5).slice(0, 3));
  const fourth = sidesOf(4, 5)[3];
  it('takes a box that it can close, or leaves it now and then at a lower strength', () => {
    // 0.99 lies below the 1 of strength 2 but not below the 0.93 of strength 1, which then picks
    // among the safe lines.
    expect(chooseLine(threeSides, 2, always(0.99))).toBe(fourth);
    expect(chooseLine(threeSides, 1, always(0.99))).not.toBe(fourth);
  });

  it('gives away as little as it can', () => {
    const [, bottom, , right] = sidesOf(4, 15);
    // No line is safe here: one in the first row gives 4 boxes away, 19 or 39 only 1. The two
    // chances pick the first and the last of these equals.
    for (const chance of [0, 0.99]) {
      expect([bottom, right]).toContain(chooseLine(almostFull(), 2, always(chance)));
    }
  });

  it('wins the more, the stronger it is', () => {
    const random = rng(7);
    const wins = [0, 0];
    for (let game = 0; game < 60; game += 1) {
      let board = emptyBoard(4);
      for (let seat = game % 2; !isFull(board); ) {
        // The first seat plays as well as it can, the second at the middle strength.
        const drawn = draw(board, chooseLine(board, 2 - seat, random)!, seat)!;
        board = drawn.board;
        if (!drawn.closed.length) seat = 1 - seat;
      }
      // More than half of 16 boxes; 8 each counts for nobody.
      for (const seat of [0, 1]) if (scoreOf(board, seat) > 8) wins[seat]! += 1;
    }
    expect(wins[0]).toBeGreaterThan(1.3 * wins[1]!);
  });
});

it('moves the highlight in half boxes and keeps to the column chosen last', () => {
  const steps = (cursor: Cursor, ...keys: string[]) =>
    keys.reduce((at, key) => moveCursor(4, at, key), cursor);
  const start = middleCursor(4, { wished: 1, way: 1 });
  const at = ({ across, row, column }: Cursor) => [across ? 'across' : 'down', row, column];
  expect(at(start)).toEqual(['across', 2, 2]);
  expect(at(steps(start, 'up'))).toEqual(['down', 1, 2]);
  // Right makes 6 the wished half box. Going down then offers 5 and 7, equally near, and the last
  // way, to the right, decides for 7: column 3.
  expect(at(steps(start, 'up', 'right', 'down'))).toEqual(['across', 2, 3]);
  const corner = steps(start, ...Array<string>(9).fill('left'), ...Array<string>(9).fill('up'));
  expect(at(corner)).toEqual(['across', 0, 0]);
  // The very same object, not merely an equal one, says that nothing moved.
  expect(moveCursor(4, corner, 'up')).toBe(corner);
});
