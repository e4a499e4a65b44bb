// The board as it is played: crowns and crosses that pop up, mistakes in red, the hint's light, and the cursor.
import { now } from '../base/clock.ts';
import { sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { goldGrad } from '../shared/paint/gold.ts';
import { crossPic, crownPic } from './jewels.ts';
import { type Layout, middleOf } from './layout.ts';
import type { Round } from './round.ts';
import { CROWN, EMPTY } from './rules.ts';
import { tilesOf } from './tiles.ts';

/**
 * Paints one frame of the board from the round's state and the clock. Nothing about a running
 * animation is stored here: each step takes the clock's time less a time kept in the round, and
 * works out size, place and opacity from that age. drawBoard sets the order, and later layers
 * cover earlier ones: tiles, band of light, marks, hint, cursor, flash of the win. Glowing frames
 * and the band are painted once into kept pictures and then copied.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(40);
const POP_S = 0.3;
const HOP_S = 0.5;
const HINT_S = 1.6;
/**
 * Both are in seconds. The flash starts 0.15 after the win and is gone at 0.85.
 */
const FLASH = { after: 0.15, lasts: 0.7 };
const BAND = { every: 6.5, lasts: 1.3 };

/** A glowing frame inside a cell, with room for its light. */
function glowFrame(c: Context, { cs }: Layout, x: number, y: number, colour: string, inset: number): void {
  // The margin is wider than the blur of 0.22 cells, so the light is not cut off at the picture's
  // edge. A cell of 60 gets 18 on each side and a picture of 96.
  const m = Math.round(0.3 * cs);
  // The inset is not part of the key, so a colour must stay with one inset; a second one could be
  // handed the picture made for the first.
  const made = kept.get(colour, cs + 2 * m, cs + 2 * m, (p) => {
    const side = cs - 2 * inset;
    Kit.roundRect(p, m + inset, m + inset, side, side, 0.14 * cs);
    p.strokeStyle = colour;
    p.lineWidth = Math.max(4, 0.075 * cs);
    castShadow(p, colour, 0.22 * cs);
    p.stroke();
    // The second stroke lays the same shadow over the first and makes the light denser.
    p.stroke();
  });
  copy(c, made, x - cs / 2 - m, y - cs / 2 - m);
}

/** A band of light that runs over the glass. */
function drawBand(c: Context, t: number, { bx, by, B, cs }: Layout): void {
  // The band is seen only in the first 1.3 of each 6.5 seconds: at t = 7.15 the rest is 0.65 and k
  // is 0.5, the middle of its run.
  const k = (t % BAND.every) / BAND.lasts;
  if (k >= 1) return;
  const lean = 0.35 * B;
  const w = 2 * cs + lean;
  const made = kept.get('band', w, B, (p) => {
    // Slants the band: its top edge moves right by lean and its bottom edge stays, so the whole
    // shape fits the width w.
    p.transform(1, 0, -lean / B, 1, lean, 0);
    p.fillStyle = sideways(p, 0, 2 * cs, {
      0: 'rgba(255,236,190,0)',
      0.5: 'rgba(255,236,190,0.3)',
      1: 'rgba(255,236,190,0)',
    });
    p.fillRect(0, 0, 2 * cs, B);
  });
  c.save();
  c.beginPath();
  c.rect(bx, by, B, B);
  c.clip();
  c.globalCompositeOperation = 'lighter';
  // The middle of the band goes from half a board left of the glass to half a board right of it;
  // the clip hides what lies outside.
  copy(c, made, bx + (2 * k - 0.5) * B - w / 2, by);
  c.restore();
}

function drawConflict(c: Context, layout: Layout, x: number, y: number): void {
  const { cs } = layout;
  const pulse = Math.sin(9 * now());
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.35 + 0.25 * pulse;
  softLight(c, '#ff2a3c', x, y, 1.4 * cs);
  c.restore();
  Kit.roundRect(c, x - 0.44 * cs, y - 0.44 * cs, 0.88 * cs, 0.88 * cs, 0.14 * cs);
  c.fillStyle = 'rgba(215,8,34,0.5)';
  c.fill();
  c.globalAlpha = 0.8 + 0.2 * pulse;
  glowFrame(c, layout, x, y, '#ff3b4e', 0.06 * cs);
  // This alpha was set outside save and restore, so it must go back to 1, or the crown drawn next
  // would pulse too.
  c.globalAlpha = 1;
}

/** A picture that stands on (x, foot), at another size for a moment. */
function stand(c: Context, from: HTMLCanvasElement, x: number, foot: number, w: number, h = w): void {
  if (w === h && Math.abs(w - from.width) < 1) copy(c, from, x - w / 2, foot - h);
  else c.drawImage(from, x - w / 2, foot - h, w, h);
}

function drawMark(c: Context, round: Round, cell: number): void {
  const { layout, marks, pop, conflicts, won } = round;
  const { cs } = layout;
  const { x, y } = middleOf(layout, cell);
  // A pop time that still lies ahead gives a negative age, and the mark then stands at its plain
  // size.
  const age = now() - pop[cell]!;
  const popped = age >= 0 && age < POP_S ? 1 + 0.2 * Math.sin((Math.PI * age) / POP_S) : 1;
  if (marks[cell] !== CROWN) {
    // A picture for each of a few sizes: many crosses may pop up together, and those that are stretched are slow.
    const size = Math.round(0.8 * cs) + 2 * Math.round(0.4 * cs * (popped - 1));
    // With cells of 60 the size runs from 48 to 58 in steps of two, so six pictures serve the
    // whole pop. The foot moves with the size, which keeps the cross centred.
    stand(c, crossPic(size), x, y + size / 2, size);
    return;
  }
  const isWrong = conflicts.has(cell);
  if (isWrong) drawConflict(c, layout, x, y);
  const size = Math.round(0.84 * cs);
  // The hop reads the same pop time as the pop does, so after a win a crown hops only while that
  // time is less than half a second old.
  const hop = won && age > 0 && age < HOP_S ? Math.sin((Math.PI * age) / HOP_S) : 0;
  // A fresh crown starts squat at 0.88 and reaches 1 just as the 0.12 seconds end, so there is no
  // jump. Width is divided by the stretch and height multiplied, which keeps the area.
  const stretch = hop ? 1 + 0.08 * hop : age >= 0 && age < 0.12 ? 0.88 + age : 1;
  const push = isWrong && age < 0.4 ? 0.04 * cs * Math.sin(60 * age) : 0;
  const side = size * popped;
  stand(c, crownPic(size), x + push, y + (0.44 - 0.28 * hop) * cs, side / stretch, side * stretch);
}

function drawCursor(c: Context, layout: Layout, cell: number): void {
  const { cs } = layout;
  const { x, y } = middleOf(layout, cell);
  const pulse = 0.5 + 0.5 * Math.sin(6 * now());
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.25 + 0.2 * pulse;
  softLight(c, '#ffc23c', x, y, 1.7 * cs);
  c.restore();
  c.globalAlpha = 0.75;
  glowFrame(c, layout, x, y, '#ffc23c', 2);
  c.globalAlpha = 1;
  const half = cs / 2 - 2 + 0.03 * cs * pulse;
  const frame = (inset: number) =>
    Kit.roundRect(c, x - half + inset, y - half + inset, 2 * (half - inset), 2 * (half - inset), 0.16 * cs);
  const width = Math.max(4, 0.075 * cs);
  frame(0);
  // The dark line is half as wide again as the gold one over it, so a quarter of the width shows
  // as a rim on either side.
  c.lineWidth = 1.5 * width;
  c.strokeStyle = 'rgba(50,16,0,0.85)';
  c.stroke();
  c.lineWidth = width;
  c.strokeStyle = goldGrad(c, x - half, y - half, x + half, y + half);
  c.stroke();
  frame(-0.12 * width);
  c.lineWidth = 0.28 * width;
  c.strokeStyle = '#fffbe6';
  c.stroke();
  const side = Math.max(4, 0.07 * cs);
  c.beginPath();
  for (const [px, py] of [
    [x - half, y - half],
    [x + half, y - half],
    [x - half, y + half],
    [x + half, y + half],
  ] as const) {
    c.moveTo(px, py - side);
    c.lineTo(px + side, py);
    c.lineTo(px, py + side);
    c.lineTo(px - side, py);
    c.closePath();
  }
  c.fillStyle = '#fff4cf';
  c.fill();
}

export function drawBoard(c: Context, t: number, round: Round): void {
  const { layout, P, marks, cursor, hintCell, hintT, won, wonT } = round;
  const { bx, by, B } = layout;
  tilesOf(layout, P)(c, bx, by);
  // Behind the panel all stands still.
  if (!won) drawBand(c, t, layout);
  for (const [cell, mark] of marks.entries()) if (mark !== EMPTY) drawMark(c, round, cell);
  const shown = 1 - (now() - hintT) / HINT_S;
  if (hintCell >= 0 && shown > 0) {
    const { x, y } = middleOf(layout, hintCell);
    c.globalAlpha = shown;
    glowFrame(c, layout, x, y, '#fff2a0', 3);
    c.globalAlpha = 1;
  }
  // Cursor places from N squared on are not cells, so nothing is drawn on the board for them.
  if (!won && cursor.at < P.N ** 2 && !Kit.touchFirst()) drawCursor(c, layout, cursor.at);
  const flash = (now() - wonT - FLASH.after) / FLASH.lasts;
  if (won && flash > 0 && flash < 1) {
    c.save();
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = 0.45 * (1 - flash);
    c.fillStyle = '#ffe9a8';
    c.fillRect(bx, by, B, B);
    c.restore();
  }
}
