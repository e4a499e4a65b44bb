// The shapes of the floating islands: grass on a rock that narrows downwards, with what grows on it.
import {
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  Float32BufferAttribute,
  IcosahedronGeometry,
  RingGeometry,
  SphereGeometry,
} from 'three';
import { detail, FRUGAL, join, type Part, tint } from '../three/kit3d.ts';

export interface Growth {
  grass: string;
  /** Of the edge that hangs over, and of the rock from above to below. */
  edge: string;
  rock: string;
  root: string;
  leaves: readonly string[];
}

export const GREEN: Growth = {
  grass: '#7fd64f',
  edge: '#4fae3f',
  rock: '#b98a63',
  root: '#5c4668',
  leaves: ['#3fa650', '#57bd4c', '#8bd650'],
};
export const GOLD: Growth = {
  grass: '#ffd858',
  edge: '#f0a62a',
  rock: '#c98a4a',
  root: '#6c3f58',
  leaves: ['#ffb53a', '#ffcf5a', '#ff9a4a'],
};

/** A number in [0, 1) that belongs to a corner, so that every island is dented alike. */
const dent = (a: number, b: number) => {
  const value = Math.sin(12.9898 * a + 78.233 * b) * 43758.5453;
  return value - Math.floor(value);
};

/** Moves and colours each corner of a shape, told its height, its direction and its distance from the middle. */
function carve(
  shape: BufferGeometry,
  to: (y: number, way: number, far: number, colour: Color) => readonly [far: number, y: number],
): BufferGeometry {
  const at = shape.getAttribute('position');
  const colour = new Color();
  const shades: number[] = [];
  for (let corner = 0; corner < at.count; corner += 1) {
    const [x, z] = [at.getX(corner), at.getZ(corner)];
    const way = Math.atan2(z, x);
    const [far, y] = to(at.getY(corner), way, Math.hypot(x, z), colour);
    at.setXYZ(corner, far * Math.cos(way), y, far * Math.sin(way));
    shades.push(...colour.toArray());
  }
  return shape.setAttribute('color', new Float32BufferAttribute(shades, 3));
}

/** The corners' directions are told by whole steps: the same corner in two faces must move alike. */
const step = (way: number) => Math.round((way + Math.PI) * 20) % Math.round(40 * Math.PI);

/** The meadow on top: facets of many greens, from the middle out. */
function meadow(r: number, { grass, edge }: Growth): BufferGeometry {
  const [light, dark] = [new Color(grass), new Color(edge)];
  const disc = new RingGeometry(0, r, detail(40, 16), FRUGAL ? 2 : 7).rotateX(-Math.PI / 2).toNonIndexed();
  let corner = 0;
  return tint(disc, (colour) => {
    const facet = Math.floor(corner / 3);
    corner += 1;
    colour.lerpColors(light, dark, 0.34 * dent(facet, 5) ** 2);
  });
}

/** The soil, 0.8 thick with its top at 0. */
function soil(r: number, { edge }: Growth): BufferGeometry {
  const green = new Color(edge);
  const band = new CylinderGeometry(r, 0.93 * r, 0.8, detail(40, 16), 2, true).translate(0, -0.4, 0);
  return carve(band, (y, way, far, colour) => {
    colour.copy(green).multiplyScalar(y > -0.1 ? 1.2 : 0.92 + 0.16 * dent(step(way), y));
    const ragged = y < -0.7 ? 0.35 * dent(step(way), 3) : 0;
    return [far, y - ragged];
  });
}

function rock(r: number, { rock, root }: Growth): BufferGeometry {
  const tall = 1.5 * r;
  const [light, dark] = [new Color(rock), new Color(root)];
  const cone = new CylinderGeometry(0.9 * r, 0.08 * r, tall, detail(18, 9), 5).translate(
    0,
    -0.7 - tall / 2,
    0,
  );
  return carve(cone, (y, way, far, colour) => {
    const deep = (-0.7 - y) / tall;
    const level = Math.round(5 * deep);
    colour.lerpColors(light, dark, deep).multiplyScalar(0.85 + 0.3 * dent(step(way), level));
    // Broad above, then ever thinner, in steps like layers.
    const bulge = 1 + 0.35 * Math.sin(Math.PI * deep) + 0.26 * (dent(step(way), 7 + level) - 0.5);
    return [far * bulge, y - 0.5 * dent(step(way), 11 + level)];
  });
}

