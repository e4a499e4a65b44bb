// A pin and a bowling ball.
import { sideways, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { BALL_R, type LaneBall, type LanePin, PIT_Z } from './physics.ts';
import { proj, type View } from './view.ts';

type Context = CanvasRenderingContext2D;

const PIN_H = 0.38;
const SLIM = 0.42;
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
  const side = (at: number, sign: number) => {
    const [down, half] = OUTLINE[at]!;
    return [(SLIM / 2 + sign * half) * h, down * h] as const;
  };
  c.beginPath();
  c.moveTo(...side(0, -1));
  const curve = (places: readonly number[], sign: number) => {
    for (const [index, at] of places.entries()) {
      const [x, y] = side(at, sign);
      const following = places[index + 1];
      const [nx, ny] = following === undefined ? [x, y] : side(following, sign);
      c.quadraticCurveTo(x, y, (x + nx) / 2, (y + ny) / 2);
    }
  };
  const places = OUTLINE.map((_, at) => at);
  curve(places, 1);
  c.lineTo(...side(OUTLINE.length - 1, -1));
  curve([...places].reverse(), -1);
  c.closePath();
}

const pinSprite = (height: number): HTMLCanvasElement => {
  const h = Math.max(8, Math.round(height));
  return kept.get('pin', Math.ceil(SLIM * h), h, (c) => {
    const w = SLIM * h;
    pinPath(c, h);
    c.fillStyle = sideways(c, 0.08 * w, 0.92 * w, {
      0: '#b9bccb',
      0.22: '#ffffff',
      0.5: '#f6f6fb',
      0.78: '#c4c6d8',
      1: '#777a96',
    });
    c.fill();
    c.save();
    c.clip();
    for (const band of [0.2, 0.27]) {
      c.fillStyle = sideways(c, 0.25 * w, 0.75 * w, { 0: '#b3122a', 0.35: '#ff3d55', 1: '#8a0c20' });
      c.fillRect(0, band * h, w, 0.04 * h);
    }
    const shine = c.createRadialGradient(0.36 * w, 0.56 * h, 0, 0.36 * w, 0.56 * h, 0.16 * h);
    c.fillStyle = withStops(shine, { 0: 'rgba(255,255,255,0.95)', 1: 'rgba(255,255,255,0)' });
    c.fillRect(0, 0.3 * h, w, 0.5 * h);
    c.restore();
    pinPath(c, h);
    c.lineWidth = Math.max(0.6, 0.008 * h);
    c.strokeStyle = 'rgba(40,30,70,0.5)';
    c.stroke();
  });
};

/** About its middle. */
export function drawPinSign(c: Context, x: number, y: number, height: number): void {
  const made = pinSprite(height);
  copy(c, made, x - (SLIM * height) / 2, y - height / 2);
}

export function drawLaneBall(c: Context, colour: string, x: number, y: number, size: number): void {
  const side = Math.max(8, Math.round(size));
  const made = kept.get(`ball ${colour}`, side, side, (p) => {
    const r = side / 2;
    p.beginPath();
    p.arc(r, r, 0.97 * r, 0, 2 * Math.PI);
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

export function drawPin(c: Context, view: View, pin: LanePin): void {
  if (pin.gone && (pin.z > PIT_Z + 0.3 || !pin.drop)) return;
  const foot = proj(view, pin.x, 0, pin.z);
  if (!foot) return;
  const { ease } = Kit;
  const h = PIN_H * foot.s * (0.35 + 0.65 * ease.out(pin.drop));
  const w = SLIM * h;
  const { globalAlpha } = c;
  if (pin.gone) c.globalAlpha = pin.drop * globalAlpha;
  const tilt = ease.inOut(pin.tilt);
  const side = pin.fdx < 0 ? -1 : 1;
  shadow(c, foot.x + 0.3 * tilt * side * h, foot.y, 0.42 * w * (1 + tilt), 0.13 * w);
  const made = pinSprite((PIN_H * view.layout.f) / 7);
  // What it mirrors on the polished wood.
  if (!pin.down) {
    c.save();
    c.globalAlpha *= 0.16;
    c.translate(foot.x, foot.y);
    c.scale(1, -0.55);
    c.drawImage(made, -w / 2, -h, w, h);
    c.restore();
  }
  if (tilt) {
    c.save();
    c.translate(foot.x, foot.y);
    c.scale(1, 1 - 0.55 * tilt * Math.abs(pin.fdz));
    c.rotate(1.45 * tilt * side * Math.min(1, Math.abs(pin.fdx) + 0.35));
    c.drawImage(made, -w / 2, -h, w, h);
    c.restore();
  } else c.drawImage(made, foot.x - w / 2, foot.y - h, w, h);
  c.globalAlpha = globalAlpha;
}

export function drawBall(c: Context, view: View, ball: LaneBall, colour: string): void {
  const at = proj(view, ball.x, BALL_R, ball.z);
  const foot = proj(view, ball.x, 0, ball.z);
  if (!at || !foot) return;
  const r = BALL_R * at.s;
  shadow(c, foot.x + 0.2 * r, foot.y - 0.05 * r, 1.05 * r, 0.3 * r);
  const side = Math.max(8, Math.round(2 * BALL_R * (view.layout.f / 3.8)));
  const isResting = Math.abs(2 * r - side) < 1.5;
  if (isResting) drawLaneBall(c, colour, at.x, at.y, side);
  else {
    const made = kept.get(`rolling ${colour}`, side, side, (p) =>
      drawLaneBall(p, colour, side / 2, side / 2, side),
    );
    c.drawImage(made, at.x - r, at.y - r, 2 * r, 2 * r);
  }
  const cos = Math.cos(ball.roll);
  if (cos <= 0.1) return;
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
