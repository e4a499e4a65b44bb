// Where the board lies, and a panel on either side of it, or above and below it in a tall window.
import type { Point, Rect } from '../kit/input.ts';

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** The board with its frame: its side and corner. */
  S: number;
  ox: number;
  oy: number;
  frame: number;
  /** Pixels to a unit of the board, and where its (0, 0) lies. */
  k: number;
  px: number;
  py: number;
  /** The unit of all words. */
  fu: number;
  first: Rect;
  second: Rect;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H >= 1.25;
  const S = Math.floor(wide ? Math.min(0.92 * H, 0.56 * W) : Math.min(0.96 * W, 0.6 * H));
  const ox = Math.round((W - S) / 2);
  const oy = Math.round(wide ? (H - S) / 2 : 0.19 * H + (0.62 * H - S) / 2);
  const frame = 0.065 * S;
  const board = { W, H, wide, S, ox, oy, frame, k: (S - 2 * frame) / 100, px: ox + frame, py: oy + frame };
  if (wide) {
    const m = Math.max(16, 0.02 * W);
    const first = { x: m, y: oy, w: ox - 2 * m, h: S };
    const second = { x: ox + S + m, y: oy, w: ox - 2 * m, h: S };
    return { ...board, fu: Math.min(first.w / 9, H / 25), first, second };
  }
  const first = { x: 0.04 * W, y: 0.02 * H, w: 0.92 * W, h: oy - 0.03 * H };
  const second = { x: 0.04 * W, y: oy + S + 0.01 * H, w: 0.92 * W, h: H - oy - S - 0.03 * H };
  return { ...board, fu: Math.min(W / 20, first.h / 4.2), first, second };
}

export const toWorld = ({ px, py, k }: Layout, { x, y }: Point): Point => ({
  x: (x - px) / k,
  y: (y - py) / k,
});

/** The middle of the speaker's box. */
export const speakerAt = ({ wide, W, second }: Layout): Point =>
  wide ? { x: second.x + second.w - 30, y: second.y + 30 } : { x: W - 34, y: 32 };
