// The radio in the running program: its page in the section's frame, worked with the remote alone.
import type { Frame } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { stations as streams } from '../standin/radio/service.ts';
import type { Service } from '../standin/server.ts';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Markup as a station name. Put into the page as HTML, the image would fail to load and its
 * handler would set `stolen` on the window around the frame, where the first test looks for it.
 */
const EVIL = '<img src=x onerror="parent.stolen=1">FM';

/**
 * `way` becomes the first part of the stream's path, and the name is encoded so that one with
 * spaces and quotes still makes a single path segment: 'Gone Radio' with 'gone' gives
 * /gone/pop/Gone%20Radio. The favicon is a script address that would leave the same mark as EVIL
 * if it were ever run.
 */
const station = (name: string, state: string, way = 'live', country = 'CA') => ({
  stationuuid: name,
  name,
  url_resolved: `http://stations.standin.test/${way}/pop/${encodeURIComponent(name)}`,
  favicon: 'javascript:parent.stolen=1',
  country: 'Canada',
  countrycode: country,
  state,
  codec: 'AAC',
  bitrate: 64,
  hls: 0,
  tags: '',
  geo_lat: null,
  geo_long: null,
});

/**
 * The order and the states carry the tests below. Lakeshore must come first and EVIL second, since
 * keys reach them by position. Three states belong to Ontario, the province itself and two of its
 * cities, and Quebec is there to be left out of its count.
 */
const LIST = [
  station('Lakeshore', 'Ontario'),
  station(EVIL, 'Toronto'),
  station('Gone Radio', 'Ottawa', 'gone'),
  station('Rivage', 'Quebec'),
];

/**
 * Plays every mirror at once, as it looks only at the end of the service's name, and gives
 * undefined for other services. A search heeds nothing but the country: CA gets all four stations
 * whatever else was asked, and a search without it gets an empty list.
 */
const directory: Service = ({ service, path, query }) => {
  if (!service.endsWith('.api.radio')) return undefined;
  if (path === '/json/countries') return { body: [{ iso_3166_1: 'CA', name: 'Canada', stationcount: 4 }] };
  if (path !== '/json/stations/search') return { body: [] };
  return { body: query.get('countrycode') === 'CA' ? LIST : [] };
};

const place: Service = ({ service }) =>
  service === 'place' ? { body: { city: 'Toronto', region: 'Ontario', country_code: 'CA' } } : undefined;

let viewer: Viewer;
let frame: Frame;

// One program serves all tests here, so they run in order and lean on each other: the first opens
// the radio and sets `frame`, and a station played, paused or saved in one is still so in the
// next.
beforeAll(async () => {
  viewer = await startViewer(['Subh News | pk | Urdu | News'], { services: [directory, streams, place] });
});
afterAll(() => viewer.stop());

const text = (selector: string) => frame.locator(selector).first().innerText();
const lit = () => frame.evaluate(() => document.querySelector('.focus')?.textContent ?? '');
const litIs = (wanted: string) =>
  until(async () => (await lit()).includes(wanted), `the highlight on ${wanted}`);
const statusIs = (wanted: string) =>
  until(async () => (await text('.now-status')) === wanted, `the status "${wanted}"`);

/**
 * Looks up the frame anew each time, since closing the section removes it and an old handle would
 * be dead. It returns only when a station has taken the place of the skeletons and the highlight
 * is on Home, the spot from which the first test counts its presses.
 */
async function open(): Promise<void> {
  await viewer.page.locator('.btn.bar', { hasText: 'Radio' }).click();
  frame = await until(
    () => viewer.page.frames().find((frame) => frame.url().includes('/radio/')),
    'the radio',
  );
  await frame.locator('.home-row .station:not(.skeleton)').first().waitFor();
  await litIs('Home');
}

/** From the rail, for its section of that id. */
async function section(id: string): Promise<void> {
  await frame.locator(`[data-nav=${id}]`).click();
}

it('plays the first station after two presses, and shows names as they are written', async () => {
  await open();
  await viewer.press('ArrowRight', 'Enter');
  await until(async () => (await text('.now-state')) === 'LIVE NOW', 'the sound');
  expect(await text('.now-name')).toBe('Lakeshore');
  await viewer.press('ArrowRight');
  await litIs(EVIL);
  expect(await viewer.page.evaluate('globalThis.stolen')).toBeUndefined();
  // The same press on what plays already opens the large player; Back closes only that.
  await viewer.press('ArrowLeft', 'Enter');
  await frame.locator('.full').waitFor();
  await viewer.press('Escape');
  await litIs('Full screen');
});

