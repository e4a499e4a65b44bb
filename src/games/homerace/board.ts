// The board: a walnut frame, the track, the yards, the lanes and home. The lamp stands at the upper left.

import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, scaleOf } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { FRAME } from './layout.ts';
import {
  COLOURS,
  LANE,
  PINS,
  type Point,
  placeOf,
  SIDE,
  starOf,
  startOf,
  TINTS,
  TRACK,
  turned,
  YARD,
} from './rules.ts';

type Context = CanvasRenderingContext2D;

const WALNUT = { light: '#a0663a', dark: '#54301a' };

/** Falls to the lower right, as all shadows here do. */
function shadow(c: Context, colour: string, blur: number, far: number): void {
  castShadow(c, colour, blur, far);
  // Canvas shadow offsets ignore the current transform, so the distance is multiplied by the scale
  // here. The shadow stays on for all later drawing until noShadow.
  c.shadowOffsetX = 0.8 * far * scaleOf(c);
}
function noShadow(c: Context): void {
  // A transparent colour is enough to stop the shadow, so its blur and its drop may keep their
  // values.
  c.shadowColor = 'transparent';
  c.shadowOffsetX = 0;
}

/** All that follows draws in squares. */
function paintCell(c: Context, x: number, y: number, colour?: string): void {
  const { shade, roundRect } = Kit;
  // The darker shape goes first and reaches down to y + 0.5, while the face over it ends at y +
  // 0.45. The strip left between them gives the square its thickness; (x, y) is its middle.
  roundRect(c, x - 0.465, y - 0.43, 0.93, 0.93, 0.15);
  c.fillStyle = colour ? shade(colour, -0.42) : '#b5a88e';
  c.fill();
  roundRect(c, x - 0.465, y - 0.47, 0.93, 0.92, 0.15);
  c.fillStyle = colour
    ? downward(c, y - 0.5, y + 0.5, { 0: shade(colour, 0.14), 1: shade(colour, -0.14) })
    : downward(c, y - 0.5, y + 0.5, { 0: '#fffdf8', 0.5: '#fffaf0', 1: '#efe6d4' });
  c.fill();
  c.lineWidth = 0.03;
  c.strokeStyle = colour ? shade(colour, 0.3) : '#ffffff';
  c.beginPath();
  c.moveTo(x - 0.33, y - 0.445);
  c.lineTo(x + 0.33, y - 0.445);
  c.stroke();
}

function paintStar(c: Context, x: number, y: number, r: number, isGold: boolean): void {
  shadow(c, 'rgba(60,30,0,0.4)', 0.06, 0.05);
  starPath(c, x, y, 5, r, 0.46 * r);
  c.lineJoin = 'round';
  c.lineWidth = isGold ? 0.09 : 0.06;
  c.strokeStyle = isGold ? '#a8660c' : '#ffffff';
  c.stroke();
  // The outline alone casts the shadow. Left on, the fill would throw a second one onto the
  // outline.
  noShadow(c);
  c.fillStyle = isGold
    ? downward(c, y - r, y + r, { 0: '#ffe27a', 0.5: '#f7b92c', 1: '#e08f10' })
    : '#ffffff';
  c.fill();
}

/** The small stars round a yard, in squares. */
export function yardStars(colour: number): Point[] {
  // Only the middle of the yard is turned; the stars are then laid out from it without turning.
  const middle = turned({ x: 3, y: 3 }, colour);
  const [from, to] = [0.44, 5.56];
  const step = (to - from) / 5;
  // Five places on each side, 1.024 apart. The far corner is left out because the next side begins
  // with it, so the four sides give 20 stars and no corner twice.
  const along = [0, 1, 2, 3, 4].map((place) => from + step * place);
  return along.flatMap((at) => [
    { x: middle.x - 3 + at, y: middle.y - 3 + from },
    { x: middle.x - 3 + to, y: middle.y - 3 + at },
    { x: middle.x + 3 - at, y: middle.y - 3 + to },
    { x: middle.x - 3 + from, y: middle.y + 3 - at },
  ]);
}

