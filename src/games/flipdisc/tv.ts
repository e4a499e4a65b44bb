// The computer player: any move, the most discs at once, or three moves ahead with an eye on the corners.
import type { Random } from '../base/chance.ts';
import { type Board, type Colour, countOf, flipsFor, movesFor, N, otherOf, play } from './rules.ts';

/** What a disc is worth on each square of the upper left quarter. The other quarters mirror it. */
const QUARTER = [
  [120, -25, 20, 5],
  [-25, -45, -5, -5],
  [20, -5, 15, 3],
  [5, -5, 3, 3],
] as const;
const WEIGHT = Array.from({ length: N * N }, (_, square) => {
  const [row, column] = [Math.floor(square / N), square % N];
  return QUARTER[Math.min(row, N - 1 - row)]![Math.min(column, N - 1 - column)]!;
});
const CORNER = Array.from(
  { length: N * N },
  (_, square) => (square % N < N / 2 ? 0 : N - 1) + (square < (N * N) / 2 ? 0 : N * (N - 1)),
);
/** Beside a corner that is taken a disc is safe. */
const SAFE = 8;
/** Each further move to choose from. */
const CHOICE = 6;

export function evaluate(b: Board, p: Colour): number {
  let value = CHOICE * (movesFor(b, p).length - movesFor(b, otherOf(p)).length);
  for (let square = 0; square < N * N; square += 1) {
    const disc = b[square];
    if (!disc) continue;
    const weight = WEIGHT[square]!;
    const worth = weight < 0 && b[CORNER[square]!] ? SAFE : weight;
    value += disc === p ? worth : -worth;
  }
  return value;
}

const FAR = 1e9;
const WON = 10_000;

/** The value for `me` of a board where p is to move, so many moves ahead. A pass is a move, too. */
export function search(b: Board, p: Colour, me: Colour, depth: number, alpha = -FAR, beta = FAR): number {
  if (!depth) return evaluate(b, me);
  const other = otherOf(p);
  const moves = movesFor(b, p);
  if (!moves.length) {
    if (movesFor(b, other).length) return search(b, other, me, depth - 1, alpha, beta);
    const ahead = countOf(b, me) - countOf(b, otherOf(me));
    return WON * Math.sign(ahead) + ahead;
  }
  let [low, high] = [alpha, beta];
  let best = p === me ? -FAR : FAR;
  for (const move of moves) {
    const value = search(play(b, move, p), other, me, depth - 1, low, high);
    if (p === me) {
      best = Math.max(best, value);
      low = Math.max(low, best);
    } else {
      best = Math.min(best, value);
      high = Math.min(high, best);
    }
    if (low >= high) break;
  }
  return best;
}

const HARD = 2;

/** The computer's move, or null when there is none; it may be interrupted between the moves that it weighs. */
export function* tvPick(
  b: Board,
  p: Colour,
  skill: number,
  random: Random,
): Generator<undefined, number | null> {
  const moves = movesFor(b, p);
  if (!skill) return moves[Math.floor(random() * moves.length)] ?? null;
  let [chosen, best] = [null as number | null, Number.NEGATIVE_INFINITY];
  for (const move of moves) {
    // What chance adds decides between equal moves only.
    const luck = 0.5 * random();
    const worth = skill < HARD ? flipsFor(b, move, p).length : search(play(b, move, p), otherOf(p), p, 2);
    if (worth + luck > best) [chosen, best] = [move, worth + luck];
    yield;
  }
  return chosen;
}
