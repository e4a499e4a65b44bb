// Which card to play, and why. The computer players choose by these rules, and the hints give them as advice.
import type { Random } from '../base/chance.ts';
import { type Card, cname, SNAME, SUITS } from './cards.ts';
import { beats, type Hand, isLiveNil, legal, suitToFollow, teamNeed, winning } from './rules.ts';
import { type Difficulty, partnerOf, type Seat, seatAfter, teamOf } from './seats.ts';

/**
 * The card is taken from the list of legal ones itself, so callers may compare it by identity. The
 * reason speaks to the player as "you".
 */
export interface Choice {
  c: Card;
  why: string;
}

/** How often a player doesn't think. */
const CARELESS: Readonly<Record<Difficulty, number>> = { easy: 0.28, normal: 0.05, hard: 0 };

// ---- Picking from cards in display order. The first of equal ranks counts. ----

const byR = (cards: readonly Card[], descending = false): Card[] =>
  [...cards].sort((a, b) => (descending ? b.r - a.r : a.r - b.r));
/**
 * The list must not be empty, as the cast hides the undefined that would come back. Sorting is
 * stable, so display order settles equal ranks.
 */
const lowest = (cards: readonly Card[]) => byR(cards)[0] as Card;
const highest = (cards: readonly Card[]) => byR(cards, true)[0] as Card;

const sideCards = (cards: readonly Card[]) => cards.filter(({ s }) => s !== 's');
const spadesOf = (cards: readonly Card[]) => cards.filter(({ s }) => s === 's');
/** Without the spades, unless there is nothing else. */
const sideFirst = (cards: readonly Card[]) => (sideCards(cards).length ? sideCards(cards) : cards);

const lo = (cards: readonly Card[]): Card => lowest(sideFirst(cards));
/**
 * Prefers spades whatever their rank, as they are the likeliest to win a trick later: from A♦ and
 * 2♠ it gives up 2♠.
 */
const hi = (cards: readonly Card[]): Card => highest(spadesOf(cards).length ? spadesOf(cards) : cards);

/** A card to get rid of: a high one, or a low one of the suit that the hand is out of the soonest. */
function discard(cards: readonly Card[], hand: readonly Card[], dumpHigh = false): Card {
  const side = sideCards(cards);
  if (!side.length) return lowest(cards);
  if (dumpHigh) return highest(side);
  // Counts the whole hand and not just the cards offered, which may be only the losing ones.
  const lengthOf = ({ s }: Card) => hand.filter((card) => card.s === s).length;
  const shortest = Math.min(...side.map(lengthOf));
  return lowest(side.filter((card) => lengthOf(card) === shortest));
}

/** All cards above it in its suit are gone or in the seat's own hand. */
export function isTop(h: Hand, { s, r }: Card, p: Seat): boolean {
  // An ace passes without a single check, and with A♥ K♥ Q♥ in hand the queen passes too. Only the
  // card's own suit counts, so a side card that is top can still be trumped.
  for (let above = r + 1; above <= 14; above += 1) {
    const id = `${s}${above}`;
    if (!h.played.includes(id) && !h.hands[p].some((own) => own.id === id)) return false;
  }
  return true;
}

// ---- The rules. Each answers for one situation, and leaves others to the next. ----

/** What a player knows when its turn comes. */
interface Sight {
  h: Hand;
  p: Seat;
  hand: readonly Card[];
  /** What may be played. */
  cards: Card[];
  partner: Seat;
  /** Tricks still missing for the team's bid. */
  need: number;
  partnerNil: boolean;
  opponentNil: boolean;
}

/**
 * Returning undefined means that the rule doesn't apply, and the next one is asked.
 */
type Rule<More> = (sight: Sight, more: More) => Choice | undefined;

/**
 * The order of the list is the order of importance: a rule may count on all those before it having
 * declined.
 */
function first<More>(rules: readonly Rule<More>[], sight: Sight, more: More): Choice | undefined {
  for (const rule of rules) {
    const choice = rule(sight, more);
    if (choice) return choice;
  }
  return undefined;
}

