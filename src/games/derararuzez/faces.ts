// A tile: a jade back, an ivory body, and a face with a number over rows of pips or with a picture.

import { nextRandom } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { embossed } from '../shared/layers/brush.ts';
import { plants } from '../shared/layers/plants.ts';
import { things } from '../shared/layers/things.ts';
import { openTiles, type Tiles } from '../shared/layers/tiles.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/**
 * The place in this list is the face number less 27, so the order matters: `STAR` is 33 and finds
 * the star at place 6. Ten entries end the faces at 36, in step with `FACES` in the rules.
 */
const PICTURES = [
  [plants.apple, '#e0242e'],
  [plants.cherry, '#b5122b'],
  [plants.grapes, '#7a2fb8'],
  [plants.lemon, '#f2c40c'],
  [plants.flower, '#ec5fa4'],
  [plants.tulip, '#f2621f'],
  [things.star, '#f5b301'],
  [things.moon, '#3b6fd8'],
  [plants.sun, '#ffc21a'],
  [things.heart, '#e8336d'],
] as const;
/**
 * Faces 0 to 26 are three suits of nine digits; from 27 on they are pictures.
 */
const NUMBERS = 27;
/** The face of the small tile in the head. */
export const STAR = NUMBERS + 6;

const SUITS = ['#d1263a', '#16874a', '#2050c8'] as const;
/** From the top down, for 1 to 9. */
const ROWS = [[1], [2], [3], [2, 2], [3, 2], [3, 3], [4, 3], [4, 4], [5, 4]] as const;

/**
 * The suit picks the shape as well as the colour: a disc with a pale centre, a banded bar, or a
 * diamond. The gradient ends at 1.3 r, so bars and diamonds, which reach 1.15 r up and down, stay
 * inside it.
 */
function paintPip(c: Context, suit: number, x: number, y: number, r: number): void {
  const colour = SUITS[suit]!;
  const { shade } = Kit;
  c.fillStyle = withStops(c.createRadialGradient(x - 0.4 * r, y - 0.5 * r, 0, x, y, 1.3 * r), {
    0: shade(colour, 0.45),
    1: shade(colour, -0.25),
  });
  if (suit === 0) {
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fill();
    // Without a new path the pale fill would cover the whole disc again.
    c.beginPath();
    c.arc(x, y, 0.38 * r, 0, 2 * Math.PI);
    c.fillStyle = '#fff6e0';
    c.fill();
  } else if (suit === 1) {
    Kit.roundRect(c, x - 0.5 * r, y - 1.15 * r, r, 2.3 * r, 0.45 * r);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.5)';
    c.fillRect(x - 0.45 * r, y - 0.08 * r, 0.9 * r, 0.16 * r);
  } else {
    c.beginPath();
    c.moveTo(x, y - 1.15 * r);
    c.lineTo(x + 0.85 * r, y);
    c.lineTo(x, y + 1.15 * r);
    c.lineTo(x - 0.85 * r, y);
    c.fill();
  }
}

