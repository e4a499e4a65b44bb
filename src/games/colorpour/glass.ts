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

/** Room round a tube for its lip and its glow. */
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
    c.fillStyle = 'rgba(255,255,255,0.2)';
    c.fillRect(-w, y, 2 * w, 2);
  }
}

/** Roundness: the liquid darkens towards the glass and catches the lamp's light on one side. */
function shadeLiquid(c: Context, w: number, top: number, bottom: number): void {
  c.fillStyle = sideways(c, -w, w, {
    0: 'rgba(10,8,40,0.42)',
    0.14: 'rgba(10,8,40,0.1)',
    0.38: 'rgba(255,255,255,0.34)',
    0.58: 'rgba(255,255,255,0.06)',
    0.8: 'rgba(10,8,40,0.08)',
    1: 'rgba(10,8,40,0.46)',
  });
  c.fillRect(-w, top, 2 * w, bottom - top);
}

/** As shares of the tube's width and of its height. They stay where they are, whatever is poured over them. */
const BUBBLES = [
  [-0.06, 0.91, 0.034],
  [0.16, 0.87, 0.022],
  [0.03, 0.8, 0.018],
  [0.2, 0.72, 0.034],
  [-0.1, 0.67, 0.024],
  [0.12, 0.6, 0.026],
  [0.22, 0.52, 0.017],
  [0.02, 0.44, 0.03],
  [0.17, 0.36, 0.022],
  [-0.08, 0.29, 0.018],
  [0.1, 0.2, 0.026],
] as const;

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
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.beginPath();
  for (const [x, y, r] of BUBBLES) {
    if (y * th < surface + 0.14 * tw) continue;
    c.moveTo((x + r) * tw, y * th);
    c.arc(x * tw, y * th, r * tw, 0, 2 * Math.PI);
  }
  c.fill();
  c.restore();
  // The surface is seen a little from above.
  const { colour } = layers.at(-1)!;
  c.beginPath();
  c.ellipse(0, surface, w, 0.1 * tw, 0, 0, 2 * Math.PI);
  c.fillStyle = sideways(c, -w, w, {
    0: Kit.shade(colour, 0.1),
    0.4: Kit.shade(colour, 0.5),
    1: Kit.shade(colour, 0.14),
  });
  c.fill();
  c.lineWidth = Math.max(1, 0.022 * tw);
  c.strokeStyle = 'rgba(255,255,255,0.55)';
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
  if (isGold) {
    castShadow(c, 'rgba(255,210,63,0.95)', 18);
    outline(c, shape, -0.3 * line);
    c.lineWidth = 1.1 * line;
    c.strokeStyle = '#ffd23f';
    c.stroke();
    c.shadowColor = 'transparent';
  }
  outline(c, shape, line / 2);
  c.lineWidth = 0.8 * line;
  c.strokeStyle = isGold ? '#fff4c6' : 'rgba(214,238,232,0.9)';
  c.stroke();
  // The lip is thick, and stands out a little on both sides.
  const lip = Math.max(5, 0.15 * tw);
  Kit.roundRect(c, -0.56 * tw, -0.5 * lip, 1.12 * tw, lip, lip / 2);
  c.fillStyle = downward(
    c,
    -0.5 * lip,
    0.5 * lip,
    isGold ? { 0: '#fffbe0', 0.5: '#ffe07a', 1: '#e0a11c' } : { 0: '#f4fffc', 0.45: '#c3e0dc', 1: '#7fa9a8' },
  );
  c.fill();
  // Light from the lamp on the left, and its weak twin on the right.
  c.lineCap = 'round';
  const light = (x: number, from: number, to: number, w: number, alpha: number) => {
    c.beginPath();
    c.moveTo(x * tw, from * th);
    c.lineTo(x * tw, to * th);
    c.lineWidth = w * tw;
    c.strokeStyle = downward(c, from * th, to * th, {
      0: `rgba(255,255,255,${alpha})`,
      1: `rgba(255,255,255,${0.25 * alpha})`,
    });
    c.stroke();
  };
  light(-0.27, 0.14, 0.76, 0.1, 0.72);
  light(0.31, 0.2, 0.6, 0.05, 0.42);
}

interface TubeLook {
  layers: readonly Layer[];
  isGold?: boolean;
}

function paintTube(c: Context, shape: Shape, { layers, isGold = false }: TubeLook, tilt?: Tilt): void {
  // In a tiny window the glass alone would be wider than the tube.
  if (shape.tw < 8) return;
  outline(c, shape, 0);
  c.fillStyle = 'rgba(4,30,36,0.34)';
  c.fill();
  if (layers.length && tilt) paintLeaning(c, shape, layers, tilt);
  else if (layers.length) paintUpright(c, shape, layers);
  if (!tilt) paintMarks(c, shape, layers);
  paintGlass(c, shape, isGold);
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
  const [w, h] = [tw + 2 * MARGIN, th + 2 * MARGIN];
  const top = MARGIN;
  const key = `${nameOf(look.layers)}${look.isGold ? ' gold' : ''}`;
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

interface Stream {
  /** Where the lip is, and where the liquid falls. */
  lip: number;
  x: number;
  top: number;
  bottom: number;
  w: number;
  colour: string;
}

/** Liquid that leaves a lip in a bow and falls to a surface, where four drops leap up. `t` is the game's time. */
export function drawStream(c: Context, { lip, x, top, bottom, w, colour }: Stream, t: number): void {
  if (w <= 0 || bottom <= top) return;
  const bow = Math.min(1.6 * Math.abs(x - lip) + w, bottom - top);
  const fall = (shift: number) => {
    c.beginPath();
    c.moveTo(lip, top + shift);
    c.quadraticCurveTo(x + shift, top, x + shift, top + bow);
    c.lineTo(x + shift, bottom);
  };
  c.lineCap = 'round';
  c.lineWidth = w;
  c.strokeStyle = colour;
  fall(0);
  c.stroke();
  c.lineWidth = 0.26 * w;
  c.strokeStyle = 'rgba(255,255,255,0.42)';
  fall(-0.2 * w);
  c.stroke();
  c.fillStyle = Kit.shade(colour, 0.3);
  for (let drop = 0; drop < 4; drop += 1) {
    const k = (3.1 * t + 0.27 * drop) % 1;
    const side = drop % 2 ? 1 : -1;
    c.beginPath();
    c.arc(
      x + side * w * (0.9 + (1.1 + 0.4 * drop) * k),
      bottom - 4 * (1.6 + 0.5 * drop) * w * k * (1 - k),
      (0.3 - 0.14 * k) * w,
      0,
      2 * Math.PI,
    );
    c.fill();
  }
}
