// What stands round the board: level, moves, goals, score with its stars, how to play, and two buttons.

import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { goldGrad } from '../shared/paint/gold.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { BUTTONS, type Layout } from './layout.ts';
import type { Goal } from './levels.ts';
import { goalsMet, type Round, shownNumber } from './round.ts';
import { drawStone } from './stones.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(30);
const GOLD = { top: '#fff6c8', bottom: '#ffc93a' } as const;

/** A star, won or still dark, with its middle at that point. */
export function drawStar(c: Context, x: number, y: number, size: number, isWon: boolean): void {
  // The look depends on isWon, so it is part of the key. The painter works from 0 to size, and the
  // copy below shifts the picture by half its size to put its middle on the point.
  const made = kept.get(`star ${isWon}`, size, size, (p) => {
    const [m, r] = [size / 2, 0.46 * size];
    starPath(p, m, 0.55 * size, 5, r, 0.48 * r);
    p.lineJoin = 'round';
    p.lineWidth = 0.07 * size;
    p.strokeStyle = isWon ? '#7a3d00' : 'rgba(255,214,250,0.3)';
    // Stroked before it is filled, so the fill covers the inner half of the line and the outer
    // half stays as a clear rim.
    p.stroke();
    p.fillStyle = isWon
      ? downward(p, m - r, m + r, { 0: '#fff3b0', 0.5: '#ffcb2e', 1: '#ee8a10' })
      : 'rgba(40,14,60,0.85)';
    p.fill();
    if (!isWon) return;
    starPath(p, m, 0.55 * size, 5, 0.55 * r, 0.27 * r);
    p.fillStyle = 'rgba(255,255,255,0.55)';
    p.fill();
  });
  copy(c, made, x - size / 2, y - size / 2);
}

/** A dark plate with a golden rim. */
export function paintPanel(c: Context, x: number, y: number, w: number, h: number): void {
  // Plates lower than about 87 get smaller corners, since 0.3 × h then falls below 26.
  const r = Math.min(26, 0.3 * h);
  // The shadow belongs to the first fill only; without save and restore the gloss and the rim
  // would cast one as well.
  c.save();
  castShadow(c, 'rgba(0,0,0,0.6)', 26, 8);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = downward(c, y, y + h, { 0: 'rgba(78,32,104,0.95)', 1: 'rgba(30,10,48,0.95)' });
  c.fill();
  c.restore();
  Kit.roundRect(c, x + 6, y + 5, w - 12, Math.min(40, 0.4 * h), 0.7 * r);
  c.fillStyle = 'rgba(255,255,255,0.07)';
  c.fill();
  // Set in by half the line width of 3, so the rim stays within the plate's rectangle.
  Kit.roundRect(c, x + 1.5, y + 1.5, w - 3, h - 3, r - 1);
  c.lineWidth = 3;
  c.strokeStyle = goldGrad(c, x, y, x + w, y + h);
  c.stroke();
}

/**
 * A goal without a kind is one for points and gets a star; the test is against undefined because
 * kind 0 is a real stone.
 */
function drawGoalSign(c: Context, { kind }: Goal, x: number, y: number, size: number): void {
  if (kind === undefined) drawStar(c, x, y, Math.round(0.95 * size), true);
  else drawStone(c, { kind, special: null }, x - size / 2, y - size / 2, size);
}

/** What is left of a goal. */
function lineOf({ kind, need }: Goal, progress: number): string {
  // Points count up, as in "1200 / 3100", and stop at the need. Stones count down: 13 of 20
  // cleared shows "7", and going past the need shows "0".
  return kind === undefined ? `${Math.min(progress, need)} / ${need}` : String(Math.max(0, need - progress));
}

/** Fills with the score, up to the third star. */
function drawMeter(c: Context, round: Round, x: number, y: number, w: number, h: number): void {
  const { stars } = round.level;
  Kit.roundRect(c, x, y - h / 2, w, h, h / 2);
  c.fillStyle = 'rgba(10,0,20,0.7)';
  c.fill();
  // Measures the score as shown, not the one behind it, so bar and number move together. Beyond
  // the third star the bar stays full.
  const k = Kit.clamp(round.shown / stars[2], 0, 1);
  if (k > 0) {
    // Never narrower than its height, as the round ends have a radius of h / 2.
    Kit.roundRect(c, x, y - h / 2, Math.max(h, w * k), h, h / 2);
    c.fillStyle = sideways(c, x, x + w, { 0: '#ff4fa0', 0.5: '#ff9a2e', 1: '#ffe14d' });
    c.fill();
  }
  // Keeps the first star at least 12% along the bar: with a third star at 6090 points, no further
  // left than 731.
  const first = Math.max(stars[0], 0.12 * stars[2]);
  for (const [place, points] of [first, stars[1], stars[2]].entries()) {
    // The last star would have its middle on the bar's end, so it is pulled back a little.
    const at = x + w * Kit.clamp(points / stars[2], 0, 1) - (place === 2 ? 0.4 * h : 0);
    // Points alone don't light the first star; the goals must be met too.
    const isWon = round.shown >= points && (place > 0 || goalsMet(round));
    drawStar(c, at, y, Math.round(2.3 * h), isWon);
  }
}

