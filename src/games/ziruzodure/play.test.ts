/*
 * Plays the game at two levels: most tests drive the bare run with seeded chance and a list of the
 * effects it calls for, and the last one opens the real page and presses keys. In the bare run
 * time passes only through the helper's wait, so every pause in a test is weighed against the
 * run's own delays. A press that comes too early must change nothing, which is why several tests
 * press once before the pause is over and again after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { listen } from '../../../test/heard.ts';
import { rng } from '../base/chance.ts';
import { type Effects, openRun } from './run.ts';
import { WORDS } from './words.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** A run without a page, and all that it effects. */
function openQuiet(best = 0) {
  // Each effect is noted as its name followed by its arguments, such as "pop 3" or "party true",
  // in the order of the calls.
  const { effects, heard } = listen<Effects>();
  const kept: number[] = [];
  const keep = (value: number) => void kept.push(value);
  const play = openRun({ random: rng(3), effects, best, keep, dealt() {} });
  const { run } = play;
  // Goes in steps of 0.02 s, as frames would, so wait(2) makes 100 updates.
  const wait = (seconds: number) => {
    for (let step = 0; step < seconds * 50; step += 1) play.update(0.02);
  };
  // The set matters: a letter that occurs twice in the word would be refused the second time.
  const solve = () => {
    for (const ch of new Set(run.cur.word)) play.pick(ch);
  };
  // Takes the first letters of the alphabet that are neither in the word nor guessed already, so
  // each one costs a balloon.
  const miss = (count: number) => {
    const wrong = Array.from(ALPHABET).filter((ch) => !run.cur.word.includes(ch) && !run.guessed.has(ch));
    for (const ch of wrong.slice(0, count)) play.pick(ch);
  };
  // The run is one object that is changed in place, so a test may take it out once and still read
  // its current state later.
  return { ...play, heard, kept, wait, solve, miss };
}

it('has words of plain letters, none twice', () => {
  expect(new Set(WORDS.map(({ word }) => word)).size).toBe(63);
  for (const { word } of WORDS) expect(word).toMatch(/^[A-Z]{5,11}$/);
});

it('turns every tile of a right letter, and solves a word with one balloon left', () => {
  const { run, goOn, miss, solve, wait, heard, kept, guess } = openQuiet(1);
  goOn();
  miss(6);
  expect(heard.filter((effect) => effect.startsWith('pop'))).toEqual(
    [0, 3, 4, 6, 1, 2].map((slot) => `pop ${slot}`),
  );
  expect(heard.at(-1)).toBe('lastBalloon');
  // The first guessed letter is one of the wrong ones. Guessing it again is refused and costs no
  // balloon.
  guess([...run.guessed][0]!);
  expect([heard.at(-1), run.wrong]).toEqual(['refused', 6]);
  solve();
  // A streak of 1 only equals the best of 1, so nothing is kept yet.
  expect([run.state, run.streak, kept]).toEqual(['won', 1, []]);
  const { length } = run.cur.word;
  // The win's clock starts at least 0.4 s after the last letter, and then 0.8 s more must pass, so
  // this press comes too early.
  wait(0.3);
  goOn();
  expect(run.state).toBe('won');
  wait(2);
  const faces = heard
    .filter((effect) => effect.startsWith('face'))
    .map((effect) => Number(effect.split(' ')[2]));
  // The third part of a face effect is its note. The notes climb one by one, in whatever order the
  // tiles turned.
  expect(faces).toEqual(Array.from({ length }, (_, nth) => nth));
  goOn();
  solve();
  wait(2);
  expect([kept, heard.at(-1)]).toEqual([[2], 'party true']);
});

it('loses a word with the seventh balloon, shows it, and begins anew', () => {
  const { run, goOn, solve, miss, wait, heard } = openQuiet();
  goOn();
  solve();
  wait(2);
  goOn();
  miss(7);
  expect(run.state).toBe('sinking');
  solve();
  // The tiles are revealed after 0.9 s and the state changes after 1.9 s, so 1.8 s lies between
  // the two.
  wait(1.8);
  expect([run.state, run.splashed]).toEqual(['sinking', true]);
  expect(run.tiles.every(({ lost }) => lost)).toBe(true);
  expect(heard.filter((effect) => effect === 'splash')).toHaveLength(1);
  // Now 2 s have passed and the word is over, but the press is ignored until another 0.6 s have
  // gone by.
  wait(0.2);
  goOn();
  expect([run.state, run.streak]).toEqual(['over', 1]);
  wait(0.7);
  goOn();
  expect([run.state, run.streak, run.best, run.newBest]).toEqual(['play', 0, 1, false]);
});

it('deals every word once before any comes again', () => {
  const { run, goOn, solve, wait } = openQuiet();
  const dealt: string[] = [];
  for (let round = 0; round < 2 * WORDS.length; round += 1) {
    goOn();
    dealt.push(run.cur.word);
    solve();
    wait(2.5);
  }
  const once = WORDS.map(({ word }) => word).sort();
  // The order within a round is up to chance, so both sides are sorted before they are compared.
  expect(dealt.slice(0, 63).sort()).toEqual(once);
  expect(dealt.slice(63).sort()).toEqual(once);
});

it('takes letters as letters while a word is played, and as keys of the remote otherwise', async () => {
  page = await openGame('ziruzodure', { stored: { 'ziruzodure.best': '4.7' }, random: () => 0 });
  const words = () => page!.texts().join('\n');
  expect(words()).toContain('👑 Best streak 4');
  page.press('m');
  expect(words()).toContain('🔇');
  page.press('m', 'Enter');
  page.run(0.6);
  // OK is still held.
  page.down('Enter', true);
  expect(words()).toContain('🍎  Fruit');

  // In the menu M switched the sound; here it is a guess. Exactly one of these three letters is
  // wrong, hence six balloons.
  page.press('m', 'a', 'w');
  page.run(0.6);
  expect(words()).toContain('🎈 6 left');
  expect(words()).not.toContain('🔇');
  // From W to the right, round the end of its row and down to the first one: N is in the second row.
  page.press('ArrowUp', 'Enter');
  page.resize(700, 1300);
  page.press('g', 'o');
  page.runUntil('Rescued! 🎉', 3);
  // The panel first shows 0.5 s into the party, but a press counts only after 0.8 s, so this one
  // does nothing and the one a second later brings the next word.
  page.press('Enter');
  page.run(1);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('🎈 7 left');
  expect(words()).toMatch(/🔥 1/);
});
