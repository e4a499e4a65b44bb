// The tubes: glass with coloured liquid in it. Upright ones are painted once and copied; the one that pours is
// painted anew in every frame, its liquid level however far it leans.
import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Deal, Tube } from './rules.ts';

type Context = CanvasRenderingContext2D;

export const COLORS = [
  '#ff3b5c',
  '#ffd60a',
  '#3f6bff',
  '#1fbf6a',
  '#ff8c1a',
  '#a45bff',
  '#13c4c4',
  '#ff5cc8',
  '#9be15d',
  '#8a5a3c',
  '#38b6ff',
  '#e9e9f2',
] as const;
const HIDDEN = '#59607a';

export interface Layer {
  colour: string;
  /** Units of liquid; a part of one while it flows. */
  units: number;
}

export interface Shape {
  tw: number;
  th: number;
  unit: number;
}

export interface Tilt {
  /** Radians, clockwise. */
  angle: number;
  /** Which corner of the lip it turns about: 1 right, −1 left. */
  side: number;
  /** How far the surface has come from its upright height to the lip, from 0 to 1. */
  rise: number;
}

/** Neighbours of one colour make one band. What is hidden has a colour of its own. */
function bandsOf(tube: Tube, hidden: number): Layer[] {
  const layers: Layer[] = [];
  for (const [place, index] of tube.entries()) {
    const colour = place < hidden ? HIDDEN : COLORS[index]!;
    const last = layers.at(-1);
    if (last?.colour === colour) last.units += 1;
    else layers.push({ colour, units: 1 });
  }
  return layers;
}

export const layersOf = ({ tubes, hid }: Deal): Layer[][] =>
  tubes.map((tube, index) => bandsOf(tube, hid[index]!));

/** Room round a tube for its glow and its cork. */
const MARGIN = 30;
const baked = pictures(160);

const thick = (tw: number) => Math.max(2.5, 0.055 * tw);
const unitsOf = (layers: readonly Layer[]) => layers.reduce((sum, { units }) => sum + units, 0);

/** The inside of the glass, or its outside with an inset of 0; the mouth's middle is the origin. */
function outline(c: Context, { tw, th }: Shape, inset: number): void {
  const w = tw / 2 - inset;
  const bottom = th - inset;
  c.beginPath();
  c.moveTo(-w, 0);
  c.lineTo(-w, bottom - w);
  c.arc(0, bottom - w, w, Math.PI, 0, true);
  c.lineTo(w, 0);
}

/** Bands across the whole width, from the bottom up, between two heights. */
function fillBands(c: Context, layers: readonly Layer[], w: number, low: number, high: number): void {
  const share = (low - high) / unitsOf(layers);
  let y = low;
  for (const { colour, units } of layers) {
    const h = share * units;
    c.fillStyle = colour;
    // Half a pixel more, or a dark line would show between two bands.
    c.fillRect(-w, y - h, 2 * w, h + 0.5);
    y -= h;
    // Where two liquids meet, light gathers.
    c.fillStyle = 'rgba(255,255,255,0.22)';
    c.fillRect(-w, y, 2 * w, 1.5);
  }
}

/** Roundness: the liquid darkens towards the glass and catches light on one side. */
function shadeLiquid(c: Context, w: number, top: number, bottom: number): void {
  c.fillStyle = sideways(c, -w, w, {
    0: 'rgba(0,0,20,0.34)',
    0.16: 'rgba(255,255,255,0.08)',
    0.3: 'rgba(255,255,255,0.28)',
    0.46: 'rgba(255,255,255,0.02)',
    0.7: 'rgba(0,0,20,0.06)',
    1: 'rgba(0,0,20,0.4)',
  });
  c.fillRect(-w, top, 2 * w, bottom - top);
}

function paintUpright(c: Context, shape: Shape, layers: readonly Layer[]): void {
  const { tw, th, unit } = shape;
  const inset = thick(tw);
  const w = tw / 2 - inset;
  const surface = th - inset - unitsOf(layers) * unit;
  c.save();
  outline(c, shape, inset);
  c.clip();
  fillBands(c, layers, w, th - inset, surface);
  shadeLiquid(c, w, surface, th);
  c.restore();
  // The surface is seen a little from above.
  c.beginPath();
  c.ellipse(0, surface, w, 0.085 * tw, 0, 0, 2 * Math.PI);
  c.fillStyle = Kit.shade(layers.at(-1)!.colour, 0.3);
  c.fill();
  c.lineWidth = Math.max(1, 0.02 * tw);
  c.strokeStyle = 'rgba(255,255,255,0.75)';
  c.stroke();
}

