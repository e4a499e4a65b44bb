// What stands in the snow round the lake: firs, a warning board and a sledge with spare flags. Each is painted with its
// foot at (0, 0), in page pixels; the sun stands low at the upper left.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { paintFlag } from './sprites.ts';

type Context = CanvasRenderingContext2D;

/** A long shadow on the snow, to the lower right. */
export function longShadow(c: Context, w: number, long: number): void {
  // The shear adds 0.42 of x to y, so a shape drawn level along the x axis slopes down to the
  // right: its far end (long, 0) lands at (long, 0.42 * long). The gradient is sheared with it and
  // has faded out by that end.
  c.save();
  c.transform(1, 0.42, 0, 1, 0, 0);
  c.fillStyle = sideways(c, 0, long, { 0: 'rgba(22,28,84,0.5)', 1: 'rgba(22,28,84,0)' });
  c.beginPath();
  c.moveTo(-0.5 * w, -0.16 * w);
  c.quadraticCurveTo(0.6 * long, -0.3 * w, long, 0);
  c.quadraticCurveTo(0.6 * long, 0.36 * w, -0.5 * w, 0.16 * w);
  c.fill();
  c.restore();
}

/** One layer of branches: straight down to its tips, and hanging in waves between them. */
function branches(c: Context, top: number, foot: number, half: number, droop: number): void {
  // Only builds the path, from the tip down the left side, along the waves to the right and back
  // up. The caller fills it, and may do so more than once.
  const waves = 5;
  c.beginPath();
  c.moveTo(0, top);
  c.quadraticCurveTo(-0.34 * half, foot - 0.34 * (foot - top), -half, foot);
  for (let wave = 0; wave < waves; wave += 1) {
    const [from, to] = [-half + (2 * half * wave) / waves, -half + (2 * half * (wave + 1)) / waves];
    // Waves hang lower towards the middle: the centre one gets the whole droop, the outermost,
    // centred at 0.8 of half, a third of it.
    const low = foot + droop * (1 - Math.abs((from + to) / (2.4 * half)));
    // The last wave ends at foot itself, so that the right side mirrors the left.
    const next = wave === waves - 1 ? foot : foot + 0.3 * droop;
    c.quadraticCurveTo((from + to) / 2, low + 0.9 * droop, to, next);
  }
  c.quadraticCurveTo(0.34 * half, foot - 0.34 * (foot - top), 0, top);
}

const LAYERS = 6;

/**
 * Paints the shadow, the trunk, then the layers from the ground up, so that each one overlaps the
 * top of the one below. The lowest has its foot at -0.085 h and is 0.335 h wide to either side;
 * the topmost ends at about -0.94 h, so h is slightly more than the height of the tree.
 */
export function paintFir(c: Context, h: number): void {
  c.save();
  c.translate(0, -0.05 * h);
  longShadow(c, 0.2 * h, 0.85 * h);
  c.restore();
  c.fillStyle = sideways(c, -0.03 * h, 0.03 * h, { 0: '#6b4438', 1: '#241a2e' });
  c.fillRect(-0.032 * h, -0.12 * h, 0.064 * h, 0.12 * h);
  for (let layer = 0; layer < LAYERS; layer += 1) {
    const k = layer / LAYERS;
    const half = h * (0.3 * (1 - k) ** 0.9 + 0.035);
    const foot = -h * (0.085 + 0.72 * k);
    const top = foot - h * (0.3 - 0.05 * k);
    castShadow(c, 'rgba(8,16,52,0.55)', 0.03 * h, 0.018 * h);
    branches(c, top, foot, half, 0.036 * h);
    c.fillStyle = sideways(c, -half, half, { 0: '#2f6a63', 0.45: '#1d4c52', 1: '#10283f' });
    c.fill();
    // The shadow colour stays set on the context until it is cleared; otherwise the snow would
    // throw a shadow on its own branches.
    c.shadowColor = 'transparent';
    // Snow lies on all but the hanging ends.
    branches(c, top, foot - 0.05 * h, 0.84 * half, 0.03 * h);
    c.fillStyle = sideways(c, -half, half, { 0: '#fff3e6', 0.4: '#e9e6f6', 0.66: '#b7bfe6', 1: '#7c8bc9' });
    c.fill();
    // Fills the snow path a second time, dark at the top and clear from half way down, as shade
    // from the layer above. The topmost layer has none above it and goes without.
    c.fillStyle = downward(c, top, foot, { 0: 'rgba(30,44,110,0.42)', 0.5: 'rgba(30,44,110,0)' });
    if (layer < LAYERS - 1) c.fill();
  }
}

