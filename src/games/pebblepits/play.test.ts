/*
 * Drives the whole game through a simulated page, pressing keys, running its clock and reading its
 * texts, and also plays a match without that screen. Each test puts its page into the shared
 * `page`, which is closed after it. Fixed seeds keep the chance the same from run to run.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('pebblepits', { stored, hash, random: rng(3) });
const words = () => page.texts().join('\n');
/**
 * `__game` is what play.ts hangs on the window; `Object()` gets past the type checker, which knows
 * nothing of it.
 */
const snapshot = () => Object(globalThis).__game();

it('gives another turn for a last pebble in the store, and takes no key while pebbles fly', async () => {
  page = await open();
  page.press('Enter');
  page.run(0.5);
  page.press('ArrowUp', 'Enter', 'Enter');
  expect(words()).toContain('Sowing…');
  page.runUntil('Extra turn!');
  page.run(0.3);
  // With four pebbles in each pit, just column 2 ends in the store: 3, 4, 5, 6. That sowing leaves
  // one pebble there.
  expect(snapshot()).toMatchObject({ human: true, turn: 0, stores: [1, 0], cur: { x: 1 } });
  // The pit that was just sown is empty.
  page.press('ArrowRight', 'Enter');
  expect(words()).not.toContain('Sowing…');
  // Back in column 1 the four pebbles reach 2 to 5, so the store still holds 1 when Jade's turn
  // comes.
  page.press('ArrowLeft', 'Enter');
  page.runUntil('Jade (TV) plays');
  expect(snapshot().stores).toEqual([1, 0]);
});

it('has as many pebbles in each pit as the rules say, after every move of whole games', async () => {
  page = await openGame('pebblepits', { random: rng(5) }, async () => {
    const { openMatch } = await import('./match.ts');
    const { tick } = await import('../base/clock.ts');
    const random = rng(9);
    const placeOf = ({ x, y }: { x: number; y: number }) => ({ x, y, cell: 1 });
    const players = [0, 1].map((seat) => ({ seat, name: String(seat), colour: '#ffffff', tv: false }));
    const { match, turns, pebbles, start, chooseAt } = openMatch({ speed: 1, random, placeOf, ended() {} });
    let moves = 0;
    // `time` runs on from game to game, so the clock doesn't jump back at a new start.
    for (let game = 0, time = 0; game < 12; game += 1) {
      start(players, 0);
      for (; !match.isOver; time += 0.05) {
        if (!turns.isBusy) {
          // `countIn` leaves out pebbles in flight, so the two can be compared only between
          // sowings.
          expect(match.pits.map((_, pit) => pebbles.countIn(pit))).toEqual(match.pits);
          // 7 places belong to each seat and the last of them is its store: 13 gives seat 1, but
          // 13 % 7 is 6, so it is left out.
          const own = match.pits.flatMap((count, pit) =>
            count && Math.floor(pit / 7) === turns.player!.seat && pit % 7 < 6 ? [pit] : [],
          );
          chooseAt(own[Math.floor(random() * own.length)]!);
          moves += 1;
        }
        // The clock goes first: `pebbles.update` compares each hop with it to find those that are
        // over.
        tick(time);
        pebbles.update();
        turns.update(0.05);
      }
      const [near, far] = [6, 13].map((store) => pebbles.countIn(store)) as [number, number];
      expect([near, far, near + far]).toEqual([match.pits[6], match.pits[13], 48]);
    }
    // Without this the test would also pass if the games ended almost at once.
    expect(moves).toBeGreaterThan(200);
  });
});

it('plays by itself, game after game, and leaves what was chosen alone', async () => {
  const setup = { tv: [true, false] };
  page = await open({ 'pebblepits.setup': setup, 'pebblepits.skill': 1 }, '#auto');
  for (let game = 0; game < 2; game += 1) {
    page.runUntil('Play again', 90);
    const [near, far] = snapshot().stores;
    expect(near + far).toBe(48);
    page.run(2.7);
    expect(words()).not.toContain('Play again');
  }
  expect([page.stored('pebblepits.setup'), page.stored('pebblepits.wins')]).toEqual([setup, null]);
});
