// What shots leave on the water, the crosshairs, the shell in the air and the rings where it fell.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { centreOf, type Layout } from './layout.ts';
import { AIM_S, type Match, RING_S, SHELL_S } from './match.ts';
import type { Mark, Square } from './rules.ts';

/**
 * Draws everything that shots add to the two seas, afresh for each frame and without changing the
 * match. Lasting marks come from a side's list and flicker with t; the threat, the shell and the
 * rings get their progress from the match's time less the moment they began. Soft balls of light
 * are kept as pictures and copied, while the rest is drawn as paths. Sea 0 and 1 are places on the
 * screen, so callers must first turn a side into a place.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(12);

/** A soft ball of light or smoke, with its middle at that point. */
function puff(
  c: Context,
  key: string,
  x: number,
  y: number,
  r: number,
  stops: Readonly<Record<number, string>>,
): void {
  // The stops are no part of what get is told, so a key must stay with one set of colours, as
  // 'fire' does with FIRE.
  const made = kept.get(key, 2 * r, 2 * r, (p) => {
    p.fillStyle = withStops(p.createRadialGradient(r, r, 0, r, r, r), stops);
    // Fills the square's corners too. They take the last stop, which must be fully clear or the
    // square would show.
    p.fillRect(0, 0, 2 * r, 2 * r);
  });
  copy(c, made, x - r, y - r);
}

const FIRE = { 0: '#fff6b0', 0.3: '#ffc23a', 0.6: 'rgba(255,110,20,0.95)', 1: 'rgba(200,20,0,0)' } as const;
const HAZE = { 0: 'rgba(255,150,40,0.55)', 1: 'rgba(255,110,20,0)' } as const;
const SMOKE = { 0: 'rgba(70,74,86,0.8)', 1: 'rgba(70,74,86,0)' } as const;
const DROP = { 0: '#ffffff', 0.7: '#cfe9ff', 1: 'rgba(160,210,250,0)' } as const;

export function drawMarks(c: Context, layout: Layout, sea: 0 | 1, marks: readonly Mark[], t: number): void {
  const { cell, S } = layout;
  // Rounded, as the side divided by the cell may miss the whole number by a hair.
  const size = Math.round(S / cell);
  for (const [index, mark] of marks.entries()) {
    if (!mark) continue;
    // The marks run row by row: with a size of 10, index 37 is column 7, row 3.
    const [column, row] = [index % size, Math.floor(index / size)];
    const { x, y } = centreOf(layout, sea, { x: column, y: row });
    if (mark === 'miss') {
      c.beginPath();
      c.arc(x, y, 0.3 * cell, 0, 2 * Math.PI);
      c.lineWidth = 2;
      c.strokeStyle = 'rgba(255,255,255,0.38)';
      c.stroke();
      puff(c, 'drop', x, y, 0.18 * cell, DROP);
      continue;
    }
    // Between 0.7 and 1. Column and row shift the swing, so that neighbouring fires don't flicker
    // together.
    const flicker = 0.85 + 0.15 * Math.sin(12 * t + 3 * column + 7 * row);
    c.globalAlpha = flicker;
    puff(c, 'haze', x, y, 0.5 * cell, HAZE);
    c.globalAlpha = 1;
    // The flame's tip leans and jumps.
    const top = y - (0.42 + 0.1 * Math.sin(9 * t + column)) * cell;
    c.beginPath();
    c.moveTo(x - 0.17 * cell, y + 0.06 * cell);
    c.quadraticCurveTo(x - 0.14 * cell, y - 0.2 * cell, x + 0.05 * cell * Math.sin(7 * t + row), top);
    c.quadraticCurveTo(x + 0.16 * cell, y - 0.18 * cell, x + 0.17 * cell, y + 0.06 * cell);
    c.closePath();
    c.fillStyle = '#ff9a1f';
    c.fill();
    puff(c, 'fire', x, y, 0.3 * cell, FIRE);
    // A hit only burns; a sunk ship smokes as well.
    if (mark !== 'sunk') continue;
    // Runs from 0 to 1 over and over. The smoke climbs with it and is clear by the end, so it's
    // gone before it starts again from below.
    const rise = (0.6 * t + 0.3 * column) % 1;
    c.globalAlpha = 0.75 * (1 - rise);
    puff(
      c,
      'smoke',
      x + 0.1 * cell * Math.sin(3 * t + column),
      y - (0.45 + 0.4 * rise) * cell,
      0.22 * cell,
      SMOKE,
    );
    c.globalAlpha = 1;
  }
}

