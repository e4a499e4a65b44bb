// The shapes of the platforms: a glazed frame in the platform's own colour, and in it grass, planks or flagstones. All are
// 1 wide and deep, 0.5 thick, their tops at 0.
import { BoxGeometry, type BufferGeometry, ConeGeometry, CylinderGeometry, PlaneGeometry } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { detail, FRUGAL, join, type Part } from '../three/kit3d.ts';
import type { Platform } from './stages.ts';

/** What fills the frame. */
export type Filling = 'grass' | 'wood' | 'stone';

/** What moves is a raft, what holds a turning bar is stone. */
export function fillingOf({ type, ph }: Platform): Filling {
  // The order matters: a raft and a bar's platform are settled before ph is looked at, and a pad
  // gets grass whatever its ph. For the other types a ph of 2 gives grass, 3 gives stone.
  if (type === 'move') return 'wood';
  if (type === 'spin') return 'stone';
  return type === 'bounce' || ph < 3 ? 'grass' : 'stone';
}

/** A number in [0, 1) that belongs to two others. */
const chance = (a: number, b: number) => {
  // The same two numbers give the same result, so the shapes need no stored random values. Taking
  // off the floor also brings negatives into range: −2.3 becomes 0.7.
  const value = Math.sin(12.9898 * a + 78.233 * b) * 43758.5453;
  return value - Math.floor(value);
};

/** White, to be stained. */
export const frameShape = (): BufferGeometry =>
  join([
    { shape: new RoundedBoxGeometry(1, 0.34, 1, detail(3, 1), 0.06), at: [0, -0.16, 0] },
    { shape: new BoxGeometry(0.94, 0.14, 0.94), colour: '#8d8da0', at: [0, -0.39, 0] },
  ]);

/** A lump of rock that hangs below. */
function root(colour: string, dark: string): Part[] {
  // The lump reaches from −0.4 to −0.8 and begins inside the frame, which ends at −0.46. The
  // point, turned upside down, begins at about −0.75, so no gap shows between them.
  const lump = new CylinderGeometry(0.44, 0.24, 0.4, 7, 1);
  const point = new ConeGeometry(0.25, 0.5, 6);
  return [
    { shape: lump, colour, at: [0, -0.6, 0], turn: [0, 0.4, 0] },
    { shape: point, colour: dark, at: [0.06, -1, 0.03], turn: [Math.PI, 0, 0.1] },
  ];
}

/** Facets of many shades, flat on top. */
function facets(steps: number, shades: readonly string[]): Part[] {
  // Whatever the steps, the squares together cover 0.86, from −0.43 to 0.43, and so stay inside
  // the frame.
  const side = 0.86 / steps;
  const square = new PlaneGeometry(side, side).rotateX(-Math.PI / 2);
  return Array.from({ length: steps * steps }, (_, index) => {
    const [x, z] = [index % steps, Math.floor(index / steps)];
    // chance stays below 1, so the index stays below the number of shades: with four, 0.99 gives
    // 3.
    const shade = Math.floor(shades.length * chance(x + 1, z + 3));
    const at = [side * (x - (steps - 1) / 2), 0.012, side * (z - (steps - 1) / 2)] as const;
    return { shape: square, colour: shades[shade] as string, at };
  });
}

