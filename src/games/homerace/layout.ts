// Where the board and the players' seats stand: a seat beside each yard in a wide window, two above and two below the
// board in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import { COLOURS, SIDE } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** A square of the board. */
  cell: number;
  board: Rect;
  /** The room of each player. */
  seats: readonly Rect[];
  /** A seat is drawn in units: so many pixels is one of them. */
  unit: number;
}

/** The board's frame, in squares. */
export const FRAME = 0.4;
/** A seat, in units. */
const [SEAT_W, SEAT_H] = [420, 350];
/** In a tall window: the games screen's button and the sound's sign, the news below the board, and the carpet's edge. */
const [HEAD, NEWS, EDGE] = [56, 64, 56];

export function layOut(W: number, H: number): Layout {
  const wide = W > H;
  const gap = Math.max(8, 0.015 * Math.min(W, H));
  if (wide) {
    const cell = Math.max(1, Math.floor(Math.min(0.94 * H, 0.56 * W) / SIDE));
    const S = SIDE * cell;
    const [x, y] = [Math.round((W - S) / 2), Math.round((H - S) / 2)];
    const side = x - FRAME * cell;
    const unit = Math.max(0.01, Math.min((side - gap) / SEAT_W, (0.35 * S) / SEAT_H));
    const [w, h] = [SEAT_W * unit, SEAT_H * unit];
    const [left, right] = [(side - w) / 2, W - (side + w) / 2];
    const [top, bottom] = [y + 0.25 * cell, y + S - h];
    const corners = [
      [left, top],
      [right, top],
      [right, bottom],
      [left, bottom],
    ] as const;
    return {
      wide,
      cell,
      board: { x, y, w: S, h: S },
      seats: corners.map(([x, y]) => ({ x, y, w, h })),
      unit,
    };
  }
  const cell = Math.max(1, Math.floor(Math.min(W / (SIDE + 2 * FRAME), (0.56 * H) / SIDE)));
  const [S, out] = [SIDE * cell, FRAME * cell];
  const small = W / 1080;
  const room = (H - HEAD - (NEWS + EDGE) * small - S - 2 * out) / 2;
  const unit = Math.max(0.01, Math.min((W - 3 * gap) / 2 / SEAT_W, (room - gap) / SEAT_H));
  const [w, h] = [SEAT_W * unit, SEAT_H * unit];
  const y = Math.round(HEAD + room + out);
  const apart = (W - 2 * w) / 3;
  const seats = COLOURS.map((colour) => ({
    x: isLeft(colour) ? apart : 2 * apart + w,
    y: colour < 2 ? y - out - (room + h) / 2 : y + S + out + NEWS * small + (room - h) / 2,
    w,
    h,
  }));
  return { wide, cell, board: { x: Math.round((W - S) / 2), y, w: S, h: S }, seats, unit };
}

export const isLeft = (colour: number): boolean => colour === 0 || colour === 3;

/** In units from the outer upper corner of a seat. */
export const SEAT = {
  pouf: { x: 144, y: 253, rx: 117, ry: 38 },
  /** The player's feet, and how tall it is. */
  feet: { x: 144, y: 282 },
  tall: 280,
  name: { x: 273, y: 84, size: 42 },
  colour: { x: 273, y: 128, size: 29 },
  /** The first of the places for the pins that are home, and how far the next one is. */
  home: { x: 288, y: 178, r: 15, apart: 36.5 },
  die: { x: 350, y: 286 },
} as const;

/** A point of a seat on the page; the seats at the right are mirrored. */
export function onSeat({ seats, unit }: Layout, colour: number, { x, y }: Point): Point {
  const seat = seats[colour]!;
  return { x: isLeft(colour) ? seat.x + x * unit : seat.x + seat.w - x * unit, y: seat.y + y * unit };
}

/** Where the place of the pin stands that came home as the so-many-th. */
export const homeMark = (layout: Layout, colour: number, count: number): Point =>
  onSeat(layout, colour, { x: SEAT.home.x + SEAT.home.apart * count, y: SEAT.home.y });

/** A die lies before its player. */
export const dicePoint = (layout: Layout, colour: number): Point & { size: number } => ({
  ...onSeat(layout, colour, SEAT.die),
  size: Math.min(1.4 * layout.cell, 96 * layout.unit),
});
