// A ticket: paper, numbers, and the prints of the stamp on those that were called.

import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { ring, token } from '../shared/family/look.ts';
import { paintGlint, starPath } from '../shared/paint/glints.ts';
import { pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Ticket } from './match.ts';
import { cellPlace, claimPlace, middleOf, rowPlace, type TicketPlace } from './places.ts';
import type { Grid } from './rules.ts';
import { drawStamp, HITS_S } from './stamp.ts';

/**
 * Draws one ticket on a canvas for a given moment. What stays the same from picture to picture,
 * the paper with its numbers and the print of each marked number, is painted once into a kept
 * picture and then copied; glows, gold frames and growing prints are drawn afresh. drawTicket goes
 * from the back to the front: paper, head, button or count, won lines, cells, highlight, and the
 * stamp last. Ages come from the look's time less the moment in the ticket's marks, so apart from
 * the two stores of pictures nothing is remembered between calls.
 */
type Context = CanvasRenderingContext2D;

/**
 * Room round the paper inside its kept picture, so that its shadow isn't cut off. The picture is
 * larger by twice this and is copied this much further up and left, which puts the paper itself
 * exactly on its place.
 */
const MARGIN = 40;
/** Seconds until a print is dry. */
const DRY_S = 0.4;
const INK = '#24123a';
const papers = pictures(8);
const prints = pictures(70);

const writeNumber = (c: Context, number: number, { x, y }: Point, size: number) =>
  write(c, String(number), x, y + 0.04 * size, { size, font: Kit.FONT, colour: INK });

/** Its short sides are torn off a roll. */
function paperPath(c: Context, { x, y, w, h }: Rect): void {
  // A whole number of steps, so that the notches are evenly spread: a height of 300 gives 9 steps
  // of 33.3 and 8 notches, each of radius 6. On a low ticket the radius shrinks with the step, so
  // that neighbours don't touch.
  const notches = Math.round(h / 34);
  const step = h / notches;
  const r = Math.min(6, 0.2 * step);
  c.beginPath();
  c.moveTo(x + 10, y);
  c.lineTo(x + w - 10, y);
  c.arcTo(x + w, y, x + w, y + 10, 10);
  // Turning anticlockwise makes each arc bite into the paper rather than bulge out of it. The
  // outline runs clockwise, so the notches on the left are taken from the bottom up.
  for (let notch = 1; notch < notches; notch += 1)
    c.arc(x + w, y + notch * step, r, -Math.PI / 2, Math.PI / 2, true);
  c.arcTo(x + w, y + h, x + w - 10, y + h, 10);
  c.arcTo(x, y + h, x, y + h - 10, 10);
  for (let notch = notches - 1; notch > 0; notch -= 1)
    c.arc(x, y + notch * step, r, Math.PI / 2, -Math.PI / 2, true);
  c.arcTo(x, y, x + 10, y, 10);
  c.closePath();
}

function paintHead(c: Context, { x, y, w }: Rect, head: number, colour: string): void {
  c.fillStyle = downward(c, y, y + head, { 0: Kit.shade(colour, 0.14), 1: Kit.shade(colour, -0.2) });
  c.fillRect(x, y, w, head);
  c.beginPath();
  // Slanted stripes, 14 wide and 30 apart, in a single path. They begin a head's height too far
  // left, since each leans that far to the right, and what sticks out is cut by the clip that
  // paintPaper has set.
  for (let at = x - head; at < x + w; at += 30) {
    c.moveTo(at, y + head);
    c.lineTo(at + head, y);
    c.lineTo(at + head + 14, y);
    c.lineTo(at + 14, y + head);
  }
  c.fillStyle = Kit.rgba(Kit.shade(colour, -0.35), 0.16);
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.35)';
  c.fillRect(x, y, w, 2.5);
  c.fillStyle = downward(c, y + head, y + head + 8, { 0: 'rgba(80,30,20,0.35)', 1: 'rgba(80,30,20,0)' });
  c.fillRect(x, y + head, w, 8);
}

