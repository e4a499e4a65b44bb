// How the ball rolls: the same steps in play, for the beginners' guide and for what the computer tries out. Nothing is
// made inside a step, because a plan takes a million of them.
import {
  BR,
  CUP_R,
  gateVY,
  gateY,
  type Hole,
  inBlock,
  inEll,
  inPoly,
  millBlocked,
  type Segment,
} from './holes.ts';

const SINK_V = 9;
const MAXV = 26;

export interface Skill {
  /** Seconds of the power meter up and down. */
  meter: number;
  maxStrokes: number;
  /** How far the cup draws the ball, and how strongly. */
  pullR: number;
  pullK: number;
  /** The aiming line's length; 0 shows the whole way. */
  guide: number;
  /** How badly the computer aims. */
  aiAng: number;
  aiPow: number;
}

export const SKILLS: readonly Skill[] = [
  { meter: 2.7, maxStrokes: 6, pullR: 1.7, pullK: 10, guide: 0, aiAng: 0.17, aiPow: 0.3 },
  { meter: 1.75, maxStrokes: 8, pullR: 1.15, pullK: 7, guide: 5, aiAng: 0.06, aiPow: 0.12 },
  { meter: 1.2, maxStrokes: 8, pullR: 0.8, pullK: 4.5, guide: 2.6, aiAng: 0.02, aiPow: 0.045 },
];

export interface Ball {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** It has hopped over the cup and is still near it. */
  lipped: boolean;
}

export type Event = { k: 'wall'; v: number } | { k: 'bump'; v: number; i: number } | { k: 'lip' };
export type Outcome = 'water' | 'sunk' | undefined;

/** Units a second, for a power from 0 to 1. */
export const launchSpeed = (power: number): number => MAXV * (0.08 + 0.92 * power);

/** Pushes the ball out of a thick line and bounces it. The line may move. */
function bounce(
  ball: Ball,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  th: number,
  wallVY: number,
  events?: Event[],
): void {
  const [dx, dy] = [x2 - x1, y2 - y1];
  const along = ((ball.x - x1) * dx + (ball.y - y1) * dy) / (dx * dx + dy * dy || 1);
  const share = Math.min(1, Math.max(0, along));
  const [px, py] = [x1 + share * dx, y1 + share * dy];
  const [ex, ey] = [ball.x - px, ball.y - py];
  const reach = BR + th;
  const far = ex * ex + ey * ey;
  if (far >= reach * reach || far < 1e-10) return;
  const d = Math.sqrt(far);
  const [nx, ny] = [ex / d, ey / d];
  ball.x = px + nx * reach;
  ball.y = py + ny * reach;
  const vn = ball.vx * nx + (ball.vy - wallVY) * ny;
  if (vn >= 0) return;
  ball.vx -= 1.78 * vn * nx;
  ball.vy -= 1.78 * vn * ny;
  if (events && -vn > 0.6) events.push({ k: 'wall', v: -vn });
}

function collideSeg(ball: Ball, seg: Segment, events?: Event[]): void {
  const { x, y } = ball;
  if (x < seg.left || x > seg.right || y < seg.top || y > seg.bottom) return;
  bounce(ball, seg.x1, seg.y1, seg.x2, seg.y2, seg.th, 0, events);
}

/** A closed tunnel, and the gate. */
function collideMoving(ball: Ball, { mill, gate }: Hole, t: number, events?: Event[]): void {
  if (mill) {
    const front = mill.y + mill.d / 2;
    if (Math.abs(ball.y - front) < 1 && millBlocked(mill, t))
      bounce(ball, mill.x - mill.gap / 2, front, mill.x + mill.gap / 2, front, 0.12, 0, events);
  }
  if (gate && Math.abs(ball.x - gate.x) < 1) {
    const middle = gateY(gate, t);
    const half = gate.len / 2;
    bounce(ball, gate.x, middle - half, gate.x, middle + half, 0.32, gateVY(gate, t), events);
  }
}

function collideBumpers(ball: Ball, { bumpers }: Hole, events?: Event[]): void {
  for (let i = 0; i < bumpers.length; i += 1) {
    const [bx, by, r] = bumpers[i]!;
    const [ex, ey] = [ball.x - bx, ball.y - by];
    const reach = r + BR;
    const d = Math.sqrt(ex * ex + ey * ey);
    if (d >= reach || d <= 1e-6) continue;
    const [nx, ny] = [ex / d, ey / d];
    ball.x = bx + nx * reach;
    ball.y = by + ny * reach;
    const vn = ball.vx * nx + ball.vy * ny;
    if (vn < 0) {
      ball.vx -= 2.1 * vn * nx;
      ball.vy -= 2.1 * vn * ny;
      events?.push({ k: 'bump', v: -vn, i });
    }
    if (Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy) < 3) {
      ball.vx += 2 * nx;
      ball.vy += 2 * ny;
    }
  }
}

