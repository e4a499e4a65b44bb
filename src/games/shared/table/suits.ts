// The four suits as shapes.
import { withStops } from '../../base/gradients.ts';
import { isRed, type Suit } from './deck.ts';

type Context = CanvasRenderingContext2D;

export const INK = { red: '#d6193a', black: '#161c30' } as const;
export const inkOf = (suit: Suit): string => (isRed(suit) ? INK.red : INK.black);

const disc = (x: number, y: number, r: number) =>
  `M${x + r} ${y}a${r} ${r} 0 1 1 ${-2 * r} 0a${r} ${r} 0 1 1 ${2 * r} 0`;

/**
 * Within a circle of radius 1 round (0, 0), as paths for a canvas or a vector drawing. All go round with the clock: where
 * parts overlap, nothing is cut out.
 */
export const SHAPES: Readonly<Record<Suit, string>> = {
  0: 'M0-.42C1-1.1 1.3.05 0 .95C-1.3.05-1-1.1 0-.42',
  1: 'M0-1Q.32-.32.78 0Q.32.32 0 1Q-.32.32-.78 0Q-.32-.32 0-1',
  2: `${disc(0, -0.45, 0.42)}${disc(-0.5, 0.14, 0.42)}${disc(0.5, 0.14, 0.42)}${disc(0, 0, 0.24)}M.1 0Q.06.7.42 1L-.42 1Q-.06.7-.1 0`,
  3: 'M0-1C.3-.55 1.15-.15.95.35C.8.75.3.72.08.42Q.15.82.42 1L-.42 1Q-.15.82-.08.42C-.3.72-.8.75-.95.35C-1.15-.15-.3-.55 0-1',
};

/** Round that point, in the fill of the context. */
export function drawSuit(c: Context, suit: Suit, x: number, y: number, r: number): void {
  c.save();
  c.translate(x, y);
  c.scale(r, r);
  c.fill(new Path2D(SHAPES[suit]));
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
