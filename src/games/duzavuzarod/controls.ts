// Over the lane: the spin, the power, what OK does, and the word after a ball.

import { downward } from '../base/gradients.ts';
import { plate } from '../shared/family/look.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Match } from './match.ts';
import { HEAD_Z } from './physics.ts';
import { BRASS, CREAM, PLATE } from './plates.ts';
import { CAMERAS, type Layout, proj } from './view.ts';

/**
 * Paints the flat controls on top of the projected lane, reading the match afresh on each call and
 * changing nothing in it. The phase decides what is lit, filled or written: the spin panel stands
 * at the lower left, the power tube at the lower right, and the hint gets the room between them.
 * The word after a ball is a separate call, placed by the lane and not by the panels.
 */
type Context = CanvasRenderingContext2D;

function drawSpin(c: Context, { H, u }: Layout, play: Match): void {
  const { phase, spin } = play.match;
  const { player } = play.seat();
  const [w, h] = [3.8 * u, 2.3 * u];
  const [x, y] = [0.5 * u, H - 1.25 * u - h];
  const isAsked = phase === 'position' && !player.tv;
  plate(c, x, y, w, h, { ...PLATE, r: 0.3 * u, ...(isAsked && { rim: '#ffe36b', line: 5 }) });
  const middle = x + w / 2;
  write(c, 'SPIN', middle, y + 0.42 * u, { size: 0.42 * u, colour: CREAM, font: Kit.FONT });
  // Seven dots stand for the spins -3 to 3, with 0 in the middle; a spin beyond that range would
  // light none of them.
  for (let at = -3; at <= 3; at += 1) {
    const isOn = at === spin;
    c.beginPath();
    c.arc(middle + 0.48 * at * u, y + 1.12 * u, (isOn ? 0.25 : 0.12) * u, 0, 2 * Math.PI);
    c.fillStyle = isOn ? player.colour : 'rgba(255,255,255,0.4)';
    c.fill();
    if (!isOn) continue;
    c.lineWidth = 3;
    c.strokeStyle = '#fff';
    c.stroke();
  }
  const size = Math.abs(spin);
  const words = spin < 0 ? `◀ Hook left ${size}` : spin ? `Hook right ▶ ${size}` : 'Straight';
  write(c, words, middle, y + 1.84 * u, { size: 0.42 * u, colour: CREAM, room: 0.88 * w });
}

function drawPower(c: Context, { W, H, u }: Layout, play: Match): void {
  const { phase, power } = play.match;
  const isOn = phase === 'power';
  // The meter's live value while it swings, then the locked power while the ball rolls and its
  // result shows; before that the tube stays empty.
  const value = isOn ? play.powNow() : phase === 'roll' || phase === 'result' ? power : 0;
  const [w, h] = [0.8 * u, 5 * u];
  // Beside the speaker.
  const [middle, y] = [W - Math.max(1.6 * u, 64 + 0.55 * u), H - 0.9 * u - h];
  const x = middle - w / 2;
  plate(c, x, y, w, h, {
    top: '#0a1d24',
    bottom: '#071419',
    r: w / 2,
    rim: isOn ? '#ffffff' : BRASS,
    line: 5,
  });
  const pad = 0.13 * u;
  const [top, long] = [y + pad, h - 2 * pad];
  if (value > 0) {
    c.save();
    Kit.roundRect(c, x + pad, top, w - 2 * pad, long, w / 2 - pad);
    c.clip();
    // The gradient spans the whole tube and not just the filled part, so the height of the fill
    // picks its top colour: a value of 0.55 starts 0.45 of the way down, right at the yellow.
    c.fillStyle = downward(c, top, top + long, { 0: '#ff3b30', 0.45: '#ffd23f', 1: '#2ed573' });
    c.fillRect(x, top + long * (1 - value), w, long * value);
    c.restore();
  }
  Kit.roundRect(c, x + 1.8 * pad, top + pad, 0.8 * pad, long - 2 * pad, 0.4 * pad);
  c.fillStyle = 'rgba(255,255,255,0.2)';
  c.fill();
  const look = { colour: CREAM, font: Kit.FONT };
  write(c, 'POWER', middle, y - 0.4 * u, { size: 0.42 * u, ...look });
  write(c, `${Math.round(100 * value)}%`, middle, H - 0.45 * u, { size: 0.46 * u, ...look });
}

const HINTS = {
  position: ['◀ ▶ move  ·  ▲ ▼ spin  ·  OK aim', 'Tap left/right to move · tap middle to aim'],
  aim: ['OK  lock the swinging arrow', 'Tap to lock the aim'],
  power: ['OK  set the power and bowl!', 'Tap to bowl!'],
} as const;

function drawHint(c: Context, { W, H, u }: Layout, play: Match, t: number): void {
  const { phase } = play.match;
  const { player } = play.seat();
  if (phase === 'roll' || phase === 'result') return;
  // HINTS has no entry for roll and result, so the return above must stay ahead of this lookup.
  const words = player.tv ? `${player.name} is getting ready…` : HINTS[phase][Kit.touchFirst() ? 1 : 0];
  const isNow = phase === 'power' && !player.tv;
  const size = 0.46 * u;
  // measureText goes by the font set on the context, so this comes before the width is taken. At
  // its widest the hint stays 4.8 u from either edge, and the spin panel ends at 4.3 u.
  c.font = `700 ${size}px ${Kit.UI}`;
  // Between the spin and the power.
  const w = Math.min(W - 9.6 * u, c.measureText(words).width + 1.2 * u);
  const y = H - 1.05 * u;
  c.globalAlpha = isNow ? 0.85 + 0.15 * Math.sin(8 * t) : 1;
  plate(c, (W - w) / 2, y, w, 0.9 * u, { ...PLATE, r: 0.45 * u, line: 3 });
  const colour = isNow ? '#ffe36b' : CREAM;
  write(c, words, W / 2, y + 0.46 * u, { size, colour, room: w - 0.6 * u });
  c.globalAlpha = 1;
}

/**
 * Finds the head pin's line with the near camera, whatever view the lane is drawn in, so the word
 * keeps its place when the camera moves.
 */
export function drawWord(c: Context, layout: Layout, play: Match): void {
  const { word } = play.match;
  // Under the pins, which may still be falling.
  const foot = proj({ layout, ...CAMERAS.near }, 0, 0, HEAD_Z);
  if (!word || !foot) return;
  const { W, H, u } = layout;
  const { ease } = Kit;
  // A big word springs until its t reaches 0.7, a small one until 0.3; the min then holds the ease
  // at its end.
  const k = word.big ? ease.elastic(Math.min(1, word.t / 0.7)) : ease.back(Math.min(1, word.t / 0.3));
  const size = (word.big ? 2.9 : 1.5) * u;
  c.save();
  c.translate(W / 2, Math.min(foot.y + 2.3 * u, H - 2 * u));
  if (k !== 1) c.scale(k, k);
  const look = { top: '#fff6dc', bottom: word.colour, room: 0.9 * W };
  outlined(c, word.text, 0, 0, size, { ...look, ...(word.big && { rim: '#7c1c14' }) });
  c.restore();
}

export function drawControls(
  c: Context,
  layout: Layout,
  play: Match,
  isAnnouncing: boolean,
  t: number,
): void {
  drawSpin(c, layout, play);
  drawPower(c, layout, play);
  // An announcement takes away only the hint; spin and power stay in sight.
  if (!isAnnouncing) drawHint(c, layout, play, t);
}
