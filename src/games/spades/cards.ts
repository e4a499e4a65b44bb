// The pack, the names of its cards, and the order in which a hand is held.
import { type Random, shuffle } from '../base/chance.ts';

/** Spades, hearts, diamonds, clubs. */
export type Suit = 's' | 'h' | 'd' | 'c';

export interface Card {
  s: Suit;
  /** From 2 to 14, the ace. */
  r: number;
  /** "s14" is the ace of spades. */
  id: string;
}

export const SUITS = ['s', 'h', 'd', 'c'] as const;
export const SYM = { s: '♠', h: '♥', d: '♦', c: '♣' } as const;
export const SNAME = { s: 'spades', h: 'hearts', d: 'diamonds', c: 'clubs' } as const;

const COURTS = { 11: 'jack', 12: 'queen', 13: 'king', 14: 'ace' } as const;
/** A rank in words, and as it is printed. */
const RFULL = (rank: number): string => COURTS[rank as keyof typeof COURTS] ?? String(rank);
export const RN = (rank: number): string => (rank > 10 ? RFULL(rank).charAt(0).toUpperCase() : String(rank));

export const cname = ({ r, s }: Card): string => `${RFULL(r)} of ${SNAME[s]}`;

export const card = (s: Suit, r: number): Card => ({ s, r, id: `${s}${r}` });

export const newPack = (): Card[] =>
  SUITS.flatMap((suit) => Array.from({ length: 13 }, (_, index) => card(suit, index + 2)));

export const newDeck = (random: Random): Card[] => shuffle(newPack(), random);

/** Black and red take turns, so that no two neighbours look alike. */
const ORDER = { s: 0, h: 1, c: 2, d: 3 } as const;

/** By suit, then by rising rank. Where two cards are as good, the first in this order is played. */
export const sortHand = (cards: readonly Card[]): Card[] =>
  [...cards].sort((a, b) => ORDER[a.s] - ORDER[b.s] || a.r - b.r);
