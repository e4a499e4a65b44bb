// The computer player: any pit, the one that brings most at once, or seven sowings ahead.
import type { Random } from '../base/chance.ts';
import { inPits, movesOf, type Pits, type SowResult, STORE, sow } from './rules.ts';

const ahead = (a: Pits, me: number) => a[STORE[me]!]! - a[STORE[1 - me]!]!;

const evaluate = (a: Pits, me: number) => ahead(a, me) + 0.15 * (inPits(a, me) - inPits(a, 1 - me));

const FAR = 1e9;
const OVER = 100;

/** Only so far from the end of what it sees may the search be interrupted: there it takes a moment each time. */
const REST_AT = 4;

type Search = Generator<undefined, number>;

/** The value for `me` of what a sowing of seat p leads to, so many sowings further on. */
function* worthOf(r: SowResult, p: number, me: number, depth: number, alpha = -FAR, beta = FAR): Search {
  if (r.end) return OVER * ahead(r.b, me);
  const next = r.extra ? p : 1 - p;
  const moves = depth ? movesOf(r.b, next) : [];
  if (!moves.length) return evaluate(r.b, me);
  let [low, high] = [alpha, beta];
  let best = next === me ? -FAR : FAR;
  for (const pit of moves) {
    const value = yield* worthOf(sow(r.b, pit, next), next, me, depth - 1, low, high);
    if (next === me) {
      best = Math.max(best, value);
      low = Math.max(low, best);
    } else {
      best = Math.min(best, value);
      high = Math.min(high, best);
    }
    if (low >= high) break;
  }
  if (depth === REST_AT) yield;
  return best;
}

const HARD = 2;
const DEPTH = 6;
/** What another turn is worth to whoever only looks at this one. */
const AGAIN = 3;

/** The pit that the computer sows, or null when all are empty; it may be interrupted between those it weighs. */
export function* tvPick(
  a: Pits,
  p: number,
  skill: number,
  random: Random,
): Generator<undefined, number | null> {
  const moves = movesOf(a, p);
  if (!skill) return moves[Math.floor(random() * moves.length)] ?? null;
  let [chosen, best] = [null as number | null, Number.NEGATIVE_INFINITY];
  for (const pit of moves) {
    const r = sow(a, pit, p);
    const gain = r.b[STORE[p]!]! - a[STORE[p]!]! + (r.extra ? AGAIN : 0) + (r.cap?.n ?? 0);
    // What chance adds decides between equal pits only.
    const worth = skill < HARD ? gain + 0.8 * random() : (yield* worthOf(r, p, p, DEPTH)) + 0.01 * random();
    if (worth > best) [chosen, best] = [pit, worth];
    yield;
  }
  return chosen;
}
