// The board without its blocks: a dark panel with a well for each cell.
import type { Rect } from '../kit/input.ts';
import { downward } from '../shared/gradients.ts';
import { castShadow, copy, picture } from '../shared/pictures.ts';
import type { Layout } from './layout.ts';
import { N } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** Room round the cells for the panel's rim and shadow. */
const MARGIN = 56;

/** The first cell is at (0, 0). */
function paintPanel(c: Context, B: number): void {
  const cs = B / N;
  const pad = 0.16 * cs;
  c.fillStyle = downward(c, 0, B, { 0: '#1d1046', 1: '#0d0725' });
  castShadow(c, 'rgba(0,0,0,0.55)', 30, 10);
  Kit.roundRect(c, -pad, -pad, B + 2 * pad, B + 2 * pad, 0.34 * cs);
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(178,148,255,0.4)';
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.05)';
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(255,255,255,0.055)';
  for (let cell = 0; cell < N * N; cell += 1) {
    const [x, y] = [(cell % N) * cs, Math.floor(cell / N) * cs];
    Kit.roundRect(c, x + 0.045 * cs, y + 0.045 * cs, 0.91 * cs, 0.91 * cs, 0.18 * cs);
    c.fill();
    c.stroke();
  }
}

interface Part extends Rect {
  picture: HTMLCanvasElement;
}

/** Nothing shows through the inside, so that it is copied fast. The rim lies round it in four strips. */
function paintParts(B: number): Part[] {
  const inside = Math.floor(B);
  const [rest, long] = [B + MARGIN - inside, B + 2 * MARGIN];
  const places: Rect[] = [
    { x: 0, y: 0, w: inside, h: inside },
    { x: -MARGIN, y: -MARGIN, w: long, h: MARGIN },
    { x: -MARGIN, y: inside, w: long, h: rest },
    { x: -MARGIN, y: 0, w: MARGIN, h: inside },
    { x: inside, y: 0, w: rest, h: inside },
  ];
  return places.map((place, index) => {
    const paint = (c: Context) => {
      c.translate(-place.x, -place.y);
      paintPanel(c, B);
    };
    return { ...place, picture: picture(place.w, place.h, paint, undefined, index > 0) };
  });
}

let parts: readonly Part[] = [];
let size = -1;

export function drawPanel(c: Context, { bx, by, B }: Layout): void {
  if (B !== size) parts = paintParts(B);
  size = B;
  // From whole pixels, or there would be seams.
  const [left, top] = [Math.round(bx), Math.round(by)];
  for (const { x, y, picture } of parts) copy(c, picture, left + x, top + y);
}
