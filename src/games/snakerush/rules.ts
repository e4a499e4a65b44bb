// One run of the snake: how it moves, eats, grows and dies. Time and chance are given to it, and it tells what happens.

import type { Random } from '../base/chance.ts';
import type { Direction, Point } from '../kit/input.ts';

export const MODES = [
  { id: 'classic', name: 'Classic', tip: 'The walls stop you' },
  { id: 'wrap', name: 'No walls', tip: 'Go through the edges' },
  { id: 'maze', name: 'Maze', tip: 'Rocks in the way' },
] as const;
export type Mode = (typeof MODES)[number]['id'];

/** In the order in which a snake without a player tries them. */
export const DIRS: Readonly<Record<Direction, Point>> = {
  up: { x: 0, y: -1 },
  down: { x: 0, y: 1 },
  left: { x: -1, y: 0 },
  right: { x: 1, y: 0 },
};
const isReverse = (a: Direction, b: Direction) => DIRS[a].x === -DIRS[b].x && DIRS[a].y === -DIRS[b].y;

/** Seconds after a meal within which the next one raises the multiplier. */
export const COMBO_T = 4.5;
const MOST_MULT = 5;
export const STAR_LIFE = 8;
const STAR_EVERY = 6;
const FASTER_EVERY = 5;
const MOST_TURNS = 2;
const MOST_STEPS = 3;

/** Seconds per step after so many apples. */
const speedFor = (apples: number): number =>
  Math.max(0.062, 0.135 - Math.floor(apples / FASTER_EVERY) * 0.008);

export interface Board {
  cols: number;
  rows: number;
}
export const boardFor = (W: number, H: number): Board =>
  W > 1.1 * H ? { cols: 24, rows: 14 } : { cols: 15, rows: 22 };

/** The cell's number on the board. */
export const keyOf = ({ cols }: Board, { x, y }: Point): number => y * cols + x;

/** Two bars, an angle near each corner, and a post on the far side from where the snake starts. */
export function mazeRocks({ cols, rows }: Board): Point[] {
  const rocks: Point[] = [];
  const upper = Math.floor(rows / 4);
  for (let x = Math.floor(0.25 * cols); x < Math.ceil(0.75 * cols); x += 1) {
    rocks.push({ x, y: upper }, { x, y: rows - 1 - upper });
  }
  for (const [x, across] of [
    [1, 1],
    [cols - 2, -1],
  ] as const) {
    for (const [y, down] of [
      [1, 1],
      [rows - 2, -1],
    ] as const) {
      rocks.push({ x, y }, { x: x + across, y }, { x: x + 2 * across, y });
      rocks.push({ x, y: y + down }, { x, y: y + 2 * down });
    }
  }
  const middle = Math.floor(rows / 2);
  for (const y of [middle - 1, middle, middle + 1]) rocks.push({ x: cols - 4, y });
  return rocks;
}

export interface Food extends Point {
  born: number;
}

/** The numbers of the cells that hold one. */
export const rocksOf = (mode: Mode, board: Board): ReadonlySet<number> =>
  new Set(mode === 'maze' ? mazeRocks(board).map((rock) => keyOf(board, rock)) : []);

export interface Run extends Board {
  mode: Mode;
  rocks: ReadonlySet<number>;
  /** Head first; and as it was before the last step. */
  body: readonly Point[];
  prev: readonly Point[];
  dir: Direction;
  apple: Food | undefined;
  star: Food | undefined;
  score: number;
  apples: number;
  mult: number;
  lastEat: number;
  /** The best score of this mode, which the run's own may raise. */
  best: number;
  /** This run has beaten an earlier best. */
  newBest: boolean;
  /** Seconds per step, and those gathered for the next one. */
  stepT: number;
  acc: number;
  isOver: boolean;
}

/** What happens, for whoever draws and plays sounds. */
export interface Listener {
  stepped?(): void;
  ate?(at: Point, points: number, isStar: boolean): void;
  faster?(): void;
  starCame?(): void;
  raised?(best: number): void;
  /** An earlier best score, for the first time in this run. */
  beaten?(): void;
  died?(): void;
}

interface RunParts {
  mode: Mode;
  board: Board;
  best: number;
  random: Random;
  /** Seconds. */
  now(): number;
  listener: Listener;
}

