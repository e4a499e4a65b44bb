// Dominoes: the tiles, the line that grows at both ends, and what a round is worth.
import { type Random, shuffle } from '../base/chance.ts';

/** a is never more than b. A tile is one object from its deal to the end of its round. */
export interface Tile {
  readonly a: number;
  readonly b: number;
}

/** 0 is the left end of the line, 1 the right one. */
export type End = 0 | 1;

/** A tile on an arm of the line: the value that matched, and the one that it leaves open. */
export interface Laid {
  readonly near: number;
  readonly far: number;
}

export interface Line {
  first?: Tile;
  arms: readonly [Laid[], Laid[]];
}

const HIGHEST = 6;
export const pips = ({ a, b }: Tile): number => a + b;
export const isDouble = ({ a, b }: Tile): boolean => a === b;
const has = ({ a, b }: Tile, value: number) => a === value || b === value;
const pipsOf = (hand: readonly Tile[]): number => hand.reduce((sum, tile) => sum + pips(tile), 0);

export const emptyLine = (): Line => ({ arms: [[], []] });

export function endValue({ first, arms }: Line, end: End): number {
  const last = arms[end].at(-1);
  return last ? last.far : end ? first!.b : first!.a;
}

/** Any tile may start the line. */
export const fitsAt = (line: Line, tile: Tile, end: End): boolean =>
  !line.first || has(tile, endValue(line, end));

export const fits = (line: Line, tile: Tile): boolean => fitsAt(line, tile, 0) || fitsAt(line, tile, 1);

/** What the tile would look like at the end of an arm. */
export const laidAt = (line: Line, tile: Tile, end: End): Laid => {
  const near = endValue(line, end);
  return { near, far: tile.a === near ? tile.b : tile.a };
};

/** The tile must fit. */
export function lay(line: Line, tile: Tile, end: End): void {
  if (line.first) line.arms[end].push(laidAt(line, tile, end));
  else line.first = tile;
}

export const sortHand = (hand: Tile[]): Tile[] => hand.sort((x, y) => x.a - y.a || x.b - y.b);

interface Deal {
  hands: Tile[][];
  /** The last one is drawn next. */
  boneyard: Tile[];
}

export function deal(players: number, random: Random): Deal {
  const tiles: Tile[] = [];
  for (let a = 0; a <= HIGHEST; a += 1) for (let b = a; b <= HIGHEST; b += 1) tiles.push({ a, b });
  shuffle(tiles, random);
  const each = players === 2 ? 7 : 5;
  const hands = Array.from({ length: players }, (_, player) =>
    sortHand(tiles.slice(player * each, (player + 1) * each)),
  );
  return { hands, boneyard: tiles.slice(players * each) };
}

/** Who begins a game: the highest double, or the heaviest tile when nobody has one. */
export function leaderOf(hands: readonly (readonly Tile[])[]): number {
  const best = hands.map((hand) => Math.max(...hand.map((tile) => (isDouble(tile) ? 100 : 0) + pips(tile))));
  return best.indexOf(Math.max(...best));
}

export interface Outcome {
  /** Missing when nobody scores. */
  winner?: number;
  points: number;
  /** The dots left in each hand. */
  totals: number[];
}

/** `out` is who has no tile left; without one, nobody could move and the lightest hand wins, if there is one. */
export function outcomeOf(hands: readonly (readonly Tile[])[], out?: number): Outcome {
  const totals = hands.map(pipsOf);
  const least = Math.min(...totals);
  const lightest = totals.filter((total) => total === least).length === 1 ? totals.indexOf(least) : undefined;
  const winner = out ?? lightest;
  if (winner === undefined) return { points: 0, totals };
  const points = totals.reduce((sum, total, player) => (player === winner ? sum : sum + total), 0);
  return { winner, points, totals };
}
