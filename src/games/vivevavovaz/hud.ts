// The score display over the road, and the boost meter, which is also the button for a finger.

import { cornerLeft } from '../base/corner.ts';
import { sideways } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { BOOST_T, type Run } from './rules.ts';
import { view } from './view.ts';
import { bold, CYAN, GOLD, lined, writeNumber } from './words.ts';

type Context = CanvasRenderingContext2D;

const PALE = 'rgba(255,246,255,0.94)';
const bars = pictures(4);

export const STEER_HINT = 'Tap left / right to change lane';

/**
 * A rounded pane of dark glass, shared with the panels. Without a border it ends after the fill.
 */
export function glass(c: Context, { x, y, w, h }: Rect, r: number, border?: string): void {
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = 'rgba(26,10,52,0.72)';
  c.fill();
  if (!border) return;
  c.lineWidth = 2.5;
  c.strokeStyle = border;
  c.stroke();
}

/**
 * Worked out anew for each call from the view, so drawing and touch follow a change of size. With
 * u = 20 the meter is 128 by 23 px.
 */
const meterRect = (): Rect => {
  const { W, H, u } = view;
  const [w, h] = [6.4 * u, 1.15 * u];
  return { x: W - w - 0.7 * u, y: H - h - 0.6 * u, w, h };
};

/**
 * The area for a finger is larger than the meter: 10 px on each side, and one more u above it.
 * play.ts tests touches against it, so it has to move along with meterRect().
 */
export const boostBtn = (): Rect => {
  const { x, y, w, h } = meterRect();
  return { x: x - 10, y: y - view.u - 10, w: w + 20, h: h + view.u + 20 };
};

function drawMeter(c: Context, run: Run, t: number): void {
  const { u } = view;
  const rect = meterRect();
  const { x, y, w, h } = rect;
  const isBoosting = run.boostT > 0;
  const isFull = run.meter >= 1 && !isBoosting;
  // During a boost the bar shows the time that is left and runs empty. Otherwise it shows how far
  // the meter is filled.
  const share = isBoosting ? run.boostT / BOOST_T : run.meter;
  glass(c, rect, h / 2, isFull ? CYAN : 'rgba(255,255,255,0.25)');
  if (share > 0.01) {
    // The bar is never shorter than it is thick, so its rounded ends stay round even at a share of
    // 0.02.
    const [long, thick] = [Math.max(h - 8, (w - 8) * share), h - 8];
    // The picture has the full width whatever the share, and the clip below uncovers only part of
    // it. So the colours stay in place while the bar grows, and no new picture is needed for each
    // length.
    const bar = bars.get('bar', w - 8, thick, (p) => {
      p.fillStyle = sideways(p, 0, w - 8, { 0: '#ff2fa8', 0.5: '#a45bff', 1: '#2fdcff' });
      p.fillRect(0, 0, w, h);
      p.fillStyle = 'rgba(255,255,255,0.35)';
      p.fillRect(0, 2, w, 0.28 * thick);
    });
    c.save();
    Kit.roundRect(c, x + 4, y + 4, long, thick, thick / 2);
    c.clip();
    copy(c, bar, x + 4, y + 4);
    c.restore();
  }
  const label = isBoosting
    ? 'BOOSTING!'
    : isFull
      ? Kit.touchFirst()
        ? 'TAP  BOOST!'
        : 'OK  BOOST!'
      : 'BOOST';
  c.save();
  c.translate(x + w / 2, y + h / 2 + 1);
  const pulse = isFull ? 1 + 0.06 * Math.sin(8 * t) : 1;
  if (isFull) c.scale(pulse, pulse);
  bold(c, label, 0, 0, 0.6 * u, 'white');
  c.restore();
  write(c, '⚡', x - 0.6 * u, y + h / 2, { size: 0.85 * u });
}

export function drawHud(c: Context, run: Run, best: number, t: number): void {
  const { W, H, u } = view;
  const pad = 0.5 * u;
  const score = Math.round(run.score);
  // The games screen has the corner itself.
  const left = Math.max(pad, cornerLeft());
  c.save();
  c.translate(left + 0.2 * u, pad + 0.85 * u);
  // The origin has been moved to the number's left end, so a bump makes it grow from there by up
  // to 15 percent at a bump of 1.
  if (run.bump) c.scale(1 + 0.15 * run.bump, 1 + 0.15 * run.bump);
  writeNumber(c, Math.round(run.shown), 0, 0, 1.5 * u, 'score');
  c.restore();
  const line = { size: 0.6 * u, weight: 800, colour: PALE, align: 'left' } as const;
  write(c, `🪙 ${run.coinsGot}    ⚡ ${run.nears}`, left + 0.25 * u, pad + 2.1 * u, line);

  // The same factor 3.2 turns distance into kilometres in drawOver() of the panels, so change both
  // together. A speed of 38 shows 122.
  const speed = Math.round(3.2 * run.speed);
  writeNumber(c, speed, W / 2, pad + 0.8 * u, 1.35 * u, run.boostT > 0 ? 'cyan' : 'peach', 'center');
  write(c, 'km/h', W / 2, pad + 1.85 * u, { size: 0.45 * u, weight: 800, colour: PALE });

  const isAhead = best > 0 && score > best;
  // While driving, the record climbs with the score once it is passed: best 40 and score 55 show
  // 55 in gold. Without a record the score stands here too, but stays pale.
  write(c, `👑 ${run.phase === 'crash' ? best : Math.max(best, score)}`, W - 70, pad + 0.55 * u, {
    size: 0.65 * u,
    weight: 800,
    colour: isAhead ? GOLD : PALE,
    align: 'right',
  });

  drawMeter(c, run, t);
  if (run.phase !== 'play' || run.runT >= 5) return;
  // The hint is full for four seconds and fades during the fifth: at 4.5 it is drawn at half
  // strength.
  c.globalAlpha = Kit.clamp(5 - run.runT, 0, 1);
  const words = Kit.touchFirst() ? STEER_HINT : '◀ ▶ change lane   ·   OK boost';
  lined(c, words, 0.7 * u, H - 1.15 * u, 0.55 * u, 'left');
  c.globalAlpha = 1;
}
