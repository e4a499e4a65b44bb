// The discs, glossy slabs of sugar seen at the board's tilt, and stacks of them. Each stack is painted once and copied.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { outlined } from '../shared/paint/pills.ts';
import { COLOURS } from './effects.ts';
import { discHeight, SQ, THICK } from './layout.ts';
import { runOf, type Stack } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(60);
const stacks = pictures(160);
export function clearDiscs(): void {
  kept.clear();
  stacks.clear();
}

/** A disc is a little smaller than its cell; both stand on a corner. */
const DISC = 0.84;
const ROOM = 4;

/** Adds a hexagon of that radius to the path, as the tilt shows it. */
export function addHexagon(c: Context | Path2D, x: number, y: number, r: number): void {
  for (let corner = 0; corner < 6; corner += 1) {
    const angle = ((corner - 1.5) * Math.PI) / 3;
    const [px, py] = [x + r * Math.cos(angle), y + r * Math.sin(angle) * SQ];
    if (corner) c.lineTo(px, py);
    else c.moveTo(px, py);
  }
  c.closePath();
}

export function hexagon(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  addHexagon(c, x, y, r);
}

/** Round the middle of its upper face. */
function paintDisc(c: Context, colour: string, R: number): void {
  const { shade, rgba } = Kit;
  const r = DISC * R;
  const T = THICK * R;
  const half = (Math.sqrt(3) / 2) * r;
  const low = 0.5 * r * SQ;
  c.lineJoin = 'round';
  // The side: the outline of the upper face and of the same one lower down.
  c.beginPath();
  for (const [x, y] of [
    [0, -r * SQ],
    [half, -low],
    [half, low + T],
    [0, r * SQ + T],
    [-half, low + T],
    [-half, -low],
  ] as const)
    c.lineTo(x, y);
  c.closePath();
  c.fillStyle = sideways(c, -half, half, {
    0: shade(colour, -0.6),
    0.16: shade(colour, -0.26),
    0.38: shade(colour, -0.08),
    0.62: shade(colour, -0.3),
    1: shade(colour, -0.66),
  });
  c.fill();
  const edge = (down: number) => {
    c.beginPath();
    for (const [x, y] of [
      [-half, low + down],
      [0, r * SQ + down],
      [half, low + down],
    ] as const)
      c.lineTo(x, y);
    c.stroke();
  };
  c.lineWidth = 0.035 * R;
  c.strokeStyle = rgba(shade(colour, -0.75), 0.75);
  edge(T - 0.015 * R);
  c.lineWidth = 0.03 * R;
  c.strokeStyle = 'rgba(255,255,255,0.3)';
  edge(0.035 * R);

  hexagon(c, 0, 0, r);
  const light = c.createRadialGradient(-0.4 * r, -0.42 * r, 0.05 * r, 0, 0, 1.1 * r);
  c.fillStyle = withStops(light, {
    0: shade(colour, 0.55),
    0.4: shade(colour, 0.12),
    0.8: shade(colour, -0.1),
    1: shade(colour, -0.28),
  });
  c.fill();
  c.lineWidth = 0.035 * R;
  c.strokeStyle = rgba(shade(colour, 0.6), 0.85);
  hexagon(c, 0, 0, r - 0.02 * R);
  c.stroke();
  // A shallow bowl in the middle.
  hexagon(c, 0, 0, 0.74 * r);
  c.fillStyle = downward(c, -0.74 * r * SQ, 0.74 * r * SQ, {
    0: shade(colour, -0.24),
    0.5: shade(colour, 0.02),
    1: shade(colour, 0.34),
  });
  c.fill();
  c.lineWidth = 0.02 * R;
  c.strokeStyle = 'rgba(255,255,255,0.35)';
  c.stroke();
  c.beginPath();
  c.ellipse(-0.4 * r, -0.42 * r, 0.3 * r, 0.1 * r, -0.5, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.7)';
  c.fill();
  c.beginPath();
  c.arc(0.46 * r, 0.32 * r, 0.04 * R, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.9)';
  c.fill();
}

/** Round the middle of its upper face; `wide` stretches it across. */
export function drawDisc(
  c: Context,
  colour: number,
  x: number,
  y: number,
  R: number,
  scale = 1,
  wide = 1,
): void {
  const [w, h] = [Math.sqrt(3) * DISC * R + 2 * ROOM, (2 * DISC * SQ + THICK) * R + 2 * ROOM];
  const anchor = ROOM + DISC * R * SQ;
  const made = kept.get(`${colour}`, w, h, (p) => {
    p.translate(w / 2, anchor);
    paintDisc(p, COLOURS[colour]!, R);
  });
  if (scale === 1 && wide === 1) {
    copy(c, made, x - w / 2, y - anchor);
    return;
  }
  c.save();
  c.translate(x, y);
  c.scale(scale * wide, scale);
  copy(c, made, -w / 2, -anchor);
  c.restore();
}

/** What a stack casts on what it stands on. */
export function drawShadow(c: Context, x: number, y: number, R: number): void {
  const [w, h] = [2.6 * R, 2 * R];
  const made = kept.get('shadow', w, h, (p) => {
    p.fillStyle = 'rgba(16,4,14,0.055)';
    for (let step = 0; step < 14; step += 1) {
      const r = (0.7 + 0.035 * step) * R;
      p.beginPath();
      p.ellipse(w / 2 + 0.06 * R, h / 2 + 0.06 * R, r, 0.8 * r, 0, 0, 2 * Math.PI);
      p.fill();
    }
  });
  copy(c, made, x - w / 2, y - h / 2);
}

/**
 * A stack on the cell round that point. Positive `squash` makes it lower and wider, negative higher and narrower. One
 * in the air casts nothing on what is right below it.
 */
export function drawStack(
  c: Context,
  stack: Stack,
  x: number,
  y: number,
  R: number,
  squash = 0,
  inAir = false,
): void {
  const count = stack.length;
  if (!count) return;
  const up = discHeight(count - 1, count) * R + DISC * R * SQ + ROOM;
  const [w, h] = [2.6 * R, up + R];
  const made = stacks.get(`${stack} ${inAir}`, w, h, (p) => {
    if (!inAir) drawShadow(p, w / 2, up + 0.02 * R, R);
    for (const [index, colour] of stack.entries())
      drawDisc(p, colour, w / 2, up - discHeight(index, count) * R, R);
  });
  if (!squash) {
    copy(c, made, x - w / 2, y - up);
    return;
  }
  c.save();
  c.translate(x, y);
  c.scale(1 + 0.5 * squash, 1 - squash);
  copy(c, made, -w / 2, -up);
  c.restore();
}

/** How many discs of one colour lie on top. */
export function drawCount(c: Context, stack: Stack, x: number, y: number, R: number, squash = 0): void {
  const count = stack.length;
  if (!count) return;
  const top = y - discHeight(count - 1, count) * R * (1 - squash);
  const look = { top: '#ffffff', bottom: '#ffffff', rim: 'rgba(30,8,44,0.85)' };
  outlined(c, String(runOf(stack)), x, top + 1, Math.round(0.5 * R), look);
}
