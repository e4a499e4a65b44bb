// Mine Field: a field of closed tiles, some with a mine under them. An open one tells how many mines touch it.

import { type Random, shuffle } from '../base/chance.ts';

export interface Level {
  id: 'easy' | 'medium' | 'hard';
  name: string;
  icon: string;
  cols: number;
  rows: number;
  mines: number;
}

export const LEVELS: readonly Level[] = [
  { id: 'easy', name: 'Easy', icon: '🌱', cols: 10, rows: 7, mines: 10 },
  { id: 'medium', name: 'Medium', icon: '💎', cols: 15, rows: 9, mines: 24 },
  { id: 'hard', name: 'Hard', icon: '🔥', cols: 20, rows: 11, mines: 44 },
];

/** Tiles are numbered row by row. */
export interface Field {
  level: Level;
  cols: number;
  rows: number;
  mine: Uint8Array;
  open: Uint8Array;
  flag: Uint8Array;
  /** The mines among a tile's neighbours. */
  adj: Uint8Array;
  /** The mines are laid: at the first opening, so that it is always safe. */
  placed: boolean;
  /** Safe tiles that are open. */
  opened: number;
  flagsUsed: number;
}

/** On a tall screen the field lies on its side. */
export function newField(level: Level, isTall: boolean): Field {
  const [cols, rows] = isTall ? [level.rows, level.cols] : [level.cols, level.rows];
  const tiles = () => new Uint8Array(cols * rows);
  const [mine, open, flag, adj] = [tiles(), tiles(), tiles(), tiles()];
  return { level, cols, rows, mine, open, flag, adj, placed: false, opened: 0, flagsUsed: 0 };
}

export const safeTiles = ({ cols, rows, level }: Field) => cols * rows - level.mines;

/** The neighbours of a tile: the row above, left and right, the row below. */
export function around({ cols, rows }: Pick<Field, 'cols' | 'rows'>, tile: number): number[] {
  const [col, row] = [tile % cols, Math.floor(tile / cols)];
  const found: number[] = [];
  for (let y = Math.max(0, row - 1); y <= Math.min(rows - 1, row + 1); y += 1) {
    for (let x = Math.max(0, col - 1); x <= Math.min(cols - 1, col + 1); x += 1) {
      if (x !== col || y !== row) found.push(y * cols + x);
    }
  }
  return found;
}

/** Anywhere but on the first tile and round it. */
function placeMines(field: Field, start: number, chance: Random): void {
  const kept = new Set([start, ...around(field, start)]);
  const free = Array.from(field.mine.keys()).filter((tile) => !kept.has(tile));
  for (const tile of shuffle(free, chance).slice(0, field.level.mines)) field.mine[tile] = 1;
  for (const tile of field.adj.keys()) {
    field.adj[tile] = around(field, tile).filter((near) => field.mine[near]).length;
  }
  field.placed = true;
}

export interface Opened {
  tile: number;
  /** How far it lies from where the opening began, in steps from empty tile to empty tile. */
  ring: number;
}

/** What an opening did: the tiles that opened, none where nothing could; or the mine that was hit. */
export type Outcome = { hit: number } | { opened: readonly Opened[] };

/** Opens a tile; round an empty one the opening goes on. Flagged tiles stay closed. */
export function reveal(field: Field, start: number, chance: Random): Outcome {
  const { open, flag, mine, adj } = field;
  if (open[start] || flag[start]) return { opened: [] };
  if (!field.placed) placeMines(field, start, chance);
  if (mine[start]) return { hit: start };
  const opened: Opened[] = [];
  const rings = new Map([[start, 0]]);
  // A map goes through what is added on the way, too.
  for (const [tile, ring] of rings) {
    if (open[tile] || mine[tile] || flag[tile]) continue;
    open[tile] = 1;
    field.opened += 1;
    opened.push({ tile, ring });
    if (adj[tile]) continue;
    for (const near of around(field, tile)) if (!open[near] && !rings.has(near)) rings.set(near, ring + 1);
  }
  return { opened };
}

/**
 * The closed neighbours that may be opened round a number whose mines are all flagged; none when they may not. One
 * of them hides a mine where a flag stands on the wrong tile.
 */
export function chord(field: Field, tile: number): number[] {
  const near = around(field, tile);
  const flags = near.filter((one) => field.flag[one]).length;
  if (!field.adj[tile] || flags !== field.adj[tile]) return [];
  return near.filter((one) => !field.open[one] && !field.flag[one]);
}

/** Plants a flag on a closed tile, or lifts it. */
export function toggleFlag(field: Field, tile: number): void {
  const isFlagged = field.flag[tile] === 1;
  field.flag[tile] = isFlagged ? 0 : 1;
  field.flagsUsed += isFlagged ? -1 : 1;
}

/** The mines that go off after the one that was hit, the nearest first. Flagged ones never do. */
export function chain({ mine, flag, cols }: Field, hit: number): number[] {
  const far = (tile: number) =>
    Math.hypot((tile % cols) - (hit % cols), Math.floor(tile / cols) - Math.floor(hit / cols));
  return Array.from(mine.keys())
    .filter((tile) => mine[tile] && !flag[tile] && tile !== hit)
    .sort((a, b) => far(a) - far(b));
}
