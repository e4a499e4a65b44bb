/*
 * Checks that a die ends up showing the number that was rolled, both lying still and at the end of
 * a throw. Before each test the dice module is loaded while a game page opens, and the page is
 * closed afterwards.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../../test/gamepage.ts';
import { rng } from '../../base/chance.ts';
import type * as Dice from './dice.ts';

let page: GamePage;
let dice: typeof Dice;
beforeEach(async () => {
  page = await openGame('dice', {}, async () => {
    dice = await import('./dice.ts');
  });
});
afterEach(() => page.close());

const VALUES = [1, 2, 3, 4, 5, 6];
const shown = (attitude: Dice.Attitude) =>
  VALUES.reduce((best, value) => (dice.facing(attitude, value) > dice.facing(attitude, best) ? value : best));

it('shows the number that was rolled, however it lies', () => {
  for (const value of VALUES) {
    for (const spin of [-0.3, 0, 2]) expect(shown(dice.atRest(value, spin))).toBe(value);
    // Opposite faces look exactly opposite ways, so their two values cancel out.
    expect(dice.facing(dice.atRest(value), value) + dice.facing(dice.atRest(value), 7 - value)).toBeCloseTo(
      0,
    );
  }
});

it('comes to rest without a jump', () => {
  const random = rng(4);
  for (const value of VALUES) {
    const { at, height } = dice.thrown(value, 0.2, random);
    const [last, end] = [at(0.999), at(1)];
    expect([shown(end), height(1)]).toEqual([value, 0]);
    expect(height(0.999)).toBeLessThan(0.01);
    // at(1) hands back the final attitude itself, so a tumble that had not died down by 0.999
    // would show here.
    for (const axis of [0, 1, 2] as const) {
      for (const part of [0, 1, 2] as const) expect(last[axis][part]).toBeCloseTo(end[axis][part], 2);
    }
  }
});
