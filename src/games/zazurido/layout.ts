// Where the wheel and the words stand, in a wide and in a tall window, and which pad lies under a point.
import type { Point } from '../kit/input.ts';

export interface Layout {
  /** Words stand beside the wheel, not above and below it. */
  wide: boolean;
  W: number;
  H: number;
  /** The ring's radii, its middle, and the gap between two pads. */
  ro: number;
  ri: number;
  cx: number;
  cy: number;
  gap: number;
  /** What all words are measured in. */
  u: number;
  hudL: Point;
  hudR: Point;
  status: Point;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const ro = wide ? Math.min(0.39 * H, 0.29 * W) : Math.min(0.44 * W, 0.3 * H);
  const [cx, cy] = [W / 2, (wide ? 0.54 : 0.5) * H];
  const rim = 1.08 * ro;
  const side = (W / 2 - rim) / 2;
  const row = cy - 0.45 * ro;
  return {
    wide,
    W,
    H,
    ro,
    ri: 0.42 * ro,
    cx,
    cy,
    gap: 0.055 * ro,
    u: wide ? Math.min(H, 0.56 * W) / 22 : Math.min(W, 0.56 * H) / 18,
    hudL: wide ? { x: side, y: row } : { x: 0.22 * W, y: 0.08 * H },
    hudR: wide ? { x: W - side, y: row } : { x: 0.78 * W, y: 0.08 * H },
    status: { x: W / 2, y: wide ? (cy - rim) / 2 + 4 : cy + 1.22 * ro },
  };
}

/** The direction in which a pad lies, in radians. */
export const angleOf = (pad: number): number => (Math.PI / 2) * (pad - 1);

export function padCentre({ cx, cy, ro, ri }: Layout, pad: number): Point {
  const far = (ro + ri) / 2;
  return { x: cx + far * Math.cos(angleOf(pad)), y: cy + far * Math.sin(angleOf(pad)) };
}

/** The diagonals part the pads, so that a press between two of them counts, too. */
export function padAt({ cx, cy, ro, ri }: Layout, { x, y }: Point): number | 'dial' | undefined {
  const [dx, dy] = [x - cx, y - cy];
  const far = Math.hypot(dx, dy);
  if (far < ri) return 'dial';
  if (far > 1.1 * ro) return undefined;
  if (Math.abs(dy) > Math.abs(dx)) return dy < 0 ? 0 : 2;
  return dx > 0 ? 1 : 3;
}
