// Draws the well: the stack, the rows that go, and the falling piece with the place where it would land.
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copies, picture } from '../base/pictures.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
import { accentOf } from './effects.ts';
import { flashSprite, GRAY, ghostSprite, glowSprite, jewel, trailSprite } from './jewels.ts';
import type { Layout } from './layout.ts';
import { FLASH_S, type Motion, PUSH_S, TRAIL_S } from './motion.ts';
import { CLEAR_T, COLS, LOCK_T, type Piece, type Play, ROWS, SHAPES } from './rules.ts';

type Context = CanvasRenderingContext2D;

export interface Scene {
  layout: Layout;
  play: Play;
  motion: Readonly<Motion>;
  /** The player lets the piece fall faster, since then. */
  softSince: number | undefined;
  /** When the game ended. */
  overT: number | undefined;
  /**
   * While this is false, neither the danger rim nor the combo is drawn.
   */
  isOn: boolean;
}

/** The stack is grey so long after the end. */
export const GRAY_S = 0.9;
const SLIDE_S = 0.2;
/** A piece as high as this is a danger. */
const DANGER_ROWS = 4;
const DANGER = '#ff4d6d';

/** The cells begin at (0, 0). */
function paintWell(c: Context, { cs, bw, bh }: Layout, accent: string): void {
  const { shade, rgba, roundRect } = Kit;
  const rim = Math.max(2, 0.09 * cs);
  // The corner's radius grows with the distance, so the frame keeps an even width round the bends.
  const frame = (out: number) => roundRect(c, -out, -out, bw + 2 * out, bh + 2 * out, 0.15 * cs + out);
  castShadow(c, rgba(accent, 0.75), 1.1 * cs);
  frame(0.3 * cs);
  c.fillStyle = '#0a0f2a';
  c.fill();
  // The flat fill above has cast the glow. Without this, the fills and the stroke below would each
  // cast it again.
  c.shadowColor = 'transparent';
  c.fillStyle = downward(c, 0, bh, { 0: '#1b2558', 1: '#0a0e28' });
  // Fills the same path once more, so the gradient covers the flat colour.
  c.fill();
  c.lineWidth = rim;
  c.strokeStyle = withStops(c.createLinearGradient(0, 0, bw, bh), {
    0: shade(accent, 0.55),
    0.5: accent,
    1: shade(accent, -0.5),
  });
  c.stroke();
  c.fillStyle = downward(c, 0, bh, { 0: '#10173c', 1: '#080b20' });
  c.fillRect(0, 0, bw, bh);
  c.fillStyle = 'rgba(140,165,255,0.055)';
  for (let column = 0; column < COLS; column += 2) c.fillRect(column * cs, 0, cs, bh);
  c.fillStyle = 'rgba(170,190,255,0.28)';
  for (let column = 1; column < COLS; column += 1) {
    // Dots of 2 by 2 on the inner crossings of the grid, none on the edges.
    for (let row = 1; row < ROWS; row += 1) c.fillRect(column * cs - 1, row * cs - 1, 2, 2);
  }
  const [x, y] = [bw / 2, 0.4 * bh];
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, 0.65 * bh), {
    0: rgba(accent, 0.18),
    1: rgba(accent, 0),
  });
  c.fillRect(0, 0, bw, bh);
}

/**
 * `get` is given the accent but not the size, so `clearWells` has to be called when the layout
 * changes.
 */
const wells = slabs();
export const clearWells = wells.clear;

function drawFrame(c: Context, layout: Layout, level: number): void {
  const { bx, by, bw, bh, cs } = layout;
  const accent = accentOf(level);
  const paint = (p: Context) => paintWell(p, layout, accent);
  // The margin holds what lies outside the cells: the frame stands out 0.3 cells and its glow is
  // given 1.1, which makes 1.4.
  wells.get('well', accent, () => slab(bw, bh, Math.ceil(1.4 * cs), paint))(c, bx, by);
}

/**
 * Draws the resting cells, with rows sliding down after a clearing and turning grey after the end.
 * Rows being cleared are left to `drawClearing`, or their shrinking jewels would lie over whole
 * ones.
 */
