// What runs in each of the program's pages, and in the frames inside them, before their own scripts. It keeps
// the page where it is, lets pictures and media come from any server, and gives the page its line to the host.
import { dropEngineKeys } from './enginekeys.ts';

/** The line to the host, for the script that builds the page's bridge object. */
export interface HostLine {
  /** A request; fails with the host's error. */
  call(name: string, data?: unknown): Promise<unknown>;
  /** A one-way message. */
  post(name: string, data?: unknown): void;
  /** A one-way message that is there before any request that the page makes next. */
  postFirst(name: string, data?: unknown): void;
  on(event: string, listener: (payload: never) => void): void;
}

/** What the host calls in the page, and the line for the shell's own code there. */
export interface PageEnd {
  answer(id: number, ok: boolean, value: unknown): void;
  event(name: string, payload: unknown): void;
  line: HostLine;
  /** How the names begin that a view first asks for. */
  door: string;
}

/** The shell writes it in front of the script. */
declare const DOOR: string;

export const PAGE_END = 'parlune.shell';
export const HOST_CALL = 'hostCall';
/** A made-up address: a message is posted to what begins with it. */
export const HOST_ADDRESS = 'https://host.invalid/?';
/** Messages that the shell keeps to itself. */
export const RESIZED = 'shell:resized';
export const IN_FRONT = 'shell:in-front';
export const STATE = 'shell:state';
export const OPEN_LINK = 'shell:open';

const isOutside = (url: string | null) => /^https?:/i.test(url ?? '');

/** The page is isolated, so pictures and media of other servers load only when asked for openly. */
function loadOpenly(): void {
  const open = (element: Element) => {
    if (isOutside(element.getAttribute('src')) && !element.hasAttribute('crossorigin')) {
      element.setAttribute('crossorigin', 'anonymous');
    }
  };
  for (const type of [HTMLImageElement, HTMLMediaElement]) {
    const src = Object.getOwnPropertyDescriptor(type.prototype, 'src')!;
    Object.defineProperty(type.prototype, 'src', {
      ...src,
      set(this: HTMLImageElement | HTMLMediaElement, url: string) {
        if (isOutside(url) && this.crossOrigin === null) this.crossOrigin = 'anonymous';
        src.set?.call(this, url);
      },
    });
  }
  new MutationObserver((changes) => {
    for (const change of changes) {
      for (const node of change.addedNodes) {
        if (!(node instanceof Element)) continue;
        if (node.matches('img,video,audio')) open(node);
        for (const element of node.querySelectorAll('img,video,audio')) open(element);
      }
    }
  }).observe(document, { childList: true, subtree: true });
}

/** The page never leaves itself: an outside address goes to the system's browser, anything else nowhere. */
function stay(post: HostLine['post']): void {
  const leave = (url: string) => {
    if (isOutside(url)) post(OPEN_LINK, url);
  };
  window.open = (url) => {
    leave(new URL(String(url ?? ''), location.href).href);
    return null;
  };
  addEventListener(
    'click',
    (event) => {
      const link = (event.target as Element | null)?.closest?.('a[href]') as HTMLAnchorElement | null;
      if (!link?.target || link.target === '_self') return;
      event.preventDefault();
      leave(link.href);
    },
    true,
  );
  navigation.addEventListener('navigate', (event) => {
    if (event.hashChange || event.navigationType === 'reload' || !event.cancelable) return;
    const { origin, pathname } = new URL(event.destination.url);
    if (origin === location.origin && pathname === location.pathname) return;
    event.preventDefault();
    leave(event.destination.url);
  });
}

/** Null in a frame inside the page, which gets no line to the host. */
export function preparePage(): HostLine | null {
  const page = globalThis as unknown as Record<string, unknown>;
  const send = page[HOST_CALL] as ((text: string) => void) | undefined;
  delete page[HOST_CALL];
  loadOpenly();
  dropEngineKeys();
  if (window !== window.top || !send) return null;

  const waiting = new Map<number, { resolve(value: unknown): void; reject(error: Error): void }>();
  const listeners = new Map<string, ((payload: never) => void)[]>();
  let lastId = 0;
  let lastFirst = '';
  // Id 0 marks a message that nobody waits for.
  const line: HostLine = {
    post: (name, data) => send(JSON.stringify([0, name, data])),
    postFirst(name, data) {
      const text = JSON.stringify([0, name, data]);
      if (text === lastFirst) return;
      lastFirst = text;
      // The host hears of requests to other servers in the order in which the page makes them.
      const address = HOST_ADDRESS + encodeURIComponent(text);
      fetch(address, { method: 'POST' }).catch(() => {});
    },
    call: (name, data) =>
      new Promise((resolve, reject) => {
        lastId += 1;
        waiting.set(lastId, { resolve, reject });
        send(JSON.stringify([lastId, name, data]));
      }),
    on: (event, listener) => void listeners.set(event, [...(listeners.get(event) ?? []), listener]),
  };
  const end: PageEnd = {
    line,
    door: DOOR,
    answer(id, ok, value) {
      const call = waiting.get(id);
      waiting.delete(id);
      if (ok) call?.resolve(value);
      else call?.reject(new Error(String(value)));
    },
    event(name, payload) {
      for (const listener of listeners.get(name) ?? []) listener(payload as never);
    },
  };
  Object.defineProperty(globalThis, Symbol.for(PAGE_END), { value: end });
  stay(line.post);
  const tellSize = () => line.post(RESIZED, [outerWidth, outerHeight, screen.availWidth, screen.availHeight]);
  addEventListener('resize', tellSize);
  addEventListener('DOMContentLoaded', tellSize);
  // When the keyboard goes into a foreign page, the window is still in front.
  const tellFront = () => line.post(IN_FRONT, document.hasFocus());
  addEventListener('focus', tellFront);
  addEventListener('blur', tellFront);
  line.on(STATE, (state: string) => {
    document.documentElement.dataset.window = state;
  });
  return line;
}
