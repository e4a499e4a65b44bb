/*
 * Checks through tables how a video's name, address and labels decide its episode number, kind,
 * language and the key that copies of it share; most rows hold a case where two rules compete.
 */
import { expect, it } from 'vitest';
import { video } from './fixture.ts';
import { kind, language, parse, sameTitleKey, type Video } from './videos.ts';

// A number counts only with a marker that stands apart: in "1080x720" the season would need one or
// two digits right after a separator, and "Life 2" has no marker.
it.each([
  ['Name S01E02', ['Name', 1, 2]],
  [' The Name - s1 . e102 (HD)', ['The Name', 1, 102]],
  ['S02E03 Pilot', ['', 2, 3]],
  ['Name 1x02', ['Name', 1, 2]],
  ['Name - Ep. 7', ['Name', null, 7]],
  ['نیلا دروازہ | Episode 12 | آخری', ['نیلا دروازہ', null, 12]],
  ['Name E31', ['Name', null, 31]],
  ['NameS01E02', null],
  ['Name_S01E02', null],
  ['The Houseboat 1080x720', null],
  ['Life 2', null],
])('%s reads as %j', (name, expected) => {
  const found = parse(name);
  expect(found && [found.show, found.season, found.number]).toEqual(expected);
});

// Section comes before category, and category before name. The address is cut at its query, so
// ".mp4" after the question mark doesn't count.
it.each<[string, Partial<Video>, string]>([
  ['a stream in a film group', { url: 'https://x.test/movie/1.m3u8', group: 'Movies' }, 'LIVE'],
  ['a page of no service', { url: 'https://x.test/watch' }, 'LIVE'],
  ['a link whose id is too short', { url: 'https://youtu.be/short' }, 'LIVE'],
  ['a service page', { url: 'https://vimeo.com/123456' }, 'MOVIE'],
  ['a service page in a drama group', { url: 'https://vimeo.com/123456', group: 'Urdu Dramas' }, 'EPISODE'],
  ['an address that says so', { url: 'https://x.test/series/7?a=.mp4' }, 'EPISODE'],
  ['a film with a number', { name: 'Name Episode 4', category: 'Movie' }, 'MOVIE'],
  ['an episode by its name', { name: 'Name Episode 4' }, 'EPISODE'],
  ['a song', { section: 'Songs', category: 'Movies' }, 'EPISODE'],
  ['a film whose section is unknown', { section: 'Other', category: 'Cooking' }, 'MOVIE'],
])('%s', (_, fields, expected) => {
  expect(kind(video(fields.name ?? 'Name', fields))).toBe(expected);
});

// Short words such as "pan" count only as the whole language field, never inside a group.
// "Murdurous" holds "urdu" between other letters, so it falls to the default.
it.each([
  [{ language: 'Panjabi' }, 'PUNJABI'],
  [{ language: 'pan' }, 'PUNJABI'],
  [{ language: 'Hindi dubbed', group: 'Urdu' }, 'HINDI'],
  [{ language: 'Tamil', group: 'Urdu dubbed' }, 'URDU'],
  [{ group: 'Pan Eng' }, 'ENGLISH'],
  [{ group: 'Murdurous' }, 'ENGLISH'],
])('%j is %s', (fields, expected) => expect(language(video('Name', fields))).toBe(expected));

// A missing season counts as 1. Both "(2021)" and "(2022)" leave an empty title, so their
// addresses tell them apart.
it.each([
  ['The Houseboat (2021) [4K]', 'houseboat full movie HD', true],
  ['Name S01E02', 'The Name Episode 2', true],
  ['Name S01E02', 'Name S02E02', false],
  ['Name Episode 2', 'Name', false],
  ['(2021)', '(2022)', false],
])('%s and %s are the same title: %s', (a, b, same) => {
  expect(sameTitleKey(video(a)) === sameTitleKey(video(b))).toBe(same);
});
