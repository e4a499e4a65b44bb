// Draws the board and all that stands, lies and flies on it.

import { now } from '../base/clock.ts';
import { drawCursor, glow } from '../shared/boards/marks.ts';
import { type Square, sqXY } from '../shared/boards/squares.ts';
import { paintBoard } from '../shared/boards/wood.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import { type Flight, type MatchState, POP_S } from './match.ts';
import { pieces } from './pieces.ts';
import { kingOf, PAWN } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Holds the painted board, so that wood and letters aren't painted anew in each frame.
 */
const boards = slabs();

export function clearPictures(): void {
  boards.clear();
  pieces.clear();
}

/**
 * Paints with the board's upper left corner at (0, 0); the letters and numbers lie outside the
 * squares, on the frame, hence the negative x.
 */
function paintPlain(c: Context, { cs, fr }: Layout): void {
  paintBoard(c, cs, fr);
  const letters = { size: 0.5 * fr, weight: 800, colour: 'rgba(246,214,150,0.85)' };
  for (let place = 0; place < 8; place += 1) {
    const middle = (place + 0.5) * cs;
    write(c, 'abcdefgh'.charAt(place), middle, 8 * cs + 0.54 * fr, letters);
    // Rows count from the top: place 0 is marked 8, place 7 is marked 1.
    write(c, String(8 - place), -0.54 * fr, middle, letters);
  }
}

function tint(c: Context, layout: Layout, square: Square, colour: string): void {
  const { x, y } = sqXY(layout, square);
  c.fillStyle = colour;
  c.fillRect(x, y, layout.cs, layout.cs);
}

function drawMarks(c: Context, layout: Layout, { game, sel, flights }: MatchState, t: number): void {
  const { last, check, pos, result } = game;
  if (last) for (const square of [last.from, last.to]) tint(c, layout, square, 'rgba(255,200,64,0.38)');
  // `sel` is negative while nothing is picked up; 0 is a real square.
  if (sel >= 0 && !result) tint(c, layout, sel, 'rgba(64,224,208,0.5)');
  // The glow waits until the flights are over, so the king doesn't light up before the piece that
  // gives check has arrived.
  if (!check || flights.length) return;
  const { x, y } = sqXY(layout, kingOf(pos, pos.side));
  const { cs } = layout;
  c.globalAlpha = 0.7 + 0.3 * Math.sin(6 * t);
  glow(c, '255,52,40', x + cs / 2, y + 0.55 * cs, 1.4 * cs);
  // Put back to 1, or the pieces drawn next would be translucent too.
  c.globalAlpha = 1;
}

const SHAKE_S = 0.3;

function drawResting(c: Context, layout: Layout, state: MatchState): void {
  const { game, cursor, sel, nopeT, flights, pops } = state;
  const { cs } = layout;
  const time = now();
  // Squares where a taken piece still stands because its taker hasn't landed yet.
  const waiting = new Set(pops.filter(({ lands }) => time < lands).map(({ at }) => at));
  // The position already shows the move as made. What it has on these squares is held back, or the
  // piece would stand at its goal while it still flies there.
  const bound = new Set([...flights.map(({ to }) => to), ...waiting]);
  for (const [square, piece] of game.pos.b.entries()) {
    const { x, y } = sqXY(layout, square);
    const pop = pops.find(({ at }) => at === square);
    // Comes before the test for an empty square: a pawn taken in passing is gone from the
    // position, yet must stay visible until the taker lands.
    if (pop && time < pop.lands) pieces.draw(c, pop.piece, x, y, cs);
    if (piece === 0 || square === sel || bound.has(square)) continue;
    const refused = time - nopeT;
    // A refused choice shakes the piece under the cursor by up to 6% of a square, nearly three
    // times to and fro in `SHAKE_S`.
    const aside = square === cursor && refused < SHAKE_S ? 0.06 * cs * Math.sin(60 * refused) : 0;
    pieces.draw(c, piece, x + aside, y, cs);
  }
  for (const { at, piece, lands } of pops) {
    // Runs from 0 at the landing to 1 after `POP_S` seconds, while the taken piece swells to one
    // and a half times its size and fades out.
    const age = (time - lands) / POP_S;
    if (age < 0) continue;
    const { x, y } = sqXY(layout, at);
    pieces.draw(c, piece, x, y, cs, { scale: 1 + 0.5 * Kit.ease.out(age), alpha: 1 - age });
  }
}

