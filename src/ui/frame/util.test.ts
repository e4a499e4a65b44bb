/*
 * Runs the shared text rules through one table, each row giving a rule, its input and the expected
 * answer; the local calendar day is checked on its own.
 */
import { expect, it } from 'vitest';
import { initials, javaHashHex, nameKey, shorten, siteUrl, today, youtubeId } from './util.ts';

const ID = 'dQw4w9WgXcQ';
// "Hum TV" sets the top bit of its hash, so a signed result would print with a minus.
it.each<[(text: string) => unknown, string, unknown]>([
  [nameKey, 'Geo News HD', 'geonews'],
  [nameKey, 'HD', ''],
  [nameKey, 'جیو-نیوز 24', 'جیونیوز24'],
  [javaHashHex, '', '0'],
  [javaHashHex, 'hello', '5e918d2'],
  [javaHashHex, 'Hum TV', '817fb9c2'],
  [siteUrl, ' bbc.com/urdu?x=1 ', 'https://bbc.com/urdu?x=1'],
  [siteUrl, 'http://a.co', 'http://a.co'],
  [siteUrl, '+1 416 555 0100', null],
  [siteUrl, 'a.c', null],
  [siteUrl, 'localhost', null],
  [siteUrl, 'javascript:alert.com', null],
  [youtubeId, `https://www.youtube.com/watch?list=x&v=${ID}&t=1`, ID],
  [youtubeId, `https://youtu.be/${ID}?t=1`, ID],
  [youtubeId, `https://m.youtube.com/shorts/${ID}`, ID],
  [youtubeId, 'https://www.youtube.com/@channel', null],
  [youtubeId, `https://example.com/watch?v=${ID}`, null],
  [initials, 'Jean-Luc picard', 'JL'],
  [initials, '  😀 tv', '😀T'],
  [initials, '', ''],
  [(text) => shorten(text, 2), 'a😀', 'a'],
])('%o of "%s"', (rule, text, result) => {
  expect(rule(text)).toBe(result);
});

it("keeps the viewer's own day", () => {
  // One minute past midnight on the viewer's clock: a day taken in UTC would be 2026-01-04
  // wherever clocks run ahead of it.
  expect(today(new Date(2026, 0, 5, 0, 1).getTime())).toBe('2026-01-05');
});
