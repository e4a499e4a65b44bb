/*
 * Drives the hand with remote keys and pointer events against a small made-up round and layout,
 * then checks either the state of the hand or the calls that reach `place`. A fresh hand is opened
 * for each case, while the two spies are shared and emptied before every test. The pieces' shapes
 * come from the real rules, so the expected cells follow from their sizes, from cells of 10 pixels
 * and from a board of eight by eight.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { clamp } from '../base/numbers.ts';
import { hit } from '../kit/input.ts';
import type { ScreenKey } from '../shared/screens/screens.ts';
import { openHand } from './hand.ts';
import type { Layout } from './layout.ts';
import type { Round } from './round.ts';
import { emptyGame } from './rules.ts';

// The hand reads `Kit` only while its functions run, so it is early enough to set this after the
// imports.
globalThis.Kit = { clamp, hit, sfx: { move() {}, pick() {} } } as unknown as typeof Kit;

/**
 * It accepts every drop but changes neither the grid nor the tray, so a piece can be dropped
 * again.
 */
const place = vi.fn(() => true);
const toMenu = vi.fn();
beforeEach(() => vi.clearAllMocks());

/** A board of 80 × 80 at (0, 0) with the tray beside it: a bar of five across, one block that is used, one that is not. */
function hands(wide = true) {
  const tray = [7, 0, 0].map((shape, slot) => ({ shape, colour: 0, used: slot === 1 }));
  const round = { game: { ...emptyGame(), tray } } as unknown as Round;
  const slots = [0, 1, 2].map((slot) => ({ x: 100, y: 30 * slot, w: 30, h: 29 }));
  const layout = { wide, cs: 10, bx: 0, by: 0, slots } as unknown as Layout;
  const { hand, ...rest } = openHand({ round, layout: () => layout, place, toMenu });
  rest.toTray();
  return {
    hand,
    round,
    press(...keys: ScreenKey[]) {
      for (const key of keys) rest.key(key, false);
    },
    ...rest,
  };
}

it.each<[name: string, wide: boolean, keys: ScreenKey[], where: string, slot: number]>([
  ['steps over a slot that is empty', true, ['down'], 'tray', 2],
  ['has the Menu button after the last piece', true, ['down', 'down'], 'menu', 2],
  ['and before the first', true, ['up'], 'menu', 0],
  ['goes on from there to the other end', true, ['up', 'up'], 'tray', 2],
  ['takes a piece to the board beside it', true, ['left'], 'board', 0],
  ['comes back over the edge', true, ['left', 'right', 'right'], 'tray', 0],
  ['goes across in a narrow window', false, ['right'], 'tray', 2],
  ['and up to the board above it', false, ['up'], 'board', 0],
])('the highlight %s', (_, wide, keys, where, slot) => {
  // With slot 1 used, the stops are 0, 2 and the Menu button. One step back from 0 wraps round to
  // the button, and `slot` keeps its last value there.
  const { hand, press } = hands(wide);
  press(...keys);
  expect(hand).toMatchObject({ where, slot });
});

it('stays on the board while an arrow is held', () => {
  const { hand, press, key } = hands();
  press('left', 'right');
  // The bar is five wide, so column 3 is its last: 3 + 5 = 8. Repeats beyond it are ignored.
  for (let repeat = 0; repeat < 9; repeat += 1) key('right', true);
  expect(hand).toMatchObject({ where: 'board', column: 3 });
  press('right');
  expect(hand.where).toBe('tray');
});

it('takes a piece to the nearest cell where it fits', () => {
  const { hand, round, press } = hands();
  // The bar would start at row 2, column 2. Column 3 is filled in rows 1 and 2, which the bar
  // cannot avoid in either row, so row 3 is the single nearest fit.
  round.game.grid[2]![3] = 0;
  round.game.grid[1]![3] = 0;
  press('ok');
  expect(hand).toMatchObject({ row: 3, column: 2, aim: { fits: true } });
  press('ok');
  expect(place).toHaveBeenCalledWith(0, 3, 2);
});

it('drops a dragged piece under the mouse, and above a finger', () => {
  for (const touch of [false, true]) {
    const { down, up } = hands();
    // The y of 70 lies in the third slot. At (45, 45) the single block's row is 4.5 − 0.5 = 4; for
    // a finger the lift of 1.8 cells makes it 2.2, rounded to 2.
    down({ x: 110, y: 70, touch });
    up({ x: 45, y: 45, touch });
  }
  expect(place.mock.calls).toEqual([
    [2, 4, 4],
    [2, 2, 4],
  ]);
});

it('puts a piece back that is let go over the tray, and forgets one that was left', () => {
  const { hand, down, up, toTray } = hands();
  down({ x: 110, y: 70, touch: false });
  up({ x: 110, y: 10, touch: false });
  down({ x: 110, y: 70, touch: false });
  // This ends the drag, so the release that follows finds nothing in hand.
  toTray();
  up({ x: 45, y: 45, touch: false });
  expect(place).not.toHaveBeenCalled();
  expect(hand.slot).toBe(0);
});
