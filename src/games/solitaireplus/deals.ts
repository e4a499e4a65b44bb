// The deals: how cards are numbered, what a game holds, and how a deal number becomes a table.
import { hash, rng, shuffle } from '../base/chance.ts';
import winning from './winning.json';

/** Labels by rank, from 1. */
export const RANKS = ['', 'A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'] as const;

/** A card's number is 0 to 51: spades, hearts, diamonds and clubs, each from the ace up. */
export const suit = (id: number): number => Math.floor(id / 13);
export const rank = (id: number): number => (id % 13) + 1;
export const isRed = (id: number): boolean => suit(id) === 1 || suit(id) === 2;

export interface Card {
  id: number;
  up: boolean;
}

/** Cards turned from the stock at once. */
export type DrawMode = 1 | 3;

/** What is kept of a game. Of each pile the last card is the top one. */
export interface Game {
  seed: number;
  draw: DrawMode;
  stock: Card[];
  waste: Card[];
  found: Card[][];
  tab: Card[][];
  score: number;
  moves: number;
  /** Seconds of play. */
  time: number;
  started: boolean;
  won: boolean;
  counted: boolean;
  /** The day whose challenge it is. */
  daily?: string;
  /** Its place in the list of winning deals. */
  win?: number;
  bonus?: number;
  final?: number;
  trophy?: boolean;
}

export interface Pile {
  kind: 'stock' | 'waste' | 'found' | 'tab';
  /** Which of the four foundations or of the seven columns. */
  index: number;
}

export const STOCK: Pile = { kind: 'stock', index: 0 };
export const WASTE: Pile = { kind: 'waste', index: 0 };
export const FOUNDATIONS: readonly Pile[] = [0, 1, 2, 3].map((index) => ({ kind: 'found', index }));
export const COLUMNS: readonly Pile[] = [0, 1, 2, 3, 4, 5, 6].map((index) => ({ kind: 'tab', index }));
/** Where cards can be laid. */
export const TARGETS: readonly Pile[] = [...FOUNDATIONS, ...COLUMNS];
export const allPiles: readonly Pile[] = [STOCK, WASTE, ...TARGETS];

export const samePile = (a: Pile, b: Pile): boolean => a.kind === b.kind && a.index === b.index;

export function pile(game: Game, { kind, index }: Pile): Card[] {
  const cards = kind === 'stock' || kind === 'waste' ? game[kind] : game[kind][index];
  if (!cards) throw new Error(`There is no pile ${kind} ${index}`);
  return cards;
}

export function newState(seed: number, draw: DrawMode): Game {
  const deck = shuffle(
    Array.from({ length: 52 }, (_, id) => id),
    rng(seed),
  );
  const deal = (up: boolean): Card => ({ id: deck.pop() as number, up });
  const tab = COLUMNS.map(({ index }) =>
    Array.from({ length: index + 1 }, (_, place) => deal(place === index)),
  );
  const stock = Array.from({ length: deck.length }, () => deal(false));
  return {
    seed,
    draw,
    stock,
    waste: [],
    found: [[], [], [], []],
    tab,
    score: 0,
    moves: 0,
    time: 0,
    started: false,
    won: false,
    counted: false,
  };
}

/** Such deals are numbered in steps, so that the two draw modes never share one. */
export const winningDeal = (step: number, draw: DrawMode): number => step * 7919 + draw;

const readList = (text: string, draw: DrawMode) =>
  text.split(' ').map((step) => winningDeal(Number.parseInt(step, 36), draw));

/** The deals that are known to be won, by draw mode; ../../../scripts/winningdeals.js finds and proves them. */
export const WIN: Readonly<Record<DrawMode, readonly number[]>> = {
  1: readList(winning[1], 1),
  3: readList(winning[3], 3),
};

/** The same deal for everyone on that day. */
export const dailySeed = (day: string): number => WIN[1][hash(`tsl-day-${day}`) % WIN[1].length] as number;
