// The light that the player leaves behind for a moment when a ghost was eaten.
import { now } from '../base/clock.ts';
import { drawGlow } from './figures.ts';
import { cellXY, type Layout } from './layout.ts';
import type { Cell } from './maze.ts';

const SHOWS_S = 1.8;
/** Places that it goes through, and how far they are apart, in cells. */
const [PLACES, STEP] = [22, 0.2];

export function openTrail() {
  let way: Cell[] = [];
  let litAt = Number.NEGATIVE_INFINITY;
  return {
    light(): void {
      litAt = now();
    },
    draw(c: CanvasRenderingContext2D, layout: Layout, at: Cell, colour: string): void {
      const last = way.at(-1);
      const far = last ? Math.abs(at.x - last.x) + Math.abs(at.y - last.y) : 0;
      // Through the tunnel, or back to the start.
      if (far > 1) way = [];
      if (!last || far >= STEP) way = [...way.slice(1 - PLACES), at];
      const left = 1 - (now() - litAt) / SHOWS_S;
      if (left <= 0 || way.length < 2) return;
      const { globalAlpha } = c;
      for (const [place, cell] of way.entries()) {
        const { x, y } = cellXY(layout, cell);
        c.globalAlpha = globalAlpha * 0.42 * Math.min(1, 2 * left) * ((place + 1) / way.length) ** 1.3;
        drawGlow(c, colour, x, y, 1.5 * layout.cs);
      }
      c.globalAlpha = globalAlpha;
    },
  };
}
export type Trail = ReturnType<typeof openTrail>;
