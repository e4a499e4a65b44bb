/*
 * Checks the rules that decide what plays at a moment: slots come before the loop, the loop pauses
 * for them, and midnight starts it again. Most cases go through `on`, which puts the answer of
 * `whatsOn` into one line of minutes. The rest ask `zonedTime` and `episodeOn` directly, for days
 * on which clocks change and for serials.
 */
import { describe, expect, it } from 'vitest';
import { type ChannelSettings, episodeOn, type ScheduleVideo, whatsOn, zonedTime } from './schedule.ts';

/**
 * Without minutes the length is 0, which `lengthOf` reads as endless: that makes "live" a live
 * video.
 */
const video = (id: string, minutes = 0): ScheduleVideo => ({ id, title: id, url: id, secs: minutes * 60 });
const videos = [
  video('A', 10),
  video('B', 20),
  video('C', 30),
  video('news', 15),
  video('short', 5),
  video('film', 120),
  video('live'),
];
const slot = (time: string, id: string, day?: string) => ({ time, video: id, day });
const ABC = ['A', 'B', 'C'];

/** What is on, how many minutes into it, and for how many minutes more. */
function on(settings: ChannelSettings, moment: string | number): string {
  const now = typeof moment === 'number' ? moment : Date.parse(moment);
  const found = whatsOn(settings, now);
  if (found.off) {
    return `off, ${found.next ? `${found.next.id} in ${((found.nextAt ?? 0) - now) / 60_000}` : 'nothing next'}`;
  }
  return `${found.video.id} ${found.offset / 60_000}, ${(found.until - now) / 60_000} more`;
}

describe.each([
  ['America/Toronto', '-04:00'],
  ['Asia/Karachi', '+05:00'],
  ['Pacific/Chatham', '+12:45'],
])('in %s', (tz, offset) => {
  // At 12:20 the loop has run 740 - 15 = 725 minutes, and 725 % 60 = 5 puts it back into A where
  // news broke in. A film cut at 12:30 has held the loop up for 30 minutes, not for its full 120.
  // The time 24:00 is the next day's midnight, so at 00:04 it is yesterday's slot that plays.
  it.each([
    [
      'the loop goes on after a slot where it stopped',
      ABC,
      [slot('12:05', 'news')],
      {
        '12:04': 'A 4, 1 more',
        '12:05': 'news 0, 15 more',
        '12:20': 'A 5, 5 more',
        '12:25': 'B 0, 20 more',
      },
    ],
    [
      'a film goes on past midnight, and the loop begins after it',
      ABC,
      [slot('23:00', 'film')],
      {
        '00:30': 'film 90, 30 more',
        '01:00': 'A 0, 10 more',
      },
    ],
    [
      'a later slot ends an earlier one for good',
      ABC,
      [slot('12:00', 'film'), slot('12:30', 'short')],
      {
        '12:29': 'film 29, 1 more',
        '12:30': 'short 0, 5 more',
        '12:35': 'A 0, 10 more',
      },
    ],
    [
      'a live slot lasts until the next one',
      [],
      [slot('9:00', 'live'), slot('24:00', 'short')],
      {
        '12:00': 'live 180, 720 more',
        '00:04': 'short 4, 1 more',
        '00:05': 'off, live in 535',
      },
    ],
    [
      'a live loop gives way to slots',
      ['live'],
      [slot('12:05', 'news')],
      {
        '12:04': 'live 0, 1 more',
        '12:20': 'live 0, 1425 more',
      },
    ],
    ['a loop with lengths never plays its live videos', ['live', 'A'], [], { '12:04': 'A 4, 6 more' }],
    [
      'one date counts more than every day',
      ABC,
      [slot('12:00', 'film'), slot('12:00', 'news', '2026-06-10')],
      {
        '12:00': 'news 0, 15 more',
      },
    ],
    [
      'days and times that mean nothing never air',
      [],
      [
        slot('12:00', 'A', 'Wed'),
        slot('7:5', 'A'),
        slot(' 7:05', 'A'),
        slot('12:00', 'none'),
        slot('12:00', 'A', 'weekend'),
      ],
      { '12:00': 'off, nothing next' },
    ],
  ])('%s', (_, loop, slots, expected) => {
    const settings = { tz, videos, loop, slots };
    // The moments share one date, a Wednesday, so a "weekend" slot stays silent and 00:30 comes
    // before that day's own slots.
    const found = Object.keys(expected).map((time) => [time, on(settings, `2026-06-10T${time}${offset}`)]);
    expect(Object.fromEntries(found)).toEqual(expected);
  });
});

