// Buttons of a choice, and titles with an outline. Both are painted once and then copied, so a frame can have many.

import { downward } from '../../base/gradients.ts';
import { castShadow, stamps, stepped } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

const stamp = stamps(160, 28);

interface PillOptions {
  /** It is the one chosen. */
  on?: boolean;
  /** The highlight is on it. */
  focus?: boolean;
  /** It can't be chosen now. */
  off?: boolean;
  /** The game's time, for the pulse. */
  t?: number;
  colour?: string;
  /** The colour of words on it. */
  ink?: string;
}

function paintPill(p: Context, { w, h }: Rect, colour: string, on: boolean, focus: boolean): void {
  const { shade, roundRect } = Kit;
  roundRect(p, 0, 0, w, h, 0.42 * h);
  p.fillStyle = on
    ? downward(p, 0, h, { 0: shade(colour, 0.35), 1: shade(colour, -0.25) })
    : downward(p, 0, h, { 0: 'rgba(255,255,255,0.16)', 1: 'rgba(255,255,255,0.05)' });
  if (focus) castShadow(p, '#fff', 16);
  p.fill();
  p.shadowColor = 'transparent';
  p.lineWidth = focus ? 4 : 2;
  p.strokeStyle = focus ? '#fff' : `rgba(255,255,255,${on ? 0.6 : 0.22})`;
  p.stroke();
  if (!on) return;
  roundRect(p, 0.2 * h, 0.1 * h, w - 0.4 * h, 0.22 * h, 0.11 * h);
  p.fillStyle = 'rgba(255,255,255,0.25)';
  p.fill();
}

export function pill(
  c: Context,
  rect: Rect,
  label: string,
  { on = false, focus = false, off = false, t = 0, colour = '#6c7bff', ink = '#fff' }: PillOptions = {},
): void {
  const { x, y, w, h } = rect;
  const isLit = on && focus;
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (isLit) {
    const k = stepped(1.06 + 0.015 * Math.sin(6 * t));
    c.scale(k, k);
  }
  if (off) c.globalAlpha *= 0.42;
  const key = `pill ${on ? colour : ''} ${isLit}`;
  stamp(c, key, { x: -w / 2, y: -h / 2, w, h }, (p) => paintPill(p, rect, colour, on, isLit));
  const size = 0.42 * h;
  c.font = `700 ${size}px ${Kit.FONT}`;
  const fitting = Math.min(1, (0.86 * w) / c.measureText(label).width);
  if (fitting < 1) c.font = `700 ${size * fitting}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = on ? ink : 'rgba(255,255,255,0.82)';
  c.fillText(label, 0, 0.03 * h);
  c.restore();
}

interface OutlinedOptions {
  /** The colours of its upper and lower edge. */
  top?: string;
  bottom?: string;
  /** The outline's colour. */
  rim?: string;
  align?: 'left' | 'center' | 'right';
  /** The widest that it may be. */
  room?: number;
  /** As a canvas font begins: also "italic 900". */
  weight?: string;
  font?: string;
}

/** A title or a number with an outline. y is the middle of the line. */
export function outlined(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  {
    top = '#fff',
    bottom = '#ffe08a',
    rim = Kit.rgba(Kit.dark, 0.92),
    align = 'center',
    room,
    weight = '700',
    font = Kit.FONT,
  }: OutlinedOptions = {},
): void {
  c.font = `${weight} ${size}px ${font}`;
  const full = c.measureText(words).width;
  const k = room === undefined ? 1 : Math.min(1, room / full);
  const [w, h, fitting] = [full * k, 1.2 * size * k, size * k];
  const left = align === 'left' ? x : align === 'right' ? x - w : x - w / 2;
  const key = `${words} ${fitting} ${top} ${bottom} ${rim} ${weight} ${font}`;
  // Leaning letters reach beyond their width.
  const lean = weight.startsWith('italic') ? 0.25 * fitting : 0;
  stamp(c, key, { x: left - lean, y: y - h / 2, w: w + 2 * lean, h }, (p) => {
    p.font = `${weight} ${fitting}px ${font}`;
    p.textAlign = 'left';
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    p.lineWidth = 0.16 * fitting;
    p.strokeStyle = rim;
    p.strokeText(words, lean, h / 2);
    p.fillStyle = downward(p, (h - fitting) / 2, (h + fitting) / 2, { 0: top, 1: bottom });
    p.fillText(words, lean, h / 2);
  });
}
