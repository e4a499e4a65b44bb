// What lies over the road: the start menu, the countdown, the pause and the results.

import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel } from '../shared/screens/panel.ts';
import { glass, STEER_HINT } from './hud.ts';
import { COUNT_S, type Run } from './rules.ts';
import { OVERHANG, view } from './view.ts';
import { bold, GOLD, lined, TONES, type Tone } from './words.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(12);

/**
 * Reaches OVERHANG beyond the view on all four sides, as the ground of the road does, so the
 * dimming has no visible edge there.
 */
function dim(c: Context, alpha: number): void {
  c.fillStyle = `rgba(20,6,44,${alpha})`;
  c.fillRect(-OVERHANG, -OVERHANG, view.W + 2 * OVERHANG, view.H + 2 * OVERHANG);
}

/**
 * The age is held between 0 and the full time, so the scale stays at its end value afterwards and
 * callers may go on passing a growing age.
 */
const springAt = (age: number, seconds: number) => Kit.ease.back(Kit.clamp(age / seconds, 0, 1));

/**
 * Draws about the point x, y, so `draw` must place its picture or text around 0, 0.
 */
function scaled(c: Context, x: number, y: number, scale: number, draw: () => void): void {
  // At scale 0 there is nothing to see, and a negative scale would draw mirrored.
  if (scale <= 0) return;
  c.save();
  c.translate(x, y);
  if (scale !== 1) c.scale(scale, scale);
  draw();
  c.restore();
}

interface Button {
  words: string;
  size: number;
  scale: number;
  hasRim?: boolean;
}

/** About its middle; the words stand 2 px below it. */
function button(c: Context, { x, y, w, h }: Rect, { words, size, scale, hasRim = false }: Button): void {
  // An empty margin around the button within its picture. The shadow with its blur of 30 would
  // otherwise be cut off at the picture's edge.
  const room = 40;
  // The key holds only the words, so buttons that differ in their rim should also differ in their
  // words.
  const made = kept.get(`button ${words}`, w + 2 * room, h + 2 * room, (p) => {
    p.translate(room, room);
    Kit.roundRect(p, 0, 0, w, h, h / 2);
    p.fillStyle = sideways(p, 0, w, { 0: '#ffd83d', 0.45: '#ff9a4a', 1: '#ff5fae' });
    castShadow(p, 'rgba(255,120,120,0.75)', 30);
    p.fill();
    // The shadow belongs to the first fill alone. Left on, the gloss, the rim and the words would
    // each cast it again.
    p.shadowColor = 'transparent';
    // The gloss is a plain rectangle, and the clip gives it the button's round ends. The restore
    // takes the clip away but leaves the path, so the rim's stroke below can still follow it.
    p.save();
    p.clip();
    p.fillStyle = downward(p, 0, h, {
      0: 'rgba(255,255,255,0.5)',
      0.45: 'rgba(255,255,255,0.06)',
      1: 'rgba(90,0,60,0.25)',
    });
    p.fillRect(0, 0, w, h);
    p.restore();
    if (hasRim) {
      p.lineWidth = 3;
      p.strokeStyle = 'rgba(255,255,255,0.6)';
      p.stroke();
    }
    // The room leaves out the two round ends: a button of 8 u by 1.5 u has 6.5 u for its words.
    write(p, words, w / 2, h / 2 + 2, { size, weight: 900, colour: '#3a0d38', room: w - h });
  });
  // Moved back by half the size and by the margin, so that the button's middle, and not the
  // picture's corner, lies on x, y.
  scaled(c, x, y, scale, () => copy(c, made, -w / 2 - room, -h / 2 - room));
}

/**
 * Swings between 0.96 and 1.04, about once in 1.26 seconds.
 */
const pulseAt = (t: number) => 1 + 0.04 * Math.sin(5 * t);

