// The rules: who may bid and play what, who takes a trick, and what a hand is worth. It knows no page and no clock.
import type { Random } from '../base/chance.ts';
import { type Card, newDeck, sortHand } from './cards.ts';
import { type Four, type Match, SEATS, type Seat, seatAfter, type Team, who } from './seats.ts';

const seatsOf = (team: Team): readonly [Seat, Seat] => (team === 0 ? [0, 2] : [1, 3]);

export interface Played {
  seat: Seat;
  card: Card;
}

/** One deal of the cards, until it is scored. */
export interface Hand {
  /** What each seat holds, in display order. */
  hands: Four<Card[]>;
  /** Null before the seat has bid; 0 is nil. */
  bids: Four<number | null>;
  tricks: Four<number>;
  trick: Played[];
  /** The ids of all cards played, in their order. */
  played: string[];
  /** A spade has been played. */
  broken: boolean;
  phase: 'bid' | 'play' | 'done';
  turn: Seat;
  leader: Seat;
}

/** The seat after the dealer bids first and leads first. */
export function deal(dealer: Seat, random: Random): Hand {
  const deck = newDeck(random);
  const first = seatAfter(dealer);
  return {
    hands: SEATS.map((seat) => sortHand(deck.filter((_, index) => index % 4 === seat))) as Four<Card[]>,
    bids: [null, null, null, null],
    tricks: [0, 0, 0, 0],
    trick: [],
    played: [],
    broken: false,
    phase: 'bid',
    turn: first,
    leader: first,
  };
}

export const isNil = (h: Hand, p: Seat): boolean => h.bids[p] === 0;
/** A nil that can still be made. */
export const isLiveNil = (h: Hand, p: Seat): boolean => isNil(h, p) && h.tricks[p] === 0;

const sum = (values: readonly number[]) => values.reduce((all, value) => all + value, 0);
export const teamBid = (h: Hand, team: Team): number => sum(seatsOf(team).map((p) => h.bids[p] ?? 0));
/** What a nil bidder takes doesn't help the partner's bid. */
export const teamWon = (h: Hand, team: Team): number =>
  sum(seatsOf(team).map((p) => (isNil(h, p) ? 0 : h.tricks[p])));
export const teamNeed = (h: Hand, team: Team): number => teamBid(h, team) - teamWon(h, team);
export const hasNil = (h: Hand, team: Team): boolean => seatsOf(team).some((p) => isNil(h, p));

/** The turn passes on; the fourth bid begins the play. */
export function bid(h: Hand, amount: number): void {
  h.bids[h.turn] = amount;
  h.turn = seatAfter(h.turn);
  if (!h.bids.includes(null)) h.phase = 'play';
}

/** The suit that was led, if the seat holds it: then it must be followed. */
export const suitToFollow = ({ trick, hands }: Hand, p: Seat): Card['s'] | undefined => {
  const led = trick[0]?.card.s;
  return hands[p].some(({ s }) => s === led) ? led : undefined;
};

/** What the seat may play now. */
export function legal(h: Hand, p: Seat): Card[] {
  const own = h.hands[p];
  const suit = suitToFollow(h, p);
  const fitting = suit
    ? own.filter(({ s }) => s === suit)
    : own.filter(({ s }) => h.trick.length || h.broken || s !== 's');
  return fitting.length ? fitting : [...own];
}

export const beats = (a: Card, b: Card): boolean => (a.s === b.s ? a.r > b.r : a.s === 's');

/** Who takes the trick as it lies. */
export const winning = (trick: readonly Played[]): Played =>
  trick.reduce((best, next) => (beats(next.card, best.card) ? next : best));

/** From the hand of whose turn it is. */
export function playCard(h: Hand, card: Card): void {
  const own = h.hands[h.turn];
  own.splice(own.indexOf(card), 1);
  h.trick.push({ seat: h.turn, card });
  h.played.push(card.id);
  h.broken ||= card.s === 's';
  h.turn = seatAfter(h.turn);
}

/** The winner leads the next one. */
export function takeTrick(h: Hand): void {
  const { seat } = winning(h.trick);
  h.tricks[seat] += 1;
  h.trick = [];
  h.turn = h.leader = seat;
}

export const isPlayedOut = (h: Hand): boolean =>
  h.phase === 'play' && !h.trick.length && h.hands.every((own) => !own.length);

export interface Result {
  bid: number;
  won: number;
  pts: number;
  /** Of this hand, and what is carried on after a penalty. */
  bags: number;
  newBags: number;
  lines: string[];
  made: boolean;
  set: boolean;
  nilMade: number;
}

const NIL = 100;
const BAGS = { limit: 10, penalty: 100 };

export function scoreTeam(m: Match, h: Hand, team: Team): Result {
  const [bid, won] = [teamBid(h, team), teamWon(h, team)];
  const [made, set] = [bid > 0 && won >= bid, bid > 0 && won < bid];
  const lines: string[] = [];
  let [pts, bags, nilMade] = [0, 0, 0];
  if (made) {
    bags = won - bid;
    pts = 10 * bid + bags;
    const extra = bags ? `, ${bags} bag${bags > 1 ? 's' : ''} +${bags}` : '';
    lines.push(`Made bid ${bid} with ${won}: +${10 * bid}${extra}`);
  } else if (set) {
    pts = -10 * bid;
    lines.push(`Missed bid ${bid} (took ${won}): −${10 * bid}`);
  }
  for (const p of seatsOf(team).filter((seat) => isNil(h, seat))) {
    const isMade = h.tricks[p] === 0;
    pts += isMade ? NIL : -NIL;
    bags += h.tricks[p];
    nilMade += Number(isMade);
    lines.push(`${who(m, p).name}'s nil ${isMade ? `made: +${NIL}` : `broken: −${NIL}`}`);
  }
  const carried = m.bags[team] + bags;
  const penalty = BAGS.penalty * Math.floor(carried / BAGS.limit);
  if (penalty) lines.push(`10 bags reached: −${penalty}`);
  return { bid, won, pts: pts - penalty, bags, newBags: carried % BAGS.limit, lines, made, set, nilMade };
}

const LOST = -200;

/** Adds up a finished hand. The match ends when a team has won it. */
export function scoreHand(m: Match, h: Hand): { results: [Result, Result]; winner: Team | undefined } {
  const results: [Result, Result] = [scoreTeam(m, h, 0), scoreTeam(m, h, 1)];
  for (const team of [0, 1] as const) {
    m.scores[team] += results[team].pts;
    m.bags[team] = results[team].newBags;
  }
  h.phase = 'done';
  const winner = winnerOf(m);
  m.over = winner !== undefined;
  return { results, winner };
}

/** Who is too far below zero has lost, whatever the other has. Where both are, the viewer's team wins. */
export function winnerOf({ scores: [us, them], target }: Pick<Match, 'scores' | 'target'>): Team | undefined {
  if (them <= LOST) return 0;
  if (us <= LOST) return 1;
  if (us === them || Math.max(us, them) < target) return undefined;
  return us > them ? 0 : 1;
}
