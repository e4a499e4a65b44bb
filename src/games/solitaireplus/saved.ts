// What stays from one game to the next: settings, records, the days won, and the game in progress.
import { type Book, bookOf } from '../base/days.ts';
import { isTable, keep, readKept, readParts } from '../shared/page/kept.ts';
import { type Check, flag, list, oneOf, optional, record, text, whole } from '../shared/screens/stored.ts';
import { type Card, type DrawMode, type Game, rank, suit, WIN } from './deals.ts';

export const TABLES = ['green', 'blue', 'purple', 'wine', 'slate'] as const;
const BACKS = ['blue', 'purple', 'red', 'black'] as const;

export interface Prefs {
  draw: DrawMode;
  table: (typeof TABLES)[number];
  back: (typeof BACKS)[number];
  sound: boolean;
  /** Only deals that are known to be won. */
  winnable: boolean;
}

export interface Stats {
  played: number;
  won: number;
  best: number;
  /** Seconds; 0 while no game was won. */
  fastest: number;
}

/** The first win of a day's challenge. */
export interface DayWon {
  time: number;
  score: number;
}

const isCard: Check<Card> = record({ id: whole(0, 51), up: flag });
const isPile = list(isCard);
const hasForm: Check<Game> = record({
  seed: whole(0),
  draw: oneOf(1, 3),
  stock: isPile,
  waste: isPile,
  found: list(isPile, 4),
  tab: list(isPile, 7),
  score: whole(0),
  moves: whole(0),
  time: whole(0),
  started: flag,
  won: flag,
  counted: flag,
  daily: optional(text),
  win: optional(whole(0)),
});

/** Whole, and such as play can leave it. */
export const isGame: Check<Game> = (value): value is Game => {
  if (!hasForm(value)) return false;
  const { stock, waste, found, tab, draw, win = 0, daily = '2000-01-01' } = value;
  const cards = [...stock, ...waste, ...found.flat(), ...tab.flat()];
  const inOrder = (pile: readonly Card[]) =>
    pile.every(({ id }, place) => rank(id) === place + 1 && suit(id) === suit(pile[0]!.id));
  return (
    cards.length === 52 &&
    new Set(cards.map(({ id }) => id)).size === 52 &&
    stock.every(({ up }) => !up) &&
    [...waste, ...found.flat()].every(({ up }) => up) &&
    found.every(inOrder) &&
    // In a column, nothing lies face down on an open card, and the top card is open.
    tab.every((pile) => pile.every(({ up }, place) => up || pile[place + 1]) && !closedOnOpen(pile)) &&
    win < WIN[draw].length &&
    /^\d{4}-\d\d-\d\d$/.test(daily)
  );
};

const closedOnOpen = (pile: readonly Card[]) => pile.some(({ up }, place) => !up && pile[place - 1]?.up);

const isDayWon: Check<DayWon> = record({ time: whole(0), score: whole(0) });

export interface Saved {
  readonly prefs: Prefs;
  readonly stats: Stats;
  readonly days: Book<DayWon>;
  /** Counts the winning deals of a draw mode: the place of the next one in its list. */
  nextWinning(draw: DrawMode): number;
  savePrefs(): void;
  saveStats(): void;
  /** The game that was left, unless it was won. */
  readGame(): Game | null;
  saveGame(game: Game): void;
}

export function openSaved(): Saved {
  const prefs = readParts<Prefs>(
    'tsl.prefs',
    { draw: oneOf(1, 3), table: oneOf(...TABLES), back: oneOf(...BACKS), sound: flag, winnable: flag },
    { draw: 1, table: 'green', back: 'blue', sound: true, winnable: false },
  );
  const count = whole(0);
  const stats = readParts<Stats>(
    'tsl.stats',
    { played: count, won: count, best: count, fastest: count },
    { played: 0, won: 0, best: 0, fastest: 0 },
  );
  const winNext = readParts('tsl.winNext', { 1: count, 3: count }, { 1: 0, 3: 0 });
  const kept = Object.entries(readKept('tsl.daily', isTable, {}));
  const won = kept.filter((day): day is [string, DayWon] => isDayWon(day[1]));

  return {
    prefs,
    stats,
    days: bookOf(Object.fromEntries(won), (days) => keep('tsl.daily', days)),
    nextWinning(draw) {
      const index = winNext[draw] % WIN[draw].length;
      winNext[draw] = index + 1;
      keep('tsl.winNext', winNext);
      return index;
    },
    savePrefs: () => keep('tsl.prefs', prefs),
    saveStats: () => keep('tsl.stats', stats),
    readGame() {
      const game = readKept('tsl.game', isGame, null);
      return game?.won ? null : game;
    },
    saveGame: (game) => keep('tsl.game', game),
  };
}
