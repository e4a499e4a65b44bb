// The panel under the board after a round: who won it, how the match stands, and how it goes on.

import { now } from '../base/clock.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { type Layout, resultPanel } from './layout.ts';
import type { Match } from './match.ts';
import { drawPanel } from './pictures.ts';
import type { Player } from './rules.ts';
import { COL, GOLD, isAgainstTv } from './ways.ts';

type Context = CanvasRenderingContext2D;

/** Seconds from the end of a round until the panel comes and presses count. */
const READY_S = 1.1;
const POP_S = 0.35;
/**
 * Also marks where X's score ends: drawScores looks for the first one in the line.
 */
const DOT = '   ·   ';

/**
 * `big` is set only when the match is over and `gold` only when a person wins a round against the
 * TV. A row that is not set takes no space in the panel.
 */
interface Rows {
  title: string;
  big?: string;
  sub: string;
  gold?: string;
}

/**
 * Depends only on its arguments, so drawing and hit testing can each call it and get the same
 * rows, hence the same button places.
 */
export function wordsFor({ way, winner, matchWinner, tally }: Match, wins: number): Rows {
  const isTv = isAgainstTv(way);
  const who = (player: Player) => (isTv ? ['You', 'TV'][player - 1]! : `Player ${player}`);
  // The tally holds the draws at 0, then X's and O's rounds at their player numbers.
  const [draws, x, o] = tally;
  const record = `👑 ${counted(wins, 'win')} vs the TV`;
  if (matchWinner) {
    const isPersons = isTv && matchWinner === 1;
    const drawn = draws ? counted(draws, 'draw') : 'No draws';
    return {
      title: isPersons
        ? '🏆 Match won!'
        : isTv
          ? 'The TV takes the match'
          : `🏆 ${who(matchWinner)} wins the match!`,
      big: `${x} – ${o}`,
      sub: isPersons ? drawn + DOT + record : drawn,
    };
  }
  // Each player's part must end in the score, because drawScores counts back from there. Example:
  // "You 2   ·   Draws 1   ·   TV 0".
  const sub = `${who(1)} ${x}${DOT}Draws ${draws}${DOT}${who(2)} ${o}`;
  if (!winner) return { title: "It's a draw", sub };
  if (!isTv) return { title: `${who(winner)} wins the round!`, sub };
  return winner === 1
    ? { title: 'You win the round!', sub, gold: record }
    : { title: 'The TV wins this one', sub };
}

/**
 * Shares of the panel's height, not pixels; arrange turns them into pixels.
 */
const HEIGHTS = { title: 1.7, big: 2.1, sub: 0.95, gold: 0.95, buttons: 1.9 };

/**
 * Negative until the panel is due: 0.5 s after the end of a round it is −0.6.
 */
const ageOf = ({ endedAt }: Match): number => now() - endedAt - READY_S;
/**
 * Looks at the time alone, so callers rule out a round in play first.
 */
export const panelReady = (match: Match): boolean => ageOf(match) > 0;
const sizeAt = (age: number): number => Kit.ease.back(Kit.clamp(age / POP_S, 0, 1));

/** Where each row's middle is, and the two buttons. */
function arrange({ unit }: Layout, panel: Rect, rows: Rows) {
  // The order here is the order from top to bottom. The buttons always stay, which is why their
  // middle can be read without a check below.
  const names = (['title', 'big', 'sub', 'gold', 'buttons'] as const).filter(
    (name) => name === 'buttons' || rows[name],
  );
  const whole = names.reduce((sum, name) => sum + HEIGHTS[name], 0);
  // A draw has title, sub and buttons, 1.7 + 0.95 + 1.9 = 4.55 shares. In a panel 10 units high,
  // 9.1 units are left after the margins, so one share is 2 units and the title gets 3.4.
  const one = (panel.h - 0.9 * unit) / whole;
  const middles: Partial<Record<keyof typeof HEIGHTS, number>> = {};
  let top = panel.y + 0.45 * unit;
  for (const name of names) {
    middles[name] = top + (HEIGHTS[name] * one) / 2;
    top += HEIGHTS[name] * one;
  }
  const w = Math.min(0.44 * panel.w, 9 * unit);
  const h = Math.min(1.45 * unit, 0.8 * HEIGHTS.buttons * one);
  const x = panel.x + panel.w / 2;
  const y = middles.buttons! - h / 2;
  return {
    middles,
    bigHeight: HEIGHTS.big * one,
    again: { x: x - 0.3 * unit - w, y, w, h },
    menu: { x: x + 0.3 * unit, y, w, h },
  };
}

