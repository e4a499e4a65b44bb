/*
 * Runs the timing of cards and breaks on fake timers, with showEntry replaced by a wait of ten
 * seconds. Entries, pauses and resumes are noted in one list with their minute, so a test moves
 * the clock and compares that list.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storage } from '../frame/store.ts';
import type { EntryOptions } from './entry.ts';
import type { Sponsor } from './sponsors.ts';

/** What came on the screen, in the minute of the run in which it did; each entry takes 10 seconds. */
let came: string[];
const show = vi.hoisted(() => ({ entry: (_: Sponsor, __: EntryOptions): void => {} }));
vi.mock('./entry.ts', () => ({
  endAll() {},
  showEntry: (entry: Sponsor, options: EntryOptions) => {
    show.entry(entry, options);
    return new Promise((done) => setTimeout(done, 10_000));
  },
}));

let ads: typeof import('./ads.ts');
let player: { isWeb: boolean; pause(): void; resume(): void };
const [home, full] = [{} as HTMLElement, {} as HTMLElement];
const sponsor = { id: 's', name: 'Bakery', active: true, image: 'x', video: '', contact: '', website: '' };

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', { hidden: false });
  vi.stubGlobal('localStorage', storage);
  storage.clear();
  storage.setItem('tlv.sponsors.list', JSON.stringify([{ ...sponsor, start: '', end: '', videoSecs: 0 }]));
  came = [];
  const start = performance.now();
  const note = (what: string) =>
    void came.push(`${Math.floor((performance.now() - start) / 60_000)} ${what}`);
  show.entry = ({ id }, { label }) => note([id.split(':')[0], label].filter(Boolean).join(' '));
  player = { isWeb: false, pause: () => note('pause'), resume: () => note('resume') };
  // ads.ts keeps its host and times in module variables and reads the clock as it loads, so it is
  // loaded anew for each test, after the timers are faked.
  vi.resetModules();
  ads = await import('./ads.ts');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
// Another one each time.
const change = (url = `https://x.example/${performance.now()}`) =>
  ads.channelChanged({ name: '', url, alternates: [], number: 1 });
const openFull = () => ads.attach(full, { full: true, player: player as never });
/**
 * The promo bears no label but is counted, which makes the sponsor the second of two.
 */
const BREAK = ['pause', 'promo', 's Ad 2 of 2', 'resume'];

it('brings a card on a channel change, every three minutes at most', async () => {
  ads.attach(home);
  for (let minute = 0; minute < 8; minute += 1) {
    change();
    await minutes(1);
  }
  change('mychannel://main');
  // Changes at 0, 1 and 2 minutes come too soon. The one at 3 starts a card and the count anew, so
  // the next comes at 6.
  expect(came).toEqual(['3 s Ad', '6 s Ad']);
});

it('brings a break every fifteen minutes, but not behind other windows', async () => {
  openFull();
  await minutes(16);
  Object.assign(document, { hidden: true });
  await minutes(20);
  expect(came.splice(0)).toEqual(BREAK.map((what) => `15 ${what}`));
  Object.assign(document, { hidden: false });
  // The break due at 30 was put off by 11 seconds at a time (10, and at least 1 to arm), so the
  // next look falls at 36:03.
  await minutes(1);
  expect(came).toEqual(BREAK.map((what) => `36 ${what}`));
});

it('gives nothing back to a view that was left, and never covers a page', async () => {
  openFull();
  await minutes(15.1);
  // At 15:06 the promo is still on. When its ten seconds are over, showAll finds the host gone and
  // stops, so neither sponsor nor resume follows.
  ads.detach(full);
  await minutes(1);
  expect(came.splice(0)).toEqual(['15 pause', '15 promo']);

  ads.attach(home);
  await minutes(16);
  openFull();
  change();
  // A second press, while the break is on its way.
  player.isWeb = true;
  // The break waits 1.5 seconds after the change and then looks at isWeb again, before it pauses
  // anything.
  await minutes(1);
  expect(came).toEqual([]);
});
