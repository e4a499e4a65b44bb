// Where the island, the tray and the panels stand: panels at both sides in a wide window, above the island in a tall
// one. The board is seen at a tilt.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { CELLS, SLOTS } from './rules.ts';

/** What the tilt leaves of heights on the board. */
export const SQ = 0.72;
/** The thickness of a disc, in radii of a cell. */
export const THICK = 0.17;
/** A stack never grows higher than this: its discs draw closer. */
const TALLEST = 2.5;

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** The radius of a cell, and of the smaller ones in the tray. */
  R: number;
  tray: number;
  /** The middle of the board. */
  cx: number;
  cy: number;
  slots: readonly Point[];
  score: Rect;
  level: Rect;
  button: Rect;
  /** The size of plain words. */
  font: number;
}

export function layOut(W: number, H: number): Layout {
  const wide = W > 1.1 * H;
  const font = Math.max(18, Math.round(0.034 * Math.min(W, H)));
  const R = wide ? Math.min(0.074 * H, 0.052 * W) : Math.min(0.088 * W, 0.052 * H);
  const slots = (y: number) =>
    Array.from({ length: SLOTS }, (_, slot) => ({ x: W / 2 + (slot - 1) * 3.1 * R, y }));
  const shared = { W, H, wide, R, tray: 0.82 * R, cx: W / 2, font };
  if (!wide) {
    const top = 0.06 * H;
    const w = 0.45 * W;
    const button = { w: 0.42 * W, h: 0.042 * H };
    return {
      ...shared,
      cy: 0.48 * H,
      slots: slots(0.775 * H),
      score: { x: 0.035 * W, y: top, w, h: 0.15 * H },
      level: { x: 0.965 * W - w, y: top, w, h: 0.15 * H },
      button: { x: (W - button.w) / 2, y: 0.86 * H, ...button },
    };
  }
  const side = Math.min(0.17 * W, (W / 2 - 5.6 * R) / 2 + 0.4 * R);
  const pw = Math.min(1.5 * side, 270 * canvasScale(W, H));
  const trayY = 0.855 * H;
  const [w, h] = [Math.min(0.2 * W, 270), Math.max(46, Math.min(0.075 * H, 60))];
  return {
    ...shared,
    cy: 0.47 * H,
    slots: slots(trayY),
    score: { x: side - pw / 2, y: 0.12 * H, w: pw, h: 0.29 * H },
    level: { x: W - side - pw / 2, y: 0.12 * H, w: pw, h: 0.5 * H },
    button: { x: W - side - w / 2, y: trayY - h / 2, w, h },
  };
}

/** From the middle of the board, in radii: so places outlast a change of the window's size. */
export const cellPlace = (cell: number): Point => {
  const { gx, gy } = CELLS[cell]!;
  return { x: gx * Math.sqrt(3), y: gy * 1.5 * SQ };
};
export const onPage = ({ cx, cy, R }: Layout, { x, y }: Point): Point => ({ x: cx + x * R, y: cy + y * R });
export const onBoard = ({ cx, cy, R }: Layout, { x, y }: Point): Point => ({
  x: (x - cx) / R,
  y: (y - cy) / R,
});

/** The step from disc to disc in a stack of so many, in radii. */
export const stepOf = (count: number): number => Math.min(THICK, TALLEST / Math.max(1, count));
/** How high the upper face of a disc lies over its cell, in radii. */
export const discHeight = (index: number, count: number): number => THICK + index * stepOf(count);

/** The cell under a point, or −1. */
export function cellAt(layout: Layout, p: Point): number {
  const at = onBoard(layout, p);
  let [found, least] = [-1, 0.95];
  for (const cell of CELLS.keys()) {
    const { x, y } = cellPlace(cell);
    const far = Math.hypot(at.x - x, (at.y - y) / SQ);
    if (far < least) [found, least] = [cell, far];
  }
  return found;
}

/** The slot of the tray under a point, or −1. */
export const slotAt = ({ slots, R }: Layout, { x, y }: Point): number =>
  slots.findIndex((slot) => Math.abs(x - slot.x) < 1.4 * R && y > slot.y - 2 * R && y < slot.y + 1.1 * R);

/** The glass that a slot stands on. */
export const slotRect = ({ slots, R }: Layout, slot: number): Rect => {
  const { x, y } = slots[slot]!;
  return { x: x - 1.35 * R, y: y - 1.7 * R, w: 2.7 * R, h: 2.55 * R };
};
