// Blocks on a board: a row or a column that is full bursts. Without a page, a clock or chance of its own.
import { chanceOf, type Random, shuffle } from '../shared/chance.ts';
import { type Cells, emptyCells, gemBoard, SIZE } from '../shared/gemboard.ts';
import { COLORS, SHAPES, type Shape } from './shapes.ts';

export const N = SIZE;

export interface Piece {
  /** Places in the tables of shapes and colours. */
  shape: number;
  colour: number;
  used: boolean;
  /** Its kind, and the cell that holds it. */
  gem?: { g: number; at: number } | undefined;
}

export interface Goal {
  g: number;
  need: number;
  got: number;
}

export interface Game {
  grid: Cells;
  gems: Cells;
  /** Always three; a piece that was placed keeps its slot until all are. */
  tray: readonly Piece[];
  /** None in a game without end. */
  goals: readonly Goal[] | null;
  score: number;
  /** Drops with a burst, as long as no three in a row are without. */
  combo: number;
  misses: number;
  /** No piece fits. */
  over: boolean;
  won: boolean;
  revived: boolean;
  /** Deals so far. */
  dealN: number;
}

/** The chance for each deal of a game, by its number. */
export type Chances = (deal: number) => Random;

export const chancesOf =
  (seed: string): Chances =>
  (deal) =>
    chanceOf(`${seed}:${deal}`);

const TRIES = 40;
const CLEAR_POINTS = 300;
const MISSES = 3;
const GEM_CHANCE = 0.45;
/** The rows and columns that the revive empties. */
const MIDDLE = [2, 3, 4, 5] as const;

export const shapeOf = (piece: Piece): Shape => SHAPES[piece.shape]!;

export const fits = (grid: Cells, { cells }: Shape, row: number, column: number): boolean =>
  cells.every(([down, right]) => grid[row + down]?.[column + right] === -1);

/** Every place where the shape fits, row by row. */
export function* places(grid: Cells, shape: Shape): Generator<[row: number, column: number]> {
  for (let row = 0; row <= N - shape.h; row += 1) {
    for (let column = 0; column <= N - shape.w; column += 1) {
      if (fits(grid, shape, row, column)) yield [row, column];
    }
  }
}

export const fitsAnywhere = (grid: Cells, shape: Shape): boolean => !places(grid, shape).next().done;

export interface Lines {
  rows: number[];
  columns: number[];
}

/** What the shape would fill there. */
export function lines(grid: Cells, { cells }: Shape, row: number, column: number): Lines {
  const added = new Set(cells.map(([down, right]) => (row + down) * N + column + right));
  const isFilled = (r: number, c: number) => (grid[r]?.[c] ?? -1) >= 0 || added.has(r * N + c);
  const all = [...Array(N).keys()];
  return {
    rows: all.filter((r) => all.every((c) => isFilled(r, c))),
    columns: all.filter((c) => all.every((r) => isFilled(r, c))),
  };
}

const filledCells = (grid: Cells) => grid.flat().filter((colour) => colour >= 0).length;

/** On a fuller board small pieces come more often. */
function pickShape(fill: number, random: Random): number {
  const weights = SHAPES.map(({ weight, size }) =>
    fill > 0.45 && size > 3 ? weight * 0.78 ** (size - 3) : weight,
  );
  let left = random() * weights.reduce((sum, weight) => sum + weight, 0);
  for (const [index, weight] of weights.entries()) {
    left -= weight;
    if (left <= 0) return index;
  }
  return 0;
}

function giveGems(pieces: readonly Piece[], goals: readonly Goal[], gems: Cells, random: Random): void {
  for (const { g, need, got } of goals) {
    let wanted = need - got - gems.flat().filter((kind) => kind === g).length;
    for (const piece of pieces) {
      if (wanted <= 0 || piece.gem || random() >= GEM_CHANCE) continue;
      piece.gem = { g, at: Math.floor(random() * shapeOf(piece).size) };
      wanted -= 1;
    }
  }
}

/** Three new pieces, of which one at least fits where that can be had. */
export function deal(game: Game, chances: Chances): Game {
  const random = chances(game.dealN);
  const fill = filledCells(game.grid) / (N * N);
  let shapes: number[] = [];
  for (let tries = 0; tries < TRIES; tries += 1) {
    shapes = [0, 1, 2].map(() => pickShape(fill, random));
    if (shapes.some((shape) => fitsAnywhere(game.grid, SHAPES[shape]!))) break;
  }
  const colours = shuffle([...COLORS.keys()], random);
  const tray = shapes.map((shape, slot): Piece => ({ shape, colour: colours[slot] ?? 0, used: false }));
  if (game.goals) giveGems(tray, game.goals, game.gems, random);
  return { ...game, tray, dealN: game.dealN + 1 };
}

