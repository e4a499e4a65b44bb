// A pin and a bowling ball.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { BALL_R, type LaneBall, type LanePin, PIT_Z, START_Z } from './physics.ts';
import { proj, type View } from './view.ts';

type Context = CanvasRenderingContext2D;

/** Drawn taller than they are: pins are what everybody looks at. */
const PIN_H = 0.49;
/**
 * Width as a share of height: a pin 100 pixels high is painted in a box 42 wide.
 */
const SLIM = 0.42;
/** The ball, too, but less so. */
const SIZE = 1.12;
/**
 * Painted once for each name and size, then copied, because gradients and clipping are dear to
 * repeat for ten pins in every picture.
 */
const kept = pictures(40);
export const clearPieces = (): void => kept.clear();

/** Half its width from the top down, as shares of its height. */
const OUTLINE: readonly (readonly [down: number, half: number])[] = [
  [0.004, 0.03],
  [0.03, 0.072],
  [0.08, 0.098],
  [0.13, 0.096],
  [0.2, 0.07],
  [0.27, 0.062],
  [0.34, 0.074],
  [0.44, 0.118],
  [0.55, 0.155],
  [0.64, 0.163],
  [0.74, 0.15],
  [0.86, 0.118],
  [0.95, 0.092],
  [0.995, 0.078],
];

function pinPath(c: Context, h: number): void {
  // A point of the outline, left for -1 and right for 1, measured from the box's top left corner.
  // With `h` at 100, the widest place lies 64 down, at 4.7 on the left and 37.3 on the right.
  const side = (at: number, sign: number) => {
    const [down, half] = OUTLINE[at]!;
    return [(SLIM / 2 + sign * half) * h, down * h] as const;
  };
  c.beginPath();
  c.moveTo(...side(0, -1));
  // Each place is a control point and the curve ends halfway to the next one, so neighbouring
  // pieces join without a corner. The last place has no follower and is reached itself.
  const curve = (places: readonly number[], sign: number) => {
    for (const [index, at] of places.entries()) {
      const [x, y] = side(at, sign);
      const following = places[index + 1];
      const [nx, ny] = following === undefined ? [x, y] : side(following, sign);
      c.quadraticCurveTo(x, y, (x + nx) / 2, (y + ny) / 2);
    }
  };
  const places = OUTLINE.map((_, at) => at);
  // Down the right side, straight across the foot, then up the left in reverse order, which makes
  // one closed shape.
  curve(places, 1);
  c.lineTo(...side(OUTLINE.length - 1, -1));
  curve([...places].reverse(), -1);
  c.closePath();
}

function paintPin(c: Context, h: number): void {
  const w = SLIM * h;
  pinPath(c, h);
  c.fillStyle = sideways(c, 0.1 * w, 0.9 * w, {
    0: '#a9a9c4',
    0.2: '#f3f2fa',
    0.38: '#ffffff',
    0.58: '#f1f0f8',
    0.8: '#c3c2da',
    1: '#8482a6',
  });
  c.fill();
  c.save();
  // Shading, bands and lights are plain rectangles; the clip cuts them to the pin's shape.
  c.clip();
  // The neck's shadow on the belly, and the floor's on its foot.
  c.fillStyle = downward(c, 0, h, {
    0: 'rgba(90,84,130,0)',
    0.3: 'rgba(90,84,130,0.2)',
    0.42: 'rgba(90,84,130,0)',
    0.82: 'rgba(90,84,130,0)',
    1: 'rgba(90,60,60,0.4)',
  });
  c.fillRect(0, 0, w, h);
  for (const band of [0.2, 0.275]) {
    c.fillStyle = sideways(c, 0.28 * w, 0.72 * w, {
      0: '#a10f27',
      0.35: '#ee2f4a',
      0.6: '#d71f3b',
      1: '#7e0a1c',
    });
    c.fillRect(0, band * h, w, 0.042 * h);
  }
  for (const [x, y, wide, high, alpha] of [
    [0.37, 0.56, 0.09, 0.2, 0.95],
    [0.42, 0.09, 0.07, 0.07, 0.9],
  ] as const) {
    c.save();
    c.translate(x * w, y * h);
    // Stretches a round gradient of radius 1 into an oval light, which a radial gradient can't
    // give by itself.
    c.scale(wide * h, high * h);
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, 1), {
      0: `rgba(255,255,255,${alpha})`,
      1: 'rgba(255,255,255,0)',
    });
    c.fillRect(-1, -1, 2, 2);
    c.restore();
  }
  c.restore();
  pinPath(c, h);
  // Drawn after the clip is lifted, or the outer half of the line would be cut off. The least
  // width keeps small pins outlined.
  c.lineWidth = Math.max(0.6, 0.007 * h);
  c.strokeStyle = 'rgba(60,50,96,0.55)';
  c.stroke();
}

const pinSprite = (height: number): HTMLCanvasElement => {
  // Whole pixels, so heights that differ by a fraction share one picture.
  const h = Math.max(8, Math.round(height));
  return kept.get('pin', Math.ceil(SLIM * h), h, (c) => paintPin(c, h));
};

