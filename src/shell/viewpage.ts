// What runs in every document of a foreign page, in a world that the page can't reach: it keeps the remote's
// keys and the page's signals for the program.

import { dropEngineKeys } from './enginekeys.ts';

export const VIEW_CALL = 'tellHost';
export const VIEW_WORLD = 'shell';

const STALE_MS = 2000;
/** Addresses that lead to a page. */
const PAGES = /^(https?|about|blob|data|javascript):/i;

/** What a document tells the host. */
export type PageNews = { key: string; repeat: boolean } | { signal: string } | { title: string };

interface PageRules {
  /** The key to take from the page, by the name under which the program gets it; null leaves it to the page. */
  key(partition: string, event: KeyboardEvent): string | null;
  /** The signal that an address stands for; null when it is an ordinary address. */
  signal(url: string): string | null;
}

/** The store that the view works with. The shell writes it in front of the script. */
declare const PARTITION: string;

function watchTitle(tell: (news: PageNews) => void): void {
  let last = '';
  const look = () => {
    if (document.title && document.title !== last) tell({ title: document.title });
    last = document.title;
  };
  const watch = () => {
    look();
    new MutationObserver(look).observe(document.head, {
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
  addEventListener(
    'keydown',
    (event) => {
      const key = event.isTrusted ? rules.key(PARTITION, event) : null;
      if (!key) return;
      take(event);
      taken.add(event.code);
      // What was pressed while the page hung comes too late to mean anything.
      if (performance.now() - event.timeStamp < STALE_MS) tell({ key, repeat: event.repeat });
    },
    true,
  );
  addEventListener('keyup', (event) => void (taken.delete(event.code) && take(event)), true);

  dropEngineKeys();

  navigation.addEventListener('navigate', (event) => {
    const { url } = event.destination;
    if (PAGES.test(url)) return;
    // Nothing but a signal is meant for anybody outside the page, such as the user's mail program.
    event.preventDefault();
    const signal = rules.signal(url);
    if (signal) tell({ signal });
  });
  if (window === window.top) watchTitle(tell);
}
