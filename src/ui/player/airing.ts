// What a player shows of an own channel's schedule at a moment, given what it shows already.
import { timeText, youtubeId } from '../frame/util.ts';
import { fillerFor } from '../schedule/lists.ts';
import { type ChannelSettings, whatsOn } from '../schedule/schedule.ts';

export interface Item {
  url: string;
  /** When it began by the schedule; null for a live item or a filler. */
  zero: number | null;
}

/** Where a player stands in the schedule of its channel. */
export interface Airing {
  /** What streams now. */
  scheduled?: Item | undefined;
  /** What reached its end. */
  ended?: Item | undefined;
  /** The filler in its place, and the one before. */
  fillerUrl?: string | undefined;
  lastFiller?: string | undefined;
}

export type Plan =
  /** Goes on as it is. */
  | { show: 'same' }
  | { show: 'message'; text: string }
  | { show: 'page'; url: string }
  | { show: 'stream'; item: Item; airing: Airing };

export interface Situation {
  /** The channel's name. */
  name: string;
  settings: ChannelSettings | undefined;
  now: number;
  airing: Airing;
  /** A filler plays and is not over. */
  isFilling: boolean;
  /** A stream is in place, playing or starting. */
  isStreaming: boolean;
  /** The page for a run of videos, where it may show. */
  runPage(): string | undefined;
}

const STARTING_MS = 5000;
const SOONEST_MS = 1000;
const LATEST_MS = 60_000;
/** What is left of a programme that ended early is filled when it is longer than this. */
const WORTH_FILLING_MS = 3000;

const isSame = (item: Item | undefined, { url, zero }: Item) => item?.url === url && item.zero === zero;

/** The plan, and the milliseconds until the next look at the schedule. */
export function planFor(situation: Situation): readonly [Plan, number] {
  const { name, settings, now, airing } = situation;
  if (!settings)
    return [{ show: 'message', text: `${name} is starting. Please wait a moment.` }, STARTING_MS];
  const on = whatsOn(settings, now);
  const waitTo = (moment: number) => Math.min(LATEST_MS, Math.max(SOONEST_MS, moment - now));

  if (on.off) {
    const next = on.next && on.nextAt ? ` Next: ${on.next.title} at ${timeText(on.nextAt)}.` : '';
    return [{ show: 'message', text: `${name} is off air right now.${next}` }, waitTo(on.nextAt ?? Infinity)];
  }

  const { url, secs = 0 } = on.video;
  const wait = waitTo(on.until);
  if (youtubeId(url)) {
    const page = situation.runPage();
    const text = `Movie trailers and music videos are on now. Open ${name} to watch them.`;
    return [page ? { show: 'page', url: page } : { show: 'message', text }, wait];
  }

  const item: Item = { url, zero: secs > 0 ? now - on.offset : null };
  // The same video may follow itself: only the airing that ended is over.
  const isOver = isSame(airing.ended, item);
  if (isOver && on.offset > 0) {
    if (situation.isFilling) return [{ show: 'same' }, wait];
    const left = on.until - now;
    const filler = left > WORTH_FILLING_MS && fillerFor(settings, left, now, airing.lastFiller ?? null)?.url;
    if (filler) {
      const filling = { url: filler, zero: null };
      const next = { ...airing, fillerUrl: filler, lastFiller: filler, scheduled: filling };
      return [{ show: 'stream', item: filling, airing: next }, wait];
    }
    if (item.zero !== null) return [{ show: 'same' }, wait];
  }

  // What has no length plays until something else begins: when it ends before, it is started again.
  if (!isOver && isSame(airing.scheduled, item) && situation.isStreaming) return [{ show: 'same' }, wait];
  return [{ show: 'stream', item, airing: { lastFiller: airing.lastFiller, scheduled: item } }, wait];
}