/** A pin on polished wood, with what it mirrors there, from the foot up and down; s is the pixels to a metre. */
export function paintStanding(c: Context, x: number, y: number, s: number): void {
  const h = PIN_H * s;
  const w = SLIM * h;
  c.save();
  c.translate(x, y);
  shadow(c, 0.1 * w, 0, 0.46 * w, 0.13 * w);
  c.translate(-w / 2, 0);
  c.save();
  // Turned upside down and flattened: the foot stays at 0 and the head lands 0.62 of the height
  // below it.
  c.scale(1, -0.62);
  c.translate(0, -h);
  // Multiplied, not set, so that a fade chosen by the caller still counts.
  c.globalAlpha *= 0.24;
  paintPin(c, h);
  c.restore();
  c.translate(0, -h);
  paintPin(c, h);
  c.restore();
}

/** The same as a picture: most pins just stand there. */
function copyStanding(c: Context, x: number, y: number, s: number): void {
  const h = PIN_H * s;
  // Room for the shadow on both sides. The foot lies 1.05 heights down in a picture of 1.75, which
  // leaves 0.7 below it for the mirrored 0.62.
  const half = Math.ceil(0.4 * h);
  const made = kept.get('standing', 2 * half, Math.ceil(1.75 * h), (p) =>
    paintStanding(p, half, Math.ceil(1.05 * h), s),
  );
  copy(c, made, x - half, y - Math.ceil(1.05 * h));
}

/** About its middle. */
export function drawPinSign(c: Context, x: number, y: number, height: number): void {
  const made = pinSprite(height);
  copy(c, made, x - (SLIM * height) / 2, y - height / 2);
}

export function drawLaneBall(c: Context, colour: string, x: number, y: number, size: number): void {
  // Anything under 8 pixels is painted at 8 and drawn smaller.
  const side = Math.max(8, Math.round(size));
  const made = kept.get(`ball ${colour}`, side, side, (p) => {
    const r = side / 2;
    p.beginPath();
    p.arc(r, r, 0.97 * r, 0, 2 * Math.PI);
    // The bright centre sits up and to the left of the ball's own, which makes the disc look
    // round.
    p.fillStyle = withStops(p.createRadialGradient(0.62 * r, 0.5 * r, 0.04 * r, r, r, r), {
      0: Kit.shade(colour, 0.6),
      0.35: colour,
      0.8: Kit.shade(colour, -0.45),
      1: Kit.shade(colour, -0.7),
    });
    p.fill();
    p.save();
    p.clip();
    p.lineCap = 'round';
    for (const [turn, share, wide, light] of [
      [0.4, 0.72, 0.16, 0.16],
      [2.3, 0.5, 0.12, 0.13],
      [4.2, 0.86, 0.2, 0.1],
    ] as const) {
      p.beginPath();
      p.ellipse(r, r, share * r, 0.5 * share * r, turn, 0.3, 3.4);
      p.lineWidth = wide * r;
      p.strokeStyle = `rgba(255,255,255,${light})`;
      p.stroke();
    }
    p.restore();
    p.fillStyle = 'rgba(255,255,255,0.85)';
    p.beginPath();
    p.ellipse(0.62 * r, 0.46 * r, 0.2 * r, 0.12 * r, -0.6, 0, 2 * Math.PI);
    p.fill();
    p.fillStyle = 'rgba(255,255,255,0.2)';
    p.beginPath();
    p.ellipse(1.2 * r, 1.66 * r, 0.5 * r, 0.14 * r, -0.3, 0, 2 * Math.PI);
    p.fill();
  });
  // A picture of nearly the same size stands in while it rolls away.
  if (side === Math.round(size)) copy(c, made, x - side / 2, y - side / 2);
  else c.drawImage(made, x - size / 2, y - size / 2, size, size);
}

function shadow(c: Context, x: number, y: number, rx: number, ry: number): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(20,6,30,0.42)';
  c.fill();
}

/** How long a pin is in the air, and how high the liveliest one gets, in metres. */
const [AIR_S, AIR_HIGH] = [0.8, 0.75] as const;

