// The board: polished plywood in a dark frame, its lines and pockets. Painted once for a window.
import { rng } from '../base/chance.ts';
import { withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import type { Layout } from './layout.ts';
import { BASE_MAX, BASE_MIN, BASE_Y, POCKET_R, POCKETS, STRIKER_R } from './physics.ts';

/**
 * Paints the board through the callback that `makeBoard` gives to `slab`. The frame is drawn in
 * pixels; then the playing area is clipped and scaled by `k`, so that everything on it is measured
 * from 0 to 100. There the order is wood, lines, pockets, a sheen over all of them, and last the
 * shade along the frame. The seeds for the grain are fixed, so it does not change between
 * paintings.
 */
type Context = CanvasRenderingContext2D;

const MAHOGANY = { light: '#7c3a1e', dark: '#34120a' };
const BIRCH = { light: '#f4dba6', dark: '#dcb276' };
const [INK, RED] = ['#4a220e', '#c8102e'] as const;

const circle = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};

function paintFrame(c: Context, S: number, frame: number): void {
  Kit.roundRect(c, 0, 0, S, S, 0.035 * S);
  c.fillStyle = MAHOGANY.dark;
  castShadow(c, 'rgba(0,0,0,0.7)', 0.04 * S, 0.015 * S);
  c.fill();
  // Without this, everything painted on the frame afterwards would cast a shadow too.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const random = rng(7);
  // Each turn paints the upper side in a space rotated by another quarter. The clip is a
  // trapezium, so the planks meet in slanting joints at the corners.
  for (let turn = 0; turn < 4; turn += 1) {
    c.save();
    c.translate(S / 2, S / 2);
    c.rotate((turn * Math.PI) / 2);
    c.beginPath();
    c.moveTo(-S / 2, -S / 2);
    c.lineTo(S / 2, -S / 2);
    c.lineTo(S / 2 - frame, frame - S / 2);
    c.lineTo(frame - S / 2, frame - S / 2);
    c.closePath();
    c.clip();
    cutPlank(c, plankOf(MAHOGANY, 5), [-S / 2, -S / 2, S, frame], random, false);
    // Turns 0 and 3 are the upper and left sides, which catch the light; the right and lower ones
    // are darkened.
    c.fillStyle = turn === 0 || turn === 3 ? 'rgba(255,206,150,0.14)' : 'rgba(0,0,0,0.26)';
    c.fillRect(-S / 2, -S / 2, S, frame);
    c.restore();
  }
  c.restore();
  Kit.roundRect(c, 2, 2, S - 4, S - 4, 0.033 * S);
  c.lineWidth = Math.max(1.5, 0.002 * S);
  c.strokeStyle = 'rgba(255,214,170,0.5)';
  c.stroke();
  const band = 0.012 * S;
  c.fillStyle = '#1d0a04';
  // Fills the whole inner square. The playing surface later covers all but a narrow dark band
  // along the frame.
  c.fillRect(frame - band, frame - band, S - 2 * frame + 2 * band, S - 2 * frame + 2 * band);
}

/** One side's lines, in units of the board. */
function paintSide(c: Context): void {
  c.beginPath();
  // The lines lie one striker radius either side of the middle, so they just touch the circles at
  // both ends.
  for (const y of [BASE_Y - STRIKER_R, BASE_Y + STRIKER_R]) {
    c.moveTo(BASE_MIN, y);
    c.lineTo(BASE_MAX, y);
  }
  c.stroke();
  for (const x of [BASE_MIN, BASE_MAX]) {
    circle(c, x, BASE_Y, STRIKER_R);
    c.fillStyle = '#f1d7a2';
    c.fill();
    c.stroke();
    circle(c, x, BASE_Y, 2.108);
    c.fillStyle = RED;
    c.fill();
  }
  c.beginPath();
  c.moveTo(10.5, 89.5);
  c.lineTo(30, 70);
  c.moveTo(13.5, 89.8);
  c.lineTo(10.5, 89.5);
  c.lineTo(10.8, 86.5);
  c.stroke();
  c.beginPath();
  // The arc is centred on the direction of the lower left corner, 0.75π with y pointing down, and
  // reaches 1.25 radians to either side.
  c.arc(30, 70, 3.2, 0.75 * Math.PI - 1.25, 0.75 * Math.PI + 1.25);
  c.stroke();
}

