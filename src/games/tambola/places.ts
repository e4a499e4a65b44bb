// Where everything stands on the stage: over the counter the drum, the ball, the caller and two signs; on it the tickets.
// Once for wide windows and once for tall ones.
import type { Point, Rect } from '../kit/input.ts';
import { type Size, stage } from '../shared/family/stage.ts';
import { COLUMNS, ROWS } from './rules.ts';

interface Layout {
  /** How far the awning hangs down, and where the counter begins. */
  awning: number;
  counter: number;
  drum: Point & { r: number };
  ball: Point & { r: number };
  /** The middle of its case's lower edge. */
  caller: Point & { size: number };
  /** The gutter with the earlier balls, and the plate that says how many there were. */
  before: Rect;
  count: Rect;
  prizes: Rect;
  board: Rect;
  help: Point & { w: number };
  speaker: Point;
  /** All tickets; of one person among rivals that person's alone, and beside it what is left to the others. */
  tickets: Rect;
  own: Rect;
  rivals: Rect;
  /** A single rival holds its ticket, so much lower than the rivals' place begins. */
  figure: { x: number; y: number; size: number; ticket: Rect };
}

const WIDE: Layout = {
  awning: 78,
  counter: 380,
  drum: { x: 162, y: 216, r: 114 },
  ball: { x: 436, y: 210, r: 108 },
  caller: { x: 690, y: 348, size: 272 },
  before: { x: 22, y: 361, w: 562, h: 82 },
  count: { x: 600, y: 372, w: 190, h: 60 },
  prizes: { x: 808, y: 96, w: 526, h: 348 },
  board: { x: 1356, y: 96, w: 542, h: 348 },
  help: { x: 640, y: 472, w: 1180 },
  speaker: { x: 1866, y: 471 },
  tickets: { x: 29, y: 500, w: 1864, h: 562 },
  own: { x: 29, y: 500, w: 1224, h: 562 },
  rivals: { x: 1282, y: 516, w: 611, h: 546 },
  figure: { x: 1606, y: 716, size: 318, ticket: { x: 1282, y: 742, w: 611, h: 320 } },
};

export const TALL_STAGE: Size = { w: 1080, h: 1920 };
const TALL: Layout = {
  awning: 84,
  counter: 404,
  drum: { x: 156, y: 236, r: 118 },
  ball: { x: 468, y: 232, r: 116 },
  caller: { x: 842, y: 384, size: 318 },
  before: { x: 20, y: 398, w: 690, h: 82 },
  count: { x: 734, y: 409, w: 326, h: 60 },
  prizes: { x: 20, y: 506, w: 530, h: 348 },
  board: { x: 566, y: 506, w: 494, h: 348 },
  help: { x: 500, y: 892, w: 960 },
  speaker: { x: 1036, y: 892 },
  tickets: { x: 20, y: 928, w: 1040, h: 972 },
  own: { x: 20, y: 928, w: 1040, h: 550 },
  rivals: { x: 20, y: 1496, w: 1040, h: 404 },
  figure: { x: 200, y: 1858, size: 360, ticket: { x: 420, y: 1540, w: 640, h: 340 } },
};

const isWide = () => stage().w > stage().h;
export const layout = (): Layout => (isWide() ? WIDE : TALL);

/** The cell of a number on the board. */
export function boardCell(number: number): Rect {
  const { board } = layout();
  const [w, h] = [(board.w - 40) / 10, (board.h - 36) / 9];
  return {
    x: board.x + 20 + ((number - 1) % 10) * w + 2,
    y: board.y + 18 + Math.floor((number - 1) / 10) * h + 2,
    w: w - 4,
    h: h - 4,
  };
}

export interface TicketPlace extends Rect {
  cell: { w: number; h: number };
  /** The height of the band with the name, and of the paper's edge below it. */
  head: number;
  edge: number;
  /** Of the numbers. */
  size: number;
}

const SIDE = 18;