/** Red's; the others are the same, turned. The light stays where it is. */
function paintYard(c: Context, colour: number): void {
  const tint = TINTS[colour]!;
  const { shade, roundRect } = Kit;
  // Turning the middle and stepping back by 3 gives the upper left corner for every colour, so the
  // gradients can run from there without being turned.
  const corner = turned({ x: 3, y: 3 }, colour);
  const [x, y] = [corner.x - 3, corner.y - 3];
  roundRect(c, x + 0.05, y + 0.05, 5.9, 5.9, 0.42);
  const light = c.createLinearGradient(x, y, x + 6, y + 6);
  c.fillStyle = withStops(light, { 0: shade(tint, 0.14), 0.5: tint, 1: shade(tint, -0.17) });
  c.fill();
  c.lineWidth = 0.07;
  c.strokeStyle = shade(tint, -0.55);
  c.stroke();
  roundRect(c, x + 0.14, y + 0.14, 5.72, 5.72, 0.36);
  c.lineWidth = 0.05;
  c.strokeStyle = withStops(c.createLinearGradient(x, y, x + 6, y + 6), {
    0: 'rgba(255,255,255,0.75)',
    0.5: 'rgba(255,255,255,0.3)',
    1: 'rgba(255,255,255,0.12)',
  });
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.42)';
  for (const star of yardStars(colour)) {
    starPath(c, star.x, star.y, 4, 0.15, 0.05);
    c.fill();
  }
  shadow(c, 'rgba(20,6,20,0.5)', 0.22, 0.12);
  roundRect(c, x + 0.83, y + 0.83, 4.34, 4.34, 0.42);
  const paper = c.createLinearGradient(x + 0.8, y + 0.8, x + 5.2, y + 5.2);
  c.fillStyle = withStops(paper, { 0: '#fffaf0', 0.5: '#f8efdd', 1: '#ecdfc4' });
  c.fill();
  // Must come before the hollows, or each would cast a shadow as if it stood on the paper.
  noShadow(c);
  for (let pin = 0; pin < PINS; pin += 1) {
    // The same placeOf that tells where pins in the yard belong, so each hollow lies at its pin's
    // place.
    const spot = placeOf(colour, pin, YARD);
    // A hollow: its upper left edge throws a shadow into it.
    c.beginPath();
    c.arc(spot.x, spot.y, 0.64, 0, 2 * Math.PI);
    // Dark at the upper left and light at the lower right, the reverse of a raised shape under
    // this lamp.
    const depth = c.createLinearGradient(spot.x - 0.45, spot.y - 0.45, spot.x + 0.45, spot.y + 0.45);
    c.fillStyle = withStops(depth, { 0: shade(tint, -0.4), 0.4: shade(tint, -0.16), 1: shade(tint, 0.06) });
    c.fill();
    c.lineWidth = 0.045;
    c.strokeStyle = withStops(depth, { 0: shade(tint, -0.6), 1: 'rgba(255,255,255,0.9)' });
    c.stroke();
  }
}

function paintHome(c: Context): void {
  for (const colour of COLOURS) {
    // A triangle with its base on the left edge of the middle 3 by 3 squares and its tip at the
    // centre. Its four turns fill that square without a gap.
    const corners = [
      { x: 6, y: 6 },
      { x: 6, y: 9 },
      { x: 7.5, y: 7.5 },
    ].map((point) => turned(point, colour));
    c.beginPath();
    for (const { x, y } of corners) c.lineTo(x, y);
    c.closePath();
    const tint = TINTS[colour]!;
    // Centred on the board and not on the triangle, so the brightness runs on evenly from one
    // colour to the next.
    const light = c.createRadialGradient(7.5, 7.5, 0.2, 7.5, 7.5, 2.1);
    c.fillStyle = withStops(light, { 0: Kit.shade(tint, 0.16), 1: Kit.shade(tint, -0.1) });
    c.fill();
    c.lineJoin = 'round';
    c.lineWidth = 0.07;
    c.strokeStyle = '#fffaf0';
    c.stroke();
  }
  // Last, so that it covers the point where the four tips meet.
  paintStar(c, 7.5, 7.5, 0.42, true);
}

