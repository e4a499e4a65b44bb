// Where the board and the players' cards stand: a card beside each yard in a wide window, two above and two below the
// board in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import { COLOURS, SIDE } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** A square of the board. */
  cell: number;
  board: Rect;
  cards: readonly Rect[];
}

export function layOut(W: number, H: number): Layout {
  const wide = W > 1.15 * H;
  const gap = Math.max(8, 0.015 * Math.min(W, H));
  if (wide) {
    const cell = Math.max(1, Math.floor(Math.min(0.94 * H, 0.56 * W) / SIDE));
    const S = SIDE * cell;
    const [x, y] = [Math.round((W - S) / 2), Math.round((H - S) / 2)];
    const [w, h] = [Math.min(x - 2.2 * gap, 7.6 * cell), 4.4 * cell];
    const [left, right] = [x - 1.4 * gap - w, x + S + 1.4 * gap];
    const [top, bottom] = [y + 1.4 * cell, y + S - cell - h];
    const corners = [
      [left, top],
      [right, top],
      [right, bottom],
      [left, bottom],
    ] as const;
    return { wide, cell, board: { x, y, w: S, h: S }, cards: corners.map(([x, y]) => ({ x, y, w, h })) };
  }
  const top = 64;
  const w = (W - 3 * gap) / 2;
  const h = Math.min(0.13 * H, 0.55 * w);
  const room = Math.min(W - 2 * gap, H - top - 2 * h - 4 * gap - 0.06 * H);
  const cell = Math.max(1, Math.floor(room / SIDE));
  const S = SIDE * cell;
  // What is left over goes above and below, so that the board stands in the middle.
  const spare = Math.max(0, (H - top - 2 * h - 4 * gap - 0.06 * H - S) / 2);
  const y = Math.round(top + h + 2 * gap + spare);
  const cards = COLOURS.map((colour) => ({
    x: colour === 0 || colour === 3 ? gap : 2 * gap + w,
    y: colour < 2 ? y - 2 * gap - h : y + S + 2 * gap,
    w,
    h,
  }));
  return { wide, cell, board: { x: Math.round((W - S) / 2), y, w: S, h: S }, cards };
}

export const isLeft = (colour: number): boolean => colour === 0 || colour === 3;

interface CardPlan {
  avatar: Point & { r: number };
  name: Point & { size: number };
  colour: Point & { align: CanvasTextAlign };
  /** The height of the dots for the pins that are home. */
  dots: number;
  dice: Point & { size: number };
}

/** What stands where on a card, from its corner. The cards at the right are mirrored. */
export function planOf({ cell, cards }: Layout, colour: number): CardPlan {
  const { w, h } = cards[colour]!;
  const left = isLeft(colour);
  const out = (x: number) => (left ? x : w - x);
  const pad = Math.min(0.1 * h, 0.06 * w);
  if (w / h < 2) {
    const r = 0.24 * h;
    const size = Math.min(0.42 * h, 1.7 * cell);
    return {
      avatar: { x: out(pad + r), y: 0.66 * h, r },
      name: { x: out(1.2 * pad), y: 0.17 * h, size: Math.min(0.15 * h, 0.6 * cell) },
      colour: { x: out(w - 1.2 * pad), y: 0.17 * h, align: left ? 'right' : 'left' },
      dots: 0.31 * h,
      dice: { x: out(w - pad - 0.65 * size), y: 0.62 * h, size },
    };
  }
  const r = 0.34 * h;
  const size = 0.42 * h;
  const text = out(2 * pad + 2 * r);
  return {
    avatar: { x: out(pad + r), y: 0.5 * h, r },
    name: { x: text, y: 0.3 * h, size: 0.22 * h },
    colour: { x: text, y: 0.53 * h, align: left ? 'left' : 'right' },
    dots: 0.75 * h,
    dice: { x: out(w - pad - 0.6 * size), y: 0.48 * h, size },
  };
}

export function dicePoint(layout: Layout, colour: number): Point & { size: number } {
  const { x, y } = layout.cards[colour]!;
  const { dice } = planOf(layout, colour);
  return { x: x + dice.x, y: y + dice.y, size: dice.size };
}
