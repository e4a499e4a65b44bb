// What comes before and after a board: the banner with its level, and the panel of a win.
import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { drawRays } from '../shared/paint/rays.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import { stillBehind } from '../shared/screens/behind.ts';
import { drawOkPill } from '../shared/screens/okpill.ts';
import { glintBurst } from './effects.ts';
import { starPic } from './jewels.ts';
import type { Round } from './round.ts';
import { fmt } from './side.ts';

/**
 * Paints the banner that opens a round and the card that follows a win, both timed by clock times
 * kept in the round. The banner lasts 1.9 seconds from bannerT, and the card opens one second
 * after wonT. Drawing runs again for each frame, so openPanel remembers which stars it has
 * announced, and for which win; that way each full star sounds and sparkles once.
 */
type Context = CanvasRenderingContext2D;

const BANNER_S = 1.9;
const PANEL_S = 1;
/** After that long, the last rings and sparks behind the panel have gone out. */
const CALM_S = 2.5;
/**
 * Seconds of the panel's age. The third star starts at 0.35 + 2 × 0.22 = 0.79 and has its full
 * size at 1.29.
 */
const STARS = { first: 0.35, next: 0.22, grows: 0.5 };
const baked = pictures(4);

/**
 * Scales about (x, y) rather than the canvas corner. It leaves the transform in place, so the
 * caller has to save before and restore after.
 */
function scaled(c: Context, x: number, y: number, scale: number): void {
  c.translate(x, y);
  if (scale !== 1) c.scale(scale, scale);
  c.translate(-x, -y);
}

export function drawBanner(c: Context, { bannerT, level, P, layout: { bx, B } }: Round): void {
  const k = (now() - bannerT) / BANNER_S;
  if (k <= 0 || k >= 1) return;
  const { W, H } = Kit;
  const [x, y, h] = [bx + B / 2, 0.46 * H, 0.13 * H];
  c.save();
  // The smallest of the three wins: it fades in over the first 15 percent and out over the last
  // 20. At k = 0.9 they are 1, 6 and 0.5, so the banner is half gone.
  c.globalAlpha = Math.min(1, k / 0.15, (1 - k) / 0.2);
  scaled(c, x, y, 0.7 + 0.3 * Kit.ease.back(Math.min(1, k / 0.25)));
  c.fillStyle = 'rgba(20,0,14,0.62)';
  // Three canvas widths, so that the strip still reaches both edges while the banner is scaled
  // down to 0.7.
  c.fillRect(-W, y - h, 3 * W, 2 * h);
  ribbon(c, x, y, Math.min(0.5 * W, 0.95 * B), h, { top: '#b0204a', bottom: '#5c0a26' });
  Kit.title(c, `LEVEL ${level}`, x, y - 0.08 * h, 0.5 * h, { glow: 'rgba(255,170,60,0.5)' });
  const words = `${P.N} × ${P.N}  ·  place ${P.N} crowns`;
  write(c, words, x, y + 0.85 * h, { size: 0.22 * h, weight: 600, colour: '#fff0d8' });
  c.restore();
}

function paintCard(c: Context, w: number, h: number): void {
  // The card starts at 40, 40 because its picture has a margin of 40 on each side; draw takes the
  // same 40 off again when it places the picture.
  Kit.glass(c, 40, 40, w, h, 30, { tint: 'rgba(150,20,56,0.75)', edge: 'rgba(255,214,130,0.9)' });
  Kit.roundRect(c, 47, 47, w - 14, h - 14, 24);
  c.fillStyle = downward(c, 47, h + 33, { 0: '#7c1334', 0.5: '#560a26', 1: '#33041a' });
  c.fill();
  c.strokeStyle = 'rgba(255,214,130,0.55)';
  c.lineWidth = 1.5;
  c.stroke();
}

