/*
 * Checks pure helpers with fixed inputs: how a service's answer becomes a place, how far apart two
 * points are, and how minutes after midnight read on a twelve-hour clock.
 */
import { expect, it } from 'vitest';
import { minutesOfDay, twelveHours } from './clock.ts';
import { km } from './earth.ts';
import { readPlace } from './outside.ts';

it.each([
  [{ latitude: '43.65', longitude: -79.38, country_code: 'CA' }, [43.65, -79.38, 'CA']],
  [{ latitude: null, longitude: '', country_code: 7 }, [Number.NaN, Number.NaN, '']],
  [null, [Number.NaN, Number.NaN, '']],
])('reads the place %o', (answer, wanted) => {
  const { latitude, longitude, countryCode } = readPlace(answer);
  expect([latitude, longitude, countryCode]).toEqual(wanted);
});

it('measures the way between two towns', () => {
  expect(km(43.65, -79.38, 45.42, -75.7)).toBeCloseTo(352, 0);
  // Crosses the 180th meridian: one degree along the equator, not 359.
  expect(km(0, 179.5, 0, -179.5)).toBeCloseTo(111.2, 1);
});

it.each([
  [0, '12:00 AM'],
  [345, '5:45 AM'],
  [720, '12:00 PM'],
  [1439, '11:59 PM'],
])('writes %i minutes after midnight as %s', (minutes, text) => {
  const { time, half } = twelveHours(minutes);
  expect(`${time} ${half}`).toBe(text);
  // Minutes past 59 roll over into hours, so 345 makes 5:45 local time.
  expect(minutesOfDay(new Date(2026, 5, 1, 0, minutes).getTime())).toBe(minutes);
});
