/*
 * Checks the maker against a second solver that shares no code with it. Boards of five sizes come
 * from fixed seeds, so a failure can be repeated. For each one the answers are counted region by
 * region, the regions are flooded to see that they hang together, and the colours are compared
 * with the palette. The maker's own solver is then tried on a board that has many answers.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { makePuzzle, PASTELS, type Puzzle, sizeFor, solve } from './maker.ts';

/** Every answer, found region by region: another way than the maker's own. */
function answers({ N, reg }: Puzzle): number[][] {
  const found: number[][] = [];
  const place = (region: number, crowns: number[]) => {
    // No cell belongs to region N, so the loop below then does nothing and no return is needed.
    // Sorted cells run row by row, which gives the columns the same order as `sol`.
    if (region === N) found.push(crowns.toSorted((a, b) => a - b).map((cell) => cell % N));
    for (const [cell, own] of reg.entries()) {
      if (own !== region) continue;
      const fits = crowns.every((other) => {
        const down = Math.abs(Math.floor(other / N) - Math.floor(cell / N));
        const across = Math.abs((other % N) - (cell % N));
        return down && across && down + across > 2;
      });
      if (fits) place(region + 1, [...crowns, cell]);
    }
  };
  place(0, []);
  return found;
}

/** The cells that can be reached from the first one of a region without leaving it. */
function reach({ N, reg }: Puzzle, region: number): number {
  const reached = new Set([reg.indexOf(region)]);
  // A Set also hands out members that were added during the loop, so this floods the region.
  for (const cell of reached) {
    // The −1 keeps a step from wrapping into the next row. Outside the board `reg` yields
    // undefined, which matches no region.
    const sides = [cell - N, cell + N, cell % N ? cell - 1 : -1, (cell + 1) % N ? cell + 1 : -1];
    for (const next of sides) if (reg[next] === region) reached.add(next);
  }
  return reached.size;
}

it.each([5, 6, 7, 8, 9])('makes boards of %i rows with one answer', (N) => {
  for (let seed = 1; seed <= 8; seed += 1) {
    const puzzle = makePuzzle(N, rng(seed));
    const { reg, sol, colors } = puzzle;
    expect(answers(puzzle)).toEqual([sol]);
    for (let region = 0; region < N; region += 1) {
      expect(reg[region * N + sol[region]!]).toBe(region);
      expect(reach(puzzle, region)).toBe(reg.filter((own) => own === region).length);
    }
    expect(new Set(colors).size).toBe(N);
    expect(colors.every((colour) => PASTELS.includes(colour))).toBe(true);
  }
});

it('finds a second answer, and knows the size of each level', () => {
  // Each row is a region of its own, so the colours rule out nothing and the search stops at its
  // cap of 2.
  const rows = Array.from({ length: 25 }, (_, cell) => Math.floor(cell / 5));
  const sol = [0, 2, 4, 1, 3];
  const { n, other } = solve(5, rows, 2, sol);
  expect([n, other?.length]).toEqual([2, 5]);
  expect(other).not.toEqual(sol);
  expect([1, 2, 3, 5, 6, 9, 10, 14, 15, 400].map(sizeFor)).toEqual([5, 5, 6, 6, 7, 7, 8, 8, 9, 9]);
});