function keepNil({ h, cards }: Sight): Choice {
  if (!h.trick.length) return { c: lo(cards), why: 'You bid nil, so lead your lowest card.' };
  const { card } = winning(h.trick);
  // Cards of other suits that don't trump lose as well, so A♦ is among the losers when 5♥ and 3♠
  // lie there.
  const losers = cards.filter((own) => !beats(own, card));
  if (losers.length) {
    return { c: hi(losers), why: 'You bid nil: get rid of your highest card that still loses this trick.' };
  }
  // With three cards lying there the trick is surely taken, so the most dangerous card goes with
  // it. Earlier in the trick somebody may still play higher.
  return h.trick.length === 3
    ? { c: hi(cards), why: 'You must win this one. Use your highest card.' }
    : { c: lo(cards), why: 'Play low and hope someone plays higher.' };
}

/** They also know which cards nobody can beat in their suits. */
const LEADING: readonly Rule<readonly Card[]>[] = [
  ({ partnerNil, cards }, tops) => {
    if (!partnerNil) return undefined;
    // Takes the first in display order, not the highest, and a spade only when no side suit has a
    // top card.
    const [top] = sideFirst(tops);
    return top
      ? { c: top, why: 'Your partner bid nil. Lead a sure winner so they can play under it.' }
      : { c: hi(sideFirst(cards)), why: 'Lead high to help your nil partner.' };
  },
  ({ opponentNil, cards }) =>
    opponentNil
      ? { c: lo(cards), why: 'An opponent bid nil. Lead low to make them win a trick.' }
      : undefined,
  ({ need }, tops) => {
    const side = sideCards(tops);
    // When this declines although tricks are missing, any top cards left are spades, which the
    // next rule relies on.
    if (need <= 0 || !side.length) return undefined;
    const c = highest(side);
    return { c, why: `Your ${cname(c)} is the highest left in that suit. Cash it.` };
  },
  ({ need, hand }, tops) =>
    need > 0 && tops.length && spadesOf(hand).length >= 3
      ? { c: highest(tops), why: 'Lead your top spade to pull out their spades.' }
      : undefined,
  ({ need, cards }) => {
    const pool = sideFirst(cards);
    const suits = SUITS.map((suit) => pool.filter(({ s }) => s === suit));
    const most = Math.max(...suits.map(({ length }) => length));
    // Suits of equal length all stay in: from A♥ Q♥ 9♦ 8♦ 2♣ both hearts and diamonds remain, and
    // 8♦ is led.
    const longest = pool.filter(({ s }) => suits[SUITS.indexOf(s)]?.length === most);
    const why =
      need <= 0
        ? 'Your team already has its bid. Lead low to avoid bags.'
        : 'Lead low from your longest suit and save your winners.';
    // Answers in every case, so a lead never runs out of rules.
    return { c: lowest(longest), why };
  },
];

interface Trick {
  /** Who is taking the trick so far, and with which card. */
  winner: Seat;
  best: Card;
  /**
   * Winners and losers split the playable cards between them; a spade that trumps counts as a
   * winner.
   */
  winners: readonly Card[];
  losers: readonly Card[];
  /** The seat holds the suit that was led. */
  follows: boolean;
  isLast: boolean;
  hasPlayed(seat: Seat): boolean;
  /** The card that costs the least. */
  least: Card;
}

/**
 * The order matters: nils come first, then a trick that the partner is winning, then avoiding
 * bags, and only after that the ways to win.
 */
