// One game of chess: the moves so far, what they took, and how it ended.
import {
  fromOf,
  inCheck,
  insufficient,
  KING,
  legal,
  type Move,
  make,
  newPos,
  type Position,
  posKey,
  promotionOf,
  type Side,
  type Square,
  sanOf,
  takenAt,
  toOf,
} from './rules.ts';
import { LEVELS } from './tv.ts';

/** Against the TV at one of its levels, or the number after them: two people on one remote. */
export const TWO_PEOPLE = LEVELS.length;

export type Result =
  { kind: 'mate'; winner: Side } | { kind: 'stalemate' | 'material' | 'repetition' | 'fifty' };

export interface Game {
  mode: number;
  pos: Position;
  moves: Move[];
  /** The moves as chess players write them. */
  sans: string[];
  /** The kinds of the pieces that White has taken, and Black, in their order. */
  caps: [number[], number[]];
  /** How often each position has come. */
  reps: Map<string, number>;
  last?: { from: Square; to: Square };
  /** The side to move is in check. */
  check: boolean;
  result?: Result;
}

export const newGame = (mode: number): Game => ({
  mode,
  pos: newPos(),
  moves: [],
  sans: [],
  caps: [[], []],
  reps: new Map(),
  check: false,
});

export const vsTv = ({ mode }: Game): boolean => mode < TWO_PEOPLE;
export const tvTurn = (game: Game): boolean => vsTv(game) && game.pos.side < 0;
/** The number that the next move has in the list. */
export const moveNumber = (moves: readonly Move[]): number => Math.floor(moves.length / 2) + 1;

/** What a move did to the board. */
export interface Played {
  from: Square;
  to: Square;
  /** The piece that moved, as it left its square. */
  piece: number;
  promotes: boolean;
  castles: boolean;
  taken?: { piece: number; at: Square };
}

function resultOf({ pos, check, reps }: Game, canMove: boolean, key: string): Result | undefined {
  if (!canMove) return check ? { kind: 'mate', winner: -pos.side as Side } : { kind: 'stalemate' };
  if (insufficient(pos)) return { kind: 'material' };
  if (reps.get(key)! >= 3) return { kind: 'repetition' };
  return pos.half >= 100 ? { kind: 'fifty' } : undefined;
}

/** Plays a legal move. */
export function applyMove(game: Game, move: Move): Played {
  const { pos, caps, reps } = game;
  const [from, to, mover] = [fromOf(move), toOf(move), pos.side];
  const piece = pos.b[from]!;
  const at = takenAt(pos, move);
  const taken = pos.b[at]!;
  const san = sanOf(pos, move, legal(pos));
  make(pos, move);
  pos.st.length = 0;
  if (taken) caps[mover > 0 ? 0 : 1].push(Math.abs(taken));
  const canMove = legal(pos).length > 0;
  game.check = inCheck(pos, pos.side);
  game.moves.push(move);
  game.sans.push(san + (game.check ? (canMove ? '+' : '#') : ''));
  game.last = { from, to };
  const key = posKey(pos);
  reps.set(key, (reps.get(key) ?? 0) + 1);
  game.result = resultOf(game, canMove, key);
  return {
    from,
    to,
    piece,
    promotes: promotionOf(move) > 0,
    castles: Math.abs(piece) === KING && Math.abs(to - from) === 2,
    ...(taken && { taken: { piece: taken, at } }),
  };
}

/** The game that these moves lead to, as far as they are legal. */
export function replay(mode: number, moves: readonly Move[]): Game {
  const game = newGame(mode);
  for (const move of moves) {
    if (game.result || !legal(game.pos).includes(move)) break;
    applyMove(game, move);
  }
  return game;
}
