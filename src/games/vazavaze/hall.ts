// The studio: its audience, a lit floor with footlights, and four beams. They sweep the hall, and swing to the answer
// that is chosen.

import { downward, withStops } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { paintRow, type Row, rowsOf, topOf } from './audience.ts';
import type { Layout } from './layout.ts';
import { drawPaper } from './paper.ts';
import { isRight, type Quiz } from './round.ts';

type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, for the shake. */
const OVER = 20;
/** Where a beam hangs, as a share of the width; how it leans, in radians; how fast it swings, and from where. */
const BEAMS = [
  { x: 0.06, a: -0.1, sp: 0.5, ph: 0 },
  { x: 0.94, a: 0.1, sp: 0.45, ph: 2 },
  { x: 0.32, a: 0.42, sp: 0.7, ph: 4 },
  { x: 0.68, a: -0.42, sp: 0.6, ph: 1 },
] as const;
/** How long a beam is, in heights of the window. */
const [BEAM, BANDS] = [0.8, 16];
/** Half its width at its end, in such heights, too: one light in the other. */
const WIDTHS = [0.14, 0.08] as const;
const URGENT_S = 5;
/** How high the tiers bob, in pixels of a window 1080 high, and how many seconds the wave takes to the next one. */
const [BOB, WAVE_S] = [6, 0.12];

const floorOf = ({ H, wide }: Layout) => (wide ? 0.8 : 0.93) * H;

function paintWalls(c: Context, { W, H, card }: Layout): void {
  c.fillStyle = downward(c, 0, H, { 0: '#0c0a38', 0.5: '#120e4a', 1: '#1a1560' });
  c.fillRect(-OVER, -OVER, W + 2 * OVER, H + 2 * OVER);
  const [x, y] = [W / 2, card.y + card.h / 2];
  const glow = c.createRadialGradient(x, y, 0, x, y, 0.55 * Math.max(W, 0.7 * H));
  c.fillStyle = withStops(glow, {
    0: 'rgba(96,84,240,0.5)',
    0.6: 'rgba(70,60,210,0.14)',
    1: 'rgba(70,60,210,0)',
  });
  c.fillRect(-OVER, -OVER, W + 2 * OVER, H + 2 * OVER);
}

/** Each row has a step to sit on. */
function paintStep(c: Context, { x, y, w, size }: Row): void {
  c.fillStyle = downward(c, y + 4 * size, y + 46 * size, { 0: '#32268c', 0.12: '#1d1566', 1: '#0f0b44' });
  c.fillRect(x - OVER, y + 4 * size, w + 2 * OVER, 90 * size);
}

/** The tiers end in the dark behind the card and the answers. */
function paintDarkness(c: Context, { W, card, wide }: Layout, floor: number): void {
  if (!wide) {
    c.fillStyle = downward(c, floor - 0.2 * W, floor, { 0: 'rgba(12,10,56,0)', 1: 'rgba(12,10,56,0.5)' });
    c.fillRect(-OVER, floor - 0.2 * W, W + 2 * OVER, 0.2 * W);
    return;
  }
  const [from, to] = [0.82 * card.x, 1.34 * card.x];
  const side = c.createLinearGradient(from, 0, W - from, 0);
  const share = (to - from) / (W - 2 * from);
  c.fillStyle = withStops(side, {
    0: 'rgba(15,11,66,0)',
    [share]: 'rgba(15,11,66,1)',
    [1 - share]: 'rgba(15,11,66,1)',
    1: 'rgba(15,11,66,0)',
  });
  c.fillRect(from, 0, W - 2 * from, floor);
}

