// The rules of chess: positions, moves, check. One position is changed in place, for the computer player makes and
// takes back hundreds of thousands of moves for each of its own.

/** Squares run from a8 (0) by rows to h1 (63): White's side is below, and White plays towards row 0. */
export type Square = number;
export type Side = 1 | -1;

export const [PAWN, KNIGHT, BISHOP, ROOK, QUEEN, KING] = [1, 2, 3, 4, 5, 6] as const;
/** By kind of piece, in hundredths of a pawn. */
export const VALUE = [0, 100, 320, 330, 500, 900, 0] as const;

/** From | to << 6 | the kind promoted to << 12. No move is 0. */
export type Move = number;
export const fromOf = (move: Move): Square => move & 63;
export const toOf = (move: Move): Square => (move >> 6) & 63;
export const promotionOf = (move: Move): number => move >> 12;

export interface Position {
  /** A piece's kind, below 0 for Black; 0 where nothing stands. */
  b: Int8Array;
  side: Side;
  /** The rights to castle: 1 White short, 2 White long, 4 Black short, 8 Black long. */
  castle: number;
  /** The square that a pawn has just passed over, or −1. */
  ep: number;
  /** Half-moves since the last pawn move or capture. */
  half: number;
  /** The kings' squares, White's first. */
  ks: [Square, Square];
  /** Five numbers for each move that can be taken back. */
  st: number[];
}

const BACK_ROW = [ROOK, KNIGHT, BISHOP, QUEEN, KING, BISHOP, KNIGHT, ROOK] as const;

export function newPos(): Position {
  const b = new Int8Array(64);
  for (const [column, kind] of BACK_ROW.entries()) {
    b[column] = -kind;
    b[8 + column] = -PAWN;
    b[48 + column] = PAWN;
    b[56 + column] = kind;
  }
  return { b, side: 1, castle: 15, ep: -1, half: 0, ks: [60, 4], st: [] };
}

export const clonePos = (p: Position): Position => ({ ...p, b: p.b.slice(), ks: [...p.ks], st: [] });

// ---- Where pieces go, by square ----

type Step = readonly [down: number, right: number];

/** The diagonals first. */
const DIRS: readonly Step[] = [
  [-1, -1],
  [-1, 1],
  [1, -1],
  [1, 1],
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];
const LEAPS: readonly Step[] = [
  [-2, -1],
  [-2, 1],
  [-1, -2],
  [-1, 2],
  [1, -2],
  [1, 2],
  [2, -1],
  [2, 1],
];

const SQUARES = Array.from({ length: 64 }, (_, square) => square);

/** The squares from one on in a direction, as far as the edge or for so many steps. */
function line(from: Square, [down, right]: Step, most = 7): Square[] {
  const squares: Square[] = [];
  let [row, column] = [(from >> 3) + down, (from & 7) + right];
  while (squares.length < most && row >= 0 && row < 8 && column >= 0 && column < 8) {
    squares.push(8 * row + column);
    row += down;
    column += right;
  }
  return squares;
}

const KNT = SQUARES.map((square) => LEAPS.flatMap((step) => line(square, step, 1)));
const KGT = SQUARES.map((square) => DIRS.flatMap((step) => line(square, step, 1)));
const RAYS = SQUARES.map((square) => DIRS.map((step) => line(square, step)));

/** The rights to castle that outlast a move from or to a square. */
const CRM = Uint8Array.from(
  SQUARES,
  (square) => ({ 63: 14, 56: 13, 60: 12, 7: 11, 0: 7, 4: 3 })[square] ?? 15,
);

// ---- Check ----

function attacked({ b }: Position, square: Square, by: Side): boolean {
  for (const from of KNT[square]!) if (b[from] === KNIGHT * by) return true;
  const column = square & 7;
  const behind = square + 8 * by;
  if (behind >= 0 && behind < 64) {
    if (column > 0 && b[behind - 1] === PAWN * by) return true;
    if (column < 7 && b[behind + 1] === PAWN * by) return true;
  }
  const rays = RAYS[square]!;
  for (let direction = 0; direction < 8; direction += 1) {
    const ray = rays[direction]!;
    const slider = direction < 4 ? BISHOP : ROOK;
    for (let step = 0; step < ray.length; step += 1) {
      const piece = b[ray[step]!]! * by;
      if (piece === 0) continue;
      if (piece === slider || piece === QUEEN || (piece === KING && step === 0)) return true;
      break;
    }
  }
  return false;
}

