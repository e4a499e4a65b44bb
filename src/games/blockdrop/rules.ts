// The game: pieces of four cells fall into a well, and full rows go. Time, chance and the best score are given to it,
// and it tells what happens.
import { type Random, shuffle } from '../base/chance.ts';

export const COLS = 10;
export const ROWS = 20;
/** For so many rows cleared at once, times the level. */
const LINE_PTS = [0, 100, 300, 500, 800] as const;
const COMBO_PTS = 50;
const ALL_CLEAR_PTS = 2000;
export const LINES_PER_LEVEL = 10;

/** Seconds from the lock that fills rows until they are gone. */
export const CLEAR_T = 0.34;
/** Seconds that a piece may rest before it locks. */
export const LOCK_T = 0.5;
/** So often a move or a turn gives the same piece that time again. */
const MAX_RESETS = 15;
/** Seconds per row while the player lets a piece fall faster. */
const SOFT_T = 0.035;
const MOST_ROWS_PER_FRAME = 6;
/** Seconds per row. */
const gravity = (level: number): number => Math.max(0.06, 0.8 * 0.82 ** (level - 1));

export type Cell = readonly [column: number, row: number];

interface Shape {
  /** Sides of the box in which it turns. */
  size: number;
  cells: readonly Cell[];
  color: string;
}

// biome-ignore format: a piece in each line
export const SHAPES: readonly Shape[] = [
  { size: 4, cells: [[0, 1], [1, 1], [2, 1], [3, 1]], color: '#22e0ff' },
  { size: 2, cells: [[0, 0], [1, 0], [0, 1], [1, 1]], color: '#ffd23f' },
  { size: 3, cells: [[1, 0], [0, 1], [1, 1], [2, 1]], color: '#b46bff' },
  { size: 3, cells: [[1, 0], [2, 0], [0, 1], [1, 1]], color: '#3ee08f' },
  { size: 3, cells: [[0, 0], [1, 0], [1, 1], [2, 1]], color: '#ff4d6d' },
  { size: 3, cells: [[0, 0], [0, 1], [1, 1], [2, 1]], color: '#4e7cff' },
  { size: 3, cells: [[2, 0], [0, 1], [1, 1], [2, 1]], color: '#ff9f1c' },
];
const LONG = 0;
export const SQUARE = 1;

/** Where a turned piece may go when there is no room for it: the first of these that fits. */
const KICKS: readonly Cell[] = [
  [0, 0],
  [-1, 0],
  [1, 0],
  [-2, 0],
  [2, 0],
  [0, -1],
  [-1, -1],
  [1, -1],
];

/** A piece in the well. */
export interface Piece {
  /** Its place in `SHAPES`. */
  readonly k: number;
  readonly size: number;
  cells: readonly Cell[];
  /** The top left corner of its box; above the well, rows are negative. */
  x: number;
  y: number;
}

interface Clearing {
  /** From the top. */
  readonly rows: readonly number[];
  readonly at: number;
}

export interface Game {
  /** Row by row from the top: 0 for an empty cell, or the piece's place in `SHAPES` + 1. */
  board: readonly number[];
  cur: Piece | undefined;
  /** The next three, each by its place in `SHAPES`. */
  queue: readonly number[];
  score: number;
  lines: number;
  level: number;
  /** Pieces in a row that have cleared something. */
  combo: number;
  clearing: Clearing | undefined;
  /** Seconds that the piece has rested. */
  lockT: number;
  best: number;
  /** This game has beaten an earlier best. */
  newBest: boolean;
}

/** What happens, with what there is to say of it. */
interface Events {
  began: [];
  entered: [piece: Piece];
  moved: [];
  /** There was no room at that side. */
  blocked: [side: number];
  turned: [piece: Piece];
  jammed: [];
  /** The player let it fall, so many rows. */
  dropped: [piece: Piece, rows: number];
  locked: [piece: Piece, wasDropped: boolean];
  filled: [rows: readonly number[], points: number];
  /** How far each row has come down. */
  cleared: [drops: readonly number[]];
  emptied: [points: number];
  rose: [];
  /** An earlier best score. */
  beaten: [];
  /** The score stands still for a moment: time to keep the best one. */
  settled: [];
  ended: [];
}
export type Listener = { readonly [Name in keyof Events]?: (...values: Events[Name]) => void };

interface GameParts {
  best: number;
  random: Random;
  /** Seconds. */
  now(): number;
  listeners: readonly Listener[];
}

const newBoard = () => Array<number>(COLS * ROWS).fill(0);
const rowOf = (board: readonly number[], row: number) => board.slice(row * COLS, (row + 1) * COLS);

