// Four ghosts, each with a mind of its own; the clock that lets them rest and hunt; and how hard each skill makes it.
import type { Random } from '../base/chance.ts';
import {
  type Cell,
  canGo,
  D,
  downhill,
  EXIT,
  exitMap,
  HOME,
  homeMap,
  isOpposite,
  isTunnel,
  MH,
  type Mover,
  MW,
  NONE,
  ORDER,
  reverse,
  type Way,
} from './maze.ts';

export interface Diff {
  id: 'beginner' | 'normal' | 'hard' | 'pro';
  name: string;
  tip: string;
  lives: number;
  /** Cells a second at the first level, and what each level adds. */
  ps: number;
  pStep: number;
  /** The ghosts' speed as a share of the player's: first, added by a level, most. */
  gs: number;
  gStep: number;
  gTop: number;
  /** Seconds of fright: first, taken off by a level, least. */
  fr: number;
  frStep: number;
  frMin: number;
  /** On the times until ghosts leave home, and of their rests. */
  release: number;
  scatter: number;
  /** How often a hunting ghost turns anywhere. */
  wander: number;
}

export const DIFFS: readonly Diff[] = [
  {
    id: 'beginner',
    name: 'Beginner',
    tip: 'Slow ghosts  ·  5 lives  ·  long power time',
    lives: 5,
    ps: 6.4,
    pStep: 0.2,
    gs: 0.6,
    gStep: 0.015,
    gTop: 0.72,
    fr: 11,
    frStep: 0.5,
    frMin: 6,
    release: 2,
    wander: 0.45,
    scatter: 1.6,
  },
  {
    id: 'normal',
    name: 'Normal',
    tip: 'The classic chase  ·  3 lives',
    lives: 3,
    ps: 7.2,
    pStep: 0.45,
    gs: 0.86,
    gStep: 0.025,
    gTop: 0.97,
    fr: 7,
    frStep: 0.8,
    frMin: 2,
    release: 1,
    wander: 0,
    scatter: 1,
  },
  {
    id: 'hard',
    name: 'Hard',
    tip: 'Faster, smarter ghosts  ·  short power time',
    lives: 3,
    ps: 7.6,
    pStep: 0.45,
    gs: 0.93,
    gStep: 0.02,
    gTop: 1,
    fr: 5,
    frStep: 0.7,
    frMin: 1.5,
    release: 0.6,
    wander: 0,
    scatter: 0.7,
  },
  {
    id: 'pro',
    name: 'Professional',
    tip: 'Ghosts as fast as you  ·  2 lives',
    lives: 2,
    ps: 8,
    pStep: 0.4,
    gs: 1,
    gStep: 0.01,
    gTop: 1.05,
    fr: 3.5,
    frStep: 0.5,
    frMin: 1,
    release: 0.35,
    wander: 0,
    scatter: 0.5,
  },
];

export const playerSpeed = ({ ps, pStep }: Diff, level: number): number =>
  Math.min(10.5, ps + (level - 1) * pStep);
const ghostRatio = ({ gs, gStep, gTop }: Diff, level: number) => Math.min(gTop, gs + (level - 1) * gStep);
export const frightFor = ({ fr, frStep, frMin }: Diff, level: number): number =>
  Math.max(frMin, fr - (level - 1) * frStep);

export const GHOSTS = [
  { name: 'Blaze', color: '#ff4d5e', style: 'chases you down', release: 0, corner: { x: MW - 2, y: -2 } },
  { name: 'Lulu', color: '#ff7ad9', style: 'cuts you off ahead', release: 1.5, corner: { x: 1, y: -2 } },
  {
    name: 'Jinx',
    color: '#34e3a4',
    style: 'sneaks round the side',
    release: 4.5,
    corner: { x: MW - 2, y: MH + 1 },
  },
  { name: 'Dez', color: '#ffa53a', style: 'shy, runs when close', release: 8, corner: { x: 1, y: MH + 1 } },
] as const;
/** All are of this colour while they are frightened. */
export const SCARED = '#3d5afe';

export interface Ghost extends Mover {
  id: number;
  /** At home, on its way out, hunting, or only its eyes on their way home. */
  mode: 'house' | 'leave' | 'normal' | 'eyes';
  /** Seconds until it leaves. */
  release: number;
  scared: boolean;
}

/** Seconds of rest and hunt in turn; then they hunt for good. */
const PHASES = [7, 20, 7, 20, 5, 20, 5] as const;

