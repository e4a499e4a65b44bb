// Beside the maze: score, level, lives, the best, fruit, and how long the ghosts stay frightened.

import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { drawFruit, drawMuncher } from './figures.ts';
import { SCARED } from './ghosts.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { fruitOf } from './maze.ts';

/**
 * Lays out and paints what stands round the maze, in one of two shapes chosen by `layout.wide`.
 * `drawHud` reads the match and changes nothing in it: a wide window gets two columns, any other a
 * bar above the maze, which leaves out the fruits, the fright bar and the help. `slabRects` gives
 * the rectangles behind the words and shares the unit helpers and row constants with the drawing
 * code, so a change to one of these moves slabs and words together.
 */
type Context = CanvasRenderingContext2D;

const [CYAN, GOLD, QUIET] = ['#b4ecff', '#ffd23f', '#e4e8f6'] as const;
const AMBER = { top: '#fff6c2', bottom: '#ffb703' } as const;

function drawScore(c: Context, { match }: Match, x: number, y: number, size: number, room: number): void {
  c.save();
  c.translate(x, y);
  // The origin already lies on the middle of the score, so the growth spreads evenly from there: a
  // bump of 1 gives 1.15 times the size.
  const k = 1 + 0.15 * match.bump;
  if (match.bump) c.scale(k, k);
  outlined(c, String(Math.round(match.shown)), 0, 0, size, { ...AMBER, room });
  c.restore();
}

function drawLives(c: Context, lives: number, x: number, y: number, size: number): void {
  // Six figures at most, centred on `x`: three lives stand at −1.12, 0 and 1.12 sizes from it, and
  // no lives draw nothing.
  const shown = Math.min(6, lives);
  for (let at = 0; at < shown; at += 1)
    drawMuncher(c, 4, x + (at - (shown - 1) / 2) * 1.12 * size, y, size, size);
}

/** What the words stand on: three slabs on each side, or one above the maze. */
export function slabRects({ W, H, cs, mx, mw, my, wide }: Layout): Rect[] {
  // `FIRST`, `SECOND`, `SLABS` and the unit helpers are constants declared further down, so this
  // may be called only once the module has been evaluated.
  if (!wide) {
    const u = barUnit(my, cs);
    // Between the speaker and its like on the left.
    const [x, y] = [Math.max(64, 0.04 * W), Math.max(0.05 * my, FIRST * my - 1.5 * u)];
    // The height is the lower edge less `y`. With `my` 200 and `cs` 20, `u` is 22, `y` is 51 and
    // the lower edge min(187.6, 175.5), so the slab is 124.5 high.
    return [{ x, y, w: W - 2 * x, h: Math.min(my - 0.62 * cs, SECOND * my + 1.25 * u) - y }];
  }
  const w = columnWidth(mx, cs);
  // These middles must stay the same as `left` and `right` in `drawColumns`, or the words slide
  // off their slabs.
  return [mx / 2, mx + mw + (W - mx - mw) / 2].flatMap((middle, side) =>
    SLABS[side]!.map(([top, bottom]) => ({
      x: middle - w / 2,
      y: top * H,
      w,
      h: (bottom - top) * H,
    })),
  );
}
/** The lines above the maze, as shares of the room there. */
const [FIRST, SECOND] = [0.42, 0.74];
const barUnit = (my: number, cs: number) => Math.min(1.1 * cs, 0.4 * my);
const unitOf = (mx: number, cs: number) => Math.min(1.05 * cs, mx / 6.5);
/**
 * With `cs` 30, a margin of 300 gives 6.6 × 31.5 = 207.9; a margin of 150 is held to 150 − 37.5 =
 * 112.5, which keeps the slab clear of the maze.
 */
const columnWidth = (mx: number, cs: number) => Math.min(6.6 * unitOf(mx, cs), mx - 1.25 * cs);
/** Their upper and lower edges, as shares of the height: on the left and on the right. */
const SLABS = [
  [
    [0.115, 0.327],
    [0.355, 0.602],
    [0.632, 0.798],
  ],
  [
    [0.115, 0.327],
    [0.355, 0.682],
    [0.712, 0.91],
  ],
] as const;

