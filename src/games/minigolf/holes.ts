// The nine holes. The field is 32 units wide and 18 high, y downwards; seconds, and radians from +x towards +y.

/** The ball's radius, the cup's, and half the thickness of a rail. */
export const BR = 0.28;
export const CUP_R = 0.5;
export const RAIL = 0.3;

type Pair = readonly [x: number, y: number];
export type Ellipse = readonly [x: number, y: number, rx: number, ry: number];
/** It draws the ball along (ax, ay). */
export type Slope = readonly [x: number, y: number, w: number, h: number, ax: number, ay: number];

/**
 * The building stands across the ball's way with a tunnel through its middle that runs along y.
 * Its period is the time of a full turn of the blades.
 */
export interface Mill {
  /** The middle of the building. */
  x: number;
  y: number;
  w: number;
  d: number;
  /** The tunnel's width. */
  gap: number;
  period: number;
}

/**
 * A bar that slides up and down at a fixed x, with its ends staying between y0 and y1. That needs
 * len to be at most y1 - y0.
 */
export interface Gate {
  x: number;
  y0: number;
  y1: number;
  len: number;
  period: number;
}

interface Plan {
  name: string;
  par: number;
  /** The outline's corners. */
  poly: readonly Pair[];
  tee: Pair;
  cup: Pair;
  theme: string;
  walls?: readonly (readonly [x1: number, y1: number, x2: number, y2: number])[];
  bumpers?: readonly (readonly [x: number, y: number, r: number])[];
  slopes?: readonly Slope[];
  water?: readonly Ellipse[];
  sand?: readonly Ellipse[];
  mill?: Mill;
  gate?: Gate;
}

