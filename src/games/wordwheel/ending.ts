// The ribbon that opens a level, and the panel that closes it.
import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import { drawRays } from '../shared/paint/rays.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import { stillBehind } from '../shared/screens/behind.ts';
import { panelHeight } from './layout.ts';
import { drawCoin } from './pieces.ts';
import { LEVEL_COINS } from './round.ts';
import type { Round } from './state.ts';

/**
 * Draws the two overlays of a round: a ribbon with the level's number at its start, and the panel
 * with stars and coins after a win. Both work out their state afresh in each call, the ribbon from
 * introT and the panel from the time since wonT, so there is no animation state to reset. Stars
 * and panel are painted once into baked pictures and then copied. The times below depend on one
 * another: the stars start when the panel is fully open, and the background is held still only
 * after the last star has grown.
 */
type Context = CanvasRenderingContext2D;

/**
 * Must equal the end of the shrinking in drawBanner, 1.4 + 0.4.
 */
const BANNER_S = 1.8;
const PANEL_S = 0.6;
/** After a win, when the last letters and sparks have come to rest: the panel stands still before a still game. */
const CALM_S = 2;
/**
 * Counted from the win: the first star starts at 1, just as the panel is open (0.6 + 0.4), and the
 * third is full at 1 + 2 * 0.25 + 0.35 = 1.85, before CALM_S.
 */
const STARS = { first: 1, next: 0.25, grows: 0.35 };
const CLOTH = { top: '#c02a55', bottom: '#6a0c2c' };
const baked = pictures(8);

function headline(c: Context, words: string, x: number, y: number, w: number, h: number, size: number): void {
  ribbon(c, x, y, w, h, CLOTH);
  Kit.title(c, words, x, y - 0.06 * h, size, { color: '#fff4d6' });
}

export function drawBanner(c: Context, { introT, number, won }: Round): void {
  if (won || introT >= BANNER_S) return;
  const { W, H } = Kit;
  const k = canvasScale();
  // Grows until 0.35, holds until 1.4, then shrinks: at 1.6 it is 1 - 0.2 / 0.4 = 0.5.
  const a = introT < 0.35 ? Kit.ease.back(introT / 0.35) : introT < 1.4 ? 1 : 1 - (introT - 1.4) / 0.4;
  // The upper limit lets the easing shoot a little past full size; the opacity below is capped at
  // 1 by itself.
  const scale = Kit.clamp(a, 0, 1.2);
  if (scale <= 0) return;
  c.save();
  c.globalAlpha = Math.min(1, scale);
  c.translate(W / 2, 0.45 * H);
  c.scale(scale, scale);
  const size = Math.round(Math.min(0.075 * H, 54 * k));
  headline(c, `Level ${number}`, 0, 0, Math.min(0.5 * W, 460 * k), Math.min(0.13 * H, 90 * k), size);
  c.restore();
}

/**
 * The square is 2.6 r wide, which leaves 0.3 r around the star for its glow and the dark copy
 * beneath. drawContent relies on this when it subtracts 1.3 r.
 */
const starPic = (r: number, isEarned: boolean) =>
  baked.get(`star ${isEarned}`, 2.6 * r, 2.6 * r, (c) => {
    const m = 1.3 * r;
    const star = (share: number, down = 0) => starPath(c, m, m + down, 5, share * r, 0.48 * share * r);
    c.lineJoin = 'round';
    star(1, 0.08 * r);
    c.fillStyle = 'rgba(16,4,40,0.6)';
    c.fill();
    star(1);
    if (!isEarned) {
      c.fillStyle = 'rgba(255,255,255,0.14)';
      c.fill();
      return;
    }
    castShadow(c, 'rgba(255,190,60,0.75)', 0.22 * r);
    c.fillStyle = downward(c, m - r, m + r, { 0: '#fff6b8', 0.45: '#ffcb35', 1: '#ef8f0c' });
    c.fill();
    // Otherwise the outline and the inner star would cast the glow again.
    c.shadowColor = 'transparent';
    c.lineWidth = 3;
    c.strokeStyle = '#fff3c4';
    c.stroke();
    star(0.6);
    c.fillStyle = 'rgba(255,252,220,0.55)';
    c.fill();
  });

/**
 * Leaves 40 pixels on each side for the shadow. drawEnding adds the same 80 to the picture's size
 * and takes 40 off its position, so the three must change together.
 */
