/*
 * Runs the own-channel module against played servers and storage, from loading station settings to
 * building the page addresses that play them. Each test calls start, which imports the modules
 * afresh, so that settings survive from one start to the next through storage alone. The first
 * test changes one shared table of answers between refreshes; the second puts settings into
 * storage and never refreshes.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CONFIG } from '../../config.ts';
import { storage } from '../frame/store.ts';
import { type Files, start } from './fixture.ts';
import type { Channel } from './playlist.ts';

// start leaves storage as it is, so without this the stations kept by one test would show in the
// next.
beforeEach(() => storage.clear());
afterEach(() => vi.unstubAllGlobals());

const ID = '0123456789a';
const videos = [{ id: 'a', title: 'A', url: `https://youtu.be/${ID}`, secs: 60 }];
const LOGOS = `${CONFIG.channelHost}/channel/logos`;

/** What the owner saved for a station. */
const saved = (station: string, data: string): Files => ({
  [`/v1/projects/${CONFIG.projectId}/databases/(default)/documents/channel/${station}`]: JSON.stringify({
    fields: { data: { stringValue: data } },
  }),
});

it("lists the stations that are on, by the owner's settings or the ready-made ones", async () => {
  // The name must not show, as load takes names from the station table. freshLogo turns this logo
  // into plc-music.png?v=11.
  const ready = { name: 'Old name', logo: `${LOGOS}/quenlo-music.png`, videos };
  const files: Files = {
    // The schedule of one station, which another borrows.
    '/channel/sur-schedule.json': JSON.stringify(ready),
    ...saved('sur', ''),
    ...saved('main', JSON.stringify({ videos })),
    ...saved('news', JSON.stringify({ videos, logo: 'https://a.test/news.png' })),
  };
  const { own } = await start(files);
  const changes = vi.fn();
  own.onChange(changes);
  const rows = () => own.channels().map(({ number, name, logo }) => [number, name, logo]);
  // Nothing is kept yet, so Hits stands alone: it needs no settings.
  expect(rows()).toHaveLength(1);
  await own.refresh();
  // Numbers follow the language order, then the dial, and close the gaps: Hits has 23 of its own
  // but comes fourth. The main station is loaded yet left out.
  const all = [
    [1, 'Music Urdu', `${LOGOS}/plc-musicur.png?v=11`],
    [2, 'News', 'https://a.test/news.png'],
    [3, 'Music Punjabi', `${LOGOS}/plc-music.png?v=11`],
    [4, 'Hits', `${CONFIG.tvHost}/channel/logos/plc-hits.png?v=11`],
  ];
  expect(rows()).toEqual(all);
  // "0" means the main station, which is not listed, and "00" one that got no settings.
  expect(['0', '0000', '000', '00'].map((digits) => own.byDial(digits)?.name)).toEqual([
    undefined,
    'Hits',
    'Music Punjabi',
    undefined,
  ]);

  // Without a connection all stays, also after a new start; what the owner switches off goes.
  for (const path of Object.keys(files)) files[path] = undefined;
  await own.refresh();
  // The failed refresh leaves the settings text the same, so listeners hear of the first one
  // alone.
  expect(changes).toHaveBeenCalledTimes(1);
  const later = (await start(files)).own;
  expect(later.channels().map(({ number, name, logo }) => [number, name, logo])).toEqual(all);
  Object.assign(files, saved('news', JSON.stringify({ videos, active: false })));
  await later.refresh();
  const names = () => later.channels().map(({ name }) => name);
  expect(names()).toEqual(['Music Urdu', 'Music Punjabi', 'Hits']);
  // It doesn't come back for want of an answer.
  const [path = ''] = Object.keys(saved('news', ''));
  // The saved settings must fail to load before the ready-made schedule is tried, or News would
  // return.
  Object.assign(files, { [path]: undefined, '/channel/news-schedule.json': JSON.stringify({ videos }) });
  await later.refresh();
  expect(names()).not.toContain('News');
  // An answer without data counts as nothing saved, so the ready-made schedule is used.
  files[path] = JSON.stringify({ fields: {} });
  await later.refresh();
  expect(names()).toContain('News');
});

it('names the page that plays a channel, and the one for the videos of a schedule', async () => {
  const { own } = await start(
    {},
    { mychannels: { news: { name: 'News & more', tz: 'UTC', videos, loop: ['a'] } } },
  );
  const channel = (name: string, url: string, more: Partial<Channel> = {}): Channel => ({
    name,
    url,
    alternates: [],
    number: 5,
    ...more,
  });
  const page = (...of: Parameters<typeof channel>) => own.pageFor(channel(...of))?.replace(CONFIG.tvHost, '');
  expect(page('Kids & Co', 'mychannel://kids', { logo: 'https://a.test/k.png' })).toBe(
    '/channel/ytc.html?c=kids&app=1&brand=brimo&v=pc2&num=5&card=1&cardname=Kids%20%26%20Co&logo=https%3A%2F%2Fa.test%2Fk.png',
  );
  // Number 0 leaves out num.
  expect(page('Hits', own.BOLLYWOOD_URL, { number: 0 })).toBe(
    '/channel/bollywood.html?app=1&brand=brimo&v=pc2&card=1&cardname=Hits',
  );
  // The name chooses the wrestling page despite its leading space, and the video id is dropped.
  expect(page(' WWE Live', `https://youtu.be/${ID}`)).toBe(
    '/channel/ytc.html?c=wrestling&app=1&brand=brimo&v=pc2&num=5&card=1&cardname=%20WWE%20Live',
  );
  // A logo that is not https is left out.
  expect(page('Awexy', `https://youtu.be/${ID}`, { logo: 'http://a.test/a.png' })).toBe(
    `/channel/yt.html?app=1&v=${ID}&name=Awexy&ver=pc2&card=1&cardname=Awexy`,
  );
  expect([page('Live', 'http://a.test/live'), page('News', 'mychannel://news')]).toEqual([
    undefined,
    undefined,
  ]);

  const noon = Date.parse('2026-06-10T12:00Z');
  // Five seconds into the 60-second video, the page still gets the start of the run, not the
  // present time.
  expect(own.blockPage({ url: 'mychannel://news' }, noon + 5000)).toBe(
    `${CONFIG.tvHost}/channel/block.html?app=1&at=${noon}&until=${noon + 60_000}&ids=${ID}&secs=60&name=News+%26+more&brand=brimo&corner=off&ver=pc2`,
  );
  expect(own.blockPage({ url: 'mychannel://kids' }, noon)).toBeUndefined();
});
