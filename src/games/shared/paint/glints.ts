// Small stars that fly off, turn and go out, and the outline of a star.
import { withStops } from '../../base/gradients.ts';
import { copies, copy, pictures } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/** Begins a new path: a star of so many points with its middle at (x, y), the first point upwards. */
export function starPath(
  c: Context,
  x: number,
  y: number,
  points: number,
  outer: number,
  inner: number,
  turn = 0,
): void {
  c.beginPath();
  for (let step = 0; step < 2 * points; step += 1) {
    const angle = turn - Math.PI / 2 + (Math.PI * step) / points;
    const r = step % 2 ? inner : outer;
    c.lineTo(x + r * Math.cos(angle), y + r * Math.sin(angle));
  }
  c.closePath();
}

/** A star of light with four rays. */
export function paintGlint(c: Context, x: number, y: number, s: number, alpha = 1): void {
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha *= alpha;
  c.translate(x, y);
  const glow = c.createRadialGradient(0, 0, 0, 0, 0, 1.3 * s);
  c.fillStyle = withStops(glow, { 0: 'rgba(255,255,255,0.55)', 1: 'rgba(255,255,255,0)' });
  c.fillRect(-1.3 * s, -1.3 * s, 2.6 * s, 2.6 * s);
  c.beginPath();
  c.moveTo(0, -s);
  for (const [x, y] of [
    [0.8 * s, 0],
    [0, s],
    [-0.8 * s, 0],
    [0, -s],
  ] as const)
    c.quadraticCurveTo(0, 0, x, y);
  c.fillStyle = '#fff';
  c.fill();
  c.restore();
}

const glows = pictures(160);
/** Their sizes go in such steps: a picture that is stretched takes ten times as long as one that is copied. */
const STEP = 8;

/** The picture of a soft round light of about that size, and how wide it is. */
export function lightOf(colour: string, size: number): readonly [HTMLCanvasElement, side: number] {
  const side = STEP * Math.max(1, Math.round(size / STEP));
  const made = glows.get(colour, side, side, (p) => {
    const r = side / 2;
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0, r, r, r), {
      0: Kit.rgba(Kit.shade(colour, 0.5), 1),
      0.3: Kit.rgba(colour, 0.45),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(0, 0, side, side);
  });
  return [made, side];
}

/** A soft round light of about that size; the caller sets how it is laid over what is there. */
export function softLight(c: Context, colour: string, x: number, y: number, size: number): void {
  const [made, side] = lightOf(colour, size);
  copy(c, made, x - side / 2, y - side / 2);
}

interface Kind {
  /** How many there may be at once. */
  most: number;
  points: number;
  /** The inner radius, as a share of the outer one. */
  inner: number;
  /** Page pixels a second, and how they fall. */
  speed: readonly [low: number, high: number];
  up: number;
  fall: number;
  /** Seconds. */
  life: readonly [low: number, high: number];
  /** The colour of the light round each, if it has one; with "own" the light has the burst's colour, the star is white. */
  glow?: string;
}

interface Glint {
  x: number;
  y: number;
  vx: number;
  vy: number;
  age: number;
  life: number;
  size: number;
  turn: number;
  colour: string;
}

interface Burst {
  colour: string;
  /** Outer radii, in page pixels. */
  size: readonly [low: number, high: number];
  speed?: number;
}

const between = ([low, high]: readonly [number, number]) => low + Math.random() * (high - low);

export function glints({ most, points, inner, speed, up, fall, life, glow }: Kind) {
  let all: Glint[] = [];
  return {
    burst(x: number, y: number, n: number, { colour, size, speed: faster = 1 }: Burst): void {
      for (let left = Math.min(n, most - all.length); left > 0; left -= 1) {
        const angle = Math.random() * 2 * Math.PI;
        const v = between(speed) * faster;
        all.push({
          x,
          y,
          vx: v * Math.cos(angle),
          vy: v * Math.sin(angle) - up * faster,
          age: 0,
          life: between(life),
          size: between(size),
          turn: 3 * Math.random(),
          colour,
        });
      }
    },
    step(dt: number): void {
      for (const one of all) {
        one.age += dt;
        one.vx *= 1 - 2 * dt;
        one.vy = one.vy * (1 - 2 * dt) + fall * dt;
        one.x += one.vx * dt;
        one.y += one.vy * dt;
        one.turn += 4 * dt;
      }
      all = all.filter(({ age, life }) => age <= life);
    },
    draw(c: Context): void {
      if (!all.length) return;
      c.save();
      const isOwn = glow === 'own';
      if (glow) {
        c.globalCompositeOperation = 'lighter';
        copies(c, (put) => {
          for (const { x, y, age, life, size, colour } of all) {
            const k = age / life;
            const wide = 4.6 * size * (1 - 0.6 * k);
            c.globalAlpha = 1 - k;
            put(lightOf(isOwn ? colour : glow, wide)[0], x - wide / 2, y - wide / 2);
          }
        });
      }
      for (const { x, y, age, life, size, turn, colour } of all) {
        const k = age / life;
        const r = size * (1 - 0.6 * k);
        c.globalAlpha = 1 - k;
        c.fillStyle = isOwn ? '#fff' : colour;
        starPath(c, x, y, points, r, inner * r, turn);
        c.fill();
      }
      c.restore();
    },
  };
}

/** Four-pointed stars of light that spring up and fall, as many as a busy moment needs. */
export const sparkles = (glow: string) =>
  glints({
    most: 140,
    points: 4,
    inner: 0.24,
    speed: [80, 300],
    up: 120,
    fall: 420,
    life: [0.45, 0.9],
    glow,
  });
