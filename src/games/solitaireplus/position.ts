// Positions for tests, written as words: "5♠ 4♥" lie face up, the last on top; "5♠? 4♥" hides the five.
import { type Card, type DrawMode, type Game, newState, RANKS } from './deals.ts';

const SUITS = '♠♥♦♣';

export const cards = (words: string): Card[] =>
  words
    .split(' ')
    .filter(Boolean)
    .map((word) => {
      const name = word.replace('?', '');
      const rank = RANKS.indexOf(name.slice(0, -1) as (typeof RANKS)[number]);
      return { id: 13 * SUITS.indexOf(name.at(-1) as string) + rank - 1, up: name === word };
    });

/** What lies on a pile, as above. */
export const words = (pile: readonly Card[]): string =>
  pile.map(({ id, up }) => `${RANKS[(id % 13) + 1]}${SUITS[Math.floor(id / 13)]}${up ? '' : '?'}`).join(' ');

interface Piles {
  draw?: DrawMode;
  score?: number;
  stock?: string;
  waste?: string;
  found?: readonly string[];
  tab?: readonly string[];
}

/** A game with only these cards on the table. */
export function position({ draw = 1, score = 0, stock = '', waste = '', found = [], tab = [] }: Piles): Game {
  return {
    ...newState(1, draw),
    score,
    stock: cards(stock),
    waste: cards(waste),
    found: [0, 1, 2, 3].map((index) => cards(found[index] ?? '')),
    tab: [0, 1, 2, 3, 4, 5, 6].map((index) => cards(tab[index] ?? '')),
  };
}

/** A suit from the ace to that rank. */
export const suitUpTo = (suit: string, rank: number): string =>
  RANKS.slice(1, rank + 1)
    .map((label) => label + suit)
    .join(' ');
