// The shop's cat. It sits on the shelf, its eyes follow what is poured, and a finished level makes it stand up.
import { now } from '../../base/clock.ts';
import { downward, sideways, withStops } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';

/**
 * Draws the cat from three still pictures, tail, body and head, which are moved, turned and
 * stretched in each call, with the eyes painted live on top. The painters work in hundredths of
 * the cat's height, and `put` turns these into pixels for the size asked for. drawCat holds the
 * pose together: it works out from the clock, the point looked at and the start of the joy how far
 * the cat has risen and where its pupils are. Nothing about the pose is stored here.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(16);

const FUR = { 0: '#d98a45', 0.35: '#c06c2a', 1: '#74390f' } as const;
const STRIPE = 'rgba(94,40,10,0.75)';
const WHITE = { 0: '#efe4d2', 1: '#b5a48e' } as const;

/**
 * Fills with whatever fillStyle is set, so the colour has to be chosen before the call. It also
 * replaces the current path.
 */
function oval(c: Context, x: number, y: number, rx: number, ry: number, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
  c.fill();
}

/** All in hundredths of its height, from its feet up. */
function paintBody(c: Context): void {
  c.beginPath();
  c.moveTo(-14, -56);
  c.bezierCurveTo(-22, -44, -27, -24, -26, -1);
  c.quadraticCurveTo(-25, 0, -22, 0);
  c.lineTo(25, 0);
  c.quadraticCurveTo(31, -1, 30, -12);
  c.bezierCurveTo(28, -32, 22, -46, 14, -56);
  c.closePath();
  c.fillStyle = sideways(c, -27, 31, FUR);
  c.fill();
  // The stripes start and end outside the fur, at x = -30 and 32, and the clip trims them to the
  // curve of the sides. The restore drops the clip before the chest and legs are painted.
  c.save();
  c.clip();
  c.strokeStyle = STRIPE;
  c.lineWidth = 4;
  c.lineCap = 'round';
  for (const y of [-36, -25, -14]) {
    c.beginPath();
    c.moveTo(16, y + 3);
    c.quadraticCurveTo(22, y - 2, 32, y - 2);
    c.stroke();
    c.beginPath();
    c.moveTo(-30, y);
    c.quadraticCurveTo(-24, y - 1, -20.5, y + 2.5);
    c.stroke();
  }
  c.restore();
  c.fillStyle = downward(c, -54, -14, WHITE);
  c.beginPath();
  c.moveTo(-10.5, -54);
  c.bezierCurveTo(-14, -40, -11, -22, 0, -15);
  c.bezierCurveTo(11, -22, 14, -40, 10.5, -54);
  c.fill();
  for (const side of [-1, 1]) {
    c.beginPath();
    c.roundRect(side * 8.4 - 7, -25, 14, 24, 7);
    // The leg's colour starts fully transparent at its top, so that it grows out of the chest
    // without an edge.
    c.fillStyle = downward(c, -25, 0, { 0: 'rgba(192,108,42,0)', 0.3: '#c8752f', 1: '#a65a20' });
    c.fill();
    c.fillStyle = downward(c, -8, 1, WHITE);
    oval(c, side * 8.6, -3.6, 7.6, 4.2);
  }
}

