// The enemies, a crowd for each kind.
import {
  BufferGeometry,
  CircleGeometry,
  Color,
  ConeGeometry,
  DoubleSide,
  Euler,
  Float32BufferAttribute,
  MeshStandardMaterial,
  Quaternion,
  type Scene,
  SphereGeometry,
  Vector3,
} from 'three';
import { detail, FRUGAL, join, makeCrowd, type Part, tint } from '../three/kit3d.ts';
import { BLOT, blotShape } from './blot.ts';
import type { Enemies } from './pools.ts';
import { ENEMY_KINDS } from './tables.ts';
import type { Wading } from './wading.ts';

/** The ground under a body of the radius 1. */
const FLOOR = -0.9;

const ball = new SphereGeometry(1, detail(18, 7), detail(14, 5));
const disc = new CircleGeometry(1, detail(16, 6));
/**
 * The way a flat disc faces before it is turned; spots are turned from here onto the skin.
 */
const AHEAD = new Vector3(0, 0, 1);
const spike = new ConeGeometry(1, 1, detail(8, 3), 1, true);

/** White with a dark middle, on the front of a ball. */
const eyes = (size: number, apart: number, up: number): Part[] =>
  [-1, 1].flatMap((side): Part[] => {
    // The depth at which a point of the unit ball lies: 0.36 aside and 0.3 up give 0.88. The
    // squares of both must not add up to more than 1, or the root is no number. White and pupil
    // are then moved out by 0.05 and 0.09, so neither is lost in the other or in the skin.
    const deep = Math.sqrt(1 - apart ** 2 - up ** 2);
    const eye = { shape: disc, turn: [-0.55, 0.45 * side, 0] } as const;
    return [
      { ...eye, colour: new Color(1.25, 1.25, 1.25), at: [apart * side, up + 0.03, deep + 0.05], size },
      { ...eye, colour: '#160a24', at: [apart * side, up + 0.05, deep + 0.09], size: 0.52 * size },
    ];
  });

/**
 * The place is the middle of the cone and also the direction of its tip. One at height 1.15 with
 * length 0.8 reaches from about 0.75, inside the ball, to 1.55. Wide is the radius at its foot.
 */
type Spike = readonly [x: number, y: number, z: number, wide: number, long: number];

/** Each stands out from the middle. */
const spikes = (colour: string, ...all: readonly Spike[]) =>
  all.map(
    ([x, y, z, wide, long]): Part => ({
      shape: spike,
      colour,
      at: [x, y, z],
      turn: [Math.atan2(z, y), 0, -Math.atan2(x, Math.hypot(y, z))],
      size: [wide, long, wide],
    }),
  );

const IVORY = '#f2e6d0';

/** Flat on the skin, at that height and that far round from the front. */
const spots = (colour: string, ...all: readonly (readonly [up: number, way: number, size: number])[]) =>
  (FRUGAL ? [] : all).map(([up, way, size]): Part => {
    // How far from the upright axis the skin is at that height. With 0.2 up and half a turn round,
    // the spot comes to 0.98 behind the middle.
    const far = Math.sqrt(1 - up ** 2);
    const out = new Vector3(far * Math.sin(way), up, far * Math.cos(way));
    // Parts take angles, so the rotation that carries the disc's front to the outward direction is
    // changed into them. This must come before the next line, which stretches the same vector to
    // lift the spot off the skin.
    const { x, y, z } = new Euler().setFromQuaternion(new Quaternion().setFromUnitVectors(AHEAD, out));
    return { shape: disc, colour, at: out.multiplyScalar(1.02).toArray(), turn: [x, y, z], size };
  });

/** From the back of the head down to the tail, lying backwards: seen from behind they are no bald balls. */
const crest = (colour: string, wide: number, long: number): Part[] =>
  [0.1, 0.6, 1.1, 1.6].map((way, index) => {
    const at = [0, 1.08 * Math.cos(way), -1.08 * Math.sin(way)] as const;
    // Shrinks towards the tail: 1, 0.87, 0.74, 0.61.
    const size = 1 - 0.13 * index;
    return {
      shape: spike,
      colour,
      at,
      turn: [-way - 0.95, 0, 0],
      size: [wide * size, long * size, wide * size],
    };
  });

/**
 * Two triangles sharing the edge from the root to 0.85. The uv values are all zero, but give the
 * wing the same attributes as the ready-made shapes it is joined with.
 */
const wing = new BufferGeometry()
  .setAttribute(
    'position',
    new Float32BufferAttribute([0, 0, 0, 1.1, 0.75, 0, 0.85, 0, 0, 0, 0, 0, 0.85, 0, 0, 0.45, -0.4, 0], 3),
  )
  .setAttribute('uv', new Float32BufferAttribute(new Float32Array(12), 2));
// A shape built by hand has no normals, and without them the lit material could not shade it.
wing.computeVertexNormals();
/**
 * The left wing is the right one turned round by nearly half a circle, so it shows its other face.
 * The horde's material draws both faces.
 */
const wings = (colour: string): Part[] =>
  [-1, 1].map((side) => ({
    shape: wing,
    colour,
    at: [0.55 * side, 0.35, -0.72],
    turn: [0.2, side > 0 ? 0.35 : Math.PI - 0.35, 0],
    size: 1.15,
  }));

const feet = (colour: string): Part[] =>
  FRUGAL
    ? []
    : [-0.45, 0.45].map((x) => ({
        shape: ball,
        colour,
        at: [x, FLOOR + 0.08, 0.5],
        size: [0.26, 0.15, 0.36],
      }));