function drawStack(c: Context, { layout, play: { game }, motion, overT }: Scene): void {
  const { bx, by, cs } = layout;
  // Runs from 1 to 0 within `SLIDE_S`. A row with a shift of 2 is first drawn two rows above its
  // place and then settles into it.
  const slide = 1 - Kit.ease.out(Kit.clamp((now() - motion.rowAnimT) / SLIDE_S, 0, 1));
  const gray = overT === undefined ? -1 : Kit.clamp((now() - overT) / GRAY_S, 0, 1);
  copies(c, (put) => {
    for (let row = 0; row < ROWS; row += 1) {
      if (game.clearing?.rows.includes(row)) continue;
      const y = by + (row - motion.rowShift[row]! * slide) * cs;
      // The grey climbs from the bottom: halfway through `GRAY_S` the lower half is grey, and at
      // the end the top row reaches 1 as well. The -1 of a running game matches no row.
      const isGray = (ROWS - row) / ROWS <= gray;
      for (let column = 0; column < COLS; column += 1) {
        // 0 is an empty cell; otherwise it is the shape's place in `SHAPES` plus one.
        const cell = game.board[row * COLS + column]!;
        if (cell) put(jewel(isGray ? GRAY : SHAPES[cell - 1]!.color, cs), bx + column * cs, y);
      }
    }
  });
}

let beam: HTMLCanvasElement | undefined;
/** A bar of light, to be stretched over a row. */
const beamPicture = () => {
  // Made at the first clearing and kept for good, since it depends on neither the cell size nor
  // the level.
  beam ??= picture(64, 32, (p) => {
    const light = { 0: 'rgba(255,255,255,0)', 0.35: '#fff', 0.65: '#fff', 1: 'rgba(255,255,255,0)' };
    p.fillStyle = downward(p, 0, 32, light);
    p.fillRect(0, 0, 64, 32);
  });
  return beam;
};

/**
 * Shrinks the jewels of the cleared rows from the middle outwards while a beam widens and fades
 * over them. The rows must still be filled on the board, because the colours are read from there.
 */
function drawClearing(c: Context, { layout, play: { game } }: Scene): void {
  if (!game.clearing) return;
  const { bx, by, bw, cs } = layout;
  const { rows, at } = game.clearing;
  const q = Kit.clamp((now() - at) / CLEAR_T, 0, 1);
  copies(c, (put) => {
    for (const row of rows) {
      for (let column = 0; column < COLS; column += 1) {
        // Columns 4 and 5 begin almost at once, at 0.04 of the time, and columns 0 and 9 at 0.35.
        // As each takes 0.65, the outermost finish exactly at the end.
        const wait = (Math.abs(column - 4.5) / 4.5) * 0.35;
        const size = cs * (1 - Kit.ease.inOut(Kit.clamp((q - wait) / 0.65, 0, 1)));
        if (size < 0.02 * cs) continue;
        const made = jewel(SHAPES[game.board[row * COLS + column]! - 1]!.color, cs);
        put(made, bx + (column + 0.5) * cs - size / 2, by + (row + 0.5) * cs - size / 2, size);
      }
    }
  });
  c.globalAlpha = 0.85 * (1 - q);
  // The beam grows from 0.4 to 1.3 cells in height.
  const high = cs * (0.4 + 0.9 * q);
  c.imageSmoothingEnabled = false;
  for (const row of rows) c.drawImage(beamPicture(), bx, by + (row + 0.5) * cs - high / 2, bw, high);
  c.imageSmoothingEnabled = true;
  c.globalAlpha = 1;
}

function drawTrails(c: Context, { layout: { bx, by, cs }, motion }: Scene): void {
  c.imageSmoothingEnabled = false;
  for (const { column, top, bottom, color, at } of motion.trails) {
    const a = 1 - (now() - at) / TRAIL_S;
    // A trail starts one row above its top, but no more than one row above the well.
    const from = by + Math.max(-1, top - 1) * cs;
    const high = by + bottom * cs - from;
    // Trails that are over must be skipped: a canvas ignores an alpha below 0 and would go on with
    // the previous one.
    if (high < 2 || a <= 0) continue;
    const w = cs * (0.5 + 0.4 * a);
    c.globalAlpha = a;
    c.drawImage(trailSprite(color), bx + (column + 0.5) * cs - w / 2, from, w, high);
  }
  c.imageSmoothingEnabled = true;
  c.globalAlpha = 1;
}

function drawGhost(c: Context, { layout: { bx, by, cs }, play }: Scene, piece: Piece, t: number): void {
  const row = play.landing(piece);
  // A piece that already lies where it would land needs no ghost.
  if (row <= piece.y) return;
  const made = ghostSprite(SHAPES[piece.k]!.color, cs);
  c.globalAlpha = 0.75 + 0.25 * Math.sin(5 * t);
  copies(c, (put) => {
    for (const [column, down] of piece.cells) {
      put(made, bx + (piece.x + column) * cs, by + (row + down) * cs);
    }
  });
  c.globalAlpha = 1;
}

