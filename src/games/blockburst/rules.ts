// Blocks on a board: a row or a column that is full bursts. Without a page, a clock or chance of its own.

import { chanceOf, type Random, shuffle } from '../base/chance.ts';
import {
  type Burst,
  clearMiddle,
  filledCells,
  fits,
  fitsAnywhere,
  type Goal,
  gemsOf,
  type PieceGem,
  putDown,
} from '../shared/blocks/board.ts';
import { type Cells, emptyCells, gemBoard, SIZE } from '../shared/blocks/gems.ts';
import { COLORS, SHAPES, type Shape } from './shapes.ts';

export const N = SIZE;

export interface Piece {
  /** Places in the tables of shapes and colours. */
  shape: number;
  colour: number;
  used: boolean;
  gem?: PieceGem | undefined;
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

export const shapeOf = (piece: Piece): Shape => SHAPES[piece.shape]!;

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
    let wanted = need - got - gemsOf(gems, g);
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

interface Drop {
  game: Game;
  points: number;
  /** Rows and columns together. */
  lines: number;
  bursts: Burst[];
  isClear: boolean;
}

/** Puts a piece on the board. Null when it can't go there: then nothing has changed. */
export function place(game: Game, slot: number, row: number, column: number, chances: Chances): Drop | null {
  const piece = game.tray[slot];
  if (!piece || piece.used || !fits(game.grid, shapeOf(piece), row, column)) return null;
  const shape = shapeOf(piece);
  const down = putDown({ ...game, goals: game.goals ?? [] }, shape, piece, row, column);
  const { grid, gems, lines: count, bursts } = down;
  const goals = game.goals && down.goals;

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
  const next = { ...game, ...clearMiddle(game), over: false, revived: true };
  const dealt = deal(next, chances);
  return { ...dealt, over: !hasRoom(dealt) };
}
