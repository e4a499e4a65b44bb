// Blocks on a board: what is full blasts away. Without a page, a clock or chance of its own.

import { chanceOf, type Random } from '../base/chance.ts';
import {
  type BlockShape,
  type Board,
  type Burst,
  clearMiddle,
  filledCells,
  fitsAnywhere,
  fits as fitsAt,
  type Goal,
  gemsOf,
  type PieceGem,
  putDown,
} from '../shared/blocks/board.ts';
import { emptyCells, gemBoard } from '../shared/blocks/gems.ts';
import { BLOCK_COLORS, PIECE_SHAPES } from './shapes.ts';

export interface Piece {
  /** Places in the tables of shapes and colours. */
  shape: number;
  colour: number;
  gem?: PieceGem;
}

export interface Game extends Board {
  /** Three slots; that of a placed piece stays empty until all are. */
  tray: readonly (Piece | null)[];
  /** None in a game without end. */
  goals: readonly Goal[];
  score: number;
  /** Drops in a row that blasted something. */
  combo: number;
  /** Deals so far. */
  deals: number;
  revived: boolean;
  won: boolean;
  /** No piece fits. */
  over: boolean;
}

/** What is played: endless, a numbered level, or the puzzle of a day. */
export type Mode = { kind: 'classic' } | { kind: 'adv'; level: number } | { kind: 'daily'; day: string };

/** The chance for each deal of a game, by its number. */
export type Chances = (deal: number) => Random;

const GEM_CHANCE = 0.45;
const CLEAR_POINTS = 300;
/** A day's puzzle is as hard as this level. */
const DAILY_LEVEL = 13;

export const shapeOf = (piece: Piece): BlockShape => PIECE_SHAPES[piece.shape] as BlockShape;

const hasRoom = ({ tray, grid }: Game) => tray.some((piece) => piece && fitsAnywhere(grid, shapeOf(piece)));

function deal(game: Game, chances: Chances): Game {
  const random = chances(game.deals);
  const draw = (count: number) => Math.floor(random() * count);
  const tray = [0, 1, 2].map(() => {
    const piece: Piece = { shape: draw(PIECE_SHAPES.length), colour: draw(BLOCK_COLORS.length) };
    for (const { g, need, got } of game.goals) {
      if (piece.gem || need - got - gemsOf(game.gems, g) <= 0) continue;
      if (random() < GEM_CHANCE) piece.gem = { g, at: draw(shapeOf(piece).cells.length) };
    }
    return piece;
  });
  const dealt = { ...game, tray, deals: game.deals + 1 };
  return { ...dealt, over: !hasRoom(dealt) };
}

function seedOf(mode: Mode): string | undefined {
  if (mode.kind === 'adv') return `cb-level-${mode.level}`;
  return mode.kind === 'daily' ? `cb-day-${mode.day}` : undefined;
}

/** Whoever plays the same level or day gets the same pieces. */
export function chancesOf(mode: Mode, random: Random): Chances {
  const seed = seedOf(mode);
  return seed === undefined ? () => random : (deal) => chanceOf(`${seed}:${deal}`);
}

export function newGame(mode: Mode, chances: Chances): Game {
  const seed = seedOf(mode);
  const level = mode.kind === 'adv' ? mode.level : DAILY_LEVEL;
  const { needs, ...board } = seed
    ? gemBoard(level, BLOCK_COLORS.length, chanceOf(seed))
    : { grid: emptyCells(), gems: emptyCells(), needs: [] };
  const goals = needs.map((need, g) => ({ g, need, got: 0 }));
  const fresh = { score: 0, combo: 0, deals: 0, revived: false, won: false, over: false };
  return deal({ ...board, ...fresh, goals, tray: [] }, chances);
}

export const fits = ({ tray, grid }: Game, slot: number, row: number, column: number): boolean => {
  const piece = tray[slot];
  return piece ? fitsAt(grid, shapeOf(piece), row, column) : false;
};

export interface Drop {
  game: Game;
  /** Rows and columns that blasted, together. */
  lines: number;
  /** What they brought, beside the piece's own cells. */
  points: number;
  bursts: Burst[];
  isClear: boolean;
}

/** The one move. Null when the piece can't go there. */
export function place(game: Game, slot: number, row: number, column: number, chances: Chances): Drop | null {
  const piece = game.tray[slot];
  if (!piece || !fits(game, slot, row, column)) return null;
  const { grid, gems, goals, lines, bursts } = putDown(game, shapeOf(piece), piece, row, column);
  const combo = lines ? game.combo + 1 : 0;
  const points = 10 * bursts.length * lines * combo;
  const isClear = lines > 0 && !filledCells(grid);
  const score = game.score + shapeOf(piece).cells.length + points + (isClear ? CLEAR_POINTS : 0);
  const tray = game.tray.map((other, index) => (index === slot ? null : other));
  const dropped = { ...game, grid, gems, goals, combo, score, tray };
  const drop = { lines, points, bursts, isClear };
  if (goals.length && goals.every(({ need, got }) => got >= need)) {
    return { ...drop, game: { ...dropped, won: true } };
  }
  const next = tray.some(Boolean) ? { ...dropped, over: !hasRoom(dropped) } : deal(dropped, chances);
  return { ...drop, game: next };
}

/** Once a game, when nothing fits: the middle of the board empties, and three new pieces come. */
export const revive = (game: Game, chances: Chances): Game | null =>
  game.over && !game.revived ? deal({ ...game, ...clearMiddle(game), revived: true }, chances) : null;