export function openRun({ mode, board, best, random, now, listener }: RunParts) {
  const { cols, rows } = board;
  const startBest = best;
  const queue: Direction[] = [];
  /** Cells that the snake is still to grow by. */
  let grow = 0;

  const start = [5, 4, 3, 2].map((x) => ({ x, y: Math.floor(rows / 2) }));
  const run: Run = {
    mode,
    cols,
    rows,
    rocks: rocksOf(mode, board),
    body: start,
    prev: start,
    dir: 'right',
    apple: undefined,
    star: undefined,
    score: 0,
    apples: 0,
    mult: 1,
    lastEat: -99,
    best,
    newBest: false,
    stepT: speedFor(0),
    acc: 0,
    isOver: false,
  };

  const isAt = (a: Point, b: Point | undefined) => a.x === b?.x && a.y === b.y;
  const onSnake = (cell: Point, withoutTail = false) =>
    run.body.some((part, index) => isAt(cell, part) && !(withoutTail && index === run.body.length - 1));
  const isFree = (cell: Point) =>
    !run.rocks.has(keyOf(run, cell)) && !onSnake(cell) && !isAt(cell, run.apple) && !isAt(cell, run.star);

  /** Away from the head if chance allows, and anywhere before there is none. */
  function freeCell(minDist: number): Food | undefined {
    const born = now();
    const head = run.body[0]!;
    for (let tries = 0; tries < 400; tries += 1) {
      const cell = { x: Math.floor(random() * cols), y: Math.floor(random() * rows) };
      const isNear = Math.abs(cell.x - head.x) + Math.abs(cell.y - head.y) < minDist;
      if (isFree(cell) && !(isNear && tries < 300)) return { ...cell, born };
    }
    const free = Array.from({ length: cols * rows }, (_, key) => ({
      x: key % cols,
      y: Math.floor(key / cols),
    })).filter(isFree);
    const cell = free[Math.floor(random() * free.length)];
    return cell && { ...cell, born };
  }
  const placeApple = () => {
    run.apple = freeCell(4);
  };

  function addScore(points: number): void {
    run.score += points;
    if (run.score <= run.best) return;
    run.best = run.score;
    listener.raised?.(run.best);
    if (run.newBest || !startBest) return;
    run.newBest = true;
    listener.beaten?.();
  }

  function eat(cell: Point, isStar: boolean): void {
    run.mult = now() - run.lastEat < COMBO_T ? Math.min(MOST_MULT, run.mult + 1) : 1;
    run.lastEat = now();
    const points = (isStar ? 50 : 10) * run.mult;
    if (isStar) {
      grow += 2;
      run.star = undefined;
    } else run.apples += 1;
    listener.ate?.(cell, points, isStar);
    addScore(points);
    if (isStar) return;
    placeApple();
    if (speedFor(run.apples) < run.stepT) {
      run.stepT = speedFor(run.apples);
      listener.faster?.();
    }
    if (run.apples % STAR_EVERY || run.star) return;
    run.star = freeCell(6);
    if (run.star) listener.starCame?.();
  }

  function step(): void {
    run.prev = run.body;
    run.dir = queue.shift() ?? run.dir;
    const next = nextCell(run, run.body[0]!, DIRS[run.dir]);
    const [isApple, isStar] = [isAt(next, run.apple), isAt(next, run.star)];
    const grows = grow > 0 || isApple || isStar;
    if (!isOnBoard(run, next) || run.rocks.has(keyOf(run, next)) || onSnake(next, !grows)) {
      run.acc = 0;
      run.isOver = true;
      listener.died?.();
      return;
    }
    run.body = [next, ...(grows ? run.body : run.body.slice(0, -1))];
    if (grow > 0) grow -= 1;
    listener.stepped?.();
    if (isApple || isStar) eat(next, isStar);
  }

  /** Two turns may wait, each for a step of its own. False when the snake can't turn that way. */
  function turn(way: Direction): boolean {
    const last = queue.at(-1) ?? run.dir;
    if (way === last || isReverse(way, last) || queue.length >= MOST_TURNS) return false;
    queue.push(way);
    return true;
  }

  placeApple();
  return {
    run: run as Readonly<Run>,
    turn,

    /** Lets time pass for the snake. Without a player, `think` chooses its way before each step. */
    advance(dt: number, think?: (run: Readonly<Run>) => Direction): void {
      run.acc += dt;
      for (let steps = 0; steps < MOST_STEPS && run.acc >= run.stepT && !run.isOver; steps += 1) {
        if (think) {
          queue.length = 0;
          turn(think(run));
        }
        run.acc -= run.stepT;
        step();
      }
    },

    /** A star fades whether the snake moves or not. */
    fade(): void {
      if (run.star && now() - run.star.born > STAR_LIFE) run.star = undefined;
    },
  };
}
export type Snake = ReturnType<typeof openRun>;

const isOnBoard = ({ cols, rows }: Board, { x, y }: Point) => x >= 0 && x < cols && y >= 0 && y < rows;

/** The neighbour that way; without walls it may lie at the other edge. */
function nextCell({ mode, cols, rows }: Readonly<Run>, { x, y }: Point, way: Point): Point {
  const next = { x: x + way.x, y: y + way.y };
  return mode === 'wrap' ? { x: (next.x + cols) % cols, y: (next.y + rows) % rows } : next;
}

/** The snake's own way to its food when nobody plays: the shortest one, or else any that is open. */
export function demoThink(run: Readonly<Run>): Direction {
  const target = run.star ?? run.apple;
  const head = run.body[0]!;
  const blocked = new Set([...run.rocks, ...run.body.slice(0, -1).map((part) => keyOf(run, part))]);
  const isOpen = (cell: Point) => isOnBoard(run, cell) && !blocked.has(keyOf(run, cell));
  const ways = Object.keys(DIRS) as Direction[];
  if (!target) return run.dir;

  const reached = new Set(blocked);
  const waiting: { cell: Point; first?: Direction }[] = [{ cell: head }];
  for (const { cell, first } of waiting) {
    if (first && cell.x === target.x && cell.y === target.y) return first;
    for (const way of ways) {
      const next = nextCell(run, cell, DIRS[way]);
      if (!isOnBoard(run, next) || reached.has(keyOf(run, next))) continue;
      reached.add(keyOf(run, next));
      waiting.push({ cell: next, first: first ?? way });
    }
  }
  const open = (way: Direction) => !isReverse(way, run.dir) && isOpen(nextCell(run, head, DIRS[way]));
  return ways.find(open) ?? run.dir;
}
