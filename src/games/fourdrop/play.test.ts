/*
 * Plays whole games through an opened page: the tests press keys, let time run and read the words
 * on show, the stored values and the messages. All helpers work on the one shared page, which each
 * test opens for itself and which is closed after it. Because discs need time to fall, a key
 * pressed too early would be refused, so waiting is part of each step.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';

let page: GamePage;
afterEach(() => page.close());

const shows = (...words: string[]) => {
  for (const one of words) expect(page.texts().join('\n')).toContain(one);
};
/** Drops a disc and waits until it lies. */
const drop = (...keys: string[]) => {
  // A drop to the bottom row takes about 0.4 s and its two bounces 0.3 s more, so after one second
  // the disc lies.
  page.press(...keys, 'Enter');
  page.run(1);
};

it('begins without the disc that was in the air', async () => {
  page = await openGame('fourdrop', { random: () => 0 });
  // By now the demo behind the menu has let go of its first disc, which is still in the air.
  page.run(0.7);
  page.press('Enter');
  page.run(1);
  shows('Your turn!', 'Normal');
  page.press('Enter');
  // After 0.1 s the disc still falls. Had it outlived the restart, it would have landed and passed
  // the turn to the TV.
  page.run(0.1);
  page.resize(0, 0);
  page.resize(1080, 1920);
  page.press('r');
  page.run(1);
  shows('Your turn!');
  page.press('Enter');
  page.run(1);
  shows('Thinking');
});

it('counts a win against the computer, which begins the next game', async () => {
  // It always slips, into the middle.
  const stored = { 'fourdrop.mode': 0, 'fourdrop.wins': 4, 'fourdrop.winsBy': { easy: 2, normal: '1' } };
  page = await openGame('fourdrop', { stored, random: () => 0 });
  page.press('Enter');
  for (let disc = 0; disc < 4; disc += 1) {
    page.runUntil('Your turn!');
    // The TV's choice moves the cursor to the middle, so three steps left lead back to column 0,
    // where four discs pile up.
    drop('ArrowLeft', 'ArrowLeft', 'ArrowLeft');
  }
  page.runUntil('You win!');
  shows('🎉 Easy beaten in 4 moves', 'You 1  –  0 TV', '👑 Wins vs TV: 5  (+1)');
  // The count stored as text is not taken over and starts from 0.
  expect(page.stored('fourdrop.winsBy')).toEqual({ easy: 3, normal: 0, hard: 0 });
  expect(page.messages.map(({ value }) => value)).toEqual([4, 5]);
  // Whoever dropped the last disc may still be pressing.
  page.press('Enter');
  shows('You win!');
  // The panel takes no key for its first 2.2 s.
  page.run(2.3);
  page.press('Enter');
  shows('The TV starts');
});

/** Two people play, and the first of them wins. */
function redWins(): void {
  page.press('Enter');
  drop();
  // The cursor stays where the last disc fell: Gold steps right, Red steps back, and Red's fourth
  // disc completes the column.
  for (let pair = 0; pair < 3; pair += 1) {
    drop('ArrowRight');
    drop('ArrowLeft');
  }
  page.runUntil('Red wins!');
}

it('lets two people play on one remote, and shows the score until the way to play changes', async () => {
  page = await openGame('fourdrop', { stored: { 'fourdrop.mode': 7, 'fourdrop.wins': null } });
  redWins();
  shows('Red 1  –  0 Gold', 'Gold starts next');
  expect([page.stored('fourdrop.wins'), page.messages]).toEqual([null, []]);
  page.run(2.3);
  page.press('ArrowUp', 'ArrowLeft', 'Enter');
  shows('You start', 'Hard');
  expect(page.stored('fourdrop.mode')).toBe(2);
});

it('keeps the board as a picture behind the panel until something of it changes', async () => {
  page = await openGame('fourdrop', { stored: { 'fourdrop.mode': 7 } });
  redWins();
  // The panel comes after 1.8 s and is calm 1 s later, so 3 s is past both.
  page.run(3);
  shows('Player 2', '🔊');
  page.press('m');
  shows('Player 2', '🔇', 'Red wins!');
  page.resize(1080, 1920);
  page.run(0.5);
  shows('Player 2', '🔇', 'Red wins!');
  page.press('Enter');
  page.run(1);
  shows('Player 2', "Gold's turn!");
  expect(page.texts().join('\n')).not.toContain('Red wins!');
});
