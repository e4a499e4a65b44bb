// What every game draws with: panels of frosted glass, titles and buttons.
import { copy, type Paint, pictures, pixelRatio } from '../shared/pictures.ts';
import { isHex, shade } from './colours.ts';
import type { Rect } from './input.ts';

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

/** Room round a panel for its shadow and its glow. */
const MARGIN = 40;
const panels = pictures(80);

/** A picture in a context that is drawn larger than the page needs finer pixels. */
function ratioFor(c: Context): number {
  const { a, b } = c.getTransform();
  const ratio = pixelRatio();
  return Math.hypot(a, b) > 1.5 * ratio ? 2 : ratio;
}

/** Draws through a picture, which `paint` makes at (MARGIN, MARGIN): shadows are slow. */
function baked(c: Context, key: string, { x, y, w, h }: Rect, paint: Paint): void {
  const found = panels.again(key, w + 2 * MARGIN, h + 2 * MARGIN, paint, ratioFor(c));
  if (found) {
    copy(c, found, x - MARGIN, y - MARGIN);
    return;
  }
  c.save();
  c.translate(x - MARGIN, y - MARGIN);
  paint(c);
  c.restore();
}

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
  baked(c, `${r} ${tint} ${edge}`, box, (p) => {
    p.shadowColor = 'rgba(0,0,0,0.35)';
    // A picture's own scale doesn't reach its shadows.
    const scale = p.getTransform().a;
    p.shadowBlur = 24 * scale;
    p.shadowOffsetY = 8 * scale;
    p.fillStyle = 'rgba(24,12,58,0.5)';
    roundRect(p, MARGIN, MARGIN, w, h, r);
    p.fill();
    p.shadowColor = 'transparent';
    const body: [number, string][] = [
      [0, 'rgba(255,255,255,0.16)'],
      [0.5, tint],
      [1, 'rgba(255,255,255,0.03)'],
    ];
    p.fillStyle = gradient(p, MARGIN, MARGIN + h, ...body);
    p.fill();
    p.strokeStyle = edge;
    p.lineWidth = 1.5;
    roundRect(p, MARGIN + 0.75, MARGIN + 0.75, w - 1.5, h - 1.5, r);
    p.stroke();
  });
  if (!focus && !glow) return;
  const colour = glow || GOLD;
  const ring = (p: Context, left: number, top: number) => {
    p.strokeStyle = colour;
    p.lineWidth = 3;
    roundRect(p, left - 2, top - 2, w + 4, h + 4, r + 2);
    p.stroke();
  };
  c.save();
  const { globalAlpha } = c;
  c.globalAlpha = globalAlpha * (0.6 + 0.4 * Math.sin(5 * t));
  baked(c, `ring ${r} ${colour}`, box, (p) => {
    p.shadowColor = colour;
    p.shadowBlur = 28 * p.getTransform().a;
    ring(p, MARGIN, MARGIN);
  });
  c.globalAlpha = globalAlpha;
  ring(c, x, y);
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
