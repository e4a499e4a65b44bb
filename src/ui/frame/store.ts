// The window's key-value store over the engine's local storage, and downloads whose last good copy is kept.
import { readText } from '../../body.ts';
import { keepCopy } from './copy.ts';
import { keepLarge, LARGE, readLarge } from './largetexts.ts';

export const PREFIX = 'tlv.';
const CACHE = `${PREFIX}cache.`;
/** What can be had again, or comes back with use: downloads, and the visited pages. */
const SPARE = [CACHE, `${PREFIX}mychannels`, `${PREFIX}sponsors.list`, `${PREFIX}browser.history`];
const isSpare = (key: string) => SPARE.some((start) => key.startsWith(start));
/** The engine keeps 5.2 million letters in all. The rest is for what the viewer chose, and for saved games. */
const MOST_SPARE = 4_000_000;

/** A download that brings nothing for this long has failed. */
const SILENCE_MS = 20_000;
/** Far more than any list has. */
const MOST_BYTES = 50_000_000;

/** Storage that lasts as long as the process: where no page is, as in tests. */
function memoryStorage(): Storage {
  const entries = new Map<string, string>();
  return {
    get length() {
      return entries.size;
    },
    key: (index) => [...entries.keys()][index] ?? null,
    getItem: (name) => entries.get(name) ?? null,
    setItem: (name, text) => void entries.set(name, String(text)),
    removeItem: (name) => void entries.delete(name),
    clear: () => entries.clear(),
  };
}

export const storage: Storage = globalThis.localStorage ?? memoryStorage();

/** As in "[object Array]". */
const kindOf = (value: unknown): string => Object.prototype.toString.call(value);

/** Nothing that is kept comes near it, and far below it whoever goes through a value fills the call stack. */
const DEEPEST = 100;
const isDeeper = (value: unknown, levels = DEEPEST): boolean =>
  value instanceof Object && (!levels || Object.values(value).some((inner) => isDeeper(inner, levels - 1)));

/**
 * The value kept under a name, or the fallback when there is none, it can't be read, or it is of another kind than
 * the fallback: a damaged value must not come back at every start. Never throws.
 */
export function get<Value>(name: string, fallback: Value): Value;
export function get<Value>(name: string): Value | undefined;
export function get<Value>(name: string, fallback?: Value): Value | undefined {
  try {
    const text = storage.getItem(PREFIX + name);
    if (text === null) return fallback;
    const value = JSON.parse(text) as Value;
    if (isDeeper(value)) return fallback;
    return fallback === undefined || kindOf(value) === kindOf(fallback) ? value : fallback;
  } catch {
    return fallback;
  }
}

/** The texts of a list that is kept under a name; none when there is no such list. */
export function getTexts(name: string): string[] {
  const kept = get<unknown>(name);
  return Array.isArray(kept) ? kept.filter((text) => typeof text === 'string' && text !== '') : [];
}

/** What can be had again, with its length, the shortest first. */
function spare(): (readonly [key: string, length: number])[] {
  const keys = Array.from({ length: storage.length }, (_, index) => storage.key(index) ?? '');
  return keys
    .filter(isSpare)
    .map((key) => [key, storage.getItem(key)?.length ?? 0] as const)
    .sort(([, a], [, b]) => a - b);
}

/** Games write past this file, so there must be room before they need it. */
function leaveRoom(): void {
  let total = 0;
  for (const [key, length] of spare()) {
    total += length;
    if (total > MOST_SPARE) storage.removeItem(key);
  }
}

/**
 * What the viewer chose counts more than what can be had again: when the storage is full, that makes room, the longest
 * first. False when there is none all the same.
 */
function put(key: string, text: string): boolean {
  const tryIt = () => {
    try {
      storage.setItem(key, text);
      return true;
    } catch {
      return false;
    }
  };
  if (tryIt()) return true;
  if (isSpare(key)) return false;
  return spare()
    .reverse()
    .some(([other]) => {
      storage.removeItem(other);
      return tryIt();
    });
}

const tellHost = keepCopy({ storage, put, isCopied: (key) => !isSpare(key) });
leaveRoom();

/** Writes under a full key of the local storage. False when there is no room for it. */
export function write(key: string, text: string): boolean {
  // Most downloads are the same as last time.
  if (storage.getItem(key) === text) return true;
  const isWritten = put(key, text);
  if (isSpare(key)) leaveRoom();
  else if (isWritten) tellHost(key, text);
  return isWritten;
}

/** What a screen says when `set` answers false. */
export const NOT_KEPT = "There's no room left to keep that.";

/** Keeps a value under a name. Never throws: false when there is no room for it. */
export function set(name: string, value: unknown): boolean {
  return write(PREFIX + name, JSON.stringify(value) ?? 'null');
}

export function remove(name: string): void {
  storage.removeItem(PREFIX + name);
  tellHost(PREFIX + name, null);
}

interface CachedOptions {
  /** Answers the parsed JSON instead of the text. */
  json?: boolean;
  /** False for a text that is no such list at all: it then counts as a failed download. */
  isGood?(text: string): boolean;
  /** The download failed: the answer is the last good copy. */
  onOldCopy?(): void;
}

/** Reads the whole body, however long it takes, as long as something keeps coming. */
export async function download(
  url: string,
  request: RequestInit = {},
  silenceMs = SILENCE_MS,
): Promise<string> {
  const stop = new AbortController();
  const silent = () => stop.abort(new Error('The server stopped answering'));
  let timer = setTimeout(silent, silenceMs);
  try {
    const answer = await fetch(url, { ...request, cache: 'no-store', signal: stop.signal });
    if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
    return await readText(answer, MOST_BYTES, () => {
      clearTimeout(timer);
      timer = setTimeout(silent, silenceMs);
    });
  } finally {
    clearTimeout(timer);
    // An answer that is not wanted any more must not go on arriving.
    stop.abort();
  }
}

/** The fresh text of an address, or the last good one when the download fails. */
export async function fetchCached(
  key: string,
  url: string,
  options?: CachedOptions & { json?: false },
): Promise<string>;
export async function fetchCached<Value>(
  key: string,
  url: string,
  options: CachedOptions & { json: true },
): Promise<Value>;
export async function fetchCached(key: string, url: string, options: CachedOptions = {}): Promise<unknown> {
  const read = (text: string): unknown => (options.json ? JSON.parse(text) : text);
  try {
    const text = await download(url);
    if (options.isGood && !options.isGood(text)) throw new Error('The server sent something else');
    const value = read(text);
    if (text.length < LARGE) write(CACHE + key, text);
    else {
      storage.removeItem(CACHE + key);
      void keepLarge(key, text);
    }
    return value;
  } catch (error) {
    const kept = storage.getItem(CACHE + key) ?? (await readLarge(key));
    if (kept === null) throw error;
    options.onOldCopy?.();
    return read(kept);
  }
}
