// Cut stones: facets that catch the light from the upper left, each kind in a shape of its own, and what the special
// ones carry. Painted once for each size in which they are seen.

import { withStops } from '../base/gradients.ts';
import { copies, copy, pictures } from '../base/pictures.ts';
import { paintGlint, starPath } from '../shared/paint/glints.ts';
import { KINDS } from './levels.ts';
import { RAINBOW, type Stone } from './rules.ts';

type Context = CanvasRenderingContext2D;
type Place = readonly [x: number, y: number];

/**
 * Points towards the light, with y growing downwards, so a negative y is up. Its length is very
 * nearly 1, so its product with a unit direction runs from about -1, turned away, to 1, facing the
 * light.
 */
const LIGHT: Place = [-0.45, -0.89];
const kept = pictures(420);

/**
 * Begins at the top and goes clockwise. Odd corners take the inner radius, so ten corners with 1.1
 * and 0.55 make a star of five points; without an inner radius all lie on one circle.
 */
const ring = (corners: number, r: number, inner = r): Place[] =>
  Array.from({ length: corners }, (_, corner) => {
    const angle = (2 * Math.PI * corner) / corners - Math.PI / 2;
    const far = corner % 2 ? inner : r;
    return [far * Math.cos(angle), far * Math.sin(angle)];
  });

/**
 * Samples a cubic Bézier curve at t = 0, 1/9 up to 8/9. The end point is left out because the next
 * curve starts there; with both, the heart would get a facet of no width.
 */
function curve(a: Place, b: Place, c: Place, d: Place): Place[] {
  return Array.from({ length: 9 }, (_, step) => {
    const t = step / 9;
    const mix = (at: 0 | 1) =>
      (1 - t) ** 3 * a[at] + 3 * (1 - t) ** 2 * t * b[at] + 3 * (1 - t) * t * t * c[at] + t ** 3 * d[at];
    return [mix(0), mix(1)];
  });
}

const [TOP, TIP]: [Place, Place] = [
  [0, -0.48],
  [0, 0.94],
];
/**
 * Corners go clockwise round a radius of about 1, and each pair of neighbours bounds one facet.
 * Every outline has an even number of corners, since the facets alternate in tone and an odd one
 * would put two equal tones side by side where it closes.
 */
const OUTLINES: Readonly<Record<string, readonly Place[]>> = {
  heart: [...curve(TOP, [0.8, -1.12], [1.38, 0.02], TIP), ...curve(TIP, [-1.38, 0.02], [-0.8, -1.12], TOP)],
  hex: ring(6, 1.02),
  star: ring(10, 1.1, 0.55).map(([x, y]) => [x, y + 0.07]),
  square: [
    [-0.5, -0.84],
    [0.5, -0.84],
    [0.84, -0.5],
    [0.84, 0.5],
    [0.5, 0.84],
    [-0.5, 0.84],
    [-0.84, 0.5],
    [-0.84, -0.5],
  ],
  diamond: [
    [0, -1.08],
    [0.45, -0.54],
    [0.88, 0],
    [0.45, 0.54],
    [0, 1.08],
    [-0.45, 0.54],
    [-0.88, 0],
    [-0.45, -0.54],
  ],
  tri: [
    [-0.16, -0.74],
    [0.16, -0.74],
    [1, 0.66],
    [0.84, 0.9],
    [-0.84, 0.9],
    [-1, 0.66],
  ],
  round: ring(12, 0.98),
};
/** The flat top: how small it is, and how far it lies below the middle. */
const TABLES: Readonly<Record<string, readonly [size: number, down: number]>> = {
  star: [0.42, 0.07],
  heart: [0.5, 0.08],
  tri: [0.56, 0.22],
};

/**
 * The first lineTo on an empty path only sets the starting point, so no moveTo is needed. The path
 * stays current afterwards, for the caller to fill, stroke or clip.
 */
function trace(c: Context, places: readonly Place[]): void {
  c.beginPath();
  for (const [x, y] of places) c.lineTo(x, y);
  c.closePath();
}

