/*
 * Checks what is kept between runs against a plain object in place of real storage. Each test
 * opens it on chosen contents, and the first then presses and ends runs in an order that matters,
 * since later presses rely on the coins banked before.
 */
import { expect, it } from 'vitest';
import type { GameStore } from '../three/store.ts';
import { openSaved } from './saved.ts';

const storeOf = (kept: Record<string, unknown>): GameStore => ({
  get: (key, fallback) => (kept[key] ?? fallback) as typeof fallback,
  set: (key, value) => void Object.assign(kept, { [key]: value }),
});

it('a press buys the board that the bank can pay, and else moves on; only owned boards are ridden', () => {
  const kept: Record<string, unknown> = { bank: 290, owned: [0], board: 0 };
  const saved = openSaved(storeOf(kept));
  expect(saved.press(0)).toEqual({ cursor: 1, bought: false });
  expect(saved.press(1)).toEqual({ cursor: 2, bought: false });
  expect(saved.board.name).toBe('Cyan Bolt');
  // An equal score is no record, and the ten coins bring the bank to 300, exactly the price of
  // board 1.
  expect([saved.end(120, 10), saved.end(120, 0)]).toEqual([true, false]);
  expect(saved.press(1)).toEqual({ cursor: 1, bought: true });
  expect(saved.press(4)).toEqual({ cursor: 0, bought: false });
  expect(kept).toEqual({ bank: 0, owned: [0, 1], board: 0, best: 120 });
});

it('starts from nothing where it finds damage', () => {
  // 7 and 'a' are no boards and fall away, 0 is always owned, and board 3 is not, so board 0 is
  // ridden.
  const saved = openSaved(storeOf({ bank: -5, best: 'x', owned: [7, 'a', 2], board: 3 }));
  expect([saved.bank, saved.best, saved.board.name]).toEqual([0, 0, 'Cyan Bolt']);
  expect([0, 1, 2, 7].map(saved.owns)).toEqual([true, false, true, false]);
});
