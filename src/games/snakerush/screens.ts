// What lies over the garden: the score while the snake runs, the ways to play before it, and the result after it.

import { now } from '../base/clock.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { GOLD, PINK } from './effects.ts';
import { drawIcon } from './icons.ts';
import { cardRects, type Layout } from './layout.ts';
import { COMBO_T, MODES, type Run } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLDEN = { top: '#fff6c8', bottom: '#ffb703' } as const;
const GREEN = { top: '#ffffff', bottom: '#9ff0c8' } as const;
const pale = (alpha: number) => `rgba(255,255,255,${alpha})`;

const back = () => (Kit.standalone ? 'Back to exit' : 'Back for games');

function dim(c: Context, alpha: number): void {
  c.fillStyle = `rgba(2,16,11,${alpha})`;
  c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
}

// ---- While it runs ----

export function drawBar(c: Context, { bx, bar }: Layout, run: Readonly<Run>, shown: number): void {
  const { mode, mult, apples, best, lastEat, isOver } = run;
  const { y, right, size } = bar;
  const bump = Math.max(0, 1 - 3 * (now() - lastEat));
  c.save();
  c.translate(bx + 1.2 * size, y);
  c.scale(1 + 0.2 * bump, 1 + 0.2 * bump);
  outlined(c, String(Math.round(shown)), 0, 0, size, { ...GOLDEN, room: 2.3 * size });
  c.restore();

  const open = 1 - (now() - lastEat) / COMBO_T;
  if (mult >= 2 && open > 0 && !isOver) {
    const x = bx + 2.5 * size;
    write(c, `×${mult}`, x, y - 0.12 * size, { size: 0.6 * size, colour: PINK, align: 'left' });
    for (const [share, colour] of [
      [1, pale(0.15)],
      [open, PINK],
    ] as const) {
      c.fillStyle = colour;
      c.fillRect(x, y + 0.26 * size, 1.4 * size * share, 0.12 * size);
    }
  }

  const { name } = MODES.find(({ id }) => id === mode)!;
  const small = 0.48 * size;
  c.font = `700 ${small}px ${Kit.UI}`;
  const wide = c.measureText(name).width;
  drawIcon(c, mode, Kit.W / 2 - wide / 2 - 0.2 * small, y, 1.1 * small);
  write(c, name, Kit.W / 2 + 0.6 * small, y, { size: small, colour: pale(0.75) });
  const counts = { size: 0.45 * size, colour: pale(0.85), align: 'right' } as const;
  write(c, `🍎 ${apples}    👑 ${best}`, right, y, counts);
}

export function drawReady(c: Context, { bx, by, bw, bh, cs }: Layout, age: number): void {
  c.fillStyle = 'rgba(2,16,11,0.35)';
  c.fillRect(bx, by, bw, bh);
  const x = bx + bw / 2;
  const size = 1.6 * cs * Kit.ease.back(Math.min(1, (age % 1.2) / 0.3));
  if (size > 1) {
    c.save();
    c.translate(x, by + 0.32 * bh);
    c.scale(size / (1.6 * cs), size / (1.6 * cs));
    outlined(c, age < 1.2 ? 'Get ready' : 'Go!', 0, 0, 1.6 * cs, { bottom: '#3ddc84' });
    c.restore();
  }
  const words = Kit.touchFirst() ? 'Swipe to steer' : `Arrows steer  ·  OK pauses  ·  ${back()}`;
  write(c, words, x, by + 0.68 * bh, { size: 0.6 * cs, colour: pale(0.85), room: 0.94 * bw });
}

export function drawPaused(c: Context, { cs }: Layout): void {
  dim(c, 0.6);
  outlined(c, 'Paused', Kit.W / 2, 0.42 * Kit.H, 1.8 * cs, GREEN);
  const words = Kit.touchFirst() ? 'Tap or swipe to carry on' : `OK or an arrow to carry on  ·  ${back()}`;
  write(c, words, Kit.W / 2, 0.56 * Kit.H, { size: 0.65 * cs, room: 0.94 * Kit.W });
}

// ---- Before it ----

const TIPS = [
  '🍎 makes you longer and faster',
  '⭐ is worth 50 before it fades',
  'eat fast for a combo',
] as const;

