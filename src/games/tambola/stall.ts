// The place: a stall at the evening fair, painted once for each size of the window and for all that it shows.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { backdrop } from '../shared/family/backdrop.ts';
import { inSight } from '../shared/family/stage.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { boardCell, layout } from './places.ts';
import { HIGHEST, PRIZES } from './rules.ts';

type Context = CanvasRenderingContext2D;

const WOOD = { light: '#8a5433', dark: '#4a2614' };
const [SCALLOP, BRASS] = [80, '#ffd667'];

// ---- The evening ----

function paintSky(c: Context, { x, y, w }: Rect, counter: number): void {
  c.fillStyle = downward(c, 0, counter, { 0: '#141033', 0.5: '#3a2150', 0.8: '#6d3650', 1: '#9a4d50' });
  c.fillRect(x, y, w, counter - y);
  // The seed makes a window of the same size look the same each time. Stars, tents and lamps draw
  // from one sequence, so one more draw among the stars would move all that follows.
  const random = rng(12);
  // One star for every 14 of width. They start at 90, just below the awning's edge at 78 or 84,
  // and with the counter at 380 they end at about 250.
  for (let star = 0; star < w / 14; star += 1) {
    c.fillStyle = `rgba(255,236,214,${0.2 + 0.5 * random()})`;
    const r = 0.8 + 1.3 * random();
    c.fillRect(x + w * random(), 90 + 0.42 * counter * random(), r, r);
  }
  // Tents and a wheel far behind, and the lights of the fair.
  c.fillStyle = 'rgba(34,18,52,0.75)';
  // The steps are at least 190 and a tent is less than 180 wide, so two never overlap. The first
  // begins beyond the left edge, so that the row doesn't seem to start there.
  for (let at = x - 60; at < x + w; at += 190 + 90 * random()) {
    const [high, wide] = [60 + 70 * random(), 110 + 70 * random()];
    c.beginPath();
    c.moveTo(at, counter);
    c.lineTo(at + 0.12 * wide, counter - 0.5 * high);
    c.quadraticCurveTo(at + 0.42 * wide, counter - 0.66 * high, at + wide / 2, counter - high);
    c.quadraticCurveTo(at + 0.58 * wide, counter - 0.66 * high, at + 0.88 * wide, counter - 0.5 * high);
    c.lineTo(at + wide, counter);
    c.fill();
  }
  for (let lamp = 0; lamp < w / 30; lamp += 1) {
    const [lx, ly, r] = [x + w * random(), counter - 10 - 90 * random(), 7 + 12 * random()];
    const glow = c.createRadialGradient(lx, ly, 0, lx, ly, r);
    const ink = ['255,190,100', '255,130,120', '255,220,150'][lamp % 3]!;
    // The glow has faded to nothing at its radius, so the square that is filled below shows no
    // corners.
    c.fillStyle = withStops(glow, { 0: `rgba(${ink},0.55)`, 0.25: `rgba(${ink},0.22)`, 1: `rgba(${ink},0)` });
    c.fillRect(lx - r, ly - r, 2 * r, 2 * r);
  }
}

function paintCounter(c: Context, { x, y, w, h }: Rect, counter: number): void {
  const bottom = y + h;
  const random = rng(17);
  const wood = plankOf(WOOD, 23);
  const high = 118;
  for (let top = counter; top < bottom; top += high) {
    // Each row of planks starts at another point, up to 600 beyond the left edge, so the joints
    // don't stand in one line. With x at 0 and a start at -240 they come at 760 and 1760.
    for (let from = x - 600 * random(); from < x + w; from += 1000) {
      cutPlank(c, wood, [from, top, 1000, high], random, false);
      // Every plank gets its own tint, darker or a little lighter, so that the repeated wood
      // doesn't look like one sheet.
      c.fillStyle =
        random() < 0.5 ? `rgba(36,14,4,${0.22 * random()})` : `rgba(255,190,120,${0.08 * random()})`;
      c.fillRect(from, top, 1000, high);
      c.fillStyle = 'rgba(26,8,2,0.6)';
      c.fillRect(from, top, 3, high);
    }
    c.fillStyle = 'rgba(26,8,2,0.65)';
    c.fillRect(x, top + high - 4, w, 4);
    c.fillStyle = 'rgba(255,210,150,0.14)';
    c.fillRect(x, top, w, 2);
  }
  // Its rounded far edge catches the bulbs' light; towards the front it gets darker.
  c.fillStyle = downward(c, counter - 8, counter + 12, {
    0: '#e0a468',
    0.4: '#a4663c',
    1: 'rgba(110,60,34,0)',
  });
  // Reaches 8 above the counter's line, and so covers the feet of the tents, which end on that
  // line.
  c.fillRect(x, counter - 8, w, 20);
  const middle = x + w / 2;
  const lamp = c.createRadialGradient(middle, counter + 120, 0, middle, counter + 120, 0.62 * w);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,196,120,0.3)',
    0.5: 'rgba(120,60,30,0)',
    1: 'rgba(16,6,20,0.62)',
  });
  c.fillRect(x, counter, w, bottom - counter);
  c.fillStyle = downward(c, counter, bottom, {
    0: 'rgba(20,8,20,0)',
    0.5: 'rgba(20,8,20,0.1)',
    1: 'rgba(20,8,20,0.5)',
  });
  c.fillRect(x, counter, w, bottom - counter);
}

