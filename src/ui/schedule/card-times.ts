// When the programme cards of an own channel come up and go. Only its schedule and the clock decide, so all
// screens that show the channel agree.
import { durationText, MINUTE } from '../frame/util.ts';
import { isBreak, walk } from './lists.ts';
import type { ChannelSettings } from './schedule.ts';

export interface CardState {
  /** The card with today's shows, else the one with what comes next. */
  today: boolean;
  /** When it goes down. */
  until: number;
}

/** Each window has one appearance of cards. */
const CARD_WINDOW_MS = 10 * MINUTE;
/** A window without a break has its cards this far in. */
const LATEST_MS = 8 * MINUTE;
const TODAY_CARD_MS = 20_000;
const NEXT_CARD_MS = 12_000;
const MOST_STEPS = 60;

/** When the first ad or ident between two moments is on. */
export function firstBreak(settings: ChannelSettings, from: number, to: number): number | null {
  let steps = 0;
  for (const { at, on } of walk(settings, from)) {
    if (at >= to || steps >= MOST_STEPS) return null;
    if (!on.off && isBreak(on.video)) return at;
    steps += 1;
  }
  return null;
}

/** Each schedule's latest window, and when its cards come up. */
const cardStarts = new WeakMap<ChannelSettings, { window: number; start: number }>();

function cardStart(settings: ChannelSettings, window: number): number {
  const kept = cardStarts.get(settings);
  if (kept?.window === window) return kept.start;
  const latest = window + LATEST_MS;
  const start = firstBreak(settings, window, latest) ?? latest;
  cardStarts.set(settings, { window, start });
  return start;
}

/** The card that is up at a moment. */
export function cardAt(settings: ChannelSettings, now: number = Date.now()): CardState | null {
  const count = Math.floor(now / CARD_WINDOW_MS);
  const start = cardStart(settings, count * CARD_WINDOW_MS);
  // Every second window begins with today's shows.
  const nextStart = count % 2 === 0 ? start + TODAY_CARD_MS : start;
  const end = nextStart + NEXT_CARD_MS;
  if (now < start || now >= end) return null;
  return now < nextStart ? { today: true, until: nextStart } : { today: false, until: end };
}

/** How far off a programme is. */
export function whenText(start: number, now: number): string {
  return `in ${durationText(Math.max(1, Math.round((start - now) / MINUTE)))}`;
}
