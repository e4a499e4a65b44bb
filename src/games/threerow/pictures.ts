// What the board is made of, painted once for each size: dark glass, a grid of light, marks of neon and their sparks.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { PAD, SMALL } from './layout.ts';
import type { Player } from './rules.ts';
import { COL } from './ways.ts';

type Context = CanvasRenderingContext2D;
/** Paints into a square of that side. */
type Painter = (c: Context, side: number) => void;

const kept = pictures(120);
export const clearPictures = (): void => kept.clear();

/** Sizes between the two at which the board rests are stretched from the nearer one. */
const NEARER = (1 + SMALL) / 2;

/** Draws a square picture round (x, y), at so much of its size. */
function put(
  c: Context,
  name: string,
  x: number,
  y: number,
  side: number,
  scale: number,
  paint: Painter,
): void {
  const shown = side * scale;
  if (shown < 1) return;
  const painted = Math.round(side * (scale < NEARER ? SMALL : 1));
  const made = kept.get(name, painted, painted, (p) => paint(p, painted));
  if (Math.abs(shown - painted) < 1) copy(c, made, x - painted / 2, y - painted / 2);
  else c.drawImage(made, x - shown / 2, y - shown / 2, shown, shown);
}

// ---- The board ----

function paintBoard(c: Context, whole: number): void {
  const B = whole / (1 + 2 * PAD);
  const at = PAD * B;
  const { roundRect } = Kit;
  const r = 0.08 * B;
  const diagonal = (stops: Record<number, string>) =>
    withStops(c.createLinearGradient(at, at, at + B, at + B), stops);

  castShadow(c, 'rgba(255,106,61,0.55)', 0.07 * B);
  roundRect(c, at, at, B, B, r);
  c.fillStyle = '#170c2c';
  c.fill();
  c.shadowColor = 'transparent';
  c.fillStyle = downward(c, at, at + B, { 0: '#43306f', 0.5: '#2a1b4c', 1: '#170d2e' });
  c.fill();

  c.save();
  c.clip();
  // The lamp stands at the upper left.
  const lamp = c.createRadialGradient(at + 0.2 * B, at, 0, at + 0.2 * B, at, 0.9 * B);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,220,200,0.3)',
    0.5: 'rgba(200,170,255,0.08)',
    1: 'rgba(10,4,22,0.3)',
  });
  c.fillRect(at, at, B, B);
  c.restore();

  const cell = (0.88 * B) / 3;
  for (let square = 0; square < 9; square += 1) {
    const side = 0.8 * cell;
    const x = at + 0.06 * B + ((square % 3) + 0.5) * cell - side / 2;
    const y = at + 0.06 * B + (Math.floor(square / 3) + 0.5) * cell - side / 2;
    roundRect(c, x, y, side, side, 0.18 * cell);
    c.fillStyle = downward(c, y, y + side, { 0: 'rgba(6,2,18,0.62)', 1: 'rgba(14,6,34,0.34)' });
    c.fill();
    const edge = c.createLinearGradient(x, y, x + side, y + side);
    c.strokeStyle = withStops(edge, {
      0: 'rgba(0,0,0,0.6)',
      0.5: 'rgba(120,90,180,0.12)',
      1: 'rgba(214,190,255,0.4)',
    });
    c.lineWidth = Math.max(1, 0.012 * cell);
    c.stroke();
  }

  c.save();
  roundRect(c, at, at, B, B, r);
  c.clip();
  c.beginPath();
  c.moveTo(at, at);
  c.lineTo(at + 0.75 * B, at);
  c.lineTo(at, at + 0.55 * B);
  c.fillStyle = diagonal({ 0: 'rgba(255,255,255,0.13)', 0.5: 'rgba(255,255,255,0.035)' });
  c.fill();
  c.restore();

  // Its polished edge: the rim catches the light, and a thin line inside it shows how thick the glass is.
  roundRect(c, at + 1.5, at + 1.5, B - 3, B - 3, r - 1.5);
  c.lineWidth = 3;
  c.strokeStyle = diagonal({ 0: '#ffd9c4', 0.5: '#c3a6ff', 1: '#a8ffe0' });
  c.stroke();
  const inner = 0.014 * B;
  roundRect(c, at + inner, at + inner, B - 2 * inner, B - 2 * inner, r - inner);
  c.lineWidth = Math.max(1, 0.003 * B);
  c.strokeStyle = diagonal({
    0: 'rgba(255,255,255,0.4)',
    0.5: 'rgba(255,255,255,0.06)',
    1: 'rgba(255,255,255,0.3)',
  });
  c.stroke();
}

/** By itself, so that its light can pulse over the still board. */
function paintGrid(c: Context, whole: number): void {
  const B = whole / (1 + 2 * PAD);
  const [first, G] = [(PAD + 0.06) * B, 0.88 * B];
  const cell = G / 3;
  const lines = () => {
    c.beginPath();
    for (const at of [first + cell, first + 2 * cell]) {
      c.moveTo(at, first + 0.08 * cell);
      c.lineTo(at, first + G - 0.08 * cell);
      c.moveTo(first + 0.08 * cell, at);
      c.lineTo(first + G - 0.08 * cell, at);
    }
    c.stroke();
  };
  c.lineCap = 'round';
  castShadow(c, '#ff8a6a', 0.22 * cell);
  c.strokeStyle = 'rgba(255,190,160,0.4)';
  c.lineWidth = 0.06 * cell;
  lines();
  castShadow(c, '#ff7a50', 0.07 * cell);
  c.strokeStyle = '#ffd7c2';
  c.lineWidth = 0.036 * cell;
  lines();
  c.shadowColor = 'transparent';
  c.strokeStyle = '#fffaf6';
  c.lineWidth = 0.02 * cell;
  lines();
}

