// The home screen, worked with the remote in the running program.
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Drives one running program through its home screen, pressing keys and clicking, then reads what
 * is lit, listed and sounding from the page. The tests share this viewer and run in order, each
 * starting from the highlight, playing channel, favourites and storage that the one before left
 * behind. The favourite added midway, for example, decides what the reloaded page opens on later.
 * A test run alone or moved would therefore start from the wrong place, and the one that ends the
 * program has to be last.
 */
let viewer: Viewer;
beforeAll(async () => {
  // Four channels are given, but the list counts five: Hits comes in addition and stands first.
  // The counts and the wrap-around below rely on this.
  viewer = await startViewer([
    'Subh News | pk | Urdu | News',
    'Patang Kids | pk | Urdu | Kids',
    'झरोखा | in | Hindi | Kids',
    'Northlight | ca | English | News',
  ]);
});
// If the start fails, viewer is still undefined when this runs, so the call is optional.
afterAll(() => viewer?.stop());

/** The list's channels from top to bottom. */
const names = () =>
  viewer.page.evaluate(() => {
    const rows = [...document.querySelectorAll<HTMLElement>('.list-mode .channel')];
    // Sorted by position on the screen, so the result doesn't depend on the order of the rows in
    // the document.
    rows.sort((a, b) => a.offsetTop - b.offsetTop);
    return rows.map((row) => row.querySelector('.channel-name')?.textContent);
  });
/** Exactly one picture plays with sound, and it is there. */
const soundsAlone = (place: string) =>
  until(
    () =>
      viewer.page.evaluate((place) => {
        // A video counts only if it is unpaused, unmuted and has data beyond the current frame
        // (readyState 3 or 4), so one that is still loading doesn't pass. The place is handed over
        // as an argument because this function runs in the page and can't see the test's
        // variables.
        const heard = [...document.querySelectorAll('video')].filter(
          (video) => !video.paused && !video.muted && video.readyState > 2,
        );
        return heard.length === 1 && heard[0]!.closest(place) !== null;
      }, place),
    `one sound, in ${place}`,
  );
/**
 * The row that is on is the channel that plays, which need not be the highlighted one. Playwright
 * refuses a locator that matches two elements here, so two rows being on would fail too.
 */
const playing = () => viewer.page.locator('.channel.on .channel-name').textContent();

it('is worked with the arrows, OK and Back alone', async () => {
  await viewer.litIs('Hits');
  await viewer.walk([
    ['ArrowDown', 'Subh News'],
    ['ArrowDown', 'Patang Kids'],
    ['Enter', 'Patang Kids'],
    ['ArrowDown', 'झरोखा'],
    // The rows end here, and the highlight stays.
    ['ArrowDown', 'Northlight'],
    ['ArrowDown', 'Northlight'],
    ['ArrowLeft', 'picture'],
    ['ArrowRight', 'Patang Kids'],
    ['ArrowUp', 'Subh News'],
    ['ArrowUp', 'Hits'],
    ['ArrowUp', 'All'],
    ['ArrowLeft', 'All'],
    ['ArrowRight', '★ Favorites'],
    ['ArrowUp', 'Modes'],
    ['ArrowRight', 'Library'],
    ['ArrowDown', 'All'],
    ['ArrowDown', 'Patang Kids'],
    ['Escape', 'Modes'],
    ['Escape', 'No'],
    ['Escape', 'Modes'],
  ]);
  // Patang Kids was started with Enter near the beginning; all the moving about since then, even
  // into Modes and the question, has not changed it.
  expect(await playing()).toBe('Patang Kids');
});

it('changes channel with the channel keys, round the ends of the list', async () => {
  await viewer.walk([
    ['ArrowDown', 'All'],
    ['ArrowDown', 'Patang Kids'],
  ]);
  const seen: (string | null)[] = [];
  for (const key of ['PageDown', 'PageDown', 'PageDown', 'PageUp']) {
    // From Patang Kids, three steps down give झरोखा, Northlight and, past the end, Hits; one step
    // up from Hits goes round to Northlight again.
    await viewer.press(key);
    seen.push(await playing());
  }
  expect(seen).toEqual(['झरोखा', 'Northlight', 'Hits', 'Northlight']);
  // The channel keys change what plays and leave the highlight where it was.
  expect(await viewer.lit()).toBe('Patang Kids');
});