export interface Segment {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
  /** Half its thickness. */
  th: number;
  /** An edge of the windmill's building. */
  block: boolean;
  /** Beyond these the ball can't touch it. */
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/**
 * The lists that a plan may leave out are there on a built hole, if need be empty, so loops need
 * no checks. Only the mill and the gate can still be missing.
 */
export interface Hole extends Required<Omit<Plan, 'mill' | 'gate'>> {
  mill?: Mill;
  gate?: Gate;
  segs: readonly Segment[];
  /** The solid parts of the windmill: left, top, right and bottom. */
  blocks: readonly (readonly [number, number, number, number])[];
}

/**
 * Both x values come first, then both y values. The corners go round in order, as edges needs
 * them.
 */
const box = (x0: number, x1: number, y0: number, y1: number): Pair[] => [
  [x0, y0],
  [x1, y0],
  [x1, y1],
  [x0, y1],
];

/**
 * The order here is the order of play, and a hole's index is also its place in each seat's
 * strokes.
 */
const PLANS: readonly Plan[] = [
  { name: 'First Putt', par: 2, poly: box(3, 29, 5, 13), tee: [6, 9], cup: [25.5, 9], theme: '#2ec46b' },
  {
    name: 'Dogleg',
    par: 3,
    poly: [
      [2, 10],
      [20, 10],
      [20, 2],
      [29, 2],
      [29, 16],
      [2, 16],
    ],
    tee: [5, 13],
    cup: [24.5, 5.5],
    bumpers: [[24.5, 13, 0.85]],
    theme: '#29b8a0',
  },
  {
    name: 'Bumper Alley',
    par: 3,
    poly: box(2, 30, 3, 15),
    tee: [4.5, 9],
    cup: [27.5, 9],
    bumpers: [
      [10, 6.4, 0.9],
      [10, 11.6, 0.9],
      [15.2, 9, 1],
      [20.2, 5.6, 0.9],
      [20.2, 12.4, 0.9],
      [24, 9, 0.7],
    ],
    theme: '#36c25a',
  },
  {
    name: 'Hill Climb',
    par: 3,
    poly: [
      [2, 6],
      [9, 4],
      [30, 4],
      [30, 14],
      [9, 14],
      [2, 12],
    ],
    tee: [4.5, 9],
    cup: [26, 9],
    slopes: [
      [11, 4, 8, 10, -3.4, 0],
      [22, 4, 8, 4.6, 0, 2.4],
      [22, 9.4, 8, 4.6, 0, -2.4],
    ],
    theme: '#4cbd3c',
  },
  {
    name: 'Lily Pond',
    par: 3,
    poly: box(2, 30, 2, 16),
    tee: [4.5, 9],
    cup: [27, 9],
    water: [
      [16, 4.9, 6.5, 3],
      [16, 13.1, 6.5, 3],
    ],
    sand: [[24.5, 4.6, 2.4, 1.4]],
    theme: '#2fc27a',
  },
  {
    name: 'Windmill',
    par: 3,
    poly: [
      [2, 11],
      [20, 11],
      [20, 1.5],
      [29, 1.5],
      [29, 17],
      [2, 17],
    ],
    tee: [5, 14],
    cup: [24.5, 3.9],
    mill: { x: 24.5, y: 8, w: 9, d: 2, gap: 1.8, period: 4.6 },
    theme: '#3cb95a',
  },
  {
    name: 'Sliding Gate',
    par: 3,
    poly: box(2, 30, 3, 15),
    tee: [5, 9],
    cup: [26, 10.6],
    walls: [
      [16, 3, 16, 7],
      [16, 11, 16, 15],
    ],
    gate: { x: 16, y0: 7, y1: 11, len: 2.2, period: 3.4 },
    sand: [[24, 6, 2.6, 1.5]],
    theme: '#2db884',
  },
  {
    name: 'Zig Zag',
    par: 4,
    poly: box(2, 30, 2, 16),
    tee: [6, 5],
    cup: [26, 12.5],
    walls: [
      [11, 2, 11, 11.5],
      [21, 6.5, 21, 16],
    ],
    bumpers: [[16, 9, 0.8]],
    sand: [[16, 14.2, 2.4, 1.2]],
    slopes: [[22, 2, 8, 4.5, 0, 1.8]],
    theme: '#43c05e',
  },
  {
    name: 'Grand Finale',
    par: 4,
    poly: box(2, 30, 2, 16),
    tee: [5, 13.6],
    cup: [25, 4.8],
    mill: { x: 24, y: 9, w: 12, d: 2, gap: 1.8, period: 3.9 },
    water: [[11, 9, 3.4, 2.4]],
    bumpers: [
      [7, 5.5, 0.8],
      [15, 4.2, 0.7],
    ],
    slopes: [[2, 11.6, 14, 4.4, 1.3, 0]],
    theme: '#2fbd6c',
  },
];

function segment([x1, y1]: Pair, [x2, y2]: Pair, th: number, block = false): Segment {
  // The bounds enclose every place where the ball's centre can touch. For a rail that is 0.3 +
  // 0.28 = 0.58, so one along y = 5 has its top at 4.42 and its bottom at 5.58.
  const reach = th + BR;
  return {
    x1,
    y1,
    x2,
    y2,
    th,
    block,
    left: Math.min(x1, x2) - reach,
    right: Math.max(x1, x2) + reach,
    top: Math.min(y1, y2) - reach,
    bottom: Math.max(y1, y2) + reach,
  };
}

/**
 * The remainder joins the last corner to the first, so a list of corners must not repeat its first
 * one at the end.
 */
const edges = (corners: readonly Pair[], th: number, block = false): Segment[] =>
  corners.map((corner, at) => segment(corner, corners[(at + 1) % corners.length]!, th, block));

function build(plan: Plan): Hole {
  const { poly, walls = [], mill } = plan;
  const blocks: [number, number, number, number][] = [];
  if (mill) {
    const { x, y, w, d, gap } = mill;
    // The tunnel is what the two blocks leave open. With x 24.5, w 9 and gap 1.8 they span 20 to
    // 23.6 and 25.4 to 29.
    blocks.push([x - w / 2, y - d / 2, x - gap / 2, y + d / 2]);
    blocks.push([x + gap / 2, y - d / 2, x + w / 2, y + d / 2]);
  }
  // The empty lists must stand before the plan, whose own lists then replace them. After it they
  // would wipe out every hazard.
  return {
    bumpers: [],
    slopes: [],
    water: [],
    sand: [],
    ...plan,
    walls,
    blocks,
    segs: [
      ...edges(poly, RAIL),
      ...walls.map(([x1, y1, x2, y2]) => segment([x1, y1], [x2, y2], RAIL)),
      ...blocks.flatMap(([left, top, right, bottom]) => edges(box(left, right, top, bottom), 0.04, true)),
    ],
  };
}

export const HOLES: readonly Hole[] = PLANS.map(build);
export const PAR_TOTAL = HOLES.reduce((sum, { par }) => sum + par, 0);

/** Whether a point lies within the outline. */
export function inPoly(poly: readonly Pair[], x: number, y: number): boolean {
  let isInside = false;
  // Starting `before` at the last corner includes the edge that closes the outline.
  for (let at = 0, before = poly.length - 1; at < poly.length; before = at, at += 1) {
    const [ax, ay] = poly[at]!;
    const [bx, by] = poly[before]!;
    // An edge counts if its ends lie on different sides of y and it crosses that height to the
    // right of x; an odd number of crossings means inside. A level edge fails the first test, so
    // the division never meets by - ay = 0.
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) isInside = !isInside;
  }
  return isInside;
}

