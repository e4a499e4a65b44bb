// The scores above the field, and what lies over it: the menu, the wave's banner and the end of a game.

import { cornerLeft } from '../base/corner.ts';
import { withStops } from '../base/gradients.ts';
import type { Rect } from '../kit/input.ts';
import { neonCard, veil } from '../shared/arcade/signs.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { put, sprite } from './art.ts';
import { shipSprite } from './craft.ts';
import type { Layout } from './layout.ts';
import { isRaging } from './mothership.ts';
import { DOUBLE_S, ENDING_S, type Game, isBossWave, LIVES } from './rules.ts';

type Context = CanvasRenderingContext2D;

const [GOLD, CYAN] = ['#ffd23f', '#7ae0ff'] as const;

/** Draws about that point, at that size. */
function grown(c: Context, x: number, y: number, k: number, draw: () => void): void {
  // Everything the callback draws is relative to the origin, which now sits at (x, y), so a change
  // of size leaves that point still. The restore also takes back any alpha or colour set inside
  // the callback.
  c.save();
  c.translate(x, y);
  if (k !== 1) c.scale(k, k);
  draw();
  c.restore();
}

// ---- Scores ----

function bar(c: Context, { x, y, w, h }: Rect, full: number, track: string, fill: string): void {
  // The track is 3 pixels larger on each side, and its corner radius grows by the same 3, so its
  // rim stays even round the ends.
  Kit.roundRect(c, x - 3, y - 3, w + 6, h + 6, h / 2 + 3);
  c.fillStyle = track;
  c.fill();
  // The fill is never narrower than it is high, which keeps its ends round. With w 190, h 30 and
  // full 0.05 the share is 9.5, so 30 is drawn. There is no upper clamp: callers must keep full at
  // 1 or below.
  Kit.roundRect(c, x, y, Math.max(h, w * full), h, h / 2);
  c.fillStyle = fill;
  c.fill();
  // The shine is inset by 0.4 h at both ends. On a short fill that would turn negative, as in 20 −
  // 24 for h 30, so it stops at 0.
  Kit.roundRect(c, x + 0.4 * h, y + 0.16 * h, Math.max(0, w * full - 0.8 * h), 0.24 * h, 0.12 * h);
  c.fillStyle = 'rgba(255,255,255,0.4)';
  c.fill();
}

function drawDouble(c: Context, { doubleT }: Game, x: number, { top, U }: Layout, t: number): void {
  if (doubleT <= 0) return;
  // Near its end the bar blinks: the sine is below zero for half of each cycle, and the bar is
  // then half clear. The alpha is set back to 1 after the words, or the rest of the scores would
  // fade too.
  if (doubleT < ENDING_S && Math.sin(16 * t) < 0) c.globalAlpha = 0.5;
  const box = { x, y: top + 4 * U, w: 190 * U, h: 30 * U };
  bar(c, box, doubleT / DOUBLE_S, 'rgba(3,5,22,0.75)', '#e89b10');
  outlined(c, '2× DOUBLE SHOT', x + box.w / 2, box.y + box.h / 2, 17 * U, { bottom: '#fff3bf' });
  c.globalAlpha = 1;
}

function drawStrength(c: Context, { boss }: Game, { W, top, U }: Layout): void {
  // No bar without a boss, nor before its y has passed 0.
  if (!boss || boss.y <= 0) return;
  const w = Math.min(0.4 * W, 520 * U);
  const box = { x: (W - w) / 2, y: top + 2 * U, w, h: 14 * U };
  const colour = isRaging(boss) ? '#ff3d6e' : '#ff7aa2';
  // The last hit can take hp below zero, hence the clamp. Even at 0 the fill keeps a round stub as
  // wide as the bar is high.
  bar(c, box, Math.max(0, boss.hp) / boss.max, 'rgba(3,5,22,0.85)', colour);
  write(c, 'MOTHERSHIP', W / 2, box.y + 30 * U, { size: 18 * U, colour: '#ffc6d6', weight: 800 });
}

/**
 * Slots run from right to left, so slot 0 is the rightmost. Lost lives stay in view, but faint.
 */
function drawLives(c: Context, { lives, livesFlash }: Game, right: number, y: number, size: number): void {
  const ship = shipSprite(size);
  for (let at = 0; at < LIVES; at += 1) {
    c.globalAlpha = at < lives ? 1 : 0.2;
    const x = right - size / 2 - 1.25 * size * at;
    // The slot whose number equals the lives left is the one lost last. After a fall from 3 to 2,
    // slot 2 swells while livesFlash runs down; with all lives left no slot matches.
    const k = at === lives ? 1 + 0.5 * livesFlash : 1;
    grown(c, x, y, k, () => put(c, ship, 0, 0));
  }
  c.globalAlpha = 1;
}

export function drawHud(c: Context, game: Game, best: number, layout: Layout, t: number): void {
  const { W, ox, top, U } = layout;
  const hs = Math.min(0.52 * top, 48 * U);
  const y = top / 2;
  // The largest of three margins wins, so the score stays clear of the page's corner as well as of
  // the edge.
  const left = Math.max(24 * U, 0.5 * ox, cornerLeft() + 14);
  // The text is aligned to the left at the origin, so a bump makes it grow to the right from a
  // fixed edge.
  grown(c, left, y, 1 + 0.15 * game.bump, () =>
    outlined(c, String(Math.round(game.shown)), 0, 0, hs, {
      top: '#fff6c2',
      bottom: '#ffb703',
      align: 'left',
    }),
  );
  outlined(c, `WAVE ${game.wave}`, W / 2, y, 0.72 * hs, { bottom: CYAN });
  // A record counts as soon as it is passed: with best 1200 and score 1350 this shows 1350 in mid
  // game.
  const words = `👑 ${Math.max(best, game.score)}`;
  const right = W - 76 * U;
  write(c, words, right, y, { size: 0.55 * hs, colour: GOLD, align: 'right' });
  // The width is measured with the font the context holds now, so nothing that changes the font
  // may come between the write above and this line.
  drawLives(c, game, right - c.measureText(words).width - 24 * U, y, Math.round(0.75 * hs));
  drawDouble(c, game, left, layout, t);
  drawStrength(c, game, layout);
}

