/*
 * Runs the sponsor list against a stubbed fetch and a fixed date, and checks who is shown, whose
 * turn it is, which address opens and how views are counted. The list and the counts live in
 * module variables backed by storage, so each test starts with cleared storage and load imports
 * the module anew. Dates matter throughout, because both the selection and the counts go by the
 * current day.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storage } from '../frame/store.ts';

/**
 * Months count from 0, so this is noon on 10 May, local time.
 */
const DAY = new Date(2026, 4, 10, 12);
const viewer = { user: () => ({}), token: async () => 'token' };

/**
 * Wraps plain values in Firestore's typed form. The default image and active flag make a sponsor
 * showable unless a case overrides them.
 */
const document = (id: string, fields: Record<string, unknown>) => ({
  document: {
    name: `x/sponsors/${id}`,
    fields: Object.fromEntries(
      Object.entries({ image: 'https://p/x.png', active: true, ...fields }).map(([name, value]) => [
        name,
        typeof value === 'boolean'
          ? { booleanValue: value }
          : typeof value === 'number'
            ? { doubleValue: value }
            : { stringValue: value },
      ]),
    ),
  },
});

async function load(...documents: ReturnType<typeof document>[]) {
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(documents)));
  // Without this, a second import would return the module with the previous test's list and
  // counts.
  vi.resetModules();
  const sponsors = await import('./sponsors.ts');
  await sponsors.refresh(viewer);
  return sponsors;
}

beforeEach(() => {
  // Only Date is faked, so real timers still run while load is awaited.
  vi.useFakeTimers({ now: DAY, toFake: ['Date'] });
  storage.clear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('shows who booked today, in turn, also over a restart', async () => {
  const documents = [
    document('a', { name: 'A', video: 'http://p/x.mp4', videoSecs: 29.6 }),
    document('_ticker', {}),
    document('early', { end: '2026-05-09' }),
    document('late', { start: '2026-05-11' }),
    document('off', { active: false }),
    document('b', { name: 'B', start: '2026-05-10', end: '2026-05-10' }),
  ];
  const sponsors = await load(...documents);
  // Both end days are inclusive, so b, booked for this single day, stays.
  expect(sponsors.current().map(({ id }) => id)).toEqual(['a', 'b']);
  // Only an https video is kept, and 29.6 seconds round to 30.
  expect(sponsors.current()[0]).toMatchObject({ video: '', videoSecs: 30 });
  expect([1, 2, 3].map(() => sponsors.next('card')?.id)).toEqual(['a', 'b', 'a']);
});

it.each([
  [{ website: 'shop.example', contact: '' }, 'https://shop.example'],
  [{ website: '', contact: '+1 416 555' }, null],
  [{ website: '', contact: 'shop.example/a' }, 'https://shop.example/a'],
])('opens %j at %s', async (fields, address) => {
  const sponsors = await load(document('a', fields));
  expect(sponsors.site(sponsors.current()[0]!)).toBe(address);
});

it('counts by day, cuts names between characters, and forgets only what was sent and is over', async () => {
  // The emoji takes two UTF-16 units, 80 and 81, so a plain cut at 80 would split it.
  const sponsors = await load(document('a', { name: `${'n'.repeat(79)}😀` }));
  const [sponsor] = sponsors.current();
  sponsors.count(sponsor!, 'card');
  vi.setSystemTime(DAY.getTime() + 86_400_000);
  sponsors.count(sponsor!, 'card');
  sponsors.count(sponsor!, 'click');
  expect(sponsors.viewsStore.totals()).toEqual([
    ['2026-05-10', { a: { n: 'n'.repeat(79), start: 0, strip: 0, card: 1, bar: 0, click: 0 } }],
    ['2026-05-11', { a: { n: 'n'.repeat(79), start: 0, strip: 0, card: 1, bar: 0, click: 1 } }],
  ]);
  for (const day of ['2026-05-10', '2026-05-11']) sponsors.viewsStore.sent(day);
  // Both days were sent, but the 11th is still running and can gain more views.
  expect(sponsors.viewsStore.totals().map(([day]) => day)).toEqual(['2026-05-11']);
});
