/*
 * Pins down the gem board's rules with small boards whose outcome can be worked out by hand. Most
 * cases take the fixed pattern of boardOf, place a few stones on it, and pass what findGroups or
 * pairOf finds on to clearOf, which reports the cleared cells, the stones made and the blasts. The
 * remaining cases check the figures of chosen levels, that fresh and shuffled boards can be
 * played, and how a column falls.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { KINDS, levelOf, sentenceOf } from './levels.ts';
import {
  allMoves,
  type Board,
  cellAt,
  clearOf,
  drop,
  findGroups,
  freshKinds,
  pairOf,
  RAINBOW,
  reshuffled,
  type Special,
  type Stone,
} from './rules.ts';

it.each([
  [1, 5, 20, 'Clear 20 red hearts', [4200, 6090]],
  [2, 5, 20, 'Reach 3100 points', [4200, 6090]],
  [3, 6, 22, 'Clear 13 green squares and 13 red hearts', [4620, 6699]],
  [6, 6, 23, 'Clear 16 red hearts and 16 yellow stars', [4830, 7003.5]],
  [11, 6, 22, 'Reach 3900 points', [4875, 6699]],
  [12, 6, 25, 'Clear 20 green squares and 20 red hearts', [5250, 7612.5]],
  [25, 6, 30, 'Clear 34 purple triangles', [6300, 9135]],
  [28, 6, 30, 'Clear 34 red hearts', [6300, 9135]],
  [401, 6, 26, 'Reach 5500 points', [6875, 8800]],
])('asks in level %i for the same as ever', (number, kinds, moves, sentence, stars) => {
  const level = levelOf(number);
  expect([level.kinds, level.moves, sentenceOf(level)]).toEqual([kinds, moves, sentence]);
  // The first threshold is left out by slice(1). The others are compared with closeTo, since
  // fractions such as 7003.5 may carry a rounding error.
  expect(level.stars.slice(1)).toEqual([expect.closeTo(stars[0]!), expect.closeTo(stars[1]!)]);
});

/** A board where nothing touches its like, with these stones on it: "34h" is a blaster of kind 4 in cell 3. */
function boardOf(stones: Readonly<Record<string, string>>): Board {
  // Neighbours differ by 1 across and by 2 down, modulo 5, so the pattern holds no line. It uses
  // kinds 0 to 4, which leaves kind 5 for stones that must not join the background.
  const board: Stone[] = Array.from({ length: 64 }, (_, cell) => ({
    kind: ((cell % 8) + 2 * Math.floor(cell / 8)) % 5,
    special: null,
  }));
  for (const [place, look] of Object.entries(stones)) {
    const [row = 0, column = 0] = place.split(',').map(Number);
    // A look without a second letter, such as "5", gives a plain stone. For "0r" the digit is
    // ignored, as a rainbow has the kind RAINBOW.
    const special =
      ({ h: 'h', v: 'v', b: 'bomb', r: 'rainbow' } as Record<string, Special>)[look[1] ?? ''] ?? null;
    board[cellAt(row, column)] = { kind: special === 'rainbow' ? RAINBOW : Number(look[0]), special };
  }
  return board;
}

// Without a move the stone lands at index floor(length / 2) of the longest run: columns 1 to 4
// give index 2, column 3. The corner uses its crossing instead, and a run of five outranks the
// crossing.
it.each([
  ['a row of four', { '3,1': '5', '3,2': '5', '3,3': '5', '3,4': '5' }, [3, 2], 'h', [3, 2]],
  ['a falling row of four', { '3,1': '5', '3,2': '5', '3,3': '5', '3,4': '5' }, undefined, 'h', [3, 3]],
  ['a column of four', { '1,2': '5', '2,2': '5', '3,2': '5', '4,2': '5' }, undefined, 'v', [3, 2]],
  ['a corner', { '3,1': '5', '3,2': '5', '3,3': '5', '4,3': '5', '5,3': '5' }, undefined, 'bomb', [3, 3]],
  [
    'five with a crossing',
    { '3,1': '5', '3,2': '5', '3,3': '5', '3,4': '5', '3,5': '5', '4,3': '5', '5,3': '5' },
    undefined,
    'rainbow',
    [3, 3],
  ],
] as const)('makes of %s', (_, stones, to, special, [row, column]) => {
  const board = boardOf(stones);
  const groups = findGroups(board);
  expect(groups).toHaveLength(1);
  // The move comes from the cell below, which is outside the group, so only its target can be
  // where the stone is made.
  const moved = to && ([cellAt(to[0] + 1, to[1]), cellAt(to[0], to[1])] as const);
  const { made } = clearOf(board, groups, [], [], moved);
  expect(made).toEqual([{ cell: cellAt(row, column), special, kind: special === 'rainbow' ? RAINBOW : 5 }]);
});