/** Painted and pressed in. */
function paintNumber(c: Context, face: number, tw: number, th: number): void {
  // Face 13 gives suit 1 and digit 5, a green five.
  const [suit, digit] = [Math.floor(face / 9), (face % 9) + 1];
  const colour = SUITS[suit]!;
  const { shade } = Kit;
  const size = Math.round(0.5 * th);
  const [x, y] = [tw / 2, 0.39 * th];
  c.font = `700 ${size}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  const ink = downward(c, y - 0.4 * size, y + 0.4 * size, {
    0: shade(colour, 0.25),
    0.55: colour,
    1: shade(colour, -0.3),
  });
  // The order makes the relief: a light copy up and to the left, a dark one down and to the right,
  // and the ink last, which leaves just their rims in sight. Offsets are parts of the font size.
  for (const [dx, dy, fill] of [
    [-0.02, -0.03, 'rgba(255,255,255,0.95)'],
    [0.025, 0.045, shade(colour, -0.55)],
    [0, 0, ink],
  ] as const) {
    c.fillStyle = fill;
    c.fillText(String(digit), x + dx * size, y + dy * size);
  }
  const rows = ROWS[digit - 1]!;
  const r = Math.min(0.075 * tw, 0.055 * th);
  for (const [row, count] of rows.entries()) {
    // A single row sits at 0.8 of the height, two rows at 0.74 and 0.865.
    const down = rows.length === 1 ? 0.8 : 0.74 + 0.125 * row;
    for (let pip = 0; pip < count; pip += 1) {
      // Centres each row on the tile: four pips start 1.5 steps left of the middle and end 1.5
      // steps right of it.
      paintPip(c, suit, tw / 2 + (pip - (count - 1) / 2) * 0.165 * tw, down * th, r);
    }
  }
}

/** Pale veins in the jade, others for each face. */
function paintVeins(c: Context, face: number, { tw, th, e }: Layout): void {
  // The seed depends on nothing but the face: 5 for face 0, 36 for face 1.
  const state = { seed: 31 * face + 5 };
  const next = () => nextRandom(state);
  c.strokeStyle = 'rgba(190,255,225,0.16)';
  c.lineWidth = Math.max(1, 0.012 * tw);
  for (let vein = 0; vein < 4; vein += 1) {
    c.beginPath();
    // Each vein climbs from the lower edge of the jade and ends 2 pixels past its right edge,
    // where the caller's clip cuts it off.
    c.moveTo(e + next() * tw, e + th);
    c.bezierCurveTo(
      e + next() * tw,
      e + 0.6 * th,
      e + 1.2 * next() * tw,
      e + 0.3 * th,
      e + tw + 2,
      e + next() * th,
    );
    c.stroke();
  }
}

/**
 * Paints from back to front: jade shifted by `e`, ivory by half of that, the face at the origin.
 * What shows of the lower two is the strip at the right and at the bottom.
 */
function paintTile(c: Context, face: number, layout: Layout): void {
  const { tw, th, e } = layout;
  const r = 0.14 * tw;
  const slope = (x: number, y: number, stops: Parameters<typeof withStops>[1]) =>
    withStops(c.createLinearGradient(0, 0, x, y), stops);
  // Keeps the shadow to the jade; the ivory and the face would cast one too if it stayed set.
  c.save();
  castShadow(c, 'rgba(0,10,6,0.6)', 1.5 * e, 0.8 * e);
  Kit.roundRect(c, e, e, tw, th, r);
  c.fillStyle = slope(tw + e, th + e, { 0: '#1a9a72', 1: '#06452f' });
  c.fill();
  c.restore();
  c.save();
  // Restoring the context does not drop the current path, so this clips to the jade outline filled
  // just before.
  c.clip();
  paintVeins(c, face, layout);
  c.restore();
  Kit.roundRect(c, 0.5 * e, 0.5 * e, tw, th, r);
  c.fillStyle = slope(tw, th, { 0: '#e9dcb8', 1: '#b9a679' });
  c.fill();
  Kit.roundRect(c, 0, 0, tw, th, r);
  c.fillStyle = slope(0.6 * tw, th, { 0: '#fffef8', 0.6: '#f7efdb', 1: '#ebdfc0' });
  c.fill();
  c.save();
  c.clip();
  // A bevel. The dark outline moves up and left, so inside the clip just its right and lower sides
  // show; the light one moves the other way and shows at the left and top. With `tw` 100 the line
  // is 6 wide and centred 3 inside the edge, so it fills the outer 6.
  for (const [off, colour] of [
    [0.03 * tw, 'rgba(120,95,50,0.28)'],
    [-0.03 * tw, 'rgba(255,255,255,0.95)'],
  ] as const) {
    Kit.roundRect(c, -off, -off, tw, th, r);
    c.lineWidth = 0.06 * tw;
    c.strokeStyle = colour;
    c.stroke();
  }
  c.fillStyle = withStops(c.createRadialGradient(0.28 * tw, 0.15 * th, 0, 0.28 * tw, 0.15 * th, 0.9 * tw), {
    0: 'rgba(255,255,255,0.55)',
    1: 'rgba(255,255,255,0)',
  });
  c.fillRect(0, 0, tw, th);
  c.restore();
  // Drawn after the clip has gone, or the outer half of the line would be lost.
  Kit.roundRect(c, 0, 0, tw, th, r);
  c.lineWidth = Math.max(1, 0.014 * tw);
  c.strokeStyle = 'rgba(90,65,25,0.55)';
  c.stroke();
  const inset = 0.09 * tw;
  Kit.roundRect(c, inset, inset, tw - 2 * inset, th - 2 * inset, 0.6 * r);
  c.lineWidth = Math.max(1, 0.012 * tw);
  c.strokeStyle = 'rgba(160,125,60,0.25)';
  c.stroke();
  // A number's face gives a negative place, which finds nothing: face 13 looks up −14, face 30
  // finds the lemon at 3.
  const drawn = PICTURES[face - NUMBERS];
  if (!drawn) {
    paintNumber(c, face, tw, th);
    return;
  }
  c.translate(tw / 2, th / 2);
  embossed(c, Math.min(0.4 * tw, 0.32 * th), 'rgba(60,35,10,0.85)', (p) => drawn[0](p, drawn[1]));
}

/**
 * The jade ends at `tw + e`, so the width leaves 2 e beside it for the shadow, and the height 2.4
 * e below. With `tw` 100, `e` is 15 and the width 145. The corner radius has to agree with the one
 * in `paintTile`.
 */
export function makeTiles(layout: Layout): Tiles {
  const { tw, th, e } = layout;
  return openTiles({
    face: { x: 0, y: 0, w: tw, h: th, r: 0.14 * tw },
    w: Math.ceil(tw + 3 * e),
    h: Math.ceil(th + 3.4 * e),
    margin: Math.ceil(0.5 * e),
    shade: ['#061c16', 0.46],
    paint: (c, face) => paintTile(c, face, layout),
  });
}
