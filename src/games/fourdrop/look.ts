// Draws the match on the board: the discs behind its face, the one that waits or falls, and the winning line.
import { now } from '../base/clock.ts';
import type { BoardPictures } from './board.ts';
import { drawDisc, drawGlow, drawTwinkle } from './discs.ts';
import { centreOf, holeAt, type Layout } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { landing } from './rules.ts';
import { SIDES } from './ways.ts';

type Context = CanvasRenderingContext2D;

/** As shares of a cell. */
const DISC = 0.84;
const GHOST = 0.8;
/**
 * This and the next three are in seconds, measured against now(): the shake after a refused drop,
 * the ring round a new disc, the growth of the winning line, and the arrival of the waiting disc.
 */
const SHAKE_S = 0.3;
const RING_S = 0.35;
const LINE_S = 0.35;
const COMES_S = 0.22;

/** How far above the board's edge the next disc waits, in cells. */
const WAITS = 0.6;
/** The same from the topmost hole, in rows. */
export const waitingHeight = ({ pad, cell }: Layout): number => 1.1 + pad / cell;

/**
 * Marks the column that is chosen. It follows shownCursor, which glides, so the band slides
 * between columns. The 0.06 on the left and the width of 0.88 leave 0.06 on the right as well.
 */
function drawBand(c: Context, layout: Layout, { match, isPersons }: MatchPlay, t: number): void {
  const { board, pad, cell } = layout;
  const left = board.x + pad + (match.shownCursor + 0.06) * cell;
  Kit.roundRect(c, left, board.y + pad / 2, 0.88 * cell, board.h - pad, 0.4 * cell);
  // On a person's turn the band pulses between 0.17 and 0.27; on the computer's it stays at a
  // faint 0.1.
  const strength = isPersons() ? 0.22 + 0.05 * Math.sin(4 * t) : 0.1;
  c.fillStyle = Kit.rgba(SIDES[match.turn].colour, strength);
  c.fill();
}

function drawDiscs(c: Context, layout: Layout, play: MatchPlay, t: number): void {
  const { match } = play;
  const size = DISC * layout.cell;
  // The landing place is looked up with cursor, a whole column. shownCursor can be a fraction
  // while it glides and would not index the board.
  const row = landing(match.board, match.cursor);
  // The faint disc shows a person where the drop would end. A full column gives −1 and shows none.
  if (play.isPersons() && !match.falling && row >= 0) {
    const { x, y } = holeAt(layout, match.cursor, row);
    c.globalAlpha = 0.28 + 0.08 * Math.sin(5 * t);
    drawDisc(c, SIDES[match.turn].colour, x, y, GHOST * layout.cell);
    c.globalAlpha = 1;
  }
  for (const [cell, side] of match.board.entries()) {
    if (!side) continue;
    const { x, y } = centreOf(layout, cell);
    drawDisc(c, SIDES[side].colour, x, y, size);
  }
  // A falling disc enters match.board only when it has come to rest, so it is drawn here by itself
  // and not twice. Its y is a fraction of rows and starts below zero, above the topmost hole.
  if (!match.falling) return;
  const { column, y, side } = match.falling;
  const at = holeAt(layout, column, y);
  drawDisc(c, SIDES[side].colour, at.x, at.y, size);
}

/** A ring spreads from each hole that has just been filled. The last disc stays marked: who looked away sees it. */
function drawRings(c: Context, layout: Layout, { match }: MatchPlay, t: number): void {
  // last is −1 until the first disc lies. After the end the small mark gives way to the winning
  // line.
  if (match.last >= 0 && !match.isOver) {
    const { x, y } = centreOf(layout, match.last);
    c.strokeStyle = `rgba(255,255,255,${0.7 + 0.2 * Math.sin(3 * t)})`;
    c.lineWidth = 0.035 * layout.cell;
    c.beginPath();
    c.arc(x, y, 0.1 * layout.cell, 0, 2 * Math.PI);
    c.stroke();
  }
  // reset fills landedAt with a time long past, so empty cells count as old and get no ring.
  for (const [cell, at] of match.landedAt.entries()) {
    const age = now() - at;
    if (age >= RING_S) continue;
    const { x, y } = centreOf(layout, cell);
    // The ring fades as it widens: halfway, at 0.175 s, its strength is 0.4 and its radius about
    // 0.49 cells.
    c.strokeStyle = `rgba(255,255,255,${0.8 * (1 - age / RING_S)})`;
    c.lineWidth = 0.05 * layout.cell;
    c.beginPath();
    c.arc(x, y, (0.4 + 0.5 * age) * layout.cell, 0, 2 * Math.PI);
    c.stroke();
  }
}

