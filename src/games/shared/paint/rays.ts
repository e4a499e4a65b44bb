// Rays of light round a point, which may turn. They are filled anew in each frame: a turned picture of that size would
// take most of a frame's time.
import { withStops } from '../../base/gradients.ts';

interface Rays {
  x: number;
  y: number;
  /** How far they reach, in page pixels. */
  reach: number;
  count: number;
  /** A hex colour, and how strong it is in the middle. */
  colour: string;
  alpha: number;
  /** Radians. */
  turn?: number;
  /** Half the width of each ray, in radians. */
  half?: number;
}

export function drawRays(
  c: CanvasRenderingContext2D,
  { x, y, reach, count, colour, alpha, turn = 0, half = 0.09 }: Rays,
): void {
  if (reach <= 0 || alpha <= 0) return;
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, reach), {
    0: Kit.rgba(colour, alpha),
    1: Kit.rgba(colour, 0),
  });
  c.beginPath();
  for (let ray = 0; ray < count; ray += 1) {
    const angle = turn + (2 * Math.PI * ray) / count;
    c.moveTo(x, y);
    c.lineTo(x + reach * Math.cos(angle - half), y + reach * Math.sin(angle - half));
    c.lineTo(x + reach * Math.cos(angle + half), y + reach * Math.sin(angle + half));
  }
  c.fill();
  c.restore();
}
