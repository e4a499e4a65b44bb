// What Checkers keeps: the wins against the TV, together and by strength, and the way to play chosen last.
import { readStored, toWhole, whole } from '../shared/screens/stored.ts';
import { MODES, type Mode } from './modes.ts';

export const ID = 'divudedadave';

const readCount = (value: unknown) => Math.max(0, toWhole(value));

export function readKept() {
  const by = Object(Kit.store.get<unknown>(`${ID}.winsBy`, null)) as Record<string, unknown>;
  const tvs = MODES.filter(({ depth }) => depth > 0);
  return {
    wins: readStored(`${ID}.wins`, whole(0), 0),
    winsBy: Object.fromEntries(tvs.map(({ id }) => [id, readCount(by[id])])) as Record<Mode['id'], number>,
    modeIx: Kit.clamp(readStored(`${ID}.mode`, whole(), 1), 0, MODES.length - 1),
  };
}

export type Kept = ReturnType<typeof readKept>;

export function saveWin(kept: Kept, { id }: Mode): void {
  kept.wins += 1;
  kept.winsBy[id] += 1;
  Kit.store.set(`${ID}.wins`, kept.wins);
  Kit.store.set(`${ID}.winsBy`, kept.winsBy);
  Kit.record(ID, kept.wins);
}