/** Where the piece picked up may go: a dot, or a ring round what it would take. */
function drawTargets(
  c: Context,
  layout: Layout,
  { game, cursor, sel, targets }: MatchState,
  t: number,
): void {
  const { b } = game.pos;
  const { cs } = layout;
  // The sign tells the colour, so it is dropped. With nothing picked up, `b[sel]` is undefined and
  // counts as 0.
  const isPawn = Math.abs(b[sel] ?? 0) === PAWN;
  for (const target of targets) {
    const { x, y } = sqXY(layout, target);
    // A pawn that changes its file takes, even where the target is empty: en passant. The low
    // three bits are the file: from 28 to 19 it goes from 4 to 3. Other pieces change files
    // without taking, so the test is for pawns alone.
    const takes = b[target] !== 0 || (isPawn && (target & 7) !== (sel & 7));
    const isAimed = target === cursor;
    const [width, r] = takes ? [0.08, 0.43] : [0, isAimed ? 0.2 : 0.15];
    c.beginPath();
    c.arc(x + cs / 2, y + cs / 2, r * cs, 0, 2 * Math.PI);
    const colour = isAimed ? '#ffd75a' : '#0f6b66';
    // The pale ring goes first and is wider, 0.115 of a square under 0.08, so a rim shows on both
    // sides of the coloured one. Its outer edge, at 0.4875, stays within the square.
    if (takes) {
      c.lineWidth = (width + 0.035) * cs;
      c.strokeStyle = 'rgba(255,255,255,0.55)';
      c.stroke();
      c.lineWidth = width * cs;
      c.strokeStyle = colour;
      c.stroke();
    } else {
      c.fillStyle = colour;
      c.fill();
      c.lineWidth = (0.025 + (isAimed ? 0.01 * Math.sin(6 * t) : 0)) * cs;
      c.strokeStyle = 'rgba(255,255,255,0.7)';
      c.stroke();
    }
  }
}

/** The piece picked up hovers over all the others. */
function drawHeld(c: Context, layout: Layout, { game, sel, selT }: MatchState): void {
  // Undefined when nothing is picked up, as `sel` is then negative.
  const piece = game.pos.b[sel];
  if (!piece) return;
  const { x, y } = sqXY(layout, sel);
  // Sways between 0.1 and 0.6, counted from the moment it was picked up, so each hover begins at
  // 0.35.
  pieces.draw(c, piece, x, y, layout.cs, { lift: 0.35 + 0.25 * Math.sin(6 * (now() - selT)) });
}

function drawFlight(c: Context, layout: Layout, { from, to, piece, starts, lasts }: Flight): void {
  // Before `starts` this is 0, so a flight that has yet to begin shows its piece on the square it
  // leaves.
  const k = Kit.ease.inOut(Kit.clamp((now() - starts) / lasts, 0, 1));
  const [a, b] = [sqXY(layout, from), sqXY(layout, to)];
  // Follows the eased way, not the time, so the piece is highest exactly halfway between the
  // squares, with a lift of 0.9 and 8% larger.
  const hop = Math.sin(Math.PI * k);
  const pose = { lift: 0.9 * hop, scale: 1 + 0.08 * hop };
  pieces.draw(c, piece, Kit.lerp(a.x, b.x, k), Kit.lerp(a.y, b.y, k), layout.cs, pose);
}

/** Without a game it is empty. `isAsked` is true while a person is to move. */
export function drawBoard(
  c: Context,
  layout: Layout,
  state: MatchState | undefined,
  { isPlaying, isAsked, t }: { isPlaying: boolean; isAsked: boolean; t: number },
): void {
  const { ix, iy, cs, fr } = layout;
  // The square size is the key: another `cs` gets a board of its own.
  const board = boards.get('board', `${cs}`, () =>
    slab(8 * cs, 8 * cs, 2.4 * fr, (p) => paintPlain(p, layout)),
  );
  board(c, ix, iy);
  if (!state) return;
  // From here on, what is drawn later covers what came before: marks under the pieces, then
  // targets, flights, the cursor, and the held piece on top.
  drawMarks(c, layout, state, t);
  drawResting(c, layout, state);
  if (isPlaying) drawTargets(c, layout, state, t);
  for (const flight of state.flights) drawFlight(c, layout, flight);
  // Where touch comes first there is no cursor to steer, so none is drawn.
  if (isPlaying && !Kit.touchFirst()) {
    const { x, y } = sqXY(layout, state.cursor);
    drawCursor(c, x, y, cs, { off: !isAsked, t });
  }
  drawHeld(c, layout, state);
}
