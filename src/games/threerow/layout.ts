// Where the board, the players and their signs, and the panel at the end of a round stand, in page
// pixels.
import type { Point, Rect } from '../kit/input.ts';

export interface Layout {
  /** The players and their signs are beside the board, otherwise below and above it. */
  wide: boolean;
  /** Texts and gaps are measured in it. */
  unit: number;
  /** The board's centre and side, and the side of a square. */
  x: number;
  y: number;
  size: number;
  cell: number;
  /** X's sign and O's. */
  signs: readonly [Rect, Rect];
  /** Where the wall ends and the wet ground begins. */
  ground: number;
  /** Where X and O stand, and how large they are. */
  players: readonly [Point, Point];
  figure: number;
}

/** Round the board, for its light: a share of its side. */
export const PAD = 0.08;
/** The board's size while the panel of a round's end stands under it. */
export const SMALL = 0.72;

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.1;
  const size = Math.max(24, Math.round(wide ? Math.min(0.68 * H, 0.46 * W) : Math.min(0.88 * W, 0.5 * H)));
  const [x, y] = [W / 2, (wide ? 0.524 : 0.6) * H];
  const unit = wide ? H / 24 : Math.min(W / 16, H / 30);
  const side = (W - size) / 2;
  const sign = wide
    ? { y: 0.14 * H, w: Math.min(0.66 * side, 0.34 * H), h: 0.27 * H }
    : { y: 0.17 * H, w: 0.42 * W, h: 0.15 * H };
  const signs = [-1, 1].map((way) => {
    const middle = x + way * (wide ? 0.502 * (size + side) : 0.03 * W + sign.w / 2);
    return { x: middle - sign.w / 2, ...sign };
  });
  const players = [-1, 1].map((way) => ({
    x: x + way * (wide ? 0.502 * (size + side) : 0.34 * W),
    y: (wide ? 0.945 : 0.975) * H,
  }));
  return {
    wide,
    unit,
    x,
    y,
    size,
    cell: (0.88 * size) / 3,
    signs: signs as [Rect, Rect],
    ground: (wide ? 0.894 : 0.885) * H,
    players: players as [Point, Point],
    figure: wide ? Math.min(0.45 * H, 0.94 * side) : Math.min(0.13 * H, 0.27 * W),
  };
}

/** How far the board, so much smaller, rises: the panel gets the room under it. */
export function boardShift({ wide, y, size, unit, signs }: Layout, H: number, scale: number): number {
  const target = wide ? 0.04 * H : signs[0].y + signs[0].h + 0.6 * unit;
  return y - (size / 2 + 0.6 * PAD * size) * scale - target;
}

export function resultPanel(layout: Layout, W: number, H: number): Rect {
  const { wide, size, unit, y: middle, signs, players, figure } = layout;
  const y = middle - boardShift(layout, H, SMALL) + (SMALL * size) / 2 + 0.6 * unit;
  const between = signs[1].x - signs[0].x - signs[0].w - unit;
  // A telly that shrugs reaches out this far.
  const armsLeave = Math.max(0.9 * size, 2 * (players[1].x - W / 2 - 0.6 * figure));
  const w = wide ? Math.min(between, armsLeave, 1.16 * size) : Math.min(0.92 * W, 1.05 * size);
  return { x: (W - w) / 2, y, w, h: Math.max(1, Math.min(H - 0.5 * unit - y, 11 * unit)) };
}

/** From the board's centre. */
export const offsetOf = ({ cell }: Layout, square: number): Point => ({
  x: ((square % 3) - 1) * cell,
  y: (Math.floor(square / 3) - 1) * cell,
});

/** The square under a point, or −1. */
export function cellAt({ x, y, cell }: Layout, p: Point): number {
  const [column, row] = [p.x - x, p.y - y].map((far) => Math.floor(far / cell + 1.5)) as [number, number];
  return Math.min(column, row) >= 0 && Math.max(column, row) <= 2 ? 3 * row + column : -1;
}
