/*
 * Checks how cameras are chosen by distance, how a row becomes a picture with its credit, and what
 * `nearby` answers for viewers in different places. The first two work on rows made up by `north`.
 * The last runs the whole path through a stubbed `fetch`, which answers from `answers`, so each
 * case must set that before it imports the module.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type CameraRow, near, shown } from './highway.ts';

const TORONTO = [43.65, -79.38] as const;
/** So many rows in a line to the north, the first so many kilometres away. */
const north = (rows: number, km: number, apart = 0): CameraRow[] =>
  Array.from({ length: rows }, (_, view) => [
    view + 1,
    TORONTO[0] + (km + view * apart) / 111.19,
    TORONTO[1],
    `Camera ${view + 1}`,
  ]);

// The rows stand 1 km apart in the first case: from 29.5 to 49.5 km is 21 rows within 50 km. The
// second starts beyond 50 km, so the 75 km circle holds 59.5 to 74.5, 16 rows.
it.each([
  ['all within the smallest circle that has any', north(150, 29.5, 1), 21],
  ['all within the next', north(150, 59.5, 1), 16],
  ['the nearest forty', north(150, 30, 0.1), 40],
  ['none too far away', north(150, 101, 1), 0],
])('shows %s', (_, rows, count) => {
  // Handed over farthest first, so the order expected below can only come from the sorting in
  // `near`.
  const cameras = near([...rows].reverse(), ...TORONTO);
  expect(cameras.map(({ label }) => label)).toEqual(rows.slice(0, count).map((row) => row[3]));
});

it('names whose picture it is', () => {
  const camera = (source: string) =>
    shown(['https://a.example/1.jpg', 51.5, -0.13, 'Piccadilly Circus', source]);
  expect([camera('tfl').credit, camera('fi').credit, camera('other').credit]).toEqual([
    'Powered by TfL Open Data',
    expect.stringMatching(/^Fintraffic.*digitraffic.*CC BY 4.0$/),
    '',
  ]);
});

let answers: Record<string, unknown>;
beforeEach(() => {
  // The list is kept: each viewer has a window of their own.
  vi.resetModules();
  // An address that holds none of the keys throws as if offline, so a case leaves a list out to
  // make its download fail.
  vi.stubGlobal('fetch', async (url: string) => {
    const name = Object.keys(answers).find((part) => url.includes(part));
    if (!name) throw new Error('offline');
    return Response.json(answers[name]);
  });
});
afterEach(() => vi.unstubAllGlobals());

const at = (latitude: number, longitude: number, country_code: string) => ({
  'geo.json': { latitude: String(latitude), longitude: String(longitude), country_code },
});
const DAILY = { 'on511-daily': north(150, 1, 0.1) };

// A list needs more than 100 rows to count, hence 101 in the copy. An empty result becomes
// `undefined` in Canada but stays an empty list in Lahore.
it.each<[string, Record<string, unknown>, number | undefined]>([
  ['Toronto', { ...at(...TORONTO, 'CA'), ...DAILY }, 40],
  [
    'Toronto, where the list of the day is damaged',
    { ...at(...TORONTO, 'CA'), 'on511-daily': { a: 1 }, 'on511-cameras': north(101, 1) },
    40,
  ],
  [
    'Toronto, with lists that are still empty',
    { ...at(...TORONTO, 'CA'), 'on511-cameras': [], 'world-cameras': [] },
    undefined,
  ],
  ['Vancouver', { ...at(49.28, -123.12, 'ca'), ...DAILY }, undefined],
  ['Lahore', { ...at(31.55, 74.34, 'PK'), ...DAILY }, 0],
  ['an unknown place', DAILY, undefined],
])('finds cameras for a viewer in %s', async (_, given, count) => {
  answers = given;
  const { nearby } = await import('./highway.ts');
  expect((await nearby())?.length).toBe(count);
});