function paintPanel(c: Context, w: number, h: number): void {
  castShadow(c, 'rgba(0,0,0,0.6)', 30, 12);
  Kit.roundRect(c, 40, 40, w, h, 30);
  c.fillStyle = downward(c, 40, h + 40, { 0: '#6a3fb4', 0.5: '#472683', 1: '#2a1358' });
  c.fill();
  c.shadowColor = 'transparent';
  c.lineWidth = 3.5;
  c.strokeStyle = '#ffd87a';
  c.stroke();
  Kit.roundRect(c, 48, 48, w - 16, h - 16, 23);
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(255,226,160,0.4)';
  c.stroke();
}

/** From the panel's middle. */
function drawContent(c: Context, t: number, { wonT, level, bonusFound }: Round, h: number): void {
  // Stars fall with the number of cells that carry a hint: none gives 3, one or two give 2, three
  // or more give 1.
  const hinted = [...level.cells.values()].filter(({ hint }) => hint).length;
  const earned = hinted > 2 ? 1 : hinted ? 2 : 3;
  for (const star of [0, 1, 2]) {
    // Below zero until this star's turn, so the clamp yields 0 and the star is skipped.
    const age = (now() - wonT - STARS.first - STARS.next * star) / STARS.grows;
    const k = Kit.ease.back(Kit.clamp(age, 0, 1));
    if (k <= 0) continue;
    const isMiddle = star === 1;
    const r = (isMiddle ? 0.13 : 0.11) * h;
    const [x, y] = [(star - 1) * 0.27 * h, (isMiddle ? -0.15 : -0.1) * h];
    const made = starPic(r, star < earned);
    // At full size the picture is copied as it is; while it grows or overshoots it has to be
    // stretched about its middle.
    if (k === 1) copy(c, made, x - 1.3 * r, y - 1.3 * r);
    else c.drawImage(made, x - 1.3 * r * k, y - 1.3 * r * k, 2.6 * r * k, 2.6 * r * k);
  }
  drawCoin(c, -0.08 * h, 0.13 * h, 0.04 * h);
  write(c, `+${LEVEL_COINS}`, 0.04 * h, 0.13 * h, {
    size: Math.round(0.075 * h),
    font: Kit.FONT,
    colour: '#ffe08a',
  });
  const facts = `Bonus words found: ${bonusFound.size} of ${level.bonus.size}`;
  write(c, facts, 0, 0.24 * h, { size: Math.round(0.062 * h), weight: 600 });
  // Pulses between half and full strength. It multiplies the opacity for all that follows, so the
  // prompt comes last, and drawEnding's restore undoes it.
  c.globalAlpha *= 0.75 + 0.25 * Math.sin(4 * t);
  const next = Kit.touchFirst() ? 'Tap for the next level' : 'Press OK for the next level';
  write(c, next, 0, 0.38 * h, { size: Math.round(0.068 * h), colour: '#fff59d' });
}

export function drawEnding(c: Context, t: number, round: Round): void {
  // Zero until 0.6 after the win, then up to 1 at 1.0; at 0.8 it is 0.5.
  const a = Kit.clamp((now() - round.wonT - PANEL_S) / 0.4, 0, 1);
  if (!round.won || !a) return;
  const { W, H } = Kit;
  const k = canvasScale();
  const [w, h] = [Math.min(0.84 * W, 580 * k), panelHeight()];
  const dim = () => {
    c.fillStyle = `rgba(22,6,46,${0.6 * a})`;
    c.fillRect(-20, -20, W + 40, H + 40);
  };
  c.save();
  // By now a has long been 1, so the dimming no longer changes and one still picture can serve.
  // Both ways must come before the translate, as dim fills in page coordinates.
  if (now() - round.wonT > CALM_S) stillBehind(c, 'ending', dim);
  else dim();
  c.translate(W / 2, H / 2);
  const scale = Kit.ease.back(a);
  // The rays are drawn before the scale is set, so the area under the panel is scaled by hand.
  drawRays(c, {
    x: 0,
    y: 0,
    reach: 0.55 * Math.min(W, H),
    count: 14,
    colour: '#ffdf9a',
    alpha: 0.44 * a,
    turn: 0.2 * t,
    half: 0.11,
    // Within its round corners.
    under: { w: (w - 20) * scale, h: (h - 20) * scale },
  });
  // Stretched roughly: nobody sees it in that time.
  c.imageSmoothingEnabled = scale === 1;
  if (scale !== 1) c.scale(scale, scale);
  const made = baked.get('panel', w + 80, h + 80, (p) => paintPanel(p, w, h));
  copy(c, made, -w / 2 - 40, -h / 2 - 40);
  const size = Math.round(Math.min(0.13 * h, 44 * k));
  // The ribbon's middle lies 4 pixels below the panel's top edge, so it straddles that edge.
  headline(c, 'Level complete!', 0, 4 - h / 2, 0.78 * w, Math.min(80 * k, 0.22 * h), size);
  drawContent(c, t, round, h);
  c.restore();
}
