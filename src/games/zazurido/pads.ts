// The wheel's parts, painted once for each size of the window: pads dark and lit, their light, the dial.

import { downward, type Stops, withStops } from '../base/gradients.ts';
import { castShadow, type Paint, picture } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { angleOf, type Layout } from './layout.ts';
import { PADS } from './rules.ts';

type Context = CanvasRenderingContext2D;
type Ring = Pick<Layout, 'ro' | 'ri' | 'gap'>;

/** Unlit glass darkens towards a neighbouring colour: mixed with grey it would look dusty. As the pads are numbered. */
const GLASS = [
  { body: '#c00f40', depth: '#74052c', edge: '#ff7a9c' },
  { body: '#e58c00', depth: '#b04a00', edge: '#ffdc70' },
  { body: '#05905f', depth: '#035a3e', edge: '#6affc8' },
  { body: '#1553cc', depth: '#0a2478', edge: '#8cc4ff' },
] as const;
const FLUTES = 18;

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
function padGeom({ ro, ri, gap }: Ring, pad: number) {
  const from = angleOf(pad) - Math.PI / 4;
  const to = angleOf(pad) + Math.PI / 4;
  const outer = Math.asin(gap / 2 / ro);
  const inner = Math.asin(gap / 2 / ri);
  return { o0: from + outer, o1: to - outer, i0: from + inner, i1: to - inner };
}

const ARC_STEPS = 24;

/** Begins a new path: a quarter of the ring with round corners. */
function padPath(c: Context, ring: Ring, pad: number): void {
  const { ro, ri } = ring;
  const { o0, o1, i0, i1 } = padGeom(ring, pad);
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

/** A pad's glass inside its bevel. */
const inset = ({ ro, ri, gap }: Ring, by: number): Ring => ({
  ro: ro - by,
  ri: ri + by,
  gap: gap + 2 * by,
});

/** Pressed glass: ribs that run outwards, each with a flank in the light and one in the shade. */
function paintFlutes(c: Context, { ro, ri }: Ring, pad: number, light: string, shade: string): void {
  const wide = Math.PI / 2 / FLUTES;
  const fading = (colour: string) =>
    withStops(c.createRadialGradient(0, 0, 0.8 * ri, 0, 0, 1.02 * ro), {
      0: Kit.rgba(colour, 0.1),
      0.3: Kit.rgba(colour, 0.85),
      0.7: Kit.rgba(colour, 0.7),
      1: Kit.rgba(colour, 0.15),
    });
  for (const [from, to, colour] of [
    [0, 0.5, light],
    [0.5, 1, shade],
  ] as const) {
    c.beginPath();
    for (let flute = 0; flute < FLUTES; flute += 1) {
      const start = angleOf(pad) - Math.PI / 4 + (flute + 0.25) * wide;
      c.moveTo(0, 0);
      c.arc(0, 0, 1.1 * ro, start + from * wide, start + to * wide);
      c.closePath();
    }
    c.fillStyle = fading(colour);
    c.fill();
  }
}

function paintDark(c: Context, layout: Layout, pad: number): void {
  const { ro, ri } = layout;
  const { body, depth, edge } = GLASS[pad]!;
  const outline = (by = 0) => padPath(c, inset(layout, by), pad);
  const [rim, far] = [0.062 * ro, (ro + ri) / 2];
  outline();
  c.fillStyle = depth;
  castShadow(c, 'rgba(0,0,0,0.85)', 0.05 * ro, 0.02 * ro);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  // The bevel: what looks up is lit, what looks down lies in the shade.
  const { y } = at(far, angleOf(pad));
  c.fillStyle = downward(c, y - 0.62 * ro, y + 0.62 * ro, {
    0: Kit.shade(body, 0.3),
    0.45: body,
    1: depth,
  });
  c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  for (const [down, colour] of [
    [0.016, Kit.rgba(edge, 0.75)],
    [-0.02, Kit.rgba(depth, 0.95)],
  ] as const) {
    c.save();
    c.translate(0, down * ro);
    outline();
    c.lineWidth = 0.024 * ro;
    c.strokeStyle = colour;
    c.stroke();
    c.restore();
  }
  c.restore();

  c.save();
  outline(rim);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, ri, 0, 0, ro), {
    0: Kit.shade(depth, 0.06),
    0.35: body,
    1: Kit.shade(body, 0.08),
  });
  c.fill();
  c.clip();
  paintFlutes(c, layout, pad, Kit.shade(body, 0.18), depth);
  const glow = at(far, angleOf(pad));
  const light = c.createRadialGradient(glow.x, glow.y, 0, glow.x, glow.y, 0.5 * ro);
  c.fillStyle = withStops(light, { 0: Kit.rgba(edge, 0.3), 1: Kit.rgba(edge, 0) });
  c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  // The glass is sunk behind the bevel's upper edge.
  c.translate(0, 0.012 * ro);
  outline(rim);
  c.lineWidth = 0.03 * ro;
  c.strokeStyle = Kit.rgba(depth, 0.55);
  c.stroke();
  c.restore();

  outline(rim);
  c.lineWidth = Math.max(1.2, 0.007 * ro);
  c.strokeStyle = Kit.rgba(edge, 0.62);
  c.stroke();
  outline();
  c.lineWidth = Math.max(1.2, 0.008 * ro);
  c.strokeStyle = downward(c, y - 0.6 * ro, y + 0.6 * ro, {
    0: Kit.rgba(edge, 0.95),
    1: Kit.rgba(edge, 0.3),
  });
  c.stroke();
}

