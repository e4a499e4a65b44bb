// The wheel in each frame: pads pushed in and lit, rings that run outwards, and the dial that counts.

import { copy } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { ACCENT, type Game, RIPPLE_S } from './game.ts';
import { type Layout, padCentre } from './layout.ts';
import type { Part, Wheel } from './pads.ts';
import { PADS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const put = (c: Context, { made, x, y }: Part, cx: number, cy: number) => copy(c, made, cx + x, cy + y);

function drawPads(c: Context, layout: Layout, { pads, lit }: Wheel, game: Game): void {
  const { cx, cy } = layout;
  const hasFailed = game.state === 'fail' || game.state === 'over';
  for (const pad of PADS.keys()) {
    // After a mistake the pad that was due stands out.
    const light = game.glow[pad]! * (hasFailed && pad !== game.rightPad ? 0.4 : 1);
    const { x, y } = padCentre(layout, pad);
    scaledAt(c, x, y, 1 - 0.035 * game.press[pad]!, () => {
      // Nothing of it is seen under a pad that is fully lit.
      if (light < 1) put(c, pads[pad]!, cx - x, cy - y);
      if (light <= 0.01) return;
      c.globalAlpha = Math.min(1, light);
      put(c, lit[pad]!, cx - x, cy - y);
    });
  }
}

function drawLights(c: Context, layout: Layout, { blooms, red }: Wheel, game: Game, t: number): void {
  const { state, stateT } = game;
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
    const swing = state === 'fail' ? 1 : 1 - stateT / 0.6;
    c.globalAlpha = 0.4 + 0.4 * Math.abs(Math.sin(14 * t)) * swing;
    put(c, red, x, y);
  }
  c.restore();
}

function drawRipples(c: Context, { cx, cy, ro, ri }: Layout, { ripples }: Game): void {
  for (const { t, colour } of ripples) {
    if (t < 0) continue;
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
  if (state === 'show') return [Math.min(step, order.length) / order.length, 'rgba(255,255,255,0.5)'];
  if (state === 'good') return [1, '#7dffb8'];
  if (state === 'fail' || state === 'over') return [1, '#ff4d6d'];
  return undefined;
}

function drawRing(c: Context, r: number, game: Game): void {
  c.lineWidth = 0.07 * r;
  c.beginPath();
  c.arc(0, 0, 0.8 * r, 0, 2 * Math.PI);
  c.strokeStyle = 'rgba(255,255,255,0.08)';
  c.stroke();
  const [share, colour] = progress(game) ?? [0, ''];
  if (!share) return;
  c.beginPath();
  c.arc(0, 0, 0.8 * r, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
  c.lineCap = 'round';
  c.strokeStyle = colour;
  c.stroke();
}

function drawStart(c: Context, r: number, t: number): void {
  scaledAt(c, 0, 0, 1 + 0.05 * Math.sin(4 * t), () => {
    c.beginPath();
    c.moveTo(-0.18 * r, -0.32 * r);
    c.lineTo(0.32 * r, 0);
    c.lineTo(-0.18 * r, 0.32 * r);
    c.closePath();
    // The same line round it makes its corners round.
    c.lineJoin = 'round';
    c.lineWidth = 0.05 * r;
    c.fillStyle = c.strokeStyle = ACCENT;
    c.fill();
    c.stroke();
    const look = { size: 0.17 * r, colour: 'rgba(255,255,255,0.8)', weight: 800 };
    write(c, Kit.touchFirst() ? 'TAP' : 'OK', 0, 0.52 * r, look);
  });
}

function drawDial(c: Context, { cx, cy }: Layout, { dial, dialR: r }: Wheel, game: Game, t: number): void {
  const { dialPop, state, order, score, bump } = game;
  const swell = 0.08 * Kit.ease.out(dialPop) * Math.sin(Math.PI * dialPop);
  scaledAt(c, cx, cy, 1 + swell, () => {
    put(c, dial, 0, 0);
    drawRing(c, r, game);
    if (state === 'menu') {
      drawStart(c, r, t);
      return;
    }
    const isOver = state === 'fail' || state === 'over';
    const look = { size: 0.15 * r, colour: 'rgba(180,220,255,0.75)', weight: 800 };
    write(c, isOver ? 'SCORE' : 'ROUND', 0, -0.4 * r, look);
    scaledAt(c, 0, 0.08 * r, 1 + 0.15 * bump, () => {
      const number = String(isOver ? score : order.length);
      outlined(c, number, 0, 0, 0.68 * r, { bottom: isOver ? '#ff8095' : ACCENT });
    });
  });
}

export function drawWheel(c: Context, layout: Layout, wheel: Wheel, game: Game, t: number): void {
  scaledAt(c, layout.cx, layout.cy, 1, () => wheel.base(c));
  drawPads(c, layout, wheel, game);
  drawLights(c, layout, wheel, game, t);
  drawRipples(c, layout, game);
  drawDial(c, layout, wheel, game, t);
}
