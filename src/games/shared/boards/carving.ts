// Carves the pieces of board games and lights them with a lamp: each is a small solid thing, worked out once and
// then copied. What is round comes off a lathe, from its outline; the rest is cut out of a plate.
//
//      const pawn = carving(0.3);                       // the viewer looks down by so many radians
//      pawn.turn([[0.3, 0], [0.3, 0.1], [0.1, 0.5]]);   // [radius, height], from the foot up
//      pawn.ball(0, 0.55, 0, 0.12);
//      const picture = pawn.lit(IVORY);
//
// Lengths are shares of the picture's side. x runs to the right, heights up, z towards the viewer.

import { picture } from '../../base/pictures.ts';
import { channels } from '../paint/grain.ts';

type Pair = readonly [number, number];
export type Outline = readonly Pair[];

export interface Material {
  /** From the deepest shade to the full light. */
  tones: readonly [string, string, string, string];
  /** How bright and how small the lamp shines back. */
  shine: number;
  polish: number;
  /** The line round it. */
  ink: string;
}

/** Pixels. Larger than it is ever shown, so that its edges are smooth. */
const SIDE = 320;
/** The depth where the picture is empty. */
const NOTHING = -9;
/** Points lie closer than pixels, so that no hole is left. */
const STEP = 0.7 / SIDE;

const unit = (x: number, y: number, z: number): readonly [number, number, number] => {
  const length = Math.hypot(x, y, z);
  return [x / length, y / length, z / length];
};
/** Where the lamp stands, and the weak light of the room on the other side. */
const LAMP = unit(-0.55, 0.7, 0.5);
const ROOM = unit(0.9, 0.25, 0.2);

/** Cuts the corners, again and again, until they are round. */
function rounded(points: Outline, closed: boolean, times = 3): Outline {
  if (times === 0) return points;
  const next = points.flatMap((point, index) => {
    const after = points[(index + 1) % points.length]!;
    if (!closed && index === points.length - 1) return [point];
    const between = (share: number) =>
      [point[0] + (after[0] - point[0]) * share, point[1] + (after[1] - point[1]) * share] as const;
    return !closed && index === 0 ? [point, between(0.75)] : [between(0.25), between(0.75)];
  });
  return rounded(next, closed, times - 1);
}

/** The mean of what lies round each pixel, as far as anything is there. */
function blurred(values: Float32Array, reach: number): Float32Array {
  const pass = (from: Float32Array, along: number, across: number) => {
    const to = new Float32Array(from.length);
    for (let line = 0; line < SIDE; line += 1) {
      const start = line * across;
      let [sum, count] = [0, 0];
      for (let place = -reach; place < SIDE; place += 1) {
        const entering = place + reach < SIDE ? from[start + (place + reach) * along]! : NOTHING;
        const leaving = place > reach ? from[start + (place - reach - 1) * along]! : NOTHING;
        if (entering !== NOTHING) {
          sum += entering;
          count += 1;
        }
        if (leaving !== NOTHING) {
          sum -= leaving;
          count -= 1;
        }
        if (place >= 0) to[start + place * along] = count ? sum / count : NOTHING;
      }
    }
    return to;
  };
  return pass(pass(values, 1, SIDE), SIDE, 1);
}

/** The circle in equal parts, close enough for the widest ring. */
const PARTS = 1024;
const SINES = Float64Array.from({ length: PARTS }, (_, part) => Math.sin((2 * Math.PI * part) / PARTS));
const COSINES = Float64Array.from({ length: PARTS }, (_, part) => Math.cos((2 * Math.PI * part) / PARTS));

export type Carving = ReturnType<typeof carving>;

