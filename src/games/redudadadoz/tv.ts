// The computer player: it looks a few moves ahead, and follows captures further. Long searches are interrupted
// between positions, so that the game draws on.
import type { Random } from '../base/chance.ts';
import {
  BISHOP,
  clonePos,
  fromOf,
  gen,
  inCheck,
  KING,
  KNIGHT,
  legal,
  type Move,
  make,
  PAWN,
  type Position,
  promotionOf,
  QUEEN,
  type Square,
  toOf,
  unmake,
  VALUE,
} from './rules.ts';

export interface Level {
  name: string;
  tip: string;
  /** The kind of piece that stands for it. */
  icon: number;
  /** Moves ahead, and how many at least, however long they take. */
  depth: number;
  minDepth: number;
  /** Moves that are worth the same to so many hundredths of a pawn are as good as each other. */
  noise: number;
  /** Milliseconds for a move. */
  budget: number;
}

export const LEVELS: readonly Level[] = [
  { name: 'Easy', tip: 'A relaxed TV', icon: PAWN, depth: 1, minDepth: 1, noise: 60, budget: 400 },
  { name: 'Medium', tip: 'Thinks ahead', icon: KNIGHT, depth: 2, minDepth: 2, noise: 6, budget: 800 },
  { name: 'Hard', tip: 'Plays to win', icon: QUEEN, depth: 5, minDepth: 3, noise: 6, budget: 1250 },
];

/** The score of a mate, less the moves until then; and more than any score. */
const MATE = 100_000;
const INF = 1e9;

// ---- What a position is worth ----

/** From 1 in the middle of the board to 7 in its corners. */
const offCentre = (square: Square) => (Math.abs(2 * (square >> 3) - 7) + Math.abs(2 * (square & 7) - 7)) / 2;

function worthOf(kind: number, square: Square): number {
  if (kind === 0 || kind === KING) return 0;
  const centre = kind <= BISHOP ? 4 * (6 - offCentre(square)) : 0;
  const advance = kind === PAWN ? 6 * (6 - (square >> 3)) : 0;
  return VALUE[kind]! + centre + advance;
}

/** By piece + 6 and square, from White's view. Black's squares are White's seen from the other side. */
const WORTH = Int16Array.from({ length: 13 * 64 }, (_, index) => {
  const [piece, square] = [(index >> 6) - 6, index & 63];
  return piece > 0 ? worthOf(piece, square) : -worthOf(-piece, square ^ 56);
});

/** While both sides together have this much beside pawns, a king is in danger. */
const ENDGAME = 2600;

/** White's king; Black's is seen from the other side. */
function safetyOf(king: Square, isEndgame: boolean): number {
  if (isEndgame) return 6 * (6 - offCentre(king));
  if (king < 56) return -25;
  const column = king & 7;
  return column < 3 || column > 5 ? 22 : 0;
}

/** In hundredths of a pawn, from White's view. */
export function evaluate({ b, ks }: Position): number {
  let score = 0;
  let force = 0;
  let whiteBishops = 0;
  let blackBishops = 0;
  for (let square = 0; square < 64; square += 1) {
    const piece = b[square]!;
    if (piece === 0) continue;
    score += WORTH[((piece + 6) << 6) | square]!;
    if (piece > PAWN || piece < -PAWN) force += VALUE[piece > 0 ? piece : -piece]!;
    if (piece === BISHOP) whiteBishops += 1;
    else if (piece === -BISHOP) blackBishops += 1;
  }
  if (whiteBishops > 1) score += 25;
  if (blackBishops > 1) score -= 25;
  const isEndgame = force < ENDGAME;
  return score + safetyOf(ks[0], isEndgame) - safetyOf(ks[1] ^ 56, isEndgame);
}

// ---- The search ----

