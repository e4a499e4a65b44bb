// The computer player: it looks so many moves ahead. The search is interrupted now and then, so that the game draws on.
import type { Random } from '../base/chance.ts';
import { after, type Board, KING, type Move, moves, type Side } from './rules.ts';

/** More than any position is worth, and the score of a lost one. */
const [INF, LOST] = [100_000, -10_000] as const;
/** Moves that differ by less are as good as each other. */
const NUDGE = 3;

/** From Red's side. A man is worth more with every row that it has gained. */
function evalBoard(board: Board): number {
  let score = 0;
  for (let square = 0; square < 64; square += 1) {
    const piece = board[square]!;
    const row = square >> 3;
    if (piece === 1) score += 100 + 3 * (7 - row);
    else if (piece === -1) score -= 100 + 3 * row;
    else score += (170 / KING) * piece;
  }
  return score;
}

const BREATH = 64;
let nodes = 0;

/** The value of a position for the side to move, so many moves ahead. */
function* search(
  board: Board,
  side: Side,
  depth: number,
  alpha: number,
  beta: number,
): Generator<void, number> {
  const all = moves(board, side);
  if (!all.length) return LOST - depth;
  if (depth === 0) return side * evalBoard(board);
  nodes += 1;
  if (nodes % BREATH === 0) yield;
  let best = alpha;
  for (const move of all) {
    const value = -(yield* search(after(board, move), -side as Side, depth - 1, -beta, -best));
    if (value > best) best = value;
    if (best >= beta) break;
  }
  return best;
}

/** The move of a side that has one. */
export function* tvMove(board: Board, side: Side, depth: number, random: Random): Generator<void, Move> {
  const all = moves(board, side);
  let [top, best] = [all[0]!, -INF];
  for (const move of all) {
    // A move that is worse by more than any nudge needs no exact value.
    const cut = best === -INF ? INF : NUDGE - best;
    const reply = yield* search(after(board, move), -side as Side, depth - 1, -INF, cut);
    const score = Math.floor(random() * NUDGE) - reply;
    if (score > best) [top, best] = [move, score];
  }
  return top;
}
