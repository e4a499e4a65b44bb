// Where everything stands on the stage: the band with the caller, the prizes and the board, and the tickets below it.
import type { Point, Rect } from '../kit/input.ts';
import { COLUMNS, ROWS } from './rules.ts';

export const CALLER: Rect = { x: 28, y: 18, w: 690, h: 350 };
export const PRIZE_LIST: Rect = { x: 736, y: 18, w: 640, h: 350 };
export const BOARD: Rect = { x: 1394, y: 18, w: 498, h: 350 };
export const DRUM = { x: 190, y: 170, r: 122 } as const;
export const BALL = { x: 500, y: 158, r: 108 } as const;

/** The cell of a number on the board. */
export function boardCell(number: number): Rect {
  const [w, h] = [(BOARD.w - 36) / 10, (BOARD.h - 36) / 9];
  return {
    x: BOARD.x + 18 + ((number - 1) % 10) * w + 2,
    y: BOARD.y + 18 + Math.floor((number - 1) / 10) * h + 2,
    w: w - 4,
    h: h - 4,
  };
}

export interface TicketPlace extends Rect {
  cell: number;
  /** The height of the band with the name. */
  head: number;
}

const AREA: Rect = { x: 28, y: 412, w: 1864, h: 656 };

export function ticketPlaces(count: number): TicketPlace[] {
  const [across, down] = [count > 1 ? 2 : 1, count > 2 ? 2 : 1];
  const slot = { w: (AREA.w - 24 * (across - 1)) / across, h: (AREA.h - 18 * (down - 1)) / down };
  const head = count > 2 ? 54 : 66;
  const cell = Math.floor(Math.min((slot.w - 36) / COLUMNS, (slot.h - head - 26) / ROWS, 168));
  const [w, h] = [COLUMNS * cell + 36, head + ROWS * cell + 22];
  return Array.from({ length: count }, (_, index) => {
    const isOdd = count % 2 === 1 && index === count - 1;
    const x = isOdd ? 960 : AREA.x + (index % across) * (slot.w + 24) + slot.w / 2;
    const y = AREA.y + Math.floor(index / across) * (slot.h + 18) + slot.h / 2;
    return { x: x - w / 2, y: y - h / 2, w, h, cell, head };
  });
}

export const cellPlace = ({ x, y, head, cell }: TicketPlace, row: number, column: number): Rect => ({
  x: x + 18 + column * cell,
  y: y + head + 4 + row * cell,
  w: cell,
  h: cell,
});

export const middleOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

export function claimPlace({ x, y, w, head }: TicketPlace): Rect {
  const wide = head > 60 ? 210 : 170;
  return { x: x + w - 14 - wide, y: y + 8, w: wide, h: head - 16 };
}