// ---- The awning ----

/** Where a bulb hangs under every second seam, over the whole window. */
export function bulbs(): { x: number; y: number }[] {
  const seen = inSight(Kit.W, Kit.H);
  // Bulbs stand at multiples of 160 on the stage, not at a distance from the window's edge, so
  // they stay at the awning's seams in every window. With the edge at -200 the first is at -160.
  const first = Math.ceil(seen.x / (2 * SCALLOP));
  // One more than fit, to be sure of the right edge: a width of 2320 gives 16 bulbs, from -160 to
  // 2240, where the window ends at 2120.
  const count = Math.ceil(seen.w / (2 * SCALLOP)) + 1;
  return Array.from({ length: count }, (_, index) => ({
    x: (first + index) * 2 * SCALLOP,
    y: layout().awning,
  }));
}

function paintAwning(c: Context, { x, y, w }: Rect, foot: number): void {
  // Strips are counted from the stage's zero too, and the first may begin left of the window. So a
  // strip keeps its colour however wide the window is.
  const first = Math.floor(x / SCALLOP);
  const r = SCALLOP / 2;
  const last = Math.ceil((x + w) / SCALLOP);
  c.save();
  // The shadow under the awning comes before the strips, which then hide its upper part.
  c.fillStyle = downward(c, foot, foot + 60, { 0: 'rgba(8,4,24,0.55)', 1: 'rgba(8,4,24,0)' });
  c.fillRect(x, foot - 20, w, 80);
  castShadow(c, 'rgba(8,2,20,0.75)', 16, 8);
  // All strips of one colour are filled as one path. The light ones come second, so their shadow
  // falls on the red ones.
  for (const isRed of [true, false]) {
    c.beginPath();
    for (let at = first; at < last; at += 1) {
      // Strips left of zero have negative numbers, and -1 % 2 is -1. Comparing with 0 sorts these
      // rightly as well.
      if ((at % 2 === 0) !== isRed) continue;
      const left = at * SCALLOP;
      c.moveTo(left, y - 20);
      c.lineTo(left, foot - r);
      // Counterclockwise from the left end to the right one leads through the bottom, so the
      // scallop hangs down, and its lowest point is at foot.
      c.arc(left + r, foot - r, r, Math.PI, 0, true);
      c.lineTo(left + SCALLOP, y - 20);
    }
    c.fillStyle = isRed
      ? downward(c, foot - 78, foot, { 0: '#a81f38', 0.4: '#cf2f4b', 0.85: '#e2465f', 1: '#b32640' })
      : downward(c, foot - 78, foot, { 0: '#d9b98c', 0.4: '#f6dfb8', 0.85: '#fff0d2', 1: '#e2c294' });
    c.fill();
  }
  c.restore();
  // Each strip is clipped between its own save and restore. Clips only ever shrink, so without the
  // restore the next strip would have nothing left to paint on.
  for (let at = first; at < last; at += 1) {
    const left = at * SCALLOP;
    // Each strip bulges: dark at its seams.
    c.save();
    c.beginPath();
    c.rect(left, y - 20, SCALLOP, foot - r - y + 20);
    c.arc(left + r, foot - r, r, Math.PI, 0, true);
    c.clip();
    c.fillStyle = sideways(c, left, left + SCALLOP, {
      0: 'rgba(60,10,20,0.42)',
      0.2: 'rgba(60,10,20,0.05)',
      0.45: 'rgba(255,255,255,0.16)',
      0.8: 'rgba(60,10,20,0.06)',
      1: 'rgba(60,10,20,0.42)',
    });
    c.fillRect(left, y - 20, SCALLOP, foot - y + 20);
    c.restore();
    c.beginPath();
    // A seam 5 inside the scallop's rim, which stops short of both sides; brown on the light
    // strips and pale on the red ones.
    c.arc(left + r, foot - r, r - 5, 0.12 * Math.PI, 0.88 * Math.PI);
    c.lineWidth = 2;
    c.strokeStyle = at % 2 ? 'rgba(150,90,50,0.55)' : 'rgba(255,210,200,0.5)';
    c.stroke();
  }
  c.fillStyle = downward(c, foot - 78, foot - 30, { 0: 'rgba(30,4,20,0.5)', 1: 'rgba(30,4,20,0)' });
  c.fillRect(x, y - 20, w, foot - 30 - y + 20);
}

// ---- The signs ----

