// What is seen, heard and read when something goes well: words beside the board, and fireworks over the harbour.

import { after } from '../base/clock.ts';
import type { Burst } from '../shared/blocks/board.ts';
import type { Harbour } from './harbour/harbour.ts';
import type { Layout } from './layout.ts';
import { N } from './rules.ts';

const WORDS = ['Good!', 'Great!', 'Excellent!', 'Amazing!', 'Unbelievable!'] as const;
/** The radius of a firework behind the praise, and of those higher up, as shares of the window's width. */
const [LARGE, SMALL] = [0.12, 0.065];
const MOST_ABOVE = 5;

interface Look {
  color?: string;
  /** A share of the largest size. */
  size?: number;
}

/** In that line of the praise. */
function say({ praise }: Layout, line: number, words: string, { color = '#fff', size = 1 }: Look = {}): void {
  const { x, y, room } = praise;
  const fitting = Math.min(size * praise.size, (1.8 * room) / words.length);
  const place = y + 1.05 * line * praise.size;
  Kit.float(words, x, place, { size: fitting, color, life: 1.4, big: true, turn: -0.05 });
}

/** So many lines shine as they burst; more would only turn the board white. */
const MOST_LIT = 4;
/** With more lines the harbour would be pushed off the window's edge. */
const MOST_SHAKEN = 5;

/** A light along the lines that burst, white in its middle. */
function lightLines({ bx, by, B, cs }: Layout, bursts: readonly Burst[], colour: string): void {
  const lines = (['row', 'column'] as const).flatMap((side) =>
    Array.from({ length: N }, (_, line) => ({ side, line })).filter(
      ({ line }) => bursts.filter((cell) => cell[side] === line).length === N,
    ),
  );
  for (const { side, line } of lines.slice(0, MOST_LIT)) {
    const middle = (line + 0.5) * cs;
    const [x, y] = side === 'row' ? [bx + B / 2, by + middle] : [bx + middle, by + B / 2];
    for (const [shine, long, wide] of [
      [colour, B, 1.15 * cs],
      ['#ffffff', 1.1 * B, 0.4 * cs],
    ] as const) {
      const [w, h] = side === 'row' ? [long, wide] : [wide, long];
      Kit.light(x, y, shine, { w, h, life: 0.5 });
    }
  }
}

export function openCheers(layout: () => Layout, harbour: Harbour) {
  /** One behind the praise, and so many more in the sky. */
  function fireworks(more: number): void {
    const { praise, bx, B, wide } = layout();
    harbour.launch(praise.x, praise.y, wide ? LARGE : 2 * SMALL, 0);
    for (let place = 0; place < Math.min(more, MOST_ABOVE); place += 1) {
      const isLeft = place % 2 > 0;
      const x = isLeft
        ? (0.8 + 0.15 * Math.random()) * bx
        : bx + B + (0.1 + 0.8 * Math.random()) * (Kit.W - bx - B);
      const y = (0.08 + 0.16 * Math.random()) * Kit.H;
      harbour.launch(x, y, wide ? SMALL : 1.6 * SMALL, place + 1, 0.16 * (place + 1));
    }
  }

  return {
    burst(lines: number, combo: number, bursts: readonly Burst[], colour: string): void {
      Kit.sfx.clear(lines, combo);
      const shaken = Math.min(lines, MOST_SHAKEN);
      Kit.shake(lines === 1 ? 3 : 6 + 3 * shaken, 0.25 + 0.06 * shaken);
      lightLines(layout(), bursts, colour);
      fireworks(lines - 1 + Math.max(0, combo - 1));
      say(layout(), 0, WORDS[Math.min(lines, WORDS.length) - 1] ?? '', { color: '#ffc23d' });
      if (combo >= 2) say(layout(), 1, `Combo ×${combo}`, { size: 0.7, color: '#ff9f5a' });
    },
    best(): void {
      say(layout(), -1, 'New best!', { size: 0.7, color: '#7dffb0' });
      harbour.riseLanterns();
    },
    emptied(): void {
      Kit.sfx.win();
      Kit.confetti(80);
      say(layout(), 2, 'Board clear! +300', { size: 0.7, color: '#8ff7ff' });
    },
    revived(): void {
      Kit.sfx.clear(4, 2);
      Kit.shake(10, 0.4);
      say(layout(), 0, 'Revived!', { color: '#7dffb0' });
    },
    won(hasTrophy: boolean): void {
      harbour.riseLanterns();
      after(0.6, () => {
        Kit.sfx.win();
        Kit.confetti(hasTrophy ? 200 : 140);
        fireworks(MOST_ABOVE);
      });
    },
  };
}
export type Cheers = ReturnType<typeof openCheers>;
