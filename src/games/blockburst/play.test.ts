/*
 * Plays the game through its page with key presses, and checks what is stored, which words appear
 * and whether a held key does anything by itself.
 */
import { expect, it } from 'vitest';
import { openGame } from '../../../test/gamepage.ts';

it.each([
  [0, false],
  [5, true],
])('with %i as the best score, a better one is cheered: %s', async (best, isCheered) => {
  // A stored best of 0 isn't above the starting score, so there is nothing to beat and no cheer.
  const page = await openGame('blockburst', { stored: { 'blockburst.best': best }, random: () => 0.5 });
  page.press('Enter');
  const said = new Set<string>();
  for (let drop = 0; drop < 3; drop += 1) {
    page.press('Enter', 'Enter');
    for (const text of page.texts()) said.add(text);
  }
  expect(page.stored('blockburst.best')).toBeGreaterThan(5);
  expect(said.has('New best!')).toBe(isCheered);
});

it('begins what the arrows lead to, and plays nothing by itself while OK is held', async () => {
  const page = await openGame('blockburst');
  const game = () => (globalThis as unknown as { __bb: { mode: string; tray: { used: boolean }[] } }).__bb;
  // The cards stand side by side: nothing lies left of the first one, or below it.
  page.press('ArrowLeft', 'ArrowDown');
  for (let repeat = 0; repeat < 30; repeat += 1) {
    // The first press is a real one; the rest count as repeats.
    page.down('Enter', repeat > 0);
    page.run(1 / 30);
  }
  expect(game().mode).toBe('classic');
  expect(game().tray.some(({ used }) => used)).toBe(false);
});
