import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';

let page: GamePage;
afterEach(() => page.close());

const shows = (...words: string[]) => {
  for (const one of words) expect(page.texts().join('\n')).toContain(one);
};
/** From the middle: X takes the middle row, O two squares above it. */
const WIN =
  'Enter ArrowUp Enter ArrowDown ArrowLeft Enter ArrowUp Enter ArrowDown ArrowRight ArrowRight Enter'.split(
    ' ',
  );

it('plays a match to three rounds between two people, who begin in turn', async () => {
  page = await openGame('threerow', { stored: { 'threerow.mode': 3 } });
  page.press('Enter');
  // The key that began the match is still held.
  page.down('Enter', true);
  shows('PLAYER 1  ·  X to play');
  page.press(...WIN);
  // Whoever placed the last mark may still be pressing.
  page.press('Enter', 'ArrowLeft');
  page.runUntil('Player 1 wins the round!');
  shows('Player 1 1   ·   Draws 0   ·   Player 2 0', 'OK  Next round');
  page.press('Enter');
  shows('Round 2', 'PLAYER 2  ·  O to play');
  // O wins this one: the cursor is still at the right.
  page.press('ArrowLeft', ...WIN);
  page.runUntil('Player 2 wins the round!');
  for (const title of [
    'Player 1 wins the round!',
    'Player 2 wins the round!',
    '🏆 Player 1 wins the match!',
  ]) {
    page.press('Enter', 'ArrowLeft', ...WIN);
    page.runUntil(title);
  }
  shows('3 – 2', 'No draws', 'OK  New match');
  page.press('Enter');
  shows('Round 1', 'PLAYER 1  ·  X to play');
  expect([page.stored('threerow.winsBy'), page.messages]).toEqual([null, []]);
});

it('counts the rounds won against the computer, and drops its mark when the match begins anew', async () => {
  // At Easy it sees nothing, and takes the last free square.
  const stored = { 'threerow.mode': 0, 'threerow.winsBy': { easy: 1, hard: 'many' } };
  page = await openGame('threerow', { stored, random: () => 0.99 });
  shows('👑 1 wins', '👑 1 wins against the TV');
  page.press('Enter', 'Enter');
  shows('TV is thinking…');
  page.press('r');
  page.run(1.2);
  shows('Your turn');
  page.press('ArrowUp', 'ArrowLeft', 'Enter');
  page.run(1.2);
  page.press('ArrowUp', 'ArrowUp', 'ArrowLeft', 'Enter');
  page.run(1.2);
  page.press('ArrowUp', 'ArrowUp', 'ArrowRight', 'Enter');
  page.runUntil('You win the round!');
  shows('👑 2 wins vs the TV');
  expect(page.stored('threerow.winsBy')).toEqual({ easy: 2, normal: 0, hard: 0 });
  expect(page.messages.map(({ value }) => value)).toEqual([1, 2]);
});

it('has its cards two by two in a tall window', async () => {
  page = await openGame('threerow', { width: 1080, height: 1920, stored: { 'threerow.mode': 'x' } });
  page.press('ArrowDown', 'ArrowLeft', 'Enter');
  shows('🤖 Hard   ·   Draws 0   ·   First to 3');
});
