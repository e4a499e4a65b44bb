// Draws the match: the discs as they fall and turn over, where one may be placed, and the highlight.
import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Slab } from '../shared/paint/slab.ts';
import { makeBoard } from './board.ts';
import { clearDiscs, drawDisc, drawShadow } from './discs.ts';
import type { Places } from './layout.ts';
import { discOf, type MatchPlay } from './match.ts';
import { type Colour, flipsFor, N, otherOf } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** Of a disc, in squares. */
const SIZE = 0.82;
/** Seconds of the game. */
const [DROP_S, FLIP_S] = [0.3, 0.42] as const;

const kept = pictures(20);
let board: { cell: number; slab: Slab } | undefined;

/** For a window of another size. */
export function clearPictures(): void {
  // The names of the kept pictures hold a colour but no size, so they have to go when the squares
  // change size.
  kept.clear();
  clearDiscs();
  board = undefined;
}

/**
 * Gives the middle of a square, not its corner. With N = 8, square 19 is column 3 of row 2, so its
 * middle lies 3.5 cells right of and 2.5 cells below the board's corner.
 */
export function spotOf({ x, y, cell }: Places, square: number) {
  return { x: x + ((square % N) + 0.5) * cell, y: y + (Math.floor(square / N) + 0.5) * cell, cell };
}

/** The square under a point, or −1. */
export function squareAt({ x, y, cell }: Places, p: { x: number; y: number }): number {
  const [column, row] = [Math.floor((p.x - x) / cell), Math.floor((p.y - y) / cell)];
  // Column and row are checked apart before they are joined: a point just right of the first row
  // has column 8 and row 0, which would otherwise count as square 8, the first of the second row.
  return Math.min(column, row) < 0 || Math.max(column, row) >= N ? -1 : row * N + column;
}

/**
 * The board already holds the result of a move, so motions only delay what is seen. A disc without
 * a motion, or with one that has run out, is drawn lying still.
 */
function drawDiscs(c: Context, places: Places, { match, speed }: MatchPlay): void {
  const size = SIZE * places.cell;
  /** They fly above those that lie. */
  const flying: (() => void)[] = [];
  for (const [square, disc] of match.board.entries()) {
    if (!disc) continue;
    const colour = disc as Colour;
    const { x, y } = spotOf(places, square);
    const motion = match.motions.get(square);
    // The clock's time is multiplied by the speed, which makes the age seconds of the game, as
    // DROP_S and FLIP_S are. Without a motion it is infinite and fails both tests below.
    const age = motion ? (now() - motion.at) * speed : Number.POSITIVE_INFINITY;
    if (motion?.kind === 'drop' && age < DROP_S) {
      // A drop may be set to begin later, as the first discs are, column by column; until then its
      // square looks empty.
      if (age < 0) continue;
      // Runs from 1 down to 0 and drives height, size and the shadow's distance together, so that
      // all of them end exactly at the lying disc.
      const left = 1 - Kit.ease.out(age / DROP_S);
      flying.push(() => {
        c.globalAlpha = Math.min(1, (3 * age) / DROP_S);
        drawShadow(c, x, y, size, 1.2 * left);
        c.save();
        c.translate(x, y - 0.4 * places.cell * left);
        c.scale(1 + 0.5 * left, 1 + 0.5 * left);
        drawDisc(c, colour, 0, 0, size);
        c.restore();
        c.globalAlpha = 1;
      });
    } else if (motion?.kind === 'flip' && age < FLIP_S) {
      // A flip that still waits for its ring has a negative age; held at 0, it goes on showing the
      // old colour.
      const turned = Kit.ease.inOut(Math.max(0, age / FLIP_S));
      const high = Math.sin(Math.PI * turned);
      flying.push(() => {
        drawShadow(c, x, y, size, 0.6 * high);
        // The board has the new colour already, so the picture starts from the other one and
        // arrives at the new one when turned reaches 1.
        drawDisc(c, otherOf(colour), x, y - 0.3 * places.cell * high, size, turned);
      });
    } else {
      drawShadow(c, x, y, size);
      drawDisc(c, colour, x, y, size);
    }
  }
  for (const draw of flying) draw();
}

