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
  /** What is drawn over their middle, w × h: they begin at its edge, since all that is hidden would take its time, too. */
  under?: { w: number; h: number };
}

export function drawRays(
  c: CanvasRenderingContext2D,
  { x, y, reach, count, colour, alpha, turn = 0, half = 0.09, under }: Rays,
): void {
  if (reach <= 0 || alpha <= 0) return;
  c.save();
  // Over a ground as dark as a panel leaves it, light looks the same when it isn't added, and takes less time.
  if (!under) c.globalCompositeOperation = 'lighter';
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, reach), {
    0: Kit.rgba(colour, alpha),
    1: Kit.rgba(colour, 0),
  });
  const hidden = (angle: number) =>
    under
      ? Math.min(reach, under.w / 2 / Math.abs(Math.cos(angle)), under.h / 2 / Math.abs(Math.sin(angle)))
      : 0;
  c.beginPath();
  for (let ray = 0; ray < count; ray += 1) {
    const middle = turn + (2 * Math.PI * ray) / count;
    const [from, to] = [middle - half, middle + half];
    const corner = (angle: number, far: number) =>
      c.lineTo(x + far * Math.cos(angle), y + far * Math.sin(angle));
    c.moveTo(x + hidden(to) * Math.cos(to), y + hidden(to) * Math.sin(to));
    if (under) corner(from, hidden(from));
    corner(from, reach);
    corner(to, reach);
  }
  c.fill();
  c.restore();
}
