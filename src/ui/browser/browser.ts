// The Browser section: a start page of sites, an address box that also searches, and one page at a time. Back
// goes back a page first, then to the start page, then closes the section.
import { createWebView } from '../../shell/webview.ts';
import { openParli } from '../assistant/panel.ts';
import { button, h, toast } from '../frame/dom.ts';
import { focus, isDirection, type Key, leaveSideways, move, sincePress } from '../frame/nav.ts';
import { openSection } from '../frame/section.ts';
import { fetchCached } from '../frame/store.ts';
import { onHold } from '../player/hold.ts';
import {
  addressOf,
  FREE_MOVIES_URL,
  freeMovies,
  remember,
  removeSite,
  type SitePair,
  saveSite,
} from './sites.ts';
import { ownSite, startPage } from './start.ts';

/** The sites' own lasting store; the host gives this one its rules: no ads, secured pages only. */
const PARTITION = 'persist:browser';
/** A film in the page that was left must not play on. */
const STOP_FILMS = "for (const film of document.querySelectorAll('video, audio')) film.pause()";
const NOTHING_OPEN_MS = 4500;
const FAILED_MS = 5000;
const CLICK_COUNTS_MS = 500;

interface BrowserOptions {
  onClose(): void;
  /** Opened at once; Back on this page then closes the section. */
  url?: string;
}

/** What the host tells of the open section's page. */
interface Shown {
  id: number;
  open(url: string): void;
  /** A key that the host keeps from the page. */
  key(name: string): void;
  /** The page's process ended. */
  ended(): void;
}

let shown: Shown | undefined;
globalThis.pc?.on?.('web-open', ({ id, url }) => {
  if (shown?.id === id) shown.open(url);
});
globalThis.pc?.on?.('web-key', ({ id, key }) => {
  if (shown?.id === id) shown.key(key);
});
globalThis.pc?.on?.('web-signal', ({ id, signal }) => {
  if (shown?.id === id && signal === 'gone') shown.ended();
});

/** The maker's list of film sites, once it has come. */
let filmSites: readonly SitePair[] = [];

