// The toy town, painted once for each size: grass, the road round the car park, the stops and the pavement.
import { type Random, rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, picture } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import { paintGarden } from './garden.ts';
import type { Layout } from './layout.ts';

/**
 * Paints the whole still background into one canvas, which `paintTown` hands back. The painters
 * run from the ground up, each over the last: grass, roads, pavement, stops, car park, garden,
 * then a darkening towards the corners and the glass plates for the panel and buttons. They take
 * their measures from the layout, mostly as fractions of a cell. One seeded source of chance
 * passes through them in turn, so their order settles which flecks each one gets as well as what
 * covers what.
 */
type Context = CanvasRenderingContext2D;
type Box = readonly [x: number, y: number, w: number, h: number, r: number];

/**
 * A fixed seed gives the same flecks for the same layout. Drawing one more number anywhere shifts
 * everything random that is painted after it.
 */
const SEED = 11;
const CURB = '#d9dfe2';

/**
 * Only sets the path; the caller fills, strokes or clips it. All boxes go into a single path, so
 * where they overlap they are filled once and show no seams. A negative `grown` shrinks them: a
 * width of 10 and radius of 3 become 8 and 2 with −1.
 */
function boxes(c: Context, all: readonly Box[], grown = 0): void {
  c.beginPath();
  for (const [x, y, w, h, r] of all)
    c.roundRect(x - grown, y - grown, w + 2 * grown, h + 2 * grown, r + grown);
}

/** Small flecks over a rectangle, light and dark. */
function fleck(c: Context, random: Random, [x, y, w, h]: Box, count: number, size: number, alpha: number) {
  // Half the count goes to each ink, gathered in one path and filled in one go. A fleck may stick
  // out at the right or bottom, which is why callers with a shaped area clip first.
  for (const ink of [`rgba(255,255,255,${alpha})`, `rgba(0,0,0,${alpha})`]) {
    c.fillStyle = ink;
    c.beginPath();
    for (let one = 0; one < count / 2; one += 1)
      c.rect(x + w * random(), y + h * random(), size * (0.5 + random()), size * (0.5 + random()));
    c.fill();
  }
}

function paintGrass(c: Context, { W, H, c: cell }: Layout, random: Random): void {
  c.fillStyle = downward(c, 0, H, { 0: '#74c257', 0.55: '#58ab49', 1: '#3f9141' });
  c.fillRect(0, 0, W, H);
  // As a mower leaves it.
  c.fillStyle = 'rgba(255,255,210,0.07)';
  c.beginPath();
  // The stripes lean right by half the height on their way up, so they must start well left of the
  // edge, or the upper left corner would stay bare.
  for (let x = -H; x < W; x += 2.4 * cell) {
    c.moveTo(x, H);
    c.lineTo(x + 1.2 * cell, H);
    c.lineTo(x + 1.2 * cell + 0.5 * H, 0);
    c.lineTo(x + 0.5 * H, 0);
    c.closePath();
  }
  c.fill();
  fleck(c, random, [0, 0, W, H, 0], (W * H) / 260, 3, 0.07);
}

