/*
 * Checks the bank of boards and then the rules of play on them. The first part reads each board as
 * a text of letters, compares its solution with its row, and counts how many answers its dots
 * allow; levels past the bank must be turned or mirrored boards of it. The second part plays level
 * 1 with short strings of moves, asks for hints, and tries stored pipes that must be taken or
 * turned down. Cells are numbered row by row from 0, so on level 1 the cell below is 5 further.
 */
import { expect, it } from 'vitest';
import BANK from './bank.json' with { type: 'json' };
import { nbrs, puzzleFor } from './board.ts';
import {
  allDone,
  begin,
  canBe,
  complete,
  filled,
  flowsDone,
  type Game,
  grab,
  hint,
  letGo,
  step,
} from './rules.ts';

/**
 * Colour 0 becomes "a", colour 1 "b" and so on. A cell that no pipe covers stays a dot, so a
 * solution with a gap can't equal its row.
 */
const grid = (N: number, cells: readonly (readonly number[])[]) => {
  const letters = Array<string>(N * N).fill('.');
  for (const [colour, path] of cells.entries()) {
    for (const cell of path) letters[cell] = String.fromCharCode(97 + colour);
  }
  return letters.join('');
};

it('has boards that keep to the rules of pipes', () => {
  // By cells in a row: how many boards, then the fewest and the most colours. The counts add up to
  // the 180 expected below.
  const sizes = { 5: [25, 4, 5], 6: [30, 5, 6], 7: [35, 6, 8], 8: [40, 7, 9], 9: [50, 8, 11] };
  const levels = BANK.map((_, index) => puzzleFor(index + 1));
  // Keys that are whole numbers come in rising order, so this also demands that the boards grow:
  // 25 of size 5 first, 50 of size 9 last.
  expect(levels.map(({ N }) => N)).toEqual(
    Object.entries(sizes).flatMap(([N, [boards]]) => Array<number>(boards!).fill(Number(N))),
  );
  expect(new Set(BANK.map((row) => row.toLowerCase())).size).toBe(180);
  for (const [index, { N, K, dots, sol }] of levels.entries()) {
    const row = BANK[index]!.toLowerCase();
    const [, least = 0, most = 0] = sizes[N as 5];
    expect(K, row).toBeGreaterThanOrEqual(least);
    expect(K, row).toBeLessThanOrEqual(most);
    expect(grid(N, sol)).toBe(row);
    for (const [cell, dot] of dots.entries()) {
      // An end of a pipe touches its own colour once, any other cell twice. A third touch would
      // mean that the pipe runs beside itself.
      const alike = nbrs(N, cell).filter((other) => row[other] === row[cell]);
      expect(alike.length, `${row} at ${cell}`).toBe(dot < 0 ? 2 : 1);
    }
  }
});

/**
 * Counts the ways to fill a board with pipes that never run beside themselves, cell by cell. Of what lies above, only
 * the lower border matters: each cell's colour, how many neighbours it still needs, and which cells are one pipe.
 */
