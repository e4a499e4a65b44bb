// The scene in each frame: clouds drift, the balloons hold the basket over the water, or the waves have it.

import { copy } from '../base/pictures.ts';
import { drawBackdrop } from './backdrop.ts';
import { balloonAt, basketAt, type Layout, SLOTS } from './layout.ts';
import { drawPal, drawPaws } from './pal.ts';
import { balloonPicture, basketPicture, cloudPicture } from './pieces.ts';
import type { Run } from './run.ts';
import { BACK, FRONT, stillFrom, type Wave } from './waves.ts';

type Context = CanvasRenderingContext2D;

/** Where each begins, as shares of its way and of the sky; how large it is, and its speed in widths a second. */
const CLOUDS = [
  { x: 0.08, y: 0.22, s: 1, v: 0.006 },
  { x: 0.5, y: 0.14, s: 0.7, v: 0.004 },
  { x: 0.78, y: 0.32, s: 1.2, v: 0.008 },
  { x: 0.3, y: 0.45, s: 0.6, v: 0.005 },
] as const;
/**
 * Drawn by lot once at load, so that the glints keep their places from frame to frame. x and y are
 * shares of the room they have, w scales the width, and p shifts the twinkling so that they don't
 * all flash together.
 */
const GLINTS = Array.from({ length: 14 }, () => ({
  x: Math.random(),
  y: Math.random(),
  w: 0.3 + 0.7 * Math.random(),
  p: 6 * Math.random(),
}));
const WAVE_STEPS = 32;

function drawClouds(c: Context, { W, sc, waterY }: Layout, t: number): void {
  c.globalAlpha = 0.85;
  for (const { x, y, s, v } of CLOUDS) {
    const w = 0.28 * sc * s;
    // The way is longer than the screen by a cloud's width at either end, so a cloud wraps round
    // only while it is out of sight. With W = 1000 and sc = 500 the first is 140 wide on a way of
    // 1280: it starts at 102.4 − 140 = −37.6 and drifts 6 a second.
    const way = W + 2 * w;
    copy(c, cloudPicture(w), ((x * way + t * v * W) % way) - w, y * waterY);
  }
  c.globalAlpha = 1;
}

/** Everything from a moving line down to where the water is still. */
function wave(c: Context, layout: Layout, now: number, { down, amp, len, speed, color, crest }: Wave): void {
  const { W, sc, waterY } = layout;
  // Two sines, the smaller one running the other way and faster, so the line changes its shape
  // instead of merely sliding along. Together they stray at most 1.4 amp from their middle, which
  // the foot below relies on.
  const height = (x: number) =>
    waterY +
    sc *
      (down +
        amp * Math.sin(x / (len * sc) + speed * now) +
        0.4 * amp * Math.sin(x / (0.43 * len * sc) - 1.3 * speed * now));
  // Leaves an open path for the caller to close or stroke. The first lineTo on an empty path acts
  // as a moveTo.
  const along = () => {
    c.beginPath();
    // One step beyond both edges, for a shake.
    for (let step = -1; step <= WAVE_STEPS + 1; step += 1) {
      const x = (step * W) / WAVE_STEPS;
      c.lineTo(x, height(x));
    }
  };
  along();
  // Below its crests it is a plain rectangle, which is filled far faster.
  const foot = Math.min(stillFrom(layout), Math.ceil(waterY + sc * (down + 1.4 * amp)));
  const step = W / WAVE_STEPS;
  // Closes the moving part down to the foot, one step beyond both edges like the line itself. If
  // the foot is already where still water begins, the rectangle below has no height.
  c.lineTo(W + step, foot);
  c.lineTo(-step, foot);
  c.fillStyle = color;
  c.fill();
  c.fillRect(-step, foot, W + 2 * step, stillFrom(layout) - foot);
  if (!crest) return;
  // The line is traced anew because the filled path also has the two corners at the foot, and a
  // stroke would outline those too.
  along();
  c.lineWidth = Math.max(1, 0.0028 * sc);
  c.strokeStyle = crest;
  c.stroke();
}