function drawCard(c: Context, rect: Rect, place: number, best: number, isChosen: boolean, t: number): void {
  const { id, name, tip } = MODES[place]!;
  const isWide = Kit.W > Kit.H;
  const k = isChosen ? 1.06 : 1;
  const [cx, cy, w, h] = [rect.x + rect.w / 2, rect.y + rect.h / 2, k * rect.w, k * rect.h];
  const tint = isChosen ? 'rgba(90,215,130,0.4)' : 'rgba(170,255,205,0.1)';
  const edge = isChosen ? GOLD : 'rgba(120,230,165,0.4)';
  Kit.glass(c, cx - w / 2, cy - h / 2, w, h, 0.1 * h, { focus: isChosen, t, tint, edge });
  const crown = `👑 ${best}`;
  if (isWide) {
    drawIcon(c, id, cx, cy - 0.22 * h, 0.34 * h);
    write(c, name, cx, cy + 0.07 * h, { size: 0.15 * h, font: Kit.FONT, room: 0.9 * w });
    write(c, tip, cx, cy + 0.215 * h, { size: 0.085 * h, colour: pale(0.8), weight: 500, room: 0.9 * w });
    write(c, crown, cx, cy + 0.365 * h, { size: 0.1 * h, colour: GOLD });
    return;
  }
  drawIcon(c, id, cx - 0.36 * w, cy, 0.5 * h);
  const [left, align] = [cx - 0.2 * w, 'left'] as const;
  write(c, name, left, cy - 0.14 * h, { size: 0.26 * h, font: Kit.FONT, align, room: 0.46 * w });
  write(c, tip, left, cy + 0.2 * h, {
    size: 0.16 * h,
    colour: pale(0.8),
    weight: 500,
    align,
    room: 0.46 * w,
  });
  write(c, crown, cx + 0.44 * w, cy, { size: 0.2 * h, colour: GOLD, align: 'right', room: 0.2 * w });
}

/** `best` holds the best score of each way to play, in their order. */
export function drawMenu(
  c: Context,
  layout: Layout,
  chosen: number,
  best: readonly number[],
  t: number,
): void {
  const { cs, bar } = layout;
  dim(c, 0.55);
  const rects = cardRects(layout, Kit.W, Kit.H, MODES.length);
  const x = Kit.W / 2;
  Kit.title(c, 'SNAKE RUSH', x, bar.y, 1.6 * bar.size, { color: '#3ddc84' });
  const help = Kit.touchFirst() ? 'Tap a way to play' : `◀ ▶ choose  ·  OK play  ·  ${back()}`;
  const look = { size: 0.62 * cs, colour: pale(0.85), room: 0.94 * Kit.W };
  write(c, help, x, rects[0]!.y - 1.2 * cs, look);
  // The chosen one comes last: it is larger.
  for (const isChosen of [false, true]) {
    for (const [place, rect] of rects.entries()) {
      if ((place === chosen) === isChosen) drawCard(c, rect, place, best[place]!, isChosen, t);
    }
  }
  const last = rects.at(-1)!;
  const isWide = Kit.W > Kit.H;
  for (const [line, words] of (isWide ? [TIPS.join('  ·  ')] : TIPS).entries()) {
    const y = last.y + last.h + (isWide ? 1.6 : 1.2 + 0.75 * line) * cs;
    write(c, words, x, y, { size: 0.5 * cs, colour: pale(0.7), weight: 600, room: 0.94 * Kit.W });
  }
}

// ---- After it ----

/** Seconds from the crash until the result shows, and until it can be answered. */
export const OVER_S = 1.1;
export const AGAIN_S = 1.6;

/** Where the other ways to play can be asked for. */
export const menuButton = ({ cs }: Layout): Rect => ({
  x: Kit.W / 2 - 3 * cs,
  y: Kit.H / 2 + 3.35 * cs,
  w: 6 * cs,
  h: 0.9 * cs,
});

export function drawOver(c: Context, layout: Layout, run: Readonly<Run>, age: number, t: number): void {
  const { cs } = layout;
  const [w, h] = [Math.min(0.86 * Kit.W, 13 * cs), 9.4 * cs];
  endPanel(c, age - OVER_S, { w, h, fill: ['#1f7a52', '#08291d'], rim: GOLD }, () => {
    const [x, room] = [Kit.W / 2, 0.9 * w];
    const at = (share: number) => Kit.H / 2 + share * h;
    outlined(c, 'Ouch!', x, at(-0.35), 1.25 * cs, GREEN);
    outlined(c, String(run.score), x, at(-0.16), 1.8 * cs, { ...GOLDEN, room });
    const best = run.newBest ? '🎉 New best score!' : `👑 Best ${run.best}`;
    write(c, best, x, at(0.02), { size: 0.6 * cs, colour: run.newBest ? GOLD : '#fff', room });
    const apples = `🍎 ${run.apples} ${run.apples === 1 ? 'apple' : 'apples'}`;
    const grown = { size: 0.5 * cs, colour: pale(0.75), weight: 600, room };
    write(c, `${apples}  ·  ${run.body.length} long`, x, at(0.11), grown);
    const isReady = age >= AGAIN_S;
    c.globalAlpha = isReady ? 1 : 0.4;
    const touch = Kit.touchFirst();
    const again = { x: x - 3.4 * cs, y: at(0.19), w: 6.8 * cs, h: 1.15 * cs };
    Kit.button(c, again, touch ? 'Tap to play again' : 'OK  play again', { focus: true, t: isReady ? t : 0 });
    Kit.button(c, menuButton(layout), touch ? 'Other ways to play' : 'Arrows  other ways to play');
    c.globalAlpha = 1;
  });
}
