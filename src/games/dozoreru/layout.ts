// Where everything stands: the head, the heap on its cloth, the tray with its slots, and the buttons.
import type { Point, Rect } from '../kit/input.ts';
import { buttonsOf, type Head, headOf } from '../shared/layers/head.ts';
import type { Place } from '../shared/layers/heap.ts';
import { centredRow } from '../shared/screens/panel.ts';
import { SLOTS } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  head: Head;
  buttons: readonly Rect[];
  tray: Rect;
  slots: readonly Rect[];
  /** The side of a tile on the heap. */
  size: number;
  /** Where the tile at (0, 0) on the lowest layer has its corner. */
  ox: number;
  oy: number;
  cloth: Rect;
}

/** How much higher each layer stands, and how far the cloth reaches beyond the heap, in tiles. */
const [LIFT, HEM] = [0.04, 0.25];

export function layOut(W: number, H: number, places: readonly Place[]): Layout {
  const head = headOf(W, H, {
    high: [0.072, 34, 78],
    top: 0.02,
    level: 3.3,
    left: 3.2,
    bar: 0.24,
    // The words hang below the string of lights.
    down: 0.3,
    isUnder: true,
  });
  const buttons = buttonsOf(W, H, 3, { high: [0.075, 40, 78], wide: [0.2, 3.7], gap: 0.45, foot: 0.035 });
  const slot = Math.min(0.112 * H, 0.085 * W);
  const [gap, inset] = [0.13 * slot, 0.2 * slot];
  const thick = slot + 2 * inset;
  const top = buttons[0]!.y - 0.026 * H - thick;
  const slots = centredRow(SLOTS, top + inset, slot, slot, gap);
  const tray = { x: slots[0]!.x - inset, y: top, w: SLOTS * (slot + gap) - gap + 2 * inset, h: thick };

  const [xs, ys] = [places.map(({ x }) => x), places.map(({ y }) => y)];
  const [left, up] = [Math.min(...xs), Math.min(...ys)];
  const [across, down] = [(Math.max(...xs) + 2 - left) / 2, (Math.max(...ys) + 2 - up) / 2];
  const lift = LIFT * Math.max(...places.map(({ z }) => z));
  const high = lift + down + 0.15 + 2 * HEM;
  // Clear of the words and the bar above it, and of the tray.
  const highest = Math.max(head.words.y + 0.025 * H, head.bar.y + head.bar.h + 0.012 * H);
  const room = tray.y - 0.014 * H - highest;
  const widest = (W < H ? 1.6 : 1.05) * slot;
  const size = Math.min((0.82 * W) / across, room / high, widest);
  const cloth = {
    x: (W - (across + 2 * HEM) * size) / 2,
    y: highest + (room - high * size) / 2,
    w: (across + 2 * HEM) * size,
    h: high * size,
  };
  return {
    W,
    H,
    head,
    buttons,
    tray,
    slots,
    size,
    ox: cloth.x + (HEM - left / 2) * size,
    oy: cloth.y + (HEM + lift - up / 2) * size,
    cloth,
  };
}

export const cornerOf = ({ size, ox, oy }: Layout, { x, y, z }: Place): Point => ({
  x: ox + (x * size) / 2,
  y: oy + (y * size) / 2 - LIFT * z * size,
});

/** The panel grows no further with a higher canvas. */
const HIGHEST = 1040;

/** Rescue and Try again, on the panel of a lost level. */
export function choicesOf({ W, H }: Layout): Rect[] {
  const h = Math.round(Kit.clamp(0.08 * H, 44, 84));
  return centredRow(2, 0.5 * H + 0.08 * Math.min(H, HIGHEST), Math.min(0.3 * W, 300), h, 24);
}
