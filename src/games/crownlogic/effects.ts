// What floats over the board: golden dust, glints, and rings of light.
import { glints, softLight } from '../shared/glints.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

const GLOW = '#ffc95c';
const RING_S = 0.55;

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
let rings: { x: number; y: number; colour: string; size: number; age: number }[] = [];

/** Places are shares of the canvas. */
const dust = Array.from({ length: 30 }, () => ({
  x: Math.random(),
  y: Math.random(),
  rise: 0.004 + 0.01 * Math.random(),
  size: 3 + 7 * Math.random(),
  phase: 6 * Math.random(),
}));

export function glintBurst({ cs }: Layout, x: number, y: number, n: number, speed = 1): void {
  const size = Math.max(6, 0.13 * cs);
  sparks.burst(x, y, n, { colour: '#fff6dc', size: [0.42 * size, 1.12 * size], speed });
}

/** The size is in cells. */
export const ring = (x: number, y: number, colour: string, size = 1): void =>
  void rings.push({ x, y, colour, size, age: 0 });

export function stepEffects(dt: number): void {
  sparks.step(dt);
  for (const one of rings) one.age += dt;
  rings = rings.filter(({ age }) => age <= RING_S);
  for (const mote of dust) {
    mote.y -= mote.rise * dt;
    mote.x += 0.036 * dt * Math.sin(mote.phase + 6 * mote.y);
    if (mote.y < -0.05) Object.assign(mote, { x: Math.random(), y: 1.05 });
  }
}

export function drawEffects(c: Context, t: number, { cs }: Layout): void {
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, size, phase } of dust) {
    c.globalAlpha = 0.3 + 0.3 * Math.sin(1.5 * t + phase);
    softLight(c, GLOW, x * Kit.W, y * Kit.H, 2 * size);
  }
  for (const { x, y, colour, size, age } of rings) {
    const k = age / RING_S;
    c.globalAlpha = 1 - k;
    c.strokeStyle = colour;
    c.lineWidth = Math.max(2, 0.1 * cs * (1 - k));
    c.beginPath();
    c.arc(x, y, cs * size * (0.3 + 0.9 * Kit.ease.out(k)), 0, 2 * Math.PI);
    c.stroke();
  }
  c.restore();
  sparks.draw(c);
}
