/*
 * Tests the quiz in two ways: the first test drives a round directly, without drawing, to check
 * points and stored bests, while the other two press keys and read the words on the page. They
 * share `page`, which each test opens anew. The order of presses and runs matters, because what
 * Enter does depends on how far the quiz has got.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');

/** A round without its drawing: steps until the test is true. */
async function openQuiz(stored = {}) {
  page = await openGame('vazavaze', { stored });
  const { openRound } = await import('./round.ts');
  const play = openRound();
  const until = (test: () => boolean) => {
    // Gives up after 10,000 steps, which is 500 in play time, so this loop ends even if the test
    // never comes true.
    for (let step = 0; step < 10_000 && !test(); step += 1) play.update(0.05);
  };
  /** Answers a whole round; says for each question whether right, wrong, or not at all. */
  const answer = (how: (num: number) => 'right' | 'wrong' | 'late') => {
    play.start();
    while (play.quiz.state !== 'results') {
      until(() => play.quiz.state === 'ask');
      const { num, rightIx } = play.quiz;
      const given = how(num);
      // A late answer is simply not given, and the clock runs on until the reveal. A wrong one is
      // the next slot, with 3 going round to 0.
      if (given !== 'late') play.lockIn(given === 'right' ? rightIx : (rightIx + 1) % 4);
      until(() => play.quiz.state === 'reveal');
      until(() => play.quiz.state !== 'reveal');
    }
    return play.quiz;
  };
  return { ...play, answer };
}

it('counts points, streaks and bests over whole rounds', async () => {
  const { answer } = await openQuiz({
    'vazavaze.cat': 2.8,
    'vazavaze.best': { cricket: 1499, geo: 900, gk: 'x' },
  });
  // Answered at once, each question brings 150, so ten make 1500 and beat the stored 1499 by a
  // single point.
  expect(answer(() => 'right')).toMatchObject({ score: 1500, correct: 10, bestStreak: 10, newBest: true });
  expect(page.stored('vazavaze.best')).toMatchObject({ mixed: 0, cricket: 1500, geo: 900 });

  // Question 3 breaks a streak of three and question 8 one of four, the best; question 9 leaves it
  // at 1. Eight right answers make 1200, which is no new best.
  const mixed = answer((num) => (num === 3 ? 'wrong' : num === 8 ? 'late' : 'right'));
  expect(mixed).toMatchObject({ score: 1200, correct: 8, streak: 1, bestStreak: 4, newBest: false });
  expect(mixed.results).toEqual([true, true, true, false, true, true, true, true, false, true]);
  expect(page.messages.map(({ value }) => value)).toEqual([1499, 1499, 1500, 1500]);
});

it('takes an answer only while the clock runs, and waits when the page was hidden', async () => {
  page = await openGame('vazavaze', { stored: { 'vazavaze.cat': 7, 'vazavaze.best': [3] } });
  expect(page.messages).toEqual([]);
  page.press('Enter');
  // The stored 7 lies beyond the last card and is brought back to 5.
  expect(page.stored('vazavaze.cat')).toBe(5);
  page.run(0.3);
  page.press('Enter');
  page.run(1);
  expect(words()).toContain('Arrows pick an answer');

  page.press('ArrowDown', 'Enter');
  page.hide(true);
  page.hide(false);
  page.run(2);
  // The locked answer survives the pause, so both texts are there. The next Enter only resumes.
  expect(words()).toContain('Paused');
  expect(words()).toContain('Final answer…');
  page.press('Enter');
  page.run(0.8);
  expect(words()).not.toContain('Paused');
  // The test doesn't know which slot is right, so it accepts the words for either outcome.
  expect(words()).toMatch(/Correct!|Lightning fast!|The answer is/);
});

it('plays through in a window that changes its shape in the middle, and takes one choice at the end', async () => {
  // Starts tall and turns wide at the sixth question, so one round passes through both layouts.
  page = await openGame('vazavaze', { width: 600, height: 1300 });
  for (let question = 0; question < 10; question += 1) {
    if (question === 5) page.resize(320, 200);
    page.press('Enter');
    page.run(1);
    page.press('Enter');
    page.run(2.8);
  }
  page.runUntil('of 10 right');
  page.run(1.5);
  // A key without a meaning here must leave the results standing.
  page.press('u');
  expect(words()).toContain('of 10 right');
  // Within one frame.
  page.down('ArrowLeft');
  page.down('Enter');
  page.run(0.1);
  expect(words()).toContain('VAZA VAZE');
});
