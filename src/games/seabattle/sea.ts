// A sea: water with waves that drift, its frame, its letters and numbers, and the fleet that belongs to it.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures } from '../base/pictures.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import { isSunk, type Side } from './rules.ts';
import { drawLying } from './ships.ts';

/**
 * Paints both seas and the fleet lists under them. makeSea works first: it keeps the layout in
 * module state and prepares the still water and a double-width strip of waves, which drawSea and
 * drawFleet then need. In each frame drawSea lays a pulsing ring, the water, a moving window of
 * the strip and the title over one another. drawFleet reads a side's ships to show which are sunk.
 */
type Context = CanvasRenderingContext2D;

/**
 * One letter for each column, so a sea may be at most ten squares wide.
 */
const LETTERS = 'ABCDEFGHIJ';
const FLECKS = 260;

let layout: Layout;
let water: Slab;
/** Twice as wide as the sea, so that it can drift past. */
let waves: HTMLCanvasElement;
const rings = pictures(4);

function paintSea(c: Context): void {
  const { S, u, cell } = layout;
  // The layout gives no count of squares; rounding keeps a quotient such as 9.9999 from losing the
  // last line and letter.
  const size = Math.round(S / cell);
  castShadow(c, 'rgba(0,0,0,0.5)', 24, 8);
  Kit.roundRect(c, -0.2 * u, -0.2 * u, S + 0.4 * u, S + 0.4 * u, 0.5 * u);
  c.fillStyle = downward(c, 0, S, { 0: '#93a7bd', 0.5: '#566a82', 1: '#2b394b' });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(230,242,255,0.5)';
  c.stroke();
  const deep = c.createRadialGradient(0.34 * S, 0.28 * S, 0.05 * S, 0.5 * S, 0.5 * S, 0.82 * S);
  c.fillStyle = withStops(deep, { 0: '#3aa2dc', 0.45: '#1a6fae', 1: '#08335f' });
  c.fillRect(0, 0, S, S);
  c.save();
  c.beginPath();
  c.rect(0, 0, S, S);
  c.clip();
  for (let fleck = 0; fleck < FLECKS; fleck += 1) {
    c.fillStyle = `rgba(255,255,255,${0.02 + 0.04 * Math.random()})`;
    c.beginPath();
    const [rx, ry] = [2 + 10 * Math.random(), 1 + 2 * Math.random()];
    c.ellipse(S * Math.random(), S * Math.random(), rx, ry, 0, 0, 2 * Math.PI);
    c.fill();
  }
  // This stroke reaches from 0.4 u outside the sea just to its edge, so the clip hides the stroke
  // itself and lets in its shadow: the frame seems to stand above the water. The restore then
  // drops shadow and clip together.
  castShadow(c, 'rgba(0,14,34,0.8)', 0.5 * u, 0.1 * u);
  c.lineWidth = 0.4 * u;
  c.strokeStyle = '#2b394b';
  c.strokeRect(-0.2 * u, -0.2 * u, S + 0.4 * u, S + 0.4 * u);
  c.restore();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(214,238,255,0.24)';
  c.beginPath();
  for (let line = 1; line < size; line += 1) {
    c.moveTo(line * cell, 0);
    c.lineTo(line * cell, S);
    c.moveTo(0, line * cell);
    c.lineTo(S, line * cell);
  }
  // One stroke for the whole grid: the see-through lines don't add up to brighter dots where they
  // cross.
  c.stroke();
  const quiet = { size: Math.min(0.42 * u, 0.42 * cell), weight: 800, colour: 'rgba(255,255,255,0.78)' };
  for (let line = 0; line < size; line += 1) {
    write(c, LETTERS[line]!, (line + 0.5) * cell, -0.55 * u, quiet);
    write(c, String(line + 1), -0.55 * u, (line + 0.5) * cell, quiet);
  }
}

/**
 * Two rows of waves for each row of squares, three waves in each. Place and length come from row
 * and part alone, so every painting is the same.
 */
