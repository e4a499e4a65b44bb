// Draws what stands beside the well: the score, the level, the next three pieces, the keys, and the pieces that drift
// behind it all.

import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { accentOf, GOLD, PINK } from './effects.ts';
import { drawMini } from './jewels.ts';
import { SHAPES } from './rules.ts';
import type { Scene } from './well.ts';

type Context = CanvasRenderingContext2D;

/** Shares of a cell. */
const CORNER = 0.45;
const PALE = 'rgba(200,214,255,0.8)';
/** Round a card, for its shadow. */
const MARGIN = 20;
/**
 * `get` is given a card's name and accent but not its size, so a new layout needs `clearCards`
 * before the next draw.
 */
const cards = slabs();
const texts = pictures(4);
export function clearCards(): void {
  cards.clear();
  texts.clear();
}

/**
 * Paints one card with its corner at (0, 0). The shadow belongs to the first fill, the sheen and
 * the accent strip are clipped to the round shape, and the rim comes last.
 */
function paintCard(c: Context, { w, h }: Rect, cs: number, accent: string): void {
  const r = CORNER * cs;
  const outline = () => Kit.roundRect(c, 0, 0, w, h, r);
  castShadow(c, 'rgba(0,0,0,0.5)', 16, 5);
  outline();
  c.fillStyle = downward(c, 0, h, { 0: '#25306c', 0.5: '#151c46', 1: '#0c112e' });
  c.fill();
  // From here on nothing may cast a shadow, or the rim would darken the card below it.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.fillStyle = downward(c, 0, 0.4 * h, { 0: 'rgba(255,255,255,0.13)', 1: 'rgba(255,255,255,0)' });
  c.fillRect(0, 0, w, 0.4 * h);
  c.fillStyle = accent;
  // The strip is at least 3 high: cells of 30 would give 2.97, cells of 40 give 3.96.
  c.fillRect(0, 0, w, Math.max(3, 0.22 * r));
  c.restore();
  // Drawn after the restore, because the clip would cut away the outer half of the line.
  outline();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(190,205,255,0.3)';
  c.stroke();
}

/**
 * Draws a card's still background, heading included, from the cache. What changes from frame to
 * frame is drawn over it by `drawScore`, `drawLevel` and `drawNext`.
 */
function drawCard(c: Context, { layout, play }: Scene, name: 'score' | 'level' | 'next'): void {
  const { cs, wide, [name]: rect } = layout;
  const accent = accentOf(play.game.level);
  // Its round corners belong to the rim.
  const r = Math.ceil(CORNER * cs);
  const paint = (p: Context) => {
    // The slab's origin lies `r` inside the card, so painting starts `r` further out. With cells
    // of 30, `r` is 14: a card 200 wide becomes a slab of 172 with a margin of 34, and the shift
    // of 14 here is undone by the 14 added when it is placed.
    p.translate(-r, -r);
    paintCard(p, rect, cs, accent);
    const look = { size: 0.58 * cs, colour: PALE };
    // In the narrow layout the score's card is a flat bar, so its heading goes to the left above
    // the number and not to the middle.
    if (wide || name !== 'score') write(p, name.toUpperCase(), rect.w / 2, 0.95 * cs, look);
    else write(p, 'SCORE', 0.6 * cs, 0.3 * rect.h, { ...look, align: 'left' });
  };
  const card = cards.get(name, accent, () => slab(rect.w - 2 * r, rect.h - 2 * r, MARGIN + r, paint));
  card(c, rect.x + r, rect.y + r);
}

const GOLDEN = { top: '#fff6c8', bottom: '#ffb703' };

/**
 * Writes the score as `motion.shown` has it, rounded, which may differ from the game's own score.
 * The narrow layout puts number and best side by side and returns before the bump is applied.
 */
