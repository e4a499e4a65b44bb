// Balls in a jar. Each step moves them, pushes apart what overlaps, lets friction hold what is pressed together, and
// joins equal ones that touch. The order of all this decides whether a pile comes to rest: keep it.

/** The jar in units of its own: its inner width and height, with y downwards from its open top. */
export const [JAR_W, JAR_H] = [440, 560] as const;
export const STEP_S = 1 / 120;
const GRAVITY = 1500;
const PASSES = 8;
const FASTEST = 1300;
/** Friction: what is moved less than the first share of the overlap sticks; the rest slides. */
const [STICK, SLIDE] = [0.35, 0.2] as const;
const GROW_S = 0.16;
/** Equal balls join from this distance on. */
const NEAR = 1.5;

export const SIZES = [17, 23, 30, 38, 46, 55, 64, 74, 85, 97, 110] as const;
export const LARGEST = SIZES.length - 1;

export interface Ball {
  id: number;
  level: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Smaller than its level's while it grows. */
  r: number;
  /** From 0 to 1. */
  grown: number;
  /** Radians, and radians a second. */
  angle: number;
  spin: number;
  /** Times on the game's clock. */
  born: number;
  joined: number;
  landed: number;
  /** How hard it last landed, from 0 to 1. */
  impact: number;
}

interface Moving extends Ball {
  /** Where the step began, and the speed with which it fell. */
  px: number;
  py: number;
  fell: number;
  touches: boolean;
  onFloor: boolean;
  depth: number;
}

/** Two balls that joined. Without a ball that came of them, they were the largest. */
export interface Joined {
  level: number;
  x: number;
  y: number;
  made?: Ball;
}

export interface World {
  readonly balls: readonly Ball[];
  add(level: number, x: number, y: number, vy?: number): Ball;
  /** One step of `STEP_S`; `time` is the game's clock. */
  step(time: number): Joined[];
  clear(): void;
}

const easeOut = (t: number) => 1 - (1 - t) ** 3;
const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

