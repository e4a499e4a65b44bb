// The pieces, the colours of the blocks and of the gems. Seeded deals name a shape by its place here.
import type { BlockShape } from '../shared/blocks/board.ts';

/** Each cell by its row and its column. A piece's gem lies on one of them, by their order. */
const DRAWN = [
  '00',
  '00 01',
  '00 10',
  '00 01 02',
  '00 10 20',
  '00 01 02 03',
  '00 10 20 30',
  '00 01 02 03 04',
  '00 10 20 30 40',
  '00 01 10 11',
  '00 01 02 10 11 12 20 21 22',
  '00 10 11',
  '01 10 11',
  '00 01 10',
  '00 01 11',
  '00 10 20 21',
  '01 11 21 20',
  '00 01 02 10',
  '00 01 02 12',
  '00 01 02 11',
  '01 10 11 21',
  '00 01 11 12',
  '01 02 10 11',
  '00 10 20 21 22',
  '00 01 02 10 20',
];

export const PIECE_SHAPES: readonly BlockShape[] = DRAWN.map((drawing) => {
  const cells = drawing.split(' ').map((cell) => [Number(cell[0]), Number(cell[1])] as const);
  const longest = (side: 0 | 1) => 1 + Math.max(...cells.map((cell) => cell[side]));
  return { cells, w: longest(1), h: longest(0) };
});

export const BLOCK_COLORS = ['#ff3b6b', '#2ee8ff', '#ffd447', '#7cff6b', '#b35cff', '#ff8a1f'] as const;
export const GEM_COLORS = ['#3fe0ff', '#ff3b6b', '#2fe07a'] as const;
