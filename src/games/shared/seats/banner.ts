// A line that slides in over the game, stays a moment and slides out: whose turn it is, for instance.
import type { Point } from '../../kit/input.ts';
import { downward } from '../gradients.ts';
import { castShadow, stamps } from '../pictures.ts';
import { outlined } from '../pills.ts';
import { write } from '../texts.ts';

type Context = CanvasRenderingContext2D;

export interface Banner {
  text: string;
  colour: string;
  /** A second, smaller line. */
  more?: string;
  /** The player's sign, at its left end. */
  draw?(c: Context, x: number, y: number, size: number): void;
}

const stamp = stamps(8, 60);
/** Shares of its time. */
const [IN, OUT] = [0.26, 0.74] as const;

/** `age` and `lasts` are seconds. It comes to rest in the middle of the canvas, or at that point. */
export function drawBanner(
  c: Context,
  banner: Banner,
  age: number,
  lasts: number,
  { x, y }: Point = { x: Kit.W / 2, y: Kit.H / 2 },
): void {
  if (age >= lasts) return;
  const { W, H } = Kit;
  const { text, colour, more, draw } = banner;
  const u = Math.min(W / 1200, H / 1080, (1.4 * Math.min(W, H)) / 1080);
  const [w, h] = [Math.min(0.92 * W, 980 * u), (more ? 176 : 150) * u];
  const come = Kit.ease.back(Math.min(1, age / (IN * lasts)));
  const gone = Kit.clamp((age / lasts - OUT) / (1 - OUT), 0, 1);
  c.save();
  c.globalAlpha *= 1 - gone;
  c.translate(x - (1 - come) * 0.6 * W + gone * 0.4 * W, y);
  c.rotate(-0.028);
  stamp(c, colour, { x: -w / 2, y: -h / 2, w, h }, (p) => {
    castShadow(p, 'rgba(0,0,0,0.5)', 36, 14);
    Kit.roundRect(p, 0, 0, w, h, 0.28 * h);
    p.fillStyle = downward(p, 0, h, { 0: Kit.shade(colour, 0.22), 1: Kit.shade(colour, -0.4) });
    p.fill();
    p.shadowColor = 'transparent';
    p.lineWidth = 6 * u;
    p.strokeStyle = '#fff';
    p.stroke();
  });
  const side = draw ? 0.7 * h : 0;
  draw?.(c, -w / 2 + 0.62 * h, 0, side);
  const [middle, room] = [0.35 * side, 0.9 * w - 1.5 * side];
  outlined(c, text, middle, more ? -0.14 * h : 0.02 * h, 80 * u, { top: '#fff', bottom: '#fff2c4', room });
  if (more) write(c, more, middle, 0.28 * h, { size: 34 * u, room });
  c.restore();
}