function paintSign(c: Context, { x, y, w, h }: Rect): void {
  // The two cords end 4 inside the board, which is painted over them, so no gap shows.
  for (const share of [0.16, 0.84]) {
    c.fillStyle = '#4a2a18';
    c.fillRect(x + share * w - 2, y - 40, 4, 44);
  }
  castShadow(c, 'rgba(6,2,18,0.7)', 22, 10);
  Kit.roundRect(c, x, y, w, h, 20);
  c.fillStyle = downward(c, y, y + h, { 0: '#c07a42', 0.12: '#91562c', 0.85: '#7a4522', 1: '#4e2912' });
  c.fill();
  // The shadow belongs to the board alone; left on, the rim and the dark panel would cast one
  // each.
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x + 2, y + 2, w - 4, h - 4, 18);
  c.lineWidth = 2.5;
  c.strokeStyle = downward(c, y, y + h, { 0: 'rgba(255,214,160,0.75)', 0.5: 'rgba(255,214,160,0)' });
  c.stroke();
  Kit.roundRect(c, x + 12, y + 12, w - 24, h - 24, 12);
  c.fillStyle = downward(c, y, y + h, { 0: '#150a20', 0.2: '#1c0f28', 1: '#2a173a' });
  c.fill();
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(20,6,10,0.8)';
  c.stroke();
}

/** A row of the prizes' sign. */
export function prizeRow(prize: number): Rect {
  const { x, y, w } = layout().prizes;
  // Rows are 53 apart and 51 high. The fifth ends at 60 + 4 * 53 + 51 = 323, inside a sign 348
  // high; a sixth would end at 376, outside it.
  return { x: x + 18, y: y + 60 + 53 * prize, w: w - 36, h: 51 };
}

function paintSigns(c: Context): void {
  const { prizes, board } = layout();
  for (const sign of [prizes, board]) paintSign(c, sign);
  outlined(c, 'Prizes', prizes.x + 30, prizes.y + 38, 40, { bottom: BRASS, align: 'left' });
  write(c, 'pts', prizes.x + prizes.w - 42, prizes.y + 40, { size: 24, colour: '#e8d3b0' });
  for (const prize of PRIZES.keys()) {
    // The lines lie in the gaps between two rows, so the first row has none above it.
    if (!prize) continue;
    const { x, y, w } = prizeRow(prize);
    c.fillStyle = 'rgba(255,226,180,0.1)';
    c.fillRect(x + 12, y - 2, w - 24, 2);
  }
  for (let number = 1; number <= HIGHEST; number += 1) {
    // On the wide stage 45 is in the fifth column and the fifth row, since 44 % 10 and 44 / 10
    // both give 4; its cell begins at x 1356 + 20 + 4 * 50.2 + 2, about 1579.
    const { x, y, w, h } = boardCell(number);
    write(c, String(number), x + w / 2, y + h / 2 + 1, { size: 24, weight: 600, colour: '#a48fb2' });
  }
}

/** The gutter in which the earlier balls lie, and a brass plate. */
function paintGutter(c: Context): void {
  const { before, count } = layout();
  castShadow(c, 'rgba(8,2,10,0.7)', 16, 7);
  Kit.roundRect(c, before.x, before.y, before.w, before.h, before.h / 2);
  c.fillStyle = downward(c, before.y, before.y + before.h, { 0: '#a87344', 0.5: '#ffe2a0', 1: '#b5793c' });
  c.fill();
  c.shadowColor = 'transparent';
  // Smaller by 4 on every side, and so is its radius: at a height of 82 that is 37 in 41, which
  // leaves a brass rim of even width.
  Kit.roundRect(c, before.x + 4, before.y + 4, before.w - 8, before.h - 8, before.h / 2 - 4);
  c.fillStyle = downward(c, before.y, before.y + before.h, { 0: '#1f0e0a', 0.6: '#4a2716', 1: '#6b3a20' });
  c.fill();
  write(c, 'Before:', before.x + 24, before.y + before.h / 2, { size: 27, align: 'left', colour: '#f6dfb8' });
  castShadow(c, 'rgba(8,2,10,0.6)', 10, 5);
  Kit.roundRect(c, count.x, count.y, count.w, count.h, 14);
  c.fillStyle = downward(c, count.y, count.y + count.h, { 0: '#ffe9b0', 0.45: '#f0c478', 1: '#b97c34' });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 2.5;
  c.strokeStyle = 'rgba(90,46,10,0.7)';
  c.stroke();
}

/** Covers the window. */
export const drawStall = backdrop((c, seen) => {
  // The order is from back to front. On a tall stage the signs lie on the counter, so they must
  // follow it, and the gutter lies across its far edge. The awning comes last: its shadow reaches
  // 60 below its foot, on a wide stage from 78 to 138, and so darkens the tops of the signs at 96.
  const { counter, awning } = layout();
  paintSky(c, seen, counter);
  paintCounter(c, seen, counter);
  paintSigns(c);
  paintGutter(c);
  paintAwning(c, seen, awning);
});
