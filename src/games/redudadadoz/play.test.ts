/*
 * Plays chess from the outside: each test opens the game with chosen storage, presses keys, lets
 * time run, and then reads the texts on the page and what was stored. The tests share `page`,
 * which `shows` reads and which is closed after each of them. Key sequences depend on where the
 * cursor starts, which is e2 in every new or resumed game.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

/**
 * Each opening gets a fresh rng(3), so chance starts from the same point.
 */
const open = (stored: Record<string, unknown> = {}, touch = false) =>
  openGame('redudadadoz', { stored, touch, random: rng(3) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);

const [UP, DOWN, LEFT, RIGHT] = ['ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight'] as const;
/** Moves that are stored: "e2e4", and the kind promoted to. */
const moves = (text: string) =>
  text.split(' ').map((move) => {
    // Squares count from a8 = 0 along the rows: e2 is 8 * 6 + 4 = 52 and e4 is 36. "e2e4" becomes
    // 52 | (36 << 6) = 2356, with the promotion above bit 12.
    const square = (at: number) => 8 * (8 - Number(move[at + 1])) + 'abcdefgh'.indexOf(move.charAt(at));
    return square(0) | (square(2) << 6) | (Number(move[4] ?? 0) << 12);
  });

it('takes a move from the person, then from the TV, and goes on with the game that was left', async () => {
  page = await open();
  page.press('Enter');
  shows('You play White');
  page.press('Enter', UP, UP, 'Enter');
  // Shorter than the pawn's flight of 0.27, so the next OK has to be refused.
  page.run(0.1);
  // The pawn still flies, and then it is the TV's turn.
  page.press(DOWN, 'Enter', UP, 'Enter');
  shows('TV is thinking');
  page.runUntil('Move 2');
  const stored = page.stored('redudadadoz.game') as { mode: number; moves: number[] };
  expect([stored.mode, stored.moves.length, stored.moves[0]]).toEqual([0, 2, moves('e2e4')[0]]);

  page = await open({ 'redudadadoz.game': { mode: 1, moves: moves('e2e4') } });
  shows('vs TV · Medium · move 1');
  page.press('Enter');
  page.run(0.1);
  // Left while it thinks, it plays nothing into the next game.
  page.press('r', RIGHT, RIGHT, RIGHT, RIGHT, 'Enter');
  // Well past the TV's least thinking time of 0.55, so a reply that was not cancelled would show
  // in the stored moves.
  page.run(3);
  shows('White to move');
  expect(page.stored('redudadadoz.game')).toEqual({ mode: 3, moves: [] });
});

it('counts a win against the TV once, and begins anew only after a moment', async () => {
  // 1. e4 e5 2. Bc4 Nc6 3. Qh5 Nf6: Qxf7 mates.
  const game = { mode: 1, moves: moves('e2e4 e7e5 f1c4 b8c6 d1h5 g8f6') };
  page = await open({ 'redudadadoz.game': game, 'redudadadoz.wins': 4, 'redudadadoz.levelWins': [3, 1, 0] });
  // After Continue, the cursor goes from e2 to the queen on h5, and from there to f7.
  page.press('Enter', UP, UP, UP, RIGHT, RIGHT, RIGHT, 'Enter', UP, UP, LEFT, LEFT, 'Enter');
  page.runUntil('You win!');
  // Too early to start anew: the result must still be standing.
  page.press('Enter');
  shows('Wins vs TV: 5');
  const kept = ['wins', 'levelWins', 'game'].map((name) => page.stored(`redudadadoz.${name}`));
  expect(kept).toEqual([5, [3, 2, 0], null]);
  // The 4 is reported on opening, the 5 after the win.
  expect(page.messages.filter(({ id }) => id).map(({ value }) => value)).toEqual([4, 5]);
  page.run(1);
  page.press('Enter');
  shows('You play White');
});

it('lets a person choose what a pawn becomes, or think again', async () => {
  // White's pawn stands on b7 and can take either rook's neighbour.
  const game = { mode: 3, moves: moves('a2a4 b7b5 a4b5 a7a6 b5a6 c8b7 a6b7 h7h6') };
  page = await open({ 'redudadadoz.game': game });
  page.press('Enter', UP, UP, UP, UP, UP, LEFT, LEFT, LEFT, 'Enter', UP, LEFT, 'Enter');
  shows('Promote your pawn to');
  // DOWN closes the choice but leaves the pawn picked up, so Enter on a8 opens it again. LEFT from
  // the first piece wraps round to the last, the knight.
  page.press(DOWN, 'Enter', LEFT, 'Enter');
  page.run(1);
  shows('bxa8=N');
});

it.each([
  ['nonsense', { game: { mode: 9, moves: 'x' }, wins: 'many', levelWins: [1], mode: 'x' }, 'Wins vs TV: 0'],
  ['an illegal move', { game: { mode: 3, moves: [...moves('e2e4'), 77] } }, 'move 2'],
])('opens with %s in its storage', async (_, stored, words) => {
  page = await open(
    Object.fromEntries(Object.entries(stored).map(([key, value]) => [`redudadadoz.${key}`, value])),
  );
  // The card counts the stored list, two moves with the illegal one, hence "move 2". Taking the
  // game up drops the 77 and is back at "Move 1".
  shows(words);
  page.press('Enter');
  page.run(0.5);
  shows('Move 1');
});