export function openWorld(random: () => number): World {
  let balls: Moving[] = [];
  let lastId = 0;
  let clock = 0;
  /** The contacts of one step: two balls each, and the direction between them with the overlap. */
  const pairs: Moving[] = [];
  const normals: number[] = [];

  function add(level: number, x: number, y: number, vy = 0): Moving {
    lastId += 1;
    const ball: Moving = {
      id: lastId,
      level,
      x,
      y,
      vx: 0,
      vy,
      r: SIZES[level]!,
      grown: 1,
      angle: 0.6 * random() - 0.3,
      spin: 0,
      born: clock,
      joined: Number.NEGATIVE_INFINITY,
      landed: Number.NEGATIVE_INFINITY,
      impact: 0,
      px: x,
      py: y,
      fell: 0,
      touches: false,
      onFloor: false,
      depth: 0,
    };
    balls.push(ball);
    return ball;
  }

  function fall(ball: Moving): void {
    if (ball.grown < 1) {
      ball.grown = Math.min(1, ball.grown + STEP_S / GROW_S);
      ball.r = SIZES[ball.level]! * (0.55 + 0.45 * easeOut(ball.grown));
    }
    ball.vy += GRAVITY * STEP_S;
    ball.fell = ball.vy;
    const speed = Math.hypot(ball.vx, ball.vy);
    if (speed > FASTEST) {
      ball.vx *= FASTEST / speed;
      ball.vy *= FASTEST / speed;
    }
    ball.px = ball.x;
    ball.py = ball.y;
    ball.x += ball.vx * STEP_S;
    ball.y += ball.vy * STEP_S;
    ball.touches = ball.onFloor = false;
  }

  function part(isFirst: boolean): void {
    for (let first = 0; first < balls.length; first += 1) {
      const a = balls[first]!;
      for (let second = first + 1; second < balls.length; second += 1) {
        const b = balls[second]!;
        const [dx, dy, reach] = [b.x - a.x, b.y - a.y, a.r + b.r];
        if (dx > reach || dx < -reach || dy > reach || dy < -reach) continue;
        const square = dx * dx + dy * dy;
        if (square >= reach * reach) continue;
        const far = Math.sqrt(square) || 0.001;
        const [nx, ny] = square <= 1e-9 ? [0, 1] : [dx / far, dy / far];
        const overlap = reach - far;
        const [ma, mb] = [a.r * a.r, b.r * b.r];
        const [pa, pb] = [(overlap * mb) / (ma + mb), (overlap * ma) / (ma + mb)];
        a.x -= nx * pa;
        a.y -= ny * pa;
        b.x += nx * pb;
        b.y += ny * pb;
        a.touches = b.touches = true;
        if (!isFirst) continue;
        pairs.push(a, b);
        normals.push(nx, ny, overlap);
      }
    }
    for (const ball of balls) {
      const { r } = ball;
      const inside = clamp(ball.x, r, JAR_W - r);
      if (inside !== ball.x) {
        ball.x = inside;
        ball.touches = true;
      }
      if (ball.y <= JAR_H - r) continue;
      if (isFirst) ball.depth = ball.y - (JAR_H - r);
      ball.y = JAR_H - r;
      ball.touches = ball.onFloor = true;
    }
  }

  function rub(): void {
    for (let contact = 0; contact < pairs.length / 2; contact += 1) {
      const [a, b] = [pairs[2 * contact]!, pairs[2 * contact + 1]!];
      const [nx, ny, overlap] = [normals[3 * contact]!, normals[3 * contact + 1]!, normals[3 * contact + 2]!];
      const [mx, my] = [b.x - b.px - (a.x - a.px), b.y - b.py - (a.y - a.py)];
      const along = mx * nx + my * ny;
      const [tx, ty] = [mx - along * nx, my - along * ny];
      const shift = Math.hypot(tx, ty);
      if (shift < 1e-9) continue;
      const share = shift < STICK * overlap ? 1 : Math.min(1, (SLIDE * overlap) / shift);
      const [ma, mb] = [a.r * a.r, b.r * b.r];
      const [fa, fb] = [(share * mb) / (ma + mb), (share * ma) / (ma + mb)];
      a.x += tx * fa;
      a.y += ty * fa;
      b.x -= tx * fb;
      b.y -= ty * fb;
    }
    pairs.length = normals.length = 0;
    for (const ball of balls) {
      if (!ball.onFloor) continue;
      const dx = ball.x - ball.px;
      if (Math.abs(dx) < STICK * ball.depth) ball.x = ball.px;
      else ball.x -= Math.sign(dx) * Math.min(Math.abs(dx), SLIDE * ball.depth);
      ball.depth = 0;
    }
  }

  function settle(ball: Moving): void {
    ball.vx = (ball.x - ball.px) / STEP_S;
    ball.vy = (ball.y - ball.py) / STEP_S;
    const hit = ball.fell - ball.vy;
    if (hit > 300 && clock - ball.landed > 0.3) {
      ball.landed = clock;
      ball.impact = Math.min(1, hit / 900);
    }
    if (ball.onFloor) ball.vx *= 1 - 6 * STEP_S;
    if (ball.touches) {
      ball.vx *= 1 - 1.5 * STEP_S;
      ball.vy *= 1 - 0.5 * STEP_S;
      ball.spin += 0.15 * (ball.vx / ball.r - ball.spin);
      if (ball.vx * ball.vx + ball.vy * ball.vy < 4) ball.vx = ball.vy = 0;
    } else ball.spin *= 0.995;
    ball.angle += ball.spin * STEP_S;
  }

  function join(): Joined[] {
    const taken = new Set<Moving>();
    const found: [Moving, Moving][] = [];
    for (const [place, a] of balls.entries()) {
      if (taken.has(a)) continue;
      for (let other = place + 1; other < balls.length; other += 1) {
        const b = balls[other]!;
        if (b.level !== a.level || taken.has(b)) continue;
        if (Math.hypot(b.x - a.x, b.y - a.y) > a.r + b.r + NEAR) continue;
        taken.add(a).add(b);
        found.push([a, b]);
        break;
      }
    }
    if (!found.length) return [];
    balls = balls.filter((ball) => !taken.has(ball));
    return found.map(([a, b]) => {
      const { level } = a;
      const [x, y] = [(a.x + b.x) / 2, (a.y + b.y) / 2];
      if (level === LARGEST) return { level, x, y };
      // It never starts downwards, and always hops.
      const made = add(level + 1, x, y, Math.min(0, (a.vy + b.vy) / 2) - 60);
      Object.assign(made, { vx: (a.vx + b.vx) / 2, grown: 0, r: 0.55 * SIZES[level + 1]!, joined: clock });
      return { level, x, y, made };
    });
  }

  return {
    get balls() {
      return balls;
    },
    add,
    step(time) {
      clock = time;
      for (const ball of balls) fall(ball);
      for (let pass = 0; pass < PASSES; pass += 1) part(pass === 0);
      rub();
      for (const ball of balls) settle(ball);
      return join();
    },
    clear() {
      balls = [];
    },
  };
}
