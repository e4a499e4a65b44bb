// The cast's six faces: light strokes on a dark screen, drawn anew with every frame so that they can blink and look.

import { oval } from './measures.ts';

type Context = CanvasRenderingContext2D;

export type Face = 'smile' | 'joy' | 'think' | 'sly' | 'worry' | 'shock';

/** Where the eyes look: each part from −1 to 1. */
export interface Gaze {
  x: number;
  y: number;
}

const LIGHT = '#eafcff';
const [PUPIL, TONGUE] = ['#0d2236', '#ff6b84'];
const EYE = 26;

interface Features {
  /** Half the height of an open eye; without it the eyes are laughing arcs. */
  eye?: number;
  /** Each brow from its outer to its inner end, with the height of its bow: y of both ends and of the middle. */
  brows: readonly (readonly [outer: number, middle: number, inner: number])[];
  mouth(c: Context): void;
}

function line(c: Context, points: readonly number[]): void {
  const [x = 0, y = 0, ...rest] = points;
  c.beginPath();
  c.moveTo(x, y);
  for (let k = 0; k + 3 < rest.length; k += 4) {
    c.quadraticCurveTo(
      rest[k] as number,
      rest[k + 1] as number,
      rest[k + 2] as number,
      rest[k + 3] as number,
    );
  }
  c.stroke();
}

function laughing(c: Context): void {
  c.beginPath();
  c.moveTo(-22, 17);
  c.quadraticCurveTo(0, 21, 22, 14);
  c.bezierCurveTo(21, 48, -17, 50, -22, 17);
  c.fill();
  c.save();
  c.clip();
  c.fillStyle = TONGUE;
  oval(c, 1, 45, 14, 10);
  c.fill();
  c.restore();
}

const FACES: Readonly<Record<Face, Features>> = {
  smile: {
    eye: 14,
    brows: [
      [-24, -30, -27],
      [-24, -30, -27],
    ],
    mouth: (c) => line(c, [-17, 23, 0, 39, 17, 23]),
  },
  joy: { brows: [], mouth: laughing },
  think: {
    eye: 13,
    brows: [
      [-26, -28, -20],
      [-29, -35, -29],
    ],
    mouth: (c) => line(c, [-13, 31, 1, 28, 15, 24]),
  },
  sly: {
    eye: 12,
    brows: [
      [-30, -31, -18],
      [-30, -31, -18],
    ],
    mouth: (c) => line(c, [-17, 25, 3, 44, 21, 16]),
  },
  worry: {
    eye: 15,
    brows: [
      [-20, -31, -32],
      [-20, -31, -32],
    ],
    mouth: (c) => line(c, [-18, 31, -10, 19, -1, 28, 8, 36, 18, 25]),
  },
  shock: {
    eye: 18,
    brows: [
      [-29, -37, -35],
      [-29, -37, -35],
    ],
    mouth(c) {
      oval(c, 0, 33, 8, 11);
      c.fill();
    },
  },
};

/** The middle between the eyes is at (0, 0); `open` is 0 in the middle of a blink. */
export function drawFace(c: Context, face: Face, gaze: Gaze, open: number): void {
  const { eye, brows, mouth } = FACES[face];
  // The whole face turns a little to where it looks.
  c.translate(5 * gaze.x, 3 * gaze.y);
  c.strokeStyle = c.fillStyle = LIGHT;
  c.lineCap = c.lineJoin = 'round';
  c.lineWidth = 6;
  for (const [index, [outer, middle, inner]] of brows.entries()) {
    const side = index ? 1 : -1;
    line(c, [side * (EYE + 13), outer, side * EYE, middle - 3, side * (EYE - 12), inner]);
  }
  for (const side of [-1, 1]) {
    if (!eye) {
      line(c, [side * EYE - 13, 5, side * EYE, -20, side * EYE + 13, 5]);
      continue;
    }
    oval(c, side * EYE, 0, 10.5, Math.max(2, eye * open));
    c.fill();
    if (open < 0.5) continue;
    const [x, y] = [side * EYE + 4.2 * gaze.x, (eye - 8.5) * gaze.y];
    c.fillStyle = PUPIL;
    oval(c, x, y, 6, 7.5 * open);
    c.fill();
    c.fillStyle = '#fff';
    oval(c, x - 1.8, y - 3, 2, 2.3);
    c.fill();
    c.fillStyle = LIGHT;
  }
  mouth(c);
}
