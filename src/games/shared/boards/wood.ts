// Boards of inlaid wood under a lamp, for games on eight by eight squares.
import { rng } from '../chance.ts';
import { downward, withStops } from '../gradients.ts';
import { castShadow, picture } from '../pictures.ts';

type Context = CanvasRenderingContext2D;

interface Wood {
  /** Between its rings, and in them. */
  light: string;
  dark: string;
}

const MAPLE: Wood = { light: '#f6e3bd', dark: '#cfa66b' };
const WALNUT: Wood = { light: '#a2683f', dark: '#5d3219' };
const FRAME: Wood = { light: '#6b4127', dark: '#2c180c' };
/** Let into the frame. */
const BRASS = '#d9a648';

/** Pixels of a plank. Squares are cut from it here and there, so that no two are alike. */
const [LONG, WIDE] = [512, 512] as const;

/** Smooth chance over a plane, from 0 to 1. */
function noise(seed: number): (x: number, y: number) => number {
  const random = rng(seed);
  const values = Float32Array.from({ length: 4096 }, random);
  const at = (x: number, y: number) => values[(x * 57 + y * 1237) & 4095]!;
  return (x, y) => {
    const [left, top] = [Math.floor(x), Math.floor(y)];
    const [u, v] = [x - left, y - top];
    const [a, b] = [u * u * (3 - 2 * u), v * v * (3 - 2 * v)];
    const upper = at(left, top) + (at(left + 1, top) - at(left, top)) * a;
    const lower = at(left, top + 1) + (at(left + 1, top + 1) - at(left, top + 1)) * a;
    return upper + (lower - upper) * b;
  };
}

const channels = (colour: string) => [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));

/** A plank with its grain across: years as broad bands, fibres as fine lines, pores as short dark strokes. */
function plank({ light, dark }: Wood, seed: number): HTMLCanvasElement {
  const wave = noise(seed);
  const [from, to] = [channels(light), channels(dark)];
  return picture(
    LONG,
    WIDE,
    (c) => {
      const image = c.createImageData(LONG, WIDE);
      for (let y = 0; y < WIDE; y += 1) {
        for (let x = 0; x < LONG; x += 1) {
          const bend = 1.6 * wave(x / 210, y / 60) + 0.5 * wave(x / 70 + 9, y / 22);
          const year = (y / 24 + 1.9 * bend) % 1;
          // Dark towards its end, where the next one begins without a step.
          const years = year < 0.9 ? (year / 0.9) ** 2 : 10 * (1 - year);
          const fibre = wave(x / 60, 1.3 * y + 40) - 0.5;
          const pore = wave(x / 13 + 70, 0.9 * y) > 0.86 ? 0.22 : 0;
          const share = Math.min(1, Math.max(0, 0.48 * years + 0.4 * fibre + 0.2 + pore));
          const at = 4 * (y * LONG + x);
          for (let channel = 0; channel < 3; channel += 1) {
            image.data[at + channel] = from[channel]! + (to[channel]! - from[channel]!) * share;
          }
          image.data[at + 3] = 255;
        }
      }
      c.putImageData(image, 0, 0);
    },
    1,
  );
}

/** The planks are worked out once: a board of another size is cut from the same ones. */
const planks = new Map<string, HTMLCanvasElement>();
function plankOf(wood: Wood, seed: number): HTMLCanvasElement {
  const key = `${wood.light}${wood.dark}`;
  const found = planks.get(key) ?? plank(wood, seed);
  planks.set(key, found);
  return found;
}

/** Fills a rectangle with a part of a plank, its grain across or down. */
function cut(
  c: Context,
  from: HTMLCanvasElement,
  [x, y, w, h]: Box,
  random: () => number,
  down: boolean,
): void {
  const [long, wide] = down ? [h, w] : [w, h];
  const k = Math.min(1, LONG / long, WIDE / wide);
  const [left, top] = [random() * (LONG - k * long), random() * (WIDE - k * wide)];
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (down) c.rotate(Math.PI / 2);
  if (random() < 0.5) c.scale(-1, 1);
  c.drawImage(from, left, top, k * long, k * wide, -long / 2, -wide / 2, long, wide);
  c.restore();
}

type Box = readonly [x: number, y: number, w: number, h: number];

