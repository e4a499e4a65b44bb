// Draws the board and all that stands, jumps and vanishes on it.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { drawCursor, glow } from '../shared/boards/marks.ts';
import { middleOf, type Square, sqXY } from '../shared/boards/squares.ts';
import { paintBoard } from '../shared/boards/wood.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
import type { Layout } from './layout.ts';
import { CROWN_S, type Match, type MatchState, POP_S } from './match.ts';
import { crownIcon, pieces } from './pieces.ts';

type Context = CanvasRenderingContext2D;

const boards = slabs();

/**
 * Empties both stores, the boards kept here and the pieces kept by their own module, so that the
 * next frame makes them anew.
 */
export function clearPictures(): void {
  boards.clear();
  pieces.clear();
}

/** The height of a lift by a whole square, as pieces are held. */
const SQUARE = 1 / 0.22;

function drawMarks(c: Context, layout: Layout, { lastMove, live }: MatchState): void {
  // While a piece is on its way the marks of the previous move are hidden.
  if (live) return;
  const { cs } = layout;
  for (const [place, square] of lastMove.entries()) {
    const { x, y } = sqXY(layout, square);
    // The last square of the move is marked more strongly than those before it.
    c.fillStyle = `rgba(255,196,80,${place === lastMove.length - 1 ? 0.38 : 0.22})`;
    c.fillRect(x, y, cs, cs);
  }
}

/** Light under every piece that has to jump. */
function drawJumpers(c: Context, layout: Layout, { moves }: MatchState, t: number): void {
  const { cs } = layout;
  c.globalAlpha = 0.8 + 0.2 * Math.sin(6 * t);
  // A piece with several jumps stands in `moves` once for each; the set keeps its light from being
  // laid on repeatedly and growing brighter.
  for (const at of new Set(moves.map(({ path }) => path[0]!))) {
    const { x, y } = middleOf(layout, at);
    glow(c, '255,206,70', x, y, 1.9 * cs);
    c.beginPath();
    c.arc(x, y, 0.46 * cs, 0, 2 * Math.PI);
    c.lineWidth = 0.07 * cs;
    c.strokeStyle = '#ffe68a';
    c.stroke();
  }
  c.globalAlpha = 1;
}

function drawResting(c: Context, layout: Layout, state: MatchState, isMenu: boolean, t: number): void {
  const { board, selected, live, crown, nope } = state;
  const { cs } = layout;
  const time = now();
  for (const [square, piece] of board.entries()) {
    // The board still holds the moving piece at its origin and the pieces it has taken, so both
    // are left out here; `drawLive` shows the moving one.
    if (piece === 0 || square === live?.origin || live?.gone.includes(square)) continue;
    const { x, y } = sqXY(layout, square);
    const refused = time - nope.since;
    // A refused piece shakes sideways for 0.35 by at most 0.08 of a square, about three swings,
    // and then stands still again.
    const aside = square === nope.at && refused < 0.35 ? 0.08 * cs * Math.sin(55 * refused) : 0;
    if (square === crown?.at) {
      // The crown has landed 0.25 before CROWN_S is over and rests for that time. `Math.sign`
      // reduces the piece to 1 or -1, so the plain piece lies under the falling crown, which
      // starts 1.2 squares higher.
      const fall = Kit.ease.back(Math.min(1, (time - crown.since) / (CROWN_S - 0.25)));
      pieces.draw(c, Math.sign(piece), x, y, cs);
      crownIcon(c, x + 0.5 * cs, y + (0.43 - 1.2 * (1 - fall)) * cs, 0.84 * cs);
    } else if (square === selected && !live) {
      // A selected piece hovers between 0.10 and 0.18 of a square above its place.
      pieces.draw(c, piece, x, y, cs, { lift: (0.14 + 0.04 * Math.sin(5 * t)) * SQUARE, scale: 1.06 });
    } else {
      // In the menu a wave runs over them.
      const lift = isMenu ? Math.max(0, Math.sin(2 * t - 0.35 * square)) * 0.05 * SQUARE : 0;
      pieces.draw(c, piece, x + aside, y, cs, { lift });
    }
  }
}

