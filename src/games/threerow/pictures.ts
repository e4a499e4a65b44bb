// What the board is made of, painted once for each size: dark enamel, a grid of light, marks of neon and their sparks.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { slab, slabs } from '../shared/paint/slab.ts';
import { PAD, SMALL } from './layout.ts';
import type { Player } from './rules.ts';
import { COL } from './ways.ts';

type Context = CanvasRenderingContext2D;
/** Paints into a square of that side. */
type Painter = (c: Context, side: number) => void;

const kept = pictures(400);
export function clearPictures(): void {
  kept.clear();
  boards.clear();
}

/** What swells and shrinks does so in steps of that many pixels: each has a picture of its own, which is copied as it is. */
const SWELL = 2;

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
  const shown = SWELL * Math.round((side * scale) / SWELL);
  if (shown < 1) return;
  const made = kept.get(name, shown, shown, (p) => paint(p, shown));
  copy(c, made, x - shown / 2, y - shown / 2);
}

// ---- The board ----

/** How far the metal frame reaches beyond the board, as a share of its side. */
const FRAME = 0.016;

function paintScrew(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  const metal = c.createRadialGradient(x - 0.4 * r, y - 0.4 * r, 0, x, y, r);
  c.fillStyle = withStops(metal, { 0: '#cdbfda', 0.6: '#82718f', 1: '#443552' });
  c.fill();
  c.lineWidth = 0.2 * r;
  c.strokeStyle = '#1a1026';
  c.beginPath();
  c.moveTo(x - 0.7 * r, y - 0.45 * r);
  c.lineTo(x + 0.7 * r, y + 0.45 * r);
  c.stroke();
}

/** A sign of dark enamel in a frame of metal. */
function paintBoard(c: Context, whole: number): void {
  const B = whole / (1 + 2 * PAD);
  const at = PAD * B;
  /** A square round the board's, so much larger on each side. */
  const square = (more: number) => {
    const side = B * (1 + 2 * more);
    Kit.roundRect(c, at - more * B, at - more * B, side, side, (0.07 + more) * B);
  };
  const diagonal = (stops: Record<number, string>) =>
    withStops(c.createLinearGradient(at, at, at + B, at + B), stops);

  castShadow(c, 'rgba(4,0,12,0.85)', 0.03 * B, 0.016 * B);
  square(FRAME);
  c.fillStyle = '#07040d';
  c.fill();
  c.shadowColor = 'transparent';
  square(FRAME - 0.004);
  c.fillStyle = diagonal({ 0: '#a593b6', 0.25: '#5d4b72', 0.5: '#3a2a4e', 0.75: '#54426a', 1: '#86739a' });
  c.fill();
  square(-0.003);
  c.fillStyle = '#07040d';
  c.fill();
  square(-0.01);
  c.fillStyle = downward(c, at, at + B, { 0: '#2b1740', 1: '#0f0819' });
  c.fill();
  c.save();
  c.clip();
  const light = c.createRadialGradient(whole / 2, whole / 2, 0, whole / 2, whole / 2, 0.62 * B);
  c.fillStyle = withStops(light, {
    0: 'rgba(120,60,90,0.34)',
    0.6: 'rgba(70,34,90,0.2)',
    1: 'rgba(20,10,50,0.05)',
  });
  c.fillRect(at, at, B, B);
  c.restore();

  const cell = (0.88 * B) / 3;
  for (let square = 0; square < 9; square += 1) {
    const side = 0.8 * cell;
    const x = at + 0.06 * B + ((square % 3) + 0.5) * cell - side / 2;
    const y = at + 0.06 * B + (Math.floor(square / 3) + 0.5) * cell - side / 2;
    Kit.roundRect(c, x, y, side, side, 0.18 * cell);
    c.fillStyle = downward(c, y, y + side, { 0: '#0d0617', 1: '#170b26' });
    c.fill();
    c.strokeStyle = downward(c, y, y + side, { 0: 'rgba(0,0,0,0.5)', 1: 'rgba(190,160,220,0.2)' });
    c.lineWidth = Math.max(1, 0.01 * cell);
    c.stroke();
  }
  for (const x of [0.028, 0.972]) {
    for (const y of [0.028, 0.972]) paintScrew(c, at + x * B, at + y * B, 0.0135 * B);
  }
}

