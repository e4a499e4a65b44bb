// Paints the lawn that the snake lives on, mown in squares, with a hedge round it and the rocks in it.
import { type Random, rng } from '../base/chance.ts';
import { downward, type Stops, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import { paintFlower } from './place/flowers.ts';
import type { Mode } from './rules.ts';

type Context = CanvasRenderingContext2D;
/** In cells, and in page pixels. */
export type Lawn = Pick<Layout, 'cs' | 'cols' | 'rows' | 'bw' | 'bh'>;

/** Deep enough that the green snake stands out from it. */
const LAWN = ['#265f22', '#20531e'] as const;
const BLADES = ['rgba(124,200,84,0.3)', 'rgba(176,232,120,0.2)', 'rgba(8,36,10,0.34)'] as const;
const PETALS = ['#fff4fa', '#ffc3dd', '#ffe58a'] as const;
/** From the shade to the light. */
const LEAVES = ['#1c4d14', '#2c6a1f', '#46902f', '#6db548', '#a5dd68'] as const;

/** Grass for so many cells, to be laid out again and again: each blade by itself would take too long. */
const TURF = { cols: 6, rows: 5 } as const;

function paintTurf(c: Context, cs: number, random: Random): void {
  c.lineCap = 'round';
  c.lineWidth = Math.max(1, 0.028 * cs);
  for (const colour of BLADES) {
    c.strokeStyle = colour;
    for (let blade = 0; blade < 3.5 * TURF.cols * TURF.rows; blade += 1) {
      const [x, y] = [random() * TURF.cols * cs, random() * TURF.rows * cs];
      c.beginPath();
      c.moveTo(x, y);
      c.lineTo(x + (random() - 0.5) * 0.12 * cs, y - (0.08 + 0.14 * random()) * cs);
      c.stroke();
    }
  }
}

function paintLawn(c: Context, { cs, cols, rows, bw, bh }: Lawn, random: Random): void {
  c.fillStyle = LAWN[0];
  c.fillRect(0, 0, bw, bh);
  c.fillStyle = LAWN[1];
  for (let row = 0; row < rows; row += 1) {
    for (let column = 1 - (row % 2); column < cols; column += 2) c.fillRect(column * cs, row * cs, cs, cs);
  }
  const turf = picture(TURF.cols * cs, TURF.rows * cs, (p) => paintTurf(p, cs, random));
  for (let row = 0; row < rows; row += TURF.rows) {
    for (let column = 0; column < cols; column += TURF.cols) copy(c, turf, column * cs, row * cs);
  }
  c.globalAlpha = 0.4;
  for (let flower = 0; flower < (cols * rows) / 12; flower += 1) {
    const colour = PETALS[Math.floor(random() * PETALS.length)]!;
    paintFlower(c, random() * bw, random() * bh, (0.07 + 0.04 * random()) * cs, colour);
  }
  c.globalAlpha = 1;
  const light = (stops: Stops) => {
    const [x, y] = [0.2 * bw, 0.14 * bh];
    c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.95 * Math.max(bw, bh)), stops);
    c.fillRect(0, 0, bw, bh);
  };
  light({ 0: 'rgba(226,255,140,0.085)', 0.7: 'rgba(226,255,140,0)' });
  light({ 0.45: 'rgba(4,30,8,0)', 1: 'rgba(4,30,8,0.34)' });
}

/** A piece of hedge, in cells, along the x axis. */
const HEDGE = { long: 7, high: 0.5, over: 0.2 } as const;

/** Leaves over leaves, those in the light last. */
function paintLeaves(c: Context, cs: number, random: Random): void {
  for (const [depth, colour] of LEAVES.entries()) {
    c.fillStyle = colour;
    for (let leaf = 0; leaf < (11 * HEDGE.long) / (1 + 0.35 * depth); leaf += 1) {
      const long = (0.17 + 0.07 * random()) * (1 - 0.1 * depth);
      // Whole at both ends, where the next piece begins.
      const x = long + (HEDGE.long + 2 * HEDGE.over - 2 * long) * random();
      const y = HEDGE.over + HEDGE.high * random() - 0.022 * depth;
      c.beginPath();
      c.ellipse(x * cs, y * cs, long * cs, 0.5 * long * cs, random() * Math.PI, 0, 2 * Math.PI);
      c.fill();
    }
  }
}

function paintHedge(c: Context, { cs, bw, bh }: Lawn, random: Random): void {
  const wide = HEDGE.high * cs;
  c.save();
  castShadow(c, 'rgba(24,34,0,0.7)', 0.36 * cs, 0.16 * cs);
  c.beginPath();
  c.roundRect(-wide, -wide, bw + 2 * wide, bh + 2 * wide, 0.6 * cs);
  c.rect(0, 0, bw, bh);
  c.fillStyle = LEAVES[0];
  c.fill('evenodd');
  c.restore();

  const over = HEDGE.over * cs;
  const size = { w: HEDGE.long * cs + 2 * over, h: wide + 2 * over };
  const leaves = picture(size.w, size.h, (p) => paintLeaves(p, cs, random));
  // Round the lawn, side by side, each one along its own x axis.
  for (const side of [0, 1, 2, 3]) {
    const long = (side % 2 ? bh : bw) + 2 * wide;
    c.save();
    c.translate(bw / 2, bh / 2);
    c.rotate((side * Math.PI) / 2);
    c.translate(-long / 2, -(side % 2 ? bw : bh) / 2 - wide);
    const pieces = Math.max(2, Math.ceil(long / (HEDGE.long * cs)));
    const step = (long - HEDGE.long * cs) / (pieces - 1);
    for (let piece = 0; piece < pieces; piece += 1)
      c.drawImage(leaves, piece * step - over, -over, size.w, size.h);
    for (let flower = 0; flower < long / cs / 1.3; flower += 1) {
      const [x, y] = [random() * long, (0.1 + 0.8 * random()) * wide];
      const colour = PETALS[Math.floor(random() * PETALS.length)]!;
      paintFlower(c, x, y, (0.17 + 0.07 * random()) * cs, colour, 6 * random());
    }
    c.restore();
  }
}