function tree(x: number, z: number, tall: number, leaves: readonly string[]): Part[] {
  const crown = new IcosahedronGeometry(1, FRUGAL ? 0 : 1);
  const trunk = new CylinderGeometry(0.1, 0.2, tall, 6);
  const ball = (side: number, up: number, size: number, colour = 0): Part => ({
    shape: crown,
    colour: leaves[colour % leaves.length] as string,
    at: [x + side, tall + up, z - 0.4 * side],
    turn: [side, up, 0],
    size,
  });
  return [
    { shape: trunk, colour: '#8a5a3c', at: [x, tall / 2, z] },
    ball(-0.42, 0.1, 0.72),
    ball(0.46, 0.25, 0.64, 1),
    ball(0, 0.72, 0.7, 2),
  ];
}

/** What grows near the edge, out of the way. The radius is the island's. */
function growth(r: number, { leaves, edge }: Growth): Part[] {
  const bush = new IcosahedronGeometry(1, FRUGAL ? 0 : 1);
  const stone = new DodecahedronGeometry(1);
  const blade = new ConeGeometry(0.05, 1, 3, 1, true);
  const flower = new SphereGeometry(0.08, detail(8, 4), detail(6, 3));
  const parts = [...tree(-0.72 * r, -0.42 * r, 1.7, leaves), ...tree(-0.88 * r, 0.06 * r, 1, leaves)];
  for (const [way, size, colour] of [
    [0.25, 0.42, 0],
    [0.5, 0.3, 1],
    [2.5, 0.36, 1],
    [3.6, 0.3, 2],
  ] as const) {
    const at = [0.88 * r * Math.cos(way), 0.12, 0.88 * r * Math.sin(way)] as const;
    parts.push({ shape: bush, colour: leaves[colour] as string, at, size: [size, 0.8 * size, size] });
  }
  for (const [way, size] of [
    [5.6, 0.3],
    [5.75, 0.18],
    [1.9, 0.22],
  ] as const) {
    const at = [0.86 * r * Math.cos(way), 0.05, 0.86 * r * Math.sin(way)] as const;
    parts.push({ shape: stone, colour: '#b9b4bd', at, turn: [way, way, 0], size });
  }
  const petals = ['#e8e8f0', '#ff7ac0', '#ffd95a'];
  for (let index = 0; index < (FRUGAL ? 16 : 60); index += 1) {
    const [way, far] = [2.39996 * index, r * (0.35 + 0.58 * dent(index, 2))];
    const [x, z] = [far * Math.cos(way), far * Math.sin(way)];
    const tall = 0.14 + 0.2 * dent(index, 3);
    parts.push({
      shape: blade,
      colour: edge,
      at: [x, tall / 2, z],
      turn: [0.3, way, 0.2],
      size: [1, tall, 1],
    });
    if (index % 4) continue;
    parts.push({ shape: flower, colour: petals[(index / 4) % 3] as string, at: [x + 0.1, 0.16, z], size: 1 });
  }
  return parts;
}

/** One that nobody sets foot on: with its trees only. */
export const farIslandShape = (r: number, look: Growth): BufferGeometry =>
  join([
    { shape: meadow(r, look) },
    { shape: soil(r, look) },
    { shape: rock(r, look) },
    ...tree(-0.3 * r, -0.3 * r, 1.7, look.leaves),
    ...tree(0.35 * r, 0.1 * r, 1.1, look.leaves),
  ]);

/** Its top is at 0. */
export const islandShape = (r: number, look: Growth): BufferGeometry =>
  join([{ shape: meadow(r, look) }, { shape: soil(r, look) }, { shape: rock(r, look) }, ...growth(r, look)]);
