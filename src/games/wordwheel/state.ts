// What a level in play consists of, as it was left or as it begins.
import type { Point } from '../kit/input.ts';
import { type Layout, layOut, type Spin } from './layout.ts';
import { type Cell, cellsOf, isRepeated, type Level, levelText, parse, shuffled } from './rules.ts';
import { readGame } from './saved.ts';

/** A letter on its way to the grid or to the coins. */
export interface Flyer {
  ch: string;
  from: Point;
  to: Point;
  /** The tile's size at both ends. */
  s0: number;
  s1: number;
  t0: number;
  dur: number;
  cell?: Cell;
  /** The last letter of a bonus word brings the coins. */
  coin?: boolean;
}

export interface Round {
  number: number;
  level: Level;
  layout: Layout;
  found: Set<number>;
  bonusFound: Set<string>;
  /** The letter in each slot of the wheel, clockwise from the top. */
  order: number[];
  /** The word being spelled, as letters of the wheel, and when each was added. */
  word: number[];
  addT: number[];
  /** Why the last entry was refused: no word, or found before. */
  wordFx?: { kind: 'bad' | 'again'; t: number };
  /** Slots, then the buttons. */
  focus: number;
  flying: Flyer[];
  spin?: Spin;
  finishing: boolean;
  won: boolean;
  wonT: number;
  coins: number;
  shownCoins: number;
  coinBump: number;
  introT: number;
}

/** A level as it was left, or a new one. */
export function openLevel(number: number, again: boolean) {
  const level = parse(levelText(number));
  const left = again ? null : readGame(number, level);
  const order = level.letters.map((_, letter) => letter);
  for (const key of left?.hints ?? []) {
    const cell = level.cells.get(key);
    if (cell) cell.hint = true;
  }
  for (const index of left?.found ?? []) {
    for (const cell of cellsOf(level, level.words[index]!)) cell.found = true;
  }
  return {
    number,
    level,
    layout: layOut(Kit.W, Kit.H, level),
    found: new Set(left?.found),
    bonusFound: new Set(left?.bonus),
    order: left?.order ?? (isRepeated(number) && !left ? shuffled(order, Math.random) : order),
    word: [],
    addT: [],
    wordFx: undefined,
    focus: 0,
    flying: [],
    spin: undefined,
    finishing: false,
    won: false,
    wonT: 0,
    introT: 0,
  };
}
