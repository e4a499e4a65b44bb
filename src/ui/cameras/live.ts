// One camera at a time on the camera maker's own live page. Once a second the page is looked at: scripts sign in
// there, have it stream the wanted camera alone, and lay that one over the whole page.
import { CONFIG } from '../../config.ts';
import { createWebView, type WebView } from '../../shell/webview.ts';
import { clearCorner } from '../frame/corner.ts';
import { h } from '../frame/dom.ts';
import { type Key, push } from '../frame/nav.ts';
import { get, set } from '../frame/store.ts';
import { javaHashHex, SECOND } from '../frame/util.ts';
import { onHold } from '../player/hold.ts';
import { type Account, accountOf, type Camera, WYZE_URL } from './entries.ts';

/** The site's lasting stores, where the host keeps the viewer signed in. */
const PARTITION = 'persist:wyze';
const INDEX = 'cameras.wyzeIndex';
const LABEL_MS = 5 * SECOND;
/** Looks without a camera, after which the viewer gets to see the page. */
const PATIENCE = 25;
/** A page that couldn't be loaded is tried again. */
const RETRY_MS = 5 * SECOND;
/** Looks until a page that hasn't come is asked for anew. On a slow line it would never come if that were too soon. */
const AGAIN = 100;

const REFUSED =
  "Wyze didn't accept the sign-in. Check the Wyze email and password (My Cameras > Change a camera), or finish signing in on this page.";
const AWAY = "Wyze can't be reached. Check the internet connection, or press Esc to leave.";
const THEIR_PAGE = "This is Wyze's own page. Use it with the mouse, or Esc to leave.";

/** What a look at the page found. */
interface Look {
  s?: 'one' | 'solo' | 'busy' | 'none' | 'login';
  /** How the sign-in goes. */
  l?: string;
  name?: string;
  index?: number;
  count?: number;
  /** Whether the picture moves. */
  ok?: boolean;
}

let script: Promise<string> | undefined;

/** What runs in the page; fetched once. */
function pageScript(): Promise<string> {
  script ??= fetch('shared/cameras.js')
    .then((answer) => answer.text())
    .then((text) => {
      const names = { DOMAIN: CONFIG.cameraDomain, LIVE_HOST: new URL(WYZE_URL).host };
      const written = Object.entries(names).map(
        ([name, value]) => `const ${name} = ${JSON.stringify(value)};`,
      );
      return `{${written.join('')}${text}}`;
    });
  return script;
}

