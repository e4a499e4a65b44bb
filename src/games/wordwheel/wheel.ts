// The wheel with its letters, the line through those that are chosen, the word they make, and letters in flight.

import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { softLight, starPath } from '../shared/paint/glints.ts';
import { write } from '../shared/paint/texts.ts';
import { letterPos, slotPos, tilePos } from './layout.ts';
import { drawBall, drawTile, type Material } from './pieces.ts';
import type { Flyer, Round } from './state.ts';

/**
 * Draws the letter wheel and all that happens to its letters, reading the Round and changing
 * nothing in it. The wheel's body is a picture made through kept; drawWheel copies it and lays the
 * line, the balls and the focus ring over it. drawWord shows the chosen letters as tiles, or the
 * progress when there are none, and drawFlyers moves tiles through the air. Letters are known by
 * their index in the level, slots by their place on the wheel, and the two must not be mixed.
 * Endless motion follows t, while anything that began at a stored moment is measured with now().
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(4);

/**
 * Expects the origin at the wheel's centre. All measures are shares of r, and the layers go from
 * the rim inwards and then up to the studs and the gleam.
 */
function paintWheel(c: Context, r: number): void {
  const disc = (far: number, fill: string | CanvasGradient) => {
    c.beginPath();
    c.arc(0, 0, far, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  castShadow(c, 'rgba(10,0,24,0.7)', 0.14 * r, 0.06 * r);
  disc(
    r,
    withStops(c.createLinearGradient(-0.7 * r, -0.7 * r, 0.7 * r, 0.7 * r), {
      0: '#fff3c4',
      0.2: '#f7cf55',
      0.45: '#b2720f',
      0.62: '#ffe28a',
      0.82: '#cf9220',
      1: '#7a4503',
    }),
  );
  // The shadow belongs to the rim alone; left on, each later fill and stroke would cast one too.
  c.shadowColor = 'transparent';
  const inner = 0.88 * r;
  // Shows as a thin dark groove, 0.015 r wide, between the gold and the inner disc that is painted
  // over it.
  disc(inner + 0.015 * r, '#5a2f00');
  disc(
    inner,
    withStops(c.createRadialGradient(-0.2 * r, -0.3 * r, 0, 0, 0, inner), {
      0: '#8a5be0',
      0.5: '#5d35ad',
      0.86: '#3d1f80',
      1: '#220f52',
    }),
  );
  // A light line slightly lower and a dark one on top look like a cut in the surface. The path is
  // built again after each translate because a canvas fixes points as they are added, so one built
  // before wouldn't move.
  const engrave = (path: () => void) => {
    c.lineWidth = 0.012 * r;
    for (const [down, colour] of [
      [0.008 * r, 'rgba(214,184,255,0.3)'],
      [0, 'rgba(20,4,54,0.6)'],
    ] as const) {
      c.save();
      c.translate(0, down);
      path();
      c.strokeStyle = colour;
      c.stroke();
      c.restore();
    }
  };
  for (const share of [0.3, 0.78]) {
    engrave(() => {
      c.beginPath();
      c.arc(0, 0, share * inner, 0, 2 * Math.PI);
    });
  }
  engrave(() => starPath(c, 0, 0, 8, 0.76 * inner, 0.32 * inner));
  starPath(c, 0, 0, 8, 0.28 * inner, 0.13 * inner);
  c.fillStyle = downward(c, -0.28 * inner, 0.28 * inner, {
    0: 'rgba(255,224,150,0.55)',
    1: 'rgba(255,170,80,0.2)',
  });
  c.fill();
  for (let stud = 0; stud < 24; stud += 1) {
    const angle = (stud * Math.PI) / 12;
    // 0.94 r is the middle of the gold rim, which runs from 0.88 r to r. The 24 studs stand 15
    // degrees apart, each over a slightly larger, lower dark dot.
    const [x, y] = [0.94 * r * Math.cos(angle), 0.94 * r * Math.sin(angle)];
    c.beginPath();
    c.arc(x, y + 0.006 * r, 0.02 * r, 0, 2 * Math.PI);
    c.fillStyle = '#6d3c00';
    c.fill();
    c.beginPath();
    c.arc(x, y, 0.015 * r, 0, 2 * Math.PI);
    c.fillStyle = '#fff6cc';
    c.fill();
  }
  c.beginPath();
  // Canvas angles run clockwise from the right, so 1.08 π to 1.42 π is the upper left, where a
  // gleam suits the light.
  c.arc(0, 0, 0.83 * r, 1.08 * Math.PI, 1.42 * Math.PI);
  c.lineWidth = 0.03 * r;
  c.lineCap = 'round';
  c.strokeStyle = 'rgba(255,255,255,0.28)';
  c.stroke();
}

/**
 * Both the line and the balls take their places from here, so they stay together while the wheel
 * spins.
 */
const posOf = ({ layout, order, spin }: Round, letter: number): Point =>
  letterPos(layout, order, spin, letter);

function drawLine(c: Context, round: Round): void {
  const { word, layout } = round;
  const { lr } = layout.wheel;
  c.save();
  c.lineJoin = 'round';
  c.lineCap = 'round';
  c.beginPath();
  for (const { x, y } of word.map((letter) => posOf(round, letter))) c.lineTo(x, y);
  // The same path is stroked five times, from wide to narrow. The first three add light and make
  // the glow; the last two cover it with a solid core. With lr at 50 the widths go from 43 to 4.
  for (const [width, colour, mode] of [
    [0.86, 'rgba(255,120,20,0.08)', 'lighter'],
    [0.66, 'rgba(255,130,20,0.13)', 'lighter'],
    [0.46, 'rgba(255,140,30,0.26)', 'lighter'],
    [0.26, '#ffb347', 'source-over'],
    [0.08, '#fff8e4', 'source-over'],
  ] as const) {
    c.globalCompositeOperation = mode;
    c.lineWidth = width * lr;
    c.strokeStyle = colour;
    c.stroke();
  }
  c.restore();
}

function drawFocus(c: Context, t: number, { layout, focus, order }: Round): void {
  // The focus is a slot, not a letter, so it stays where it is when the order changes. Values from
  // order.length up are buttons and must not come here.
  const { x, y } = slotPos(layout, focus, order.length);
  const r = 1.14 * layout.wheel.lr + 2 * Math.sin(6 * t);
  const round = (far: number, width: number, colour: string, from = 0, to = 2 * Math.PI) => {
    c.beginPath();
    c.arc(x, y, far, from, to);
    c.lineWidth = width;
    c.strokeStyle = colour;
    c.stroke();
  };
  c.save();
  c.globalCompositeOperation = 'lighter';
  round(r + 5, 12, 'rgba(255,200,60,0.4)');
  c.restore();
  round(r, 11, 'rgba(60,20,0,0.8)');
  round(r, 7, '#ffe066');
  c.lineCap = 'round';
  for (let arc = 0; arc < 3; arc += 1) {
    // Three short arcs a third of a turn apart chase round the ring, one full turn in about 2.5
    // units of t.
    const from = 2.5 * t + (arc * 2 * Math.PI) / 3;
    round(r, 7, '#ffffff', from, from + 0.5);
  }
  // This was set outside save and restore, so it is put back by hand; later strokes would
  // otherwise get round ends.
  c.lineCap = 'butt';
}

export function drawWheel(c: Context, t: number, round: Round): void {
  const { layout, level, word, addT, focus, order, spin, won } = round;
  const { x, y, r, lr } = layout.wheel;
  // A quarter of the radius is left free round the wheel, or the picture's edge would cut its
  // shadow.
  const half = 1.25 * r;
  const made = kept.get('wheel', 2 * half, 2 * half, (p) => {
    p.translate(half, half);
    paintWheel(p, r);
  });
  copy(c, made, x - half, y - half);
  // Drawn before the balls so that it runs beneath them. A single letter has nothing to join.
  if (word.length > 1) drawLine(c, round);
  for (const [letter, ch] of level.letters.entries()) {
    const at = posOf(round, letter);
    // Looks for the index, not the character, so of two equal letters only the chosen one lights
    // up.
    const place = word.indexOf(letter);
    // Age runs from 0 to 1 in 0.3 after the letter was added. At 0.15 it is 0.5, and the ball is
    // at its largest, 1.18. An unchosen letter counts as 1 and doesn't swell.
    const age = place < 0 ? 1 : (now() - addT[place]!) / 0.3;
    const swell = age < 1 ? 1 + 0.18 * Math.sin(Math.PI * age) : 1;
    // At rest under the panel: a ball that changes its size costs ten times as much.
    const pulse = won ? 1 : 1 + 0.02 * Math.sin(2 * t + letter);
    drawBall(c, at.x, at.y, lr, ch, place >= 0, swell * pulse);
  }
  if (!won && !spin && focus < order.length && !Kit.touchFirst()) drawFocus(c, t, round);
}

/** The word being spelled; without one, how far the level is. */
export function drawWord(c: Context, round: Round): void {
  const { layout, level, word, addT, wordFx, found, won } = round;
  const { wheel, tilesY, tileS } = layout;
  const age = wordFx ? now() - wordFx.t : 1;
  // A refused word that is none shakes sideways for 0.35, about three swings; one found before
  // only changes its material.
  const push = wordFx?.kind === 'bad' && age < 0.35 ? 0.12 * tileS * Math.sin(60 * age) : 0;
  for (const [index, letter] of word.entries()) {
    const { x, y } = tilePos(layout, index, word.length);
    const grown = Kit.ease.back(Kit.clamp((now() - addT[index]!) / 0.25, 0, 1));
    // A tile that has barely begun to grow is skipped.
    if (grown > 0.05) drawTile(c, wordFx?.kind ?? 'word', x + push, y, tileS * grown, level.letters[letter]!);
  }
  if (word.length || won) return;
  const words = `${found.size} of ${level.words.length} words found`;
  const size = Math.round(Math.max(20, 0.36 * tileS));
  // The font must be set before measureText, which measures in the current one; the panel's width
  // comes from that.
  c.font = `600 ${size}px ${Kit.UI}`;
  const [w, h] = [c.measureText(words).width + 1.6 * size, 1.9 * size];
  Kit.glass(c, wheel.x - w / 2, tilesY - h / 2, w, h, h / 2, { tint: 'rgba(50,20,90,0.5)' });
  write(c, words, wheel.x, tilesY, { size, weight: 600 });
}

function drawFlyer(c: Context, { ch, from, to, s0, s1, t0, dur, cell }: Flyer): void {
  // t0 may lie ahead, so letters can leave one after another: until then k isn't above 0 and the
  // tile waits at its start. Afterwards k stops at 1 and the tile rests at its goal until it is
  // taken out of flying.
  const k = Math.min(1, (now() - t0) / dur);
  if (k <= 0) {
    drawTile(c, 'word', from.x, from.y, s0, ch);
    return;
  }
  const e = Kit.ease.inOut(k);
  const x = Kit.lerp(from.x, to.x, e);
  // The lift is greatest halfway, 0.08 of the height, and gone at both ends, so the tile lands
  // exactly on its goal.
  const y = Kit.lerp(from.y, to.y, e) - 0.08 * Kit.H * Math.sin(k * Math.PI);
  const size = Kit.lerp(s0, s1, e);
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.5;
  softLight(c, '#ffc86a', x, y, 2.2 * size);
  c.restore();
  // A flyer with a cell is bound for the grid; one without goes to the coins.
  const material: Material = cell ? 'found' : 'again';
  drawTile(c, material, x, y, size, ch);
}

export function drawFlyers(c: Context, { flying }: Round): void {
  for (const flyer of flying) drawFlyer(c, flyer);
}