export interface Clock {
  phaseIx: number;
  phaseT: number;
  /** Seconds of fright left, and those given last. */
  frightT: number;
  frightMax: number;
}

/** The ghosts at the start of a life. */
export function placeGhosts({ release }: Diff, level: number): Ghost[] {
  const k = Math.max(0.35, 1 - (level - 1) * 0.15) * release;
  const places = [EXIT, HOME, { x: 8, y: 9 }, { x: 10, y: 9 }];
  return GHOSTS.map((ghost, id) => ({
    id,
    ...places[id]!,
    dir: id ? NONE : D.left,
    t: 0,
    mode: id ? 'house' : 'normal',
    release: ghost.release * k,
    scared: false,
  }));
}

/** While they are frightened the clock of rest and hunt stands still. */
export function stepClock(clock: Clock, ghosts: readonly Ghost[], { scatter }: Diff, dt: number): void {
  if (clock.frightT > 0) {
    clock.frightT = Math.max(0, clock.frightT - dt);
    if (!clock.frightT) for (const ghost of ghosts) ghost.scared = false;
    return;
  }
  const length = PHASES[clock.phaseIx];
  if (length === undefined) return;
  clock.phaseT += dt;
  if (clock.phaseT <= length * (clock.phaseIx % 2 ? 1 : scatter)) return;
  clock.phaseT = 0;
  clock.phaseIx += 1;
  for (const ghost of ghosts) if (ghost.mode === 'normal') reverse(ghost);
}

export function frighten(clock: Clock, ghosts: readonly Ghost[], seconds: number): void {
  clock.frightMax = clock.frightT = seconds;
  for (const ghost of ghosts) {
    if (ghost.mode === 'eyes') continue;
    ghost.scared = true;
    if (ghost.mode === 'normal') reverse(ghost);
  }
}

export function ghostSpeed(ghost: Ghost, diff: Diff, level: number): number {
  if (ghost.mode === 'eyes') return 16;
  const share = ghost.scared ? 0.55 : ghostRatio(diff, level);
  return playerSpeed(diff, level) * share * (ghost.mode === 'leave' ? 0.7 : 1) * (isTunnel(ghost) ? 0.55 : 1);
}

export interface Prey extends Cell {
  face: Way;
}

/** The point that a ghost heads for. It may lie outside the maze. */
export function ghostTarget(ghost: Ghost, blaze: Cell, { x, y, face }: Prey, phaseIx: number): Cell {
  const { corner } = GHOSTS[ghost.id]!;
  const isResting = phaseIx < PHASES.length && phaseIx % 2 === 0;
  if (isResting) return corner;
  if (ghost.id === 1) return { x: x + 4 * face.x, y: y + 4 * face.y };
  if (ghost.id === 2) return { x: 2 * (x + 2 * face.x) - blaze.x, y: 2 * (y + 2 * face.y) - blaze.y };
  if (ghost.id === 3 && (ghost.x - x) ** 2 + (ghost.y - y) ** 2 <= 64) return corner;
  return { x, y };
}

interface Choice {
  target(ghost: Ghost): Cell;
  wander: number;
  random: Random;
}

const isAt = ({ x, y }: Cell, cell: Cell) => x === cell.x && y === cell.y;

/** A ghost never turns back by itself. */
export function ghostChoose(ghost: Ghost, { target, wander, random }: Choice): void {
  if (ghost.mode === 'eyes') {
    if (!isAt(ghost, HOME)) {
      ghost.dir = downhill(homeMap, ghost);
      return;
    }
    ghost.mode = 'leave';
    ghost.scared = false;
  }
  if (ghost.mode === 'leave') {
    if (isAt(ghost, EXIT)) {
      ghost.mode = 'normal';
      ghost.dir = random() < 0.5 ? D.left : D.right;
    } else ghost.dir = downhill(exitMap, ghost);
    return;
  }
  const open = ORDER.filter((way) => canGo(ghost, way));
  const options = open.filter((way) => !isOpposite(way, ghost.dir));
  if (!options.length) {
    ghost.dir = open[0] ?? NONE;
    return;
  }
  if (ghost.scared || (wander > 0 && random() < wander)) {
    ghost.dir = options[Math.floor(random() * options.length)]!;
    return;
  }
  const to = target(ghost);
  const far = (way: Way) => (ghost.x + way.x - to.x) ** 2 + (ghost.y + way.y - to.y) ** 2;
  ghost.dir = options.reduce((best, way) => (far(way) < far(best) ? way : best));
}