function crosshair(c: Context, { x, y }: Point, r: number, cell: number, colour: string): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  for (const [dx, dy] of [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
  ] as const) {
    // Each arm is a line of its own from inside the ring to outside it, in the same path, so both
    // strokes below cover ring and arms.
    c.moveTo(x + 0.5 * r * dx, y + 0.5 * r * dy);
    c.lineTo(x + 1.3 * r * dx, y + 1.3 * r * dy);
  }
  // Dark round light, so that it shows on water and on fire.
  c.lineCap = 'round';
  c.lineWidth = 0.15 * cell;
  c.strokeStyle = 'rgba(0,14,34,0.55)';
  c.stroke();
  // At least 3 pixels, so that it stays visible when squares are small.
  c.lineWidth = Math.max(3, 0.08 * cell);
  c.strokeStyle = colour;
  c.stroke();
}

/** `shake` is how far it stands aside: a refused shot. */
export function drawAim(
  c: Context,
  layout: Layout,
  square: Square,
  t: number,
  isBad: boolean,
  shake: number,
): void {
  const { seas, cell, S, u } = layout;
  const { x: left, y: top } = seas[1];
  c.fillStyle = 'rgba(255,255,255,0.09)';
  // The bands over the row and column stay put; a refused shot shakes only the crosshair.
  c.fillRect(left, top + square.y * cell, S, cell);
  c.fillRect(left + square.x * cell, top, cell, S);
  const { x, y } = centreOf(layout, 1, square);
  const r = (0.42 + 0.025 * (1 + Math.sin(7 * t))) * cell;
  crosshair(c, { x: x + shake, y }, r, cell, isBad ? '#ff4d5e' : '#ffe14d');
  // In the last row the name goes above the square, as below it would leave the sea. The tenth of
  // a cell allows for rounding.
  const isLast = (square.y + 1) * cell >= S - 0.1 * cell;
  // Column 2 and row 4 give C5. There are ten letters, so x must lie from 0 to 9.
  const name = `${'ABCDEFGHIJ'[square.x]}${square.y + 1}`;
  outlined(c, name, x, y + (isLast ? -0.82 : 0.82) * cell, 0.46 * u, { bottom: '#fff' });
}

/** The computer's, on its way over the viewer's own sea. */
export function drawThreat(c: Context, layout: Layout, sea: 0 | 1, { aiming, time }: Match): void {
  if (!aiming) return;
  // Arrives after 0.8 of AIM_S, 0.6 of 0.75 s, and then rests on its target.
  const k = Kit.ease.inOut(Math.min(1, (time - aiming.since) / (0.8 * AIM_S)));
  const [a, b] = [centreOf(layout, sea, aiming.from), centreOf(layout, sea, aiming.to)];
  const at = { x: Kit.lerp(a.x, b.x, k), y: Kit.lerp(a.y, b.y, k) };
  crosshair(c, at, 0.42 * layout.cell, layout.cell, '#ff4d5e');
}

export function drawShell(c: Context, layout: Layout, { shell, time }: Match, sea: 0 | 1): void {
  if (!shell) return;
  const { seas, S, u } = layout;
  const k = Math.min(1, (time - shell.since) / SHELL_S);
  // Flies from the middle of the other sea to the square that it's fired at.
  const from = seas[sea ? 0 : 1];
  const to = centreOf(layout, sea, shell.to);
  const [x, y] = [Kit.lerp(from.x + S / 2, to.x, k), Kit.lerp(from.y + S / 2, to.y, k)];
  const high = Math.sin(Math.PI * k);
  const r = u * (0.22 + 0.15 * high);
  c.beginPath();
  // The shadow keeps to the straight line on the water, while the ball is lifted by up to 3.2 u
  // half way. That distance is what shows the height.
  c.ellipse(x, y, r, 0.4 * r, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(0,10,26,0.4)';
  c.fill();
  const light = c.createRadialGradient(x, y - 3.2 * u * high, 0, x, y - 3.2 * u * high, 2 * r);
  c.fillStyle = withStops(light, {
    0: '#ffffff',
    0.25: '#ffd75e',
    0.5: '#ff8a1f',
    0.55: 'rgba(255,138,31,0.4)',
    1: 'rgba(255,138,31,0)',
  });
  c.beginPath();
  // Needs the same middle and radius as the gradient above, or the light would be cut off.
  c.arc(x, y - 3.2 * u * high, 2 * r, 0, 2 * Math.PI);
  c.fill();
}

export function drawRings(
  c: Context,
  layout: Layout,
  { rings, time }: Match,
  seaOf: (side: number) => 0 | 1,
): void {
  for (const { side, square, colour, since } of rings) {
    // Stays below 1, as the match drops rings older than RING_S, so the alpha can't go negative.
    const k = (time - since) / RING_S;
    const { x, y } = centreOf(layout, seaOf(side), square);
    c.lineWidth = 3;
    c.strokeStyle = `rgba(${colour},${0.7 * (1 - k)})`;
    // Two rings at different speeds: one grows from 0.3 to 1.5 cells, the other from 0.1 to 0.8.
    for (const r of [0.3 + 1.2 * k, 0.1 + 0.7 * k]) {
      c.beginPath();
      c.arc(x, y, r * layout.cell, 0, 2 * Math.PI);
      c.stroke();
    }
  }
}
