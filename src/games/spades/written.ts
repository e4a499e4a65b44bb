// Cards and hands written as text, for the tests: "10♥ K♠".

import { type Card, card, newPack, RN, SYM, sortHand } from './cards.ts';
import type { Hand } from './rules.ts';
import { type Four, SEATS, seatAfter } from './seats.ts';

const names = new Map(newPack().map(({ s, r }) => [`${RN(r)}${SYM[s]}`, card(s, r)]));

export const cards = (text: string): Card[] =>
  text
    .split(' ')
    .filter(Boolean)
    .map((name) => names.get(name) as Card);

export interface Written {
  /** What the viewer holds, whose turn it is. */
  own: string;
  /** The cards on the table, in the order in which they came. */
  trick?: string;
  bids?: Hand['bids'];
  tricks?: Hand['tricks'];
  /** Cards of earlier tricks. */
  played?: string;
  broken?: boolean;
}

export function writtenHand(written: Written): Hand {
  const { own, bids = [3, 3, 3, 3], tricks = [0, 0, 0, 0], played = '', broken = true } = written;
  const onTable = cards(written.trick ?? '');
  const leader = seatAfter(0, 4 - onTable.length);
  return {
    hands: SEATS.map((seat) => (seat ? [] : sortHand(cards(own)))) as Four<Card[]>,
    bids,
    tricks,
    trick: onTable.map((one, place) => ({ seat: seatAfter(leader, place), card: one })),
    played: [...cards(played), ...onTable].map(({ id }) => id),
    broken,
    phase: 'play',
    turn: 0,
    leader,
  };
}