/** What makes a kind more than a ball. They look along z. */
const FEATURES: readonly Part[][] = [
  [
    ...eyes(0.3, 0.36, 0.3),
    ...feet('#6a2ab0'),
    ...spikes(IVORY, [-0.55, 0.9, 0, 0.16, 0.5], [0.55, 0.9, 0, 0.16, 0.5]),
    ...crest('#ff9ae8', 0.26, 0.72),
    ...spots('#7a34c4', [0.35, 2.2, 0.2], [0.1, 2.65, 0.14], [0.35, -2.2, 0.2], [0.1, -2.65, 0.14]),
  ],
  [
    ...eyes(0.33, 0.36, 0.25),
    ...feet('#a83a10'),
    ...spikes(
      '#ffd24a',
      [0, 1.15, -0.1, 0.3, 0.8],
      [-0.4, 0.95, -0.35, 0.22, 0.6],
      [0.4, 0.95, -0.35, 0.22, 0.6],
      // A tail of fire.
      [0, 0.35, -1.15, 0.34, 0.9],
      [-0.3, 0.1, -1, 0.2, 0.6],
      [0.3, 0.1, -1, 0.2, 0.6],
    ),
  ],
  [
    ...eyes(0.22, 0.32, 0.42),
    ...feet('#1d7a3c'),
    ...spikes(IVORY, [-0.95, 0.62, 0.1, 0.2, 0.6], [0.95, 0.62, 0.1, 0.2, 0.6]),
    ...crest('#d8ff8a', 0.3, 0.66),
    // Plates on its back.
    ...spots(
      '#1f8a45',
      [0.55, 2.3, 0.26],
      [0.55, -2.3, 0.26],
      [0.05, 2.45, 0.3],
      [0.05, -2.45, 0.3],
      [0.3, 1.75, 0.22],
      [0.3, -1.75, 0.22],
    ),
  ],
  [
    ...eyes(0.34, 0.34, 0.28),
    ...feet('#8f1a55'),
    ...wings('#7a1450'),
    ...spikes(
      '#8f1a55',
      [-0.75, 0.95, -0.1, 0.26, 0.9],
      [0.75, 0.95, -0.1, 0.26, 0.9],
      [0, -0.1, -1.15, 0.16, 0.9],
    ),
    ...spots('#ffb0d4', [0.2, Math.PI, 0.24], [0.62, Math.PI, 0.16]),
  ],
];

/**
 * The number of a kind picks its row in ENEMY_KINDS and in FEATURES alike, so both must keep the
 * same order and length.
 */
function bodyShape(kind: number): BufferGeometry {
  // Copied anew for each vertex and scaled by height: 0.42 of the colour at the bottom, 1.3 at the
  // top.
  const own = new Color(ENEMY_KINDS[kind]?.color);
  // Lighter above, dark towards the ground.
  const body = tint(ball.clone(), (colour, _, y) => colour.copy(own).multiplyScalar(0.86 + 0.44 * y));
  const parts: Part[] = [{ shape: body }, ...(FEATURES[kind] as Part[])];
  // The spot is part of the body's shape here, so it is drawn with the crowd and needs no mesh per
  // enemy.
  if (FRUGAL) {
    parts.push({ shape: blotShape(), colour: BLOT, at: [0.12, FLOOR + 0.03, 0.06] });
  }
  return join(parts);
}

/** Returns what draws them: they look at the point given. */
export function makeHorde(scene: Scene, capacity: number, wading: Wading) {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.5, side: DoubleSide });
  const plain = new Color(1, 1, 1);
  // Each crowd has room for the full capacity, because the living may all be of one kind.
  const kinds = ENEMY_KINDS.map(({ color }, kind) => {
    const crowd = makeCrowd(scene, bodyShape(kind), look, capacity);
    crowd.mesh.castShadow = true;
    // The tint multiplies the colours of the vertices. A channel of 0.5 gets 2.17 and ends at
    // 1.08; the added 0.1 avoids a division by zero.
    const { r, g, b } = new Color(color);
    // It turns the kind's own colour into white.
    return { crowd, white: new Color(1.3 / (r + 0.1), 1.3 / (g + 0.1), 1.3 / (b + 0.1)) };
  });
  return (enemies: Enemies, x: number, z: number, age: number): void => {
    // The crowds are filled afresh in each frame, so the dead vanish by not being added, and a
    // place in a crowd says nothing about the slot.
    for (const { crowd } of kinds) crowd.clear();
    for (let slot = 0; slot < enemies.capacity; slot += 1) {
      if (!enemies.alive[slot]) continue;
      const kind = enemies.kind[slot]!;
      const { crowd, white } = kinds[kind]!;
      const { size } = ENEMY_KINDS[kind]!;
      const phase = enemies.phase[slot]!;
      const wave = 1 + 0.12 * Math.sin(9 * age + phase);
      // Width shrinks as height grows, so the volume stays: stretched to 1.12 the body is 0.945 as
      // wide. The phase keeps neighbours out of step.
      const wide = size / Math.sqrt(wave);
      const { position, scale, rotation } = crowd.place;
      position.set(enemies.x[slot]!, 0, enemies.z[slot]!);
      // Lifts the body by its stretched depth, so the feet stay on the ground while it wobbles. It
      // reads x and z from the position, which therefore has to be set first.
      position.y = -FLOOR * size * wave - wading.sink(position.x, position.z, size, phase);
      scale.set(wide, size * wave, wide);
      rotation.y = Math.atan2(x - position.x, z - position.z);
      crowd.add(enemies.flash[slot]! > 0 ? white : plain);
    }
  };
}