function paintHead(c: Context): void {
  // The ears come first, so that the head covers their open lower ends.
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(side * 24, -77);
    c.quadraticCurveTo(side * 24, -96, side * 19.5, -100);
    c.quadraticCurveTo(side * 10, -95, side * 6, -87);
    c.fillStyle = sideways(c, -25, 25, FUR);
    c.fill();
    c.beginPath();
    c.moveTo(side * 20.5, -84);
    c.quadraticCurveTo(side * 20.5, -92, side * 18.5, -94.5);
    c.quadraticCurveTo(side * 13.5, -91.5, side * 11.5, -87);
    c.fillStyle = '#c98a80';
    c.fill();
  }
  const fur = c.createRadialGradient(-8, -80, 2, 0, -71, 27);
  c.fillStyle = withStops(fur, { 0: '#e2964e', 0.5: '#c4702e', 1: '#8a4716' });
  c.beginPath();
  c.moveTo(0, -91);
  c.bezierCurveTo(17, -91, 26, -81, 25.5, -70);
  c.bezierCurveTo(25, -58, 13, -51.5, 0, -51.5);
  c.bezierCurveTo(-13, -51.5, -25, -58, -25.5, -70);
  c.bezierCurveTo(-26, -81, -17, -91, 0, -91);
  c.fill();
  c.strokeStyle = STRIPE;
  c.lineWidth = 2.8;
  c.lineCap = 'round';
  c.beginPath();
  for (const x of [-6, 0, 6]) {
    // The outer stripes start lower to follow the round of the skull: for x = 6 the line goes from
    // (6.9, -87.4) to (4.2, -81.5), while the middle one starts at -89.2.
    c.moveTo(1.15 * x, -89.2 + 0.05 * x * x);
    c.lineTo(0.7 * x, -81.5);
  }
  for (const side of [-1, 1]) {
    c.moveTo(side * 24, -68);
    c.lineTo(side * 19, -66.5);
  }
  c.stroke();
  c.fillStyle = downward(c, -69, -53, WHITE);
  oval(c, -4.6, -60.4, 7.4, 6.6);
  oval(c, 4.6, -60.4, 7.4, 6.6);
  oval(c, 0, -57.4, 6, 5);
  c.fillStyle = '#b9505c';
  c.beginPath();
  c.moveTo(-3, -65.4);
  c.quadraticCurveTo(0, -66.6, 3, -65.4);
  c.quadraticCurveTo(1.4, -62.4, 0, -62);
  c.quadraticCurveTo(-1.4, -62.4, -3, -65.4);
  c.fill();
  c.strokeStyle = '#50280f';
  c.lineWidth = 1;
  c.beginPath();
  c.moveTo(-5.4, -59.6);
  c.quadraticCurveTo(-2.4, -56.8, 0, -60.2);
  c.quadraticCurveTo(2.4, -56.8, 5.4, -59.6);
  c.moveTo(0, -62);
  c.lineTo(0, -60.2);
  c.stroke();
  c.strokeStyle = 'rgba(240,226,206,0.6)';
  c.lineWidth = 0.5;
  c.beginPath();
  for (const side of [-1, 1]) {
    for (const fall of [-2.4, 0.4, 3.2]) {
      // The whiskers fan out, because `fall` counts 0.4 at the root and 1.4 at the tip: the roots
      // lie about 2 apart in all, the tips about 8.
      c.moveTo(side * 10, -61 + 0.4 * fall);
      c.quadraticCurveTo(side * 20, -63 + fall, side * 29, -62 + 1.4 * fall);
    }
  }
  c.stroke();
}

/** From where it hangs over the edge, at (0, 0). */
function paintTail(c: Context): void {
  const way = () => {
    c.beginPath();
    c.moveTo(-5, -2);
    c.bezierCurveTo(8, -2, 6, 14, 5, 24);
    c.bezierCurveTo(4, 36, 9, 43, 18, 38);
  };
  c.lineCap = 'round';
  // The same curve is stroked twice, dark at 9 and lighter at 6.6, which leaves a dark rim 1.2
  // wide on either side.
  way();
  c.strokeStyle = '#7e4113';
  c.lineWidth = 9;
  c.stroke();
  way();
  c.strokeStyle = '#b9672a';
  c.lineWidth = 6.6;
  c.stroke();
  c.fillStyle = STRIPE;
  oval(c, 5.4, 14, 4.4, 3.4);
  oval(c, 4.6, 28, 4.4, 3.4);
}

/**
 * The box must hold all that `paint` draws, shadows of strokes and whiskers included, since
 * whatever lies beyond the picture's edge is cut off.
 */
interface Part {
  left: number;
  top: number;
  w: number;
  h: number;
  paint(c: Context): void;
}
const BODY: Part = { left: -32, top: -60, w: 66, h: 62, paint: paintBody };
const HEAD: Part = { left: -32, top: -102, w: 64, h: 54, paint: paintHead };
const TAIL: Part = { left: -12, top: -9, w: 38, h: 60, paint: paintTail };