it('leaves what the viewer looks at in its place when a channel comes or goes by itself', async () => {
  const { page, standIn } = viewer;
  // Makes the extra channel come or go: sets the answer for its schedule, lets the page believe
  // the connection is back so that it asks again, and waits until the count shows the result.
  const station = async (settings: object, count: string) => {
    standIn.trouble('channel/channel/news-schedule.json', { body: settings });
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await viewer.shows('.count', count);
  };
  // Distance of the focused element from the top of the window, so a list that scrolls or shifts
  // under the highlight gives another number.
  const place = () => page.evaluate(() => document.activeElement?.getBoundingClientRect().top);
  // So that a few channels are more than there is room for.
  await page.addStyleTag({ content: '.list-channels { --row-size: 400px !important }' });
  const news = { videos: [{ id: 'a', url: 'http://a', secs: 60 }] };
  await station(news, '6 channels');
  await viewer.walk([
    ['ArrowDown', 'झरोखा'],
    ['ArrowUp', 'Patang Kids'],
  ]);
  const before = await place();
  await station({ active: false }, '5 channels');
  expect([await viewer.lit(), await place()]).toEqual(['Patang Kids', before]);
  // Also when the highlight is in a box over the list.
  await page.locator('.channel', { hasText: 'Patang Kids' }).click({ button: 'right' });
  await station(news, '6 channels');
  await station({ active: false }, '5 channels');
  await viewer.press('Escape');
  expect([await viewer.lit(), await place()]).toEqual(['Patang Kids', before]);
});

describe('what is shown', () => {
  it('follows the chips', async () => {
    await viewer.page.locator('.chip', { hasText: 'Kids' }).click();
    await viewer.shows('.count', '2 channels');
    expect(await names()).toEqual(['Patang Kids', 'झरोखा']);
    await viewer.litIs('Kids');
    // The channel that plays is hidden now: its neighbour is the first of what shows.
    await viewer.walk([['ArrowDown', 'Patang Kids']]);
    await viewer.press('PageDown');
    // Northlight was playing, left so by the channel keys, and the Kids chip hides it. A step down
    // therefore has no place to count from and lands on the first shown row.
    expect(await playing()).toBe('Patang Kids');
    await viewer.page.locator('.chip', { hasText: 'Kids' }).click();
    await viewer.shows('.count', '5 channels');
  });

  it('follows the search while it is typed, until Back ends it', async () => {
    await viewer.page.getByText('Search', { exact: true }).click();
    await viewer.page.keyboard.type('झx');
    await viewer.shows('.list-mode', 'No channel called "झx"');
    // Without the x, only झ is left, which one of the five names contains.
    await viewer.press('Backspace');
    await viewer.shows('.count', '1 channel');
    await viewer.walk([
      ['ArrowDown', 'झरोखा'],
      ['Escape', 'Search'],
    ]);
    await viewer.shows('.count', '5 channels');
  });

  it('has a highlight, whatever favourite is taken off, also the last one', async () => {
    const hold = (name: string) =>
      viewer.page.locator('.channel', { hasText: name }).click({ button: 'right' });
    // After Enter in the box the highlight is back on the same channel, which is now a favourite.
    for (const name of ['Hits', 'Northlight']) {
      await hold(name);
      await viewer.walk([['Enter', name]]);
    }
    await viewer.page.locator('.chip', { hasText: 'Favorites' }).click();
    await viewer.shows('.count', '2 channels');
    await hold('Northlight');
    await viewer.walk([['Enter', 'Hits']]);
    await hold('Hits');
    // With no favourite left there is no row to light, so the highlight goes to the picture. The
    // chip is still on, and Enter on it brings back all five channels.
    await viewer.walk([
      ['Enter', 'picture'],
      ['ArrowUp', '★ Favorites'],
    ]);
    await viewer.press('Enter');
    await viewer.shows('.count', '5 channels');
  });

  it('has favourites in front, and keeps the highlight on the channel that became one', async () => {
    await viewer.page.locator('.channel', { hasText: 'Northlight' }).click({ button: 'right' });
    await viewer.walk([
      ['Enter', 'Northlight'],
      ['ArrowUp', 'Hits'],
    ]);
    // Hits keeps the first place although the test before took it off the favourites; Northlight
    // moves up from the end to right behind it.
    expect((await names()).slice(0, 2)).toEqual(['Hits', 'Northlight']);
    // It may have faded by now; its words stay.
    expect(await viewer.page.locator('.toast').textContent()).toBe('Northlight added to Favorites');
    // Enter plays Hits, and one step down gives Northlight, so the channel keys follow the new
    // order as well.
    await viewer.press('Enter', 'PageDown');
    expect(await playing()).toBe('Northlight');
  });
});

it('gives the highlight back to what opened a section', async () => {
  await viewer.page.locator('.chip', { hasText: 'Guide' }).click();
  await viewer.shows('.section');
  expect(await viewer.page.locator('.home').isVisible()).toBe(false);
  await viewer.press('Escape');
  await viewer.litIs('📅 Guide');
  // Guide is a chip too, but opening it doesn't replace the filter that was on.
  expect(await viewer.page.locator('.chip.on').allTextContents()).toEqual(['All']);
  await viewer.page.getByText('Radio', { exact: true }).click();
  await viewer.shows('.section');
  await viewer.walk([['Escape', 'Radio']]);
});

