// The board of eight by eight stones: lines, what they make, what goes off, and what falls in. Cells are numbered in
// reading order.
import { type Random, shuffle as shuffled } from '../base/chance.ts';

export const N = 8;
export const CELLS = N * N;
/** Matches no kind. */
export const RAINBOW = -1;

/** What a stone can do: clear its row or its column, what is round it, or a whole kind. */
export type Special = 'h' | 'v' | 'bomb' | 'rainbow' | null;

export interface Stone {
  kind: number;
  special: Special;
}

export type Board<One extends Stone = Stone> = (One | null)[];

export const rowOf = (cell: number): number => Math.floor(cell / N);
export const columnOf = (cell: number): number => cell % N;
export const cellAt = (row: number, column: number): number => row * N + column;
export const isOnBoard = (row: number, column: number): boolean =>
  row >= 0 && row < N && column >= 0 && column < N;

/** Lines of three and more that touch each other. */
interface Run {
  across: boolean;
  cells: readonly number[];
}
export interface Group {
  kind: number;
  cells: Set<number>;
  runs: Run[];
}

const lines = [true, false].flatMap((across) =>
  Array.from({ length: N }, (_, line) => ({
    across,
    cells: Array.from({ length: N }, (__, at) => (across ? cellAt(line, at) : cellAt(at, line))),
  })),
);

function runsOf(board: Board): Run[] {
  const runs: Run[] = [];
  for (const { across, cells } of lines) {
    for (let from = 0; from < N; ) {
      const kind = board[cells[from]!]?.kind ?? RAINBOW;
      let to = from + 1;
      while (to < N && kind !== RAINBOW && board[cells[to]!]?.kind === kind) to += 1;
      if (to - from >= 3) runs.push({ across, cells: cells.slice(from, to) });
      from = to;
    }
  }
  return runs;
}

export function findGroups(board: Board): Group[] {
  let groups: Group[] = [];
  for (const run of runsOf(board)) {
    const owners = new Set(run.cells.flatMap((cell) => groups.filter(({ cells }) => cells.has(cell))));
    const [first, ...others] = owners;
    const group = first ?? { kind: board[run.cells[0]!]!.kind, cells: new Set(), runs: [] };
    if (!first) groups.push(group);
    for (const cell of run.cells) group.cells.add(cell);
    group.runs.push(run);
    for (const other of others) {
      for (const cell of other.cells) group.cells.add(cell);
      group.runs.push(...other.runs);
    }
    groups = groups.filter((other) => !others.includes(other));
  }
  return groups;
}

const swap = (board: Board, a: number, b: number) => {
  [board[a], board[b]] = [board[b]!, board[a]!];
};

/** Whether swapping two neighbours does anything. */
export function moveWorks(board: Board, a: number, b: number): boolean {
  const [one, other] = [board[a], board[b]];
  if (!one || !other) return false;
  if (one.kind === RAINBOW || other.kind === RAINBOW || (one.special && other.special)) return true;
  swap(board, a, b);
  const works = runsOf(board).length > 0;
  swap(board, a, b);
  return works;
}

export type Move = readonly [from: number, to: number];

export function allMoves(board: Board): Move[] {
  const moves: Move[] = [];
  for (let cell = 0; cell < CELLS; cell += 1) {
    if (columnOf(cell) < N - 1 && moveWorks(board, cell, cell + 1)) moves.push([cell, cell + 1]);
    if (rowOf(cell) < N - 1 && moveWorks(board, cell, cell + N)) moves.push([cell, cell + N]);
  }
  return moves;
}

const isPlayable = (board: Board) => !runsOf(board).length && allMoves(board).length > 0;
const anyKind = (kinds: number, random: Random) => Math.floor(kinds * random());

/** Kinds for a fresh board: no line yet, and a move that works. */
export function freshKinds(kinds: number, random: Random): number[] {
  for (;;) {
    const board: Stone[] = [];
    for (let cell = 0; cell < CELLS; cell += 1) {
      const makesLine = (kind: number) =>
        (columnOf(cell) > 1 && board[cell - 1]!.kind === kind && board[cell - 2]!.kind === kind) ||
        (rowOf(cell) > 1 && board[cell - N]!.kind === kind && board[cell - 2 * N]!.kind === kind);
      let kind = anyKind(kinds, random);
      while (makesLine(kind)) kind = anyKind(kinds, random);
      board.push({ kind, special: null });
    }
    if (isPlayable(board)) return board.map(({ kind }) => kind);
  }
}

