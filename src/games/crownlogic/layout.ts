// Where the board, the panel beside it and its buttons stand, and how the highlight moves among them. In a tall window
// the panel lies under the board.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';

/** A column of text round its middle. */
interface Column {
  x: number;
  top: number;
  w: number;
}

export interface Layout {
  N: number;
  isTall: boolean;
  /** The board's corner and side, the side of a cell, and the width of its frame. */
  bx: number;
  by: number;
  B: number;
  cs: number;
  frame: number;
  /** The panel, with its facts, its rules and its buttons. */
  card: Rect;
  facts: Column;
  rules: Column & { bottom: number };
  buttons: readonly Rect[];
  /** The size of plain words. */
  font: number;
}

export const BUTTONS = [
  { id: 'undo', label: 'Undo', sign: '↶' },
  { id: 'hint', label: 'Hint', sign: '💡' },
  { id: 'restart', label: 'Restart', sign: '⟳' },
] as const;
export type ButtonId = (typeof BUTTONS)[number]['id'];

/** So many font sizes the facts need. */
const FACTS = 7.5;

function sizes(W: number, H: number) {
  const k = canvasScale(W, H);
  return {
    k,
    font: Math.round(Math.max(20, Math.min(0.036 * H, 28 * k))),
    high: Math.max(46, Math.min(0.08 * H, 64 * k)),
  };
}

function layOutWide(W: number, H: number, N: number): Layout {
  const { k, font, high } = sizes(W, H);
  const least = Math.min(0.28 * W, 340);
  const gap = Math.min(0.045 * W, 64);
  // Whole pixels for each cell.
  const cs = Math.max(1, Math.floor(Math.min(0.76 * H, 0.92 * W - least - gap) / N));
  const B = cs * N;
  const bx = Math.round((W - B - gap - least) / 2);
  const by = Math.round((0.955 * H - B) / 2);
  const px = bx + B + gap;
  // In a large window it reaches as far as the curtain.
  const pw = Math.max(least, Math.min(340 * k, 0.91 * W - px));
  const frame = Math.round(Math.max(14, Math.min(0.34 * cs, 0.55 * gap)));
  const step = high + Math.max(12, 0.022 * H);
  const buttons = BUTTONS.map((_, index) => ({
    x: px,
    y: by + B - high - (BUTTONS.length - 1 - index) * step,
    w: pw,
    h: high,
  }));
  const x = px + pw / 2;
  return {
    N,
    isTall: false,
    bx,
    by,
    B,
    cs,
    frame,
    card: { x: px - 18, y: by - frame, w: pw + 36, h: B + 2 * frame },
    facts: { x, top: by, w: pw },
    rules: { x, top: by + FACTS * font, w: pw, bottom: buttons[0]!.y },
    buttons,
    font,
  };
}

function layOutTall(W: number, H: number, N: number): Layout {
  const { font, high } = sizes(W, H);
  // From the curtain to the line of help.
  const [top, room] = [0.05 * H, 0.88 * H];
  const [gap, pad] = [0.6 * font, 0.6 * font];
  const h = (FACTS + 0.6) * font + high + pad;
  const cs = Math.max(1, Math.floor(Math.min(0.92 * W, room - gap - h) / (N + 0.7)));
  const B = cs * N;
  const frame = Math.round(Math.max(14, 0.34 * cs));
  const bx = Math.round((W - B) / 2);
  const by = Math.round(top + frame + (room - B - 2 * frame - gap - h) / 2);
  const card = { x: bx - frame, y: by + B + frame + gap, w: B + 2 * frame, h };
  const w = (card.w - 4 * pad) / BUTTONS.length;
  const y = card.y + h - pad - high;
  return {
    N,
    isTall: true,
    bx,
    by,
    B,
    cs,
    frame,
    card,
    facts: { x: card.x + 0.26 * card.w, top: card.y, w: 0.44 * card.w },
    rules: { x: card.x + 0.74 * card.w, top: card.y + pad, w: 0.44 * card.w, bottom: y - pad },
    buttons: BUTTONS.map((_, index) => ({ x: card.x + pad + index * (w + pad), y, w, h: high })),
    font,
  };
}

export const layOut = (W: number, H: number, N: number): Layout =>
  W < 0.8 * H ? layOutTall(W, H, N) : layOutWide(W, H, N);

export const middleOf = ({ N, bx, by, cs }: Layout, cell: number): Point => ({
  x: bx + ((cell % N) + 0.5) * cs,
  y: by + (Math.floor(cell / N) + 0.5) * cs,
});

/** The cell under a point, or −1. */
export function cellAt({ N, bx, by, cs }: Layout, { x, y }: Point): number {
  const [row, column] = [Math.floor((y - by) / cs), Math.floor((x - bx) / cs)];
  return row >= 0 && row < N && column >= 0 && column < N ? row * N + column : -1;
}

/** Where the highlight stands: on a cell, or on one of the buttons, which follow the cells. */
export interface Cursor {
  at: number;
  /** The cell that it stood on last. */
  cell: number;
}

/** The way of an arrow key; the cursor itself when there is none. */
export function moved(layout: Layout, { at, cell }: Cursor, key: string): number {
  const { N, buttons, isTall } = layout;
  const [toButtons, toBoard, back, next] = isTall
    ? (['down', 'up', 'left', 'right'] as const)
    : (['right', 'left', 'up', 'down'] as const);
  const first = N * N;
  if (at >= first) {
    if (key === toBoard) return isTall ? first - N + (cell % N) : cell - (cell % N) + N - 1;
    const to = at + (key === next ? 1 : key === back ? -1 : 0);
    return to >= first && to < first + buttons.length ? to : at;
  }
  const [row, column] = [Math.floor(at / N), at % N];
  if (key === 'up' && row) return at - N;
  if (key === 'down' && row < N - 1) return at + N;
  if (key === 'left' && column) return at - 1;
  if (key === 'right' && column < N - 1) return at + 1;
  if (key !== toButtons) return at;
  const from = middleOf(layout, at);
  const far = buttons.map(({ x, y, w, h }) => Math.abs(isTall ? x + w / 2 - from.x : y + h / 2 - from.y));
  return first + far.indexOf(Math.min(...far));
}
