// What lies over the field: the menu, hints, and the end of a game.
import { zoomed } from '../base/pictures.ts';
import { bobbingTitle, neonCard, veil } from '../shared/arcade/signs.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { CH, CW, drawCapsule } from './pieces.ts';
import { POWER_IDS, POWERS } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Eleven entries, as many as 'ZUDIR OZOVE' has characters with its space; the sixth, which repeats
 * the fifth, stands at the space's place.
 */
const COLOURS = [
  '#ff3d7f',
  '#ff7a3d',
  '#ffc93d',
  '#3dff8f',
  '#3de6ff',
  '#3de6ff',
  '#4d84ff',
  '#a45bff',
  '#ff4dd8',
  '#ff3d7f',
  '#ff7a3d',
] as const;
const GOLD = '#ffd23f';

/**
 * The length that the menu's sizes are multiples of. A wide window is measured against 1280 × 720,
 * any other, a square one included, against 720 × 1000, and the tighter side decides. 1920 × 1080
 * gives 60; 800 × 800 gives 40 × 0.8 = 32.
 */
const unit = ({ W, H }: Layout) =>
  W > H ? 40 * Math.min(W / 1280, H / 720) : 40 * Math.min(W / 720, H / 1000);

export function drawMenu(c: Context, layout: Layout, best: number, t: number): void {
  const { W, H, fy, fh } = layout;
  const u = unit(layout);
  const touch = Kit.touchFirst();
  veil(c, 'rgba(4,6,28,0.55)');
  bobbingTitle(c, 'ZUDIR OZOVE', COLOURS, { x: W / 2, y: 0.27 * H, size: 2.4 * u, room: 0.92 * W, t });
  write(c, 'Smash every neon brick', W / 2, 0.27 * H + 1.8 * u, { size: 0.7 * u, colour: '#dbe6ff' });
  const [w, h] = [Math.min(0.86 * W, 17 * u), 6 * u];
  const [x, y] = [(W - w) / 2, 0.47 * H];
  neonCard(c, { x, y, w, h }, 0.7 * u, '#3de6ff');
  write(c, `👑 Best ${best}`, W / 2, y + u, { size: 0.8 * u, colour: GOLD });
  const button = { x: W / 2 - 3.6 * u, y: y + 1.9 * u, w: 7.2 * u, h: 1.5 * u };
  pill(c, button, touch ? 'Tap to play' : 'OK  Play', { on: true, focus: true, colour: '#ff3d9a', t });
  // Each power gets a third of the card, with its middle at 1/6, 3/6 or 5/6 of the width. The 3
  // here and in the label's room has to follow the length of POWER_IDS: a fourth power would land
  // beyond the card's edge.
  for (const [place, id] of POWER_IDS.entries()) {
    const middle = x + ((place + 0.5) * w) / 3;
    const k = (2.2 * u) / CW;
    c.save();
    c.translate(middle, y + 4.35 * u);
    c.scale(k, k);
    zoomed(k, () => drawCapsule(c, id, 0, 0));
    c.restore();
    const under = y + 4.35 * u + Math.max(0.85 * u, (CH * k) / 2 + 0.4 * u);
    write(c, POWERS[id].label, middle, under, { size: 0.5 * u, room: w / 3 - 0.3 * u });
  }
  const words = touch
    ? 'Drag to move  ·  tap to launch'
    : 'Hold ◀ ▶ to move  ·  OK launches  ·  Back for games';
  // In a tall window the field ends there: its edge doesn't run through the words.
  const foot = Math.max(y + h, W > H ? 0 : fy + fh) + 0.9 * u;
  write(c, words, W / 2, foot, { size: 0.58 * u, room: 0.94 * W });
}

/** While a ball rests on the paddle. */
export function drawHint(c: Context, { W, fy, fh, hs }: Layout, { match }: Match, t: number): void {
  // Nothing shows for the first 0.3 s after hintT, then the hint fades in over another 0.3 s: at
  // 0.45 s, a is 0.5.
  const a = Kit.clamp((match.t - match.hintT - 0.3) / 0.3, 0, 1);
  if (!a) return;
  const words = Kit.touchFirst() ? 'Tap to launch  ·  drag to move' : 'OK launch  ·  hold ◀ ▶ to move';
  const size = 0.5 * hs;
  // Must come before measureText, which measures with the context's current font.
  c.font = `700 ${size}px ${Kit.UI}`;
  const [w, h] = [Math.min(0.94 * W, c.measureText(words).width + 1.2 * hs), 0.95 * hs];
  const y = fy + 0.64 * fh;
  c.globalAlpha = 0.8 * a;
  Kit.roundRect(c, (W - w) / 2, y - h / 2, w, h, h / 2);
  c.fillStyle = '#0a1036';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = '#3de6ff';
  c.stroke();
  // The words swing between 0.6 and 1 times a, while the pill behind them stays at 0.8 times a.
  c.globalAlpha = a * (0.8 + 0.2 * Math.sin(4 * t));
  write(c, words, W / 2, y + 1, { size, room: w - 0.6 * hs });
  // No save and restore surround this, so the alpha has to be put back, or later drawing would
  // come out faint.
  c.globalAlpha = 1;
}

export function drawLost(c: Context, { W, fy, fh, hs }: Layout, { match }: Match): void {
  const k = Kit.ease.back(Math.min(1, (match.t - match.markT) / 0.3));
  c.save();
  // Moving the origin first makes the words scale about the point where they are drawn, not about
  // the canvas corner.
  c.translate(W / 2, fy + 0.7 * fh);
  if (k !== 1) c.scale(k, k);
  const words = match.lives === 1 ? 'Last ball!' : `${match.lives} balls left`;
  outlined(c, words, 0, 0, 1.1 * hs, { bottom: '#ff4dd8' });
  c.restore();
}

/** What the panel after a game says. */
export const resultOf = ({ match }: Match, best: number) =>
  ({
    outcome: 'over',
    title: 'Game over',
    figure: String(match.score),
    lines: [
      match.newBest ? { words: '🎉 New best score!', isNew: true } : `👑 Best ${best}`,
      `Level ${match.level}  ·  ${counted(match.broken, 'brick')} smashed`,
    ],
    look: { fill: ['#3a1560', '#120a33'], rim: '#ff4dd8', letters: { bottom: '#ff8ac8' } },
    comes: 0.8,
    ready: 1.6,
  }) as const;