/** The fruit of this level and the ones before it. */
function drawFruits(c: Context, level: number, x: number, y: number, size: number): void {
  // At most four fruits, the current level's last: level 2 shows 1 and 2, level 7 shows 4 to 7.
  const first = Math.max(1, level - 3);
  const shown = level - first + 1;
  for (let at = 0; at < shown; at += 1)
    drawFruit(c, fruitOf(first + at).kind, x + (at - (shown - 1) / 2) * 1.15 * size, y, size);
}

function drawColumns(c: Context, { W, H, cs, mx, mw }: Layout, play: Match, t: number): void {
  const { match } = play;
  const [left, right] = [mx / 2, mx + mw + (W - mx - mw) / 2];
  const u = unitOf(mx, cs);
  const room = 0.8 * columnWidth(mx, cs);
  const label = (words: string, x: number, y: number) =>
    write(c, words, x, y * H, { size: 0.6 * u, colour: CYAN });
  label('SCORE', left, 0.17);
  drawScore(c, play, left, 0.26 * H, 1.5 * u, room);
  label('LEVEL', left, 0.41);
  outlined(c, String(match.level), left, 0.49 * H, 1.3 * u, { bottom: '#7df3ff' });
  write(c, play.diff().name, left, 0.555 * H, { size: 0.5 * u, colour: GOLD });
  label('LIVES', left, 0.675);
  // The pitch in `drawLives` is 1.12 sizes, so dividing by it fits the row into `room`. The cap of
  // 6 has to match the one there, and the 1 prevents a division by zero when no lives are left.
  drawLives(
    c,
    match.lives,
    left,
    0.738 * H,
    Math.min(u, room / 1.12 / Math.max(1, Math.min(6, match.lives))),
  );
  label('👑 BEST', right, 0.17);
  // A running score that passes the stored best shows here at once.
  outlined(c, String(Math.max(match.best, match.score)), right, 0.26 * H, 1.3 * u, { ...AMBER, room });
  label('BONUS', right, 0.41);
  drawFruits(c, match.level, right, 0.49 * H, 1.15 * u);
  const { frightT, frightMax } = match.clock;
  if (frightT > 0 && match.state === 'play') {
    write(c, 'GHOSTS SCARED', right, 0.6 * H, { size: 0.5 * u, colour: '#9fc0ff' });
    // Below 2 left, the colour flips six times per unit of `t`: white at 1.0 (6, even), tinted at
    // 1.2 (7, odd).
    const isWhite = frightT < 2 && Math.floor(6 * t) % 2 === 0;
    for (const [share, style] of [
      [1, 'rgba(255,255,255,0.18)'],
      [frightT / frightMax, isWhite ? '#ffffff' : Kit.shade(SCARED, 0.25)],
    ] as const) {
      // The full track comes first and the remaining share over it. Both start at the same left
      // edge, so the bar shrinks leftwards: 3 of 6 left is 2u wide.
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
  const y = FIRST * my;
  const u = barUnit(my, cs);
  // Taken round their centres, the three rooms cover 0.09–0.31, 0.35–0.65 and 0.69–0.91 of the
  // width, so they leave gaps even when a bump widens the score a little.
  drawScore(c, play, 0.2 * W, y, 1.4 * u, 0.22 * W);
  write(c, `Level ${match.level} · ${play.diff().name}`, W / 2, y, { size: 0.7 * u, room: 0.3 * W });
  const best = `👑 ${Math.max(match.best, match.score)}`;
  write(c, best, 0.8 * W, y, { size: 0.85 * u, colour: GOLD, room: 0.22 * W });
  drawLives(c, match.lives, W / 2, SECOND * my, 0.85 * u);
}

export function drawHud(c: Context, layout: Layout, play: Match, t: number): void {
  if (layout.wide) drawColumns(c, layout, play, t);
  else drawBar(c, layout, play);
}
