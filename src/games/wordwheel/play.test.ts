/*
 * Plays the whole game through a page that takes key presses and pointer events, lets time run,
 * and shows the drawn texts and the stored values. Words are spelled by working out from the
 * stored order where their letters stand, then steering the highlight or a finger there. The
 * checks compare what is drawn with what is saved, so they cover spelling, coins, hints, swipes
 * and reopening together. Time has to be run on between steps wherever a refused entry or flying
 * letters need to settle.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { type Level, levelText, parse } from './rules.ts';

/**
 * Each test assigns its own page, and the one held last is closed after it.
 */
let page: GamePage;
afterEach(() => page.close());

/**
 * The shape that save in round.ts writes: words and hinted cells as numbers, bonus words as text,
 * and the wheel's order as indexes into the letters.
 */
interface Kept {
  level: number;
  found: number[];
  bonus: string[];
  hints: number[];
  order: number[];
}
/**
 * A seeded random source makes shuffles the same in every run; a test can override it through the
 * options.
 */
const open = (stored: Record<string, unknown> = {}, options = {}) =>
  openGame('wordwheel', { stored, random: rng(7), ...options });
const kept = () => page.stored('wordwheel.game') as Kept;
const coins = () => page.stored('wordwheel.coins');
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);
const level = (number: number) => parse(levelText(number));

/** The slots of a word's letters, as the wheel stands. */
function slotsOf({ letters }: Level, word: string): number[] {
  // Before the first save there is no stored order, and the letters are taken in the order of the
  // level.
  const { order } = kept() ?? { order: letters.map((_, index) => index) };
  const free = order.map((letter) => letters[letter]!);
  return [...word].map((letter) => {
    const slot = free.indexOf(letter);
    // Blanking a used slot sends the second of two equal letters to another slot, as the game
    // takes each slot once per word.
    free[slot] = '';
    return slot;
  });
}

/** Spells a word with the remote and enters it; the highlight begins and ends on the first slot. */
function spell(of: Level, word: string): void {
  // Tracks the highlight by itself instead of reading it from the game, which is why the word must
  // begin and end on slot 0.
  let at = 0;
  const go = (to: number) => {
    while (at !== to) {
      page.press(at < to ? 'ArrowRight' : 'ArrowLeft');
      at += at < to ? 1 : -1;
    }
  };
  for (const slot of slotsOf(of, word)) {
    go(slot);
    page.press('Enter');
  }
  go(0);
  page.press('ArrowDown');
}

it('is played with the remote from the first word to the next level', async () => {
  page = await open();
  const first = level(1);
  const [bonus] = first.bonus;
  spell(first, bonus!);
  // A new player has 60 coins, and the bonus word adds 3.
  expect([kept().bonus, coins()]).toEqual([[bonus], 63]);
  spell(first, bonus!);
  shows('Bonus word already found');
  // A repeated word stays on show for 0.45 seconds and is then cleared. Spelling on before that
  // would mix the two entries.
  page.run(0.6);
  const [long, ...others] = first.words.map(({ w }) => w);
  spell(first, long!.slice(0, 2));
  shows('3 letters or more');
  // An entry that is too short is not cleared by time, so it has to be removed by key.
  page.press('r');
  for (const word of others) spell(first, word);
  // Gives the flying letters time to land; landing is what may complete a crossing word and save
  // again.
  page.run(2);
  expect([kept().found.length, coins()]).toEqual([others.length, 63]);
  spell(first, others[0]!);
  shows('Already found');
  page.run(0.6);
  spell(first, long!);
  // Whoever leaves now has earned the level's coins.
  expect(coins()).toBe(73);
  page.runUntil('Level complete!');
  // Still 73: the ten coins counted in advance when the last word was entered are not added a
  // second time at the finish.
  expect([coins(), page.messages.at(-1)?.value]).toEqual([73, 1]);
  shows(`Bonus words found: 1 of ${first.bonus.size}`);
  page.run(0.5);
  page.press('Enter');
  shows('Level 2');
  expect([page.stored('wordwheel.level'), kept()]).toEqual([2, null]);
});

