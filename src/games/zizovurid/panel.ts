// The panel beside the grid: the difficulty, the clock, mistakes and hints, and how many of each number are missing.

import { now } from '../base/clock.ts';
import { copy } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { doneCount, type Game, type Kept } from './game.ts';
import type { Layout } from './layout.ts';
import { DIFFS } from './maker.ts';
import type { Picker } from './ring.ts';
import { HINTS, MAX_MISTAKES } from './saved.ts';
import { C, keySprite } from './tiles.ts';

type Context = CanvasRenderingContext2D;

const DIM = 'rgba(222,234,255,0.86)';

/** Minutes and seconds, as "04:07". */
export function fmt(seconds: number): string {
  // Parts of a second are dropped and negative times show as 00:00. There are no hours: 3725
  // seconds give 62:05.
  const whole = Math.max(0, Math.floor(seconds));
  const two = (value: number) => String(value).padStart(2, '0');
  return `${two(Math.floor(whole / 60))}:${two(whole % 60)}`;
}

/** 1, but larger for half a second after that moment. */
const swell = (since: number) => {
  // The age runs from 0 to 1 within the half second, and the sine takes the size to 1.5 midway and
  // back. A moment still to come gives a negative age and leaves the size at 1.
  const age = (now() - since) / 0.5;
  return age >= 0 && age < 1 ? 1 + 0.5 * Math.sin(Math.PI * age) : 1;
};

/** The nine digits as tiles, in so many columns, each with how many of it are missing. */
function drawPad(
  c: Context,
  game: Game,
  picker: Picker | undefined,
  { x, y, w, h }: Rect,
  columns: number,
): void {
  // While the picker is open its choice is lit, counted from 0 and so raised by 1; otherwise it is
  // the digit under the cursor. An empty cell's 0 matches no tile.
  const lit = picker ? picker.sel + 1 : game.grid[game.cursor];
  // Nine divided by the columns gives the rows, so the columns must divide 9: the panel uses 9 for
  // one row and 3 for three.
  const [cw, ch] = [w / columns, h / (9 / columns)];
  const [kw, kh] = [Math.round(0.93 * cw), Math.round(0.92 * ch)];
  for (let digit = 1; digit <= 9; digit += 1) {
    const done = doneCount(game, digit);
    const isDone = done === 9;
    const isLit = game.state === 'play' && digit === lit;
    // With three columns, digit 5 has column 4 % 3 = 1 and row ⌊4 / 3⌋ = 1, the middle of the pad.
    // Half of what the tile leaves free goes on each side.
    const left = x + cw * ((digit - 1) % columns) + (cw - kw) / 2;
    const top = y + ch * Math.floor((digit - 1) / columns) + (ch - kh) / 2;
    // Being lit outranks being done, so a finished digit under the cursor still shows as lit while
    // the game is on.
    copy(c, keySprite(isLit ? 'lit' : isDone ? 'done' : 'plain', kw, kh), left - 6, top - 4);
    const middle = left + kw / 2;
    const colour = isLit ? '#fff' : isDone ? '#a9c4f2' : C.given;
    write(c, String(digit), middle, top + 0.38 * kh, { size: 0.5 * kh, weight: 800, colour });
    const below = isLit ? '#fff' : isDone ? C.gold : '#4c6391';
    const missing = isDone ? '✓' : String(9 - done);
    write(c, missing, middle, top + 0.79 * kh, { size: 0.25 * kh, weight: 700, colour: below });
  }
}

/**
 * Draws one of two arrangements. In a tall window the facts are two short lines over a single row
 * of digits, and the function returns early; in a wide one they are stacked over a pad of three by
 * three.
 */
