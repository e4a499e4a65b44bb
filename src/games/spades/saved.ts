// The match that was left. What was kept is looked through card by card: anything that play can't have left is no match.
import { forget, keep, readKept } from '../shared/page/kept.ts';
import { type Check, flag, list, nullable, oneOf, record, text, whole } from '../shared/screens/stored.ts';
import { type Card, newPack, SUITS, sortHand } from './cards.ts';
import type { Hand } from './rules.ts';
import { DIFFICULTIES, type Four, type Match, SEATS, type Seat, seatAfter, TARGETS } from './seats.ts';

export interface Saved {
  m: Match;
  /** Null before the first deal. */
  h: Hand | null;
}

const KEY = 'spades.match';

const four = <Of>(check: Check<Of>) => list(check, 4) as Check<unknown> as Check<Four<Of>>;
const two = <Of>(check: Check<Of>) => list(check, 2) as Check<unknown> as Check<[Of, Of]>;

const isSeat: Check<Seat> = oneOf(...SEATS);
const isCard: Check<Card> = record({ s: oneOf(...SUITS), r: whole(2, 14), id: text });

const isMatch: Check<Match> = record({
  no: whole(1),
  special: flag,
  scores: two(whole(-100_000, 100_000)),
  bags: two(whole(0, 9)),
  dealer: isSeat,
  handNo: whole(0),
  target: oneOf(...TARGETS),
  over: flag,
  diff: oneOf(...DIFFICULTIES),
  lv: four(whole(1)),
});

/**
 * Looks at each field by itself; how the fields must agree with one another is left to isHand.
 */
const hasForm: Check<Hand> = record({
  hands: four(list(isCard)),
  bids: four(nullable(whole(0, 13))),
  tricks: four(whole(0, 13)),
  trick: list(record({ seat: isSeat, card: isCard })),
  played: list(text),
  broken: flag,
  phase: oneOf('bid', 'play', 'done'),
  turn: isSeat,
  leader: isSeat,
});

/**
 * Sorted and joined, the pack is a single string, so one comparison finds a missing, doubled or
 * foreign card.
 */
const PACK = newPack()
  .map(({ id }) => id)
  .sort()
  .join();

/**
 * The form comes first, since the sums below rely on it. Then the cards, tricks, turn and bids
 * must tell the same story.
 */
const isHand: Check<Hand> = (value): value is Hand => {
  if (!hasForm(value)) return false;
  const { hands, bids, tricks, trick, played, broken, phase, turn, leader } = value;
  const inHands = hands.flat();
  const onTable = trick.map(({ card }) => card);
  // Finished tricks: 22 cards played with 2 on the table make 5. A fraction can't equal the sum of
  // the whole trick counts, so it is refused below.
  const taken = (played.length - trick.length) / 4;
  // How many seats the turn has moved on from the leader. While bidding, leader 1 and turn 3 give
  // 2: seats 1 and 2 must have bid, seats 3 and 0 not. In play it must match the cards on the
  // table, where a full trick of 4 counts as 0.
  const turnsBack = (turn - leader + 4) % 4;
  return (
    [...inHands, ...onTable].every(({ s, r, id }) => id === `${s}${r}`) &&
    [...inHands.map(({ id }) => id), ...played].sort().join() === PACK &&
    broken === played.some((id) => id.startsWith('s')) &&
    // The trick is what was played last, in turn from its leader on.
    trick.length <= 4 &&
    onTable.map(({ id }) => id).join() === played.slice(played.length - trick.length).join() &&
    trick.every(({ seat }, place) => seat === seatAfter(leader, place)) &&
    tricks.reduce((sum, count) => sum + count, 0) === taken &&
    hands.every(
      (own, seat) => own.length === 13 - taken - Number(trick.some((entry) => entry.seat === seat)),
    ) &&
    (phase === 'bid'
      ? !played.length &&
        SEATS.every((place) => (bids[seatAfter(leader, place)] === null) === place >= turnsBack)
      : !bids.includes(null) && turnsBack === trick.length % 4)
  );
};

const isSaved: Check<Saved> = record({ m: isMatch, h: nullable(isHand) });

export const saveMatch = (saved: Saved): void => keep(KEY, saved);
export const forgetMatch = (): void => forget(KEY);

/** A match that goes on. */
export function readMatch(): Saved | null {
  // A match that is over counts as none, even if it passes every check.
  const saved = readKept(KEY, isSaved, null);
  if (!saved || saved.m.over) return null;
  // isHand doesn't look at the order of the cards in a hand, so the display order is set again
  // here.
  if (saved.h) saved.h.hands = saved.h.hands.map(sortHand) as Hand['hands'];
  return saved;
}