function countAnswers(N: number, K: number, dots: readonly number[]): number {
  // One border cell packed in a number: four bits of colour, two of need, the rest the pipe.
  // Colour 2 with need 1 in pipe 3 is 2 + 16 + 192 = 210.
  const colourOf = (part: number) => part & 15;
  const needOf = (part: number) => (part >> 4) & 3;
  const pipeOf = (part: number) => part >> 6;
  const all = Array.from({ length: K }, (_, colour) => colour);
  // NONE is the colour beyond the board, with no need, so nothing joins it. NEW can't clash with a
  // pipe in the border, as nine columns give numbers up to 8 at most.
  const [NONE, NEW] = [15, 14];
  let borders = new Map([[String.fromCharCode(...Array<number>(N).fill(NONE)), 1]]);
  for (const [cell, dot] of dots.entries()) {
    const [row, column] = [Math.floor(cell / N), cell % N];
    const [right, below] = [Number(column < N - 1), Number(row < N - 1)];
    const isPast = all.map((colour) => dots.lastIndexOf(colour) < cell);
    const next: typeof borders = new Map();
    for (const [border, ways] of borders) {
      // Columns before this one already hold cells of this row, the others still those of the row
      // above. The entry at this column is therefore the upper neighbour.
      const up = border.charCodeAt(column);
      const left = column ? border.charCodeAt(column - 1) : NONE;
      // A dot brings its own colour. Otherwise an upper cell that still needs a neighbour can get
      // it from here alone, which settles the colour.
      for (const colour of dot >= 0 ? [dot] : needOf(up) ? [colourOf(up)] : all) {
        const joinsUp = colourOf(up) === colour;
        const joinsLeft = colourOf(left) === colour;
        // Equal colours that touch must be joined. An upper cell in need must be joined now, while
        // a left one may still turn down.
        if (joinsUp !== needOf(up) > 0 || (joinsLeft && !needOf(left))) continue;
        // What the cell still needs must come from the right or from below, and what the left one
        // needs from below. In the last corner both must be 0.
        const need = (dot < 0 ? 2 : 1) - Number(joinsUp) - Number(joinsLeft);
        const leftNeeds = needOf(left) - Number(joinsLeft);
        if (need < 0 || need > right + below || leftNeeds > below) continue;
        const isRing = joinsUp && joinsLeft && pipeOf(up) === pipeOf(left);
        const parts = Array.from(border, (letter) => letter.charCodeAt(0));
        // A colour with both dots behind and no open end in the border is finished and can't start
        // again.
        const isOver = isPast[colour] && !parts.some((part) => colourOf(part) === colour && needOf(part));
        if (isRing || isOver) continue;
        const pipe = joinsUp ? pipeOf(up) : joinsLeft ? pipeOf(left) : NEW;
        if (column) parts[column - 1] = colourOf(left) | (leftNeeds << 4) | (pipeOf(left) << 6);
        parts[column] = colour | (need << 4) | (pipe << 6);
        // Pipes are numbered in the order in which they come, so that equal borders are equal texts.
        const order: number[] = [];
        // A cell without need keeps its colour, for the touching test, but loses its pipe number.
        // Joining up and left makes two pipes one, so the left one's number gives way. Pipes 3, 0,
        // 3 then become 0, 1, 0.
        const made = parts.map((part) => {
          if (!needOf(part)) return colourOf(part);
          const its = joinsUp && joinsLeft && pipeOf(part) === pipeOf(left) ? pipe : pipeOf(part);
          if (!order.includes(its)) order.push(its);
          return (part & 63) | (order.indexOf(its) << 6);
        });
        const key = String.fromCharCode(...made);
        // Different fillings above that leave the same border go on alike, so their counts are
        // added.
        next.set(key, (next.get(key) ?? 0) + ways);
      }
    }
    borders = next;
  }
  return [...borders.values()].reduce((sum, ways) => sum + ways, 0);
}

// Boards up to index 129 are all counted; after that those at index 136, 144 and so on up to 176.
it('has boards with one answer each', () => {
  for (const [index, row] of BANK.entries()) {
    // The largest ones take long: some of them stand for all.
    if (index >= 130 && index % 8) continue;
    const { N, K, dots } = puzzleFor(index + 1);
    expect(countAnswers(N, K, dots), row).toBe(1);
  }
});

it('goes on without end after the last board', () => {
  const board = (level: number) => {
    const { N, sol } = puzzleFor(level);
    return grid(N, sol);
  };
  expect(puzzleFor(1).sol).toEqual([
    [0, 1, 2, 3, 4, 9],
    [5, 6, 11, 16],
    [8, 7, 12],
    [10, 15, 20, 21, 22, 17, 18],
    [13, 14, 19, 24, 23],
  ]);
  // Level 91 is the first board of size 8, hence rows of eight letters. Levels 181 and 811 lie
  // seven rounds of 90 apart and must show the same mirrored board.
  const mirrored = board(91).replace(/.{8}/g, (row) => [...row].reverse().join(''));
  expect(board(181)).toBe(mirrored);
  expect(board(811)).toBe(mirrored);
  const columns = Array.from({ length: 9 }, (_, column) =>
    board(131).replace(/(.{9})/g, (row) => row[column]!),
  );
  // Clockwise: the top row becomes the right column.
  expect(board(131 + 5 * 90)).toBe(columns.map((letters) => [...letters].reverse().join('')).join(''));
});