function paintRoads(c: Context, layout: Layout, random: Random): void {
  const { W, c: cell, ring, laneY, stopY, stops, stopW } = layout;
  // Half the width of a road, a little more than half a cell. `ring`, `laneY` and `stopY` are
  // middle lines, from which the road spreads this far to both sides.
  const half = 0.525 * cell;
  const r = 0.7 * cell;
  const [left, right] = [stops[0]! - stopW / 2 - 0.3 * cell, stops.at(-1)! + stopW / 2 + 0.3 * cell];
  const round: Box = [
    ring.left - half,
    laneY - half,
    ring.right - ring.left + 2 * half,
    ring.bottom - laneY + 2 * half,
    r + half,
  ];
  const roads: Box[] = [
    round,
    [left, stopY - half, right - left, 2 * half, 0.2 * cell],
    // The lane leads out of the picture on both sides.
    [-cell, laneY - half, W + 2 * cell, 2 * half, 0],
    // The two strips join.
    [left, stopY - half, right - left, laneY - stopY + 2 * half, 0.2 * cell],
  ];
  c.save();
  castShadow(c, 'rgba(10,40,10,0.45)', 0.12 * cell, 0.05 * cell);
  // The kerb is the same shape, slightly grown and painted first. The asphalt then covers all but
  // a thin edge, and since the roads share one path, no kerb cuts across a junction.
  boxes(c, roads, 0.09 * cell);
  c.fillStyle = CURB;
  c.fill();
  c.restore();
  boxes(c, roads);
  c.fillStyle = downward(c, stopY - half, ring.bottom + half, { 0: '#59616c', 1: '#474e59' });
  c.fill();
  c.save();
  // The outline of the roads is still the current path here, so the flecks stay off the grass.
  c.clip();
  fleck(c, random, [0, stopY - half, W, ring.bottom - stopY + 2 * half, 0], 7000, 2.2, 0.08);
  c.restore();
  // The island inside the ring stays green.
  const inside: Box = [
    ring.left + half,
    laneY + half,
    ring.right - ring.left - 2 * half,
    ring.bottom - laneY - 2 * half,
    r - half + 0.09 * cell,
  ];
  boxes(c, [inside]);
  c.fillStyle = CURB;
  c.fill();
  // The green is 0.07 cells smaller than the pale shape below it, which leaves a kerb on the inner
  // side of the ring too.
  boxes(c, [inside], -0.07 * cell);
  c.fillStyle = '#5cae4b';
  c.fill();

  c.lineCap = 'butt';
  c.setLineDash([0.34 * cell, 0.26 * cell]);
  c.lineWidth = Math.max(2, 0.045 * cell);
  c.strokeStyle = 'rgba(255,216,92,0.85)';
  boxes(c, [[ring.left, laneY, ring.right - ring.left, ring.bottom - laneY, r]]);
  c.stroke();
  c.strokeStyle = 'rgba(255,255,255,0.85)';
  c.beginPath();
  c.moveTo(left, (laneY + stopY) / 2);
  c.lineTo(right, (laneY + stopY) / 2);
  c.stroke();
  // No save surrounds the dashes, so they must be taken back here, or the outlines of the stops
  // would come out dashed.
  c.setLineDash([]);
}

function paintPavement(c: Context, { c: cell, stops, stopW, stopY, queueY }: Layout): void {
  const x = stops[0]! - stopW / 2 - 0.5 * cell;
  // Half a cell more than the stops at either end, provided that they lie `stopW` apart.
  const w = stops.length * stopW + cell;
  const [y, h, r] = [queueY - 0.62 * cell, 1.2 * cell, 0.22 * cell];
  c.save();
  castShadow(c, 'rgba(10,40,10,0.5)', 0.14 * cell, 0.06 * cell);
  boxes(c, [[x, y, w, h, r]]);
  c.fillStyle = downward(c, y, y + h, { 0: '#e9dcc4', 1: '#cdbd9f' });
  c.fill();
  c.restore();
  c.save();
  // The path is not part of what `restore` brings back, so the outline of the pavement outlives it
  // and serves as the clip.
  c.clip();
  const tile = 0.4 * cell;
  c.beginPath();
  for (let row = 0; row * tile < h; row += 1) {
    c.moveTo(x, y + row * tile);
    c.lineTo(x + w, y + row * tile);
    // Every other row starts half a tile further in, as bricks are laid.
    for (let at = x + (row % 2 ? tile / 2 : 0); at < x + w; at += tile) {
      c.moveTo(at, y + row * tile);
      c.lineTo(at, y + (row + 1) * tile);
    }
  }
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(120,96,60,0.32)';
  c.stroke();
  c.restore();
  // A pale strip whose lower side meets the upper edge of the stop road. The 0.525 is the half
  // width from `paintRoads`, so the two must change together.
  boxes(c, [[x, stopY - 0.525 * cell - 0.1 * cell, w, 0.1 * cell, 0.05 * cell]]);
  c.fillStyle = '#f7f8f4';
  c.fill();
}