/** Four planks of walnut with a gold line inside; in pixels, for the grain. */
function paintFrame(c: Context, cell: number): void {
  const { roundRect } = Kit;
  // (0, 0) is the inner corner, so the frame begins at -out and its whole side is the playing
  // field plus one frame width on each side.
  const [out, S] = [FRAME * cell, SIDE * cell];
  const whole = S + 2 * out;
  const edge = () => roundRect(c, -out, -out, whole, whole, 0.5 * cell);
  edge();
  // Cast by a plain fill before the clip is set, because it falls outside the edge and the clip
  // would cut it away.
  shadow(c, 'rgba(6,2,20,0.8)', 0.45 * cell, 0.2 * cell);
  c.fillStyle = '#3b2012';
  c.fill();
  noShadow(c);
  c.save();
  edge();
  c.clip();
  const random = rng(29);
  const wood = plankOf(WALNUT, 31);
  // The left and top planks come first, then the right and bottom ones. Where they meet, the later
  // one lies on top: the top plank over the left, the right over the top, the bottom over both
  // uprights.
  for (const from of [-out, S]) {
    cutPlank(c, wood, [from, -out, out, whole], random, true);
    cutPlank(c, wood, [-out, from, whole, out], random, false);
  }
  const light = c.createLinearGradient(-out, -out, S, S);
  c.fillStyle = withStops(light, {
    0: 'rgba(255,214,150,0.28)',
    0.4: 'rgba(40,14,4,0)',
    1: 'rgba(30,8,10,0.5)',
  });
  c.fillRect(-out, -out, whole, whole);
  // The path is set anew before the stroke. The clip is still on, so only the inner half of this
  // line shows.
  edge();
  c.lineWidth = 0.07 * cell;
  c.strokeStyle = '#2c160c';
  c.stroke();
  roundRect(c, 0.06 * cell - out, 0.06 * cell - out, whole - 0.12 * cell, whole - 0.12 * cell, 0.46 * cell);
  c.lineWidth = 0.025 * cell;
  c.strokeStyle = withStops(light, {
    0: 'rgba(255,226,176,0.9)',
    0.5: 'rgba(255,226,176,0.15)',
    1: 'rgba(0,0,0,0)',
  });
  c.stroke();
  c.restore();
  // From the widest to the narrowest, each covering the middle of the one before. What remains are
  // rims of 0.035, 0.055 and 0.03 of a square in dark, gold and brown.
  for (const [far, ink] of [
    [0.12, '#2c160c'],
    [0.085, '#ffd667'],
    [0.03, '#7a4a14'],
  ] as const) {
    roundRect(c, -far * cell, -far * cell, S + 2 * far * cell, S + 2 * far * cell, 0.24 * cell);
    c.fillStyle = ink;
    c.fill();
  }
}

/** Its inside begins at (0, 0). */
export function paintBoard(c: Context, cell: number): void {
  // Goes first and in pixels: its last bands fill the whole inside and would wipe out a board
  // already painted. From the scale below on, one unit is one square.
  paintFrame(c, cell);
  c.save();
  c.scale(cell, cell);
  Kit.roundRect(c, 0, 0, SIDE, SIDE, 0.2);
  c.clip();
  c.fillStyle = '#d3c6ab';
  c.fillRect(0, 0, SIDE, SIDE);
  // The whole track is painted plain; the start squares are painted over in their colour further
  // down.
  for (const { x, y } of TRACK) paintCell(c, x, y);
  for (const colour of COLOURS) {
    const tint = TINTS[colour]!;
    // The five coloured squares of the lane, at progress LANE to LANE + 4.
    for (let step = 0; step < 5; step += 1) {
      const { x, y } = placeOf(colour, 0, LANE + step);
      paintCell(c, x, y, tint);
    }
    const start = TRACK[startOf(colour)]!;
    paintCell(c, start.x, start.y, tint);
    paintStar(c, start.x, start.y, 0.3, false);
    const star = TRACK[starOf(colour)]!;
    paintStar(c, star.x, star.y, 0.34, true);
    paintYard(c, colour);
  }
  paintHome(c);
  // A thin veil over everything inside, warm at the upper left and dim at the lower right, to tie
  // the separately lit parts together.
  const dusk = c.createLinearGradient(0, 0, SIDE, SIDE);
  c.fillStyle = withStops(dusk, {
    0: 'rgba(255,220,160,0.06)',
    0.4: 'rgba(50,20,30,0)',
    1: 'rgba(50,20,30,0.09)',
  });
  c.fillRect(0, 0, SIDE, SIDE);
  c.restore();
}
