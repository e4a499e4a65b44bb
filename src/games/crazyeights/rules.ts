// Match the suit or the rank; an 8 goes on everything and names the next suit. Which card can be played, what it does,
// and what the computer chooses.

import { type Random, shuffle } from '../base/chance.ts';
import { type Card, newPack, type Suit } from '../shared/table/deck.ts';

export const [ACE, TWO, EIGHT, JACK] = [1, 2, 8, 11] as const;

export const cardsEach = (players: number): number => (players === 2 ? 7 : 5);

/** What a played card must fit. */
export interface Top {
  rank: number;
  /** That of the card on top, or the one that its 8 named. */
  suit: Suit;
}

export const fits = (card: Card, { rank, suit }: Top): boolean =>
  card.rank === EIGHT || card.suit === suit || card.rank === rank;

/** Shuffled, with a card on top that does nothing. */
export function newDeck(random: Random): Card[] {
  return shuffle(newPack(), random);
}

/** The card that begins the pile comes from the end. One that would do something goes to the bottom instead. */
export function starterOf(deck: readonly Card[]): { card: Card | undefined; deck: Card[] } {
  const left = [...deck];
  const acts = ({ rank }: Card) => [ACE, TWO, EIGHT, JACK].includes(rank as 1);
  for (let tries = left.length; tries > 0 && left.length && acts(left.at(-1)!); tries -= 1) {
    left.unshift(left.pop()!);
  }
  return { card: left.pop(), deck: left };
}

/** The seat that is so many places further that way. */
export const seatAfter = (seat: number, players: number, way: 1 | -1, places = 1): number =>
  (((seat + way * places) % players) + players) % players;

interface Effect {
  /** The seat whose turn comes. */
  next: number;
  way: 1 | -1;
  /** This seat draws two cards. */
  draws?: number;
  skipped?: number;
}

/** What a card does once it lies there; for an 8, once its suit is named. */
export function effectOf({ rank }: Card, seat: number, players: number, way: 1 | -1): Effect {
  const after = (places: number) => seatAfter(seat, players, way, places);
  if (rank === TWO) return { next: after(2), way, draws: after(1) };
  if (rank === JACK) return { next: after(2), way, skipped: after(1) };
  if (rank === ACE) {
    const turned = way === 1 ? -1 : 1;
    return { next: players === 2 ? seat : seatAfter(seat, players, turned), way: turned };
  }
  return { next: after(1), way };
}

/** How many cards of each suit the hand has, without its 8s. */
const countsOf = (hand: readonly Card[]) =>
  ([0, 1, 2, 3] as const).map(
    (suit) => hand.filter((card) => card.suit === suit && card.rank !== EIGHT).length,
  );

/** The suit to name: the one that the hand has most of. */
export function bestSuit(hand: readonly Card[], random: Random): Suit {
  const counts = countsOf(hand).map((count) => count + 0.5 * random());
  return counts.indexOf(Math.max(...counts)) as Suit;
}

const [BEGINNER, HARD] = [0, 2] as const;

interface Sight {
  hand: readonly Card[];
  top: Top;
  skill: number;
  /** Cards in the next player's hand, and whether any are left to draw. */
  nextHolds: number;
  canDraw: boolean;
}

/** The computer's card, or none when it draws. */
export function chooseCard(
  { hand, top, skill, nextHolds, canDraw }: Sight,
  random: Random,
): Card | undefined {
  const options = hand.filter((card) => fits(card, top));
  if (!options.length) return undefined;
  if (skill === BEGINNER) {
    if (canDraw && random() < 0.25) return undefined;
    return options[Math.floor(random() * options.length)];
  }
  const counts = countsOf(hand);
  const worth = ({ rank, suit }: Card) => {
    const luck = 3 * random();
    if (rank === EIGHT) return luck - (skill === HARD ? 60 : 25);
    const acts = rank === TWO || rank === JACK || rank === ACE;
    const strike = skill === HARD ? (nextHolds <= 3 ? 30 : 6) : 3;
    return luck + 4 * counts[suit]! + (acts ? strike : 0);
  };
  const values = options.map(worth);
  return options[values.indexOf(Math.max(...values))];
}

/** The computer plays a card that it has just drawn. */
export const playsDrawn = (skill: number, random: Random): boolean => skill !== BEGINNER || random() < 0.6;

/** After its own 8. */
export const nameSuit = (hand: readonly Card[], skill: number, random: Random): Suit =>
  skill === BEGINNER && random() < 0.5 ? (Math.floor(4 * random()) as Suit) : bestSuit(hand, random);

/** The seats with the fewest cards first; equal ones in their order. */
export const ranking = (hands: readonly (readonly Card[])[]): number[] =>
  [...hands.keys()].sort((a, b) => hands[a]!.length - hands[b]!.length);