function paintMarkings(c: Context, line: number): void {
  c.strokeStyle = INK;
  c.lineCap = c.lineJoin = 'round';
  c.lineWidth = line;
  // Four quarter turns about the middle bring the space back to where it began, so the circles
  // below need no restore.
  for (let side = 0; side < 4; side += 1) {
    paintSide(c);
    c.translate(50, 50);
    c.rotate(Math.PI / 2);
    c.translate(-50, -50);
  }
  circle(c, 50, 50, 13);
  c.stroke();
  c.lineWidth = 0.6 * line;
  circle(c, 50, 50, 12);
  c.stroke();
  starPath(c, 50, 50, 8, 11, 4.2);
  c.fillStyle = 'rgba(200,16,46,0.16)';
  c.fill();
  c.stroke();
  c.lineWidth = line;
  circle(c, 50, 50, 2.8);
  c.fillStyle = RED;
  c.fill();
  c.stroke();
}

function paintPockets(c: Context): void {
  for (const { x, y } of POCKETS) {
    circle(c, x, y, POCKET_R + 0.35);
    c.fillStyle = '#5a2f14';
    c.fill();
    circle(c, x, y, POCKET_R);
    const hole = c.createRadialGradient(x, y + 0.6, 0.5, x, y, POCKET_R);
    c.fillStyle = withStops(hole, { 0: '#000000', 0.75: '#0b0402', 1: '#2c140a' });
    c.fill();
    c.beginPath();
    // The lower edge of the hole, since angles run clockwise from the right on a canvas.
    c.arc(x, y, 4.35, 0.1 * Math.PI, 0.9 * Math.PI);
    c.lineWidth = 0.3;
    c.strokeStyle = 'rgba(255,236,200,0.75)';
    c.stroke();
  }
}

function paintSurface(c: Context, k: number): void {
  cutPlank(c, plankOf(BIRCH, 9), [0, 0, 100, 100], rng(3), false);
  // Keeps lines at least 1.2 px wide, then turns pixels into board units. At `k` = 3 that gives
  // 0.4 units, at 6 the usual 0.32.
  paintMarkings(c, Math.max(1.2, 0.32 * k) / k);
  paintPockets(c);
  const light = c.createRadialGradient(30, 24, 0, 40, 40, 82);
  c.fillStyle = withStops(light, {
    0: 'rgba(255,250,228,0.3)',
    0.45: 'rgba(255,240,200,0.04)',
    1: 'rgba(50,18,2,0.4)',
  });
  c.fillRect(0, 0, 100, 100);
  // The frame stands higher.
  for (const [wide, dark] of [
    [3.2, 0.1],
    [2.2, 0.14],
    [1.2, 0.3],
  ] as const) {
    // Half of each stroke falls outside the clip, so 1.6, 1.1 and 0.6 units remain and pile up
    // darkest at the frame.
    c.lineWidth = wide;
    c.strokeStyle = `rgba(30,10,0,${dark})`;
    c.strokeRect(0, 0, 100, 100);
  }
}

/** Its middle is copied without looking for what shows through; only the rounded rim may let something through. */
export interface Board {
  draw: Slab;
  inset: number;
}

export function makeBoard({ S, frame, k }: Layout): Board {
  // Large enough for the square inside it to miss the rounded corners. For `S` = 800 the radius is
  // 28, whose curve cuts about 8.2 px into each corner, while the inset is 10.
  const inset = Math.ceil(0.012 * S);
  const margin = Math.ceil(0.05 * S) + inset;
  return {
    inset,
    draw: slab(S - 2 * inset, S - 2 * inset, margin, (c) => {
      // Moves the origin back to the true corner of the board, so the painters need not know about
      // the inset.
      c.translate(-inset, -inset);
      paintFrame(c, S, frame);
      c.beginPath();
      c.rect(frame, frame, S - 2 * frame, S - 2 * frame);
      c.clip();
      c.translate(frame, frame);
      c.scale(k, k);
      paintSurface(c, k);
    }),
  };
}
