// The four kinds of aliens, each with two pictures that take turns while it moves.
import { withStops } from '../base/gradients.ts';
import { disc, gloss, highlight, litSprite } from './art.ts';
import { AH, AW, TYPES } from './rules.ts';

/**
 * Paints each kind of alien in either of two poses. alienSprite picks a colour and a painter by
 * type and turns the frame into way, -1 or 1, which the painters use to swing limbs or swap lamps.
 * They work round the origin with y pointing down, from back to front, so bodies hide the roots of
 * limbs. Shapes are mostly made in pairs of calls: a path first, by disc or by hand, then gloss on
 * it, so nothing that starts a path may come between.
 */
type Context = CanvasRenderingContext2D;
type Point = readonly [x: number, y: number];

/**
 * Multiplying an x by each of these mirrors a part to the left and the right.
 */
const SIDES = [-1, 1] as const;

function eyes(c: Context, places: readonly Point[], r: number): void {
  for (const [x, y] of places) {
    disc(c, x, y, r);
    const white = c.createRadialGradient(x, y - 0.3 * r, 0.2 * r, x, y, r);
    c.fillStyle = withStops(white, { 0: '#ffffff', 0.7: '#f2f5ff', 1: '#b9c2e6' });
    c.fill();
    c.lineWidth = 1.4;
    c.strokeStyle = 'rgba(22,16,46,0.75)';
    c.stroke();
    // The pupil sits 0.2 r low, so the aliens look down. Its lower edge reaches 0.76 r and stays
    // within the white.
    disc(c, x, y + 0.2 * r, 0.56 * r);
    c.fillStyle = '#16102e';
    c.fill();
    disc(c, x - 0.2 * r, y - 0.04 * r, 0.2 * r);
    c.fillStyle = '#fff';
    c.fill();
  }
}

/** Bent over the middle point, with a dark edge. */
function limb(c: Context, colour: string, [from, over, to]: readonly [Point, Point, Point], wide: number) {
  // Three strokes of one curve, from wide to narrow: a dark edge of 2 on each side, the colour,
  // and a light streak. At wide 5 they measure 9, 5 and 1.5. The round caps stay set after the
  // call.
  c.lineCap = c.lineJoin = 'round';
  for (const [width, style] of [
    [wide + 4, Kit.shade(colour, -0.74)],
    [wide, Kit.shade(colour, -0.16)],
    [0.3 * wide, Kit.shade(colour, 0.4)],
  ] as const) {
    c.beginPath();
    c.moveTo(...from);
    // The middle point only pulls the curve, which doesn't pass through it.
    c.quadraticCurveTo(...over, ...to);
    c.lineWidth = width;
    c.strokeStyle = style;
    c.stroke();
  }
}

/** A bell with four tentacles that wave from side to side. */
function jelly(c: Context, colour: string, way: -1 | 1): void {
  const beads = 6;
  for (const x of [-24, -8, 8, 24])
    for (let bead = beads; bead >= 0; bead -= 1) {
      const u = bead / beads;
      const r = 7.2 - 3.6 * u;
      // The sway grows with the square of u: none at the bell, 2.25 halfway and 9 at the tip, so
      // the tentacle bends instead of tilting. The inner two are longer by 4.
      const at: Point = [1.08 * x + 9 * way * u * u, 8 + (Math.abs(x) > 10 ? 24 : 28) * u];
      disc(c, ...at, r);
      gloss(c, Kit.shade(colour, -0.12 - 0.1 * u), ...at, r, 1.6);
    }
  c.beginPath();
  c.moveTo(-36, 10);
  c.bezierCurveTo(-41, -20, -23, -38, 0, -38);
  c.bezierCurveTo(23, -38, 41, -20, 36, 10);
  // Four scallops of 18 lead from x = 36 back to -36, where the outline began. They hang over the
  // roots of the tentacles.
  for (const x of [36, 18, 0, -18]) c.quadraticCurveTo(x - 9, 19, x - 18, 10);
  c.closePath();
  gloss(c, colour, 0, -12, 40);
  for (const [x, y, r] of [
    [22, -22, 3.4],
    [28, -12, 2.2],
    [10, -30, 2.4],
  ] as const) {
    disc(c, x, y, r);
    c.fillStyle = Kit.rgba(Kit.shade(colour, 0.6), 0.55);
    c.fill();
  }
  highlight(c, -17, -26, 9, 4.6);
  eyes(
    c,
    SIDES.map((side) => [13 * side, -6] as const),
    9,
  );
}

/** Three legs, two claws that rise and fall, two feelers. */
function crab(c: Context, colour: string, way: -1 | 1): void {
  // Knee and foot move in opposite directions, and the two poses swap them, which reads as a step.
  for (const x of [-18, 0, 18])
    limb(
      c,
      colour,
      [
        [x, 16],
        [1.2 * x + 4 * way, 24],
        [1.2 * x - 4 * way, 35],
      ],
      5.5,
    );
  for (const side of SIDES) {
    // Both claws are up in one pose and down in the other.
    const claw: Point = [41 * side, way > 0 ? -16 : 15];
    limb(c, colour, [[26 * side, 4], [40 * side, 6], claw], 5);
    disc(c, ...claw, 7.6);
    gloss(c, colour, ...claw, 7.6);
    // The sway isn't multiplied by side, so both feelers lean the same way instead of mirroring
    // each other.
    const feeler: Point = [17 * side + 2 * way, -33];
    limb(c, colour, [[9 * side, -18], [10 * side, -28], feeler], 2.6);
    disc(c, ...feeler, 4);
    gloss(c, '#ffd9f6', ...feeler, 4, 1.4);
  }
  c.beginPath();
  c.moveTo(-31, 3);
  c.bezierCurveTo(-31, -18, -17, -25, 0, -25);
  c.bezierCurveTo(17, -25, 31, -18, 31, 3);
  c.bezierCurveTo(31, 18, 16, 24, 0, 24);
  c.bezierCurveTo(-16, 24, -31, 18, -31, 3);
  gloss(c, colour, 0, 0, 31);
  highlight(c, -16, -15, 7.5, 3.8);
  eyes(
    c,
    SIDES.map((side) => [12 * side, -3] as const),
    8.6,
  );
  c.beginPath();
  // The arc runs through the lower half of the circle, which makes a smile.
  c.arc(0, 8, 6, 0.15 * Math.PI, 0.85 * Math.PI);
  c.lineWidth = 2.4;
  c.strokeStyle = '#16102e';
  c.stroke();
}

