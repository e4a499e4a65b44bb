// Which keys of a foreign page belong to the program, and what such a page tells it. This runs inside those
// pages too, so nothing else is imported here.

/**
 * The store of the browser section, and the beginning of those of the cameras' own page: each account has one. Every
 * other view shows a channel or a video.
 */
const BROWSER_PARTITION = 'persist:browser';
export const WYZE_PARTITION = 'persist:wyze';

export type ViewKind = 'page' | 'browser' | 'wyze';

export function kindOf(partition: string): ViewKind {
  if (partition === BROWSER_PARTITION) return 'browser';
  return partition.startsWith(WYZE_PARTITION) ? 'wyze' : 'page';
}

/** People type and scroll in the browser and on the cameras' page; the channel pages keep no key of the remote's. */
const KEYS: Record<ViewKind, ReadonlySet<string>> = {
  page: new Set([
    ...['ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'Escape', 'Backspace', 'F11', 'F', 'f'],
    ...'0123456789',
  ]),
  browser: new Set(['Escape', 'F6', 'F11']),
  wyze: new Set(['Escape', 'ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'F11']),
};
const ADDRESS_BOX = 'F6';

type PressedKey = Pick<KeyboardEvent, 'type' | 'key' | 'ctrlKey' | 'metaKey' | 'altKey'>;

/** The name under which the window gets a key pressed in a view; null when the page keeps it. */
export function webKey(kind: ViewKind, { type, key, ctrlKey, metaKey, altKey }: PressedKey): string | null {
  if (type !== 'keydown') return null;
  const letter = key.toLowerCase();
  const isAddress = ((ctrlKey || metaKey) && letter === 'l') || (altKey && letter === 'd');
  if (kind === 'browser' && isAddress) return ADDRESS_BOX;
  return KEYS[kind].has(key) ? key : null;
}

/** What a channel's page says by going to an address of the program's own scheme: "fallback" or "done". */
export function signalOf(url: string): string | null {
  return /^orbvue:\/\/([a-z]+)/i.exec(url)?.[1]?.toLowerCase() ?? null;
}
