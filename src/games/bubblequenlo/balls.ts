// Pictures of the marbles, each painted once for every size in which it is seen.

import { downward, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { BOMB, RAINBOW, ROCKET, STONE } from './grid.ts';
import { colourOf } from './round.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(700);
/** In radii: room for the shadow. */
const ROOM = 1.28;
const BANDS = ['#ff3b5c', '#ff9a2e', '#ffe14d', '#3fd66a', '#3d8bff', '#a05cff'] as const;

/**
 * Lays the circle's path and no more; the caller then fills, strokes or clips it.
 */
function disc(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
}

/**
 * Fills the whole square from −1 to 1; the round edge comes from the clip that paintBall sets
 * first. The light's focus lies up and to the left, so the colour is palest there and darkens
 * towards the rim.
 */
function paintGlass(c: Context, colour: string): void {
  const { shade } = Kit;
  const light = c.createRadialGradient(-0.35, -0.42, 0.05, 0, 0, 1.05);
  c.fillStyle = withStops(light, {
    0: shade(colour, 0.6),
    0.38: colour,
    0.8: shade(colour, -0.32),
    1: shade(colour, -0.55),
  });
  c.fillRect(-1, -1, 2, 2);
}

function paintStone(c: Context): void {
  paintGlass(c, '#8b8794');
  c.strokeStyle = 'rgba(40,36,52,0.7)';
  c.lineWidth = 0.07;
  c.lineCap = 'round';
  for (const crack of [
    [-0.7, -0.2, -0.25, 0.05, -0.05, -0.35, 0.4, -0.2],
    [-0.25, 0.05, -0.1, 0.5, 0.25, 0.7],
    [0.4, -0.2, 0.55, 0.25],
  ]) {
    c.beginPath();
    // A crack is a flat list of x and y in turn. On an empty path the first lineTo acts as a
    // moveTo, so no separate start is needed.
    for (let at = 0; at < crack.length; at += 2) c.lineTo(crack[at]!, crack[at + 1]!);
    c.stroke();
  }
}

function paintRainbow(c: Context): void {
  c.save();
  c.rotate(-0.7);
  for (const [place, band] of BANDS.entries()) {
    c.fillStyle = band;
    // Six bands a third of a radius apart start at −1, and the last at 0.67. Their height of 0.35
    // is a little more than the third, so that neighbours overlap and no gap shows between them.
    c.fillRect(-1.5, -1 + place / 3, 3, 0.35);
  }
  // The turn ends here, so that the dusk leaves the upper left bright, where the light falls on
  // the other marbles, too.
  c.restore();
  const dusk = c.createRadialGradient(-0.3, -0.35, 0.4, 0, 0, 1.05);
  c.fillStyle = withStops(dusk, { 0: 'rgba(30,0,60,0)', 1: 'rgba(30,0,60,0.55)' });
  c.fillRect(-1, -1, 2, 2);
}

/**
 * Drawn after the clip is lifted, since the bomb's fuse and spark stand out over the rim. The
 * spark's right edge is at 1 + 0.28 = 1.28, just what ROOM allows; a larger one would be cut off.
 * Kinds other than bomb and rocket get no sign.
 */
function paintSign(c: Context, kind: number): void {
  if (kind === BOMB) {
    c.beginPath();
    c.moveTo(0.5, -0.72);
    c.quadraticCurveTo(0.72, -1.1, 0.98, -0.9);
    c.lineWidth = 0.1;
    c.strokeStyle = '#d8b48a';
    c.stroke();
    const spark = c.createRadialGradient(1, -0.9, 0, 1, -0.9, 0.28);
    c.fillStyle = withStops(spark, { 0: '#ffffff', 0.35: '#ffd23f', 1: 'rgba(255,120,20,0)' });
    disc(c, 1, -0.9, 0.28);
    c.fill();
  } else if (kind === ROCKET) {
    c.beginPath();
    c.moveTo(-0.14, 0.34);
    c.quadraticCurveTo(0, 0.85, 0.14, 0.34);
    c.fillStyle = '#ffb21f';
    c.fill();
    c.beginPath();
    c.moveTo(0, -0.68);
    c.quadraticCurveTo(0.3, -0.3, 0.22, 0.32);
    c.lineTo(0.42, 0.48);
    c.lineTo(-0.42, 0.48);
    c.lineTo(-0.22, 0.32);
    c.quadraticCurveTo(-0.3, -0.3, 0, -0.68);
    c.fillStyle = downward(c, -0.7, 0.5, { 0: '#ff6a7a', 1: '#c81e3e' });
    c.fill();
    disc(c, 0, -0.14, 0.12);
    c.fillStyle = '#8fe0ff';
    c.fill();
  }
}

/** With a radius of 1, round the middle. */
function paintBall(c: Context, kind: number): void {
  const shadow = c.createRadialGradient(0.08, 0.24, 0.6, 0.08, 0.24, 1.05);
  c.fillStyle = withStops(shadow, { 0: 'rgba(10,0,24,0.6)', 1: 'rgba(10,0,24,0)' });
  // Reaches down to 0.22 + 1.05 = 1.27 radii, just inside ROOM.
  disc(c, 0.08, 0.22, 1.05);
  c.fill();
  c.save();
  disc(c, 0, 0, 1);
  c.clip();
  if (kind === STONE) paintStone(c);
  else if (kind === RAINBOW) paintRainbow(c);
  else paintGlass(c, kind === BOMB ? '#2b2838' : kind === ROCKET ? '#c8ccda' : colourOf(kind));
  if (kind >= 0) {
    // Light comes through the glass at the far side.
    c.globalCompositeOperation = 'lighter';
    const through = c.createRadialGradient(0.42, 0.5, 0, 0.42, 0.5, 0.62);
    c.fillStyle = withStops(through, { 0: Kit.rgba(colourOf(kind), 0.75), 1: Kit.rgba(colourOf(kind), 0) });
    c.fillRect(-1, -1, 2, 2);
  }
  // Lifts the clip and the adding of light together; the rim and highlights below need plain
  // painting.
  c.restore();
  disc(c, 0, 0, 0.97);
  c.lineWidth = 0.05;
  c.strokeStyle = 'rgba(20,0,40,0.5)';
  c.stroke();
  c.beginPath();
  c.arc(0, 0, 0.86, 0.15 * Math.PI, 0.8 * Math.PI);
  c.lineWidth = 0.05;
  c.strokeStyle = 'rgba(255,255,255,0.3)';
  c.stroke();
  c.beginPath();
  c.ellipse(-0.36, -0.46, 0.36, 0.2, -0.65, 0, 2 * Math.PI);
  c.fillStyle = kind === STONE ? 'rgba(255,255,255,0.22)' : 'rgba(255,255,255,0.6)';
  c.fill();
  disc(c, -0.56, -0.26, 0.07);
  c.fillStyle = 'rgba(255,255,255,0.9)';
  c.fill();
  paintSign(c, kind);
}

function paintStar(c: Context): void {
  const glow = c.createRadialGradient(0, 0, 0.2, 0, 0, 1);
  c.fillStyle = withStops(glow, { 0: 'rgba(255,236,150,0.75)', 1: 'rgba(255,220,90,0)' });
  c.fillRect(-1, -1, 2, 2);
  starPath(c, 0, 0.04, 5, 0.74, 0.35);
  c.lineJoin = 'round';
  c.lineWidth = 0.14;
  c.strokeStyle = '#5a2c00';
  c.stroke();
  c.fillStyle = downward(c, -0.7, 0.7, { 0: '#fff6bc', 0.45: '#ffd02e', 1: '#f08a10' });
  c.fill();
}

type Put = (from: HTMLCanvasElement, x: number, y: number) => void;

/** Round that point; its size goes in steps, so that a rolling marble is a copy, too. */
export function putBall(put: Put, kind: number, x: number, y: number, radius: number, star = false): void {
  // Up to 30 the radius goes in halves, above it in twos: 12.3 becomes 12.5, and 33 becomes 34. It
  // is never under 1, so that the picture has a size.
  const r = radius > 30 ? 2 * Math.round(radius / 2) : Math.max(1, Math.round(2 * radius) / 2);
  const side = 2 * r * ROOM;
  // Whether there is a star is not in the key: the star is a picture of its own, put on top, so
  // one marble serves both.
  const made = kept.get(`${kind}`, side, side, (p) => {
    p.translate(side / 2, side / 2);
    p.scale(r, r);
    paintBall(p, kind);
  });
  put(made, x - side / 2, y - side / 2);
  if (star) putStar(put, x, y, r);
}

export function putStar(put: Put, x: number, y: number, radius: number): void {
  const r = Math.max(1, Math.round(radius));
  const made = kept.get('star', 2 * r, 2 * r, (p) => {
    p.translate(r, r);
    p.scale(r, r);
    paintStar(p);
  });
  put(made, x - r, y - r);
}

/**
 * Makes a context into a Put, so that single marbles and those put in a batch by drawMarbles go
 * through the same code.
 */
const onto =
  (c: Context): Put =>
  (from, x, y) =>
    copy(c, from, x, y);

export const drawBall = (
  c: Context,
  kind: number,
  x: number,
  y: number,
  radius: number,
  star = false,
): void => putBall(onto(c), kind, x, y, radius, star);

export const drawStar = (c: Context, x: number, y: number, radius: number): void =>
  putStar(onto(c), x, y, radius);