function drawScore(c: Context, { layout, play: { game }, motion }: Scene): void {
  const { wide, cs, score } = layout;
  const { x, y, w, h } = score;
  const points = String(Math.round(motion.shown));
  const best = `👑 ${game.best}`;
  if (!wide) {
    const [left, right] = [x + 0.6 * cs, x + w - 0.6 * cs];
    outlined(c, points, left, y + 0.66 * h, 0.42 * h, { ...GOLDEN, align: 'left', room: 0.55 * w });
    write(c, best, right, y + 0.5 * h, { size: 0.26 * h, align: 'right', room: 0.35 * w });
    return;
  }
  const cx = x + w / 2;
  // Up to four digits share one size, and longer scores shrink to fit. On a card 6 cells wide the
  // second term is 9.45 cells divided by the digits: six digits still get the full 1.45, seven get
  // 1.35.
  const size = Math.min(1.45 * cs, (0.9 * w * 1.75) / Math.max(4, points.length));
  c.save();
  // The origin moves to the number's middle first, so that the bump swells it in place; a bump of
  // 1 makes it 15% larger.
  c.translate(cx, y + 2.35 * cs);
  c.scale(1 + 0.15 * motion.bump, 1 + 0.15 * motion.bump);
  outlined(c, points, 0, 0, size, GOLDEN);
  c.restore();
  write(c, best, cx, y + 3.75 * cs, { size: 0.66 * cs, colour: game.newBest ? GOLD : '#fff', room: 0.9 * w });
}

/**
 * Gives "1 line", but "0 lines" and "2 lines". The panel after a game uses it too.
 */
export const countedLines = (lines: number): string => `${lines} ${lines === 1 ? 'line' : 'lines'}`;

function drawLevel(c: Context, { layout, play: { game }, motion }: Scene): void {
  const { cs, level } = layout;
  const { x, y, w } = level;
  const [cx, accent] = [x + w / 2, accentOf(game.level)];
  // For half a second after `levelT` the number swells and sinks back, largest at 0.25 seconds
  // with 1.35 times its size.
  const risen = (now() - motion.levelT) / 0.5;
  const k = risen < 1 ? 1 + 0.35 * Math.sin(Math.PI * risen) : 1;
  c.save();
  c.translate(cx, y + 2.2 * cs);
  c.scale(k, k);
  outlined(c, String(game.level), 0, 0, 1.35 * cs, { bottom: accent });
  c.restore();
  const [left, long, high] = [x + 0.6 * cs, w - 1.2 * cs, 0.32 * cs];
  const bar = (width: number, colour: string) => {
    Kit.roundRect(c, left, y + 3.2 * cs - high / 2, width, high, high / 2);
    c.fillStyle = colour;
    c.fill();
  };
  bar(long, 'rgba(0,0,20,0.55)');
  // Below one hundredth nothing is drawn, and above it the bar is at least as wide as it is high,
  // so its round ends keep their shape. On a card of 180 with cells of 30, a progress of 0.05
  // would be 7.2 wide and is raised to 9.6.
  if (motion.shownProg > 0.01) bar(Math.max(high, long * motion.shownProg), accent);
  write(c, countedLines(game.lines), cx, y + 4 * cs, { size: 0.55 * cs, colour: PALE, weight: 600 });
}

function drawNext(c: Context, { layout, play: { game } }: Scene): void {
  const { wide, cs, next } = layout;
  const { x, y, w } = next;
  const cx = x + w / 2;
  const size = Math.min(0.95 * cs, w / 5);
  for (const [place, k] of game.queue.entries()) {
    // There are heights for three pieces, so the queue must not be longer. The first is drawn
    // larger and opaque, for it comes next.
    const down = (wide ? [3.3, 6.7, 9.3] : [3.1, 5.8, 8])[place]!;
    c.globalAlpha = place ? 0.85 : 1;
    drawMini(c, k, cx, y + down * cs, place ? 0.72 * size : size);
  }
  c.globalAlpha = 1;
  c.fillStyle = 'rgba(190,205,255,0.2)';
  // A thin line between the first piece and the two that follow.
  c.fillRect(x + 0.8 * cs, y + (wide ? 5.1 : 4.55) * cs, w - 1.6 * cs, 1.5);
}

const HINTS = {
  keys: [
    ['◀ ▶', 'Move'],
    ['▲', 'Rotate'],
    ['▼', 'Soft drop'],
    ['OK', 'Hard drop'],
  ],
  touch: [
    ['drag', 'Move'],
    ['tap', 'Rotate'],
    ['flick ▼', 'Drop'],
  ],
} as const;

/**
 * Paints one row for each hint: a key's box, then its words in what is left of `room`. With cells
 * of 30 the box is 63 wide and the words start at 75.
 */
function paintHints(c: Context, cs: number, room: number): void {
  const [w, h] = [2.1 * cs, 0.8 * cs];
  for (const [line, [key, words]] of HINTS[Kit.touchFirst() ? 'touch' : 'keys'].entries()) {
    const y = line * 1.05 * cs;
    Kit.roundRect(c, 0, y, w, h, 0.22 * cs);
    c.fillStyle = 'rgba(200,214,255,0.16)';
    c.fill();
    write(c, key, w / 2, y + h / 2, { size: 0.45 * cs, room: 0.9 * w });
    const left = w + 0.4 * cs;
    const look = { size: 0.52 * cs, colour: PALE, weight: 600, room: room - left };
    write(c, words, left, y + h / 2, { ...look, align: 'left' });
  }
}