/** The dots of legal squares, and for beginners the discs that the highlighted one would turn over. */
function drawMarks(
  c: Context,
  places: Places,
  { match, turns }: MatchPlay,
  showsDots: boolean,
  t: number,
): void {
  const player = turns.player;
  if (!player || turns.isBusy) return;
  const { cell } = places;
  const { colour, tv } = player;
  const isBeginner = match.skill === 0;
  // A person gets dots whenever they are switched on, the TV only at skill 0.
  if (showsDots && (!tv || isBeginner)) {
    const s = Math.round(0.62 * cell);
    const dot = kept.get(`dot ${colour}`, s, s, (p) => {
      p.translate(s / 2, s / 2);
      p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, s / 2), {
        0: '#ffffff',
        0.26: Kit.shade(colour, 0.5),
        0.34: Kit.rgba(colour, 0.95),
        0.4: Kit.rgba(colour, 0.5),
        0.75: Kit.rgba(colour, 0.3),
        1: Kit.rgba(colour, 0),
      });
      p.fillRect(-s / 2, -s / 2, s, s);
    });
    c.globalAlpha = 0.78 + 0.2 * Math.sin(3 * t);
    for (const square of match.legal) {
      const { x, y } = spotOf(places, square);
      copy(c, dot, x - s / 2, y - s / 2);
    }
    c.globalAlpha = 1;
  }
}

function drawPreview(c: Context, places: Places, { match, turns }: MatchPlay, t: number): void {
  const player = turns.player;
  // Only a person at skill 0 sees which discs would turn over, and only while nothing is in motion
  // for the turn.
  if (!player || player.tv || turns.isBusy || match.skill) return;
  c.strokeStyle = Kit.rgba(player.colour, 0.65 + 0.3 * Math.sin(6 * t));
  c.lineWidth = 0.055 * places.cell;
  for (const square of flipsFor(match.board, match.cursor, discOf(player))) {
    const { x, y, cell } = spotOf(places, square);
    c.beginPath();
    c.arc(x, y, 0.45 * cell, 0, 2 * Math.PI);
    c.stroke();
  }
}

/** Where the highlight is drawn, in squares; it glides after the cursor. */
export interface View {
  column: number;
  row: number;
}

function drawCursor(c: Context, places: Places, { match, turns }: MatchPlay, view: View, t: number): void {
  const player = turns.player;
  // The TV's highlight shows only while it is aiming, a person's during the whole turn.
  if (!player || (player.tv && !turns.isAiming)) return;
  const { cell } = places;
  const isLegal = match.legal.includes(match.cursor);
  const [x, y] = [places.x + view.column * cell, places.y + view.row * cell];
  // White stands for a square that is not legal. Neither side's colour is white, so the colour
  // alone is enough to name the two kinds of frame apart below.
  const colour = isLegal ? player.colour : '#ffffff';
  const pulse = 0.5 + 0.5 * Math.sin(6 * t);
  const margin = Math.round(0.36 * cell);
  const frame = kept.get(`cursor ${colour}`, cell + 2 * margin, cell + 2 * margin, (p) => {
    p.translate(margin, margin);
    Kit.roundRect(p, 0.05 * cell, 0.05 * cell, 0.9 * cell, 0.9 * cell, 0.16 * cell);
    castShadow(p, colour, 0.24 * cell);
    p.strokeStyle = isLegal ? Kit.shade(colour, 0.25) : 'rgba(255,255,255,0.7)';
    p.lineWidth = 0.075 * cell;
    p.stroke();
    // The second stroke lays the shadow down once more and so makes the glow stronger.
    p.stroke();
    p.shadowColor = 'transparent';
    Kit.roundRect(p, 0.09 * cell, 0.09 * cell, 0.82 * cell, 0.82 * cell, 0.12 * cell);
    p.strokeStyle = 'rgba(255,255,255,0.95)';
    p.lineWidth = 0.026 * cell;
    p.stroke();
  });
  c.globalAlpha = (isLegal ? 0.8 : 0.55) + 0.2 * pulse;
  copy(c, frame, x - margin, y - margin);
  if (isLegal && !player.tv) {
    c.globalAlpha = 0.45 + 0.2 * pulse;
    drawDisc(c, discOf(player), x + cell / 2, y + cell / 2, 0.74 * cell);
  }
  c.globalAlpha = 1;
}

/**
 * Without a view only the board and the discs are drawn, as behind the menu and after the end.
 * Otherwise the order matters: dots lie under the discs, while the mark of the last move, the
 * preview and the highlight lie over them.
 */
export function drawBoard(
  c: Context,
  places: Places,
  play: MatchPlay,
  view: View | undefined,
  showsDots: boolean,
  t: number,
): void {
  const { cell, x, y } = places;
  const { match } = play;
  if (board?.cell !== cell) board = { cell, slab: makeBoard(cell) };
  board.slab(c, x, y);
  if (view) drawMarks(c, places, play, showsDots, t);
  drawDiscs(c, places, play);
  if (!view) return;
  // It is −1 until the first disc of a game has been placed.
  if (match.lastMove >= 0) {
    const last = spotOf(places, match.lastMove);
    c.beginPath();
    c.arc(last.x, last.y, 0.065 * cell, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(255,80,80,0.95)';
    c.fill();
  }
  drawPreview(c, places, play, t);
  drawCursor(c, places, play, view, t);
}
