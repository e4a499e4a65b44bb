/*
 * Pins the exact wording of the library's labels and the order that each sort gives. The labels in
 * the first table are computed while the table is built, before its tests run.
 */
import { describe, expect, it } from 'vitest';
import { video } from './fixture.ts';
import { folders, shelf } from './library.ts';
import {
  addedLabel,
  chipLabel,
  countLine,
  day,
  episodeLabel,
  isCountryFolder,
  length,
  nextSort,
  rating,
  released,
  type SortId,
  sortTitles,
} from './words.ts';

// A null row means that the label is left out altogether: month 13 doesn't exist, and neither a
// missing rating nor a length of 0 is worth showing.
it.each([
  [addedLabel('2026-06-02'), 'Added Jun 2'],
  [addedLabel('2026-13-02'), null],
  [day('2026-12-31'), 'Dec 31, 2026'],
  [released(2021, '2022-05-01'), 'Released 2021'],
  [released(undefined, '2022-05-01'), 'Online since May 2022'],
  [released(undefined, 'yesterday!'), null],
  [rating(7), '★ 7.0'],
  [rating(undefined), null],
  [length(45), '45 min'],
  [length(120), '2 h'],
  [length(90), '1 h 30 min'],
  [length(0), null],
  [episodeLabel({ channel: video('Name'), season: 2, number: 5 }), 'S2 E5'],
  [episodeLabel({ channel: video('Name'), season: null, number: 5 }), 'Episode 5'],
  [episodeLabel({ channel: video('Name'), season: null, number: null }), 'Name'],
])('%s', (shown, expected) => expect(shown).toBe(expected));

it('counts songs and shows on chips, and titles on tiles', () => {
  // Twelve songs go to one folder and thirty to the other, all added after the date that countLine
  // is given below. So a chip can say 42 songs or 2 shows, and both folders are new.
  const songs = Array.from({ length: 42 }, (_, index) =>
    video(`${index}`, { group: index < 12 ? 'Ghazals' : 'Qawwali', section: 'Songs', added: '2026-06-12' }),
  );
  expect(chipLabel('SONGS', 'Songs', folders(songs))).toBe('Songs (42 songs)');
  expect(chipLabel('SERIES', 'Series', folders(songs))).toBe('Series (2)');
  expect(countLine(shelf(songs), '2026-06-06')).toBe('2 titles · 2 newly added');
  expect(countLine(shelf([video('Film')]), '2026-06-06')).toBe('1 title');
  expect(countLine(undefined, '2026-06-06')).toBe('0 titles');
});

// The ending needs at least one letter before it, which "ic" lacks, and the space in "Old Turkish"
// breaks the single word.
it.each([
  ['Korean dramas', true],
  ['Thai Dramas', true],
  ['Urdu dramas', false],
  ['ic dramas', false],
  ['Old Turkish dramas', false],
])('%s is a country folder: %s', (group, expected) => expect(isCountryFolder(group)).toBe(expected));

describe('sorting', () => {
  // The gaps and ties are deliberate: delta and Bravo share a date, Charlie has only a full
  // release date, and each key is missing from some film. Ratings 10 and 6 would change places if
  // compared as text.
  const films = [
    video('delta', { added: '2026-06-01', year: 2020, rating: 6 }),
    video('Charlie', { added: '2026-06-12', pub: '2020-03-01' }),
    video('Bravo', { added: '2026-06-01', rating: 10 }),
    video('alpha', { year: 1999 }),
  ];
  it.each<[SortId, string]>([
    ['ADDED', 'Charlie Bravo delta alpha'],
    ['ADDED_OLD', 'Bravo delta Charlie alpha'],
    ['AZ', 'alpha Bravo Charlie delta'],
    ['ZA', 'delta Charlie Bravo alpha'],
    ['NEWEST', 'Charlie delta alpha Bravo'],
    ['OLDEST', 'alpha delta Charlie Bravo'],
    ['RATING', 'Bravo delta alpha Charlie'],
  ])('%s: %s', (sort, expected) => {
    const sorted = sortTitles(films, sort, true);
    expect(sorted.map(({ name }) => name).join(' ')).toBe(expected);
  });
  // The second argument is true for films; without it, the step after OLDEST wraps round to ADDED.
  it('passes over the rating for shows', () => {
    expect([nextSort('OLDEST', true), nextSort('OLDEST', false), nextSort('RATING', true)]).toEqual([
      'RATING',
      'ADDED',
      'ADDED',
    ]);
  });
});
