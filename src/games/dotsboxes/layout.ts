// Where everything lies on the desk: beside the paper in a wide window, above and below it in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import { placeOf } from './rules.ts';

export interface Places {
  wide: boolean;
  /** A pixel of a canvas of 1920 × 1080. */
  u: number;
  /** Boxes on a side. */
  size: number;
  /** From dot to dot, and the first dot. */
  cell: number;
  x: number;
  y: number;
  paper: Rect;
  cards: Rect[];
  /** The middle of the game's name and its room, in a wide window. */
  title: Point & { room: number };
  note: Rect;
}

/** The paper reaches so many cells beyond the dots. */
const EDGE = 0.55;
/** The tape at its corners sticks out so far, in u. */
const TAPE = 62;
/** The speaker's sign takes so much of the upper right corner, in page pixels. */
const SPEAKER = { w: 72, h: 66 };

const paperAt = (x: number, y: number, cell: number, size: number): Rect => {
  const side = (size + 2 * EDGE) * cell;
  return { x: x - EDGE * cell, y: y - EDGE * cell, w: side, h: side };
};

function placeWide(W: number, H: number, size: number, players: number): Places {
  const u = Math.min(W / 1920, H / 1080);
  const left = W - 530 * u;
  const cell = Math.max(
    1,
    Math.floor(Math.min((H - 120 * u) / (size + 0.9), (left - 70 * u) / (size + 2 * EDGE))),
  );
  const S = cell * size;
  // In the middle of its room, but never under the cards.
  const x = Math.round(
    Math.min(60 * u + (W - 600 * u - S) / 2 + 0.2 * cell, left - 40 * u - S - EDGE * cell),
  );
  const y = Math.round((H - S) / 2);
  const right = Math.min(left + 480 * u, W - SPEAKER.w);
  const paper = paperAt(x, y, cell, size);
  const free = Math.max(left, paper.x + paper.w + TAPE * u);
  const [high, step] = players > 3 ? [100, 110] : [118, 136];
  return {
    wide: true,
    u,
    size,
    cell,
    x,
    y,
    paper,
    cards: Array.from({ length: players }, (_, place) => ({
      x: left,
      y: (246 + step * place) * u,
      w: 480 * u,
      h: high * u,
    })),
    title: { x: (free + right) / 2, y: 88 * u, room: right - free - 12 * u },
    note: { x: left - 4 * u, y: H - 394 * u, w: 384 * u, h: 352 * u },
  };
}

function placeTall(W: number, H: number, size: number, players: number): Places {
  const u = W / 1080;
  const [top, gap] = [Math.max(84 * u, SPEAKER.h), 26 * u];
  const high = Math.min(150 * u, 0.11 * H);
  const below = Math.min(352 * u, 0.21 * H);
  const room = H - top - high - below - 3 * gap;
  const cell = Math.max(1, Math.floor(Math.min(0.96 * W, room) / (size + 2 * EDGE)));
  const side = (size + 2 * EDGE) * cell;
  const spare = (room - side) / 3;
  const x = Math.round((W - cell * size) / 2);
  const y = Math.round(top + high + gap + spare + EDGE * cell);
  const w = (W - 2 * gap - gap * (players - 1)) / players;
  return {
    wide: false,
    u,
    size,
    cell,
    x,
    y,
    paper: paperAt(x, y, cell, size),
    cards: Array.from({ length: players }, (_, place) => ({
      x: gap + place * (w + gap),
      y: top,
      w,
      h: high,
    })),
    title: { x: W / 2, y: 0, room: 0 },
    note: { x: (W - 1.09 * below) / 2, y: H - below - gap - 0.5 * spare, w: 1.09 * below, h: below },
  };
}

export const placeBoard = (W: number, H: number, size: number, players: number): Places =>
  (W / H > 1.2 ? placeWide : placeTall)(W, H, size, players);

/** In cells from the first dot. */
export function middleOf(size: number, line: number): Point {
  const { across, row, column } = placeOf(size, line);
  return { x: column + (across ? 0.5 : 0), y: row + (across ? 0 : 0.5) };
}

const REACH = 0.42;

/** The line that a tap means, or −1. */
export function lineUnder({ size, cell, x, y }: Places, p: Point): number {
  const [across, down] = [(p.x - x) / cell, (p.y - y) / cell];
  let [best, least] = [-1, REACH];
  for (let line = 0; line < 2 * size * (size + 1); line += 1) {
    const middle = middleOf(size, line);
    const far = Math.hypot(middle.x - across, middle.y - down);
    if (far >= least) continue;
    [best, least] = [line, far];
  }
  return best;
}
