// The road in perspective: bands of ground, kerbs, tarmac and its markings, far to near.
import { pixelRatio } from '../base/pictures.ts';
import { drawHaze } from './sky.ts';
import { type Eye, OVERHANG, sxAt, syAt, view, ZFAR, ZNEAR } from './view.ts';

type Context = CanvasRenderingContext2D;

/** The length of one segment. */
const SEG = 3;
/** Each edge reaches so far under the next piece that no seam shows. */
const OVERLAP = 0.6;
/** Where the lines on the ground run along the road. */
const LINES = [1.9, 3.1, 4.6, 6.6, 9.2, 13, 19].flatMap((x) => [-x, x]);
const KERB = ['#f7f0fb', '#f0325a'] as const;
/** With fewer pixels for each unit, markings are too fine to be seen, and the kerb's two colours are one. */
const FAR = 34;
const FAR_KERB = '#f493ab';
const TARMAC = ['#2c2745', '#332d4f'] as const;

interface Edge {
  y: number;
  /** Pixels for each unit. */
  s: number;
  /** The road's middle. */
  x: number;
}

const edgeAt = (eye: Eye, zr: number): Edge => ({ y: syAt(zr), s: view.F / zr, x: sxAt(eye, 0, zr) });

type Stripe = readonly [from: number, to: number];

const both = (from: number, to: number): readonly Stripe[] => [
  [-to, -from],
  [from, to],
];
const ROAD: readonly Stripe[] = [[-1, 1]];
// The road covers all but the kerb's two sides.
const KERBS = both(0.99, 1.13);
const BORDERS = both(0.916, 0.944);
const DASHES = both(1 / 3 - 0.022, 1 / 3 + 0.022);

/** Stripes along the road in one colour, each from its first edge to its last. */
function fillStripes(c: Context, edges: readonly Edge[], stripes: readonly Stripe[], colour: string): void {
  const last = edges.length - 1;
  if (last < 1) return;
  c.fillStyle = colour;
  c.beginPath();
  for (const [from, to] of stripes) {
    for (const [step, { x, y, s }] of edges.entries()) {
      if (step) c.lineTo(x + from * s, step === last ? y - OVERLAP : y);
      else c.moveTo(x + from * s, y);
    }
    for (let step = last; step >= 0; step -= 1) {
      const { x, y, s } = edges[step]!;
      c.lineTo(x + to * s, step === last ? y - OVERLAP : y);
    }
  }
  c.fill();
}

/** What runs on and on is one piece, and what changes from segment to segment lies over it. */
function drawTarmac(c: Context, edges: readonly Edge[], first: number): void {
  const far = edges.findIndex(({ s }) => s < FAR);
  const near = far < 0 ? edges : edges.slice(0, far + 1);
  if (far >= 0) fillStripes(c, edges.slice(far), [[-1.13, 1.13]], FAR_KERB);
  fillStripes(c, near, KERBS, KERB[0]);
  fillStripes(c, edges, ROAD, TARMAC[0]);
  for (let step = near.length - 2; step >= 0; step -= 1) {
    if ((first + step) % 2 === 0) continue;
    const segment = near.slice(step, step + 2);
    fillStripes(c, segment, KERBS, KERB[1]);
    fillStripes(c, segment, ROAD, TARMAC[1]);
  }
  fillStripes(c, near, BORDERS, '#a49fc0');
  for (let step = near.length - 2; step >= 0; step -= 1) {
    if ((first + step) % 3 === 0) fillStripes(c, near.slice(step, step + 2), DASHES, '#fff1dc');
  }
}

/** Bands that run across, with lines of light along their edges and away to the horizon. */
function drawGround(
  c: Context,
  edges: readonly Edge[],
  eachBand: (draw: (near: Edge, far: Edge) => void) => void,
): void {
  const { W, H } = view;
  const [x, w] = [-OVERHANG, W + 2 * OVERHANG];
  eachBand((near, far) => {
    const foot = Math.min(near.y, H + OVERHANG);
    c.fillStyle = 'rgba(255,110,190,0.1)';
    c.fillRect(x, far.y, w, foot - far.y);
    if (far.s < 50) return;
    c.fillStyle = 'rgba(255,96,196,0.42)';
    const thick = Math.max(1, 0.006 * far.s);
    c.fillRect(x, far.y, w, thick);
    if (near.y < H) c.fillRect(x, near.y, w, thick);
  });
  c.beginPath();
  for (const line of LINES) {
    for (const [step, edge] of edges.entries()) {
      if (edge.s < 24) break;
      if (step) c.lineTo(edge.x + line * edge.s, edge.y);
      else c.moveTo(edge.x + line * edge.s, edge.y);
    }
  }
  // Up to one device pixel wide, lines take a quarter of the time of broader ones.
  c.lineWidth = 1 / pixelRatio();
  c.strokeStyle = 'rgba(255,96,196,0.6)';
  c.stroke();
}

export function drawRoad(c: Context, eye: Eye, pos: number): void {
  const { H } = view;
  const first = Math.floor((pos + ZNEAR) / SEG);
  const edges = Array.from({ length: Math.floor((pos + ZFAR) / SEG) - first + 2 }, (_, step) =>
    edgeAt(eye, Math.max(ZNEAR, (first + step) * SEG - pos)),
  );
  const each = (draw: (index: number, near: Edge, far: Edge) => void) => {
    for (let step = edges.length - 2; step >= 0; step -= 1) {
      const far = edges[step + 1]!;
      if (far.y < H + OVERHANG) draw(first + step, edges[step]!, far);
    }
  };
  drawGround(c, edges, (draw) => each((index, near, far) => index % 2 === 0 && draw(near, far)));
  drawTarmac(c, edges, first);
  drawHaze(c);
}
