/*
 * Checks the game in a page opened for the test: once through the match's own functions, once by
 * keys and once playing by itself. Each test opens its page with the conditions it needs and reads
 * back the texts, the stored values or the state. The page sits in one shared variable so that it
 * can be closed after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');

it('plays a whole game: every team once in each round, a word left over opens the next turn', async () => {
  page = await openGame('vidaziro', { stored: { 'vidaziro.best': 2 } });
  const { openMatch } = await import('./match.ts');
  const { match, ...game } = openMatch();
  Object.assign(match, { teams: 3, roundsIx: 0, skill: 2, catIx: 4 });
  game.startGame();
  const order: string[] = [];
  let left: string | undefined;
  while (match.state !== 'over') {
    order.push(`${match.round}.${match.team}`);
    game.startCountdown();
    while (match.state === 'count') game.update(0.05);
    if (left) expect(match.turn.word?.w).toBe(left);
    // The second team gets two words in each turn, the third gets three in the last.
    const got = match.team === 1 ? 2 : match.team === 2 && match.round === 3 ? 3 : 0;
    for (let word = 0; word < got; word += 1) game.gotIt();
    left = match.turn.word?.w;
    while (match.state === 'play') game.update(0.05);
    game.gotIt();
    // Pressed with two fingers.
    game.afterSummary();
    // The second call must do nothing, or the order below would miss a team.
    game.afterSummary();
  }
  expect(order).toEqual(['1.0', '1.1', '1.2', '2.0', '2.1', '2.2', '3.0', '3.1', '3.2']);
  expect([match.scores, match.best, page.stored('vidaziro.best')]).toEqual([[0, 6, 3], 3, 3]);
  // The page opens a match too, so the stored 2 is reported twice. The turns of 2 points only tie
  // with it, and the 3 is new.
  expect(page.messages.map(({ value }) => value)).toEqual([2, 2, 3]);
});

it('keeps what was chosen, and stands still while the page is hidden', async () => {
  const setup = { teams: 0, rounds: 5, cat: 12 };
  page = await openGame('vidaziro', { stored: { 'vidaziro.setup': setup, 'vidaziro.skill': 'x' } });
  expect(words()).toContain('Every team acts 7 times');
  // From the play button up to the words, and on to all of them; then the skill.
  page.press('ArrowUp', 'ArrowRight', 'ArrowUp', 'ArrowRight');
  // Teams of 0 had become 2 and rounds of 5 the last index, 2; the step right from the last
  // category went round to 0.
  expect(page.stored('vidaziro.setup')).toEqual({ teams: 2, rounds: 2, cat: 0 });
  expect(words()).toContain('512 words and phrases');

  page.press('Enter');
  expect(words()).toContain('Get ready, Team 1!');
  page.down('Enter');
  page.runUntil('OK  Got it!', 4);
  page.press('Enter');
  page.run(0.3);
  // The last press that was heard came before play, so this repeat must score nothing.
  page.down('Enter', true);
  expect(words()).not.toContain('✓');
  page.down('Enter');
  page.down('Enter', true);
  page.run(0.1);
  // Two ticks split the text into three: a press made during play counts, and so does its repeat.
  expect(words().split('✓')).toHaveLength(3);
  page.hide(true);
  page.run(3);
  page.hide(false);
  page.run(0.1);
  // Had the three hidden seconds counted, the clock would be down to 57.
  expect(words()).toContain('60');
});

it('plays by itself, also in a tall and in a tiny window, and tells how far it is', async () => {
  page = await openGame('vidaziro', { hash: '#auto', width: 700, height: 1300, random: () => 0.3 });
  const seen = () =>
    (globalThis as unknown as { __vidaziro: { extra: { team: number; words: number } } }).__vidaziro;
  page.runUntil("Time's up!", 30);
  expect(words()).toMatch(/\+1.*Time's up!/s);
  page.resize(200, 120);
  page.run(1);
  // The first team's turn is over and the second team is on, still in round 1.
  expect(seen().extra).toMatchObject({ games: 0, round: 1, team: 1, words: 512, easy: 292 });
});
