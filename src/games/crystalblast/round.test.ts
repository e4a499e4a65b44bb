/*
 * Plays whole rounds without a screen: a plain record stands in for the browser's storage and mock
 * functions for everything that shows the game. Time passes only through step, so the pause before
 * the end can be tested to the tenth of a second. The rounds write through the saved object into
 * the record, which the tests then compare. The last two tests need no running round and move a
 * piece with a hand and a made-up tray.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { chanceOf } from '../base/chance.ts';
import type { Key3D } from '../three/input.ts';
import type { GameStore } from '../three/store.ts';
import { carried, type Hand, press } from './hand.ts';
import { openRound, type Round } from './round.ts';
import { openSaved } from './saved.ts';

let kept: Record<string, unknown>;
let hand: Hand;
/**
 * Looks up the record at each call, so it goes on working when a test or beforeEach puts a new one
 * in its place.
 */
const store: GameStore = {
  get: <Value>(name: string, fallback: Value) => (kept[name] ?? fallback) as Value,
  set: (name, value) => void Object.assign(kept, { [name]: value }),
};
const watcher = { begun: vi.fn(), placed: vi.fn(), revived: vi.fn(), ended: vi.fn() };
const open = () => openRound(openSaved(store), chanceOf('round'), watcher);

beforeEach(() => {
  kept = {};
  hand = { focus: 0 };
  vi.clearAllMocks();
});

/** Drops every piece at the first place where it fits, until none does. */
function fillUp(round: Round): void {
  const cells = [...Array(64).keys()];
  // Cell 13 is row 1, column 5. The search stops at the first place that takes the piece.
  const drop = () => [0, 1, 2].some((slot) => cells.some((cell) => round.place(slot, cell >> 3, cell & 7)));
  // The drop happens in the condition. The state stays play for a moment after the last one, so
  // the loop ends when no slot fits anywhere.
  while (round.state === 'play' && drop());
}

it('ends a moment after the last drop, keeps a new best, and goes on after a revive', () => {
  const round = open();
  round.start({ kind: 'classic' });
  fillUp(round);
  // 0.6 seconds are less than the 0.7 of the last look, so nothing is kept yet; the next 0.2 go
  // past it.
  round.step(0.6);
  expect([round.state, kept]).toEqual(['play', {}]);
  round.step(0.2);
  expect([round.state, kept]).toEqual(['over', { best: round.game.score }]);
  expect(watcher.ended).toHaveBeenCalledExactlyOnceWith({ won: false, isRecord: true });
  round.revive();
  // The second call finds the state back at play and does nothing.
  round.revive();
  expect([round.state, watcher.revived.mock.calls.length]).toEqual(['play', 1]);
});

it('forgets a game that was left, or replaced by another, before its end came', () => {
  const round = open();
  // Both ways out come after 0.5 seconds, with the end still pending; the 5 seconds after them
  // would bring it if it weren't called off.
  for (const go of [() => round.leave(), () => round.start({ kind: 'classic' })]) {
    round.start({ kind: 'classic' });
    fillUp(round);
    round.step(0.5);
    go();
    round.step(5);
  }
  expect([watcher.ended.mock.calls, kept]).toEqual([[], {}]);
});

it('keeps the next level and the first win of a day', () => {
  kept = { adv: 3, daily: { '2027-01-14': { score: 7 } } };
  const saved = openSaved(store);
  const { game } = open();
  const win = (mode: Parameters<typeof saved.keepWin>[0], score: number) =>
    saved.keepWin(mode, { ...game, score });
  // Level 2 lies below the kept 3 and must not set it back.
  win({ kind: 'adv', level: 2 }, 5);
  expect(kept.adv).toBe(3);
  win({ kind: 'adv', level: 3 }, 5);
  // This day has a score already, so 7 stays and 99 is dropped.
  win({ kind: 'daily', day: '2027-01-14' }, 99);
  win({ kind: 'daily', day: '2027-01-15' }, 8);
  expect(kept).toEqual({ adv: 4, daily: { '2027-01-14': { score: 7 }, '2027-01-15': { score: 8 } } });
  // Values of the wrong kind or out of range count as if nothing had been kept.
  kept = { best: 'x', adv: -2, daily: 'no' };
  const damaged = openSaved(store);
  expect([damaged.best, damaged.level, damaged.days.count()]).toEqual([0, 1, 0]);
});

it('leads a piece over the board by keys, and back into the tray', () => {
  const bar = { shape: 5, colour: 0 };
  const game = { ...open().game, tray: [null, bar, { shape: 2, colour: 1 }] };
  const keys = (names: string) => names.split(' ').map((key) => press(hand, game, key as Key3D));
  hand.focus = 1;
  // Slot 0 is empty, so the highlight goes round 1, 2 and the menu: left from 1 reaches the menu,
  // up slot 2, right the menu again.
  expect(keys('left up right ok')).toEqual(['focused', 'focused', 'focused', 'leave']);
  expect(keys('right ok left left left left up up up up')).toContain('taken');
  expect(carried(hand, game)).toEqual({ slot: 1, row: 0, column: 0, x: -2, z: -3.5 });
  keys('right right right right right right');
  // The bar is four cells wide, so column 4 is the last where it fits.
  expect(hand.held).toMatchObject({ row: 0, column: 4 });
  // Seven steps lead from row 0 to row 7, and the eighth puts the piece back.
  expect(keys('down down down down down down down down').at(-1)).toBe('returned');
  expect([hand.held, hand.focus]).toEqual([undefined, 1]);
});

it('drops a dragged piece on the nearest cells', () => {
  const game = { ...open().game, tray: [{ shape: 23, colour: 0 }, null, null] };
  hand.dragged = { slot: 0, pointer: 1 };
  // Until the pointer has moved, there is no place on the board to speak of.
  expect(carried(hand, game)).toBeUndefined();
  hand.dragged.at = { x: 2.6, z: -2.5 };
  // For a piece three cells wide, x = 2.6 gives 2.6 + 3.5 - 1 = 5.1, which rounds to column 5.
  expect(carried(hand, game)).toMatchObject({ row: 0, column: 5 });
});
