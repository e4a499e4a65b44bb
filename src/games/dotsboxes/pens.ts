// What felt pens leave on the paper, and the pens themselves. All of it is painted once and copied.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(90);
export const clearPens = (): void => kept.clear();

/** A stroke from dot to dot has room round it for its ends: so many cells long and wide. */
export const STROKE = { long: 1.2, wide: 0.2 };
/** No two strokes in a row are quite the same. */
const HANDS = 3;

/** From left to right, or from top to bottom. */
export function stroke(colour: string, across: boolean, cell: number, hand: number): HTMLCanvasElement {
  const [long, wide] = [Math.round(STROKE.long * cell), Math.round(STROKE.wide * cell)];
  const [w, h] = across ? [long, wide] : [wide, long];
  const way = hand % HANDS;
  return kept.get(`stroke ${colour} ${across} ${way}`, w, h, (p) => {
    if (!across) p.transform(0, 1, 1, 0, 0, 0);
    const bend = [0.012, -0.014, 0.006][way]! * cell;
    const draw = (width: number, ink: string, aside = 0) => {
      const y = wide / 2 + aside * cell;
      p.beginPath();
      p.moveTo(long / 2 - 0.5 * cell, y + 0.4 * bend);
      p.bezierCurveTo(
        long / 2 - 0.2 * cell,
        y - 2 * bend,
        long / 2 + 0.15 * cell,
        y + 2 * bend,
        long / 2 + 0.5 * cell,
        y,
      );
      p.lineWidth = width * cell;
      p.strokeStyle = ink;
      p.stroke();
    };
    p.lineCap = 'round';
    draw(0.125, Kit.rgba(Kit.shade(colour, 0.6), 0.5));
    draw(0.104, Kit.shade(colour, -0.28));
    draw(0.076, colour);
    draw(0.026, Kit.rgba(Kit.shade(colour, 0.5), 0.55), -0.016);
    draw(0.012, Kit.rgba(Kit.shade(colour, -0.3), 0.4), 0.022);
  });
}

