// The library, worked with the remote in the running program: finding, playing, and carrying on another day.
import { rmSync } from 'node:fs';
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import type { Service } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { videoId } from '../standin/tv/programmes.ts';
import { newFolder, tellPage } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Works the Library against three lists served from here, with films short enough to end by
 * themselves or long enough to be left. The tests run in order on one data folder: favorites and
 * recently played titles carry over, and later counts depend on them. After each test Escape is
 * pressed until the Library is closed, so that the next can open it anew. One test restarts the
 * program to see what was kept.
 */
const SECONDS = 2;
const stream = (name: string, seconds = SECONDS) =>
  `https://streams.standin.test/live/lake/${name}/${seconds}.mp4`;
/** A film of the video service, which plays in a page of the maker's. */
const onService = `https://www.youtube.com/watch?v=${videoId('Star Watchers', SECONDS, 'lake')}`;

/**
 * Builds the two lines of a playlist entry. The language decides which tile the title falls under,
 * and more takes further attributes such as mins or desc.
 */
const entry = (name: string, url: string, more = '', language = 'Urdu') =>
  `#EXTINF:-1 tvg-language="${language}" ${more},${name}\n${url}`;
/**
 * The Urdu tile gets one series of four episodes and two films, hence 3 titles, Movies (2) and
 * Series (1) below. Hindi gets one film and a series of 200. Episode numbers start at 1 but stream
 * names at 0, so Episode 2 plays door1.
 */
const LISTS: Readonly<Record<string, readonly string[]>> = {
  // The second one goes on until the viewer leaves it.
  '/Dramas.m3u': [SECONDS, 600, SECONDS, SECONDS].map((seconds, place) =>
    entry(`Neela Darwaza Episode ${place + 1}`, stream(`door${place}`, seconds)),
  ),
  '/Free.m3u': [
    entry('Star Watchers', onService, 'mins="90"'),
    entry('Kite Season', stream('kite'), 'added="2020-01-01" desc="<b>Kites</b>" trailer="aB3_-678901"'),
    entry('Lantern Road', 'https://www.bilibili.tv/video/42', '', 'Hindi'),
  ],
  '/More.m3u': Array.from({ length: 200 }, (_, place) =>
    entry(`Lambi Raah Episode ${place + 1}`, stream(`road${place}`, 600), '', 'Hindi'),
  ),
};

/** The lists, the pages that play the video service's films, and nothing else of the maker's. */
const maker: Service = ({ service, path }) => {
  // Undefined leaves the request to the services that follow this one in start(), as for the pages
  // that play films. Other paths of tv get a list or 404.
  if (service !== 'tv' || /^\/channel\/(film|channel|video)\b/.test(path)) return undefined;
  const entries = LISTS[path];
  return entries ? { body: `#EXTM3U\n${entries.join('\n')}` } : { status: 404 };
};

const userData = newFolder();
let viewer: Viewer;

/**
 * Runs again in the middle of a test. It assigns the shared viewer, so that what follows works on
 * the new one, and reuses userData, so that localStorage survives.
 */
async function start(): Promise<void> {
  viewer = await startViewer(['Subh News | pk | Urdu | News'], { userData, services: [maker, ...SERVICES] });
}
const stored = (name: string) =>
  viewer.page.evaluate((key) => JSON.parse(localStorage.getItem(key) ?? 'null'), `tlv.${name}`);
const openLibrary = () => viewer.page.getByText('Library', { exact: true }).click();
const openShelf = async () => {
  await openLibrary();
  await viewer.page.locator('.text-tile', { hasText: 'Urdu' }).click();
  // This label needs the loaded lists for its count, so callers can press keys straight away.
  await viewer.litIs('Movies (2)');
};

beforeAll(start);
afterEach(async () => {
  while (await viewer.page.locator('.library').isVisible()) await viewer.press('Escape');
});
afterAll(async () => {
  await viewer?.stop();
  // The program is stopped before its folder goes; the retries cover files that are released late.
  rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
});

it('lets nothing but Back act while there is nothing to choose', async () => {
  const { standIn } = viewer;
  for (const path of Object.keys(LISTS)) standIn.trouble(`tv${path}`, 'stall');
  await openLibrary();
  await viewer.litIs('Urdu');
  // Enter opens Urdu while its lists hang, and the next two keys must do nothing. Two Escapes then
  // lead back to Library; a screen opened by mistake would need a third.
  await viewer.press('Enter', 'ArrowDown', 'Enter');
  await viewer.shows('.library', 'Loading the Library…');
  await viewer.walk([
    ['Escape', 'Urdu'],
    ['Escape', 'Library'],
  ]);
  for (const path of Object.keys(LISTS)) standIn.trouble(`tv${path}`, undefined);
});

it('says when nothing can be loaded, and tries again at the next opening', async () => {
  const { standIn } = viewer;
  // The answer arrives, but it is a web page and not a playlist, so it has to count as a failure.
  for (const path of Object.keys(LISTS)) standIn.trouble(`tv${path}`, { body: '<!doctype html><p>Sign in' });
  await openLibrary();
  await viewer.shows('.library', "The Library couldn't load. Check the internet and try again.");
  await viewer.walk([['Enter', 'Library']]);
  // The tiles come before the lists, and what is pressed meanwhile opens with them.
  for (const path of Object.keys(LISTS)) standIn.trouble(`tv${path}`, { bytesPerSecond: 1 });
  await openLibrary();
  await viewer.walk([
    ['ArrowRight', 'Hindi'],
    ['ArrowLeft', 'Urdu'],
  ]);
  // Pressed while the lists trickle in. Movies (2) must then appear with no further key once they
  // load.
  await viewer.press('Enter');
  for (const path of Object.keys(LISTS)) standIn.trouble(`tv${path}`, undefined);
  await viewer.litIs('Movies (2)');
  await viewer.walk([['Escape', 'Urdu3 titles']]);
});