export const kingOf = (p: Position, who: Side): Square => p.ks[who > 0 ? 0 : 1];
export const inCheck = (p: Position, who: Side): boolean => attacked(p, kingOf(p, who), -who as Side);

// ---- Moves ----

/** Every move; what the computer player looks at; only captures and new queens. */
export type Mode = 0 | 1 | 2;
const PROMOTIONS = [[QUEEN, ROOK, BISHOP, KNIGHT], [QUEEN, KNIGHT], [QUEEN]] as const;

function genPawn({ b, side, ep }: Position, from: Square, out: Move[], mode: Mode): void {
  const ahead = from - 8 * side;
  // A pawn can't stand on its last row; a position from elsewhere may say so.
  if (ahead < 0 || ahead > 63) return;
  const isLast = ahead < 8 || ahead >= 56;
  const push = (to: Square) => {
    if (isLast) for (const kind of PROMOTIONS[mode]) out.push(from | (to << 6) | (kind << 12));
    else out.push(from | (to << 6));
  };
  if (b[ahead] === 0 && (isLast || mode !== 2)) {
    push(ahead);
    const isHome = from >> 3 === (side > 0 ? 6 : 1);
    if (isHome && b[ahead - 8 * side] === 0) out.push(from | ((ahead - 8 * side) << 6));
  }
  const column = from & 7;
  if (column > 0 && (b[ahead - 1]! * side < 0 || ahead - 1 === ep)) push(ahead - 1);
  if (column < 7 && (b[ahead + 1]! * side < 0 || ahead + 1 === ep)) push(ahead + 1);
}

function genCastling(p: Position, king: Square, out: Move[]): void {
  const { b, side, castle } = p;
  const home = side > 0 ? 56 : 0;
  const short = side > 0 ? 1 : 4;
  if (king !== home + 4 || !(castle & (3 * short)) || attacked(p, king, -side as Side)) return;
  const isFree = (...columns: number[]) => columns.every((column) => b[home + column] === 0);
  const isSafe = (column: number) => !attacked(p, home + column, -side as Side);
  if (castle & short && isFree(5, 6) && b[home + 7] === ROOK * side && isSafe(5)) {
    out.push(king | ((home + 6) << 6));
  }
  if (castle & (2 * short) && isFree(3, 2, 1) && b[home] === ROOK * side && isSafe(3)) {
    out.push(king | ((home + 2) << 6));
  }
}

/** Adds the moves of the side to move, also those that leave its king in check. */
export function gen(p: Position, out: Move[], mode: Mode): Move[] {
  const { b, side } = p;
  for (let from = 0; from < 64; from += 1) {
    const kind = b[from]! * side;
    if (kind <= 0) continue;
    if (kind === PAWN) genPawn(p, from, out, mode);
    else if (kind === KNIGHT || kind === KING) {
      for (const to of (kind === KNIGHT ? KNT : KGT)[from]!) {
        const there = b[to]! * side;
        if (there < 0 || (there === 0 && mode !== 2)) out.push(from | (to << 6));
      }
      if (kind === KING && mode !== 2) genCastling(p, from, out);
    } else {
      const rays = RAYS[from]!;
      const last = kind === BISHOP ? 4 : 8;
      for (let direction = kind === ROOK ? 4 : 0; direction < last; direction += 1) {
        for (const to of rays[direction]!) {
          const there = b[to]! * side;
          if (there > 0) break;
          if (there < 0 || mode !== 2) out.push(from | (to << 6));
          if (there < 0) break;
        }
      }
    }
  }
  return out;
}

/** The king's step of two columns. */
const isCastling = (kind: number, from: Square, to: Square) => kind === KING && Math.abs(to - from) === 2;

/** Where the rook of that castling comes from and goes to. */
export const rookWay = (to: Square): readonly [from: Square, to: Square] =>
  (to & 7) === 6 ? [to + 1, to - 1] : [to - 2, to + 1];

