// A board that fills much of the canvas. Nothing shows through its inside, so that it is copied fast; its rim, its
// shadow and its light lie round it in four strips.

import { copy, type Paint, picture } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

/** Draws the board with the corner of its inside at (x, y); another picture of that size may take the inside's place. */
export type Slab = (c: Context, x: number, y: number, inside?: HTMLCanvasElement) => void;

/** `paint` draws from −margin to w + margin and to h + margin; its inside begins at (0, 0). */
export function slab(w: number, h: number, margin: number, paint: Paint): Slab {
  const [right, bottom] = [Math.floor(w), Math.floor(h)];
  const long = w + 2 * margin;
  const places: Rect[] = [
    { x: 0, y: 0, w: right, h: bottom },
    { x: -margin, y: -margin, w: long, h: margin },
    { x: -margin, y: bottom, w: long, h: h + margin - bottom },
    { x: -margin, y: 0, w: margin, h: bottom },
    { x: right, y: 0, w: w + margin - right, h: bottom },
  ];
  const whole = picture(long, h + 2 * margin, (c) => {
    c.translate(margin, margin);
    paint(c);
  });
  const parts = places.map((place, index) => {
    const part = (c: Context) => copy(c, whole, -place.x - margin, -place.y - margin);
    return { ...place, made: picture(place.w, place.h, part, undefined, index > 0) };
  });
  return (c, x, y, inside) => {
    // From whole pixels, or there would be seams.
    const [left, top] = [Math.round(x), Math.round(y)];
    for (const [index, part] of parts.entries()) {
      copy(c, (!index && inside) || part.made, left + part.x, top + part.y);
    }
  };
}

/** Keeps the last board of each name, for as long as it looks the same. */
export function slabs() {
  const kept = new Map<string, { look: string; board: Slab }>();
  const clear = () => kept.clear();
  // Boards with words on them are painted again.
  document.fonts.addEventListener('loadingdone', clear);
  return {
    get(name: string, look: string, make: () => Slab): Slab {
      const found = kept.get(name);
      if (found?.look === look) return found.board;
      const board = make();
      kept.set(name, { look, board });
      return board;
    },
    clear,
  };
}