it('finds titles, and comes back to where the viewer was', async () => {
  await openShelf();
  await viewer.press('ArrowDown', 'ArrowDown');
  await viewer.litIs('Kite Season');
  await viewer.page.locator('.poster:focus').click({ button: 'right' });
  await viewer.litIs('★ Kite Season');
  await viewer.press('Enter');
  // The tags have to show as plain text, not turn into bold print.
  await viewer.shows('.dialog', '<b>Kites</b>');
  await viewer.walk([
    ['Escape', '★ Kite Season'],
    ['ArrowRight', 'Star Watchers'],
  ]);
  await viewer.page.locator('.library [title=Search]').click();
  await viewer.page.keyboard.type('KITE');
  await viewer.shows('.chip', 'Movies (1)');
  await viewer.isGone('.poster:nth-child(2)');
  await viewer.walk([
    ['ArrowDown', 'Movies (1)'],
    ['Escape', '🔍'],
    ['ArrowLeft', '←'],
    ['ArrowRight', '🔍'],
    ['Escape', 'Urdu3 titles'],
    ['ArrowLeft', '★ Favorites1 title'],
    ['Enter', '★ Kite Season'],
  ]);
});

it("plays a film in its service's page, which says when it is over or can't play", async () => {
  await openShelf();
  const film = viewer.page.locator('.poster', { hasText: 'Star Watchers' });
  await film.click();
  await viewer.shows('.video', 'Star Watchers');
  await viewer.isGone('.video');
  await viewer.litIs('Star Watchers');
  // A film that played to its end isn't kept for carrying on, whereas the one that fails below
  // stays in the list.
  expect(await stored('vod.recent')).toEqual([]);

  viewer.standIn.trouble('tv/channel/video', { status: 404 });
  await film.click();
  await viewer.shows('.toast', "This video can't play right now. Please pick another one.");
  await viewer.litIs('Star Watchers');
  expect(await stored('vod.recent')).toEqual(['m|URDU|starwatchers']);
});

it('plays a series on to its end, and carries on from there another day', async () => {
  await openShelf();
  await viewer.walk([
    ['ArrowRight', 'Series (1)'],
    ['Enter', 'Series (1)'],
    ['ArrowRight', '☰ List'],
    ['ArrowLeft', 'Series (1)'],
  ]);
  await viewer.page.locator('.folder').click();
  await viewer.litIs('▶ Play all');
  await viewer.walk([
    ['ArrowDown', 'Episode 1'],
    ['ArrowDown', 'Episode 2'],
    ['ArrowDown', 'Episode 3'],
  ]);
  // Episodes 3 and 4 run out after two seconds each. The highlight was on 3, so finding it on 4
  // shows that the series went on by itself.
  await viewer.press('Enter');
  await viewer.isGone('.video');
  await viewer.litIs('Episode 4');
  await viewer.walk([
    ['ArrowUp', 'Episode 3'],
    ['ArrowUp', 'Episode 2'],
  ]);
  await viewer.press('Enter');
  await viewer.shows('.video', 'Neela Darwaza Episode 2');
  await viewer.press('Escape');
  await viewer.litIs('Episode 2');
  await viewer.stop();

  await start();
  await openLibrary();
  // The two are Neela Darwaza, left during Episode 2, and Star Watchers, kept since its failed
  // play in the test before.
  await viewer.litIs('▶ Continue watching2 titles');
  await viewer.walk([['Enter', 'Neela Darwaza']]);
  await viewer.press('Enter');
  await viewer.shows('.video', 'Neela Darwaza Episode 2');
  await viewer.press('Escape');
  await viewer.litIs('Episode 2');
  // Back leads where the viewer came from.
  await viewer.walk([
    ['Escape', 'Neela Darwaza'],
    ['Escape', '▶ Continue watching2 titles'],
    ['Escape', 'Library'],
  ]);
});

it('comes back to an episode far down a long series', async () => {
  await viewer.page.evaluate(
    (url) => {
      localStorage.setItem('tlv.vod.recent', '["s|HINDI|lambiraah"]');
      // The place in a series is kept as the address of the episode's stream, so it has to match
      // the list's exactly. The name road179 counts from 0 and therefore means Episode 180.
      localStorage.setItem('tlv.vod.resume.s|HINDI|lambiraah', JSON.stringify(url));
    },
    stream('road179', 600),
  );
  await openLibrary();
  await viewer.litIs('▶ Continue watching1 title');
  await viewer.walk([['Enter', 'Lambi Raah']]);
  await viewer.press('Enter');
  await viewer.shows('.video', 'Lambi Raah Episode 180');
  await viewer.walk([['Escape', 'Episode 180']]);
});

it('comes back from a site to the film that led there', async () => {
  await openLibrary();
  await viewer.page.locator('.text-tile', { hasText: 'Hindi' }).click();
  await viewer.litIs('Movies (1)');
  await viewer.walk([['ArrowDown', 'Lantern Road']]);
  await viewer.press('Enter');
  await viewer.shows('.browser');
  // The site has the keyboard. Back on a phone reaches the program.
  await tellPage(viewer.page, 'remote', { cmd: 'key', arg: 4 });
  await viewer.isGone('.browser');
  await viewer.litIs('Lantern Road');
});