/** How good a move looks; 0 for a quiet one. */
function promise({ b }: Position, move: Move): number {
  const taken = Math.abs(b[toOf(move)]!);
  const capture = taken ? 10 * VALUE[taken]! - VALUE[Math.abs(b[fromOf(move)]!)]! + 1000 : 0;
  return capture + (promotionOf(move) === QUEEN ? 8000 : 0);
}

const promises = new Int32Array(256);

/** Best-looking first; equal ones stay in their order. */
export function order(p: Position, moves: readonly Move[]): Move[] {
  const ordered: Move[] = [];
  for (const move of moves) {
    const score = promise(p, move);
    let place = ordered.length;
    for (; place > 0 && promises[place - 1]! < score; place -= 1) {
      ordered[place] = ordered[place - 1]!;
      promises[place] = promises[place - 1]!;
    }
    ordered[place] = move;
    promises[place] = score;
  }
  return ordered;
}

/** How many captures are followed after the last full move. */
const CAPTURES = 4;
/** A long search may be interrupted after so many positions: well within a millisecond. */
const BREATH = 1024;
let nodes = 0;

/** Only captures and new queens; the side to move may also leave things as they are. */
function quiet(p: Position, alpha: number, beta: number, left: number): number {
  nodes += 1;
  const stand = p.side * evaluate(p);
  if (left === 0 || stand >= beta) return stand;
  let best = Math.max(alpha, stand);
  const { side } = p;
  for (const move of order(p, gen(p, [], 2))) {
    make(p, move);
    if (!inCheck(p, side)) best = Math.max(best, -quiet(p, -beta, -best, left - 1));
    unmake(p, move);
    if (best >= beta) break;
  }
  return best;
}

/** The value of a position for the side to move, so many half-moves ahead. `ply` counts from the present position. */
export function* search(
  p: Position,
  depth: number,
  alpha: number,
  beta: number,
  ply: number,
): Generator<void, number, undefined> {
  if (depth <= 0) return quiet(p, alpha, beta, CAPTURES);
  nodes += 1;
  const { side } = p;
  let best = alpha;
  let canMove = false;
  for (const move of order(p, gen(p, [], 1))) {
    make(p, move);
    if (!inCheck(p, side)) {
      canMove = true;
      const reply =
        depth === 1 ? quiet(p, -beta, -best, CAPTURES) : yield* search(p, depth - 1, -beta, -best, ply + 1);
      best = Math.max(best, -reply);
      if (nodes > BREATH) {
        nodes = 0;
        yield;
      }
    }
    unmake(p, move);
    if (best >= beta) break;
  }
  if (canMove) return best;
  return inCheck(p, side) ? ply - MATE : 0;
}

interface Chance {
  random: Random;
  /** Milliseconds since the move was asked for. */
  spent(): number;
}

/** The move of the side to move, within the level's time. */
export function* chooseMove(from: Position, level: Level, { random, spent }: Chance): Generator<void, Move> {
  const { depth, minDepth, noise, budget } = level;
  // When time runs out, it is left in the middle of a move.
  const p = clonePos(from);
  let moves = order(p, legal(p, 1));
  let best = moves[0]!;
  if (moves.length === 1) return best;
  for (let ahead = 1; ; ahead += 1) {
    let top: Move = 0;
    let score = -INF;
    for (const move of moves) {
      const luck = Math.floor(random() * noise);
      // No luck lifts a move from below this to the top.
      const least = score === -INF ? -INF : score - noise - 1;
      make(p, move);
      const reply = search(p, ahead - 1, -INF, -least, 1);
      let step = reply.next();
      for (; !step.done; step = reply.next()) {
        yield;
        if (spent() > budget) return top || best;
      }
      unmake(p, move);
      const value = luck - step.value;
      if (value > score) [top, score] = [move, value];
    }
    best = top;
    const isLong = ahead >= minDepth && spent() > 0.3 * budget;
    if (ahead >= depth || Math.abs(score) > MATE / 2 || isLong) return best;
    moves = [best, ...moves.filter((move) => move !== best)];
  }
}