/**
 * Scaling by the radii turns the ellipse into a circle of radius 1. A point right on the rim
 * counts as outside.
 */
export const inEll = ([cx, cy, rx, ry]: Ellipse, x: number, y: number): boolean =>
  ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 < 1;

/** Inside the windmill's building, grown by `pad` on every side. */
export function inBlock({ blocks }: Hole, x: number, y: number, pad: number): boolean {
  // The pad also narrows the tunnel from both sides: with a gap of 1.8 and a pad of 0.28, 1.24
  // stays free.
  for (const [left, top, right, bottom] of blocks)
    if (x > left - pad && x < right + pad && y > top - pad && y < bottom + pad) return true;
  return false;
}

// ---- What moves. It has no state: the clock says where it is, now and in what is planned. ----

export const millAngle = ({ period }: Mill, t: number): number => (2 * Math.PI * t) / period;

/** A blade hangs before the tunnel. */
export function millBlocked(mill: Mill, t: number): boolean {
  const quarter = Math.PI / 2;
  // Four blades look alike after each quarter turn, so only the remainder counts. In JavaScript it
  // keeps the sign of a negative number, hence the added quarter and the second remainder.
  const turned = (((millAngle(mill, t) - quarter) % quarter) + quarter) % quarter;
  // Past half a quarter the next blade is the nearer one. With a period of 4.6 a blade hangs
  // straight down at t = 0, and at 0.575 s the nearest is 0.785 away, so the way is free.
  return Math.abs(turned > quarter / 2 ? turned - quarter : turned) < 0.42;
}

/**
 * How far the middle strays to either side. From 7 to 11 with a length of 2.2 it is 0.9, so the
 * middle moves between 8.1 and 9.9 and the ends just reach 7 and 11.
 */
const swingOf = ({ y0, y1, len }: Gate) => (y1 - y0 - len) / 2;

/** The gate's middle, and how fast it moves. */
export const gateY = (gate: Gate, t: number): number =>
  (gate.y0 + gate.y1) / 2 + swingOf(gate) * Math.sin((2 * Math.PI * t) / gate.period);
/**
 * The derivative of gateY over time, so the two must change together. A swing of 0.9 in 3.4 s
 * peaks at about 1.66 units a second, as the gate passes its middle.
 */
export const gateVY = (gate: Gate, t: number): number =>
  (swingOf(gate) * Math.cos((2 * Math.PI * t) / gate.period) * 2 * Math.PI) / gate.period;
