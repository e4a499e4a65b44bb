// The road in perspective: bands of ground, kerbs, tarmac and its markings, far to near.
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

/** The four-sided piece of road between two edges, from one x to another. */
function piece(c: Context, near: Edge, far: Edge, from: number, to: number, colour: string): void {
  c.fillStyle = colour;
  c.beginPath();
  c.moveTo(near.x + from * near.s, near.y);
  c.lineTo(near.x + to * near.s, near.y);
  c.lineTo(far.x + to * far.s, far.y - OVERLAP);
  c.lineTo(far.x + from * far.s, far.y - OVERLAP);
  c.fill();
}

function drawSegment(c: Context, index: number, near: Edge, far: Edge): void {
  const odd = index % 2;
  if (near.s < FAR) {
    piece(c, near, far, -1.13, 1.13, FAR_KERB);
    piece(c, near, far, -1, 1, TARMAC[odd]!);
    return;
  }
  // The road covers all but the kerb's two sides.
  piece(c, near, far, -1.13, -0.99, KERB[odd]!);
  piece(c, near, far, 0.99, 1.13, KERB[odd]!);
  piece(c, near, far, -1, 1, TARMAC[odd]!);
  for (const x of [-0.93, 0.93]) piece(c, near, far, x - 0.014, x + 0.014, '#a49fc0');
  if (index % 3) return;
  for (const x of [-1 / 3, 1 / 3]) piece(c, near, far, x - 0.022, x + 0.022, '#fff1dc');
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
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,96,196,0.42)';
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
  each((index, near, far) => drawSegment(c, index, near, far));
  drawHaze(c);
}
