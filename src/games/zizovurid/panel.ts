// The panel beside the grid: the difficulty, the clock, mistakes and hints, and how many of each number are missing.

import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { C, type Layout } from './board.ts';
import { doneCount, type Game, type Kept } from './game.ts';
import { DIFFS } from './maker.ts';
import type { Picker } from './ring.ts';
import { HINTS, MAX_MISTAKES } from './saved.ts';

type Context = CanvasRenderingContext2D;

const baked = pictures(6);
const DIM = 'rgba(214,228,255,0.66)';

/** Minutes and seconds, as "04:07". */
export function fmt(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  const two = (value: number) => String(value).padStart(2, '0');
  return `${two(Math.floor(whole / 60))}:${two(whole % 60)}`;
}

function drawGround(c: Context, { x, y, w, h }: Rect): void {
  const made = baked.get('panel', w, h, (p) => {
    Kit.roundRect(p, 1, 1, w - 2, h - 2, 0.08 * Math.min(w, h));
    p.fillStyle = downward(p, 0, h, { 0: 'rgba(70,120,190,0.4)', 1: 'rgba(24,48,90,0.42)' });
    p.fill();
    p.strokeStyle = 'rgba(190,215,255,0.25)';
    p.lineWidth = 2;
    p.stroke();
  });
  copy(c, made, x, y);
}

/** 1, but larger for half a second after that moment. */
const swell = (since: number) => {
  const age = (now() - since) / 0.5;
  return age >= 0 && age < 1 ? 1 + 0.5 * Math.sin(Math.PI * age) : 1;
};

function drawPad(c: Context, game: Game, picker: Picker | undefined, { x, y, w }: Rect): void {
  const cell = w / 3;
  const lit = picker ? picker.sel + 1 : game.grid[game.cursor];
  for (let digit = 1; digit <= 9; digit += 1) {
    const done = doneCount(game, digit);
    const isDone = done === 9;
    const [left, top] = [x + cell * ((digit - 1) % 3), y + cell * Math.floor((digit - 1) / 3)];
    const isLit = game.state === 'play' && digit === lit;
    Kit.roundRect(c, left + 3, top + 3, cell - 6, cell - 6, 0.2 * cell);
    c.fillStyle = isLit ? C.coral : isDone ? Kit.rgba(C.mint, 0.25) : 'rgba(255,255,255,0.1)';
    c.fill();
    const colour = isDone && !isLit ? C.mint : '#fff';
    write(c, String(digit), left + cell / 2, top + 0.42 * cell, { size: 0.46 * cell, weight: 800, colour });
    const missing = isDone ? '✓' : String(9 - done);
    const below = isLit ? 'rgba(255,255,255,0.9)' : isDone ? C.mint : DIM;
    write(c, missing, left + cell / 2, top + 0.79 * cell, { size: 0.25 * cell, colour: below });
  }
}

export function drawPanel(
  c: Context,
  { panel, wide }: Layout,
  game: Game,
  picker: Picker | undefined,
  kept: Kept,
): void {
  const { x, y, w, h } = panel;
  const { icon, name, id } = DIFFS[game.diffIx]!;
  drawGround(c, panel);
  if (!wide) {
    const size = Math.min(0.22 * h, 0.055 * w);
    write(c, `${icon} ${name}`, x + 0.04 * w, y + 0.32 * h, { size, align: 'left', weight: 800 });
    write(c, `⏱ ${fmt(game.time)}`, x + 0.96 * w, y + 0.32 * h, {
      size: 1.2 * size,
      align: 'right',
      weight: 800,
    });
    const facts = `❤ ${MAX_MISTAKES - game.mistakes}   💡 ${game.hints}   👑 ${kept.wins}`;
    write(c, facts, x + w / 2, y + 0.7 * h, { size, room: 0.92 * w });
    return;
  }
  const u = h / 100;
  const middle = x + w / 2;
  outlined(c, 'ZIZOVU RID', middle, y + 7.5 * u, Math.min(6.2 * u, 0.11 * w), {
    bottom: C.peach,
    room: 0.9 * w,
  });
  Kit.roundRect(c, x + 0.25 * w, y + 13 * u, 0.5 * w, 6.4 * u, 3.2 * u);
  c.fillStyle = 'rgba(255,255,255,0.12)';
  c.fill();
  write(c, `${icon} ${name}`, middle, y + 16.3 * u, { size: 3.8 * u, weight: 800, room: 0.44 * w });
  write(c, fmt(game.time), middle, y + 29 * u, { size: 11 * u, weight: 800, room: 0.8 * w });
  const best = kept.bestTimes[id];
  const record = best ? `👑 best ${fmt(best)}` : 'no best time yet';
  write(c, record, middle, y + 37.5 * u, { size: 3.3 * u, colour: DIM, room: 0.8 * w });

  const marks = (label: string, at: number, draw: (place: number, x: number, y: number) => void) => {
    write(c, label, x + 0.1 * w, y + at * u, { size: 3.4 * u, align: 'left' });
    for (let place = 0; place < 3; place += 1) draw(place, x + 0.9 * w - (2 - place) * 5.4 * u, y + at * u);
  };
  marks('Mistakes', 47, (place, left, top) => {
    const isMade = place < game.mistakes;
    const size = 1.9 * u * (place === game.mistakes - 1 ? swell(game.mistakeT) : 1);
    c.fillStyle = isMade ? C.wrong : 'rgba(255,255,255,0.18)';
    c.beginPath();
    c.arc(left, top, size, 0, 2 * Math.PI);
    c.fill();
    if (isMade) write(c, '✕', left, top, { size: 1.2 * size });
  });
  marks('Hints', 55.5, (place, left, top) => {
    c.globalAlpha = place < game.hints ? 1 : 0.25;
    const isUsedNow = place === game.hints && game.hints < HINTS;
    write(c, '💡', left, top, { size: 3.6 * u * (isUsedNow ? swell(game.hintT) : 1) });
    c.globalAlpha = 1;
  });
  const side = Math.min(0.66 * w, 27 * u);
  drawPad(c, game, picker, { x: middle - side / 2, y: y + 62 * u, w: side, h: side });
  write(c, `👑 Wins: ${kept.wins}`, middle, y + 94 * u, { size: 3.6 * u, colour: C.gold, weight: 800 });
}
