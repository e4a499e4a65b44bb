// Draws the snake: a round body with light along its back, and a face that watches the food. All measures are cells.
import type { Point } from '../kit/input.ts';
import type { Layout } from './layout.ts';
import type { Run } from './rules.ts';
import { FINE, type Spine, spineOf, trace, traceRing } from './spine.ts';

type Context = CanvasRenderingContext2D;

/** By the segment's number; every sixth one is a band. */
const SKIN = ['#3ddc84', '#34c977', '#2bb56b', '#34c977'] as const;
const BAND = '#ffd23f';
const HEAD = '#45e892';
const RIM = '#0b4a2c';
/** After a crash it turns grey from its head on, so many segments a second. */
const GRAY = { skin: '#6e7a76', head: '#7d8a86', rim: '#2c3633', perSecond: 30 } as const;

interface Look {
  /** Radians. */
  angle: number;
  /** Seconds since the crash. */
  dead: number | undefined;
  isBlinking: boolean;
  /** How far the tongue is out, from 0 to 1. */
  tongue: number;
}

/** A pale one between each two segments, along the back. */
function drawScales(
  c: Context,
  spine: readonly Spine[],
  last: number,
  isGray: (segment: number) => boolean,
): void {
  c.beginPath();
  for (let segment = 1; segment < last / FINE - 1; segment += 1) {
    if (segment % 6 === 3 || isGray(segment)) continue;
    const { x, y, nx, ny, half } = spine[segment * FINE]!;
    const [long, wide] = [0.24 * half, 0.32 * half];
    c.moveTo(x + wide * nx, y + wide * ny);
    c.lineTo(x + long * ny, y - long * nx);
    c.lineTo(x - wide * nx, y - wide * ny);
    c.lineTo(x - long * ny, y + long * nx);
  }
  c.fillStyle = 'rgba(226,255,214,0.42)';
  c.fill();
}

function drawBody(c: Context, spine: readonly Spine[], dead: number | undefined): void {
  const last = spine.length - 1;
  const bends = spine.filter(({ isBend }) => isBend);
  const whole = (colour: string, wide: number, x = 0, y = 0, endsEarly = false) => {
    c.translate(x, y);
    trace(c, bends, wide, endsEarly);
    c.translate(-x, -y);
    c.fillStyle = colour;
    c.fill();
  };
  whole('rgba(0,16,8,0.35)', 1, 0.06, 0.13);
  whole(dead === undefined ? RIM : GRAY.rim, 1.06);
  whole(SKIN[1], 0.9);

  const rings = new Map<string, [from: number, to: number][]>();
  const isGray = (segment: number) => dead !== undefined && segment < GRAY.perSecond * dead;
  for (let segment = 0; segment <= last / FINE; segment += 1) {
    const isBand = segment % 6 === 3;
    const colour = isGray(segment) ? GRAY.skin : isBand ? BAND : SKIN[segment % SKIN.length]!;
    const half = (isBand && !isGray(segment) ? 0.34 : 0.5) * FINE;
    const [from, to] = [Math.max(0, segment * FINE - half), Math.min(last, segment * FINE + half)];
    if (colour === SKIN[1] || from >= to) continue;
    rings.set(colour, [...(rings.get(colour) ?? []), [Math.round(from), Math.round(to)]]);
  }
  for (const [colour, all] of rings) {
    c.beginPath();
    for (const [from, to] of all) traceRing(c, spine, from, to);
    c.fillStyle = colour;
    c.fill();
  }
  drawScales(c, spine, last, isGray);
  // Light along its back.
  whole('rgba(255,255,255,0.2)', 0.5, -0.07, -0.09, true);
  whole('rgba(255,255,255,0.4)', 0.16, -0.12, -0.15, true);
}

function oval(c: Context, colour: string, x: number, y: number, rx: number, ry = rx): void {
  c.beginPath();
  c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  c.fillStyle = colour;
  c.fill();
}

/** Lines from point to point. */
function lines(c: Context, colour: string, width: number, ...all: [number, number, number, number][]): void {
  c.beginPath();
  for (const [x, y, toX, toY] of all) {
    c.moveTo(x, y);
    c.lineTo(toX, toY);
  }
  c.lineCap = 'round';
  c.lineWidth = width;
  c.strokeStyle = colour;
  c.stroke();
}

