// Where the tubes and the buttons of the play screen stand, and how the remote's cursor goes among them.

import { nearest } from '../base/nearest.ts';
import type { Point, Rect } from '../kit/input.ts';

export interface Layout {
  /** The middle of each tube's mouth. */
  tubes: Point[];
  tw: number;
  th: number;
  /** The height of one unit of liquid. */
  unit: number;
  /** What each row of tubes stands on: its middle, where it meets the wall, and its width. */
  shelves: { x: number; y: number; w: number }[];
  buttons: Rect[];
  /** The buttons have room for short labels only. */
  isShort: boolean;
}

const BUTTONS = 4;

/** As shares of the height: where the feet of two rows stand, where the middle of a single one is, the highest tube. */
const FEET = [0.461, 0.821] as const;
const MIDDLE = 0.57;
const HIGHEST = { 1: 0.4, 2: 0.27 } as const;
/** Between a tube's foot and the back of its shelf. */
const SHELF = 0.015;

export function layOut(count: number, W: number, H: number): Layout {
  const rows = count > 7 || (W / H < 0.8 && count > 5) ? 2 : 1;
  const perRow = Math.ceil(count / rows);
  // A few tubes fill a large canvas as well as a small one.
  const widest = 92 * Math.max(1, Math.min(W, H) / 760);
  const tw = Math.min(((0.92 * W) / perRow) * (W < H ? 0.66 : 0.52), 0.315 * HIGHEST[rows] * H, widest);
  const th = Math.min(4.1 * tw, HIGHEST[rows] * H);
  const feet = rows === 2 ? FEET.map((foot) => foot * H) : [MIDDLE * H + th / 2];
  // A wide window has bottles on both sides of the tubes, as long as these don't need the room.
  const gap =
    W < H
      ? Math.min((0.9 * W - perRow * tw) / perRow, 1.25 * tw)
      : Math.min(Math.max((0.6 * W - perRow * tw) / (perRow - 1), 0.45 * tw), 1.25 * tw);

  const tubes = Array.from({ length: count }, (_, index) => {
    const row = Math.floor(index / perRow);
    const inRow = Math.min(perRow, count - row * perRow);
    const left = (W - inRow * tw - (inRow - 1) * gap) / 2;
    return { x: left + (index % perRow) * (tw + gap) + tw / 2, y: feet[row]! - th };
  });

  const shelves = feet.map((foot) => ({
    x: W / 2,
    y: foot - SHELF * H,
    w: W < H ? 0.97 * W : 0.88 * W,
  }));

  const between = Math.min(16, 0.02 * W);
  const w = Math.min((0.94 * W - (BUTTONS - 1) * between) / BUTTONS, 210);
  const h = Math.max(44, Math.min(0.075 * H, 58));
  const left = (W - BUTTONS * w - (BUTTONS - 1) * between) / 2;
  return {
    tubes,
    tw,
    th,
    unit: (th - 0.32 * tw) / 4,
    shelves,
    buttons: Array.from({ length: BUTTONS }, (_, index) => ({
      x: left + index * (w + between),
      y: 0.96 * H - h,
      w,
      h,
    })),
    isShort: w < 150,
  };
}

const SIDE_WEIGHT = 3;

/** The cursor counts the tubes first, then the buttons. */
export function moveCursor({ tubes, th, buttons }: Layout, cursor: number, direction: string): number {
  const places = [
    ...tubes.map(({ x, y }) => ({ x, y: y + th / 2 })),
    ...buttons.map(({ x, y, w, h }) => ({ x: x + w / 2, y: y + h / 2 })),
  ];
  return nearest(places, cursor, direction, { sideWeight: SIDE_WEIGHT });
}

/** The tube that a tap means, or −1. */
export const tubeAt = ({ tubes, tw, th }: Layout, { x, y }: Point): number =>
  tubes.findIndex(
    (tube) => Math.abs(x - tube.x) < tw / 2 + 14 && y > tube.y - 0.2 * th && y < tube.y + th + 14,
  );