function drawHints(c: Context, { layout: { cs, hints, score } }: Scene): void {
  if (!hints) return;
  // Four rows fit into 4.2 cells: the last begins at 3.15 and ends at 3.95.
  const made = texts.get('hints', score.w, 4.2 * cs, (p) => paintHints(p, cs, score.w));
  copy(c, made, hints.x, hints.y);
}

/**
 * Each card goes down before its contents, which would otherwise be hidden. A combo shows from 2
 * on, and only while the game is on.
 */
export function drawSide(c: Context, scene: Scene, withHints: boolean): void {
  const { layout, play, isOn } = scene;
  const { cs, combo } = layout;
  const { game } = play;
  drawCard(c, scene, 'score');
  drawScore(c, scene);
  drawCard(c, scene, 'level');
  drawLevel(c, scene);
  drawCard(c, scene, 'next');
  drawNext(c, scene);
  if (withHints) drawHints(c, scene);
  if (isOn && game.combo >= 2) {
    const look = { size: 0.75 * cs, colour: PINK, room: layout.next.w };
    write(c, `🔥 Combo ×${game.combo}`, combo.x, combo.y, look);
  }
}

// ---- The pieces that drift behind it all ----

interface Drifting {
  /**
   * The place of its shape in `SHAPES`.
   */
  k: number;
  /** Shares of the page. */
  x: number;
  y: number;
  /**
   * Share of the page's height it sinks per unit of `dt`. The way from -0.15 to 1.15 takes 20
   * units at 0.065 and 52 at 0.025.
   */
  speed: number;
  angle: number;
  turn: number;
  /** In cells of the well. */
  scale: number;
  /**
   * Its own turned picture, with the side it was made for, so that a new cell size is noticed.
   */
  made?: { side: number; from: HTMLCanvasElement };
}

const between = (low: number, high: number) => low + Math.random() * (high - low);
const drifting = (y: number): Drifting => ({
  k: Math.floor(Math.random() * SHAPES.length),
  x: Math.random(),
  y,
  speed: between(0.025, 0.065),
  angle: between(0, 6),
  turn: between(-0.3, 0.3),
  scale: between(0.55, 1.15),
});
/**
 * The first ones are spread over the whole height, so the page does not begin empty.
 */
let deco = Array.from({ length: 9 }, () => drifting(between(-0.1, 1.1)));

export function drift(dt: number): void {
  for (const piece of deco) {
    piece.y += piece.speed * dt;
    piece.angle += piece.turn * dt;
  }
  // A piece that has left at the bottom is replaced by a new one above the top. That one has no
  // picture yet, so `drawDrifting` paints it at once.
  deco = deco.map((piece) => (piece.y > 1.15 ? drifting(-0.15) : piece));
}

/** Whose picture is turned on next. */
let turning = 0;

/** Copying a picture that is turned takes ten times as long, so each has one of its own, and one of them turns on a frame. */
export function drawDrifting(c: Context, cs: number, alpha: number): void {
  // With nine pieces, each is turned on every ninth call. In between its older picture is copied
  // to the new position.
  turning = (turning + 1) % deco.length;
  c.globalAlpha = alpha;
  for (const [index, piece] of deco.entries()) {
    const { k, x, y, angle, scale } = piece;
    // A bar of four cells has a diagonal of √17, about 4.12 cells, so 4.2 holds it at any angle.
    const side = Math.ceil(4.2 * scale * cs);
    const isNew = piece.made?.side !== side;
    if (isNew) piece.made = { side, from: picture(side, side, () => {}) };
    const { from } = piece.made!;
    if (isNew || index === turning) {
      const p = from.getContext('2d')!;
      // The canvas is used again, so the old angle has to be wiped, and the restore below keeps
      // one turn from adding to the next.
      p.clearRect(0, 0, side, side);
      p.save();
      p.translate(side / 2, side / 2);
      p.rotate(angle);
      drawMini(p, k, 0, 0, scale * cs);
      p.restore();
    }
    copy(c, from, x * Kit.W - side / 2, y * Kit.H - side / 2);
  }
  c.globalAlpha = 1;
}
