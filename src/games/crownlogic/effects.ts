// What floats over the board: golden dust, glints, and rings of light.
import { glints } from '../shared/paint/glints.ts';
import { drawMotes } from '../shared/paint/motes.ts';
import { openRings } from '../shared/paint/rings.ts';
import type { Layout } from './layout.ts';

/**
 * Holds the dust, sparks and rings as one set for the whole module, so whatever is added from
 * anywhere is moved and drawn together. stepEffects moves them on by dt, and drawEffects paints
 * them without changing them, dust lowest and sparks on top.
 */
type Context = CanvasRenderingContext2D;

const GLOW = '#ffc95c';

const sparks = glints({
  most: 160,
  points: 4,
  inner: 0.32,
  speed: [50, 270],
  up: 50,
  fall: 220,
  life: [0.45, 0.95],
  glow: GLOW,
});
const rings = openRings();

/** Places are shares of the canvas. */
const dust = Array.from({ length: 30 }, () => ({
  x: Math.random(),
  y: Math.random(),
  rise: 0.004 + 0.01 * Math.random(),
  size: 3 + 7 * Math.random(),
  phase: 6 * Math.random(),
}));

export function glintBurst({ cs }: Layout, x: number, y: number, n: number, speed = 1): void {
  // Sparks grow with the cells but never fall below a base of 6; a cell of 60 gives 7.8.
  const size = Math.max(6, 0.13 * cs);
  sparks.burst(x, y, n, { colour: '#fff6dc', size: [0.42 * size, 1.12 * size], speed });
}

/** Its reach is in page pixels. */
export const ring = rings.add;

export function stepEffects(dt: number): void {
  sparks.step(dt);
  rings.step(dt);
  for (const mote of dust) {
    mote.y -= mote.rise * dt;
    // The sideways drift depends on the mote's own height, so each one winds its way up instead of
    // rising straight.
    mote.x += 0.036 * dt * Math.sin(mote.phase + 6 * mote.y);
    // A mote that has left the top starts again below the bottom edge at a new x, both out of
    // sight, so no jump is seen.
    if (mote.y < -0.05) Object.assign(mote, { x: Math.random(), y: 1.05 });
  }
}

export function drawEffects(c: Context, t: number): void {
  drawMotes(
    c,
    dust.map(({ x, y, size, phase }) => ({
      colour: GLOW,
      x: x * Kit.W,
      y: y * Kit.H,
      size: 2 * size,
      alpha: 0.3 + 0.3 * Math.sin(1.5 * t + phase),
    })),
  );
  rings.draw(c);
  sparks.draw(c);
}
