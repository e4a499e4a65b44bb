// What moves in the garden beside the snake: apples that land in the basket, flowers that open in the hedge, a butterfly,
// and rays round the head that has eaten.
import { rng } from '../../base/chance.ts';
import { now } from '../../base/clock.ts';
import { copies, copy, pictures } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';
import { applePicture } from '../food.ts';
import { cellXY, type Layout } from '../layout.ts';
import type { Run } from '../rules.ts';
import { paintFlower } from './flowers.ts';
import { placesOf } from './place.ts';
import { IN_BASKET, paintWing } from './things.ts';

/**
 * Draws the moving things of the garden afresh from the state and times passed in, keeping no
 * positions of its own. Where the basket and the bed lie comes from placesOf, the same source the
 * painted garden uses, so the apples and the butterfly meet their places in it. Blossoms and the
 * wing are looked up in baked by key and size; the rays are drawn directly.
 */
type Context = CanvasRenderingContext2D;

const baked = pictures(60, false);

export function drawBasketful(c: Context, layout: Layout, { apples, lastEat }: Readonly<Run>): void {
  const { basket } = placesOf(layout);
  // A narrow layout may have no basket.
  if (!basket || !apples) return;
  const size = Math.round(0.52 * basket.r);
  const count = Math.min(apples, IN_BASKET.length);
  // Once there are more apples than places the basket stays full and nothing falls in any more.
  const isNew = apples <= IN_BASKET.length;
  const fall = isNew ? 1 - Kit.clamp((now() - lastEat) / 0.25, 0, 1) : 0;
  copies(c, (put) => {
    for (const [place, [x, y]] of IN_BASKET.slice(0, count).entries()) {
      // Only the last apple is in the air. It starts 1.6 radii up; halfway through its 0.25
      // seconds fall is 0.5 and it is 0.4 radii up, so it comes fast and settles gently.
      const up = place === count - 1 ? 1.6 * basket.r * fall * fall : 0;
      put(applePicture(size), basket.x + x * basket.r - size / 2, basket.y + y * basket.r - size / 2 - up);
    }
  });
}

const FLOWERS = 64;
/** Seconds for all of them, and for each. */
const [OPEN_S, ONE_S] = [3.2, 0.5];
const STEPS = 6;
const COLOURS = ['#ff8fb8', '#fff6fb', '#ffd76a', '#ff6f86'] as const;

/** Round the hedge from its upper left corner on, so many seconds after the old best was passed. */
export function drawNewBlossoms(c: Context, { bx, by, bw, bh, cs }: Layout, age: number): void {
  // Seeded anew at each call, so a blossom keeps its small offset from frame to frame.
  const random = rng(5);
  const off = 0.25 * cs;
  const [w, h] = [bw + 2 * off, bh + 2 * off];
  const side = Math.round(0.62 * cs);
  copies(c, (put) => {
    for (let flower = 0; flower < FLOWERS; flower += 1) {
      const [aside, colour] = [0.16 * cs * (random() - 0.5), COLOURS[flower % COLOURS.length]!];
      // Each flower starts 0.05 seconds after the one before it. Flower 32 starts at 1.6 and is
      // open at 2.1; the last starts at 3.15 and is open at 3.65.
      const open = Kit.clamp((age - (OPEN_S * flower) / FLOWERS) / ONE_S, 0, 1);
      if (!open) continue;
      // The way along the edge, clockwise. With w = 300 and h = 200 the whole round is 1000:
      // flower 16 is at 250 on the upper edge, flower 32 at 500, which is the lower right corner.
      const far = (2 * (w + h) * flower) / FLOWERS;
      const [x, y] =
        far < w
          ? [far, 0]
          : far < w + h
            ? [w, far - w]
            : far < 2 * w + h
              ? [2 * w + h - far, h]
              : [0, 2 * (w + h) - far];
      // Opening goes in six sizes, so four colours need at most 24 pictures for one side length.
      // An unopened flower was skipped above, so step is at least 1. It also serves as the turn,
      // which makes a flower twist as it opens.
      const step = Math.ceil(open * STEPS);
      const made = baked.get(`${colour} ${step}`, side, side, (p) =>
        paintFlower(p, side / 2, side / 2, (0.46 * side * step) / STEPS, colour, step),
      );
      put(made, bx - off + x + aside - side / 2, by - off + y + aside - side / 2);
    }
  });
}