function paintLit(c: Context, layout: Layout, pad: number): void {
  const { ro, ri } = layout;
  const { colour } = PADS[pad]!;
  const { shade, rgba } = Kit;
  const outline = (by = 0) => padPath(c, inset(layout, by), pad);
  const { x, y } = at((ro + ri) / 2, angleOf(pad));
  const lamp = (reach: number, stops: Stops) =>
    withStops(c.createRadialGradient(x, y, 0, x, y, reach * ro), stops);
  // The chrome beside it mirrors its light.
  c.save();
  c.beginPath();
  c.arc(0, 0, 1.058 * ro, angleOf(pad) - 0.75, angleOf(pad) + 0.75);
  c.lineWidth = 0.058 * ro;
  c.strokeStyle = lamp(0.82, { 0: '#fff', 0.42: rgba(shade(colour, 0.75), 0.95), 1: rgba(colour, 0) });
  c.stroke();
  c.restore();
  outline();
  c.fillStyle = shade(colour, 0.12);
  castShadow(c, colour, 0.13 * ro);
  c.fill();
  castShadow(c, '#ffffff', 0.05 * ro);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.fillStyle = lamp(0.78, { 0: '#fff', 0.3: shade(colour, 0.72), 0.62: shade(colour, 0.3), 1: colour });
  c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  c.restore();
  c.save();
  outline(0.062 * ro);
  c.clip();
  paintFlutes(c, layout, pad, shade(colour, 0.8), shade(colour, 0.18));
  c.fillStyle = lamp(0.52, {
    0: '#fff',
    0.34: 'rgba(255,255,255,0.94)',
    0.62: rgba(shade(colour, 0.8), 0.5),
    1: rgba(shade(colour, 0.6), 0),
  });
  c.fillRect(-ro, -ro, 2 * ro, 2 * ro);
  c.restore();
  outline(0.062 * ro);
  c.lineWidth = 0.008 * ro;
  c.strokeStyle = 'rgba(255,255,255,0.9)';
  c.stroke();
  outline();
  c.lineWidth = 0.015 * ro;
  c.strokeStyle = '#fff';
  c.stroke();
}

/** The dark round a pad that is pushed in. */
function fillWell(c: Context, layout: Layout, pad: number): void {
  padPath(c, inset(layout, -0.01 * layout.ro), pad);
  c.fillStyle = '#0a0706';
  c.fill();
}

function padPart(layout: Layout, pad: number, isLit: boolean): Part {
  const margin = 0.16 * layout.ro;
  const { x, y, w, h } = padBox(layout, pad);
  const paint = isLit ? paintLit : paintDark;
  return part(x - margin, y - margin, w + 2 * margin, h + 2 * margin, (c) => paint(c, layout, pad));
}

