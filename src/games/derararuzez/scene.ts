// An evening garden: the moon over misty hills, raked sand, bamboo and paper lanterns, and the mat for the tiles.

import { nextRandom } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';

/**
 * Paints the still pictures behind the game straight onto a canvas. paintGarden works from back to
 * front, sky, hills, sand, bamboo and lanterns, and lays a dark rim over all of it, so the order
 * of its calls decides what covers what. Most measures are shares of the width and height, which
 * lets the same garden fill a canvas of any shape. The mist and the mat are separate pictures with
 * their own entry points.
 */
type Context = CanvasRenderingContext2D;

const SEED = 7;
/** In shares of the canvas, with the size as a share of its shorter side. */
export const LANTERNS = [
  { x: 0.135, y: 0.3, size: 0.075 },
  { x: 0.865, y: 0.34, size: 0.068 },
] as const;

export const MIST = [680, 150] as const;
export function paintMist(c: Context): void {
  const [w, h] = MIST;
  // The scale makes the picture 2 by 2 units, so the round gradient of radius 1 is stretched into
  // an ellipse that just touches the edges.
  c.scale(w / 2, h / 2);
  c.fillStyle = withStops(c.createRadialGradient(1, 1, 0, 1, 1, 1), {
    0: 'rgba(220,255,240,0.5)',
    1: 'rgba(220,255,240,0)',
  });
  c.fillRect(0, 0, 2, 2);
}

function paintSky(c: Context, W: number, H: number): void {
  c.fillStyle = downward(c, 0, H, { 0: '#0a3530', 0.5: '#1a5a4b', 1: '#071d18' });
  c.fillRect(0, 0, W, H);
  const [x, y] = [0.8 * W, 0.21 * H];
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.6 * Math.min(W, H)), {
    0: 'rgba(255,244,210,0.42)',
    0.2: 'rgba(255,244,210,0.2)',
    1: 'rgba(255,244,210,0)',
  });
  c.fillRect(0, 0, W, H);
  c.beginPath();
  c.arc(x, y, 0.055 * Math.min(W, H), 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,248,222,0.88)';
  c.fill();
}

function paintHills(c: Context, W: number, H: number): void {
  // The far hill comes first and each nearer one covers its foot. The base line sinks from 0.42 to
  // 0.53 to 0.64 of the height while the hills grow flatter.
  for (const [k, colour] of ['#2f7563', '#225e4d', '#17483b'].entries()) {
    const high = H * (0.12 - 0.025 * k);
    const ridge = (x: number) =>
      H * (0.42 + 0.11 * k) -
      high * (0.5 + 0.5 * Math.sin((Math.PI * (1.6 + 0.7 * k) * x) / W + 1.7 * k)) -
      0.012 * H * Math.sin(0.011 * x + 2 * k);
    c.beginPath();
    c.moveTo(0, H);
    // Going 8 pixels past the edge keeps the ridge unbroken at the right, also where the width is
    // no multiple of 8.
    for (let x = 0; x <= W + 8; x += 8) c.lineTo(x, ridge(x));
    c.lineTo(W + 8, H);
    const top = H * (0.3 + 0.11 * k);
    c.fillStyle = downward(c, top, top + 0.3 * H, {
      0: Kit.shade(colour, 0.14),
      1: Kit.shade(colour, -0.25),
    });
    c.fill();
    c.save();
    // The haze is a wide stroke just under the ridge. Without the clip its upper half would spill
    // into the sky.
    c.clip();
    c.lineWidth = 0.05 * H;
    c.strokeStyle = 'rgba(210,255,238,0.05)';
    for (const down of [0.01, 0.025]) {
      c.beginPath();
      for (let x = 0; x <= W + 8; x += 8) c.lineTo(x, ridge(x) + down * H);
      c.stroke();
    }
    c.restore();
  }
}

function paintSand(c: Context, W: number, H: number): void {
  c.fillStyle = downward(c, 0.8 * H, H, { 0: '#5d7a62', 0.3: '#3c5a48', 1: '#182c24' });
  c.fillRect(0, 0.8 * H, W, 0.2 * H);
  for (let arc = 0; arc < 9; arc += 1) {
    for (const [down, colour] of [
      [0, 'rgba(240,255,235,0.16)'],
      [3, 'rgba(0,20,12,0.28)'],
    ] as const) {
      c.save();
      c.beginPath();
      c.rect(0, 0.8 * H, W, 0.2 * H);
      c.clip();
      c.beginPath();
      c.ellipse(W / 2, 1.25 * H + down, W * (0.3 + 0.08 * arc), H * (0.27 + 0.035 * arc), 0, 0, 2 * Math.PI);
      c.lineWidth = 2;
      c.strokeStyle = colour;
      c.stroke();
      c.restore();
    }
  }
}

