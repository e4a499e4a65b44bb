// The rules of checkers: jumps are a must, and a man that reaches the far row is crowned. Red plays upward.
import type { Square } from '../shared/boards/squares.ts';

/** 0 where nothing stands, 1 a man, 2 a king; below 0 for Black. */
export type Board = Int8Array;
export type Side = 1 | -1;
export const KING = 2;

export interface Move {
  /** Every square that the piece stands on, from its first to its last. */
  path: readonly Square[];
  /** The squares of what it jumps, in their order; none for a step. */
  taken: readonly Square[];
}

export function newBoard(): Board {
  return Int8Array.from({ length: 64 }, (_, square) => {
    const row = square >> 3;
    if ((row + square) % 2 === 0) return 0;
    return row < 3 ? -1 : row > 4 ? 1 : 0;
  });
}

/** The next square in each direction, or −1: up left, up right, down left, down right. */
const NEXT = [
  [-1, -1],
  [-1, 1],
  [1, -1],
  [1, 1],
].map(([down, right]) =>
  Int8Array.from({ length: 64 }, (_, square) => {
    const [row, column] = [(square >> 3) + down!, (square & 7) + right!];
    return row >= 0 && row < 8 && column >= 0 && column < 8 ? 8 * row + column : -1;
  }),
);
const [D_UP, D_DOWN, D_ALL] = [NEXT.slice(0, 2), NEXT.slice(2), NEXT];

const dirs = (piece: number) => (Math.abs(piece) === KING ? D_ALL : piece > 0 ? D_UP : D_DOWN);
const isFarRow = (square: Square) => square < 8 || square >= 56;

/** Adds every way to jump on to the end, from a chain so far. What was jumped stays on the board until then. */
function jumpsFrom(
  board: Board,
  at: Square,
  side: Side,
  path: readonly Square[],
  taken: readonly Square[],
  out: Move[],
): void {
  const origin = path[0]!;
  const piece = board[origin]!;
  let isDone = taken.length > 0;
  for (const next of dirs(piece)) {
    const over = next[at]!;
    const to = over < 0 ? -1 : next[over]!;
    if (to < 0 || board[over]! * side >= 0 || taken.includes(over)) continue;
    if (board[to] !== 0 && to !== origin) continue;
    isDone = false;
    const chain = [
      [...path, to],
      [...taken, over],
    ] as const;
    // A man is crowned there, and its move ends.
    if (Math.abs(piece) !== KING && isFarRow(to)) out.push({ path: chain[0], taken: chain[1] });
    else jumpsFrom(board, to, side, ...chain, out);
  }
  if (isDone) out.push({ path, taken });
}

/** Always in the same order. A side without any has lost. */
export function moves(board: Board, side: Side): Move[] {
  const out: Move[] = [];
  for (let at = 0; at < 64; at += 1) if (board[at]! * side > 0) jumpsFrom(board, at, side, [at], [], out);
  if (out.length) return out;
  for (let at = 0; at < 64; at += 1) {
    if (board[at]! * side <= 0) continue;
    for (const next of dirs(board[at]!)) {
      const to = next[at]!;
      if (to >= 0 && board[to] === 0) out.push({ path: [at, to], taken: [] });
    }
  }
  return out;
}

export function apply(board: Board, { path, taken }: Move): void {
  const [origin, last] = [path[0]!, path.at(-1)!];
  const piece = board[origin]!;
  board[origin] = 0;
  for (const square of taken) board[square] = 0;
  board[last] = isFarRow(last) ? KING * Math.sign(piece) : piece;
}

export function after(board: Board, move: Move): Board {
  const next = board.slice();
  apply(next, move);
  return next;
}