/** Whether a press hits "Change mode", also while the panel still springs. */
export function isMenuPressed(layout: Layout, match: Match, wins: number, p: Point): boolean {
  const panel = resultPanel(layout, Kit.W, Kit.H);
  // drawResult scales the panel about its middle by this factor, so the press is taken back by
  // dividing: at k = 0.5, a press 40 right of the middle lies 80 right in the unscaled panel. At k
  // = 0 nothing can be hit, and the check comes before the division.
  const k = sizeAt(ageOf(match));
  const [x, y] = [panel.x + panel.w / 2, panel.y + panel.h / 2];
  const { menu } = arrange(layout, panel, wordsFor(match, wins));
  return k > 0 && Kit.hit([menu], { x: x + (p.x - x) / k, y: y + (p.y - y) / k }) === 0;
}

function drawButton(
  c: Context,
  { x, y, w, h }: Rect,
  label: string,
  fill: string | undefined,
  t: number,
): void {
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.fillStyle = fill ? Kit.rgba(fill, 0.85) : 'rgba(255,255,255,0.06)';
  c.fill();
  // The filled button is the one that OK presses; its rim swells between 2 and 4 pixels.
  c.lineWidth = fill ? 3 + Math.sin(5 * t) : 2;
  c.strokeStyle = fill ? '#fff' : 'rgba(255,255,255,0.4)';
  c.stroke();
  const look = fill ? { colour: '#1a0b2e', weight: 900 } : { colour: 'rgba(255,255,255,0.9)', weight: 700 };
  write(c, label, x + w / 2, y + 0.52 * h, { ...look, size: 0.5 * h, room: 0.86 * w });
}

/** Both scores once more in their players' colours, over the line just written: "Player 1 0" is no ten. */
function drawScores(c: Context, line: string, x: number, y: number, { tally }: Match): void {
  // Must follow the writing of the line at once: measuring relies on the font and word spacing
  // still set on the context.
  const left = x - c.measureText(line).width / 2;
  const ends = { 1: line.indexOf(DOT), 2: line.length };
  c.textAlign = 'left';
  for (const player of [1, 2] as const) {
    const score = String(tally[player]);
    // In "Player 1 2   ·   Draws 0…" the first dot starts at 10 and the score has one character,
    // so the first nine, "Player 1 ", give the offset.
    const before = line.slice(0, ends[player] - score.length);
    c.fillStyle = COL[player];
    c.fillText(score, left + c.measureText(before).width, y);
  }
}

export function drawResult(c: Context, layout: Layout, match: Match, wins: number, t: number): void {
  const age = ageOf(match);
  if (age <= 0) return;
  const { unit } = layout;
  const panel = resultPanel(layout, Kit.W, Kit.H);
  const rows = wordsFor(match, wins);
  const { middles, bigHeight, again, menu } = arrange(layout, panel, rows);
  const colour = match.winner ? COL[match.winner] : GOLD;
  const [x, y] = [panel.x + panel.w / 2, panel.y + panel.h / 2];
  const room = 0.92 * panel.w;
  c.save();
  // Once the spring is over, the panel is drawn without any scaling.
  if (age < POP_S) {
    const k = sizeAt(age);
    c.translate(x, y);
    c.scale(k, k);
    c.translate(-x, -y);
    c.imageSmoothingEnabled = false;
  }
  drawPanel(c, panel.x, panel.y, panel.w, panel.h, colour);
  // Titles shorter than 12 letters count as 12, so they do not grow too large; one of 24 letters
  // gets at most a sixteenth of the panel's width.
  const size = Math.min(1.5 * unit, (1.5 * panel.w) / Math.max(12, rows.title.length));
  outlined(c, rows.title, x, middles.title!, size, { bottom: Kit.shade(colour, 0.25), room });
  if (rows.big) {
    const look = { top: '#fff6d8', bottom: colour };
    outlined(c, rows.big, x, middles.big!, Math.min(2.2 * unit, 0.9 * bigHeight), look);
  }
  // Has to stay set until drawScores has measured the same line; it is put back before the gold
  // row.
  c.wordSpacing = `${0.12 * unit}px`;
  write(c, rows.sub, x, middles.sub!, { size: 0.72 * unit, colour: '#ffe1d8', room });
  // When the match is over the sub row holds no scores; the big row shows them.
  if (!match.matchWinner) drawScores(c, rows.sub, x, middles.sub!, match);
  c.wordSpacing = '0px';
  if (rows.gold) write(c, rows.gold, x, middles.gold!, { size: 0.72 * unit, colour: GOLD, room });
  const touch = Kit.touchFirst();
  const next = match.matchWinner ? 'New match' : 'Next round';
  drawButton(c, again, touch ? next : `OK  ${next}`, colour, t);
  drawButton(c, menu, touch ? 'Change mode' : '◀ ▶  Change mode', undefined, t);
  c.restore();
}
