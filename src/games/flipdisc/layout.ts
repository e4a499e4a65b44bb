// Where the board, the players' cards and the line about the game stand: side by side in a wide window, one above the
// other in a narrow one.
import type { Point, Rect } from '../kit/input.ts';
import { FRAME } from './board.ts';
import { N } from './rules.ts';

export interface Places {
  wide: boolean;
  /** A pixel of a canvas of 1920 × 1080. */
  u: number;
  /** One of its squares, and the corner of the first. */
  cell: number;
  x: number;
  y: number;
  cards: Rect[];
  /** Beside the board, in a wide window. */
  side: Rect;
  /** Where the line about the game stands. */
  status: Point;
  /** Whose turn it is slides in under the lines, clear of the board. */
  banner: Point & { unit: number };
}

const PLAYERS = 2;

export function placeBoard(W: number, H: number): Places {
  const u = Math.min(W / 1920, H / 1080);
  const wide = W / H > 1.2;
  if (wide) {
    const cell = Math.max(1, Math.floor(Math.min(W - 600 * u, H - 120 * u) / (N + 0.9)));
    const S = cell * N;
    const side = { x: W - 530 * u, y: 70 * u, w: 480 * u, h: H - 140 * u };
    const cards = Array.from({ length: PLAYERS }, (_, place) => ({
      x: side.x,
      y: (260 + 142 * place) * u,
      w: side.w,
      h: 120 * u,
    }));
    return {
      wide,
      u,
      cell,
      // In the middle of its room, but never with its frame under the cards.
      x: Math.round(
        Math.min(60 * u + (W - 600 * u - S) / 2 + 0.2 * cell, side.x - 24 * u - S - FRAME * cell),
      ),
      y: Math.round((H - S) / 2),
      cards,
      side,
      status: { x: side.x + side.w / 2, y: (260 + 142 * PLAYERS) * u + 50 * u },
      banner: { x: side.x + side.w / 2, y: (260 + 142 * PLAYERS) * u + 310 * u, unit: 0.5 * u },
    };
  }
  const k = W / 1080;
  const top = 92 * k;
  const high = Math.min(130 * k, 0.11 * H);
  const below = 130 * k;
  const cell = Math.max(1, Math.floor(Math.min(0.92 * W, H - top - high - below - 60 * k) / (N + 0.6)));
  const S = cell * N;
  const gap = 20 * k;
  const w = (W - 2 * gap - gap * (PLAYERS - 1)) / PLAYERS;
  const y = Math.round(top + high + 40 * k + (H - top - high - below - 40 * k - S) / 2);
  return {
    wide,
    u: k,
    cell,
    x: Math.round((W - S) / 2),
    y,
    cards: Array.from({ length: PLAYERS }, (_, place) => ({
      x: gap + place * (w + gap),
      y: top,
      w,
      h: high,
    })),
    side: { x: 0, y: 0, w: W, h: top },
    status: { x: W / 2, y: y + S + 0.55 * cell + 52 * k },
    banner: { x: W / 2, y: Math.min(y + S + 0.55 * cell + 160 * k, H - 70 * k), unit: 0.7 * k },
  };
}