/** Open on all sides: longer grass, and then the paving. */
function paintOpenEdge(c: Context, { cs, bw, bh }: Lawn): void {
  const out = 0.42 * cs;
  castShadow(c, 'rgba(90,56,10,0.5)', 0.2 * cs, 0.06 * cs);
  Kit.roundRect(c, -out, -out, bw + 2 * out, bh + 2 * out, 0.5 * cs);
  c.fillStyle = '#6ea944';
  c.fill();
  c.shadowColor = 'transparent';
}

/** A boulder with moss on it, in the middle of a picture twice as wide. */
export function paintRock(c: Context, s: number, shape: Random): void {
  const [x, y] = [s / 2, s / 2];
  const corners = Array.from({ length: 9 }, (_, corner) => {
    const angle = (2 * Math.PI * (corner + 0.4 * shape())) / 9;
    const r = (0.44 + 0.07 * shape()) * s;
    return [x + s / 2 + r * Math.cos(angle), y + s / 2 + r * Math.sin(angle)] as const;
  });
  const outline = (k: number, left = 0, up = 0) => {
    c.beginPath();
    for (const [place, [px, py]] of corners.entries()) {
      const [qx, qy] = corners[(place + 1) % corners.length]!;
      const near = (a: number, middle: number, off: number) => middle + k * (a - middle) - off;
      const [mx, my] = [x + s / 2, y + s / 2];
      const end = [near((px + qx) / 2, mx, left), near((py + qy) / 2, my, up)] as const;
      c.quadraticCurveTo(near(px, mx, left), near(py, my, up), ...end);
    }
    c.closePath();
  };
  c.save();
  castShadow(c, 'rgba(0,12,8,0.7)', 0.1 * s, 0.06 * s);
  outline(1.06);
  c.fillStyle = '#27312f';
  c.fill();
  c.restore();
  outline(0.98);
  c.fillStyle = downward(c, y, y + s, { 0: '#a3b0ab', 0.5: '#75837e', 1: '#465350' });
  c.fill();
  outline(0.66, 0.07 * s, 0.11 * s);
  c.fillStyle = 'rgba(226,240,232,0.32)';
  c.fill();
  outline(0.4, 0.1 * s, 0.17 * s);
  c.fillStyle = 'rgba(240,255,246,0.3)';
  c.fill();
  c.strokeStyle = 'rgba(28,38,36,0.65)';
  c.lineWidth = 0.035 * s;
  c.beginPath();
  c.moveTo(x + (0.5 + 0.2 * shape()) * s, y + 0.3 * s);
  c.lineTo(x + (0.5 + 0.1 * shape()) * s, y + 0.5 * s);
  c.lineTo(x + (0.55 + 0.2 * shape()) * s, y + 0.68 * s);
  c.stroke();
  c.fillStyle = '#3f8f52';
  for (let tuft = 0; tuft < 5; tuft += 1) {
    c.beginPath();
    c.arc(x + (0.2 + 0.6 * shape()) * s, y + (0.76 + 0.1 * shape()) * s, 0.07 * s, 0, 2 * Math.PI);
    c.fill();
  }
}

const ROCKS = 6;

function paintRocks(c: Context, { cs, cols }: Lawn, keys: ReadonlySet<number>, random: Random): void {
  const rocks = Array.from({ length: ROCKS }, () => picture(2 * cs, 2 * cs, (p) => paintRock(p, cs, random)));
  for (const [place, key] of [...keys].entries()) {
    const [column, row] = [key % cols, Math.floor(key / cols)];
    // A step that shares no factor with their number: neighbours in a row and in a column differ.
    copy(c, rocks[(5 * column + row + place) % ROCKS]!, (column - 0.5) * cs, (row - 0.5) * cs);
  }
}

/** The lawn's corner is at (0, 0). */
export function paintGarden(c: Context, layout: Lawn, mode: Mode, rocks: ReadonlySet<number>): void {
  const { bw, bh } = layout;
  // The same garden at every repaint.
  const random = rng(7);
  if (mode === 'wrap') paintOpenEdge(c, layout);
  c.save();
  c.beginPath();
  c.rect(0, 0, bw, bh);
  c.clip();
  paintLawn(c, layout, random);
  c.restore();
  if (mode !== 'wrap') paintHedge(c, layout, random);
  if (rocks.size) paintRocks(c, layout, rocks, random);
}

/** Where there are no walls, the edge runs along itself: it can be crossed. */
export function drawOpenEdge(c: Context, { bx, by, bw, bh, cs }: Layout, t: number): void {
  c.setLineDash([0.42 * cs, 0.3 * cs]);
  c.lineDashOffset = -cs * t;
  c.lineWidth = 0.09 * cs;
  c.strokeStyle = 'rgba(255,255,255,0.92)';
  c.strokeRect(bx, by, bw, bh);
  c.setLineDash([]);
}
