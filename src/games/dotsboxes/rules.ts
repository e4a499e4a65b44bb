// Lines between dots: who closes a box owns it. The board, and the computer's choice of a line.
import type { Random } from '../base/chance.ts';

/** Nobody's. */
export const FREE = -1;

/** Boxes on a side, for each strength of the computer. */
export const SIZES = [4, 5, 6] as const;

/**
 * All lines have a number: those across first, row by row, then those down. A seat's number stands where it has drawn
 * the line or closed the box.
 */
export interface Board {
  size: number;
  lines: readonly number[];
  boxes: readonly number[];
}

export const emptyBoard = (size: number): Board => ({
  size,
  lines: Array<number>(2 * size * (size + 1)).fill(FREE),
  boxes: Array<number>(size * size).fill(FREE),
});

export interface LinePlace {
  across: boolean;
  /** Of its upper or left dot. */
  row: number;
  column: number;
}

export function placeOf(size: number, line: number): LinePlace {
  const firstDown = size * (size + 1);
  const [index, long] = line < firstDown ? [line, size] : [line - firstDown, size + 1];
  return { across: line < firstDown, row: Math.floor(index / long), column: index % long };
}

export const lineAt = (size: number, { across, row, column }: LinePlace): number =>
  across ? row * size + column : size * (size + 1) + row * (size + 1) + column;

/** Top, bottom, left, right. */
export function sidesOf(size: number, box: number): readonly [number, number, number, number] {
  const [row, column] = [Math.floor(box / size), box % size];
  return [
    lineAt(size, { across: true, row, column }),
    lineAt(size, { across: true, row: row + 1, column }),
    lineAt(size, { across: false, row, column }),
    lineAt(size, { across: false, row, column: column + 1 }),
  ];
}

/** The one or two boxes that a line borders. */
export function boxesAt(size: number, line: number): number[] {
  const { across, row, column } = placeOf(size, line);
  const cells = across
    ? [
        [row - 1, column],
        [row, column],
      ]
    : [
        [row, column - 1],
        [row, column],
      ];
  return cells
    .filter(([row = 0, column = 0]) => Math.min(row, column) >= 0 && Math.max(row, column) < size)
    .map(([row = 0, column = 0]) => row * size + column);
}

const isFree = (owner: number | undefined) => owner === FREE;
const drawnSides = ({ size, lines }: Board, box: number) =>
  sidesOf(size, box).filter((side) => !isFree(lines[side])).length;

interface Drawn {
  board: Board;
  closed: number[];
}

/** Null when the line is drawn already, or is none. */
export function draw(board: Board, line: number, seat: number): Drawn | null {
  if (!isFree(board.lines[line])) return null;
  const lines = board.lines.with(line, seat);
  const next = { ...board, lines };
  const closed = boxesAt(board.size, line).filter((box) => drawnSides(next, box) === 4);
  const boxes = board.boxes.map((owner, box) => (closed.includes(box) ? seat : owner));
  return { board: { ...next, boxes }, closed };
}

export const isFull = ({ boxes }: Board): boolean => !boxes.some(isFree);
export const scoreOf = ({ boxes }: Board, seat: number): number =>
  boxes.filter((owner) => owner === seat).length;

export const freeLines = ({ lines }: Board): number[] =>
  lines.flatMap((owner, line) => (isFree(owner) ? [line] : []));

const bordersBoxWith = (board: Board, line: number, sides: number) =>
  boxesAt(board.size, line).some((box) => drawnSides(board, box) === sides);

export const closesBox = (board: Board, line: number): boolean => bordersBoxWith(board, line, 3);

