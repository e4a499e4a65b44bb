// What flies over the board: sparks and rings of light.
import { glints } from '../shared/paint/glints.ts';
import { openRings } from '../shared/paint/rings.ts';
import type { Layout } from './layout.ts';

/**
 * Holds one set of sparks and one of rings, shared by the whole game: callers add to them,
 * stepEffects moves both on by dt, and drawEffects paints the sparks over the rings.
 */
const sparks = glints({
  most: 160,
  points: 4,
  inner: 0.22,
  speed: [60, 300],
  up: 60,
  fall: 260,
  life: [0.4, 0.9],
  glow: 'own',
});
const rings = openRings();

export const ring = rings.add;

export function burst({ cs }: Layout, x: number, y: number, n: number, colour: string, speed = 1): void {
  // A cell of 50 gives 8, so sparks of 4 to 9.6; below 37.5 the floor of 6 holds.
  const size = Math.max(6, 0.16 * cs);
  sparks.burst(x, y, n, { colour, size: [0.5 * size, 1.2 * size], speed });
}

export function stepEffects(dt: number): void {
  sparks.step(dt);
  rings.step(dt);
}

export function drawEffects(c: CanvasRenderingContext2D): void {
  rings.draw(c);
  sparks.draw(c);
}
