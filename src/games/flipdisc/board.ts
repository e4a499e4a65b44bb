// The board: felt in a frame of walnut.

import { rng } from '../base/chance.ts';
import { sideways, withStops } from '../base/gradients.ts';
import { paintFrame } from '../shared/boards/wood.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { N } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** The frame's width, in squares, and the room round it for its shadow. */
export const FRAME = 0.42;
const AROUND = 0.5;
const WALNUT = { light: '#9c6234', dark: '#4a2712' } as const;

/**
 * Half of them are light and half dark, so each ink gets 4500 short strokes.
 */
const SPECKS = 9000;

function paintFelt(c: Context, S: number, cell: number): void {
  // The dark rectangle goes down first and is larger by this much on every side, so the felt
  // painted over it leaves a thin dark rim.
  const lip = 0.06 * cell;
  c.fillStyle = '#20140a';
  c.fillRect(-lip, -lip, S + 2 * lip, S + 2 * lip);
  c.fillStyle = withStops(c.createRadialGradient(0.4 * S, 0.35 * S, 0, 0.45 * S, 0.42 * S, 0.85 * S), {
    0: '#2fae6c',
    0.5: '#218f56',
    1: '#136b3f',
  });
  c.fillRect(0, 0, S, S);
  const random = rng(8);
  for (const ink of ['rgba(255,255,220,0.07)', 'rgba(0,30,12,0.13)']) {
    c.strokeStyle = ink;
    c.lineWidth = 1;
    // All specks of one ink share a path and are stroked once, so where two of them cross the
    // transparent ink does not add up.
    c.beginPath();
    for (let speck = 0; speck < SPECKS / 2; speck += 1) {
      // Seven radians is a little more than a full turn, so a speck can point in any direction.
      const [x, y, turn] = [S * random(), S * random(), 7 * random()];
      c.moveTo(x, y);
      c.lineTo(x + 3 * Math.cos(turn), y + 3 * Math.sin(turn));
    }
    c.stroke();
  }
}

function paintLines(c: Context, S: number, cell: number): void {
  for (const [ink, width, shift] of [
    ['rgba(4,44,22,0.85)', Math.max(2, 0.028 * cell), 0],
    ['rgba(190,255,210,0.2)', 1, 0.022 * cell],
  ] as const) {
    c.strokeStyle = ink;
    c.lineWidth = width;
    c.beginPath();
    for (let line = 1; line < N; line += 1) {
      const at = line * cell + shift;
      c.moveTo(at, 0);
      c.lineTo(at, S);
      c.moveTo(0, at);
      c.lineTo(S, at);
    }
    c.stroke();
  }
  c.fillStyle = '#06351b';
  for (const x of [2, 6]) {
    for (const y of [2, 6]) {
      c.beginPath();
      c.arc(x * cell, y * cell, 0.065 * cell, 0, 2 * Math.PI);
      c.fill();
    }
  }
  // The frame throws its shadow on the felt.
  const deep = 0.2 * cell;
  const shade = { 0: 'rgba(0,20,8,0.55)', 1: 'rgba(0,20,8,0)' };
  c.fillStyle = sideways(c, 0, 0.7 * deep, shade);
  c.fillRect(0, 0, deep, S);
  // After this quarter turn x runs down the board and y to the left, so the strip from −S to 0
  // covers the top edge. The turn is not undone here: anything painted later in the board's
  // coordinates would land elsewhere, so the lines have to stay the last step of makeBoard.
  c.rotate(Math.PI / 2);
  c.fillStyle = sideways(c, 0, deep, shade);
  c.fillRect(0, -S, deep, S);
}

/** With the corner of the first square at (0, 0). */
export function makeBoard(cell: number): Slab {
  const S = N * cell;
  return slab(S, S, Math.ceil((FRAME + AROUND) * cell), (c) => {
    paintFrame(c, cell, FRAME * cell, rng(7), WALNUT);
    paintFelt(c, S, cell);
    paintLines(c, S, cell);
  });
}
