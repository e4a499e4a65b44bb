// Wood as it looks when it is planed: long fibres that bend round knots. Painted into pictures, never in a frame.
import { type Random, rng } from '../base/chance.ts';
import { downward, type Stops, withStops } from '../base/gradients.ts';

type Context = CanvasRenderingContext2D;

interface Wood {
  /** From the upper edge to the lower one. */
  tones: Stops;
  /** The darkest fibres, as "#rrggbb". */
  fibre: string;
  /** Page pixels from fibre to fibre, about. */
  fine: number;
  /** Shares of its length and its height. */
  knots?: readonly (readonly [number, number])[];
  seed?: number;
}

interface Knot {
  x: number;
  y: number;
  r: number;
}

/** How far a knot pushes a fibre aside. */
function pushed(x: number, y: number, { x: kx, y: ky, r }: Knot): number {
  const [across, down] = [(x - kx) / (3.2 * r), (y - ky) / (2.2 * r)];
  return Math.sign(down || 1) * 1.15 * r * Math.exp(-across * across - Math.abs(down));
}

function drawKnot(c: Context, { x, y, r }: Knot, fibre: string): void {
  c.save();
  c.translate(x, y);
  c.scale(1.9, 1);
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, r), {
    0: Kit.rgba(fibre, 0.9),
    0.45: Kit.rgba(fibre, 0.45),
    1: Kit.rgba(fibre, 0),
  });
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  c.fill();
  c.strokeStyle = Kit.rgba(fibre, 0.5);
  c.lineWidth = 0.06 * r;
  for (const part of [0.35, 0.55, 0.75, 0.95]) {
    c.beginPath();
    c.arc(0, 0, part * r, 0, 2 * Math.PI);
    c.stroke();
  }
  c.restore();
}

function drawFibre(c: Context, w: number, y: number, knots: readonly Knot[], bend: (x: number) => number) {
  const step = Math.max(4, w / 90);
  c.beginPath();
  for (let x = -step; x <= w + step; x += step) {
    const at = y + bend(x);
    c.lineTo(
      x,
      knots.reduce((sum, knot) => sum + pushed(x, at, knot), at),
    );
  }
  c.stroke();
}

function drawFibres(c: Context, w: number, h: number, { fibre, fine }: Wood, knots: Knot[], random: Random) {
  const [slow, shift] = [(2 * Math.PI) / (1.3 * w), 7 * random()];
  const swing = Math.min(0.05 * h, 3 * fine);
  for (let y = -2 * fine; y < h + 2 * fine; y += fine * (0.4 + 1.2 * random())) {
    const isLight = random() < 0.3;
    const strength = (isLight ? 0.13 : 0.3) * (0.25 + 0.75 * random());
    c.strokeStyle = isLight ? `rgba(255,226,180,${strength})` : Kit.rgba(fibre, strength);
    c.lineWidth = fine * (0.12 + 0.5 * random() * random());
    const own = 9 * random();
    drawFibre(
      c,
      w,
      y,
      knots,
      (x) => swing * Math.sin(slow * x + shift + y / (9 * fine)) + 0.25 * fine * Math.sin(7 * slow * x + own),
    );
  }
}

/** Fills the rectangle from (0, 0) on, its fibres along x. Clip it before for any other shape. */
export function paintWood(c: Context, w: number, h: number, wood: Wood): void {
  const { tones, fibre, fine, seed = 1 } = wood;
  const random = rng(seed);
  const knots = (wood.knots ?? []).map(([x, y]) => ({ x: x * w, y: y * h, r: 3.2 * fine }));
  c.fillStyle = downward(c, 0, h, tones);
  c.fillRect(0, 0, w, h);
  c.save();
  c.beginPath();
  c.rect(0, 0, w, h);
  c.clip();
  drawFibres(c, w, h, wood, knots, random);
  for (const knot of knots) drawKnot(c, knot, fibre);
  c.restore();
}
