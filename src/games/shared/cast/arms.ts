// The cast's arms: bent tubes from the case to a white glove that is painted once.

import { downward } from '../../base/gradients.ts';
import { clamp } from '../../base/numbers.ts';
import type { Point } from '../../kit/input.ts';
import { oval } from './measures.ts';

type Context = CanvasRenderingContext2D;

/**
 * What both hands do: hang at the sides, lie before the figure on a table, go up with joy (straight
 * up where something stands beside it), hold the head, or ask who could have known.
 */
export type Pose = 'down' | 'table' | 'up' | 'straight' | 'head' | 'shrug';

/** From the shoulder: outwards and downwards, in units. */
export const POSES: Readonly<Record<Pose, Point>> = {
  down: { x: 44, y: 62 },
  table: { x: 46, y: 92 },
  up: { x: 66, y: -138 },
  straight: { x: 8, y: -150 },
  head: { x: 2, y: -134 },
  shrug: { x: 72, y: -22 },
};

/** Room for a glove, its wrist at (0, 0) and its fingers upwards. */
export const GLOVE = { x: -32, y: -48, w: 64, h: 60 };

/** The thumb points to the right. */
export function paintGlove(c: Context, colour: string): void {
  const white = downward(c, -42, 0, { 0: '#fffdf6', 0.6: '#fbf0dc', 1: '#dcc6a6' });
  c.strokeStyle = '#6d4a42';
  c.lineWidth = 2.6;
  c.fillStyle = white;
  oval(c, 18, -16, 7, 11, 0.5);
  c.fill();
  c.stroke();
  oval(c, 0, -22, 19.5, 20);
  c.fill();
  c.stroke();
  c.lineWidth = 2.2;
  c.lineCap = 'round';
  for (const x of [-7, 0, 7]) {
    c.beginPath();
    c.moveTo(x, -38 + 0.12 * x * x * 0.3);
    c.lineTo(0.92 * x, -27);
    c.stroke();
  }
  Kit.roundRect(c, -15, -5, 30, 10, 3.5);
  c.fillStyle = colour;
  c.fill();
  c.lineWidth = 2.6;
  c.strokeStyle = Kit.shade(colour, -0.62);
  c.stroke();
}

/** Draws the arm of one side and returns the way its hand points. */
export function drawArm(c: Context, colour: string, side: number, from: Point, hand: Point): number {
  const out = side * (hand.x - from.x);
  const far = clamp((out - 80) / 60, 0, 1);
  const near = clamp(1 - out / 50, 0, 1);
  const down = Math.sign(hand.y - from.y) || 1;
  // The elbow: away from the body when the hand is near it, on the straight way when the hand reaches far.
  const elbow = {
    x: hand.x + side * (34 * near - 44 * far),
    y: hand.y - down * (46 * (1 - far) + 6 * far),
  };
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(from.x, from.y);
  c.bezierCurveTo(from.x + side * (34 + 26 * near), from.y, elbow.x, elbow.y, hand.x, hand.y);
  for (const [width, ink] of [
    [23, Kit.shade(colour, -0.7)],
    [17, Kit.shade(colour, -0.42)],
    [5, Kit.shade(colour, -0.22)],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
  return Math.atan2(hand.y - elbow.y, hand.x - elbow.x) + Math.PI / 2;
}