it('spreads from blaster to bomb, later the further it is', () => {
  // The row blaster reaches the bomb 5 cells away after 5 × 0.03 = 0.15 s. The column blaster lies
  // one row and one column from the bomb, so it follows 0.06 s later. Cell (0,6) is 4 further up:
  // 0.21 + 0.12 = 0.33.
  const board = boardOf({ '3,1': '5', '3,2': '5h', '3,3': '5', '3,7': '1b', '4,6': '2v' });
  const { cells, blasts } = clearOf(board, findGroups(board));
  expect(blasts.map(({ special, delay }) => [special, Number(delay.toFixed(2))])).toEqual([
    ['h', 0],
    ['bomb', 0.15],
    ['v', 0.21],
  ]);
  // Its row, what is round the bomb, and the column of the last one.
  expect(cells.size).toBe(8 + 4 + 5);
  expect(cells.get(cellAt(0, 6))).toBeCloseTo(0.33);
});

// Two bombs clear 5 × 5 cells, two blasters a row and a column (8 + 8 − 1), and a blaster with a
// bomb three of each (24 + 24 − 9 = 39).
it.each([
  ['two rainbows', '0r', '0r', 64],
  ['two bombs', '1b', '2b', 25],
  ['two blasters', '1h', '2h', 15],
  ['a blaster and a bomb', '1h', '2b', 39],
])('clears with %s', (_, one, other, count) => {
  const board = boardOf({ '3,3': one, '3,4': other });
  const pair = pairOf(board, [cellAt(3, 3), cellAt(3, 4)], rng(1))!;
  expect(clearOf(board, [], pair.cells, pair.spent).cells.size).toBe(count);
});

it('turns a whole kind into what the rainbow met', () => {
  const board = boardOf({ '3,3': '0r', '3,4': '1v' });
  const alike = board.filter((stone) => stone?.kind === 1).length;
  const pair = pairOf(board, [cellAt(3, 3), cellAt(3, 4)], rng(1))!;
  // The partner goes off as it is, so it isn't among the turned; the rainbow is cleared along with
  // its kind.
  expect([pair.turned.length, pair.cells.length]).toEqual([alike - 1, alike + 1]);
  expect(new Set(pair.turned.map(({ special }) => special))).toEqual(new Set(['h', 'v']));
});

it('always leaves a move and no line, on a fresh board and a shuffled one', () => {
  const random = rng(3);
  for (let turn = 0; turn < 40; turn += 1) {
    const board: Board = freshKinds(5 + (turn % 2), random).map((kind) => ({ kind, special: null }));
    // Two odd stones can break at most two of the eight rows, so every shuffle keeps a line and
    // reshuffled has to fall back on fresh kinds.
    const stuck: Board = board.map((_, cell) => ({ kind: cell < 62 ? 0 : 1, special: null }));
    for (const one of [board, reshuffled(board, 6, random), reshuffled(stuck, 6, random)]) {
      expect([findGroups(one).length, allMoves(one).length > 0]).toEqual([0, true]);
    }
  }
});

it('drops stones in their order', () => {
  const board = boardOf({});
  const column = [0, 1, 2, 3, 4, 5, 6, 7].map((row) => board[cellAt(row, 4)]!);
  // With rows 3 and 7 empty, the other six stones sink to rows 2 to 7, and fill is asked for rows
  // 1 and 0.
  board[cellAt(7, 4)] = board[cellAt(3, 4)] = null;
  drop(board, (row) => ({ kind: 90 + row, special: null }));
  const now = [0, 1, 2, 3, 4, 5, 6, 7].map((row) => board[cellAt(row, 4)]!);
  expect(now.slice(0, 2).map(({ kind }) => kind)).toEqual([90, 91]);
  expect(now.slice(2)).toEqual([0, 1, 2, 4, 5, 6].map((row) => column[row]));
  // The count in reachOf has six places and isStone stops at kind 5, so another kind would need
  // changes there too.
  expect(KINDS).toHaveLength(6);
});
