// An arrow: a bent tube of glass with light in it, a cap of metal at its tail and a point of metal at its head.

import { withStops } from '../base/gradients.ts';
import type { Point } from '../kit/input.ts';
import { type Layout, middleOf } from './layout.ts';
import { type Arrow, type Cell, COLORS, DC, DR } from './rules.ts';

type Context = CanvasRenderingContext2D;

interface Look {
  /** A light round it, and how strong that is. */
  halo?: string;
  strength?: number;
  alpha?: number;
  /** Instead of its own colour. */
  tint?: string;
  /** Page pixels above the board. */
  lift?: number;
  /** Page pixels to the side. */
  aside?: number;
}

/** How far the tube reaches behind the middle of its last cell, in cells. */
const BEHIND = 0.3;
/** How round its bends are, in cells. */
const BEND = 0.34;

/** The light round the tube: how wide, in tubes, and how strong. */
const BLOOM = [
  [4.2, 0.06],
  [3, 0.09],
  [2, 0.16],
] as const;

/** An arrow at rest has one more cell ahead, so that a single one points somewhere, too. */
export function restingRoute({ cells, dir }: Arrow): Cell[] {
  const [r, c] = cells.at(-1)!;
  return [...cells, [r + DR[dir], c + DC[dir]]];
}

/** Also behind the first cell and beyond the last one: the way goes straight on. */
export function pointAt(layout: Layout, route: readonly Cell[], s: number): Point {
  const i = Kit.clamp(Math.floor(s), 0, route.length - 2);
  const from = middleOf(layout, ...route[i]!);
  const to = middleOf(layout, ...route[i + 1]!);
  return { x: Kit.lerp(from.x, to.x, s - i), y: Kit.lerp(from.y, to.y, s - i) };
}

/** One list serves every arrow in turn. */
const outline: Point[] = [];

/** From one distance along the route to another. */
function trace(c: Context, layout: Layout, route: readonly Cell[], from: number, to: number): void {
  outline.length = 0;
  outline.push(pointAt(layout, route, from));
  for (let corner = Math.floor(from) + 1; corner < to; corner += 1)
    outline.push(pointAt(layout, route, corner));
  outline.push(pointAt(layout, route, to));
  c.beginPath();
  c.moveTo(outline[0]!.x, outline[0]!.y);
  for (let place = 1; place < outline.length; place += 1) {
    const { x, y } = outline[place]!;
    const [before, after] = [outline[place - 1]!, outline[place + 1]];
    const room = after
      ? Math.min(
          Math.abs(x - before.x) + Math.abs(y - before.y),
          Math.abs(x - after.x) + Math.abs(y - after.y),
        )
      : 0;
    if (after && room > 1) c.arcTo(x, y, after.x, after.y, Math.min(BEND * layout.cs, room));
    else c.lineTo(x, y);
  }
}

/** A triangle with a notch, seen from its point of gravity: the head, smaller and further on where asked. */
function head(
  c: Context,
  { x, y }: Point,
  [ux, uy]: readonly [number, number],
  cs: number,
  less = 0,
  on = 0,
): void {
  const at = (ahead: number, aside: number) =>
    [x + cs * (ahead * ux - aside * uy), y + cs * (ahead * uy + aside * ux)] as const;
  const wide = 0.27 - 0.8 * less;
  c.beginPath();
  c.moveTo(...at(0.38 - 1.1 * less + on, 0));
  c.lineTo(...at(-0.12 + 0.5 * less + on, wide));
  c.lineTo(...at(-0.018 + 0.3 * less + on, 0));
  c.lineTo(...at(-0.12 + 0.5 * less + on, -wide));
  c.closePath();
}

function disc(c: Context, { x, y }: Point, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fill();
}

/** Polished metal, lit from the upper left. */
function metal(c: Context, { x, y }: Point, r: number): CanvasGradient {
  return withStops(c.createLinearGradient(x - r, y - r, x + r, y + r), {
    0: '#ffffff',
    0.35: '#c9d3ee',
    0.6: '#7984a8',
    1: '#333b5c',
  });
}

