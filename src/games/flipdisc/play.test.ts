/*
 * Plays the game in a test page through its keys alone, and checks the words on the screen, the
 * stored values and the snapshot that the game puts on the window. Each test opens its own page
 * with chosen storage and lets time pass by hand, since banners, falling discs and the TV's
 * thinking all take seconds of the game. The random numbers start from a fixed seed, so the exact
 * scores expected here depend on it and on the order of the key presses.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('flipdisc', { stored, hash, random: rng(3) });
const words = () => page.texts().join('\n');
/**
 * Builds a new object at each call, so it has to be asked again after every step.
 */
const snapshot = () => Object(globalThis).__game();

it('turns what is trapped, and takes keys only from the person whose turn it is', async () => {
  page = await open();
  page.press('Enter');
  expect(words()).toContain('Your turn!');
  // The banner has to be read first, and a held key began the game.
  page.press('Enter');
  page.run(0.6);
  page.down('Enter', true);
  expect(snapshot()).toMatchObject({ state: 'play', scores: [2, 2], cur: { x: 3, y: 2 }, human: true });
  // The square above the first cursor is not legal: the scores stay at 2 to 2.
  page.press('ArrowUp', 'Enter');
  expect(snapshot().scores).toEqual([2, 2]);
  page.press('ArrowDown', 'Enter');
  // One disc placed and one turned over: 2 + 1 + 1 = 4 against 2 − 1 = 1.
  expect(snapshot().scores).toEqual([4, 1]);
  page.press('ArrowDown', 'ArrowDown', 'Enter');
  page.run(1);
  expect(words()).toContain('Light (TV) plays');
  page.runUntil('Your turn!');
  expect(snapshot().scores).toEqual([3, 3]);
});

it('lets whoever has no move pass, until nobody can move, and counts what a person wins', async () => {
  page = await open({ 'flipdisc.setup': { tv: [false, false] }, 'flipdisc.wins': 2, 'flipdisc.skill': 1 });
  expect(page.messages).toContainEqual(expect.objectContaining({ id: 'flipdisc', value: 2 }));
  page.press('Enter');
  let passes = 0;
  while (snapshot().state !== 'over') {
    page.run(1.8);
    const { goal, cur, human, turn } = snapshot();
    if (!goal || !human) continue;
    // The goal is the first legal square. From column 5 to column 3 dx is −2, which presses
    // ArrowLeft twice.
    const [dx, dy] = [goal.x - cur.x, goal.y - cur.y];
    page.press(...Array<string>(Math.abs(dx)).fill(dx < 0 ? 'ArrowLeft' : 'ArrowRight'));
    page.press(...Array<string>(Math.abs(dy)).fill(dy < 0 ? 'ArrowUp' : 'ArrowDown'));
    page.press('Enter');
    // The next turn is settled 0.96 seconds after a disc is placed, so a pass is already announced
    // by now and its banner still stands.
    page.run(1);
    if (!words().includes('has no move: pass')) continue;
    passes += 1;
    // The snapshot was taken before placing, so turn is the seat that moved and the other one has
    // to pass.
    expect(words()).toContain(`${turn ? 'Dark' : 'Light'} has no move: pass`);
    page.run(1.6);
    expect(snapshot().turn).toBe(turn);
  }
  // Without a single pass the checks inside the loop would never have run.
  expect(passes).toBeGreaterThan(0);
  page.run(1);
  const [dark, light] = snapshot().scores;
  expect(words()).toContain(`${dark > light ? 'Dark' : 'Light'} wins!`);
  expect(page.stored('flipdisc.wins')).toBe(3);
});

it('plays by itself, game after game, and leaves what was chosen alone', async () => {
  const setup = { tv: [true, false] };
  page = await open({ 'flipdisc.setup': setup, 'flipdisc.skill': 2 }, '#AUTO');
  for (let game = 0; game < 2; game += 1) {
    page.runUntil('Play again');
    page.run(2.6);
    expect(words()).not.toContain('Play again');
  }
  // Games that play by themselves must neither count as wins nor overwrite the chosen seats.
  expect([page.stored('flipdisc.setup'), page.stored('flipdisc.wins')]).toEqual([setup, null]);
});

it.each([
  ['nothing', {}, ['🙂 Person', '📺 TV', 'Move dots  (always on for Beginner)']],
  [
    'nonsense',
    { 'flipdisc.setup': 'x', 'flipdisc.skill': 'x', 'flipdisc.wins': {}, 'flipdisc.hints': 0 },
    ['🙂 Person', '👑 Wins: 0', 'The TV picks any move'],
  ],
  ['too much', { 'flipdisc.skill': 7 }, ['The TV thinks 3 moves ahead', 'Show legal moves as dots?']],
])('opens with %s in its storage', async (_, stored, all) => {
  page = await open(stored);
  for (const word of all) expect(words()).toContain(word);
});
