// Sparks that fly from the marks and along the winning line. Their places are measured from the board's centre, so that
// they move with it.
import { copies } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { starOf } from './pictures.ts';

interface Sparkle extends Point {
  vx: number;
  vy: number;
  age: number;
  life: number;
  size: number;
  colour: string;
}

/** The line leaves no more than these. */
const MOST = 140;
let all: Sparkle[] = [];

export const clearSparkles = (): void => {
  all = [];
};
export const isRoomForSparkles = (): boolean => all.length < MOST;

/** `spread` is their speed, in pixels a second. */
export function addSparkles(
  { x, y }: Point,
  colour: string,
  count: number,
  spread: number,
  cell: number,
): void {
  for (let index = 0; index < count; index += 1) {
    const angle = 2 * Math.PI * Math.random();
    const speed = spread * (0.6 + 1.6 * Math.random());
    all.push({
      x,
      y,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      age: 0,
      life: 0.5 + 0.6 * Math.random(),
      size: cell * (0.18 + 0.22 * Math.random()),
      colour,
    });
  }
}

export function moveSparkles(dt: number): void {
  all = all.filter(({ age, life }) => age + dt < life);
  for (const one of all) {
    one.age += dt;
    one.x += one.vx * dt;
    one.y += one.vy * dt;
    one.vx *= 1 - 2.5 * dt;
    one.vy = one.vy * (1 - 2.5 * dt) + 40 * dt;
  }
}

export function drawSparkles(c: CanvasRenderingContext2D, centre: Point, scale: number): void {
  copies(c, (put) => {
    for (const { x, y, age, life, size, colour } of all) {
      const k = age / life;
      const grown = k < 0.2 ? k / 0.2 : 1 - (0.7 * (k - 0.2)) / 0.8;
      const star = starOf(colour, size * grown * scale);
      if (!star) continue;
      const half = star.s / 2;
      c.globalAlpha = 1 - k * k;
      put(star.made, centre.x + x * scale - half, centre.y + y * scale - half);
    }
  });
  c.globalAlpha = 1;
}
