// The board without its blocks: a dark panel with a well for each cell.
import { downward } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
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

const panels = slabs();

export function drawPanel(c: Context, { bx, by, B }: Layout): void {
  panels.get('panel', String(B), () => slab(B, B, MARGIN, (p) => paintPanel(p, B)))(c, bx, by);
}
