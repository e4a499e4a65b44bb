/*
 * Parses the complete list of levels and checks every one as a crossword: its size against the
 * band it falls in, its words against the wheel's letters, and its grid against its word list. The
 * helpers read the grid independently of that list, so a word placed wrongly or two words touching
 * by accident show up as a difference. Totals at the end pin the list as a whole.
 */
import { expect, it } from 'vitest';
import { LEVELS } from './levels.ts';
import { type Level, parse } from './rules.ts';

type Range = readonly [number, number];
/** The last level of each band, its letters, placed words, bonus words, columns and rows. */
const BANDS: readonly [number, number, Range, Range, Range, Range][] = [
  [6, 4, [3, 3], [1, 5], [4, 5], [3, 4]],
  [35, 5, [4, 5], [1, 19], [5, 6], [3, 5]],
  [80, 6, [5, 7], [2, 38], [6, 8], [3, 6]],
  [100, 7, [7, 8], [3, 92], [7, 9], [5, 7]],
];

/** Whether the wheel has its letters, each as often. */
function fits(letters: readonly string[], word: string): boolean {
  // Works on a copy, because each match is taken out. A word with two E's thus needs two E's on
  // the wheel.
  const left = [...letters];
  return [...word].every((letter) => {
    const at = left.indexOf(letter);
    if (at >= 0) left.splice(at, 1);
    return at >= 0;
  });
}

/** Every run of two letters or more, across and down, as it can be read in the grid. */
function runs({ cells, gw, gh }: Level): string[] {
  // Cells are keyed by 16 × row + column, so row 2, column 3 is key 35. A key without a cell reads
  // as a space, which later separates the words.
  const letter = (row: number, column: number) => cells.get(16 * row + column)?.ch ?? ' ';
  const columns = Array.from({ length: gw }, (_, column) => column);
  const rows = Array.from({ length: gh }, (_, row) => row);
  const lines = [
    ...rows.map((row) => columns.map((column) => letter(row, column)).join('')),
    ...columns.map((column) => rows.map((row) => letter(row, column)).join('')),
  ];
  // Single letters are dropped: they are cells of a word that runs the other way.
  return lines.flatMap((line) => line.split(/ +/)).filter((run) => run.length > 1);
}

/** The words that can be reached from the first through shared cells. */
function joined({ cells, words }: Level): number {
  const reached = new Set([0]);
  // A Set that grows while it is iterated also visits the new members, so this loop walks on from
  // word to word until no crossing leads further.
  for (const index of reached) {
    for (const key of words[index]!.cells) for (const other of cells.get(key)!.words) reached.add(other);
  }
  return reached.size;
}

it('has a hundred whole crosswords that grow', () => {
  const levels = LEVELS.map(parse);
  for (const [index, level] of levels.entries()) {
    const { letters, words, bonus, gw, gh, cells } = level;
    const where = `level ${index + 1}: ${letters.join('')}`;
    // Takes the first band that ends after this index: index 5, the sixth level, is still in the
    // first band, and index 6 falls into the second.
    const [, count, placed, extra, columns, rows] = BANDS.find(([last]) => index < last)!;
    expect(letters, where).toHaveLength(count);
    for (const [value, [least, most]] of [
      [words.length, placed],
      [bonus.size, extra],
      [gw, columns],
      [gh, rows],
    ] as const) {
      expect(value >= least && value <= most, `${where}, ${value} of ${least} to ${most}`).toBe(true);
    }
    const spelled = words.map(({ w }) => w);
    expect(spelled[0], where).toHaveLength(count);
    // The first word uses all the letters, so the wheel must not open by simply spelling it out.
    expect(letters.join(''), where).not.toBe(spelled[0]);
    // The set shrinks if a word is listed twice, or is both placed and a bonus.
    expect(new Set([...spelled, ...bonus]).size, where).toBe(words.length + bonus.size);
    for (const word of [...spelled, ...bonus])
      expect(word.length > 2 && fits(letters, word), where).toBe(true);
    expect(runs(level).sort(), where).toEqual(spelled.toSorted());
    expect(joined(level), where).toBe(words.length);
    // The crossword has to touch the top row and, below, the left column, so that no empty margin
    // shifts it.
    expect(Math.min(...[...cells.values()].map(({ r }) => r)), where).toBe(0);
    expect(Math.min(...[...cells.values()].map(({ c }) => c)), where).toBe(0);
  }
  const sum = (count: (level: Level) => number) => levels.reduce((all, level) => all + count(level), 0);
  expect([levels.length, sum(({ words }) => words.length), sum(({ bonus }) => bonus.size)]).toEqual([
    100, 560, 1336,
  ]);
});
