/*
 * Checks the rules of the board by themselves, then whole moves of a match with chosen dice, and
 * last the real game through its keys, texts and stored values. The match tests go through
 * withDice, which opens a page, builds a match on it and steps time by hand until the move is
 * over. Squares are set directly where a test needs a pawn far up the board. The page is shared
 * between the tests and closed after each.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Player } from '../shared/seats/seats.ts';
import { layOut } from './layout.ts';
import { along, LADDERS, LAST, middleOf, restOf, SNAKES } from './rules.ts';

let page: GamePage;
// The first test opens no page, so there may be nothing to close.
afterEach(() => page?.close());

const words = () => page.texts().join('\n');

it('counts to and fro up the board, and leads ladders up and snakes down', () => {
  expect([1, 10, 11, 20, 91, 100].map(middleOf)).toEqual([
    { x: 0.5, y: 9.5 },
    { x: 9.5, y: 9.5 },
    { x: 9.5, y: 8.5 },
    { x: 0.5, y: 8.5 },
    { x: 9.5, y: 0.5 },
    { x: 0.5, y: 0.5 },
  ]);
  expect([LADDERS.length, SNAKES.length]).toEqual([11, 10]);
  for (const { spine, a, b } of SNAKES) {
    expect([along(spine, 0), along(spine, 1)]).toEqual([
      { x: expect.closeTo(a.x), y: expect.closeTo(a.y) },
      { x: expect.closeTo(b.x), y: expect.closeTo(b.y) },
    ]);
    // No point of a snake's spine comes nearer than a quarter of a square to the edge of the
    // board.
    for (const { x, y } of spine) expect(Math.min(x, y, 10 - x, 10 - y)).toBeGreaterThanOrEqual(0.25);
  }
  const spots = [0, 1, 2, 3].map((seat) => restOf([5, 5, 5, 5], seat));
  expect(new Set(spots.map(({ x, y }) => `${x} ${y}`)).size).toBe(4);
});

/** A match with dice that show what they are told. */
async function withDice(people: number, dice: readonly number[]) {
  page = await openGame('laddersnakes', { random: rng(1) });
  // Imported only once the page is open, because effects.ts takes its sounds from the global Kit
  // while it loads.
  const { openMatch } = await import('./match.ts');
  const { place } = await import('./effects.ts');
  // This match is no demo, so its effects need a layout before the first throw lands.
  place(layOut(1920, 1080, 2));
  let winner: Player | undefined;
  const rolls = [...dice];
  // Each throw draws one number for its value, and others for its tumbling.
  const random = rng(5);
  // Set just before a press and cleared by the first draw, so only the value of the throw is
  // steered.
  let isValue = false;
  const play = openMatch(
    () => {
      if (!isValue) return random();
      isValue = false;
      const roll = rolls.shift();
      // The middle of the range for that number: 4 gives 3.5 / 6, and 1 + floor(3.5) is 4 again.
      // When the list runs out, chance decides.
      return roll ? (roll - 0.5) / 6 : random();
    },
    (player) => {
      winner = player;
    },
  );
  const players = ['Red', 'Blue'].map((name, seat) => ({ seat, name, colour: '#f00', tv: seat >= people }));
  play.start(players, false);
  const settle = () => {
    // Stops as soon as somebody may roll, before a TV player's wait is over, so a TV doesn't roll
    // by itself here. The limit of 400 steps, or 20 s of play, ends a match that is stuck.
    for (let step = 0; step < 400 && play.match.phase !== 'await' && !winner; step += 1) play.update(0.05);
  };
  return {
    play,
    // A getter, because the winner is not known until long after this object is returned.
    get winner() {
      return winner;
    },
    /** One roll, to the end of its move. */
    roll(): void {
      isValue = true;
      play.press();
      settle();
    },
  };
}

it('climbs, slides, rolls again after a six, and ends on 100 exactly', async () => {
  const game = await withDice(2, [2, 1, 6, 5]);
  const { match } = game.play;
  game.roll();
  expect([match.squares, match.turn]).toEqual([[38, 0], 1]);
  game.roll();
  expect([match.squares, match.turn]).toEqual([[38, 1], 0]);
  // From 88 a six leads to 94 and keeps the turn; the 5 after it reaches the snake on 99, which
  // leads down to 80.
  match.squares[0] = 88;
  game.roll();
  expect([match.squares[0], match.turn]).toEqual([94, 0]);
  game.roll();
  // From the snake's head on 99.
  expect([match.squares[0], match.turn]).toEqual([80, 1]);
});

it.each([
  [1, 'You need exactly 3'],
  [2, 'Red needs exactly 3'],
])('asks for the exact number, with %i people', async (people, notice) => {
  const game = await withDice(people, [4, 3]);
  const { match } = game.play;
  match.squares[0] = 97;
  let seen = '';
  // The notice is emptied when the next turn begins, which happens before roll() returns. The
  // setter keeps the first words that were written.
  Object.defineProperty(match, 'notice', {
    get: () => '',
    set(words: string) {
      seen ||= words;
    },
  });
  game.roll();
  expect([match.squares[0], seen]).toEqual([97, notice]);
  // The throw that was too high passed the turn to Blue, so it is handed back for the 3 that wins.
  match.turn = 0;
  game.roll();
  expect(match.squares[0]).toBe(LAST);
  expect(game.winner?.name).toBe('Red');
});

it('keeps the seats within four, and stores them when a game starts', async () => {
  // Four people and three TVs are more than the seats there are, and the stored wins are no
  // number. The game has to start with 0 wins and save a pair that fits.
  page = await openGame('laddersnakes', {
    stored: { 'laddersnakes.setup': { people: 4, tv: 3 }, 'laddersnakes.wins': 'x' },
    random: rng(3),
  });
  expect(words()).toContain('👑 Wins: 0');
  page.press('ArrowLeft', 'ArrowDown', 'ArrowRight', 'Enter');
  expect(page.stored('laddersnakes.setup')).toEqual({ people: 3, tv: 1 });
  expect(words()).toContain("Red's turn!");
  page.press('Enter');
  expect(words()).toContain('Rolling…');
});
