// Flowers: single ones in the grass and in the hedge, and whole plants in the beds.
import type { Random } from '../../base/chance.ts';

/**
 * Paints flowers straight onto the canvas it is given, all lengths being shares of a radius r.
 * paintPlant builds a plant from the ground up, first the shadow, then the leaves, then a
 * paintFlower for each place in HEADS, so later parts cover earlier ones. Its variety comes from
 * the caller's random, and the order of the draws decides how a plant looks.
 */
type Context = CanvasRenderingContext2D;

/** Five petals round a golden middle, with its own shade. */
export function paintFlower(
  c: Context,
  x: number,
  y: number,
  r: number,
  petals: string,
  turn = 0,
  eye = '#ffb62e',
): void {
  const petal = (colour: string, long: number, wide: number) => {
    c.fillStyle = colour;
    c.beginPath();
    for (let at = 0; at < 5; at += 1) {
      const angle = turn + (2 * Math.PI * at) / 5;
      const [px, py] = [x + 0.52 * r * Math.cos(angle), y + 0.52 * r * Math.sin(angle)];
      // Moves to the point where the ellipse begins; without it a line would join each petal to
      // the last one and be filled too.
      c.moveTo(px + long * r * Math.cos(angle), py + long * r * Math.sin(angle));
      c.ellipse(px, py, long * r, wide * r, angle, 0, 2 * Math.PI);
    }
    c.fill();
  };
  // The shaded layer is larger and goes first, so it shows as a rim: its tips reach 1.02 r, those
  // of the layer above 0.96 r.
  petal(Kit.shade(petals, -0.2), 0.5, 0.38);
  petal(petals, 0.44, 0.31);
  for (const [share, colour] of [
    [0.28, Kit.shade(eye, -0.25)],
    [0.22, eye],
  ] as const) {
    c.beginPath();
    c.arc(x, y, share * r, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
  }
}

const LEAVES = ['#2f6d34', '#3f8a3c', '#57a347', '#2c6a4c'] as const;
/** Where the flowers of a plant stand, in its radius; the last one is nearest. */
const HEADS = [
  [-0.34, -0.56],
  [0.28, -0.6],
  [-0.66, -0.1],
  [0, -0.18],
  [0.64, -0.16],
  [-0.34, 0.26],
  [0.34, 0.24],
  [-0.02, 0.6],
  [0.66, 0.46],
] as const;

/** A plant in flower, its shadow to the lower right. */
export function paintPlant(
  c: Context,
  x: number,
  y: number,
  r: number,
  petals: string,
  random: Random,
): void {
  c.fillStyle = 'rgba(38,16,4,0.32)';
  c.beginPath();
  c.ellipse(x + 0.24 * r, y + 0.3 * r, 1.02 * r, 0.94 * r, 0, 0, 2 * Math.PI);
  c.fill();
  for (let blade = 0; blade < 46; blade += 1) {
    const angle = 2 * Math.PI * random();
    // From 0.75 to 1.25 radii, so the outline is ragged and some leaves reach past the shadow.
    const far = (0.75 + 0.5 * random()) * r;
    const [tx, ty] = [x + far * Math.cos(angle), y + far * Math.sin(angle)];
    const wide = 0.1 * r;
    // A leaf starts on one side of its foot, bends to the tip and comes back to the other side.
    // The foot lies at 0.3 of its length and is 0.2 r wide.
    c.beginPath();
    c.moveTo(
      x + 0.3 * far * Math.cos(angle) - wide * Math.sin(angle),
      y + 0.3 * far * Math.sin(angle) + wide * Math.cos(angle),
    );
    c.quadraticCurveTo(
      x + 0.8 * far * Math.cos(angle + 0.12),
      y + 0.8 * far * Math.sin(angle + 0.12),
      tx,
      ty,
    );
    c.quadraticCurveTo(
      x + 0.7 * far * Math.cos(angle - 0.12),
      y + 0.7 * far * Math.sin(angle - 0.12),
      x + 0.3 * far * Math.cos(angle) + wide * Math.sin(angle),
      y + 0.3 * far * Math.sin(angle) - wide * Math.cos(angle),
    );
    c.fillStyle = LEAVES[blade % LEAVES.length]!;
    c.fill();
  }
  for (const [hx, hy] of HEADS) {
    const colour = Kit.shade(petals, 0.3 * random());
    // Draws anew at each call, so x and y move apart from each other, by up to 0.05 r either way.
    const off = () => 0.1 * r * (random() - 0.5);
    paintFlower(c, x + hx * r + off(), y + hy * r + off(), (0.3 + 0.08 * random()) * r, colour, 6 * random());
  }
}