/** How many boxes the next player can take one after the other. Taking one never stops another. */
export function giftOf({ size, lines, boxes }: Board): number {
  const isDrawn = lines.map((owner) => !isFree(owner));
  const open = boxes.map((_, box) => sidesOf(size, box).filter((side) => !isDrawn[side]).length);
  const ready = open.flatMap((sides, box) => (sides === 1 ? [box] : []));
  let taken = 0;
  for (let box = ready.pop(); box !== undefined; box = ready.pop()) {
    const line = sidesOf(size, box).find((side) => !isDrawn[side]);
    // Its last side may have been that of a neighbour, too.
    if (line === undefined) continue;
    isDrawn[line] = true;
    for (const beside of boxesAt(size, line)) {
      open[beside]! -= 1;
      if (open[beside] === 0) taken += 1;
      else if (open[beside] === 1) ready.push(beside);
    }
  }
  return taken;
}

const pickOf = <Item>(items: readonly Item[], random: Random): Item | undefined =>
  items[Math.floor(random() * items.length)];

/** How often a strength takes a box that it could close, and keeps to lines that give none away. */
const CARE = [
  { takes: 0.4, keeps: 0.35 },
  { takes: 0.93, keeps: 1 },
  { takes: 1, keeps: 1 },
] as const;
const HARD = 2;

/** The computer's line. Null on a full board. */
export function chooseLine(board: Board, skill: number, random: Random): number | null {
  const free = freeLines(board);
  const closing = free.filter((line) => closesBox(board, line));
  const safe = free.filter((line) => !closesBox(board, line) && !bordersBoxWith(board, line, 2));
  const { takes, keeps } = CARE[skill] ?? CARE[0];
  if (closing.length && random() < takes) return pickOf(closing, random) ?? null;
  if (safe.length && random() < keeps) return pickOf(safe, random) ?? null;
  if (skill < HARD || !free.length) return pickOf(free, random) ?? null;
  // Every line gives boxes away: then as few as can be.
  const gifts = free.map((line) => giftOf(draw(board, line, 0)!.board));
  const least = Math.min(...gifts);
  return (
    pickOf(
      free.filter((_, index) => gifts[index] === least),
      random,
    ) ?? null
  );
}

/** Where the highlight stands, and the column and the way that the player chose last. */
export interface Cursor extends LinePlace {
  wished: number;
  way: number;
}

/** In half boxes from the left: lines across lie between two dots, lines down on them. */
const halfOf = ({ across, column }: LinePlace) => 2 * column + (across ? 1 : 0);

export const cursorAt = (place: LinePlace, way = 1): Cursor => ({ ...place, wished: halfOf(place), way });

/** Near the middle of the board, with the wishes of the last game. */
export const middleCursor = (size: number, { wished, way }: Pick<Cursor, 'wished' | 'way'>): Cursor => ({
  ...(size % 2
    ? { across: false, row: (size - 1) / 2, column: (size + 1) / 2 }
    : { across: true, row: size / 2, column: size / 2 }),
  wished,
  way,
});

/** The same cursor at the board's edge. Up and down keep to the column that was chosen last. */
export function moveCursor(size: number, cursor: Cursor, key: string): Cursor {
  const { across, row, column, wished, way } = cursor;
  const columns = across ? size : size + 1;
  if (key === 'left' || key === 'right') {
    const by = key === 'left' ? -1 : 1;
    const next = column + by;
    return next < 0 || next >= columns ? cursor : cursorAt({ across, row, column: next }, by);
  }
  // The rows of lines across and of lines down take turns.
  const half = 2 * row + (across ? 0 : 1) + (key === 'up' ? -1 : 1);
  if (half < 0 || half > 2 * size) return cursor;
  const isAcross = half % 2 === 0;
  const here = halfOf(cursor);
  const [left, right] = [Math.abs(here - 1 - wished), Math.abs(here + 1 - wished)];
  const wanted = left === right ? here + way : left < right ? here - 1 : here + 1;
  const [first, last] = isAcross ? [1, 2 * size - 1] : [0, 2 * size];
  const to = wanted < first ? wanted + 2 : wanted > last ? wanted - 2 : wanted;
  return {
    across: isAcross,
    row: Math.floor(half / 2),
    column: Math.floor(to / 2),
    wished,
    way,
  };
}
