// A match, and who sits at its table.

/** The viewer, the left opponent, the partner, the right opponent: play goes round in this order. */
export type Seat = 0 | 1 | 2 | 3;
/** The viewer's team, and the other. */
export type Team = 0 | 1;
export type Four<Of> = [Of, Of, Of, Of];

export const SEATS: readonly Seat[] = [0, 1, 2, 3];

export const seatAfter = (p: Seat, places = 1): Seat => ((p + places) % 4) as Seat;
export const partnerOf = (p: Seat): Seat => seatAfter(p, 2);
export const teamOf = (p: Seat): Team => (p % 2) as Team;
export const DIFFICULTIES = ['easy', 'normal', 'hard'] as const;
export type Difficulty = (typeof DIFFICULTIES)[number];
export const TARGETS = [250, 500] as const;
export type Target = (typeof TARGETS)[number];

export interface Match {
  /** Counts the matches of this viewer. */
  no: number;
  /** Tougher opponents, and more to win. */
  special: boolean;
  scores: [number, number];
  /** Tricks above the bid, until ten of them cost points. */
  bags: [number, number];
  dealer: Seat;
  /** Hands dealt so far. */
  handNo: number;
  target: Target;
  over: boolean;
  diff: Difficulty;
  /** The levels shown for the four seats. They change nothing. */
  lv: Four<number>;
}

export type Kind = 'you' | 'tiger' | 'parrot' | 'elephant' | 'fox' | 'falcon';

interface Player {
  name: string;
  kind: Kind;
}

const CAST: Readonly<Four<Player>> = [
  { name: 'You', kind: 'you' },
  { name: 'Sheru', kind: 'tiger' },
  { name: 'Riduvu', kind: 'parrot' },
  { name: 'Gajju', kind: 'elephant' },
];
const SPECIAL: Readonly<Partial<Record<Seat, Player>>> = {
  1: { name: 'Chalak', kind: 'fox' },
  3: { name: 'Baaz', kind: 'falcon' },
};

export const who = (m: Pick<Match, 'special'> | undefined, p: Seat): Player =>
  (m?.special && SPECIAL[p]) || CAST[p];