export function openPanel() {
  /** The stars that were announced, and the win that they belong to. */
  let [shown, of] = [0, 0];

  function drawStars(c: Context, age: number, round: Round, x: number, y: number, h: number): void {
    const size = 0.22 * h;
    // No hints give three stars, one gives two, and two or more still give one.
    const full = Math.max(1, 3 - round.hints);
    for (const place of [0, 1, 2]) {
      const isFull = place < full;
      const k = Kit.clamp((age - STARS.first - place * STARS.next) / STARS.grows, 0, 1);
      // Zero means that this star's turn has not come yet, so not even its dark place is drawn.
      if (!k) continue;
      const isMiddle = place === 1;
      const [left, top] = [x + (place - 1) * 1.1 * size, y - 0.1 * h - (isMiddle ? 0.12 * size : 0)];
      const whole = Math.round(size * (isMiddle ? 1.18 : 1));
      const side = whole * (isFull ? Kit.ease.elastic(k) : Kit.ease.out(k));
      const made = starPic(whole, isFull);
      // At rest the picture is copied at the very size it was made for; only while it grows is it
      // stretched.
      if (k === 1) copy(c, made, left - whole / 2, top - whole / 2);
      else c.drawImage(made, left - side / 2, top - side / 2, side, side);
      // Stars are visited from left to right, so shown can be a plain count: places below it have
      // been announced. Dark stars stay silent.
      if (!isFull || place < shown) continue;
      shown = place + 1;
      // Each star sounds higher than the one before: 880, 1100, 1320.
      Kit.tone(880 + 220 * place, { type: 'triangle', dur: 0.2, vol: 0.12 });
      glintBurst(round.layout, left, top, 12, 0.8);
    }
  }

  function drawFacts(c: Context, { P, time, hints, best, newBest }: Round, x: number, y: number, h: number) {
    const used = hints ? `${hints} hint${hints > 1 ? 's' : ''}` : 'no hints';
    write(c, `⏱ ${fmt(time)}  ·  ${used}`, x, y + 0.08 * h, { size: 0.075 * h, font: Kit.FONT });
    const size = `${P.N}×${P.N}`;
    // Best times are kept by board size. If there is none, or it is zero, this round's own time
    // stands in.
    const record = newBest ? `New best ${size} time!` : `Best ${size}: ${fmt(best[P.N] || time)}`;
    const colour = newBest ? '#ffd84a' : '#f3c9b4';
    write(c, record, x, y + 0.18 * h, { size: 0.058 * h, colour });
  }

  return {
    draw(c: Context, round: Round): void {
      const age = now() - round.wonT - PANEL_S;
      if (!round.won || age <= 0) return;
      // The time of the win tells one win from another. A new one sets the count to zero, and this
      // must happen before drawStars, or the stars of the next win would stay silent.
      if (of !== round.wonT) [shown, of] = [0, round.wonT];
      const { W, H } = Kit;
      const a = Math.min(1, age / 0.4);
      const [w, h] = [Math.min(0.84 * W, 580 * canvasScale()), Math.min(0.62 * H, 400 * canvasScale())];
      const [x, y] = [W / 2, H / 2];
      const dim = () => {
        c.fillStyle = `rgba(14,0,10,${0.62 * a})`;
        c.fillRect(-20, -20, W + 40, H + 40);
      };
      c.save();
      // The age counts from the panel's opening, so this begins 3.5 seconds after the win.
      if (age > CALM_S) stillBehind(c, 'ending', dim);
      else dim();
      const scale = Kit.ease.back(a);
      drawRays(c, {
        x,
        y,
        reach: 0.76 * Math.max(w, h),
        count: 16,
        colour: '#ffce70',
        alpha: 0.5 * a,
        turn: 0.25 * now(),
        // Within its round corners.
        under: { w: (w - 20) * scale, h: (h - 20) * scale },
      });
      // Stretched roughly: nobody sees it in that time.
      c.imageSmoothingEnabled = scale === 1;
      // From here to the restore everything grows with the card. The rays were drawn before it,
      // which is why the card's size under them had to be multiplied by the scale by hand.
      scaled(c, x, y, scale);
      const card = baked.get('card', w + 80, h + 80, (p) => paintCard(p, w, h));
      copy(c, card, x - w / 2 - 40, y - h / 2 - 40);
      const top = y - h / 2;
      ribbon(c, x, top, 0.78 * w, 0.18 * h, { top: '#c02a55', bottom: '#6a0c2c' });
      Kit.title(c, 'SOLVED!', x, top - 0.012 * h, 0.099 * h);
      drawStars(c, age, round, x, y, h);
      drawFacts(c, round, x, y, h);
      const next = { x: x - 0.31 * w, y: y + 0.26 * h, w: 0.62 * w, h: 0.14 * h };
      drawOkPill(c, next, { ok: 'Next puzzle', tap: 'Tap for the next puzzle', t: now() });
      c.restore();
    },
  };
}
