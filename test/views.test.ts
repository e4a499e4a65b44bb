// Foreign pages in the window: they play, keep the program's rules and reach nothing of it; and the headers that
// streams go out with.
import { rmSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { CONFIG } from '../src/config.ts';
import { PAGE_END } from '../src/shell/page.ts';
import { type Answer, type Service, type StandIn, startStandIn } from '../standin/server.ts';
import { systemBrowser } from './links.ts';
import { newFolder, type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

// Playwright passes over foreign pages unless it is told to look at everything.
process.env.PW_CHROMIUM_ATTACH_TO_OTHER = '1';

/** Each page notes the keys that it sees, and holds a frame of another site unless it is one. */
const sites: Service = ({ service, path, query }): Answer | undefined => {
  if (!['maker', 'frame', 'streams', 'far'].includes(service)) return undefined;
  // The worker hands each fetch on to the network. Having a fetch handler is what makes the
  // browser send a page's next navigation through the worker, which the test of ended processes
  // relies on.
  if (path === '/worker.js') {
    const body = 'onfetch = (event) => event.respondWith(fetch(event.request))';
    return { headers: { 'content-type': 'text/javascript' }, body };
  }
  const to = query.get('to');
  if (to) return { status: 302, headers: { location: to } };
  // Only the maker's page holds the frame. If the frame's own page held one too, it would nest
  // itself again and again.
  const frame = service === 'maker' ? '<iframe src="https://frame.standin.test/"></iframe>' : '';
  // `keys` is declared without a keyword, so it is a global that tests can read. The listener
  // captures on the window, so it notes a key before any element of the page could stop it.
  return {
    headers: { 'content-type': 'text/html', 'set-cookie': 'seen=1; Max-Age=9999' },
    body: `<title>${path}</title><body style="margin: 0; background: #224466">
      <script>keys = []; addEventListener('keydown', ({ key }) => keys.push(key), true)</script>
      <input><a id="next" href="/next">next</a> <a id="apart" target="_blank" href="/apart">apart</a> ${frame}`,
  };
};

/** Runs in the window. What happens in the view lands in \`heard\`. */
const SCREEN = `
  import { createWebView } from '../shell/webview.ts';
  globalThis.heard = [];
  for (const name of ['web-key', 'web-signal', 'web-open']) {
    pc.on(name, (event) => heard.push([name, event.id, event.key ?? event.signal ?? event.url].join(' ')));
  }
  globalThis.open = (partition, src) => {
    globalThis.view?.remove();
    heard.length = 0;
    globalThis.view = createWebView({ partition, src });
    view.element.style.cssText = 'position: fixed; left: 100px; top: 100px; width: 800px; height: 500px';
    for (const name of ['navigated', 'title']) view.on(name, (text) => heard.push(name + ' ' + text));
    document.body.append(view.element);
    return view.id;
  };`;

/**
 * The two ends of one view: `id` is what the lines in `heard` carry, and `page` is Playwright's
 * handle on the foreign page itself.
 */
interface View {
  id: number;
  page: Page;
}

/**
 * A restart puts a new program here. The helpers below read the variable at each call, so they
 * follow it.
 */
let program: Program;
let standIn: StandIn;
/**
 * One folder for every start in this file, so that a restarted program finds the stores of the one
 * before.
 */
const userData = newFolder();
const links = systemBrowser();

/**
 * The code is a string because it runs in the program's window, where it reaches the globals that
 * SCREEN sets: `heard`, `open` and `view`. `Value` is the caller's claim and is not checked.
 */
const inWindow = <Value = unknown>(code: string) => program.page.evaluate<Value>(code);
/**
 * The whole line must match. A line that came before the call counts too, so clear `heard` first
 * when an earlier step could have left the same one.
 */
const hears = (line: string) =>
  until(async () => (await inWindow<string[]>('heard')).includes(line), `"${line}"`);
const findView = (address: string) =>
  until(() => {
    const pages = program.browser.contexts().flatMap((context) => context.pages());
    return pages.find((page) => page.url().startsWith(address));
  }, address);

/**
 * Opening replaces the view before it and empties `heard`, so the "navigated" line can only be
 * about this view. Both arguments land inside single quotes in the code and must not contain one.
 * Waiting for "load" also lets the frame in the page arrive.
 */
async function openView(partition: string, address = 'https://maker.standin.test/page'): Promise<View> {
  const id = await inWindow<number>(`open('${partition}', '${address}')`);
  await hears(`navigated ${address}`);
  const page = await findView(address);
  await page.waitForLoadState('load');
  return { id, page };
}

async function start(): Promise<void> {
  program = await startProgram({ standIn, userData, env: links.env });
  await openAlone(program, SCREEN);
}

beforeAll(async () => {
  standIn = await startStandIn([sites]);
  await start();
});
// A line left by the test before would satisfy `hears` at once. The view of that test stays until
// the next `open` removes it.
beforeEach(() => inWindow('heard.length = 0'));
afterAll(async () => {
  await program.stop();
  await standIn.close();
  links.remove();
  rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
});

it('shows a page in its box, below what the program draws, until it is removed', async () => {
  const { page } = await openView('persist:pages');
  await hears('title /page');
  expect(await inWindow('view.run("[location.pathname, typeof keys].join()")')).toBe('/page,object');
  // The view spans 100 to 900 across and 100 to 600 down, and the box below spans 400 to 500
  // across. On row 500, x = 110 and x = 890 therefore show the page and x = 450 shows the box.
  const colours = () => [110, 450, 890].map((x) => program.display.row(x, 500, 1)[0]).join();
  await inWindow(`document.body.insertAdjacentHTML('beforeend',
    '<div id="box" style="position: fixed; left: 400px; top: 400px; width: 100px; height: 200px; background: #ff0000">')`);
  await until(() => colours() === '224466,ff0000,224466', 'the page and the box above it');

  await page.click('#next');
  await hears('navigated https://maker.standin.test/next');
  expect(await inWindow('view.canGoBack()')).toBe(true);
  await inWindow('view.back()');
  await until(() => inWindow('view.url().endsWith("/page") && !view.canGoBack()'), 'the first page');

  // `view` still names the removed view afterwards, so the last line can check that running a
  // script in it fails instead of waiting for ever.
  await inWindow('document.getElementById("box").remove(); view.remove()');
  await until(() => page.isClosed(), 'the end of the page');
  await expect(inWindow('view.run("1")')).rejects.toThrow();
});

it('runs a script for one domain in no other document, though the page changes at that moment', async () => {
  const { page } = await openView('persist:wyze');
  // Scripts are sent one after another while the page changes, to hit the moment between two
  // documents. The rounds go from maker to far, back to maker, and to far again. `heard` is
  // emptied after each, since the third round waits for the same line as the first.
  await inWindow(`(async () => {
    const run = () => view.run('globalThis.secret = 1', 'maker.standin.test').then(() => true, () => false);
    for (const host of ['far', 'maker', 'far']) {
      // It works where it may.
      while (!view.url().includes('far') && !(await run())) {}
      const address = 'https://' + host + '.standin.test/secret';
      view.navigate(address);
      while (!heard.includes('navigated ' + address)) await run();
      heard.length = 0;
    }
  })()`);
  expect(await page.evaluate('[location.host, typeof secret].join()')).toBe('far.standin.test,undefined');
  // The domain matches whole labels from the right: "standin.test" covers far.standin.test, while
  // "ar.standin.test" is only the end of its text and is refused.
  await expect(inWindow("view.run('1', 'standin.test')")).resolves.toBe(1);
  await expect(inWindow("view.run('1', 'ar.standin.test')")).rejects.toThrow();
});

// Each row has a partition, the keys that the program takes and the keys that the page gets. The
// split depends on the partition: ArrowUp is taken in the first row and left to the page in the
// second.
it.each([
  ['persist:pages', ['ArrowUp', '5', 'Escape'], ['ArrowLeft', 'Enter', 'a']],
  ['persist:browser', ['Escape', 'F6'], ['ArrowUp', '5', 'Backspace']],
  ['persist:wyze', ['PageDown', 'F11'], ['Backspace', '5']],
])(
  'keeps the keys of the program from a page of %s and from the frames in it',
  async (partition, taken, left) => {
    const { id, page } = await openView(partition);
    const frame = await until(
      () => page.frames().find((frame) => frame.url().includes('frame')),
      'the frame',
    );
    for (const place of [page.mainFrame(), frame]) {
      // The same keys are pressed in the main page and then in its frame, so lines from the first
      // round would hide a silent second one.
      await inWindow('heard.length = 0');
      await place.focus('input');
      for (const key of [...taken, ...left]) await page.keyboard.press(key);
      // Each document has its own `keys`, fresh from `openView`. An exact match shows both that
      // the keys left to the page arrive in order and that the taken ones never show up there.
      expect(await place.evaluate('keys')).toEqual(left);
      // The lines arrive some time after the presses. Once the last taken key is heard, the full
      // list can be compared, which also finds doubles and keys out of order.
      await hears(`web-key ${id} ${taken.at(-1)}`);
      const keys = await inWindow('heard.filter((line) => line.startsWith("web-key"))');
      expect(keys).toEqual(taken.map((key) => `web-key ${id} ${key}`));
    }
  },
);

it('passes on what a page signals, and lets it leave for no page of the video service', async () => {
  const { id, page } = await openView('persist:pages');
  const frame = await until(() => page.frames().find((frame) => frame.url().includes('frame')), 'the frame');
  // The signal is the host part of the address and is heard in lower case. The closing 0 gives
  // `evaluate` a plain value to return.
  await page.evaluate('location = "orbvue://Fallback"; 0');
  await hears(`web-signal ${id} fallback`);
  // A frame's "gone" must not be passed on. "done" is sent after it and waited for, so that the
  // check for absence does not simply run too early.
  await frame.evaluate('location = "orbvue://gone"; 0');
  await frame.evaluate('location = "ORBVUE://done"; 0');
  await hears(`web-signal ${id} done`);
  expect(await inWindow('heard')).not.toContain(`web-signal ${id} gone`);
  await frame.evaluate(
    'document.body.append(Object.assign(document.createElement("iframe"), { src: "orbvue://new" })); 0',
  );
  await hears(`web-signal ${id} new`);
  // The wait is set up before the navigation, or a quick refusal could be missed. Other tests here
  // do the same.
  const refused = page.waitForEvent('requestfailed');
  await page.evaluate('location = "https://www.youtube.com/watch?v=1"; 0');
  expect((await refused).failure()?.errorText).toBe('net::ERR_ABORTED');
  expect(await page.evaluate('location.pathname')).toBe('/page');
});

it('opens no window for a page, and tells which address the browser asked for', async () => {
  for (const partition of ['persist:pages', 'persist:browser']) {
    const { id, page } = await openView(partition);
    // A refused window may show up as a page for a moment, so the count from before the click is
    // what the end of the loop waits to see again.
    const pages = program.browser.contexts().flatMap((context) => context.pages()).length;
    await page.click('#apart');
    await page.evaluate('window.open("https://far.standin.test/"); 0');
    // The page goes on: an engine that waits for the refused window would hold it for good.
    expect(await page.evaluate('1 + 1')).toBe(2);
    if (partition === 'persist:browser') {
      await hears(`web-open ${id} https://maker.standin.test/apart`);
      await hears(`web-open ${id} https://far.standin.test/`);
    } else expect(JSON.stringify(await inWindow('heard'))).not.toContain('web-open');
    await until(
      () => program.browser.contexts().flatMap((context) => context.pages()).length === pages,
      'the end of the refused windows',
    );
  }
});

it('hears no giant name that a page gives to a window', async () => {
  const { page } = await openView('persist:browser');
  // The listener sits on the element in the program's window and notes the name that arrives with
  // each request for a window.
  await inWindow(`document.querySelector('controlledframe').addEventListener('newwindow',
    ({ name }) => heard.push('window ' + name))`);
  await page.evaluate(() => {
    const target = 'x'.repeat(1e6);
    // This is the page's own `window.open`, not the `open` of SCREEN. The giant name is tried
    // three ways: by call, by a link in the document and by one outside it. Each must be heard as
    // an empty name, and the short one, sent last, marks the end.
    open('/next', target);
    for (const link of [document.getElementById('apart'), document.createElement('a')]) {
      Object.assign(link as HTMLElement, { href: '/next', target }).click();
    }
    open('/next', 'short');
  });
  await hears('window short');
  const windows = await inWindow<string[]>("heard.filter((line) => line.startsWith('window'))");
  expect(windows).toEqual(['window ', 'window ', 'window ', 'window short']);
});

it('tells when the process of a page ends, and shows the next page', async () => {
  for (const [partition, signal] of [
    ['persist:pages', 'fallback'],
    ['persist:browser', 'gone'],
    ['persist:worker', 'fallback'],
  ] as const) {
    const { id, page } = await openView(partition);
    // Such a site answers by itself, so that nobody is asked for its next page.
    if (partition === 'persist:worker') {
      // `ready` resolves once a worker is active, so the page loaded after the crash does go
      // through it.
      await page.evaluate(
        "navigator.serviceWorker.register('/worker.js').then(() => navigator.serviceWorker.ready).then(() => 0)",
      );
    }
    // This script never finishes by itself, so only the end of the process can settle it. The
    // catch is attached at once because the failure comes before `running` is awaited.
    const running = inWindow('view.run("new Promise(() => {})")').catch(() => 'failed');
    const session = await page.context().newCDPSession(page);
    // The process that should answer this command dies of it, so the call is not awaited and its
    // failure is dropped.
    session.send('Page.crash').catch(() => {});
    await hears(`web-signal ${id} ${signal}`);
    expect(await running).toBe('failed');
    await inWindow('view.navigate("https://maker.standin.test/after")');
    await hears('navigated https://maker.standin.test/after');
    expect(await inWindow('view.run("location.pathname")')).toBe('/after');
  }
});

it("reaches neither the host nor the program's files, nor a program of the user's", async () => {
  const { page } = await openView('persist:browser');
  expect(await page.evaluate('[typeof pc, typeof hostCall, typeof tellHost].join()')).toBe(
    'undefined,undefined,undefined',
  );
  // A script element may load from another origin without that origin's consent, so the ordinary
  // rules between sites would not refuse these files by themselves.
  const loads = (url: string) =>
    page.evaluate(
      (src) =>
        new Promise((done) => {
          const script = document.createElement('script');
          script.onload = () => done(true);
          script.onerror = () => done(false);
          script.src = src;
          document.head.append(script);
        }),
      url,
    );
  expect(await loads('http://shell.localhost/app.js')).toBe(false);
  expect(await loads(new URL('/app.js', program.page.url()).href)).toBe(false);

  const refused = page.waitForEvent('requestfailed', (request) => request.url().includes('mail'));
  await page.evaluate(() => {
    location.href = 'mailto:page@other.example';
    const frame = document.createElement('iframe');
    frame.src = 'mailto:frame@other.example';
    document.body.append(frame);
  });
  await refused;
  expect(await page.evaluate('location.pathname')).toBe('/page');
  expect(links.opened()).toEqual([]);
});

it('loads secured pages without ads in the browser, and gives pages full screen and nothing else', async () => {
  const { page } = await openView('persist:browser');
  await inWindow('view.navigate("http://maker.standin.test/plain")');
  await hears('navigated https://maker.standin.test/plain');
  const frame = await until(() => page.frames().find((frame) => frame.url().includes('frame')), 'the frame');
  // The blocking has to hold in the frame of another site as well as in the page. The error text
  // tells a refusal inside the browser from a failed connection.
  for (const place of [page.mainFrame(), frame]) {
    const refused = page.waitForEvent('requestfailed');
    await place.evaluate('new Image().src = "https://ads.doubleclick.net/banner.png"');
    expect((await refused).failure()?.errorText).toMatch(/BLOCKED_BY_CLIENT/);
  }
  // Code 1 is the geolocation standard's "permission denied"; a position would give "given"
  // instead.
  expect(
    await page.evaluate(`Promise.all([
      new Promise((done) => navigator.geolocation.getCurrentPosition(() => done('given'), ({ code }) => done(code))),
      Notification.requestPermission(),
    ])`),
  ).toEqual([1, 'denied']);
  // A page may only ask for full screen during a user's action, so the request waits for the
  // click. The view is 800 wide in its box, so a width of 1920 means that it fills the screen.
  await page.evaluate('addEventListener("click", () => document.body.requestFullscreen()); 0');
  await page.click('body');
  await until(() => inWindow('view.run("innerWidth === 1920")'), 'the full screen');
});

it('keeps the stores of views apart, and over a restart', async () => {
  const cookies = async (page: Page) => {
    const session = await page.context().newCDPSession(page);
    const { cookies } = await session.send('Network.getAllCookies');
    return cookies.map(({ name }) => name);
  };
  const { page } = await openView('persist:pages');
  // Both views load the same origin, so only separate stores can keep this value from the second
  // one.
  await page.evaluate('localStorage.kept = "pages"');
  const other = await openView('persist:browser');
  expect(await other.page.evaluate('localStorage.kept')).toBeUndefined();

  const cameras = await openView('persist:wyze');
  const session = await cameras.page.context().newCDPSession(cameras.page);
  // Neither cookie has an expiry date, so both would normally end with the session. After the
  // reload, the one for the camera domain must have a date more than 29 days ahead, counted in
  // seconds; a session cookie reports -1 and cannot pass.
  for (const [name, domain] of [
    ['signed-in', `.${CONFIG.cameraDomain}`],
    ['other', 'other.example'],
  ] as const) {
    await session.send('Network.setCookie', { name, value: '1', domain, secure: true });
  }
  await inWindow('view.reload()');
  await until(async () => {
    const { cookies } = await session.send('Network.getAllCookies');
    return cookies.some(
      ({ name, expires }) => name === 'signed-in' && expires > Date.now() / 1000 + 29 * 86_400,
    );
  }, 'a date on the cookie');
  // A site that knew it could keep a worker there, and have that answer in place of the host.
  const door = () => inWindow<string>(`globalThis[Symbol.for('${PAGE_END}')].door`);
  const before = await door();
  // Both programs use the same folder, so the first must have ended before the second starts.
  await program.stop();
  await start();
  expect(await door()).not.toBe(before);
  expect(await (await openView('persist:pages')).page.evaluate('localStorage.kept')).toBe('pages');
  const kept = await cookies((await openView('persist:wyze')).page);
  expect(kept).toContain('signed-in');
  expect(kept).not.toContain('other');
});

it('sends the headers of a channel from its first request on, to its server only', async () => {
  await inWindow(`(async () => {
    const ask = (url) => fetch(url).then((answer) => answer.text());
    const play = (src) => new Promise((onerror) => Object.assign(document.createElement('video'), { onerror, src }));
    for (let round = 0; round < 50; round += 1) {
      pc.setStreamHeaders({ 'streams.standin.test': { ua: 'Box ' + round, referrer: 'https://site.example/' } });
      if (round % 2) await ask('https://streams.standin.test/' + round);
      else await play('https://streams.standin.test/' + round);
    }
    await play('https://streams.standin.test/49?to=https://far.standin.test/piece');
    const picture = new Image();
    picture.src = 'https://streams.standin.test/picture';
    await picture.decode().catch(() => {});
    pc.setStreamHeaders({ 'streams.standin.test': { ua: 'Box\\r', referrer: 'https://site.example/\\n' } });
    await ask('https://streams.standin.test/broken');
  })()`);
  await openView('persist:pages', 'https://streams.standin.test/view');
  const asked = standIn.requests.filter(({ service }) => service === 'streams' || service === 'far');
  const sent = (path: string) => {
    const { headers } = asked.find((request) => request.path === path)!;
    return [headers['user-agent'], headers.referer];
  };
  // The path names the round: "/7" must have come with "Box 7".
  for (const { path, headers } of asked) {
    if (/^\/\d+$/.test(path)) expect(headers['user-agent']).toBe(`Box ${path.slice(1)}`);
  }
  // The redirect from "/49" leads to a host without headers of its own, so "/piece" goes out under
  // the default name. The line breaks in the last setting make both values unusable: "/broken"
  // gets the default name and no referrer.
  expect(sent('/49')).toEqual(['Box 49', 'https://site.example/']);
  expect(sent('/piece')[0]).toBe('Vezaru-Dururiz/1.0');
  expect(sent('/broken')).toEqual(['Vezaru-Dururiz/1.0', undefined]);
  // Pictures and pages keep the engine's own name, even on the server that has headers set.
  for (const path of ['/picture', '/view']) expect(sent(path)[0]).toMatch(/^Mozilla.* Chrome\/\d+/);
});
