// The four shields of crystal above the ship. They stop shots from both sides, and lose a few cells each time.
import type { Random } from '../base/chance.ts';
import { AH, AW, type Bunker, FW } from './rules.ts';

/** Cells across and down, and the side of one. */
export const [SC, SR, CELL] = [14, 7, 1.15] as const;
export const SHIELD_Y = 72;
const [WIDE, HIGH] = [SC * CELL, SR * CELL];
const FOOT = SHIELD_Y + HIGH;

/** Two corners cut off, and an arch to shoot from. */
const isGap = (column: number, row: number): boolean => {
  const fromEdge = Math.min(column, SC - 1 - column);
  return fromEdge + row < 2 || (row === 5 && fromEdge >= 5) || (row === 6 && fromEdge >= 4);
};

export const buildShields = (): Bunker[] =>
  [0, 1, 2, 3].map((at) => ({
    x0: (FW * (at + 0.5)) / 4 - WIDE / 2,
    y0: SHIELD_Y,
    cells: Uint8Array.from({ length: SC * SR }, (_, cell) =>
      Number(!isGap(cell % SC, Math.floor(cell / SC))),
    ),
    dirty: true,
  }));

function chip(bunker: Bunker, cx: number, cy: number, radius: number, random: Random): void {
  const reach = Math.ceil(radius);
  for (let row = Math.max(0, cy - reach); row <= Math.min(SR - 1, cy + reach); row += 1)
    for (let column = Math.max(0, cx - reach); column <= Math.min(SC - 1, cx + reach); column += 1) {
      const far = Math.hypot(column - cx, row - cy);
      if (!far || (far <= radius && random() < 0.75 - 0.15 * far)) bunker.cells[row * SC + column] = 0;
    }
  bunker.dirty = true;
}

/** Where a shot that flies from one height to the other breaks out cells, if it meets any. */
export function hitShield(
  bunkers: readonly Bunker[],
  x: number,
  [from, to]: readonly [number, number],
  radius: number,
  random: Random,
): { x: number; y: number } | undefined {
  if (Math.max(from, to) < SHIELD_Y || Math.min(from, to) > FOOT) return undefined;
  const bunker = bunkers.find(({ x0 }) => x >= x0 && x < x0 + WIDE);
  if (!bunker) return undefined;
  const cx = Math.floor((x - bunker.x0) / CELL);
  const steps = Math.max(1, Math.ceil(Math.abs(to - from) / (0.6 * CELL)));
  for (let step = 0; step <= steps; step += 1) {
    const cy = Math.floor((from + ((to - from) * step) / steps - bunker.y0) / CELL);
    if (cy < 0 || cy >= SR || !bunker.cells[cy * SC + cx]) continue;
    chip(bunker, cx, cy, radius, random);
    return { x: bunker.x0 + (cx + 0.5) * CELL, y: bunker.y0 + (cy + 0.5) * CELL };
  }
  return undefined;
}

/** A diving alien breaks through: all that it covers is gone. */
export function crashShield(bunkers: readonly Bunker[], x: number, y: number): void {
  if (y < SHIELD_Y - AH / 2 || y > FOOT + AH / 2) return;
  for (const bunker of bunkers) {
    if (x < bunker.x0 - AW / 2 || x > bunker.x0 + WIDE + AW / 2) continue;
    for (const [at, solid] of bunker.cells.entries()) {
      const across = bunker.x0 + ((at % SC) + 0.5) * CELL - x;
      const down = bunker.y0 + (Math.floor(at / SC) + 0.5) * CELL - y;
      if (!solid || Math.abs(across) >= 0.45 * AW || Math.abs(down) >= 0.45 * AH) continue;
      bunker.cells[at] = 0;
      bunker.dirty = true;
    }
  }
}
