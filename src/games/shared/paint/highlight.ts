// A pulsing ring in gold round what the arrows are on: clear from three metres, on any ground.
import type { Rect } from '../../kit/input.ts';

export function goldRing(c: CanvasRenderingContext2D, { x, y, w, h }: Rect, r: number, t: number): void {
  const pulse = 0.5 + 0.5 * Math.sin(5 * t);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = `rgba(255,220,90,${0.16 + 0.1 * pulse})`;
  c.fill();
  for (const [grown, width, ink] of [
    [8, 17, `rgba(255,195,55,${0.28 + 0.22 * pulse})`],
    [2, 8, '#f0901c'],
    [2, 5 + pulse, '#fff0a8'],
  ] as const) {
    Kit.roundRect(c, x - grown, y - grown, w + 2 * grown, h + 2 * grown, r + grown);
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
}
