// Jewels, and what shines round them: each painted once for its colour and size.
import { downward, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { type Cell, SHAPES } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** What the stack turns to when the game is over. */
export const GRAY = '#4a5578';

const kept = pictures(160);
/** For a window of another size. */
export const clearJewels = (): void => kept.clear();

type Corner = readonly [x: number, y: number];

/** A square with its corners cut off, clockwise from the top left; shares of the jewel's side. */
function octagon(edge: number, cut: number): Corner[] {
  const [low, high] = [edge, 1 - edge];
  return [
    [low + cut, low],
    [high - cut, low],
    [high, low + cut],
    [high, high - cut],
    [high - cut, high],
    [low + cut, high],
    [low, high - cut],
    [low, low + cut],
  ];
}
const GIRDLE = octagon(0, 0.22);
const TABLE = octagon(0.24, 0.15);
/** How light each side of the stone is, for a light at the upper left: the top one first, then clockwise. */
const SIDES = [0.6, 0.16, -0.14, -0.42, -0.52, -0.3, 0.14, 0.42] as const;
/** What lies outside the girdle goes to the sides at the corners. */
const CORNERS: Readonly<Record<number, Corner>> = { 1: [1, 0], 3: [1, 1], 5: [0, 1], 7: [0, 0] };

/** A cut stone from above: eight sides round a flat table, through which its far side shines. */
function paintJewel(c: Context, s: number, color: string): void {
  const { shade, roundRect } = Kit;
  const edge = 0.045 * s;
  const outline = () => roundRect(c, edge, edge, s - 2 * edge, s - 2 * edge, 0.17 * s);
  const trace = (corners: readonly Corner[]) => {
    c.beginPath();
    for (const [x, y] of corners) c.lineTo(x * s, y * s);
    c.closePath();
  };
  const fill = (colour: string | CanvasGradient, ...corners: Corner[]) => {
    trace(corners);
    c.fillStyle = colour;
    c.fill();
  };

  c.save();
  outline();
  c.clip();
  for (const [side, tone] of SIDES.entries()) {
    const next = (side + 1) % SIDES.length;
    const corner = CORNERS[side];
    const rim = corner ? [GIRDLE[side]!, corner, GIRDLE[next]!] : [GIRDLE[side]!, GIRDLE[next]!];
    fill(shade(color, tone), ...rim, TABLE[next]!, TABLE[side]!);
  }
  const light = c.createLinearGradient(0.22 * s, 0.22 * s, 0.78 * s, 0.78 * s);
  fill(withStops(light, { 0: shade(color, 0.1), 0.5: color, 1: shade(color, 0.3) }), ...TABLE);
  const middle: Corner = [0.5, 0.5];
  fill('rgba(255,255,255,0.16)', TABLE[4]!, TABLE[5]!, middle);
  fill('rgba(255,255,255,0.1)', TABLE[3]!, TABLE[4]!, middle);
  fill('rgba(0,0,30,0.1)', TABLE[2]!, TABLE[3]!, middle);
  const [[left, below], [right, top]] = [TABLE[7]!, TABLE[0]!];
  fill('rgba(255,255,255,0.45)', TABLE[7]!, TABLE[0]!, [right + 0.16, top], [left, below + 0.16]);
  trace(TABLE);
  c.lineWidth = Math.max(0.75, 0.014 * s);
  c.strokeStyle = 'rgba(255,255,255,0.45)';
  c.stroke();
  c.restore();

  outline();
  c.lineWidth = Math.max(1, edge);
  c.strokeStyle = shade(color, -0.62);
  c.stroke();
  c.beginPath();
  c.arc(0.19 * s, 0.17 * s, 0.04 * s, 0, 2 * Math.PI);
  c.fillStyle = '#fff';
  c.fill();
}

const whole = (size: number) => Math.max(4, Math.round(size));

export function jewel(color: string, size: number): HTMLCanvasElement {
  const s = whole(size);
  return kept.get(`jewel ${color}`, s, s, (c) => paintJewel(c, s, color));
}

/** Where the piece would land. */
export function ghostSprite(color: string, size: number): HTMLCanvasElement {
  const s = whole(size);
  return kept.get(`ghost ${color}`, s, s, (c) => {
    Kit.roundRect(c, 0.1 * s, 0.1 * s, 0.8 * s, 0.8 * s, 0.14 * s);
    c.fillStyle = Kit.rgba(color, 0.13);
    c.fill();
    c.lineWidth = Math.max(1.5, 0.07 * s);
    c.strokeStyle = Kit.rgba(color, 0.8);
    c.stroke();
    Kit.roundRect(c, 0.41 * s, 0.41 * s, 0.18 * s, 0.18 * s, 0.04 * s);
    c.fillStyle = Kit.rgba(color, 0.35);
    c.fill();
  });
}

/** Twice as wide as the cell that it shines round. */
export function glowSprite(color: string, size: number): HTMLCanvasElement {
  const s = whole(size);
  return kept.get(`glow ${color}`, 2 * s, 2 * s, (c) => {
    const stops = { 0: Kit.rgba(color, 0.5), 0.5: Kit.rgba(color, 0.18), 1: Kit.rgba(color, 0) };
    c.fillStyle = withStops(c.createRadialGradient(s, s, 0, s, s, s), stops);
    c.fillRect(0, 0, 2 * s, 2 * s);
  });
}

/** To be stretched to any streak. */
export const trailSprite = (color: string): HTMLCanvasElement =>
  kept.get(`trail ${color}`, 16, 128, (c) => {
    const stops = { 0: Kit.rgba(color, 0), 0.7: Kit.rgba(color, 0.35), 1: 'rgba(255,255,255,0.75)' };
    c.fillStyle = downward(c, 0, 128, stops);
    c.fillRect(0, 0, 16, 128);
  });

/** A white cell, for what flashes. */
export function flashSprite(size: number): HTMLCanvasElement {
  const s = whole(size);
  return kept.get('flash', s, s, (c) => {
    Kit.roundRect(c, 0.045 * s, 0.045 * s, 0.91 * s, 0.91 * s, 0.17 * s);
    c.fillStyle = '#fff';
    c.fill();
  });
}

/** The middle of the cells, in cells from the corner of their box. */
export function middleOf(cells: readonly Cell[]): { x: number; y: number } {
  const middle = (values: number[]) => (Math.min(...values) + Math.max(...values) + 1) / 2;
  return { x: middle(cells.map(([column]) => column)), y: middle(cells.map(([, row]) => row)) };
}

/** A piece as it comes into the well, round the point: one picture, so that it can be turned. */
export function drawMini(c: Context, k: number, cx: number, cy: number, size: number): void {
  const { cells, color } = SHAPES[k]!;
  const s = whole(size);
  const middle = middleOf(cells);
  const [w, h] = [2 * middle.x * s, 2 * middle.y * s];
  const made = kept.get(`piece ${k}`, w, h, (p) => {
    for (const [column, row] of cells) p.drawImage(jewel(color, s), column * s, row * s, s, s);
  });
  copy(c, made, cx - w / 2, cy - h / 2);
}
