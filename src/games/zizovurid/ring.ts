// The ring of numbers that opens round a cell: nine digits, one entry that clears, and one for a hint.

import { now } from '../base/clock.ts';
import { CORNER_FOOT, cornerLeft } from '../base/corner.ts';
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { doneCount, type Game } from './game.ts';
import { cellCenter, type Layout } from './layout.ts';
import { C } from './tiles.ts';

type Context = CanvasRenderingContext2D;

export interface Picker {
  /** 0 to 8 put a digit. */
  sel: number;
  t0: number;
}

export const CLEAR = 9;
export const HINT = 10;
export const PICK_N = 11;

/** The radius of the disc under the large digit, in cells. */
const MIDDLE = 0.66;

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
  // Under the table stands what its keys do.
  const foot = layout.wide ? layout.by + layout.bs : H;
  const middle = { x: clamp(cell.x, edge, W - edge), y: clamp(cell.y, edge, foot - edge) };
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
        ? { 0: '#ff9a78', 0.45: '#f27a50', 1: '#d4532a' }
        : { 0: '#ffffff', 0.6: '#eaf0fa', 1: '#b9c7de' },
    );
    c.beginPath();
    c.arc(m, m, Math.max(0, m - 2), 0, 2 * Math.PI);
    c.fill();
    // The white digit reaches into the highlight.
    c.fillStyle = `rgba(255,255,255,${isSelected ? 0.18 : 0.5})`;
    c.beginPath();
    c.ellipse(m, 0.24 * size, 0.26 * size, 0.12 * size, 0, 0, 2 * Math.PI);
    c.fill();
  });

/** The digits round the cell, by which one chooses, show through it; only under its own large digit it is solid. */
function paintPlate(c: Context, size: number, cs: number): void {
  const m = size / 2;
  c.fillStyle = 'rgba(8,22,62,0.55)';
  c.beginPath();
  c.arc(m, m, m - 2, 0, 2 * Math.PI);
  c.fill();
  const light = c.createRadialGradient(m - 0.2 * cs, m - 0.3 * cs, 0, m, m, MIDDLE * cs);
  c.fillStyle = withStops(light, { 0: '#2b5cb4', 0.6: '#173f8c', 1: '#0d2458' });
  c.beginPath();
  c.arc(m, m, MIDDLE * cs, 0, 2 * Math.PI);
  c.fill();
  for (const [r, wide, alpha] of [
    [m - 4, 4, 0.95],
    [m - 10, 1.5, 0.5],
  ] as const) {
    c.beginPath();
    c.arc(m, m, r, 0, 2 * Math.PI);
    c.strokeStyle = `rgba(246,242,226,${alpha})`;
    c.lineWidth = wide;
    c.stroke();
  }
}

/** Near an edge the dish stands aside: then an arrow on it points to the cell. */
function drawPointer(c: Context, middle: Point, cell: Point, cs: number): void {
  const far = Math.hypot(cell.x - middle.x, cell.y - middle.y);
  if (far < 1) return;
  c.save();
  c.translate(middle.x, middle.y);
  c.rotate(Math.atan2(cell.y - middle.y, cell.x - middle.x));
  c.beginPath();
  c.moveTo(1.02 * cs, 0);
  c.lineTo(0.84 * cs, -0.13 * cs);
  c.lineTo(0.84 * cs, 0.13 * cs);
  c.fillStyle = C.coral;
  c.fill();
  c.restore();
}

export function drawPicker(c: Context, layout: Layout, game: Game, picker: Picker): void {
  const { k, R, radius, cell, middle, places } = ringOf(layout, game, picker);
  const { cs } = layout;
  const full = Math.round(2 * radius * 1.26);
  const plate = Math.round(2 * (R + radius + 10));
  const made = kept.get('plate', plate, plate, (p) => paintPlate(p, plate, cs));
  const wide = plate * Math.min(1.04, k);
  if (k === 1) copy(c, made, middle.x - plate / 2, middle.y - plate / 2);
  else c.drawImage(made, middle.x - wide / 2, middle.y - wide / 2, wide, wide);
  drawPointer(c, middle, cell, cs);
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