/** With a radius of 1, round the middle. */
function paintCut(c: Context, shape: string, colourOf: (facet: number) => string, table: string): void {
  const { shade, rgba } = Kit;
  const outline = OUTLINES[shape]!;
  const [size, down] = TABLES[shape] ?? [0.56, 0];
  // Shrinks the outline towards (0, down) and lifts it by 0.05. For the tri corner (0.84, 0.9)
  // that gives x = 0.56 * 0.84 = 0.47 and y = 0.56 * 0.68 + 0.22 - 0.05 = 0.55.
  const top = outline.map(([x, y]): Place => [size * x, size * (y - down) + down - 0.05]);
  const under = c.createRadialGradient(0, 0, 0, 0, 0, 0.95);
  c.save();
  c.translate(0, 0.95);
  // Flattens the round gradient into an ellipse on the ground; the fill is laid out in the
  // squeezed units, so it reaches only 0.28 up and down.
  c.scale(1, 0.28);
  c.fillStyle = withStops(under, { 0: 'rgba(0,0,0,0.5)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(-1, -1, 2, 2);
  c.restore();
  c.save();
  // A dark copy a little lower shows as a thin edge under the stone once the facets cover the
  // rest.
  c.translate(0, 0.05);
  trace(c, outline);
  c.fillStyle = 'rgba(0,0,0,0.35)';
  c.fill();
  c.restore();
  c.lineJoin = 'round';
  for (const [facet, a] of outline.entries()) {
    const next = (facet + 1) % outline.length;
    const [b, ta, tb] = [outline[next]!, top[facet]!, top[next]!];
    const outer: Place = [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2];
    const inner: Place = [(ta[0] + tb[0]) / 2, (ta[1] + tb[1]) / 2];
    // Measured from the middle of the flat top, not from the origin. The 1 avoids a division by
    // zero if an edge has its middle exactly there.
    const far = Math.hypot(outer[0], outer[1] - down) || 1;
    const lit = (LIGHT[0] * outer[0] + LIGHT[1] * (outer[1] - down)) / far;
    // The tone follows how far the facet faces the light, with a small step between neighbours.
    // For hex, facet 5 at the upper left has lit near 1 and gets 0.42 + 0.08 = 0.5; facet 0 at the
    // upper right has lit 0.55 and gets 0.23 - 0.06 = 0.17.
    const value = 0.42 * lit + (facet % 2 ? 0.08 : -0.06);
    trace(c, [a, b, tb, ta]);
    const tone = (more: number) => shade(colourOf(facet), Math.max(-0.9, Math.min(0.9, value + more)));
    // Runs from the middle of the outer edge to the middle of the inner one, so each facet
    // brightens towards the flat top.
    c.fillStyle = withStops(c.createLinearGradient(...outer, ...inner), { 0: tone(-0.22), 1: tone(0.12) });
    c.fill();
    c.lineWidth = 0.025;
    c.strokeStyle = lit > 0.2 ? 'rgba(255,255,255,0.35)' : 'rgba(255,255,255,0.12)';
    c.stroke();
  }
  trace(c, top);
  const [high, low] = [Math.min(...top.map(([, y]) => y)), Math.max(...top.map(([, y]) => y))];
  c.fillStyle = withStops(c.createLinearGradient(0, high, 0, low), {
    0: shade(table, 0.55),
    0.55: shade(table, 0.12),
    1: shade(table, -0.12),
  });
  c.fill();
  c.save();
  // Clips to the flat top, whose path is still current after the fill. A new path begun before
  // this line would change where the glow and the streak may fall.
  c.clip();
  c.globalCompositeOperation = 'lighter';
  const glow = c.createRadialGradient(0, down, 0, 0, down, 0.6);
  c.fillStyle = withStops(glow, { 0: rgba(table, 0.55), 1: rgba(table, 0) });
  c.fillRect(-1, -1, 2, 2);
  c.globalCompositeOperation = 'source-over';
  // Tilts the streak that follows; the restore takes back the tilt, the clip and the blending
  // together.
  c.rotate(-0.5);
  c.fillStyle = 'rgba(255,255,255,0.32)';
  c.fillRect(-1, -0.42, 2, 0.2);
  c.restore();
  trace(c, top);
  c.lineWidth = 0.025;
  c.strokeStyle = 'rgba(255,255,255,0.55)';
  c.stroke();
  trace(c, outline);
  c.lineWidth = 0.06;
  c.strokeStyle = shade(colourOf(0), -0.62);
  c.stroke();
  c.lineWidth = 0.035;
  // The same outline is stroked again, thinner, over the dark line. The white is gone by (0.1,
  // 0.1), so the dark line alone remains towards the lower right.
  const rim = c.createLinearGradient(-0.7, -0.9, 0.1, 0.1);
  c.strokeStyle = withStops(rim, { 0: 'rgba(255,255,255,0.95)', 1: 'rgba(255,255,255,0)' });
  c.stroke();
}

function halo(c: Context, from: number, colour: string, alpha: number): void {
  // Inside the radius from, the colour keeps its full alpha. It fades out at 1.25, which is where
  // the picture ends, because pictureOf makes one unit 0.4 of the picture's width.
  const light = c.createRadialGradient(0, 0, from, 0, 0, 1.25);
  c.fillStyle = withStops(light, { 0: Kit.rgba(colour, alpha), 1: Kit.rgba(colour, 0) });
  c.fillRect(-1.25, -1.25, 2.5, 2.5);
}

/** Streaks along the line that it clears, and an arrow at each end. */
function paintBlaster(c: Context, shape: string): void {
  c.save();
  trace(c, OUTLINES[shape]!);
  c.clip();
  c.globalCompositeOperation = 'lighter';
  // Height of the band's middle, half its thickness and its strongest alpha. The clip keeps the
  // streaks inside the outline, while the arrows come after the restore because they stick out to
  // 1.2.
  for (const [at, half, alpha] of [
    [0, 0.26, 0.92],
    [-0.5, 0.09, 0.5],
    [0.5, 0.09, 0.5],
  ] as const) {
    const band = c.createLinearGradient(0, at - half, 0, at + half);
    c.fillStyle = withStops(band, {
      0: 'rgba(255,255,255,0)',
      0.5: `rgba(255,255,255,${alpha})`,
      1: 'rgba(255,255,255,0)',
    });
    c.fillRect(-1.2, at - half, 2.4, 2 * half);
  }
  c.restore();
  for (const side of [-1, 1]) {
    trace(c, [
      [1.2 * side, 0],
      [0.92 * side, -0.26],
      [0.92 * side, 0.26],
    ]);
    c.fillStyle = '#ffd23f';
    c.fill();
    c.lineWidth = 0.07;
    c.strokeStyle = '#5a2c00';
    c.stroke();
  }
}

function paintStone(c: Context, { kind, special }: Stone): void {
  if (kind === RAINBOW) {
    halo(c, 0.5, '#ffe6ff', 0.6);
    // The round cut has twelve facets, so each of the first six kinds colours two neighbours:
    // facets 0 and 1 take kind 0, facets 10 and 11 take kind 5.
    paintCut(c, 'round', (facet) => KINDS[Math.floor(facet / 2) % 6]!.colour, '#c9b6ff');
    paintGlint(c, -0.3, -0.45, 0.32);
    paintGlint(c, 0.42, 0.38, 0.18);
    return;
  }
  const { colour, shape } = KINDS[kind]!;
  if (special === 'bomb') halo(c, 0.55, '#ffc850', 0.85);
  paintCut(c, shape, () => colour, colour);
  if (special === 'bomb') {
    // Moves the burst part of the way towards the flat top of shapes where that lies low: 0.13 for
    // tri, 0 for shapes without an entry.
    const y = 0.6 * (TABLES[shape]?.[1] ?? 0);
    c.save();
    c.translate(0, y);
    c.globalCompositeOperation = 'lighter';
    const core = c.createRadialGradient(0, 0, 0, 0, 0, 0.55);
    c.fillStyle = withStops(core, { 0: '#ffffff', 0.4: 'rgba(255,214,90,0.9)', 1: 'rgba(255,170,40,0)' });
    c.fillRect(-0.6, -0.6, 1.2, 1.2);
    c.restore();
    starPath(c, 0, y, 8, 0.36, 0.13);
    c.fillStyle = '#fff';
    c.fill();
  } else if (special) {
    c.save();
    if (special === 'v') c.rotate(Math.PI / 2);
    // The clip turns with the context, so a heart would cut its streaks to a heart lying on its
    // side. The round outline falls onto itself after a quarter turn and stands in for the other
    // shapes; hex keeps its own.
    paintBlaster(c, special === 'v' && shape !== 'hex' ? 'round' : shape);
    c.restore();
  }
  // The glints come last, so they lie over the burst or the streaks too.
  paintGlint(c, -0.28, -0.42, 0.24);
  paintGlint(c, 0.36, 0.42, 0.1, 0.8);
}

interface Pose {
  /** Of the cell. */
  scale?: number;
  /** Wider and higher than it is; its foot stays where it is. */
  wide?: number;
  high?: number;
  /**
   * In radians; pictureOf rounds it to the nearest of the steps.
   */
  turn?: number;
}

/** Sizes and turns go in steps, so that each is a picture that is copied as it is. */
const TURNS = 36;

export interface Placed extends Pose {
  stone: Stone;
  /** The corner of its cell. */
  x: number;
  y: number;
}

/** Its picture, and where that has its corner; none when it is too small to be seen. */
function pictureOf({ stone, x, y, scale = 1, wide = 1, high = 1, turn = 0 }: Placed, cell: number) {
  // Rounds to even pixels, so sizes that differ slightly share one picture: 71 and 72 both give
  // 72.
  const even = (size: number) => 2 * Math.round(size / 2);
  const [w, h] = [even(cell * scale * wide), even(cell * scale * high)];
  if (w < 4 || h < 4) return undefined;
  const { kind, special } = stone;
  // Whole turns drop out first, then the rest becomes steps of 10 degrees. A turn of 1 radian is
  // 5.73 steps and is drawn as 6, or 60 degrees.
  const step = Math.round(((turn % (2 * Math.PI)) / (2 * Math.PI)) * TURNS);
  // The key must name everything that paintStone reads from the stone, or two different stones
  // would share a picture. Position stays out of it, and the size is handed over beside it.
  const made = kept.get(`${kind} ${special} ${step}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.rotate((2 * Math.PI * step) / TURNS);
    // A radius of 1 takes 0.4 of the picture, which leaves room round the stone for halos and
    // arrows.
    p.scale(0.4 * w, 0.4 * h);
    paintStone(p, stone);
  });
  // Centred across the cell; downwards, what the height lacks is added on top so that the foot
  // stays. With a cell of 100, scale 1 and high 0.8, h is 80 and y moves by 10 + 10 = 20, so the
  // foot is still at 100.
  return { made, x: x + (cell - w) / 2, y: y + (cell - h) / 2 + (cell * scale - h) / 2 };
}

/** In the cell with its corner at (x, y). */
export function drawStone(
  c: Context,
  stone: Stone,
  x: number,
  y: number,
  cell: number,
  pose: Pose = {},
): void {
  const at = pictureOf({ stone, x, y, ...pose }, cell);
  if (at) copy(c, at.made, at.x, at.y);
}

/** A whole board of them, which is faster than one by one. */
export function drawStones(c: Context, all: readonly Placed[], cell: number): void {
  copies(c, (put) => {
    for (const one of all) {
      const at = pictureOf(one, cell);
      if (at) put(at.made, at.x, at.y);
    }
  });
}

export const clearStones = (): void => kept.clear();
