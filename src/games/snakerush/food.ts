// Draws what the snake eats: apples, and a star that fades.
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, pictures } from '../base/pictures.ts';
import { cellXY, type Layout } from './layout.ts';
import { type Run, STAR_LIFE } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffd23f';
/**
 * One store for the apple, the star and the glows, told apart by name and size.
 */
const kept = pictures(16);

/** Red, lit from the upper left, with a stalk and a leaf. */
function paintApple(c: Context, s: number): void {
  // Shapes are given as shares of the side s, so the same numbers serve every size.
  const at = (x: number, y: number) => [x * s, y * s] as const;
  const curve = (...points: number[]) => {
    // Two control points and an end point. The defaults are there for the types: each call passes
    // all six numbers.
    const [ax = 0, ay = 0, bx = 0, by = 0, x = 0, y = 0] = points.map((value) => value * s);
    c.bezierCurveTo(ax, ay, bx, by, x, y);
  };
  // Clockwise from the dip at the top, over the right side and the bottom, back to the dip.
  const body = () => {
    c.beginPath();
    c.moveTo(...at(0.5, 0.3));
    curve(0.66, 0.16, 0.96, 0.22, 0.93, 0.54);
    curve(0.9, 0.84, 0.68, 0.98, 0.5, 0.91);
    curve(0.32, 0.98, 0.1, 0.84, 0.07, 0.54);
    curve(0.04, 0.22, 0.34, 0.16, 0.5, 0.3);
  };
  c.save();
  // Set between save and restore, so that only this first, dark body casts a shadow and the layers
  // painted over it do not.
  castShadow(c, 'rgba(0,16,8,0.55)', 0.08 * s, 0.05 * s);
  body();
  c.fillStyle = '#7d0f24';
  c.fill();
  c.restore();
  // The light sits left of and above the middle, and the gradient darkens away from it.
  const [x, y] = at(0.34, 0.42);
  body();
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.66 * s), {
    0: '#ff9c9c',
    0.3: '#ff4a55',
    0.7: '#e01e3c',
    1: '#8f0f2b',
  });
  c.fill();
  c.lineWidth = 0.035 * s;
  c.strokeStyle = '#6d0b20';
  c.stroke();
  c.beginPath();
  c.ellipse(...at(0.28, 0.46), 0.07 * s, 0.13 * s, 0.5, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.75)';
  c.fill();

  c.lineCap = 'round';
  c.lineWidth = 0.07 * s;
  c.strokeStyle = '#6b4423';
  c.beginPath();
  c.moveTo(...at(0.5, 0.32));
  c.quadraticCurveTo(...at(0.5, 0.16), ...at(0.58, 0.07));
  c.stroke();
  c.beginPath();
  // Two curves that end where they began, which closes the leaf without closePath.
  c.moveTo(...at(0.55, 0.2));
  c.quadraticCurveTo(...at(0.68, 0), ...at(0.9, 0.1));
  c.quadraticCurveTo(...at(0.78, 0.28), ...at(0.55, 0.2));
  c.fillStyle = downward(c, 0, 0.25 * s, { 0: '#9bf27c', 1: '#2f9e4b' });
  c.fill();
}

/** Cut like a stone: each ray has a light and a dark side. */
function paintStar(c: Context, s: number): void {
  // Ten places, 36 degrees apart, from the top clockwise: even ones are tips at 0.46 of s, odd
  // ones the notches at 0.21. Place 10 falls on place 0 again.
  const corner = (place: number) => {
    const angle = (Math.PI * place) / 5 - Math.PI / 2;
    const r = (place % 2 ? 0.21 : 0.46) * s;
    return [s / 2 + r * Math.cos(angle), s / 2 + r * Math.sin(angle)] as const;
  };
  const outline = () => {
    c.beginPath();
    for (let place = 0; place < 10; place += 1) c.lineTo(...corner(place));
    c.closePath();
  };
  // The stroke comes before the fill, which covers its inner half: a rim of 0.05 s stays outside.
  outline();
  c.lineJoin = 'round';
  c.lineWidth = 0.1 * s;
  c.strokeStyle = '#8a4b08';
  c.stroke();
  c.fillStyle = downward(c, 0.05 * s, 0.9 * s, { 0: '#fff3b0', 0.5: GOLD, 1: '#f58a0b' });
  c.fill();
  // Ten triangles from the middle, two to a ray. Place 9 runs from a notch up to the top tip and
  // is lit; place 0 runs down from that tip and is dark.
  for (let place = 0; place < 10; place += 1) {
    const isLit = place % 2 === 1;
    c.beginPath();
    c.moveTo(s / 2, s / 2);
    c.lineTo(...corner(place));
    c.lineTo(...corner(place + 1));
    c.fillStyle = isLit ? 'rgba(255,255,255,0.42)' : 'rgba(190,90,0,0.22)';
    c.fill();
  }
}

