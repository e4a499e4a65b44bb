// Pictures of the tiles: thick ivory, a brass pin, and dots in a colour for each number.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/**
 * The index is the value, 0 to 6. Zero has no dots to paint, but its colour is still used for the
 * ring at an open end.
 */
export const DOT_COLOURS = [
  '#ffffff',
  '#2b6cff',
  '#16a34a',
  '#e11d48',
  '#9333ea',
  '#ea580c',
  '#0e7490',
] as const;
/**
 * Indexed by value. Each pair is a column and a row from the middle of a half, in steps that
 * paintDots turns into a quarter of the tile's short side.
 */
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

/** For the thickness below it, and the shadow. */
const MARGIN = 26;
/** How thick a tile is, as a share of its short side. */
const THICK = 0.1;
/** Tiles that can't be laid now are seen as through this colour. */
const DULL = '#bda78f';
const kept = pictures(160);

/**
 * First is the left or upper half, second the right or lower one. Unlike a and b of a Tile they
 * aren't sorted, so a tile can be shown either way round.
 */
export interface Face {
  first: number;
  second: number;
}

/**
 * Paints at the origin, without dots or pattern. With `back` the ivory gives way to shades of that
 * colour.
 */
function paintBody(c: Context, w: number, h: number, back?: string): void {
  const { shade, roundRect } = Kit;
  const s = Math.min(w, h);
  const r = 0.13 * s;
  const thick = THICK * s;
  castShadow(c, 'rgba(2,10,12,0.6)', 0.14 * s, 0.07 * s);
  // The side is a shape taller by the thickness. The face painted over it leaves only the strip
  // below visible: 4.6 for a tile with a short side of 46.
  roundRect(c, 0, 0, w, h + thick, r);
  const side = back
    ? { 0: shade(back, -0.5), 0.5: shade(back, -0.6), 1: shade(back, -0.68) }
    : { 0: '#d9c59c', 0.5: '#b39a6c', 1: '#7d6540' };
  c.fillStyle = downward(c, h - thick, h + thick, side);
  c.fill();
  // Only the side casts a shadow; the face would otherwise throw one onto it.
  c.shadowColor = 'transparent';
  roundRect(c, 0, 0, w, h, r);
  const light = c.createLinearGradient(0, 0, w, h);
  c.fillStyle = withStops(
    light,
    back
      ? { 0: shade(back, 0.2), 0.5: back, 1: shade(back, -0.22) }
      : { 0: '#fffef8', 0.45: '#fdf7e8', 1: '#e7d7b6' },
  );
  c.fill();
  // The rim would be under a pixel wide on small tiles, such as the backs of 13 by 24 on the
  // players' plates.
  if (s < 30) return;
  const edge = 0.025 * s;
  roundRect(c, edge, edge, w - 2 * edge, h - 2 * edge, r - edge);
  c.lineWidth = 1.4 * edge;
  const rim = c.createLinearGradient(0, 0, w, h);
  const shine = back ? 0.3 : 0.9;
  const shadow = back ? 'rgba(0,0,40,0.2)' : 'rgba(160,130,84,0.34)';
  c.strokeStyle = withStops(rim, { 0: `rgba(255,255,255,${shine})`, 0.5: 'rgba(255,255,255,0)', 1: shadow });
  c.stroke();
}

function paintBack(c: Context, w: number, h: number): void {
  const s = Math.min(w, h);
  c.lineWidth = Math.max(1, 0.035 * s);
  c.strokeStyle = 'rgba(235,242,255,0.5)';
  Kit.roundRect(c, 0.16 * w, 0.1 * h, 0.68 * w, 0.8 * h, 0.1 * s);
  c.stroke();
  // A star with four points.
  const tip = 0.21 * s;
  c.beginPath();
  c.moveTo(w / 2, h / 2 - tip);
  for (const [x, y] of [
    [tip, 0],
    [0, tip],
    [-tip, 0],
    [0, -tip],
  ] as const)
    c.quadraticCurveTo(w / 2, h / 2, w / 2 + x, h / 2 + y);
  c.fillStyle = 'rgba(235,242,255,0.72)';
  c.fill();
}

