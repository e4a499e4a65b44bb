// Pieces as they stand on a board, with their shadows, or are held above it.
import { withStops } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';
import type { Drawn } from '../paint/icon.ts';

type Context = CanvasRenderingContext2D;

/** Soft ellipses: the middle, the half axes and how dark, in shares of the piece's side. */
type Shadow = readonly (readonly [x: number, y: number, wide: number, high: number, dark: number])[];

interface StandingOptions {
  /** The large picture of a piece, square. */
  carved(piece: number): HTMLCanvasElement;
  shadow: Shadow;
  /** The side of a piece's picture, in squares. It stands on the lower edge of its square. */
  larger?: number;
}

interface Pose {
  /** How high it is held: 1 is a fifth of a square. */
  lift?: number;
  scale?: number;
  alpha?: number;
}

/** Room on the right for the shadow, in sides of a piece. */
const ASIDE = 0.2;

function paintShadow(c: Context, size: number, shadow: Shadow): void {
  for (const [x, y, wide, high, dark] of shadow) {
    c.save();
    c.translate(x * size, y * size);
    c.scale(wide * size, high * size);
    const soft = c.createRadialGradient(0, 0, 0, 0, 0, 1);
    c.fillStyle = withStops(soft, {
      0: `rgba(20,8,0,${dark})`,
      0.7: `rgba(20,8,0,${0.6 * dark})`,
      1: 'rgba(20,8,0,0)',
    });
    c.fillRect(-1, -1, 2, 2);
    c.restore();
  }
}

export function standing({ carved, shadow, larger = 1 }: StandingOptions) {
  const kept = pictures(80);

  function made(piece: number, size: number, part: 'both' | 'piece' | 'shadow'): HTMLCanvasElement {
    return kept.get(`${part} ${piece}`, size * (1 + ASIDE), size, (c) => {
      if (part !== 'piece') paintShadow(c, size, shadow);
      if (part === 'shadow') return;
      c.imageSmoothingQuality = 'high';
      c.drawImage(carved(piece), 0, 0, size, size);
    });
  }

  const all = {
    /** On the square with its corner at (x, y). */
    draw(
      c: Context,
      piece: number,
      x: number,
      y: number,
      square: number,
      { lift = 0, scale = 1, alpha = 1 }: Pose = {},
    ): void {
      const size = Math.round(larger * square);
      const [left, top] = [x + (square - size) / 2, y + square - size];
      if (lift === 0 && scale === 1 && alpha === 1) {
        copy(c, made(piece, size, 'both'), left, top);
        return;
      }
      c.save();
      c.globalAlpha *= alpha * (1 - Math.min(0.5, 0.4 * lift));
      copy(c, made(0, size, 'shadow'), left + 0.08 * lift * size, top);
      c.globalAlpha = alpha;
      const picture = made(piece, size, 'piece');
      const raised = top - 0.22 * lift * square;
      if (scale === 1) copy(c, picture, left, raised);
      else {
        const wide = size * scale;
        const below = (wide - size) / 2;
        c.drawImage(picture, x + (square - wide) / 2, raised - below, wide * (1 + ASIDE), wide);
      }
      c.restore();
    },
    /** Round a point, without a shadow. */
    icon(c: Context, piece: number, x: number, y: number, size: number): void {
      const side = Math.round(size);
      copy(c, made(piece, side, 'piece'), x - side / 2, y - side / 2);
    },
    clear: () => kept.clear(),
  };
  return {
    ...all,
    iconOf:
      (piece: number): Drawn =>
      (c, x, y, size) =>
        all.icon(c, piece, x, y, size),
  };
}
