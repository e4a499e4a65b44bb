/*
 * Checks the rules without opening the game: how tickets are dealt, which prizes a set of marks
 * earns, how the highlight travels and how a number is read out. Dealing is tried on 400 grids
 * from one seeded source, so a failure comes back on the next run. The prizes and the highlight
 * share one fixed grid, in which 0 is an empty cell.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { type Cursor, snap, step } from './cursor.ts';
import type { Ticket } from './match.ts';
import { earns, makeGrid, numbersOf, PRIZES } from './rules.ts';
import { wordsFor } from './speech.ts';

it('makes tickets of fifteen numbers, each in its column, rising downwards', () => {
  const random = rng(3);
  for (let ticket = 0; ticket < 400; ticket += 1) {
    const grid = makeGrid(random);
    expect(grid.map((row) => row.filter(Boolean).length)).toEqual([5, 5, 5]);
    for (let column = 0; column < 9; column += 1) {
      const numbers = grid.map((row) => row[column]!).filter(Boolean);
      expect(numbers.length).toBeGreaterThan(0);
      // The set drops doubles, so this proves the numbers different as well as rising: 12, 12
      // would shrink to a single 12 and fail.
      expect(numbers).toEqual([...new Set(numbers)].sort((a, b) => a - b));
      // 90 / 10 is 9, but 90 belongs to the last column, so the result is held at 8.
      for (const number of numbers) expect(Math.min(8, Math.floor(number / 10))).toBe(column);
    }
  }
});

const GRID = [
  [1, 10, 20, 30, 40, 0, 0, 0, 0],
  [2, 0, 0, 0, 0, 50, 60, 70, 80],
  [0, 11, 0, 31, 41, 0, 0, 71, 90],
];

it.each([
  [[], []],
  [[1, 2, 10, 11, 20], ['Early Five']],
  [
    [1, 10, 20, 30, 40],
    ['Early Five', 'Top Line'],
  ],
  [
    [2, 50, 60, 70, 80, 1],
    ['Early Five', 'Middle Line'],
  ],
  [numbersOf(GRID), PRIZES.map(({ name }) => name)],
])('wins with %j marked', (marked, names) => {
  const won = PRIZES.filter((prize) => earns(GRID, new Set(marked), prize)).map(({ name }) => name);
  expect(won).toEqual(names);
});

it('leads the highlight over numbers only, to the button and to the next ticket', () => {
  // The cursor's functions get tickets with nothing but a grid here; the cast hides that the rest
  // is absent.
  const tickets = [GRID, GRID].map((grid) => ({ grid }) as unknown as Ticket);
  const at = (row: number, column: number, ticket = 0): Cursor => ({ ticket, row, column, claim: false });
  expect(snap(tickets[0]!, 1, 4)).toBe(5);
  // Columns 1 and 3 are equally near to 2, and the left one wins.
  expect(snap(tickets[0]!, 2, 2)).toBe(1);
  expect(step(tickets, [0, 1], at(0, 4), 'right')).toEqual({ cursor: at(0, 0, 1), kind: 'ticket' });
  // There are two tickets, but only the first may be entered, so the edge stops the highlight.
  expect(step(tickets, [0], at(0, 4), 'right').kind).toBe('none');
  const onButton = step(tickets, [0, 1], at(0, 4), 'up').cursor;
  expect(onButton.claim).toBe(true);
  expect(step(tickets, [0, 1], onButton, 'left').cursor).toMatchObject({ ticket: 1, claim: true });
  // The button remembers a column, and the way down leads back to it in the top row.
  expect(step(tickets, [0, 1], { ...onButton, column: 2 }, 'down').cursor).toEqual(at(0, 2));
});

it('reads numbers digit by digit, then whole', () => {
  expect([wordsFor(7), wordsFor(45)]).toEqual(['Number 7', '4 5, 45']);
});
