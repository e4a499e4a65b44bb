import { afterEach, expect, it, vi } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => {
  page.close();
  vi.doUnmock('./rules.ts');
});

const open = (stored: Record<string, unknown> = {}) => openGame('divudedadave', { stored, random: rng(3) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);

const KEYS = { U: 'ArrowUp', D: 'ArrowDown', L: 'ArrowLeft', R: 'ArrowRight', '!': 'Enter' } as const;
const press = (keys: string) => page.press(...[...keys].map((key) => KEYS[key as keyof typeof KEYS]));

it('is played by two on one remote, and says why a piece may not move', async () => {
  page = await open({ 'divudedadave.mode': 7 });
  press('!DR!');
  shows("Can't move");
  page.run(2);
  press('UR!UR!');
  page.run(1);
  shows("Black's move");
  press('UURR!DL!');
  page.run(1);
  shows('You must jump!');
  // Black's man stands between this one and the free square behind it.
  press('DL!UURR!');
  page.run(1.5);
  shows('Black · 11');
});

it('takes a chain hop by hop, crowns, and counts a win against the TV once', async () => {
  vi.doMock('./rules.ts', async (original) => {
    const rules = await original<typeof import('./rules.ts')>();
    // A man on the cursor's square has two to jump, the last of them before the far row.
    const board = () =>
      Int8Array.from({ length: 64 }, (_, at) => ({ 40: 1, 33: -1, 19: -1, 12: 0 })[at] ?? 0);
    return { ...rules, newBoard: board };
  });
  page = await open({
    'divudedadave.mode': 2,
    'divudedadave.wins': 4,
    'divudedadave.winsBy': { easy: 'x', hard: 2 },
  });
  press('!!');
  page.run(0.1);
  press('UURR!');
  page.run(1);
  shows('Keep jumping!');
  press('L!');
  page.run(0.2);
  press('RUURR!');
  page.runUntil('Hard beaten!');
  press('!');
  expect(page.stored('divudedadave.wins')).toBe(5);
  expect(page.stored('divudedadave.winsBy')).toEqual({ easy: 0, normal: 0, hard: 3 });
  expect(page.messages.filter(({ id }) => id).map(({ value }) => value)).toEqual([4, 5]);
  page.run(1);
  press('R');
  shows('Wins against the TV: 5');
});

it('lets the TV answer, and nothing of it reaches a game begun meanwhile', async () => {
  page = await open({ 'divudedadave.mode': 2, 'divudedadave.winsBy': null, 'divudedadave.wins': 'many' });
  press('!!UR!');
  page.run(0.3);
  shows('TV is thinking');
  page.press('r');
  page.run(3);
  shows('Your move');
  press('!UR!');
  page.run(0.3);
  shows('TV is thinking');
  page.runUntil('Your move', 5);
});
