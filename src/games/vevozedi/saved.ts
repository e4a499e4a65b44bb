// What Mine Field keeps: the fields that were cleared, the best time for each size, and the size chosen last.
import { LEVELS, type Level } from './rules.ts';

export const ID = 'vevozedi';

/** Whole seconds; 0 for a size that isn't cleared yet. */
export type BestTimes = Record<Level['id'], number>;

const wholeNumber = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.max(0, Math.floor(value)) : 0;

export function readSaved() {
  const best = Object(Kit.store.get<unknown>(`${ID}.best`, null)) as Partial<BestTimes>;
  const level = wholeNumber(Kit.store.get<unknown>(`${ID}.level`, 0));
  return {
    wins: wholeNumber(Kit.store.get<unknown>(`${ID}.wins`, 0)),
    bestTimes: Object.fromEntries(LEVELS.map(({ id }) => [id, wholeNumber(best[id])])) as BestTimes,
    levelIx: Math.min(level, LEVELS.length - 1),
  };
}