function paintFloor(c: Context, { W, H }: Layout, floor: number): void {
  c.fillStyle = downward(c, floor, H, { 0: '#5a43d8', 0.25: '#3a2aa4', 1: '#150c56' });
  c.fillRect(-OVER, floor, W + 2 * OVER, H - floor + OVER);
  // Boards that run towards the viewer.
  c.strokeStyle = 'rgba(16,8,70,0.3)';
  c.lineWidth = 2;
  c.beginPath();
  for (let board = -14; board <= 14; board += 1) {
    c.moveTo(W / 2 + board * 0.05 * W, floor);
    c.lineTo(W / 2 + board * 0.085 * W, H + OVER);
  }
  c.stroke();
  c.fillStyle = '#ffc436';
  c.fillRect(-OVER, floor - 3, W + 2 * OVER, 4);
  c.fillStyle = 'rgba(255,226,150,0.35)';
  c.fillRect(-OVER, floor + 1, W + 2 * OVER, 3);
}

/** Lamps along the lower edge that shine up the floor. */
function paintFootlights(c: Context, { W, H, wide, card }: Layout): void {
  const s = Math.min(W, H) / 1080;
  const [left, right] = wide ? [card.x + 52 * s, W - card.x - 52 * s] : [0.06 * W, 0.94 * W];
  const count = wide ? Math.max(5, Math.round((right - left) / (100 * s)) + 1) : 9;
  const high = (wide ? 138 : 116) * s;
  for (let lamp = 0; lamp < count; lamp += 1) {
    const x = left + ((right - left) * lamp) / (count - 1);
    const y = H - 26 * s;
    c.beginPath();
    c.moveTo(x - 22 * s, y);
    c.lineTo(x - 60 * s, y - high);
    c.lineTo(x + 60 * s, y - high);
    c.lineTo(x + 22 * s, y);
    c.fillStyle = downward(c, y - high, y, { 0: 'rgba(255,232,190,0)', 1: 'rgba(255,232,190,0.5)' });
    c.fill();
    Kit.roundRect(c, x - 32 * s, y - 2 * s, 64 * s, 60 * s, 26 * s);
    c.fillStyle = downward(c, y, y + 30 * s, { 0: '#c07c1e', 0.5: '#7e4a10', 1: '#4a2808' });
    c.fill();
    c.beginPath();
    c.ellipse(x, y + 3 * s, 23 * s, 8 * s, 0, 0, 2 * Math.PI);
    c.fillStyle = '#fffbe6';
    c.fill();
    c.lineWidth = 2.5 * s;
    c.strokeStyle = '#ffd27a';
    c.stroke();
  }
}

// ---- What is painted once ----

interface Hall {
  layout: Layout;
  rows: readonly Row[];
  /** With everybody seated, and without anybody. */
  calm: HTMLCanvasElement;
  bare: HTMLCanvasElement;
  /** The rows on their feet. */
  cheering: readonly HTMLCanvasElement[];
}
let kept: Hall | undefined;

function paintHall(layout: Layout): Hall {
  const { W, H } = layout;
  const floor = floorOf(layout);
  const rows = rowsOf(layout, floor);
  const whole = (people: boolean) =>
    picture(
      W + 2 * OVER,
      H + 2 * OVER,
      (c) => {
        c.translate(OVER, OVER);
        paintWalls(c, layout);
        for (const [index, row] of rows.entries()) {
          paintStep(c, row);
          if (people) copy(c, paintRow(row, false, index + 1), row.x, topOf(row));
        }
        paintDarkness(c, layout, floor);
        paintFloor(c, layout, floor);
        paintFootlights(c, layout);
      },
      undefined,
      false,
    );
  return {
    layout,
    rows,
    calm: whole(true),
    bare: whole(false),
    cheering: rows.map((row, index) => paintRow(row, true, index + 1)),
  };
}

// ---- What moves ----

/** The colours of a beam's bands, worked out once. */
const fading = (tint: string): readonly string[] =>
  Array.from({ length: BANDS }, (_, band) => Kit.rgba(tint, 0.3 * (1 - band / BANDS) ** 1.5));
const [WARM, COOL] = [fading('#ffe6c0'), fading('#a498ff')];

/**
 * In bands of one colour each, between whole pixels: a gradient of that size would take half of a frame's time, and
 * other edges would show.
 */