function paintWaves(c: Context): void {
  const { S, cell } = layout;
  const rows = 2 * Math.round(S / cell);
  c.strokeStyle = 'rgba(255,255,255,0.16)';
  c.lineWidth = Math.max(1.5, 0.035 * cell);
  c.lineCap = 'round';
  for (let row = 0; row < rows; row += 1) {
    const y = ((row + 0.5) * S) / rows;
    for (const part of [0, 1, 2]) {
      const from = (37 * row + 0.33 * part * S + (row % 2 ? 0.15 * S : 0)) % S;
      // Between 0.5 and 0.98 of a square: row 1, part 2 gives 13 % 5 = 3, so 0.86.
      const long = cell * (0.5 + 0.12 * ((7 * row + 3 * part) % 5));
      // Drawn again one sea's width to either side, so that a wave cut off at one edge goes on at
      // the other and the strip has no seam.
      for (const turn of [-1, 0, 1]) {
        c.beginPath();
        for (let step = 0; step <= 10; step += 1) {
          const at = from + turn * S + (long * step) / 10;
          c.lineTo(at, y + 0.05 * cell * Math.sin((2 * Math.PI * step) / 10));
        }
        c.stroke();
      }
    }
  }
}

export function makeSea(now: Layout): void {
  // Must come first, as both painters read the layout from the module.
  layout = now;
  const { S } = layout;
  water = slab(S, S, layout.u, paintSea);
  const one = picture(S, S, paintWaves);
  waves = picture(2 * S, S, (c) => {
    copy(c, one, 0, 0);
    copy(c, one, S, 0);
  });
}

export function drawSea(
  c: Context,
  sea: 0 | 1,
  t: number,
  title: string,
  colour: string,
  isLit: boolean,
): void {
  const { S, u, cell } = layout;
  const { x, y } = layout.seas[sea];
  if (isLit) {
    const ring = rings.get(colour, S + 3 * u, S + 3 * u, (p) => {
      castShadow(p, colour, 0.9 * u);
      p.lineWidth = 6;
      p.strokeStyle = colour;
      Kit.roundRect(p, 1.26 * u, 1.26 * u, S + 0.48 * u, S + 0.48 * u, 0.55 * u);
      p.stroke();
      p.stroke();
    });
    // Swings between 0.44 and 1; it must go back to 1 below, or the water would pulse too.
    c.globalAlpha = 0.72 + 0.28 * Math.sin(5 * t);
    copy(c, ring, x - 1.5 * u, y - 1.5 * u);
    c.globalAlpha = 1;
  }
  water(c, x, y);
  const ratio = waves.width / (2 * S);
  const gone = (0.35 * cell * t) % S;
  // The window starts at S and slides back towards 0, so the waves drift to the right. Both halves
  // of the strip are alike, so the jump back to S isn't seen.
  const from = Math.round((S - gone) * ratio);
  // Rounded down, so that the window can't run past the strip: 1001 pixels give 500 from 501 on,
  // which just fits.
  const [w, h] = [Math.floor(S * ratio), Math.floor(S * ratio)];
  c.drawImage(waves, from, 0, w, h, Math.round(x), Math.round(y), w / ratio, h / ratio);
  write(c, title, x + S / 2, y - 1.28 * u, {
    size: 0.66 * u,
    font: Kit.FONT,
    colour: Kit.shade(colour, 0.4),
    room: S,
  });
}

/** Which ships of a side are still afloat, under its sea. */
export function drawFleet(c: Context, sea: 0 | 1, { fleet, ships }: Side, label: string): void {
  const { S, u } = layout;
  const { x, y } = layout.seas[sea];
  const middle = y + S + 0.9 * u;
  const h = 0.55 * u;
  write(c, label, x, middle, { size: 0.4 * u, weight: 800, align: 'left', colour: 'rgba(255,255,255,0.78)' });
  const gap = 0.3 * u;
  const total = fleet.reduce((sum, length) => sum + length, 0);
  // A square's length in this row, at most 1.2 h. The label takes 2.4 u; for 4, 3, 3, 2 the three
  // gaps take 0.9 u, and the rest is shared by 12 squares.
  const unit = Math.min(1.2 * h, (S - gap * (fleet.length - 1) - 2.4 * u) / total);
  let left = x + 2.4 * u;
  for (const [index, length] of fleet.entries()) {
    // Ships are placed in the fleet's order, so the index joins the two. One not yet placed is
    // undefined and is shown afloat.
    const ship = ships[index];
    const gone = ship !== undefined && isSunk(ship);
    c.globalAlpha = gone ? 0.45 : 1;
    drawLying(c, length, left, middle - unit / 2, unit, gone);
    c.globalAlpha = 1;
    if (gone) {
      c.lineWidth = 3;
      c.strokeStyle = '#ff5a5a';
      c.beginPath();
      c.moveTo(left, middle);
      c.lineTo(left + length * unit, middle);
      c.stroke();
    }
    left += length * unit + gap;
  }
}