/** A box coloured in by hand, with its owner's letter. */
export function colouredBox(side: number, colour: string, letter: string, hand: number): HTMLCanvasElement {
  const way = hand % HANDS;
  return kept.get(`box ${colour} ${letter} ${way}`, side, side, (p) => {
    const random = rng(21 + way);
    const { shade, rgba } = Kit;
    const [from, to] = [0.085 * side, 0.915 * side];
    const wobble = () => 0.02 * side * (random() - 0.5);
    p.beginPath();
    for (const [ax, ay, bx, by] of [
      [from, from, to, from],
      [to, from, to, to],
      [to, to, from, to],
      [from, to, from, from],
    ] as const) {
      for (let step = 0; step < 9; step += 1) {
        p.lineTo(ax + ((bx - ax) * step) / 9 + wobble(), ay + ((by - ay) * step) / 9 + wobble());
      }
    }
    p.closePath();
    p.fillStyle = withStops(p.createLinearGradient(0, 0, side, side), {
      0: shade(colour, 0.14),
      1: shade(colour, -0.12),
    });
    p.fill();
    p.save();
    p.clip();
    // To and fro with the pen: where strokes overlap it is darker, and a little paper shows between some.
    p.lineCap = 'round';
    for (let at = -0.1; at < 2.1; at += 0.052) {
      const [aside, light] = [0.02 * (random() - 0.5), random()];
      p.beginPath();
      p.moveTo((at + aside) * side, -0.05 * side);
      p.lineTo((at - 1.1 - aside) * side, 1.05 * side);
      p.lineWidth = (0.012 + 0.022 * random()) * side;
      p.strokeStyle =
        light < 0.62
          ? rgba(shade(colour, -0.34), 0.15 + 0.24 * random())
          : rgba(shade(colour, 0.62), 0.2 + 0.3 * random());
      p.stroke();
    }
    p.restore();
    p.font = `700 ${0.6 * side}px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    p.lineWidth = 0.13 * side;
    p.strokeStyle = shade(colour, -0.5);
    p.strokeText(letter, side / 2, 0.54 * side);
    p.fillStyle = '#fff';
    p.fillText(letter, side / 2, 0.54 * side);
  });
}

/** Its tip is at (0, 0), the rest lies to the right. */
function paintPen(c: Context, colour: string, long: number): void {
  const { shade } = Kit;
  const r = 0.068 * long;
  const rounded = (light: string, middle: string, dark: string) =>
    downward(c, -r, r, { 0: middle, 0.26: light, 0.6: middle, 1: dark });
  const ink = rounded(shade(colour, 0.45), colour, shade(colour, -0.45));
  const part = (from: number, to: number, thick: number, fill: string | CanvasGradient, corner = 0) => {
    c.beginPath();
    c.roundRect(from * long, -thick * r, (to - from) * long, 2 * thick * r, [0, corner * r, corner * r, 0]);
    c.fillStyle = fill;
    c.fill();
  };
  c.beginPath();
  c.moveTo(0, -0.1 * r);
  c.lineTo(0.105 * long, -0.62 * r);
  c.lineTo(0.105 * long, 0.62 * r);
  c.lineTo(0, 0.1 * r);
  c.fillStyle = rounded('#ffffff', '#dfe5ee', '#8b95a6');
  c.fill();
  c.beginPath();
  c.arc(0.012 * long, 0, 0.2 * r, 0, 2 * Math.PI);
  c.fillStyle = shade(colour, -0.15);
  c.fill();
  part(0.1, 0.225, 0.86, ink);
  part(0.215, 0.74, 1, rounded('#ffffff', '#f1f3f8', '#a9b2c2'));
  part(0.3, 0.62, 0.27, shade(colour, 0.05), 0.2);
  part(0.725, 1, 1, ink, 0.62);
  part(0.725, 0.745, 1, 'rgba(0,0,0,0.22)');
  part(0.77, 0.95, 0.14, 'rgba(255,255,255,0.32)', 0.14);
}

/** Under a word: a stroke as long as the pen has come, from 0 to 1, and the pen itself until it is done. */
export function underline(c: Context, colour: string, from: number, to: number, y: number, k: number): void {
  const [long, wide] = [to - from, 0.022 * (to - from) + 5];
  const end = from + long * Math.min(1, k);
  c.lineCap = 'round';
  for (const [thick, ink] of [
    [1, Kit.shade(colour, -0.3)],
    [0.66, Kit.shade(colour, 0.22)],
  ] as const) {
    c.beginPath();
    for (let x = from; x <= end; x += 6) c.lineTo(x, y + 0.3 * wide * Math.sin((9 * (x - from)) / long));
    c.lineWidth = thick * wide;
    c.strokeStyle = ink;
    c.stroke();
  }
  if (k >= 1.4) return;
  const { picture, x, y: tip } = pen(colour, Math.round(0.6 * long));
  c.globalAlpha = Kit.clamp((1.4 - k) / 0.3, 0, 1);
  copy(c, picture, end - x, y - tip);
  c.globalAlpha = 1;
}

/** Radians below the horizon, where the hand is that holds it. */
const SLANT = 0.7;

export interface Pen {
  picture: HTMLCanvasElement;
  /** Where its tip is in the picture. */
  x: number;
  y: number;
}

/** A pen that writes; with `up` it stands with its tip below. */
export function pen(colour: string, long: number, up = false): Pen {
  const margin = Math.round(0.12 * long);
  const [w, h] = up ? [0.34 * long, 1.1 * long] : [0.8 * long + 2 * margin, 0.7 * long + 2 * margin];
  const [x, y] = up ? [0.15 * long, 1.05 * long] : [margin, margin];
  const picture = kept.get(`pen ${colour} ${up}`, w, h, (p) => {
    castShadow(p, 'rgba(0,20,30,0.5)', 0.05 * long, 0.035 * long);
    p.translate(x, y);
    p.rotate(up ? -Math.PI / 2 + 0.04 : SLANT);
    // One shadow for the whole pen, not for each of its parts.
    p.beginPath();
    p.roundRect(0.1 * long, -0.06 * long, 0.88 * long, 0.12 * long, 0.04 * long);
    p.fill();
    p.shadowColor = 'transparent';
    paintPen(p, colour, long);
  });
  return { picture, x, y };
}
