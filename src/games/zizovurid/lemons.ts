// The lemon tree: leaves, fruit and blossoms, as they hang over the table and fall beside it.
import { CORNER_FOOT } from '../base/corner.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/** From its stalk at (0, 0) to the right, one unit long. */
function leafPath(c: Context): void {
  // Lays down the outline and paints nothing, so the caller chooses whether to fill it, clip to it
  // or both. The caller must scale first, as the leaf is a single unit long here.
  c.beginPath();
  c.moveTo(0, 0);
  // The upper edge runs to the tip at (1, -0.02), and the next curve brings the lower edge back to
  // the stalk. The outline is closed by that, without closePath.
  c.bezierCurveTo(0.2, -0.27, 0.62, -0.26, 1, -0.02);
  c.bezierCurveTo(0.68, 0.22, 0.24, 0.24, 0, 0);
}

/**
 * Paints a leaf `long` units from stalk to tip, with its stalk at the caller's origin. The blade
 * is filled with its shadow first, then the veins are drawn inside it, and the midrib goes on top.
 */
function paintLeaf(c: Context, long: number, isDark: boolean): void {
  c.save();
  c.scale(long, long);
  leafPath(c);
  castShadow(c, 'rgba(30,6,10,0.5)', 0.09, 0.05);
  // The stops at 0.48 and 0.52 are close together, so the green jumps between y = -0.008 and
  // 0.008. That reads as a fold along the midrib.
  const green = isDark
    ? { 0: '#2d7a48', 0.48: '#1c5a38', 0.52: '#154a31', 1: '#0d3526' }
    : { 0: '#5aa75a', 0.48: '#2f8448', 0.52: '#22703f', 1: '#155034' };
  c.fillStyle = downward(c, -0.2, 0.2, green);
  c.fill();
  // Turned off before the inner save, so the restore after the veins doesn't bring the shadow back
  // for the midrib.
  c.shadowColor = 'transparent';
  c.save();
  // The outline from leafPath is still the current path, as filling doesn't use it up. Without the
  // clip the last veins, which end at x = 0.95 and 0.2 from the middle, would stick out near the
  // narrow tip.
  c.clip();
  c.strokeStyle = 'rgba(190,226,160,0.32)';
  c.lineWidth = 0.011;
  c.beginPath();
  for (let vein = 1; vein < 7; vein += 1) {
    const x = 0.13 * vein;
    c.moveTo(x, -0.005);
    c.quadraticCurveTo(x + 0.08, -0.1, x + 0.17, -0.2);
    c.moveTo(x, -0.005);
    c.quadraticCurveTo(x + 0.08, 0.09, x + 0.17, 0.2);
  }
  c.stroke();
  c.restore();
  // The midrib starts at x = -0.04, outside the blade, so it has to wait until the clip is gone.
  c.strokeStyle = 'rgba(206,236,176,0.72)';
  c.lineWidth = 0.017;
  c.beginPath();
  c.moveTo(-0.04, 0);
  c.quadraticCurveTo(0.5, -0.03, 0.97, -0.018);
  c.stroke();
  c.restore();
}

