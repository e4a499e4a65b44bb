// Charades without their stage: who may play how, the deck of words, and a turn with its points, skips and undo.
import { type Random, shuffle } from '../base/chance.ts';
import { CATS, type Category } from './words.ts';

export const TEAM_COLORS = ['#ff4d6d', '#3d8bff', '#2ed573', '#ffb020'] as const;
/** Every team acts once in each of so many rounds. */
export const ROUNDS = [3, 5, 7] as const;

interface Skill {
  name: string;
  /** Seconds of a turn. */
  time: number;
  freeSkips: number;
  /** What any further skip takes, in points. */
  cost: number;
  tip: string;
}

export const SKILLS: readonly Skill[] = [
  {
    name: 'Beginner',
    time: 90,
    freeSkips: 99,
    cost: 0,
    tip: 'Simple single words  ·  90 seconds  ·  free skips',
  },
  {
    name: 'Normal',
    time: 60,
    freeSkips: 3,
    cost: 1,
    tip: 'Words and phrases  ·  60 seconds  ·  3 free skips',
  },
  {
    name: 'Hard',
    time: 45,
    freeSkips: 0,
    cost: 1,
    tip: 'Words and phrases  ·  45 seconds  ·  each skip costs 1 point',
  },
];

export const teamName = (team: number): string => `Team ${team + 1}`;

export interface Entry {
  w: string;
  cat: Category;
}

/** All that may be dealt. The category is one of the table, from 1 on, or 0 for all of them. */
export const entriesOf = (catIx: number, skill: number): Entry[] =>
  (catIx ? [CATS[catIx - 1]!] : CATS).flatMap((cat) =>
    [...cat.easy, ...(skill ? cat.more : [])].map((w) => ({ w, cat })),
  );

export interface Deck {
  next(): Entry;
  /** It comes next again. */
  back(entry: Entry): void;
}

/** No word comes twice until all have come. */
export function openDeck(catIx: number, skill: number, random: Random): Deck {
  let deck: Entry[] = [];
  return {
    next() {
      if (!deck.length) deck = shuffle(entriesOf(catIx, skill), random);
      return deck.pop()!;
    },
    back: (entry) => void deck.push(entry),
  };
}

interface Press {
  type: 'got' | 'skip';
  word: Entry;
  /** The points that it took. */
  cost: number;
}

export interface Turn {
  /** On the screen; none when the time is up. */
  word?: Entry;
  turnScore: number;
  skipsUsed: number;
  /** What became of each word so far. */
  history: Press[];
}

export const newTurn = (deck: Deck): Turn => ({
  word: deck.next(),
  turnScore: 0,
  skipsUsed: 0,
  history: [],
});

export function takeWord(turn: Turn, deck: Deck): void {
  turn.turnScore += 1;
  turn.history.push({ type: 'got', word: turn.word!, cost: 0 });
  turn.word = deck.next();
}

/** Returns what the skip took: never more than there is. */
export function skipWord(turn: Turn, deck: Deck, { freeSkips, cost }: Skill): number {
  turn.skipsUsed += 1;
  const taken = turn.skipsUsed > freeSkips ? Math.min(cost, turn.turnScore) : 0;
  turn.turnScore -= taken;
  turn.history.push({ type: 'skip', word: turn.word!, cost: taken });
  turn.word = deck.next();
  return taken;
}

/** False when there is nothing to take back. */
export function undoPress(turn: Turn, deck: Deck): boolean {
  const last = turn.history.pop();
  if (!last) return false;
  if (last.type === 'got') turn.turnScore -= 1;
  else {
    turn.turnScore += last.cost;
    turn.skipsUsed -= 1;
  }
  if (turn.word) deck.back(turn.word);
  turn.word = last.word;
  return true;
}
