/*
 * Checks the counting of watched seconds against a clock that the tests move by hand. A test calls
 * start for freshly loaded modules, puts a channel on a screen, moves the clock and reads the
 * totals. Moving the clock adds nothing by itself: the seconds are added at the next call into
 * watching.ts. Storage is emptied before each test but not by start, so a second start within a
 * test acts as a restart of the program.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { set, storage } from '../frame/store.ts';
import { today } from '../frame/util.ts';
import type { Channel } from './playlist.ts';

/** A local time of day in May 2026. */
const at = (day: number, hour: number, minute = 0, second = 0) =>
  new Date(2026, 4, day, hour, minute, second).getTime();

const channel = (name: string, url = `http://${name}`): Channel => ({ name, url, alternates: [], number: 1 });
const [A, B] = [channel('A'), channel('B')];
/**
 * Screens are told apart by identity, so two empty objects are two screens.
 */
const SCREEN = {};
const SECOND_SCREEN = {};

async function start(now: number) {
  vi.setSystemTime(now);
  vi.resetModules();
  // Own channels are set up here, so a test that needs some stores them before it calls start.
  const own = await import('./own.ts');
  own.init();
  const watching = await import('./watching.ts');
  /** Each day with the seconds of its channels. */
  const seconds = () =>
    watching
      .totals()
      .map(({ day, channels }) => {
        const counted = Object.values(channels).map(({ n, s }) => `${n} ${s}`);
        return `${day.slice(-2)}: ${counted.join(', ')}`;
      })
      .join('; ');
  return { ...watching, seconds };
}

beforeEach(() => {
  storage.clear();
  vi.stubGlobal('localStorage', storage);
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// Stretches are cut at local midnight, and a piece of six hours or more is dropped. Seven hours
// from 9:00 are one piece and count for nothing; seven from 22:00 make pieces of 2 and 5 hours,
// and both count.
it.each([
  ['over midnight', at(10, 23, 50), at(11, 0, 10), '10: A 600; 11: A 600'],
  ['while the computer slept', at(10, 9), at(10, 16), ''],
  ['through a night', at(10, 22), at(11, 5), '10: A 7200; 11: A 18000'],
  ['while the clock was set back', at(10, 12), at(10, 11), ''],
])('counts a stretch %s', async (_, from, to, expected) => {
  const { watch, seconds } = await start(from);
  watch(SCREEN, A);
  vi.setSystemTime(to);
  expect(seconds()).toBe(expected);
});

it('counts the newest screen only, and nothing behind other windows', async () => {
  const { watch, stop, setForeground, now, seconds } = await start(at(10, 12));
  let minute = 0;
  const later = (minutes: number) => {
    minute += minutes;
    vi.setSystemTime(at(10, 12, minute));
  };
  expect(now()).toBeUndefined();
  watch(SCREEN, A);
  later(1);
  watch(SECOND_SCREEN, B);
  later(2);
  stop(SECOND_SCREEN);
  stop({});
  later(4);
  setForeground(false);
  const hiddenAt = Date.now();
  later(8);
  expect(now()).toEqual({ name: 'A', at: hiddenAt, live: false });
  setForeground(true);
  later(1);
  expect(now()).toMatchObject({ name: 'A', live: true });
  // A has 1 minute before B, 4 after it and 1 once the window is back; the 8 hidden minutes are
  // left out.
  expect(seconds()).toBe('10: A 360, B 120');
});

it('counts the programmes and hours of own channels that play a schedule', async () => {
  // The emoji takes two UTF-16 units, the 80th and 81st, so a plain cut at 80 would split it.
  const videos = [
    { id: 'film', url: 'http://film', title: 'Film', secs: 3600 },
    { id: 'song', url: 'http://song', title: `${'x'.repeat(79)}😀`, secs: 600 },
  ];
  const slots = [{ time: '15:30', video: 'film', show: 'Matinee' }];
  set('mychannels', { news: { tz: 'Asia/Karachi', videos, slots, loop: ['song'] }, kids: { videos } });
  // Midnight nowhere but on a few islands.
  const begin = Date.parse('2026-05-10T15:35+05:00');
  const { watch, totals } = await start(begin);
  watch(SCREEN, channel('News', 'mychannel://news'));
  vi.setSystemTime(begin + 60 * 60_000);
  watch(SCREEN, channel('Kids', 'mychannel://kids'));
  vi.setSystemTime(begin + 61 * 60_000);
  const all = totals();
  const counted = all.flatMap(({ programmes }) => Object.values(programmes));
  expect(counted).toEqual([
    { t: 'Film', st: 'news', sh: 'Matinee', s: 3300 },
    { t: 'x'.repeat(79), st: 'news', sh: '', s: 300 },
  ]);
  // The hour from 15:35 gives 25 minutes to hour 15 and 35 to hour 16, on weekday 0, a Sunday.
  expect(all.map(({ hours }) => hours)).toEqual([{ 'news|0-15': 1500, 'news|0-16': 2100 }]);
  expect(all.flatMap(({ channels }) => Object.values(channels).map(({ s }) => s))).toEqual([3600, 60]);
});

it('keeps a week over restarts, and a day that was sent no longer', async () => {
  // The clock was wrong at first.
  for (const day of [20, 1, 2, 8, 9]) {
    const { watch, totals } = await start(at(day, 12));
    watch(SCREEN, A);
    vi.setSystemTime(at(day, 12, 0, day));
    totals();
  }
  const { seconds, sent } = await start(at(9, 13));
  // Seen from the 9th, the 20th lies ahead and the 1st is eight days back, so both are gone.
  expect(seconds()).toBe('02: A 2; 08: A 8; 09: A 9');
  sent(today(at(8, 12)));
  // Today still gathers seconds, so marking it as sent must not drop it.
  sent(today());
  expect((await start(at(9, 14))).seconds()).toBe('02: A 2; 09: A 9');
});
