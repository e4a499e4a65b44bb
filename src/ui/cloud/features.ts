// How long each part of the program is on screen in a day, and how often it is opened: the usage report sends it.
import { get, set } from '../frame/store.ts';
import { today } from '../frame/util.ts';

export interface FeatureUse {
  /** Whole seconds on screen. */
  s: number;
  /** Opens. */
  o: number;
}
/** By day and feature. */
export type FeatureDays = Record<string, Record<string, FeatureUse>>;

const KEY = 'features.days';
const KEPT_DAYS = 7;
/** A longer stretch means that the computer slept or its clock was set. */
const LONGEST_MS = 6 * 3_600_000;

function daysAgo(days: number): string {
  const date = new Date();
  return today(date.setDate(date.getDate() - days));
}

const oldest = daysAgo(KEPT_DAYS);
const days: FeatureDays = Object.fromEntries(
  Object.entries(get<FeatureDays>(KEY, {})).filter(([day]) => day >= oldest),
);
let shown: string | undefined;
/** Up to when the seconds are counted. */
let countedTo = 0;
let isInFront = true;

const save = () => set(KEY, days);

function entryOf(feature: string): FeatureUse {
  const day = days[today()] ?? {};
  const entry = day[feature] ?? { s: 0, o: 0 };
  days[today()] = day;
  day[feature] = entry;
  return entry;
}

function count(): void {
  const now = Date.now();
  const took = now - countedTo;
  if (shown && isInFront && countedTo && took > 0 && took < LONGEST_MS) {
    entryOf(shown).s += Math.floor(took / 1000);
  }
  countedTo = now;
}

/** This part of the program is on screen from now on. */
export function use(feature: string): void {
  if (feature === shown) return;
  count();
  shown = feature;
  entryOf(feature).o += 1;
}

/** The window came to the front, or is hidden or closing: nothing counts behind other windows. */
export function setForeground(on: boolean): void {
  count();
  isInFront = on;
  if (!on) save();
}

/** Every day that is kept, up to this moment. */
export function totals(): FeatureDays {
  count();
  save();
  return structuredClone(days);
}

/** The usage report has sent a day. Today's goes on. */
export function sent(day: string): void {
  if (day >= today()) return;
  delete days[day];
  save();
}
