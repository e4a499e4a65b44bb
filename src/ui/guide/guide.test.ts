/*
 * Pins down how guide data becomes programmes and reminders: names turn into keys, a guide file
 * into a channel's list, and schedules and locked days into timed programmes. Many times count
 * from zero in MINUTE and HOUR, and `minutes` turns results back into short texts such as "Film
 * 12-90" to compare. The reminder tests share one storage, which is emptied before each of them.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { Channel } from '../channels/playlist.ts';
import { storage } from '../frame/store.ts';
import {
  collapseShort,
  dueReminder,
  key,
  listed,
  lockedProgrammes,
  ours,
  parse,
  parseLockedDay,
  type Reminder,
  reminders,
  removeReminder,
  shortTitle,
  toggleReminder,
  torontoDay,
  windowStart,
} from './guide.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const channel = (name: string, tvgId?: string): Channel => ({
  name,
  tvgId,
  url: name,
  alternates: [],
  number: 0,
});
/** Programmes as "title start-end", in minutes. */
const minutes = (list: { title: string; start: number; end: number }[], from = 0) =>
  list.map(({ title, start, end }) => `${title} ${(start - from) / MINUTE}-${(end - from) / MINUTE}`);

// Brackets, accents and marks of picture quality drop out of a key. A name without Latin letters
// has an empty one.
it.each([
  ['News One HD', 'newsone'],
  ['TV', 'tv'],
  ['City (East) HD', 'city'],
  ['Télé É [backup] 4K UHD', 'telee'],
  ['چراغ ڈراما', ''],
])('%s has the key "%s"', (name, expected) => expect(key(name)).toBe(expected));

describe('the guide file', () => {
  // Entries are start and end in seconds, then the title. They stand out of order on purpose,
  // among ones that must be dropped: no length, an absurd end, a blank title, no entry at all.
  const file = {
    channels: {
      newsone: [
        [60, 120, 'Late'],
        [0, 60, 'Early'],
        [5, 5, 'No length'],
        [0, 9e15, 'For ever'],
        [0, 9, ' '],
        null,
        'text',
      ],
      'id:chiragh.pk': [[0, 60, 'چراغ']],
      '': [[0, 60, "Another's"]],
      constructor: 'no list',
    },
  };
  // A channel with an empty key must not get the list under '', and names that every object
  // inherits, such as hasOwnProperty, must find nothing. The tvgId matches whatever its capitals.
  it.each([
    [channel('News One HD'), ['Early', 'Late']],
    [channel('چراغ', 'Chiragh.PK'), ['چراغ']],
    [channel('جھروکا'), []],
    [channel('Constructor'), []],
    [channel('hasOwnProperty'), []],
  ])('$name finds its own programmes only', (channel, titles) => {
    const found = listed(parse(JSON.stringify(file)), channel, 0, HOUR);
    expect(found.map(({ title }) => title)).toEqual(titles);
  });
  it('gives what overlaps the window, in milliseconds', () => {
    // "Early" ends exactly where the window begins, so it is out. "Late" comes whole, not cut to
    // the window's end at 61,000. Here parse gets an object, above it got text.
    expect(listed(parse(file), channel('News One'), 60_000, 61_000)).toEqual([
      { start: 60_000, end: 120_000, title: 'Late' },
    ]);
  });
  it('is empty without channels, and fails when it is no JSON', () => {
    expect(parse({}).size).toBe(0);
    expect(() => parse('<html>')).toThrow();
  });
});

it('joins short programmes that follow one another, and leaves a single one alone', () => {
  const programmes = [
    ['A', 0, 4],
    ['B', 4, 8],
    ['C', 8, 12],
    ['Film', 12, 90],
    ['D', 90, 94],
    ['News', 94, 120],
  ].map(([title, start, end]) => ({
    title: String(title),
    start: Number(start) * MINUTE,
    end: Number(end) * MINUTE,
  }));
  // A, B and C last four minutes each and become one entry of twelve under the first title. D is
  // as short but stands between longer ones, so it keeps its name.
  expect(minutes(collapseShort(programmes))).toEqual([
    'A and more 0-12',
    'Film 12-90',
    'D 90-94',
    'News 94-120',
  ]);
});

it('makes programmes of a schedule: breaks left out, interrupted ones whole, the last one to the end', () => {
  const entry = (title: string, at: number, end: number, kind = 'programme', show = '') => ({
    at: at * MINUTE,
    end: end * MINUTE,
    video: { title, kind },
    show,
  });
  const asked: unknown[] = [];
  const guide = (...question: unknown[]) => {
    asked.push(question);
    return [
      entry('Film', -30, 40),
      entry('Ad', 40, 43, 'ad'),
      entry('Film', 43, 90),
      entry('Episode 7', 90, 120, 'programme', 'The show'),
      entry('', 120, 130),
      entry('Live', 130, Number.POSITIVE_INFINITY),
      entry('Tomorrow', 180, 200),
    ];
  };
  // The two parts of "Film" close over the ad and keep the start before the window. An episode
  // goes by its show's name, the untitled entry is left out, and "Live", which has no end, stops
  // with the window at 170.
  expect(minutes(ours('settings', guide, 0, 170 * MINUTE))).toEqual([
    'Film -30-90',
    'The show 90-120',
    'Live 130-170',
  ]);
  // One question has to be enough for the whole window.
  expect(asked).toEqual([['settings', 0, 4, 400]]);
  expect(ours(undefined, guide, 0, HOUR)).toEqual([]);
});

