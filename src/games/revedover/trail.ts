// The light that the player leaves behind for a moment when a ghost was eaten.
import { now } from '../base/clock.ts';
import { cellXY, type Layout } from './layout.ts';
import type { Cell } from './maze.ts';

const SHOWS_S = 1.8;
/** Places that it goes through, and how far they are apart, in cells. */
const [PLACES, STEP] = [28, 0.15];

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
      c.strokeStyle = colour;
      c.lineWidth = 0.8 * layout.cs;
      for (let place = 1; place < way.length; place += 1) {
        const [from, to] = [cellXY(layout, way[place - 1]!), cellXY(layout, way[place]!)];
        c.globalAlpha = globalAlpha * 0.55 * Math.min(1, 2 * left) * (place / way.length) ** 1.3;
        c.beginPath();
        c.moveTo(from.x, from.y);
        c.lineTo(to.x, to.y);
        c.stroke();
      }
      c.globalAlpha = globalAlpha;
    },
  };
}
export type Trail = ReturnType<typeof openTrail>;