// Level 1:  A . . . .
//           B . . C A
//           D . C E .
//           . B . D .
//           . . . E .
const WAYS = { u: 'up', d: 'down', l: 'left', r: 'right' } as const;
const walk = (game: Game, ways: string) => [...ways].map((way) => step(game, WAYS[way as keyof typeof WAYS]));

it('lays, cuts and joins pipes', () => {
  const game = begin(puzzleFor(1));
  expect(grab(game, 24)).toBe(false);
  expect([grab(game, 8), ...walk(game, 'ld')]).toEqual([true, 'laid', 'joined']);
  expect(game.held).toBeUndefined();

  // Across another pipe and back: it is whole again, until the colour is let go.
  grab(game, 5);
  expect(walk(game, 'rr')).toEqual(['laid', 'cut']);
  // Cell 7 belonged to colour 2, whose pipe 8, 7, 12 is cut back to its dot. A lone dot doesn't
  // count as filled, so the three cells are those of colour 1.
  expect([game.paths[2], complete(game, 2), filled(game)]).toEqual([[8], false, 3]);
  expect([...walk(game, 'l'), complete(game, 2)]).toEqual(['back', true]);
  walk(game, 'r');
  letGo(game);
  grab(game, 6);
  expect([game.paths[1], game.paths[2]]).toEqual([[5, 6], [8]]);

  // Never off the board nor into a dot of another colour; over itself it is cut.
  grab(game, 0);
  // Up leaves the board and down meets the dot at 5. The pipe then runs 0, 1, 6, 7, 2, and left
  // from 2 meets its own cell 1, which isn't the one before the head: "shorter", not "back".
  expect(walk(game, 'udrdrul')).toEqual(['refused', 'refused', 'laid', 'cut', 'laid', 'laid', 'shorter']);
  expect(game.paths[0]).toEqual([0, 1]);
  expect(walk(game, 'rrrd').at(-1)).toBe('joined');
  expect([flowsDone(game), allDone(game)]).toEqual([1, false]);
  // Either dot takes the whole pipe away, any other cell what comes after it.
  grab(game, 2);
  expect(game.paths[0]).toEqual([0, 1, 2]);
  grab(game, 9);
  expect(game.paths[0]).toEqual([9]);
});

it('helps with pipes that are missing, then with wrong ones', () => {
  const game = begin(puzzleFor(1));
  // Joined, but not as in the answer, and through the way of others.
  grab(game, 18);
  walk(game, 'luurrr');
  letGo(game);
  grab(game, 12);
  walk(game, 'ur');
  // Colour 2 is joined as in its answer and is passed over. The fifth call finds nothing to do and
  // isn't counted as a hint.
  const order = Array.from({ length: 5 }, () => hint(game));
  expect(order).toEqual([0, 1, 3, 4, undefined]);
  expect([allDone(game), game.hints]).toEqual([true, 4]);

  const { sol } = game.puzzle;
  const around = [...sol[4]!].reverse();
  // All pairs are joined here, but cells 20 to 22 are bare. With no colour open, the hint goes to
  // the first pipe unlike its answer; one laid from the other end, as the last is, counts as the
  // same.
  const short = begin(game.puzzle, [sol[0]!, sol[1]!, sol[2]!, [10, 15, 16, 17, 18], around]);
  expect([allDone(short), hint(short), allDone(short)]).toEqual([false, 3, true]);
});

it.each([
  ['as it was laid', [[0, 1], [], [12, 7, 8], [10], []], true],
  ['with a colour too few', [[0, 1], [], [], []], false],
  ['off the board', [[0, -5], [], [], [], []], false],
  ['with a jump', [[0, 2], [], [], [], []], false],
  ['over the edge', [[9, 10], [], [], [], []], false],
  ['from no dot', [[1, 2], [], [], [], []], false],
  ['through a dot', [[], [5, 10], [], [], []], false],
  ['beyond its end', [[], [], [12, 7, 8, 3], [], []], false],
  ['with two pipes on a cell', [[0, 1, 6], [5, 6], [], [], []], false],
])('knows stored pipes %s', (_, paths, isFine) => {
  expect(canBe(puzzleFor(1), paths)).toBe(isFine);
});