function paintDots(c: Context, value: number, x: number, y: number, s: number): void {
  // Dots are 0.21 of the short side across and 0.25 apart, so neighbours in a row keep a gap of
  // 0.04.
  const r = 0.105 * s;
  const colour = DOT_COLOURS[value]!;
  const disc = (x: number, y: number, size: number, fill: string | CanvasGradient) => {
    c.beginPath();
    c.arc(x, y, size, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  for (const [column, row] of DOTS[value]!) {
    const [dx, dy] = [x + 0.25 * s * column, y + 0.25 * s * row];
    // Drilled: its upper edge lies in shadow, its lower one catches the light.
    disc(dx, dy + 0.16 * r, r, 'rgba(255,255,255,0.85)');
    disc(dx, dy, r, Kit.shade(colour, -0.42));
    const light = c.createRadialGradient(dx - 0.2 * r, dy - 0.1 * r, 0, dx, dy + 0.1 * r, 0.95 * r);
    // Smaller and a little lower than the dark disc beneath, so a crescent of that one stays
    // visible at the top as the shadow in the hole.
    disc(
      dx,
      dy + 0.1 * r,
      0.88 * r,
      withStops(light, { 0: Kit.shade(colour, 0.2), 0.6: colour, 1: Kit.shade(colour, -0.14) }),
    );
    disc(dx - 0.3 * r, dy - 0.26 * r, 0.2 * r, 'rgba(255,255,255,0.62)');
  }
}

function paintFace(c: Context, w: number, h: number, { first, second }: Face): void {
  const s = Math.min(w, h);
  // The direction comes from the box alone: wider than high puts the halves side by side.
  const isFlat = w > h;
  const middle = { x: w / 2, y: h / 2 };
  c.lineWidth = Math.max(1.5, 0.035 * s);
  c.strokeStyle = 'rgba(70,45,20,0.45)';
  c.beginPath();
  if (isFlat) {
    c.moveTo(middle.x, 0.14 * s);
    c.lineTo(middle.x, h - 0.14 * s);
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
    // Half a short side from the middle is the centre of a half when the tile is twice as long as
    // wide. At 92 by 46 the centres lie at 23 and 69.
    const off = (half ? 1 : -1) * (s / 2);
    paintDots(c, value, middle.x + (isFlat ? off : 0), middle.y + (isFlat ? 0 : off), s);
  }
}

/** A tile with that face, or the back of one in that colour. `isDull`: it can't be laid now. */
export function drawTile(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  side: Face | string,
  isDull = false,
): void {
  const isBack = typeof side === 'string';
  // A back is known by its colour, a face by its values in order and its dullness: "6 3 false" and
  // "3 6 false" are two pictures. The size goes to kept.get separately.
  const key = isBack ? side : `${side.first} ${side.second} ${isDull}`;
  // The margin on all sides holds the shadow and the thickness, which reach beyond the w by h of
  // the tile.
  const made = kept.get(key, w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    p.translate(MARGIN, MARGIN);
    paintBody(p, w, h, isBack ? side : undefined);
    if (isBack) paintBack(p, w, h);
    else paintFace(p, w, h, side);
    if (!isDull) return;
    // Multiplying darkens what is already there instead of covering it, so the dots stay readable.
    // It must therefore come after the face.
    p.globalCompositeOperation = 'multiply';
    p.fillStyle = DULL;
    Kit.roundRect(p, 0, 0, w, h * (1 + THICK), 0.13 * Math.min(w, h));
    p.fill();
  });
  // Takes the margin off again, so that x and y are the corner of the tile itself.
  copy(c, made, x - MARGIN, y - MARGIN);
}
