// The game itself: an arrow leaves the way its head points when nothing is in its way; otherwise it costs a heart.

export type Dir = 0 | 1 | 2 | 3;
/** Up, right, down and left: the steps that each makes in rows and columns. */
export const DIRS: readonly Dir[] = [0, 1, 2, 3];
export const DR = [-1, 0, 1, 0] as const;
export const DC = [0, 1, 0, -1] as const;

export const LIVES = 3;
export const COLORS = [
  '#ff3d7f',
  '#ffb627',
  '#2dffb0',
  '#3db8ff',
  '#b26bff',
  '#ff5cf0',
  '#ff7a2e',
  '#9bff4d',
  '#2ef2ff',
] as const;

export type Cell = [row: number, column: number];

export interface Arrow {
  /** From the tail to the head. */
  cells: Cell[];
  dir: Dir;
  /** One of `COLORS`. */
  color: number;
}

/** An arrow's id is its place in the list. */
export interface Board {
  R: number;
  C: number;
  arrows: Arrow[];
}

export interface Game {
  board: Board;
  /** For each arrow, whether it has left. */
  gone: boolean[];
  lives: number;
  /** Sends that were blocked. */
  mistakes: number;
  hints: number;
  /** The arrow on each cell, row by row, or −1. */
  occ: Int16Array;
}

/** How far an arrow can go: to the edge, or up to another one. */
export type Way =
  { d: number; by: number; r: number; c: number } | { d: number; by?: undefined; rayLen: number };

export const isOn = ({ R, C }: Pick<Board, 'R' | 'C'>, r: number, c: number): boolean =>
  r >= 0 && r < R && c >= 0 && c < C;

type Counts = Partial<Pick<Game, 'gone' | 'lives' | 'mistakes' | 'hints'>>;

export function play(board: Board, { gone, lives = LIVES, mistakes = 0, hints = 0 }: Counts = {}): Game {
  const game = {
    board,
    gone: gone ?? board.arrows.map(() => false),
    lives,
    mistakes,
    hints,
    occ: new Int16Array(board.R * board.C).fill(-1),
  };
  for (const [id, { cells }] of board.arrows.entries()) {
    if (!game.gone[id]) for (const [r, c] of cells) game.occ[r * board.C + c] = id;
  }
  return game;
}

export const arrowAt = ({ board, occ }: Game, r: number, c: number): number =>
  isOn(board, r, c) ? occ[r * board.C + c]! : -1;

export const headOf = ({ cells }: Arrow): Cell => cells.at(-1)!;
export const leftOver = ({ gone }: Game): number => gone.filter((isGone) => !isGone).length;

/** The body follows its head through its own cells: only what lies straight ahead matters. */
export function blockOf(game: Game, id: number): Way {
  const { dir, ...arrow } = game.board.arrows[id]!;
  let [r, c] = headOf({ dir, ...arrow });
  for (let d = 0; ; d += 1) {
    r += DR[dir];
    c += DC[dir];
    if (!isOn(game.board, r, c)) return { d: Number.POSITIVE_INFINITY, rayLen: d };
    const by = arrowAt(game, r, c);
    if (by >= 0 && by !== id) return { d, by, r, c };
  }
}

/** Sends an arrow: it leaves the board at once, or costs a heart. */
export function send(game: Game, id: number): Way {
  const way = blockOf(game, id);
  if (way.by !== undefined) {
    game.lives -= 1;
    game.mistakes += 1;
    return way;
  }
  game.gone[id] = true;
  for (const [r, c] of game.board.arrows[id]!.cells) game.occ[r * game.board.C + c] = -1;
  return way;
}

export const starsFor = (mistakes: number): number => Math.max(1, 3 - mistakes);

/** Whether a stored board could have been dealt: arrows of neighbouring cells that never share one. */
export function isSound(board: Board): boolean {
  const taken = new Set<number>();
  return (
    board.arrows.length > 0 &&
    board.arrows.every(({ cells, dir }) =>
      cells.every(([r, c], place) => {
        const [row, column] = cells[place - 1] ?? [r, c];
        const isNext = !place || Math.abs(r - row) + Math.abs(c - column) === 1;
        const isHead = place > 0 && place === cells.length - 1;
        const pointsOn = !isHead || (r - row === DR[dir] && c - column === DC[dir]);
        const isNew = !taken.has(r * board.C + c);
        taken.add(r * board.C + c);
        return isOn(board, r, c) && isNext && pointsOn && isNew;
      }),
    )
  );
}