const TRIES = 300;

/** The same stones in other places, with no line and a move that works; as a last resort, other stones. */
export function reshuffled<One extends Stone>(board: Board<One>, kinds: number, random: Random): Board<One> {
  const stones = [...board];
  for (let tries = 0; tries < TRIES; tries += 1) if (isPlayable(shuffled(stones, random))) return stones;
  for (const [cell, kind] of freshKinds(kinds, random).entries()) {
    Object.assign(stones[cell]!, { kind, special: null });
  }
  return stones;
}

// ---- What a move clears ----

/** What is seen of a blast: a beam, a ring that spreads, a bolt of lightning. */
export type Flash =
  | { kind: 'beam'; across: boolean; line: number; of: number }
  | { kind: 'ring'; cell: number; reach: number; of: number }
  | { kind: 'zap'; from: number; to: number };

/** What two stones set off that are swapped without making a line; undefined when that is nothing. */
export interface Pair {
  cells: number[];
  flashes: Flash[];
  /** These have gone off and do nothing more. */
  spent: number[];
  /** Stones that turn into others before they go off. */
  turned: { cell: number; special: Special }[];
  sort: 'all' | 'kind' | 'bombs' | 'lines' | 'both';
}

const everyCell = Array.from({ length: CELLS }, (_, cell) => cell);
const within = (cell: number, reach: number) =>
  everyCell.filter(
    (other) =>
      Math.abs(rowOf(other) - rowOf(cell)) <= reach && Math.abs(columnOf(other) - columnOf(cell)) <= reach,
  );

export function pairOf(board: Board, [from, to]: Move, random: Random): Pair | undefined {
  const [one, other] = [board[from]!, board[to]!];
  if (one.kind === RAINBOW || other.kind === RAINBOW) {
    const rainbow = one.kind === RAINBOW ? from : to;
    const partner = rainbow === from ? to : from;
    const { kind, special } = board[partner]!;
    const zaps = (cells: readonly number[]): Flash[] =>
      cells.map((cell) => ({ kind: 'zap', from: rainbow, to: cell }));
    if (kind === RAINBOW)
      return { cells: everyCell, flashes: zaps(everyCell), spent: [from, to], turned: [], sort: 'all' };
    const alike = everyCell.filter((cell) => board[cell]?.kind === kind);
    const turned = special
      ? alike
          .filter((cell) => cell !== partner)
          .map(
            (cell) => ({ cell, special: special === 'bomb' ? special : random() < 0.5 ? 'h' : 'v' }) as const,
          )
      : [];
    return { cells: [...alike, rainbow], flashes: zaps(alike), spent: [rainbow], turned, sort: 'kind' };
  }
  if (!one.special || !other.special) return undefined;
  const beams = [one, other].filter(({ special }) => special !== 'bomb').length;
  const of = one.kind;
  if (!beams) {
    const flashes: Flash[] = [{ kind: 'ring', cell: to, reach: 3, of }];
    return { cells: within(to, 2), flashes, spent: [from, to], turned: [], sort: 'bombs' };
  }
  const reach = beams === 1 ? 1 : 0;
  const isNear = (a: number, b: number) => Math.abs(a - b) <= reach;
  const cells = everyCell.filter(
    (cell) => isNear(rowOf(cell), rowOf(to)) || isNear(columnOf(cell), columnOf(to)),
  );
  const flashes = [true, false].flatMap((across) => {
    const middle = across ? rowOf(to) : columnOf(to);
    return Array.from({ length: N }, (_, line) => line)
      .filter((line) => isNear(line, middle))
      .map((line): Flash => ({ kind: 'beam', across, line, of }));
  });
  return { cells, flashes, spent: [from, to], turned: [], sort: beams === 1 ? 'both' : 'lines' };
}

interface Blast {
  cell: number;
  special: Special;
  /** Seconds after the clear began. */
  delay: number;
  flashes: Flash[];
}

export interface Clear {
  /** In their order, each with its delay. */
  cells: ReadonlyMap<number, number>;
  made: { cell: number; kind: number; special: Special }[];
  blasts: Blast[];
  /** Points for what was made. */
  bonus: number;
}

