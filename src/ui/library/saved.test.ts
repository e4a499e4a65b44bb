/*
 * Builds a small library from made-up videos and checks what the saved keys bring back from it:
 * the titles found, the episode at which a series goes on, and the list of begun titles.
 */
import { expect, it } from 'vitest';
import { set } from '../frame/store.ts';
import { video } from './fixture.ts';
import { DRAMAS_URL, library, NEWS_ARCHIVE_URL } from './library.ts';
import { favoriteItems, markEpisode, nextEpisode, recent, started } from './saved.ts';

const series = [1, 2, 3].map((number) => video(`The Glass Bangle Episode ${number}`, { language: 'Urdu' }));
const data = await library([
  {
    url: DRAMAS_URL,
    videos: [...series, video('The Houseboat (2021)', { language: 'Hindi' }), video('(2022)')],
  },
  { url: NEWS_ARCHIVE_URL, videos: [video('Headlines Ep 1'), video('Headlines Ep 2')] },
]);

it('finds the saved titles that are there today, in the order of their keys', () => {
  // The film that is gone is skipped without a gap. The headlines are filed in the news folder,
  // yet their key carries their language, and a name that is only a year is keyed by its address.
  const keys = [
    's|URDU|glassbangle',
    'm|HINDI|gone',
    's|ENGLISH|headlines',
    'm|ENGLISH|https://files.test/(2022).mp4',
    'm|HINDI|houseboat',
  ];
  const found = favoriteItems(data, keys).map((title) => [
    'film' in title ? title.film.name : `${title.show.name} ${title.section}`,
    title.place,
  ]);
  expect(found).toEqual([
    ['The Glass Bangle SERIES', 'URDU'],
    ['Headlines SERIES', 'NEWS'],
    ['(2022)', 'ENGLISH'],
    ['The Houseboat (2021)', 'HINDI'],
  ]);
});

it.each([
  ['begins with the first episode', undefined, false, 1],
  ['goes on in the episode that was left', 2, false, 2],
  ['goes on after the one that ended', 2, true, 3],
  ['repeats the last one', 3, true, 3],
  ['begins anew when its episode has gone', 9, true, 1],
])('a series %s', (_, last, hasEnded, expected) => {
  // A key of its own for each case, so that no case reads the marks of another.
  const key = `s|URDU|${last} ${hasEnded}`;
  // There is no ninth episode, so an address that the show doesn't have is marked instead.
  if (last) markEpisode(key, series[last - 1] ?? { url: 'gone' }, hasEnded);
  const [show] = data.shelves.URDU.SERIES;
  expect(nextEpisode(key, show!)).toBe(series[expected - 1]);
});

it('keeps the thirty titles begun last, each once', () => {
  // A text where a list belongs must not hinder the titles that follow.
  set('vod.recent', 'broken');
  for (let number = 1; number <= 31; number += 1) started(`m|URDU|${number}`);
  started('m|URDU|5');
  // The 31 starts leave 31 down to 2. Starting 5 again only moves it, so 2 stays last.
  expect([recent().length, recent()[0], recent().at(-1)]).toEqual([30, 'm|URDU|5', 'm|URDU|2']);
});
