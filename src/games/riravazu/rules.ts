// Stacks of discs on a honeycomb. Discs of one colour hop together, ten of them on top burst, and a full board ends the
// game. A turn is resolved step by step: `nextStep` says what happens, `takeRun` and the caller make it so.
import type { Random } from '../base/chance.ts';

/** The cells of each row; the board is a hexagon of hexagons that stand on their points. */
const ROWS = [4, 5, 6, 5, 4] as const;
/** So many discs of one colour on top burst. */
export const CLEAR = 10;
export const SLOTS = 3;

interface Cell {
  /** Its column from the middle, in widths of a cell, and its row from the middle one. */
  gx: number;
  gy: number;
  /** The cells that touch it, in their order. */
  nb: readonly number[];
}

const places = ROWS.flatMap((count, row) =>
  Array.from({ length: count }, (_, at) => ({ gx: at - (count - 1) / 2, gy: row - 2 })),
);
const touch = (a: Omit<Cell, 'nb'>, b: Omit<Cell, 'nb'>) => {
  const [dx, dy] = [Math.abs(a.gx - b.gx), Math.abs(a.gy - b.gy)];
  return (dy === 0 && dx === 1) || (dy === 1 && dx === 0.5);
};
export const CELLS: readonly Cell[] = places.map((place) => ({
  ...place,
  nb: [...places.keys()].filter((other) => touch(place, places[other]!)),
}));

/** Colours, the lowest disc first; an empty cell has none. */
export type Stack = number[];

export const topOf = (stack: Stack): number => stack.at(-1) ?? -1;
/** How many discs on top have one colour. */
export const runOf = (stack: Stack): number =>
  stack.length - 1 - stack.findLastIndex((one) => one !== topOf(stack));
const isMixed = (stack: Stack) => runOf(stack) < stack.length;

export const coloursAt = (level: number): number => Math.min(8, 2 + level);
/** The whole score at which a level is done. */
export const goalOf = (level: number): number => 10 * level * (level + 3);

export interface Game {
  cells: Stack[];
  /** A slot is empty once its stack is placed. */
  tray: (Stack | null)[];
  score: number;
  level: number;
  /** The bursts since the last stack was placed. */
  chain: number;
}

/** Two to five discs in one to three runs of a colour each. */
export function makeStack(level: number, random: Random): Stack {
  const below = (n: number) => Math.floor(random() * n);
  const height = 2 + below(4);
  const runs = 1 + below(Math.min(3, height));
  const stack: Stack = [];
  for (let run = 0; run < runs; run += 1) {
    const left = height - stack.length - (runs - run - 1);
    const count = run === runs - 1 ? left : 1 + below(left);
    const before = topOf(stack);
    // Another colour than the run below has.
    let colour = below(coloursAt(level) - (run ? 1 : 0));
    if (run && colour >= before) colour += 1;
    for (let disc = 0; disc < count; disc += 1) stack.push(colour);
  }
  return stack;
}

export const deal = (level: number, random: Random): Stack[] =>
  Array.from({ length: SLOTS }, () => makeStack(level, random));

/** Four stacks lie on the board from the start, apart from others of their colour where chance allows. */
export function newGame(random: Random): Game {
  const cells: Stack[] = CELLS.map(() => []);
  for (let starter = 0; starter < 4; starter += 1) {
    let cell: number;
    do cell = Math.floor(random() * cells.length);
    while (cells[cell]!.length);
    let stack = makeStack(1, random);
    const fits = () => !CELLS[cell]!.nb.some((other) => topOf(cells[other]!) === topOf(stack));
    for (let draws = 1; draws < 21 && !fits(); draws += 1) stack = makeStack(1, random);
    cells[cell] = stack;
  }
  return { cells, tray: deal(1, random), score: 0, level: 1, chain: 0 };
}

export type Step = { kind: 'hop'; from: number; to: number } | { kind: 'burst'; cell: number };

/** What happens next. `dirty` are the cells still to be looked at, the next one first; it is brought up to date. */
export function nextStep(cells: readonly Stack[], dirty: number[]): Step | undefined {
  while (dirty.length) {
    const x = dirty[0]!;
    const stack = cells[x]!;
    const same = stack.length ? CELLS[x]!.nb.filter((other) => topOf(cells[other]!) === topOf(stack)) : [];
    if (same.length) {
      let [from, to] = [same[0]!, x];
      // Between a mixed stack and one of a single colour, the mixed one gives: that shows its next colour.
      if (same.length === 1 && isMixed(stack) && !isMixed(cells[from]!)) [from, to] = [to, from];
      const others = dirty.filter((cell) => cell !== from && cell !== to);
      dirty.splice(0, dirty.length, to, ...others, from);
      return { kind: 'hop', from, to };
    }
    if (runOf(stack) >= CLEAR) return { kind: 'burst', cell: x };
    dirty.shift();
  }
  return undefined;
}

/** Takes the discs of one colour off the top. */
export function takeRun(cells: readonly Stack[], cell: number): Stack {
  const stack = cells[cell]!;
  return stack.splice(stack.length - runOf(stack));
}

/** Each burst of a chain counts its discs once more. */
export function scoreBurst(game: Game, discs: number): number {
  game.chain += 1;
  const points = discs * game.chain;
  game.score += points;
  return points;
}

/** Raises the level as far as the score reaches, deals when all is placed. True when the board is full. */
export function endTurn(game: Game, random: Random): boolean {
  while (game.score >= goalOf(game.level)) game.level += 1;
  if (game.tray.every((stack) => !stack)) game.tray = deal(game.level, random);
  return game.cells.every((stack) => stack.length);
}