export function drawPanel(
  c: Context,
  { panel, wide }: Layout,
  game: Game,
  picker: Picker | undefined,
  kept: Kept,
): void {
  const { x, y, w, h } = panel;
  const { icon, name, id } = DIFFS[game.diffIx]!;
  if (!wide) {
    // Bound by both height and width, so the text fits a panel that is flat as well as one that is
    // narrow.
    const size = Math.min(0.13 * h, 0.055 * w);
    write(c, `${icon} ${name}`, x + 0.08 * w, y + 0.2 * h, { size, align: 'left', weight: 800 });
    write(c, `⏱ ${fmt(game.time)}`, x + 0.92 * w, y + 0.2 * h, {
      size: 1.2 * size,
      align: 'right',
      weight: 800,
    });
    const facts = `❤ ${MAX_MISTAKES - game.mistakes}   💡 ${game.hints}   👑 ${kept.wins}`;
    write(c, facts, x + w / 2, y + 0.42 * h, { size, room: 0.84 * w });
    drawPad(c, game, picker, { x: x + 0.055 * w, y: y + 0.56 * h, w: 0.89 * w, h: 0.31 * h }, 9);
    return;
  }
  // A hundredth of the panel's height. The vertical places below are given in it, so a panel 600
  // high puts the clock at 28.7 * 6, about 172, below its top.
  const u = h / 100;
  const middle = x + w / 2;
  outlined(c, 'ZIZOVU RID', middle, y + 10.2 * u, Math.min(6 * u, 0.11 * w), {
    bottom: C.peach,
    room: 0.9 * w,
  });
  Kit.roundRect(c, x + 0.28 * w, y + 15.4 * u, 0.44 * w, 5.8 * u, 2.9 * u);
  c.fillStyle = 'rgba(8,24,70,0.5)';
  c.fill();
  write(c, `${icon} ${name}`, middle, y + 18.4 * u, { size: 3.6 * u, weight: 800, room: 0.38 * w });
  write(c, fmt(game.time), middle, y + 28.7 * u, { size: 11 * u, weight: 800, room: 0.8 * w });
  const best = kept.bestTimes[id];
  const record = best ? `👑 best ${fmt(best)}` : 'no best time yet';
  write(c, record, middle, y + 36.6 * u, { size: 3.3 * u, colour: DIM, room: 0.8 * w });

  // One line of label and three marks. The last mark is fixed at 0.855 of the width and the others
  // stand 6 units apart to its left, so place 0 is the leftmost.
  const marks = (label: string, at: number, draw: (place: number, x: number, y: number) => void) => {
    write(c, label, x + 0.125 * w, y + at * u, { size: 3.7 * u, align: 'left' });
    for (let place = 0; place < 3; place += 1) draw(place, x + 0.855 * w - (2 - place) * 6 * u, y + at * u);
  };
  marks('Mistakes', 44, (place, left, top) => {
    const isMade = place < game.mistakes;
    // Only the newest mistake swells: after the second one that is place 1. The cross is sized
    // from the same value and grows with its disc.
    const size = 2.2 * u * (place === game.mistakes - 1 ? swell(game.mistakeT) : 1);
    c.fillStyle = isMade ? C.wrong : 'rgba(8,24,70,0.6)';
    c.beginPath();
    c.arc(left, top, size, 0, 2 * Math.PI);
    c.fill();
    c.strokeStyle = isMade ? '#ffd0d0' : 'rgba(170,196,246,0.4)';
    c.lineWidth = 2;
    c.stroke();
    if (isMade) write(c, '✕', left, top, { size: 1.2 * size });
  });
  marks('Hints', 50.6, (place, left, top) => {
    c.globalAlpha = place < game.hints ? 1 : 0.25;
    // Hints are used up from the right. With two left, place 2 is the one just spent, and it
    // swells while already faded.
    const isUsedNow = place === game.hints && game.hints < HINTS;
    write(c, '💡', left, top, { size: 3.6 * u * (isUsedNow ? swell(game.hintT) : 1) });
    // Set back by hand, as nothing here saves the context; otherwise the digit pad and the wins
    // would be drawn faded too.
    c.globalAlpha = 1;
  });
  drawPad(c, game, picker, { x: x + 0.185 * w, y: y + 55 * u, w: 0.63 * w, h: 34 * u }, 3);
  write(c, `👑 Wins: ${kept.wins}`, middle, y + 92.6 * u, { size: 3.8 * u, colour: C.gold, weight: 800 });
}
