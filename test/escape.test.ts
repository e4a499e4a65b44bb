// Escape leads out of what a click in a web page has led to: a film that fills the screen, or another window. Nothing
// but the program's own window has a line to the test: a page that has one believes that it has the keyboard, and the
// engine then treats keys, focus and full screens in another way than at a viewer's.
import { execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { type StandIn, startStandIn } from '../standin/server.ts';
import { type Keyboard, openKeyboard } from './keys.ts';
import { findEngine, type Launched, launch, switchAzanOff, until } from './program.ts';

const SITE = 'https://films.standin.test/';

/** Pages by their colour, which is their address, too. */
const [FILM, LIST, ADVERTISEMENT] = ['224466', '446622', '662244'];
const HEARD = '888888';
const SCRIPTS: Record<string, string> = {
  [FILM]: 'onclick = () => document.documentElement.requestFullscreen()',
  // The second window comes while the view changes to the first one's site, and so to another process.
  [LIST]: `onclick = () => { open(FAR); setTimeout(() => open(FAR), 150) };
    onkeydown = () => { document.body.style.background = '#${HEARD}' }`,
  [ADVERTISEMENT]: '',
};

let standIn: StandIn;
let program: Launched;
let keyboard: Keyboard;
let line: WebSocket;

/** Runs a script in the program's window and gives its value. */
async function look(expression: string): Promise<unknown> {
  line.send(JSON.stringify({ id: 1, method: 'Runtime.evaluate', params: { expression } }));
  const [answer] = await once(line, 'message');
  return JSON.parse(String(answer)).result.result.value;
}

/** Beside the pointer. The window's own bar is at the top, unless a film fills the screen. */
const colourAt = (y: number) => program.display.row(600, y, 1)[0];
const shows = (colour: string) => until(() => colourAt(700) === colour, `a page in ${colour}`);

async function open(page: string): Promise<void> {
  await look(
    `{ const box = document.querySelector('.browser input'); box.focus(); box.value = '${SITE}${page}' }`,
  );
  keyboard.press('Enter');
  await shows(page);
}

/** A page that has only just come may miss a click. */
async function clickUntil(isDone: () => boolean): Promise<void> {
  const env = { ...process.env, DISPLAY: program.display.name };
  for (let clicks = 0; !isDone(); clicks += 1) {
    expect(clicks).toBeLessThan(5);
    execFileSync('xdotool', ['mousemove', '960', '700', 'click', '1'], { env });
    await new Promise((next) => setTimeout(next, 1000));
  }
}

beforeEach(async () => {
  standIn = await startStandIn([
    ({ path }) => {
      const colour = path.slice(1);
      const far = `https://127.0.0.1:${standIn.port}/${ADVERTISEMENT}`;
      const body = `<body style="background: #${colour}"><script>const FAR = '${far}'; ${SCRIPTS[colour]}</script>`;
      return colour in SCRIPTS ? { headers: { 'content-type': 'text/html' }, body } : undefined;
    },
  ]);
  program = await launch({ standIn });
  keyboard = await openKeyboard(program.display.name);
  const { host } = new URL(await findEngine(program.userData));
  const window = await until(async () => {
    const windows = await (await fetch(`http://${host}/json/list`)).json();
    return windows.find(({ url }: { url: string }) => url.endsWith('/index.html'));
  }, 'the window');
  line = new WebSocket(window.webSocketDebuggerUrl);
  await once(line, 'open');
  await until(() => look(`!!document.querySelector('.home')`), 'the home screen');
  await look(`(${switchAzanOff})()`);
  await look(
    `[...document.querySelectorAll('button')].find((b) => b.textContent.endsWith('Browser')).click()`,
  );
});
afterEach(async () => {
  line?.close();
  keyboard?.close();
  await program?.stop();
  await standIn?.close();
});

it('makes a film small that fills the screen, and its page stays', async () => {
  await open(FILM);
  for (const _ of ['once', 'and again']) {
    await clickUntil(() => colourAt(5) === FILM);
    keyboard.press('Escape');
    await until(() => colourAt(5) !== FILM, 'the small film');
    await shows(FILM);
  }
  expect(await look(`document.querySelector('.browser input').value`)).toBe(SITE + FILM);
});

it('leads back to a page that opened two windows at one click, and that hears the next key', async () => {
  await open(LIST);
  await clickUntil(() => colourAt(700) === ADVERTISEMENT);
  keyboard.press('Escape');
  await shows(LIST);
  keyboard.press('ArrowDown');
  await shows(HEARD);
});
