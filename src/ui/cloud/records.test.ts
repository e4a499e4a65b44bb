/*
 * Checks what the account records write, against a simulated cloud project whose documents can be
 * read directly. Requests pass `watchRequest` first, so a test can fail one, hold it back or move
 * the clock while it is on its way. `signUp` has to come before any use of `account` or `records`,
 * since it loads them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Cloud, cloudProject } from '../../../standin/cloud.ts';
import type { Asked } from '../../../standin/server.ts';
import { fetchFrom } from '../../../test/outside.ts';
import { set, storage } from '../frame/store.ts';
import { plainOf } from './values.ts';

/** Noon of a day in June. */
const noon = (day: number) => new Date(2026, 5, day, 12);

let cloud: Cloud;
/** Sees each request first; the number that it answers is a failure's status. */
let watchRequest: (path: string) => number | undefined | Promise<undefined>;
let account: typeof import('./account.ts');
let records: typeof import('./records.ts');

beforeEach(() => {
  // Only the date is faked; real timers go on, and `vi.waitUntil` needs them.
  vi.useFakeTimers({ toFake: ['Date'], now: noon(20) });
  storage.clear();
  vi.stubGlobal('localStorage', storage);
  vi.stubGlobal('pc', { protect: async (text: string) => text, unprotect: async (text: string) => text });
  cloud = cloudProject();
  watchRequest = () => undefined;
  // A status ends the request here and the place lookup gets a fixed answer; undefined leaves the
  // request to the cloud project.
  const first = async ({ path, service }: Asked) => {
    const status = await watchRequest(path);
    if (status) return { status };
    return service === 'place' ? { body: { country_code: 'pk', city: 'Lahore' } } : undefined;
  };
  vi.stubGlobal('fetch', fetchFrom([first, cloud.service]));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function signUp(email: string): Promise<string> {
  // Fresh modules carry no state over from an earlier sign-up. Both are imported after the reset,
  // so `records` works with the same `account` that the test holds.
  vi.resetModules();
  account = await import('./account.ts');
  records = await import('./records.ts');
  return (await account.signUpWithEmail('Amna', email, 'secret7')).uid;
}
const documentOf = (path: string) => plainOf(cloud.documents.get(path) as never);

it('writes who opened the program, and of the answers only what may be known', async () => {
  const path = `users/${await signUp('amna@home.example')}`;
  await records.recordOpen();
  expect(documentOf(path)).toMatchObject({ name: 'Amna', signIn: 'Email', joined: noon(20) });
  expect(documentOf(path)).not.toHaveProperty('locationAgreed');
  vi.setSystemTime(noon(21));
  await records.answerLocation(true);
  await records.answerHeard('youtube');
  expect(documentOf(path)).toMatchObject({
    joined: noon(20),
    lastOpened: noon(21),
    locationAgreed: true,
    city: 'Lahore',
    region: '',
    countryCode: 'PK',
    heardFrom: 'youtube',
  });
  // On another computer the question was never asked.
  account.signOut();
  await account.signInWithEmail('amna@home.example', 'secret7');
  expect([records.locationAnswer(), records.heardFrom()]).toEqual([null, null]);
  await records.recordOpen();
  // The start record brings back how the viewer heard of the program, but not the consent, which
  // has to be given on each computer.
  expect([records.locationAnswer(), records.heardFrom()]).toEqual([null, 'youtube']);
  vi.setSystemTime(noon(22));
  await records.recordOpen();
  // The time of the answer was taken over from the document, so writing it again a day later
  // leaves it at the 21st.
  expect(documentOf(path)).toMatchObject({ lastOpened: noon(22), heardAt: noon(21) });

  // The administrator's consent is written, but neither his place nor how he heard of the program.
  const owner = `users/${await signUp('owner@standin.test')}`;
  await records.answerLocation(true);
  await records.answerHeard('friend');
  expect(documentOf(owner)).toMatchObject({ locationAgreed: true });
  for (const name of ['city', 'heardFrom']) expect(documentOf(owner)).not.toHaveProperty(name);
});

it("gives an earlier viewer's answer to nobody else", async () => {
  const path = `users/${await signUp('amna@home.example')}`;
  await records.answerHeard('youtube');
  account.signOut();
  await account.signInWithEmail('amna@home.example', 'secret7');
  let answer: (() => void) | undefined;
  // Holds back the request for the first viewer's document until `answer` is called, so that the
  // account can change in between.
  watchRequest = (asked) =>
    asked.endsWith(path) ? new Promise((go) => (answer = () => go(undefined))) : undefined;
  const late = records.recordOpen();
  await vi.waitUntil(() => answer);
  account.signOut();
  await account.signUpWithEmail('', 'bilal@home.example', 'secret8');
  // The document with "youtube" arrives when the second viewer is signed in. `recordOpen` compares
  // the user ids before it keeps any answer, and stops.
  answer?.();
  await late;
  expect(records.heardFrom()).toBeNull();
});

it('sends each day, and forgets only what is over and has arrived', async () => {
  const watched = { a1: { n: 'Subh News', c: 'pk', g: '', t: 'News', s: 40 } };
  set('watching.days', { '2026-06-18': watched, '2026-06-19': watched, '2026-06-20': watched });
  set('watching.programmes', { '2026-06-18': { b2: { t: 'Lake', st: 'urdu', sh: '', s: 40 } } });
  set('watching.hours', { '2026-06-18': { 'urdu|4-20': 40 } });
  const uid = await signUp('amna@home.example');
  // Imported after `signUp` has reset the modules, so this is the instance that `records` reads
  // and clears.
  const watching = await import('../channels/watching.ts');
  const daysLeft = () => watching.totals().map(({ day }) => day);
  const sponsors = { s1: { n: 'Bakery', card: 2 } };
  const views = { totals: () => [['2026-06-19', sponsors]], sent: vi.fn() };
  const report = () => records.reportViewing(views as never);

  // Days go in order and the first failure ends the report: the 18th is sent and forgotten, the
  // 19th stays, and the 20th is not tried. Sponsor views go before usage, so theirs for the 19th
  // have already arrived.
  watchRequest = (path) => (path.includes('usage/2026-06-19') ? 503 : undefined);
  await report();
  expect(daysLeft()).toEqual(['2026-06-19', '2026-06-20']);
  // The 40 seconds are the channel's alone; the programme's 40 are not added. The bar in the
  // hour's key becomes an underscore.
  expect(documentOf(`usage/2026-06-18_${uid}`)).toMatchObject({
    seconds: 40,
    channels: watched,
    hours: { 'urdu_4-20': 40 },
  });
  expect(documentOf(`sponsorViews/2026-06-19_${uid}`)).toMatchObject({ device: 'PC', sponsors });
  expect(views.sent).toHaveBeenCalledWith('2026-06-19');

  // The day ends while its totals are on their way: its last seconds still have to be sent.
  vi.setSystemTime(new Date(2026, 5, 20, 23, 59));
  // The clock passes midnight during the request. What counts is the day on which the totals were
  // read, the 20th, so that day is kept until the next report, which reads them on the 21st.
  watchRequest = (path) => {
    if (path.includes('usage/2026-06-20')) vi.setSystemTime(new Date(2026, 5, 21, 0, 1));
    return undefined;
  };
  await report();
  expect(daysLeft()).toEqual(['2026-06-20']);
  await report();
  expect(daysLeft()).toEqual([]);
});
