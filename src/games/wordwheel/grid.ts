// The crossword: a wooden frame with a socket for each letter, and the tiles that fill them.
import { rng } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import { type Slab, slab, slabs } from '../shared/paint/slab.ts';
import { cellPos, type Layout } from './layout.ts';
import { drawTile } from './pieces.ts';
import type { Level } from './rules.ts';
import type { Round } from './state.ts';

/**
 * Draws the crossword in two layers: a board of wood and sockets, which changes only with the
 * level or the cell size and is kept as a slab, and the tiles, drawn anew in each frame. drawGrid
 * lays the board at the grid's corner, then goes through the cells and draws those that are found
 * or hinted, with a short squash when they appear and a passing shine. Nearly all measures are
 * shares of the cell size cs, so the whole scales with the layout.
 */
type Context = CanvasRenderingContext2D;

const kept = slabs();
const WINK_S = 0.45;
/**
 * A sweep starts every 5 and takes 1.4 to cross the board, in the unit of t.
 */
const SHINE = { every: 5, lasts: 1.4 };
/** How far the frame reaches beyond the grid, in cells. */
export const RIM = 0.42;

function paintSocket(c: Context, x: number, y: number, cs: number): void {
  const [edge, side] = [0.06 * cs, 0.88 * cs];
  Kit.roundRect(c, x + edge, y + edge, side, side, 0.16 * cs);
  c.fillStyle = downward(c, y, y + cs, { 0: '#1c0e38', 0.5: '#2d1a55', 1: '#44297a' });
  c.fill();
  c.save();
  c.clip();
  c.fillStyle = downward(c, y + edge, y + 0.32 * cs, { 0: 'rgba(0,0,0,0.55)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(x, y, cs, cs);
  c.restore();
  c.strokeStyle = 'rgba(190,160,255,0.4)';
  c.lineWidth = Math.max(1.2, 0.022 * cs);
  // Neither fillRect nor restore touches the current path, so this still outlines the rounded
  // socket.
  c.stroke();
}

/** From the corner of the first cell. */
function paintBoard(c: Context, { gw, gh, cells }: Level, cs: number): void {
  const rim = RIM * cs;
  const [w, h] = [gw * cs + 2 * rim, gh * cs + 2 * rim];
  c.save();
  // From here to the matching restore, coordinates count from the frame's corner; the sockets at
  // the end count from the first cell again.
  c.translate(-rim, -rim);
  castShadow(c, 'rgba(10,0,24,0.7)', 0.3 * cs, 0.14 * cs);
  Kit.roundRect(c, 0, 0, w, h, 0.35 * cs);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 0.4 * w, h), {
    0: '#b9773c',
    0.4: '#8d5226',
    1: '#5a2f12',
  });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  // A fixed seed gives the same grain whenever the board is painted again, for instance at another
  // size.
  const random = rng(99);
  for (let grain = 0; grain < 40; grain += 1) {
    const y = random() * h;
    c.beginPath();
    c.moveTo(0, y);
    c.bezierCurveTo(0.3 * w, y + (random() - 0.5) * 0.3 * cs, 0.7 * w, y + (random() - 0.5) * 0.3 * cs, w, y);
    c.strokeStyle = random() < 0.5 ? 'rgba(50,20,4,0.26)' : 'rgba(255,206,140,0.16)';
    c.lineWidth = (0.008 + 0.02 * random()) * cs;
    c.stroke();
  }
  c.restore();
  Kit.roundRect(c, 0.02 * cs, 0.02 * cs, w - 0.04 * cs, h - 0.04 * cs, 0.33 * cs);
  c.strokeStyle = 'rgba(255,216,160,0.6)';
  c.lineWidth = 0.03 * cs;
  c.stroke();
  // The wood is 0.26 cells wide. With RIM at 0.42, a dark strip of 0.16 remains before the first
  // cell.
  const inset = 0.26 * cs;
  Kit.roundRect(c, inset, inset, w - 2 * inset, h - 2 * inset, 0.22 * cs);
  c.fillStyle = downward(c, inset, h - inset, { 0: '#1a0d33', 1: '#2c1850' });
  c.fill();
  c.save();
  c.clip();
  // The frame's shadow falls inwards.
  castShadow(c, 'rgba(0,0,0,0.8)', 0.2 * cs, 0.06 * cs);
  // The line's middle lies 0.07 cells outside the opening and half its width is 0.07, so it ends
  // right at the edge. The clip hides the line itself and lets through the shadow it casts.
  c.lineWidth = 0.14 * cs;
  c.strokeStyle = '#3a1c08';
  Kit.roundRect(
    c,
    inset - 0.07 * cs,
    inset - 0.07 * cs,
    w - 2 * inset + 0.14 * cs,
    h - 2 * inset + 0.14 * cs,
    0.26 * cs,
  );
  c.stroke();
  c.restore();
  for (const [x, y] of [
    [0.16, 0.16],
    [w / cs - 0.16, 0.16],
    [0.16, h / cs - 0.16],
    [w / cs - 0.16, h / cs - 0.16],
  ] as const) {
    // Four studs, placed in cells: 0.16 from the edge with a radius of 0.075, they reach to 0.235
    // and stay on the wood. Their light sits up and to the left.
    const r = 0.075 * cs;
    const light = c.createRadialGradient(x * cs - 0.3 * r, y * cs - 0.4 * r, 0, x * cs, y * cs, r);
    c.fillStyle = withStops(light, { 0: '#fffbe0', 0.4: '#ffd25a', 1: '#8a5200' });
    c.beginPath();
    c.arc(x * cs, y * cs, r, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
  for (const { r, c: column } of cells.values()) paintSocket(c, column * cs, r * cs, cs);
}

/**
 * The key holds all the painting depends on, as long as a level's number settles its cells. A grid
 * that merely moves keeps its board. The margin of 1.02 cells takes in the frame's 0.42 and its
 * shadow.
 */
function boardOf({ number, level, layout }: Round): Slab {
  const { cs } = layout.grid;
  const make = () =>
    slab(level.gw * cs, level.gh * cs, Math.round((RIM + 0.6) * cs), (c) => paintBoard(c, level, cs));
  return kept.get('board', `${number} ${cs}`, make);
}

/** Light runs over the tiles that are found, from corner to corner. */
function drawShine(c: Context, t: number, { grid }: Layout, { gw, gh }: Level, x: number, y: number): void {
  const { cs } = grid;
  const [left, top] = [grid.x - RIM * cs, grid.y - RIM * cs];
  const [w, h] = [(gw + 2 * RIM) * cs, (gh + 2 * RIM) * cs];
  // The sweep is a sum of x and y from the frame's corner. With w = h = 500 it is 0, the top left,
  // at 0.7 and 1000, the bottom right, at 2.1; after that it is off the board until the next
  // round.
  const sweep = ((t % SHINE.every) / SHINE.lasts) * (w + h) - h;
  const d = x - left + y - top - sweep;
  // d tells how far the tile's middle is past the light; tiles far from it are left out before any
  // clipping.
  if (Math.abs(d) >= 0.7 * cs) return;
  c.save();
  Kit.roundRect(c, x - 0.46 * cs, y - 0.46 * cs, 0.92 * cs, 0.84 * cs, 0.18 * cs);
  c.clip();
  c.globalCompositeOperation = 'lighter';
  // This point lies on the light's line, as its x and y add up to d less than the tile's. Turned
  // by -45 degrees, the bars run along that line, and their overlap makes a brighter core.
  c.translate(x - d / 2, y - d / 2);
  c.rotate(-Math.PI / 4);
  c.fillStyle = 'rgba(255,255,255,0.22)';
  c.fillRect(-cs, -0.2 * cs, 2 * cs, 0.4 * cs);
  c.fillStyle = 'rgba(255,255,255,0.14)';
  c.fillRect(-cs, -0.3 * cs, 2 * cs, 0.6 * cs);
  c.restore();
}

export function drawGrid(c: Context, t: number, round: Round): void {
  const { layout, level } = round;
  const { x, y, cs } = layout.grid;
  boardOf(round)(c, x, y);
  for (const cell of level.cells.values()) {
    if (!cell.found && !cell.hint) continue;
    const at = cellPos(layout, cell);
    const k = (now() - cell.at) / WINK_S;
    // Starts and ends at 0, so the tile settles at its true size. Halfway it is 0.5, which gives
    // 1.175 and 0.85 for the two stretches below.
    const wink = k < 1 ? Math.sin(k * Math.PI) * (1 - k) : 0;
    // A cell that was hinted and then found shows as found.
    drawTile(c, cell.found ? 'found' : 'hint', at.x, at.y, cs, cell.ch, 1 + 0.35 * wink, 1 - 0.3 * wink);
    // Behind the panel all stands still.
    if (cell.found && !round.won) drawShine(c, t, layout, level, at.x, at.y);
  }
}
