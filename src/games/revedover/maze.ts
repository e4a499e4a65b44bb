// The maze of 19 by 21 cells, and the ways through it. Rows run on at the sides: who leaves on one comes in on the other.

const MAZE = [
  '###################',
  '#o.......#.......o#',
  '#.##.###.#.###.##.#',
  '#.................#',
  '#.##.#.#####.#.##.#',
  '#....#...#...#....#',
  '####.### # ###.####',
  '   #.#       #.#   ',
  '####.# ##-## #.####',
  '    .  #GGG#  .    ',
  '####.# ##### #.####',
  '   #.#       #.#   ',
  '####.# ##### #.####',
  '#........#........#',
  '#.##.###.#.###.##.#',
  '#o.#.....P.....#.o#',
  '##.#.#.#####.#.#.##',
  '#....#...#...#....#',
  '#.######.#.######.#',
  '#.................#',
  '###################',
] as const;
export const MW = 19;
export const MH = 21;

export interface Cell {
  x: number;
  y: number;
}

/** The ghosts' home, the cell over its door, where the player starts, and where fruit lies. */
export const HOME: Cell = { x: 9, y: 9 };
export const EXIT: Cell = { x: 9, y: 7 };
export const START: Cell = { x: 9, y: 15 };
export const FRUIT_AT: Cell = { x: 9, y: 11 };
export const DOORC: Cell = { x: 9, y: 8 };
/** A row whose ends are open, up to these columns. */
export const isTunnel = ({ x, y }: Cell): boolean => y === 9 && (x <= 3 || x >= 15);

/** One for each level; the last stays. */
const FRUITS = [
  { kind: 'cherry', pts: 100 },
  { kind: 'berry', pts: 300 },
  { kind: 'orange', pts: 500 },
  { kind: 'apple', pts: 700 },
  { kind: 'melon', pts: 1000 },
  { kind: 'grapes', pts: 2000 },
] as const;
export type FruitKind = (typeof FRUITS)[number]['kind'];
export const fruitOf = (level: number) => FRUITS[Math.min(level, FRUITS.length) - 1]!;

export type Way = Readonly<Cell>;
export const D = {
  up: { x: 0, y: -1 },
  down: { x: 0, y: 1 },
  left: { x: -1, y: 0 },
  right: { x: 1, y: 0 },
} as const satisfies Record<string, Way>;
export const NONE: Way = { x: 0, y: 0 };
/** Every search goes through the ways like this, and the first of equal ones wins. */
export const ORDER: readonly Way[] = [D.up, D.left, D.down, D.right];
export const isOpposite = (a: Way, b: Way): boolean => (a.x || a.y) !== 0 && a.x === -b.x && a.y === -b.y;

export const wrap = (x: number): number => (x + MW) % MW;
export const at = (x: number, y: number): number => y * MW + wrap(x);

type Ground = 'wall' | 'open' | 'door' | 'house';
const SIGNS: Readonly<Record<string, Ground>> = { '#': 'wall', '-': 'door', G: 'house' };

/** What can't be reached is wall. */
function readGround(): Ground[] {
  const ground = MAZE.flatMap((row) => Array.from(row, (sign) => SIGNS[sign] ?? 'open'));
  const seen = new Set([at(START.x, START.y)]);
  for (const cell of seen)
    for (const { x, y } of ORDER) {
      const row = Math.floor(cell / MW) + y;
      const next = at((cell % MW) + x, row);
      if (row >= 0 && row < MH && ground[next] === 'open') seen.add(next);
    }
  return ground.map((kind, cell) => (kind === 'open' && !seen.has(cell) ? 'wall' : kind));
}
const ground = readGround();

export const isOpen = (x: number, y: number): boolean => y >= 0 && y < MH && ground[at(x, y)] === 'open';
/** Beyond the maze there are no walls. */
export const isWall = (x: number, y: number): boolean =>
  x >= 0 && x < MW && y >= 0 && y < MH && ground[at(x, y)] === 'wall';

/** 1 is a dot, 2 an orb. */
export const freshDots = (): number[] =>
  MAZE.flatMap((row, y) =>
    Array.from(row, (sign, x) => (isOpen(x, y) ? (sign === '.' ? 1 : sign === 'o' ? 2 : 0) : 0)),
  );

/** Steps to a cell, door and home included; −1 where no way leads there. */
function distMap(to: Cell): number[] {
  const map = ground.map(() => -1);
  map[at(to.x, to.y)] = 0;
  const list = [to];
  for (const cell of list)
    for (const { x, y } of ORDER) {
      const next = { x: wrap(cell.x + x), y: cell.y + y };
      const index = at(next.x, next.y);
      if (next.y < 0 || next.y >= MH || ground[index] === 'wall' || map[index]! >= 0) continue;
      map[index] = map[at(cell.x, cell.y)]! + 1;
      list.push(next);
    }
  return map;
}
export const homeMap = distMap(HOME);
export const exitMap = distMap(EXIT);

/** The way that leads on along such a map. */
export const downhill = (map: readonly number[], { x, y }: Cell): Way =>
  ORDER.find((way) => {
    const row = y + way.y;
    if (row < 0 || row >= MH) return false;
    const far = map[at(x + way.x, row)]!;
    return far >= 0 && far < map[at(x, y)]!;
  }) ?? NONE;

// ---- What travels from cell to cell ----

export interface Mover extends Cell {
  dir: Way;
  /** The share of the way to the next cell. */
  t: number;
}

export const posOf = ({ x, y, dir, t }: Mover): Cell => ({ x: x + dir.x * t, y: y + dir.y * t });
export const canGo = ({ x, y }: Cell, way: Way): boolean => isOpen(x + way.x, y + way.y);

/** Decisions fall in the middle of a cell. `arrive` answers true to stop the move. */
export function advance<Kind extends Mover>(
  mover: Kind,
  distance: number,
  choose: (mover: Kind) => void,
  arrive?: (mover: Kind) => boolean,
): void {
  let left = distance;
  for (let steps = 0; steps < 10 && left > 1e-6; steps += 1) {
    if (mover.dir === NONE) choose(mover);
    if (mover.dir === NONE) return;
    const rest = 1 - mover.t;
    if (left < rest) {
      mover.t += left;
      return;
    }
    left -= rest;
    mover.x = wrap(mover.x + mover.dir.x);
    mover.y += mover.dir.y;
    mover.t = 0;
    if (arrive?.(mover)) return;
    choose(mover);
  }
}

const REVERSED = new Map<Way, Way>([
  [D.up, D.down],
  [D.down, D.up],
  [D.left, D.right],
  [D.right, D.left],
]);

/** Turns round where it is, between two cells, too. */
export function reverse(mover: Mover): void {
  if (mover.dir === NONE) return;
  if (mover.t > 0) {
    mover.x = wrap(mover.x + mover.dir.x);
    mover.y += mover.dir.y;
    mover.t = 1 - mover.t;
  }
  mover.dir = REVERSED.get(mover.dir) ?? NONE;
}
