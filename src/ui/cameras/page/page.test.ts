// The scripts for the camera maker's page, in real pages: the made-up site, and small ones with one feature each.
import { build } from 'esbuild';
import { type Browser, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { findBrowser } from '../../../../scripts/browser.js';
import { type StandIn, startStandIn } from '../../../../standin/server.ts';
import { SERVICES } from '../../../../standin/services.ts';
import { until } from '../../../../test/program.ts';

const LIVE = 'https://my.wyze.standin.test';
const SIZE = { width: 1280, height: 720 };

let standIn: StandIn;
let browser: Browser;
let script: string;
let page: Page;

beforeAll(async () => {
  const made = await build({ entryPoints: ['src/ui/cameras/page/page.ts'], bundle: true, write: false });
  // Puts the same two constants in front as the live view does. The braces keep them local to one
  // run, or the second run in a page would fail on declaring them again.
  script = `{const DOMAIN='wyze.standin.test',LIVE_HOST='my.wyze.standin.test';${made.outputFiles[0]?.text}}`;
  standIn = await startStandIn(SERVICES);
  browser = await chromium.launch({
    executablePath: findBrowser() ?? '',
    args: [`--host-resolver-rules=MAP *.standin.test 127.0.0.1:${standIn.port}`],
  });
  // WHOLE repeats the size of this viewport, so the two have to change together.
  const context = await browser.newContext({ ignoreHTTPSErrors: true, viewport: SIZE });
  page = await context.newPage();
});
// All use one page, which takes longer to make than most of them: what one left there is too old for the next.
beforeEach(async () => {
  // Routes outlive a test and would go on answering for its addresses. The hour that follows
  // outlasts the ten minutes for which page loads are counted and the five for passwords.
  await page.unrouteAll();
  await later(3_600_000);
});
afterAll(async () => {
  await browser?.close();
  await standIn?.close();
});

const run = <Value = string>(call: string) => page.evaluate<Value>(`${script};__lc.${call}`);
interface Look {
  s: string;
  name: string;
  index: number;
  count: number;
  names: string[];
  ok: boolean;
}
const look = async (want: number): Promise<Look> => JSON.parse(await run(`one(${want})`));

/** What a look finds in the end, when the window looks again and again. */
const settled = (want: number, isIt: (found: Look) => boolean) =>
  until(async () => {
    const found = await look(want);
    // A little more than the 1200 ms that the picker gets to open; before that, a look only
    // answers "busy" again.
    if (found.s === 'busy') await later(1300);
    return isIt(found) && found;
  }, `camera ${want}`);

/** Moves the page's clock on, but not its timers. */
let ahead = 0;
/**
 * The steps add up, so the page's time never falls back to the real one: after 6100 and 60100 it
 * is 66.2 seconds ahead.
 */
async function later(ms: number): Promise<void> {
  ahead += ms;
  await page.clock.setSystemTime(Date.now() + ahead);
}

/** Shows a page of the test's own; answers how often it was loaded. */
async function show(html: string, address = `${LIVE}/live`): Promise<() => number> {
  let loads = 0;
  // Loads that the page starts by itself come through here as well, which is how the reloads are
  // counted.
  await page.route(address, (route) => {
    loads += 1;
    return route.fulfill({
      contentType: 'text/html',
      body: `<!doctype html><body style="margin: 0">${html}`,
    });
  });
  await page.goto(address);
  return () => loads;
}

/**
 * Large enough to count as a camera, but without a source, so it never has a frame and counts as
 * not playing.
 */
const VIDEO = '<video style="width: 400px; height: 225px; display: block"></video>';
const camera = (name: string, more = '') => `<div style="width: 400px">${VIDEO}<b>${name}</b>${more}</div>`;

/** The whole page, as a box has to cover it. */
const WHOLE = { x: 0, y: 0, width: 1280, height: 720 };
const shownBox = () => page.locator('.__lcShow').boundingBox();

it('signs in, shows one camera over the whole page, and the next when it is asked for', async () => {
  await page.goto(LIVE);
  expect(await run('autoLogin()')).toBe('auto login');
  await page.waitForURL(/login/);
  const login = `login('amna@home.example', 'secret')`;
  expect([await run(login), await run(login)]).toEqual(['typed', 'wait']);
  await page.waitForSelector('[type=password]:visible');
  // Straight after typing, the answer is "wait". This much later the script types again, now into
  // the password field.
  await later(6100);
  expect(await run(login)).toBe('typed');
  await page.waitForURL(/live/);
  const names = ['Front door', 'Garden', 'Kitchen', 'Lake house'];
  const garden = await settled(1, ({ ok }) => ok);
  expect(garden).toEqual({ s: 'one', name: 'Garden', index: 1, count: 4, names, ok: true });
  expect(await shownBox()).toEqual(WHOLE);
  expect(await page.locator('video').boundingBox()).toEqual(WHOLE);
  // Counted from the end.
  expect(await settled(-2, ({ s }) => s === 'one')).toMatchObject({ name: 'Kitchen', index: 2 });
  // The other videos are gone, not just covered, which is what tells "one" from "solo".
  expect(await page.locator('video').count()).toBe(1);
});

it('takes for a camera what is hardly larger than its video, and for its name what is no sign, time or message', async () => {
  const video = '<video id="video" style="width: 400px; height: 225px"></video>';
  // A box may be up to 1.25 * 400 + 4 = 504 wide around this video. So 460 is taken for the box,
  // while at 520 the video stands alone and has no text to be named by.
  for (const [width, box] of [
    [460, 'around'],
    [520, 'video'],
  ] as const) {
    const words = ['LIVE', 'HD', '2026-03-01 10:00', 'Front  door', 'Offline'].map(
      (word) => `<i>${word}</i>`,
    );
    await show(`<div style="width: 1200px; height: 700px">
      <div id="around" style="width: ${width}px; height: 300px">${video}${words.join('')}</div></div>`);
    expect((await look(0)).name).toBe(width === 460 ? 'Front door' : '');
    expect(await page.locator('.__lcTile').getAttribute('id')).toBe(box);
    await page.unrouteAll();
  }
});

it('covers the page with one of several cameras where there is no picker, or one that does nothing', async () => {
  // The transform and the containment would tie a fixed box to this row and clip it there, yet the
  // camera has to cover the whole page.
  const row = `<div style="display: flex; transform: translate(50px, 90px); contain: paint">
    ${camera('Door')}${camera('Yard')}</div>`;
  const opener =
    '<button style="margin: 9px 400px" onclick="presses = (window.presses ?? 0) + 1">2 cameras</button>';
  // The button opens nothing, so it is pressed six times, as often as the script tries, before the
  // camera is laid over the rest. Without a button nothing is ever counted.
  for (const [html, presses] of [
    [row, undefined],
    [opener + row, 6],
  ] as const) {
    await show(html);
    const yard = await until(async () => {
      const found = await look(1);
      await later(1300);
      return found.s !== 'busy' && found;
    }, 'the end of its tries');
    expect(yard).toMatchObject({ s: 'solo', name: 'Yard', index: 1, count: 2 });
    expect(await page.evaluate('window.presses')).toBe(presses);
    expect(await shownBox()).toEqual(WHOLE);
    expect(await page.getByText('Yard').isVisible()).toBe(true);
    expect(await page.getByText('Door').isVisible()).toBe(false);
    await page.unrouteAll();
  }
  await show('<p>No cameras</p>');
  expect((await look(0)).s).toBe('none');
});

it("presses a waiting camera's own button, loads the page anew, twice at most, and then says so", async () => {
  const loads = await show(camera('Garage', '<button onclick="retried = true">Retry</button>'));
  const wait = async (ms: number, loadsAnew = false) => {
    // Has to listen before the look, since it is the look that loads the page anew. That look may
    // fail with its page gone, hence the catch below.
    const loaded = loadsAnew && page.waitForEvent('load');
    await later(ms);
    await look(0).catch(() => {});
    await loaded;
  };
  // The first look only notes since when the picture is missing.
  await look(0);
  await wait(39_000);
  expect(await page.evaluate('window.retried')).toBeUndefined();
  // Now 41 seconds have passed, over the limit of 40. Pressing the button sets the waiting back to
  // 20 seconds, so the next 71 make 91, over the 90 after which the page is loaded anew.
  await wait(2000);
  expect(await page.evaluate('window.retried')).toBe(true);
  await wait(71_000, true);
  // A loaded page has forgotten its waiting and its pressed button, so each round starts from
  // nothing. Only the count of reloads lasts: the first round brings the second reload, and the
  // other finds both used up and writes the note.
  for (const isLoaded of [true, false]) {
    await look(0);
    await wait(41_000);
    await wait(71_000, isLoaded);
  }
  await page.getByText('Garage is not sending picture to Wyze.').waitFor();
  expect(loads()).toBe(3);
});

describe('the sign-in', () => {
  const form = (more = '') =>
    `<form onsubmit="sent = true; return false"><input name="mail"><input type="password"><button>Log in</button>${more}</form>`;
  const typed = () =>
    page.evaluate(() => [...document.querySelectorAll('input')].map(({ value }) => value).join());

  it('gives up after two passwords in five minutes', async () => {
    await show(form(), 'https://auth.wyze.standin.test/');
    const said: string[] = [];
    for (let time = 0; time < 4; time += 1) {
      said.push(await run("login('a@b', 'wrong')"));
      // The third call comes at 12.2 seconds and is refused. The last comes at 312.2, when both
      // passwords, typed at 0 and 6.1, are more than five minutes old.
      await later(time === 2 ? 300_000 : 6100);
    }
    expect(said).toEqual(['typed', 'typed', 'gave up', 'typed']);
    expect(await typed()).toBe('a@b,wrong');
    await until(() => page.evaluate('window.sent'), 'the form');
  });

  // The first address is on the right site but asks for no password. The others only resemble the
  // domain: one merely begins with it, the other ends in it without a dot before.
  it.each([
    ['https://my.wyze.standin.test/settings', '<input name="mail"><button>Next</button>'],
    ['https://wyze.standin.test.evil.example/login', form()],
    ['https://notwyze.standin.test/login', form()],
  ])('types nothing on %s', async (address, html) => {
    await show(html, address);
    expect(await run("login('a@b', 'secret')")).toBe('no form');
    // One empty field gives an empty text, two give a lone comma.
    expect(await typed()).toMatch(/^,?$/);
  });

  it("presses the landing page's link once a minute, and puts back what the page kept for a window", async () => {
    // The link leads to a place within the page, so it is still there for the later calls.
    await show('<a href="#in">Log In</a>', `${LIVE}/`);
    expect([await run('autoLogin()'), await run('autoLogin()')]).toEqual(['auto login', '']);
    await later(60_100);
    expect(await run('autoLogin()')).toBe('auto login');

    await run('keepSession()');
    await page.evaluate("sessionStorage.setItem('token', '1'); sessionStorage.setItem('gone', '1')");
    await page.evaluate("sessionStorage.removeItem('gone')");
    // Another window shares the site's lasting storage but starts with an empty session of its
    // own, so the token can only have come from what was kept.
    const next = await page.context().newPage();
    await next.route(`${LIVE}/`, (route) => route.fulfill({ contentType: 'text/html', body: '' }));
    await next.goto(`${LIVE}/`);
    await next.evaluate(`${script};__lc.keepSession()`);
    expect(await next.evaluate('JSON.stringify(sessionStorage)')).toBe('{"token":"1"}');
    await next.evaluate("sessionStorage.setItem('token', '2')");
    // The session survives a reload, so this window still has its own token, and the newer one
    // from the other window must not replace it.
    await page.reload();
    await run('keepSession()');
    expect(await page.evaluate('sessionStorage.token')).toBe('1');
  });
});
