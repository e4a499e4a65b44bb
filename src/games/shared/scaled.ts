// Draws larger or smaller round a point, which is (0, 0) meanwhile.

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
