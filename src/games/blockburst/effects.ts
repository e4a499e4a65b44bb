// What is seen, heard and read when something goes well.

import type { Burst } from '../shared/blocks/board.ts';
import type { Layout } from './layout.ts';
import { N } from './rules.ts';

const WORDS = ['Good!', 'Great!', 'Excellent!', 'Amazing!', 'Unbelievable!'] as const;

interface Look {
  color?: string;
  /** A share of the largest size. */
  size?: number;
}

/** In that line of the praise. */
function say({ praise }: Layout, line: number, words: string, { color = '#fff', size = 1 }: Look = {}): void {
  const { x, y, room } = praise;
  const fitting = Math.min(size * praise.size, (1.8 * room) / words.length);
  Kit.float(words, x, y + 1.05 * line * praise.size, { size: fitting, color, life: 1.4, big: true });
}

/** A light along every line that bursts. */
function lightLines({ bx, by, B, cs }: Layout, bursts: readonly Burst[], colour: string): void {
  const [long, wide] = [B, 1.3 * cs];
  for (let line = 0; line < N; line += 1) {
    const middle = (line + 0.5) * cs;
    const isFull = (side: 'row' | 'column') => bursts.filter((cell) => cell[side] === line).length === N;
    if (isFull('row')) Kit.light(bx + B / 2, by + middle, colour, { w: long, h: wide, life: 0.32 });
    if (isFull('column')) Kit.light(bx + middle, by + B / 2, colour, { w: wide, h: long, life: 0.32 });
  }
}

export function praise(
  layout: Layout,
  lines: number,
  combo: number,
  bursts: readonly Burst[],
  colour: string,
): void {
  Kit.sfx.clear(lines, combo);
  Kit.shake(lines === 1 ? 3 : 6 + 3 * lines, 0.25 + 0.06 * lines);
  lightLines(layout, bursts, colour);
  say(layout, 0, WORDS[Math.min(lines, WORDS.length) - 1] ?? '');
  if (combo >= 2) say(layout, 1, `Combo ×${combo}`, { size: 0.7, color: '#ff9f5a' });
}

export const praiseBest = (layout: Layout): void =>
  say(layout, 2, 'New best!', { size: 0.7, color: '#7dffb0' });

export function celebrateClear(layout: Layout): void {
  Kit.sfx.win();
  Kit.confetti(80);
  say(layout, 2, 'Board clear! +300', { size: 0.7, color: '#8ff7ff' });
}

export function celebrateRevival(layout: Layout): void {
  Kit.sfx.clear(4, 2);
  Kit.shake(10, 0.4);
  say(layout, 0, 'Revived!', { color: '#7dffb0' });
}