function paintSpray(c: Context, random: () => number, w: number, colour: string): void {
  const side = random() < 0.5 ? -1 : 1;
  for (let leaf = 3 + Math.floor(3 * random()); leaf > 0; leaf -= 1) {
    const long = w * (3 + 2.4 * random());
    c.save();
    // The half turn for the left side mirrors the direction, so leaves on both sides point
    // outwards and down.
    c.rotate(side * (0.25 + 0.9 * random()) + (side < 0 ? Math.PI : 0));
    c.beginPath();
    c.moveTo(0, 0);
    c.quadraticCurveTo(0.4 * long, -0.16 * long, long, 0);
    c.quadraticCurveTo(0.4 * long, 0.1 * long, 0, 0);
    c.fillStyle = Kit.shade(colour, 0.3 * random() - 0.1);
    c.fill();
    c.restore();
  }
}

function paintBamboo(c: Context, W: number, H: number): void {
  // The state starts from the same seed on each call, so a repaint doesn't shuffle the garden. One
  // more or one less call of random changes everything drawn after it.
  const state = { seed: SEED };
  const random = () => nextRandom(state);
  const wide = Math.max(8, 0.016 * W);
  // The dark, thinner stalks stand first in the list and so end up behind the bright ones.
  const stalks = [
    [0.03, 0.8, '#123f33'],
    [0.1, 0.6, '#123f33'],
    [0.9, 0.8, '#123f33'],
    [0.975, 0.6, '#123f33'],
    [0.012, 1, '#3f8f4e'],
    [0.06, 1, '#4d9c55'],
    [0.94, 1, '#4d9c55'],
    [0.99, 1, '#3f8f4e'],
  ] as const;
  for (const [at, share, colour] of stalks) {
    const w = wide * share;
    const lean = (random() - 0.5) * 0.03 * W;
    let y = 1.03 * H;
    for (let joint = 0; y > -0.1 * H; joint += 1) {
      const high = H * (0.11 + 0.05 * random());
      // The lean grows from nothing at the bottom edge to its full width at the top. The rotation
      // by lean / H tilts each piece to match, since for so small a slope the angle and its
      // tangent are nearly equal.
      const x = at * W + lean * (1 - y / H);
      c.save();
      c.translate(x, y);
      c.rotate(lean / H);
      c.fillStyle = sideways(c, -w / 2, w / 2, {
        0: Kit.shade(colour, -0.25),
        0.3: Kit.shade(colour, 0.35),
        0.6: colour,
        1: Kit.shade(colour, -0.5),
      });
      // Each piece ends 2 pixels short of the next joint, which leaves a thin seam. The wider knob
      // at its own foot is painted over it with the same gradient.
      Kit.roundRect(c, -w / 2, -high + 2, w, high - 2, 0.2 * w);
      c.fill();
      Kit.roundRect(c, -0.6 * w, -0.16 * w, 1.2 * w, 0.3 * w, 0.15 * w);
      c.fill();
      // The two lowest joints stay bare, and they draw no random number for leaves either.
      if (joint >= 2 && random() < 0.55) paintSpray(c, random, w, colour);
      c.restore();
      y -= high;
    }
  }
}

