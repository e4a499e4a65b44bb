// The court: a varnished floor under one lamp, its lines and its name, and the boards round it.

import { rng } from '../base/chance.ts';
import { sideways, withStops } from '../base/gradients.ts';
import { castShadow, picture } from '../base/pictures.ts';
import type { Layout } from './layout.ts';

/**
 * Paints the court into a context that the caller provides. After the origin has moved to the
 * arena's corner and the scale is s, nearly everything counts in units of a floor 160 wide and 90
 * high; the grain alone goes back to pixels. The layers run from the outside in, each covering the
 * middle of the one before: dark edge, coloured boards, a thin bright line, a dark base, then
 * floor and lines under a clip. The boards' shadow comes last, because it has to fall on the lines
 * too.
 */
type Context = CanvasRenderingContext2D;

/** The boards' width, in units of the arena. */
export const RIM = 2.14;
/** How far in from the boards the white lines run. */
const LINES = 2.9;
const WHITE = '#d6daf2';

/**
 * `x` is the half's left edge. The names are centred at 38 and 122, two units further out than the
 * middles of the halves at 40 and 120.
 */
const HALVES = [
  { floor: '#0b3f63', ring: '#0d4b72', name: 'DIZI', ink: '#14618f', x: 0, middle: 38 },
  { floor: '#4c1558', ring: '#571962', name: 'ZADE', ink: '#74267e', x: 80, middle: 122 },
] as const;

/** The floor's fine grain. */
function paintGrain(c: Context, w: number, h: number): void {
  const side = 192;
  // A fixed seed, so the grain is the same whenever the court is painted again.
  const random = rng(3);
  const grain = picture(
    side,
    side,
    (p) => {
      for (let speck = 0; speck < 9000; speck += 1) {
        p.fillStyle = speck % 2 ? 'rgba(255,255,255,0.05)' : 'rgba(0,0,20,0.09)';
        p.fillRect(Math.floor(side * random()), Math.floor(side * random()), 1.4, 1.4);
      }
    },
    1,
  );
  for (let x = 0; x < w; x += side) for (let y = 0; y < h; y += side) c.drawImage(grain, x, y);
}

function paintFloor(c: Context, s: number): void {
  for (const { floor, ring, name, ink, x, middle } of HALVES) {
    c.save();
    c.beginPath();
    c.rect(x, 0, 80, 90);
    // The rings of both halves share the centre of the whole floor; the clip cuts them at x = 80,
    // where one colour takes over from the other.
    c.clip();
    c.fillStyle = floor;
    c.fillRect(x, 0, 80, 90);
    c.strokeStyle = ring;
    c.lineWidth = 7;
    // The radii run from 22 to 94.5. The last stroke begins at 91 and so just touches the corners,
    // which are about 91.8 away.
    for (let r = 22; r < 100; r += 14.5) {
      c.beginPath();
      c.arc(80, 45, r, 0, 2 * Math.PI);
      c.stroke();
    }
    c.font = `700 16px ${Kit.FONT}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.fillStyle = ink;
    c.fillText(name, middle, 75);
    c.restore();
  }
  c.save();
  // Takes the scale of s back, so that the specks do not grow with the arena.
  c.scale(1 / s, 1 / s);
  paintGrain(c, 160 * s, 90 * s);
  c.restore();
  // One lamp over the middle, mirrored in the varnish.
  const lamp = c.createRadialGradient(80, 40, 4, 80, 45, 92);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(190,215,255,0.26)',
    0.45: 'rgba(150,170,255,0.12)',
    1: 'rgba(4,4,30,0.42)',
  });
  c.fillRect(0, 0, 160, 90);
  for (const [x, y, r, strength] of [
    [34, 20, 13, 0.15],
    [80, 16, 12, 0.2],
    [126, 20, 13, 0.15],
  ] as const) {
    c.save();
    c.translate(x, y);
    // Flattens the round light to an oval. The origin has to be moved first, or its place would be
    // squeezed as well.
    c.scale(1, 0.8);
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), {
      0: `rgba(220,235,255,${strength})`,
      1: 'rgba(220,235,255,0)',
    });
    c.fillRect(-r, -r, 2 * r, 2 * r);
    c.restore();
  }
}

function paintLines(c: Context): void {
  c.strokeStyle = WHITE;
  c.lineWidth = 0.75;
  Kit.roundRect(c, LINES, LINES, 160 - 2 * LINES, 90 - 2 * LINES, 2);
  c.stroke();
  c.beginPath();
  c.moveTo(80, LINES);
  c.lineTo(80, 90 - LINES);
  c.stroke();
  c.save();
  c.globalAlpha = 0.62;
  c.lineWidth = 0.5;
  for (const [x, from] of [
    [LINES, -Math.PI / 2],
    [160 - LINES, Math.PI / 2],
  ] as const) {
    // Angles grow clockwise from the right: the left arc passes through 0 and the right one
    // through π, so both bulge towards the middle.
    c.beginPath();
    c.arc(x, 45, 20, from, from + Math.PI);
    c.stroke();
  }
  c.restore();
  // The club's sign: two bats and the ball.
  c.beginPath();
  c.arc(80, 45, 12, 0, 2 * Math.PI);
  c.fillStyle = '#14104a';
  c.fill();
  c.lineWidth = 0.62;
  c.stroke();
  c.lineCap = 'round';
  c.lineWidth = 2.5;
  for (const [ink, side] of [
    ['#1f8fb4', -1],
    ['#b02f8c', 1],
  ] as const) {
    c.strokeStyle = ink;
    c.beginPath();
    c.moveTo(80 + side * 5.6, 42);
    c.lineTo(80 + side * 0.7, 51);
    c.stroke();
  }
  c.beginPath();
  c.arc(80, 45, 2, 0, 2 * Math.PI);
  c.fillStyle = WHITE;
  c.fill();
}

/** Into a picture of the whole window. */
export function paintCourt(c: Context, { ax, ay, s }: Layout): void {
  c.save();
  c.translate(ax, ay);
  c.scale(s, s);
  // The arena's outline, grown evenly. The corners' radius grows along, which keeps nested
  // outlines parallel: 2.14 gives a box from −2.14 to 162.14 with a radius of 4.34.
  const boards = (grown: number) =>
    Kit.roundRect(c, -grown, -grown, 160 + 2 * grown, 90 + 2 * grown, 2.2 + grown);
  castShadow(c, 'rgba(2,2,16,0.9)', 3, 0.8);
  boards(RIM + 0.35);
  c.fillStyle = '#080820';
  c.fill();
  c.shadowColor = 'transparent';
  boards(RIM);
  const light = { 0: '#1aa9d0', 0.42: '#2c8fd0', 0.5: '#6a5fd0', 0.58: '#b047b8', 1: '#d8389c' };
  c.fillStyle = sideways(c, -RIM, 160 + RIM, light);
  c.fill();
  boards(RIM - 0.5);
  c.lineWidth = 0.26;
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
  boards(0);
  c.fillStyle = '#050518';
  c.fill();
  c.save();
  c.clip();
  paintFloor(c, s);
  paintLines(c);
  // The boards' shadow on the floor.
  castShadow(c, 'rgba(2,2,20,0.95)', 3, 0.9);
  c.lineWidth = 2;
  c.strokeStyle = '#050518';
  // Two units wide and centred one unit outside, the line ends where the floor begins. The clip
  // hides the line itself and lets its shadow fall inwards.
  boards(1);
  c.stroke();
  c.restore();
  c.restore();
}
