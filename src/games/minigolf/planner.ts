// The computer's golfer: it tries some twelve hundred shots and takes the one that ends nearest to the cup, on foot.
import { bell, type Random } from '../base/chance.ts';
import { BR, type Hole, inBlock, inEll, inPoly } from './holes.ts';
import { type Ball, type Shot, type Skill, simulate } from './physics.ts';

const [COLUMNS, ROWS, CELL] = [64, 36, 0.5] as const;
const ASLANT = 0.5 * Math.SQRT2;
const NEVER = 1e9;
/** For a point that no way leads from. */
const LOST = 60;

/** Far from the cup on foot, for each cell of the field. */
type Ways = Float64Array;

function distanceTo({ x1, y1, x2, y2 }: Hole['segs'][number], x: number, y: number): number {
  const [dx, dy] = [x2 - x1, y2 - y1];
  const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy || 1);
  const share = Math.min(1, Math.max(0, along));
  return Math.hypot(x - x1 - share * dx, y - y1 - share * dy);
}

const isFree = (hole: Hole, x: number, y: number): boolean =>
  inPoly(hole.poly, x, y) &&
  !inBlock(hole, x, y, BR) &&
  !hole.water.some((water) => inEll(water, x, y)) &&
  hole.segs.every((seg) => distanceTo(seg, x, y) > seg.th + 0.12);

const cellOf = (x: number, y: number): number => {
  const column = Math.min(COLUMNS - 1, Math.max(0, Math.floor(x / CELL)));
  const row = Math.min(ROWS - 1, Math.max(0, Math.floor(y / CELL)));
  return row * COLUMNS + column;
};
const middleOf = (cell: number) =>
  [((cell % COLUMNS) + 0.5) * CELL, (Math.floor(cell / COLUMNS) + 0.5) * CELL] as const;

function buildDist(hole: Hole): Ways {
  const free = Array.from({ length: COLUMNS * ROWS }, (_, cell) => isFree(hole, ...middleOf(cell)));
  const ways = new Float64Array(COLUMNS * ROWS).fill(NEVER);
  const cup = cellOf(...hole.cup);
  free[cup] = true;
  ways[cup] = 0;
  const list = [cup];
  for (let next = 0; next < list.length; next += 1) {
    const cell = list[next]!;
    const [column, row] = [cell % COLUMNS, Math.floor(cell / COLUMNS)];
    for (const down of [-1, 0, 1])
      for (const right of [-1, 0, 1]) {
        const [i, j] = [column + right, row + down];
        if ((!right && !down) || i < 0 || j < 0 || i >= COLUMNS || j >= ROWS) continue;
        const to = j * COLUMNS + i;
        const isAslant = right !== 0 && down !== 0;
        if (!free[to] || (isAslant && !(free[row * COLUMNS + i] && free[j * COLUMNS + column]))) continue;
        const far = ways[cell]! + (isAslant ? ASLANT : CELL);
        if (far >= ways[to]! - 1e-4) continue;
        ways[to] = far;
        list.push(to);
      }
  }
  return ways;
}

const known = new WeakMap<Hole, Ways>();

/** How far it is to the cup on foot. */
export function dist(hole: Hole, x: number, y: number): number {
  const ways = known.get(hole) ?? buildDist(hole);
  known.set(hole, ways);
  const cell = cellOf(x, y);
  const far = ways[cell]!;
  if (far > NEVER / 10) return LOST;
  const [cx, cy] = middleOf(cell);
  return far + Math.hypot(x - cx, y - cy);
}

const POWERS = [0.08, 0.14, 0.2, 0.27, 0.34, 0.42, 0.5, 0.6, 0.7, 0.82, 0.95] as const;
const ROUND = 96;
/** Finer ones, straight at the cup. */
const FINE = 13;
const CANDIDATES = (ROUND + FINE) * POWERS.length;
const EACH_STEP = 34;

/** The lower, the better. */
const aiScore = (hole: Hole, { x, y, t, outcome }: Shot): number =>
  outcome === 'sunk' ? 0.1 * t - 100 : outcome === 'water' ? 200 : dist(hole, x, y);

export interface Planned {
  angle: number;
  power: number;
}

/** Each call tries a few more shots; once all are tried it answers, with the error of the golfer's hand. */
export function openPlan(hole: Hole, skill: Skill, { x, y }: Ball, fireAt: number, random: Random) {
  const straight = Math.atan2(hole.cup[1] - y, hole.cup[0] - x);
  let next = 0;
  let best = { angle: straight, power: 0.4 };
  let bestScore = NEVER;
  let planned: Planned | undefined;
  return (): Planned | undefined => {
    for (let tried = 0; tried < EACH_STEP && next < CANDIDATES; tried += 1, next += 1) {
      const turn = Math.floor(next / POWERS.length);
      const angle = turn < ROUND ? (2 * Math.PI * turn) / ROUND : straight + 0.012 * (turn - ROUND - 6);
      const power = POWERS[next % POWERS.length]!;
      // What moves is then where it will be at the stroke.
      const struckAt = fireAt + 0.1 + (power * skill.meter) / 2;
      const score = aiScore(hole, simulate(hole, skill, x, y, angle, power, struckAt));
      if (score >= bestScore) continue;
      bestScore = score;
      best = { angle, power };
    }
    if (next < CANDIDATES) return undefined;
    planned ??= {
      angle: best.angle + bell(random) * skill.aiAng,
      power: Kit.clamp(best.power * (1 + bell(random) * skill.aiPow), 0.03, 1),
    };
    return planned;
  };
}
