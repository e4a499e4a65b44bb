// Where the well and the cards stand: a card column on both sides of it, or all cards round it in a narrow window.

import { cornerLeft } from '../base/corner.ts';
import type { Point, Rect } from '../kit/input.ts';
import { COLS, ROWS } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** A cell's side. */
  cs: number;
  /** The well. */
  bx: number;
  by: number;
  bw: number;
  bh: number;
  /** The cards. */
  score: Rect;
  level: Rect;
  next: Rect;
  /** The first line of help, in a wide window. */
  hints?: Point;
  /** The middle of the line about a run of clears. */
  combo: Point;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.1;
  const top = wide ? 0 : 0.13 * H;
  const [across, down] = wide ? [0.42 * W, 0.88 * H] : [0.64 * W, 0.83 * H];
  const cs = Math.max(1, Math.floor(Math.min(across / COLS, down / ROWS)));
  const [bw, bh] = [COLS * cs, ROWS * cs];
  const gap = wide ? 1.1 * cs : Math.max(10, 0.03 * W);
  const bx = Math.round(wide ? (W - bw) / 2 : gap + 0.3 * cs);
  const by = Math.round((H + top - bh) / 2 + (wide ? 0.01 * H : 0));
  const well = { wide, cs, bx, by, bw, bh };
  const right = bx + bw + gap;
  if (wide) {
    const w = Math.max(1, Math.round(Math.min(7.4 * cs, bx - 1.3 * cs - 0.03 * W)));
    const left = bx - gap - w;
    return {
      ...well,
      score: { x: left, y: by, w, h: 4.6 * cs },
      level: { x: left, y: by + 5.2 * cs, w, h: 4.6 * cs },
      next: { x: right, y: by, w, h: 11.2 * cs },
      hints: { x: left, y: by + 10.8 * cs },
      combo: { x: right + w / 2, y: by + 12.4 * cs },
    };
  }
  const w = Math.max(1, W - right - gap);
  // Between what others lay over the top left corner and the speaker.
  const left = Math.max(gap, cornerLeft());
  return {
    ...well,
    score: { x: left, y: 0.02 * H, w: Math.max(1, W - left - gap - 64), h: top - 0.035 * H },
    level: { x: right, y: by + 10 * cs, w, h: 4.6 * cs },
    next: { x: right, y: by, w, h: 9.5 * cs },
    combo: { x: right + w / 2, y: by + 15.6 * cs },
  };
}