/** Round eight squares by eight that begin at (0, 0). */
export function paintFrame(
  c: Context,
  square: number,
  frame: number,
  random: () => number,
  wood: Wood = FRAME,
): void {
  const side = 8 * square + 2 * frame;
  const { roundRect } = Kit;
  roundRect(c, -frame, -frame, side, side, 0.5 * frame);
  c.fillStyle = wood.dark;
  castShadow(c, 'rgba(0,0,0,0.75)', 0.9 * frame, 0.4 * frame);
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  const planks = plankOf(wood, 5);
  // Four planks, mitred at the corners.
  for (let turn = 0; turn < 4; turn += 1) {
    c.save();
    c.translate(4 * square, 4 * square);
    c.rotate((turn * Math.PI) / 2);
    c.beginPath();
    const half = side / 2;
    for (const [x, y] of [
      [-half, -half],
      [half, -half],
      [half - frame, frame - half],
      [frame - half, frame - half],
    ] as const)
      c.lineTo(x, y);
    c.clip();
    cut(c, planks, [-half, -half, side, frame], random, false);
    // The lamp stands at the upper left.
    c.fillStyle = `rgba(${turn === 0 || turn === 3 ? '255,214,160,0.1' : '0,0,0,0.24'})`;
    c.fillRect(-half, -half, side, frame);
    c.restore();
  }
  c.restore();
  c.strokeStyle = 'rgba(255,226,180,0.35)';
  c.lineWidth = Math.max(1, 0.04 * frame);
  roundRect(c, 1.5 - frame, 1.5 - frame, side - 3, side - 3, 0.48 * frame);
  c.stroke();
  // Its shine runs across the metal.
  const metal = c.createLinearGradient(-frame, -frame, side, side);
  const [bright, plain, deep] = [Kit.shade(BRASS, 0.5), BRASS, Kit.shade(BRASS, -0.45)];
  c.strokeStyle = withStops(metal, { 0: plain, 0.16: bright, 0.34: plain, 0.6: deep, 0.78: plain, 1: deep });
  c.lineWidth = Math.max(1.5, 0.07 * frame);
  const inset = 0.1 * frame;
  c.strokeRect(-inset, -inset, 8 * square + 2 * inset, 8 * square + 2 * inset);
}

/** From the corner of the first square on; the frame lies round them. A light square is at the top left. */
export function paintBoard(c: Context, square: number, frame: number): void {
  const side = 8 * square;
  const random = rng(7);
  paintFrame(c, square, frame, random);
  for (let place = 0; place < 64; place += 1) {
    const [row, column] = [place >> 3, place & 7];
    const isDark = (row + column) % 2 === 1;
    const box = [column * square, row * square, square, square] as const;
    cut(c, isDark ? plankOf(WALNUT, 3) : plankOf(MAPLE, 11), box, random, isDark);
    // Each piece of veneer takes the light in its own way.
    c.fillStyle =
      random() < 0.5 ? `rgba(255,235,200,${0.09 * random()})` : `rgba(30,12,0,${0.12 * random()})`;
    c.fillRect(...box);
    // A fine joint, lit on one side.
    c.fillStyle = 'rgba(40,18,4,0.35)';
    c.fillRect(box[0] + square - 1, box[1], 1, square);
    c.fillRect(box[0], box[1] + square - 1, square, 1);
    c.fillStyle = 'rgba(255,240,210,0.16)';
    c.fillRect(box[0], box[1], square, 1);
  }
  const lamp = c.createRadialGradient(0.26 * side, 0.16 * side, 0, 0.26 * side, 0.16 * side, 1.12 * side);
  c.fillStyle = withStops(lamp, {
    0: 'rgba(255,226,168,0.3)',
    0.35: 'rgba(255,214,150,0.1)',
    0.6: 'rgba(40,16,4,0.06)',
    1: 'rgba(16,5,0,0.46)',
  });
  c.fillRect(0, 0, side, side);
  // The frame stands a little higher than the squares.
  const edge = 0.12 * square;
  c.fillStyle = downward(c, 0, edge, { 0: 'rgba(0,0,0,0.42)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, 0, side, edge);
  const aside = c.createLinearGradient(0, 0, edge, 0);
  c.fillStyle = withStops(aside, { 0: 'rgba(0,0,0,0.42)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, 0, edge, side);
}
