// What the pictures on tiles are painted with: round bodies, leaves, and light from the upper left.
import { withStops } from '../../base/gradients.ts';
import { copy, picture } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/** Fills that make something round: lit at the upper left, dark at its lower edge. */
export function rounded(c: Context, colour: string, x = 0, y = 0, r = 1): CanvasGradient {
  const light = c.createRadialGradient(
    x - 0.4 * r,
    y - 0.45 * r,
    0.05 * r,
    x - 0.1 * r,
    y - 0.1 * r,
    1.2 * r,
  );
  return withStops(light, {
    0: Kit.shade(colour, 0.5),
    0.4: colour,
    1: Kit.shade(colour, -0.42),
  });
}

export function ball(c: Context, colour: string, x: number, y: number, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fillStyle = rounded(c, colour, x, y, r);
  c.fill();
}

export function shine(c: Context, x: number, y: number, w: number, h: number, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, w, h, turn, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.55)';
  c.fill();
}

export function line(c: Context, colour: string, width: number, trace: () => void): void {
  c.beginPath();
  trace();
  c.strokeStyle = colour;
  c.lineWidth = width;
  c.stroke();
}

/** From its stem at (x, y) to its tip. */
export function leaf(
  c: Context,
  x: number,
  y: number,
  long: number,
  angle: number,
  colour = '#2e9e45',
): void {
  c.save();
  c.translate(x, y);
  c.rotate(angle);
  c.beginPath();
  c.moveTo(0, 0);
  c.quadraticCurveTo(0.45 * long, -0.5 * long, long, 0);
  c.quadraticCurveTo(0.45 * long, 0.5 * long, 0, 0);
  c.fillStyle = withStops(c.createLinearGradient(0, -0.3 * long, 0, 0.3 * long), {
    0: Kit.shade(colour, 0.35),
    0.5: colour,
    1: Kit.shade(colour, -0.35),
  });
  c.fill();
  // Its vein, thinner towards the tip.
  c.beginPath();
  c.moveTo(0, -0.03 * long);
  c.lineTo(0.88 * long, 0);
  c.lineTo(0, 0.03 * long);
  c.fillStyle = Kit.rgba(Kit.shade(colour, 0.55), 0.7);
  c.fill();
  c.restore();
}

/** The same on both sides of the upright through the middle: the right half's curves, from the top down. */
export function mirrored(
  c: Context,
  top: readonly [number, number],
  curves: readonly (readonly [number, number, number, number, number, number])[],
): void {
  c.beginPath();
  c.moveTo(...top);
  for (const curve of curves) c.bezierCurveTo(...curve);
  for (let index = curves.length - 1; index >= 0; index -= 1) {
    const [ax, ay, bx, by] = curves[index]!;
    const [x, y] = index ? (curves[index - 1]!.slice(4) as [number, number]) : top;
    c.bezierCurveTo(-bx, by, -ax, ay, -x, y);
  }
  c.closePath();
}

/** Paints a picture of that radius round (0, 0), lit as a whole, with an outline and a soft shadow under it. */
export function embossed(c: Context, r: number, outline: string, paint: (c: Context) => void): void {
  const side = Math.ceil(2.7 * r);
  const art = picture(side, side, (p) => {
    p.save();
    p.translate(side / 2, side / 2);
    p.scale(r, r);
    p.lineCap = 'round';
    p.lineJoin = 'round';
    paint(p);
    p.restore();
    p.globalCompositeOperation = 'source-atop';
    p.fillStyle = withStops(p.createLinearGradient(0, 0, side, side), {
      0: 'rgba(255,255,255,0.3)',
      0.45: 'rgba(255,255,255,0)',
      1: 'rgba(0,0,0,0.26)',
    });
    p.fillRect(0, 0, side, side);
  });
  const shape = picture(side, side, (p) => {
    copy(p, art, 0, 0);
    p.globalCompositeOperation = 'source-in';
    p.fillStyle = outline;
    p.fillRect(0, 0, side, side);
  });
  const edge = Math.max(1, 0.045 * r);
  const put = (from: HTMLCanvasElement, x = 0, y = 0) =>
    c.drawImage(from, x - side / 2, y - side / 2, side, side);
  c.save();
  c.globalAlpha *= 0.3;
  put(shape, 0.6 * edge, 2.6 * edge);
  c.restore();
  for (let step = 0; step < 8; step += 1) {
    put(shape, edge * Math.cos((Math.PI * step) / 4), edge * Math.sin((Math.PI * step) / 4));
  }
  put(art);
}