/** They twinkle in a cone under the sun that widens towards the viewer. */
function drawGlints(c: Context, { W, H, sc, waterY, sunX }: Layout, t: number): void {
  c.fillStyle = '#fff3cf';
  for (const { x, y, w, p } of GLINTS) {
    // For half of each cycle the sine isn't above zero and the glint is left out, so it fades in,
    // fades out and rests.
    const light = Math.sin(1.6 * t + p);
    if (light <= 0) continue;
    const top = waterY + 0.03 * sc + y * (H - waterY) * 0.5;
    // The share of the screen's width over which glints scatter: about 0.12 at the waterline and
    // 0.37 halfway down the water. The 1 keeps the divisor above zero when there is no water below
    // the line.
    const spread = 0.12 + (0.5 * (top - waterY)) / (H - waterY + 1);
    c.globalAlpha = 0.7 * light;
    c.fillRect(sunX + (x - 0.5) * W * spread, top, 0.04 * sc * w, Math.max(1.5, 0.004 * sc));
  }
  c.globalAlpha = 1;
}

function drawBalloons(c: Context, layout: Layout, run: Run, rim: number): void {
  const { sc, br, bw } = layout;
  // Popped balloons drop out, and so do those whose time to appear hasn't come; the others grow
  // for 0.35 s. Each keeps its slot number, since its place and its string depend on that and not
  // on its position in this list.
  const flying = run.balloons.flatMap(({ color, born, popAt }, slot) => {
    if (popAt >= 0 || run.now <= born) return [];
    const grown = Kit.ease.back(Math.min(1, (run.now - born) / 0.35));
    return { color, slot, grown, at: balloonAt(layout, run, slot) };
  });
  if (run.splashed || !flying.length) return;
  const { x: middle } = basketAt(layout, run);
  // All strings go into one path and are stroked before any balloon, so that the balloons cover
  // their upper ends.
  c.beginPath();
  for (const { slot, grown, at } of flying) {
    const end = middle + 0.16 * bw * SLOTS[slot]![0];
    c.moveTo(at.x, at.y + 1.05 * br * grown);
    c.quadraticCurveTo((at.x + end) / 2 + 0.15 * br, (at.y + rim) / 2, end, rim + 0.02 * bw);
  }
  c.lineWidth = Math.max(1, 0.0025 * sc);
  c.strokeStyle = 'rgba(255,255,255,0.7)';
  c.stroke();
  // Counts what hasn't popped, including balloons still to appear. Counting only the visible ones
  // would make the first balloon of a new word tremble.
  const isLast = run.state === 'play' && run.balloons.filter(({ popAt }) => popAt < 0).length === 1;
  const tremble = isLast ? 0.04 * br * Math.sin(40 * run.now) : 0;
  for (const { color, grown, at } of flying) {
    const r = br * grown;
    // The picture's middle is at (r, 1.05 r), so this puts the balloon's middle on its place. The
    // tremble moves the balloon but not its string.
    const [x, y] = [at.x - r + tremble, at.y - 1.05 * r];
    // A growing balloon is scaled from the full-size picture. Asking for a picture of each passing
    // size would have one painted in nearly every frame.
    if (grown === 1) copy(c, balloonPicture(color, br), x, y);
    else c.drawImage(balloonPicture(color, br), x, y, 2 * r, 2.6 * r);
  }
}

/**
 * Paints from back to front: the basket comes after the back wave and before the front ones, which
 * is what lets it sink into the water. The strings get the same bobbing rim as the basket, so they
 * stay tied to it.
 */
export function drawScene(c: Context, layout: Layout, run: Run, t: number): void {
  const { sc, bw } = layout;
  drawBackdrop(c, layout);
  drawClouds(c, layout, t);
  wave(c, layout, run.now, BACK);
  const { x, y } = basketAt(layout, run);
  const rim = y + 0.005 * sc * Math.sin(1.6 * t);
  drawBalloons(c, layout, run, rim);
  c.save();
  c.translate(Math.round(x), Math.round(rim));
  if (run.splashed) c.rotate(0.06 * Math.sin(2 * t));
  const r = 0.3 * bw;
  // The pal goes before the basket, which hides its lower part, and the paws go after it, so they
  // lie over the rim.
  drawPal(c, r, t, run);
  copy(c, basketPicture(bw), -bw / 2, -0.03 * bw);
  drawPaws(c, r, t, run);
  c.restore();
  for (const front of FRONT) wave(c, layout, run.now, front);
  drawGlints(c, layout, t);
}