// ---- Over the field ----

export function drawBanner(c: Context, { wave, stateT, waveT }: Game, { W, Y, U }: Layout): void {
  const age = stateT - waveT;
  const isBoss = isBossWave(wave);
  const room = 0.94 * W;
  // Fully opaque up to an age of 1.8, then fading to nothing at 2.3: at 2.05 the alpha is 0.5.
  c.globalAlpha = Kit.clamp((2.3 - age) / 0.5, 0, 1);
  grown(c, W / 2, Y(58), Kit.ease.back(age / 0.4), () => {
    outlined(c, `WAVE ${wave}`, 0, 0, 92 * U, { bottom: isBoss ? '#ff7aa2' : CYAN, room });
    if (isBoss) {
      const look = { top: '#ffe08a', bottom: '#ff7a45', room };
      outlined(c, '⚠ MOTHERSHIP INCOMING ⚠', 0, 70 * U, 36 * U, look);
      // This leaves only the callback. The restore in grown and the reset of the alpha below still
      // run.
      return;
    }
    const how = Kit.touchFirst() ? 'Drag to move · hold to fire' : '◀ ▶ move  ·  hold OK to fire';
    write(c, wave === 1 ? how : 'Get ready!', 0, 66 * U, { size: 32 * U, room });
  });
  c.globalAlpha = 1;
}

/** A dark patch with soft edges keeps the title readable over the game behind it. */
function drawPatch(c: Context, { W, U }: Layout, y: number): void {
  const wide = Math.min(W, 1100 * U);
  // The picture is painted about its middle in units where its width is 100. The squeeze by 0.44
  // turns the circle of radius 50 into an ellipse 22 high to each side, which just fits.
  const made = sprite('patch', wide, 0.44 * wide, (p) => {
    p.scale(1, 0.44);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, 50), {
      0: 'rgba(2,3,13,0.8)',
      0.4: 'rgba(2,3,13,0.5)',
      1: 'rgba(2,3,13,0)',
    });
    p.fillRect(-50, -50, 100, 100);
  });
  put(c, made, W / 2, y);
}

/** Seconds in which the title springs up, once for a page. */
const TITLE_S = 0.6;

export function drawMenu(c: Context, { stateT }: Game, best: number, layout: Layout, t: number): void {
  const { W, H, U } = layout;
  const touch = Kit.touchFirst();
  // The veil goes first, since it dims all that is drawn before it.
  veil(c, 'rgba(3,5,22,0.55)');
  const y = 0.27 * H;
  drawPatch(c, layout, y);
  grown(c, W / 2, y + 4 * U * Math.sin(1.6 * t), Kit.ease.back(stateT / TITLE_S), () =>
    outlined(c, 'ZARORE DAVAV', 0, 0, Math.min(110 * U, 0.11 * W), { bottom: '#4cc9ff', room: 0.94 * W }),
  );
  write(c, 'Defend the galaxy from the alien swarm!', W / 2, y + 72 * U, { size: 30 * U, room: 0.94 * W });
  const [w, h] = [Math.min(0.92 * W, 820 * U), 262 * U];
  const [x, top] = [(W - w) / 2, 0.46 * H];
  const room = 0.94 * w;
  neonCard(c, { x, y: top, w, h }, 28 * U, '#6fb8ff');
  grown(c, W / 2, top + 58 * U, 1 + 0.03 * Math.sin(4 * t), () => {
    const button = { x: -150 * U, y: -34 * U, w: 300 * U, h: 68 * U };
    pill(c, button, '', { on: true, colour: '#4fd2ff' });
    write(c, touch ? '▶  Tap to play' : '▶  OK  Play', 0, 1, {
      size: 36 * U,
      weight: 900,
      colour: '#06203f',
    });
  });
  const keys = touch ? 'Drag to move  ·  hold to fire' : '◀ ▶ move  ·  hold OK to fire  ·  ▲ pause';
  write(c, keys, W / 2, top + 128 * U, { size: 28 * U, room });
  write(c, `👑 Best ${best}`, W / 2, top + 176 * U, { size: 30 * U, colour: GOLD, room });
  const more = 'Swoopers score ×2  ·  catch 2× for a double shot  ·  boss every 5 waves';
  write(c, more, W / 2, top + 226 * U, { size: 21 * U, colour: '#b9cbff', room });
}

/** What the panel after a game says. */
export const resultOf = ({ overReason, score, newBest, kills, wave }: Game, best: number) =>
  ({
    outcome: 'over',
    title: overReason || 'Game over',
    figure: String(score),
    lines: [
      newBest ? { words: '🎉 New best score!', isNew: true } : `👑 Best ${best}`,
      `🌊 Wave ${wave}  ·  👾 ${counted(kills, 'alien')}`,
    ],
    look: { fill: ['#1b2a6e', '#090d2c'], rim: GOLD, letters: { bottom: '#ff7aa2' } },
    other: 'menu',
  }) as const;