/** It flutters from flower to flower beside the lawn. */
export function drawButterfly(c: Context, layout: Layout, t: number): void {
  const { beds } = placesOf(layout);
  const [bed] = beds;
  if (!bed) return;
  const { cs, W, H } = layout;
  const s = Math.round(0.78 * cs);
  // The bed may run past the canvas; these limits keep the butterfly in view.
  const [left, top] = [Math.max(0.6 * s, bed.x), bed.y];
  const [right, bottom] = [Math.min(W - s, bed.x + bed.w), Math.min(H - 0.6 * s, bed.y + bed.h)];
  // The two swings add up to at most 0.5, so x stays between left and right. Their different
  // speeds keep the path from looking like a plain to and fro.
  const x = Kit.lerp(left, right, 0.5 + 0.42 * Math.sin(0.31 * t) + 0.08 * Math.sin(2.3 * t));
  const y = Kit.lerp(top, bottom, 0.5 + 0.4 * Math.sin(0.23 * t + 1) + 0.06 * Math.sin(1.9 * t));
  // Narrows the wings to between 0.35 and 1 of their width, so they never vanish edge on.
  const flap = 0.35 + 0.65 * Math.abs(Math.sin(5.2 * t));
  const wing = baked.get('wing', 1.3 * s, 1.5 * s, (p) => {
    // Puts the body's line a little inside the picture, leaving room for the wing's outline. The
    // copy below takes back exactly this shift, so change both together.
    p.translate(0.06 * s, 0.75 * s);
    paintWing(p, s);
  });
  const turn = 0.5 + 0.4 * Math.sin(0.5 * t);
  const drawn = (dx: number, dy: number, draw: (way: number) => void) => {
    // A negative scale mirrors the right wing into the left one. The shift comes before the turn,
    // so the shadow stays to the lower right however the butterfly is turned.
    for (const way of [-1, 1]) {
      c.save();
      c.translate(x + dx, y + dy);
      c.rotate(turn);
      c.scale(way * flap, 1);
      draw(way);
      c.restore();
    }
  };
  c.fillStyle = 'rgba(40,20,0,0.22)';
  drawn(0.3 * s, 0.45 * s, () => {
    c.beginPath();
    c.ellipse(0.45 * s, 0, 0.45 * s, 0.42 * s, 0, 0, 2 * Math.PI);
    c.fill();
  });
  drawn(0, 0, () => copy(c, wing, -0.06 * s, -0.75 * s));
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.beginPath();
  c.ellipse(0, 0, 0.06 * s, 0.34 * s, 0, 0, 2 * Math.PI);
  c.fillStyle = '#3a1604';
  c.fill();
  c.restore();
}

const RAYS_S = 0.42;

/** Under the head: wedges of light that fly apart. */
export function drawRays(c: Context, layout: Layout, head: () => Point, age: number): void {
  const k = age / RAYS_S;
  // Outside its 0.42 seconds nothing is drawn, and head is not even called.
  if (k < 0 || k >= 1) return;
  const { cs } = layout;
  const { x, y } = cellXY(layout, head());
  const [near, far] = [(0.8 + 0.7 * Kit.ease.out(k)) * cs, (1.2 + 1.05 * Kit.ease.out(k)) * cs];
  c.beginPath();
  for (let ray = 0; ray < 16; ray += 1) {
    const angle = (Math.PI * ray) / 8;
    // Every other ray is shorter, 0.86 of the full reach.
    const tip = ray % 2 ? far : 0.86 * far;
    const half = 0.085;
    c.moveTo(x + tip * Math.cos(angle), y + tip * Math.sin(angle));
    c.lineTo(x + near * Math.cos(angle - half), y + near * Math.sin(angle - half));
    c.lineTo(x + near * Math.cos(angle + half), y + near * Math.sin(angle + half));
  }
  // Full strength until k is about 0.58, then it fades to nothing. It has to go back to 1
  // afterwards, or whatever is drawn next would be faint too.
  c.globalAlpha = Math.min(1, 2.4 * (1 - k));
  c.fillStyle = '#fffbd2';
  c.fill();
  c.globalAlpha = 1;
}
