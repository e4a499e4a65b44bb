// What stands round the heap: the level, the tiles left and how much is done above it, the buttons below.

import { cornerLeft } from '../../base/corner.ts';
import { downward, sideways } from '../../base/gradients.ts';
import { castShadow, stamps } from '../../base/pictures.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { write } from '../paint/texts.ts';
import { centredRow } from '../screens/panel.ts';

type Context = CanvasRenderingContext2D;

export interface Head {
  level: Rect;
  left: Rect;
  bar: Rect;
  /** The middle of a line of words beside the bar, and the widest that it may be. */
  words: Point & { room: number };
}

interface HeadShape {
  /** The pills' height as a share of the canvas's, with its bounds. */
  high: readonly [share: number, least: number, most: number];
  top: number;
  /** Widths in heights of a pill, and that of the bar as a share of the canvas's. */
  level: number;
  left: number;
  bar: number;
  /** Where the bar begins, in heights of a pill. */
  down: number;
  /** The words stand below the bar in a wide window. */
  isUnder?: boolean;
}

export function headOf(
  W: number,
  H: number,
  { high, top, level, left, bar, down, isUnder = false }: HeadShape,
): Head {
  const h = Math.round(Kit.clamp(high[0] * H, high[1], high[2]));
  const y = Math.round(top * H);
  const thick = Math.max(8, 0.2 * h);
  const pills = {
    level: { x: Math.max(Math.round(0.025 * W), cornerLeft()), y, w: Math.round(level * h), h },
    left: { x: Math.round(W - 74 - left * h), y, w: Math.round(left * h), h },
  };
  if (W < H) {
    // Between the pills there is no room: the words and the bar have a line each below them.
    return {
      ...pills,
      bar: { x: 0.2 * W, y: y + 2.1 * h, w: 0.6 * W, h: thick },
      words: { x: W / 2, y: y + 1.62 * h, room: 0.94 * W },
    };
  }
  const at = y + down * h;
  return {
    ...pills,
    bar: { x: ((1 - bar) / 2) * W, y: at, w: bar * W, h: thick },
    words: {
      x: W / 2,
      y: isUnder ? at + thick + 0.32 * h : at - 0.32 * h,
      room: pills.left.x - pills.level.x - pills.level.w - 48,
    },
  };
}

interface ButtonShape {
  high: readonly [share: number, least: number, most: number];
  /** The widest that one may be, as a share of the canvas, and in heights. */
  wide: readonly [share: number, heights: number];
  gap: number;
  /** What is left below them. */
  foot: number;
}

export function buttonsOf(
  W: number,
  H: number,
  count: number,
  { high, wide, gap, foot }: ButtonShape,
): Rect[] {
  const h = Math.round(Kit.clamp(high[0] * H, high[1], high[2]));
  const w = Math.round(Math.min(wide[0] * W, wide[1] * h));
  return centredRow(count, H - h - foot * H, w, h, Math.round(gap * h));
}

/** The still parts, for the game's scene. */
export function paintHead(c: Context, { level, left, bar }: Head, tint: string): void {
  for (const { x, y, w, h } of [level, left]) Kit.glass(c, x, y, w, h, h / 2, { tint });
  Kit.roundRect(c, bar.x, bar.y, bar.w, bar.h, bar.h / 2);
  c.fillStyle = 'rgba(0,0,0,0.5)';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,255,255,0.3)';
  c.stroke();
}

interface HeadWords {
  level: number;
  left: number;
  /** How much of the level is done, from 0 to 1. */
  done: number;
  ink: string;
  fill: readonly [string, string];
  /** A small tile of that height, with its middle at (x, y). */
  sign(c: Context, x: number, y: number, high: number): void;
}

export function drawHead(c: Context, { level, left, bar }: Head, words: HeadWords): void {
  const { h } = level;
  const middle = level.y + h / 2 + 1;
  Kit.title(c, `Level ${words.level}`, level.x + level.w / 2, middle, Math.round(0.52 * h), {
    color: words.ink,
  });
  words.sign(c, left.x + 0.55 * h, middle - 1, 0.62 * h);
  write(c, `${words.left} left`, left.x + 0.6 * left.w, middle, { size: Math.round(0.44 * h), weight: 600 });
  if (words.done <= 0.001) return;
  const w = Math.max(bar.h, bar.w * words.done);
  Kit.roundRect(c, bar.x, bar.y, w, bar.h, bar.h / 2);
  c.fillStyle = sideways(c, bar.x, bar.x + bar.w, { 0: words.fill[0], 1: words.fill[1] });
  c.fill();
  Kit.roundRect(c, bar.x + 3, bar.y + 1, Math.max(1, w - 6), 0.38 * bar.h, 0.19 * bar.h);
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.fill();
}

