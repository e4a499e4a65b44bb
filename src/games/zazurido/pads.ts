// The wheel's parts, painted once for each size of the window: pads dark and lit, their light, the console, the dial.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, type Paint, picture } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { slab } from '../shared/paint/slab.ts';
import { angleOf, type Layout } from './layout.ts';
import { PADS } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** A picture, and where its corner lies from the wheel's middle. */
export interface Part extends Rect {
  made: HTMLCanvasElement;
}

const part = (x: number, y: number, w: number, h: number, paint: Paint): Part => ({
  x,
  y,
  w,
  h,
  made: picture(w, h, (c) => {
    c.translate(-x, -y);
    paint(c);
  }),
});
const square = (half: number, paint: Paint) => part(-half, -half, 2 * half, 2 * half, paint);

const at = (r: number, angle: number): Point => ({ x: r * Math.cos(angle), y: r * Math.sin(angle) });

/** Where a pad's edges meet the outer and the inner circle: between two pads lies an even gap, not a wedge. */
function padGeom({ ro, ri, gap }: Layout, pad: number) {
  const from = angleOf(pad) - Math.PI / 4;
  const to = angleOf(pad) + Math.PI / 4;
  const outer = Math.asin(gap / 2 / ro);
  const inner = Math.asin(gap / 2 / ri);
  return { o0: from + outer, o1: to - outer, i0: from + inner, i1: to - inner };
}

const ARC_STEPS = 24;

/** Begins a new path: a quarter of the ring with round corners. */
function padPath(c: Context, layout: Layout, pad: number): void {
  const { ro, ri } = layout;
  const { o0, o1, i0, i1 } = padGeom(layout, pad);
  const [outer, inner] = [0.06 * ro, 0.035 * ro];
  const [outStart, outEnd, inEnd, inStart] = [at(ro, o0), at(ro, o1), at(ri, i1), at(ri, i0)];
  const corner = (k: Point, q: Point, r: number) => c.arcTo(k.x, k.y, q.x, q.y, r);
  const arc = (r: number, from: number, to: number) => {
    for (let step = 0; step <= ARC_STEPS; step += 1) {
      const { x, y } = at(r, from + ((to - from) * step) / ARC_STEPS);
      c.lineTo(x, y);
    }
  };
  /** Along the circle from there, with the clock or against it. */
  const along = ({ x, y }: Point, way: number) => ({ x: x - way * y, y: y + way * x });

  c.beginPath();
  c.moveTo((outStart.x + inStart.x) / 2, (outStart.y + inStart.y) / 2);
  corner(outStart, along(outStart, 1), outer);
  arc(ro, o0 + (1.2 * outer) / ro, o1 - (1.2 * outer) / ro);
  corner(outEnd, inEnd, outer);
  corner(inEnd, along(inEnd, -1), inner);
  arc(ri, i1 - (1.2 * inner) / ri, i0 + (1.2 * inner) / ri);
  corner(inStart, outStart, inner);
  c.closePath();
}

/** Round a pad's whole outline. */
function padBox(layout: Layout, pad: number): Rect {
  const { ro, ri, gap } = layout;
  const reach = ro * Math.cos(Math.PI / 4 + Math.asin(gap / 2 / ro));
  const near = ri * Math.sin(Math.PI / 4 + Math.asin(gap / 2 / ri));
  const deep = ro - near;
  const boxes: readonly Rect[] = [
    { x: -reach, y: -ro, w: 2 * reach, h: deep },
    { x: near, y: -reach, w: deep, h: 2 * reach },
    { x: -reach, y: near, w: 2 * reach, h: deep },
    { x: -ro, y: -reach, w: deep, h: 2 * reach },
  ];
  return boxes[pad]!;
}

function paintPad(c: Context, layout: Layout, pad: number, isLit: boolean): void {
  const { ro, ri } = layout;
  const { colour } = PADS[pad]!;
  const { shade } = Kit;
  const margin = 0.16 * ro;
  const outline = () => padPath(c, layout, pad);
  outline();
  const body = isLit
    ? { 0: shade(colour, 0.7), 1: colour }
    : { 0: shade(colour, -0.62), 1: shade(colour, -0.3) };
  c.fillStyle = withStops(c.createRadialGradient(0, 0, ri, 0, 0, ro), body);
  if (isLit) castShadow(c, colour, 0.9 * margin);
  else castShadow(c, 'rgba(0,0,0,0.7)', 0.35 * margin, 0.18 * margin);
  c.fill();
  if (isLit) {
    castShadow(c, '#ffffff', 0.4 * margin);
    c.fillStyle = 'rgba(255,255,255,0.08)';
    c.fill();
  }
  c.shadowColor = 'transparent';

  c.save();
  c.clip();
  if (isLit) {
    // The lamp behind the glass.
    const { x, y } = at((ro + ri) / 2, angleOf(pad));
    const lamp = { 0: 'rgba(255,255,255,0.6)', 0.5: 'rgba(255,255,255,0.18)', 1: 'rgba(255,255,255,0)' };
    c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.42 * ro), lamp);
    c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  }
  // White on dark glass would make it dusty.
  const shine = isLit ? '#ffffff' : shade(colour, 0.35);
  const sheen = { 0: Kit.rgba(shine, 0.45), 1: Kit.rgba(shine, 0) };
  c.fillStyle = downward(c, -ro, 0.2 * ro, sheen);
  c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  // The glass is thick: its upper edges catch the light, its lower ones lie in the shade.
  for (const [down, edge] of [
    [0.014, `rgba(255,255,255,${isLit ? 0.6 : 0.3})`],
    [-0.018, `rgba(0,0,0,${isLit ? 0.18 : 0.42})`],
  ] as const) {
    c.save();
    c.translate(0, down * ro);
    outline();
    c.lineWidth = 0.026 * ro;
    c.strokeStyle = edge;
    c.stroke();
    c.restore();
  }
  c.lineWidth = Math.max(1, 0.008 * ro);
  c.lineCap = 'round';
  for (const share of [0.39, 0.56, 0.73]) {
    const r = ri + (ro - ri) * share;
    for (const [off, groove] of [
      [0, isLit ? 'rgba(255,255,255,0.22)' : 'rgba(0,0,0,0.25)'],
      [c.lineWidth, isLit ? 'rgba(0,0,0,0.06)' : 'rgba(255,255,255,0.07)'],
    ] as const) {
      c.beginPath();
      c.arc(0, off, r, angleOf(pad) - 0.42, angleOf(pad) + 0.42);
      c.strokeStyle = groove;
      c.stroke();
    }
  }
  c.restore();

  outline();
  c.lineWidth = Math.max(1.5, 0.012 * ro);
  c.strokeStyle = isLit ? 'rgba(255,255,255,0.85)' : Kit.rgba(shade(colour, -0.05), 0.55);
  c.stroke();
}

