// The wheel in each frame: pads pushed in and lit, rings that run outwards, and the dial that counts.

import { copy } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { write } from '../shared/paint/texts.ts';
import { ACCENT, type Game, RIPPLE_S } from './game.ts';
import { type Layout, padCentre } from './layout.ts';
import { type Part, stepOf, type Wheel } from './pads.ts';
import { PADS } from './rules.ts';
import { INK, RED } from './screens.ts';

/**
 * Draws one frame of the wheel from the game's state and changes nothing in that state. The
 * resting pads are painted beforehand by paintPads, so a frame adds just what differs from them.
 * drawWheel lays the layers in a fixed order: changed pads, additive lights over them, ripples,
 * and the dial last, where it covers what lies beneath it. The layers share one canvas context, so
 * each one that changes the opacity puts it back before the next begins.
 */
type Context = CanvasRenderingContext2D;

/** A new best lights all pads in turn, twice. */
const SWEEP_S = 0.1;
/**
 * The time is cut into slots of SWEEP_S, and the slot's number modulo the number of pads names the
 * lit one. At newBestT 0.25 the slot is 2, so pad 2 is lit; after two full rounds the first
 * condition ends the sweep.
 */
const sweeps = ({ newBestT }: Game, pad: number): boolean =>
  newBestT < 2 * PADS.length * SWEEP_S && Math.floor(newBestT / SWEEP_S) % PADS.length === pad;

/**
 * A part's own x and y are offsets from the centre passed in. So one helper serves pads round the
 * wheel, blooms round a pad's centre, and the dial round (0, 0).
 */
const put = (c: Context, { made, x, y }: Part, cx: number, cy: number) => copy(c, made, cx + x, cy + y);

/** Where no pad is pushed in or lit, this is what is seen: painted into the place, so that a frame needn't. */
export function paintPads(c: Context, { cx, cy }: Layout, { pads }: Wheel): void {
  // The first picture of each pad is the one for step 0. drawPads skips a pad at step 0 without
  // light because this picture is already there.
  for (const [whole] of pads) put(c, whole!, cx, cy);
}

function drawPads(c: Context, layout: Layout, { pads, lit }: Wheel, game: Game): void {
  const { cx, cy } = layout;
  const hasFailed = game.state === 'fail' || game.state === 'over';
  for (const pad of PADS.keys()) {
    // After a mistake the pad that was due stands out.
    const light = sweeps(game, pad) ? 1 : game.glow[pad]! * (hasFailed && pad !== game.rightPad ? 0.4 : 1);
    // The same step chooses the plain and the lit picture, so that the light sits on the pad at
    // the depth to which it is pushed.
    const step = stepOf(game.press[pad]!);
    if (!step && light <= 0.01) continue;
    // Nothing of it is seen under a pad that is fully lit.
    if (step && light < 1) put(c, pads[pad]![step]!, cx, cy);
    if (light <= 0.01) continue;
    // A canvas ignores an opacity above 1 and would keep the previous value, hence the limit.
    c.globalAlpha = Math.min(1, light);
    put(c, lit[pad]![step]!, cx, cy);
    // The next pad's plain picture must be opaque, or the resting pad painted beneath would show
    // through.
    c.globalAlpha = 1;
  }
}

function drawLights(c: Context, layout: Layout, { blooms, red }: Wheel, game: Game, t: number): void {
  const { state, stateT } = game;
  // Additive blending and the changing opacity end at the restore; otherwise the ripples and the
  // dial would be added to the picture too.
  c.save();
  c.globalCompositeOperation = 'lighter';
  for (const pad of PADS.keys()) {
    if (game.glow[pad]! < 0.02) continue;
    const { x, y } = padCentre(layout, pad);
    c.globalAlpha = 0.55 * game.glow[pad]!;
    put(c, blooms[pad]!, x, y);
  }
  if (state === 'fail' || (state === 'over' && stateT < 0.6)) {
    const { x, y } = padCentre(layout, game.wrongPad);
    // Only the pulse shrinks, not the base of 0.4. In 'over' at stateT 0.3 the swing is 0.5, so
    // the opacity moves between 0.4 and 0.6.
    const swing = state === 'fail' ? 1 : 1 - stateT / 0.6;
    c.globalAlpha = 0.4 + 0.4 * Math.abs(Math.sin(14 * t)) * swing;
    put(c, red, x, y);
  }
  c.restore();
}