/** The tail is `s` cells along the route, and the arrow is `length` cells long. */
export function drawArrow(
  c: Context,
  layout: Layout,
  route: readonly Cell[],
  s: number,
  { cells: { length }, color }: Arrow,
  { halo, strength = 0, alpha = 1, tint, lift = 0, aside = 0 }: Look = {},
): void {
  const { cs } = layout;
  const colour = tint ?? COLORS[color]!;
  const w = Math.max(5, 0.2 * cs);
  const [from, to] = [s - BEHIND, s + length - 1];
  const i = Kit.clamp(Math.floor(to), 0, route.length - 2);
  const [[r, col], [nextR, nextCol]] = [route[i]!, route[i + 1]!];
  const heading = [nextCol - col, nextR - r] as const;
  const [tail, point] = [pointAt(layout, route, from), pointAt(layout, route, to)];
  const tube = (colour: string, width: number) => {
    c.strokeStyle = colour;
    c.lineWidth = width;
    c.stroke();
  };

  c.save();
  c.globalAlpha *= alpha;
  c.lineCap = 'round';
  c.lineJoin = 'round';
  c.translate(aside, 0);

  c.save();
  c.translate(0.03 * cs + 0.3 * lift, 0.08 * cs + lift);
  trace(c, layout, route, from, to);
  tube('rgba(0,0,0,0.55)', 1.5 * w);
  head(c, point, heading, cs);
  c.fillStyle = 'rgba(0,0,0,0.55)';
  c.fill();
  c.restore();

  c.translate(0, -lift);
  c.globalCompositeOperation = 'lighter';
  if (halo && strength > 0) {
    trace(c, layout, route, from, to);
    tube(Kit.rgba(halo, strength), 3.2 * w);
    head(c, point, heading, cs);
    tube(Kit.rgba(halo, strength), 0.28 * cs);
  }
  // Its light ends where the tail's cell does. Beside a halo it is hardly seen.
  trace(c, layout, route, s - 0.05, to);
  for (const [width, light] of halo ? BLOOM.slice(2) : BLOOM) {
    tube(Kit.rgba(colour, light), width * w);
  }
  c.globalCompositeOperation = 'source-over';
  trace(c, layout, route, from, to);
  tube(Kit.shade(colour, -0.62), 1.3 * w);
  tube(colour, w);
  tube(Kit.shade(colour, 0.5), 0.55 * w);
  tube('#fff', Math.max(1.2, 0.2 * w));
  c.save();
  c.translate(-0.28 * w, -0.3 * w);
  trace(c, layout, route, from + 0.1, to - 0.1);
  tube('rgba(255,255,255,0.4)', Math.max(1, 0.1 * w));
  c.restore();

  const cap = (length === 1 ? 0.5 : 0.78) * w;
  c.fillStyle = 'rgba(5,8,28,0.9)';
  disc(c, tail, 1.18 * cap);
  c.fillStyle = metal(c, tail, cap);
  disc(c, tail, cap);
  c.fillStyle = Kit.shade(colour, -0.5);
  disc(c, tail, 0.5 * cap);
  c.fillStyle = Kit.shade(colour, 0.55);
  disc(c, tail, 0.36 * cap);

  head(c, point, heading, cs);
  tube('#070a24', 0.07 * cs);
  c.fillStyle = metal(c, point, 0.3 * cs);
  c.fill();
  tube('rgba(255,255,255,0.55)', Math.max(0.8, 0.012 * cs));
  head(c, point, heading, cs, 0.09, 0.02);
  c.fillStyle = Kit.shade(colour, -0.35);
  c.fill();
  head(c, point, heading, cs, 0.125, 0.02);
  c.fillStyle = colour;
  c.fill();
  head(c, point, heading, cs, 0.19, 0.03);
  c.fillStyle = Kit.shade(colour, 0.55);
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.95)';
  disc(
    c,
    { x: point.x + 0.27 * cs * heading[0] - 0.02 * cs, y: point.y + 0.27 * cs * heading[1] - 0.02 * cs },
    0.022 * cs,
  );
  c.restore();
}

/** The light that a flying arrow leaves behind. */
export function drawTrail(
  c: Context,
  layout: Layout,
  route: readonly Cell[],
  s: number,
  color: number,
  k: number,
): void {
  const { cs } = layout;
  c.globalCompositeOperation = 'lighter';
  c.lineCap = 'round';
  c.lineJoin = 'round';
  for (const g of [3, 2, 1]) {
    const long = Math.min(s, g * Math.min(1, 4 * k));
    if (long <= 0.45) continue;
    const alpha = (0.12 * (4 - g)) / 3;
    trace(c, layout, route, s - long, s - 0.4);
    for (const [colour, width] of [
      [COLORS[color]!, 0.5],
      ['#ffffff', 0.12],
    ] as const) {
      c.strokeStyle = Kit.rgba(colour, alpha);
      c.lineWidth = width * cs;
      c.stroke();
    }
  }
  c.globalCompositeOperation = 'source-over';
}
