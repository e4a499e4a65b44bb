// Dice: cubes that tumble and come to rest with the number that was rolled towards the viewer.
import { downward, withStops } from '../../base/gradients.ts';
import { pictures } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;
type Vector = readonly [x: number, y: number, z: number];
/** Where the cube's own axes point: right, down and towards the viewer on the canvas. */
export type Attitude = readonly [Vector, Vector, Vector];

const turned = ([x, y, z]: Vector, [ax, ay, az]: Vector, angle: number): Vector => {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const along = (1 - cos) * (ax * x + ay * y + az * z);
  return [
    x * cos + (ay * z - az * y) * sin + ax * along,
    y * cos + (az * x - ax * z) * sin + ay * along,
    z * cos + (ax * y - ay * x) * sin + az * along,
  ];
};

/** Turned further, about an axis of length 1. */
const turn = (attitude: Attitude, axis: Vector, angle: number): Attitude =>
  attitude.map((side) => turned(side, axis, angle)) as unknown as Attitude;

const [X, Y, Z]: Attitude = [
  [1, 0, 0],
  [0, 1, 0],
  [0, 0, 1],
];
const STRAIGHT: Attitude = [X, Y, Z];

/** Which way each face looks on the cube: opposite faces make seven. */
const FACES: Readonly<Record<number, readonly [axis: 0 | 1 | 2, way: 1 | -1]>> = {
  1: [2, 1],
  6: [2, -1],
  2: [1, 1],
  5: [1, -1],
  3: [0, 1],
  4: [0, -1],
};
/** What brings each face to the front. */
const TO_FRONT: Readonly<Record<number, readonly [axis: Vector, angle: number]>> = {
  1: [X, 0],
  2: [X, Math.PI / 2],
  3: [Y, -Math.PI / 2],
  4: [Y, Math.PI / 2],
  5: [X, -Math.PI / 2],
  6: [Y, Math.PI],
};
/** Seen a little from above. */
const TILT = 0.46;

/** The attitude in which a die shows that number; `spin` is how it lies on the table. */
export function atRest(value: number, spin = 0): Attitude {
  const [axis, angle] = TO_FRONT[value]!;
  return turn(turn(turn(STRAIGHT, axis, angle), Z, spin), X, TILT);
}

/** How far each face looks towards the viewer: 1 is straight. */
export const facing = (attitude: Attitude, value: number): number => {
  const [axis, way] = FACES[value]!;
  return way * attitude[axis][2];
};

export interface Throw {
  /** From 0, in the hand, to 1, at rest. */
  at(k: number): Attitude;
  /** How high it is then, from 0 to 1: it bounces twice. */
  height(k: number): number;
}

/** Tumbles, ever slower, into the attitude that shows the number. */
export function thrown(value: number, spin: number, random: () => number): Throw {
  const end = atRest(value, spin);
  const [a, b] = [2 * Math.PI * random(), 2 * random() - 1];
  const flat = Math.sqrt(1 - b * b);
  const axis: Vector = [flat * Math.cos(a), flat * Math.sin(a), b];
  const whole = Math.PI * (5 + 3 * random()) * (random() < 0.5 ? -1 : 1);
  return {
    at: (k) => (k >= 1 ? end : turn(end, axis, whole * (1 - Kit.ease.out(Math.max(0, k))))),
    height: (k) => (k >= 1 ? 0 : Math.abs(Math.sin(2.5 * Math.PI * k)) * (1 - k) ** 1.6),
  };
}

// ---- Drawing ----

const PIPS: Readonly<Record<number, string>> = {
  1: '0,0',
  2: '-1,-1 1,1',
  3: '-1,-1 0,0 1,1',
  4: '-1,-1 1,-1 -1,1 1,1',
  5: '-1,-1 1,-1 0,0 -1,1 1,1',
  6: '-1,-1 1,-1 -1,0 1,0 -1,1 1,1',
};
const SIDE = 128;
const kept = pictures(14);

/** A flat face, also for score cards and the like. */
export function paintFace(c: Context, value: number, s: number): void {
  Kit.roundRect(c, 0.02 * s, 0.02 * s, 0.96 * s, 0.96 * s, 0.2 * s);
  c.fillStyle = downward(c, 0, s, { 0: '#ffffff', 1: '#ece6f4' });
  c.fill();
  for (const place of PIPS[value]!.split(' ')) {
    const [x = 0, y = 0] = place.split(',').map(Number);
    const [cx, cy, r] = [s / 2 + 0.25 * s * x, s / 2 + 0.25 * s * y, (value === 1 ? 0.14 : 0.095) * s];
    const [light, dark] = value === 1 ? ['#ff6078', '#b81236'] : ['#3d3a78', '#15123c'];
    c.fillStyle = withStops(c.createLinearGradient(cx, cy - r, cx, cy + r), { 0: dark, 1: light });
    c.beginPath();
    c.arc(cx, cy, r, 0, 2 * Math.PI);
    c.fill();
  }
}

/** Round that point, with edges of `size` page pixels. Its shadow is the game's: only it knows the table. */
export function drawDie(c: Context, attitude: Attitude, x: number, y: number, size: number): void {
  const half = size / 2;
  c.save();
  c.translate(x, y);
  c.lineJoin = 'round';
  const seen = [1, 2, 3, 4, 5, 6].filter((value) => facing(attitude, value) > 0.02);
  /** The face's middle and its two edges, as seen from the front. */
  const placeOf = (value: number) => {
    const [axis, way] = FACES[value]!;
    const [u, v] = [attitude[(axis + 1) % 3]!, attitude[(axis + 2) % 3]!];
    return { middle: attitude[axis].map((part) => part * way * half), u, v };
  };
  // The body first, with round edges; then the faces on it.
  c.fillStyle = c.strokeStyle = '#b9afcb';
  c.lineWidth = 0.2 * size;
  const inner = half - 0.1 * size;
  for (const value of seen) {
    const { middle, u, v } = placeOf(value);
    const k = inner / half;
    c.beginPath();
    for (const [a, b] of [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
    ] as const) {
      c.lineTo(
        middle[0]! * k + inner * (a * u[0] + b * v[0]),
        middle[1]! * k + inner * (a * u[1] + b * v[1]),
      );
    }
    c.closePath();
    c.fill();
    c.stroke();
  }
  for (const value of seen) {
    const { middle, u, v } = placeOf(value);
    const face = kept.get(`face ${value}`, SIDE, SIDE, (p) => paintFace(p, value, SIDE));
    c.save();
    c.transform(u[0], u[1], v[0], v[1], middle[0]!, middle[1]!);
    c.drawImage(face, -half, -half, size, size);
    // Light comes from the upper left, in front.
    const [nx = 0, ny = 0, nz = 0] = middle.map((part) => part / half);
    const shade = Kit.clamp(0.62 - (0.75 * nz - 0.4 * nx - 0.5 * ny), 0, 0.6);
    if (shade > 0.02) {
      c.fillStyle = `rgba(30,20,70,${shade * 0.75})`;
      Kit.roundRect(c, 0.02 * size - half, 0.02 * size - half, 0.96 * size, 0.96 * size, 0.2 * size);
      c.fill();
    }
    c.restore();
  }
  c.restore();
}
