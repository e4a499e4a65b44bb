// Confetti for a right answer: it is shot up at both sides and falls behind the card and the people.

import { rng } from '../base/chance.ts';
import type { Layout } from './layout.ts';

const COLOURS = ['#6ff09a', '#52dcff', '#ff5f9e', '#ffbe2e', '#ffffff'] as const;
const random = rng(77);
const between = (low: number, high: number) => low + (high - low) * random();

/** Places in shares of the window, speeds in its heights a second. */
const PIECES = Array.from({ length: 130 }, (_, index) => {
  const side = index % 2 ? 1 : -1;
  return {
    x: side < 0 ? between(-0.01, 0.06) : between(0.94, 1.01),
    y: between(0.46, 0.62),
    vx: -side * between(-0.1, index % 5 ? 0.7 : 2.4),
    vy: -between(0.5, 2.5),
    fall: between(0.1, 0.24),
    turn: between(0, 6),
    spin: between(2, 7),
    size: between(0.009, 0.014),
    colour: COLOURS[index % COLOURS.length]!,
  };
});

/** How soon the air has slowed a piece down. */
const DRAG = 2.6;

export function drawPaper(c: CanvasRenderingContext2D, { W, H }: Layout, age: number): void {
  c.save();
  const { a: k, e, f } = c.getTransform();
  const flown = (1 - Math.exp(-DRAG * age)) / DRAG;
  for (const { x, y, vx, vy, fall, turn, spin, size, colour } of PIECES) {
    const px = x * W + vx * flown * H + 0.012 * H * Math.sin(4 * age + turn);
    const py = (y + vy * flown + fall * age) * H;
    const angle = turn + spin * age;
    const thin = Math.max(0.25, Math.abs(Math.cos(1.7 * angle)));
    const [cos, sin] = [k * Math.cos(angle), k * Math.sin(angle)];
    c.setTransform(cos * thin, sin * thin, -sin, cos, e + k * px, f + k * py);
    c.fillStyle = colour;
    c.fillRect(-0.6 * size * H, -0.4 * size * H, 1.2 * size * H, 0.8 * size * H);
  }
  c.restore();
}
