// What lights up on a board: glows under the pieces, and the remote's cursor over them.
import { withStops } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(12);

/** A soft round light, as wide as that. The colour is its red, green and blue: "255,52,40". */
export function glow(c: Context, colour: string, x: number, y: number, size: number): void {
  const side = Math.round(size);
  const made = kept.get(colour, side, side, (p) => {
    const half = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(half, half, 0, half, half, half), {
      0: `rgba(${colour},0.95)`,
      0.45: `rgba(${colour},0.55)`,
      1: `rgba(${colour},0)`,
    });
    p.fillRect(0, 0, side, side);
  });
  copy(c, made, x - side / 2, y - side / 2);
}

interface CursorOptions {
  colour?: string;
  /** Nobody with a remote is to move: it is faint. */
  off?: boolean;
  t: number;
}

/** Round a square with its corner at (x, y). */
export function drawCursor(
  c: Context,
  x: number,
  y: number,
  square: number,
  { colour = '#ffcf3f', off = false, t }: CursorOptions,
): void {
  const [edge, side] = [0.05 * square, 0.9 * square];
  const ring = (width: number, ink: string) => {
    Kit.roundRect(c, x + edge, y + edge, side, side, 0.14 * square);
    c.lineWidth = width * square;
    c.strokeStyle = ink;
    c.stroke();
  };
  const pulse = 0.07 + 0.01 * Math.sin(6 * t);
  ring(pulse + 0.045, `rgba(24,10,2,${off ? 0.25 : 0.75})`);
  ring(pulse, off ? 'rgba(255,255,255,0.45)' : colour);
  if (!off) ring(0.02, 'rgba(255,255,255,0.9)');
}
