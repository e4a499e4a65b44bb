// The tubes: glass with coloured liquid in it. Upright ones are painted once and copied; the one that pours is
// painted anew in every frame, its liquid level however far it leans.
import { copy, pictures } from '../shared/pictures.ts';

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
export const HIDDEN = '#59607a';

export interface Layer {
  colour: string;
  /** Units of liquid; a part of one while it flows. */
  units: number;
  /** Marks each unit with a question. */
  isHidden?: boolean;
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

/** Room round a tube for its glow and its cork. */
const MARGIN = 30;
const baked = pictures(160);

const thick = (tw: number) => Math.max(2.5, 0.055 * tw);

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
function fillBands(
  c: Context,
  layers: readonly Layer[],
  left: number,
  width: number,
  low: number,
  high: number,
) {
  const all = layers.reduce((sum, { units }) => sum + units, 0);
  let y = low;
  for (const { colour, units } of layers) {
    const h = ((low - high) * units) / all;
    c.fillStyle = colour;
    // Half a pixel more, or a dark line would show between two bands.
    c.fillRect(left, y - h, width, h + 0.5);
    y -= h;
  }
  return y;
}

/** Roundness: the liquid darkens towards the glass and catches light on one side. */
function shadeLiquid(c: Context, w: number, top: number, h: number): void {
  const fill = c.createLinearGradient(-w, 0, w, 0);
  fill.addColorStop(0, 'rgba(0,0,20,0.30)');
  fill.addColorStop(0.16, 'rgba(255,255,255,0.10)');
  fill.addColorStop(0.3, 'rgba(255,255,255,0.26)');
  fill.addColorStop(0.46, 'rgba(255,255,255,0.02)');
  fill.addColorStop(1, 'rgba(0,0,20,0.34)');
  c.fillStyle = fill;
  c.fillRect(-w, top, 2 * w, h);
}

function paintLiquid(c: Context, shape: Shape, layers: readonly Layer[], tilt?: Tilt): void {
  const { tw, th, unit } = shape;
  const inset = thick(tw);
  const all = layers.reduce((sum, { units }) => sum + units, 0);
  if (all <= 0) return;
  c.save();
  outline(c, shape, inset);
  c.clip();
  const upright = th - inset - all * unit;
  if (!tilt) {
    fillBands(c, layers, -tw, 2 * tw, th, upright);
    shadeLiquid(c, tw / 2 - inset, upright, th - upright);
  } else {
    // Level bands: turned back about the corner of the lip, which lies at the height 0.
    const [px, r] = [(tilt.side * tw) / 2, tw / 2 - inset];
    c.translate(px, 0);
    c.rotate(-tilt.angle);
    const [cx, cy] = [-px, th - inset - r];
    const lowest = cx * Math.sin(tilt.angle) + cy * Math.cos(tilt.angle) + r;
    const surface = upright * (1 - tilt.rise);
    if (surface < lowest) {
      fillBands(c, layers, -2 * th, 4 * th, lowest, surface);
      c.fillStyle = 'rgba(255,255,255,0.55)';
      c.fillRect(-2 * th, surface, 4 * th, Math.max(1.5, 0.03 * tw));
    }
    c.rotate(tilt.angle);
    c.translate(-px, 0);
    shadeLiquid(c, r, 0, th);
  }
  c.restore();
  if (tilt) return;
  // The surface is seen a little from above.
  const w = tw / 2 - inset;
  const colour = layers.at(-1)?.colour ?? '#fff';
  c.beginPath();
  c.ellipse(0, upright, w, 0.085 * tw, 0, 0, 2 * Math.PI);
  c.fillStyle = Kit.shade(colour, 0.28);
  c.fill();
  c.lineWidth = Math.max(1, 0.02 * tw);
  c.strokeStyle = 'rgba(255,255,255,0.75)';
  c.stroke();
}

function paintMarks(c: Context, { tw, th, unit }: Shape, layers: readonly Layer[]): void {
  c.font = `700 ${0.56 * unit}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = 'rgba(255,255,255,0.72)';
  let y = th - thick(tw);
  for (const { units, isHidden } of layers) {
    if (isHidden) for (let n = 0; n < units; n += 1) c.fillText('?', 0, y - (n + 0.48) * unit);
    y -= units * unit;
  }
}

function paintGlass(c: Context, shape: Shape, isGold: boolean): void {
  const { tw, th } = shape;
  const line = thick(tw);
  const edge = isGold ? '#ffd23f' : 'rgba(214,236,255,0.62)';
  if (isGold) {
    c.shadowColor = 'rgba(255,210,63,0.9)';
    c.shadowBlur = 16 * c.getTransform().a;
  }
  outline(c, shape, line / 2);
  c.lineWidth = line;
  c.strokeStyle = edge;
  c.stroke();
  c.shadowColor = 'transparent';
  // The lip stands out a little on both sides.
  Kit.roundRect(c, -tw / 2 - line, -line, tw + 2 * line, 2.2 * line, 1.1 * line);
  c.fillStyle = isGold ? '#ffe27a' : 'rgba(232,246,255,0.86)';
  c.fill();
  // Light from a window on the left, and its weak twin on the right.
  c.lineCap = 'round';
  c.strokeStyle = 'rgba(255,255,255,0.62)';
  c.lineWidth = 0.07 * tw;
  c.beginPath();
  c.moveTo(-0.28 * tw, 0.13 * th);
  c.lineTo(-0.28 * tw, 0.6 * th);
  c.stroke();
  c.strokeStyle = 'rgba(255,255,255,0.22)';
  c.lineWidth = 0.045 * tw;
  c.beginPath();
  c.moveTo(0.31 * tw, 0.2 * th);
  c.lineTo(0.31 * tw, 0.8 * th);
  c.stroke();
}

function paintCork(c: Context, { tw }: Shape): void {
  const [w, h] = [0.74 * tw, 0.42 * tw];
  const fill = c.createLinearGradient(-w / 2, 0, w / 2, 0);
  fill.addColorStop(0, '#8d5a2b');
  fill.addColorStop(0.35, '#e0ad6c');
  fill.addColorStop(1, '#7c4a20');
  c.fillStyle = fill;
  c.beginPath();
  c.roundRect(-w / 2, -0.3 * h - 0.55 * h, w, h, 0.12 * tw);
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.25)';
  c.fillRect(-0.36 * w, -0.78 * h, 0.72 * w, 0.08 * h);
}

function paintBack(c: Context, shape: Shape): void {
  outline(c, shape, 0);
  c.fillStyle = 'rgba(170,210,255,0.10)';
  c.fill();
}

export interface TubeLook {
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
  paintBack(c, shape);
  paintLiquid(c, shape, layers, tilt);
  if (!tilt) paintMarks(c, shape, layers);
  paintGlass(c, shape, isGold);
  if (hasCork) paintCork(c, shape);
}

/** An upright tube with the middle of its mouth at (x, y). */
export function drawTube(c: Context, x: number, y: number, shape: Shape, look: TubeLook): void {
  const { tw, th } = shape;
  const words = look.layers.map(({ colour, units, isHidden }) => `${colour}${units}${isHidden ? '?' : ''}`);
  const key = [...words, look.isGold ? 'gold' : '', look.hasCork ? 'cork' : ''].join(' ');
  const [w, h] = [tw + 2 * MARGIN, th + 2 * MARGIN + 0.5 * tw];
  const top = MARGIN + 0.5 * tw;
  const paint = (p: Context) => {
    p.translate(w / 2, top);
    paintTube(p, shape, look);
  };
  // While liquid flows, no two frames show the same tube.
  if (look.layers.every(({ units }) => Number.isInteger(units))) {
    copy(c, baked.get(key, w, h, paint), x - w / 2, y - top);
    return;
  }
  c.save();
  c.translate(x, y);
  paintTube(c, shape, look);
  c.restore();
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
  c.fillStyle = Kit.shade(colour, 0.25);
  c.beginPath();
  c.arc(
    x + (Math.random() - 0.5) * 5 * w,
    bottom - Math.random() * 2.5 * w,
    (0.12 + 0.2 * Math.random()) * w,
    0,
    7,
  );
  c.fill();
}