function drawPops(c: Context, layout: Layout, { pops }: MatchState): void {
  for (const { at, piece, since } of pops) {
    const k = (now() - since) / POP_S;
    // The piece swells to 1.25 during the first quarter and shrinks from there: at k = 0.25 both
    // formulas give 1.25, so there is no leap. The lower limit of 0.01 keeps the scale from
    // reaching zero.
    const shrink = 1.25 * (1 - Kit.ease.inOut(Kit.clamp((k - 0.25) / 0.75, 0, 1)));
    const scale = k < 0.25 ? 1 + 0.25 * Kit.ease.out(k / 0.25) : Math.max(0.01, shrink);
    const { x, y } = sqXY(layout, at);
    const { cs } = layout;
    c.save();
    c.translate(x + cs / 2, y + cs / 2);
    c.scale(scale, scale);
    c.globalAlpha = 1 - 0.6 * Math.min(1, k);
    pieces.icon(c, piece, 0, 0, cs);
    c.restore();
  }
}

function drawTargets(c: Context, layout: Layout, targets: readonly Square[], t: number): void {
  const { cs } = layout;
  for (const target of targets) {
    const { x, y } = middleOf(layout, target);
    glow(c, '90,255,214', x, y, 0.8 * cs);
    c.beginPath();
    c.arc(x, y, (0.15 + 0.02 * Math.sin(6 * t)) * cs, 0, 2 * Math.PI);
    c.fillStyle = '#eafff8';
    c.fill();
  }
}

function drawLive(c: Context, layout: Layout, { live }: MatchState, t: number): void {
  if (!live) return;
  const { cs } = layout;
  const { hop, piece, at } = live;
  // Between two jumps of one move there is no hop, and the piece hovers over the square it has
  // reached.
  if (!hop) {
    const { x, y } = sqXY(layout, at);
    pieces.draw(c, piece, x, y, cs, { lift: (0.14 + 0.04 * Math.sin(5 * t)) * SQUARE, scale: 1.04 });
    return;
  }
  // Clamped, so that a hop whose time is up stays at its goal until the state moves on.
  const share = Kit.clamp((now() - hop.since) / hop.lasts, 0, 1);
  const k = Kit.ease.inOut(share);
  const [a, b] = [sqXY(layout, hop.from), sqXY(layout, hop.to)];
  // Half a sine wave: zero at both ends and highest midway. A jump over a piece rises 0.55 of a
  // square, a plain step only 0.12.
  const lift = Math.sin(Math.PI * share) * (hop.over >= 0 ? 0.55 : 0.12) * SQUARE;
  pieces.draw(c, piece, Kit.lerp(a.x, b.x, k), Kit.lerp(a.y, b.y, k), cs, { lift, scale: 1.04 });
}

interface View {
  /** The cursor's row and column as they are drawn, gliding. */
  cursor: Point;
  isMenu: boolean;
  t: number;
}

/**
 * The order of the calls is the order of the layers: marks and light lie under the pieces, the
 * moving piece above those at rest, and the targets and the cursor on top.
 */
export function drawBoard(c: Context, layout: Layout, match: Match, { cursor, isMenu, t }: View): void {
  const { ix, iy, cs, fr } = layout;
  const { state } = match;
  const board = boards.get('board', `${cs}`, () =>
    slab(8 * cs, 8 * cs, 2.4 * fr, (p) => paintBoard(p, cs, fr)),
  );
  board(c, ix, iy);
  drawMarks(c, layout, state);
  const isPlaying = !isMenu && state.winner === undefined && !match.tvTurn();
  const isAsked = isPlaying && !match.busy();
  // The light helps to choose a piece, so it goes out once one is selected or a move of several
  // jumps has begun.
  const asksJump = isAsked && !state.partial.length && state.selected < 0 && match.mustJump();
  if (asksJump) drawJumpers(c, layout, state, t);
  drawResting(c, layout, state, isMenu, t);
  drawPops(c, layout, state);
  drawLive(c, layout, state, t);
  if (isAsked) drawTargets(c, layout, state.targets, t);
  // The cursor needs only `isPlaying`, so it stays visible while a piece moves, unlike the
  // targets. With touch first there is none.
  if (!isPlaying || Kit.touchFirst()) return;
  const colour = state.selected >= 0 ? '#5ff5e2' : '#ffcf3f';
  drawCursor(c, ix + cursor.x * cs, iy + cursor.y * cs, cs, { colour, t });
}
