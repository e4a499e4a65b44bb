// The panel that springs up when a game ends, and the buttons on it.
import type { Rect } from '../kit/input.ts';
import { downward } from './gradients.ts';
import { castShadow, copy, pictures } from './pictures.ts';

type Context = CanvasRenderingContext2D;

interface EndPanel {
  w: number;
  h: number;
  /** Top and bottom. */
  fill: readonly [string, string];
  rim?: string;
}

const SPRING_S = 0.4;
const MARGIN = 60;
const baked = pictures(6);

/** In the middle of the canvas. */
export const panelRect = ({ w, h }: { w: number; h: number }): Rect => ({
  x: (Kit.W - w) / 2,
  y: (Kit.H - h) / 2,
  w,
  h,
});

function paintPanel(c: Context, { w, h, fill, rim = '#ffd23f' }: EndPanel): void {
  const r = Math.min(36, 0.1 * h);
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

/** Darkens the game and draws the panel with what `content` draws over it. `age` is the seconds since it came up. */
export function endPanel(c: Context, age: number, panel: EndPanel, content: () => void): void {
  if (age <= 0) return;
  const k = Math.min(1, age / SPRING_S);
  const { x, y, w, h } = panelRect(panel);
  c.save();
  c.fillStyle = `rgba(8,4,22,${0.62 * k})`;
  c.fillRect(-20, -20, Kit.W + 40, Kit.H + 40);
  const scale = Kit.ease.back(k);
  if (scale !== 1) {
    c.translate(Kit.W / 2, Kit.H / 2);
    c.scale(scale, scale);
    c.translate(-Kit.W / 2, -Kit.H / 2);
  }
  const key = `${panel.fill} ${panel.rim}`;
  copy(
    c,
    baked.get(key, w + 2 * MARGIN, h + 2 * MARGIN, (p) => paintPanel(p, panel)),
    x - MARGIN,
    y - MARGIN,
  );
  content();
  c.restore();
}

/** Rectangles of one size side by side, centred across the canvas, with their tops at y. */
export function centredRow(count: number, y: number, w: number, h: number, gap: number): Rect[] {
  const x = (Kit.W - count * w - (count - 1) * gap) / 2;
  return Array.from({ length: count }, (_, index) => ({ x: x + index * (w + gap), y, w, h }));
}
