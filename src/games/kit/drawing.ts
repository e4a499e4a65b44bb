// What every game draws with: panels of frosted glass, titles and buttons.

import { deepened, isHex, rgba, shade } from '../base/colours.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, stamps, stepped } from '../base/pictures.ts';
import type { Rect } from './input.ts';

type Context = CanvasRenderingContext2D;

/** Signs are drawn like all else. Those that have no drawing come from an ordinary font of emoji. */
const SYSTEM = 'system-ui, sans-serif, "Game Emoji"';
export const FONT = `Fredoka, "Game Signs", "Baloo 2", "Arial Rounded MT Bold", ${SYSTEM}`;
export const UI = `Outfit, "Game Signs", Nunito, ${SYSTEM}`;

/** The page's colour as deep as a shadow: outlines, the ground of glass and what dims the canvas take it. */
export const DARK = deepened(getComputedStyle(document.body).backgroundColor);

export interface GlassOptions {
  tint?: string;
  edge?: string;
  /** The colour of a pulsing ring. */
  glow?: string;
  /** A ring in gold when no other colour is given. */
  focus?: boolean;
  /** The game's time, for the pulse. */
  t?: number;
}

export interface TitleOptions {
  color?: string;
  glow?: string;
  align?: CanvasTextAlign;
  font?: string;
  weight?: number;
}

export interface ButtonOptions {
  focus?: boolean;
  /** The game's time, for the pulse. */
  t?: number;
  /** The fill of a highlighted button, top and bottom. */
  hi?: readonly [string, string];
  /** The label's colour on it. */
  ink?: string;
  /** The label's size; 0 makes it as large as the button allows. */
  size?: number;
  off?: boolean;
}

/** Begins a new path: a rectangle with round corners, for the caller to fill, stroke or clip. */
export function roundRect(c: Context, x: number, y: number, w: number, h: number, r: number): void {
  c.beginPath();
  c.roundRect(x, y, w, h, Math.max(0, Math.min(r, w / 2, h / 2)));
}

export const darker = (colour: string, by: number): string => shade(isHex(colour) ? colour : '#ffffff', -by);

const GOLD = '#ffd23f';

const stamp = stamps(120, 40);

export function glass(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  r: number,
  { tint = 'rgba(255,255,255,0.10)', edge = 'rgba(255,255,255,0.28)', glow, focus, t = 0 }: GlassOptions = {},
): void {
  const box = { x, y, w, h };
  const colour = glow || (focus ? GOLD : '');
  const ring = (p: Context) => {
    p.strokeStyle = colour;
    p.lineWidth = 3;
    roundRect(p, -2, -2, w + 4, h + 4, r + 2);
    p.stroke();
  };
  stamp(c, `${r} ${tint} ${edge} ${colour}`, box, (p) => {
    castShadow(p, 'rgba(0,0,0,0.35)', 24, 8);
    p.fillStyle = rgba(DARK, 0.5);
    roundRect(p, 0, 0, w, h, r);
    p.fill();
    p.shadowColor = 'transparent';
    const body = { 0: 'rgba(255,255,255,0.16)', 0.5: tint, 1: 'rgba(255,255,255,0.03)' };
    p.fillStyle = downward(p, 0, h, body);
    p.fill();
    p.strokeStyle = edge;
    p.lineWidth = 1.5;
    roundRect(p, 0.75, 0.75, w - 1.5, h - 1.5, r);
    p.stroke();
    if (colour) ring(p);
  });
  if (!colour) return;
  const { globalAlpha } = c;
  c.globalAlpha = globalAlpha * (0.7 + 0.3 * Math.sin(5 * t));
  stamp(c, `glow ${r} ${colour}`, box, (p) => {
    castShadow(p, colour, 28);
    ring(p);
  });
  c.globalAlpha = globalAlpha;
}

export function title(
  c: Context,
  text: string,
  x: number,
  y: number,
  size: number,
  { color = GOLD, glow, align = 'center', font = FONT, weight = 700 }: TitleOptions = {},
): void {
  c.save();
  c.font = `${weight} ${size}px ${font}`;
  // Room for the text on both sides of its point, whichever way it is aligned.
  const half = c.measureText(text).width * (align === 'center' ? 0.5 : 1) + (glow ? 0.5 : 0.1) * size;
  const box = { x: x - half, y: y - (glow ? 1 : 0.7) * size, w: 2 * half, h: (glow ? 2 : 1.4) * size };
  const key = [text, size, color, glow, align, font, weight].join();
  stamp(c, key, box, (p) => {
    const middle = box.h / 2;
    p.font = `${weight} ${size}px ${font}`;
    p.textAlign = align;
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    if (glow) castShadow(p, glow, size * 0.5);
    p.lineWidth = size * 0.14;
    p.strokeStyle = rgba(DARK, 0.9);
    p.strokeText(text, half, middle);
    p.shadowColor = 'transparent';
    const [top, bottom] = [middle - size / 2, middle + size / 2];
    p.fillStyle = downward(p, top, bottom, { 0: '#fff', 0.5: color, 1: darker(color, 0.3) });
    p.fillText(text, half, middle);
  });
  c.restore();
}

export function button(
  c: Context,
  { x, y, w, h }: Rect,
  label: string,
  { focus, t = 0, hi = ['#ffe45c', '#ffb703'], ink = '#2b1600', size = 0, off }: ButtonOptions = {},
): void {
  const [cx, cy] = [x + w / 2, y + h / 2];
  c.save();
  if (focus) {
    const k = stepped(1.05 + 0.012 * Math.sin(5 * t));
    c.translate(cx, cy);
    c.scale(k, k);
    c.translate(-cx, -cy);
  }
  const [top, bottom] = focus ? hi : ['rgba(255,255,255,0.2)', 'rgba(255,255,255,0.07)'];
  stamp(c, `button ${top} ${bottom}`, { x, y, w, h }, (p) => {
    roundRect(p, 0, 0, w, h, Math.min(h / 2, 22));
    if (focus) castShadow(p, hi[0], 18);
    p.fillStyle = downward(p, 0, h, { 0: top, 1: bottom });
    p.fill();
    p.shadowColor = 'transparent';
    p.lineWidth = 2;
    p.strokeStyle = focus ? '#fff' : 'rgba(255,255,255,0.3)';
    p.stroke();
  });
  const [room, largest] = [0.86 * w, size || Math.round(0.42 * h)];
  c.font = `700 ${largest}px ${UI}`;
  const width = c.measureText(label).width;
  if (width > room) c.font = `700 ${(largest * room) / width}px ${UI}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = focus ? ink : off ? 'rgba(255,255,255,0.4)' : '#fff';
  c.fillText(label, cx, cy + 1);
  c.restore();
}
