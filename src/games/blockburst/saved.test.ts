import { beforeEach, expect, it } from 'vitest';
import { freshGame, type Mode, openProgress, resumedGame, saveGame } from './saved.ts';

const stored = new Map<string, unknown>();
const records: unknown[] = [];
globalThis.Kit = {
  store: {
    get: (key: string, fallback: unknown) => (stored.has(key) ? stored.get(key) : fallback),
    // Going through JSON makes a copy and drops fields that are undefined, such as the gem of a
    // piece without one.
    set: (key: string, value: unknown) => stored.set(key, JSON.parse(JSON.stringify(value))),
  },
  record: (...record: unknown[]) => records.push(record),
  daily: { book: () => ({ mark: () => true }) },
} as unknown as typeof Kit;

beforeEach(() => {
  stored.clear();
  records.length = 0;
});

it('takes up each way of playing where it was left, and nothing that is damaged', () => {
  const modes: Mode[] = [
    { kind: 'classic' },
    { kind: 'adv', level: 9 },
    { kind: 'daily', day: '2026-05-01' },
  ];
  for (const mode of modes) {
    const game = { ...freshGame(mode), score: 42, misses: 5 };
    saveGame(mode, game);
    // Only a puzzle's deals are counted: theirs are named by their number.
    expect(resumedGame(mode)).toEqual(mode.kind === 'classic' ? { ...game, dealN: 0 } : game);
  }
  // The save for level 9 lies under the key that all levels share, so it has to be refused for
  // level 10.
  expect(resumedGame({ kind: 'adv', level: 10 })).toBeNull();
  expect(resumedGame({ kind: 'daily', day: '2026-05-02' })).toBeNull();
  const whole = stored.get('blockburst.advGame') as { tray: object[] };
  const [first, ...others] = whole.tray;
  // In order: two pieces instead of three, a shape past the last index 34, a gem on the second
  // cell of a single block, a grid without its cells, and a puzzle without goals.
  const damages = [
    { tray: others },
    { tray: [{ ...first, k: 35 }, ...others] },
    { tray: [{ ...first, k: 0, gem: { g: 0, at: 1 } }, ...others] },
    { grid: [[]] },
    { goals: null },
  ];
  for (const damage of damages) {
    stored.set('blockburst.advGame', { ...whole, ...damage });
    expect(resumedGame({ kind: 'adv', level: 9 })).toBeNull();
  }
});

it('tells the host of Classic records only, and opens the next level', () => {
  // Has to be stored first, because openProgress reads the best score once and reports it at once.
  stored.set('blockburst.best', 100);
  const progress = openProgress();
  progress.scored(90);
  progress.scored(120);
  progress.won({ kind: 'adv', level: 1 }, 999);
  expect([progress.level(), stored.get('blockburst.adv')]).toEqual([2, 2]);
  expect(records).toEqual([
    ['blockburst', 100],
    ['blockburst', 120],
  ]);
});
