// What the window may ask of the host, what foreign pages may not, and how requests go out and come back.
import { readFileSync } from 'node:fs';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Answer, type Service, type StandIn, startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { systemBrowser } from './links.ts';
import { type Program, startProgram, until } from './program.ts';

/**
 * 256 pixels wide, which the test of the window's requests relies on, and mostly red near the top,
 * which the logo test relies on.
 */
const PICTURE = readFileSync('src/ui/icon.png');
/**
 * Answers for two hosts, "other" and "far", so that a redirect can lead from one to the other.
 * Other services get undefined.
 */
const page: Service = ({ service, path, query }): Answer | undefined => {
  if (service !== 'other' && service !== 'far') return undefined;
  const to = query.get('to');
  // Looked at before the path, so any address of these hosts can redirect: "/missing?to=..." does
  // as well as "/?to=...".
  if (to) return { status: 302, headers: { location: to } };
  if (path === '/logo.png') return { headers: { 'content-type': 'image/png' }, body: PICTURE };
  if (path === '/text') return { headers: { 'x-mark': 'yes' }, body: 'text' };
  return {
    headers: { 'content-type': 'text/html' },
    body: '<script>document.title = typeof pc + typeof hostCall</script>',
  };
};

let program: Program;
let standIn: StandIn;
/**
 * Made before the program, which needs its env at the start to hand addresses over to it.
 */
const links = systemBrowser();

beforeAll(async () => {
  // Kept at hand because a test reads the requests it received. Since it was started here, it is
  // closed here too.
  standIn = await startStandIn([page, ...SERVICES]);
  program = await startProgram({ standIn, env: links.env });
});
afterAll(async () => {
  // The program goes first, so that it doesn't ask a server that has already closed.
  await program.stop();
  await standIn.close();
  links.remove();
});

it('answers, refuses and takes texts that only this user can open', async () => {
  // This runs inside the window. The optional calls give undefined where a method is missing, and
  // the comparison below then fails instead of the script.
  const answers = await program.page.evaluate(async () => {
    pc?.on?.('no-event' as never, () => {
      throw new Error('never called');
    });
    const kept = (await pc?.protect?.('سلام')) ?? '';
    return {
      info: await pc?.info?.(),
      opened: await pc?.unprotect?.(kept),
      other: await pc?.unprotect?.('nonsense'),
      hidden: !atob(kept).includes('سلام'),
      install: await pc?.install?.('approved').then(
        () => 'done',
        (error) => error instanceof Error,
      ),
    };
  });
  // What protect() made opens to the same text again, and anything else gives null rather than an
  // error.
  expect(answers).toMatchObject({
    info: { platform: process.platform, portable: false },
    opened: 'سلام',
    other: null,
  });
  expect(answers.hidden).toBe(true);
});

it("reads a logo's pixels from secured addresses only", async () => {
  // The address is passed as an argument because the inner function runs in the window and can't
  // see the variables of the test.
  const read = (url: string) => program.page.evaluate((url) => pc?.logoPixels?.(url), url);
  const pixels = await read('https://other.standin.test/logo.png');
  // 64 by 64 pixels with four bytes each: red, green, blue and alpha.
  expect(pixels).toHaveLength(64 * 64 * 4);
  // Row 5, column 32: (5 * 64 + 32) * 4 = 1408 is where that pixel's red begins. The slice runs on
  // to the end, but only its first four bytes are taken.
  const [red = 0, green = 0, blue = 0, alpha] = pixels?.slice((5 * 64 + 32) * 4) ?? [];
  expect([red > 200, green < 90, blue < 90, alpha]).toEqual([true, true, true, 255]);
  // The same picture that was read above is refused without a secured line. Plain text and a
  // redirect to a host that gives no picture end in null as well, not in an error.
  expect(await read('http://other.standin.test/logo.png')).toBeNull();
  expect(await read('https://other.standin.test/text')).toBeNull();
  expect(await read('https://other.standin.test/missing?to=https://nowhere.standin.test/')).toBeNull();
});

it('lets the window read any server, also past redirects and without a secured line', async () => {
  const answers = await program.page.evaluate(async () => {
    const addresses = [
      'http://other.standin.test/text',
      'https://other.standin.test/text',
      'https://other.standin.test/?to=http://far.standin.test/text',
      'http://other.standin.test/?to=https://far.standin.test/text',
    ];
    const texts = addresses.map(async (url) => {
      // A header of its own would make an ordinary page ask the other server for leave first, and
      // x-mark would stay hidden from it. This server grants neither in its answer, so "text yes"
      // shows that the window isn't held to those rules.
      const answer = await fetch(url, { headers: { 'x-own': 'a' } });
      return `${await answer.text()} ${answer.headers.get('x-mark')}`;
    });
    // decode() rejects if the picture can't be loaded, so a refusal would end the test here.
    const image = new Image();
    image.src = 'http://other.standin.test/logo.png';
    await image.decode();
    // Tries the markup's way to a picture as well as the script's. The "?2" makes it a different
    // address, so the picture loaded before can't simply be used again.
    document.body.insertAdjacentHTML(
      'beforeend',
      '<img id="drawn" src="http://other.standin.test/logo.png?2">',
    );
    const drawn = document.getElementById('drawn') as HTMLImageElement;
    await new Promise((done) => drawn.addEventListener('load', done));
    drawn.remove();
    return [await Promise.all(texts), image.naturalWidth];
  });
  expect(answers).toEqual([Array(4).fill('text yes'), 256]);
  // The last of the four requests stands for them: the server must not learn from its headers
  // which page asked.
  const asked = standIn.requests.filter(({ path }) => path === '/text').at(-1);
  expect(asked?.headers).not.toHaveProperty('origin');
  expect(asked?.headers).not.toHaveProperty('referer');
});

