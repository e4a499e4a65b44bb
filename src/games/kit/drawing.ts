// What every game draws with: panels of frosted glass, titles, buttons and the soft moving background.
import { isHex, shade } from './colours.ts';
import type { Rect } from './input.ts';
import { size } from './loop.ts';

type Context = CanvasRenderingContext2D;

const SYSTEM = 'system-ui, sans-serif, "Game Emoji"';
export const FONT = `Fredoka, "Baloo 2", "Arial Rounded MT Bold", ${SYSTEM}`;
export const UI = `Outfit, Nunito, ${SYSTEM}`;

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
  /** The label's size; 0 fits it to the button. */
  size?: number;
  off?: boolean;
}

/** Begins a new path: a rectangle with round corners, for the caller to fill, stroke or clip. */
export function roundRect(c: Context, x: number, y: number, w: number, h: number, r: number): void {
  c.beginPath();
  c.roundRect(x, y, w, h, Math.max(0, Math.min(r, w / 2, h / 2)));
}

function gradient(c: Context, top: number, bottom: number, ...stops: [number, string][]): CanvasGradient {
  const made = c.createLinearGradient(0, top, 0, bottom);
  for (const [at, colour] of stops) made.addColorStop(at, colour);
  return made;
}

export const darker = (colour: string, by: number): string => shade(isHex(colour) ? colour : '#ffffff', -by);

const GOLD = '#ffd23f';

export function glass(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  r: number,
  { tint = 'rgba(255,255,255,0.10)', edge = 'rgba(255,255,255,0.28)', glow, focus, t = 0 }: GlassOptions = {},
): void {
  c.save();
  c.shadowColor = 'rgba(0,0,0,0.35)';
  c.shadowBlur = 24;
  c.shadowOffsetY = 8;
  c.fillStyle = 'rgba(24,12,58,0.45)';
  roundRect(c, x, y, w, h, r);
  c.fill();
  c.shadowColor = 'transparent';
  c.fillStyle = gradient(
    c,
    y,
    y + h,
    [0, 'rgba(255,255,255,0.16)'],
    [0.5, tint],
    [1, 'rgba(255,255,255,0.03)'],
  );
  c.fill();
  c.strokeStyle = edge;
  c.lineWidth = 1.5;
  roundRect(c, x + 0.75, y + 0.75, w - 1.5, h - 1.5, r);
  c.stroke();
  if (focus || glow) {
    c.strokeStyle = glow || GOLD;
    c.shadowColor = glow || GOLD;
    c.shadowBlur = 18 + 10 * (0.6 + 0.4 * Math.sin(5 * t));
    c.shadowOffsetY = 0;
    c.lineWidth = 3;
    roundRect(c, x - 2, y - 2, w + 4, h + 4, r + 2);
    c.stroke();
  }
  c.restore();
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
  c.textAlign = align;
  c.textBaseline = 'middle';
  c.lineJoin = 'round';
  if (glow) {
    c.shadowColor = glow;
    c.shadowBlur = size * 0.5;
  }
  c.lineWidth = size * 0.14;
  c.strokeStyle = 'rgba(24,8,50,0.9)';
  c.strokeText(text, x, y);
  c.shadowColor = 'transparent';
  c.fillStyle = gradient(c, y - size / 2, y + size / 2, [0, '#fff'], [0.5, color], [1, darker(color, 0.3)]);
  c.fillText(text, x, y);
  c.restore();
}

export function button(
  c: Context,
  { x, y, w, h }: Rect,
  label: string,
  { focus, t = 0, hi = ['#ffe45c', '#ffb703'], ink = '#2b1600', size = 0, off }: ButtonOptions = {},
): void {
  const [cx, cy] = [x + w / 2, y + h / 2];
  const k = focus ? 1.05 + 0.012 * Math.sin(5 * t) : 1;
  c.save();
  c.translate(cx, cy);
  c.scale(k, k);
  c.translate(-cx, -cy);
  roundRect(c, x, y, w, h, Math.min(h / 2, 22));
  if (focus) {
    c.shadowColor = hi[0];
    c.shadowBlur = 18;
    c.fillStyle = gradient(c, y, y + h, [0, hi[0]], [1, hi[1]]);
  } else c.fillStyle = gradient(c, y, y + h, [0, 'rgba(255,255,255,0.2)'], [1, 'rgba(255,255,255,0.07)']);
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 2;
  c.strokeStyle = focus ? '#fff' : 'rgba(255,255,255,0.3)';
  c.stroke();
  c.font = `700 ${size || Math.round(Math.min(0.42 * h, 0.12 * w))}px ${UI}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = focus ? ink : off ? 'rgba(255,255,255,0.4)' : '#fff';
  c.fillText(label, cx, cy + 1);
  c.restore();
}

/** Soft light needs no detail: the picture has a sixteenth of the canvas's area. */
const COARSE = 4;
const REPAINT_S = 0.12;
const OVERHANG = 20;

const orbs = Array.from({ length: 9 }, (_, phase) => ({
  x: Math.random(),
  y: Math.random(),
  r: 0.12 + Math.random() * 0.22,
  speed: 0.02 + Math.random() * 0.03,
  phase,
}));
const picture = document.createElement('canvas');
picture.width = 0;
const soft = picture.getContext('2d') as Context;
let paintedAt = -1;

function paintLights(t: number, top: string, bottom: string, glow: string): void {
  const { width: w, height: h } = picture;
  soft.globalCompositeOperation = 'source-over';
  soft.fillStyle = gradient(soft, 0, h, [0, top], [1, bottom]);
  soft.fillRect(0, 0, w, h);
  for (const { x, y, r, speed, phase } of orbs) {
    const cx = (x + 0.08 * Math.sin(t * speed + phase)) * w;
    const cy = (y + 0.08 * Math.cos(1.3 * t * speed + phase)) * h;
    const light = soft.createRadialGradient(cx, cy, 0, cx, cy, r * Math.max(w, h));
    light.addColorStop(0, glow);
    light.addColorStop(1, 'transparent');
    soft.fillStyle = light;
    soft.fillRect(0, 0, w, h);
  }
}

export function background(c: Context, t: number, top: string, bottom: string, glow: string): void {
  const w = Math.max(1, Math.round(size.W / COARSE));
  const h = Math.max(1, Math.round(size.H / COARSE));
  const isNew = picture.width !== w || picture.height !== h;
  if (isNew) [picture.width, picture.height] = [w, h];
  if (isNew || t - paintedAt > REPAINT_S || t < paintedAt) {
    paintLights(t, top, bottom, glow);
    paintedAt = t;
  }
  c.imageSmoothingEnabled = true;
  c.drawImage(picture, -OVERHANG, -OVERHANG, size.W + 2 * OVERHANG, size.H + 2 * OVERHANG);
}
