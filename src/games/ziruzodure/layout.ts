// Where the balloons fly and where word and keyboard lie: side by side, or below each other in a tall window.
import type { Point, Rect } from '../kit/input.ts';
import { KEYS, type Run } from './run.ts';

export interface Layout {
  wide: boolean;
  W: number;
  H: number;
  /** The height of the line above everything. */
  topH: number;
  /** What the scene is measured in, the middle of its balloons, the water's surface, and the sun. */
  sc: number;
  sx: number;
  waterY: number;
  sunX: number;
  /** Balloons' radius and basket's width. */
  br: number;
  bw: number;
  /** The board's left edge and width; the middles of its hints and its tiles; the sides of tiles and keys. */
  rx: number;
  rw: number;
  chipY: number;
  tileY: number;
  ts: number;
  ks: number;
  letters: number;
  /** The keyboard, and its keys row by row. */
  kb: Rect;
  keys: readonly Rect[];
}

const GAP = 0.12;

/** For a word of so many letters; eight places while there is none. */
export function layOut(W: number, H: number, length: number): Layout {
  const wide = W / H > 1.15;
  const topH = wide ? 0.11 * H : Math.min(0.08 * H, 0.13 * W);
  const sc = wide ? Math.min(H, 0.6 * W) : Math.min(0.5 * H, W);
  const waterY = wide ? 0.8 * H : topH + 0.6 * sc;
  const below = H - waterY;
  const [rx, rw] = wide ? [0.43 * W, 0.545 * W] : [0.03 * W, 0.94 * W];
  const [top, foot] = wide ? [0.48 * H, 0.88 * H] : [waterY + 0.42 * below, H - 0.07 * below];
  const letters = length || 8;
  const ks = Math.min(rw / 10.8, (foot - top) / 3.9, 0.11 * sc);
  const kb = { x: rx + (rw - 10.8 * ks) / 2, y: top, w: 10.8 * ks, h: 3.9 * ks };
  return {
    wide,
    W,
    H,
    topH,
    sc,
    sx: (wide ? 0.225 : 0.5) * W,
    waterY,
    sunX: (wide ? 0.37 : 0.78) * W,
    br: 0.05 * sc,
    bw: 0.17 * sc,
    rx,
    rw,
    chipY: wide ? topH + 0.065 * H : waterY + 0.1 * below,
    tileY: wide ? 0.34 * H : waterY + 0.27 * below,
    ts: Math.min(0.105 * sc, rw / (letters + GAP * (letters - 1))),
    ks,
    letters,
    kb,
    keys: KEYS.flatMap((row, down) =>
      Array.from(row, (_, right) => ({
        x: kb.x + (0.3 + 1.15 * right) * ks,
        y: kb.y + (0.3 + 1.15 * down) * ks,
        w: ks,
        h: ks,
      })),
    ),
  };
}

/** The middle of a tile. */
export function tileX({ rx, rw, ts, letters }: Layout, tile: number): number {
  return rx + rw / 2 + (tile - (letters - 1) / 2) * (1 + GAP) * ts;
}

/** Each balloon's place in the bunch, from its middle. */
export const SLOTS: readonly (readonly [x: number, y: number])[] = [
  [-1.3, -0.15],
  [-0.45, -0.5],
  [0.45, -0.5],
  [1.3, -0.15],
  [-0.88, 0.5],
  [0, 0.32],
  [0.88, 0.5],
];

/** The middle of the basket's rim: everything sways a little. */
export const basketAt = ({ sx, sc, waterY }: Layout, { now, basketY }: Run): Point => ({
  x: sx + 0.012 * sc * Math.sin(0.8 * now),
  y: waterY + basketY * sc,
});

export function balloonAt(layout: Layout, run: Run, slot: number): Point {
  const { br, sc } = layout;
  const { x, y } = basketAt(layout, run);
  const [right, down] = SLOTS[slot]!;
  return {
    x: x + 1.55 * br * right + 0.12 * br * Math.sin(1.3 * run.now + 1.7 * slot),
    y: y - 0.17 * sc + 1.55 * br * down + 0.1 * br * Math.sin(1.9 * run.now + slot),
  };
}
