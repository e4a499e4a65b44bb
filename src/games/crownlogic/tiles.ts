// The board without its marks: tiles of coloured glass between dark leads, in a golden frame.
import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { goldFrame } from '../shared/paint/gold.ts';
import { type Slab, slab, slabs } from '../shared/paint/slab.ts';

import type { Layout } from './layout.ts';
import { PASTELS, type Puzzle } from './maker.ts';

/**
 * Paints the whole board once into a slab, which is kept under a text made from all that sets one
 * puzzle's look apart. The painting goes from the bottom up: frame, tiles, thin seams inside
 * regions, thick leads between regions, then the shadow of the frame. Later layers cover the rims
 * of earlier ones, so their order matters. One stream of random numbers runs through all the tiles
 * in the order of the cells.
 */
type Context = CanvasRenderingContext2D;

/** The tone that each pastel has on the board. */
const JEWELS = [
  '#d93a5a',
  '#e8782a',
  '#e6b32a',
  '#7cbf2e',
  '#1fae7a',
  '#3a7be0',
  '#6a5ae0',
  '#b04fd0',
  '#97a6bf',
] as const;

/**
 * A pastel gets the jewel at its own place in the list, so the two lists must keep the same order.
 * Any other colour is read as a number and taken modulo 9, so it gets the same jewel each time;
 * #123456 would give 6, the violet #6a5ae0.
 */
function jewelOf(colour: string): string {
  const known = PASTELS.indexOf(colour.toLowerCase());
  return JEWELS[known < 0 ? Number.parseInt(colour.slice(1), 16) % JEWELS.length : known]!;
}

const kept = slabs();
const LEAD = '#14060f';

/**
 * Each tile takes exactly 16 random numbers, four for each of three clouds and four for the
 * thread. One more or less would change the look of all the tiles after it.
 */
function paintTile(c: Context, x: number, y: number, cs: number, colour: string, random: () => number): void {
  const { shade } = Kit;
  c.save();
  c.translate(x, y);
  c.beginPath();
  c.rect(0, 0, cs, cs);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, cs, cs), {
    0: shade(colour, 0.38),
    0.45: colour,
    1: shade(colour, -0.35),
  });
  c.fill();
  // Clips to the square that was just filled, so the thread can't run over into the next tile. The
  // restore at the end lifts it again.
  c.clip();
  // Glass that was blown, not pressed: clouds in it, and a thread.
  for (let spot = 0; spot < 3; spot += 1) {
    const [sx, sy, r] = [random() * cs, random() * cs, (0.2 + 0.25 * random()) * cs];
    const tone = random() < 0.6 ? '255,255,255' : '0,0,0';
    c.fillStyle = withStops(c.createRadialGradient(sx, sy, 0, sx, sy, r), {
      0: `rgba(${tone},0.13)`,
      1: `rgba(${tone},0)`,
    });
    c.fillRect(0, 0, cs, cs);
  }
  c.beginPath();
  c.moveTo(0, random() * cs);
  c.quadraticCurveTo(random() * cs, random() * cs, cs, random() * cs);
  c.strokeStyle = 'rgba(255,255,255,0.13)';
  c.lineWidth = 0.018 * cs;
  c.stroke();
  // Light on the top and left edges and dark on the others agree with the gradient, which is
  // brightest at the top left.
  const edge = 0.05 * cs;
  c.fillStyle = 'rgba(255,255,255,0.3)';
  c.fillRect(0, 0, cs, edge);
  c.fillRect(0, 0, edge, cs);
  c.fillStyle = 'rgba(0,0,0,0.28)';
  c.fillRect(0, cs - edge, cs, edge);
  c.fillRect(cs - edge, 0, edge, cs);
  c.beginPath();
  c.ellipse(0.2 * cs, 0.17 * cs, 0.07 * cs, 0.035 * cs, -0.7, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.6)';
  c.fill();
  c.restore();
}

/** The edges of cells, as lines from corner to corner of the grid; those between regions, or all others. */
function edges(c: Context, { N, reg }: Puzzle, cs: number, between: boolean, shift = 0): void {
  c.beginPath();
  // Each cell looks only to its right and below, so an inner edge is drawn once and the outer
  // border not at all. On a board of 5, cell 4 has no right edge and cell 20 no lower one.
  for (const [cell, own] of reg.entries()) {
    const [x, y] = [(cell % N) * cs + shift, Math.floor(cell / N) * cs + shift];
    if (cell % N < N - 1 && (reg[cell + 1] !== own) === between) {
      c.moveTo(x + cs, y);
      c.lineTo(x + cs, y + cs);
    }
    if (cell < N * (N - 1) && (reg[cell + N] !== own) === between) {
      c.moveTo(x, y + cs);
      c.lineTo(x + cs, y + cs);
    }
  }
  // A single stroke for the whole path, so half-transparent lines don't get darker where they
  // meet. Colour and width are the caller's to set first.
  c.stroke();
}

function paintBoard(c: Context, layout: Layout, puzzle: Puzzle): void {
  const { B, cs } = layout;
  const { N, reg, colors } = puzzle;
  const tones = colors.map(jewelOf);
  // The seed hangs on the size alone, 180 for a board of 5, and not on the regions.
  const random = rng(N * 31 + N * N);
  // Before the clip, which would cut off all that lies outside the board.
  goldFrame(c, B, layout.frame);
  c.beginPath();
  c.rect(0, 0, B, B);
  c.clip();
  for (const [cell, region] of reg.entries()) {
    paintTile(c, (cell % N) * cs, Math.floor(cell / N) * cs, cs, tones[region]!, random);
  }
  c.lineCap = 'round';
  c.lineWidth = Math.max(1.5, 0.03 * cs);
  c.strokeStyle = 'rgba(16,4,14,0.62)';
  edges(c, puzzle, cs, false);
  const lead = Math.max(4, 0.1 * cs);
  c.lineWidth = lead;
  c.strokeStyle = 'rgba(255,255,255,0.28)';
  // The pale line is moved up and left and the dark one then down and right, which leaves a thin
  // gleam along the lead. With cells of 60 the lead is 6 wide, and the shifts of -0.72 and 0.36
  // leave about 1 pixel.
  edges(c, puzzle, cs, true, -0.12 * lead);
  c.strokeStyle = LEAD;
  edges(c, puzzle, cs, true, 0.06 * lead);
  // The frame stands higher than the glass.
  const deep = 0.16 * cs;
  const shade = { 0: 'rgba(0,0,0,0.5)', 1: 'rgba(0,0,0,0)' };
  c.fillStyle = downward(c, 0, deep, shade);
  c.fillRect(0, 0, B, deep);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, deep, 0), shade);
  c.fillRect(0, 0, deep, B);
  c.strokeStyle = LEAD;
  // The line runs along the very border and the clip takes its outer half: of 3.6 pixels at a cell
  // of 60, 1.8 are seen.
  c.lineWidth = Math.max(3, 0.06 * cs);
  c.strokeRect(0, 0, B, B);
}

export function tilesOf(layout: Layout, puzzle: Puzzle): Slab {
  const { B } = layout;
  // The commas keep neighbouring numbers apart, so 1,12 can't be taken for 11,2.
  const look = [B, ...puzzle.reg, ...puzzle.colors].join();
  return kept.get('board', look, () => slab(B, B, layout.frame + 50, (c) => paintBoard(c, layout, puzzle)));
}
