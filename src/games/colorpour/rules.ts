// Sorting liquids: what may be poured, which deals can be solved, and what each level is made of.
import { chanceOf, type Random, shuffle } from '../base/chance.ts';

/** Units of liquid in a tube. */
export const CAP = 4;

/** Colours from the bottom up. */
export type Tube = readonly number[];
export type Board = readonly Tube[];

/** What a level begins with. */
export interface Deal {
  tubes: Board;
  /** For each tube, how many units at its bottom are hidden. */
  hid: readonly number[];
}

export interface Game extends Deal {
  start: Deal;
  /** The boards before each pour and each extra tube, the newest last. */
  history: readonly Deal[];
  moves: number;
  extraUsed: boolean;
}

const top = (tube: Tube | undefined) => tube?.at(-1);
const isOneColour = (tube: Tube) => tube.every((colour) => colour === tube[0]);

export const full = (tube: Tube): boolean => tube.length === CAP && isOneColour(tube);
export const solved = (tubes: Board): boolean => tubes.every((tube) => !tube.length || full(tube));

export const canPour = (a: Tube, b: Tube): boolean =>
  a !== b && a.length > 0 && b.length < CAP && (!b.length || top(a) === top(b));

/** How many units go over: as many of the top colour as are shown and find room. */
export function pourCount(a: Tube, b: Tube, hidden = 0): number {
  let run = 1;
  while (run < a.length - hidden && a.at(-1 - run) === top(a)) run += 1;
  return Math.min(run, CAP - b.length);
}

function pour(tubes: Board, from: number, to: number, count: number): Board {
  const [a, b] = [tubes[from]!, tubes[to]!];
  const next = [...tubes];
  next[from] = a.slice(0, a.length - count);
  next[to] = [...b, ...a.slice(a.length - count)];
  return next;
}

const NODES = 40_000;

/** One letter for each tube, so that boards which differ only in the order of their tubes have the same name. */
const nameOf = (tubes: Board): string =>
  String.fromCharCode(
    ...tubes.map((tube) => tube.reduce((code, colour) => code * 13 + colour + 1, 0)).sort((a, b) => a - b),
  );

/** False when there surely is no way. A search that grows too long counts as solvable: the levels rely on it. */
export function solvable(board: Board): boolean {
  const stack = [board];
  const seen = new Set<string>();
  for (let nodes = 0; nodes < NODES; nodes += 1) {
    const tubes = stack.pop();
    if (!tubes) return false;
    if (solved(tubes)) return true;
    const name = nameOf(tubes);
    if (seen.has(name)) continue;
    seen.add(name);
    for (const [from, a] of tubes.entries()) {
      if (!a.length || full(a)) continue;
      // Into an empty tube one way is as good as another, and a single colour gains nothing there.
      let mayEmpty = !isOneColour(a);
      for (const [to, b] of tubes.entries()) {
        if (from === to || !canPour(a, b) || (!b.length && !mayEmpty)) continue;
        if (!b.length) mayEmpty = false;
        stack.push(pour(tubes, from, to, pourCount(a, b)));
      }
    }
  }
  return true;
}

const TRIES = 40;

/** So many full tubes of mixed colours, and two empty ones. */
export function deal(colours: number, random: Random): Board {
  let board: Board = [];
  for (let tries = 0; tries < TRIES; tries += 1) {
    const units = shuffle(
      Array.from({ length: colours * CAP }, (_, place) => Math.floor(place / CAP)),
      random,
    );
    const tubes = Array.from({ length: colours }, (_, tube) => units.slice(tube * CAP, (tube + 1) * CAP));
    board = [...tubes, [], []];
    if (!tubes.some(full) && solvable(board)) break;
  }
  return board;
}

const shown = (tubes: Board): Deal => ({ tubes, hid: tubes.map(() => 0) });
/** All but the top unit of each tube is hidden. */
const mystery = (tubes: Board): Deal => ({ tubes, hid: tubes.map((tube) => Math.max(0, tube.length - 1)) });

export const isMystery = (level: number): boolean => level >= 8 && level % 3 === 2;

export const classicDeal = (level: number, random: Random): Deal =>
  shown(deal(Math.min(12, 3 + Math.floor(level / 2)), random));

export function adventureDeal(level: number): Deal {
  const colours = Math.min(10, 3 + Math.floor((level - 1) / 3));
  return (isMystery(level) ? mystery : shown)(deal(colours, chanceOf(`cp-level-${level}`)));
}

export function dailyDeal(day: string): Deal {
  const date = Number(day.slice(8));
  return (date % 2 ? mystery : shown)(deal(6 + (date % 3), chanceOf(`cp-day-${day}`)));
}

export const coloursOf = ({ tubes }: Deal): number => tubes.filter((tube) => tube.length).length;

export const starsFor = (moves: number, colours: number): 1 | 2 | 3 =>
  moves <= 2 * colours + 1 ? 3 : moves <= 3 * colours + 2 ? 2 : 1;

// ---- A game ----

export const begin = (start: Deal): Game => ({ ...start, start, history: [], moves: 0, extraUsed: false });

const remember = ({ tubes, hid, history }: Game): readonly Deal[] => [...history, { tubes, hid }];

interface Poured {
  game: Game;
  /** A hidden unit came to light. */
  revealed: boolean;
  /** The tube poured into is complete now. */
  completed: boolean;
}

export const amount = ({ tubes, hid }: Game, from: number, to: number): number =>
  pourCount(tubes[from]!, tubes[to]!, hid[from]);

export function pourOver(game: Game, from: number, to: number): Poured {
  const tubes = pour(game.tubes, from, to, amount(game, from, to));
  const hid = [...game.hid];
  const left = tubes[from]!.length;
  const revealed = hid[from]! > 0 && left <= hid[from]!;
  if (revealed) hid[from] = left - 1;
  const completed = full(tubes[to]!);
  if (completed) hid[to] = 0;
  return {
    game: { ...game, tubes, hid, history: remember(game), moves: game.moves + 1 },
    revealed,
    completed,
  };
}

/** Takes back a pour or the extra tube, which stays used. Null when there is nothing to take back. */
export function undo(game: Game): Game | null {
  const before = game.history.at(-1);
  if (!before) return null;
  return { ...game, ...before, history: game.history.slice(0, -1), moves: Math.max(0, game.moves - 1) };
}

/** One more empty tube, once a level. */
export function addTube(game: Game): Game | null {
  if (game.extraUsed) return null;
  return {
    ...game,
    tubes: [...game.tubes, []],
    hid: [...game.hid, 0],
    history: remember(game),
    extraUsed: true,
  };
}
