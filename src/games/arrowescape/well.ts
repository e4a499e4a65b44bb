// The board without its arrows: a well of dark glass in a frame of gunmetal, with neon round it.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import type { Board } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Shared by paintFrame and marginOf, so that the frame and the room kept for it agree: cells of 50
 * give a frame of 24 and a margin of 72.
 */
const frameOf = (cs: number) => Math.round(0.48 * cs);
/** How far the frame, its light and its shadow reach beyond the cells. */
export const marginOf = (cs: number): number => frameOf(cs) + 48;

/**
 * Strokes the path that the caller has built, three times, from wide and faint to narrow and full,
 * which looks like a glow. A width of 2.5 gives lines of 10, 5.5 and 2.5.
 */
function line(c: Context, colour: string, width: number): void {
  for (const [wide, alpha] of [
    [4, 0.12],
    [2.2, 0.25],
    [1, 1],
  ] as const) {
    c.strokeStyle = Kit.rgba(colour, alpha);
    c.lineWidth = wide * width;
    c.stroke();
  }
}

function paintFrame(c: Context, { cs, bw, bh }: Layout): void {
  const f = frameOf(cs);
  const [w, h] = [bw + 2 * f, bh + 2 * f];
  Kit.roundRect(c, -f, -f, w, h, 0.5 * cs);
  c.fillStyle = '#1c2238';
  castShadow(c, 'rgba(0,0,0,0.7)', 34, 12);
  c.fill();
  // The first fill was there to cast the shadow. With its colour cleared, the steel goes over it
  // without casting another.
  c.shadowColor = 'transparent';
  const steel = { 0: '#98a3c4', 0.04: '#5c678c', 0.5: '#353d5c', 0.95: '#1f2540', 1: '#4a5478' };
  c.fillStyle = downward(c, -f, bh + f, steel);
  c.fill();
  c.save();
  c.clip();
  // Brushed.
  const random = rng(7);
  // The fixed seed gives the same streaks at every repaint, and this generator is separate from
  // the one that deals levels. The clip above cuts off streaks that run past the frame.
  for (let streak = 0; streak < 80; streak += 1) {
    const [x, y] = [-f + random() * w, -f + random() * h];
    c.fillStyle = `rgba(${random() < 0.5 ? '255,255,255' : '0,0,0'},${0.03 + 0.07 * random()})`;
    c.fillRect(x, y, (0.1 + 0.3 * random()) * w, 1 + random());
  }
  c.restore();
  Kit.roundRect(c, -f + 2, -f + 2, w - 4, h - 4, 0.5 * cs - 2);
  c.strokeStyle = 'rgba(220,230,255,0.35)';
  c.lineWidth = 2;
  c.stroke();

  // Brackets of neon at its corners.
  const [out, leg] = [0.8 * f, 0.95 * cs];
  c.lineCap = 'round';
  c.lineJoin = 'round';
  // sx and sy point from each corner back towards the board, so one path serves all four.
  for (const [x, sx] of [
    [-out, 1],
    [bw + out, -1],
  ] as const) {
    for (const [y, sy] of [
      [-out, 1],
      [bh + out, -1],
    ] as const) {
      c.beginPath();
      c.moveTo(x + sx * leg, y);
      c.arcTo(x, y, x, y + sy * leg, 0.26 * cs);
      c.lineTo(x, y + sy * leg);
      line(c, '#ff4fd8', Math.max(2, 0.05 * cs));
    }
  }
}

/** The cells begin at (0, 0). */
export function paintWell(c: Context, layout: Layout, { R, C }: Board): void {
  const { cs, bw, bh } = layout;
  paintFrame(c, layout);
  const wi = 0.14 * cs;
  const radius = 0.28 * cs;
  // Lies 5 outside the glass, with a radius larger by as much, so the gap is even. The widest
  // stroke, 10, just reaches the edge of the glass.
  Kit.roundRect(c, -wi - 5, -wi - 5, bw + 2 * wi + 10, bh + 2 * wi + 10, radius + 5);
  line(c, '#2ef2ff', 2.5);
  Kit.roundRect(c, -wi, -wi, bw + 2 * wi, bh + 2 * wi, radius);
  c.fillStyle = withStops(
    c.createRadialGradient(bw / 2, 0.4 * bh, 0, bw / 2, 0.4 * bh, 0.7 * Math.max(bw, bh)),
    {
      0: '#16204e',
      0.6: '#0c1232',
      1: '#070a20',
    },
  );
  c.fill();
  // Keeps all that follows within the glass; the shadow's strokes and the reflection depend on it.
  c.save();
  c.clip();
  c.strokeStyle = 'rgba(120,170,255,0.12)';
  c.lineWidth = 1.5;
  c.beginPath();
  // From 1, as only the lines between cells are wanted, not the outer edges.
  for (let column = 1; column < C; column += 1) {
    c.moveTo(column * cs, 0);
    c.lineTo(column * cs, bh);
  }
  for (let row = 1; row < R; row += 1) {
    c.moveTo(0, row * cs);
    c.lineTo(bw, row * cs);
  }
  c.stroke();
  for (let cell = 0; cell < R * C; cell += 1) {
    // The middle of the cell, counted row by row: with 5 columns, cell 7 is in row 1 and column 2,
    // at 2.5 and 1.5 cells.
    const [x, y] = [((cell % C) + 0.5) * cs, (Math.floor(cell / C) + 0.5) * cs];
    for (const [colour, r, down] of [
      ['rgba(150,190,255,0.18)', 0.1, 0.012],
      ['#04061a', 0.09, 0],
      ['rgba(160,210,255,0.5)', 0.03, 0],
    ] as const) {
      c.fillStyle = colour;
      c.beginPath();
      c.arc(x, y + down * cs, r * cs, 0, 2 * Math.PI);
      c.fill();
    }
  }
  // The frame's shadow, and what the glass reflects.
  Kit.roundRect(c, -wi, -wi, bw + 2 * wi, bh + 2 * wi, radius);
  c.strokeStyle = 'rgba(0,0,0,0.4)';
  // The clip leaves the inner half of each stroke, and they overlap: darkest at the rim, fading
  // out 0.16 of a cell inwards.
  for (const wide of [0.32, 0.2, 0.1]) {
    c.lineWidth = wide * cs;
    c.stroke();
  }
  c.fillStyle = downward(c, 0, 0.55 * bh, { 0: 'rgba(190,220,255,0.09)', 1: 'rgba(190,220,255,0)' });
  c.beginPath();
  c.moveTo(-wi, -wi);
  c.lineTo(bw + wi, -wi);
  c.lineTo(bw + wi, 0.3 * bh);
  c.quadraticCurveTo(0.5 * bw, 0.42 * bh, -wi, 0.56 * bh);
  c.fill();
  c.restore();
}
