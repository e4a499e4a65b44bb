import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Player } from '../shared/seats/seats.ts';
import { totalOf } from './match.ts';

let page: GamePage;
afterEach(() => page.close());

/**
 * Joined into one string, so that `toContain` finds a part of a line and not just a whole one.
 */
const words = () => page.texts().join('\n');
const player = (seat: number, tv: boolean): Player => ({ seat, tv, name: `${seat}`, colour: '#fff' });

/** A match without its page: turns begin at once. */
async function open(players: readonly Player[], skill: number, seed = 1) {
  page = await openGame('minigolf');
  const { openMatch } = await import('./match.ts');
  const ends: { winners: number[]; counts: boolean }[] = [];
  const said: string[] = [];
  const play = openMatch({
    sports: { state: 'play', isAnnouncing: false, announce: (_, __, then) => then() },
    random: rng(seed),
    say: (line) => void said.push(line),
    burst() {},
    laid() {},
    ended: (winners, counts) => void ends.push({ winners: winners.map((one) => one.player.seat), counts }),
  });
  play.start(players, skill);
  return { play, ends, said };
}

it('lets the computer play nine holes well, and counts no win for it', async () => {
  const { play, ends } = await open([player(0, true), player(1, true)], 2);
  // The bound is 2000 seconds of play, so a match that never ends fails below instead of hanging.
  for (let step = 0; step < 60_000 && !ends.length; step += 1) play.update(1 / 30);
  const totals = play.match.seats.map(totalOf);
  expect(ends).toEqual([{ winners: expect.any(Array), counts: false }]);
  expect(Math.max(...totals)).toBeLessThanOrEqual(30);
  // Seats are numbered in the order of the list, so an index into the totals is also a seat.
  expect(ends[0]!.winners).toContain(totals.indexOf(Math.min(...totals)));
});

it('ends a hole at the limit, a splash on the way included', async () => {
  const { play, said } = await open([player(0, false), player(1, false)], 0);
  const { match } = play;
  Object.assign(match, { holeIx: 4 });
  match.phaseT = 1;
  play.press();
  // Into the pond with each shot: two strokes each.
  while (match.cur === 0) {
    play.update(1 / 30);
    if (!play.isAiming()) continue;
    play.aimAt({ x: 13, y: 5 });
    play.press();
    // The first press has started the meter; this waits until it shows at least 0.7, and the next
    // press strikes.
    while (match.phase === 'meter' && (match.meterT <= 0.08 || play.meterVal() < 0.7)) play.update(1 / 60);
    play.press();
  }
  // Three shots at two strokes each reach the beginner's limit of 6.
  expect(match.seats[0]!.strokes[4]).toBe(6);
  expect(said.filter((line) => line === 'Splash! +1')).toHaveLength(3);
  expect(said.at(-1)).toBe('Max 6 shots');
});

it('leads a beginner along the way of the ball, and takes a hole by keys', async () => {
  page = await openGame('minigolf', {
    stored: { 'minigolf.setup': { people: 1, tv: 0 }, 'minigolf.wins': 3 },
    random: () => 0.5,
  });
  expect(words()).toContain('🏆 Wins: 3');
  page.press('Enter');
  page.run(0.5);
  expect(words()).toContain('Hole 1 of 9');
  page.press('Enter');
  page.run(0.5);
  page.press('Enter');
  page.run(0.2);
  expect(words()).toContain('OK power meter');
  // The press that began the turn is still held: it costs no stroke.
  page.down('Enter', true);
  page.run(0.2);
  page.down('Enter', true);
  page.run(0.2);
  expect(words()).toContain('OK power meter');
  page.press('Enter');
  // The word shows when to stop the meter; the next press then strikes.
  page.runUntil('In!', 3);
  page.press('Enter');
  page.runUntil('Scorecard · after hole 1', 9);
  expect(words()).toContain('HOLE IN ONE!');
});

it('rolls a ball to the same place at every frame rate', async () => {
  const { play } = await open([player(0, false)], 1);
  const { match } = play;
  const ends = [30, 60, 144].map((rate) => {
    play.start([player(0, false)], 1);
    // Among the bumpers.
    match.holeIx = 2;
    match.phaseT = 1;
    play.press();
    match.aim = 0.3;
    play.press();
    // Aim and meter are set by hand with no update in between, so the three strokes are identical
    // and only the rolling can differ.
    match.meterT = 0.8;
    play.press();
    while (match.phase === 'roll') play.update(1 / rate);
    return [match.ball.x, match.ball.y];
  });
  // Compared exactly, without tolerance: the length of a frame must not reach the ball's steps.
  expect([ends[1], ends[2]]).toEqual([ends[0], ends[0]]);
});
