// The lane and the marbles on it. A unit is the room of one marble; x goes across the lane, y from its far end towards
// the player. Odd rows are shifted by half a marble.

export const WIDE = 13;
/** From row to row. */
export const DEEP = Math.sqrt(3) / 2;

/** Kinds below 0 are no colours. A stone matches nothing; the others are what boosters shoot. */
export const [RAINBOW, STONE, BOMB, ROCKET] = [-1, -2, -3, -4] as const;

export interface Marble {
  kind: number;
  /** It carries a star. */
  star: boolean;
}
export type Grid = (Marble | null)[][];
export interface Cell {
  row: number;
  column: number;
}
interface Point {
  x: number;
  y: number;
}

export const lengthOf = (row: number): number => (row % 2 ? WIDE - 1 : WIDE);
export const pointOf = ({ row, column }: Cell): Point => ({
  x: 0.5 + column + (row % 2 ? 0.5 : 0),
  y: 0.5 + row * DEEP,
});

export const emptyRow = (row: number): null[] => Array<null>(lengthOf(row)).fill(null);
export const marbleAt = (grid: Grid, { row, column }: Cell): Marble | null => grid[row]?.[column] ?? null;

export function neighbours(grid: Grid, { row, column }: Cell): Cell[] {
  const left = row % 2 ? column : column - 1;
  return [
    { row, column: column - 1 },
    { row, column: column + 1 },
    { row: row - 1, column: left },
    { row: row - 1, column: left + 1 },
    { row: row + 1, column: left },
    { row: row + 1, column: left + 1 },
  ].filter((cell) => grid[cell.row] && cell.column >= 0 && cell.column < lengthOf(cell.row));
}

/** The row nearest to the player; −1 when the lane is empty. */
export const frontRow = (grid: Grid): number => grid.findLastIndex((row) => row.some(Boolean));

export function* marbles(grid: Grid): Generator<Cell & { marble: Marble }> {
  for (const [row, cells] of grid.entries())
    for (const [column, marble] of cells.entries()) if (marble) yield { row, column, marble };
}

/** What hangs together with a cell through marbles that match, itself first. */
export function groupOf(grid: Grid, start: Cell, matches: (marble: Marble) => boolean): Cell[] {
  const group = [start];
  const seen = new Set([`${start.row} ${start.column}`]);
  for (const cell of group) {
    for (const next of neighbours(grid, cell)) {
      const key = `${next.row} ${next.column}`;
      const marble = marbleAt(grid, next);
      if (!marble || seen.has(key) || !matches(marble)) continue;
      seen.add(key);
      group.push(next);
    }
  }
  return group;
}

/** Marbles that no longer hang from the far end. */
export function loose(grid: Grid): Cell[] {
  const held = new Set<Marble>();
  for (const [column, marble] of grid[0]!.entries()) {
    if (!marble || held.has(marble)) continue;
    for (const cell of groupOf(grid, { row: 0, column }, () => true)) held.add(marbleAt(grid, cell)!);
  }
  return [...marbles(grid)].filter(({ marble }) => !held.has(marble));
}

// ---- A marble on its way ----

/** It stops this far from another's middle. */
const TOUCH = 0.86;

function near(
  grid: Grid,
  { x, y }: Point,
  rows: readonly [number, number],
  isMeant: (cell: Cell) => boolean,
) {
  const first = Math.max(0, Math.floor((y - 0.5) / DEEP) - rows[0]);
  const last = Math.min(grid.length - 1, first + rows[1]);
  let [found, far]: [Cell | undefined, number] = [undefined, Number.POSITIVE_INFINITY];
  for (let row = first; row <= last; row += 1) {
    for (let column = 0; column < lengthOf(row); column += 1) {
      const cell = { row, column };
      const at = pointOf(cell);
      const away = Math.hypot(at.x - x, at.y - y);
      if (away < far && isMeant(cell)) [found, far] = [cell, away];
    }
  }
  return { found, far };
}

/** The marble that one at this point touches. */
export function touched(grid: Grid, at: Point): Cell | undefined {
  const { found, far } = near(grid, at, [1, 3], (cell) => marbleAt(grid, cell) !== null);
  return far < TOUCH ? found : undefined;
}

/** The empty cell in which a marble comes to rest that stopped here. */
export function restOf(grid: Grid, at: Point): Cell | undefined {
  const { found, far } = near(
    grid,
    at,
    [2, 5],
    (cell) =>
      !marbleAt(grid, cell) &&
      (cell.row === 0 || neighbours(grid, cell).some((next) => marbleAt(grid, next))),
  );
  return far < 9 ? found : undefined;
}

export interface Ball extends Point {
  vx: number;
  vy: number;
}

