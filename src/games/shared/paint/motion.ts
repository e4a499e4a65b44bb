// Small motions that the games share, as functions of the seconds since they began.

const REFUSED_S = 0.3;

/** How far to the side something stands that was refused, in page pixels. */
export const shiver = (age: number): number =>
  age < REFUSED_S ? 8 * Math.sin(50 * age) * (1 - age / REFUSED_S) : 0;

/** How much shows of a text that comes and goes within so many seconds. */
export const fadeInOut = (age: number, total: number): number =>
  Kit.clamp(Math.min(age, total - age) / 0.5, 0, 1);

/** Draws round a point, larger or smaller. */
export function scaledAt(
  c: CanvasRenderingContext2D,
  x: number,
  y: number,
  k: number,
  draw: () => void,
): void {
  c.save();
  c.translate(x, y);
  if (k !== 1) c.scale(k, k);
  draw();
  c.restore();
}
