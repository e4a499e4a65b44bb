// An ordinary pack of fifty-two cards.

/** Hearts, diamonds, clubs, spades. */
export type Suit = 0 | 1 | 2 | 3;

export interface Card {
  suit: Suit;
  /** From 1, the ace, to 13, the king. */
  rank: number;
}

export const SUITS = ['Hearts', 'Diamonds', 'Clubs', 'Spades'] as const;
const SIGNS = '♥♦♣♠';
const RANKS = ['', 'A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'] as const;

export const rankOf = ({ rank }: Card): string => RANKS[rank] ?? '';
/** "10♥" */
export const wordFor = (card: Card): string => `${rankOf(card)}${SIGNS[card.suit]}`;
export const isRed = (suit: Suit): boolean => suit < 2;

/** Suit by suit, from the ace up. */
export const newPack = (): Card[] =>
  ([0, 1, 2, 3] as const).flatMap((suit) =>
    Array.from({ length: 13 }, (_, index): Card => ({ suit, rank: index + 1 })),
  );

/** Suit by suit, then by rank. */
export const inOrder = (a: Card, b: Card): number => a.suit - b.suit || a.rank - b.rank;
