import { beforeEach, expect, it, vi } from 'vitest';
import { openGame, openProgress, saveGame } from './saved.ts';

const stored = new Map<string, unknown>();
const record = vi.fn();
globalThis.Kit = {
  store: {
    get: (key: string, fallback: unknown) => (stored.has(key) ? stored.get(key) : fallback),
    set: (key: string, value: unknown) => stored.set(key, structuredClone(value)),
  },
  record,
  daily: { book: () => ({ mark: () => true }) },
} as unknown as typeof Kit;

beforeEach(() => {
  stored.clear();
  record.mockClear();
});

const level = { kind: 'adv', level: 8 } as const;

it('takes up the game that was left, and only a whole one of that level', () => {
  const { game } = openGame(level);
  saveGame(level, { ...game, moves: 5 });
  expect(openGame(level)).toMatchObject({
    isResumed: true,
    game: { moves: 5, hid: game.hid, start: game.start },
  });
  expect(openGame({ kind: 'adv', level: 9 }).isResumed).toBe(false);
  const whole = stored.get('colorpour.advGame') as object;
  const damages = [
    { tubes: [] },
    { tubes: [[99]] },
    { hid: [4] },
    { start: 'x' },
    { tubes: game.start.tubes.slice(1) },
  ];
  for (const damage of damages) {
    stored.set('colorpour.advGame', { ...whole, ...damage });
    expect(openGame(level)).toMatchObject({ isResumed: false, game: { moves: 0 } });
  }
});

it('keeps the better stars and the highest level open', () => {
  stored.set('colorpour.adv', { next: 12, stars: { 8: 3 } });
  stored.set('colorpour.level', 4);
  const progress = openProgress();
  expect(record).toHaveBeenCalledWith('colorpour', 3);
  progress.won(level, { ...openGame(level).game, moves: 99 });
  expect([progress.open(), progress.starsOf(8)]).toEqual([12, 3]);
  stored.set('colorpour.adv', { next: 0 });
  expect(openProgress().open()).toBe(1);
});