function drawMoves(c: Context, round: Round, x: number, y: number, r: number, t: number): void {
  // The coin doesn't change and is kept as a picture, while the number on it is drawn anew on each
  // call because it changes and pulses.
  const coin = kept.get('moves', 2 * r, 2 * r, (p) => {
    p.beginPath();
    p.arc(r, r, r - 1, 0, 2 * Math.PI);
    p.fillStyle = goldGrad(p, 0, 0, 2 * r, 2 * r);
    p.fill();
    p.beginPath();
    p.arc(r, r, 0.82 * r, 0, 2 * Math.PI);
    p.fillStyle = downward(p, 0, 2 * r, { 0: '#3c1458', 1: '#1a0628' });
    p.fill();
  });
  copy(c, coin, x - r, y - r);
  // The last five moves turn the number red and make it pulse between 1 and 1.12 times its size,
  // but not once the round has a result or is in its bonus phase.
  const isLast = round.moves <= 5 && !round.result && round.phase !== 'bonus';
  const look = isLast ? { top: '#ffd0d8', bottom: '#ff5a78' } : { bottom: '#ffe8c8' };
  const size = 0.95 * r * (isLast ? 1.06 + 0.06 * Math.sin(8 * t) : 1);
  outlined(c, String(round.moves), x, y, Math.round(size), look);
}

const KEYS = {
  free: [
    ['←↑↓→', 'move'],
    ['OK', 'pick a gem'],
    ['BACK', 'exit'],
  ],
  held: [
    ['←↑↓→', 'swap'],
    ['OK', 'put down'],
  ],
} as const;

function paintKeys(c: Context, w: number, h: number, font: number, isHeld: boolean): void {
  const lines = isHeld ? KEYS.held : KEYS.free;
  const size = 0.78 * font;
  for (const [place, [key, words]] of lines.entries()) {
    // Spreads the lines evenly about the panel's middle: three lie at −1.55, 0 and 1.55 font
    // sizes, two at ±0.775.
    const middle = h / 2 + (place - (lines.length - 1) / 2) * 1.55 * font;
    // Must be set before measureText, which uses the current font. Size and weight match those of
    // the write below, or the cap wouldn't fit its text.
    c.font = `800 ${0.62 * font}px ${Kit.UI}`;
    const cap = Math.max(1.1 * font, c.measureText(key).width + 0.6 * font);
    const left = 0.09 * w;
    Kit.roundRect(c, left, middle - 0.56 * font, cap, 1.12 * font, 0.28 * font);
    c.fillStyle = '#fff2d8';
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = '#8a5a2a';
    c.stroke();
    write(c, key, left + cap / 2, middle + 1, { size: 0.62 * font, weight: 800, colour: '#4a2408' });
    const room = w - cap - 0.26 * w;
    write(c, words, left + cap + 0.4 * font, middle, { size, weight: 600, align: 'left', room });
  }
}

function drawKeys(c: Context, { panels, font }: Layout, isHeld: boolean): void {
  // The fourth panel is needed here, and only the wide layout draws the keys. The hints differ
  // while a stone is held, so the picture's key names that state.
  const { x, y, w, h } = panels[3]!;
  copy(
    c,
    kept.get(`keys ${isHeld}`, w, h, (p) => paintKeys(p, w, h, font, isHeld)),
    x,
    y,
  );
}

