// What stands on a course: trees, and the windmill's house.
import { downward, withStops } from '../base/gradients.ts';
import type { Mill } from './holes.ts';

type Context = CanvasRenderingContext2D;

const GREENS = ['#2f8f3e', '#3fa048', '#1f7a4d'] as const;

/**
 * Only lays the path; the caller sets the colour and fills.
 */
const disc = (c: Context, x: number, y: number, r: number) => {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
};

/** Seen from above, with the light from the upper left. `hue` is from 0 to 1. */
export function drawTree(c: Context, x: number, y: number, size: number, hue: number): void {
  // One number settles the whole tree: its green, the turn of its leaves and its blossoms. The
  // same `hue` gives the same tree at every drawing.
  const green = GREENS[hue < 0.33 ? 0 : hue < 0.66 ? 1 : 2];
  c.save();
  c.translate(x, y);
  // The shadow fades out 0.72 * size from its middle, at most 1.06 * size from the trunk. The
  // rectangle reaches 1.4, so its edges do not show.
  const shade = c.createRadialGradient(0.18 * size, 0.34 * size, 0, 0.18 * size, 0.34 * size, 0.72 * size);
  c.fillStyle = withStops(shade, { 0: 'rgba(0,20,8,0.6)', 0.6: 'rgba(0,20,8,0.42)', 1: 'rgba(0,20,8,0)' });
  c.fillRect(-size, -size, 2.4 * size, 2.4 * size);
  // Drawn from back to front: two darker balls below, then the largest and lightest over them.
  for (const [dx, dy, r, light] of [
    [0.26, 0.12, 0.38, -0.34],
    [-0.26, 0.1, 0.4, -0.2],
    [0, -0.18, 0.46, 0],
  ] as const) {
    const [px, py, pr] = [dx * size, dy * size, r * size];
    const ball = c.createRadialGradient(px - 0.4 * pr, py - 0.5 * pr, 0.1 * pr, px, py, pr);
    c.fillStyle = withStops(ball, {
      0: Kit.shade(green, 0.34 + light),
      0.55: Kit.shade(green, light),
      1: Kit.shade(green, light - 0.34),
    });
    disc(c, px, py, pr);
    c.fill();
    // Leaves, where the light falls on them.
    for (let leaf = 0; leaf < 14; leaf += 1) {
      // A turn of 2.4 radians is close to the golden angle, so the leaves form no rows. The square
      // root below keeps them equally dense from the middle to the rim.
      const angle = 2.4 * leaf + 9 * hue;
      const far = pr * Math.sqrt((leaf + 0.5) / 15);
      const [lx, ly] = [px + far * Math.cos(angle), py + far * Math.sin(angle)];
      // On a canvas y grows downward, so a negative sum points to the upper left, where the light
      // comes from.
      c.fillStyle = Math.cos(angle) + Math.sin(angle) < 0.3 ? 'rgba(220,255,190,0.22)' : 'rgba(0,30,10,0.2)';
      disc(c, lx, ly, 0.09 * pr);
      c.fill();
    }
  }
  // Only the upper end of the range blossoms, which means always on the third green. Every third
  // blossom is the paler one.
  if (hue > 0.8)
    for (let blossom = 0; blossom < 9; blossom += 1) {
      const angle = 2.4 * blossom;
      const far = 0.48 * size * Math.sqrt((blossom + 0.5) / 9);
      c.fillStyle = blossom % 3 ? '#ffb3d4' : '#ffe3ef';
      disc(c, far * Math.cos(angle), far * Math.sin(angle) - 0.08 * size, 0.05 * size);
      c.fill();
    }
  c.restore();
}

/** Units: the front wall's height, and where the blades turn above its foot. */
const WALL = 1.4;
export const HUB = 1.47;

