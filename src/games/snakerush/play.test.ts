/*
 * Plays the game as a player would, through the fake page's keys, taps and pointer, and lets time
 * pass by hand. What the game answers is read from the texts on the page, its stored values and
 * its messages. The tests share one page variable, so each must call open before it touches the
 * page, and the page is closed again after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = async (stored: Record<string, unknown> = {}) => {
  page = await openGame('snakerush', { stored, random: rng(3) });
};
/** What tells the screens apart. */
const SCREENS = { menu: 'SNAKE RUSH', ready: 'Get ready', paused: 'Paused', over: 'Ouch!' } as const;
/**
 * Goes by the words alone: dying has none of them and counts as play, and so does ready from 1.2
 * seconds on, when it says Go!
 */
function shown(): string {
  const texts = page.texts();
  const found = Object.entries(SCREENS).find(([, words]) => texts.includes(words));
  return found?.[0] ?? 'play';
}

it('goes from the menu into a run, a crash and the next one', async () => {
  await open();
  page.press('Enter');
  // Neither OK nor a turn that the snake can't make begins the run.
  page.press('Enter', 'ArrowLeft', 'ArrowRight');
  expect(shown()).toBe('ready');
  page.press('ArrowUp');
  expect(shown()).toBe('play');
  page.press('Enter');
  page.run(5);
  expect(shown()).toBe('paused');
  page.press('ArrowRight');
  expect(shown()).toBe('play');
  page.runUntil(SCREENS.over);
  // The result ignores keys 0.3 seconds after it shows, but takes them at 0.6.
  page.run(0.3);
  page.press('Enter', 'ArrowLeft');
  expect(shown()).toBe('over');
  page.run(0.3);
  page.press('Enter');
  expect(shown()).toBe('ready');
  page.press('r');
  page.runUntil(SCREENS.over);
  page.run(0.6);
  page.press('ArrowLeft');
  expect(shown()).toBe('menu');
});

it('is played with a finger, too', async () => {
  await open();
  page.tap(960, 540);
  page.tap(960, 540);
  expect(shown()).toBe('ready');
  page.pointer('down', 900, 500);
  page.pointer('move', 905, 470);
  page.pointer('up', 905, 470);
  page.run(0.1);
  expect(shown()).toBe('play');
  page.tap(900, 500);
  expect(shown()).toBe('paused');
  // This tap resumes the run, so only the hiding can have paused it again, and coming back must
  // not resume it.
  page.tap(900, 500);
  page.hide(true);
  page.hide(false);
  page.run(0.1);
  expect([shown(), page.stored('snakerush.mode')]).toEqual(['paused', 1]);
});

it('forgets a finger that was lifted after the crash', async () => {
  await open();
  page.press('Enter');
  page.run(2.5);
  page.pointer('down', 900, 500);
  page.runUntil(SCREENS.over);
  page.pointer('up', 900, 500);
  page.run(0.6);
  page.press('Enter');
  // No finger is down by now. Had the result screen missed the lift, this move would count as a
  // swipe up and begin the run.
  page.pointer('move', 900, 400);
  page.run(0.1);
  expect(shown()).toBe('ready');
});

it.each([
  ['nothing', {}, 'Classic', []],
  [
    'scores and a way to play',
    { 'snakerush.best': { classic: 30, wrap: 70, maze: 0 }, 'snakerush.mode': 1 },
    'No walls',
    [70],
  ],
  ['nonsense', { 'snakerush.best': { classic: 'x' }, 'snakerush.mode': {} }, 'Classic', []],
  ['too much', { 'snakerush.best': 5, 'snakerush.mode': 5 }, 'Maze', []],
])('opens with %s in its storage', async (_, stored, name, records) => {
  await open(stored);
  expect(page.messages.map(({ value }) => value)).toEqual(records);
  page.press('Enter');
  expect(page.texts()).toContain(name);
});