/** The bands stay level: they are turned back about the corner of the lip, which lies at the height 0. */
function paintLeaning(c: Context, shape: Shape, layers: readonly Layer[], { angle, side, rise }: Tilt): void {
  const { tw, th, unit } = shape;
  const inset = thick(tw);
  const [corner, r] = [(side * tw) / 2, tw / 2 - inset];
  const lowest = -corner * Math.sin(angle) + (th - inset - r) * Math.cos(angle) + r;
  const surface = (th - inset - unitsOf(layers) * unit) * (1 - rise);
  c.save();
  outline(c, shape, inset);
  c.clip();
  c.translate(corner, 0);
  c.rotate(-angle);
  if (surface < lowest) {
    fillBands(c, layers, 2 * th, lowest, surface);
    c.fillStyle = 'rgba(255,255,255,0.55)';
    c.fillRect(-2 * th, surface, 4 * th, Math.max(1.5, 0.03 * tw));
  }
  c.rotate(angle);
  c.translate(-corner, 0);
  shadeLiquid(c, r, 0, th);
  c.restore();
}

function paintMarks(c: Context, { tw, th, unit }: Shape, layers: readonly Layer[]): void {
  const [bottom] = layers;
  if (bottom?.colour !== HIDDEN) return;
  c.font = `700 ${0.56 * unit}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = 'rgba(255,255,255,0.72)';
  for (let n = 0; n < bottom.units; n += 1) c.fillText('?', 0, th - thick(tw) - (n + 0.48) * unit);
}

function paintGlass(c: Context, shape: Shape, isGold: boolean): void {
  const { tw, th } = shape;
  const line = thick(tw);
  if (isGold) castShadow(c, 'rgba(255,210,63,0.9)', 16);
  outline(c, shape, line / 2);
  c.lineWidth = line;
  c.strokeStyle = isGold ? '#ffd23f' : 'rgba(214,236,255,0.66)';
  c.stroke();
  c.shadowColor = 'transparent';
  // The lip stands out a little on both sides.
  Kit.roundRect(c, -tw / 2 - line, -line, tw + 2 * line, 2.2 * line, 1.1 * line);
  c.fillStyle = downward(
    c,
    -line,
    1.2 * line,
    isGold ? { 0: '#fff3b8', 1: '#ffc21a' } : { 0: '#ffffff', 1: 'rgba(176,210,240,0.9)' },
  );
  c.fill();
  // Light from a window on the left, and its weak twin on the right.
  c.lineCap = 'round';
  const light = (x: number, from: number, to: number, w: number, alpha: number) => {
    c.beginPath();
    c.moveTo(x * tw, from * th);
    c.lineTo(x * tw, to * th);
    c.lineWidth = w * tw;
    c.strokeStyle = `rgba(255,255,255,${alpha})`;
    c.stroke();
  };
  light(-0.28, 0.13, 0.58, 0.075, 0.62);
  light(-0.28, 0.66, 0.69, 0.075, 0.5);
  light(0.31, 0.2, 0.8, 0.045, 0.24);
}

function paintCork(c: Context, { tw }: Shape): void {
  const [w, h] = [0.74 * tw, 0.42 * tw];
  const top = -0.85 * h;
  Kit.roundRect(c, -w / 2, top, w, h, 0.12 * tw);
  c.fillStyle = sideways(c, -w / 2, w / 2, { 0: '#8d5a2b', 0.35: '#e6b678', 1: '#7c4a20' });
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.3)';
  c.fillRect(-0.36 * w, top + 0.08 * h, 0.72 * w, 0.08 * h);
  // Pores, always the same.
  c.fillStyle = 'rgba(84,44,12,0.35)';
  for (const [x, y] of [
    [-0.3, 0.4],
    [-0.08, 0.62],
    [0.14, 0.34],
    [0.3, 0.66],
    [0.04, 0.24],
  ] as const) {
    c.beginPath();
    c.arc(x * w, top + y * h, 0.035 * w, 0, 2 * Math.PI);
    c.fill();
  }
}

interface TubeLook {
  layers: readonly Layer[];
  isGold?: boolean;
  hasCork?: boolean;
}

function paintTube(
  c: Context,
  shape: Shape,
  { layers, isGold = false, hasCork }: TubeLook,
  tilt?: Tilt,
): void {
  // In a tiny window the glass alone would be wider than the tube.
  if (shape.tw < 8) return;
  outline(c, shape, 0);
  c.fillStyle = 'rgba(170,210,255,0.11)';
  c.fill();
  if (layers.length && tilt) paintLeaning(c, shape, layers, tilt);
  else if (layers.length) paintUpright(c, shape, layers);
  if (!tilt) paintMarks(c, shape, layers);
  paintGlass(c, shape, isGold);
  if (hasCork) paintCork(c, shape);
}

/** What the layers are called in the cache. Those of a board stay the same until it changes. */
const names = new WeakMap<readonly Layer[], string>();
function nameOf(layers: readonly Layer[]): string {
  const name = names.get(layers) ?? layers.map(({ colour, units }) => colour + units).join();
  names.set(layers, name);
  return name;
}

/** An upright tube with the middle of its mouth at (x, y). */
export function drawTube(c: Context, x: number, y: number, shape: Shape, look: TubeLook): void {
  const { tw, th } = shape;
  // While liquid flows, no two frames show the same tube.
  if (!Number.isInteger(look.layers.at(-1)?.units ?? 0)) {
    c.save();
    c.translate(x, y);
    paintTube(c, shape, look);
    c.restore();
    return;
  }
  const [w, h] = [tw + 2 * MARGIN, th + 2 * MARGIN + 0.5 * tw];
  const top = MARGIN + 0.5 * tw;
  const key = `${nameOf(look.layers)}${look.isGold ? ' gold' : ''}${look.hasCork ? ' cork' : ''}`;
  const made = baked.get(key, w, h, (p) => {
    p.translate(w / 2, top);
    paintTube(p, shape, look);
  });
  copy(c, made, x - w / 2, y - top);
}

/** A tube that leans about a corner of its lip, which stands at (x, y). */
export function drawLeaning(
  c: Context,
  x: number,
  y: number,
  shape: Shape,
  look: TubeLook,
  tilt: Tilt,
): void {
  c.save();
  c.translate(x, y);
  c.rotate(tilt.angle);
  c.translate((-tilt.side * shape.tw) / 2, 0);
  paintTube(c, shape, look, tilt);
  c.restore();
}

/** Liquid that falls from a lip to a surface, with a drop that leaps up now and then. */
export function drawStream(
  c: Context,
  { x, top, bottom, w, colour }: { x: number; top: number; bottom: number; w: number; colour: string },
): void {
  if (w <= 0 || bottom <= top) return;
  c.fillStyle = colour;
  Kit.roundRect(c, x - w / 2, top, w, bottom - top, w / 2);
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.35)';
  c.fillRect(x - 0.28 * w, top + w / 2, 0.22 * w, Math.max(0, bottom - top - w));
  if (Math.random() > 0.5) return;
  const near = (reach: number) => (Math.random() - 0.5) * reach * w;
  c.fillStyle = Kit.shade(colour, 0.25);
  c.beginPath();
  c.arc(x + near(5), bottom - Math.abs(near(5)), (0.12 + 0.2 * Math.random()) * w, 0, 2 * Math.PI);
  c.fill();
}

/** What a row of tubes stands on, with its top at y. */
export function drawShelf(c: Context, { x, y, w }: { x: number; y: number; w: number }): void {
  if (w <= 0) return;
  const shelf = baked.get('shelf', w + 2 * MARGIN, 2 * MARGIN, (p) => {
    castShadow(p, 'rgba(0,6,30,0.6)', 16, 8);
    Kit.roundRect(p, MARGIN, MARGIN, w, 9, 4.5);
    p.fillStyle = downward(p, MARGIN, MARGIN + 9, {
      0: 'rgba(190,222,255,0.75)',
      1: 'rgba(70,120,190,0.75)',
    });
    p.fill();
  });
  copy(c, shelf, x - w / 2 - MARGIN, y - MARGIN);
}
