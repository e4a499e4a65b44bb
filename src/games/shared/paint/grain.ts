// Planks of wood with their grain, worked out once: boards, walls and frames are cut from them.
import { rng } from '../../base/chance.ts';
import { picture } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

export interface Wood {
  /** Between its rings, and in them. */
  light: string;
  dark: string;
}

/** Pixels of a plank. Squares are cut from it here and there, so that no two are alike. */
const [LONG, WIDE] = [512, 512] as const;

/** Smooth chance over a plane, from 0 to 1. */
function noise(seed: number): (x: number, y: number) => number {
  const random = rng(seed);
  const values = Float32Array.from({ length: 4096 }, random);
  const at = (x: number, y: number) => values[(x * 57 + y * 1237) & 4095]!;
  return (x, y) => {
    // No pairs here: it is asked a million times.
    const left = Math.floor(x);
    const top = Math.floor(y);
    const u = x - left;
    const v = y - top;
    const a = u * u * (3 - 2 * u);
    const b = v * v * (3 - 2 * v);
    const upper = at(left, top) + (at(left + 1, top) - at(left, top)) * a;
    const lower = at(left, top + 1) + (at(left + 1, top + 1) - at(left, top + 1)) * a;
    return upper + (lower - upper) * b;
  };
}

/** The red, the green and the blue of "#rrggbb". */
export const channels = (colour: string) =>
  [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));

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
export function plankOf(wood: Wood, seed: number): HTMLCanvasElement {
  const key = `${wood.light}${wood.dark}`;
  const found = planks.get(key) ?? plank(wood, seed);
  planks.set(key, found);
  return found;
}

/** Fills a rectangle with a part of a plank, its grain across or down. */
export function cutPlank(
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
