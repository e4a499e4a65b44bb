// The place: a floor of burnt clay under a lemon tree, the table with its edge of small tiles, and the glazed plate
// beside it. All of it is painted once for each size of the window.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures, pixelRatio } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import type { Layout } from './layout.ts';
import { paintBranches, paintLeafShadows } from './lemons.ts';
import { JOINT } from './tiles.ts';

type Context = CanvasRenderingContext2D;

/** Shadows are soft: they are painted small and stretched. */
const COARSE = 0.2;

/**
 * The tiles and the leaf shadows draw from one sequence that starts at a fixed number. More or
 * fewer tiles therefore also change the numbers that are left for the shadows.
 */
function paintFloor(c: Context, W: number, H: number): void {
  const chance = rng(31);
  c.fillStyle = '#41150f';
  c.fillRect(0, 0, W, H);
  const side = 0.142 * Math.min(H, W);
  // Seen from the turned grid, the canvas reaches from 0 to (W + H) / √2 along the columns, but to
  // both sides of 0 along the rows. For 1600 by 900 a side is 127.8 and the reach 15.
  const reach = Math.ceil((W + H) / side / 1.4) + 1;
  c.save();
  c.rotate(Math.PI / 4);
  for (let row = -reach; row <= reach; row += 1) {
    for (let column = 0; column <= reach; column += 1) {
      const [x, y] = [column * side, row * side];
      // The middle of the tile, turned back into canvas coordinates. From there to a corner is
      // 0.71 of a side, so a tile skipped below for being a whole side outside cannot be seen.
      const [midX, midY] = [(x - y) * Math.SQRT1_2, (x + y + side) * Math.SQRT1_2];
      if (midX < -side || midX > W + side || midY < -side || midY > H + side) continue;
      const tone = Kit.shade('#a2512f', 0.2 * chance() - 0.14);
      Kit.roundRect(c, x + 4, y + 4, side - 8, side - 8, 0.07 * side);
      c.fillStyle = withStops(c.createLinearGradient(x, y, x + side, y + side), {
        0: Kit.shade(tone, 0.12),
        0.5: tone,
        1: Kit.shade(tone, -0.16),
      });
      c.fill();
      c.strokeStyle = 'rgba(255,190,140,0.14)';
      c.lineWidth = 2;
      c.stroke();
    }
  }
  c.restore();
  const shadows = picture(
    W,
    H,
    (p) => {
      paintLeafShadows(p, W, H, chance);
      // All at once: a filter for each leaf would take a hundred times as long.
      p.globalCompositeOperation = 'copy';
      p.filter = 'blur(1.6px)';
      // The canvas is drawn onto itself pixel for pixel; under the picture's own scale the copy
      // would have the wrong size.
      p.setTransform(1, 0, 0, 1, 0, 0);
      p.drawImage(p.canvas, 0, 0);
    },
    COARSE,
  );
  c.imageSmoothingQuality = 'high';
  c.drawImage(shadows, 0, 0, W, H);
  const sun = c.createLinearGradient(0, 0, W, H);
  c.fillStyle = withStops(sun, {
    0: 'rgba(255,196,130,0.3)',
    0.3: 'rgba(255,180,120,0.08)',
    0.5: 'rgba(40,6,20,0)',
    1: 'rgba(30,4,24,0.55)',
  });
  c.fillRect(0, 0, W, H);
}

/** A small blue tile with a flower of four petals, one unit a side. */
function paintFlowerTile(c: Context): void {
  c.fillStyle = '#0f2c6c';
  c.fillRect(0, 0, 1, 1);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 1, 1), { 0: '#2f63c0', 1: '#1a4596' });
  c.fillRect(0.035, 0.035, 0.93, 0.93);
  for (let petal = 0; petal < 4; petal += 1) {
    c.save();
    c.translate(0.5, 0.5);
    // The petals point to the corners of the tile, a quarter turn apart.
    c.rotate(Math.PI / 4 + (petal * Math.PI) / 2);
    c.beginPath();
    c.moveTo(0.06, 0);
    c.quadraticCurveTo(0.26, -0.2, 0.46, 0);
    c.quadraticCurveTo(0.26, 0.2, 0.06, 0);
    c.fillStyle = '#eef2fb';
    c.fill();
    c.restore();
  }
  c.beginPath();
  c.arc(0.5, 0.5, 0.09, 0, 2 * Math.PI);
  c.fillStyle = '#f2b632';
  c.fill();
}