it('leaves the window its own key', async () => {
  for (const wanted of ['fullscreen', 'maximized']) {
    await viewer.press('F11');
    const state = () => viewer.page.evaluate(() => document.documentElement.dataset.window);
    await until(async () => (await state()) === wanted, `the state "${wanted}"`);
  }
});

it('leads to a town and back, to the card that was left', async () => {
  await section('places');
  await frame.locator('.card', { hasText: 'Canada' }).waitFor();
  await viewer.press('ArrowRight');
  await until(async () => !(await lit()).includes('Places'), 'the way out of the rail');
  await frame.locator('.card', { hasText: 'Canada' }).click();
  await litIs('All of Canada');
  await frame.locator('.card', { hasText: 'Ontario' }).click();
  await litIs('All of Ontario');
  // Lakeshore names only the province and so falls under Elsewhere; with one station each in
  // Toronto and Ottawa that makes 1 + 1 + 1 = 3. Rivage in Quebec is not counted.
  expect(await frame.locator('.card-words').allInnerTexts()).toEqual([
    'All of Ontario\n3 stations',
    'Toronto\n1 station',
    'Ottawa\n1 station',
    'Elsewhere in Ontario\n1 station',
  ]);
  await frame.locator('.card', { hasText: 'Ottawa' }).click();
  // Also while the directory is down, which is no lost connection.
  const mirrors = ['all.api', 'north.api', 'south.api'];
  for (const mirror of mirrors) viewer.standIn.trouble(mirror, 'cut');
  await frame.locator('.station', { hasText: 'Gone Radio' }).click();
  await statusIs('This station is not on air right now. Try another one.');
  for (const mirror of mirrors) viewer.standIn.trouble(mirror, undefined);
  expect([await text('.head h1'), await text('.crumbs'), await text('.count')]).toEqual([
    'Ottawa',
    'Places › Canada › Ontario',
    '1 station',
  ]);
  await viewer.press('Escape');
  await litIs('Ottawa');
  await viewer.press('Escape');
  await litIs('Ontario');
});

it('asks the next mirror when one is silent or down, and leaves a page alone that was opened meanwhile', async () => {
  viewer.standIn.trouble('all.api', 'stall');
  viewer.standIn.trouble('north.api', 'cut');
  await section('genres');
  await frame.locator('.genre', { hasText: 'Rock' }).click();
  await frame.locator('.skeleton').first().waitFor();
  await section('fav');
  // A request for this tag at the south mirror means that the silent first one and the cut second
  // one were both given up.
  const isAnswered = () =>
    viewer.standIn.requests.some(
      ({ service, query }) => /^south/.test(service) && query.get('tag') === 'rock',
    );
  await until(isAnswered, 'the third mirror');
  for (const mirror of ['all.api', 'north.api']) viewer.standIn.trouble(mirror, undefined);
  // The answer is on its way to a page that has gone.
  await viewer.page.waitForTimeout(500);
  expect(await text('.content')).toBe('No favourites yet. While a station plays, press the heart.');
  await section('genres');
  await frame.locator('.genre', { hasText: 'Rock' }).click();
  await until(async () => (await text('.content')) === 'No stations found here right now.', 'the answer');
});

it('fetches for its page from the station directory alone', async () => {
  const before = viewer.standIn.requests.length;
  // Listens before it posts, so the answer cannot be missed, and takes only the message with its
  // own id, as the page may get others at the same time.
  const ask = (address: string) =>
    frame.evaluate(
      (address) =>
        new Promise((answered) => {
          addEventListener('message', ({ data }) => data.feedId === 'test' && answered(data));
          parent.postMessage({ radio: true, feed: address, id: 'test' }, '*');
        }),
      address,
    );
  const refused = { radio: true, feedId: 'test', ok: false, text: '' };
  // In turn a host that is no mirror, a mirror without https, a foreign host that only begins like
  // a mirror, and a text that is no address.
  for (const address of [
    'https://radio.standin.test/json/countries',
    'http://all.api.radio.standin.test/json/countries',
    'https://all.api.radio.standin.test.example/json/countries',
    'no address',
  ]) {
    expect(await ask(address), address).toEqual(refused);
  }
  expect(viewer.standIn.requests.slice(before).filter(({ path }) => path === '/json/countries')).toEqual([]);
  // Nor does an allowed server lead to another one.
  viewer.standIn.trouble('all.api.radio/json/away', {
    status: 302,
    headers: { location: 'https://tv.standin.test/AllChannels.m3u' },
  });
  expect(await ask('https://all.api.radio.standin.test/json/away')).toEqual(refused);
});

