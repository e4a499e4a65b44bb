// The panel that springs up when a game ends, and the buttons on it.

import { downward, withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures } from '../../base/pictures.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { stillBehind } from './behind.ts';

type Context = CanvasRenderingContext2D;

interface EndPanel {
  w: number;
  h: number;
  /** Top and bottom. */
  fill: readonly [string, string];
  rim?: string;
  /** The colour of the light that shines from behind it, for a win. */
  rays?: string;
  /** Seconds until nothing behind it moves, where it lies over the screen. Without them the game is drawn on. */
  calm?: number;
}

/** A panel is in its place after so many seconds. */
export const SPRING_S = 0.4;
/** Room round the panel for its shadow. */
const MARGIN = 60;
const RAYS = 18;
const baked = pictures(6);

/** In the middle of the canvas. */
export const panelRect = ({ w, h }: { w: number; h: number }): Rect => ({
  x: (Kit.W - w) / 2,
  y: (Kit.H - h) / 2,
  w,
  h,
});

/** Round the panel's middle, as far as the picture reaches. */
function paintRays(c: Context, colour: string, reach: number): void {
  c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, reach), {
    0: Kit.rgba(colour, 0.75),
    0.55: Kit.rgba(colour, 0.3),
    1: Kit.rgba(colour, 0),
  });
  c.beginPath();
  for (let ray = 0; ray < RAYS; ray += 1) {
    const angle = (2 * Math.PI * ray) / RAYS;
    c.moveTo(0, 0);
    c.arc(0, 0, reach, angle, angle + (ray % 2 ? 0.11 : 0.19));
  }
  c.fill();
  c.fillRect(-reach, -reach, 2 * reach, 2 * reach);
}

const marginOf = ({ h, rays }: EndPanel) => (rays ? Math.max(MARGIN, 0.42 * h) : MARGIN);

function paintPanel(c: Context, panel: EndPanel): void {
  const { w, h, fill, rim = '#ffd23f', rays } = panel;
  const margin = marginOf(panel);
  const r = Math.min(36, 0.1 * h);
  if (rays) {
    c.save();
    c.translate(margin + w / 2, margin + h / 2);
    c.scale((w / 2 + margin) / (h / 2 + margin), 1);
    paintRays(c, rays, h / 2 + margin);
    c.restore();
  }
  c.translate(margin - MARGIN, margin - MARGIN);
  c.fillStyle = downward(c, MARGIN, MARGIN + h, fill);
  castShadow(c, 'rgba(0,0,0,0.6)', 44, 14);
  Kit.roundRect(c, MARGIN, MARGIN, w, h, r);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const gloss = { 0: 'rgba(255,255,255,0.22)', 1: 'rgba(255,255,255,0)' };
  c.fillStyle = downward(c, MARGIN, MARGIN + 0.45 * h, gloss);
  c.fillRect(MARGIN, MARGIN, w, 0.45 * h);
  c.restore();
  c.lineWidth = 4;
  c.strokeStyle = rim;
  Kit.roundRect(c, MARGIN + 2, MARGIN + 2, w - 4, h - 4, r - 2);
  c.stroke();
}

/** How large the panel is so many seconds after it came up. */
const sizeAt = (age: number) => Kit.ease.back(Kit.clamp(age / SPRING_S, 0, 1));

/** Whether a press hits something on the panel: it is hit where it is drawn, also while the panel springs up. */
export function hitsOnPanel(rect: Rect, age: number, p: Point): boolean {
  const k = sizeAt(age);
  const [x, y] = [Kit.W / 2, Kit.H / 2];
  return k > 0 && Kit.hit([rect], { x: x + (p.x - x) / k, y: y + (p.y - y) / k }) === 0;
}

/** Darkens the game and draws the panel with what `content` draws over it. `age` is the seconds since it came up. */
export function endPanel(c: Context, age: number, panel: EndPanel, content: () => void): void {
  if (age <= 0) return;
  const { x, y, w, h } = panelRect(panel);
  const key = `${panel.fill} ${panel.rim} ${panel.rays}`;
  const margin = marginOf(panel);
  const scale = sizeAt(age);
  const paint = () => {
    c.fillStyle = Kit.rgba(Kit.shade(Kit.dark, -0.6), 0.64 * Math.min(1, age / SPRING_S));
    c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
    if (scale !== 1) {
      c.translate(Kit.W / 2, Kit.H / 2);
      c.scale(scale, scale);
      c.translate(-Kit.W / 2, -Kit.H / 2);
    }
    const made = baked.get(key, w + 2 * margin, h + 2 * margin, (p) => paintPanel(p, panel));
    copy(c, made, x - margin, y - margin);
  };
  c.save();
  // Stretched roughly while it springs up: nobody sees it in that time, and smoothly it would take a whole frame.
  c.imageSmoothingEnabled = scale === 1;
  if (age > SPRING_S && age > (panel.calm ?? Infinity)) stillBehind(c, `${key} ${w} ${h}`, paint);
  else paint();
  content();
  c.restore();
}

/** Rectangles of one size side by side, centred across the canvas, with their tops at y. */
export function centredRow(count: number, y: number, w: number, h: number, gap: number): Rect[] {
  const x = (Kit.W - count * w - (count - 1) * gap) / 2;
  return Array.from({ length: count }, (_, index) => ({ x: x + index * (w + gap), y, w, h }));
}
