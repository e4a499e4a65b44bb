/*
 * Checks the primer's data and its quiz rules together, without any screen. Questions are drawn
 * from the real lessons with a seeded chance, so a failure comes back in every run. The word list
 * is held against the Quran text in the data folder, which is read from disk.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import WORDS from '../data/words.json';
import { LESSONS, lessonById } from './lessons.ts';
import { newQuestion, quizPool, stars } from './questions.ts';

/** Numbers that look like chance, the same in every run. */
function chanceOf(seed: number) {
  // The seed must not be 0, or every number would be 0. Lesson numbers start at 1.
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

it('offers in every lesson four cards that sound apart, and asks none twice in a row', () => {
  for (const lesson of LESSONS.filter(({ kind }) => kind !== 'Surahs')) {
    const pool = quizPool(lesson);
    // 27 is the size of the smallest lessons, so this also fails if two of their cards look the
    // same and merge.
    expect(pool.length).toBeGreaterThanOrEqual(27);
    const chance = chanceOf(lesson.id);
    let previous = pool[0];
    for (let count = 0; count < 200; count += 1) {
      const { answer, options } = newQuestion(pool, previous, chance);
      expect(answer).not.toBe(previous);
      expect(options).toContain(answer);
      expect(new Set(options.map(({ say }) => say)).size).toBe(4);
      previous = answer;
    }
  }
});

it('has the cards that each lesson is about', () => {
  // Lessons 6 to 10 have three cards for each of 27 letters, which makes 81.
  expect(LESSONS.map(({ items }) => items.length)).toEqual([29, 29, 27, 27, 27, 81, 81, 81, 81, 81, 28, 0]);
  const baa = (id: number) =>
    lessonById(id)!
      .items.filter(({ en }) => en === 'Baa')
      .map(({ text }) => text);
  // Normalizing puts marks on one letter into a standard order. Tashdeed writes the shadda before
  // the vowel, and the standard order is the other way round.
  expect([6, 7, 8, 9, 10].map((id) => baa(id).map((text) => text.normalize()))).toEqual([
    ['بَ', 'بِ', 'بُ'],
    ['بً', 'بٍ', 'بٌ'],
    ['بَا', 'بِيْ', 'بُوْ'],
    ['اَبْ', 'اِبْ', 'اُبْ'],
    ['اَبَّ', 'اَبِّ', 'اَبُّ'],
  ]);
});

it('takes its words letter for letter from the text', () => {
  const { surahs } = JSON.parse(readFileSync(new URL('../data/quran.json', import.meta.url), 'utf8'));
  for (const { place, text } of WORDS) {
    // Surah, ayah and word count from 1, hence the steps back by one below.
    const [surah = 0, ayah = 0, word = 0] = place.split(':').map(Number);
    expect(text).toBe(surahs[surah - 1].ayahs[ayah - 1].split(' ')[word - 1]);
  }
  for (const part of ['text', 'say'] as const) {
    expect(new Set(WORDS.map((word) => word[part])).size).toBe(WORDS.length);
  }
});

it('gives fewer stars for more wrong picks', () => {
  // The picks sit on both sides of each limit: 1 and 2, then 4 and 5.
  expect([0, 1, 2, 4, 5, 30].map(stars)).toEqual([3, 3, 2, 2, 1, 1]);
});
