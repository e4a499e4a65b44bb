/*
 * Plays the Adventure's map through a whole game page: saved progress is stored, keys and taps are
 * sent, and the words on the screen are checked. Each test opens its own page by way of openMap,
 * which leaves it in the shared variable for the helpers, and it is closed afterwards. Time passes
 * only as the tests run the page on, so a press is followed by a short run where its result has to
 * be drawn.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../../test/gamepage.ts';
import { placeMap } from './place.ts';

let page: GamePage;
afterEach(() => page.close());

const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);
/**
 * Three stars for each level from 1 on: a count of 2 gives { 1: 3, 2: 3 }.
 */
const stars = (count: number) => Object.fromEntries(Array.from({ length: count }, (_, i) => [i + 1, 3]));
/** Two tubes of one colour, but for the last unit. */
const nearlyDone = {
  start: [[0, 1, 0, 1], [1, 0, 1, 0], [], []],
  startHid: [0, 0, 0, 0],
  tubes: [[0, 0, 0], [1, 1, 1, 1], [0], []],
  hid: [0, 0, 0, 0],
  moves: 9,
  extraUsed: false,
};

/**
 * Every level before the next one is stored as won. The two keys then lead from the menu to the
 * map.
 */
const openMap = async (next: number, game: object = {}) => {
  page = await openGame('colorpour', {
    stored: { 'colorpour.adv': { next, stars: stars(next - 1) }, 'colorpour.advGame': game },
  });
  page.press('ArrowRight', 'Enter');
};

it.each([
  ['wide', 1920, 1080],
  ['tall', 1080, 1920],
])('plays an open level that is pressed, and no locked one, in a %s window', async (_, width, height) => {
  await openMap(14);
  page.resize(width, height);
  page.run(0.1);
  const { flasks } = placeMap(width, height);
  // Flasks count from 0, so index 14 is level 15, the first locked one, and index 4 below is level
  // 5.
  page.tap(flasks[14]!.x, flasks[14]!.y);
  page.run(0.1);
  shows('Play level 14');
  page.tap(flasks[4]!.x, flasks[4]!.y);
  page.run(0.1);
  shows('Adventure 5');
});

it('leads the arrows from the newest level to the earlier page and back', async () => {
  await openMap(24);
  shows('Levels 21–40');
  page.press(...Array.from({ length: 6 }, () => 'ArrowLeft'), 'Enter');
  shows('Levels 1–20');
  page.press(...Array.from({ length: 8 }, () => 'ArrowRight'), 'Enter');
  shows('Levels 21–40');
});

it('has the next level open once a level is won', async () => {
  await openMap(14, { ...nearlyDone, level: 14 });
  // The first OK opens the level. The rest lifts the single unit in the third tube and pours it
  // onto the three in the first.
  page.press('Enter', 'ArrowRight', 'ArrowRight', 'Enter', 'ArrowLeft', 'ArrowLeft', 'Enter');
  page.runUntil('Level complete!');
  // Longer than the 0.9 seconds in which the ending takes no keys.
  page.run(1);
  page.press('ArrowRight', 'Enter');
  shows('Play level 15');
  page.press('Enter');
  shows('Adventure 15');
});

it('takes an OK that is held once', async () => {
  await openMap(14, { ...nearlyDone, level: 14 });
  const hold = () => {
    page.down('Enter');
    page.down('Enter', true);
    page.up('Enter');
    page.run(0.1);
  };
  hold();
  // Were the first tube lifted now, this would win the level.
  page.press('ArrowRight', 'ArrowRight', 'Enter');
  page.run(2);
  shows('Moves 9');
  page.press('Escape', 'ArrowRight');
  hold();
  shows('Play today');
});
