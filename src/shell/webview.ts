// A foreign page inside the program's window, in an engine view of its own: `createWebView` for the screens.
import { type Guard, type GuardedFrame, guardKeyboard } from './guard.ts';
import { PAGE_END, type PageEnd } from './page.ts';
import type { Direction } from './steps.ts';

/** What a view tells of the page it shows; sub frames are never meant. */
interface WebViewEvents {
  /** A page begins to load: its address. */
  start: string;
  /** The document of another page is there, and `run` reaches it: its address. */
  ready: string;
  /** Nothing loads any more, however it ended: the address shown. */
  stop: string;
  /** A page can't be loaded. Not for a load that was given up for another one. */
  fail: { url: string; reason: string };
  /** The address changed, to another page or within the page. */
  navigated: string;
  title: string;
}

interface WebViewOptions {
  /** The named store of cookies and storage that the view works with, as "persist:pages"; it lasts. */
  partition: string;
  src: string;
}

export interface WebView {
  /** The `id` in the host's events "web-signal", "web-key" and "web-open". */
  readonly id: number;
  /** Loads once it stands in the document, also while hidden. Moving it elsewhere loads its page anew. */
  readonly element: HTMLElement;
  /** The address shown; empty while there is no page. */
  url(): string;
  /** Anything but an http or https address leaves the view empty. */
  navigate(url: string): void;
  back(): void;
  forward(): void;
  canGoBack(): boolean;
  canGoForward(): boolean;
  reload(): void;
  /** Stops loading. A page that hangs, or never stops going on by itself, ends. */
  stop(): void;
  mute(on: boolean): void;
  /** Silences the page whatever else is said of its sound, and stops its films, until it is told to go on. */
  hold(on: boolean): void;
  /** Gives the page the keyboard, as does the element's own; one that hangs gets it once it answers. */
  focus(): void;
  /** Ends the view; everything after it does nothing. */
  remove(): void;
  /**
   * Runs a script in the page, which gives its last value; fails when there is no page. With a domain, no document
   * but one of the domain ever sees the script.
   */
  run(code: string, domain?: string): Promise<unknown>;
  on<Name extends keyof WebViewEvents>(event: Name, listener: (payload: WebViewEvents[Name]) => void): void;
}

/** The engine's view element. */
interface Frame extends GuardedFrame {
  src: string;
  partition: string;
  reload(): void;
  stop(): void;
  setAudioMuted(on: boolean): void;
}

/** Which of these an event has depends on its kind. */
interface FrameEvent extends Event {
  url: string;
  isTopLevel: boolean;
  /** Of a load that failed: the engine's name for it. */
  reason: string;
  request: { allow(): void; deny(): void };
  permission: string;
  window: { discard(): void };
}

/**
 * The made-up address that a view asks for in place of its page's: it tells the host which view this is. It lies
 * on a name below the page's own, which lets the engine use one process for both.
 */
interface Door {
  id: number;
  partition: string;
  url: string;
}

function pageEnd(): PageEnd | undefined {
  return (globalThis as unknown as Record<symbol, PageEnd | undefined>)[Symbol.for(PAGE_END)];
}

