// The guide's grid without its look: which cells a row has, where the highlight goes, and what is said of a cell.
import { timeText } from '../frame/util.ts';
import type { Programme } from './guide.ts';

/** What is seen of a programme in the window, or a channel that is live all the time. */
export interface Cell {
  programme: Programme | undefined;
  from: number;
  to: number;
}

/** In their order. Programmes that overlap by mistake share their time, the first one first. */
export function cellsOf(programmes: readonly Programme[], from: number, to: number): Cell[] {
  const cells: Cell[] = [];
  let free = from;
  for (const programme of programmes) {
    const cell = { programme, from: Math.max(programme.start, free), to: Math.min(programme.end, to) };
    if (cell.from >= cell.to) continue;
    cells.push(cell);
    free = cell.to;
  }
  return cells.length ? cells : [{ programme: undefined, from, to }];
}

export const isOnNow = ({ programme }: Cell, now: number) =>
  !programme || (programme.start <= now && now < programme.end);

const holds = ({ from, to }: Cell, moment: number) => from <= moment && moment < to;

/** After the window has moved: the programme of that moment, else the next one, else the last. */
export function cellAt(cells: readonly Cell[], moment: number): number {
  const holding = cells.findIndex((cell) => holds(cell, moment));
  const next = cells.findIndex(({ programme }) => programme && programme.start > moment);
  return [holding, next].find((place) => place >= 0) ?? cells.length - 1;
}

/** The time of day for which a cell stands: now, or else its beginning. */
export function momentOf(cell: Cell, now: number): number {
  const { from, to } = cell;
  // A little past the edge, so that a programme that ends there doesn't count.
  return holds(cell, now) ? now : Math.min(from + EDGE_MS, (from + to) / 2);
}

/** In the row above or below: what is on at that moment, else what begins nearest to it. */
export function cellBeside(cells: readonly Cell[], moment: number): number {
  const holding = cells.findIndex((cell) => holds(cell, moment));
  if (holding >= 0) return holding;
  const far = cells.map((cell) => Math.abs(cell.from - moment));
  return far.indexOf(Math.min(...far));
}

const EDGE_MS = 15_000;
const GAP = '  ·  ';

/** The words beside a programme's title, and those behind them, which a short line can do without. */
export function aboutProgramme(
  { start, end }: Programme,
  now: number,
  hasReminder: boolean,
): [words: string, hint: string] {
  if (end <= now) return ['', ''];
  if (start <= now) return [`${GAP}now until ${timeText(end)}`, `${GAP}Enter to watch`];
  const time = GAP + timeText(start);
  return hasReminder
    ? [`${time}${GAP}🔔 Reminder set`, '. Enter to take it off']
    : [time, `${GAP}Enter: remind me`];
}
