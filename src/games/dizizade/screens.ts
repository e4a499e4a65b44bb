// Hints before a serve, and the end of a match.
import type { Rect } from '../kit/input.ts';
import { neonText } from '../shared/arcade/signs.ts';
import { pill } from '../shared/paint/pills.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { drawOkPill } from '../shared/screens/okpill.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { CYAN, MAG, YELLOW } from './effects.ts';
import { type Layout, onPage } from './layout.ts';
import type { Match } from './match.ts';

/**
 * Paints two overlays of a match on a canvas: the hints while a serve is awaited, and the panel
 * that closes the match. Both take their age from `match.t - match.markT`, so the match's own
 * clock drives the animation. The panel's size and its lower button come from one helper, which
 * lets `levelButton` report the very rectangle that `drawOver` paints. Nothing here changes the
 * match or the wins.
 */
type Context = CanvasRenderingContext2D;

/** Seconds after the end until a press counts. */
export const READY_S = 1.2;
const DIM = 'rgba(255,255,255,0.72)';
export type Wins = Readonly<Record<'easy' | 'normal' | 'hard', number>>;
export const totalWins = ({ easy, normal, hard }: Wins): number => easy + normal + hard;
export const winsOf = (n: number) => `${n} ${n === 1 ? 'win' : 'wins'}`;

export function drawServe(c: Context, layout: Layout, { match }: Match): void {
  const { s, W, H } = layout;
  // Time since the mark. It also chooses the words: under 0.9 s it is "Get ready", after that
  // "Go!".
  const wait = match.t - match.markT;
  if (!match.you && !match.tv) {
    // The words grow during the first 0.3 s of each 0.9 s and then rest. At a wait of 1.0 s the
    // remainder is 0.1, so "Go!" is a third of the way in.
    const k = Kit.ease.back(Kit.clamp((wait % 0.9) / 0.3, 0, 1));
    const at = onPage(layout, 80, 27);
    c.save();
    c.translate(at.x, at.y);
    if (k !== 1) c.scale(k, k);
    neonText(c, wait < 0.9 ? 'Get ready' : 'Go!', 0, 0, 8 * s, YELLOW);
    c.restore();
  }
  const words = Kit.touchFirst()
    ? 'Drag to move  ·  tap to serve'
    : 'Hold ▲ ▼ to move  ·  OK serves  ·  Back for games';
  // The line across the arena would run through the words.
  helpLine(c, words, onPage(layout, 80, 64.8).y, (W > H ? 3.6 : 4.6) * s, 'rgba(12,6,38,0.8)');
}

/** The end panel's size, and the button that leads back to the levels. */
function endRects({ W, H, s }: Layout): { w: number; h: number; button: Rect } {
  // A window that isn't wider than high gets a 1.6 times larger unit; the shares of W and H then
  // cap the panel so that it still fits.
  const k = W > H ? s : 1.6 * s;
  const [w, h] = [Math.min(0.86 * W, 80 * k), Math.min(0.86 * H, 72 * k)];
  const { x, y } = panelRect({ w, h });
  const wide = Math.min(0.6 * w, 44 * k);
  return { w, h, button: { x: x + (w - wide) / 2, y: y + 0.855 * h, w: wide, h: 0.1 * h } };
}
export const levelButton = (layout: Layout): Rect => endRects(layout).button;

export function drawOver(c: Context, layout: Layout, { match }: Match, wins: Wins, rally: number): void {
  const { won, level, you, tv } = match;
  const { w, h, button } = endRects(layout);
  const age = match.t - match.markT;
  const colour = won ? CYAN : MAG;
  const fill = won ? (['#123f78', '#0b1236'] as const) : (['#5a1460', '#1c0930'] as const);
  endPanel(c, age, { w, h, fill, rim: colour, ...(won && { rays: YELLOW }) }, () => {
    const middle = layout.W / 2;
    // Heights are shares of the panel, counted from the window's middle: with h = 400, −0.36 lies
    // 144 above it.
    const line = (share: number) => layout.H / 2 + share * h;
    const room = 0.92 * w;
    neonText(c, won ? 'You win!' : 'The TV wins', middle, line(-0.36), 0.12 * h, won ? YELLOW : MAG);
    const size = 0.2 * h;
    neonText(c, String(you), middle - 0.75 * size, line(-0.12), size, CYAN);
    neonText(c, String(tv), middle + 0.75 * size, line(-0.12), size, MAG);
    write(c, '–', middle, line(-0.12), { size: 0.6 * size, colour: DIM });
    const words = won
      ? `🏆 Wins: ${totalWins(wins)}   (${level.name}: ${wins[level.id]})`
      : `TV level: ${level.name}   ·   🏆 Wins: ${totalWins(wins)}`;
    write(c, words, middle, line(0.05), { size: 0.055 * h, room });
    const rallies = match.newRally
      ? `🎉 New longest rally: ${match.longest}`
      : `Longest rally ${match.longest}   ·   best ${rally}`;
    write(c, rallies, middle, line(0.133), { size: 0.045 * h, colour: match.newRally ? YELLOW : DIM, room });
    const touch = Kit.touchFirst();
    // Both buttons stay faint for the first `READY_S` seconds. This only paints the wait; it
    // doesn't block a press.
    c.globalAlpha = age < READY_S ? 0.4 : 1;
    const again = { x: middle - 0.31 * w, y: line(0.215), w: 0.62 * w, h: 0.112 * h };
    drawOkPill(c, again, { ok: 'play again', tap: 'Tap to play again', t: match.t });
    pill(c, button, touch ? 'Change TV level' : 'Arrows  change TV level');
    c.globalAlpha = 1;
  });
}
