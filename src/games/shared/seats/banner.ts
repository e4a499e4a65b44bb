// A line that slides in over the game, stays a moment and slides out: whose turn it is, for instance.

import { downward } from '../../base/gradients.ts';
import { castShadow, copy, pictures } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';

type Context = CanvasRenderingContext2D;

export interface Banner {
  text: string;
  colour: string;
  /** A second, smaller line. */
  more?: string;
  /** The player's sign, at its left end. */
  draw?(c: Context, x: number, y: number, size: number): void;
}

/** Radians. */
const TURN = -0.028;
const MARGIN = 60;
/** A small banner's second line is larger than its share: it would be hard to read. */
const SMALL_LINE = 1.35;
/** Shares of its time. */
const [IN, OUT] = [0.26, 0.74] as const;

/** Painted once, turned as it is: a turned picture takes ten times as long to copy as a straight one. */
const kept = pictures(12);

/** `small` is the unit of the second line. */
function paint(
  c: Context,
  { text, colour, more, draw }: Banner,
  w: number,
  h: number,
  u: number,
  small: number,
): void {
  castShadow(c, 'rgba(0,0,0,0.5)', 36, 14);
  Kit.roundRect(c, -w / 2, -h / 2, w, h, 0.28 * h);
  c.fillStyle = downward(c, -h / 2, h / 2, { 0: Kit.shade(colour, 0.22), 1: Kit.shade(colour, -0.4) });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 6 * u;
  c.strokeStyle = '#fff';
  c.stroke();
  const side = draw ? 0.7 * h : 0;
  draw?.(c, -w / 2 + 0.62 * h, 0, side);
  const [middle, room] = [0.35 * side, 0.9 * w - 1.5 * side];
  outlined(c, text, middle, more ? -0.14 * h : 0.02 * h, 80 * u, { top: '#fff', bottom: '#fff2c4', room });
  if (more) write(c, more, middle, 0.28 * h, { size: 34 * small, room });
}

/**
 * `age` and `lasts` are seconds. Its middle comes to rest at that point, where it must not hide what the last move did:
 * `unit` makes it smaller where there is little room, in page pixels for 1 / 150 of its height.
 */
export function drawBanner(
  c: Context,
  banner: Banner,
  age: number,
  lasts: number,
  { x, y }: Point,
  unit = 0,
): void {
  if (age >= lasts) return;
  const { W, H } = Kit;
  const { text, colour, more } = banner;
  const u = unit || Math.min(W / 1200, H / 1080, (1.4 * Math.min(W, H)) / 1080);
  const [w, h] = [Math.min(0.92 * W, 980 * u), (more ? 176 : 150) * u];
  const [wide, high] = [w + 2 * MARGIN, h + Math.abs(TURN) * w + 2 * MARGIN];
  const made = kept.get(`${text} ${more} ${colour}`, wide, high, (p) => {
    p.translate(wide / 2, high / 2);
    p.rotate(TURN);
    paint(p, banner, w, h, u, unit ? SMALL_LINE * u : u);
  });
  const come = Kit.ease.back(Math.min(1, age / (IN * lasts)));
  const gone = Kit.clamp((age / lasts - OUT) / (1 - OUT), 0, 1);
  const { globalAlpha } = c;
  c.globalAlpha = globalAlpha * (1 - gone);
  copy(c, made, x - (1 - come) * 0.6 * W + gone * 0.4 * W - wide / 2, y - high / 2);
  c.globalAlpha = globalAlpha;
}