function paintPaper(c: Context, place: TicketPlace, grid: Grid, colour: string): void {
  const { w, h, head, cell, size } = place;
  // The same layout moved to the picture's own corner, so that cells are found here just as they
  // are on the screen.
  const at = { ...place, x: MARGIN, y: MARGIN };
  const { x, y } = at;
  castShadow(c, 'rgba(14,4,10,0.65)', 22, 10);
  paperPath(c, at);
  c.fillStyle = downward(c, y, y + h, { 0: '#fffaf0', 0.6: '#f8ebd2', 1: '#eed9b8' });
  c.fill();
  // Only the sheet throws a shadow; left on, it would fall from every stripe, cell and number
  // painted after it.
  c.shadowColor = 'transparent';
  // The clip keeps the head and the shade at the left edge inside the torn outline. It must be
  // lifted again before the cells are painted.
  c.save();
  c.clip();
  paintHead(c, at, head, colour);
  c.fillStyle = sideways(c, x, x + w, { 0: 'rgba(120,70,30,0.2)', 0.03: 'rgba(120,70,30,0)' });
  c.fillRect(x, y + head, w, h);
  c.restore();
  const gap = 0.03 * Math.min(cell.w, cell.h) + 1.5;
  for (const [row, numbers] of grid.entries()) {
    for (const [column, number] of numbers.entries()) {
      const box = cellPlace(at, row, column);
      const middle = middleOf(box);
      const r = 0.1 * Math.min(cell.w, cell.h);
      Kit.roundRect(c, box.x + gap, box.y + gap, cell.w - 2 * gap, cell.h - 2 * gap, r);
      // A zero in the grid is an empty cell and gets a star in place of a number.
      if (number) {
        c.fillStyle = downward(c, box.y, box.y + cell.h, { 0: '#ffffff', 1: '#fffaf2' });
        c.fill();
        c.lineWidth = 2;
        c.strokeStyle = Kit.rgba(Kit.shade(colour, -0.15), 0.5);
        c.stroke();
        writeNumber(c, number, middle, size);
      } else {
        c.fillStyle = Kit.rgba(colour, 0.2);
        c.fill();
        const star = 0.13 * Math.min(cell.w, cell.h);
        starPath(c, middle.x, middle.y, 5, star, 0.45 * star);
        c.fillStyle = Kit.rgba(colour, 0.42);
        c.fill();
      }
    }
  }
}