/** In units of the field. */
export function drawMillHouse(c: Context, { x, y, w, d, gap }: Mill): void {
  // `y` is the middle of the footprint. `front` is the same line at which a closed tunnel bounces
  // the ball, so picture and physics must move together.
  const [left, right, front, back] = [x - w / 2, x + w / 2, y + d / 2, y - d / 2];
  const top = front - WALL;
  c.fillStyle = 'rgba(0,20,8,0.35)';
  c.beginPath();
  c.moveTo(left, front);
  c.lineTo(right, front);
  c.lineTo(right + 0.7, front + 0.55);
  c.lineTo(left + 0.5, front + 0.55);
  c.fill();
  // The wall, with its bricks.
  c.fillStyle = downward(c, top, front, { 0: '#fff3dd', 1: '#d9b78c' });
  c.fillRect(left, top, w, WALL);
  c.strokeStyle = 'rgba(130,84,46,0.32)';
  c.lineWidth = 0.03;
  c.beginPath();
  // Four lines, 0.28 apart; a fifth would lie at 1.4, the wall's top. Odd rows begin half a brick
  // earlier, which staggers the joints.
  for (let row = 1; row < 5; row += 1) {
    const at = front - 0.28 * row;
    c.moveTo(left, at);
    c.lineTo(right, at);
    for (let brick = left + (row % 2 ? 0.35 : 0.7); brick < right; brick += 0.7) {
      c.moveTo(brick, at);
      c.lineTo(brick, at + 0.28);
    }
  }
  c.stroke();
  // The tunnel: straight, then a half circle.
  const [half, straight] = [gap / 2, 0.45 * WALL];
  // `grown` widens the arch on both sides and at the top. It is filled first at 0.14 as a frame,
  // then at 0 as the dark opening, exactly `gap` wide.
  const arch = (grown: number) => {
    c.beginPath();
    c.moveTo(x - half - grown, front);
    c.lineTo(x - half - grown, front - straight);
    c.ellipse(x, front - straight, half + grown, 0.72 * half + grown, 0, Math.PI, 2 * Math.PI);
    c.lineTo(x + half + grown, front);
    c.closePath();
  };
  arch(0.14);
  c.fillStyle = '#a8693a';
  c.fill();
  arch(0);
  c.fillStyle = downward(c, front - WALL, front, { 0: '#0b0d12', 1: '#2b2f2c' });
  c.fill();
  for (const side of [-1, 1]) {
    // The middle of the wall beside the tunnel. With a width of 4 and a gap of 1.6 that piece runs
    // from 0.8 to 2, and the window sits at 0.8 + 0.6 = 1.4.
    const at = x + side * (gap / 2 + (w - gap) / 4);
    const [wide, high] = [0.62, 0.62];
    c.fillStyle = '#8a5528';
    c.fillRect(at - wide / 2 - 0.07, front - 0.75 * WALL - high / 2 + 0.1 - 0.07, wide + 0.14, high + 0.14);
    c.fillStyle = downward(c, front - 1.3, front - 0.6, { 0: '#9fe0ff', 1: '#2f86c8' });
    c.fillRect(at - wide / 2, front - 0.75 * WALL - high / 2 + 0.1, wide, high);
    c.strokeStyle = '#fff6e4';
    c.lineWidth = 0.05;
    c.beginPath();
    c.moveTo(at, front - 0.75 * WALL - high / 2 + 0.1);
    c.lineTo(at, front - 0.75 * WALL + high / 2 + 0.1);
    c.moveTo(at - wide / 2, front - 0.75 * WALL + 0.1);
    c.lineTo(at + wide / 2, front - 0.75 * WALL + 0.1);
    c.stroke();
  }
  // The roof goes back from the wall's top.
  const ridge = back - WALL;
  // The eaves stick out 0.16 on each side and hang 0.06 over the wall; the ridge is 0.3 shorter at
  // each end.
  c.beginPath();
  c.moveTo(left - 0.16, top + 0.06);
  c.lineTo(right + 0.16, top + 0.06);
  c.lineTo(right - 0.3, ridge);
  c.lineTo(left + 0.3, ridge);
  c.closePath();
  c.fillStyle = downward(c, ridge, top, { 0: '#8f2018', 0.75: '#d8412f', 1: '#f0604a' });
  c.fill();
  c.save();
  // The roof is still the current path here, so this has to come before the next `beginPath`. The
  // tile lines run past the slanting sides and are cut off there.
  c.clip();
  c.strokeStyle = 'rgba(70,8,4,0.4)';
  c.lineWidth = 0.045;
  c.beginPath();
  for (let row = ridge; row < top; row += 0.3) {
    c.moveTo(left - 1, row);
    c.lineTo(right + 1, row);
    // Rounded, because adding 0.3 again and again is not exact. Odd rows shift by 0.22, half a
    // tile.
    const shift = Math.round((row - ridge) / 0.3) % 2 ? 0.22 : 0;
    for (let tile = left - 0.2 + shift; tile < right + 0.4; tile += 0.44) {
      c.moveTo(tile, row);
      c.lineTo(tile, row + 0.3);
    }
  }
  c.stroke();
  c.restore();
  // The shade under the eaves, drawn after `restore` because the clip would hide it.
  c.fillStyle = 'rgba(0,0,0,0.25)';
  c.fillRect(left, top + 0.06, w, 0.12);
}
