// The ribbon that names a level when it begins, and the panel with its stars when it is cleared.

import { ribbon } from '../paint/ribbon.ts';
import { write } from '../paint/texts.ts';
import { endPanel, panelRect } from '../screens/panel.ts';
import { landingStars } from '../screens/stars.ts';
import { goldPill } from './head.ts';

type Context = CanvasRenderingContext2D;

export interface Cloth {
  top: string;
  bottom: string;
}

const INTRO_S = 2.3;
const RED: Cloth = { top: '#e04a3a', bottom: '#8e1f14' };

/** `age` is the seconds since the level began; y the ribbon's middle. */
export function drawIntro(
  c: Context,
  age: number,
  y: number,
  level: number,
  line: string,
  cloth: Cloth,
): void {
  if (age >= INTRO_S) return;
  const { W, H } = Kit;
  const k = age < 0.4 ? Kit.ease.back(age / 0.4) : 1 - Kit.ease.inOut((age - 1.9) / 0.4);
  const [w, h] = [Math.min(0.62 * W, H), Math.max(56, 0.15 * Math.min(W, H))];
  const x = W / 2 - 0.3 * W * (1 - k);
  c.save();
  c.globalAlpha = Kit.clamp(k, 0, 1);
  ribbon(c, x, y, w, h, cloth);
  Kit.title(c, `Level ${level}`, x, y - 0.26 * h, Math.round(0.44 * h), { color: '#ffe9a8' });
  write(c, line, x, y + 0.16 * h, { size: Math.round(0.23 * h), weight: 600, room: 0.8 * w });
  c.restore();
}

interface Size {
  w: number;
  h: number;
}

/** The size of the panel at a level's end; one with less on it is lower. */
export const endSize = (share = 1): Size => ({
  w: Math.min(0.86 * Kit.W, 1.05 * Kit.H),
  h: share * Math.min(0.6 * Kit.H, 620),
});

export function drawHeadline(c: Context, size: Size, level: number, cloth: Cloth): void {
  const { y } = panelRect(size);
  const { w, h } = endSize();
  ribbon(c, Kit.W / 2, y + 0.02 * h, 0.6 * w, 0.17 * h, cloth);
  Kit.title(c, `Level ${level}`, Kit.W / 2, y, Math.round(0.1 * h), { color: '#ffe9a8' });
}

interface WinPanel {
  title: string;
  /** For one, two and three stars. */
  lines: readonly [string, string, string];
  fill: readonly [string, string];
  ink: string;
}

interface Win {
  level: number;
  stars: number;
}

/** Draws the panel of a win, `age` seconds after it came up. */
export function openWinPanel({ title, lines, fill, ink }: WinPanel) {
  let shown: { win: Win; stars: ReturnType<typeof landingStars> } | undefined;
  return (c: Context, age: number, win: Win): void => {
    if (shown?.win !== win) {
      const landing = { first: 0.4, next: 0.22, notes: [880, 1109, 1397], isArched: true } as const;
      shown = { win, stars: landingStars(win.stars, landing) };
    }
    const { stars } = shown;
    const { w, h } = endSize();
    endPanel(c, age, { w, h, fill, rim: '#f6d27a', rays: '#ffe08a' }, () => {
      const [x, y] = [Kit.W / 2, Kit.H / 2];
      drawHeadline(c, { w, h }, win.level, RED);
      Kit.title(c, title, x, y - 0.27 * h, Math.round(0.13 * h), { color: ink });
      stars.draw(c, age, x, y + 0.02 * h, 0.22 * h);
      write(c, lines[win.stars - 1]!, x, y + 0.21 * h, { size: Math.round(0.066 * h), weight: 600 });
      const button = { x: x - 0.25 * w, y: y + 0.29 * h, w: 0.5 * w, h: 0.15 * h };
      goldPill(c, button, Kit.touchFirst() ? 'Tap: next level' : 'OK  ·  Next level');
    });
  };
}
