// What is heard and seen as lines are drawn and boxes close.
import type { Places } from './layout.ts';
import type { LinePlace } from './rules.ts';

const { tone, noise } = Kit;
const NOTES = [784, 880, 1047, 1175, 1319, 1568, 1760] as const;

export const sounds = {
  edge: (): void => tone(200, { dur: 0.05, vol: 0.06 }),
  line(): void {
    tone(420 + 60 * Math.random(), { type: 'triangle', dur: 0.09, vol: 0.18, slide: 1.6 });
    noise({ dur: 0.06, vol: 0.08, freq: 3000, q: 0.8 });
  },
  closed(boxes: number): void {
    // A second box moves the three notes up one step: one box plays 880, 1047 and 1175, two play
    // 1047, 1175 and 1319.
    for (const step of [0, 1, 2]) {
      tone(NOTES[step + boxes]!, { type: 'triangle', dur: 0.18, vol: 0.14, at: 0.05 + 0.06 * step });
    }
  },
};

export const say = {
  line(layout: Places, { across, row, column }: LinePlace, colour: string, closed: readonly number[]): void {
    const { x, y, cell, size } = layout;
    const [left, top] = [x + (column + (across ? 0.5 : 0)) * cell, y + (row + (across ? 0 : 0.5)) * cell];
    sounds.line();
    Kit.burst(left, top, colour, 8, 0.45);
    // A line that closes nothing ends here, with the pen's sound and one small burst.
    if (!closed.length) return;
    sounds.closed(closed.length);
    for (const box of closed) {
      // Boxes are numbered row by row: with size 4, box 6 is in row 1 and column 2, so its middle
      // lies 2.5 cells across and 1.5 down.
      const [bx, by] = [x + ((box % size) + 0.5) * cell, y + (Math.floor(box / size) + 0.5) * cell];
      Kit.burst(bx, by, colour, 22, 0.9);
      Kit.burst(bx, by, '#ffc21f', 8, 0.6);
    }
    if (closed.length > 1) Kit.shake(5, 0.2);
  },
};