/** A ball on two wings that beat. */
function bee(c: Context, colour: string, way: -1 | 1): void {
  for (const side of SIDES) {
    // Kept as the arguments of disc so that the centre can be read back for the glassy fill. One
    // pose has tall raised wings, the other flat ones further out; x and the tilt change sign with
    // the side.
    const wing: Parameters<typeof disc> =
      way > 0 ? [c, 27 * side, -12, 12, 24, 0.5 * side] : [c, 31 * side, -4, 16, 9, 0.2 * side];
    disc(...wing);
    const [, x, y] = wing;
    const glass = c.createRadialGradient(x - 4, y - 6, 1, x, y, 26);
    c.fillStyle = withStops(glass, { 0: 'rgba(255,255,255,0.85)', 1: 'rgba(255,205,150,0.35)' });
    c.fill();
    c.lineWidth = 1.8;
    c.strokeStyle = 'rgba(255,240,220,0.9)';
    c.stroke();
    limb(
      c,
      colour,
      [
        [10 * side, 24],
        [12 * side, 28],
        [(13 + 2 * way) * side, 34],
      ],
      4.6,
    );
  }
  disc(c, 0, 1, 28);
  gloss(c, colour, 0, 1, 28);
  c.save();
  // Clips to the path that is current, which has to be the ball's still after gloss. The stripe is
  // wider than the ball, 34 against 28, and is trimmed to its outline.
  c.clip();
  c.beginPath();
  c.ellipse(0, 0, 34, 16, 0, 0, Math.PI);
  c.lineWidth = 6;
  c.strokeStyle = 'rgba(110,34,0,0.34)';
  c.stroke();
  // Lifts the clip before the gleam and the eyes are drawn.
  c.restore();
  highlight(c, -13, -16, 7.5, 4);
  eyes(
    c,
    SIDES.map((side) => [10.5 * side, -4] as const),
    9,
  );
}

/** A saucer whose lamps take turns, with a single eye under its dome. */
function saucer(c: Context, colour: string, way: -1 | 1): void {
  const dark = Kit.shade(colour, -0.34);
  disc(c, 0, 20, 24, 8);
  gloss(c, Kit.shade(colour, -0.62), 0, 20, 24, 1.8);
  c.beginPath();
  c.arc(0, 4, 25, Math.PI, 2 * Math.PI);
  c.lineTo(25, 10);
  c.lineTo(-25, 10);
  c.closePath();
  gloss(c, colour, 0, 0, 27);
  highlight(c, -14, -11, 6.4, 3.4);
  eyes(c, [[0, -6]], 12);
  // The rim comes after the eye on purpose: it reaches up to 13 - 11.5 = 1.5 and the eye down to
  // 6, so the eye peers out from behind it. It also covers the straight foot of the dome.
  disc(c, 0, 13, 44, 11.5);
  gloss(c, dark, 0, 9, 44);
  c.beginPath();
  c.ellipse(0, 12, 36, 7, 0, 1.1 * Math.PI, 1.7 * Math.PI);
  c.lineWidth = 1.8;
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
  for (const [at, x] of [-33, -11.5, 11.5, 33].entries()) {
    // Lamps 0 and 2 shine in one pose, 1 and 3 in the other, so the light seems to jump along the
    // rim.
    const lit = at % 2 === (way > 0 ? 0 : 1);
    // The inner lamps sit lower, following the curve of the rim's front.
    const y = Math.abs(x) > 20 ? 14 : 18;
    if (lit) {
      disc(c, x, y, 9);
      const light = c.createRadialGradient(x, y, 0, x, y, 9);
      c.fillStyle = withStops(light, { 0: 'rgba(255,246,168,0.9)', 1: 'rgba(255,246,168,0)' });
      c.fill();
    }
    disc(c, x, y, 3.7);
    c.fillStyle = lit ? '#fff6a8' : Kit.shade(colour, -0.7);
    c.fill();
  }
}

/**
 * The place here is the alien's type and has to agree with the order of TYPES; a type without a
 * painter would throw.
 */
const KINDS = [jelly, crab, bee, saucer] as const;

/** The size of their pictures, in units of the field: larger than what can be hit. */
const [WIDE, HIGH] = [1.3 * AW, 1.45 * AH] as const;

export function alienSprite(type: number, frame: number, s: number): HTMLCanvasElement {
  const colour = TYPES[type]!;
  return litSprite(`alien ${type} ${frame}`, WIDE * s, HIGH * s, colour, (p) => {
    // A little air between the rows.
    p.scale(0.96, 0.96);
    // Frame 0 gives the pose -1, any other frame 1.
    KINDS[type]!(p, colour, frame ? 1 : -1);
  });
}
