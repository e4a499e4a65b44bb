// Three in a row on nine squares, and the computer's choice of a square.
import type { Random } from '../base/chance.ts';
import type { Level } from '../shared/ways/ways.ts';

/** X is 1, O is 2; 0 is an empty square. */
export type Player = 1 | 2;
export const otherPlayer = (player: Player): Player => (player === 1 ? 2 : 1);

/** Row by row from the top left corner. */
export type Board = readonly (0 | Player)[];
export const emptyBoard = (): Board => Array<0>(9).fill(0);

/** The first one counts when a mark completes two. */
export const LINES = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [0, 3, 6],
  [1, 4, 7],
  [2, 5, 8],
  [0, 4, 8],
  [2, 4, 6],
] as const;
export type Line = (typeof LINES)[number];

export const lineOf = (board: Board): Line | undefined =>
  LINES.find(([a, b, c]) => board[a] && board[a] === board[b] && board[a] === board[c]);

export const free = (board: Board): number[] => [...board.keys()].filter((square) => !board[square]);
export const full = (board: Board): boolean => !board.includes(0);

/** The first square that completes a line, or −1. */
const winningMove = (board: Board, player: Player): number =>
  free(board).find((square) => lineOf(board.with(square, player))) ?? -1;

/** A set of squares, a bit for each. */
type Squares = number;
const ALL: Squares = 0b111_111_111;
const bitsOf = (squares: readonly number[]): Squares =>
  squares.reduce((bits, square) => bits | (1 << square), 0);
const WINNING = LINES.map(bitsOf);

const known = new Map<number, number>();

/**
 * What the rest of the game is worth for the one to move: 10 less the marks until a side wins, and nothing for a draw.
 * There are few positions, but many ways to each: all but the first come from memory.
 */
function nega(mine: Squares, others: Squares): number {
  if (WINNING.some((line) => (others & line) === line)) return -10;
  if ((mine | others) === ALL) return 0;
  const key = (mine << 9) | others;
  let best = known.get(key);
  if (best !== undefined) return best;
  best = Number.NEGATIVE_INFINITY;
  for (let square = 1; square < ALL; square <<= 1) {
    if (!((mine | others) & square)) best = Math.max(best, worthAfter(mine | square, others));
  }
  known.set(key, best);
  return best;
}

/** The same for the one who has just moved. */
function worthAfter(mine: Squares, others: Squares): number {
  const worth = -nega(others, mine);
  return worth - Math.sign(worth);
}

/** All squares that are worth the most. */
export function bestMoves(board: Board, player: Player): number[] {
  const of = (one: Player) => bitsOf([...board.keys()].filter((square) => board[square] === one));
  const [mine, others] = [of(player), of(otherPlayer(player))];
  const squares = free(board);
  const worth = squares.map((square) => worthAfter(mine | (1 << square), others));
  const most = Math.max(...worth);
  return squares.filter((_, index) => worth[index] === most);
}

/** Every opening draws against good play; these leave the other side the most ways to go wrong. */
const OPENINGS = [0, 2, 4, 6, 8, 4] as const;
/** How often the computer sees what lies before it. */
const EASY = { wins: 0.6, blocks: 0.4 };
const NORMAL_SLIPS = 0.25;

/** The square that the computer takes. */
export function aiMove(board: Board, player: Player, level: Level, random: Random): number {
  const pick = (squares: readonly number[]) => squares[Math.floor(random() * squares.length)]!;
  const win = winningMove(board, player);
  if (level === 'easy') {
    if (win >= 0 && random() < EASY.wins) return win;
    const block = winningMove(board, otherPlayer(player));
    if (block >= 0 && random() < EASY.blocks) return block;
    return pick(free(board));
  }
  if (level === 'normal') {
    if (win >= 0) return win;
    if (random() < NORMAL_SLIPS) return pick(free(board));
  }
  return pick(board.some(Boolean) ? bestMoves(board, player) : OPENINGS);
}
