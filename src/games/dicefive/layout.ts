// Where everything stands on the stage. In a window that is taller than wide the card lies below the table.
import type { Point, Rect } from '../kit/input.ts';
import { type Size, stage } from '../shared/family/stage.ts';
import { BOXES, UPPER } from './rules.ts';

export const TRAY: Rect = { x: 46, y: 108, w: 1074, h: 726 };
/** The felt begins so far inside the tray's edge. */
export const FRAME = 30;
export const ROLL: Rect = { x: 800, y: 862, w: 320, h: 108 };
export const MIDDLE: Point = { x: 583, y: 330 };

/** A die that is kept lies further down. */
export const restOf = (die: number, isHeld: boolean): Point => ({
  x: 583 + (die - 2) * 188,
  y: isHeld ? 676 : 432,
});

export const TALL: Size = { w: 1166, h: 2110 };
const BESIDE: Rect = { x: 1150, y: 22, w: 730, h: 1036 };
const BELOW: Rect = { x: 46, y: 1050, w: 1074, h: 1036 };
export const cardRect = (): Rect => (stage() === TALL ? BELOW : BESIDE);
const HEAD = 96;
export const LABELS = 318;

/** The rows of the card, from the top: numbers are boxes. */
export const ROWS: readonly (number | 'bonus' | 'total')[] = [
  ...Array.from({ length: UPPER }, (_, box) => box),
  'bonus',
  ...Array.from({ length: BOXES.length - UPPER }, (_, box) => UPPER + box),
  'total',
];
export const ROW = (BESIDE.h - HEAD - 18) / ROWS.length;
export const rowTop = (row: (typeof ROWS)[number]): number => cardRect().y + HEAD + ROWS.indexOf(row) * ROW;

export const columnWidth = (players: number): number => (cardRect().w - LABELS - 16) / players;

/** The middle of a player's cell. */
export const cellOf = (row: (typeof ROWS)[number], seat: number, players: number): Point => ({
  x: cardRect().x + LABELS + (seat + 0.5) * columnWidth(players),
  y: rowTop(row) + ROW / 2,
});

/** The box under a point in that player's column, or −1. */
export function boxUnder({ x, y }: Point, seat: number, players: number): number {
  const wide = columnWidth(players);
  const left = cardRect().x + LABELS + seat * wide;
  const row = ROWS[Math.floor((y - cardRect().y - HEAD) / ROW)];
  return x > left && x < left + wide && typeof row === 'number' ? row : -1;
}

export function playerPlate(place: number, players: number): Rect {
  if (players <= 2) return { x: 50, y: 858 + 106 * place, w: 720, h: 92 };
  return { x: 50 + 368 * (place % 2), y: 858 + 98 * Math.floor(place / 2), w: 352, h: 84 };
}
