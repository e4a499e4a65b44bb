/*
 * Runs made-up results through `openSaved` over a plain object and checks both the answers of
 * `keep` and what the object then holds. The object begins with damaged values, and the steps
 * build on each other, so their order matters.
 */
import { expect, it } from 'vitest';
import type { GameStore } from '../three/store.ts';
import type { Battle } from './battle.ts';
import { openSaved } from './saved.ts';

const storeOf = (kept: Record<string, unknown>): GameStore => ({
  get: (key, fallback) => (kept[key] ?? fallback) as typeof fallback,
  set: (key, value) => void Object.assign(kept, { [key]: value }),
});
const ended = (changes: Partial<Battle>) =>
  ({ mode: 'classic', level: 1, day: '', state: 'won', score: 0, livesLost: 0, ...changes }) as Battle;

it('keeps what is better, and starts from nothing where it finds damage', () => {
  const kept: Record<string, unknown> = { best: 'x', adv: -3, stars: [1], daily: 7 };
  const saved = openSaved(storeOf(kept));
  expect([saved.best, saved.arcBest, saved.level, saved.book.count()]).toEqual([0, 0, 1, 0]);
  const outcomes = [
    ended({ state: 'lost' }),
    ended({ state: 'lost', score: 500 }),
    ended({ state: 'lost', score: 400 }),
    ended({ mode: 'arcade', state: 'lost', score: 900 }),
    ended({ mode: 'adv', livesLost: 1 }),
    ended({ mode: 'adv', livesLost: 4 }),
    ended({ mode: 'adv', level: 2, state: 'lost' }),
    ended({ mode: 'daily', day: '2026-02-01', state: 'lost' }),
  ].map(saved.keep);
  // A lost classic run with 0 points does not beat the record of 0, so the first answer is
  // undefined.
  expect(outcomes).toEqual([undefined, 'best', undefined, 'best', ...Array(4).fill(undefined)]);
  // Stars come from lost ships, 3 - 1 = 2, and the later win with four lost gives 1, which does
  // not lower them.
  expect(kept).toMatchObject({ best: 500, arcBest: 900, adv: 2, stars: { 1: 2 } });

  for (let day = 1; day <= 28; day += 1) {
    const won = ended({ mode: 'daily', day: `2026-02-${String(day).padStart(2, '0')}`, score: day });
    expect(saved.keep(won)).toBe(day === 28 ? 'trophy' : undefined);
  }
  // A day won again keeps its first result, 28.
  expect(saved.keep(ended({ mode: 'daily', day: '2026-02-28', score: 99 }))).toBeUndefined();
  expect(kept.daily).toMatchObject({ '2026-02-28': { score: 28 } });
});