function grass(): BufferGeometry {
  const blade = new ConeGeometry(0.012, 1, 3, 1, true);
  const petals = new ConeGeometry(0.024, 0.04, 5);
  const parts: Part[] = [
    ...facets(FRUGAL ? 2 : 6, ['#7fd64f', '#74cb48', '#8ade58', '#6cc244']),
    ...root('#a77a56', '#6e4f58'),
  ];
  // Also sets the number of flowers: 44 blades bring five, 8 bring one.
  const blades = FRUGAL ? 8 : 44;
  for (let index = 0; index < blades; index += 1) {
    // Along the edge, out of the way.
    const [way, far] = [2 * Math.PI * (index / blades), 0.36 + 0.07 * chance(index, 1)];
    // Stretches the circle to a square: the factor is 1 in the middle of a side and 1.41 at a
    // corner, where x and z both become `far`. As `far` stays below 0.43, the blades keep to the
    // turf.
    const square = 1 / Math.max(Math.abs(Math.cos(way)), Math.abs(Math.sin(way)));
    const [x, z] = [far * square * Math.cos(way), far * square * Math.sin(way)];
    // The blade's shape is 1 tall, so this number serves as its size, and half of it as the height
    // of its middle, which puts the foot at about 0.
    const tall = 0.14 + 0.16 * chance(index, 2);
    const lean = 0.5 * (chance(index, 4) - 0.5);
    parts.push({
      shape: blade,
      colour: index % 3 ? '#4fae3f' : '#9be55f',
      at: [x, tall / 2, z],
      turn: [lean, way, lean],
      size: [1, tall, 1],
    });
    // Blades 4, 13, 22, 31 and 40 get a flower. Shifted by 3 they give 0, 1, 2, 3 and 5, hence
    // white, pink, yellow, white, yellow.
    if (index % 9 !== 4) continue;
    const colour = ['#ffffff', '#ff8ac8', '#ffd95a'][(index >> 3) % 3] as string;
    parts.push({
      shape: petals,
      colour,
      at: [0.9 * x, 0.15, 0.9 * z],
      turn: [Math.PI, 0, 0],
      size: [1, 2, 1],
    });
  }
  return join(parts);
}

function wood(): BufferGeometry {
  const planks = 6;
  const wide = 0.88 / planks;
  const plank = new BoxGeometry(wide - 0.012, 0.08, 0.88);
  // Longer than the tile is wide, so that the ends stick out by 0.03 on both sides.
  const beam = new BoxGeometry(1.06, 0.14, 0.1);
  const nail = new CylinderGeometry(0.011, 0.011, 0.02, 6);
  const shades = ['#c98a4e', '#b87a42', '#d69a5c', '#a96d3a'];
  const parts: Part[] = [-0.3, 0.3].map((z) => ({ shape: beam, colour: '#7d4f2c', at: [0, -0.5, z] }));
  for (let index = 0; index < planks; index += 1) {
    const x = wide * (index - (planks - 1) / 2);
    // Steps of 3 through four shades give 0, 3, 2, 1, 0, 3: no two neighbours are alike.
    parts.push({ shape: plank, colour: shades[(3 * index) % 4] as string, at: [x, -0.03, 0] });
    if (FRUGAL) continue;
    for (const z of [-0.38, 0.38]) parts.push({ shape: nail, colour: '#4a3325', at: [x, 0.015, z] });
  }
  return join(parts);
}

function stone(): BufferGeometry {
  const parts = root('#8f90a4', '#5f5f78');
  const shades = ['#c9cad6', '#b4b6c6', '#d9dae2', '#a5a8ba'];
  // Rows of stones whose joints don't meet.
  for (const [row, joints] of [
    [-0.43, -0.1, 0.2, 0.43],
    [-0.43, -0.24, 0.08, 0.43],
    [-0.43, 0.02, 0.26, 0.43],
  ].entries()) {
    for (let index = 0; index < 3; index += 1) {
      // The pair of joints on either side of the stone: in the first row, index 1 gives −0.1 and
      // 0.2, a stone 0.282 wide after the gap.
      const [left = 0, right = 0] = joints.slice(index);
      // All stones have their foot at −0.065, so these heights put their tops between 0.01 and
      // 0.022. The moss, up to 0.028, still shows above them.
      const height = 0.075 + 0.012 * chance(row, index);
      parts.push({
        shape: new BoxGeometry(right - left - 0.018, height, 0.268),
        colour: shades[(2 * row + 3 * index) % 4] as string,
        at: [(left + right) / 2, height / 2 - 0.065, 0.287 * (row - 1)],
      });
    }
  }
  const moss = new CylinderGeometry(0.07, 0.08, 0.02, 7);
  for (const [x, z] of [
    [-0.38, 0.36],
    [0.37, -0.33],
    [0.3, 0.4],
  ] as const) {
    parts.push({ shape: moss, colour: '#7fb84f', at: [x, 0.018, z] });
  }
  return join(parts);
}

export const fillingShapes = (): Record<Filling, BufferGeometry> => ({
  grass: grass(),
  wood: wood(),
  stone: stone(),
});