function drawRipples(c: Context, { cx, cy, ro, ri }: Layout, { ripples }: Game): void {
  for (const { t, colour } of ripples) {
    // A ripple with a negative time is still waiting for its start.
    if (t < 0) continue;
    // Runs from 0 to 1 over a ripple's life, and t should not exceed RIPPLE_S, as the opacity
    // would turn negative. At half the time the opacity is 0.4 and the ring has lost half of its
    // extra width.
    const age = t / RIPPLE_S;
    c.globalAlpha = 0.8 * (1 - age);
    c.beginPath();
    c.arc(cx, cy, 0.9 * ri + 0.95 * ro * Kit.ease.out(age), 0, 2 * Math.PI);
    c.lineWidth = 0.035 * ro * (1 - age) + 1;
    c.strokeStyle = colour;
    c.stroke();
  }
  c.globalAlpha = 1;
}

/** How far round the dial the light goes, and in which colour. */
function progress({ state, typed, step, order }: Game): [share: number, colour: string] | undefined {
  if (state === 'input') return [typed / order.length, ACCENT];
  // The step may reach past the end of the order; the limit keeps the ring from going round more
  // than once.
  if (state === 'show') return [Math.min(step, order.length) / order.length, 'rgba(255,244,220,0.7)'];
  if (state === 'good') return [1, '#7dffb8'];
  if (state === 'fail' || state === 'over') return [1, '#ff4d6d'];
  return undefined;
}

function drawRing(c: Context, r: number, game: Game): void {
  const [share, colour] = progress(game) ?? [0, ''];
  if (!share) return;
  c.lineWidth = 0.09 * r;
  c.beginPath();
  // Starts at the top and runs clockwise: a share of 0.25 ends at the right.
  c.arc(0, 0, 0.82 * r, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  c.lineCap = 'round';
  c.strokeStyle = colour;
  c.stroke();
}

function drawStart(c: Context, r: number, t: number): void {
  scaledAt(c, 0, 0, 1 + 0.05 * Math.sin(4 * t), () => {
    c.beginPath();
    c.moveTo(-0.15 * r, -0.38 * r);
    c.lineTo(0.29 * r, -0.08 * r);
    c.lineTo(-0.15 * r, 0.22 * r);
    c.closePath();
    // The same line round it makes its corners round.
    c.lineJoin = 'round';
    c.lineWidth = 0.05 * r;
    c.fillStyle = c.strokeStyle = RED;
    c.fill();
    c.stroke();
    write(c, Kit.touchFirst() ? 'TAP' : 'OK', 0, 0.42 * r, { size: 0.21 * r, colour: INK, weight: 800 });
  });
}

function drawDial(c: Context, { cx, cy }: Layout, { dial, dialR: r }: Wheel, game: Game, t: number): void {
  const { dialPop, state, order, score, bump } = game;
  // The sine is 0 at both ends of dialPop, so the dial begins and ends at its normal size.
  const swell = 0.08 * Kit.ease.out(dialPop) * Math.sin(Math.PI * dialPop);
  scaledAt(c, cx, cy, 1 + swell, () => {
    put(c, dial, 0, 0);
    drawRing(c, r, game);
    if (state === 'menu') {
      drawStart(c, r, t);
      return;
    }
    const isOver = state === 'fail' || state === 'over';
    const look = { size: 0.17 * r, colour: '#8c3a20', weight: 800 };
    write(c, isOver ? 'SCORE' : 'ROUND', 0, -0.38 * r, look);
    // The bump enlarges the number alone, on top of the swell of the whole dial.
    scaledAt(c, 0, 0.13 * r, 1 + 0.15 * bump, () => {
      const number = String(isOver ? score : order.length);
      write(c, number, 0, 0, { size: 0.72 * r, colour: isOver ? RED : INK, font: Kit.FONT, room: 1.1 * r });
    });
  });
}

export function drawWheel(c: Context, layout: Layout, wheel: Wheel, game: Game, t: number): void {
  drawPads(c, layout, wheel, game);
  drawLights(c, layout, wheel, game, t);
  drawRipples(c, layout, game);
  drawDial(c, layout, wheel, game, t);
}
