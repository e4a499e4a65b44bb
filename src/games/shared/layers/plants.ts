// Pictures of what grows, for tiles: each within a circle of radius 1 round (0, 0).
import { starPath } from '../paint/glints.ts';
import { ball, leaf, line, mirrored, rounded, shine } from './brush.ts';

type Context = CanvasRenderingContext2D;
/**
 * The painter works in units of the radius, so its caller has to move and scale the context first,
 * as embossed does before it calls paint. The colour is for the main body; stems and most small
 * parts have fixed colours.
 */
type Motif = (c: Context, colour: string) => void;

const STEM = '#6b3d1e';

/**
 * Middles of the berries in rows of three, two and one. Neighbours in a row are 0.52 apart and the
 * radius is 0.31, so they overlap by 0.1, and the later, lower rows lie over the upper ones.
 */
const bunch = [
  [-0.52, -0.2],
  [0, -0.2],
  [0.52, -0.2],
  [-0.26, 0.25],
  [0.26, 0.25],
  [0, 0.7],
] as const;

/**
 * Each motif is painted from back to front, so the order of the calls decides what hides what. The
 * transform is left as it was found, but the fill and stroke styles are not.
 */
export const plants = {
  apple(c, colour) {
    line(c, STEM, 0.13, () => {
      c.moveTo(0, -0.45);
      c.quadraticCurveTo(0, -0.75, 0.12, -0.95);
    });
    // The curves must end at x = 0, where the left half takes over: the second one comes back as
    // (-0.45, 1.08), (-0.94, 0.6), (-0.96, 0.02). This only traces the path, so the fill has to
    // come before leaf, which begins a path of its own.
    mirrored(
      c,
      [0, -0.5],
      [
        [0.28, -0.8, 0.98, -0.74, 0.96, 0.02],
        [0.94, 0.6, 0.45, 1.08, 0, 0.84],
      ],
    );
    c.fillStyle = rounded(c, colour, 0, 0.1);
    c.fill();
    leaf(c, 0.08, -0.66, 0.68, -0.35);
    shine(c, -0.48, -0.2, 0.14, 0.26, 0.5);
  },
  cherry(c, colour) {
    // One stroke makes both stalks, up from the left fruit to the joint and down to the right one.
    // Its ends lie inside the balls, which are painted later and hide them.
    line(c, '#3f7d2c', 0.11, () => {
      c.moveTo(-0.45, 0.2);
      c.quadraticCurveTo(-0.3, -0.5, 0.15, -0.85);
      c.quadraticCurveTo(0.45, -0.3, 0.48, 0.3);
    });
    leaf(c, 0.15, -0.84, 0.75, 0.15);
    for (const [x, y] of [
      [-0.47, 0.42],
      [0.48, 0.52],
    ] as const) {
      ball(c, colour, x, y, 0.43);
      shine(c, x - 0.16, y - 0.16, 0.07, 0.12, 0.6);
    }
  },
  grapes(c, colour) {
    line(c, STEM, 0.12, () => {
      c.moveTo(0, -0.3);
      c.quadraticCurveTo(0, -0.7, 0.1, -0.95);
    });
    leaf(c, 0.02, -0.62, 0.72, -0.2);
    for (const [x, y] of bunch) {
      ball(c, colour, x, y, 0.31);
      shine(c, x - 0.1, y - 0.12, 0.06, 0.08, 0.6);
    }
  },
  lemon(c, colour) {
    // Only the fruit is tilted, by about 20 degrees with its right end up; the leaf's place is
    // given in upright coordinates, after the restore.
    c.save();
    c.rotate(-0.35);
    c.beginPath();
    c.moveTo(-1, 0.02);
    c.bezierCurveTo(-0.75, -0.12, -0.6, -0.66, 0, -0.66);
    c.bezierCurveTo(0.6, -0.66, 0.75, -0.14, 1, -0.02);
    c.bezierCurveTo(0.75, 0.14, 0.6, 0.66, 0, 0.66);
    c.bezierCurveTo(-0.6, 0.66, -0.75, 0.14, -1, 0.02);
    c.fillStyle = rounded(c, colour, 0, 0, 1);
    c.fill();
    shine(c, -0.3, -0.3, 0.3, 0.12, -0.25);
    c.restore();
    leaf(c, 0.55, -0.5, 0.6, -0.5);
  },
  flower(c, colour) {
    for (let petal = 0; petal < 5; petal += 1) {
      // The quarter turn back puts the first petal at the top, at (0, -0.54); the others follow
      // every 72 degrees.
      const angle = (2 * Math.PI * petal) / 5 - Math.PI / 2;
      const [x, y] = [0.54 * Math.cos(angle), 0.54 * Math.sin(angle)];
      ball(c, colour, x, y, 0.42);
      // The crease starts 0.27 from the middle, under the yellow centre of radius 0.34.
      line(c, Kit.shade(colour, -0.3), 0.05, () => {
        c.moveTo(0.5 * x, 0.5 * y);
        c.lineTo(1.15 * x, 1.15 * y);
      });
    }
    ball(c, '#ffd23f', 0, 0, 0.34);
    ball(c, '#e09a00', 0, 0, 0.15);
  },
  tulip(c, colour) {
    line(c, '#2c8a3c', 0.13, () => {
      c.moveTo(0, 0.1);
      c.lineTo(0, 1);
    });
    // The two angles add up to about -π, which makes the leaves mirror images about the stem.
    leaf(c, 0, 0.98, 0.95, -1.05);
    leaf(c, 0, 0.98, 0.95, -2.09);
    c.beginPath();
    c.moveTo(-0.6, -0.95);
    c.quadraticCurveTo(-0.35, -0.78, -0.27, -0.55);
    c.quadraticCurveTo(-0.12, -0.85, 0, -1);
    c.quadraticCurveTo(0.12, -0.85, 0.27, -0.55);
    c.quadraticCurveTo(0.35, -0.78, 0.6, -0.95);
    c.bezierCurveTo(0.78, -0.2, 0.5, 0.26, 0, 0.26);
    c.bezierCurveTo(-0.5, 0.26, -0.78, -0.2, -0.6, -0.95);
    c.fillStyle = rounded(c, colour, 0, -0.3, 0.8);
    c.fill();
    line(c, Kit.shade(colour, -0.35), 0.05, () => {
      c.moveTo(-0.27, -0.5);
      c.quadraticCurveTo(-0.3, -0.1, -0.08, 0.18);
      c.moveTo(0.27, -0.5);
      c.quadraticCurveTo(0.3, -0.1, 0.08, 0.18);
    });
    shine(c, -0.42, -0.35, 0.07, 0.2, 0.1);
  },
  // A method's name is no variable in scope, so the other motifs' calls of leaf still reach the
  // one from the brush.
  leaf(c, colour) {
    c.save();
    c.rotate(-0.7);
    line(c, Kit.shade(colour, -0.35), 0.12, () => {
      c.moveTo(-1.1, 0);
      c.lineTo(-0.7, 0);
    });
    c.beginPath();
    c.moveTo(-0.95, 0);
    c.bezierCurveTo(-0.5, -0.85, 0.45, -0.75, 1, 0);
    c.bezierCurveTo(0.45, 0.75, -0.5, 0.85, -0.95, 0);
    c.fillStyle = rounded(c, colour, 0, -0.1);
    c.fill();
    line(c, Kit.shade(colour, 0.5), 0.08, () => {
      c.moveTo(-0.85, 0);
      c.lineTo(0.72, 0);
      for (const x of [-0.5, -0.05, 0.38]) {
        for (const side of [-1, 1]) {
          c.moveTo(x, 0);
          // Past the middle the side veins get shorter, because the blade narrows: at x = 0.38
          // they reach 0.33 to the side instead of 0.42, which would stick out over the edge.
          c.lineTo(x + 0.26, side * (0.42 - 0.24 * Math.max(0, x)));
        }
      }
    });
    c.restore();
  },
  mushroom(c, colour) {
    c.beginPath();
    c.moveTo(-0.3, 0);
    c.bezierCurveTo(-0.24, 0.4, -0.5, 0.92, -0.3, 0.95);
    c.lineTo(0.3, 0.95);
    c.bezierCurveTo(0.5, 0.92, 0.24, 0.4, 0.3, 0);
    c.fillStyle = rounded(c, '#f3e3c3', 0, 0.5, 0.7);
    c.fill();
    // The cap comes after the stalk and covers its flat upper end at y = 0.
    c.beginPath();
    c.moveTo(-0.98, 0.1);
    c.bezierCurveTo(-0.98, -1.25, 0.98, -1.25, 0.98, 0.1);
    c.bezierCurveTo(0.5, 0.34, -0.5, 0.34, -0.98, 0.1);
    c.fillStyle = rounded(c, colour, 0, -0.35, 0.95);
    c.fill();
    c.fillStyle = '#fff8ec';
    for (const [x, y, r] of [
      [-0.5, -0.22, 0.16],
      [0.05, -0.55, 0.19],
      [0.52, -0.2, 0.15],
      [0.02, -0.02, 0.12],
    ] as const) {
      // Each spot needs a path of its own, since ellipse would join it to the one before by a
      // straight line.
      c.beginPath();
      c.ellipse(x, y, r, 0.85 * r, 0, 0, 2 * Math.PI);
      c.fill();
    }
  },
  carrot(c, colour) {
    // All three leaves start at (0.42, -0.42), a point that the root then covers.
    leaf(c, 0.42, -0.42, 0.66, -0.25, '#3f9e2c');
    leaf(c, 0.42, -0.42, 0.66, -1.35, '#3f9e2c');
    leaf(c, 0.42, -0.42, 0.72, -0.8, '#2e8a23');
    c.beginPath();
    c.moveTo(-0.85, 0.9);
    c.bezierCurveTo(-0.6, 0.2, -0.1, -0.5, 0.2, -0.62);
    c.bezierCurveTo(0.5, -0.72, 0.74, -0.46, 0.66, -0.18);
    c.bezierCurveTo(0.55, 0.14, -0.15, 0.66, -0.85, 0.9);
    c.fillStyle = rounded(c, colour, 0.05, 0, 0.95);
    c.fill();
    line(c, Kit.shade(colour, -0.32), 0.07, () => {
      for (const [x, y] of [
        [0, -0.36],
        [0.24, 0.12],
        [-0.42, 0.18],
      ] as const) {
        c.moveTo(x, y);
        c.lineTo(x + 0.2, y + 0.17);
      }
    });
  },
  sun(c, colour) {
    starPath(c, 0, 0, 8, 1.04, 0.56);
    c.fillStyle = '#ff8a00';
    c.fill();
    ball(c, colour, 0, 0, 0.56);
    shine(c, -0.2, -0.22, 0.12, 0.08, -0.6);
  },
} satisfies Record<string, Motif>;