function drawFallen(c: Context, { n, fdx, fdz, fell, gone }: LanePin, { x, y }: Point, s: number): void {
  // The share of the flight that is over. At 1 a pin still on the deck keeps lying there, while
  // one that is gone is no longer drawn.
  const k = Math.min(1, fell / AIR_S);
  if (gone && k === 1) return;
  const h = PIN_H * s;
  const w = SLIM * h;
  const side = fdx < 0 ? -1 : 1;
  // Each flies in its own way, and the same one always alike.
  const lively = (0.35 + 0.65 * ((n * 7) % 10) * 0.1) * (gone ? 1 : 0.45);
  // An arc that is 0 at both ends and highest halfway. Pin 7 has 0.935 of the liveliness and rises
  // 0.7 metres if it is gone; pin 10 has 0.35 and rises 0.26.
  const up = AIR_HIGH * lively * 4 * k * (1 - k) * s;
  const aside = gone ? 0.7 * fdx * k * s : 0;
  // How far it tips, in radians. A fall mostly sideways gives the full 1.45, nearly flat; one
  // straight along the lane gives about 0.51, and the squeeze below does the rest.
  const flat = 1.45 * side * Math.min(1, Math.abs(fdx) + 0.35);
  const { globalAlpha } = c;
  // Full until three quarters of the flight, then fading to nothing.
  if (gone) c.globalAlpha = globalAlpha * Math.min(1, 4 * (1 - k));
  // Stays on the floor while the pin rises, and widens.
  shadow(c, x + aside + 0.3 * k * side * h, y, 0.42 * w * (1 + k), 0.13 * w);
  c.save();
  c.translate(x + aside, y - up);
  // A pin that falls along the lane is seen end on: with `fdz` at 1 it shrinks to 0.45 of its
  // height.
  c.scale(1, 1 - 0.55 * k ** 3 * Math.abs(fdz));
  // About its middle while it flies, about its foot where it lies.
  const lift = 0.5 * h * (1 - k);
  c.translate(0, -lift);
  // One that leaves the deck turns once more around itself.
  c.rotate((flat + (gone ? 2 * Math.PI * side : 0)) * Kit.ease.out(k));
  c.drawImage(pinSprite(h), -w / 2, lift - h, w, h);
  c.restore();
  // Set back by hand, because the fade was applied before `save` so that the shadow would share
  // it.
  c.globalAlpha = globalAlpha;
}

export function drawPin(c: Context, view: View, pin: LanePin): void {
  const foot = proj(view, pin.x, 0, pin.z);
  if (!foot) return;
  if (pin.down) drawFallen(c, pin, foot, foot.s);
  else if (pin.drop === 1) copyStanding(c, foot.x, foot.y, foot.s);
  else {
    // Grows from about a third to full size while it is set down, with its foot in place.
    const h = PIN_H * foot.s * (0.35 + 0.65 * Kit.ease.out(pin.drop));
    const w = SLIM * h;
    shadow(c, foot.x, foot.y, 0.42 * w, 0.13 * w);
    c.drawImage(pinSprite(PIN_H * foot.s), foot.x - w / 2, foot.y - h, w, h);
  }
}

/** One pin of a strike flies past the camera; `share` of its way is behind it. */
export function drawFlyingPin(c: Context, view: View, share: number): void {
  const from = proj(view, -0.2, 0.3, PIT_Z)!;
  const { W, H, k } = view.layout;
  // Squared, so most of the growth comes late: 2.4 times the size halfway, 6.5 times at the end.
  const grown = share * share;
  const h = PIN_H * from.s * (1 + 5.5 * grown);
  const x = from.x - (0.2 * Math.min(W, 1.8 * H) * share + 0.55 * W * grown);
  const y = from.y - 260 * k * Math.sin(0.9 * Math.PI * share) - 60 * k * share;
  c.save();
  c.translate(x, y);
  c.rotate(-0.7 - 3.4 * share);
  // Its size doesn't depend on `share`, so one picture serves the whole flight.
  const made = pinSprite(2 * PIN_H * from.s);
  c.drawImage(made, (-SLIM * h) / 2, -h / 2, SLIM * h, h);
  c.restore();
}

export function drawBall(c: Context, view: View, ball: LaneBall, colour: string): void {
  const at = proj(view, ball.x, BALL_R, ball.z);
  const foot = proj(view, ball.x, 0, ball.z);
  if (!at || !foot) return;
  const r = SIZE * BALL_R * at.s;
  shadow(c, foot.x + 0.2 * r, foot.y - 0.05 * r, 1.05 * r, 0.3 * r);
  const resting = proj(view, 0, 0, START_Z)?.s ?? 0;
  // The ball's width in pixels on its starting line. Within 1.5 pixels of it, the picture made for
  // that size is copied, which keeps a waiting ball sharp.
  const side = Math.max(8, Math.round(2 * SIZE * BALL_R * resting));
  const isResting = Math.abs(2 * r - side) < 1.5;
  if (isResting) drawLaneBall(c, colour, at.x, at.y, side);
  else {
    // While it rolls, one of two pictures is made smaller.
    const large = 2 * r > side ? 3 * side : side;
    // Two fixed sizes instead of one for each distance, or a rolling ball would fill the store
    // with pictures.
    const made = kept.get(`rolling ${colour}`, large, large, (p) =>
      drawLaneBall(p, colour, large / 2, large / 2, large),
    );
    c.drawImage(made, at.x - r, at.y - r, 2 * r, 2 * r);
  }
  const cos = Math.cos(ball.roll);
  // The finger holes have turned to the far side, or so close to the rim that they would be
  // slivers.
  if (cos <= 0.1) return;
  // They travel up the ball as it rolls away, and near the rim each is flattened by `cos`.
  const y = at.y - 0.45 * r * Math.sin(ball.roll) - 0.15 * r;
  c.fillStyle = 'rgba(10,4,20,0.9)';
  for (const [dx, dy] of [
    [-0.22, 0],
    [0.22, 0],
    [0, 0.16 * cos],
  ] as const) {
    c.beginPath();
    c.ellipse(at.x + dx * r, y + dy * r, 0.09 * r, 0.09 * r * cos, 0, 0, 2 * Math.PI);
    c.fill();
  }
}
