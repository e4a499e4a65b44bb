// Things to choose from with the arrows and OK, or with a press on them.
import type { Point, Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

/** Where the highlight goes, with the sound of its move. */
export function moved(items: readonly Rect[], focus: number, key: string): number {
  const next = Kit.nav(items, focus, key);
  if (next !== focus) Kit.sfx.move();
  return next;
}

export interface Choice {
  label: string;
  act(): void;
  /** The colours of the button while it is highlighted. */
  hi?: readonly [string, string];
  ink?: string;
}

interface Choices {
  key(key: string): void;
  down(p: Point): void;
  draw(c: Context, t: number): void;
}

/** A few buttons, the first one highlighted. */
export function choices(all: readonly Choice[], places: () => readonly Rect[]): Choices {
  let focus = 0;
  return {
    key(key) {
      if (key === 'ok') all[focus]?.act();
      else focus = moved(places(), focus, key);
    },
    down(p) {
      all[Kit.hit(places(), p)]?.act();
    },
    draw(c, t) {
      for (const [index, rect] of places().entries()) {
        const { label, hi = ['#ffe45c', '#ffb703'], ink = '#2b1600' } = all[index] as Choice;
        Kit.button(c, rect, label, { focus: index === focus, t, hi, ink });
      }
    },
  };
}