/** Seen from so many radians above. `foot` is the middle of its foot in the picture, from the top. */
export function carving(tilt: number, foot = 0.82) {
  const [sin, cos] = [Math.sin(tilt), Math.cos(tilt)];
  /** How near each pixel's point is to the viewer, and which way its surface looks. */
  const near = new Float32Array(SIDE * SIDE).fill(NOTHING);
  const facing = new Float32Array(3 * SIDE * SIDE);

  function put(x: number, y: number, depth: number, nx: number, ny: number, nz: number): void {
    if (x < 0 || x >= SIDE || y < 0 || y >= SIDE) return;
    const at = (y | 0) * SIDE + (x | 0);
    if (near[at]! >= depth) return;
    near[at] = depth;
    facing[3 * at] = nx;
    facing[3 * at + 1] = ny;
    facing[3 * at + 2] = nz;
  }

  /** A point of a surface in space. What looks away from the viewer isn't seen. */
  function point(x: number, h: number, z: number, nx: number, ny: number, nz: number): void {
    if (ny * sin + nz * cos < 0) return;
    put((0.5 + x) * SIDE, (foot + z * sin - h * cos) * SIDE, z * cos + h * sin, nx, ny, nz);
  }

  /** All round the axis at (x, z): so far out, at that height, looking so far outward and up. */
  function ring(x: number, h: number, z: number, r: number, out: number, up: number, isCut?: Cut): void {
    const stride = Math.max(1, Math.floor((PARTS * STEP) / (2 * Math.PI * Math.abs(r) + STEP)));
    for (let part = 0; part < PARTS; part += stride) {
      const aside = SINES[part]!;
      const ahead = COSINES[part]!;
      if (up * sin + out * ahead * cos < 0 || isCut?.((2 * Math.PI * part) / PARTS, h)) continue;
      point(x + r * aside, h, z + r * ahead, out * aside, up, out * ahead);
    }
  }

  /** From the foot up. `isCut` leaves a part out. */
  function turn(outline: Outline, isCut?: Cut): void {
    const points = rounded(outline, false);
    for (const [index, [r, h]] of points.entries()) {
      const [toR, toH] = points[index + 1] ?? [r, h];
      const length = Math.hypot(toR - r, toH - h);
      for (let way = 0; way < length; way += STEP) {
        const share = way / length;
        const [out, up] = [(toH - h) / length, (r - toR) / length];
        ring(0, h + (toH - h) * share, 0, r + (toR - r) * share, out, up, isCut);
      }
    }
  }

  function ball(x: number, h: number, z: number, r: number): void {
    const rings = Math.ceil((Math.PI * r) / STEP);
    for (let step = 0; step <= rings; step += 1) {
      const fall = (Math.PI * step) / rings;
      const [up, out] = [Math.cos(fall), Math.sin(fall)];
      ring(x, h + r * up, z, r * out, out, up);
    }
  }

  /** An upright wall, for what a cut lays open: from the axis outward, between two radii and two heights. */
  function side(angle: number, [inner, outer]: Pair, [low, high]: Pair, way: 1 | -1): void {
    const [x, z] = [Math.sin(angle), Math.cos(angle)];
    for (let r = inner; r < outer; r += STEP) {
      for (let h = low; h < high; h += STEP) point(r * x, h, r * z, way * z, 0, -way * x);
    }
  }

  /**
   * A plate with a round edge, upright before the viewer. Its outline is given as [x, height]; `height` raises or
   * sinks parts of its face.
   */
  function plate(outline: Outline, { thick, edge, z = 0, face = () => 0 }: PlateOptions): void {
    const points = rounded(outline, true, 2);
    const depth = depthInside(points);
    const [xs, hs] = [points.map(([x]) => x), points.map(([, h]) => h)];
    const left = Math.floor((0.5 + Math.min(...xs)) * SIDE) - 1;
    const top = Math.floor((foot - Math.max(...hs)) * SIDE) - 1;
    const wide = Math.ceil((0.5 + Math.max(...xs)) * SIDE) + 2 - left;
    const tall = Math.ceil((foot - Math.min(...hs)) * SIDE) + 2 - top;
    const heights = new Float32Array(wide * tall);
    for (let at = 0; at < heights.length; at += 1) {
      const x = (left + (at % wide) + 0.5) / SIDE - 0.5;
      const h = foot - (top + Math.floor(at / wide) + 0.5) / SIDE;
      const inside = depth(x, h);
      if (inside > 0) heights[at] = thick * Math.sqrt(1 - (1 - Math.min(1, inside / edge)) ** 2) + face(x, h);
    }
    const slope = (one: number, other: number) => ((heights[other]! - heights[one]!) * SIDE) / 2;
    for (const [at, height] of heights.entries()) {
      if (height === 0) continue;
      const normal = unit(-slope(at - 1, at + 1), slope(at - wide, at + wide), 1);
      const [x, y] = [left + (at % wide), top + Math.floor(at / wide)];
      put(x, y, (z + height) * cos + (foot - y / SIDE) * sin, ...normal);
    }
  }

  /** How much light reaches each pixel: little where it lies deep between nearer parts. */
  function openness(): Float32Array {
    const [close, wide] = [blurred(near, 8), blurred(near, 22)];
    return near.map((depth, at) => {
      const sunk = 7 * Math.max(0, close[at]! - depth) + 2.2 * Math.max(0, wide[at]! - depth);
      return depth === NOTHING ? 0 : 1 / (1 + sunk + 3 * sunk * sunk);
    });
  }
  let open: Float32Array | undefined;

  /** The picture of it in a material. */
  function lit({ tones, shine, polish, ink }: Material): HTMLCanvasElement {
    const colours = tones.map(channels);
    open ??= openness();
    const reached = open;
    const half = unit(LAMP[0], LAMP[1] + sin, LAMP[2] + cos);
    return picture(
      SIDE,
      SIDE,
      (c) => {
        const image = c.createImageData(SIDE, SIDE);
        const { data } = image;
        for (let at = 0; at < SIDE * SIDE; at += 1) {
          const free = reached[at]!;
          if (free === 0) continue;
          const x = facing[3 * at]!;
          const y = facing[3 * at + 1]!;
          const z = facing[3 * at + 2]!;
          const lamp = Math.max(0, (x * LAMP[0] + y * LAMP[1] + z * LAMP[2] + 0.15) / 1.15);
          const room = Math.max(0, x * ROOM[0] + y * ROOM[1] + z * ROOM[2]);
          const light = Math.min(1, (0.1 + 0.08 * y + 0.84 * lamp ** 1.3 + 0.2 * room * room) * free);
          const back = x * half[0] + y * half[1] + z * half[2];
          const glint = back > 0.8 ? 255 * shine * free * back ** polish : 0;
          const place = Math.max(0, light) * 2.999;
          const tone = place | 0;
          for (let channel = 0; channel < 3; channel += 1) {
            const dark = colours[tone]![channel]!;
            data[4 * at + channel] = dark + (colours[tone + 1]![channel]! - dark) * (place - tone) + glint;
          }
          data[4 * at + 3] = 255;
        }
        outline(data, reached, channels(ink));
        c.putImageData(image, 0, 0);
      },
      1,
    );
  }

  return { turn, ball, side, plate, lit };
}

