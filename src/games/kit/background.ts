// The soft moving light behind the games. Soft light needs no detail: it is painted small and stretched.
import { downward, withStops } from '../base/gradients.ts';
import { stretched } from '../base/stretched.ts';
import { size } from './loop.ts';

type Context = CanvasRenderingContext2D;

/** The lights move by a pixel or two in that time, and each frame does a small part of the next picture. */
const stretch = stretched({ coarse: 4, every: 0.25, parts: 15 });

const orbs = Array.from({ length: 9 }, (_, phase) => ({
  x: Math.random(),
  y: Math.random(),
  r: 0.12 + Math.random() * 0.22,
  speed: 0.02 + Math.random() * 0.03,
  phase,
}));

/** The colour with nothing of it left. Fading to plain "transparent" would go through grey. */
function faded(c: Context, colour: string): string {
  c.fillStyle = colour;
  const plain = String(c.fillStyle);
  return plain.startsWith('#') ? `${plain}00` : plain.replace(/[\d.]+\)$/, '0)');
}

function paintLights(c: Context, t: number, top: string, bottom: string, glow: string): void {
  const { width: w, height: h } = c.canvas;
  c.fillStyle = downward(c, 0, h, { 0: top, 1: bottom });
  c.fillRect(0, 0, w, h);
  const end = faded(c, glow);
  for (const { x, y, r, speed, phase } of orbs) {
    const cx = (x + 0.08 * Math.sin(t * speed + phase)) * w;
    const cy = (y + 0.08 * Math.cos(1.3 * t * speed + phase)) * h;
    const reach = r * Math.max(w, h);
    c.fillStyle = withStops(c.createRadialGradient(cx, cy, 0, cx, cy, reach), { 0: glow, 1: end });
    c.fillRect(cx - reach, cy - reach, 2 * reach, 2 * reach);
  }
  // The grain that the engine gives gradients would show as a grid once it is stretched.
  c.filter = 'blur(3px)';
  c.drawImage(c.canvas, 0, 0);
  c.filter = 'none';
}

/** Covers the whole canvas. New colours alone show with the next painting. */
export function background(c: Context, t: number, top: string, bottom: string, glow: string): void {
  stretch(c, size, t, (small) => paintLights(small, t, top, bottom, glow));
}