function paintLantern(c: Context, x: number, y: number, s: number): void {
  c.strokeStyle = '#1c120a';
  c.lineWidth = Math.max(1.5, 0.03 * s);
  c.beginPath();
  c.moveTo(x, 0);
  c.lineTo(x, y - s);
  c.stroke();
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 2.6 * s), {
    0: 'rgba(255,180,80,0.6)',
    0.4: 'rgba(255,160,70,0.24)',
    1: 'rgba(255,150,60,0)',
  });
  c.fillRect(x - 2.6 * s, y - 2.6 * s, 5.2 * s, 5.2 * s);
  const body = () => {
    c.beginPath();
    c.ellipse(x, y, 0.78 * s, 0.9 * s, 0, 0, 2 * Math.PI);
  };
  body();
  c.fillStyle = withStops(c.createRadialGradient(x, y + 0.1 * s, 0, x, y, s), {
    0: '#fff0b0',
    0.35: '#ffb04a',
    0.8: '#e8581e',
    1: '#a8300c',
  });
  c.fill();
  c.save();
  // The body is still the current path after the fill, so it serves as the clip for the ribs.
  c.clip();
  c.lineWidth = Math.max(1, 0.025 * s);
  c.strokeStyle = 'rgba(120,30,0,0.4)';
  for (const rib of [0.2, 0.45, 0.66]) {
    c.beginPath();
    // All ribs have the full height of the body and differ in width, so they meet at the top and
    // bottom like the wires of a paper lantern.
    c.ellipse(x, y, rib * s, 0.9 * s, 0, 0, 2 * Math.PI);
    c.stroke();
  }
  c.restore();
  const cap = (top: number, w: number) => {
    Kit.roundRect(c, x - w / 2, top, w, 0.16 * s, 0.04 * s);
    c.fillStyle = sideways(c, x - w / 2, x + w / 2, { 0: '#8a5a10', 0.35: '#ffe08a', 1: '#7a4a08' });
    c.fill();
  };
  cap(y - 1.0 * s, 0.7 * s);
  cap(y + 0.84 * s, 0.7 * s);
  c.strokeStyle = '#d62a2a';
  c.lineWidth = Math.max(1.5, 0.05 * s);
  for (const lean of [-0.08, -0.03, 0.03, 0.08]) {
    c.beginPath();
    // The threads start closer together than they end, which fans the tassel out.
    c.moveTo(x + 0.4 * lean * s, y + s);
    c.lineTo(x + lean * s, y + 1.55 * s);
    c.stroke();
  }
}

export function paintGarden(c: Context, W: number, H: number): void {
  paintSky(c, W, H);
  paintHills(c, W, H);
  paintSand(c, W, H);
  paintBamboo(c, W, H);
  // On a canvas of 1600 by 900 the first lantern hangs at 216, 270 with a size of 67.5.
  for (const { x, y, size } of LANTERNS) paintLantern(c, x * W, y * H, size * Math.min(W, H));
  const [x, far] = [W / 2, Math.max(W, H)];
  const dim = c.createRadialGradient(x, 0.48 * H, 0.35 * Math.min(W, H), x, H / 2, 0.75 * far);
  c.fillStyle = withStops(dim, { 0: 'rgba(0,8,6,0)', 1: 'rgba(0,8,6,0.6)' });
  c.fillRect(0, 0, W, H);
}

/** A lacquered frame with a line of gold, and felt in it. */
export function paintMat(c: Context, { x, y, w, h }: Rect, frame: number): void {
  const r = 1.6 * frame;
  // The shadow belongs to the outer plate alone; restoring the state keeps it off the rim and the
  // felt.
  c.save();
  castShadow(c, 'rgba(0,0,0,0.7)', 2.4 * frame, 0.9 * frame);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = downward(c, y, y + h, { 0: '#5a2a1c', 0.5: '#3a160e', 1: '#240b06' });
  c.fill();
  c.restore();
  Kit.roundRect(c, x + 1.5, y + 1.5, w - 3, h - 3, r);
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,200,160,0.35)';
  c.stroke();
  const [left, top, wide, high] = [x + frame, y + frame, w - 2 * frame, h - 2 * frame];
  Kit.roundRect(c, left, top, wide, high, 0.8 * frame);
  const [cx, cy] = [x + w / 2, y + h / 2];
  const far = 0.6 * Math.hypot(w, h);
  c.fillStyle = withStops(c.createRadialGradient(cx, cy, 0, cx, cy, far), { 0: '#2a8068', 1: '#0d3a2e' });
  c.fill();
  c.save();
  c.clip();
  c.lineWidth = 1;
  c.strokeStyle = 'rgba(255,255,255,0.035)';
  c.beginPath();
  // The lines rise to the right at 45 degrees, so the first has to start a full height left of the
  // felt to reach its upper left corner. The clip trims what sticks out.
  for (let at = left - high; at < left + wide; at += 14) {
    c.moveTo(at, top + high);
    c.lineTo(at + high, top);
  }
  c.stroke();
  // The frame's shadow on the felt.
  castShadow(c, 'rgba(0,0,0,0.7)', 1.2 * frame, 0.4 * frame);
  // The stroke is 12 wide and its middle runs 6 outside the felt, so its inner edge lies on the
  // felt's edge. The clip hides the black line itself and lets only its shadow fall inwards.
  Kit.roundRect(c, left - 6, top - 6, wide + 12, high + 12, 0.8 * frame);
  c.lineWidth = 12;
  c.strokeStyle = '#000';
  c.stroke();
  c.restore();
  // Drawn after the clip is gone, so that both halves of the gold line show.
  Kit.roundRect(c, left, top, wide, high, 0.8 * frame);
  c.lineWidth = Math.max(2, 0.12 * frame);
  c.strokeStyle = '#d9ac4c';
  c.stroke();
}
