// What is heard and read over the board when something goes well.
import type { Layout } from './layout.ts';

const WORDS = ['Good!', 'Great!', 'Excellent!', 'Amazing!', 'Unbelievable!'] as const;

/** Over the middle of the board, so many cells below it. */
function say({ bx, by, B, cs }: Layout, words: string, down: number, size: number, color = '#fff'): void {
  Kit.float(words, bx + B / 2, by + B / 2 + down * cs, { size: size * cs, color, big: true });
}

export function praise(layout: Layout, lines: number, combo: number): void {
  Kit.sfx.clear(lines, combo);
  Kit.shake(lines === 1 ? 3 : 6 + 3 * lines, 0.25 + 0.06 * lines);
  say(layout, WORDS[Math.min(lines, WORDS.length) - 1] ?? '', -0.5, 1);
  if (combo >= 2) say(layout, `Combo ×${combo}`, 0.6, 0.6, '#ff9f5a');
}

export function celebrateClear(layout: Layout): void {
  Kit.sfx.win();
  Kit.confetti(80);
  say(layout, 'Board clear! +300', 1.6, 0.6);
}

export function celebrateRevival(layout: Layout): void {
  Kit.sfx.clear(4, 2);
  Kit.shake(10, 0.4);
  say(layout, 'Revived!', 0, 1, '#7dffb0');
}