it('shows letters for coins, and a level full of hints is finished', async () => {
  page = await open({ 'wordwheel.level': 30, 'wordwheel.coins': 1000 });
  const { cells, words, letters } = level(30);
  const hint = () => page.press('Enter');
  // Two steps left from slot 0 wrap round to Clear and then to Hint.
  page.press('ArrowLeft', 'ArrowLeft');
  hint();
  expect([kept().hints, coins()]).toEqual([[words[0]!.cells[0]], 980]);
  // More presses than the crossword has hidden cells. Those after the last cell change nothing, as
  // the level is already done.
  for (let turn = 0; turn < 3 * letters.length; turn += 1) hint();
  page.runUntil('Level complete!');
  // 1000 coins at the start and 10 for the level make 1010, less 20 for each hint paid.
  expect(coins()).toBe(1010 - 20 * kept().hints.length);
  expect(kept().hints).toHaveLength(cells.size);

  // One coin short of the price.
  page = await open({ 'wordwheel.coins': 19 });
  page.press('ArrowLeft', 'ArrowLeft', 'Enter');
  shows('A hint costs 20 coins: find bonus words!');
});

it('takes a swipe over the letters, also one that goes back', async () => {
  page = await open({}, { touch: true });
  const first = level(1);
  // These are the numbers of layOut for a window of 1920 × 1080 and four letters: 0.775 × 1920 =
  // 1488, 0.495 × 1080 = 534.6, and a ring of 0.56 × 243 ≈ 136. Slot 0 is at the top and the rest
  // follow clockwise.
  const at = (slot: number) => {
    const angle = (slot * Math.PI) / 2 - Math.PI / 2;
    return [1488 + 136 * Math.cos(angle), 534.6 + 136 * Math.sin(angle)] as const;
  };
  const swipe = (slots: readonly number[], end: 'up' | 'cancel') => {
    page.pointer('down', ...at(slots[0]!));
    for (const slot of slots.slice(1)) page.pointer('move', ...at(slot));
    page.pointer(end, ...at(slots.at(-1)!));
    page.run(0.1);
  };
  const word = first.words[1]!.w;
  const slots = slotsOf(first, word);
  // A slot the word does not use; if it uses all four, its first slot stands in and the detour
  // below is skipped.
  const astray = [0, 1, 2, 3].find((slot) => !slots.includes(slot)) ?? slots[0]!;
  swipe(slots, 'cancel');
  // A cancelled swipe enters nothing, so nothing has been saved. Its letters do stay in the word,
  // hence the key that clears them.
  expect(kept()).toBe(null);
  page.press('r');
  // On to a letter too many, and back to the last but one.
  swipe(word.length < 4 ? [...slots, astray, slots.at(-1)!] : slots, 'up');
  expect(kept().found).toEqual([1]);
});

const done = level(3).words.map((_, index) => index);
// Damaged or foreign storage must not stop the game: what fits the level is kept and the rest is
// dropped. Key 255 would be row 15, column 15, far outside the grid.
it.each([
  ['nothing', undefined, '0 of 3 words found'],
  ['a solved level', { level: 3, found: done }, 'Level complete!'],
  [
    'a word that there is not',
    { level: 3, found: [0, 99], bonus: ['XXX'], hints: [255] },
    '1 of 3 words found',
  ],
  ['an order with a letter twice', { level: 3, found: [0], order: [0, 0, 1, 2] }, '1 of 3 words found'],
  ['another level', { level: 4, found: done }, '0 of 3 words found'],
  ['a list of words that is none', { level: 3, found: 'x' }, '0 of 3 words found'],
])('opens with %s in its storage', async (_, game, words) => {
  page = await open({ 'wordwheel.level': 3, 'wordwheel.coins': 'x', 'wordwheel.game': game });
  page.run(0.5);
  shows(words);
  shows('60');
});

it('begins the list again after its end, with the wheel in another order', async () => {
  page = await open({ 'wordwheel.level': 101 });
  shows('Level 101');
  // The hint is pressed because it saves the game, which makes the order readable from storage.
  page.press('ArrowLeft', 'ArrowLeft', 'Enter');
  expect(kept().order).not.toEqual([0, 1, 2, 3]);
  expect(kept().order.toSorted()).toEqual([0, 1, 2, 3]);
});
