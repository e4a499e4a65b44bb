// Beside the maze: score, level, lives, the best, fruit, and how long the ghosts stay frightened.
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { SCARED } from './effects.ts';
import { drawFruit, drawMuncher } from './figures.ts';
import type { Layout } from './layout.ts';
import { fruitOf, type Match } from './match.ts';

type Context = CanvasRenderingContext2D;

const [CYAN, GOLD, QUIET] = ['#9fe8ff', '#ffd23f', 'rgba(255,255,255,0.7)'] as const;
const AMBER = { top: '#fff6c2', bottom: '#ffb703' } as const;

function drawScore(c: Context, { match }: Match, x: number, y: number, size: number, room: number): void {
  c.save();
  c.translate(x, y);
  const k = 1 + 0.15 * match.bump;
  if (match.bump) c.scale(k, k);
  outlined(c, String(Math.round(match.shown)), 0, 0, size, { ...AMBER, room });
  c.restore();
}

function drawLives(c: Context, lives: number, x: number, y: number, size: number): void {
  const shown = Math.min(6, lives);
  for (let at = 0; at < shown; at += 1)
    drawMuncher(c, 4, x + (at - (shown - 1) / 2) * 1.12 * size, y, size, size);
}

/** The fruit of this level and the ones before it. */
function drawFruits(c: Context, level: number, x: number, y: number, size: number): void {
  const first = Math.max(1, level - 3);
  const shown = level - first + 1;
  for (let at = 0; at < shown; at += 1)
    drawFruit(c, fruitOf(first + at).kind, x + (at - (shown - 1) / 2) * 1.15 * size, y, size);
}

function drawColumns(c: Context, { W, H, cs, mx, mw }: Layout, play: Match, t: number): void {
  const { match } = play;
  const [left, right] = [mx / 2, mx + mw + (W - mx - mw) / 2];
  const u = Math.min(1.05 * cs, mx / 6.5);
  const room = 0.9 * mx;
  const label = (words: string, x: number, y: number) =>
    write(c, words, x, y * H, { size: 0.6 * u, colour: CYAN });
  label('SCORE', left, 0.17);
  drawScore(c, play, left, 0.26 * H, 1.5 * u, room);
  label('LEVEL', left, 0.41);
  outlined(c, String(match.level), left, 0.49 * H, 1.3 * u, { bottom: '#7df3ff' });
  write(c, play.diff().name, left, 0.555 * H, { size: 0.5 * u, colour: GOLD });
  label('LIVES', left, 0.63);
  drawLives(c, match.lives, left, 0.71 * H, u);
  label('👑 BEST', right, 0.17);
  outlined(c, String(Math.max(match.best, match.score)), right, 0.26 * H, 1.3 * u, { ...AMBER, room });
  label('BONUS', right, 0.41);
  drawFruits(c, match.level, right, 0.49 * H, 1.15 * u);
  const { frightT, frightMax } = match.clock;
  if (frightT > 0 && match.state === 'play') {
    write(c, 'GHOSTS SCARED', right, 0.6 * H, { size: 0.5 * u, colour: '#9fc0ff' });
    const isWhite = frightT < 2 && Math.floor(6 * t) % 2 === 0;
    for (const [share, style] of [
      [1, 'rgba(255,255,255,0.18)'],
      [frightT / frightMax, isWhite ? '#ffffff' : Kit.shade(SCARED, 0.25)],
    ] as const) {
      Kit.roundRect(c, right - 2 * u, 0.64 * H - 0.16 * u, 4 * u * share, 0.32 * u, 0.16 * u);
      c.fillStyle = style;
      c.fill();
    }
  }
  const help = Kit.touchFirst()
    ? ['Swipe to steer', 'Tap to pause']
    : ['Arrows  steer', 'OK  pause', 'Back  games'];
  for (const [row, words] of help.entries())
    write(c, words, right, (0.76 + 0.05 * row) * H, { size: 0.5 * u, colour: QUIET });
}

function drawBar(c: Context, { W, cs, my }: Layout, play: Match): void {
  const { match } = play;
  const y = 0.42 * my;
  const u = Math.min(1.1 * cs, 0.4 * my);
  drawScore(c, play, 0.2 * W, y, 1.1 * u, 0.3 * W);
  write(c, `Level ${match.level} · ${play.diff().name}`, W / 2, y, { size: 0.6 * u, room: 0.36 * W });
  const best = `👑 ${Math.max(match.best, match.score)}`;
  write(c, best, 0.8 * W, y, { size: 0.7 * u, colour: GOLD, room: 0.24 * W });
  drawLives(c, match.lives, W / 2, 0.8 * my, 0.8 * u);
}

export function drawHud(c: Context, layout: Layout, play: Match, t: number): void {
  if (layout.wide) drawColumns(c, layout, play, t);
  else drawBar(c, layout, play);
}
