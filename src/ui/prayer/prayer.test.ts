/*
 * Checks times, events and written forms against tables of expected text. The code under test
 * reckons on the computer's own clock, so each case that depends on the zone sets process.env.TZ
 * before it makes its first Date. A day's events are gathered by asking for the next one until the
 * day is over.
 */
import { expect, it } from 'vitest';
import { hijri } from './hijri.ts';
import { type AzanSettings, around, countdown, DEFAULTS, format, nextEvent, timesFor } from './prayer.ts';

const TORONTO = { latitude: 43.65, longitude: -79.38, city: 'Toronto', country: 'CA' };
const settings: AzanSettings = { ...DEFAULTS, place: TORONTO };
const clock = (at: number) => new Date(at).toTimeString().slice(0, 5);
const ids = ['Fajr', 'Sunrise', 'Zuhr', 'Asr', 'Maghrib', 'Isha'] as const;

const CITIES = {
  'America/Toronto': TORONTO,
  'Asia/Karachi': { latitude: 24.86, longitude: 67, city: '', country: 'pk' },
  'Asia/Riyadh': { latitude: 21.42, longitude: 39.83, city: '', country: 'SA' },
  'Australia/Sydney': { latitude: -33.87, longitude: 151.2, city: '', country: 'AU' },
};

// From an independent calculation, with the later Asr.
it.each<[keyof typeof CITIES, string, string]>([
  ['America/Toronto', '2027-03-13', '05:15 06:34 12:28 16:34 18:21 19:40'],
  // The clocks have gone forward in the night.
  ['America/Toronto', '2027-03-14', '06:13 07:32 13:28 17:35 19:22 20:41'],
  ['America/Toronto', '2027-06-21', '03:45 05:36 13:20 18:40 21:03 22:53'],
  ['Asia/Karachi', '2027-06-21', '04:14 05:43 12:35 17:16 19:24 20:53'],
  ['Asia/Riyadh', '2027-03-01', '05:25 06:42 12:33 16:47 18:25 19:55'],
  ['Australia/Sydney', '2027-12-21', '03:56 05:41 12:54 17:54 20:05 21:43'],
])('gives the times of %s on %s to two minutes', (zone, day, expected) => {
  process.env.TZ = zone;
  const now = new Date(`${day}T21:00`).getTime();
  const times = timesFor({ ...settings, place: CITIES[zone], asr: 'Hanafi' }, 0, now);
  for (const [index, text] of expected.split(' ').entries()) {
    const [hour = 0, minute = 0] = text.split(':').map(Number);
    // 05:15 is 315 minutes, so 313 to 317 pass. A missing time counts as 0 and fails by hundreds
    // of minutes.
    expect(Math.abs((times?.[ids[index]!] ?? 0) - hour * 60 - minute), ids[index]).toBeLessThanOrEqual(2);
  }
});

/** All that is due in a day. */
function day(changes: Partial<AzanSettings>, date: string): string {
  process.env.TZ = 'America/Toronto';
  const events: string[] = [];
  // nextEvent takes only what is later than now, so one millisecond before midnight lets an event
  // at 00:00 count. The end is likewise a millisecond before the following midnight, on a day of
  // 24 hours.
  let now = new Date(`${date}T00:00`).getTime() - 1;
  const end = now + 86_400_000;
  for (;;) {
    const event = nextEvent({ ...settings, ...changes }, now);
    if (!event || event.at > end) return events.join(', ');
    events.push(`${clock(event.at)} ${event.prayer} ${event.reminder ? 'reminder' : event.mode}`);
    now = event.at;
  }
}

// Quiet hours leave out the hour that they end at: from 14 to 18, Asr at 14:26 becomes a Message,
// while Isha at 18:10 keeps its Azan. From 18 to 7 they run over midnight, so Fajr at 06:21 is
// quiet too. A prayer that is Off gets no reminder, and an unknown mode counts as Azan.
it.each<[string, Partial<AzanSettings>, string]>([
  ['no place', { place: null }, ''],
  [
    'nothing set',
    {},
    '06:21 Fajr Azan, 12:18 Zuhr Azan, 14:26 Asr Azan, 16:43 Maghrib Azan, 18:10 Isha Azan',
  ],
  [
    'modes of old and new, and one that is damaged',
    { modes: { Fajr: 'Off', Zuhr: 'Video', Asr: 'Chime', Maghrib: 'Message', Isha: 'x' } },
    '12:18 Zuhr Azan, 14:26 Asr Chime, 16:43 Maghrib Message, 18:10 Isha Azan',
  ],
  [
    'reminders and a quiet night',
    { reminder: 10, quietFrom: 18, quietTo: 7, modes: { Zuhr: 'Off', Asr: 'Off', Maghrib: 'Chime' } },
    '06:11 Fajr reminder, 06:21 Fajr Message, 16:33 Maghrib reminder, 16:43 Maghrib Chime, ' +
      '18:00 Isha reminder, 18:10 Isha Message',
  ],
  [
    'quiet hours within the day',
    { quietFrom: 14, quietTo: 18, modes: { Fajr: 'Off', Zuhr: 'Off' } },
    '14:26 Asr Message, 16:43 Maghrib Message, 18:10 Isha Azan',
  ],
])('%s: tells what is due, and when', (_, changes, expected) => {
  expect(day(changes, '2027-12-21')).toBe(expected);
});

it('calls a night prayer that falls after midnight on the day that it falls on', () => {
  const north = { ...TORONTO, latitude: 54 };
  expect(day({ place: north, method: 'Mwl' }, '2027-05-14')).toMatch(
    /^00:\d\d Isha Azan, 0\d:\d\d Fajr Azan/,
  );
});

// A time counts as come at its very minute, as at 06:21. The first and last rows read alike
// because the date isn't written: at 02:00 Isha is yesterday's, at 23:00 Fajr is tomorrow's.
it.each([
  ['02:00', 'Isha 18:10, Fajr 06:21'],
  ['06:21', 'Fajr 06:21, Sunrise 07:48'],
  ['07:50', 'Sunrise 07:48, Zuhr 12:18'],
  ['23:00', 'Isha 18:10, Fajr 06:21'],
])('at %s the last time and the next are %s', (time, expected) => {
  process.env.TZ = 'America/Toronto';
  const pair = around(settings, new Date(`2027-12-21T${time}`).getTime());
  const text = [pair?.current, pair?.next].map((moment) => moment && `${moment.id} ${clock(moment.at)}`);
  expect(text.join(', ')).toBe(expected);
});

// Day 28 less 29 is day -1 of February, which Date.UTC takes as 30 January.
it.each([
  [0, '1446/8/29'],
  [1, '1446/9/1'],
  [-29, '1446/7/30'],
])('moves the Islamic date by %i days across the months', (adjust, expected) => {
  const { year, month, day } = hijri(2025, 2, 28, adjust);
  expect(`${year}/${month}/${day}`).toBe(expected);
});

// Begun minutes round up: 60,001 ms gives 2, and 4,799,999 ms gives 80, written as 1 hour 20.
it.each([
  [format(0), '12:00 AM'],
  [format(0, true), '00:00'],
  [format(720), '12:00 PM'],
  [format(1439), '11:59 PM'],
  [countdown(-1), '0 min'],
  [countdown(60_001), '2 min'],
  [countdown(3_600_000), '1 h 0 min'],
  [countdown(4_799_999, 'منٹ', 'گھنٹے'), '1 گھنٹے 20 منٹ'],
])('writes %s', (text, expected) => {
  expect(text).toBe(expected);
});
