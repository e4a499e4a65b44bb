// The engine writes its storage up to a minute late, and a damaged profile takes all of it. So the host gets a copy
// of every change at once, and each start puts back what the storage lacks or has older.
import type { Change } from '../../bridge.ts';

/** How far the storage itself has come: the number of its last change. */
const COUNT = 'changes';

interface CopyParts {
  storage: Storage;
  /** Writes whatever it takes. */
  put(key: string, text: string): unknown;
  /** Whether an entry is worth a copy. */
  isCopied(key: string): boolean;
}

/** Answers what tells the host of a change: an entry's new text, or null when it was removed. */
export function keepCopy({ storage, put, isCopied }: CopyParts): (key: string, text: string | null) => void {
  // While the window's modules load, not even the name is there.
  const { pc } = globalThis;
  if (!pc?.keep) return () => {};
  const { keep, kept = [] } = pc;
  const own = Number(storage.getItem(COUNT)) || 0;
  const newest = kept.reduce((most, [number]) => Math.max(most, number), 0);
  let count = Math.max(own, newest);

  function tell(key: string, text: string | null): void {
    if (key === COUNT || !isCopied(key)) return;
    count += 1;
    keep([count, key, text]);
    put(COUNT, String(count));
  }

  function takeOrTell([number, key, text]: Change): void {
    if (!isCopied(key)) {
      // An older version told of it.
      if (text !== null) keep([number, key, null]);
      return;
    }
    const found = storage.getItem(key);
    if (found === text) return;
    const isNewer = number > own || (found === null && newest >= own);
    if (!isNewer) tell(key, found);
    else if (text === null) storage.removeItem(key);
    else put(key, text);
  }

  for (const change of kept) takeOrTell(change);
  const known = new Set(kept.map(([, key]) => key));
  const keys = Array.from({ length: storage.length }, (_, index) => storage.key(index) ?? '');
  for (const key of keys) if (!known.has(key)) tell(key, storage.getItem(key));
  put(COUNT, String(count));
  // What the games and the radio's page keep, each in a frame of its own.
  addEventListener('storage', ({ key, newValue }) => {
    if (key) tell(key, newValue);
  });
  return tell;
}