export const drawSlab = (c: Context, x: number, y: number, size: number, scale: number): void =>
  put(c, 'board', x, y, (1 + 2 * PAD) * size, scale, paintBoard);

export const drawGrid = (c: Context, x: number, y: number, size: number, scale: number): void =>
  put(c, 'grid', x, y, (1 + 2 * PAD) * size, scale, paintGrid);

// ---- The marks ----

/** Widths as shares of the radius, from the faintest light to the tube itself. Many thin veils look like one glow. */
const TUBE = [
  [1.24, 0.035],
  [1.08, 0.045],
  [0.94, 0.055],
  [0.81, 0.07],
  [0.69, 0.09],
  [0.58, 0.12],
  [0.48, 0.18],
  [0.36, 1],
] as const;
const CORE = 0.13;

/** A mark as it is written; `progress` goes from 0 to 1. */
export function strokeMark(
  c: Context,
  player: Player,
  x: number,
  y: number,
  r: number,
  progress: number,
): void {
  const part = (from: number) => Kit.clamp((progress - from) * 2, 0, 1);
  c.beginPath();
  if (player === 1) {
    const [one, two] = [2 * r * part(0), 2 * r * part(0.5)];
    c.moveTo(x - r, y - r);
    c.lineTo(x - r + one, y - r + one);
    if (two) {
      c.moveTo(x + r, y - r);
      c.lineTo(x + r - two, y - r + two);
    }
  } else c.arc(x, y, 1.02 * r, -Math.PI / 2, -Math.PI / 2 + Math.max(0.01, progress) * 2 * Math.PI);
  c.lineCap = 'round';
  c.lineJoin = 'round';
  for (const [width, strength] of TUBE) {
    c.lineWidth = width * r;
    c.strokeStyle = Kit.rgba(COL[player], strength);
    c.stroke();
  }
  c.lineWidth = CORE * r;
  c.strokeStyle = Kit.shade(COL[player], 0.7);
  c.stroke();
}

export const RADIUS = 0.26;

export const drawMark = (c: Context, player: Player, x: number, y: number, size: number, scale = 1): void =>
  put(c, `mark ${player}`, x, y, size, scale, (p, s) => strokeMark(p, player, s / 2, s / 2, RADIUS * s, 1));

export const drawCursor = (
  c: Context,
  player: Player,
  x: number,
  y: number,
  size: number,
  scale: number,
): void =>
  put(c, `cursor ${player}`, x, y, size, scale, (p, s) => {
    const [inset, side] = [0.08 * s, 0.84 * s];
    Kit.roundRect(p, inset, inset, side, side, 0.2 * s);
    p.fillStyle = Kit.rgba(COL[player], 0.12);
    p.fill();
    castShadow(p, COL[player], 0.08 * s);
    p.lineWidth = 0.035 * s;
    p.strokeStyle = COL[player];
    p.stroke();
    p.shadowColor = 'transparent';
    p.lineWidth = 0.012 * s;
    p.strokeStyle = 'rgba(255,255,255,0.8)';
    p.stroke();
  });

/** Sparks come in all sizes: each is rounded to a step, so that it is copied as it was painted. */
const STEP = 4;

export function drawStar(c: Context, colour: string, x: number, y: number, size: number): void {
  const s = STEP * Math.round(size / STEP);
  if (s < STEP) return;
  const made = kept.get(`star ${colour}`, s, s, (p) => {
    const m = s / 2;
    p.fillStyle = withStops(p.createRadialGradient(m, m, 0, m, m, m), {
      0: Kit.rgba(colour, 0.6),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(0, 0, s, s);
    const tip = 0.85 * m;
    p.beginPath();
    p.moveTo(m, m - tip);
    for (const [dx, dy] of [
      [tip, 0],
      [0, tip],
      [-tip, 0],
      [0, -tip],
    ] as const)
      p.quadraticCurveTo(m, m, m + dx, m + dy);
    p.fillStyle = '#fff';
    p.fill();
  });
  copy(c, made, x - s / 2, y - s / 2);
}

/** What stands on a card or a panel is written on this. */
export function drawPanel(c: Context, x: number, y: number, w: number, h: number, border: string): void {
  const [wide, high] = [Math.round(w), Math.round(h)];
  const made = kept.get(`panel ${border}`, wide, high, (p) => {
    Kit.roundRect(p, 2, 2, wide - 4, high - 4, 0.12 * Math.min(wide, high));
    p.fillStyle = downward(p, 0, high, { 0: '#3a2466', 1: '#140a2c' });
    p.fill();
    p.fillStyle = downward(p, 0, high / 2, { 0: 'rgba(255,255,255,0.12)', 1: 'rgba(255,255,255,0)' });
    p.fill();
    p.lineWidth = 3;
    p.strokeStyle = border;
    p.stroke();
  });
  copy(c, made, x, y);
}
