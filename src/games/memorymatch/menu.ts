// The menu of Dirudu Zazod: cards that turn by themselves, and the five levels.

import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write, writeStars } from '../shared/paint/texts.ts';
import { drawCard } from './cards.ts';
import { RATIO, unit } from './layout.ts';
import { GOLD } from './round.ts';
import { LEVELS, pairsOf } from './rules.ts';
import { type Kept, unlocked } from './saved.ts';

/**
 * Paints the menu and tells which level lies under a point. Both start from the same function for
 * the tiles' places, which counts them anew from the window's size, so that what is seen and what
 * is hit agree without any stored layout. Wide windows get the levels in a row, others in a
 * column, and each tile shows its grid, its number and either stars or a lock. The turning cards
 * on top depend on nothing but the time.
 */
type Context = CanvasRenderingContext2D;

const baked = pictures(8);
/** Dog, lion, strawberry, rocket, unicorn. */
const SHOWN = [0, 5, 8, 11, 7] as const;
const DIM = 'rgba(214,240,255,0.7)';

/**
 * A window that is nearly square counts as tall: 1000 by 950 gets the column.
 */
const isWide = () => Kit.W > 1.1 * Kit.H;

function tiles(): Rect[] {
  const { W, H } = Kit;
  const u = unit();
  const count = LEVELS.length;
  if (isWide()) {
    const gap = 0.6 * u;
    // With five levels in 1600 by 900 the unit is 48: the window would allow 265 for each, the cap
    // of 5 units makes it 240, and the row starts at 142.4.
    const w = Math.min((0.9 * W - (count - 1) * gap) / count, 5 * u);
    const left = (W - count * w - (count - 1) * gap) / 2;
    return LEVELS.map((_, place) => ({
      x: left + place * (w + gap),
      y: 0.66 * H - 0.525 * w,
      w,
      h: 1.05 * w,
    }));
  }
  const gap = 0.35 * u;
  const w = Math.min(0.84 * W, 16 * u);
  // All tiles and gaps together take at most half the height, so a column that starts at 0.47H
  // ends by 0.97H.
  const h = Math.min((0.5 * H - (count - 1) * gap) / count, 2.6 * u);
  return LEVELS.map((_, place) => ({ x: (W - w) / 2, y: 0.47 * H + place * (h + gap), w, h }));
}

export const tileAt = (p: Point): number => Kit.hit(tiles(), p);

/** A level's cards in small. */
function miniGrid(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  [cols, rows]: readonly [number, number],
): void {
  // The largest card that fits both ways, with gaps of a quarter of its width. Four by three in a
  // space of 120 by 72 gives the smaller of 25.3 and 16.6. The point x, y is the middle of the
  // grid.
  const card = Math.min(w / (cols + 0.25 * (cols - 1)), h / (rows / RATIO + 0.25 * (rows - 1)));
  const [high, gap] = [card / RATIO, 0.25 * card];
  const [left, top] = [x - (cols * card + (cols - 1) * gap) / 2, y - (rows * high + (rows - 1) * gap) / 2];
  c.fillStyle = '#ff7a62';
  for (let place = 0; place < cols * rows; place += 1) {
    const [col, row] = [place % cols, Math.floor(place / cols)];
    Kit.roundRect(c, left + col * (card + gap), top + row * (high + gap), card, high, 0.2 * card);
    c.fill();
  }
}