function drawWide(c: Context, layout: Layout, round: Round, t: number): void {
  const { panels, font: F } = layout;
  // The first three panels are taken to exist, so this may be called for a wide layout only.
  const [head, goals, score] = panels as [Layout['panels'][0], Layout['panels'][0], Layout['panels'][0]];
  const caption = { size: 0.72 * F, colour: 'rgba(255,232,214,0.85)' };

  let middle = head.x + head.w / 2;
  outlined(c, `Level ${shownNumber(round)}`, middle, head.y + 0.16 * head.h, 1.2 * F, {
    ...GOLD,
    room: 0.9 * head.w,
  });
  drawMoves(c, round, middle, head.y + 0.57 * head.h, Math.round(Math.min(0.28 * head.h, 0.25 * head.w)), t);
  write(c, 'MOVES', middle, head.y + 0.92 * head.h, caption);

  write(c, 'GOAL', middle, goals.y + 1.1 * F, { ...caption, size: 0.78 * F });
  const { level, progress } = round;
  // Shares the room below the caption among the goals, up to 5 F each: with F = 20 and a panel 448
  // high, two goals could have 200 each but get 100.
  const high = Math.min((goals.h - 2.4 * F) / level.goals.length, 5 * F);
  for (const [place, goal] of level.goals.entries()) {
    // Centres the goals as a group: a single one has no offset, two lie half a share above and
    // below.
    const off = (place - (level.goals.length - 1) / 2) * high;
    const y = goals.y + 1.9 * F + (goals.h - 2.4 * F) / 2 + off;
    const size = Math.min(0.7 * high, 0.34 * goals.w);
    const isDone = progress[place]! >= goal.need;
    // A goal for points has its sign above its longer text, both in the middle; goals for stones
    // have the sign on the left and the count on the right.
    if (goal.kind === undefined) {
      drawGoalSign(c, goal, middle, y - 0.7 * F, size);
      if (isDone) write(c, '✔', middle, y + 0.62 * size, { size: 1.5 * F, colour: '#6dff9c' });
      else
        write(c, lineOf(goal, progress[place]!), middle, y + 0.62 * size, { size: 0.98 * F, font: Kit.FONT });
      continue;
    }
    drawGoalSign(c, goal, goals.x + 0.3 * goals.w, y, size);
    const right = goals.x + 0.68 * goals.w;
    if (isDone) write(c, '✔', right, y, { size: 1.7 * F, colour: '#6dff9c' });
    else {
      outlined(c, lineOf(goal, progress[place]!), right, y - 0.3 * F, 1.6 * F, { bottom: '#ffe8c8' });
      write(c, 'to go', right, y + 0.85 * F, caption);
    }
  }

  middle = score.x + score.w / 2;
  write(c, 'SCORE', middle, score.y + 0.15 * score.h, { ...caption, size: 0.78 * F });
  // Is 1 at the moment of the bump and falls to 0 within a third of a unit of the round's time, so
  // the score starts 12% larger and shrinks back.
  const bump = Math.max(0, 1 - 3 * (round.time - round.bumpedAt));
  const size = Math.round(1.75 * F * (1 + 0.12 * bump));
  outlined(c, String(Math.round(round.shown)), middle, score.y + 0.42 * score.h, size, {
    ...GOLD,
    room: 0.9 * score.w,
  });
  const bar = { x: score.x + 0.1 * score.w, w: 0.8 * score.w };
  drawMeter(c, round, bar.x, score.y + 0.78 * score.h, bar.w, Math.max(14, 0.5 * F));
  // Compared with undefined, so that a held value of 0 still counts as held.
  drawKeys(c, layout, round.held !== undefined);
}

/**
 * Fits everything into the first panel in two rows, at 0.26 and 0.7 of its height. There is no
 * meter, no pulsing coin and no key hints, so the time isn't needed.
 */
function drawTall(c: Context, { panels, font: F, cell, W }: Layout, round: Round): void {
  const { y, h } = panels[0]!;
  const top = y + 0.26 * h;
  outlined(c, `Level ${shownNumber(round)}`, 0.22 * W, top, 1.15 * F, GOLD);
  write(c, `Moves ${round.moves}`, 0.5 * W, top, { size: 1.05 * F, font: Kit.FONT });
  outlined(c, String(Math.round(round.shown)), 0.79 * W, top, 1.3 * F, GOLD);
  const { goals } = round.level;
  for (const [place, goal] of goals.entries()) {
    // Goals stand 3.2 cells apart about the middle of the width, so two of them lie 1.6 cells to
    // either side.
    const x = W / 2 + (place - (goals.length - 1) / 2) * 3.2 * cell;
    const middle = y + 0.7 * h;
    drawGoalSign(c, goal, x - 0.7 * cell, middle, 0.95 * cell);
    const words = { size: 1.1 * F, font: Kit.FONT, align: 'left' } as const;
    const isDone = round.progress[place]! >= goal.need;
    write(c, isDone ? '✔' : lineOf(goal, round.progress[place]!), x - 0.05 * cell, middle, {
      ...words,
      ...(isDone && { colour: '#6dff9c' }),
    });
  }
}

/** `focus` is the button that the highlight is on, or −1. */
export function drawSide(c: Context, layout: Layout, round: Round, focus: number, t: number): void {
  if (layout.wide) drawWide(c, layout, round, t);
  else drawTall(c, layout, round);
  for (const [place, rect] of layout.buttons.entries()) {
    // Labels are matched to rectangles by position, so BUTTONS needs an entry for every button of
    // the layout, in the same order.
    const { label, sign } = BUTTONS[place]!;
    // No highlight is drawn once the round has a result, nor where touch comes first.
    const isFocused = place === focus && !round.result && !Kit.touchFirst();
    pill(c, rect, `${sign}  ${label}`, {
      on: isFocused,
      focus: isFocused,
      t,
      colour: '#ffb627',
      ink: '#3a1c00',
    });
  }
}

export { drawGoalSign, lineOf };
