// The ring of numbers that opens round a cell: nine digits, one entry that clears, and one for a hint.

import { now } from '../base/clock.ts';
import { CORNER_FOOT, cornerLeft } from '../base/corner.ts';
import { withStops } from '../base/gradients.ts';
import { pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { C, cellCenter, type Layout } from './board.ts';
import { doneCount, type Game } from './game.ts';

type Context = CanvasRenderingContext2D;

export interface Picker {
  /** 0 to 8 put a digit. */
  sel: number;
  t0: number;
}

export const CLEAR = 9;
export const HINT = 10;
export const PICK_N = 11;

const kept = pictures(12);

interface Ring {
  places: readonly Point[];
  radius: number;
}

function ringOf(layout: Layout, game: Game, picker: Picker) {
  const { cs } = layout;
  const { W, H, clamp } = Kit;
  const k = Kit.ease.back(Math.min(1, (now() - picker.t0) / 0.28));
  const [R, radius] = [1.75 * cs, 0.44 * cs];
  const edge = R + radius + 10;
  const cell = cellCenter(layout, game.cursor);
  const middle = { x: clamp(cell.x, edge, W - edge), y: clamp(cell.y, edge, H - edge) };
  // The last entry, left of the top one, must not lie under the way back to all games.
  const angle = (2 * Math.PI) / PICK_N;
  if (middle.y - R * Math.cos(angle) - radius < CORNER_FOOT) {
    middle.x = Math.max(middle.x, Math.min(cornerLeft() + R * Math.sin(angle) + radius, W - edge));
  }
  const places = Array.from({ length: PICK_N }, (_, entry) => {
    const turned = entry * angle - 0.8 * (1 - k);
    return { x: middle.x + R * k * Math.sin(turned), y: middle.y - R * k * Math.cos(turned) };
  });
  return { k, R, radius, cell, middle, places };
}

/** The entry at a point, or −1; it is hit where it is drawn, also while the ring opens. */
export function entryAt(layout: Layout, game: Game, picker: Picker, p: Point): number {
  const { places, radius }: Ring = ringOf(layout, game, picker);
  return places.findIndex(({ x, y }) => Math.hypot(x - p.x, y - p.y) <= 1.15 * radius);
}

const bubble = (isSelected: boolean, size: number) =>
  kept.get(`${isSelected}`, size, size, (c) => {
    const m = size / 2;
    const light = c.createRadialGradient(0.36 * size, 0.3 * size, 0, m, m, m);
    c.fillStyle = withStops(
      light,
      isSelected
        ? { 0: '#ffe3d3', 0.45: '#ff9a78', 1: '#e8653c' }
        : { 0: '#ffffff', 0.6: '#eaf0fa', 1: '#b9c7de' },
    );
    c.beginPath();
    c.arc(m, m, Math.max(0, m - 2), 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.5)';
    c.beginPath();
    c.ellipse(m, 0.24 * size, 0.26 * size, 0.12 * size, 0, 0, 2 * Math.PI);
    c.fill();
  });

export function drawPicker(c: Context, layout: Layout, game: Game, picker: Picker): void {
  const { k, R, radius, cell, middle, places } = ringOf(layout, game, picker);
  const { cs } = layout;
  const full = Math.round(2 * radius * 1.26);
  c.fillStyle = `rgba(10,22,42,${0.8 * Math.min(1, k)})`;
  c.beginPath();
  c.arc(middle.x, middle.y, (R + radius + 8) * k, 0, 2 * Math.PI);
  c.fill();
  if (middle.x !== cell.x || middle.y !== cell.y) {
    c.strokeStyle = Kit.rgba(C.coral, 0.6);
    c.lineWidth = 3;
    c.beginPath();
    c.moveTo(middle.x, middle.y);
    c.lineTo(cell.x, cell.y);
    c.stroke();
  }
  for (const [entry, { x, y }] of places.entries()) {
    const isSelected = entry === picker.sel;
    const size = 2 * radius * k * (isSelected ? 1.22 + 0.04 * Math.sin(6 * now()) : 1);
    if (size < 1) continue;
    const isDone = entry < CLEAR && doneCount(game, entry + 1) === 9;
    c.globalAlpha = isDone && !isSelected ? 0.45 : 1;
    c.drawImage(bubble(isSelected, full), x - size / 2, y - size / 2, size, size);
    const label = entry === CLEAR ? '⌫' : entry === HINT ? '💡' : String(entry + 1);
    write(c, label, x, y + 0.03 * size, {
      size: (entry < CLEAR ? 0.5 : 0.4) * size,
      weight: 800,
      colour: isSelected ? '#fff' : entry < CLEAR ? C.given : '#5a6b88',
    });
    if (entry === HINT) {
      const [bx, by] = [x + 0.3 * size, y + 0.3 * size];
      c.fillStyle = game.hints ? C.coral : '#8b96a8';
      c.beginPath();
      c.arc(bx, by, 0.16 * size, 0, 2 * Math.PI);
      c.fill();
      write(c, String(game.hints), bx, by, { size: 0.22 * size, weight: 800 });
    }
    c.globalAlpha = 1;
  }
  // What OK will do.
  const isDigit = picker.sel < CLEAR;
  const what = isDigit ? String(picker.sel + 1) : picker.sel === CLEAR ? 'Clear' : 'Hint';
  const size = Math.max(1, (isDigit ? 0.75 : 0.36) * cs * k);
  write(c, what, middle.x, middle.y - 0.12 * cs, { size, weight: 800 });
  write(c, 'OK', middle.x, middle.y + 0.36 * cs, {
    size: Math.max(1, 0.22 * cs * k),
    colour: 'rgba(255,255,255,0.6)',
  });
}