describe('where clocks change', () => {
  it.each([
    ['a time that is left out comes an hour earlier', '2026-03-08', 2, 30, 'America/Toronto', '01:30-05:00'],
    ['a time that comes twice is the first', '2026-11-01', 1, 30, 'America/Toronto', '01:30-04:00'],
    ['before', '2026-03-08', 1, 59, 'America/Toronto', '01:59-05:00'],
    ['after', '2026-03-08', 3, 0, 'America/Toronto', '03:00-04:00'],
    ['half an hour', '2026-10-04', 3, 0, 'Australia/Lord_Howe', '03:00+11:00'],
  ])('%s', (_, date, hour, minute, tz, expected) => {
    // For 02:30 on 8 March the first step reads -05:00 and lands after the change, where the
    // second reads -04:00. Taking that from 02:30 gives 06:30 UTC, which is 01:30-05:00.
    expect(zonedTime(date, hour, minute, tz)).toBe(Date.parse(`${date}T${expected}`));
  });

  it('counts the hours that pass since midnight, not those that the clock shows', () => {
    const settings = { videos: [video('long', 660), video('rest', 1000)], loop: ['long', 'rest'] };
    // The clocks skipped an hour, so 11:59 is only 10 hours 59 minutes after midnight. In November
    // an hour comes twice, and 09:59 is just as far on.
    expect(on(settings, '2026-03-08T11:59-04:00')).toBe('long 659, 1 more');
    expect(on(settings, '2026-11-01T09:59-05:00')).toBe('long 659, 1 more');
  });

  it('cuts the film of the evening after the change at midnight', () => {
    const settings = { videos, loop: ABC, slots: [slot('23:00', 'film')] };
    expect(on(settings, '2026-03-08T23:59-04:00')).toBe('film 59, 61 more');
    // `planAt` finds yesterday by going back 24 hours, which from here is 23:00 on 7 March. The
    // starts then hold the 7th, 9th and 10th, but not the film of the 8th.
    expect(on(settings, '2026-03-09T00:00-04:00')).toBe('A 0, 10 more');
  });
});

it('gives each airing of a serial its episode', () => {
  const byId = new Map(videos.map((one) => [one.id, one]));
  const serial = { time: '20:00', video: 'film', episodes: ['A', 'gone', 'B', 'C'], since: '2026-06-01' };
  const play = (day: string, dates: string[], since?: string) =>
    dates.map(
      (date) => episodeOn({ ...serial, day, ...(since === undefined ? {} : { since }) }, date, byId)?.id,
    );
  const mondays = ['2026-05-25', '2026-06-01', '2026-06-08', '2026-06-15', '2026-06-22'];
  // The unknown id drops out first, so three episodes take turns. Dates up to `since` count no
  // airings and give the first; 22 June has three before it, and 3 % 3 = 0 begins again.
  expect(play('mon', mondays)).toEqual(['A', 'A', 'B', 'C', 'A']);
  // A Friday, the Monday after it, and the Wednesday five weeks on.
  expect(play('weekdays', ['2026-06-05', '2026-06-08', '2026-07-08'])).toEqual(['B', 'C', 'A']);
  // A slot booked for one date has no weekdays to count, so it stays at the first episode.
  expect(play('2026-06-08', ['2026-06-08'])).toEqual(['A']);
  expect(play('mon', mondays.slice(3), '')).toEqual(['A', 'A']);
  // With no known episode left, the slot's own video plays.
  expect(episodeOn({ ...serial, episodes: ['gone'] }, '2026-06-08', byId)?.id).toBe('film');
});
