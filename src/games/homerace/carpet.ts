// The place: a carpet in the light of one lamp, with the board on it. All of it is one picture for each size.

import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { paintBoard } from './board.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, for the shake. */
const OVER = 20;
const FLOOR = { light: '#7a4a30', dark: '#3a1f18' };
const [GOLD, RED] = ['#c99a4e', '#7a2442'];

/** Eight-pointed stars with a flower between each four. */
function paintPattern(c: Context, W: number, H: number, s: number): void {
  const apart = 120 * s;
  c.lineWidth = 3 * s;
  c.lineJoin = 'round';
  // Rows lie closer than the stars in a row, and every second row moves half a step sideways. Both
  // loops begin before the edge and run past it, so no gap shows at the borders.
  for (let row = 0, y = -0.2 * apart; y < H + apart; row += 1, y += 0.86 * apart) {
    for (let x = (row % 2 ? 0.5 : 0) * apart - apart; x < W + apart; x += apart) {
      c.strokeStyle = 'rgba(164,146,240,0.24)';
      starPath(c, x, y, 8, 0.4 * apart, 0.3 * apart, Math.PI / 8);
      c.stroke();
      c.strokeStyle = 'rgba(164,146,240,0.12)';
      starPath(c, x, y, 8, 0.27 * apart, 0.2 * apart, Math.PI / 8);
      c.stroke();
      starPath(c, x, y, 4, 0.13 * apart, 0.055 * apart);
      c.fillStyle = row % 2 ? 'rgba(240,166,100,0.26)' : 'rgba(236,130,160,0.24)';
      c.fill();
    }
  }
}

/** One end of the carpet, its edge along x = 0 and so long: floor, fringe, and a border with diamonds. */
function paintEnd(c: Context, long: number, s: number): void {
  const floor = 32 * s;
  // Planks and fringe draw from this one sequence in turn, so an added or removed call changes the
  // look of all that follows.
  const random = rng(3);
  const wood = plankOf(FLOOR, 23);
  for (let y = -OVER; y < long; y += 260 * s) {
    cutPlank(c, wood, [-OVER, y, floor + OVER, 260 * s], random, true);
    c.fillStyle = 'rgba(20,6,10,0.5)';
    c.fillRect(-OVER, y, floor + OVER, 2.5 * s);
  }
  const shade = c.createLinearGradient(0, 0, floor, 0);
  c.fillStyle = withStops(shade, { 0: 'rgba(16,6,24,0.25)', 1: 'rgba(16,6,24,0.8)' });
  c.fillRect(-OVER, -OVER, floor + OVER, long + 2 * OVER);
  c.lineCap = 'round';
  for (let y = -OVER; y < long + OVER; y += 9 * s) {
    // Chosen once for each thread, so that the dark stroke and the light one over it bend alike
    // and read as a thread with its shadow.
    const bend = (random() - 0.5) * 8 * s;
    for (const [width, ink, down] of [
      [5, 'rgba(10,4,18,0.55)', 2.4],
      [3.6, random() < 0.5 ? '#b79a68' : '#cfb583', 0],
    ] as const) {
      c.lineWidth = width * s;
      c.strokeStyle = ink;
      c.beginPath();
      // The threads begin at 35, under the strip from 32 to 42 that is painted afterwards and
      // hides their roots.
      c.moveTo(35 * s, y + down * s);
      c.quadraticCurveTo(
        22 * s,
        y + down * s + bend,
        (8 + 4 * Math.abs(bend)) * s,
        y + down * s + 1.4 * bend,
      );
      c.stroke();
    }
  }
  // From and to are in units of s across the edge. Later strips lie over earlier ones, as the dark
  // line from 51 to 53 does on the red.
  const strip = (from: number, to: number, ink: string) => {
    c.fillStyle = ink;
    c.fillRect(from * s, -OVER, (to - from) * s, long + 2 * OVER);
  };
  strip(32, 42, '#1c1440');
  strip(42, 47, GOLD);
  strip(51, 76, RED);
  strip(51, 53, 'rgba(20,4,20,0.5)');
  strip(80, 84, GOLD);
  c.fillStyle = '#dcb66a';
  for (let y = 14 * s; y < long + OVER; y += 50 * s) {
    // A large diamond every 50 units with a small one halfway between. 63.5 is the middle of the
    // red strip, and the large one's half width of 0.8 * 10 = 8 keeps it inside.
    for (const [x, at, r] of [
      [63.5, 0, 10],
      [63.5, 25, 4],
    ] as const) {
      c.beginPath();
      c.moveTo(x * s, y + (at - 1.3 * r) * s);
      c.lineTo((x + 0.8 * r) * s, y + at * s);
      c.lineTo(x * s, y + (at + 1.3 * r) * s);
      c.lineTo((x - 0.8 * r) * s, y + at * s);
      c.fill();
    }
  }
}

