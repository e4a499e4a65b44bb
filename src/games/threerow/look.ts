// Draws the board with what stands on it: the marks as they write themselves, the cursor, and the winning line.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { type Layout, offsetOf } from './layout.ts';
import type { Mark, MatchPlay } from './match.ts';
import { drawCursor, drawGrid, drawMark, drawSlab, drawStar, RADIUS, strokeMark } from './pictures.ts';
import type { Line, Player } from './rules.ts';
import { COL } from './ways.ts';

type Context = CanvasRenderingContext2D;

/** Where the board's centre is now, and how much of its size it has. */
export interface View extends Point {
  scale: number;
}

const WRITE_S = { 1: 0.3, 2: 0.34 } as const;
const SWELL_S = 0.25;
const FADE_S = 0.4;
const REFUSED_S = 0.3;
/** After a round's end: until the line is swept, and for how long. */
export const SWEEP = { after: 0.3, for: 0.45 };

/** The bar over a won line; its light has the winner's colour. */
const BAR = '#ffb02e';
/** The line reaches beyond the centres of its outer marks, by a share of the way between them. */
const BEYOND = 0.19;

/** From end to end, measured from the board's centre; `part` of the way along. */
export function sweepAt(layout: Layout, line: Line, part: number): Point {
  const [from, to] = [offsetOf(layout, line[0]), offsetOf(layout, line[2])];
  const k = part * (1 + 2 * BEYOND) - BEYOND;
  return { x: from.x + (to.x - from.x) * k, y: from.y + (to.y - from.y) * k };
}

function drawFading(c: Context, layout: Layout, view: View, { match }: MatchPlay): void {
  const k = (now() - match.clearedAt) / FADE_S;
  if (k >= 1) return;
  c.globalAlpha = 1 - k;
  for (const { square, player } of match.fading) {
    const { x, y } = offsetOf(layout, square);
    const scale = view.scale * (1 - 0.7 * Kit.ease.inOut(k));
    drawMark(c, player, view.x + x * view.scale, view.y + y * view.scale, layout.cell, scale);
  }
  c.globalAlpha = 1;
}

/** The size and strength of a mark once its round has ended. */
function glowOf({ match }: MatchPlay, square: number, isOver: boolean): [number, number] {
  const since = now() - match.endedAt - SWEEP.after;
  if (!isOver || since < 0) return [1, 1];
  if (!match.winLine) return [1, 0.55 + 0.15 * Math.sin(4 * now())];
  if ((match.winLine as readonly number[]).includes(square))
    return [1 + 0.1 * Math.max(0, Math.sin(5 * since)), 1];
  return [1, Math.max(0.3, 1 - 2 * since)];
}

function drawPlaced(
  c: Context,
  layout: Layout,
  view: View,
  play: MatchPlay,
  mark: Mark,
  isOver: boolean,
): void {
  const { square, player, at } = mark;
  const place = offsetOf(layout, square);
  const [x, y] = [view.x + place.x * view.scale, view.y + place.y * view.scale];
  const age = now() - at;
  const long = WRITE_S[player];
  const [size, strength] = glowOf(play, square, isOver);
  c.globalAlpha = strength;
  if (age < long) {
    const written = Kit.ease.out(age / long);
    strokeMark(c, player, x, y, RADIUS * layout.cell * view.scale * (0.9 + 0.1 * written), written);
  } else {
    const swell = Math.min(1, (age - long) / SWELL_S);
    drawMark(c, player, x, y, layout.cell, view.scale * size * (1 + 0.08 * Math.sin(Math.PI * swell)));
  }
  c.globalAlpha = 1;
}

function drawSweep(c: Context, layout: Layout, view: View, line: Line, player: Player, since: number): void {
  const k = Kit.ease.out(Math.min(1, since / SWEEP.for));
  const [from, to] = [0, k].map((part) => {
    const { x, y } = sweepAt(layout, line, part);
    return { x: view.x + x * view.scale, y: view.y + y * view.scale };
  }) as [Point, Point];
  const cell = layout.cell * view.scale;
  const colour = COL[player];
  const pulse = 1 + 0.12 * Math.sin(8 * now());
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(from.x, from.y);
  c.lineTo(to.x, to.y);
  for (const [width, ink] of [
    [0.46 * pulse, Kit.rgba(colour, 0.14)],
    [0.36 * pulse, Kit.rgba(colour, 0.18)],
    [0.26, Kit.rgba(BAR, 0.24)],
    [0.18, Kit.rgba(BAR, 0.4)],
    [0.12, BAR],
    [0.035, '#fff'],
  ] as const) {
    c.lineWidth = width * cell;
    c.strokeStyle = ink;
    c.stroke();
  }
  drawStar(c, colour, to.x, to.y, 0.7 * cell * (k < 1 ? 1 : 0.6 + 0.15 * Math.sin(6 * now())));
}

/** `cursor` is where it is shown, in columns and rows: it glides. */
function drawPointer(
  c: Context,
  layout: Layout,
  view: View,
  play: MatchPlay,
  cursor: Point,
  refusedAt: number,
): void {
  const { match } = play;
  const { cell } = layout;
  const t = now();
  const refused = t - refusedAt;
  const shake = refused < REFUSED_S ? Math.sin(60 * refused) * 0.05 * cell * (1 - refused / REFUSED_S) : 0;
  const x = view.x + ((cursor.x - 1) * cell + shake) * view.scale;
  const y = view.y + (cursor.y - 1) * cell * view.scale;
  const isAsked = play.humanTurn();
  c.globalAlpha = isAsked ? 0.8 + 0.2 * Math.sin(6 * t) : 0.3;
  drawCursor(c, match.turn, x, y, cell, view.scale * (1 + 0.015 * Math.sin(6 * t)));
  if (isAsked && !match.board[match.cursor]) {
    c.globalAlpha = 0.22 + 0.06 * Math.sin(4 * t);
    drawMark(c, match.turn, x, y, cell, view.scale);
  }
  c.globalAlpha = 1;
}

export function drawBoard(
  c: Context,
  layout: Layout,
  view: View,
  play: MatchPlay,
  cursor: Point,
  refusedAt: number,
): void {
  const { match } = play;
  drawSlab(c, view.x, view.y, layout.size, view.scale);
  c.globalAlpha = 0.8 + 0.2 * Math.sin(2.2 * now());
  drawGrid(c, view.x, view.y, layout.cell, view.scale);
  c.globalAlpha = 1;
  if (match.state === 'play') drawPointer(c, layout, view, play, cursor, refusedAt);
  drawFading(c, layout, view, play);
  const isOver = match.winLine !== undefined || match.marks.length === match.board.length;
  for (const mark of match.marks) drawPlaced(c, layout, view, play, mark, isOver);
  const since = now() - match.endedAt - SWEEP.after;
  if (match.winLine && match.winner && since > 0)
    drawSweep(c, layout, view, match.winLine, match.winner, since);
}