function drawTile(c: Context, { w, h }: Rect, level: number, isChosen: boolean, kept: Kept): void {
  // One picture for the chosen tile and one for the rest is enough, because all tiles have the
  // same size. The inset of 3 holds the outer half of the outline, 2.5 at its thickest.
  const made = baked.get(`tile ${isChosen}`, w, h, (p) => {
    Kit.roundRect(p, 3, 3, w - 6, h - 6, 0.16 * Math.min(w, h));
    p.fillStyle = downward(p, 0, h, { 0: isChosen ? '#1f7488' : '#15505f', 1: '#082430' });
    p.fill();
    p.strokeStyle = isChosen ? GOLD : 'rgba(130,230,255,0.32)';
    p.lineWidth = isChosen ? 5 : 3;
    p.stroke();
  });
  // The caller has moved the origin to the tile's middle, and all places below are shares of its
  // size from there.
  copy(c, made, -w / 2, -h / 2);
  const [cols, rows] = LEVELS[level]!;
  const isLocked = level > unlocked(kept);
  const stars = kept.stars[level]!;
  if (isWide()) {
    write(c, `Level ${level + 1}`, 0, -0.33 * h, { size: 0.13 * h, weight: 800 });
    miniGrid(c, 0, -0.04 * h, 0.5 * w, 0.3 * h, [cols, rows]);
    write(c, `${cols}×${rows}`, 0, 0.2 * h, { size: 0.09 * h, colour: DIM });
    if (isLocked) write(c, '🔒', 0, 0.36 * h, { size: 0.12 * h });
    else writeStars(c, stars, 0, 0.36 * h, 0.15 * w);
    return;
  }
  write(c, `Level ${level + 1}`, -0.44 * w, -0.14 * h, { size: 0.3 * h, weight: 800, align: 'left' });
  const size = `${cols}×${rows} · ${pairsOf(level)} pairs`;
  write(c, size, -0.44 * w, 0.22 * h, { size: 0.2 * h, colour: DIM, align: 'left' });
  if (isLocked) write(c, '🔒', 0.36 * w, 0, { size: 0.36 * h });
  else writeStars(c, stars, 0.33 * w, 0, 0.32 * h);
}

/** How far a card of the row on top has turned, in its cycle of four seconds. */
function turned(t: number): number {
  // Turns up in 0.4 seconds, stays until 2.2, turns back by 2.6 and rests until 4. The time
  // mustn't be negative, as the remainder would be too and the result would fall below 0.
  const at = t % 4;
  if (at < 0.4) return at / 0.4;
  return at < 2.2 ? 1 : Math.max(0, 1 - (at - 2.2) / 0.4);
}

export function drawMenu(c: Context, t: number, pick: number, kept: Kept): void {
  const { W, H } = Kit;
  const u = unit();
  outlined(c, 'DIRUDU ZAZOD', W / 2, 0.1 * H, Math.min(2.2 * u, 0.09 * W), {
    top: '#fff6e0',
    bottom: '#ff9a4d',
  });
  // Five cards at steps of 1.22 widths span 5.88 widths, which this limit keeps to about 0.78 of
  // the window.
  const h = Math.min(0.21 * H, 0.17 * W);
  const w = RATIO * h;
  for (const [place, face] of SHOWN.entries()) {
    const x = W / 2 + (place - 2) * 1.22 * w;
    const y = 0.31 * H + 0.03 * h * Math.sin(2 * t + place);
    // Each card runs 0.22 seconds behind the one to its left. Adding a whole cycle of 4 changes
    // nothing in the turn but keeps the time positive at the start.
    drawCard(c, { x, y, w, h, face, f: turned(t + 4 - 0.22 * place) });
  }

  const all = tiles();
  const [first, last] = [all[0]!, all.at(-1)!];
  const arrows = isWide() ? '◀ ▶' : '▲ ▼';
  const help = Kit.touchFirst()
    ? 'Tap a level to play'
    : `${arrows} choose a level  ·  OK play  ·  Back for games`;
  const above = first.y - (isWide() ? 0.9 : 0.8) * u;
  write(c, help, W / 2, above, { size: 0.62 * u, colour: '#c8f3ff', room: 0.94 * W });
  for (const [level, rect] of all.entries()) {
    const isChosen = level === pick;
    // The chosen tile grows by 8 percent at most, about 4 on each side, which stays within the
    // gaps, so it needn't be painted last. tileAt goes by the tile's plain size.
    const scale = isChosen ? 1.07 + 0.012 * Math.sin(5 * t) : 1;
    c.save();
    // Fades the whole tile, lock included; the restore below ends it.
    c.globalAlpha = level > unlocked(kept) ? 0.5 : 1;
    c.translate(rect.x + rect.w / 2, rect.y + rect.h / 2);
    c.scale(scale, scale);
    drawTile(c, rect, level, isChosen, kept);
    c.restore();
  }
  const foot = kept.best
    ? `👑 ${kept.best} of ${LEVELS.length} levels done  ·  fewer moves = more stars`
    : 'Fewer moves = more stars  ·  match in a row for a combo';
  // Follows the last tile, but never sinks closer than 0.6 units to the lower edge.
  const below = Math.min(last.y + last.h + (isWide() ? 1.1 : 0.85) * u, H - 0.6 * u);
  write(c, foot, W / 2, below, { size: 0.55 * u, colour: DIM, room: 0.94 * W });
}
