// What is heard, read and thrown about as the snake eats, grows and crashes.

import { after } from '../base/clock.ts';
import { NOTES } from '../base/notes.ts';
import { cellXY, type Layout } from './layout.ts';
import { DIRS, type Listener, type Run } from './rules.ts';

/**
 * Read off the global Kit while this module loads, so Kit has to be there first.
 */
const { tone, noise, sfx } = Kit;

export const GOLD = '#ffd23f';
export const PINK = '#ff8de3';

interface EffectParts {
  run(): Readonly<Run>;
  layout(): Layout;
}

/**
 * Both parts are functions, asked again at each event, so that no listener works with an outdated
 * run or layout.
 */
export function effects({ run, layout }: EffectParts): Listener {
  /** Over the hedge, where no snake is steered, at a share of its length. */
  function say(words: string, at: number, color: string, life: number): void {
    const { bx, by, bw, cs } = layout();
    Kit.float(words, bx + at * bw, by - 0.55 * cs, { color, size: 0.92 * cs, life, big: true });
  }

  /**
   * Behind the head, over the snake itself, in so many lines: where it goes next stays in sight. Where the window ends
   * behind it, beside it.
   */
  function tell(words: string, line: number, look: { color: string; size: number; life?: number }): void {
    const { body, dir } = run();
    const { cs } = layout();
    const { x, y } = cellXY(layout(), body[0]!);
    const way = DIRS[dir];
    // Going up, the words would hang below the head. With less than three cells left there, they
    // move sideways, towards the middle of the window; a head exactly in the middle counts as
    // right of it.
    const isLow = way.y < 0 && y + 3 * cs > Kit.H;
    const side = isLow ? Math.sign(x - Kit.W / 2) || 1 : way.x;
    // In cells from the head. Beside it, half the width of the words is added, at about 0.6 of
    // their size per letter: "+20" at size 1.1 gives 0.75 + 0.99 = 1.74. Above or below, each line
    // is one cell further out.
    const far = side ? 0.75 + 0.3 * look.size * words.length : 1.5 + line;
    const middle = Kit.clamp(x - side * far * cs, 2.2 * cs, Kit.W - 2.2 * cs);
    // Beside the head, further lines stack upwards; behind a vertical run they move away from it.
    const up = side ? line : way.y * far;
    Kit.float(words, middle, y - up * cs, { ...look, size: look.size * cs });
  }

  return {
    stepped() {
      if (Math.random() < 0.5) tone(1250, { dur: 0.02, vol: 0.012 });
    },
    ate(cell, points, isStar) {
      const { x, y } = cellXY(layout(), cell);
      if (isStar) Kit.burst(x, y, GOLD, 26, 1.2);
      else {
        Kit.burst(x, y, '#ff4a55', 14, 0.8);
        Kit.burst(x, y, '#7be05a', 5, 0.6);
      }
      const { mult, apples } = run();
      if (isStar) {
        sfx.chime();
        tell(`+${points}`, 0, { color: GOLD, size: 1.1, life: 1.2 });
        say('Golden star!', 0.8, GOLD, 1.3);
        return;
      }
      // Climbs with the combo and wavers over three notes from apple to apple: mult 3 with 5
      // apples gives 2 + 2 = 4. Index 7 is the highest used.
      const pitch = NOTES[Math.min(7, mult - 1 + (apples % 3))]!;
      tone(pitch, { type: 'triangle', dur: 0.12, vol: 0.22, slide: 1.4 });
      tone(1.5 * pitch, { dur: 0.1, vol: 0.08, at: 0.05 });
      noise({ dur: 0.06, vol: 0.1, freq: 3000, q: 1.2 });
      tell(`+${points}`, 0, { color: mult > 1 ? PINK : '#fff', size: 0.8 + 0.08 * mult });
      if (mult >= 2) tell(`Combo ×${mult}`, 1, { color: PINK, size: 0.7, life: 1 });
    },
    faster() {
      noise({ dur: 0.35, vol: 0.08, freq: 500, q: 0.8, sweep: 6 });
      say('Faster!', 0.5, '#7ff0ff', 1.1);
    },
    starCame() {
      // Three notes in a row, an octave above those in the list, each starting 0.06 after the one
      // before.
      for (const step of [0, 1, 2]) tone(2 * NOTES[4 + step]!, { dur: 0.12, vol: 0.06, at: 0.06 * step });
    },
    beaten: () => say('New best!', 0.2, GOLD, 1.8),
    died() {
      Kit.shake(14, 0.45);
      noise({ dur: 0.3, vol: 0.3, freq: 180, q: 0.8, type: 'lowpass' });
      tone(110, { type: 'sawtooth', dur: 0.35, vol: 0.12, slide: 0.5 });
      // Held back until the noise and the tone of the crash, 0.35 at the longest, have ended.
      after(0.45, sfx.over);
    },
  };
}