/** The square of the piece that a move takes: beside its target when a pawn takes in passing. */
export const takenAt = ({ b, ep }: Position, move: Move): Square => {
  const [from, to] = [fromOf(move), toOf(move)];
  return to === ep && Math.abs(b[from]!) === PAWN ? (from & 56) | (to & 7) : to;
};

export function make(p: Position, move: Move): void {
  const { b, side, castle, ep, half } = p;
  const [from, to, promotion] = [fromOf(move), toOf(move), promotionOf(move)];
  const piece = b[from]!;
  const kind = piece * side;
  const at = takenAt(p, move);
  const taken = b[at]!;
  p.st.push(taken, at, castle, ep, half);
  b[at] = 0;
  b[to] = promotion ? promotion * side : piece;
  b[from] = 0;
  if (kind === KING) {
    p.ks[side > 0 ? 0 : 1] = to;
    if (isCastling(kind, from, to)) {
      const [corner, beside] = rookWay(to);
      b[beside] = b[corner]!;
      b[corner] = 0;
    }
  }
  p.castle = castle & CRM[from]! & CRM[to]!;
  p.ep = kind === PAWN && Math.abs(to - from) === 16 ? (from + to) >> 1 : -1;
  p.half = kind === PAWN || taken ? 0 : half + 1;
  p.side = -side as Side;
}

/** Takes back the move made last. */
export function unmake(p: Position, move: Move): void {
  const { b, st } = p;
  const side = -p.side as Side;
  const [from, to] = [fromOf(move), toOf(move)];
  p.side = side;
  p.half = st.pop()!;
  p.ep = st.pop()!;
  p.castle = st.pop()!;
  const at = st.pop()!;
  const taken = st.pop()!;
  const piece = promotionOf(move) ? PAWN * side : b[to]!;
  b[from] = piece;
  b[to] = 0;
  b[at] = taken;
  if (piece * side !== KING) return;
  p.ks[side > 0 ? 0 : 1] = from;
  if (!isCastling(KING, from, to)) return;
  const [corner, beside] = rookWay(to);
  b[corner] = b[beside]!;
  b[beside] = 0;
}

export function legal(p: Position, mode: Mode = 0): Move[] {
  const { side } = p;
  return gen(p, [], mode).filter((move) => {
    make(p, move);
    const isSafe = !inCheck(p, side);
    unmake(p, move);
    return isSafe;
  });
}

// ---- Draws, and how moves are written ----

/** Neither side can ever mate: bare kings, or one knight or bishop beside them. */
export function insufficient({ b }: Position): boolean {
  const others = b.filter((piece) => piece !== 0 && Math.abs(piece) !== KING);
  const last = Math.abs(others[0] ?? 0);
  return others.length === 0 || (others.length === 1 && (last === KNIGHT || last === BISHOP));
}

/** The same text for the same position, for counting how often it has come. */
export const posKey = ({ b, side, castle, ep }: Position): string => `${b} ${side} ${castle} ${ep}`;

const FILES = 'abcdefgh';
const LET = ['', '', 'N', 'B', 'R', 'Q', 'K'] as const;
const fileOf = (square: Square) => FILES.charAt(square & 7);
const rankOf = (square: Square) => String(8 - (square >> 3));
const sqName = (square: Square) => fileOf(square) + rankOf(square);

/** As chess players write a move that is yet to be made, without the sign for check. `list` holds all legal moves. */
export function sanOf(p: Position, move: Move, list: readonly Move[]): string {
  const [from, to, promotion] = [fromOf(move), toOf(move), promotionOf(move)];
  const kind = Math.abs(p.b[from]!);
  if (isCastling(kind, from, to)) return (to & 7) === 6 ? 'O-O' : 'O-O-O';
  const takes = p.b[takenAt(p, move)] !== 0;
  const target = `${takes ? 'x' : ''}${sqName(to)}${promotion ? `=${LET[promotion]}` : ''}`;
  if (kind === PAWN) return (takes ? fileOf(from) : '') + target;
  const others = list
    .filter((other) => toOf(other) === to && fromOf(other) !== from && p.b[fromOf(other)] === p.b[from])
    .map(fromOf);
  const isAlone = (name: (square: Square) => string) => others.every((other) => name(other) !== name(from));
  const origin = others.length === 0 ? '' : [fileOf, rankOf, sqName].find(isAlone)!(from);
  return LET[kind] + origin + target;
}
