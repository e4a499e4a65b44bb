// The wooden stamp that marks a number: it drops, hits, and gold strokes fly off.
import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';

type Context = CanvasRenderingContext2D;

/** Seconds until it hits, until it has gone, and how long the strokes fly. */
export const HITS_S = 0.15;
const [GONE_S, FLY_S, STROKES] = [0.95, 0.45, 12] as const;
const LEAN = 0.5;
const kept = pictures(12);

/** Upright, its foot's middle at (0, 0), about one unit high. */
function paintStamp(c: Context, colour: string): void {
  const edge = '#3d1c0c';
  c.lineWidth = 0.03;
  c.strokeStyle = edge;
  c.lineJoin = 'round';
  Kit.roundRect(c, -0.3, -0.1, 0.6, 0.12, 0.05);
  c.fillStyle = downward(c, -0.1, 0.02, { 0: Kit.shade(colour, 0.1), 1: Kit.shade(colour, -0.45) });
  c.fill();
  c.stroke();
  Kit.roundRect(c, -0.27, -0.26, 0.54, 0.17, 0.06);
  c.fillStyle = sideways(c, -0.27, 0.27, { 0: '#d9a04e', 0.3: '#ffe2a0', 0.7: '#c58a3c', 1: '#7a4c1c' });
  c.fill();
  c.stroke();
  c.beginPath();
  c.moveTo(-0.12, -0.26);
  c.bezierCurveTo(-0.05, -0.45, -0.16, -0.6, -0.15, -0.74);
  c.bezierCurveTo(-0.14, -0.92, 0.14, -0.92, 0.15, -0.74);
  c.bezierCurveTo(0.16, -0.6, 0.05, -0.45, 0.12, -0.26);
  c.closePath();
  c.fillStyle = sideways(c, -0.16, 0.16, { 0: '#7a4222', 0.3: '#c98552', 0.6: '#96552e', 1: '#4e2410' });
  c.fill();
  c.stroke();
}

export function drawStamp(c: Context, at: Point, cell: number, age: number, colour: string): void {
  if (age >= GONE_S) return;
  const flown = (age - HITS_S) / FLY_S;
  if (flown > 0 && flown < 1) {
    c.lineCap = 'round';
    c.lineWidth = 0.045 * cell * (1 - 0.6 * flown);
    c.strokeStyle = '#ffb81f';
    c.beginPath();
    for (let stroke = 0; stroke < STROKES; stroke += 1) {
      const angle = (2 * Math.PI * (stroke + 0.5)) / STROKES;
      const near = cell * (0.46 + 0.34 * Kit.ease.out(flown));
      const far = near + 0.2 * cell * (1 - flown);
      c.moveTo(at.x + near * Math.cos(angle), at.y + near * Math.sin(angle));
      c.lineTo(at.x + far * Math.cos(angle), at.y + far * Math.sin(angle));
    }
    c.stroke();
  }
  const size = 1.05 * cell;
  const room = 1.3 * size;
  const made = kept.get(colour, 2 * room, 2 * room, (p) => {
    p.translate(room, room);
    p.rotate(LEAN);
    p.scale(size, size);
    castShadow(p, 'rgba(20,4,10,0.5)', 0.08, 0.05);
    paintStamp(p, colour);
  });
  // It comes from above, and stands aside once it has hit, so that the print is seen.
  const down = Math.min(1, age / HITS_S) ** 2;
  const aside = Kit.ease.out(Kit.clamp((age - HITS_S) / 0.2, 0, 1));
  const x = at.x + cell * (0.3 * (1 - down) + 0.62 * aside);
  const y = at.y - cell * (1.1 * (1 - down) + 0.02 * aside);
  c.globalAlpha = Kit.clamp(Math.min(6 * down, 4 * (GONE_S - age)), 0, 1);
  copy(c, made, x - room, y - room);
  c.globalAlpha = 1;
}