const BONUS = { h: 60, v: 60, bomb: 120, rainbow: 200 } as const;
/** Seconds for each cell by which a blast spreads. */
const SPREAD_S = 0.03;

function reachOf(
  board: Board,
  cell: number,
  { kind, special }: Stone,
): { cells: number[]; flashes: Flash[] } {
  if (special === 'bomb')
    return { cells: within(cell, 1), flashes: [{ kind: 'ring', cell, reach: 1.6, of: kind }] };
  if (special === 'rainbow') {
    const counts = Array<number>(6).fill(0);
    for (const stone of board) if (stone && stone.kind !== RAINBOW) counts[stone.kind]! += 1;
    const most = counts.indexOf(Math.max(...counts));
    const cells = everyCell.filter((other) => board[other]?.kind === most);
    return { cells, flashes: cells.map((to) => ({ kind: 'zap', from: cell, to })) };
  }
  const across = special === 'h';
  const line = across ? rowOf(cell) : columnOf(cell);
  const cells = everyCell.filter((other) => (across ? rowOf(other) : columnOf(other)) === line);
  return { cells, flashes: [{ kind: 'beam', across, line, of: kind }] };
}

/** The stone that a group leaves, and where: on the cell that was moved, if it is one of them. */
function madeBy({ cells, runs, kind }: Group, moved: Move | undefined): Clear['made'] {
  const longest = runs.reduce((a, b) => (b.cells.length > a.cells.length ? b : a));
  const { length } = longest.cells;
  const down = runs.filter(({ across }) => !across);
  const isCrossed = down.length > 0 && down.length < runs.length;
  if (length < 4 && !isCrossed) return [];
  const special = length >= 5 ? 'rainbow' : isCrossed ? 'bomb' : runs[0]!.across ? 'h' : 'v';
  const crossing =
    special === 'bomb'
      ? down
          .flatMap((run) => run.cells)
          .find((cell) => runs.some((run) => run.across && run.cells.includes(cell)))
      : undefined;
  const middle = longest.cells[Math.floor(length / 2)]!;
  const cell =
    [moved?.[1], moved?.[0]].find((cell) => cell !== undefined && cells.has(cell)) ?? crossing ?? middle;
  return [{ cell, kind: special === 'rainbow' ? RAINBOW : kind, special }];
}

/** All that goes with these groups and cells. `spent` are stones that don't go off. The board stays as it is. */
export function clearOf(
  board: Board,
  groups: readonly Group[],
  extra: readonly number[] = [],
  spent: readonly number[] = [],
  moved?: Move,
): Clear {
  const cells = new Map<number, number>(extra.map((cell) => [cell, 0]));
  const made = groups.flatMap((group) => {
    for (const cell of group.cells) if (!cells.has(cell)) cells.set(cell, 0);
    return madeBy(group, moved);
  });
  const fired = new Set(spent);
  const blasts: Blast[] = [];
  const open = [...cells.keys()];
  while (open.length) {
    const cell = open.pop()!;
    const stone = board[cell];
    if (!stone?.special || fired.has(cell)) continue;
    fired.add(cell);
    const delay = cells.get(cell)!;
    const { cells: reached, flashes } = reachOf(board, cell, stone);
    blasts.push({ cell, special: stone.special, delay, flashes });
    for (const other of reached) {
      if (cells.has(other)) continue;
      const far = Math.abs(rowOf(other) - rowOf(cell)) + Math.abs(columnOf(other) - columnOf(cell));
      cells.set(other, delay + SPREAD_S * far);
      open.push(other);
    }
  }
  const bonus = made.reduce((sum, { special }) => sum + (special ? BONUS[special] : 0), 0);
  return { cells, made, blasts, bonus };
}

/** Lets the stones of each column drop, in place. `fill` makes one for an empty cell at the top; it is the nth of so many. */
export function drop<One extends Stone>(
  board: Board<One>,
  fill: (row: number, column: number, missing: number) => One,
): void {
  for (let column = 0; column < N; column += 1) {
    let to = N - 1;
    for (let row = N - 1; row >= 0; row -= 1) {
      const stone = board[cellAt(row, column)];
      if (!stone) continue;
      board[cellAt(row, column)] = null;
      board[cellAt(to, column)] = stone;
      to -= 1;
    }
    const missing = to + 1;
    for (let row = to; row >= 0; row -= 1) board[cellAt(row, column)] = fill(row, column, missing);
  }
}
