// The middle line of a track as 700 points, one as far from the next as all others. Whatever follows the road reads them.
import { modulo } from '../base/numbers.ts';
import type { Track } from './tracks.ts';

export interface Spot {
  x: number;
  z: number;
}

export interface Sample extends Spot {
  /** The way the road goes, 1 long, and the way to its right. */
  tx: number;
  tz: number;
  nx: number;
  nz: number;
  /** Metres from the line. */
  d: number;
}

export interface Course {
  samples: readonly Sample[];
  /** Metres of a lap. */
  length: number;
}

export const SAMPLES = 700;
const SCALE = 1.4;
/** Points between two of the track's own, from which those at equal distances are taken. */
const FINE = 200;

const far = (a: Spot, b: Spot) => Math.hypot(a.x - b.x, a.z - b.z);
const mix = (a: Spot, b: Spot, t: number): Spot => ({ x: a.x + (b.x - a.x) * t, z: a.z + (b.z - a.z) * t });

/** Between the middle two of four points on a centripetal Catmull–Rom curve. */
function curve(a: Spot, b: Spot, c: Spot, d: Spot, share: number): Spot {
  const [ab, bc, cd] = [Math.sqrt(far(a, b)), Math.sqrt(far(b, c)), Math.sqrt(far(c, d))];
  const [tb, tc, td] = [ab, ab + bc, ab + bc + cd];
  const t = tb + bc * share;
  const [first, second, third] = [mix(a, b, t / tb), mix(b, c, (t - tb) / bc), mix(c, d, (t - tc) / cd)];
  return mix(mix(first, second, t / tc), mix(second, third, (t - tb) / (td - tb)), (t - tb) / bc);
}

export function makeCourse({ pts }: Pick<Track, 'pts'>): Course {
  const points = pts.map(([x, z]) => ({ x: SCALE * x, z: SCALE * z }));
  const at = (index: number) => points[modulo(index, points.length)] as Spot;
  const line = points.flatMap((_, index) =>
    Array.from({ length: FINE }, (_, step) =>
      curve(at(index - 1), at(index), at(index + 1), at(index + 2), step / FINE),
    ),
  );
  line.push(at(0));
  const gone = [0];
  for (let index = 1; index < line.length; index += 1) {
    gone.push((gone[index - 1] as number) + far(line[index - 1] as Spot, line[index] as Spot));
  }
  const whole = gone.at(-1) as number;

  let passed = 0;
  const spots = Array.from({ length: SAMPLES }, (_, index) => {
    const wanted = (whole * index) / SAMPLES;
    while ((gone[passed + 1] as number) <= wanted) passed += 1;
    const [from, to] = [gone[passed] as number, gone[passed + 1] as number];
    return mix(line[passed] as Spot, line[passed + 1] as Spot, (wanted - from) / (to - from));
  });
  const spot = (index: number) => spots[modulo(index, SAMPLES)] as Spot;
  let d = 0;
  const samples = spots.map((here, index): Sample => {
    const [before, after] = [spot(index - 1), spot(index + 1)];
    const long = far(before, after);
    const [tx, tz] = [(after.x - before.x) / long, (after.z - before.z) / long];
    if (index) d += far(before, here);
    return { ...here, tx, tz, nx: -tz, nz: tx, d };
  });
  return { samples, length: d + far(spot(-1), spot(0)) };
}

/** Any number counts: the last sample is followed by the first. */
export const sampleAt = ({ samples }: Course, index: number): Sample =>
  samples[modulo(index, SAMPLES)] as Sample;

/** The angle about the vertical under which one drives that way: 0 is towards −z. */
export const headingOf = (x: number, z: number): number => Math.atan2(-x, -z);