/**
 * Painted from the bottom up: rim with shadow, ground, edge tiles, shading, and last the ground of
 * the grid, which the shading must not tint.
 */
function paintTable(c: Context, { bx, by, bs, gx, cs }: Layout): void {
  const rim = 0.0095 * bs;
  Kit.roundRect(c, bx - rim, by - rim, bs + 2 * rim, bs + 2 * rim, 1.2 * rim);
  castShadow(c, 'rgba(24,2,10,0.75)', 0.05 * bs, 0.018 * bs);
  c.fillStyle = withStops(c.createLinearGradient(bx, by, bx + bs, by + bs), {
    0: '#f0bd83',
    0.4: '#c17f49',
    1: '#6e3a20',
  });
  c.fill();
  // The shadow belongs to the rim alone; left on, it would be cast by each later shape too.
  c.shadowColor = 'transparent';
  c.fillStyle = JOINT;
  c.fillRect(bx, by, bs, bs);
  const pad = gx - bx;
  // Rounded to a whole number, so that no tile is cut at a corner. With an edge of 40 and a table
  // of 800 it is 22 tiles of 36.4, a little narrower than the edge.
  const count = Math.round(bs / (0.9 * pad));
  const side = bs / count;
  const tile = picture(side, side, (p) => {
    p.scale(side, side);
    paintFlowerTile(p);
  });
  // Each turn sets one tile on every side. The corners are painted twice, with the same tile in
  // the same place.
  for (let place = 0; place < count; place += 1) {
    const at = place * side;
    for (const [x, y] of [
      [at, 0],
      [at, bs - side],
      [0, at],
      [bs - side, at],
    ] as const)
      copy(c, tile, bx + x, by + y);
  }
  // The edge is lit from the upper left, and throws its own shadow inwards.
  c.fillStyle = withStops(c.createLinearGradient(bx, by, bx + bs, by + bs), {
    0: 'rgba(255,240,210,0.16)',
    0.5: 'rgba(10,14,50,0)',
    1: 'rgba(10,10,40,0.4)',
  });
  c.fillRect(bx, by, bs, bs);
  c.fillStyle = JOINT;
  // Reaches 0.03 of a cell beyond the grid on each side, hence 9.06 cells.
  c.fillRect(gx - 0.03 * cs, by + pad - 0.03 * cs, 9.06 * cs, 9.06 * cs);
}

/** Three petals that grow out of a corner, r long. */
function paintPalmette(c: Context, r: number): void {
  // Two pale petals lie almost along the edges and a shorter golden one on the diagonal. All grow
  // towards positive x and y, so the caller mirrors the drawing for the other corners.
  for (const [turn, colour, long] of [
    [0.06, '#f6f2e2', 1],
    [Math.PI / 2 - 0.06, '#f6f2e2', 1],
    [Math.PI / 4, '#f2b632', 0.84],
  ] as const) {
    c.save();
    c.rotate(turn);
    c.beginPath();
    c.moveTo(0.22 * r, 0);
    c.quadraticCurveTo(0.6 * r, -0.24 * r, long * r, 0);
    c.quadraticCurveTo(0.6 * r, 0.24 * r, 0.22 * r, 0);
    c.fillStyle = colour;
    c.fill();
    c.restore();
  }
  c.beginPath();
  c.arc(0.08 * r, 0.08 * r, 0.19 * r, 0, 2 * Math.PI);
  c.fillStyle = '#f6f2e2';
  c.fill();
}

