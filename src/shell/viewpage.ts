// What runs in every document of a foreign page, in a world that the page can't reach: it keeps the remote's
// keys and the page's signals for the program.

import { dropEngineKeys } from './enginekeys.ts';
import { PATIENCE_MS } from './guard.ts';

export const VIEW_CALL = 'tellHost';
export const VIEW_WORLD = 'shell';

/** No page needs a longer address, nor a title that nobody reads to its end. */
export const LONGEST_ADDRESS = 65_536;
const LONGEST_TITLE = 200;
const TITLE_MS = 500;
/** Addresses that lead to a page. */
const PAGES = /^(https?|about|blob|data|javascript):/i;
/** Those that hold what they lead to. */
const INSIDE = /^(data|javascript):/i;

/** What a document tells the host. */
export type PageNews =
  | { key: string; repeat: boolean }
  | { signal: string }
  | { title: string }
  /** The viewer did something in the page. */
  | { pressed: true }
  /** A PDF file got the keyboard, but its frames can't be reached from there. */
  | { file: true };

interface PageRules {
  /** The key to take from the page, by the name under which the program gets it; null leaves it to the page. */
  key(partition: string, event: KeyboardEvent): string | null;
  /** The signal that an address stands for; null when it is an ordinary address. */
  signal(url: string): string | null;
}

/** The store that the view works with. The shell writes it in front of the script. */
declare const PARTITION: string;

/**
 * Runs in the page's own world, as text, so it uses nothing from around it. What would open a box of the engine's over
 * the program answers as if the viewer had closed it at once. Left to the engine, endless boxes and requests for
 * credentials would end more than the page.
 */
export function openNoBoxes(): void {
  const answers = { alert: undefined, confirm: false, prompt: null, print: undefined };
  for (const [name, answer] of Object.entries(answers)) {
    Object.defineProperty(window, name, { value: () => answer });
  }
  // The host would have to hear all that is written there.
  for (const [name, write] of Object.entries(console)) {
    if (typeof write === 'function' && name !== 'createTask') {
      Object.defineProperty(console, name, { value: () => {} });
    }
  }
  // What goes wrong in the page is written there, too.
  for (const name of ['error', 'unhandledrejection']) {
    addEventListener(name, (event) => event.preventDefault(), true);
  }
  // Without this answer the engine's viewer of PDF files runs no scripts of theirs, whose boxes nothing here stops.
  Reflect.deleteProperty(Object(Reflect.get(window, 'chrome')), 'contentSettings');
  // Only secured pages have them.
  if (!window.CredentialsContainer) return;
  for (const name of ['create', 'get']) {
    Object.defineProperty(CredentialsContainer.prototype, name, { value: async () => null });
  }
  // Sites then offer other ways to sign in.
  Reflect.deleteProperty(window, 'PublicKeyCredential');
}

/**
 * Runs there, too. While a list, a calendar or a choice of colours is open, it gets all keys, and each of them, Escape
 * as well, lets the page open the next one. So a press in the page itself opens one of them and no more.
 */
export function openOneList(): void {
  const { apply } = Reflect;
  let isPressed = false;
  const mayOpen = () => {
    const was = isPressed;
    isPressed = false;
    return was;
  };
  for (const name of ['keydown', 'pointerdown']) {
    addEventListener(
      name,
      ({ isTrusted }) => {
        if (isTrusted) isPressed = true;
      },
      true,
    );
  }
  for (const { prototype } of [HTMLInputElement, HTMLSelectElement]) {
    const { showPicker } = prototype;
    Object.defineProperty(prototype, 'showPicker', {
      value() {
        if (mayOpen()) apply(showPicker, this, []);
      },
    });
  }
  // A click that a script makes opens the colours.
  addEventListener(
    'click',
    (event) => {
      const [place] = event.composedPath();
      if (place instanceof HTMLInputElement && place.type === 'color' && !mayOpen()) event.preventDefault();
    },
    true,
  );
}

/**
 * Runs there, too. The engine carries the name that a page gives to a new window through the host and the program's own
 * window, and one of a hundred million letters would hold them for long: such a name counts as none.
 */