/** It glides to its place, and swings into a turn. */
function drawPiece(c: Context, { layout, play, motion, softSince }: Scene, piece: Piece, t: number): void {
  const { bx, by, cs } = layout;
  const { color } = SHAPES[piece.k]!;
  const { cells, size } = piece;
  const half = (size * cs) / 2;
  // A push moves the piece aside and back within `PUSH_S`, by 0.12 of a cell at the middle when
  // `nudge` is 1 or -1.
  const pushed = (now() - motion.nudgeT) / PUSH_S;
  const nudge = pushed < 1 ? motion.nudge * Math.sin(Math.PI * pushed) * 0.12 * cs : 0;
  c.save();
  // The origin goes to the middle of the piece's square box, so the turn is about that point.
  // Everything drawn below therefore subtracts `half`.
  c.translate(bx + motion.x * cs + nudge + half, by + motion.y * cs + half);
  // At 1 the piece stands a quarter turn back, at 0.5 only 22.5 degrees, at 0 upright in its new
  // place.
  if (motion.rotK) c.rotate((-Math.PI / 2) * motion.rotK ** 2);

  // The first 0.08 seconds show no streaks, so a short press does not make them flicker.
  if (softSince !== undefined && now() - softSince > 0.08) {
    c.globalAlpha = 0.6;
    const highest = new Map<number, number>();
    // Keeps the topmost cell of each column, the one with the smallest row, so that one streak
    // rises from it and none starts inside the piece.
    for (const [column, row] of cells) highest.set(column, Math.min(row, highest.get(column) ?? row));
    for (const [column, row] of highest) {
      const x = (column + 0.2) * cs - half;
      c.drawImage(trailSprite(color), x, (row - 2.2) * cs - half, 0.6 * cs, 2.2 * cs);
    }
  }
  // Puts one picture on every cell; `out` moves it up and left by that share of a cell, for
  // pictures larger than the cell.
  const each = (made: HTMLCanvasElement, out = 0) =>
    copies(c, (put) => {
      for (const [column, row] of cells) {
        put(made, column * cs - half - out * cs, row * cs - half - out * cs);
      }
    });
  // The glow adds its light to what lies below. The mode must be set back before the jewels, or
  // the well would shine through them.
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.5 + 0.15 * Math.sin(6 * t);
  each(glowSprite(color, cs), 0.5);
  c.globalCompositeOperation = 'source-over';
  c.globalAlpha = 1;
  each(jewel(color, cs));
  // It whitens as its time runs out.
  const rested = play.game.lockT / LOCK_T;
  // The whitening starts at 0.3 of the lock time and flickers. It stays faint: at the full time
  // its alpha is at most 0.7 × 0.45, about 0.32.
  if (rested > 0.3) {
    c.globalAlpha = (rested - 0.3) * 0.45 * (0.6 + 0.4 * Math.sin(30 * t));
    each(flashSprite(cs));
  }
  c.restore();
}

function drawFlashes(c: Context, { layout: { bx, by, cs }, motion }: Scene): void {
  if (!motion.flashes.length) return;
  copies(c, (put) => {
    for (const { column, row, at } of motion.flashes) {
      // Held at 0 or above, since a canvas would ignore a negative alpha and keep that of the
      // flash before.
      c.globalAlpha = 0.75 * Math.max(0, 1 - (now() - at) / FLASH_S);
      put(flashSprite(cs), bx + column * cs, by + row * cs);
    }
  });
  c.globalAlpha = 1;
}

function drawDanger(c: Context, { layout, play: { game }, isOn }: Scene, t: number): void {
  // Any filled cell in the top four rows is enough; the board is stored row by row from the top.
  if (!isOn || !game.board.slice(0, DANGER_ROWS * COLS).some(Boolean)) return;
  const { bx, by, bw, bh, cs } = layout;
  const out = 0.3 * cs;
  Kit.roundRect(c, bx - out, by - out, bw + 2 * out, bh + 2 * out, 0.45 * cs);
  c.lineWidth = Math.max(3, 0.12 * cs);
  // Over the frame's own colour the red would turn pale.
  c.strokeStyle = '#0a0f2a';
  c.stroke();
  c.strokeStyle = Kit.rgba(DANGER, 0.45 + 0.35 * Math.sin(8 * t));
  c.stroke();
}

/**
 * Draws from back to front. Trails, ghost, piece and flashes are clipped to the well, as a piece
 * or a trail can reach above its top row. The danger rim lies outside the cells, so it has to wait
 * until the clip is gone.
 */
export function drawWell(c: Context, scene: Scene, t: number): void {
  const { layout, play } = scene;
  const { bx, by, bw, bh } = layout;
  drawFrame(c, layout, play.game.level);
  drawStack(c, scene);
  drawClearing(c, scene);
  c.save();
  c.beginPath();
  c.rect(bx, by, bw, bh);
  c.clip();
  drawTrails(c, scene);
  const { cur } = play.game;
  if (cur) {
    drawGhost(c, scene, cur, t);
    drawPiece(c, scene, cur, t);
  }
  drawFlashes(c, scene);
  c.restore();
  drawDanger(c, scene, t);
}