export interface HeapButton {
  label: string;
  sign: string;
  /** It can do nothing now. */
  isOff?: boolean;
  /** It is what helps now. */
  isCalling?: boolean;
  /** How often it can still be used. */
  count?: number;
}

const stamp = stamps(40, 44);

function paintGold(c: Context, { w, h }: Rect): void {
  Kit.roundRect(c, 0, 0, w, h, h / 2);
  c.fillStyle = downward(c, 0, h, { 0: '#fff09a', 0.45: '#ffd23f', 1: '#f0a400' });
  castShadow(c, '#ffd23f', 26);
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, 0.3 * h, 0.09 * h, w - 0.6 * h, 0.24 * h, 0.12 * h);
  c.fillStyle = 'rgba(255,255,255,0.45)';
  c.fill();
  Kit.roundRect(c, 0, 0, w, h, h / 2);
  c.lineWidth = 3;
  c.strokeStyle = '#fff';
  c.stroke();
}

/** The one button that OK presses. */
export function goldPill(c: Context, rect: Rect, words: string, size = 0.42 * rect.h): void {
  stamp(c, 'gold', rect, (p) => paintGold(p, rect));
  write(c, words, rect.x + rect.w / 2, rect.y + rect.h / 2 + 1, {
    size: Math.round(size),
    colour: '#3a2200',
    room: 0.86 * rect.w,
  });
}

function paintCoin(c: Context, r: number, isSpent: boolean): void {
  c.beginPath();
  c.arc(r, r, r, 0, 2 * Math.PI);
  c.fillStyle = downward(
    c,
    0,
    2 * r,
    isSpent ? { 0: '#9a8a80', 1: '#5a4a40' } : { 0: '#ff9aa8', 1: '#d81b4a' },
  );
  castShadow(c, 'rgba(0,0,0,0.4)', 6, 2);
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 2;
  c.strokeStyle = '#fff';
  c.stroke();
}

/** `focus` is the place of the highlighted one, or −1. */
export function drawButtons(
  c: Context,
  rects: readonly Rect[],
  buttons: readonly HeapButton[],
  focus: number,
  t: number,
  tint: string,
): void {
  const { w, h } = rects[0]!;
  const coin = buttons.some(({ count }) => count !== undefined) ? 0.88 * h : 0;
  const room = w - coin;
  const words = buttons.map(({ label, sign }) => `${sign}  ${label}`);
  // All in the size in which the longest fits.
  const full = Math.round(Math.min(0.4 * h, 0.15 * w));
  c.font = `700 ${full}px ${Kit.UI}`;
  const longest = Math.max(...words.map((line) => c.measureText(line).width));
  const size = full * Math.min(1, (room - 0.36 * h) / longest);
  for (const [place, { isOff, isCalling, count }] of buttons.entries()) {
    const rect = rects[place]!;
    const { x, y } = rect;
    const isFocused = place === focus;
    if (isFocused) stamp(c, 'gold', rect, (p) => paintGold(p, rect));
    else Kit.glass(c, x, y, w, h, h / 2, { tint, ...(isCalling && { glow: '#6ee0ff', t }) });
    write(c, words[place]!, x + room / 2 + (coin ? 0.08 * h : 0), y + h / 2 + 1, {
      size,
      colour: isFocused ? '#3a2200' : isOff ? 'rgba(255,255,255,0.4)' : '#fff',
    });
    if (count === undefined) continue;
    const r = Math.round(0.3 * h);
    const [cx, cy] = [x + w - 0.52 * h, y + h / 2];
    stamp(c, `coin ${!count}`, { x: cx - r, y: cy - r, w: 2 * r, h: 2 * r }, (p) => paintCoin(p, r, !count));
    write(c, String(count), cx, cy + 1, { size: 1.2 * r, font: Kit.FONT });
  }
}

/** The one line that says what to do; readable on whatever it lies. */
export function drawTip(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  room: number,
): void {
  c.font = `600 ${size}px ${Kit.UI}`;
  const fitting = Math.round(size * Math.min(1, room / c.measureText(words).width));
  const half = 0.5 * room + fitting;
  stamp(
    c,
    `${words} ${fitting} ${colour}`,
    { x: x - half, y: y - fitting, w: 2 * half, h: 2 * fitting },
    (p) => {
      p.font = `600 ${fitting}px ${Kit.UI}`;
      p.textAlign = 'center';
      p.textBaseline = 'middle';
      p.lineJoin = 'round';
      p.lineWidth = 5;
      p.strokeStyle = Kit.rgba(Kit.dark, 0.75);
      p.strokeText(words, half, fitting);
      p.fillStyle = colour;
      p.fillText(words, half, fitting);
    },
  );
}
