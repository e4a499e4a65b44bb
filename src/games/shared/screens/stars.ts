// The three stars of a win: they land one after the other, each with a light and a higher note.
import { write } from '../paint/texts.ts';

const FALL_S = 0.22;

export interface Landing {
  /** When the first begins to fall, and the time to the next, in seconds. */
  first?: number;
  next?: number;
  notes?: readonly [number, number, number];
  /** The one in the middle is larger and stands higher. */
  isArched?: boolean;
}

interface StarRow {
  /** Round that point. `age` is the time since the panel came up. */
  draw(c: CanvasRenderingContext2D, age: number, x: number, y: number, size: number): void;
}

export function landingStars(
  won: number,
  { first = 0.45, next = 0.32, notes = [784, 988, 1319], isArched = false }: Landing = {},
): StarRow {
  let landed = 0;
  return {
    draw(c, age, x, middle, plain) {
      for (const place of [0, 1, 2]) {
        const isKey = isArched && place === 1;
        const size = (isKey ? 1.25 : 1) * plain;
        const left = x + (place - 1) * 1.2 * plain;
        const y = middle - (isKey ? 0.16 : 0) * plain;
        write(c, '★', left, y, { size: 1.05 * size, colour: Kit.rgba(Kit.dark, 0.45) });
        const fallen = (age - first - place * next) / FALL_S;
        if (place >= won || fallen <= 0) continue;
        c.globalAlpha = Math.min(1, 2 * fallen);
        write(c, '⭐', left, y, { size: size * (1 + 1.8 * (1 - Math.min(1, fallen)) ** 2) });
        c.globalAlpha = 1;
        if (fallen < 1 || place < landed) continue;
        landed += 1;
        Kit.burst(left, y, '#ffd23f', 20, 0.9);
        Kit.tone(notes[place]!, { type: 'triangle', dur: 0.3, vol: 0.2 });
        Kit.tone(2 * notes[place]!, { dur: 0.2, vol: 0.06 });
      }
    },
  };
}