it('goes silent with its section, and keeps favourites and the last station', async () => {
  await section('home');
  await frame.locator('.station', { hasText: 'Lakeshore' }).first().click();
  await until(async () => (await text('.now-state')) === 'LIVE NOW', 'the sound');
  await frame.locator('.now .fav').click();
  await litIs('Saved');
  // From the end of the rail the list comes first, not what plays.
  await section('recent');
  await viewer.press('ArrowRight');
  await litIs('Lakeshore');
  // The back button, and the phone's Back, reach the page first: it goes to Home, then the section closes.
  await viewer.page.locator('.section [title^=Back]').click();
  await until(async () => (await text('.head h1')) === 'Listen now', 'Home');
  await viewer.page.locator('.section [title^=Back]').click();
  await viewer.isGone('.section');
  await viewer.litIs('Radio');
  expect(viewer.page.frames().some((frame) => frame.url().includes('/radio/'))).toBe(false);
  await open();
  // This is a new frame, so the name and the heart come from what was kept; it starts paused
  // although the station was playing before the section closed.
  expect([await text('.now-name'), await text('.now-state'), await text('.now .fav')]).toEqual([
    'Lakeshore',
    'PAUSED',
    'Saved',
  ]);
});

it('shows the first row with its heading in the smallest window', async () => {
  await viewer.page.setViewportSize({ width: 960, height: 540 });
  await section('home');
  await viewer.press('ArrowRight');
  await litIs('Lakeshore');
  // The list glides to where the highlight is.
  await viewer.page.waitForTimeout(500);
  const isInView = await frame.evaluate(() => {
    const heading = document.querySelector('.home-row:has(.focus) > h2');
    const list = document.querySelector('.content');
    return heading && list && heading.getBoundingClientRect().top >= list.getBoundingClientRect().top;
  });
  expect(isInView).toBe(true);
});

it('first brings back a highlight that was scrolled away from, and then presses it', async () => {
  const top = () => frame.evaluate(() => document.querySelector('.focus')!.getBoundingClientRect().top);
  // scrollend on an element does not bubble, hence the capturing listener, and it is set before
  // the scroll so the event cannot slip by. The 2000 pixels stop at the end of the list.
  await frame.evaluate(async () => {
    const scrolled = new Promise((done) =>
      addEventListener('scrollend', done, { capture: true, once: true }),
    );
    document.querySelector('.content')?.scrollBy(0, 2000);
    await scrolled;
  });
  expect(await top()).toBeLessThan(-100);
  await viewer.press('Enter');
  // The first press only scrolls back: the highlight is on the screen again and the station still
  // paused, as it was when the radio was opened anew.
  expect([(await top()) > 0, await text('.now-state')]).toEqual([true, 'PAUSED']);
  await viewer.press('Enter');
  await until(async () => (await text('.now-state')) === 'LIVE NOW', 'the sound');
});

it('leads from the rail through all rows and back in a window that is higher than wide', async () => {
  await viewer.page.setViewportSize({ width: 960, height: 1080 });
  await section('home');
  const rows: string[] = [];
  // The fourth step up starts on Home already and has to stay there, which is why Home stands
  // twice in the wanted list.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp', 'ArrowUp', 'ArrowUp', 'ArrowUp']) {
    await viewer.press(key);
    // The list glides to where the highlight is.
    await viewer.page.waitForTimeout(500);
    rows.push(await text('.home-row:has(.focus) > h2, .rail-button.focus'));
  }
  const [near, recent, favourites, home] = ['Near you', 'Recently', 'Your favourites', 'Home'];
  const wanted = [near, recent, favourites, recent, near, home, home];
  expect(rows).toEqual(wanted.map((name) => expect.stringContaining(name!)));
});