export function openGame({ best, random, now, listeners }: GameParts) {
  let bag: number[] = [];
  let fallAcc = 0;
  let lockResets = 0;
  let startBest = best;

  function tell<Name extends keyof Events>(name: Name, ...values: Events[Name]): void {
    for (const listener of listeners) listener[name]?.(...values);
  }

  /** Each piece comes once in seven. */
  function fromBag(): number {
    if (!bag.length) bag = shuffle([...SHAPES.keys()], random);
    return bag.pop()!;
  }

  const newGame = () => ({
    board: newBoard() as readonly number[],
    queue: [fromBag(), fromBag(), fromBag()],
    score: 0,
    lines: 0,
    level: 1,
    combo: 0,
    clearing: undefined,
    newBest: false,
  });
  const game: Game = { ...newGame(), cur: undefined, lockT: 0, best };

  const fits = (cells: readonly Cell[], x: number, y: number): boolean =>
    cells.every(([column, row]) => {
      const [c, r] = [x + column, y + row];
      return c >= 0 && c < COLS && r < ROWS && (r < 0 || !game.board[r * COLS + c]);
    });
  const fitsBelow = ({ cells, x, y }: Piece) => fits(cells, x, y + 1);
  /** The row at which the piece would come to rest. */
  function landing({ cells, x, y }: Piece): number {
    let row = y;
    while (fits(cells, x, row + 1)) row += 1;
    return row;
  }

  function addScore(points: number): void {
    game.score += points;
    if (game.score <= game.best) return;
    game.best = game.score;
    if (game.newBest || !startBest) return;
    game.newBest = true;
    tell('beaten');
  }

  function gameOver(): void {
    game.cur = undefined;
    game.clearing = undefined;
    tell('settled');
    tell('ended');
  }

  function spawn(): void {
    const [k, ...rest] = game.queue as [number, ...number[]];
    game.queue = [...rest, fromBag()];
    const { size, cells } = SHAPES[k]!;
    const piece = { k, size, cells, x: Math.floor((COLS - size) / 2), y: k === LONG ? -1 : 0 };
    fallAcc = 0;
    lockResets = 0;
    game.lockT = 0;
    if (!fits(cells, piece.x, piece.y)) {
      gameOver();
      return;
    }
    game.cur = piece;
    tell('entered', piece);
  }

  /** A piece that was moved or turned where it rests gets its time again. */
  function touched(piece: Piece): void {
    if (fitsBelow(piece) || lockResets >= MAX_RESETS) return;
    game.lockT = 0;
    lockResets += 1;
  }

  function lock(piece: Piece, wasDropped: boolean): void {
    const board = [...game.board];
    const places = piece.cells.map(([column, row]) => [piece.x + column, piece.y + row] as const);
    for (const [column, row] of places) if (row >= 0) board[row * COLS + column] = piece.k + 1;
    game.board = board;
    game.cur = undefined;
    tell('locked', piece, wasDropped);
    if (places.some(([, row]) => row < 0)) {
      gameOver();
      return;
    }
    const rows = [...Array(ROWS).keys()].filter((row) => rowOf(board, row).every(Boolean));
    if (rows.length) {
      game.combo += 1;
      const points = (LINE_PTS[rows.length]! + COMBO_PTS * (game.combo - 1)) * game.level;
      addScore(points);
      game.clearing = { rows, at: now() };
      tell('filled', rows, points);
    } else {
      game.combo = 0;
      spawn();
    }
    tell('settled');
  }

  function finishClear({ rows }: Clearing): void {
    const kept = [...Array(ROWS).keys()].filter((row) => !rows.includes(row));
    const empty = Array<number>(rows.length).fill(0);
    game.board = [
      ...Array<number>(rows.length * COLS).fill(0),
      ...kept.flatMap((row) => rowOf(game.board, row)),
    ];
    game.clearing = undefined;
    game.lines += rows.length;
    const before = game.level;
    game.level = 1 + Math.floor(game.lines / LINES_PER_LEVEL);
    tell('cleared', [...empty, ...kept.map((row, place) => place + rows.length - row)]);
    if (!game.board.some(Boolean)) {
      const points = ALL_CLEAR_PTS * game.level;
      addScore(points);
      tell('emptied', points);
    }
    if (game.level > before) tell('rose');
    tell('settled');
    spawn();
  }

  return {
    game: game as Readonly<Game>,

    fresh(): void {
      bag = [];
      startBest = game.best;
      Object.assign(game, newGame());
      tell('began');
      spawn();
    },

    landing,

    /** One column to the left (−1) or to the right (1). */
    move(dx: number): boolean {
      const { cur } = game;
      if (!cur) return false;
      if (!fits(cur.cells, cur.x + dx, cur.y)) {
        tell('blocked', dx);
        return false;
      }
      cur.x += dx;
      touched(cur);
      tell('moved');
      return true;
    },

    /** A quarter turn clockwise. */
    rotate(): void {
      const { cur } = game;
      if (!cur) return;
      if (cur.k !== SQUARE) {
        const cells = cur.cells.map(([column, row]): Cell => [cur.size - 1 - row, column]);
        const kick = KICKS.find(([x, y]) => fits(cells, cur.x + x, cur.y + y));
        if (!kick) {
          tell('jammed');
          return;
        }
        cur.cells = cells;
        cur.x += kick[0];
        cur.y += kick[1];
        touched(cur);
      }
      tell('turned', cur);
    },

    softStep(): boolean {
      const { cur } = game;
      if (!cur || !fitsBelow(cur)) return false;
      cur.y += 1;
      fallAcc = 0;
      addScore(1);
      return true;
    },

    hardDrop(): void {
      const { cur } = game;
      if (!cur) return;
      const from = cur.y;
      cur.y = landing(cur);
      addScore(2 * (cur.y - from));
      tell('dropped', cur, cur.y - from);
      lock(cur, true);
    },

    /** A frame of play. `softHeld`: the player lets the piece fall faster. */
    step(dt: number, softHeld: boolean): void {
      const { cur, clearing } = game;
      if (clearing) {
        if (now() >= clearing.at + CLEAR_T) finishClear(clearing);
        return;
      }
      if (!cur) return;
      if (!fitsBelow(cur)) {
        fallAcc = 0;
        game.lockT += softHeld ? 2 * dt : dt;
        if (game.lockT >= LOCK_T) lock(cur, false);
        return;
      }
      const pace = softHeld ? SOFT_T : gravity(game.level);
      fallAcc += dt;
      for (let rows = 0; rows < MOST_ROWS_PER_FRAME && fallAcc >= pace && fitsBelow(cur); rows += 1) {
        fallAcc -= pace;
        cur.y += 1;
        if (softHeld) addScore(1);
      }
    },
  };
}
export type Play = ReturnType<typeof openGame>;
