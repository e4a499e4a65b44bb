// The glass and copper of the Adventure's map: the still, its flasks and pipes, and the bottle that they fill.
import { downward, sideways, withStops } from '../../base/gradients.ts';
import { castShadow } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';
import { starPath } from '../../shared/paint/glints.ts';
import { outlined } from '../../shared/paint/pills.ts';
import { write } from '../../shared/paint/texts.ts';

/**
 * Painters for the copper still, glass pipes, joints, flasks, stars and the bottle, built from
 * canvas paths and gradients. The still, flask and bottle are painted around (0, 0), so the caller
 * moves the context first; pipes, joints and stars take places on the page. Nothing is remembered
 * between calls. Where a body casts a shadow, the shadow is made transparent right after its fill,
 * or later details would cast one too.
 */
type Context = CanvasRenderingContext2D;

const CORK = { 0: '#a06c3c', 0.4: '#e8b780', 1: '#8c5a2c' } as const;

/** Copper over a small fire. Its foot is at (0, 0); its spout ends at SPOUT, in shares of its width. */
export const SPOUT = { x: 0.34, y: -1.62 } as const;

export function paintStill(c: Context, w: number): void {
  c.save();
  // From here one unit is the still's width, for line widths too, and up is negative.
  c.scale(w, w);
  // The firebox warms the wall behind it.
  const heat = c.createRadialGradient(0, -0.12, 0, 0, -0.12, 0.95);
  c.fillStyle = withStops(heat, { 0: 'rgba(255,140,50,0.42)', 1: 'rgba(255,120,40,0)' });
  // Slightly larger than the glow, which spans -1.07 to 0.83 in height, so that its fade has no
  // cut edge.
  c.fillRect(-1, -1.1, 2, 2);
  Kit.roundRect(c, -0.38, -0.25, 0.76, 0.25, 0.05);
  c.fillStyle = downward(c, -0.25, 0, { 0: '#35201c', 1: '#120a0c' });
  c.fill();
  for (let flame = -2; flame <= 2; flame += 1) {
    const x = 0.125 * flame;
    c.beginPath();
    c.moveTo(x, -0.235);
    c.bezierCurveTo(x + 0.03, -0.17, x + 0.055, -0.12, x + 0.05, -0.05);
    c.lineTo(x - 0.05, -0.05);
    c.bezierCurveTo(x - 0.055, -0.12, x - 0.03, -0.17, x, -0.235);
    c.fillStyle = downward(c, -0.24, -0.05, { 0: '#ffe9a8', 0.5: '#ffb24a', 1: '#f0601c' });
    c.fill();
  }
  const copper = {
    0: '#7c3a18',
    0.12: '#b4622f',
    0.26: '#eda878',
    0.42: '#c1652f',
    0.75: '#93431a',
    1: '#561f0c',
  };
  c.beginPath();
  c.moveTo(-0.5, -0.37);
  c.bezierCurveTo(-0.55, -0.72, -0.45, -0.98, -0.2, -1.16);
  c.lineTo(-0.15, -1.52);
  c.bezierCurveTo(-0.13, -1.74, 0.04, -1.77, 0.16, -1.74);
  c.lineTo(0.3, -1.72);
  c.lineTo(0.3, -1.5);
  c.bezierCurveTo(0.18, -1.5, 0.12, -1.42, 0.13, -1.2);
  c.bezierCurveTo(0.44, -1, 0.55, -0.72, 0.5, -0.37);
  c.quadraticCurveTo(0, -0.22, -0.5, -0.37);
  castShadow(c, 'rgba(0,8,10,0.6)', 0.1, 0.04);
  c.fillStyle = sideways(c, -0.52, 0.52, copper);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  // fill() keeps the path, so this clips to the copper's outline. Starting another path between
  // the two would change what the warm light and the brass band are cut to.
  c.clip();
  c.fillStyle = downward(c, -0.6, -0.25, { 0: 'rgba(40,10,0,0)', 1: 'rgba(255,140,60,0.3)' });
  c.fillRect(-1, -0.6, 2, 0.4);
  c.strokeStyle = '#f3d7a2';
  c.lineWidth = 0.028;
  c.beginPath();
  c.moveTo(-0.54, -0.53);
  c.quadraticCurveTo(0, -0.4, 0.54, -0.53);
  c.stroke();
  c.restore();
  c.fillStyle = '#54210d';
  for (let rivet = -4; rivet <= 4; rivet += 1) {
    c.beginPath();
    // Outer rivets stand higher, following the bowed band: the middle one at -0.4, the last at
    // -0.4 - 0.0042 * 16 = -0.467.
    c.arc(0.108 * rivet, -0.4 - 0.0042 * rivet * rivet, 0.019, 0, 2 * Math.PI);
    c.fill();
  }
  c.fillStyle = 'rgba(255,240,224,0.42)';
  c.beginPath();
  c.ellipse(-0.26, -0.8, 0.055, 0.18, 0.28, 0, 2 * Math.PI);
  c.fill();
  for (const [r, colour] of [
    [0.15, '#c89338'],
    [0.115, '#f2ead6'],
  ] as const) {
    c.beginPath();
    c.arc(0.07, -0.84, r, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
  }
  c.strokeStyle = '#b3283a';
  c.lineWidth = 0.024;
  c.beginPath();
  c.moveTo(0.07, -0.84);
  c.lineTo(0.135, -0.91);
  c.stroke();
  // This collar has its middle at (0.32, -1.615), close to SPOUT, where the pipe begins. Move the
  // two together.
  Kit.roundRect(c, 0.27, -1.76, 0.1, 0.29, 0.02);
  c.fillStyle = downward(c, -1.76, -1.47, { 0: '#ffe6a0', 0.4: '#e8b04a', 1: '#7a4a14' });
  c.fill();
  c.restore();
}

/** A pipe of glass through these points, full or empty. */
export function paintPipe(c: Context, points: readonly Point[], w: number, isFull: boolean): void {
  const way = (shift: number) => {
    c.beginPath();
    // On an empty path the first lineTo() only sets the start. The shift acts on x and y alike, so
    // a negative one puts the shine at the upper left of level and upright pipes.
    for (const { x, y } of points) c.lineTo(x + shift, y + shift);
  };
  c.save();
  c.lineJoin = 'round';
  // From the widest stroke to the narrowest, so that the earlier ones stay visible as walls. In
  // another order the wide glass would lie over the liquid.
  const rows = isFull
    ? ([
        ['rgba(186,222,226,0.85)', w, 0],
        ['#163f96', 0.76 * w, 0],
        ['#2f86ff', 0.62 * w, 0],
        ['#a6d2ff', 0.15 * w, -0.1 * w],
      ] as const)
    : ([
        ['rgba(148,186,188,0.66)', w, 0],
        ['#0f2f36', 0.78 * w, 0],
        ['rgba(170,210,210,0.3)', 0.12 * w, -0.14 * w],
      ] as const);
  way(0.2 * w);
  c.strokeStyle = 'rgba(0,10,14,0.35)';
  c.lineWidth = 1.15 * w;
  c.stroke();
  for (const [colour, wide, shift] of rows) {
    way(shift);
    c.strokeStyle = colour;
    c.lineWidth = wide;
    c.stroke();
  }
  c.restore();
}

/** A joint of brass where pipes meet. */
export function paintJoint(c: Context, { x, y }: Point, size: number, light?: string): void {
  // With a light the joint is square; without one it is a narrow upright piece, 0.56 as wide as it
  // is high.
  const w = light ? size : 0.56 * size;
  Kit.roundRect(c, x - w / 2, y - size / 2, w, size, 0.2 * size);
  castShadow(c, 'rgba(0,10,14,0.6)', 0.2 * size, 0.08 * size);
  const brass = c.createLinearGradient(x - w / 2, y - size / 2, x + w / 2, y + size / 2);
  c.fillStyle = withStops(brass, { 0: '#ffe2a0', 0.45: '#dda247', 1: '#7a4a14' });
  c.fill();
  c.shadowColor = 'transparent';
  if (!light) return;
  c.beginPath();
  c.arc(x, y, 0.21 * size, 0, 2 * Math.PI);
  c.fillStyle = light;
  c.fill();
  c.strokeStyle = 'rgba(70,40,6,0.6)';
  c.lineWidth = 0.05 * size;
  c.stroke();
}

export type FlaskKind = 'won' | 'open' | 'locked';

/**
 * Locked has no entry here or in TOPS, so both may be read only after that kind is ruled out.
 */
const LIQUIDS = {
  won: { 0: '#9fe4ff', 0.4: '#3f95ff', 1: '#0f3fae' },
  open: { 0: '#fff7c4', 0.42: '#ffcf3d', 1: '#f08c00' },
} as const;
/**
 * First the empty glass above the liquid, then the liquid's surface.
 */
const TOPS = { won: ['#123a86', '#aeeaff'], open: ['#9a5a0a', '#fff6cc'] } as const;

/** A round flask with its middle at (0, 0). */
export function paintFlask(c: Context, r: number, kind: FlaskKind, level: number): void {
  castShadow(c, 'rgba(0,10,14,0.55)', 0.2 * r, 0.1 * r);
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  c.fillStyle = kind === 'locked' ? 'rgba(10,38,44,0.86)' : TOPS[kind][0];
  c.fill();
  c.shadowColor = 'transparent';
  if (kind !== 'won') {
    Kit.roundRect(c, -0.3 * r, -1.13 * r, 0.6 * r, 0.17 * r, 0.08 * r);
    c.fillStyle = kind === 'open' ? '#f2e2b4' : 'rgba(160,196,196,0.6)';
    c.fill();
  }
  if (kind !== 'locked') {
    c.save();
    c.beginPath();
    c.arc(0, 0, r, 0, 2 * Math.PI);
    c.clip();
    const liquid = c.createRadialGradient(-0.3 * r, -0.2 * r, 0, 0, 0.05 * r, 1.05 * r);
    c.fillStyle = withStops(liquid, LIQUIDS[kind]);
    // The liquid starts 0.66 r above the middle and leaves the dark glass over it uncovered. The
    // clip cuts off what goes beyond the circle.
    c.fillRect(-r, -0.66 * r, 2 * r, 2 * r);
    c.fillStyle = TOPS[kind][1];
    c.beginPath();
    // At a height of 0.64 r the circle reaches 0.768 r to each side, so 0.76 r goes almost from
    // wall to wall.
    c.ellipse(0, -0.64 * r, 0.76 * r, 0.1 * r, 0, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.34)';
    for (let bubble = 0; bubble < 7; bubble += 1) {
      // The level turns the pattern, so flasks differ, yet a flask gets the same bubbles whenever
      // its page is painted again.
      const way = 2.4 * bubble + level;
      c.beginPath();
      c.arc(
        0.66 * r * Math.cos(way),
        0.3 * r + 0.5 * r * Math.sin(way),
        (0.025 + 0.012 * (bubble % 4)) * r,
        0,
        2 * Math.PI,
      );
      c.fill();
    }
    c.restore();
  }
  c.fillStyle = kind === 'locked' ? 'rgba(190,220,220,0.3)' : 'rgba(255,255,255,0.72)';
  c.beginPath();
  c.ellipse(-0.34 * r, -0.53 * r, 0.3 * r, 0.17 * r, -0.45, 0, 2 * Math.PI);
  c.fill();
  c.lineCap = 'round';
  c.strokeStyle = kind === 'locked' ? 'rgba(190,220,220,0.22)' : 'rgba(255,255,255,0.5)';
  c.lineWidth = 0.07 * r;
  c.beginPath();
  c.arc(0, 0, 0.79 * r, 0.12 * Math.PI, 0.38 * Math.PI);
  c.stroke();
  c.beginPath();
  c.arc(0, 0, r - 0.02 * r, 0, 2 * Math.PI);
  c.strokeStyle = kind === 'locked' ? 'rgba(160,196,196,0.55)' : kind === 'won' ? '#c7e6f6' : '#fff3cf';
  c.lineWidth = 0.05 * r;
  c.stroke();
  if (kind === 'won') {
    c.beginPath();
    // The cork's top, 1.27 r up, is the highest point of a won flask, and the rising strip in
    // drawPage() has to reach it.
    c.moveTo(-0.24 * r, -1.27 * r);
    c.lineTo(0.24 * r, -1.27 * r);
    c.lineTo(0.19 * r, -0.93 * r);
    c.lineTo(-0.19 * r, -0.93 * r);
    c.fillStyle = sideways(c, -0.24 * r, 0.24 * r, CORK);
    c.fill();
  }
  if (kind === 'locked') {
    c.globalAlpha = 0.6;
    write(c, '🔒', 0, 0.04 * r, { size: 0.66 * r });
    c.globalAlpha = 1;
    return;
  }
  const ink =
    kind === 'won'
      ? { top: '#ffffff', bottom: '#ffffff', rim: '#123a86' }
      : { top: '#5a2c00', bottom: '#3f1d00', rim: '#ffe9a0' };
  outlined(c, String(level), 0, 0.06 * r, 0.82 * r, ink);
}

/** Three stars in a row, so many of them won; x is the middle of the row. */
export function paintStars(c: Context, won: number, x: number, y: number, size: number): void {
  for (const place of [0, 1, 2]) {
    // With size 20 the middles lie at x - 21.2, x and x + 21.2.
    const at = x + (place - 1) * 1.06 * size;
    c.lineJoin = 'round';
    starPath(c, at, y, 5, 0.44 * size, 0.22 * size);
    // Both strokes and the fill use one path: the broad dark line first, as a border around the
    // thin bright one. The fill comes last and covers the inner half of both.
    c.strokeStyle = '#14282c';
    c.lineWidth = 0.3 * size;
    c.stroke();
    const isWon = place < won;
    c.strokeStyle = isWon ? '#ffc52e' : '#8fbcbc';
    c.lineWidth = 0.08 * size;
    c.stroke();
    if (!isWon) continue;
    c.fillStyle = downward(c, y - 0.45 * size, y + 0.4 * size, {
      0: '#fff0a0',
      0.5: '#ffd23f',
      1: '#f7a21b',
    });
    c.fill();
  }
}

/** The bottle that all pipes lead to. Its foot stands at (0, 0); `full` is a share of 1, and then it is corked. */
export function paintBigBottle(c: Context, w: number, full: number): void {
  // Left open at the mouth: a stroke draws no line across it, while fill() and clip() close it by
  // themselves. It is called twice, because the liquid and the marks replace the path in between.
  const outline = () => {
    c.beginPath();
    c.moveTo(-0.32, -1.93);
    c.lineTo(-0.32, -1.55);
    c.bezierCurveTo(-0.32, -1.28, -0.5, -1.3, -0.5, -0.95);
    c.lineTo(-0.5, -0.1);
    c.quadraticCurveTo(-0.5, 0, -0.4, 0);
    c.lineTo(0.4, 0);
    c.quadraticCurveTo(0.5, 0, 0.5, -0.1);
    c.lineTo(0.5, -0.95);
    c.bezierCurveTo(0.5, -1.3, 0.32, -1.28, 0.32, -1.55);
    c.lineTo(0.32, -1.93);
  };
  c.save();
  c.scale(w, w);
  outline();
  castShadow(c, 'rgba(0,8,12,0.6)', 0.1, 0.04);
  c.fillStyle = 'rgba(8,34,40,0.9)';
  c.fill();
  c.shadowColor = 'transparent';
  // Half full gives -0.02 - 0.56 = -0.58, and full gives -1.14.
  const top = -0.02 - 1.12 * full;
  // When empty, the surface would otherwise lie as a pale ellipse on the floor.
  if (full) {
    c.save();
    c.clip();
    const blue = { 0: '#123f9e', 0.14: '#2b6fe0', 0.34: '#6db4ff', 0.55: '#2f7df0', 1: '#0f3a9a' };
    c.fillStyle = sideways(c, -0.5, 0.5, blue);
    c.fillRect(-0.5, top, 1, 2);
    c.fillStyle = '#a9dcff';
    c.beginPath();
    c.ellipse(0, top, 0.49, 0.05, 0, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.35)';
    for (let bubble = 0; bubble < 9; bubble += 1) {
      const y = -0.08 - 0.13 * bubble;
      // Bubbles go upwards, so the first one too near the surface ends the loop. Half full, the
      // limit is -0.5 and four are painted, the last at -0.47.
      if (y < top + 0.08) break;
      c.beginPath();
      c.arc(0.34 * Math.sin(2.3 * bubble + 1), y, 0.018 + 0.007 * (bubble % 3), 0, 2 * Math.PI);
      c.fill();
    }
    c.restore();
  }
  c.strokeStyle = 'rgba(206,230,230,0.75)';
  c.lineWidth = 0.012;
  c.beginPath();
  for (let line = 1; line <= 9; line += 1) {
    // The marks are 0.112 apart, a tenth of 1.12, so mark n is where the liquid stands at n
    // tenths. The fifth is the long one.
    c.moveTo(0.45, -0.02 - 0.112 * line);
    c.lineTo(line % 5 ? 0.36 : 0.25, -0.02 - 0.112 * line);
  }
  c.stroke();
  Kit.roundRect(c, -0.4, -0.86, 0.075, 0.64, 0.03);
  c.fillStyle = 'rgba(255,255,255,0.34)';
  c.fill();
  outline();
  c.strokeStyle = 'rgba(200,228,226,0.85)';
  c.lineWidth = 0.032;
  c.stroke();
  Kit.roundRect(c, -0.38, -1.99, 0.76, 0.1, 0.05);
  c.fillStyle = downward(c, -1.99, -1.89, { 0: '#eef9f6', 1: '#8fb4b2' });
  c.fill();
  if (full >= 1) {
    // The cork's lower end, at -1.96, reaches a little below the lip's top at -1.99, so no gap
    // shows.
    Kit.roundRect(c, -0.26, -2.2, 0.52, 0.24, 0.04);
    c.fillStyle = sideways(c, -0.26, 0.26, CORK);
    c.fill();
  }
  starPath(c, -0.02, -0.43, 5, 0.18, 0.09);
  c.lineJoin = 'round';
  c.strokeStyle = '#0f2d72';
  c.lineWidth = 0.1;
  c.stroke();
  c.strokeStyle = '#ffc52e';
  c.lineWidth = 0.045;
  c.stroke();
  c.fillStyle = downward(c, -0.62, -0.26, { 0: '#fff0a0', 0.5: '#ffd23f', 1: '#f7a21b' });
  c.fill();
  c.restore();
}