function placeIn(rect: Rect): TicketPlace {
  const head = Math.round(Math.min(71, 6 + 0.176 * rect.h));
  const edge = Math.min(10, 0.04 * rect.h);
  const cell = { w: (rect.w - 2 * SIDE) / COLUMNS, h: (rect.h - head - 2.4 * edge) / ROWS };
  return { ...rect, head, edge, cell, size: Math.min(0.62 * cell.h, 0.68 * cell.w) };
}

/** The rectangle in so many parts, side by side and one under the other. */
function parted({ x, y, w, h }: Rect, across: number, down: number): Rect[] {
  const gap = 18;
  const [wide, high] = [(w - gap * (across - 1)) / across, (h - gap * (down - 1)) / down];
  return Array.from({ length: across * down }, (_, index) => ({
    x: x + (index % across) * (wide + gap),
    y: y + Math.floor(index / across) * (high + gap),
    w: wide,
    h: high,
  }));
}

/** Who is alone among rivals that the TV plays has a large ticket, and the others small ones. */
const hasRivals = (players: readonly { tv: boolean }[]) =>
  players.length > 1 && players.filter(({ tv }) => !tv).length < 2;

/** The seat whose ticket is large. */
const nearOf = (players: readonly { tv: boolean }[]) =>
  Math.max(
    0,
    players.findIndex(({ tv }) => !tv),
  );

/** The only rival sits at the counter, and holds its ticket. */
export const rivalSeat = (players: readonly { tv: boolean }[]): number | undefined =>
  players.length === 2 && hasRivals(players) ? 1 - nearOf(players) : undefined;

export function ticketPlaces(players: readonly { tv: boolean }[]): TicketPlace[] {
  const { tickets, own, rivals, figure } = layout();
  const count = players.length;
  const wide = isWide();
  if (hasRivals(players)) {
    const more = wide ? parted(rivals, 1, count - 1) : parted(rivals, 2, Math.ceil((count - 1) / 2));
    const others = count === 2 ? [figure.ticket] : more.slice(0, count - 1);
    others.splice(nearOf(players), 0, own);
    return others.map(placeIn);
  }
  if (count === 1) {
    const w = Math.min(tickets.w, 1548);
    return [placeIn({ ...tickets, x: tickets.x + (tickets.w - w) / 2, w, h: Math.min(tickets.h, 640) })];
  }
  const slots = wide
    ? parted(tickets, 2, count > 2 ? 2 : 1)
    : parted({ ...tickets, h: Math.min(tickets.h, 550 * count) }, 1, count);
  // The third of three stands in the middle.
  if (wide && count === 3) slots[2]!.x = tickets.x + (tickets.w - slots[2]!.w) / 2;
  return slots.slice(0, count).map(placeIn);
}

export const cellPlace = ({ x, y, head, edge, cell }: TicketPlace, row: number, column: number): Rect => ({
  x: x + SIDE + column * cell.w,
  y: y + head + edge + row * cell.h,
  ...cell,
});

/** All cells of a row. */
export const rowPlace = (place: TicketPlace, row: number): Rect => ({
  ...cellPlace(place, row, 0),
  w: COLUMNS * place.cell.w,
});

/** Where a person marks by hand: the highlight's row, and those with called numbers to mark. */
export interface Busy {
  highlight: number | undefined;
  waiting: readonly number[];
}

/** The row that a prize's ribbon may cover: far from the won ones, and not where the next mark is made. */
export function coveredRow(won: readonly number[], { highlight, waiting }: Busy): number {
  const far = (row: number) => Math.min(ROWS, ...won.map((other) => Math.abs(other - row)));
  const rows = Array.from({ length: ROWS }, (_, row) => row).filter((row) => row !== highlight);
  const calm = rows.filter((row) => !won.includes(row) && !waiting.includes(row));
  // The lower one of two.
  return (calm.length ? calm : rows).reduce((best, row) => (far(row) >= far(best) ? row : best));
}

export const middleOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

export function claimPlace({ x, y, w, head }: TicketPlace): Rect {
  const wide = head > 60 ? 210 : 170;
  return { x: x + w - 14 - wide, y: y + 0.1 * head, w: wide, h: 0.8 * head };
}