// Each check waits for real playback to begin, and there are many of them, hence the long limit.
it('changes its mode, and plays one picture at a time whatever is opened', { timeout: 120_000 }, async () => {
  await viewer.page.getByText('Modes', { exact: true }).click();
  await viewer.litIs('Home');
  await viewer.page.locator('.row', { hasText: 'CP24' }).click();
  await viewer.litIs('picture');
  expect(await viewer.page.locator('.top-bar').isVisible()).toBe(false);
  await viewer.walk([['Escape', 'Modes']]);
  await viewer.press('Enter');
  // The box opens with the current mode lit.
  await viewer.litIs('CP24');
  await viewer.page.locator('.row', { hasText: 'Home' }).click();
  await viewer.shows('.list-mode');
  await soundsAlone('.list-mode');

  await viewer.page.locator('.channel', { hasText: 'Subh News' }).click();
  await viewer.press('ArrowLeft', 'Enter');
  await soundsAlone('.full');
  await viewer.press('Escape');
  await soundsAlone('.list-mode');
  // The channel that is left asks for nothing more.
  await viewer.page.locator('.channel', { hasText: 'Patang Kids' }).click();
  await soundsAlone('.list-mode');
  const { requests } = viewer.standIn;
  // Counting starts only once the new channel sounds, so what the old one asked for during the
  // change is left out.
  const from = requests.length;
  const asked = (name: string) => requests.slice(from).filter(({ path }) => path.includes(name)).length;
  // Six requests of the new channel give the old one time to show itself if it were still loading;
  // without this wait, a count of 0 would prove little.
  await until(() => asked('Patang') > 5, 'the new channel to go on');
  expect(asked('Subh')).toBe(0);

  await viewer.page.locator('.chip', { hasText: 'Guide' }).click();
  await viewer.shows('.guide');
  await viewer.press('ArrowDown', 'Enter');
  await soundsAlone('.full');
  await viewer.press('Escape', 'Escape');
  await soundsAlone('.list-mode');

  await viewer.page.getByText('Modes', { exact: true }).click();
  await viewer.page.locator('.row', { hasText: '2×2' }).click();
  for (const key of ['ArrowRight', 'ArrowRight', 'Enter']) {
    await viewer.press(key);
    await soundsAlone('.grid-tile');
  }
  // Goes back as many steps as it takes until the top bar shows, since Enter on a tile may have
  // opened something further.
  while (!(await viewer.page.locator('.top-bar').isVisible())) await viewer.press('Escape');
  await viewer.page.getByText('Modes', { exact: true }).click();
  await viewer.page.locator('.row', { hasText: 'Home' }).click();
  await soundsAlone('.list-mode');
});

it('remembers that the previews are muted', async () => {
  // Gives undefined while there is no video, which matches neither true nor false, so a missing
  // picture fails the check.
  const isMuted = () => viewer.page.evaluate(() => document.querySelector('video')?.muted);
  expect(await isMuted()).toBe(false);
  await viewer.page.getByText('Sound', { exact: true }).click();
  expect(await isMuted()).toBe(true);
  await viewer.page.reload();
  await viewer.shows('.list-mode');
  expect(await isMuted()).toBe(true);
  await viewer.shows('.bar-label', 'Muted');
  // With favourites it opens on them.
  expect(await viewer.page.locator('.chip.on').allTextContents()).toEqual(['★ Favorites']);
});

it('loads its channels as soon as there is a connection, or when asked to', async () => {
  viewer.standIn.trouble('tv/AllChannels.m3u', 'cut');
  // Without this entry and with the list cut off, the reloaded page comes up with no channels.
  await viewer.page.evaluate(() => localStorage.removeItem('tlv.cache.checked:all'));
  await viewer.page.reload();
  await viewer.shows('.home', "Can't load the channels. Check the internet connection.");
  await viewer.litIs('picture');
  await viewer.press('Enter');
  await viewer.shows('.toast', 'Loading the channels…');
  viewer.standIn.trouble('tv/AllChannels.m3u', undefined);
  await viewer.page.evaluate(() => dispatchEvent(new Event('online')));
  await viewer.shows('.channel-name', 'Northlight');
  await viewer.walk([['ArrowRight', 'Northlight']]);
});

it('gets the guide ready while nobody presses anything, and the library for whoever has begun a film', async () => {
  // One entry in the recent list stands for a film that was begun; it is written while the page
  // runs, without a reload.
  await viewer.page.evaluate(() => localStorage.setItem('tlv.vod.recent', '["m|URDU|film"]'));
  const isAsked = (file: string) => viewer.standIn.requests.some(({ path }) => path === file);
  await until(() => isAsked('/Dramas.m3u') && isAsked('/epg.json'), 'their files');
});

it('asks before it ends', async () => {
  await viewer.litIs('Northlight');
  await viewer.walk([
    ['Escape', 'Modes'],
    ['Escape', 'No'],
    ['ArrowLeft', 'Yes'],
  ]);
  // The window may be gone before the key is let go.
  await viewer.press('Enter').catch(() => {});
  // Waits for the program itself to end, and expects exit code 0.
  expect(await viewer.ended).toBe(0);
});