const FOLLOWING: readonly Rule<Trick>[] = [
  ({ h, partner }, { winner, losers }) =>
    winner !== partner && isLiveNil(h, winner) && losers.length
      ? { c: hi(losers), why: 'Their nil bidder is winning. Stay under them.' }
      : undefined,
  ({ partnerNil, partner }, { winner, winners, isLast, hasPlayed }) => {
    // The partner's nil is threatened while the partner is winning, and also before the partner
    // has played.
    const isInDanger = partnerNil && (winner === partner || !hasPlayed(partner));
    if (!isInDanger || !winners.length) return undefined;
    return {
      c: isLast ? lowest(winners) : hi(winners),
      why: 'Cover your nil partner: win this trick for them.',
    };
  },
  ({ partnerNil, partner }, { winner, hasPlayed, least }) =>
    partnerNil && hasPlayed(partner) && winner !== partner
      ? { c: least, why: 'Your nil partner is safe on this trick. Play low.' }
      : undefined,
  ({ h, p, partner }, { winner, best, winners, isLast, least }) =>
    winner === partner && (isLast || !winners.length || isTop(h, best, p))
      ? { c: least, why: 'Your partner is winning this trick. Play low.' }
      : undefined,
  ({ need, opponentNil, cards, hand }, { losers, follows }) => {
    // An opponent's live nil switches this rule off even when the bid is made, so the seat goes on
    // trying to win.
    if (need > 0 || opponentNil) return undefined;
    if (!losers.length) return { c: lo(cards), why: 'You have to win this one. Use your smallest card.' };
    // When it can't follow suit, the highest side card goes: K♦ from K♦ 4♣ 2♠ on 10♥, where the 2♠
    // would trump and win.
    return {
      c: follows ? hi(losers) : discard(losers, hand, true),
      why: 'Your team already made its bid. Duck this trick to avoid bags.',
    };
  },
  ({ h, p, cards }, { winners, follows, isLast }) => {
    // Winning without following means trumping, which is left to the rule after this one.
    if (!winners.length || !follows) return undefined;
    if (isLast) {
      return { c: lowest(winners), why: 'You play last: win with the smallest card that is enough.' };
    }
    const tops = winners.filter((card) => isTop(h, card, p));
    if (tops.length) {
      // If several cards are top, the lowest does the same work: Q♥ from A♥ K♥ Q♥.
      return { c: lowest(tops), why: 'Your card is the highest one left in this suit. Take the trick.' };
    }
    // One card lying there means second to play; otherwise it is two, since the last player has
    // been dealt with above.
    return h.trick.length === 1
      ? { c: lowest(cards), why: 'You play second: keep your high cards and play low.' }
      : { c: highest(winners), why: 'Third to play: go high to beat the last player.' };
  },
  ({ h }, { winners, follows }) =>
    winners.length && !follows
      ? {
          c: lowest(winners),
          why: `You have no ${SNAME[h.trick[0]!.card.s]}. Trump it with a small spade.`,
        }
      : undefined,
  (_, { least }) => ({ c: least, why: "You can't win this trick, so throw your lowest card." }),
];

function lead(sight: Sight): Choice | undefined {
  // Looks only at cards that may be played now, so every rule for leading returns a legal one.
  const tops = sight.cards.filter((card) => isTop(sight.h, card, sight.p));
  return first(LEADING, sight, tops);
}

function follow(sight: Sight): Choice | undefined {
  const { h, p, hand, cards } = sight;
  // Needs at least one card on the table; choose comes here only then.
  const { seat: winner, card: best } = winning(h.trick);
  const follows = suitToFollow(h, p) !== undefined;
  return first(FOLLOWING, sight, {
    winner,
    best,
    winners: cards.filter((card) => beats(card, best)),
    losers: cards.filter((card) => !beats(card, best)),
    follows,
    isLast: h.trick.length === 3,
    hasPlayed: (seat) => h.trick.some((played) => played.seat === seat),
    least: follows ? lowest(cards) : discard(cards, hand),
  });
}

/** For the seat whose turn it is. */
export function choose(h: Hand, p: Seat, diff: Difficulty, random: Random): Choice {
  const cards = legal(h, p);
  const only = cards[0] as Card;
  // Returns before any random number is drawn, so forced cards don't use up the generator.
  if (cards.length === 1) return { c: only, why: 'This is the only card you can play.' };
  // A second number picks the careless card: 0.5 with four cards gives index 2. As random stays
  // below 1, the index stays within the list.
  if (random() < CARELESS[diff]) {
    return { c: cards[Math.floor(cards.length * random())] as Card, why: '' };
  }
  const partner = partnerOf(p);
  const sight: Sight = {
    h,
    p,
    hand: h.hands[p],
    cards,
    partner,
    need: teamNeed(h, teamOf(p)),
    partnerNil: isLiveNil(h, partner),
    opponentNil: isLiveNil(h, seatAfter(p)) || isLiveNil(h, seatAfter(p, 3)),
  };
  // The seat's own nil goes before everything else, including a partner's nil or missing tricks.
  if (isLiveNil(h, p)) return keepNil(sight);
  return (h.trick.length ? follow(sight) : lead(sight)) ?? { c: only, why: '' };
}
