// What stands on the grass of the toy town: houses, trees and flowers, each with its shadow to the lower right.
import type { Random } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/**
 * Roof and wall are picked by the same number, each modulo its own length. The garden uses kinds 0
 * to 3, which gives four different houses.
 */
const ROOFS = ['#e4574f', '#3f86c9', '#e79a35', '#7b62c4'] as const;
const WALLS = ['#fff1d6', '#f4f7ff', '#ffe6dc', '#eefbe6'] as const;
const PETALS = ['#ff6f91', '#ffd34d', '#ffffff', '#c58bff'] as const;

function disc(c: Context, x: number, y: number, r: number, ink: string | CanvasGradient): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fillStyle = ink;
  c.fill();
}

/**
 * On an empty path the first lineTo only sets the starting point, so no moveTo is needed. The path
 * is still the current one afterwards, and paintHouse clips to it.
 */
function polygon(c: Context, points: readonly (readonly [number, number])[], ink: string | CanvasGradient) {
  c.beginPath();
  for (const [x, y] of points) c.lineTo(x, y);
  c.closePath();
  c.fillStyle = ink;
  c.fill();
}

/** In widths of the house, with the middle of its foot at (x, y). */
function paintHouse(c: Context, x: number, y: number, size: number, kind: number): void {
  const { shade } = Kit;
  const roof = ROOFS[kind % ROOFS.length]!;
  const wall = WALLS[kind % WALLS.length]!;
  c.save();
  c.translate(x, y);
  // From here one unit is the width of the house and up is negative. Line widths are scaled too,
  // so they are given as small fractions.
  c.scale(size, size);
  // The shadow comes first, so that the wall covers its inner part and only what reaches past 0.42
  // to the right is seen.
  polygon(
    c,
    [
      [-0.4, 0.03],
      [0.46, 0.03],
      [0.72, -0.16],
      [0.72, -0.42],
      [0, -0.4],
    ],
    'rgba(10,50,16,0.3)',
  );
  // The wall keeps its plain colour for 0.7 of its width and darkens only from x = 0.168 on, the
  // side on which the shadow falls.
  c.fillStyle = sideways(c, -0.42, 0.42, { 0: wall, 0.7: wall, 1: shade(wall, -0.16) });
  c.fillRect(-0.42, -0.5, 0.84, 0.5);
  c.fillStyle = 'rgba(60,30,10,0.2)';
  c.fillRect(-0.42, -0.5, 0.84, 0.07);
  // Chimney, roof with its rows of tiles, and the light along its ridge.
  c.fillStyle = '#a8584a';
  // Painted before the roof, which hides the foot of the chimney: it goes down to -0.76, while the
  // roof begins at -0.92.
  c.fillRect(0.16, -1.02, 0.11, 0.26);
  c.fillStyle = '#d8dde0';
  c.fillRect(0.145, -1.05, 0.14, 0.05);
  const slope = [
    [-0.54, -0.44],
    [-0.34, -0.92],
    [0.34, -0.92],
    [0.54, -0.44],
  ] as const;
  polygon(c, slope, downward(c, -0.92, -0.44, { 0: shade(roof, 0.25), 0.5: roof, 1: shade(roof, -0.25) }));
  c.save();
  // Clips to the roof, whose path polygon has just left behind. A path begun in between would
  // change the clip; the save and restore around it keep the clip off the windows and the door.
  c.clip();
  c.lineWidth = 0.014;
  c.strokeStyle = shade(roof, -0.4);
  // All the lines go into one path and one stroke, so at half alpha they don't get darker where
  // they cross.
  c.beginPath();
  // Five lines, from -0.84 to -0.52. The joints below the last one end at -0.44, the foot of the
  // roof.
  for (let row = 1; row < 6; row += 1) {
    const line = -0.92 + 0.08 * row;
    c.moveTo(-0.6, line);
    c.lineTo(0.6, line);
    // Odd rows are shifted by 0.05, half a tile, so that joints don't stand above each other.
    for (let at = -0.6 + (row % 2 ? 0.05 : 0); at < 0.6; at += 0.1) {
      c.moveTo(at, line);
      c.lineTo(at, line + 0.08);
    }
  }
  c.globalAlpha = 0.5;
  c.stroke();
  c.restore();
  c.fillStyle = shade(roof, 0.5);
  c.fillRect(-0.35, -0.94, 0.7, 0.035);
  c.fillStyle = shade(roof, -0.5);
  c.fillRect(-0.54, -0.455, 1.08, 0.03);
  for (const at of [-0.25, 0.25]) {
    c.fillStyle = '#ffffff';
    c.fillRect(at - 0.105, -0.36, 0.21, 0.21);
    c.fillStyle = downward(c, -0.34, -0.17, { 0: '#7cc4ee', 1: '#cfeeff' });
    c.fillRect(at - 0.085, -0.34, 0.17, 0.17);
    c.fillStyle = '#ffffff';
    c.fillRect(at - 0.008, -0.34, 0.016, 0.17);
    // The bar is centred on -0.255, halfway down the pane.
    c.fillRect(at - 0.085, -0.263, 0.17, 0.016);
    c.fillStyle = '#8a5a34';
    c.fillRect(at - 0.12, -0.15, 0.24, 0.045);
    // The four flowers stand from 0.09 left to 0.09 right of the window's middle, inside the sill
    // of 0.24.
    for (const [place, petal] of PETALS.entries()) disc(c, at - 0.09 + 0.06 * place, -0.155, 0.025, petal);
  }
  c.beginPath();
  // The radii go clockwise from the upper left, so only the top of the door is round.
  c.roundRect(-0.075, -0.3, 0.15, 0.3, [0.07, 0.07, 0, 0]);
  c.fillStyle = shade(roof, -0.3);
  c.fill();
  disc(c, 0.045, -0.13, 0.014, '#ffe28a');
  c.fillStyle = '#cfc6b4';
  c.fillRect(-0.11, -0.015, 0.22, 0.05);
  c.restore();
}