function paintStops(c: Context, { c: cell, stops, stopW, stopY }: Layout): void {
  const [w, h] = [stopW - 0.2 * cell, 0.88 * cell];
  for (const [stop, x] of stops.entries()) {
    boxes(c, [[x - w / 2, stopY - h / 2, w, h, 0.14 * cell]]);
    c.fillStyle = 'rgba(255,214,70,0.13)';
    c.fill();
    c.lineWidth = 0.045 * cell;
    c.strokeStyle = '#ffd650';
    c.stroke();
    const at = x + w / 2 - 0.28 * cell;
    write(c, String(stop + 1), at, stopY + 0.03 * cell, {
      size: 0.46 * cell,
      font: Kit.FONT,
      colour: 'rgba(255,221,110,0.9)',
    });
  }
}

function paintLot(c: Context, { lot, c: cell }: Layout, random: Random): void {
  const { x, y, w, h } = lot;
  const rim = 0.13 * cell;
  c.save();
  castShadow(c, 'rgba(0,0,0,0.4)', 0.12 * cell, 0.05 * cell);
  boxes(c, [[x, y, w, h, 0.12 * cell]], rim);
  c.fillStyle = downward(c, y - rim, y + h + rim, { 0: '#f4f5f2', 1: '#b9c2c4' });
  c.fill();
  c.restore();
  boxes(c, [[x, y, w, h, 0.12 * cell]]);
  c.fillStyle = downward(c, y, y + h, { 0: '#394350', 1: '#434d5b' });
  c.fill();
  c.save();
  c.clip();
  fleck(c, random, [x, y, w, h, 0], 5000, 2.2, 0.07);
  // A shadow fading downwards from the upper edge, which makes the floor look sunk below its rim.
  c.fillStyle = downward(c, y, y + 0.3 * cell, { 0: 'rgba(0,0,0,0.45)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(x, y, w, 0.3 * cell);
  c.restore();
  c.beginPath();
  const gap = 0.18 * cell;
  // The one pixel of slack keeps a rounding error in the height from adding a row beyond the last.
  for (let row = 0; row * cell < h - 1; row += 1) {
    for (let column = 0; column * cell < w - 1; column += 1) {
      const [left, top] = [x + column * cell, y + row * cell];
      // Lines are drawn only between neighbours, not on the outer edge, and stop short of the
      // crossings by `gap`.
      if (column) {
        c.moveTo(left, top + gap);
        c.lineTo(left, top + cell - gap);
      }
      if (row) {
        c.moveTo(left + gap, top);
        c.lineTo(left + cell - gap, top);
      }
    }
  }
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,255,255,0.2)';
  c.stroke();
}

export function paintTown(layout: Layout): HTMLCanvasElement {
  const { W, H, panel, buttons } = layout;
  const random = rng(SEED);
  const paint = (c: Context) => {
    paintGrass(c, layout, random);
    paintRoads(c, layout, random);
    paintPavement(c, layout);
    paintStops(c, layout);
    paintLot(c, layout, random);
    paintGarden(c, layout, random);
    // Half the diagonal, so the dark end of the gradient falls on the corners. At 1600 by 1200
    // this is 1000, and the picture stays clear up to 550 from the middle.
    const far = Math.hypot(W, H) / 2;
    c.fillStyle = withStops(c.createRadialGradient(W / 2, H / 2, 0.55 * far, W / 2, H / 2, far), {
      0: 'rgba(4,30,16,0)',
      1: 'rgba(4,30,16,0.42)',
    });
    c.fillRect(0, 0, W, H);
    // Place 0 is the panel, with a fixed corner radius; the buttons after it get fully rounded
    // ends. All come after the darkening, so it does not dull them.
    for (const [place, { x, y, w, h }] of [panel, ...buttons].entries()) {
      const look = { tint: 'rgba(20,84,54,0.6)', edge: 'rgba(190,255,214,0.5)' };
      Kit.roundRect(c, x, y, w, h, place ? h / 2 : 22);
      c.fillStyle = 'rgba(6,42,26,0.6)';
      c.fill();
      Kit.glass(c, x, y, w, h, place ? h / 2 : 22, look);
    }
  };
  return picture(W, H, paint, undefined, false);
}