function drawWinLine(c: Context, layout: Layout, { match }: MatchPlay): void {
  const { winLine, winner } = match;
  // In a draw winLine is empty, and the first and last places below would not exist.
  if (!winner) return;
  const { cell } = layout;
  const { colour } = SIDES[winner];
  const age = now() - match.endedAt;
  const places = winLine.map((at) => centreOf(layout, at));
  // lineThrough sorts the run by cell, so these two are the ends of the line, also when it is
  // longer than four.
  const [first, last] = [places[0]!, places.at(-1)!];
  for (const { x, y } of places) drawGlow(c, colour, x, y, 1.9 * cell, 1 + 0.07 * Math.sin(8 * age));
  // The cap at 1 stops the line at the last disc once LINE_S has passed.
  const k = Kit.ease.out(Math.min(1, age / LINE_S));
  c.lineCap = 'round';
  // The wide faint stroke comes first and the thin bright one lies on it. The discs are drawn
  // again afterwards and cover both, so the order matters.
  for (const [width, strength] of [
    [0.34, 0.25],
    [0.08, 0.85],
  ] as const) {
    c.strokeStyle = `rgba(255,255,255,${strength})`;
    c.lineWidth = width * cell;
    c.beginPath();
    c.moveTo(first.x, first.y);
    c.lineTo(first.x + (last.x - first.x) * k, first.y + (last.y - first.y) * k);
    c.stroke();
  }
  for (const [index, { x, y }] of places.entries()) {
    // The shift of 0.8 for each place makes the swelling run along the line instead of beating in
    // step.
    drawDisc(c, colour, x, y, DISC * cell, 1 + 0.08 * Math.sin(6 * age + 0.8 * index));
  }
  for (const [index, { x, y }] of places.entries()) {
    const size = 0.5 * cell * (0.5 + 0.5 * Math.sin(6 * age + 1.7 * index));
    drawTwinkle(c, x + 0.22 * cell, y - 0.22 * cell, size, 2 * age);
  }
}

/** The disc that is dropped next, over its column. */
function drawWaiting(c: Context, layout: Layout, { match, isPersons }: MatchPlay, t: number): void {
  const { board, pad, cell } = layout;
  const refused = now() - match.refusedAt;
  // In 0.3 s the sine runs through 18 radians, nearly three swings to and fro.
  const shake = refused < SHAKE_S ? 0.08 * cell * Math.sin(60 * refused) : 0;
  const comes = Kit.ease.out(Kit.clamp((now() - match.turnAt) / COMES_S, 0, 1));
  const x = board.x + pad + (match.shownCursor + 0.5) * cell + shake;
  // The disc sinks from 0.85 to 0.6 cells above the edge while it fades in. WAITS and the 1.1 of
  // waitingHeight belong together: half a cell lies between them, down to the centre of the first
  // hole. If only one changes, the disc jumps when it is dropped.
  const y = board.y - (WAITS + 0.25 * (1 - comes)) * cell + 0.05 * cell * Math.sin(3.5 * t);
  const { colour } = SIDES[match.turn];
  if (isPersons()) {
    c.globalAlpha = comes * (0.55 + 0.15 * Math.sin(4 * t));
    drawGlow(c, colour, x, y, 1.5 * cell);
  }
  c.globalAlpha = comes;
  drawDisc(c, colour, x, y, DISC * cell);
  if (isPersons()) {
    // A small arrow on the disc, pointing down and bobbing. Stroking it as well as filling it
    // rounds its corners.
    const [wide, top] = [0.13 * cell, y - 0.07 * cell + 0.05 * cell * Math.sin(6 * t)];
    c.beginPath();
    c.moveTo(x - wide, top);
    c.lineTo(x + wide, top);
    c.lineTo(x, top + 1.25 * wide);
    c.closePath();
    c.lineJoin = 'round';
    c.lineWidth = 0.06 * cell;
    c.strokeStyle = '#fff';
    c.fillStyle = '#fff';
    c.stroke();
    c.fill();
  }
  // Without this, whatever is drawn next would keep the transparency of the arriving disc.
  c.globalAlpha = 1;
}

/**
 * Paints from back to front: the discs go between the inside and the face, while rings, winning
 * line and waiting disc lie over the face. The demo shows its winning line, but neither rings nor
 * a waiting disc.
 */
export function drawBoard(
  c: Context,
  layout: Layout,
  pictures: BoardPictures,
  play: MatchPlay,
  t: number,
): void {
  const { match } = play;
  pictures.table(c);
  pictures.inside(c);
  if (!match.isOver) drawBand(c, layout, play, t);
  drawDiscs(c, layout, play, t);
  pictures.face(c);
  if (!match.demo) drawRings(c, layout, play, t);
  if (match.isOver) drawWinLine(c, layout, play);
  else if (!match.demo && !match.falling) drawWaiting(c, layout, play, t);
}