/** Its stalk at the left, its tip at the right, the middle at (0, 0). */
export function paintLemon(c: Context, r: number): void {
  // r is a measure, not a true radius: with r = 10 the fruit reaches 11.2 to the left, 13.2 to the
  // right and 8.4 up and down.
  c.save();
  c.scale(r, r);
  c.beginPath();
  c.moveTo(-1.12, 0);
  c.bezierCurveTo(-1, -0.3, -0.8, -0.84, 0, -0.84);
  c.bezierCurveTo(0.62, -0.84, 0.86, -0.42, 1.06, -0.2);
  c.quadraticCurveTo(1.32, -0.14, 1.32, 0.04);
  c.quadraticCurveTo(1.26, 0.2, 1.06, 0.22);
  c.bezierCurveTo(0.86, 0.5, 0.6, 0.84, 0, 0.84);
  c.bezierCurveTo(-0.8, 0.84, -1, 0.3, -1.12, 0);
  castShadow(c, 'rgba(40,8,8,0.55)', 0.3, 0.16);
  // The bright point sits up and to the left of the middle, while the outer circle of 1.35 still
  // takes in the tip at 1.32.
  const peel = c.createRadialGradient(-0.3, -0.42, 0, 0, 0, 1.35);
  c.fillStyle = withStops(peel, { 0: '#fff6a0', 0.22: '#ffe545', 0.6: '#f8c51c', 1: '#c98506' });
  c.fill();
  c.shadowColor = 'transparent';
  c.fillStyle = 'rgba(150,100,0,0.26)';
  // Each pore turns 2.4 radians on from the last, close to the golden angle, and its distance
  // grows with the square root, which spreads them evenly. The last one is 0.13 * √33, about 0.75,
  // from the middle before the sideways stretch, less than the half height of 0.84.
  for (let pore = 0; pore < 34; pore += 1) {
    const [way, far] = [2.4 * pore, 0.13 * Math.sqrt(pore)];
    c.beginPath();
    c.arc(1.1 * far * Math.cos(way), far * Math.sin(way), 0.018, 0, 2 * Math.PI);
    c.fill();
  }
  c.fillStyle = 'rgba(255,255,255,0.66)';
  c.beginPath();
  c.ellipse(-0.34, -0.46, 0.27, 0.11, -0.42, 0, 2 * Math.PI);
  c.fill();
  c.restore();
}

/** Five white petals, r from the middle at (0, 0) to their tips. */
export function paintBlossom(c: Context, r: number): void {
  c.save();
  c.scale(r, r);
  // Set once outside the loop, so each petal also casts its shadow on those painted before it. It
  // is cleared before the yellow heart is drawn.
  castShadow(c, 'rgba(40,8,20,0.45)', 0.2, 0.1);
  for (let petal = 0; petal < 5; petal += 1) {
    c.save();
    c.rotate((2 * Math.PI * petal) / 5);
    c.beginPath();
    c.moveTo(0, 0);
    c.bezierCurveTo(0.2, -0.34, 0.56, -0.44, 0.9, -0.2);
    c.quadraticCurveTo(1.08, 0, 0.9, 0.2);
    c.bezierCurveTo(0.56, 0.44, 0.2, 0.34, 0, 0);
    // Made after the rotation, so the tint runs from the heart to the tip along each petal,
    // whichever way it points.
    c.fillStyle = sideways(c, 0, 1, { 0: '#f3d6dc', 0.4: '#fff8f6', 1: '#ffffff' });
    c.fill();
    c.restore();
  }
  c.shadowColor = 'transparent';
  c.beginPath();
  c.arc(0, 0, 0.25, 0, 2 * Math.PI);
  c.fillStyle = withStops(c.createRadialGradient(-0.08, -0.08, 0, 0, 0, 0.25), {
    0: '#ffe27a',
    1: '#ee9a1c',
  });
  c.fill();
  c.restore();
}

/** What hangs in a corner, from the back to the front; x and y run inwards from the corner, angles are in turns. */
type Hanging =
  | readonly ['leaf' | 'dark', x: number, y: number, long: number, turn: number]
  | readonly ['lemon' | 'blossom', x: number, y: number, r: number, turn: number];

/**
 * Places and lengths are shares of paintBranches' `size`. A negative x or y puts a stalk beyond
 * the edge, so that the leaf seems to grow in from outside. Later entries cover earlier ones,
 * which is why fruit and blossoms come last.
 */
const BRANCHES: Readonly<Record<'upper' | 'lower', readonly Hanging[]>> = {
  upper: [
    ['dark', 0.045, 0.085, 0.14, 0.95],
    ['leaf', -0.01, 0.275, 0.13, 0.07],
    ['dark', 0.03, 0.255, 0.14, 0.02],
    ['dark', -0.02, 0.1, 0.13, 0.06],
    ['dark', 0.0, 0.155, 0.15, 0.97],
    ['dark', 0.02, 0.22, 0.12, 0.13],
    ['leaf', 0.01, 0.09, 0.14, 0.93],
    ['leaf', 0.05, 0.12, 0.13, 0.99],
    ['leaf', 0.04, 0.165, 0.13, 0.95],
    ['dark', -0.01, 0.25, 0.09, 0.2],
    ['lemon', 0.018, 0.125, 0.047, 0.8],
    ['lemon', 0.058, 0.208, 0.052, 0.12],
    ['blossom', 0.122, 0.135, 0.028, 0.05],
  ],
  lower: [
    ['dark', -0.01, 0.19, 0.12, 0.97],
    ['dark', -0.02, 0.12, 0.14, 0.9],
    ['dark', 0.02, 0.02, 0.13, 0.03],
    ['leaf', -0.01, 0.075, 0.15, 0.99],
    ['leaf', -0.02, 0.15, 0.12, 0.02],
    ['leaf', 0.03, 0.045, 0.13, 0.92],
    ['dark', 0.05, -0.01, 0.11, 0.85],
    ['blossom', 0.06, 0.115, 0.027, 0.02],
  ],
};
/**
 * Used for the lower right corner alone, in place of the plain lower branch.
 */