/** Snow on an edge, from x = 0 to w: thick in the middle, hanging over here and there. */
export function paintSnowCap(c: Context, w: number, thick: number, drips: number): void {
  castShadow(c, 'rgba(16,18,60,0.5)', 0.5 * thick, 0.25 * thick);
  c.beginPath();
  c.moveTo(-0.4 * thick, 0.25 * thick);
  c.bezierCurveTo(-0.5 * thick, -0.5 * thick, 0.05 * w, -thick, 0.2 * w, -0.75 * thick);
  c.bezierCurveTo(0.36 * w, -0.5 * thick, 0.5 * w, -1.1 * thick, 0.68 * w, -0.8 * thick);
  c.bezierCurveTo(0.82 * w, -0.55 * thick, w, -thick, w + 0.4 * thick, 0.2 * thick);
  // The upper edge was drawn from left to right, so the drips run back from x = w to 0. The last
  // one goes 0.4 * thick past 0 to meet the point where the path began.
  for (let drip = drips; drip > 0; drip -= 1) {
    const [from, to] = [(w * drip) / drips, (w * (drip - 1)) / drips];
    // The depth comes from the sine of the index, not from chance, so a cap looks the same each
    // time it is painted. With three drips it is about 0.72, 0.24 and 0.94 of thick, counted from
    // the left.
    const low = (0.55 + 0.4 * Math.sin(2.7 * drip)) * thick;
    c.quadraticCurveTo(
      (from + to) / 2,
      0.25 * thick + low,
      to - (drip === 1 ? 0.4 * thick : 0),
      0.25 * thick,
    );
  }
  c.closePath();
  c.fillStyle = sideways(c, 0, w, { 0: '#fff4e4', 0.4: '#f1eef9', 1: '#c3cdf1' });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  // Keeps the blue shade of the underside within the snow, as the rectangle below is wider than
  // the cap. Only the restore takes a clip off again.
  c.clip();
  c.fillStyle = downward(c, 0, 0.9 * thick, { 0: 'rgba(96,116,196,0)', 1: 'rgba(96,116,196,0.55)' });
  c.fillRect(-thick, 0, w + 2 * thick, thick);
  c.restore();
}

/**
 * Centred on (0, 0), so that it covers the foot of a post that was painted before it.
 */
function mound(c: Context, w: number): void {
  c.fillStyle = sideways(c, -w, w, { 0: '#fbf1f0', 1: '#b5c1ec' });
  c.beginPath();
  c.ellipse(0, 0, w, 0.32 * w, 0, 0, 2 * Math.PI);
  c.fill();
}

/**
 * Its middle is at (0, 0). The fuse comes first, because its lower end lies inside the ball and is
 * to be hidden by it.
 */
function paintBomb(c: Context, r: number): void {
  c.strokeStyle = '#caa05c';
  c.lineWidth = 0.2 * r;
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(0.55 * r, -0.75 * r);
  c.quadraticCurveTo(0.9 * r, -1.35 * r, 1.25 * r, -1.05 * r);
  c.stroke();
  const ball = c.createRadialGradient(-0.35 * r, -0.4 * r, 0, 0, 0, r);
  c.fillStyle = withStops(ball, { 0: '#8f9cdc', 0.3: '#4a5594', 1: '#1a1f48' });
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  c.fill();
  // A bright shadow colour makes the spark glow.
  castShadow(c, '#ffb02e', 0.6 * r);
  c.fillStyle = '#ffd65c';
  starPath(c, 1.3 * r, -1.08 * r, 6, 0.5 * r, 0.22 * r);
  c.fill();
  c.shadowColor = 'transparent';
}

/**
 * Painted from back to front: shadow, post, snow at its foot, board. The post ends at 0.6 h,
 * behind the board, which reaches from 0.46 h to 0.88 h before its slight tilt.
 */