function paintCarpet(c: Context, W: number, H: number, wide: boolean): void {
  const s = Math.min(W, H) / 1080;
  c.fillStyle = '#2a2158';
  c.fillRect(-OVER, -OVER, W + 2 * OVER, H + 2 * OVER);
  paintPattern(c, W, H, s);
  // It lies across a wide room and along a tall one.
  const [long, far] = wide ? [H, W] : [W, H];
  for (const isFar of [false, true]) {
    c.save();
    // Swaps x and y, so that the end painted along the left edge lies along the top.
    if (!wide) c.transform(0, 1, 1, 0, 0, 0);
    // Mirrors x into far - x for the opposite end. It comes after the swap in the code and so acts
    // before it on each point, which puts the second end at the bottom in a tall room.
    if (isFar) c.transform(-1, 0, 0, 1, far, 0);
    paintEnd(c, long, wide ? s : 0.62 * s);
    c.restore();
  }
  // Its weave.
  c.fillStyle = 'rgba(8,4,30,0.16)';
  // In fixed pixels, not in s, so the weave is equally fine at every size.
  for (let y = -OVER; y < H + OVER; y += 4) c.fillRect(-OVER, y, W + 2 * OVER, 1.5);
  // Laid over pattern, borders and weave together, but before paintPlace adds the board, which has
  // its own light.
  const lamp = c.createRadialGradient(0.08 * W, 0.06 * H, 0, 0.08 * W, 0.06 * H, 0.95 * Math.hypot(W, H));
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,196,130,0.3)',
    0.22: 'rgba(255,180,130,0.13)',
    0.5: 'rgba(30,14,60,0)',
    1: 'rgba(8,4,30,0.5)',
  });
  c.fillRect(-OVER, -OVER, W + 2 * OVER, H + 2 * OVER);
  c.fillStyle = downward(c, 0, H, { 0: 'rgba(8,4,30,0.2)', 0.14: 'rgba(8,4,30,0)' });
  c.fillRect(-OVER, -OVER, W + 2 * OVER, 0.14 * H + OVER);
}

/**
 * Set by paintPlace, which must run before drawPlaceWith can show anything.
 */
let place: HTMLCanvasElement | undefined;

export function paintPlace(layout: Layout, W: number, H: number): void {
  const paint = (c: Context) => {
    // Shifts by the margin, so that (0, 0) is again the corner of the visible canvas; the board's
    // corner is then added to that.
    c.translate(OVER, OVER);
    paintCarpet(c, W, H, layout.wide);
    c.translate(layout.board.x, layout.board.y);
    paintBoard(c, layout.cell);
  };
  // A new canvas each time. drawPlaceWith compares it by identity and so notices that its own copy
  // is out of date.
  place = picture(W + 2 * OVER, H + 2 * OVER, paint, undefined, false);
}

/**
 * Remembers which place it was made from, beside the key of what was last painted on it.
 */
let set: { made: HTMLCanvasElement; key: string; place: HTMLCanvasElement } | undefined;

/** The place with what stands still on it, which is painted anew only when the key changes. */
export function drawPlaceWith(c: Context, key: string, paint: (c: Context) => void): void {
  if (!place) return;
  if (set?.place !== place) {
    const { W, H } = Kit;
    // The translate is meant to last: the same canvas hands back the same context later, so copy
    // and paint below work in the coordinates of the visible canvas.
    const made = picture(W + 2 * OVER, H + 2 * OVER, (p) => p.translate(OVER, OVER), undefined, false);
    set = { made, key: '', place };
  }
  // Everything that paint shows must be reflected in the key, or a change would not appear until
  // something else alters it.
  if (set.key !== key) {
    const p = set.made.getContext('2d') as Context;
    // The place covers the whole canvas including the margin, so it wipes out the former picture
    // without a separate clearing.
    copy(p, place, -OVER, -OVER);
    // Whatever paint changes on this context, such as a clip or a transform, has to be restored by
    // it, as it would carry over to the next painting.
    paint(p);
    set.key = key;
  }
  copy(c, set.made, -OVER, -OVER);
}
