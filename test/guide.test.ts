// The TV guide and its reminders, worked with the remote in the running program.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

const HOUR = 3600;

/** The guide file: hours from now at which each programme begins; the last one goes on and on. */
const PROGRAMMES: Readonly<Record<string, Readonly<Record<string, number>>>> = {
  subhnews: { 'World This Morning': -1, 'Market Watch': 1, 'The Round Table': 2 },
  patangkids: { 'Kite Season': -2, 'Captain Mooli': 0.5, 'Night Boats': 1.5 },
};

/** When the guide file was written. */
let written = Date.now();

function guideFile(): object {
  const now = Math.floor(written / 1000);
  const channels = Object.entries(PROGRAMMES).map(([key, begins]) => {
    const titles = Object.entries(begins);
    const listings = titles.map(([title, begin], place) => {
      const end = titles[place + 1]?.[1] ?? 40;
      return [now + begin * HOUR, now + end * HOUR, title];
    });
    return [key, listings];
  });
  return { channels: Object.fromEntries(channels) };
}

let viewer: Viewer;
beforeAll(async () => {
  viewer = await startViewer(
    ['Hamesha | pk | Urdu | Music', 'Subh News | pk | Urdu | News', 'Patang Kids | pk | Urdu | Kids'],
    { services: [({ path }) => (path === '/epg.json' ? { body: guideFile() } : undefined)] },
  );
  // The guide's minutes go by at once.
  await viewer.page.evaluate(() => {
    const every = setInterval;
    const quick = (run: () => void, ms: number) => every(run, ms === 60_000 ? 50 : ms);
    Object.assign(window, { setInterval: quick });
  });
  await viewer.page.locator('.chip', { hasText: 'Guide' }).click();
});
afterAll(() => viewer?.stop());

/** A reminder takes no press before it can have been read. */
const read = () => viewer.page.waitForTimeout(1200);
const spoken = () => viewer.page.locator('.guide .section-sub').textContent();
/** The window begins with the current half-hour. */
const isNow = () => viewer.page.getByTitle('Earlier').isDisabled();

it('shows what is on, and moves by programmes, channels and hours', async () => {
  await viewer.litIs('Live');
  expect(await spoken()).toBe('1  Hits: live. Enter to watch.');
  await viewer.walk([
    ['ArrowDown', 'World This Morning'],
    ['ArrowRight', 'Market Watch'],
    // The row below shows what is on there when this one begins.
    ['ArrowDown', 'Captain Mooli'],
    // That one began earlier, and yet the time of day is kept.
    ['ArrowUp', 'Market Watch'],
    ['ArrowDown', 'Captain Mooli'],
    ['ArrowRight', 'Night Boats'],
  ]);
  expect(await isNow()).toBe(true);
  await viewer.walk([['ArrowRight', 'Night Boats']]);
  expect(await isNow()).toBe(false);
  // Channels without listings come last, and nothing comes after the last one.
  await viewer.walk([
    ['ArrowDown', 'Live'],
    ['ArrowDown', 'Live'],
  ]);
  expect(await spoken()).toContain('Hamesha');
  await viewer.walk([
    ['ArrowLeft', 'Live'],
    ['ArrowUp', 'Kite Season'],
    ['ArrowUp', 'World This Morning'],
    ['ArrowUp', 'Live'],
  ]);
  expect(await isNow()).toBe(true);
  await viewer.press('ArrowUp', 'ArrowDown');
  await viewer.litIs('Live');
});

it('reminds of a later programme over any screen, and leads to its channel', async () => {
  await viewer.walk([
    ['ArrowDown', 'World This Morning'],
    ['ArrowRight', 'Market Watch'],
    ['Enter', '🔔 Market Watch'],
    ['Enter', 'Market Watch'],
    ['Enter', '🔔 Market Watch'],
  ]);
  expect(await spoken()).toContain('🔔 Reminder set. Enter to take it off');
  const firstHour = () => viewer.page.locator('.guide-times > span').first().textContent();
  const before = await firstHour();
  await viewer.page.evaluate(() => {
    const [reminder] = JSON.parse(localStorage.getItem('tlv.guide.reminders') ?? '');
    const gone = { ...reminder, url: 'gone', channel: 'Old Reel', number: 0, start: Date.now() + 30_000 };
    localStorage.setItem('tlv.guide.reminders', JSON.stringify([gone, reminder]));
  });
  await viewer.shows('.reminder', 'Starting in a minute on Old Reel');
  await viewer.litIs('Watch');
  // An hour passes, and the guide is drawn anew under the box.
  await viewer.page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 3_600_000;
  });
  await until(async () => (await firstHour()) !== before, 'the next hour');
  await read();
  await viewer.press('Enter');
  await viewer.shows('.toast', "Old Reel isn't in your channel list now.");
  await viewer.litIs('🔔 Market Watch');
  await viewer.shows('.reminder', /Channel \d+: Subh News/);
  await read();
  await viewer.press('Enter');
  await viewer.isGone('.guide');
  await until(
    async () => (await viewer.page.locator('.full').textContent())?.includes('Subh News'),
    'Subh News',
  );
  expect(await viewer.page.evaluate(() => localStorage.getItem('tlv.guide.reminders'))).toBe('[]');
});

it('stays open over the night, and shows the new day as soon as it can be had', async () => {
  const { page, standIn } = viewer;
  await viewer.press('Escape');
  await page.locator('.chip', { hasText: 'Guide' }).click();
  await viewer.litIs('Live');
  await viewer.walk([['ArrowDown', 'Market Watch']]);
  standIn.trouble('tv/epg.json', 'cut');
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 86_400_000;
  });
  await viewer.litIs('The Round Table');
  written += 86_400_000;
  standIn.trouble('tv/epg.json', undefined);
  await viewer.litIs('Market Watch');
});

it('opened before there are any channels, shows them as soon as they come', async () => {
  const { page, standIn } = viewer;
  standIn.trouble('tv/', 'cut');
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  await viewer.shows('.home');
  await page.locator('.chip', { hasText: 'Guide' }).click();
  await viewer.shows('.guide', 'No channels yet.');
  standIn.trouble('tv/epg.json', 'stall');
  standIn.trouble('tv/', undefined);
  await viewer.shows('.guide-row', 'Subh News');
  // Pressed before the programmes are there, they lead nowhere.
  await viewer.press('ArrowDown', 'ArrowRight', 'ArrowRight');
  expect([await spoken(), await isNow()]).toEqual(['Loading the guide…', true]);
});