/** One short step. True when it bounced off a rail. */
export function roll(ball: Ball, far: number): boolean {
  ball.x += ball.vx * far;
  ball.y += ball.vy * far;
  const wall = ball.x < 0.5 ? 0.5 : ball.x > WIDE - 0.5 ? WIDE - 0.5 : undefined;
  if (wall === undefined) return false;
  ball.x = 2 * wall - ball.x;
  ball.vx = -ball.vx;
  return true;
}

export const STEP = 0.1;
const STEPS = 2500;

export interface Path {
  points: Point[];
  /** The marble that it would touch. */
  touches?: Cell;
}

/** The way of a marble shot from there. A rocket goes through everything. */
export function trace(grid: Grid, from: Point, angle: number, isRocket: boolean): Path {
  const ball = { ...from, vx: Math.sin(angle), vy: -Math.cos(angle) };
  const points: Point[] = [from];
  for (let step = 0; step < STEPS; step += 1) {
    if (roll(ball, STEP)) points.push({ x: ball.x < WIDE / 2 ? 0.5 : WIDE - 0.5, y: ball.y });
    if (ball.y <= 0.5) return { points: [...points, { x: ball.x, y: 0.5 }] };
    const touches = isRocket ? undefined : touched(grid, ball);
    if (touches) return { points: [...points, { x: ball.x, y: ball.y }], touches };
  }
  return { points: [...points, { x: ball.x, y: ball.y }] };
}

// ---- What a marble does where it comes to rest ----

export interface Removed extends Cell {
  marble: Marble;
  /** Seconds. */
  delay: number;
}

export interface Landing {
  popped: Removed[];
  dropped: Removed[];
  /** For the player: what a booster shot adds of itself isn't counted. */
  count: number;
}

const BLAST = 2.15;
const GAP_S = { pop: 0.025, rainbow: 0.02, drop: 0.012 } as const;

function take(grid: Grid, cells: readonly Cell[], delayOf: (place: number) => number): Removed[] {
  return cells.flatMap((cell, place) => {
    const marble = marbleAt(grid, cell);
    if (!marble) return [];
    grid[cell.row]![cell.column] = null;
    return [{ row: cell.row, column: cell.column, marble, delay: delayOf(place) }];
  });
}

export const dropLoose = (grid: Grid): Removed[] => take(grid, loose(grid), (place) => GAP_S.drop * place);

const farFrom = (a: Cell, b: Cell) => {
  const [p, q] = [pointOf(a), pointOf(b)];
  return Math.hypot(p.x - q.x, p.y - q.y);
};

function blast(grid: Grid, at: Cell): Removed[] {
  const cells = [...marbles(grid)].filter((cell) => farFrom(cell, at) <= BLAST);
  return take(grid, cells, (place) => 0.04 * farFrom(cells[place]!, at));
}

/** Every colour beside it goes that has two marbles or more; else it takes a colour itself. */
function spread(grid: Grid, at: Cell, ready: number): Removed[] {
  const beside = neighbours(grid, at).filter((cell) => (marbleAt(grid, cell)?.kind ?? -1) >= 0);
  const colours = [...new Set(beside.map((cell) => marbleAt(grid, cell)!.kind))];
  const popped: Removed[] = [];
  for (const colour of colours) {
    const groups = beside
      .filter((cell) => marbleAt(grid, cell)?.kind === colour)
      .flatMap((cell) => groupOf(grid, cell, ({ kind }) => kind === colour));
    const group = [...new Map(groups.map((cell) => [`${cell.row} ${cell.column}`, cell])).values()];
    if (group.length >= 2) popped.push(...take(grid, group, (place) => GAP_S.rainbow * place));
  }
  if (!popped.length) grid[at.row]![at.column] = { kind: colours[0] ?? ready, star: false };
  return popped;
}

/** Puts a marble of that kind into an empty cell and takes off the lane what goes with it. */
export function land(grid: Grid, at: Cell, kind: number, ready: number): Landing {
  grid[at.row]![at.column] = { kind: kind === BOMB ? STONE : kind, star: false };
  let popped: Removed[] = [];
  let own = 0;
  if (kind === BOMB) {
    popped = blast(grid, at);
    own = 1;
  } else if (kind === RAINBOW) {
    popped = spread(grid, at, ready);
    if (popped.length) {
      popped.push(...take(grid, [at], () => 0));
      own = 1;
    }
  } else {
    const group = groupOf(grid, at, (marble) => marble.kind === kind);
    group.sort((a, b) => farFrom(a, at) - farFrom(b, at));
    if (group.length >= 3) popped = take(grid, group, (place) => GAP_S.pop * place);
  }
  const dropped = popped.length ? dropLoose(grid) : [];
  return { popped, dropped, count: popped.length - own };
}

/** What a rocket goes through at this point. */
export function pierce(grid: Grid, { x, y }: Point): Removed[] {
  const cells = [...marbles(grid)].filter((cell) => {
    const at = pointOf(cell);
    return Math.hypot(at.x - x, at.y - y) < 0.95;
  });
  return take(grid, cells, () => 0);
}
