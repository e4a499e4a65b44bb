// Pictures of things, for tiles: each within a circle of radius 1 round (0, 0).

import { downward, withStops } from '../../base/gradients.ts';
import { starPath } from '../paint/glints.ts';
import { ball, line, mirrored, rounded, shine } from './brush.ts';

/**
 * Each painter takes a canvas context already moved and scaled to unit size, and a base colour
 * from which it derives most of its tints and shadows. Shapes go down from back to front, so the
 * order of fills decides what stays visible. Paths are built here or by the brush helpers, then
 * filled with whatever style was set last. The painters leave their own path and fill style
 * behind, but undo clips and turns.
 */
type Context = CanvasRenderingContext2D;
type Motif = (c: Context, colour: string) => void;

/**
 * The upper side of a drop, from its tip to (0.78, 0.25), where the drop's second curve takes
 * over.
 */
const round = { top: [0, -0.98], curve: [0.3, -0.5, 0.78, -0.15, 0.78, 0.25] } as const;

export const things = {
  star(c, colour) {
    // The middle sits 0.06 low because five points reach further up than down: the tip is at
    // -0.96, the lower points near 0.89.
    starPath(c, 0, 0.06, 5, 1.02, 0.5);
    c.fillStyle = downward(c, -1, 1, {
      0: Kit.shade(colour, 0.45),
      0.5: colour,
      1: Kit.shade(colour, -0.25),
    });
    c.fill();
    // Each ray has a dark side.
    c.save();
    // Clips to the star's outline, which is still the current path, so this must come before the
    // loop begins new ones.
    c.clip();
    c.fillStyle = Kit.rgba(Kit.shade(colour, -0.4), 0.5);
    for (let ray = 0; ray < 5; ray += 1) {
      // Ray 0 has its tip at -90° and its dip at -54°. Angles and radii must match the outline
      // above.
      const [tip, dip] = [
        (2 * Math.PI * ray) / 5 - Math.PI / 2,
        (2 * Math.PI * (ray + 0.5)) / 5 - Math.PI / 2,
      ];
      c.beginPath();
      c.moveTo(0, 0.06);
      c.lineTo(1.02 * Math.cos(tip), 0.06 + 1.02 * Math.sin(tip));
      c.lineTo(0.5 * Math.cos(dip), 0.06 + 0.5 * Math.sin(dip));
      c.fill();
    }
    c.restore();
    starPath(c, 0, 0.06, 5, 0.4, 0.2);
    c.fillStyle = 'rgba(255,255,255,0.5)';
    c.fill();
  },
  moon(c, colour) {
    c.save();
    c.rotate(-0.5);
    c.beginPath();
    c.arc(0, 0, 0.95, 1.04, 2 * Math.PI - 1.04);
    // Runs back anticlockwise from nearly where the outer arc ended, about (0.48, -0.82), which
    // hollows out the crescent.
    c.arc(0.46, 0, 0.82, -1.53, 1.53, true);
    c.closePath();
    c.fillStyle = rounded(c, colour, -0.2, 0, 1.1);
    c.fill();
    for (const [x, y, r] of [
      [-0.62, 0.1, 0.1],
      [-0.45, -0.42, 0.08],
      [-0.4, 0.5, 0.07],
    ] as const) {
      c.beginPath();
      c.arc(x, y, r, 0, 2 * Math.PI);
      c.fillStyle = Kit.rgba(Kit.shade(colour, -0.4), 0.6);
      c.fill();
    }
    c.restore();
    // Drawn after the restore, so the small star stands upright while the moon is tilted.
    starPath(c, 0.48, -0.28, 5, 0.34, 0.16);
    c.fillStyle = '#f5b301';
    c.fill();
  },
  heart(c, colour) {
    mirrored(
      c,
      [0, -0.42],
      [
        [0.28, -0.98, 1.04, -0.86, 1.02, -0.24],
        [1, 0.2, 0.5, 0.5, 0, 0.92],
      ],
    );
    c.fillStyle = rounded(c, colour, 0, 0, 1.05);
    c.fill();
    shine(c, -0.52, -0.4, 0.15, 0.24, 0.6);
  },
  fish(c, colour) {
    c.beginPath();
    // Tail and fin come before the body, whose ellipse hides their inner ends.
    c.moveTo(0.42, 0);
    c.quadraticCurveTo(0.85, -0.5, 1.02, -0.55);
    c.quadraticCurveTo(0.84, 0, 1.02, 0.55);
    c.quadraticCurveTo(0.85, 0.5, 0.42, 0);
    c.fillStyle = Kit.shade(colour, -0.15);
    c.fill();
    c.beginPath();
    c.moveTo(-0.35, -0.4);
    c.quadraticCurveTo(0.05, -1, 0.38, -0.72);
    c.quadraticCurveTo(0.28, -0.5, 0.3, -0.3);
    c.fillStyle = Kit.shade(colour, 0.35);
    c.fill();
    c.beginPath();
    c.ellipse(-0.18, 0.02, 0.8, 0.55, 0, 0, 2 * Math.PI);
    c.fillStyle = rounded(c, colour, -0.18, 0, 0.8);
    c.fill();
    line(c, Kit.rgba(Kit.shade(colour, 0.6), 0.8), 0.07, () => {
      for (const x of [0, 0.26]) {
        c.moveTo(x, -0.26);
        c.quadraticCurveTo(x + 0.16, 0.02, x, 0.3);
      }
    });
    ball(c, '#ffffff', -0.58, -0.08, 0.18);
    c.beginPath();
    c.arc(-0.6, -0.08, 0.09, 0, 2 * Math.PI);
    c.fillStyle = '#10223a';
    c.fill();
  },
  bell(c, colour) {
    line(c, Kit.shade(colour, -0.2), 0.14, () => c.arc(0, -0.82, 0.16, 0, 2 * Math.PI));
    // The clapper reaches down to 0.95 and the body to 0.76, so only its lower part shows.
    ball(c, '#e0a020', 0, 0.74, 0.21);
    mirrored(
      c,
      [0, -0.74],
      [
        [0.62, -0.74, 0.5, 0, 0.64, 0.3],
        [0.7, 0.44, 0.88, 0.5, 0.88, 0.62],
        [0.5, 0.74, 0.2, 0.76, 0, 0.76],
      ],
    );
    c.fillStyle = withStops(c.createLinearGradient(-0.9, 0, 0.9, 0), {
      0: Kit.shade(colour, -0.1),
      0.28: Kit.shade(colour, 0.6),
      0.55: colour,
      1: Kit.shade(colour, -0.45),
    });
    c.fill();
    line(c, Kit.shade(colour, -0.4), 0.1, () => {
      c.moveTo(-0.66, 0.36);
      c.quadraticCurveTo(0, 0.52, 0.66, 0.36);
    });
  },
  cup(c, colour) {
    line(c, 'rgba(120,130,150,0.85)', 0.09, () => {
      for (const x of [-0.38, 0.08]) {
        c.moveTo(x, -0.46);
        c.bezierCurveTo(x - 0.16, -0.65, x + 0.18, -0.75, x, -0.98);
      }
    });
    line(c, Kit.shade(colour, -0.2), 0.17, () => c.arc(0.52, 0.25, 0.32, -1.4, 1.5));
    c.beginPath();
    // The cup's middle is at -0.16, not 0, which leaves room for the handle on the right.
    c.moveTo(-0.84, -0.28);
    c.lineTo(0.52, -0.28);
    c.bezierCurveTo(0.52, 0.4, 0.42, 0.86, 0.12, 0.88);
    c.lineTo(-0.44, 0.88);
    c.bezierCurveTo(-0.74, 0.86, -0.84, 0.4, -0.84, -0.28);
    c.fillStyle = rounded(c, colour, -0.16, 0.3, 0.85);
    c.fill();
    c.beginPath();
    c.ellipse(-0.16, -0.28, 0.68, 0.15, 0, 0, 2 * Math.PI);
    c.fillStyle = Kit.shade(colour, 0.6);
    c.fill();
    c.beginPath();
    // Smaller than the rim's ellipse and 0.03 lower, so a pale edge stays visible all round.
    c.ellipse(-0.16, -0.25, 0.54, 0.09, 0, 0, 2 * Math.PI);
    c.fillStyle = '#5a3014';
    c.fill();
    shine(c, -0.56, 0.22, 0.08, 0.25, 0.05);
  },
  drop(c, colour) {
    // The control points on both sides of the joint have x = 0.78 too, so the outline passes it
    // without a corner.
    mirrored(c, round.top, [round.curve, [0.78, 0.7, 0.44, 1.02, 0, 1.02]]);
    c.fillStyle = rounded(c, colour, 0, 0.2, 1);
    c.fill();
    shine(c, -0.34, 0.22, 0.12, 0.26, 0.3);
    line(c, 'rgba(255,255,255,0.5)', 0.08, () => c.arc(0, 0.26, 0.54, 0.4, 1.3));
  },
} satisfies Record<string, Motif>;
