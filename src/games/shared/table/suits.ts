// The four suits as shapes.
import { withStops } from '../gradients.ts';
import { isRed, type Suit } from './deck.ts';

type Context = CanvasRenderingContext2D;

export const INK = { red: '#d6193a', black: '#161c30' } as const;
export const inkOf = (suit: Suit): string => (isRed(suit) ? INK.red : INK.black);

const disc = (c: Context, x: number, y: number, r: number) => {
  c.moveTo(x + r, y);
  c.arc(x, y, r, 0, 2 * Math.PI);
};

/** Within a circle of radius 1. All go round with the clock: where parts overlap, nothing is cut out. */
const OUTLINES: Readonly<Record<Suit, (c: Context) => void>> = {
  0(c) {
    c.moveTo(0, -0.42);
    c.bezierCurveTo(1, -1.1, 1.3, 0.05, 0, 0.95);
    c.bezierCurveTo(-1.3, 0.05, -1, -1.1, 0, -0.42);
  },
  1(c) {
    c.moveTo(0, -1);
    c.quadraticCurveTo(0.32, -0.32, 0.78, 0);
    c.quadraticCurveTo(0.32, 0.32, 0, 1);
    c.quadraticCurveTo(-0.32, 0.32, -0.78, 0);
    c.quadraticCurveTo(-0.32, -0.32, 0, -1);
  },
  2(c) {
    disc(c, 0, -0.45, 0.42);
    disc(c, -0.5, 0.14, 0.42);
    disc(c, 0.5, 0.14, 0.42);
    disc(c, 0, 0, 0.24);
    c.moveTo(0.1, 0);
    c.quadraticCurveTo(0.06, 0.7, 0.42, 1);
    c.lineTo(-0.42, 1);
    c.quadraticCurveTo(-0.06, 0.7, -0.1, 0);
  },
  3(c) {
    c.moveTo(0, -1);
    c.bezierCurveTo(0.3, -0.55, 1.15, -0.15, 0.95, 0.35);
    c.bezierCurveTo(0.8, 0.75, 0.3, 0.72, 0.08, 0.42);
    c.quadraticCurveTo(0.15, 0.82, 0.42, 1);
    c.lineTo(-0.42, 1);
    c.quadraticCurveTo(-0.15, 0.82, -0.08, 0.42);
    c.bezierCurveTo(-0.3, 0.72, -0.8, 0.75, -0.95, 0.35);
    c.bezierCurveTo(-1.15, -0.15, -0.3, -0.55, 0, -1);
  },
};

/** Round that point, in the fill of the context. */
export function drawSuit(c: Context, suit: Suit, x: number, y: number, r: number): void {
  c.save();
  c.translate(x, y);
  c.scale(r, r);
  c.beginPath();
  OUTLINES[suit](c);
  c.fill();
  c.restore();
}

/** In the suit's own colour, lit from the upper left. */
export function inkSuit(c: Context, suit: Suit, x: number, y: number, r: number): void {
  const ink = inkOf(suit);
  const { shade } = Kit;
  c.fillStyle = withStops(c.createLinearGradient(x - r, y - r, x + r, y + r), {
    0: shade(ink, isRed(suit) ? 0.25 : 0.16),
    0.6: ink,
    1: shade(ink, -0.3),
  });
  drawSuit(c, suit, x, y, r);
}
