// The game itself: pipes are laid from dot to dot, cut each other, and win when they join all pairs and fill the board.
import { type Direction, type LinkPuzzle, neighbour } from './board.ts';

export interface Game {
  puzzle: LinkPuzzle;
  /** Each colour's pipe from one of its dots on. A single cell is a dot that was only taken in hand. */
  paths: number[][];
  /** The colour of the pipe on each cell, or −1. */
  owner: number[];
  held?: number;
  /** All pipes as they were when the colour in hand was taken: what it crosses comes back when it is pulled away. */
  base?: number[][];
  hints: number;
}

/** What a step did. */
export type Step = 'refused' | 'back' | 'shorter' | 'laid' | 'cut' | 'joined';

export function begin(puzzle: LinkPuzzle, paths = puzzle.ends.map((): number[] => []), hints = 0): Game {
  const game: Game = { puzzle, paths, owner: [], hints };
  refresh(game);
  return game;
}

function refresh(game: Game): void {
  const { N } = game.puzzle;
  game.owner = Array<number>(N * N).fill(-1);
  for (const [colour, path] of game.paths.entries()) {
    if (path.length > 1) for (const cell of path) game.owner[cell] = colour;
  }
}

/** Its pipe goes from one dot to the other. */
export function complete({ puzzle, paths }: Game, colour: number): boolean {
  const path = paths[colour]!;
  return path.length > 1 && puzzle.dots[path.at(-1)!] === colour;
}

export const flowsDone = (game: Game): number =>
  game.paths.filter((_, colour) => complete(game, colour)).length;
export const filled = ({ owner }: Game): number => owner.filter((colour) => colour >= 0).length;
/** Any filling counts, also one that isn't the answer. */
export const allDone = (game: Game): boolean =>
  flowsDone(game) === game.puzzle.K && filled(game) === game.owner.length;

const upTo = (path: readonly number[], cell: number) => path.slice(0, path.indexOf(cell) + 1);

/** The pipe as far as it is free of the other one. */
function cutBefore(path: readonly number[], other: readonly number[]): number[] {
  const crossing = path.findIndex((cell) => other.includes(cell));
  return crossing < 0 ? [...path] : path.slice(0, crossing);
}

/** Takes the colour of a dot or a pipe in hand. False when the cell has none. */
export function grab(game: Game, cell: number): boolean {
  const { puzzle, paths, owner } = game;
  const dot = puzzle.dots[cell]!;
  const colour = dot >= 0 ? dot : owner[cell]!;
  if (colour < 0) return false;
  paths[colour] = dot >= 0 ? [cell] : upTo(paths[colour]!, cell);
  game.held = colour;
  game.base = paths.map((path) => [...path]);
  refresh(game);
  return true;
}

export function letGo(game: Game): void {
  game.held = undefined;
  game.base = undefined;
}

/** Moves the head of the pipe in hand by one cell. */
export function step(game: Game, direction: Direction): Step {
  const { puzzle, paths, base, held = -1 } = game;
  const path = paths[held];
  if (!path || !base) return 'refused';
  const to = neighbour(puzzle.N, path.at(-1)!, direction);
  const dot = puzzle.dots[to] ?? -1;
  if (to < 0 || (dot >= 0 && dot !== held)) return 'refused';
  const isBack = to === path.at(-2);
  const isOn = path.includes(to);
  const isCut = !isOn && game.owner[to]! >= 0;
  paths[held] = isOn ? upTo(path, to) : [...path, to];
  for (const [colour, before] of base.entries()) {
    if (colour !== held) paths[colour] = cutBefore(before, paths[held]);
  }
  refresh(game);
  if (isOn) return isBack ? 'back' : 'shorter';
  if (dot === held) {
    letGo(game);
    return 'joined';
  }
  return isCut ? 'cut' : 'laid';
}

const isSame = (path: readonly number[], answer: readonly number[]) =>
  path.join() === answer.join() || path.toReversed().join() === answer.join();

/** Lays the answer of the first colour that needs it, and tells which; none when there is nothing to help with. */
export function hint(game: Game): number | undefined {
  const { puzzle, paths } = game;
  const open = paths.findIndex((_, colour) => !complete(game, colour));
  const colour = open >= 0 ? open : paths.findIndex((path, colour) => !isSame(path, puzzle.sol[colour]!));
  const answer = puzzle.sol[colour];
  if (!answer) return undefined;
  game.paths = paths.map((path, other) => (other === colour ? [...answer] : cutBefore(path, answer)));
  game.hints += 1;
  refresh(game);
  return colour;
}

export function clear(game: Game): void {
  letGo(game);
  game.paths = game.paths.map(() => []);
  refresh(game);
}

export const starsFor = (hints: number): number => Math.max(1, 3 - hints);

/** Whether stored pipes could have been laid on this board. */
export function canBe({ N, K, dots }: LinkPuzzle, paths: readonly (readonly number[])[]): boolean {
  const isWhole = (path: readonly number[], colour: number) =>
    path.every((cell, place) => {
      const dot = dots[cell];
      if (!place) return dot === colour;
      const before = path[place - 1]!;
      const isNext = (['up', 'down', 'left', 'right'] as const).some((d) => neighbour(N, before, d) === cell);
      return isNext && (dot === -1 || (dot === colour && place === path.length - 1));
    });
  const cells = paths.flat();
  return paths.length === K && paths.every(isWhole) && new Set(cells).size === cells.length;
}