function doorTo({ id, partition, url }: Door): string {
  const { protocol, hostname } = new URL(url);
  // Numbers have no name below them.
  const host = /^[\d.]+$|^\[/.test(hostname) ? 'invalid' : hostname;
  return `${protocol}//${pageEnd()?.door}${host}/?${new URLSearchParams({ id: String(id), partition, url })}`;
}

/** `start` is how the names of this run's doors begin. */
export function readDoor(address: string, start: string | undefined): Door | null {
  const { hostname, searchParams } = new URL(address);
  if (!start || !hostname.startsWith(start)) return null;
  const text = (name: string) => searchParams.get(name) ?? '';
  return { id: Number(text('id')), partition: text('partition'), url: text('url') };
}

/** The address of the page behind a door; any other address is the page's own. */
const pageOf = (address: string) => readDoor(address, pageEnd()?.door)?.url ?? address;

/** Films in frames of other sites can't be reached: those are only silenced. */
const HOLD_FILMS = `for (const film of document.querySelectorAll('video, audio')) {
  if (film.paused) continue;
  film.pause();
  film.dataset.held = '';
}`;
const RELEASE_FILMS = `for (const film of document.querySelectorAll('[data-held]')) {
  delete film.dataset.held;
  film.play();
}`;

const BOX = 'foreign-page';

interface Box extends HTMLElement {
  /** Called when the element comes to stand in the document, and when it leaves it. */
  begin?: () => void;
  end?: () => void;
}

export const VIEW_RUN = 'shell:view-run';
export const VIEW_HEARS = 'shell:view-hears';
export const VIEW_WAYS = 'shell:view-ways';
export const VIEW_GO = 'shell:view-go';
export const VIEW_FILL = 'shell:view-fill';
export const VIEW_FILLS = 'shell:view-fills';
export const VIEW_TITLE = 'shell:view-title';

/** What the host tells of views, for the view it means. */
const retitled = new Map<number, (title: string) => void>();

/** What the document hears when a page's film fills the window, or no longer: the engine's views use an older name. */
export const FILM_CHANGE = 'webkitfullscreenchange';

/** Whether a page's film fills the window. */
const tellFilm = () => pageEnd()?.line.post(VIEW_FILLS, document.fullscreenElement !== null);

/** The box around the engine's element: an element that stands in the document anew begins a new page. */
function defineBox(): void {
  if (customElements.get(BOX)) return;
  customElements.define(
    BOX,
    class extends HTMLElement implements Box {
      begin?: () => void;
      end?: () => void;
      connectedCallback() {
        this.begin?.();
      }
      disconnectedCallback() {
        this.end?.();
      }
    },
  );
  for (const name of [FILM_CHANGE, 'webkitfullscreenerror']) {
    document.addEventListener(name, tellFilm);
  }
  // What gets the keyboard must be seen. A modal box is: it lies over the film, which stays as large below it.
  document.addEventListener('focusin', ({ target }) => {
    const box = document.fullscreenElement?.parentElement;
    const isSeen = box?.contains(target as Element) || (target as Element).closest(':modal');
    if (box && !isSeen) void document.exitFullscreen();
  });
  pageEnd()?.line.on(VIEW_TITLE, ({ id, title }: { id: number; title: string }) => retitled.get(id)?.(title));
}

/** What a page asks the program. */
const QUESTIONS = ['newwindow', 'dialog', 'permissionrequest'];
/**
 * Those that came when the page was gone. Any answer would end the whole window, and the engine gives one itself to a
 * question that nobody holds any more.
 */
const unanswered: Event[] = [];

/** The engine takes longer to make a view than a picture lasts, so the press that asks for one is answered first. */
const BEGIN_MS = 50;

let lastId = 0;

export function createWebView({ partition, src }: WebViewOptions): WebView {
  defineBox();
  lastId += 1;
  const id = lastId;
  const box = document.createElement(BOX) as Box;
  const listeners = new Map<keyof WebViewEvents, ((payload: never) => void)[]>();
  let frame: Frame | undefined;
  let guard: Guard | undefined;
  let wanted = src;
  let shown = '';
  let hasFailed = false;
  /** The engine's own page about a failure shows: it has a title, too, and the engine soon tries again behind it. */
  let isFailure = false;
  let canGo = { back: false, forward: false };
  /** Since the last look at where Back and Forward lead. */
  let hasMoved = false;
  let isFollowing = false;
  let isMuted = false;
  let isHeld = false;
  let beginning = 0;

  const tell = <Name extends keyof WebViewEvents>(name: Name, payload: WebViewEvents[Name]) => {
    for (const listener of listeners.get(name) ?? []) listener(payload as never);
  };

  /** What the engine's element tells; sub frames are left out. */
  const heard: Record<string, (event: FrameEvent, from: Frame) => void> = {
    loadstart({ url }, from) {
      // Before its first page the element takes no such word.
      from.setAudioMuted(isMuted || isHeld);
      hasFailed = false;
      tell('start', pageOf(url));
    },
    loadcommit({ url }) {
      shown = url;
      wanted = url;
      isFailure = hasFailed;
      hasMoved = true;
      void follow();
    },
    contentload: () => tell('ready', shown),
    loadstop: () => tell('stop', shown),
    loadabort({ url, reason }) {
      if (reason === 'ERR_ABORTED') return;
      hasFailed = true;
      tell('fail', { url: pageOf(url), reason });
    },
    newwindow(event) {
      event.preventDefault();
      event.window.discard();
    },
    permissionrequest(event, from) {
      const { permission, request } = event;
      if (permission !== 'fullscreen') {
        request.deny();
        return;
      }
      event.preventDefault();
      const answer = () => {
        if (from.isConnected) {
          request.allow();
          return;
        }
        unanswered.push(event);
        tellFilm();
      };
      ask(VIEW_FILL, undefined).then(answer, answer);
    },
  };

  /** Gives false when the view has begun anew meanwhile. */
  async function learnWays(name: string, data: unknown): Promise<boolean> {
    const asked = frame;
    const ways = await ask(name, data).catch(() => canGo);
    if (frame !== asked) return false;
    canGo = ways as typeof canGo;
    return true;
  }

  /** Tells of new addresses. A page may have them faster than anybody can look: those between are left out. */
  async function follow(): Promise<void> {
    if (isFollowing) return;
    isFollowing = true;
    while (hasMoved) {
      hasMoved = false;
      if (await learnWays(VIEW_WAYS, id)) tell('navigated', shown);
    }
    isFollowing = false;
  }

  function createFrame(): Frame {
    const made = document.createElement('controlledframe') as Frame;
    made.partition = partition;
    made.style.cssText = 'display:block;width:100%;height:100%';
    for (const [name, act] of Object.entries(heard)) {
      made.addEventListener(name, (event) => {
        if (frame === made && (event as FrameEvent).isTopLevel !== false) act(event as FrameEvent, made);
      });
    }
    for (const name of QUESTIONS) {
      made.addEventListener(name, (event) => {
        if (made.isConnected) return;
        event.preventDefault();
        unanswered.push(event);
      });
    }
    retitled.set(id, (title) => !isFailure && tell('title', title));
    return made;
  }

  const ask = async (name: string, data: unknown) => {
    const line = pageEnd()?.line;
    if (!line) throw new Error('No page can be shown here');
    return line.call(name, data);
  };
  const run = (code: string, domain?: string) => ask(VIEW_RUN, { id, code, domain });
  const go = (direction: Direction) => {
    // The next press may come before the page does.
    void learnWays(VIEW_GO, { id, direction });
    // It leads out of a page that hangs, wherever the keyboard is.
    void guard?.look();
  };
  const pageAnswers = () => guard?.pageAnswers() !== false;

  function clear(): void {
    box.replaceChildren();
    frame = undefined;
    guard = undefined;
    shown = '';
    isFailure = false;
    canGo = { back: false, forward: false };
    retitled.delete(id);
  }

  function load(url: string): void {
    wanted = url;
    if (!box.isConnected) return;
    const isPage = /^https?:/i.test(url) && URL.canParse(url);
    // Nothing waits for a page that hangs.
    if (!isPage || !pageAnswers()) clear();
    if (!isPage) return;
    frame ??= createFrame();
    frame.src = doorTo({ id, partition, url });
    if (frame.isConnected) return;
    box.append(edge(), frame, edge());
    guard = guardKeyboard(
      frame,
      // Nobody can ask the engine's own page while it tries again, but it never hangs.
      async (isInFrame) => isFailure || ask(VIEW_HEARS, { id, isInFrame }).catch(() => true),
    );
  }

  /** Behind a page's last link the Tab key would go on to the window's own buttons, where no remote's key works. */
  function edge(): HTMLElement {
    const element = document.createElement('span');
    element.style.position = 'absolute';
    element.tabIndex = 0;
    element.onfocus = () => frame?.focus();
    return element;
  }

  function begin(): void {
    if (!frame) load(wanted);
  }

  box.begin = () => {
    beginning = requestIdleCallback(begin, { timeout: BEGIN_MS });
  };
  box.end = () => {
    cancelIdleCallback(beginning);
    clear();
  };
  box.focus = () => {
    begin();
    if (pageAnswers()) frame?.focus();
  };

  return {
    id,
    element: box,
    url: () => shown,
    navigate: load,
    back: () => go('back'),
    forward: () => go('forward'),
    canGoBack: () => canGo.back && pageAnswers(),
    canGoForward: () => canGo.forward && pageAnswers(),
    reload() {
      if (pageAnswers()) frame?.reload();
      else {
        load(wanted);
        // It may hang again, which only shows while it has the keyboard.
        frame?.focus();
      }
    },
    stop: () => (pageAnswers() ? frame?.stop() : clear()),
    mute(on) {
      isMuted = on;
      frame?.setAudioMuted(isMuted || isHeld);
    },
    hold(on) {
      isHeld = on;
      frame?.setAudioMuted(isMuted || isHeld);
      run(on ? HOLD_FILMS : RELEASE_FILMS).catch(() => {});
    },
    focus: () => box.focus(),
    remove: () => box.remove(),
    run,
    on: (event, listener) => void listeners.set(event, [...(listeners.get(event) ?? []), listener as never]),
  };
}
