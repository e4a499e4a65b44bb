// Where the crossword, the wheel, the word being spelled and the buttons stand.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import type { Cell, Level } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** The grid's corner and the side of a cell. */
  grid: { x: number; y: number; cs: number };
  /** The wheel's middle and radius, the ring on which its letters stand, and a letter's radius. */
  wheel: { x: number; y: number; r: number; rr: number; lr: number };
  /** The middle of the row with the word being spelled, and the size of its tiles. */
  tilesY: number;
  tileS: number;
  buttons: readonly Rect[];
}

export const BUTTONS = [
  { id: 'shuffle', label: 'Shuffle', sign: '🔀' },
  { id: 'hint', label: 'Hint', sign: '💡' },
  { id: 'clear', label: 'Clear', sign: '✕' },
] as const;
export type ButtonId = (typeof BUTTONS)[number]['id'];

/** Room round the grid for its frame, in cells. */
const FRAME = 0.9;

export function layOut(W: number, H: number, { gw, gh, letters }: Level): Layout {
  const k = canvasScale(W, H);
  const wide = W / H > 1.2;
  const area = wide
    ? { x: 0.035 * W, y: 0.15 * H, w: 0.5 * W, h: 0.74 * H }
    : { x: 0.04 * W, y: 0.17 * H, w: 0.92 * W, h: 0.3 * H };
  const cs = Math.min(area.w / (gw + FRAME), area.h / (gh + FRAME), 0.13 * H);
  const x = (wide ? 0.775 : 0.5) * W;
  const y = (wide ? 0.495 : 0.7) * H;
  const r = wide ? Math.min(0.225 * H, 0.16 * W) : Math.min(0.3 * W, 0.15 * H);
  const rr = (letters.length <= 4 ? 0.56 : 0.64) * r;
  const [w, h] = wide
    ? [Math.min(0.125 * W, 190 * k), Math.max(44, Math.min(0.075 * H, 64 * k))]
    : [Math.min(0.29 * W, 190 * k), Math.max(44, Math.min(0.06 * H, 60 * k))];
  const gap = Math.min(16, 0.012 * W);
  const left = x - (3 * w + 2 * gap) / 2;
  const top = y + r + (wide ? 0.05 : 0.03) * H;
  return {
    wide,
    grid: { x: area.x + (area.w - cs * gw) / 2, y: area.y + (area.h - cs * gh) / 2, cs },
    wheel: { x, y, r, rr, lr: Math.min(0.27 * r, rr * Math.sin(Math.PI / letters.length) * 0.84) },
    tilesY: (wide ? 0.175 : 0.52) * H,
    tileS: wide ? Math.min(0.085 * H, (0.4 * W) / 7.6) : Math.min(0.06 * H, (0.9 * W) / 7.6),
    buttons: BUTTONS.map((_, index) => ({ x: left + index * (w + gap), y: top, w, h })),
  };
}

/** A shuffle, while the letters glide: the order before it, and the seconds since. */
export interface Spin {
  from: readonly number[];
  t: number;
}
export const SPIN_S = 0.45;

const angleOf = (slot: number, count: number) => -Math.PI / 2 + (slot * 2 * Math.PI) / count;

const onRing = ({ wheel: { x, y, rr } }: Layout, angle: number, far = 1): Point => ({
  x: x + Math.cos(angle) * rr * far,
  y: y + Math.sin(angle) * rr * far,
});

export const slotPos = (layout: Layout, slot: number, count: number): Point =>
  onRing(layout, angleOf(slot, count));

/** Where a letter stands at this moment. */
export function letterPos(
  layout: Layout,
  order: readonly number[],
  spin: Spin | undefined,
  letter: number,
): Point {
  const count = order.length;
  const to = angleOf(order.indexOf(letter), count);
  if (!spin) return onRing(layout, to);
  const p = Kit.ease.inOut(Kit.clamp(spin.t / SPIN_S, 0, 1));
  return onRing(
    layout,
    Kit.lerp(angleOf(spin.from.indexOf(letter), count), to, p),
    1 - 0.35 * Math.sin(p * Math.PI),
  );
}

/** The middle of one of so many tiles in the row of the word. */
export function tilePos({ wheel, tilesY, tileS }: Layout, index: number, count: number): Point {
  return { x: wheel.x + (index - (count - 1) / 2) * 1.08 * tileS, y: tilesY };
}

export const cellPos = ({ grid: { x, y, cs } }: Layout, { r, c }: Cell): Point => ({
  x: x + (c + 0.5) * cs,
  y: y + (r + 0.5) * cs,
});

export function coinBox(): Rect {
  const h = Math.max(40, Math.min(0.065 * Kit.H, 52 * canvasScale()));
  return { x: Kit.W - 70 - 3.6 * h, y: 12, w: 3.4 * h, h };
}

/** Of the panel that closes a level. */
export const panelHeight = (): number => Math.min(0.6 * Kit.H, 360 * canvasScale());

/** The middle of the coin in that box. */
export function coinPos(): Point {
  const { x, y, h } = coinBox();
  return { x: x + 0.5 * h, y: y + h / 2 };
}
