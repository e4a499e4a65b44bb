// Where the 64 squares of a board lie. They are counted by rows, from the upper left one.
import type { Point } from '../../kit/input.ts';

export type Square = number;

export interface Squares {
  /** The corner of the first square, and the side of each. Whole pixels, so that all are copied alike. */
  ix: number;
  iy: number;
  cs: number;
}

export const sqXY = ({ ix, iy, cs }: Squares, square: Square): Point => ({
  x: ix + (square & 7) * cs,
  y: iy + (square >> 3) * cs,
});

export function middleOf(squares: Squares, square: Square): Point {
  const { x, y } = sqXY(squares, square);
  return { x: x + squares.cs / 2, y: y + squares.cs / 2 };
}

/** The square at a point, or −1 beside the board. */
export function squareAt({ ix, iy, cs }: Squares, p: Point): Square {
  const [column, row] = [Math.floor((p.x - ix) / cs), Math.floor((p.y - iy) / cs)];
  return column >= 0 && column < 8 && row >= 0 && row < 8 ? 8 * row + column : -1;
}

const STEPS = { up: [-1, 0], down: [1, 0], left: [0, -1], right: [0, 1] } as const;

/** Where an arrow takes the cursor, with the sound of its move. It stays on the board. */
export function stepFrom(square: Square, arrow: keyof typeof STEPS): Square {
  const [down, right] = STEPS[arrow];
  const next = 8 * Kit.clamp((square >> 3) + down, 0, 7) + Kit.clamp((square & 7) + right, 0, 7);
  if (next !== square) Kit.sfx.move();
  return next;
}