/** `sight` is where the eyes look, in radians from straight ahead. */
function drawEyes(c: Context, { dead, isBlinking }: Look, sight: number): void {
  const r = 0.225;
  for (const side of [-1, 1]) {
    const [x, y] = [0.1, side * 0.33];
    oval(c, 'rgba(255,110,150,0.55)', 0.42, side * 0.3, 0.1, 0.07);
    oval(c, dead === undefined ? RIM : GRAY.rim, 0.76, side * 0.12, 0.045, 0.03);
    oval(c, dead === undefined ? RIM : GRAY.rim, x, y, r + 0.035);
    if (dead !== undefined) {
      oval(c, '#fff', x, y, r);
      const far = 0.09;
      lines(c, '#26302d', 0.06, [x - far, y - far, x + far, y + far], [x - far, y + far, x + far, y - far]);
    } else if (isBlinking) oval(c, '#fff', x, y, r, 0.18 * r);
    else {
      oval(c, '#fff', x, y, r);
      const [px, py] = [x + 0.15 * r + 0.06 * Math.cos(sight), y + 0.06 * Math.sin(sight)];
      oval(c, '#12231b', px, py, 0.55 * r);
      oval(c, '#fff', px - 0.03, py - 0.04, 0.17 * r);
    }
  }
}

function drawHead(c: Context, at: Point, look: Look, food: Point | undefined): void {
  const { angle, dead, tongue } = look;
  const isDead = dead !== undefined;
  const shiver = isDead ? Math.sin(50 * dead) * 0.06 * Math.max(0, 1 - 2 * dead) : 0;
  c.save();
  c.translate(at.x + shiver, at.y);
  /** Turned with the head, but lit from the upper left as all else is. */
  const skull = (k: number, colour: string, x = 0, y = 0) => {
    c.save();
    c.translate(x, y);
    c.rotate(angle);
    oval(c, colour, 0.02, 0, 0.62 * k + 0.04, 0.6 * k + 0.04);
    oval(c, colour, 0.5, 0, 0.36 * k + 0.04, 0.35 * k + 0.04);
    c.restore();
  };
  skull(1, 'rgba(0,16,8,0.35)', 0.06, 0.13);
  if (tongue && !isDead) {
    const tip = 0.78 + 0.42 * tongue;
    const forks = [-0.09, 0.09].map((side): [number, number, number, number] => [tip, 0, tip + 0.14, side]);
    c.rotate(angle);
    lines(c, '#ff3b5c', 0.08, [0.6, 0, tip, 0], ...forks);
    c.rotate(-angle);
  }
  skull(1.04, isDead ? GRAY.rim : RIM);
  skull(0.93, isDead ? GRAY.head : HEAD);
  c.rotate(angle);
  oval(c, 'rgba(255,255,255,0.24)', -0.02, 0, 0.4, 0.36);
  oval(c, 'rgba(255,255,255,0.2)', 0.5, 0, 0.2, 0.17);
  if (!isDead) {
    c.lineWidth = 0.09;
    c.lineCap = 'round';
    c.strokeStyle = BAND;
    for (const side of [-1, 1]) {
      c.beginPath();
      c.arc(0.02, 0, 0.54, Math.PI + side * 0.35, Math.PI + side * 0.95, side < 0);
      c.stroke();
    }
  }
  drawEyes(c, look, food ? Math.atan2(food.y - at.y, food.x - at.x) - angle : 0);
  c.restore();
}

/** One that lies still on a picture, its head to the right. All measures are cells. */
export function paintSnake(c: Context, body: readonly Point[], hasHead: boolean): void {
  const spine = spineOf({ body, prev: body, cols: 99, rows: 99 }, 1);
  drawBody(c, spine, undefined);
  if (hasHead)
    drawHead(c, spine[0]!, { angle: 0, dead: undefined, isBlinking: false, tongue: 0.6 }, undefined);
}

/** Where its head has glided to: a snake that has not moved yet, or never will again, stands on its cells. */
const glideOf = ({ prev, body, acc, stepT }: Readonly<Run>) => (prev === body ? 1 : Math.min(1, acc / stepT));
export const headOf = (run: Readonly<Run>): Point => spineOf(run, glideOf(run))[0]!;

export function drawSnake(c: Context, { bx, by, bw, bh, cs }: Layout, run: Readonly<Run>, look: Look): void {
  const { cols, rows, mode } = run;
  const spine = spineOf(run, glideOf(run));
  // It is drawn once for each side of the board on which a part of it shows.
  const sides = new Map<string, Point>();
  for (const { x, y } of spine) {
    for (const off of [-0.5, 0.5]) {
      const side = {
        x: Math.floor((x + 0.5 + off) / cols) * cols,
        y: Math.floor((y + 0.5 + off) / rows) * rows,
      };
      sides.set(`${side.x} ${side.y}`, side);
    }
  }
  c.save();
  if (mode === 'wrap') {
    c.beginPath();
    c.rect(bx, by, bw, bh);
    c.clip();
  }
  c.translate(bx + cs / 2, by + cs / 2);
  c.scale(cs, cs);
  for (const { x, y } of mode === 'wrap' ? sides.values() : [{ x: 0, y: 0 }]) {
    c.save();
    c.translate(-x, -y);
    drawBody(c, spine, look.dead);
    const food = run.star ?? run.apple;
    drawHead(c, spine[0]!, look, food && { x: food.x + x, y: food.y + y });
    c.restore();
  }
  c.restore();
}
