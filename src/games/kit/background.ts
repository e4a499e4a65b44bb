// The soft moving light behind the games. Soft light needs no detail: it is painted small and stretched.
import { downward, withStops } from '../shared/gradients.ts';
import { copy, picture } from '../shared/pictures.ts';
import { size } from './loop.ts';

type Context = CanvasRenderingContext2D;

/** The small picture has a sixteenth of the canvas's area. */
const COARSE = 4;
const REPAINT_S = 0.12;
/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;
/** Stretching a whole picture takes longer than all else in a frame, so each frame stretches a part of the next. */
const PARTS = 6;

const orbs = Array.from({ length: 9 }, (_, phase) => ({
  x: Math.random(),
  y: Math.random(),
  r: 0.12 + Math.random() * 0.22,
  speed: 0.02 + Math.random() * 0.03,
  phase,
}));

let width = -1;
let height = -1;
let paintedAt = -1;
let small: HTMLCanvasElement;
/** What is shown, and the next one with the number of its parts that are done. */
let shown: HTMLCanvasElement;
let next: HTMLCanvasElement;
let done = PARTS;

/** The colour with nothing of it left. Fading to plain "transparent" would go through grey. */
function faded(c: Context, colour: string): string {
  c.fillStyle = colour;
  const plain = String(c.fillStyle);
  return plain.startsWith('#') ? `${plain}00` : plain.replace(/[\d.]+\)$/, '0)');
}

function paintLights(t: number, top: string, bottom: string, glow: string): void {
  const { width: w, height: h } = small;
  const c = small.getContext('2d') as Context;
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
  c.drawImage(small, 0, 0);
  c.filter = 'none';
}

function stretch(from: number, to: number): void {
  const c = next.getContext('2d') as Context;
  const [w, h] = [width + 2 * OVERHANG, height + 2 * OVERHANG];
  c.save();
  c.beginPath();
  c.rect(0, Math.floor((from / PARTS) * h), w, Math.ceil(h / PARTS) * (to - from) + 1);
  c.clip();
  c.drawImage(small, 0, 0, w, h);
  c.restore();
}

function resize(): void {
  [width, height] = [size.W, size.H];
  const empty = (w: number, h: number, ratio?: number) => picture(w, h, () => {}, ratio, false);
  small = empty(Math.round(width / COARSE), Math.round(height / COARSE), 1);
  shown = empty(width + 2 * OVERHANG, height + 2 * OVERHANG);
  next = empty(width + 2 * OVERHANG, height + 2 * OVERHANG);
}

/** Covers the whole canvas. New colours alone show with the next painting. */
export function background(c: Context, t: number, top: string, bottom: string, glow: string): void {
  const isNew = width !== size.W || height !== size.H;
  if (isNew) resize();
  if (isNew || t < paintedAt) {
    paintLights(t, top, bottom, glow);
    stretch(0, PARTS);
    [shown, next, done, paintedAt] = [next, shown, PARTS, t];
  } else if (done < PARTS) {
    stretch(done, done + 1);
    done += 1;
    if (done === PARTS) [shown, next] = [next, shown];
  } else if (t - paintedAt > REPAINT_S) {
    paintLights(t, top, bottom, glow);
    [done, paintedAt] = [0, t];
  }
  copy(c, shown, -OVERHANG, -OVERHANG);
}