function paintPlate(c: Context, { x, y, w, h }: Rect): void {
  const unit = Math.min(w, h);
  const r = 0.045 * unit;
  Kit.roundRect(c, x, y, w, h, r);
  castShadow(c, 'rgba(24,2,10,0.7)', 0.07 * unit, 0.025 * unit);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), {
    0: '#3a74cc',
    0.45: '#1f4fa8',
    1: '#0f2c6c',
  });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  // Clips to the path that is still current from the fill above, so no new path may be begun in
  // between. It keeps the slanting bands within the round corners.
  c.clip();
  // The sky in the glaze.
  c.fillStyle = 'rgba(190,220,255,0.08)';
  for (const [from, wide] of [
    [0.26, 0.2],
    [0.54, 0.07],
  ] as const) {
    c.beginPath();
    c.moveTo(x + (from + 0.5) * w, y);
    c.lineTo(x + (from + wide + 0.5) * w, y);
    c.lineTo(x, y + (from + wide + 0.32) * w);
    c.lineTo(x, y + (from + 0.32) * w);
    c.fill();
  }
  c.restore();
  Kit.roundRect(c, x + 1.5, y + 1.5, w - 3, h - 3, r);
  c.strokeStyle = downward(c, y, y + h, { 0: 'rgba(206,226,255,0.8)', 1: 'rgba(120,150,220,0.4)' });
  c.lineWidth = 3;
  c.stroke();
  for (const [inset, wide, alpha] of [
    [0.026, 0.0075, 1],
    [0.043, 0.003, 0.55],
  ] as const) {
    const at = inset * unit;
    Kit.roundRect(c, x + at, y + at, w - 2 * at, h - 2 * at, Math.max(2, r - 0.6 * at));
    c.strokeStyle = `rgba(246,242,226,${alpha})`;
    c.lineWidth = Math.max(1, wide * unit);
    c.stroke();
  }
  const at = 0.058 * unit;
  for (const [cx, cy, right, down] of [
    [x + at, y + at, 1, 1],
    [x + w - at, y + at, -1, 1],
    [x + at, y + h - at, 1, -1],
    [x + w - at, y + h - at, -1, -1],
  ] as const) {
    c.save();
    c.translate(cx, cy);
    // A factor of -1 flips the palmette, so that it grows inwards from each corner.
    c.scale(right, down);
    paintPalmette(c, 0.085 * unit);
    c.restore();
  }
}

/**
 * Kept apart from the finished places, so that the one with the panel and the one without can
 * share a floor of the same size.
 */
const floors = pictures(1, false);
/** The one beside its panel, and the one alone behind the menu. */
let places: readonly { key: string; made: HTMLCanvasElement }[] = [];

/** As large as the canvas. Nothing shows through it, so that it is copied fast. */
export function placeOf(layout: Layout, hasPanel: boolean): HTMLCanvasElement {
  const { W, H } = Kit;
  // Whatever alters the picture has to be in the key, or an outdated place would be returned.
  const key = [W, H, pixelRatio(), layout.bx, layout.bs, hasPanel].join();
  const found = places.find((place) => place.key === key);
  if (found) return found.made;
  const floor = floors.get('floor', W, H, (c) => paintFloor(c, W, H));
  const made = picture(
    W,
    H,
    (c) => {
      copy(c, floor, 0, 0);
      paintTable(c, layout);
      if (hasPanel) paintPlate(c, layout.panel);
      // Branches hang over the edge, never over a cell.
      const { gx, cs, by, bx } = layout;
      c.beginPath();
      c.rect(0, 0, W, H);
      // With 'evenodd' this inner rectangle becomes a hole in the outer one, which keeps the
      // branches off the cells.
      c.rect(gx, by + gx - bx, 9 * cs, 9 * cs);
      c.clip('evenodd');
      paintBranches(c, W, H, layout.wide ? Math.min(H, 0.62 * W) : 0.72 * W);
    },
    undefined,
    false,
  );
  // The newest comes first and one older place stays, enough to go between menu and puzzle without
  // painting. After a change of size the outdated ones drop out in turn.
  places = [{ key, made }, ...places.slice(0, 1)];
  return made;
}
