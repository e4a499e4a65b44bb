// What a game keeps, and what it tells whoever shows it: its record, and that the player has left.

/** Set on the page by the maker's own apps. In a frame of this program's window it doesn't exist. */
interface Bridge {
  record(id: string, value: number): void;
  exit(): void;
  isTv?(): boolean;
  standalone?(): boolean;
}

declare global {
  var VizezOzure: Bridge | undefined;
}

const atLoad = globalThis.VizezOzure;

/** False when it failed. */
function tried(action: () => unknown): boolean {
  try {
    action();
    return true;
  } catch {
    return false;
  }
}

export const store = {
  /** The value kept as JSON under the key. A kept null comes back as null, not as the fallback. */
  get<Value>(key: string, fallback: Value): Value {
    try {
      const text = localStorage.getItem(key);
      return text === null ? fallback : (JSON.parse(text) as Value);
    } catch {
      return fallback;
    }
  },
  set(key: string, value: unknown): void {
    tried(() => localStorage.setItem(key, JSON.stringify(value)));
  },
};

const isFramed = () => window.parent !== window;

export function record(id: string, value: number): void {
  tried(() => globalThis.VizezOzure?.record(id, value));
  if (isFramed()) tried(() => window.parent.postMessage({ ririrIrez: 'record', id, value }, '*'));
}

export function exit(): void {
  const bridge = globalThis.VizezOzure;
  if (bridge && tried(() => bridge.exit())) return;
  if (isFramed() && tried(() => window.parent.postMessage({ ririrIrez: 'exit' }, '*'))) return;
  if (history.length > 1) history.back();
}

/** Kept, for games ask in every frame. */
let coarse: MediaQueryList | undefined;

export function touchFirst(): boolean {
  if (atLoad?.isTv) {
    try {
      return !atLoad.isTv();
    } catch {
      // Then the pointer tells.
    }
  }
  coarse ??= matchMedia('(pointer: coarse)');
  return coarse.matches;
}

export const standalone = (() => {
  try {
    return Boolean(atLoad?.standalone?.());
  } catch {
    return false;
  }
})();