function drawBeam(
  c: Context,
  { x, y }: Point,
  angle: number,
  H: number,
  tints: readonly string[],
  covers: readonly Rect[],
): void {
  const [lean, wider] = [Math.tan(angle), 1 / Math.cos(angle)];
  const high = Math.ceil((BEAM * H) / BANDS);
  for (let band = 0; band < BANDS; band += 1) {
    const [top, bottom] = [high * band, high * (band + 1)];
    const half = (at: number, wide: number) => wider * (0.008 * H + (wide * at) / BEAM);
    const middle = x - lean * (bottom - y);
    const reach = half(bottom - y, WIDTHS[0]) + Math.abs(lean) * high;
    const isSeen = !covers.some(
      (one) =>
        top >= one.y && bottom <= one.y + one.h && middle - reach >= one.x && middle + reach <= one.x + one.w,
    );
    if (!isSeen) continue;
    c.fillStyle = tints[band]!;
    for (const wide of WIDTHS) {
      c.beginPath();
      c.moveTo(x - lean * (top - y) - half(top - y, wide), top);
      c.lineTo(x - lean * (top - y) + half(top - y, wide), top);
      c.lineTo(x - lean * (bottom - y) + half(bottom - y, wide), bottom);
      c.lineTo(x - lean * (bottom - y) - half(bottom - y, wide), bottom);
      c.fill();
    }
  }
}

const angles = BEAMS.map(({ a }) => a);
let before = 0;

function drawBeams(c: Context, t: number, { layout, state, picked, rightIx }: Quiz): void {
  const { W, H, btn, card } = layout;
  const share = 1 - Math.exp(-5 * Kit.clamp(t - before, 0, 0.1));
  before = t;
  const chosen = state === 'locked' ? picked : state === 'reveal' ? rightIx : -1;
  const aim = btn[chosen];
  const covers = state === 'ask' || chosen >= 0 ? [card, ...btn] : [];
  for (const [index, { x, a, sp, ph }] of BEAMS.entries()) {
    const from = { x: x * W, y: -0.03 * H };
    const wanted = aim
      ? Math.atan2(from.x - aim.x - aim.w / 2, aim.y + aim.h / 2 - from.y)
      : a + 0.2 * Math.sin(sp * t + ph);
    angles[index]! += (wanted - angles[index]!) * share;
    drawBeam(c, from, angles[index]!, H, index < 2 ? WARM : COOL, covers);
  }
}

function drawCheering(c: Context, { rows, cheering, layout }: Hall, age: number): void {
  const { H, wide } = layout;
  const high = (BOB * H) / 1080;
  const floor = floorOf(layout);
  c.save();
  c.beginPath();
  c.rect(-OVER, -OVER, layout.W + 2 * OVER, floor + OVER - 3);
  c.clip();
  for (const [index, row] of rows.entries()) {
    const tier = wide ? Math.floor(index / 2) : index;
    const bob = high * Math.abs(Math.sin(7 * (age - WAVE_S * tier)));
    copy(c, cheering[index]!, row.x, topOf(row) - bob);
  }
  c.restore();
}

/** Under everything else. */
export function drawHall(c: Context, t: number, quiz: Quiz): void {
  const { layout, state, phaseT, timeLeft } = quiz;
  if (kept?.layout !== layout) kept = paintHall(layout);
  const isGlad = isRight(quiz);
  copy(c, isGlad ? kept.bare : kept.calm, -OVER, -OVER);
  if (isGlad) drawCheering(c, kept, phaseT);
  drawBeams(c, t, quiz);
  if (isGlad) drawPaper(c, layout, phaseT);
  if (state !== 'ask' || timeLeft > URGENT_S) return;
  c.fillStyle = `rgba(4,2,24,${0.2 * Math.min(1, 2 * (URGENT_S - timeLeft))})`;
  c.fillRect(-OVER, -OVER, layout.W + 2 * OVER, layout.H + 2 * OVER);
}
