/*
 * Feeds small playlist texts to the parser and its helpers and compares what comes out; nothing is
 * downloaded. `entry` writes a complete two-line entry around the given attributes, and `one`
 * parses a text by itself and keeps its first channel. Where `toMatchObject` compares, fields that
 * aren't named may differ unnoticed.
 */
import { expect, it } from 'vitest';
import { type Channel, convertChecked, headerPart, parseM3u, streamKinds } from './playlist.ts';

const entry = (attributes: string, title = 'Name') => `#EXTINF:-1 ${attributes},${title}\nhttp://a.test/live`;
const one = (text: string) => parseM3u(text)[0] as Channel;

it('reads a list as public lists are written: marks, line ends, options, and what is no channel', () => {
  // The first option comes before its #extinf line, which starts a fresh entry, so "lost" is
  // dropped. The options after it win over the attribute "late". The last entry gets no address
  // and so yields no channel.
  const text = [
    '\uFEFF#EXTM3U x-tvg-url="http://a.test/guide.xml"',
    '#EXTVLCOPT:http-user-agent=lost',
    '#extinf:-1 TVG-ID="geo.pk" tvg-name="Geo, News" tvg-logo="http://a.test/geo.png" group-title="News" tvg-language="Urdu;English" tvg-genre="News;Talk" tvg-country="PK;IN" quality="1080" http-user-agent="late",Geo News, live',
    '#EXTVLCOPT:http-user-agent=Player = 1',
    '#EXTVLCOPT: HTTP-Referer = http://a.test/ ',
    '',
    '  http://a.test/geo.m3u8?key=1  ',
    'http://b.test/path/plain.ts?key=1',
    '#EXTINF:-1,',
    'http://b.test/path/',
    '#EXTINF:-1,without an address',
  ];
  const channels = parseM3u(text.join('\r\n'));
  expect(channels).toEqual(parseM3u(text.join('\n')));
  expect(channels).toMatchObject([
    {
      name: 'Geo News, live',
      url: 'http://a.test/geo.m3u8?key=1',
      logo: 'http://a.test/geo.png',
      group: 'News',
      tvgId: 'geo.pk',
      language: 'Urdu',
      category: 'News',
      country: 'pk',
      userAgent: 'Player = 1',
      referrer: 'http://a.test/',
      alternates: [],
      height: 1080,
      number: 0,
    },
    { name: 'plain.ts', url: 'http://b.test/path/plain.ts?key=1', userAgent: undefined, group: undefined },
    { name: '', url: 'http://b.test/path/' },
  ]);
});

it.each<[attributes: string, expected: Partial<Channel>]>([
  ['quality="0"', { height: 0 }],
  ['quality="HD"', { height: undefined }],
  ['year="1889" rating="0" mins="0"', { year: undefined, rating: undefined, mins: undefined }],
  ['year="2100" rating="10" mins=" 92.5 "', { year: 2100, rating: 10, mins: 92.5 }],
  ['year="next" rating="10.1" mins="Infinity"', { year: undefined, rating: undefined, mins: undefined }],
  ['trailer="0123456789" pub="2024-1-1"', { trailer: undefined, pub: undefined }],
  ['trailer="0123456789a" pub="2024-01-01"', { trailer: '0123456789a', pub: '2024-01-01' }],
  [
    'genres="Drama; ;Family " comedy="1" desc=" Two " section=" "',
    { genres: ['Drama', 'Family'], comedy: true, desc: 'Two', section: undefined },
  ],
  ['tvg-logo="first" ="?" constructor="x" tvg-logo="" ', { logo: undefined }],
  ['tvg-logo="never closed', { logo: undefined, name: 'live' }],
])('reads the details %s', (attributes, expected) => {
  // A quote that is never closed makes `headerPart` return the whole rest, title included, so the
  // name comes from the address: "live". Of a detail given twice the last counts, even a blank
  // one.
  expect(one(entry(attributes))).toMatchObject(expected);
});

it('reads an entry as it would alone, whatever the order of details was in those before it', () => {
  const entries = [
    entry('tvg-id="a" tvg-logo="b" tvg-country="PK"'),
    entry('tvg-id="c" tvg-country="IN"'),
    entry('tvg-country="CA" tvg-logo="d" tvg-id="e, f" tvg-id="g"'),
    entry('x-tvg-id="h" other="i" TVG-LOGO="j"tvg-country="UK"'),
    entry('tvg-id="k"', 'Title tvg-logo="l" tvg-country="US"'),
    entry('', 'Title tvg-id="m"'),
    entry('tvg-id="n" tvg-logo="never closed'),
  ];
  // `parseM3u` carries the learned order of details through a list, while `one` begins with none:
  // equal results show that the order is a mere shortcut.
  expect(parseM3u(entries.join('\n'))).toEqual(entries.map(one));
  // By now a logo is expected after the id, but its pattern can't pass a comma, so quoted words in
  // the title stay title.
  expect(one(entries[4] ?? '')).toMatchObject({ tvgId: 'k', logo: undefined, country: undefined });
});

it('takes the group from the entry, and from its own line only when the entry has none', () => {
  // A blank group-title stays an empty text until `finish`, whose `??` then ignores the #EXTGRP
  // line; with `||` the entry would land in "Own line".
  const groupOf = (attributes: string) =>
    one(entry(attributes).replace('\n', '\n#EXTGRP: Own line \n')).group;
  expect(groupOf('')).toBe('Own line');
  expect(groupOf('group-title="Entry"')).toBe('Entry');
  expect(groupOf('group-title=""')).toBeUndefined();
});

it('splits an entry at the first comma outside quotes', () => {
  expect(headerPart('-1 a="1,2" b="3",Title, "more"')).toBe('-1 a="1,2" b="3"');
  expect(headerPart('-1 a="1,2"')).toBe('-1 a="1,2"');
});

it('gives the daily-checked lists their usual languages and genres', () => {
  const text = [
    entry('tvg-language="Panjabi" tvg-genre="Undefined"'),
    entry(''),
    entry('tvg-language="Urdu"'),
  ];
  const parsed = parseM3u(text.join('\n'));
  // `parseM3u` has already cut the genres to the first, so a longer text is put in by hand to
  // reach the cut in `categoryName`.
  parsed[2] = { ...(parsed[2] as Channel), category: 'News;Talk' };
  expect(convertChecked(parsed)).toMatchObject([
    { language: 'Punjabi', category: 'General' },
    { language: 'Other', category: 'General' },
    { language: 'Urdu', category: 'News' },
  ]);
});

it.each([
  ['http://a.test/live.M3U8?x=.ts', ['hls']],
  ['http://a.test/live.ts#now', ['ts']],
  ['http://a.test/film.mpd', ['file']],
  ['http://a.test/live', ['hls', 'ts', 'file']],
])('tries %s as %j', (url, kinds) => {
  // Query and fragment go first, so ".M3U8?x=.ts" is judged by ".m3u8". An address without a known
  // ending gets all three ways.
  expect(streamKinds(url)).toEqual(kinds);
});