const WITH_FRUIT: readonly Hanging[] = [
  ['dark', 0.02, 0.22, 0.12, 0.92],
  ['leaf', -0.02, 0.2, 0.13, 0.03],
  ['dark', 0.06, 0.12, 0.12, 0.88],
  ['leaf', 0.05, 0.14, 0.13, 0.01],
  ['leaf', 0.07, 0.085, 0.14, 0.98],
  ['leaf', 0.1, 0.04, 0.11, 0.02],
  ['dark', 0.05, 0.02, 0.1, 0.14],
  ['lemon', 0.028, 0.205, 0.046, 0.13],
  ['lemon', 0.085, 0.095, 0.055, 0.95],
  ['blossom', 0.155, 0.055, 0.027, 0.05],
];

/** A branch that reaches in from each corner; `size` is what its measures are shares of. */
export function paintBranches(c: Context, W: number, H: number, size: number): void {
  // The upper corners have signs of their own.
  const top = Math.max(0, CORNER_FOOT + 10 - 0.045 * size);
  // Each corner has its point, the signs that turn inward measures into canvas directions, and
  // what hangs there. Both upper corners share one list.
  const corners = [
    [0, top, 1, 1, BRANCHES.upper],
    [W, top, -1, 1, BRANCHES.upper],
    [0, H, 1, -1, BRANCHES.lower],
    [W, H, -1, -1, WITH_FRUIT],
  ] as const;
  for (const [x, y, right, down, hanging] of corners) {
    for (const [kind, dx, dy, long, turn] of hanging) {
      c.save();
      c.translate(x + right * dx * size, y + down * dy * size);
      // Mirrored by its angle, so that the light stays at the upper left.
      const way = 2 * Math.PI * turn;
      // A turn of 0.05 is 18°: it becomes 18° at the upper left, -18° at the lower left, 162° at
      // the upper right and 198° at the lower right.
      c.rotate(right > 0 ? down * way : Math.PI - down * way);
      if (kind === 'lemon') paintLemon(c, long * size);
      else if (kind === 'blossom') paintBlossom(c, long * size);
      else paintLeaf(c, long * size, kind === 'dark');
      c.restore();
    }
  }
}

/** Shadows of leaves that are out of sight, for a floor of that size. */
export function paintLeafShadows(c: Context, W: number, H: number, chance: () => number): void {
  // One fill style serves all leaves, but each is filled by itself, so the shadows get darker
  // where they overlap.
  c.fillStyle = 'rgba(34,6,26,0.4)';
  // The number of twigs follows the shape of the floor, not its size: 1600 by 800 gives 44.
  for (let twig = 0; twig < (22 * W) / H; twig += 1) {
    const [x, y] = [chance() * W, chance() * H];
    const way = chance() * 2 * Math.PI;
    for (let leaf = 0; leaf < 6; leaf += 1) {
      // Chance is asked in a fixed order, three times for a twig and twice for each leaf. Changing
      // that order changes the picture that a seeded chance gives.
      const long = (0.06 + 0.05 * chance()) * H;
      c.save();
      c.translate(x + leaf * 0.035 * H * Math.cos(way), y + leaf * 0.035 * H * Math.sin(way));
      // Leaves alternate between the two sides of the twig, 0.9 radians off its direction, with up
      // to 0.3 more by chance.
      c.rotate(way + (leaf % 2 ? 0.9 : -0.9) + 0.3 * chance());
      c.scale(long, long);
      leafPath(c);
      c.fill();
      c.restore();
    }
  }
}
