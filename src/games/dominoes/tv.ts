// How the computer chooses a tile and an end.
import type { Random } from '../base/chance.ts';
import { type End, endValue, fits, fitsAt, isDouble, type Line, laidAt, pips, type Tile } from './rules.ts';

/**
 * The tile is the object from the hand, not a copy, so callers can find and remove it by identity.
 */
export interface Move {
  tile: Tile;
  end: End;
}

/**
 * A tie keeps the earlier item. The list mustn't be empty, or reduce throws.
 */
const highest = <Item>(items: readonly Item[], worth: (item: Item) => number): Item =>
  items.reduce((best, item) => (worth(item) > worth(best) ? item : best));

/** `lacks` are the values that each other player couldn't match. */
function sharpWorth(
  line: Line,
  hand: readonly Tile[],
  lacks: readonly ReadonlySet<number>[],
  { tile, end }: Move,
): number {
  const open = laidAt(line, tile, end).far;
  const other = endValue(line, end ? 0 : 1);
  const playable = hand.filter(
    (rest) => rest !== tile && [rest.a, rest.b].some((value) => value === open || value === other),
  );
  // The end that this move opens counts 6 for each player known to lack it, the untouched one only
  // 2.
  const stuck = lacks.reduce((sum, lack) => sum + (lack.has(open) ? 6 : 0) + (lack.has(other) ? 2 : 0), 0);
  return pips(tile) + (isDouble(tile) ? 7 : 0) + 3 * playable.length + stuck;
}

/** Null when nothing fits. */
export function chooseMove(
  skill: number,
  line: Line,
  hand: readonly Tile[],
  lacks: readonly ReadonlySet<number>[],
  random: Random,
): Move | null {
  const playable = hand.filter((tile) => fits(line, tile));
  if (!playable.length) return null;
  if (!line.first) {
    // 50 puts even 0-0 above 5-6 with its 11. The end is of no account for a first tile.
    const heaviest = highest(hand, (tile) => pips(tile) + (isDouble(tile) ? 50 : 0));
    return { tile: skill ? heaviest : hand[0]!, end: 0 };
  }
  // A tile that fits both ends gives two moves, the left one first.
  const moves = playable.flatMap((tile) =>
    ([0, 1] as const).filter((end) => fitsAt(line, tile, end)).map((end) => ({ tile, end })),
  );
  if (skill === 0) return moves[0]!;
  if (skill === 2) return highest(moves, (move) => sharpWorth(line, hand, lacks, move));
  // The middle skill plays at random one time in five.
  if (random() < 0.2) return moves[Math.floor(random() * moves.length)]!;
  // Here a double gains just 2: 4-4 is worth 10 and beats 4-5 with 9.
  return highest(moves, ({ tile }) => pips(tile) + (isDouble(tile) ? 2 : 0));
}