export const hasRoom = ({ tray, grid }: Game): boolean =>
  tray.some((piece) => !piece.used && fitsAnywhere(grid, shapeOf(piece)));

/** An empty board, and nothing to put on it yet. */
export const emptyGame = (): Game => ({
  grid: emptyCells(),
  gems: emptyCells(),
  tray: [],
  goals: null,
  score: 0,
  combo: 0,
  misses: 0,
  over: false,
  won: false,
  revived: false,
  dealN: 0,
});

export const classicGame = (random: Random): Game => deal(emptyGame(), () => random);

/** The puzzle that a seed names, as hard as that level. */
export function gemGame(seed: string, level: number): Game {
  const { grid, gems, needs } = gemBoard(level, COLORS.length, chanceOf(seed));
  const goals = needs.map((need, g) => ({ g, need, got: 0 }));
  return deal({ ...emptyGame(), grid, gems, goals }, chancesOf(seed));
}

export interface Burst {
  row: number;
  column: number;
  /** The kind of the gem that lay there, or −1. */
  gem: number;
  /** The gem was still wanted for its goal. */
  counts: boolean;
}

interface Drop {
  game: Game;
  points: number;
  /** Rows and columns together. */
  lines: number;
  bursts: Burst[];
  isClear: boolean;
}

/** Empties the cells and counts their gems. */
function burst(grid: Cells, gems: Cells, goals: Goal[], { rows, columns }: Lines): Burst[] {
  const bursts: Burst[] = [];
  for (let row = 0; row < N; row += 1) {
    for (let column = 0; column < N; column += 1) {
      if (!rows.includes(row) && !columns.includes(column)) continue;
      const gem = gems[row]![column]!;
      const goal = goals.find(({ g, need, got }) => g === gem && got < need);
      if (goal) goal.got += 1;
      grid[row]![column] = -1;
      gems[row]![column] = -1;
      bursts.push({ row, column, gem, counts: goal !== undefined });
    }
  }
  return bursts;
}

/** Puts a piece on the board. Null when it can't go there: then nothing has changed. */
export function place(game: Game, slot: number, row: number, column: number, chances: Chances): Drop | null {
  const piece = game.tray[slot];
  if (!piece || piece.used || !fits(game.grid, shapeOf(piece), row, column)) return null;
  const shape = shapeOf(piece);
  const full = lines(game.grid, shape, row, column);
  const [grid, gems] = [game.grid, game.gems].map((cells) => cells.map((line) => [...line])) as [
    Cells,
    Cells,
  ];
  for (const [index, [down, right]] of shape.cells.entries()) {
    grid[row + down]![column + right] = piece.colour;
    if (piece.gem?.at === index) gems[row + down]![column + right] = piece.gem.g;
  }
  const goals = game.goals?.map((goal) => ({ ...goal })) ?? null;
  const count = full.rows.length + full.columns.length;
  const bursts = burst(grid, gems, goals ?? [], full);

  const misses = count ? 0 : game.misses + 1;
  const combo = count ? game.combo + 1 : misses >= MISSES ? 0 : game.combo;
  const isClear = count > 0 && !filledCells(grid);
  const points = shape.size + 10 * count ** 2 * combo + (isClear ? CLEAR_POINTS : 0);
  const tray = game.tray.map((other, index) => (index === slot ? { ...other, used: true } : other));
  let next: Game = { ...game, grid, gems, goals, tray, misses, combo, score: game.score + points };
  if (goals?.every(({ need, got }) => got >= need)) next.won = true;
  else {
    if (tray.every(({ used }) => used)) next = deal(next, chances);
    next.over = !hasRoom(next);
  }
  return { game: next, points, lines: count, bursts, isClear };
}

/** Once a game, when nothing fits: the middle of the board empties, and three new pieces come. */
export function revive(game: Game, chances: Chances): Game | null {
  if (!game.over || game.revived) return null;
  const clear = (cells: Cells) =>
    cells.map((line, row) =>
      line.map((value, column) => (MIDDLE.includes(row as 2) && MIDDLE.includes(column as 2) ? -1 : value)),
    );
  const next = { ...game, grid: clear(game.grid), gems: clear(game.gems), over: false, revived: true };
  const dealt = deal(next, chances);
  return { ...dealt, over: !hasRoom(dealt) };
}
