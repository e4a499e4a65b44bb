/*
 * Checks the rules on bare boards, without a page: the shape of the track, which moves are
 * allowed, who gets caught and what the computer picks.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  type Board,
  canMove,
  caughtBy,
  choosePin,
  freshBoard,
  HOME,
  placeOf,
  SAFE,
  squareOf,
  TRACK,
} from './rules.ts';

it('leads each colour once round and up its own lane', () => {
  expect(new Set(TRACK.map(({ x, y }) => `${x} ${y}`)).size).toBe(52);
  for (const colour of [0, 1, 2, 3]) {
    for (let progress = 0; progress < HOME - 1; progress += 1) {
      const [a, b] = [placeOf(colour, 0, progress), placeOf(colour, 0, progress + 1)];
      // The track passes the centre at its corners.
      expect(Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y))).toBe(1);
    }
  }
  // Starts are 13 apart, and each star is 8 further on: 13 gives 21.
  expect([...SAFE].sort((a, b) => a - b)).toEqual([0, 8, 13, 21, 26, 34, 39, 47]);
  // No two pins that are home hide each other.
  const home = [0, 1, 2, 3].flatMap((colour) => [0, 1, 2, 3].map((pin) => placeOf(colour, pin, HOME)));
  for (const [place, a] of home.entries())
    for (const b of home.slice(0, place)) expect(Math.hypot(a.x - b.x, a.y - b.y)).toBeGreaterThan(0.5);
});

it.each([
  ['out of the yard', -1, 6, true],
  ['out of the yard', -1, 5, false],
  ['exactly home', 53, 3, true],
  ['past home', 53, 4, false],
  ['from home', 56, 1, false],
])('moves %s from %i with a %i: %s', (_, progress, dice, can) => {
  expect(canMove(progress, dice)).toBe(can);
});

/**
 * Colours and pins left out stay in the yard.
 */
const boardOf = (...pins: number[][]): Board =>
  freshBoard().map((colour, index) => colour.map((yard, pin) => pins[index]?.[pin] ?? yard));

// A pin's square is its progress plus 13 for each colour, modulo 52: Yellow's 29 + 26 = 55 is 3
// too. In the last case 52 lies in Red's lane, where nobody can be caught.
it('sends back all rivals on a plain square, and nobody on a safe one', () => {
  // Green's progress 42 is Red's 3.
  const board = boardOf([1], [42, 42], [29]);
  expect([squareOf(1, 42), squareOf(2, 29)]).toEqual([3, 3]);
  expect(caughtBy(board, 0, 3)).toHaveLength(3);
  expect(caughtBy(boardOf([2], [47]), 0, 8)).toEqual([]);
  expect(caughtBy(boardOf([50], [0]), 0, 52)).toEqual([]);
});

// In the first row the catch is worth 6 + 200, getting home 56 + 120, and coming out 90 + 30.
it.each([
  ['a catch before everything', boardOf([0, 50, -1], [45]), 6, 0],
  ['home before coming out', boardOf([20, 50, -1]), 6, 1],
  ['coming out before walking', boardOf([20, 3, -1, -1]), 6, 2],
  ['a safe square', boardOf([4, 20]), 4, 0],
])('lets the computer prefer %s', (_, board, dice, pin) => {
  const chosen = choosePin(board, 0, dice, rng(1));
  // Pins 2 and 3 both wait in the yard and are worth the same, so chance decides and either will
  // do.
  expect(chosen === 3 ? 2 : chosen).toBe(pin);
});