/** Of that size, its shadow included. */
export const applePicture = (size: number): HTMLCanvasElement =>
  kept.get('apple', size, size, (c) => paintApple(c, size));

/**
 * The name holds the colour but not the alpha, so a colour has to come with one alpha throughout,
 * as the two here do.
 */
const glow = (colour: string, r: number, alpha: number) =>
  kept.get(`glow ${colour}`, 2 * r, 2 * r, (c) => {
    c.fillStyle = withStops(c.createRadialGradient(r, r, 0, r, r, r), {
      0: Kit.rgba(colour, alpha),
      1: Kit.rgba(colour, 0),
    });
    c.fillRect(0, 0, 2 * r, 2 * r);
  });

/**
 * Eases in from the moment of birth: an age of 0.2 is halfway, and from 0.4 on the clamp holds it
 * at its end.
 */
const popped = (age: number) => Kit.ease.back(Kit.clamp(age / 0.4, 0, 1));

/**
 * Two times are at work: now() against the birth gives the age, while t drives the pulse and the
 * bobbing.
 */
function drawApple(c: Context, layout: Layout, { apple }: Readonly<Run>, t: number): void {
  if (!apple) return;
  const { cs } = layout;
  const { x, y } = cellXY(layout, apple);
  c.drawImage(glow('#fff4c8', 0.95 * cs, 0.42), x - 0.95 * cs, y - 0.95 * cs, 1.9 * cs, 1.9 * cs);
  const size = 1.05 * cs * popped(now() - apple.born) * (1 + 0.05 * Math.sin(5 * t));
  if (size <= 1) return;
  // Asked for at its full size and scaled while drawing, so the pulse does not need a new picture
  // for each frame.
  const made = applePicture(1.05 * cs);
  c.drawImage(made, x - size / 2, y - size / 2 + 0.04 * cs * Math.sin(4 * t), size, size);
}

function drawStar(c: Context, layout: Layout, { star }: Readonly<Run>, t: number): void {
  if (!star) return;
  const { cs } = layout;
  const { x, y } = cellXY(layout, star);
  const age = now() - star.born;
  // The share of its life that is left, from 1 at birth to 0 at STAR_LIFE. Both the blinking and
  // the ring go by it.
  const left = Kit.clamp(1 - age / STAR_LIFE, 0, 1);
  // It blinks before it goes.
  if (left < 0.25 && Math.sin(22 * t) < 0) return;
  c.drawImage(glow(GOLD, 1.2 * cs, 0.45), x - 1.2 * cs, y - 1.2 * cs, 2.4 * cs, 2.4 * cs);
  // On a dark track, or the ring would drown in the grass.
  c.beginPath();
  // The track is a full circle, 0.17 cells wide; the light ring of 0.1 on the same radius leaves
  // 0.035 of it showing on either side.
  c.arc(x, y, 0.72 * cs, 0, 2 * Math.PI);
  c.lineWidth = 0.17 * cs;
  c.strokeStyle = 'rgba(52,34,4,0.85)';
  c.stroke();
  c.beginPath();
  // Starts at the top and runs clockwise for the share left: at 0.25 it reaches from twelve to
  // three o'clock, and it shrinks back towards the top.
  c.arc(x, y, 0.72 * cs, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * left);
  c.lineCap = 'round';
  c.lineWidth = 0.1 * cs;
  c.strokeStyle = '#fff3b8';
  c.stroke();
  const size = 1.15 * cs * popped(age) * (1 + 0.08 * Math.sin(7 * t));
  if (size <= 1) return;
  const made = kept.get('star', 1.15 * cs, 1.15 * cs, (p) => paintStar(p, 1.15 * cs));
  c.save();
  // The origin moves to the star's middle first, so that it rocks about itself, by up to 0.3
  // radians either way.
  c.translate(x, y);
  c.rotate(0.3 * Math.sin(2 * t));
  c.drawImage(made, -size / 2, -size / 2, size, size);
  c.restore();
}

/**
 * The star comes second, so its glow and ring lie over the apple where they overlap.
 */
export function drawFood(c: Context, layout: Layout, run: Readonly<Run>, t: number): void {
  drawApple(c, layout, run, t);
  drawStar(c, layout, run, t);
}
