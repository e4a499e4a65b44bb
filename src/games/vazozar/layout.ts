// Where the car park, the roads, the stops, the queue and the panels stand. In a tall window the panel lies above the
// stops and the buttons below the car park.
import type { Point, Rect } from '../kit/input.ts';
import { cellsOf, type Level, STOPS, type Vehicle } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** The side of a cell: all that drives and walks is measured by it. */
  c: number;
  lot: Rect;
  /** The middles of the lane under the stops, of the stops, and of the queue. */
  laneY: number;
  stopY: number;
  queueY: number;
  /** The middles of the stops, and the width of each. */
  stops: readonly number[];
  stopW: number;
  /** The middle of the road round the car park; the lane is its upper side. */
  ring: { left: number; right: number; bottom: number };
  /** The size of plain words. */
  font: number;
  panel: Rect;
  /** Undo and Restart. */
  buttons: readonly [Rect, Rect];
}

export function layOut(W: number, H: number, { rows, cols }: Pick<Level, 'rows' | 'cols'>): Layout {
  const wide = W > 1.1 * H;
  const c = wide ? Math.min((0.9 * H) / (rows + 4.7), (0.84 * W) / 16.6) : W / 17.2;
  const laneY = wide ? 0.035 * H + 2.95 * c : 0.2 * H + 2.95 * c;
  const off = 0.8 * c;
  const lot = { x: (W - cols * c) / 2, y: laneY + off, w: cols * c, h: rows * c };
  const ring = { left: lot.x - off, right: lot.x + lot.w + off, bottom: lot.y + lot.h + off };
  const stopW = 3.25 * c;
  const font = Math.max(18, Math.round(0.034 * Math.min(W, H)));
  const high = Math.max(46, Math.min(0.075 * Math.min(W, H), 60));
  const shared = {
    W,
    H,
    wide,
    c,
    lot,
    laneY,
    stopY: laneY - 1.05 * c,
    queueY: laneY - 2.2 * c,
    stops: Array.from({ length: STOPS }, (_, stop) => W / 2 + (stop - (STOPS - 1) / 2) * stopW),
    stopW,
    ring,
    font,
  };
  if (!wide) {
    const w = Math.min(0.4 * W, 300);
    const button = { y: ring.bottom + 1.4 * c, w, h: 1.2 * high };
    return {
      ...shared,
      panel: { x: 0.08 * W, y: 0.2 * H - 4.2 * font, w: 0.84 * W, h: 3.4 * font },
      buttons: [
        { x: W / 2 - w - 10, ...button },
        { x: W / 2 + 10, ...button },
      ],
    };
  }
  const top = lot.y + 0.25 * lot.h;
  const w = Math.min(0.62 * (W - ring.right), 230);
  const left = (ring.right + 0.6 * c + W) / 2 - w / 2;
  const pw = Math.min(0.92 * (ring.left - 0.9 * c), 270);
  return {
    ...shared,
    panel: { x: (ring.left - 0.6 * c) / 2 - pw / 2, y: top - 1.6 * font, w: pw, h: 5.6 * font },
    buttons: [
      { x: left, y: top, w, h: high },
      { x: left, y: top + 1.4 * high, w, h: high },
    ],
  };
}

const ANGLES = { right: 0, down: Math.PI / 2, left: Math.PI, up: -Math.PI / 2 } as const;

/** Where a parked vehicle stands, and which way it looks: 0 is to the right, growing clockwise. */
export function homeOf({ lot, c }: Layout, vehicle: Vehicle): Point & { a: number } {
  const cells = cellsOf(vehicle);
  const [[r1, c1], [r2, c2]] = [cells[0]!, cells.at(-1)!];
  return {
    x: lot.x + ((c1 + c2) / 2 + 0.5) * c,
    y: lot.y + ((r1 + r2) / 2 + 0.5) * c,
    a: ANGLES[vehicle.dir],
  };
}

/** The place in the queue so many behind the front. */
export const queuePlace = ({ stops, stopW, c, queueY }: Layout, behind: number): Point => ({
  x: stops[0]! - stopW / 2 + 0.4 * c + 0.56 * c * behind,
  y: queueY,
});
