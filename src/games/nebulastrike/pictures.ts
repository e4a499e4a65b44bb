// The nebulas, and the bands of planets and suns: painted from a seed, so that a sector always looks the same.
import { type CanvasTexture, Color, RepeatWrapping } from 'three';
import { type Random, rng } from '../base/chance.ts';
import { clamp, lerp } from '../base/numbers.ts';
import { paintTexture } from '../three/kit3d.ts';

const SIZE = 256;
const STARS = 160;
/** Pixels of the picture for one of its clouds. */
const FINE = 4;

const smooth = (from: number, to: number, value: number): number => {
  const t = clamp((value - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
};

interface Noise {
  cells: number;
  values: number[];
}

const noises = (sizes: readonly number[], chance: Random): Noise[] =>
  sizes.map((cells) => ({ cells, values: Array.from({ length: cells * cells }, chance) }));

/** Wraps at its edges, so that the picture can be laid side by side. */
function sample({ cells, values }: Noise, u: number, v: number): number {
  const [x, y] = [Math.floor(u * cells), Math.floor(v * cells)];
  const [right, below] = [(x + 1) % cells, (y + 1) % cells];
  const across = smooth(0, 1, u * cells - x);
  const at = (column: number, row: number) => values[row * cells + column] as number;
  const top = lerp(at(x, y), at(right, y), across);
  return lerp(top, lerp(at(x, below), at(right, below), across), smooth(0, 1, v * cells - y));
}

/** Each finer noise counts half as much as the one before. */
function fractal(set: readonly Noise[], u: number, v: number): number {
  let [sum, weights, weight] = [0, 0, 0.5];
  for (const noise of set) {
    sum += weight * sample(noise, u, v);
    weights += weight;
    weight /= 2;
  }
  return sum / weights;
}

/** The three parts of a colour as the screen has them, 0 to 255. */
const screenColour = (of: string): number[] => {
  const hex = new Color(of).getHex();
  return [hex >> 16, (hex >> 8) & 255, hex & 255];
};

export function makeNebulaTexture(colours: readonly string[], seed: number): CanvasTexture {
  const [deep, middle, bright] = colours.map(screenColour) as [number[], number[], number[]];
  const chance = rng(seed);
  const shapes = noises([4, 8, 16, 32, 64], chance);
  const lights = noises([4, 8, 16, 32], chance);

  const clouds = document.createElement('canvas');
  clouds.width = clouds.height = SIZE;
  const c = clouds.getContext('2d') as CanvasRenderingContext2D;
  const picture = c.createImageData(SIZE, SIZE);
  for (let y = 0; y < SIZE; y += 1) {
    for (let x = 0; x < SIZE; x += 1) {
      const a = fractal(shapes, x / SIZE, y / SIZE);
      const b = fractal(lights, x / SIZE, y / SIZE);
      const cloud = 0.85 * smooth(0.42, 0.72, a);
      const light = 0.7 * smooth(0.58, 0.8, b) * smooth(0.45, 0.7, a);
      const strength = 0.35 + 0.65 * smooth(0.3, 0.75, a);
      const at = 4 * (y * SIZE + x);
      for (const part of [0, 1, 2]) {
        const shade = lerp(lerp(deep[part]!, middle[part]!, cloud), bright[part]!, light);
        picture.data[at + part] = strength * shade;
      }
      picture.data[at + 3] = 255;
    }
  }
  c.putImageData(picture, 0, 0);

  // The clouds are soft, the stars in them are sharp.
  return paintTexture(
    FINE * SIZE,
    (c) => {
      c.drawImage(clouds, 0, 0, FINE * SIZE, FINE * SIZE);
      for (let star = 0; star < STARS; star += 1) {
        const [y, x] = [Math.floor(SIZE * chance()), Math.floor(SIZE * chance())];
        const bright = chance();
        c.fillStyle = '#ffffff';
        c.globalAlpha = 0.6 + 0.4 * bright;
        c.beginPath();
        c.arc(FINE * (x + 0.5), FINE * (y + 0.5), 0.8 + 1.1 * bright ** 3, 0, 2 * Math.PI);
        c.fill();
      }
    },
    [2.5, 2.5],
  );
}

export function makeBandTexture(from: string, to: string, seed: number): CanvasTexture {
  const [start, end] = [screenColour(from), screenColour(to)];
  const chance = rng(seed);
  const texture = paintTexture(SIZE, (c) => {
    for (let row = 0; row < SIZE; row += 1) {
      const mix = 0.5 + 0.5 * Math.sin(0.09 * row + 3 * Math.sin(0.031 * row) + 0.3 * chance());
      c.fillStyle = `rgb(${start.map((part, index) => Math.round(lerp(part, end[index]!, mix)))})`;
      c.fillRect(0, row, SIZE, 1);
    }
  });
  texture.wrapS = RepeatWrapping;
  return texture;
}