/**
 * Places the part against the current origin, so the caller moves and turns the canvas first. It
 * must not be scaled by `unit` yet, as the picture already has its size in pixels: at unit 2 the
 * body is 132 by 124, copied to (-64, -120).
 */
function put(c: Context, key: string, unit: number, part: Part): void {
  const made = kept.get(key, part.w * unit, part.h * unit, (p) => {
    p.scale(unit, unit);
    p.translate(-part.left, -part.top);
    part.paint(p);
  });
  copy(c, made, part.left * unit, part.top * unit);
}

/**
 * Works in hundredths, unlike `put`, so the canvas has to be scaled by then. `look` is at most 1
 * long, which keeps the pupil within 2.6 of the eye's middle sideways.
 */
function drawEyes(c: Context, look: Point, isHappy: boolean): void {
  for (const x of [-10.6, 10.6]) {
    if (isHappy) {
      c.strokeStyle = '#2a1408';
      c.lineWidth = 1.8;
      c.lineCap = 'round';
      c.beginPath();
      // With y running down, this arc passes over the top, so the closed eye is a smiling arch. A
      // blink uses it as well.
      c.arc(x, -70.4, 4.6, 1.12 * Math.PI, 1.88 * Math.PI);
      c.stroke();
      continue;
    }
    c.fillStyle = '#c4d970';
    oval(c, x, -72.6, 6.1, 6.5);
    c.fillStyle = '#10160f';
    oval(c, x + 2.6 * look.x, -72.6 + 2 * look.y, 2.6, 4.7);
    c.fillStyle = '#ffffff';
    oval(c, x + 2.6 * look.x - 1, -74.6 + 2 * look.y, 1.1, 1.4);
  }
}

export interface Cat extends Point {
  h: number;
  /** What it looks at; without it the cat looks before it, and blinks now and then. */
  eyes?: Point | undefined;
  /** Since when it has stood up for joy. */
  joyAt?: number | undefined;
}

/** Its feet are at (x, y). */
export function drawCat(c: Context, { x, y, h, eyes, joyAt }: Cat): void {
  const at = now();
  const unit = h / 100;
  const up = joyAt === undefined ? 0 : Kit.ease.back((at - joyAt) / 0.35);
  // Measured from the eyes, 0.72 of the height above the feet. A point 30 to the right and 40
  // below them is 50 away and gives a look of (0.6, 0.8). If it lies exactly on them, the 1 avoids
  // dividing zero by zero, and the cat looks straight ahead.
  const far = eyes ? Math.hypot(eyes.x - x, eyes.y - (y - 0.72 * h)) || 1 : 1;
  const look = eyes ? { x: (eyes.x - x) / far, y: (eyes.y - (y - 0.72 * h)) / far } : { x: -0.25, y: 0.1 };
  c.save();
  c.translate(x, y);
  c.save();
  // The tail turns about the point where it hangs over the edge, and is drawn first so that the
  // body hides its root.
  c.translate(27 * unit, -4 * unit);
  c.rotate(0.09 * Math.sin(1.3 * at) + 0.16 * up * Math.sin(9 * at));
  put(c, 'tail', unit, TAIL);
  c.restore();
  c.save();
  // The body stretches from the feet, so they stay on the shelf. Its own save keeps the stretch
  // off the head, which would otherwise be distorted.
  if (up) c.scale(1 - 0.05 * up, 1 + 0.26 * up);
  put(c, 'body', unit, BODY);
  c.restore();
  // At `up` = 1 the body's top at 56 rises to about 70.6, so the head goes up by 13 to stay on the
  // neck.
  c.translate(0, -13 * up * unit);
  if (up) c.rotate(0.06 * Math.sin(7 * at));
  put(c, 'head', unit, HEAD);
  c.scale(unit, unit);
  // The eyes share the head's shift and turn. They close in joy once `up` passes 0.2; a cat with
  // nothing to look at blinks for 0.16 out of every 4.3 on the clock.
  drawEyes(c, look, up > 0.2 || (!eyes && at % 4.3 < 0.16));
  c.restore();
}