export function paintWarning(c: Context, h: number): void {
  longShadow(c, 0.09 * h, 0.62 * h);
  c.fillStyle = sideways(c, -0.035 * h, 0.035 * h, { 0: '#c98a51', 0.5: '#8e5a33', 1: '#4f2f22' });
  c.fillRect(-0.034 * h, -0.6 * h, 0.068 * h, 0.6 * h);
  mound(c, 0.13 * h);
  c.save();
  c.translate(0, -0.67 * h);
  c.rotate(-0.035);
  const [w, high] = [0.56 * h, 0.42 * h];
  castShadow(c, 'rgba(12,12,50,0.55)', 0.05 * h, 0.025 * h);
  Kit.roundRect(c, -w / 2, -high / 2, w, high, 0.04 * h);
  const wood = c.createLinearGradient(-w / 2, -high / 2, w / 2, high / 2);
  c.fillStyle = withStops(wood, { 0: '#eeb070', 0.5: '#c17f45', 1: '#8a5029' });
  c.fill();
  c.shadowColor = 'transparent';
  c.strokeStyle = '#5b3019';
  c.lineWidth = 0.012 * h;
  c.stroke();
  // This inner save holds the clip for the grain of the wood alone. The bomb and the snow, which
  // may stand out over the edge, come after its restore but still tilt with the board.
  c.save();
  c.clip();
  c.strokeStyle = 'rgba(82,38,14,0.4)';
  c.lineWidth = 0.006 * h;
  for (const y of [-0.13, 0.01, 0.13]) {
    c.beginPath();
    c.moveTo(-w / 2, y * h);
    c.bezierCurveTo(-0.1 * h, (y + 0.02) * h, 0.1 * h, (y - 0.025) * h, w / 2, (y + 0.006) * h);
    c.stroke();
  }
  c.restore();
  c.translate(0, 0.02 * h);
  paintBomb(c, 0.105 * h);
  // The origin is 0.02 h below the middle of the board by now, so this puts the snow 0.01 h below
  // the upper edge, with no gap between them.
  c.translate(-w / 2, -high / 2 - 0.01 * h);
  paintSnowCap(c, w, 0.075 * h, 3);
  c.restore();
}

/** w page pixels long, with three flags on it. */
export function paintSledge(c: Context, w: number): void {
  c.fillStyle = 'rgba(18,22,74,0.42)';
  c.beginPath();
  c.ellipse(0.08 * w, 0.01 * w, 0.56 * w, 0.055 * w, 0, 0, 2 * Math.PI);
  c.fill();
  for (const [x, y, s] of [
    [-0.31, -0.24, 0.46],
    [-0.07, -0.31, 0.5],
    [0.14, -0.23, 0.46],
  ] as const) {
    c.save();
    // paintFlag ends its pole at 0.81 of its own size. At 1.15 * s that is about 0.13 * s below y,
    // which puts all three feet lower than the top of the boards at -0.249 w; the boards are
    // painted later and hide them.
    c.translate((x - 0.2) * w, (y - 0.8 * s) * w);
    paintFlag(c, s * w * 1.15, false);
    c.restore();
  }
  // The dark runner, 0.035 w higher up, is the far one and must come first, so that the near one
  // lies over it.
  for (const [lift, colour] of [
    [0.035, '#57301d'],
    [0, '#b9743a'],
  ] as const) {
    c.strokeStyle = colour;
    c.lineWidth = 0.032 * w;
    c.lineCap = 'round';
    c.beginPath();
    c.moveTo(0.5 * w, (-0.02 - lift) * w);
    c.lineTo(-0.4 * w, (-0.02 - lift) * w);
    c.quadraticCurveTo(-0.56 * w, (-0.03 - lift) * w, -0.55 * w, (-0.2 - lift) * w);
    c.stroke();
  }
  // Three boards from the bottom up, 0.062 w apart and 0.056 w thick, which leaves a narrow gap
  // between them. The top one begins at -0.249 w, where the snow is then laid.
  for (const place of [0, 1, 2]) {
    const y = (-0.125 - 0.062 * place) * w;
    Kit.roundRect(c, -0.4 * w, y, 0.84 * w, 0.056 * w, 0.02 * w);
    castShadow(c, 'rgba(30,12,20,0.5)', 0.02 * w, 0.01 * w);
    c.fillStyle = downward(c, y, y + 0.056 * w, { 0: '#e9a863', 0.4: '#bf7a41', 1: '#87502c' });
    c.fill();
    c.shadowColor = 'transparent';
  }
  c.save();
  c.translate(-0.38 * w, -0.25 * w);
  paintSnowCap(c, 0.34 * w, 0.035 * w, 3);
  c.restore();
}