/** Returns what closes the section. */
export function openBrowser({ onClose, url }: BrowserOptions): () => void {
  const view = createWebView({ partition: PARTITION, src: 'about:blank' });
  view.element.classList.add('typed-page');
  const forgetHold = onHold(view.hold);
  const start = startPage(open);
  let isOpen = true;
  const section = openSection({
    title: '🌐 Browser',
    cls: 'browser',
    onBack,
    onKey,
    onClose() {
      isOpen = false;
      forgetHold();
      view.remove();
      shown = undefined;
      onClose();
    },
  });

  const tool = (sign: string, tip: string, press: () => void) => {
    const made = button(sign, press, 'icon');
    made.title = tip;
    return made;
  };
  const backward = tool('◀', 'Back', section.back);
  const forward = tool('▶', 'Forward', view.forward);
  const reload = tool('⟳', 'Reload', () => (isOnStart() ? showStart() : view.reload()));
  /** When the address box was clicked last. */
  let clicked = Number.NEGATIVE_INFINITY;
  const address = h('input', {
    type: 'text',
    focus: true,
    placeholder: 'Search or type a website',
    spellcheck: 'false',
    on: {
      // A click would put the caret where it fell, and the old address in the way of the new one.
      mousedown(event) {
        if (document.activeElement === address) return;
        event.preventDefault();
        focus(address);
      },
      // The engine may give the page the keyboard again, before the click has ended or soon after it.
      click() {
        clicked = performance.now();
        focus(address);
      },
      blur() {
        const since = performance.now() - clicked;
        const isPressed = sincePress() < since || !address.matches(':hover');
        if (since < CLICK_COUNTS_MS && !isPressed) setTimeout(() => focus(address));
      },
      focus: () => address.select(),
    },
  });
  leaveSideways(address);
  section.actions.append(
    backward,
    forward,
    reload,
    tool('⌂', 'Start page', showStart),
    address,
    tool('★', 'Save this site on the start page', save),
    tool('🦉', 'Parli: ask a question', () =>
      openParli({
        screen: () => (isOnStart() ? 'Browser: start page' : 'Browser: a web page'),
        onLink: open,
      }),
    ),
  );
  section.body.append(start.element, view.element);

  view.on('navigated', syncAddress);
  view.on('fail', ({ reason }) => failed(reason));
  view.on('title', (title) => remember(view.url(), title));
  shown = {
    id: view.id,
    open,
    key: (name) => name === 'F6' && focus(address),
    ended() {
      if (isOnStart()) return;
      toast('The page stopped. Opening the start page.');
      showStart();
    },
  };

  function isOnStart(): boolean {
    return !start.element.classList.contains('hidden');
  }

  function setOnStart(on: boolean): void {
    start.element.classList.toggle('hidden', !on);
    view.element.classList.toggle('away', on);
    // What a page's frames play can't be stopped, only silenced.
    view.mute(on);
    syncAddress();
  }

  function failed(reason: string): void {
    toast(`The page couldn't open (${reason}). Check the address or the internet.`, FAILED_MS);
  }

  /** Opens what was typed or picked, wherever it came from. */
  function open(text: string): void {
    const site = addressOf(text);
    if (!site) return;
    if (!URL.canParse(site)) {
      failed('not a web address');
      return;
    }
    view.navigate(site);
    setOnStart(false);
    address.value = site;
    view.focus();
  }

  function showStart(): void {
    view.stop();
    view.run(STOP_FILMS).catch(() => {});
    setOnStart(true);
    address.value = '';
    drawStart();
    focusStart();
  }

  const drawStart = () => start.draw(filmSites);
  const focusStart = () => focus(start.first() ?? address);

  /** From the toolbar to what lies below it. */
  function enter(): void {
    if (isOnStart()) focusStart();
    else view.focus();
  }

  function syncAddress(): void {
    // A page that is still on its way has no address yet.
    if (document.activeElement !== address) address.value = isOnStart() ? '' : view.url() || address.value;
    const lit = document.activeElement;
    backward.disabled = isOnStart() || !view.canGoBack();
    forward.disabled = isOnStart() || !view.canGoForward();
    // The press that led to the end of the line took the highlight's place away.
    if ((lit === backward || lit === forward) && (lit as HTMLButtonElement).disabled) focus(reload);
  }

  function leaveAddress(): void {
    address.blur();
    syncAddress();
    enter();
  }

  function onBack(): boolean {
    if (document.activeElement === address) leaveAddress();
    else if (isOnStart()) return false;
    else if (view.canGoBack()) view.back();
    else if (url) return false;
    else showStart();
    return true;
  }

  function onKey(key: Key): boolean {
    const lit = document.activeElement;
    if (key === 'okhold') {
      unsave(lit);
      return true;
    }
    // Nothing is lit while a slow page can't take the keyboard: it goes nowhere else meanwhile.
    if (!isOnStart() && lit === document.body) view.focus();
    else if (lit === address && key === 'ok') open(address.value);
    else if (lit === address && key === 'down') enter();
    else if (key === 'down' && !isOnStart() && section.head.contains(lit)) view.focus();
    // What has scrolled out of sight counts before the toolbar, which may be nearer.
    else return isDirection(key) && start.element.contains(lit) && move(start.element, key);
    return true;
  }

  async function save(): Promise<void> {
    const page = view.url();
    if (isOnStart() || !page) {
      toast('Open a page first, then press ★ to keep it on the start page.', NOTHING_OPEN_MS);
      return;
    }
    const title = await view.run('document.title').catch(() => '');
    toast(saveSite(String(title), page));
  }

  function unsave(lit: Element | null): void {
    const site = ownSite(lit);
    if (!site) return;
    removeSite(site);
    toast('Taken off your start page.');
    drawStart();
    focus(start.firstOwn() ?? start.first());
  }

  async function loadFilmSites(): Promise<void> {
    const list = await fetchCached<unknown>('browser:free-movies', FREE_MOVIES_URL, { json: true });
    const found = freeMovies(list);
    if (!found.length) return;
    filmSites = found;
    if (!isOpen || !isOnStart()) return;
    const hadHighlight = start.element.contains(document.activeElement);
    drawStart();
    if (hadHighlight) focusStart();
  }

  // Without the list the built-in sites stay.
  if (!filmSites.length) loadFilmSites().catch(() => {});
  if (url) open(url);
  else showStart();
  return section.close;
}
