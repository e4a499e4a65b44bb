/*
 * Plays the game through a test page with keys, time and storage, and checks the words drawn and
 * the game saved. A fixed small level and a seeded random source make each run the same. The last
 * test leaves the keys aside and sets the show against the rules on generated levels, as both must
 * end in the same state.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { layOut } from './layout.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');
const saved = () => page.stored('vazozar.game') as { level: number; moves: number[]; undos: number };
/**
 * Two cells long at the left edge and looking left, so no other car can stand in its way.
 */
const car = (r: number, color: number) => ({ len: 2, dir: 'left', r, c: 0, color });
const four = (colour: number) => [colour, colour, colour, colour];
/** Cars that can all leave; the first in the queue wait for the last one. */
const lv = {
  rows: 6,
  cols: 6,
  vs: [1, 1, 1, 1, 1, 0].map((color, r) => car(r, color)),
  queue: [0, 1, 1, 1, 1, 1].flatMap(four),
};
/**
 * Three cars of colour 1 have left, while the front of the queue waits for colour 0: they hold
 * their stops and nobody gets on.
 */
const game = { level: 3, lv, moves: [0, 1, 2], undos: 0 };
/**
 * Stored values given by a test come last and so replace the ones here.
 */
const open = (stored: object = {}) =>
  openGame('vazozar', { stored: { 'vazozar.level': 3, 'vazozar.game': game, ...stored }, random: rng(3) });

it('gets stuck, takes a move back, and wins', async () => {
  page = await open();
  expect(page.messages).toMatchObject([{ ririrIrez: 'record', id: 'vazozar', value: 2 }]);
  // Two more cars of colour 1 fill the stops, though only the last car can serve the front of the
  // queue.
  page.press('Enter', 'Enter');
  expect(saved().moves).toEqual([0, 1, 2, 3, 4]);
  page.runUntil('Stops are full!', 8);
  // Too early for the panel.
  page.press('Enter');
  expect(saved().moves).toHaveLength(5);
  page.run(1);
  page.press('Enter');
  expect(saved()).toMatchObject({ moves: [0, 1, 2, 3], undos: 1 });
  expect(words()).not.toContain('Stops are full!');
  // Car 5 takes the four people in front, which lets the others board. The new level is stored
  // with the winning move, before the picture has caught up.
  page.press('ArrowDown', 'Enter', 'Enter');
  expect([page.stored('vazozar.level'), saved().moves]).toEqual([4, [0, 1, 2, 3, 5, 4]]);
  page.runUntil('Everybody aboard!', 15);
  page.run(1);
  // A repeat from a held key must not close the panel; the fresh press below does.
  page.down('Enter', true);
  page.run(0.1);
  expect(words()).toContain('1 undo');
  page.press('Enter');
  // Still held, it drives nobody out of the new level.
  page.down('Enter', true);
  expect(saved()).toMatchObject({ level: 4, moves: [], undos: 0 });
});

it('restarts with a second press only, and never with a key held down', async () => {
  page = await open();
  page.press('r');
  // Twenty repeats of a held key don't count as the second press.
  for (let repeat = 0; repeat < 20; repeat += 1) page.down('r', true);
  page.run(0.1);
  expect(words()).toContain('OK again = sure');
  expect(saved().moves).toEqual([0, 1, 2]);
  // After this time the question has lapsed, so the next press only asks again.
  page.run(3);
  page.press('r');
  expect(saved().moves).toHaveLength(3);
  // Whoever goes on playing has answered.
  page.press('ArrowDown', 'r');
  expect(saved().moves).toHaveLength(3);
  page.press('r');
  expect(saved()).toMatchObject({ moves: [], undos: 1 });
});

// Each saved game breaks one rule: vehicle 0 driven out twice, two cars in row 0, cars in rows 3
// to 5 of a park with three rows, or a passenger of colour 5 without a car.
it.each([
  ['of another level', { ...game, level: 2 }],
  ['with a move that can’t be made', { ...game, moves: [0, 0] }],
  ['with vehicles in each other', { ...game, lv: { ...lv, vs: [car(0, 0), car(0, 1)] } }],
  ['with a vehicle outside', { ...game, lv: { ...lv, rows: 3 } }],
  ['with people whom nobody fetches', { ...game, lv: { ...lv, queue: [5] } }],
  ['that is no game', { level: 3, lv: { vs: 1 } }],
])('begins a new level when it finds a game %s', async (_, stored) => {
  page = await open({ 'vazozar.game': stored });
  // A generated level 3 has 6 + 1 = 7 columns and 5 rows, while the stored one has 6 columns, so
  // this tells them apart.
  expect(saved()).toMatchObject({ level: 3, moves: [], lv: { cols: 7, rows: 5 } });
  page.press('Enter');
  expect(words()).toContain('Level 3');
});

it('shows all moves to their end, however fast they come, and snaps to the rules at any moment', async () => {
  page = await open();
  const { openShow } = await import('./show.ts');
  const { generate } = await import('./levels.ts');
  const rules = await import('./rules.ts');
  const random = rng(9);
  for (let number = 1; number <= 12; number += 1) {
    const level = generate(number, random);
    const layout = layOut(1920, 1080, level);
    let wall = 0;
    const show = openShow(
      () => layout,
      // Time goes on between two looks.
      () => (wall += 1e-3),
    );
    const state = rules.startState(level);
    show.snap(level, state);
    const step = () => {
      wall += 1 / 30;
      show.update(1 / 30);
    };
    for (;;) {
      const free = [...level.vs.keys()].filter((v) => rules.isFree(level, state, v));
      const v = free[Math.floor(random() * free.length)];
      if (v === undefined || rules.isStuck(level, state)) break;
      // The rules move the state on first, and the show gets what they return.
      show.drive(v, rules.drive(level, state, v));
      // Between 0 and 19 frames pass, so the next move often begins while earlier ones are still
      // being shown.
      for (let frames = Math.floor(20 * random()); frames > 0; frames -= 1) step();
    }
    // The limit of 3000 frames, 100 seconds of play, makes a show that never settles fail below
    // instead of running forever.
    for (let frames = 0; show.isBusy() && frames < 3000; frames += 1) step();
    // The level number is compared with itself just to name the level in a failure.
    expect([number, show.isBusy(), show.front]).toEqual([number, false, state.qi]);
    const seen = show.figures.map(({ state, filled }) => [state, filled]);
    // Snapping sets the figures straight from the rules; if that changes none of them, the show
    // had reached the same end by itself.
    show.snap(level, state);
    expect(show.figures.map(({ state, filled }) => [state, filled])).toEqual(seen);
  }
});
