// How long each part of the program is on screen in a day, and how often it is opened: the usage report sends it.
import { type Days, dayTotals } from '../frame/days.ts';
import { today } from '../frame/util.ts';

interface FeatureUse {
  /** Whole seconds on screen. */
  s: number;
  /** Opens. */
  o: number;
}
type FeatureDays = Days<FeatureUse>;

/** A longer stretch means that the computer slept or its clock was set. */
const LONGEST_MS = 6 * 3_600_000;

const uses = dayTotals<FeatureUse>('features.days');
let shown: string | undefined;
/** Up to when the seconds are counted. */
let countedTo = 0;
let isInFront = true;

function entryOf(feature: string): FeatureUse {
  const day = uses.of(today());
  const entry = day[feature] ?? { s: 0, o: 0 };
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
  if (!on) uses.save();
}

/** Every day that is kept, up to this moment. */
export function totals(): FeatureDays {
  count();
  uses.save();
  return structuredClone(uses.days);
}

/** The usage report has sent a day. Today's goes on. */
export const sent = uses.sent;