/** The print of a stamp, w × h like its cell. */
function printOf(number: number, colour: string, { cell, size }: TicketPlace): HTMLCanvasElement {
  // Wobble and specks are worked out from the number, not by chance, so a print painted anew looks
  // just as it did before.
  return prints.get(`${number} ${colour}`, cell.w, cell.h, (c) => {
    const [x, y, r] = [cell.w / 2, cell.h / 2, 0.44 * Math.min(cell.w, cell.h)];
    // Ink never ends in a clean edge.
    const blot = (far: number, seed: number) => {
      c.beginPath();
      // Whole ripples, 5 and 11 to a turn, let the last point meet the first. They change the
      // radius by 4% at most: in a cell of 100 by 100 it is 44 and reaches 45.8, still inside the
      // picture's half of 50.
      for (let step = 0; step <= 48; step += 1) {
        const angle = (2 * Math.PI * step) / 48;
        const rough = 1 + 0.022 * Math.sin(5 * angle + seed) + 0.018 * Math.sin(11 * angle + 2 * seed);
        c.lineTo(x + far * rough * Math.cos(angle), y + far * rough * Math.sin(angle));
      }
    };
    blot(r, number);
    c.fillStyle = downward(c, y - r, y + r, { 0: Kit.shade(colour, 0.05), 1: Kit.shade(colour, -0.18) });
    c.fill();
    blot(0.87 * r, number + 2);
    c.lineWidth = 0.035 * r;
    c.strokeStyle = 'rgba(255,255,255,0.35)';
    c.stroke();
    // Here and there the paper shows.
    c.fillStyle = 'rgba(255,244,230,0.5)';
    for (let speck = 0; speck < 9; speck += 1) {
      const angle = 2.4 * speck + number;
      const far = r * (0.72 + 0.2 * Math.sin(7 * speck + number));
      c.beginPath();
      c.arc(x + far * Math.cos(angle), y + far * Math.sin(angle), 0.035 * r, 0, 2 * Math.PI);
      c.fill();
    }
    c.font = `700 ${0.86 * size}px ${Kit.FONT}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.lineJoin = 'round';
    c.lineWidth = 0.15 * size;
    c.strokeStyle = Kit.shade(colour, -0.55);
    // Outline before filling, so that the white covers the inner half of the thick stroke and the
    // digits keep their shape.
    c.strokeText(String(number), x, y + 0.04 * size);
    c.fillStyle = '#fff';
    c.fillText(String(number), x, y + 0.04 * size);
  });
}

function drawPrint(
  c: Context,
  { x, y }: Rect,
  made: HTMLCanvasElement,
  cell: TicketPlace['cell'],
  k: number,
) {
  // k is how far the print has dried: zero or less while the stamp is still falling, one or more
  // when it is dry and a plain copy will do.
  if (k <= 0) return;
  if (k >= 1) {
    copy(c, made, x, y);
    return;
  }
  // A fresh print starts half as large again and shrinks to its cell about the middle, while it
  // fades in over the first third. At k = 0.25 its opacity is 0.75.
  const grown = 1.5 - 0.5 * Kit.ease.out(k);
  const [w, h] = [cell.w * grown, cell.h * grown];
  c.globalAlpha = Math.min(1, 3 * k);
  c.drawImage(made, x + (cell.w - w) / 2, y + (cell.h - h) / 2, w, h);
  c.globalAlpha = 1;
}

function drawStar(c: Context, x: number, y: number, size: number, t: number): void {
  starPath(c, x, y, 8, size, 0.35 * size, 2 * t);
  c.fillStyle = '#fff3a8';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = '#ff9f1c';
  c.stroke();
}

/** Seconds until the gold has run all round a line. */
const FRAMED_S = 0.7;

/** The frame of gold round a line that won a prize so many seconds ago. */
function drawWonLine(c: Context, place: TicketPlace, row: number, age: number, t: number): void {
  const { x, y, w, h } = rowPlace(place, row);
  const k = Kit.clamp(age / FRAMED_S, 0, 1);
  const r = 0.12 * h;
  const thick = Kit.clamp(0.05 * h, 2.5, 7);
  Kit.roundRect(c, x - 4, y + 1, w + 8, h - 2, r);
  c.fillStyle = `rgba(255,214,90,${0.22 * k})`;
  c.fill();
  const round = 2 * (w + h);
  // One dash as long as the part already run, then a gap of a whole round, so that no second dash
  // begins. At an age of 0.35 s, k is 0.5 and half the line is framed.
  c.setLineDash([k * round, round]);
  for (const [width, ink] of [
    [2.6 * thick, 'rgba(255,206,70,0.4)'],
    [thick, '#f2b830'],
    [0.45 * thick, '#fff6c8'],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
  // Dashes would otherwise stay on for whatever is stroked next on this canvas.
  c.setLineDash([]);
  // Glints fade during the last second before this, so they don't vanish at a stroke: at 1.9 s
  // they have half their strength.
  if (age > 2.4) return;
  for (const [cx, cy, late] of [
    [x + w, y + h, 0],
    [x + 0.62 * w, y, 0.4],
    [x, y + 0.3 * h, 0.8],
  ] as const) {
    const shine = Math.max(0, Math.sin(4 * (t + late))) * Math.min(1, 2.4 - age) * k;
    if (shine > 0.05) paintGlint(c, cx, cy, (0.14 + 0.14 * shine) * Math.min(h, 150), shine);
  }
}

export interface TicketLook {
  /**
   * On the same clock as the moments in the ticket's marks. The separate t of drawTicket only
   * drives pulses and turning.
   */
  time: number;
  called: readonly number[];
  /** Numbers to be marked glow. */
  helps: boolean;
  /** The person marks it. */
  isByHand: boolean;
  canClaim: boolean;
  /**
   * Shown only where the person doesn't mark by hand; zero reads as all done.
   */
  left: number;
  /** Its lines that won a prize, each with the seconds since then. */
  won: readonly { row: number; age: number }[];
  /** The highlight is on this ticket's button, or on a cell. */
  focus?: 'claim' | { row: number; column: number };
}

export function drawTicket(
  c: Context,
  place: TicketPlace,
  { player, grid, marked, points }: Ticket,
  look: TicketLook,
  t: number,
): void {
  const { x, y, w, h, head, size } = place;
  const { colour, name, tv } = player;
  // The grid turns into its numbers joined by commas, so colour and numbers together name the
  // paper, and tickets alike in both can share one.
  const paper = papers.get(`${colour} ${grid}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) =>
    paintPaper(p, place, grid, colour),
  );
  copy(c, paper, x - MARGIN, y - MARGIN);
  const line = y + head / 2;
  token(c, x + 0.55 * head, line, 0.3 * head, colour);
  const words = `${name}${tv ? ' 📺' : ''}`;
  write(c, words, x + head, line, {
    size: Math.max(24, 0.5 * head),
    weight: 800,
    align: 'left',
    room: 0.4 * w,
  });
  const score = {
    size: Math.max(24, 0.42 * head),
    font: Kit.FONT,
    align: 'left',
    colour: '#fff3c4',
    room: 140,
  } as const;
  if (points) write(c, `${points} pts`, x + w / 2, line, score);

  if (look.isByHand) {
    const button = claimPlace(place);
    const isFocused = look.focus === 'claim';
    const isLit = look.canClaim || isFocused;
    const colours = look.canClaim
      ? { colour: '#ffb627', ink: '#3d1f00' }
      : { colour: '#3d8bff', ink: '#fff' };
    if (!isLit) {
      Kit.roundRect(c, button.x, button.y, button.w, button.h, 0.42 * button.h);
      c.fillStyle = 'rgba(36,10,30,0.36)';
      c.fill();
    }
    pill(c, button, '', { on: isLit, focus: isFocused, t, ...colours });
    // Larger than a pill's words usually are: it is small itself.
    const { x, y } = middleOf(button);
    const ink = isLit ? colours.ink : '#fff';
    write(c, look.canClaim ? 'Claim!' : 'Claim', x, y + 1, {
      size: 0.64 * button.h,
      font: Kit.FONT,
      colour: ink,
    });
    // A button with the highlight is left to the pill's own focus. The opacity set for this pulse
    // has to go back to 1, or the rest of the ticket would be drawn faint.
    if (look.canClaim && !isFocused) {
      c.globalAlpha = 0.5 + 0.5 * Math.sin(6 * t);
      ring(c, button.x, button.y, button.w, button.h, { r: button.h / 2, t });
      c.globalAlpha = 1;
    }
  } else {
    const rest = look.left ? `${look.left} to go` : 'All done!';
    write(c, rest, x + w - 22, line, { size: Math.max(24, 0.4 * head), align: 'right' });
  }

  // Before the cells, so that prints and glowing numbers lie on top of the gold.
  for (const { row, age } of look.won) drawWonLine(c, place, row, age, t);
  const small = Math.min(place.cell.w, place.cell.h);
  let stamped: { box: Rect; age: number } | undefined;
  for (const [row, numbers] of grid.entries()) {
    for (const [column, number] of numbers.entries()) {
      if (!number) continue;
      const box = cellPlace(place, row, column);
      const since = marked.get(number);
      const star = { x: box.x + 0.82 * box.w, y: box.y + 0.18 * box.h };
      // Compared with undefined because a mark made at time 0 counts too.
      if (since !== undefined) {
        const age = look.time - since;
        drawPrint(c, box, printOf(number, colour, place), place.cell, (age - HITS_S) / DRY_S);
        // Just the latest mark gets the stamp. Of several made at the same moment, the first in
        // reading order keeps it.
        if (!stamped || age < stamped.age) stamped = { box, age };
      } else if (look.helps && look.called.includes(number)) {
        Kit.roundRect(c, box.x + 5, box.y + 5, box.w - 10, box.h - 10, 0.1 * small);
        c.fillStyle = `rgba(255,200,40,${0.32 + 0.14 * Math.sin(6 * t + number)})`;
        c.fill();
        c.lineWidth = 4;
        c.strokeStyle = '#ffb627';
        c.stroke();
        // The glow has covered the number on the paper, so it is written again.
        writeNumber(c, number, middleOf(box), size);
        drawStar(c, star.x, star.y, 0.13 * small, t);
      }
    }
  }
  if (look.focus && look.focus !== 'claim') {
    const box = cellPlace(place, look.focus.row, look.focus.column);
    ring(c, box.x + 6, box.y + 6, box.w - 12, box.h - 12, { r: 0.1 * small, t, colour: '#ff6a00' });
  }
  // Last, so that the stamp passes over every print. A mark of any age may be handed on, as
  // drawStamp draws nothing once the stamp has gone.
  if (stamped) drawStamp(c, middleOf(stamped.box), small, stamped.age, colour);
}
