// The board: felt in a frame of walnut.
import { rng } from '../shared/chance.ts';
import { sideways, withStops } from '../shared/gradients.ts';
import { castShadow } from '../shared/pictures.ts';
import { type Slab, slab } from '../shared/slab.ts';
import { paintWood } from '../shared/wood.ts';
import { N } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** The frame's width, in squares, and the room round it for its shadow. */
const FRAME = 0.42;
const AROUND = 0.4;
const WALNUT = {
  tones: { 0: '#a86c3d', 0.3: '#8a5330', 0.75: '#6b3b1d', 1: '#4a2612' },
  fibre: '#2a1207',
} as const;

/** Four planks, cut at an angle where they meet. */
function paintFrame(c: Context, S: number, cell: number): void {
  const wide = FRAME * cell;
  const whole = S + 2 * wide;
  c.save();
  Kit.roundRect(c, -wide, -wide, whole, whole, 0.26 * cell);
  c.fillStyle = '#3a1f10';
  castShadow(c, 'rgba(0,0,0,0.65)', 0.34 * cell, 0.14 * cell);
  c.fill();
  c.shadowColor = 'transparent';
  c.clip();
  for (let side = 0; side < 4; side += 1) {
    c.save();
    c.translate(S / 2, S / 2);
    c.rotate((side * Math.PI) / 2);
    c.translate(-whole / 2, -whole / 2);
    c.beginPath();
    c.moveTo(0, 0);
    c.lineTo(whole, 0);
    c.lineTo(whole - wide, wide);
    c.lineTo(wide, wide);
    c.clip();
    paintWood(c, whole, wide, {
      ...WALNUT,
      fine: 0.045 * cell,
      seed: side + 3,
    });
    // The light comes from the upper left.
    c.fillStyle = [
      'rgba(255,220,170,0.14)',
      'rgba(0,0,0,0.16)',
      'rgba(0,0,0,0.24)',
      'rgba(255,220,170,0.05)',
    ][side]!;
    c.fillRect(0, 0, whole, wide);
    c.restore();
  }
  c.strokeStyle = 'rgba(20,8,2,0.5)';
  c.lineWidth = 1.5;
  c.beginPath();
  for (const [x, y, way] of [
    [0, 0, -1],
    [S, S, 1],
  ] as const) {
    c.moveTo(x, y);
    c.lineTo(x + way * wide, y + way * wide);
    c.moveTo(x, S - y);
    c.lineTo(x + way * wide, S - y - way * wide);
  }
  c.stroke();
  c.restore();
  for (const [inset, ink] of [
    [0.035, 'rgba(255,222,170,0.42)'],
    [0.06, 'rgba(30,12,4,0.3)'],
  ] as const) {
    const at = -wide + inset * cell;
    Kit.roundRect(c, at, at, S - 2 * at, S - 2 * at, 0.24 * cell);
    c.strokeStyle = ink;
    c.lineWidth = 0.022 * cell;
    c.stroke();
  }
}

const SPECKS = 9000;

function paintFelt(c: Context, S: number, cell: number): void {
  const lip = 0.06 * cell;
  Kit.roundRect(c, -lip, -lip, S + 2 * lip, S + 2 * lip, 0.1 * cell);
  c.fillStyle = '#20140a';
  c.fill();
  c.fillStyle = withStops(c.createRadialGradient(0.4 * S, 0.35 * S, 0, 0.45 * S, 0.42 * S, 0.85 * S), {
    0: '#2fae6c',
    0.5: '#218f56',
    1: '#136b3f',
  });
  c.fillRect(0, 0, S, S);
  const random = rng(8);
  for (const ink of ['rgba(255,255,220,0.07)', 'rgba(0,30,12,0.13)']) {
    c.strokeStyle = ink;
    c.lineWidth = 1;
    c.beginPath();
    for (let speck = 0; speck < SPECKS / 2; speck += 1) {
      const [x, y, turn] = [S * random(), S * random(), 7 * random()];
      c.moveTo(x, y);
      c.lineTo(x + 3 * Math.cos(turn), y + 3 * Math.sin(turn));
    }
    c.stroke();
  }
}

function paintLines(c: Context, S: number, cell: number): void {
  for (const [ink, width, shift] of [
    ['rgba(4,44,22,0.85)', Math.max(2, 0.028 * cell), 0],
    ['rgba(190,255,210,0.2)', 1, 0.022 * cell],
  ] as const) {
    c.strokeStyle = ink;
    c.lineWidth = width;
    c.beginPath();
    for (let line = 1; line < N; line += 1) {
      const at = line * cell + shift;
      c.moveTo(at, 0);
      c.lineTo(at, S);
      c.moveTo(0, at);
      c.lineTo(S, at);
    }
    c.stroke();
  }
  c.fillStyle = '#06351b';
  for (const x of [2, 6]) {
    for (const y of [2, 6]) {
      c.beginPath();
      c.arc(x * cell, y * cell, 0.065 * cell, 0, 2 * Math.PI);
      c.fill();
    }
  }
  // The frame throws its shadow on the felt.
  const deep = 0.2 * cell;
  const shade = { 0: 'rgba(0,20,8,0.55)', 1: 'rgba(0,20,8,0)' };
  c.fillStyle = sideways(c, 0, 0.7 * deep, shade);
  c.fillRect(0, 0, deep, S);
  c.rotate(Math.PI / 2);
  c.fillStyle = sideways(c, 0, deep, shade);
  c.fillRect(0, -S, deep, S);
}

/** With the corner of the first square at (0, 0). */
export function makeBoard(cell: number): Slab {
  const S = N * cell;
  return slab(S, S, Math.ceil((FRAME + AROUND) * cell), (c) => {
    paintFrame(c, S, cell);
    paintFelt(c, S, cell);
    paintLines(c, S, cell);
  });
}