/** No wider than it is seen: light that is added takes twice as long as other pictures. */
const bloom = (colour: string, side: number) =>
  square(side / 2, (c) => {
    const light = {
      0: Kit.rgba(colour, 0.75),
      0.53: Kit.rgba(colour, 0.3),
      0.83: Kit.rgba(colour, 0.1),
      1: Kit.rgba(colour, 0),
    };
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, side / 2), light);
    c.fillRect(-side / 2, -side / 2, side, side);
  });

function disc(c: Context, r: number): void {
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
}

/** A record with a paper label, in a ring of chrome. */
function paintDial(c: Context, r: number, margin: number): void {
  disc(c, r);
  c.fillStyle = withStops(c.createConicGradient(-0.6 * Math.PI, 0, 0), {
    0: '#fff7e6',
    0.12: '#9a805f',
    0.25: '#e2d0ae',
    0.4: '#5e452f',
    0.55: '#d5bf9a',
    0.7: '#fff2d8',
    0.85: '#7a5f44',
    1: '#fff7e6',
  });
  castShadow(c, 'rgba(0,0,0,0.85)', margin, 0.3 * margin);
  c.fill();
  c.shadowColor = 'transparent';
  disc(c, 0.94 * r);
  c.fillStyle = '#0b0909';
  c.fill();
  for (let groove = 0; groove < 9; groove += 1) {
    disc(c, (0.7 + 0.026 * groove) * r);
    c.lineWidth = Math.max(0.8, 0.006 * r);
    c.strokeStyle = groove % 3 ? 'rgba(255,255,255,0.1)' : 'rgba(255,255,255,0.2)';
    c.stroke();
  }
  // Two blades of light lie across the grooves.
  c.lineWidth = 0.25 * r;
  for (const middle of [-0.8, 2.35]) {
    c.beginPath();
    c.arc(0, 0, 0.81 * r, middle - 0.28, middle + 0.28);
    c.strokeStyle = 'rgba(255,245,225,0.13)';
    c.stroke();
  }
  disc(c, 0.685 * r);
  const paper = c.createRadialGradient(0, -0.2 * r, 0, 0, 0, 0.7 * r);
  c.fillStyle = withStops(paper, { 0: '#fffaf0', 0.6: '#fbecca', 1: '#e6cb96' });
  c.fill();
  c.lineWidth = 0.015 * r;
  c.strokeStyle = 'rgba(90,45,15,0.5)';
  c.stroke();
}

/** How far a pad is pushed in: each step is a picture of its own, for one that is made smaller takes long to copy. */
const STEPS = 2;
const DEEP = 0.035;
export const stepOf = (press: number): number => Math.ceil(STEPS * press);

/** The pad as it stands, and smaller and smaller in its well. */
function pushedIn(layout: Layout, pad: number, whole: Part): Part[] {
  const { x, y, w, h, made } = whole;
  const middle = at((layout.ro + layout.ri) / 2, angleOf(pad));
  const pushed = Array.from({ length: STEPS }, (_, step) =>
    part(x, y, w, h, (c) => {
      fillWell(c, layout, pad);
      scaledAt(c, middle.x, middle.y, 1 - (DEEP * (step + 1)) / STEPS, () =>
        c.drawImage(made, x - middle.x, y - middle.y, w, h),
      );
    }),
  );
  return [whole, ...pushed];
}

export function buildWheel(layout: Layout) {
  const { ro, ri, gap } = layout;
  const dialR = ri - 0.9 * gap;
  const margin = 0.08 * ro;
  return {
    /** By pad, and by how far it is pushed in. */
    pads: PADS.map((_, pad) => pushedIn(layout, pad, padPart(layout, pad, false))),
    lit: PADS.map((_, pad) => pushedIn(layout, pad, padPart(layout, pad, true))),
    blooms: PADS.map(({ colour }) => bloom(colour, 1.2 * ro)),
    red: bloom('#ff2d45', 1.26 * ro),
    dial: square(dialR + margin, (c) => paintDial(c, dialR, margin)),
    /** The dial's radius. */
    dialR,
  };
}

export type Wheel = ReturnType<typeof buildWheel>;
