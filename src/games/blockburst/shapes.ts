// The pieces, the colours of the blocks, and the gems. Saved games name a shape by its place in the table.
import type { BlockShape } from '../shared/blocks/board.ts';

export interface Shape extends BlockShape {
  size: number;
  /** How often it is dealt. */
  weight: number;
}

/** Rows from the top, "#" for a block, and the weight. */
const DRAWN: readonly (readonly [rows: string, weight: number])[] = [
  ['#', 2],
  ['##', 3],
  ['# #', 3],
  ['###', 3],
  ['# # #', 3],
  ['####', 2],
  ['# # # #', 2],
  ['#####', 1.2],
  ['# # # # #', 1.2],
  ['## ##', 3],
  ['### ### ###', 1],
  ['## ## ##', 1],
  ['### ###', 1],
  // Corners of three.
  ['#. ##', 2],
  ['.# ##', 2],
  ['## #.', 2],
  ['## .#', 2],
  // L.
  ['#.. ###', 1.4],
  ['..# ###', 1.4],
  ['### #..', 1.4],
  ['### ..#', 1.4],
  ['#. #. ##', 1.4],
  ['.# .# ##', 1.4],
  ['## #. #.', 1.4],
  ['## .# .#', 1.4],
  // T.
  ['### .#.', 1.4],
  ['.#. ###', 1.4],
  ['#. ## #.', 1.4],
  ['.# ## .#', 1.4],
  // S and Z.
  ['##. .##', 1.2],
  ['.## ##.', 1.2],
  ['#. ## .#', 1.2],
  ['.# ## #.', 1.2],
  // Corners of five.
  ['#.. #.. ###', 0.8],
  ['### ..# ..#', 0.8],
];

export const SHAPES: readonly Shape[] = DRAWN.map(([drawing, weight]) => {
  const rows = drawing.split(' ');
  const cells = rows.flatMap((text, row) =>
    [...text].flatMap((sign, column) => (sign === '#' ? [[row, column] as const] : [])),
  );
  return { cells, w: rows[0]?.length ?? 0, h: rows.length, size: cells.length, weight };
});

export const COLORS = [
  '#ff4d6d',
  '#ff9f1c',
  '#ffd23f',
  '#3bceac',
  '#22d3ee',
  '#4e7cff',
  '#b26bff',
  '#ff6bd6',
] as const;

export const GEMS = ['#3fe0ff', '#ff3b6b', '#2fe07a'] as const;

/** Blocks whose light is out: the game is over, or a piece fits nowhere. */
export const GREY = { over: '#5b5670', noRoom: '#6b6680' } as const;