/** The lines of the grid, in shares of a square: how far they stop before its edge, and the room for their light. */
const [STOP, GLOW] = [0.08, 0.3];

/** One line of light, upright. By itself, so that its light can pulse over the still board. */
function paintLine(c: Context, cell: number): void {
  const [x, from, to] = [GLOW * cell, GLOW * cell, (GLOW + 3 - 2 * STOP) * cell];
  c.lineCap = 'round';
  c.beginPath();
  c.moveTo(x, from);
  c.lineTo(x, to);
  for (const [width, ink, light, blur] of [
    [0.06, 'rgba(255,190,160,0.4)', '#ff8a6a', 0.22],
    [0.04, '#ffb59a', '#ff7a50', 0.07],
    [0.018, '#fff0e6', 'transparent', 0],
  ] as const) {
    castShadow(c, light, blur * cell);
    c.strokeStyle = ink;
    c.lineWidth = width * cell;
    c.stroke();
  }
}

/** The part of the board without a see-through corner begins so far inside it. */
const SOLID = 0.03;
const boards = slabs();

/** The two sizes at which the board rests. */
const restAt = (scale: number) => [1, SMALL].find((one) => Math.abs(one - scale) < 0.001);

export function drawSlab(c: Context, x: number, y: number, size: number, scale: number): void {
  const rest = restAt(scale);
  if (!rest) {
    // Between them it is stretched, and too fast for anyone to see how roughly.
    const whole = Math.round((1 + 2 * PAD) * size);
    const made = kept.get('board', whole, whole, (p) => paintBoard(p, whole));
    const shown = whole * scale;
    c.imageSmoothingEnabled = false;
    c.drawImage(made, x - shown / 2, y - shown / 2, shown, shown);
    c.imageSmoothingEnabled = true;
    return;
  }
  const side = rest * size;
  const [inside, margin] = [(1 - 2 * SOLID) * side, (PAD + SOLID) * side];
  const board = boards.get(`board ${rest}`, String(size), () =>
    slab(inside, inside, margin, (p) => {
      p.translate(-margin, -margin);
      paintBoard(p, (1 + 2 * PAD) * side);
    }),
  );
  board(c, x - inside / 2, y - inside / 2);
}

export function drawGrid(c: Context, x: number, y: number, whole: number, scale: number): void {
  const rest = restAt(scale);
  const cell = (rest ?? 1) * whole;
  const [w, h] = [2 * GLOW * cell, (2 * GLOW + 3 - 2 * STOP) * cell];
  const upright = kept.get('line', w, h, (p) => paintLine(p, cell));
  const across = kept.get('line across', h, w, (p) => {
    p.transform(0, 1, 1, 0, 0, 0);
    paintLine(p, cell);
  });
  c.save();
  c.translate(x, y);
  if (!rest) {
    c.scale(scale, scale);
    c.imageSmoothingEnabled = false;
  }
  for (const at of [-cell / 2, cell / 2]) {
    copy(c, upright, at - w / 2, -h / 2);
    copy(c, across, -h / 2, at - w / 2);
  }
  c.restore();
}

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

/** None when it would be too small to be seen. */
export function starOf(colour: string, size: number): { made: HTMLCanvasElement; s: number } | undefined {
  const s = STEP * Math.round(size / STEP);
  if (s < STEP) return undefined;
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
  return { made, s };
}

export function drawStar(c: Context, colour: string, x: number, y: number, size: number): void {
  const star = starOf(colour, size);
  if (star) copy(c, star.made, x - star.s / 2, y - star.s / 2);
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