it('gives frames inside the page no line to the host', async () => {
  const inside = await program.page.evaluate(async () => {
    // The frame shows one of the program's own pages, so the window may look into it and read the
    // types directly. Even such a page gets neither of the two.
    const frame = document.createElement('iframe');
    frame.src = 'rescue.html';
    document.body.append(frame);
    await new Promise((done) => frame.addEventListener('load', done));
    const found = frame.contentWindow as unknown as { pc?: unknown; hostCall?: unknown };
    // Read while the frame is still in the document, as removing it takes its window away.
    const types = [typeof found.pc, typeof found.hostCall];
    frame.remove();
    return types;
  });
  expect(inside).toEqual(['undefined', 'undefined']);
});

it('stays on its page and sends outside addresses to the browser, each as one word', async () => {
  const before = program.page.url();
  // Six attempts, by window.open, a link, the host's own call and a change of location. The file
  // and mail addresses must be dropped, which leaves four.
  await program.page.evaluate(() => {
    window.open('https://www.standin.test/a b?x=1&y=$(id)');
    window.open('file:///etc/passwd');
    document.body.insertAdjacentHTML(
      'beforeend',
      '<a id="out" target="_blank" href="http://www.standin.test/link">x</a>',
    );
    document.getElementById('out')?.click();
    pc?.openExternal?.('mailto:a@b.example');
    pc?.openExternal?.('http://www.standin.test/called');
    location.href = 'https://www.standin.test/index.html';
  });
  await until(() => links.opened().length >= 4, 'four addresses');
  // Sorted, because the order in which the browser is called isn't fixed. The space arrives as %20
  // and "$(id)" unchanged, so no shell has split or run any part of the address.
  expect(links.opened().sort()).toEqual([
    'http://www.standin.test/called',
    'http://www.standin.test/link',
    'https://www.standin.test/a%20b?x=1&y=$(id)',
    'https://www.standin.test/index.html',
  ]);
  // The change of location must not have taken the window away either.
  expect(program.page.url()).toBe(before);
});

it('fills the screen and comes back, and never gets smaller than it may', async () => {
  const state = () => program.page.evaluate(() => document.documentElement.dataset.window);
  // The rows build on each other: each begins in the state the one before it left.
  const changes: [asked: (boolean | 'toggle')[], wanted: string][] = [
    [['toggle'], 'fullscreen'],
    // A view that wants the full screen leaves the viewer's own as it was.
    [[true, false, 'toggle'], 'maximized'],
    [[true], 'fullscreen'],
    [[false], 'maximized'],
  ];
  for (const [asked, wanted] of changes) {
    // All calls of a row go out at once, with no wait between them, so the host has to keep their
    // order itself.
    await program.page.evaluate((asked) => {
      for (const on of asked) pc?.fullscreen?.(on);
    }, asked);
    await until(async () => (await state()) === wanted, `the state "${wanted}" after ${asked}`);
  }

  const session = await program.browser.newBrowserCDPSession();
  const { targetInfos } = await session.send('Target.getTargets');
  // The browser may have several targets; the window's own is known by the end of its address.
  const targetId = targetInfos.find(({ url }) => url.endsWith('index.html'))?.targetId;
  const { windowId } = await session.send('Browser.getWindowForTarget', { targetId });
  const outer = () => program.page.evaluate(() => [outerWidth, outerHeight].join());
  await program.page.evaluate(() => pc?.windowButton?.('restore'));
  // Leaves the maximized state first and waits until the window is really back at its first size
  // and place. Only then is a new size asked for.
  await until(() => program.page.evaluate(() => outerWidth === 1600 && screenX === 160), 'the first place');
  await session.send('Browser.setWindowBounds', { windowId, bounds: { width: 500, height: 400 } });
  // 500 by 400 was asked for, but the window stops at 960 by 540.
  await until(async () => (await outer()) === '960,540', 'the smallest size');
});

it('opens the home screen also on a page that has no host', async () => {
  const { page } = program;
  await page.evaluate(() => {
    const frame = document.createElement('iframe');
    frame.id = 'bare';
    frame.src = 'index.html';
    document.body.append(frame);
  });
  // A frame gets no host, so the same page has to come up here without one. Waiting for ".home"
  // shows that its start doesn't break on that.
  const bare = page.frameLocator('#bare');
  await bare.locator('.home').waitFor();
  expect(await bare.locator(':root').evaluate(() => typeof pc)).toBe('undefined');
  await page.evaluate(() => document.getElementById('bare')?.remove());
});
