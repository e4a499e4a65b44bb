// Small pure rules that many parts of the window share. The TV app follows the same ones, so that keys and
// texts worked out here match those it keeps in the cloud project.

/** In milliseconds. */
export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** A channel's name without what people write in different ways: spaces, signs, capitals, a final "HD". */
export function nameKey(name: string | undefined): string {
  return (name ?? '')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '')
    .replace(/hd$/, '');
}

/** The TV app's record key of a text: its 32-bit hash in hexadecimal. */
export function javaHashHex(text: string): string {
  let hash = 0;
  for (let index = 0; index < text.length; index += 1)
    hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0;
  return (hash >>> 0).toString(16);
}

/** The web address that a person meant, or null. */
export function siteUrl(typed: string | undefined): string | null {
  const text = (typed ?? '').trim();
  if (!text || /\s/.test(text)) return null;
  const host =
    text
      .replace(/^https?:\/\//, '')
      .split('/')[0]
      ?.split('?')[0] ?? '';
  if (!/^([a-z0-9-]+\.)+[a-z]{2,}$/i.test(host)) return null;
  return /^https?:\/\//.test(text) ? text : `https://${text}`;
}

/** The local calendar day, "yyyy-MM-dd": such keys sort as text in calendar order. */
export function today(moment: number = Date.now()): string {
  const date = new Date(moment);
  const two = (number: number) => String(number).padStart(2, '0');
  return `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

const YOUTUBE =
  /^https?:\/\/(?:(?:www\.|m\.)?youtube\.com\/(?:watch\?(?:[^#]*&)?v=|embed\/|shorts\/|live\/)|(?:www\.|m\.)?youtu\.be\/)([\w-]{11})/;

/** The id of the YouTube video that an address names, or null. */
export function youtubeId(url: string | undefined): string | null {
  return YOUTUBE.exec(url ?? '')?.[1] ?? null;
}

/** The first one of all that share a key. */
/** Makes a test that only the first item with each key passes. */
export function isFirst<Item>(keyOf: (item: Item) => string): (item: Item) => boolean {
  const taken = new Set<string>();
  return (item) => {
    const key = keyOf(item);
    return !taken.has(key) && Boolean(taken.add(key));
  };
}

export const firstOfEach = <Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] =>
  items.filter(isFirst(keyOf));

export function groupBy<Item>(items: readonly Item[], keyOf: (item: Item) => string): Map<string, Item[]> {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

/** How often each value occurs. */
export function count<Value>(values: Iterable<Value>): Map<Value, number> {
  const counts = new Map<Value, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return counts;
}

/** The first letters of a name's first two words. */
export function initials(name: string | undefined): string {
  const words = (name ?? '').split(/[\s_-]+/).filter(Boolean);
  return words
    .slice(0, 2)
    .map((word) => [...word][0]?.toUpperCase())
    .join('');
}

/** As in "1 channel" or "3 channels". */
export const counted = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;

/** At most so many 16-bit units of a text, without half a character at the end, which no database takes. */
export function shorten(text: string, length: number): string {
  return text.slice(0, length).replace(/[\ud800-\udbff]$/, '');
}

/** Kept, because making one takes longer than all else in a drawing. */
const formats = new Map<string, Intl.DateTimeFormat>();

/** A moment as the viewer writes it, on the viewer's own clock unless a zone is named. */
export function momentText(moment: number, parts: Intl.DateTimeFormatOptions): string {
  // The computer may have moved to another zone since.
  const key = `${new Date(moment).getTimezoneOffset()} ${JSON.stringify(parts)}`;
  const format = formats.get(key) ?? new Intl.DateTimeFormat([], parts);
  formats.set(key, format);
  return format.format(moment);
}

/** The time of day. */
export const timeText = (moment: number, timeZone?: string) =>
  momentText(moment, { hour: 'numeric', minute: '2-digit', timeZone });

/** A length of time in whole minutes, as "1 h 20 min"; empty for none. */
export function durationText(minutes: number): string {
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  return [hours && `${hours} h`, rest && `${rest} min`].filter(Boolean).join(' ');
}

/**
 * Tells how long ago it was made, also after somebody has set the clock back. The other measure of time stands
 * still while the computer sleeps.
 */
export function stopwatch(): () => number {
  const [date, steady] = [Date.now(), performance.now()];
  return () => Math.max(Date.now() - date, performance.now() - steady);
}

/** Those who want to hear of a change, told in the order in which they came. */
export function listeners() {
  const all = new Set<() => void>();
  return {
    /** Returns what takes the listener away again. */
    add(listener: () => void): () => void {
      all.add(listener);
      return () => void all.delete(listener);
    },
    /** Reaches those that were there before. One that fails is reported and doesn't keep it from the others. */
    tell(): void {
      for (const listener of [...all]) {
        try {
          if (all.has(listener)) listener();
        } catch (error) {
          queueMicrotask(() => {
            throw error;
          });
        }
      }
    },
  };
}