/** Speeds the ball up and slows it down: slopes, the cup's pull, grass and sand. */
function accelerate(ball: Ball, hole: Hole, { pullR, pullK }: Skill, dt: number): void {
  const { x, y } = ball;
  let [rest, drag, ax, ay] = [4.2, 0.35, 0, 0];
  for (const sand of hole.sand) if (inEll(sand, x, y)) [rest, drag] = [15, 1.6];
  for (const [left, top, w, h, sx, sy] of hole.slopes)
    if (x > left && x < left + w && y > top && y < top + h) {
      ax += sx;
      ay += sy;
    }
  const [cx, cy] = [hole.cup[0] - x, hole.cup[1] - y];
  const away = Math.sqrt(cx * cx + cy * cy);
  if (away > 0.001 && away < pullR) {
    const isFast = ball.vx * ball.vx + ball.vy * ball.vy >= 36;
    const pull = (pullK * (1 - away / pullR) * (isFast ? 0.4 : 1)) / away;
    ax += pull * cx;
    ay += pull * cy;
  }
  ball.vx += ax * dt;
  ball.vy += ay * dt;
  const speed = Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy);
  if (!speed) return;
  const slower = Math.max(0, speed - (rest + drag * speed) * dt) / speed;
  ball.vx *= slower;
  ball.vy *= slower;
}

/** What the cup does to a ball near it. */
function meetCup(ball: Ball, [cx, cy]: Hole['cup'], events?: Event[]): Outcome {
  const [dx, dy] = [ball.x - cx, ball.y - cy];
  const d = Math.sqrt(dx * dx + dy * dy);
  if (d > 1.2 * CUP_R) {
    ball.lipped = false;
    return undefined;
  }
  const speed = Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy);
  if (d < 0.82 * CUP_R && speed < SINK_V) return 'sunk';
  if (d < 0.9 * CUP_R && speed >= SINK_V && !ball.lipped) {
    ball.lipped = true;
    const turn = ball.vx * dy - ball.vy * dx >= 0 ? 0.35 : -0.35;
    const [cos, sin] = [0.8 * Math.cos(turn), 0.8 * Math.sin(turn)];
    const { vx, vy } = ball;
    ball.vx = vx * cos - vy * sin;
    ball.vy = vx * sin + vy * cos;
    events?.push({ k: 'lip' });
  }
  return undefined;
}

export function stepBall(
  ball: Ball,
  hole: Hole,
  skill: Skill,
  dt: number,
  t: number,
  events?: Event[],
): Outcome {
  accelerate(ball, hole, skill, dt);
  const { x, y } = ball;
  ball.x += ball.vx * dt;
  ball.y += ball.vy * dt;
  for (const seg of hole.segs) collideSeg(ball, seg, events);
  if (hole.mill || hole.gate) collideMoving(ball, hole, t, events);
  collideBumpers(ball, hole, events);
  // However fast it came, it stays on the course.
  if (!inPoly(hole.poly, ball.x, ball.y) || inBlock(hole, ball.x, ball.y, -0.02)) {
    ball.x = x;
    ball.y = y;
    ball.vx *= -0.5;
    ball.vy *= -0.5;
  }
  for (const water of hole.water) if (inEll(water, ball.x, ball.y)) return 'water';
  return meetCup(ball, hole.cup, events);
}

/** A frame's time in steps so small that a fast ball passes through nothing. */
export function advance(
  ball: Ball,
  hole: Hole,
  skill: Skill,
  dt: number,
  t: number,
  events?: Event[],
): Outcome {
  const speed = Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy);
  const steps = Math.min(40, Math.max(1, Math.ceil((speed * dt) / 0.09)));
  for (let step = 0; step < steps; step += 1) {
    const outcome = stepBall(ball, hole, skill, dt / steps, t + (step * dt) / steps, events);
    if (outcome) return outcome;
  }
  return undefined;
}

export interface Shot {
  x: number;
  y: number;
  /** Seconds until it rests. */
  t: number;
  outcome: Outcome;
}

const STEP = 1 / 40;

/** A whole shot that begins at `t0` on the clock. Its way is added to `path`. */
export function simulate(
  hole: Hole,
  skill: Skill,
  x: number,
  y: number,
  angle: number,
  power: number,
  t0: number,
  path?: { x: number; y: number }[],
): Shot {
  const speed = launchSpeed(power);
  const ball: Ball = { x, y, vx: speed * Math.cos(angle), vy: speed * Math.sin(angle), lipped: false };
  path?.push({ x, y });
  let t = 0;
  while (t < 9) {
    const outcome = advance(ball, hole, skill, STEP, t0 + t);
    t += STEP;
    if (path) {
      const last = path.at(-1)!;
      if (Math.hypot(ball.x - last.x, ball.y - last.y) > 0.55) path.push({ x: ball.x, y: ball.y });
    }
    if (outcome === 'sunk') {
      const [cx, cy] = hole.cup;
      path?.push({ x: cx, y: cy });
      return { x: cx, y: cy, t, outcome };
    }
    if (outcome) return { x: ball.x, y: ball.y, t, outcome };
    if ((!ball.vx && !ball.vy) || (path && path.length > 60)) break;
  }
  return { x: ball.x, y: ball.y, t, outcome: undefined };
}
