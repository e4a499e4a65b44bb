// Pictures of the tiles: ivory with a dark back edge, a brass pin, and dots in a colour for each number.
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

export const DOT_COLOURS = [
  '#ffffff',
  '#2b6cff',
  '#16a34a',
  '#e11d48',
  '#9333ea',
  '#ea580c',
  '#0e7490',
] as const;
const DOTS: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [],
  [[0, 0]],
  [
    [-1, -1],
    [1, 1],
  ],
  [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
];

/** For the shadow. */
const MARGIN = 14;
const kept = pictures(160);

export interface Face {
  first: number;
  second: number;
}

function paintBody(c: Context, w: number, h: number, back?: string): void {
  const { shade, roundRect } = Kit;
  const r = 0.17 * Math.min(w, h);
  castShadow(c, 'rgba(0,0,0,0.45)', 10, 5);
  c.fillStyle = back ? shade(back, -0.55) : '#cfc6b2';
  roundRect(c, 0, 0, w, h, r);
  c.fill();
  c.shadowColor = 'transparent';
  const light = c.createLinearGradient(0, 0, w, h);
  c.fillStyle = withStops(
    light,
    back ? { 0: shade(back, 0.15), 1: shade(back, -0.4) } : { 0: '#ffffff', 1: '#ece4d2' },
  );
  roundRect(c, 1.5, 1.5, w - 3, h - 5, r);
  c.fill();
  c.fillStyle = back ? 'rgba(255,255,255,0.12)' : 'rgba(255,255,255,0.35)';
  roundRect(c, 2.5, 2.5, w - 5, 0.28 * h, r);
  c.fill();
}

function paintBack(c: Context, w: number, h: number): void {
  const s = Math.min(w, h);
  c.lineWidth = Math.max(1, 0.04 * s);
  c.strokeStyle = 'rgba(255,255,255,0.35)';
  Kit.roundRect(c, 0.16 * w, 0.12 * h, 0.68 * w, 0.72 * h, 0.1 * s);
  c.stroke();
  c.beginPath();
  c.arc(w / 2, 0.48 * h, 0.12 * s, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.fill();
}

function paintDots(c: Context, value: number, x: number, y: number, s: number): void {
  const r = 0.098 * s;
  const colour = DOT_COLOURS[value]!;
  const disc = (dx: number, dy: number, size: number, fill: string) => {
    c.beginPath();
    c.arc(x + dx, y + dy, size, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  for (const [column, row] of DOTS[value]!) {
    const [dx, dy] = [0.24 * s * column, 0.24 * s * row];
    disc(dx, dy + 0.12 * r, r, Kit.shade(colour, -0.35));
    disc(dx, dy, 0.88 * r, colour);
    disc(dx - 0.3 * r, dy - 0.3 * r, 0.26 * r, 'rgba(255,255,255,0.6)');
  }
}

function paintFace(c: Context, w: number, h: number, { first, second }: Face): void {
  const s = Math.min(w, h);
  const isFlat = w > h;
  const middle = { x: w / 2, y: (h - 2) / 2 };
  c.lineWidth = Math.max(1.5, 0.035 * s);
  c.strokeStyle = 'rgba(70,45,20,0.45)';
  c.beginPath();
  if (isFlat) {
    c.moveTo(middle.x, 0.14 * s);
    c.lineTo(middle.x, h - 0.16 * s);
  } else {
    c.moveTo(0.14 * s, middle.y);
    c.lineTo(w - 0.14 * s, middle.y);
  }
  c.stroke();
  const pin = 0.075 * s;
  const brass = c.createRadialGradient(middle.x - pin / 3, middle.y - pin / 3, 0, middle.x, middle.y, pin);
  c.fillStyle = withStops(brass, { 0: '#fff0b8', 0.5: '#d9a441', 1: '#8a5a18' });
  c.beginPath();
  c.arc(middle.x, middle.y, pin, 0, 2 * Math.PI);
  c.fill();
  for (const [half, value] of [first, second].entries()) {
    const off = (half ? 1 : -1) * (s / 2);
    paintDots(c, value, middle.x + (isFlat ? off : 0), middle.y + (isFlat ? 0 : off), s);
  }
}

/** A tile with that face, or the back of one in that colour. */
export function drawTile(c: Context, x: number, y: number, w: number, h: number, side: Face | string): void {
  const isBack = typeof side === 'string';
  const key = isBack ? side : `${side.first} ${side.second}`;
  const made = kept.get(key, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    paintBody(p, w, h, isBack ? side : undefined);
    if (isBack) paintBack(p, w, h);
    else paintFace(p, w, h, side);
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}
