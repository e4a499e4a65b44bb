// A level's board: a picture of marbles with stones and stars in it. It follows from the level's number alone.
import { type Random, rng, shuffle } from '../base/chance.ts';
import { DEEP, emptyRow, frontRow, type Grid, lengthOf, marbles, pointOf, STONE, WIDE } from './grid.ts';
import { PICTURES } from './pictures.ts';

/**
 * A marble's kind, when not negative, is an index into this list.
 */
export const COLOURS = [
  '#ff2d55',
  '#ffbe0b',
  '#2d6bff',
  '#00c46a',
  '#ff5fbf',
  '#8b5cff',
  '#ff7a1a',
  '#00cfe0',
] as const;

/** In front of the picture, for what is shot. */
const FREE_ROWS = 40;
const TRIES = 500;

export interface Level {
  grid: Grid;
  rows: number;
  name: string;
  colours: number[];
  stars: number;
  shots: number;
}

/**
 * Every draw comes from one stream seeded by the number, so adding or moving a call to random
 * changes the boards. Level 1 gets 14 rows, 4 colours, no stones and 18 + 6 − 0 = 24 shots.
 */
export function buildLevel(number: number): Level {
  const random = rng(Math.imul(number, 7919) + 13);
  const rows = Math.min(13 + number, 24);
  const count = Math.min(7, Math.max(4, 4 + Math.floor((number - 1) / 3)));
  const colours = shuffle([...COLOURS.keys()], random).slice(0, count);
  const band = 2 + Math.floor(2 * random());
  const picture = PICTURES[(number - 1) % PICTURES.length]!;
  const long = (rows * DEEP) / WIDE;
  const grid: Grid = Array.from({ length: rows + FREE_ROWS }, (_, row) => emptyRow(row));
  for (let row = 0; row < rows; row += 1) {
    for (let column = 0; column < lengthOf(row); column += 1) {
      const at = pointOf({ row, column });
      // Both axes have nearly the same scale, so a picture keeps its shape and a longer board
      // shows more above and below it. Where the picture says undefined, the row's band gives slot
      // 0 or 1.
      const slot =
        picture.at(2.1 * (at.x / WIDE - 0.5), 2 * long * (0.5 - at.y / (rows * DEEP))) ??
        Math.floor(row / band) % 2;
      // With four colours slot 4 wraps to 0, the colour of the first band.
      let kind = colours[slot % count]!;
      if (random() < 0.06) kind = colours[Math.floor(random() * count)]!;
      grid[row]![column] = { kind, star: false };
    }
  }
  const anyCell = (from: number) => {
    const row = Math.floor(rows * from + random() * rows * (1 - from));
    return grid[row]![Math.floor(random() * lengthOf(row))]!;
  };
  const stones = number < 3 ? 0 : Math.min(number - 1, 10);
  for (let stone = 0; stone < stones; stone += 1) anyCell(0.3).kind = STONE;
  const wanted = Math.min(3 + number, 12);
  const from = Math.max(0.05, 0.3 - 0.02 * number);
  let stars = 0;
  // A pick may hit a stone or a star again. The limit ends the search, and the level then asks
  // only for the stars really set.
  for (let tries = 0; tries < TRIES && stars < wanted; tries += 1) {
    const marble = anyCell(from);
    if (marble.kind === STONE || marble.star) continue;
    marble.star = true;
    stars += 1;
  }
  const shots = Math.round((rows * 13) / 10) + 6 - Math.min(6, Math.floor(number / 3));
  return { grid, rows, name: picture.name, colours, stars, shots };
}

/** The colour of a new marble: one that is still there, and rather one of those in front. */
export function anyColour(grid: Grid, fallback: number, random: Random): number {
  const front = frontRow(grid);
  const weights = new Map<number, number>();
  for (const { row, marble } of marbles(grid)) {
    if (marble.kind >= 0)
      weights.set(marble.kind, (weights.get(marble.kind) ?? 0) + (row >= front - 3 ? 4 : 1));
  }
  // Ten marbles of one colour in the front four rows weigh 40, ten of another farther back weigh
  // 10, so the first comes four times in five. With no coloured marble left the loop is empty and
  // the fallback is returned.
  let left = random() * [...weights.values()].reduce((a, b) => a + b, 0);
  for (const [kind, weight] of weights) {
    left -= weight;
    if (left <= 0) return kind;
  }
  return fallback;
}
