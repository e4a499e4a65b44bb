// The players' cards with the score, whose turn it is, and the bar above the board.

import { now } from '../base/clock.ts';
import { cornerLeft } from '../base/corner.ts';
import { stepped } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { drawDisc, drawGlow } from './discs.ts';
import { type Layout, playerCards } from './layout.ts';
import type { MatchPlay } from './match.ts';
import type { Side } from './rules.ts';
import { isAgainstTv, nameOf, SIDES } from './ways.ts';

/**
 * Paints the two player cards, the line under the active card that says whose move it is and, on
 * wide layouts, the title with a line about wins or mode. drawSide takes the two rectangles from
 * the layout and gives each to drawCard, which reads the match to choose colours, names and
 * emphasis. Nothing is kept between frames: pulses follow the time passed in, and the winner's
 * bump follows the clock since the match ended.
 */
type Context = CanvasRenderingContext2D;

const TURN_INK = { 1: '#ffb3c0', 2: '#ffe27a' } as const;
const BUMP_S = 0.5;

function turnLine({ match, isTvs }: MatchPlay, t: number): string {
  // Three steps a second give one to three dots: at t = 0.4, floor(1.2) % 3 is 1, so two dots
  // show.
  if (isTvs()) return `Thinking${'.'.repeat(1 + (Math.floor(3 * t) % 3))}`;
  const name = nameOf(match.way, match.turn);
  return name === 'You' ? 'Your turn!' : `${name}'s turn!`;
}

function drawCard(c: Context, play: MatchPlay, side: Side, rect: Rect, score: number, t: number): void {
  const { match } = play;
  const { way, turn, falling, winner, endedAt } = match;
  const { colour, ink } = SIDES[side];
  // While a disc falls neither card is active, so the glow, the pulse and the turn line pause
  // together.
  const isActive = !match.isOver && turn === side && !falling;
  const { w, h } = rect;
  // The origin moves to the card's middle, so a share of the height counts from there: 0 is the
  // top edge, 1 the bottom edge.
  const y = (share: number) => (share - 0.5) * h;
  c.save();
  c.translate(rect.x + w / 2, rect.y + h / 2);
  if (isActive) {
    const k = stepped(1.04 + 0.01 * Math.sin(5 * t));
    c.scale(k, k);
  }
  const look = isActive
    ? { tint: Kit.rgba(colour, 0.3), edge: colour, glow: colour, t }
    : { tint: 'rgba(255,255,255,0.07)', edge: 'rgba(170,185,220,0.35)' };
  Kit.glass(c, -w / 2, -h / 2, w, h, 0.1 * h, look);
  const room = 0.86 * w;
  if (isActive) drawGlow(c, colour, 0, y(0.24), 0.56 * h);
  drawDisc(c, colour, 0, y(0.24), 0.34 * h);
  write(c, nameOf(way, side), 0, y(0.52), { size: 0.15 * h, font: Kit.FONT, weight: 700, room });
  const who = !isAgainstTv(way) ? `Player ${side}` : side === 1 ? 'Player' : `${way.icon} ${way.name}`;
  const quiet = { size: 0.075 * h, weight: 600, colour: 'rgba(255,236,222,0.82)' };
  write(c, who, 0, y(0.645), { ...quiet, room });
  // Runs from 1 down to 0 within BUMP_S: 0.25 s after the end it is 0.5, which scales the score by
  // 1.175. The lower limit keeps the score from shrinking later.
  const bump = winner === side ? Math.max(0, 1 - (now() - endedAt) / BUMP_S) : 0;
  const size = 0.2 * h;
  c.save();
  c.translate(0, y(0.82));
  c.scale(1 + 0.35 * bump, 1 + 0.35 * bump);
  outlined(c, String(Math.round(score)), 0, 0, size, { top: '#fff', bottom: colour });
  c.restore();
  c.restore();
  if (!isActive) return;
  // The transform is restored by now, so this line is placed on the canvas itself and doesn't
  // pulse with the card.
  const below = rect.y + 1.04 * h + 0.08 * h;
  write(c, turnLine(play, t), rect.x + w / 2, below, {
    size: 0.09 * h,
    weight: 800,
    colour: TURN_INK[side] ?? ink,
    room: 1.1 * w,
  });
}

/** `scores` are those shown: they run after the real ones. */
export function drawSide(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  scores: readonly [number, number],
  wins: number,
  t: number,
): void {
  const { wide, top, cell } = layout;
  const [red, gold] = playerCards(Kit.W, layout);
  drawCard(c, play, 1, red, scores[0], t);
  drawCard(c, play, 2, gold, scores[1], t);
  if (!wide) return;
  outlined(c, 'ZIZO VUZO', Kit.W / 2, top / 2, Math.min(0.42 * top, 0.6 * cell));
  const line = isAgainstTv(play.match.way) ? `👑 Wins vs TV: ${wins}` : '👥 2 Players';
  const look = { size: Math.min(0.3 * top, 0.42 * cell), colour: '#ffe27a' };
  write(c, line, Math.max(0.6 * cell, cornerLeft()), top / 2, { ...look, align: 'left' });
}
