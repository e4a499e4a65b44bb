// A level: the letters on its wheel, the crossword, and what a spelled word is worth.
import { type Random, shuffle } from '../base/chance.ts';
import { LEVELS } from './levels.ts';

export interface Cell {
  r: number;
  c: number;
  /** Row × 16 + column. */
  k: number;
  ch: string;
  /** The words through it. */
  words: number[];
  /** Its letter shows because a word was found, or because of a hint. */
  found: boolean;
  hint: boolean;
  /** When it winked last. */
  at: number;
}

export interface Word {
  r: number;
  c: number;
  d: 'a' | 'd';
  w: string;
  /** The keys of its cells. */
  cells: readonly number[];
}

export interface Level {
  /** A letter's place here is what the wheel and the word being spelled know it by. */
  letters: readonly string[];
  words: readonly Word[];
  /** Columns and rows. */
  gw: number;
  gh: number;
  cells: ReadonlyMap<number, Cell>;
  bonus: ReadonlySet<string>;
}

const ROW = 16;
const LONG_AGO = -9;
export const SHORTEST = 3;

/** After the last level the list begins again. */
export const levelText = (level: number): string => LEVELS[(level - 1) % LEVELS.length]!;
export const isRepeated = (level: number): boolean => level > LEVELS.length;

export function parse(text: string): Level {
  const [letters = '', placed = '', bonus = ''] = text.split('|');
  const cells = new Map<number, Cell>();
  const words = placed.split(',').map((one, index): Word => {
    const [row, column, d, w = ''] = one.split('.');
    const [r, c] = [Number(row), Number(column)];
    const keys = Array.from(w, (ch, at) => {
      const [y, x] = d === 'd' ? [r + at, c] : [r, c + at];
      const k = y * ROW + x;
      const cell = cells.get(k) ?? { r: y, c: x, k, ch, words: [], found: false, hint: false, at: LONG_AGO };
      cell.words.push(index);
      cells.set(k, cell);
      return k;
    });
    return { r, c, d: d === 'd' ? 'd' : 'a', w, cells: keys };
  });
  const all = [...cells.values()];
  return {
    letters: [...letters],
    words,
    gw: Math.max(...all.map(({ c }) => c)) + 1,
    gh: Math.max(...all.map(({ r }) => r)) + 1,
    cells,
    bonus: new Set(bonus ? bonus.split(',') : []),
  };
}

export const cellsOf = ({ cells }: Level, { cells: keys }: Word): Cell[] =>
  keys.map((key) => cells.get(key)!);

/** The wheel in an order that it doesn't have now. */
export function shuffled(order: readonly number[], random: Random): number[] {
  for (let turn = 0; turn < 10; turn += 1) {
    const next = shuffle([...order], random);
    if (next.some((letter, slot) => letter !== order[slot])) return next;
  }
  return [...order];
}

/**
 * The cell that a hint shows: the first hidden one of the open word that shows the most. Letters on their way to the
 * grid are as good as there.
 */
export function hintCell(level: Level, found: ReadonlySet<number>): Cell | undefined {
  const shows = ({ found: isFound, hint, words }: Cell) =>
    isFound || hint || words.some((one) => found.has(one));
  const [best] = level.words
    .filter((_, index) => !found.has(index))
    .map((word) => cellsOf(level, word))
    .filter((cells) => !cells.every(shows))
    .sort((a, b) => b.filter(shows).length - a.filter(shows).length);
  return best?.find((cell) => !shows(cell));
}