/** The title leans already in its picture: a turned copy takes long. */
function drawTitle(c: Context, x: number, y: number, size: number, scale: number): void {
  const [w, h] = [9.4 * size, 2.6 * size];
  const made = kept.get('title', w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.rotate(-0.03);
    p.font = `italic 900 ${size}px ${Kit.UI}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.lineJoin = 'round';
    const words = 'VIVEVAV OVAZ';
    // Measuring needs the font set above. The factor only ever shrinks: words wider than 92
    // percent of the picture are made to fit, and shorter ones keep their size.
    const fit = Math.min(1, (0.92 * w) / p.measureText(words).width);
    p.scale(fit, fit);
    // Three layers from wide to narrow: a dark outline that carries the shadow, a thinner pink one
    // over it, and the filled letters on top. In another order the wide outline would cover the
    // rest.
    castShadow(p, '#ff2f9d', 0.35 * size);
    p.lineWidth = 0.16 * size;
    p.strokeStyle = '#2a0a4a';
    p.strokeText(words, 0, 0);
    p.shadowColor = 'transparent';
    p.lineWidth = 0.07 * size;
    p.strokeStyle = '#ff4fb0';
    p.strokeText(words, 0, 0);
    const [top, bottom] = TONES.title;
    // The two middle stops lie close together, so the colour changes almost at once at half
    // height, like a horizon across the letters.
    p.fillStyle = downward(p, -0.42 * size, 0.42 * size, {
      0: top,
      0.48: '#ffb04a',
      0.52: '#ff7a6a',
      1: bottom,
    });
    p.fillText(words, 0, 0);
  });
  scaled(c, x, y, scale, () => copy(c, made, -w / 2, -h / 2));
}

/** `age`: the seconds since the page came up. */
export function drawMenu(c: Context, best: number, age: number, t: number): void {
  const { W, H, u } = view;
  const isTouch = Kit.touchFirst();
  dim(c, 0.35);
  // On a narrow view W / 9 wins. The title's words then take at most 9.4 × 0.92 / 9, about 96
  // percent of the width.
  const size = Math.min(2.6 * u, W / 9);
  drawTitle(c, W / 2, 0.15 * H, size, springAt(age, 0.6));
  const under = 'Dodge the traffic  ·  grab coins  ·  skim cars for bonus';
  lined(c, under, W / 2, 0.15 * H + 0.85 * size, 0.6 * u, 'center', 0.94 * W);
  const w = Math.min(0.9 * W, 14 * u);
  const card: Rect = { x: (W - w) / 2, y: 0.4 * H, w, h: 4.6 * u };
  glass(c, card, 0.8 * u, 'rgba(255,160,70,0.7)');
  const words = isTouch ? 'Tap to race' : 'OK  to race';
  button(
    c,
    { x: W / 2, y: card.y + 1.35 * u, w: 8 * u, h: 1.5 * u },
    { words, size: 0.8 * u, scale: pulseAt(t), hasRim: true },
  );
  const record = best > 0 ? `👑 Best ${best}` : '👑 No record yet';
  write(c, record, W / 2, card.y + 2.85 * u, { size: 0.7 * u, weight: 800, colour: GOLD });
  const keys = isTouch ? STEER_HINT : '◀ ▶ change lane  ·  OK boost when full  ·  Back for games';
  write(c, keys, W / 2, card.y + 3.8 * u, { size: 0.5 * u, colour: 'rgba(255,255,255,0.8)', room: w - u });
}

/**
 * The age must start again at 0 for each word, as it drives the spring of 0.3 seconds by which the
 * word comes in.
 */
function drawWord(c: Context, words: string, age: number, tone: Tone): void {
  const { W, H, u } = view;
  scaled(c, W / 2, 0.3 * H, springAt(age, 0.3), () => bold(c, words, 0, 0, 3.2 * u, tone));
}

export function drawCountdown(c: Context, { phaseT }: Run): void {
  const { W, H, u } = view;
  // The road of before gives way softly.
  if (phaseT < 0.3) dim(c, 0.9 * (1 - phaseT / 0.3));
  // Each word lasts COUNT_S. After the third the index is past the list, `words` is undefined, and
  // nothing is drawn.
  const words = ['3', '2', '1'][Math.floor(phaseT / COUNT_S)];
  // The remainder is the age of the present number, so each one springs in afresh.
  if (words) drawWord(c, words, phaseT % COUNT_S, 'orange');
  glass(c, { x: W / 2 - 9 * u, y: 0.42 * H, w: 18 * u, h: 1.3 * u }, 0.65 * u);
  const keys = Kit.touchFirst() ? STEER_HINT : '◀ ▶ change lane   ·   OK boost when full   ·   ▼ pause';
  write(c, keys, W / 2, 0.42 * H + 0.65 * u, { size: 0.55 * u, room: 17 * u });
}

/** The countdown's last word stays while the first metres are driven. */
export function drawGo(c: Context, { runT }: Run): void {
  if (runT >= 0.8) return;
  // Full until 0.5 seconds, then fading over the last 0.3: at 0.65 it is half. The early return
  // above keeps it from going below zero.
  c.globalAlpha = Kit.clamp((0.8 - runT) / 0.3, 0, 1);
  drawWord(c, 'GO!', runT, 'cyan');
  c.globalAlpha = 1;
}

export function drawPause(c: Context): void {
  const { W, H, u } = view;
  dim(c, 0.62);
  bold(c, 'Paused', W / 2, 0.4 * H, 2.2 * u, 'orange');
  const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on   ·   Back for games';
  write(c, words, W / 2, 0.55 * H, { size: 0.7 * u, colour: 'rgba(255,255,255,0.9)' });
}

interface Results {
  best: number;
  isNewBest: boolean;
  /** Seconds since the panel came up. */
  age: number;
  /** The next run may start. */
  isReady: boolean;
}

export function drawOver(c: Context, run: Run, { best, isNewBest, age, isReady }: Results, t: number): void {
  const { W, H, u } = view;
  const [w, h] = [Math.min(0.9 * W, 14 * u), 10.4 * u];
  // The rays are left out altogether, and not passed as undefined, when there is no new record.
  const look = isNewBest ? { rays: GOLD } : {};
  endPanel(c, age, { w, h, fill: ['#6a2a9e', '#220a48'], rim: '#ff9f1c', ...look }, () => {
    // Heights on the panel are shares of its height counted from its middle: 0 is the middle, and
    // -0.5 would be the upper edge.
    const at = (share: number) => H / 2 + share * h;
    const room = w - 1.4 * u;
    bold(c, 'CRASHED!', W / 2, at(-0.37), 1.5 * u, 'coral');
    bold(c, String(Math.round(run.shown)), W / 2, at(-0.17), 2.1 * u, 'score', room);
    const record = isNewBest ? '🎉 New best score!' : `👑 Best ${best}`;
    write(c, record, W / 2, at(0), { size: 0.7 * u, weight: 800, colour: isNewBest ? GOLD : '#fff' });
    // The display takes 3.2 km/h for each unit per second, so the distance is divided by the 3600
    // seconds of an hour: 11250 units make 10.00 km.
    const km = ((3.2 * run.pos) / 3600).toFixed(2);
    const smashes = run.smashes ? `    💥 ${run.smashes}` : '';
    const calls = `${run.nears} close call${run.nears === 1 ? '' : 's'}`;
    const tally = `🛣️ ${km} km    🪙 ${run.coinsGot}    ⚡ ${calls}${smashes}`;
    write(c, tally, W / 2, at(0.13), { size: 0.52 * u, colour: 'rgba(255,255,255,0.85)', room });
    // The button's dimming multiplies the strength the panel is drawn with, so it follows if the
    // panel itself is faded. The old value is put back at the end, after the last line has been
    // dimmed as well.
    const { globalAlpha } = c;
    if (!isReady) c.globalAlpha = 0.4 * globalAlpha;
    const words = Kit.touchFirst() ? 'Tap  play again' : 'OK  play again';
    button(
      c,
      { x: W / 2, y: at(0.3), w: 7.5 * u, h: 1.35 * u },
      { words, size: 0.72 * u, scale: isReady ? pulseAt(t) : 1 },
    );
    write(c, 'Back for games', W / 2, at(0.43), { size: 0.45 * u, colour: 'rgba(255,255,255,0.6)' });
    c.globalAlpha = globalAlpha;
  });
}