export function openNoGiants(): void {
  const { apply } = Reflect;
  const isGiant = (name: unknown) => String(name).length > 1000;
  const rename = (place: unknown) => {
    const link = place as HTMLAnchorElement;
    if (typeof link.target === 'string' && isGiant(link.target)) link.target = '_blank';
  };
  window.open = new Proxy(window.open, {
    apply: (open, self, [url, name, ...rest]) =>
      apply(open, self, [url, isGiant(name) ? '_blank' : name, ...rest]),
  });
  // A link that stands in no document has its click to itself.
  HTMLElement.prototype.click = new Proxy(HTMLElement.prototype.click, {
    apply(click, self, rest) {
      rename(self);
      apply(click, self, rest);
    },
  });
  addEventListener('click', (event) => event.composedPath().forEach(rename), true);
}

/** Also runs alone, as text. */
export function focusFile(): void {
  document.querySelector<HTMLElement>('embed[full-frame]')?.focus();
}

function watchTitle(tell: (news: PageNews) => void): void {
  let last = '';
  let isWaiting = false;
  const look = () => {
    isWaiting = false;
    const title = document.title.slice(0, LONGEST_TITLE);
    if (title && title !== last) tell({ title });
    last = title;
  };
  const lookSoon = () => {
    if (!isWaiting) setTimeout(look, TITLE_MS);
    isWaiting = true;
  };
  const watch = () => {
    look();
    new MutationObserver(lookSoon).observe(document.head, {
      childList: true,
      subtree: true,
      characterData: true,
    });
  };
  addEventListener('DOMContentLoaded', watch, { once: true });
}

export function watchPage(rules: PageRules): void {
  const send = (globalThis as unknown as Record<string, (text: string) => void>)[VIEW_CALL];
  const tell = (news: PageNews) => send?.(JSON.stringify(news));
  /** Keys that are down and were taken: the page must not see them let go either. */
  const taken = new Set<string>();

  const take = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  function pressed(event: KeyboardEvent): void {
    if (!event.isTrusted) return;
    const key = rules.key(PARTITION, event);
    if (!key) {
      tell({ pressed: true });
      return;
    }
    take(event);
    taken.add(event.code);
    // What was pressed while the page hung comes too late to mean anything.
    if (performance.now() - event.timeStamp < PATIENCE_MS) tell({ key, repeat: event.repeat });
  }
  const released = (event: KeyboardEvent) => void (taken.delete(event.code) && take(event));
  const clicked = (event: Event) => void (event.isTrusted && tell({ pressed: true }));

  function listen(): void {
    addEventListener('keydown', pressed, true);
    addEventListener('keyup', released, true);
    addEventListener('pointerdown', clicked, true);
    dropEngineKeys();
  }
  listen();
  // A page that writes itself anew, as with document.write, takes away all that listens there.
  new MutationObserver(listen).observe(document, { childList: true });

  // The engine's viewer of PDF files has a button for printing. No key closes its box once somebody clicks beside it.
  const isPrinting = (event: Event) =>
    event.composedPath().some((place) => (place as Element).id === 'print');
  if (location.protocol === 'chrome-extension:') {
    addEventListener('click', (event) => void (isPrinting(event) && take(event)), true);
  }
  // Its innermost frame draws the file, which otherwise scrolls by keys only once somebody has clicked into it.
  addEventListener('load', focusFile);
  if (document.contentType === 'application/pdf') addEventListener('focus', () => tell({ file: true }));

  navigation.addEventListener('navigate', (event) => {
    const { url } = event.destination;
    if (url.length > LONGEST_ADDRESS && !INSIDE.test(url)) {
      // The view's history would carry it along to the host and the window with every step.
      event.preventDefault();
      return;
    }
    if (PAGES.test(url)) return;
    // Nothing but a signal is meant for anybody outside the page, such as the user's mail program.
    event.preventDefault();
    const signal = rules.signal(url);
    if (signal) tell({ signal });
  });
  if (window === window.top) watchTitle(tell);
}
