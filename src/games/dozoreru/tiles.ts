// Chunky cream tiles with a side of caramel and a glossy top, each with one of fourteen pictures.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { embossed } from '../shared/layers/brush.ts';
import { plants } from '../shared/layers/plants.ts';
import { things } from '../shared/layers/things.ts';
import { openTiles, type Tiles } from '../shared/layers/tiles.ts';

type Context = CanvasRenderingContext2D;

/**
 * A picture's number is its place in this list, and saved games store that number. Another order
 * would change the pictures of a game in progress, and STAR would point elsewhere.
 */
const ICONS = [
  [plants.leaf, '#2fa84f'],
  [plants.apple, '#e0242e'],
  [things.star, '#f5b301'],
  [things.fish, '#2f8fe0'],
  [things.bell, '#8a9bbd'],
  [things.cup, '#12a3a0'],
  [things.heart, '#d81b5a'],
  [plants.flower, '#ec5fa4'],
  [plants.cherry, '#a3112e'],
  [things.moon, '#3b5bd8'],
  [plants.mushroom, '#b5562a'],
  [plants.carrot, '#f27a1a'],
  [things.drop, '#19b8e6'],
  [plants.grapes, '#7a2fb8'],
] as const;
export const COLOURS = ICONS.map(([, colour]) => colour);
/** The picture of the small tile in the head. */
export const STAR = 2;

/** In shares of the tile's side. */
const SIDE = 0.13;
/**
 * The height comes to 0.834. With the side of 0.13 below it, a tile is 0.964 of its size high.
 */
const FACE = { x: 0.03, y: 0, w: 0.94, h: 0.86 - 0.2 * SIDE, r: 0.18 } as const;

function paintTile(c: Context, icon: number, s: number): void {
  const [x, w, h, r, side] = [FACE.x * s, FACE.w * s, FACE.h * s, FACE.r * s, SIDE * s];
  const [paint, colour] = ICONS[icon]!;
  c.save();
  castShadow(c, 'rgba(40,15,0,0.6)', 0.1 * s, 0.05 * s);
  // The side is the face's own shape moved down by its thickness. The face is painted over it
  // later, and what sticks out below remains visible.
  Kit.roundRect(c, x, side, w, h, r);
  c.fillStyle = downward(c, 0.6 * h, h + side, { 0: '#d9a066', 1: '#8a5326' });
  c.fill();
  c.restore();
  Kit.roundRect(c, x + 0.02 * s, side - 0.02 * s, w - 0.04 * s, h, r);
  c.lineWidth = Math.max(1, 0.016 * s);
  c.strokeStyle = 'rgba(255,226,180,0.35)';
  c.stroke();
  Kit.roundRect(c, x, 0, w, h, r);
  c.fillStyle = downward(c, 0, h, { 0: '#fffdf6', 0.7: '#f6ead0', 1: '#e8d4ac' });
  c.fill();
  c.save();
  c.clip();
  // Two outlines moved against each other, with the clip keeping what falls on the face. The dark
  // one goes up and left, so it shows along the lower and right edges; the light one shows along
  // the upper and left.
  for (const [off, line] of [
    [0.025 * s, 'rgba(140,95,45,0.3)'],
    [-0.025 * s, 'rgba(255,255,255,0.95)'],
  ] as const) {
    Kit.roundRect(c, x - off, -off, w, h, r);
    c.lineWidth = 0.06 * s;
    c.strokeStyle = line;
    c.stroke();
  }
  c.restore();
  Kit.roundRect(c, x, 0, w, h, r);
  // Never thinner than one pixel: a size of 50 would give 0.7.
  c.lineWidth = Math.max(1, 0.014 * s);
  c.strokeStyle = 'rgba(110,66,24,0.6)';
  c.stroke();
  const [cx, cy] = [x + w / 2, h / 2];
  c.beginPath();
  c.arc(cx, cy, 0.4 * w, 0, 2 * Math.PI);
  c.fillStyle = withStops(c.createRadialGradient(cx, cy, 0, cx, cy, 0.4 * w), {
    0: Kit.rgba(colour, 0.08),
    1: Kit.rgba(colour, 0.26),
  });
  c.fill();
  c.save();
  // The picture is drawn around the origin, hence the move to the middle of the face.
  c.translate(cx, cy);
  embossed(c, 0.34 * w, 'rgba(70,35,10,0.9)', (p) => paint(p, colour));
  c.restore();
  Kit.roundRect(c, x + 0.08 * w, 0.035 * h, 0.84 * w, 0.24 * h, 0.7 * r);
  c.fillStyle = downward(c, 0, 0.27 * h, { 0: 'rgba(255,255,255,0.5)', 1: 'rgba(255,255,255,0)' });
  c.fill();
}

export function makeTiles(size: number): Tiles {
  const { x, y, w, h, r } = FACE;
  // The drawing area is larger than the tile to leave room for the shadow, and is rounded up to
  // whole pixels: a size of 50 gives 54 by 56 with a margin of 4.
  return openTiles({
    face: { x: x * size, y, w: w * size, h: h * size, r: r * size },
    w: Math.ceil(1.07 * size),
    h: Math.ceil(1.11 * size),
    margin: Math.ceil(0.07 * size),
    shade: ['#281000', 0.52],
    paint: (c, icon) => paintTile(c, icon, size),
  });
}
