// Deals the boards. Each is built backwards: an arrow is only laid where its way out is clear of those before it. So
// the last one laid can always leave, and the board can always be cleared.
import { type Random, shuffle } from '../base/chance.ts';
import {
  type Arrow,
  type Board,
  blockOf,
  type Cell,
  COLORS,
  DC,
  DIRS,
  type Dir,
  DR,
  isOn,
  play,
} from './rules.ts';

interface Params {
  /** Rows and columns. */
  R: number;
  C: number;
  /** The longest arrow, in cells. */
  maxLen: number;
  /** How likely a body turns at each cell. */
  bend: number;
  /** The share of the cells to cover. */
  fill: number;
}

const DEALS = 12;

export function params(level: number): Params {
  const R = Math.min(10, 4 + Math.ceil(level / 2));
  return {
    R,
    C: Math.min(16, R + 1 + Math.floor(level / 3)),
    maxLen: level < 3 ? level + 1 : Math.min(9, 3 + Math.floor(level / 2)),
    bend: level < 3 ? 0 : Math.min(0.45, 0.2 + 0.02 * level),
    fill: Math.min(0.97, 0.8 + 0.015 * level),
  };
}

/** Arrows until the board is full enough, or no more seem to fit. */
function lay(level: number, random: Random): Board {
  const { R, C, maxLen, bend, fill } = params(level);
  const board: Board = { R, C, arrows: [] };
  /** The arrow on each cell, or −1. */
  const grid = Array.from({ length: R }, () => Array<number>(C).fill(-1));
  const below = (count: number) => Math.floor(random() * count);
  const isFree = ([r, c]: Cell) => isOn(board, r, c) && grid[r]![c] === -1;
  const has = (cells: readonly Cell[], [r, c]: Cell) =>
    cells.some(([row, column]) => row === r && column === c);

  /** The cells from the head to the edge; none when an arrow is in the way. */
  function wayOut([row, column]: Cell, dir: Dir): Cell[] | undefined {
    const ray: Cell[] = [];
    for (let [r, c] = [row + DR[dir], column + DC[dir]]; isOn(board, r, c); r += DR[dir], c += DC[dir]) {
      if (!isFree([r, c])) return undefined;
      ray.push([r, c]);
    }
    return ray;
  }

  /** The headings to try next for a body that grows backwards. Never back on itself. */
  function headings(heading: Dir, isHead: boolean): Dir[] {
    if (isHead || !bend) return [heading];
    const turnsFirst = random() < bend;
    const turns = shuffle([((heading + 1) % 4) as Dir, ((heading + 3) % 4) as Dir], random);
    return turnsFirst ? [...turns, heading] : [heading, ...turns];
  }

  /** From the head on. */
  function grow(head: Cell, dir: Dir, ray: readonly Cell[]): Cell[] {
    const length = 2 + below(maxLen - 1);
    const body = [head];
    let heading = dir;
    while (body.length < length) {
      const [row, column] = body.at(-1)!;
      const behind = (way: Dir): Cell => [row - DR[way], column - DC[way]];
      const next = headings(heading, body.length === 1).find((way) => {
        const cell = behind(way);
        return isFree(cell) && !has(body, cell) && !has(ray, cell);
      });
      if (next === undefined) break;
      body.push(behind(next));
      heading = next;
    }
    return body;
  }

  /** Unlike the arrows beside it, if there is such a colour. */
  function colourFor(cells: readonly Cell[]): number {
    const beside = new Set(
      cells.flatMap(([r, c]) =>
        DIRS.map((way) => board.arrows[grid[r + DR[way]]?.[c + DC[way]] ?? -1]?.color),
      ),
    );
    const all = [...COLORS.keys()];
    const unlike = all.filter((colour) => !beside.has(colour));
    const choice = unlike.length ? unlike : all;
    return choice[below(choice.length)]!;
  }

  const emptyCells = () => grid.flatMap((row, r) => row.flatMap((id, c): Cell[] => (id < 0 ? [[r, c]] : [])));
  let empty = emptyCells();

  function layOne(): Arrow | undefined {
    const head = empty[below(empty.length)]!;
    for (const dir of shuffle([...DIRS], random)) {
      const ray = wayOut(head, dir);
      if (!ray) continue;
      const body = grow(head, dir, ray);
      // Single cells only fill what is left over.
      const refused = empty.length > 0.3 * R * C ? 0.9 : 0.4;
      if (body.length === 1 && random() < refused) continue;
      const cells = body.reverse();
      return { cells, dir, color: colourFor(cells) };
    }
    return undefined;
  }

  let covered = 0;
  let failed = 0;
  while (covered < fill * R * C && failed < 4 * R * C) {
    const arrow = layOne();
    if (!arrow) {
      failed += 1;
      continue;
    }
    for (const [r, c] of arrow.cells) grid[r]![c] = board.arrows.length;
    board.arrows.push(arrow);
    covered += arrow.cells.length;
    empty = emptyCells();
  }
  return board;
}

/**
 * The best of a dozen boards: full, without a hole in its middle. The higher the level, the more it counts that few of
 * the arrows can leave right away.
 */
export function generate(level: number, random: Random): Board {
  const knots = Math.min(0.5, 0.04 * level);
  const worth = (board: Board) => {
    const game = play(board);
    const covered = game.occ.filter((id) => id >= 0).length / game.occ.length;
    const free = board.arrows.filter((_, id) => blockOf(game, id).by === undefined).length;
    return covered - (knots * free) / board.arrows.length;
  };
  const boards = Array.from({ length: DEALS }, () => lay(level, random));
  const worths = boards.map(worth);
  return boards[worths.indexOf(Math.max(...worths))]!;
}
