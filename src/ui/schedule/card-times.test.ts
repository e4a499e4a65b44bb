/*
 * Replays ten minutes of a channel second by second and notes each change of card, then checks how
 * the time left is worded. Start times are kept per settings object, and each case builds its own,
 * so none sees another's.
 */
import { expect, it } from 'vitest';
import { cardAt, whenText } from './card-times.ts';
import type { ChannelSettings } from './schedule.ts';

const MINUTE = 60_000;
/** The windows begin at whole tens of minutes of UTC; this one begins with today's shows. */
const NOON = Date.parse('2026-06-10T12:00Z');

const video = (id: string, secs: number, kind = 'programme') => ({ id, title: id, url: id, secs, kind });
const videos = [video('A', 190), video('ad', 30, 'ad'), video('long', 4000), video('live', 0)];
const settings = (loop: string[], times: string[] = []): ChannelSettings => ({
  tz: 'UTC',
  videos,
  loop,
  slots: times.map((time) => ({ time, video: 'ad' })),
});

/** Which cards are up in the ten minutes from a moment on, by the seconds since then. */
function cards(channel: ChannelSettings, from: number): string {
  const seen: string[] = [];
  let last = '';
  for (let second = 0; second < 600; second += 1) {
    const card = cardAt(channel, from + second * 1000);
    const name = card ? `${card.today ? 'today' : 'next'} until ${(card.until - from) / 1000}` : 'none';
    // Only changes are noted: "180 today until 200" came up at 180 s and gives 200 s as its end.
    if (name !== last) seen.push(`${second} ${name}`);
    last = name;
  }
  return seen.join(', ');
}

// An ad at 12:03 starts the cards at 180 s; 20 s of today's shows and 12 s of what comes next give
// 200 and 212. The window from minute 10 is an odd one and has the next card alone.
it.each([
  [
    'at the first break',
    settings(['A'], ['12:03']),
    0,
    '0 none, 180 today until 200, 200 next until 212, 212 none',
  ],
  ['at a break that is on', settings(['A'], ['12:10']), 10, '0 next until 12, 12 none'],
  ['late without a break', settings(['long']), 10, '0 none, 480 next until 492, 492 none'],
  [
    'late when the break is later',
    settings(['A'], ['12:08']),
    0,
    '0 none, 480 today until 500, 500 next until 512, 512 none',
  ],
  [
    'after a time off',
    settings([], ['12:05']),
    0,
    '0 none, 300 today until 320, 320 next until 332, 332 none',
  ],
  ['late over a live video', settings(['live']), 10, '0 none, 480 next until 492, 492 none'],
])('raises the cards %s', (_, channel, minute, expected) => {
  expect(cards(channel, NOON + minute * MINUTE)).toBe(expected);
});

// Minutes are rounded, with 1 as the least: 59.6 becomes 60, so 1 h.
it.each([
  [0.5, 'in 1 min'],
  [7.4, 'in 7 min'],
  [59.6, 'in 1 h'],
  [125, 'in 2 h 5 min'],
])('says how far off %s minutes are', (minutes, expected) => {
  expect(whenText(NOON + minutes * MINUTE, NOON)).toBe(expected);
});