function padPart(layout: Layout, pad: number, isLit: boolean): Part {
  const margin = 0.16 * layout.ro;
  const { x, y, w, h } = padBox(layout, pad);
  return part(x - margin, y - margin, w + 2 * margin, h + 2 * margin, (c) => paintPad(c, layout, pad, isLit));
}

const bloom = (colour: string, side: number) =>
  square(side / 2, (c) => {
    const light = {
      0: Kit.rgba(colour, 0.75),
      0.43: Kit.rgba(colour, 0.3),
      0.73: Kit.rgba(colour, 0.09),
      1: Kit.rgba(colour, 0),
    };
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, side / 2), light);
    c.fillRect(-side / 2, -side / 2, side, side);
  });

function disc(c: Context, r: number): void {
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
}

function paintConsole(c: Context, ro: number): void {
  const [r, margin] = [1.09 * ro, 0.12 * ro];
  disc(c, r);
  c.fillStyle = downward(c, -r, r, { 0: '#1b2a55', 1: '#070d22' });
  castShadow(c, 'rgba(0,0,0,0.75)', margin, 0.35 * margin);
  c.fill();
  c.shadowColor = 'transparent';
  disc(c, r - 0.012 * ro);
  c.lineWidth = 0.022 * ro;
  c.strokeStyle = downward(c, -r, r, {
    0: 'rgba(190,220,255,0.9)',
    0.5: 'rgba(120,160,230,0.16)',
    1: 'rgba(94,231,255,0.65)',
  });
  c.stroke();
  disc(c, 1.015 * ro);
  c.fillStyle = '#040817';
  c.fill();
  // The well is sunk into the console.
  c.lineWidth = 0.012 * ro;
  c.strokeStyle = downward(c, -ro, ro, { 0: 'rgba(0,0,0,0.8)', 1: 'rgba(150,190,255,0.35)' });
  c.stroke();
}

function paintDial(c: Context, r: number, margin: number): void {
  disc(c, r);
  c.fillStyle = downward(c, -r, r, { 0: '#dcebff', 0.3: '#7f9fd8', 0.62: '#33508f', 1: '#111d44' });
  castShadow(c, 'rgba(0,0,0,0.8)', margin, 0.3 * margin);
  c.fill();
  c.shadowColor = 'transparent';
  disc(c, 0.945 * r);
  c.lineWidth = 0.012 * r;
  c.strokeStyle = downward(c, -r, r, { 0: 'rgba(10,20,50,0.5)', 1: 'rgba(190,220,255,0.5)' });
  c.stroke();
  disc(c, 0.9 * r);
  const face = c.createRadialGradient(0, -0.35 * r, 0, 0, -0.35 * r, 1.25 * r);
  c.fillStyle = withStops(face, { 0: '#22346b', 1: '#060b1f' });
  c.fill();
  c.save();
  c.clip();
  c.beginPath();
  c.ellipse(0, -0.52 * r, 0.7 * r, 0.36 * r, 0, 0, 2 * Math.PI);
  const gloss = { 0: 'rgba(255,255,255,0.28)', 1: 'rgba(255,255,255,0)' };
  c.fillStyle = downward(c, -0.88 * r, -0.16 * r, gloss);
  c.fill();
  c.restore();
}

export function buildWheel(layout: Layout) {
  const { ro, ri, gap } = layout;
  const dialR = ri - 0.9 * gap;
  const margin = 0.08 * ro;
  // The largest square within the console: nothing shows through it.
  const inside = 0.75 * ro;
  const base = slab(2 * inside, 2 * inside, 1.21 * ro - inside, (c) => {
    c.translate(inside, inside);
    paintConsole(c, ro);
  });
  return {
    pads: PADS.map((_, pad) => padPart(layout, pad, false)),
    lit: PADS.map((_, pad) => padPart(layout, pad, true)),
    blooms: PADS.map(({ colour }) => bloom(colour, 1.72 * ro)),
    red: bloom('#ff2d45', 1.56 * ro),
    /** Round the point (0, 0). */
    base: (c: Context) => base(c, -inside, -inside),
    dial: square(dialR + margin, (c) => paintDial(c, dialR, margin)),
    /** The dial's radius. */
    dialR,
  };
}

export type Wheel = ReturnType<typeof buildWheel>;