/** A round crown of leaves with its middle at (x, y). */
function paintTree(c: Context, x: number, y: number, r: number, random: Random): void {
  c.save();
  c.translate(x, y);
  c.beginPath();
  c.ellipse(0.34 * r, 0.5 * r, 1.02 * r, 0.86 * r, 0.5, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(8,50,16,0.34)';
  c.fill();
  // One draw for the tone and one for each of the 9 + 7 + 5 + 3 leaves make 25 draws a tree. One
  // more or less would change all that is painted later from the same random source.
  const tone = ['#2f8f3f', '#3a9c3c', '#2c8a52'][Math.floor(3 * random())]!;
  for (const [part, grown, light] of [
    [0, 1, -0.3],
    [1, 0.94, 0],
    [2, 0.66, 0.2],
    [3, 0.36, 0.4],
  ] as const) {
    const ink = Kit.shade(tone, light);
    // Each layer is smaller, lighter and further to the upper left, so the crown looks lit from
    // there, opposite to its shadow.
    const off = -0.1 * part * r;
    const count = 9 - 2 * part;
    for (let leaf = 0; leaf < count; leaf += 1) {
      // Adding the part turns each ring against the one below, and the random share makes the
      // leaves uneven.
      const angle = (2 * Math.PI * leaf) / count + part + 0.5 * random();
      const far = 0.62 * grown * r;
      disc(c, off + far * Math.cos(angle), off + far * Math.sin(angle), 0.42 * grown * r, ink);
    }
    // The leaves lie around a hole of 0.2 in the middle, as 0.62 - 0.42 = 0.2; this disc closes
    // it.
    disc(c, off, off, 0.7 * grown * r, ink);
  }
  c.restore();
}

function paintBush(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  c.ellipse(x + 0.2 * r, y + 0.3 * r, 1.2 * r, 0.7 * r, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(8,50,16,0.3)';
  c.fill();
  // From back to front: two dark sides, the body, then a light spot at the upper left.
  for (const [dx, dy, size, light] of [
    [-0.6, 0.1, 0.62, -0.2],
    [0.6, 0.1, 0.62, -0.2],
    [0, -0.1, 0.8, -0.05],
    [-0.2, -0.25, 0.5, 0.18],
  ] as const)
    disc(c, x + dx * r, y + dy * r, size * r, Kit.shade('#3fa047', light));
}

function paintFlower(c: Context, x: number, y: number, r: number, colour: string): void {
  disc(c, x + 0.4 * r, y + 0.6 * r, 1.3 * r, 'rgba(8,50,16,0.2)');
  for (let petal = 0; petal < 5; petal += 1) {
    const angle = (2 * Math.PI * petal) / 5;
    disc(c, x + r * Math.cos(angle), y + r * Math.sin(angle), 0.72 * r, colour);
  }
  // Yellow petals get an orange heart, as the usual yellow one would hardly show on them.
  disc(c, x, y, 0.55 * r, colour === '#ffd34d' ? '#e8742c' : '#ffc62e');
}

function paintPond(c: Context, x: number, y: number, rx: number, ry: number): void {
  // Only sets the path; the caller fills it. The growth is added to both radii, so the sand keeps
  // about the same width all round.
  const shape = (grown: number) => {
    c.beginPath();
    c.ellipse(x, y, rx + grown, ry + grown, 0, 0, 2 * Math.PI);
  };
  shape(0.1 * ry);
  c.fillStyle = '#e6d7ae';
  c.fill();
  shape(0);
  c.fillStyle = withStops(c.createRadialGradient(x - 0.3 * rx, y - 0.4 * ry, 0, x, y, rx), {
    0: '#a6ebff',
    0.5: '#56bdea',
    1: '#2a86c4',
  });
  c.fill();
  c.lineWidth = 0.03 * ry;
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  for (const [dx, dy, w] of [
    [-0.4, -0.3, 0.24],
    [0.3, 0.1, 0.3],
    [-0.2, 0.45, 0.2],
  ] as const) {
    c.beginPath();
    // From 0 to half a turn is the lower half of the ellipse, as y grows downward: each ripple is
    // a shallow bow.
    c.ellipse(x + dx * rx, y + dy * ry, w * rx, 0.06 * ry, 0, 0, Math.PI);
    c.stroke();
  }
}

export function paintGarden(c: Context, layout: Layout, random: Random): void {
  const { W, H, wide, c: cell, ring, laneY, stops, stopW, panel } = layout;
  // What is free beside the road, from the window's side to a little past the middle of the road.
  // The car park is centred, so the right side has as much.
  const edge = ring.left - 0.6 * cell;
  const flowers = (x: number, y: number, w: number, h: number, count: number) => {
    for (let one = 0; one < count; one += 1) {
      const colour = PETALS[Math.floor(PETALS.length * random())]!;
      paintFlower(c, x + w * random(), y + h * random(), 0.045 * cell, colour);
    }
  };
  if (!wide) {
    const top = ring.bottom + 4.2 * cell;
    flowers(0, top, W, H - top, 60);
    paintPond(c, W / 2, 0.5 * (top + 0.95 * H), 3 * cell, 1.5 * cell);
    // The first two houses stand at 0.77 of the height and the others at 0.91. The lower ones come
    // later and so lie in front.
    for (const [place, x] of [0.15, 0.85, 0.13, 0.87].entries())
      paintHouse(c, x * W, (place < 2 ? 0.77 : 0.91) * H, 2.6 * cell, place);
    for (const [x, y] of [
      [0.29, 0.72],
      [0.71, 0.72],
      [0.3, 0.93],
      [0.7, 0.93],
      [0.05, 0.53],
      [0.95, 0.53],
      [0.07, 0.4],
      [0.93, 0.4],
      [0.09, 0.05],
      [0.27, 0.045],
      [0.73, 0.045],
    ] as const)
      paintTree(c, x * W, y * H, 0.75 * cell, random);
    return;
  }
  // A strip this narrow gets nothing at all: with a cell of 60 it has to be wider than 108.
  if (edge <= 1.8 * cell) return;
  const top = panel.y + panel.h;
  const foot = H - 0.25 * cell;
  for (const side of [0, 1]) {
    const middle = side ? W - edge / 2 : edge / 2;
    flowers(side ? W - edge : 0, top, edge, H - top, 20);
    const size = Math.min(1.75 * cell, 0.4 * edge);
    // The houses stand a quarter of the strip to either side of its middle, moved slightly towards
    // the car park on neither side alike but by 0.03 of the strip. The second is raised by a tenth
    // of its size.
    for (const place of [0, 1])
      paintHouse(
        c,
        middle + ((place - 0.5) * 0.5 + (side ? 0.03 : -0.03)) * edge,
        foot - 0.1 * place * size,
        size,
        2 * side + place,
      );
    paintBush(c, middle, foot - 0.05 * cell, 0.24 * cell);
    const r = 0.62 * cell;
    // Takes a distance from the window's outer side, so the same numbers place the trees as mirror
    // images.
    const x = (at: number) => (side ? W - at : at);
    paintTree(c, x(0.5 * r), laneY + 1.65 * cell, r, random);
    paintTree(c, x(edge - 1.5 * r), laneY + 1.5 * cell, 0.8 * r, random);
    // The room left of the first stop, less half a cell. A tree goes there only when this is more
    // than 1.7 r, so that its crown keeps off the stops.
    const free = stops[0]! - stopW / 2 - 0.5 * cell;
    if (free > 1.7 * r) paintTree(c, x(0.4 * free), laneY - 1.85 * cell, 0.85 * r, random);
    paintTree(c, x(0.5 * r), foot - 2.5 * cell, 0.7 * r, random);
  }
}