/** By the angle from the viewer's side, and the height. */
type Cut = (angle: number, h: number) => boolean;

interface PlateOptions {
  thick: number;
  /** The width of its round edge. */
  edge: number;
  z?: number;
  face?(x: number, h: number): number;
}

/** How far inside an outline a point lies; below 0 outside. */
function depthInside(points: Outline): (x: number, y: number) => number {
  const edges = points.map(([x, y], index) => {
    const [toX, toY] = points[(index + 1) % points.length]!;
    const [dx, dy] = [toX - x, toY - y];
    return { x, y, dx, dy, toY, square: dx * dx + dy * dy };
  });
  return (x, y) => {
    let isInside = false;
    let least = Number.POSITIVE_INFINITY;
    for (const edge of edges) {
      const ox = x - edge.x;
      const oy = y - edge.y;
      if (edge.toY > y !== edge.y > y && ox < (oy * edge.dx) / edge.dy) isInside = !isInside;
      const along = (ox * edge.dx + oy * edge.dy) / edge.square;
      const share = Math.min(1, Math.max(0, along));
      const ax = ox - edge.dx * share;
      const ay = oy - edge.dy * share;
      const far = ax * ax + ay * ay;
      if (far < least) least = far;
    }
    return (isInside ? 1 : -1) * Math.sqrt(least);
  };
}

/** The width of the line round a piece, in pixels. */
const LINE = 3.6;

/** Draws a dark line round what is there, so that it stands out from what is behind it. */
function outline(data: Uint8ClampedArray, there: Float32Array, ink: readonly number[]): void {
  const reach = Math.floor(LINE);
  for (let at = 0; at < there.length; at += 1) {
    const isEdge = !there[at - 1] || !there[at + 1] || !there[at - SIDE] || !there[at + SIDE];
    if (!there[at] || !isEdge) continue;
    for (let y = -reach; y <= reach; y += 1) {
      for (let x = -reach; x <= reach; x += 1) {
        const near = at + y * SIDE + x;
        if (there[near] !== 0 || x * x + y * y > LINE * LINE) continue;
        for (let channel = 0; channel < 3; channel += 1) data[4 * near + channel] = ink[channel]!;
        data[4 * near + 3] = 255;
      }
    }
  }
}
