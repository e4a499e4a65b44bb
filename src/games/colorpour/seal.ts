// A tube of one colour is sealed: a cork, a gold ribbon with a star, and a soft light of its own colour.
import { now } from '../base/clock.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { glints, paintGlint, softLight, starPath } from '../shared/paint/glints.ts';
import type { Shape } from './glass.ts';

/**
 * Draws the seal on a full tube in layers, with positions counted from the middle of the tube's
 * mouth. The cork, the ribbon and the flash of the star are pictures made at the tube's size and
 * copied into place, while the light is painted straight onto the canvas. Both draw functions
 * reckon their progress from `since` and the clock, so they keep no state between frames. The
 * sparks are the exception: burstSeal adds them to a shared set that moves only through stepSparks
 * and shows only through drawSparks.
 */
type Context = CanvasRenderingContext2D;

const baked = pictures(8);
const SPARKS = 14;
const LIT_S = 0.8;

const sparks = glints({
  most: 90,
  points: 4,
  inner: 0.16,
  speed: [60, 260],
  up: 60,
  fall: 160,
  life: [0.5, LIT_S],
  glow: '#ffe08a',
});

/** In shares of the tube's width, from the middle of its mouth. */
function paintCork(c: Context): void {
  c.beginPath();
  c.moveTo(-0.36, -0.42);
  c.quadraticCurveTo(0, -0.47, 0.36, -0.42);
  c.lineTo(0.32, 0.07);
  c.lineTo(-0.32, 0.07);
  c.closePath();
  // The shadow is set for the body alone. It is made transparent after that fill, or the top face
  // and every pore would cast one too.
  castShadow(c, 'rgba(0,10,14,0.5)', 0.08, 0.03);
  c.fillStyle = sideways(c, -0.36, 0.36, { 0: '#9a6534', 0.36: '#e6b67c', 0.6: '#cf9859', 1: '#8a5628' });
  c.fill();
  c.shadowColor = 'transparent';
  c.fillStyle = 'rgba(255,236,200,0.4)';
  c.beginPath();
  c.ellipse(0, -0.42, 0.35, 0.035, 0, 0, 2 * Math.PI);
  c.fill();
  c.fillStyle = 'rgba(92,50,18,0.5)';
  for (const [x, y] of [
    [-0.24, -0.3],
    [-0.1, -0.2],
    [0.06, -0.32],
    [0.2, -0.24],
    [-0.2, -0.1],
    [0.02, -0.08],
    [0.18, -0.06],
    [0.27, -0.34],
  ] as const) {
    c.beginPath();
    c.arc(x, y, 0.018, 0, 2 * Math.PI);
    c.fill();
  }
}

function paintRibbon(c: Context): void {
  castShadow(c, 'rgba(40,20,0,0.5)', 0.06, 0.025);
  Kit.roundRect(c, -0.55, 0.13, 1.1, 0.19, 0.05);
  c.fillStyle = sideways(c, -0.55, 0.55, { 0: '#b3791c', 0.3: '#ffe28a', 0.6: '#f0b83c', 1: '#a0650f' });
  c.fill();
  c.beginPath();
  // The medal's centre, 0.225, is the middle of the band, which runs from 0.13 to 0.32. The flash
  // in drawSeal is aimed at the same point.
  c.arc(0, 0.225, 0.25, 0, 2 * Math.PI);
  const medal = c.createRadialGradient(-0.08, 0.13, 0, 0, 0.225, 0.25);
  c.fillStyle = withStops(medal, { 0: '#fff3bf', 0.5: '#f8c84c', 1: '#c98717' });
  c.fill();
  c.shadowColor = 'transparent';
  c.strokeStyle = 'rgba(140,84,10,0.8)';
  c.lineWidth = 0.016;
  c.beginPath();
  c.arc(0, 0.225, 0.205, 0, 2 * Math.PI);
  c.stroke();
  starPath(c, 0, 0.232, 5, 0.135, 0.06);
  c.lineJoin = 'round';
  c.fillStyle = downward(c, 0.1, 0.36, { 0: '#8a5410', 1: '#5f3608' });
  c.fill();
}

/** Of the tube's width. */
const BOX = { left: -0.66, top: -0.56, w: 1.32, h: 1.14 } as const;

function put(c: Context, key: string, x: number, y: number, tw: number, paint: (c: Context) => void): void {
  // The painters work in shares of the width, so the scale comes first and the shift is then in
  // shares too. With tw at 100 the picture is 132 by 114 and lands at x - 66, y - 56, which puts
  // the painter's (0, 0) on the mouth.
  const made = baked.get(key, BOX.w * tw, BOX.h * tw, (p) => {
    p.scale(tw, tw);
    p.translate(-BOX.left, -BOX.top);
    paint(p);
  });
  copy(c, made, x + BOX.left * tw, y + BOX.top * tw);
}

export function burstSeal({ x, y }: { x: number; y: number }, { tw, th }: Shape): void {
  for (let spark = 0; spark < SPARKS; spark += 1) {
    // Even sparks go left and odd ones right. As seven heights is an odd number, sparks 0 and 7
    // share a height on opposite sides, so the 14 sparks make seven pairs.
    const side = spark % 2 ? 1 : -1;
    const height = y + (th * (spark % 7)) / 8 - 0.2 * tw;
    sparks.burst(x + side * 0.55 * tw, height, 1, { colour: '#fff6d2', size: [0.08 * tw, 0.17 * tw] });
  }
}

export const stepSparks = (dt: number): void => sparks.step(dt);
export const drawSparks = (c: Context): void => sparks.draw(c);

interface Seal {
  x: number;
  y: number;
  shape: Shape;
  colour: string;
  /** When the tube was filled. */
  since: number;
  /** How bright the star flashes, from 0 to 1. */
  flash: number;
}

/** The light lies behind the tube. */
export function drawSealLight(c: Context, { x, y, shape: { th }, colour, since }: Seal): void {
  const k = (now() - since) / LIT_S;
  if (k >= 1) return;
  // The power brings the peak forward: the light is brightest at about k = 0.31, a quarter of a
  // second in, and then fades slowly. A `since` still to come counts as 0, because a negative
  // number to the power 0.6 is NaN.
  c.globalAlpha = 0.75 * Math.sin(Math.PI * Math.max(0, k) ** 0.6);
  softLight(c, colour, x, y + 0.5 * th, 1.25 * th);
  c.globalAlpha = 1;
}

export function drawSeal(c: Context, { x, y, shape: { tw }, since, flash }: Seal): void {
  const age = now() - since;
  // The ribbon is there once the cork is in.
  const k = Math.min(1, age / 0.2);
  // The cork drops from 0.8 of the width above its place and slows as it arrives: at 0.1 s, k is
  // 0.5 and it is still 0.2 of the width too high.
  put(c, 'cork', x, y - 0.8 * tw * (1 - k) ** 2, tw, paintCork);
  if (age > 0.16) put(c, 'ribbon', x, y, tw, paintRibbon);
  if (flash <= 0) return;
  const star = baked.get('flash', 2 * tw, 2 * tw, (p) => paintGlint(p, tw, tw, 0.75 * tw));
  c.globalAlpha = flash;
  // The glint is in the middle of a square 2 tw wide, so this corner puts it at y + 0.225 tw, on
  // the medal.
  copy(c, star, x - tw, y - 0.775 * tw);
  c.globalAlpha = 1;
}
