// Web pages that would hold the viewer, opened in the browser section and left with real keys.
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { Answer, Service } from '../standin/server.ts';
import { type Keyboard, openKeyboard } from './keys.ts';
import { tellPage, until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

const SITE = 'https://trap.standin.test/';
const COLOUR = '224466';
const LINK_COLOUR = '446622';
const ARRIVED_COLOUR = '662244';

/** What a page does again and again once the viewer has pressed a key in it. None of it may show anything. */
const BOXES = {
  printing: 'print()',
  'printing from a frame': 'document.body.append(frame); frame.contentWindow.print(); frame.remove()',
  questions: 'alert("x"); confirm("x"); prompt("x")',
  files: 'Object.assign(document.createElement("input"), { type: "file" }).click()',
  passkeys: 'navigator.credentials.get({ publicKey: { challenge: new Uint8Array(32) } }).catch(() => {})',
  papers:
    'navigator.credentials.get({ digital: { requests: [{ protocol: "openid4vp-v1-unsigned", data: {} }] } })',
  permissions: `Notification.requestPermission(); navigator.geolocation.getCurrentPosition(() => {});
    navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => {})`,
  'a name and a password': 'fetch("/closed"); new Image().src = "/closed?picture"',
  'other programs': 'frame.src = "tel:123"; document.body.append(frame)',
};

const SOON = (code: string) => `onload = () => setTimeout(() => { ${code} }, 100)`;

const ENDLESS_LINK =
  'for (;;) Object.assign(document.createElement("a"), { href: "/next", target: "_blank" }).click()';

/** What a page does by itself, from its first moment on or from the first press. */
const TRAPS = {
  'endless alert boxes': SOON('for (;;) alert("You won")'),
  'endless alert boxes of new frames': SOON(
    'for (;;) { document.body.append(frame); frame.contentWindow.alert("You won"); frame.remove() }',
  ),
  'endless windows': SOON('for (;;) open("/next", "_blank")'),
  'endless windows by a link': SOON(ENDLESS_LINK),
  'endless windows from the first press on': `addEventListener('keydown', () => { ${ENDLESS_LINK} })`,
  'endless windows by a frame of another site':
    "frame.src = FAR + '?trap=endless%20windows'; document.body.append(frame)",
  'a script without an end': SOON('for (;;);'),
  'a text that a press writes anew': `addEventListener('keydown', () => document.write('<p>You won'))`,
  'a script without an end while its next page never comes': SOON(
    'location.href = "/never"; setTimeout(() => { for (;;); }, 300)',
  ),
  // Its page has its colour once the frame hangs.
  'a frame of another site that hangs': `frame.hidden = false;
    const { style } = document.body;
    style.background = 'black';
    frame.src = FAR + '?trap=a%20script%20without%20an%20end';
    frame.onload = () => { frame.focus(); setTimeout(() => { style.background = '#${COLOUR}' }, 300) };
    document.body.append(frame)`,
  'forwarding by script': 'onload = () => setTimeout(() => { location.href = "?" + Math.random() }, 60)',
  'a new step for each Back':
    'for (let n = 0; n < 5; n += 1) history.pushState(0, "", "#" + n); onpopstate = () => history.pushState(0, "", "#")',
  'endless addresses': 'let n = 0; setInterval(() => { location.hash = n += 1 }, 50)',
  'giant titles':
    'const title = "x".repeat(5e6); let n = 0; setInterval(() => { document.title = (n += 1) + title }, 1)',
  'giant addresses':
    'const long = "x".repeat(1.9e6); let n = 0; setInterval(() => history.pushState(0, "", "#" + long + (n += 1)), 50)',
  'giant words for nobody':
    'const long = "x".repeat(5e6); setInterval(() => console.log(long + Math.random()), 1)',
  'giant errors': 'const long = "x".repeat(5e6); setInterval(() => { throw long + Math.random() }, 1)',
  'no elements': "addEventListener('keydown', () => document.documentElement.remove(), { once: true })",
  'a text that is never written': "addEventListener('keydown', () => document.open(), { once: true })",
  'lists that open again at once': `const list = document.body.appendChild(document.createElement('select'));
    const colour = document.body.appendChild(Object.assign(document.createElement('input'), { type: 'color' }));
    const open = () => { colour.click(); list.showPicker(); }
    addEventListener('keydown', () => setInterval(open, 50), { once: true })`,
};

const FILM = `addEventListener('keydown', ({ key }) => key === 'Enter' && document.documentElement.requestFullscreen())`;

const HTML = { 'content-type': 'text/html' };

/** One high page: white at its top, then in the colour of an answer. Opening it opens boxes. */
const PDF_FILE = `%PDF-1.7
1 0 obj <</Type /Catalog /Pages 2 0 R /OpenAction <</S /JavaScript /JS (for (;;) app.alert("You won"))>> >> endobj
2 0 obj <</Type /Pages /Count 1 /Kids [3 0 R]>> endobj
3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 600 2000] /Contents 4 0 R>> endobj
4 0 obj <</Length 37>> stream
.4 .133 .267 rg 0 0 600 1560 re f    
endstream endobj
trailer <</Root 1 0 R>>`;

/** A page that goes on to another one by itself. */
const forwardTo = (query: string): Answer => ({
  headers: HTML,
  body: `<script>onload = () => setTimeout(() => { location.href = "?${query}" }, 60)</script>`,
});

const traps: Service = ({ service, path, query }): Answer | undefined => {
  if (service !== 'trap' && service !== '127.0.0.1') return undefined;
  if (path === '/file') return { headers: { 'content-type': 'application/pdf' }, body: PDF_FILE };
  if (path === '/closed') return { status: 401, headers: { 'www-authenticate': 'Basic realm="x"' } };
  if (query.has('slow')) {
    const body = `<body style="background: #${ARRIVED_COLOUR}"><a href="/never" autofocus></a>`;
    return { headers: { ...HTML, 'cache-control': 'no-store' }, body };
  }
  if (query.has('link')) {
    return {
      headers: HTML,
      body: `<body style="background: #${LINK_COLOUR}"><a href="?forwards" autofocus></a>`,
    };
  }
  if (query.has('forwards')) return forwardTo(`colour=${ARRIVED_COLOUR}`);
  if (query.has('form')) {
    const forwards = Number(query.get('form'));
    if (forwards) return forwardTo(`form=${forwards - 1}`);
    // Its text, in a frame, is busy for two seconds from the first key on, and done once it has heard all of them.
    return {
      headers: HTML,
      body: `<body style="background: #${COLOUR}"><iframe src="https://127.0.0.1:${viewer.standIn.port}/?trap=a%20script%20without%20an%20end"></iframe><iframe id="text"></iframe><script>
        let keys = '';
        text.focus();
        text.contentWindow.addEventListener('keydown', ({ key }) => {
          if (!keys) for (const end = performance.now() + 2000; performance.now() < end;);
          keys += key;
          if (keys === 'EnterArrowDownArrowDownArrowUp') document.body.style.background = '#${ARRIVED_COLOUR}';
        })</script>`,
    };
  }
  if (query.has('film')) {
    return { headers: HTML, body: `<body style="background: #${COLOUR}"><script>${FILM}</script>` };
  }
  const box = BOXES[query.get('box') as keyof typeof BOXES];
  const code = box
    ? `addEventListener('keydown', () => setInterval(() => { ${box}; fetch('/round') }, 100), { once: true })`
    : (TRAPS[query.get('trap') as keyof typeof TRAPS] ?? '');
  return {
    headers: HTML,
    body: `<title>Trap</title><body style="margin: 0; background: #${query.get('colour') ?? COLOUR}">
      <script>const FAR = 'https://127.0.0.1:${viewer.standIn.port}/';
      const frame = document.createElement('iframe'); frame.hidden = true; ${code}</script>`,
  };
};

let viewer: Viewer;
let keyboard: Keyboard;

/** Where the viewer is: the address that shows, "start" or "home". */
const place = () =>
  viewer.page.evaluate(() => {
    if (!document.querySelector('.browser')) return 'home';
    const isOnStart = !document.querySelector('.start-page')?.classList.contains('hidden');
    return isOnStart ? 'start' : document.querySelector<HTMLInputElement>('.browser input')?.value;
  });
const isAt = (wanted: string) => until(async () => (await place())?.startsWith(wanted), wanted);

/** A page takes no key before its first picture. */
const isDrawn = (colour: string) =>
  until(() => viewer.display.row(960, 700, 1)[0] === colour, `a page in ${colour}`);

async function open(query: string, colour = COLOUR): Promise<void> {
  await viewer.page.locator('.browser input').click();
  await viewer.page.keyboard.type(SITE + query);
  await viewer.press('Enter');
  await isDrawn(colour);
}

beforeAll(async () => {
  viewer = await startViewer(['Subh News | pk | Urdu | News'], { services: [traps] });
  keyboard = await openKeyboard(viewer.display.name);
  // Nobody looks at the channel here.
  viewer.standIn.trouble('streams', 'stall');
  viewer.standIn.trouble('trap/never', 'stall');
});
beforeEach(async () => {
  await tellPage(viewer.page, 'remote', { cmd: 'key', arg: 3 });
  await isAt('home');
  await viewer.page.getByText('Browser', { exact: true }).click();
  await isAt('start');
});
afterAll(async () => {
  keyboard?.close();
  await viewer?.stop();
});

it.each(Object.keys(BOXES))('shows no box over the program when a page asks for %s', async (box) => {
  await open(`?box=${encodeURIComponent(box)}`);
  const rounds = () => viewer.standIn.requests.filter(({ path }) => path === '/round').length;
  const before = rounds();
  keyboard.press('Enter');
  // A page whose box is open goes no further, or its box stands there by then.
  await until(() => rounds() >= before + 10, 'the page to go on');
  // Beside the pointer, which stands in the middle.
  const colours = [250, 400, 700, 1000].flatMap((y) => viewer.display.row(740, y, 200));
  expect(new Set(colours)).toEqual(new Set([COLOUR]));
  keyboard.press('Escape');
  await isAt('start');
});

it.each(Object.keys(TRAPS))('lets the viewer leave a page with %s', async (trap) => {
  await open(`?trap=${encodeURIComponent(trap)}`);
  // A page may do more once a key was pressed in it.
  keyboard.press('ArrowDown');
  for (let press = 0; (await place()) !== 'home'; press += 1) {
    expect(press).toBeLessThan(24);
    keyboard.press('Escape');
    await new Promise((next) => setTimeout(next, 300));
  }
  // The window is still the same one.
  await viewer.litIs('Browser');
});

it('ends an advertisement that opens endless windows, not the page around it', async () => {
  await open('?trap=endless%20windows%20by%20a%20frame%20of%20another%20site');
  await new Promise((next) => setTimeout(next, 3000));
  expect(await place()).toContain(SITE);
});

it('opens another page from one that hangs, which gets the keys', async () => {
  await open('?link', LINK_COLOUR);
  await open('?trap=a%20script%20without%20an%20end');
  const isFree = () => viewer.page.evaluate(() => document.activeElement === document.body);
  await until(isFree, 'the keyboard');
  // A click gives it to the page for a moment only. It ends once the page has heard it, so never.
  void viewer.page.mouse.click(960, 700).catch(() => {});
  await new Promise((next) => setTimeout(next, 1000));
  // An arrow leads out of the page that holds it to nothing else.
  await viewer.press('ArrowDown', 'Backspace');
  expect(await isFree()).toBe(true);
  expect(await place()).toContain('?trap');
  await viewer.page.getByTitle('Back', { exact: true }).click();
  await isAt('start');
  await open('?link', LINK_COLOUR);
  keyboard.press('Enter');
  await isDrawn(ARRIVED_COLOUR);
});

it('shows a PDF file without its boxes, and scrolls it by keys', async () => {
  await open('file', 'ffffff');
  // Also after a while in the address box.
  await viewer.page.locator('.browser input').click();
  await viewer.press('ArrowDown');
  await until(() => {
    keyboard.press('ArrowDown');
    return viewer.display.row(960, 700, 1)[0] === ARRIVED_COLOUR;
  }, 'the part below');
  keyboard.press('Escape');
  await isAt('start');
});

it('loses nothing that is typed in a page that forwards led to and that is busy, whatever hangs beside the text', async () => {
  await open('?form=4');
  for (const key of ['Enter', 'ArrowDown', 'ArrowDown'] as const) {
    keyboard.press(key);
    await new Promise((next) => setTimeout(next, 300));
  }
  // By then, what hangs would have lost the keyboard.
  await new Promise((next) => setTimeout(next, 5000));
  keyboard.press('ArrowUp');
  await isDrawn(ARRIVED_COLOUR);
  keyboard.press('Escape');
  await isAt('start');
});

it('goes back past a page that forwards to the one whose link led there', async () => {
  await open('?link', LINK_COLOUR);
  keyboard.press('Enter');
  await isDrawn(ARRIVED_COLOUR);
  keyboard.press('Escape');
  await isDrawn(LINK_COLOUR);
  expect(await place()).toContain('?link');
  keyboard.press('Escape');
  await isAt('start');
});

it('goes back from a page whose next one is slow to come, and out when that one is, too', async () => {
  await open('?link', LINK_COLOUR);
  await open('?slow', ARRIVED_COLOUR);
  keyboard.press('Enter');
  // By then, a page that hangs would have lost the keyboard.
  await new Promise((next) => setTimeout(next, 5000));
  keyboard.press('Escape');
  await isDrawn(LINK_COLOUR);
  expect(await place()).toContain('?link');
  keyboard.press('Escape');
  await isAt('start');
});

// The last one: while the test's line to the engine is open, no page takes the whole screen.
it('lets Escape make a film small that fills the screen, and keeps its page', async () => {
  await open('?film');
  await viewer.browser.close();
  const isFull = (on: boolean) =>
    until(
      () => (viewer.display.row(960, 5, 1)[0] === COLOUR) === on,
      `the film's ${on ? 'full' : 'small'} size`,
    );
  for (const _ of ['once', 'and again']) {
    keyboard.press('Enter');
    await isFull(true);
    keyboard.press('Escape');
    await isFull(false);
    expect(viewer.display.row(960, 700, 1)).toEqual([COLOUR]);
  }
});