// A bar with nothing before it cuts nothing, nor does a hyphen without spaces. The emoji would
// fill units 70 and 71, and goes as a whole rather than leave half a character.
it.each([
  ['Neela Darwaza | Episode 4 | Drama Hub', 'Neela Darwaza'],
  ['Ret Ka Safar - Official', 'Ret Ka Safar'],
  [' | Only a tail', ' | Only a tail'],
  ['Spider-Man: 2', 'Spider-Man: 2'],
  [`${'x'.repeat(69)}😀`, 'x'.repeat(69)],
])('%s is shortened', (title, expected) => expect(shortTitle(title)).toBe(expected));

// In winter Toronto is five hours behind UTC, so 04:59:59 still belongs to the day before; in
// summer it is four, and 04:00 is midnight. In the March row 16:00 is noon there, and twelve hours
// back gives 04:00.
it.each([
  ['2026-01-15T04:59:59.250Z', '2026-01-14', '2026-01-14T05:00:00.000Z'],
  ['2026-07-01T04:00:00.000Z', '2026-07-01', '2026-07-01T04:00:00.000Z'],
  // Clocks went forward at two: the day's start is reckoned back from the clock on the wall.
  ['2026-03-08T16:00:00.000Z', '2026-03-08', '2026-03-08T04:00:00.000Z'],
])('at %s it is %s in Toronto', (now, date, start) => {
  const day = torontoDay(Date.parse(now));
  expect([day.date, new Date(day.startMs).toISOString()]).toEqual([date, start]);
});

describe('a locked day', () => {
  const film = (title: string, secs: number, more = {}) => ({
    kind: 'video',
    v: { id: title, title },
    secs,
    ...more,
  });
  const day = (items: unknown[], station = 'dramas') =>
    parseLockedDay({ days: { '2026-06-12': items } }, station, '2026-06-12', 0);

  it('repeats its running order until midnight', () => {
    // One round takes 1 + 2 hours, so 24 hours hold eight rounds of two programmes. The window
    // reaches past the day on both sides, but nothing is added there.
    const programmes = lockedProgrammes(day([film('A', 3600), film('B', 7200)])!, -HOUR, 30 * HOUR);
    expect(programmes).toHaveLength(16);
    expect(programmes.at(-1)).toEqual({ title: 'B', start: 22 * HOUR, end: 24 * HOUR });
    // The fourth showing would run from 21 to 28 hours, yet nothing of it is left after midnight.
    expect(lockedProgrammes(day([film('A', 7 * 3600)])!, 25 * HOUR, 30 * HOUR)).toEqual([]);
  });
  it('lets ads, clips and trailers take their time without a name', () => {
    const items = [
      film('A | Official', 1200, { slot: 'Prime time' }),
      { kind: 'ad', secs: 60 },
      null,
      film('A | Official', 1200, { slot: 'Prime time' }),
      film('Clip', 900, { clip: true }),
      film('Soon', 900, { trailer: true }),
      film('B', 3600),
    ];
    const shown = (station: string) => minutes(lockedProgrammes(day(items, station)!, 30 * MINUTE, 2 * HOUR));
    // The first A runs 0-20 and is over before the window opens at 30. The ad moves the second to
    // 21-41, the clip and the trailer fill 41-71 unnamed, and B follows; the null takes no time.
    expect(shown('dramas')).toEqual(['★ Prime time · A 21-41', 'B 71-131']);
    expect(shown('trailers')).toContain('Soon 56-71');
  });
  it.each([[undefined], ['text'], [[{ kind: 'ad' }]], [[film('For ever', 9e15)]]])(
    'is none for %j',
    (items) => expect(day(items as unknown[])).toBeUndefined(),
  );
});

it('begins its window with the half-hour that runs', () => {
  expect(windowStart(45 * MINUTE)).toBe(30 * MINUTE);
  // The second argument moves the window by half-hours: 42 of them are 21 hours, added to 0:30.
  expect(windowStart(45 * MINUTE, 42)).toBe(21.5 * HOUR);
});

describe('reminders', () => {
  const now = 100 * HOUR;
  const reminder = (title: string, start: number): Reminder => ({
    url: `https://${title}`,
    channel: title,
    number: 1,
    title,
    start,
    end: start + HOUR,
  });
  const titles = (at = now) => reminders(at).map(({ title }) => title);
  beforeEach(() => storage.clear());

  it('stand in time order, and end five minutes after their programme began', () => {
    for (const [title, start] of [
      ['later', now + HOUR],
      ['soon', now + MINUTE],
      ['also soon', now + MINUTE],
      ['over', now - 6 * MINUTE],
    ] as const)
      expect(toggleReminder(reminder(title, start), now)).toBe(true);
    expect(titles()).toEqual(['soon', 'also soon', 'later']);
    // Seven minutes on, the two that began at minute one are six minutes old and gone. Asking
    // about a later moment deletes nothing: "also soon" is still there below.
    expect(titles(now + 7 * MINUTE)).toEqual(['later']);
    // The same reminder a second time takes it off, and the answer is false.
    expect(toggleReminder(reminder('soon', now + MINUTE), now)).toBe(false);
    // A reminder is named by its address and its start, joined by a bar.
    removeReminder(`https://later|${now + HOUR}`, now);
    expect(titles()).toEqual(['also soon']);
  });
  it('are due from a minute before', () => {
    const list = [reminder('a', now), reminder('b', now)];
    // Both ends count, 60 seconds before and 300 after. Of two that start together the first in
    // the list is due.
    expect([-61, -60, 300, 301].map((seconds) => dueReminder(list, now + seconds * 1000)?.title)).toEqual([
      undefined,
      'a',
      'a',
      undefined,
    ]);
  });
});
