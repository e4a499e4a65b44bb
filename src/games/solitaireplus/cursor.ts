// The remote's way: over the table's two rows, and over the buttons above and below it.
import { type Game, type Pile, pile } from './deals.ts';

/** The header's buttons, the table's top row, the columns, the dock's buttons. */
export const ROW = { head: -1, top: 0, columns: 1, dock: 2 } as const;

export interface Cursor {
  row: (typeof ROW)[keyof typeof ROW];
  /** 0 to 6, on the table. */
  col: number;
  /** The card of a column that it is on; −1 for the top one. */
  depth: number;
  /** Among the buttons of its row. */
  btn: number;
}

export const HEAD = ['statsBtn', 'dailyBtn', 'autoBtn'] as const;
export const DOCK = ['setBtn', 'replayBtn', 'newBtn', 'hintBtn', 'undoBtn'] as const;
const NEW_GAME = DOCK.indexOf('newBtn');
const COLUMNS = 7;
/** The waste lies in column 4, the stock in column 6. Between them is nothing. */
const [WASTE, GAP, STOCK] = [4, 5, 6];
/** Where the header's buttons lead down to. */
const UNDER_HEAD = [0, 1, STOCK];

export const firstCursor = (): Cursor => ({ row: ROW.columns, col: 0, depth: -1, btn: NEW_GAME });

const wrapped = (value: number, length: number) => (value + length) % length;

/** The pile and the card under it; −1 where there is none. */
export function kbTarget(game: Game, { row, col, depth }: Cursor): { at: Pile; index: number } {
  if (row !== ROW.columns) {
    const at: Pile =
      col === STOCK
        ? { kind: 'stock', index: 0 }
        : col < WASTE
          ? { kind: 'found', index: col }
          : { kind: 'waste', index: 0 };
    return { at, index: pile(game, at).length - 1 };
  }
  const at: Pile = { kind: 'tab', index: col };
  const cards = pile(game, at);
  const top = cards.length - 1;
  const lowest = cards.findIndex(({ up }) => up);
  return { at, index: depth < 0 || lowest < 0 ? top : Math.min(top, Math.max(lowest, depth)) };
}

/** One step across or down, each −1, 0 or 1. */
export function kbMove(game: Game, cursor: Cursor, dx: number, dy: number): Cursor {
  const { row, col, btn } = cursor;
  if (row === ROW.head || row === ROW.dock) {
    if (dx) return { ...cursor, btn: wrapped(btn + dx, row === ROW.head ? HEAD.length : DOCK.length) };
    if (row === ROW.dock && dy < 0) {
      return { ...cursor, row: ROW.columns, col: Math.min(6, Math.round(1.5 * btn)), depth: -1 };
    }
    if (row === ROW.head && dy > 0) return { ...cursor, row: ROW.top, col: UNDER_HEAD[btn] ?? 0 };
    return cursor;
  }
  if (row === ROW.top) {
    if (dx) {
      const next = wrapped(col + dx, COLUMNS);
      return { ...cursor, col: next === GAP ? next + dx : next };
    }
    if (dy > 0) return { ...cursor, row: ROW.columns, depth: -1 };
    return { ...cursor, row: ROW.head, btn: col >= WASTE ? 2 : col ? 1 : 0 };
  }
  if (dx) return { ...cursor, col: wrapped(col + dx, COLUMNS), depth: -1 };
  const { at, index } = kbTarget(game, cursor);
  const cards = pile(game, at);
  if (dy > 0) {
    return index >= cards.length - 1
      ? { ...cursor, row: ROW.dock, btn: NEW_GAME }
      : { ...cursor, depth: index + 1 };
  }
  if (cards[index - 1]?.up) return { ...cursor, depth: index - 1 };
  return { ...cursor, row: ROW.top, col: col === GAP ? WASTE : col };
}