/** Returns what closes the view. */
export function wyzeView(camera: Camera, onDone: () => void): () => void {
  const coverText = h('p');
  const cover = h('div.live-cover', h('div.spinner.static'), coverText);
  const name = h('bdi');
  const hint = h('small');
  const label = h('div.live-label', h('i'), name, hint);
  const note = h('div.live-note');
  const stage = h('div.live', { tabIndex: -1 }, cover, label, note);

  let index = get(INDEX, 0);
  let look: Look = { s: 'busy' };
  /** Of the camera that was on screen last. */
  let shown = { name: '', count: 0, playing: false };
  let waiting = 0;
  /** Without an end until the camera is there: signing in alone may take longer than the label shows. */
  let labelUntil = Infinity;
  let isReady = false;
  /** The load under way has failed, and the engine shows its own word of that. */
  let isFailing = false;
  let isOpen = true;
  let hasComeBack = false;
  /** Moves on with every step: a look that was under way then tells of the camera before. */
  let step = 0;

  /** No page of theirs has come. */
  const isAway = () => !isReady && waiting > PATIENCE;
  const isOnScreen = () => (look.s === 'one' || look.s === 'solo') && !isAway();

  function draw(): void {
    const isRefused = look.l === 'gave up';
    const isTheirs = !isAway() && (isRefused || (!isOnScreen() && waiting > PATIENCE));
    cover.classList.toggle('hidden', isOnScreen() || isTheirs);
    if (isAway()) coverText.textContent = AWAY;
    else if (look.s === 'login') coverText.textContent = 'Signing in to Wyze…';
    else coverText.textContent = shown.name ? 'Opening the next camera…' : 'Opening your Wyze cameras…';
    note.classList.toggle('hidden', !isTheirs);
    note.textContent = isRefused ? REFUSED : THEIR_PAGE;
    label.classList.toggle('hidden', !isOnScreen() || Date.now() >= labelUntil);
    label.classList.toggle('playing', shown.playing);
    name.textContent = shown.name || 'Wyze camera';
    hint.textContent =
      shown.count > 1 ? `${index + 1} of ${shown.count}   Down: next camera   Up: back   Esc: leave` : '';
  }

  /** Signs in where the page asks for it, and else sees to the camera. */
  async function lookAt(view: WebView, { email, password }: Account): Promise<Look> {
    const code = await pageScript();
    // A fast page looks whether somebody is signed in before the kept session is there, and shows its landing page.
    if (!hasComeBack && view.url() === new URL('/', WYZE_URL).href) {
      hasComeBack = true;
      if (await view.run(`${code};__lc.hasSession()`)) {
        view.navigate(WYZE_URL);
        return { s: 'busy' };
      }
    }
    view.run(`${code};__lc.autoLogin()`).catch(() => {});
    const camera = `__lc.one(${index})`;
    const login = `__lc.login(${JSON.stringify(email)}, ${JSON.stringify(password)})`;
    const signIn = `(l => l === 'no form' ? ${camera} : JSON.stringify({ s: 'login', l }))(${login})`;
    const see = () => view.run(`${code};${camera}`);
    // No page but the camera maker's ever gets to see the password.
    const text = await (email ? view.run(`${code};${signIn}`, CONFIG.cameraDomain).catch(see) : see());
    return JSON.parse(String(text));
  }

  async function poll(view: WebView, account: Account): Promise<void> {
    const mine = step;
    draw();
    // A page that hangs gives no answer at all.
    waiting += 1;
    // Nor does a service that takes the question and never answers.
    if (!view.url() && waiting % AGAIN === 0) view.navigate(WYZE_URL);
    if (!isReady) return;
    const found = await lookAt(view, account).catch(() => undefined);
    if (!found || !isOpen || mine !== step) return;
    look = { ...found, s: found.s ?? 'busy' };
    if (isOnScreen()) {
      waiting = 0;
      if (labelUntil === Infinity) labelUntil = Date.now() + LABEL_MS;
      shown = { name: found.name ?? '', count: Number(found.count) || 1, playing: found.ok === true };
      if (Number.isFinite(found.index)) index = wrap(Number(found.index));
    }
    draw();
  }

  const wrap = (place: number) => ((place % shown.count) + shown.count) % shown.count;

  function stepBy(by: 1 | -1): void {
    if (shown.count <= 1) return;
    step += 1;
    index = wrap(index + by);
    set(INDEX, index);
    look = { s: 'busy' };
    labelUntil = Infinity;
    draw();
  }

  function onKey(key: Key): boolean {
    if (key === 'back') close();
    else if (key === 'down' || key === 'chdown') stepBy(1);
    else if (key === 'up' || key === 'chup') stepBy(-1);
    else if (key === 'ok') {
      if (isOnScreen()) labelUntil = Date.now() < labelUntil ? 0 : Date.now() + LABEL_MS;
      draw();
    } else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else return false;
    return true;
  }

  function close(): void {
    if (!isOpen) return;
    isOpen = false;
    clearInterval(timer);
    forgetHold();
    removeLayer();
    clearCorner(stage, false);
    stage.remove();
    onDone();
  }

  let timer: ReturnType<typeof setInterval> | undefined;
  let forgetHold = () => {};
  void accountOf(camera).then((account) => {
    if (!isOpen) return;
    // Each account has a store of its own, or the second one would show the cameras of the first. An account that was
    // deleted and is added again has a new one: whoever adds it has to know the password.
    const owner = `${camera.id} ${account.email.trim().toLowerCase()}`;
    const partition = `${PARTITION}-${javaHashHex(owner)}`;
    const view = createWebView({ partition, src: WYZE_URL });
    view.element.classList.add('typed-page');
    forgetHold = onHold(view.hold);
    const keepSession = async () => {
      const code = await pageScript();
      view.run(`${code};__lc.keepSession()`).catch(() => {});
    };
    // Best before the page's own scripts look whether somebody is signed in; a fast page gets it a little later.
    view.on('navigated', keepSession);
    view.on('start', () => {
      isFailing = false;
    });
    view.on('ready', () => {
      if (isFailing) return;
      if (!isReady) waiting = 0;
      isReady = true;
      void keepSession();
    });
    view.on('fail', () => {
      isFailing = true;
      isReady = false;
      waiting = PATIENCE + 1;
      draw();
      setTimeout(view.reload, RETRY_MS);
    });
    stage.prepend(view.element);
    timer = setInterval(() => void poll(view, account), SECOND);
  });
  document.getElementById('app')?.append(stage);
  const removeLayer = push(stage, onKey);
  clearCorner(stage, true);
  // OK is for the label from now on, not for the tile under the view.
  stage.focus();
  draw();
  return close;
}
