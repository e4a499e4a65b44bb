// The ponds on the clearing, with stones, reeds and lilies.
import {
  CircleGeometry,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  Mesh,
  MeshStandardMaterial,
  type Scene,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { clamp, detail, FRUGAL, type Part, paintTexture, tint } from '../three/kit3d.ts';

/**
 * The banks and the ripple picture draw from this same source, so the order in which they are made
 * decides what each gets.
 */
const random = chanceOf('ponds');
const between = (low: number, high: number) => low + random() * (high - low);

export const PONDS = [
  { x: 13.5, z: -10.5, r: 4.4 },
  { x: -20, z: 17, r: 6 },
  { x: 27, z: 25, r: 5.2 },
  { x: -27, z: -25, r: 6.4 },
] as const;

/** Uneven all round, the same for each size. */
const shore = (way: number) => 1 + 0.1 * Math.sin(3 * way) + 0.07 * Math.sin(5 * way + 1);

/** From the shore to where one stands to the knee. */
const SLOPE = 0.8;

/** From 0 on dry land to 1. */
export function depthAt(x: number, z: number): number {
  // The first pond in reach answers, which needs ponds that lie apart. The shore goes out to 1.17
  // * r at most, so 1.2 * r misses no water. At (17.7, -10.5) the first pond's shore is 4.66 from
  // its middle and the point 4.2, which gives 0.46 / 0.8 = 0.57.
  for (const pond of PONDS) {
    const [across, down] = [x - pond.x, z - pond.z];
    const far = Math.hypot(across, down);
    if (far < 1.2 * pond.r) return clamp((pond.r * shore(Math.atan2(down, across)) - far) / SLOPE, 0, 1);
  }
  return 0;
}

/**
 * Bends a flat disc to the shore, with the angle taken as in `depthAt`, so that the water one sees
 * is the water one wades in. Corner 0 is the middle and stays where it is.
 */
const blob = (r: number) => {
  const disc = new CircleGeometry(r, detail(36, 16)).rotateX(-Math.PI / 2);
  const at = disc.getAttribute('position');
  for (let corner = 1; corner < at.count; corner += 1) {
    const far = shore(Math.atan2(at.getZ(corner), at.getX(corner)));
    at.setXYZ(corner, far * at.getX(corner), 0, far * at.getZ(corner));
  }
  return disc;
};

/** Light lines on water, that fit together at their edges. */
const ripplePicture = () =>
  paintTexture(
    256,
    (c) => {
      c.fillStyle = '#c8d8e0';
      c.fillRect(0, 0, 256, 256);
      for (let line = 0; line < 60; line += 1) {
        // No line crosses the picture's edge: x ends at 200 + 54 = 254 at most, and y keeps 8 away
        // while a curve strays only 3. That is why the tiles fit.
        const [x, y, long] = [between(0, 200), between(8, 248), between(16, 54)];
        c.strokeStyle = line % 3 ? 'rgba(255,255,255,0.75)' : 'rgba(120,150,170,0.5)';
        c.lineWidth = between(1, 3);
        c.beginPath();
        c.moveTo(x, y);
        c.quadraticCurveTo(x + long / 2, y + between(-6, 6), x + long, y);
        c.stroke();
      }
    },
    [2, 2],
  );

function bank({ x, z, r }: (typeof PONDS)[number]): Part[] {
  // Half a unit wider than the water and lower, 0.012 against 0.035, so only its rim shows, as
  // mud.
  const parts: Part[] = [{ shape: blob(r + 0.5), colour: '#6b6540', at: [x, 0.012, z] }];
  const round = (way: number, far: number) => [x + far * Math.cos(way), z + far * Math.sin(way)] as const;
  const lump = new DodecahedronGeometry(1);
  const [reed, head] = [new ConeGeometry(0.05, 1, 3, 1, true), new CylinderGeometry(0.07, 0.07, 0.3, 5)];
  // The leaf covers 5.6 of the circle's 6.28 radians; the rest is its notch.
  const [leaf, petal] = [
    new CircleGeometry(1, 9, 0.4, 5.6).rotateX(-Math.PI / 2),
    new ConeGeometry(0.16, 0.2, 5),
  ];
  // A pond with r 4.4 gets 16 stones, or 9 when frugal.
  const stones = Math.round((FRUGAL ? 2 : 3.6) * r);
  for (let index = 0; index < stones; index += 1) {
    const way = (2 * Math.PI * index) / stones + between(-0.15, 0.15);
    // In the middle of the muddy rim, which is 0.5 wide before `shore` bends it.
    const [left, top] = round(way, (r + 0.25) * shore(way));
    const size = between(0.22, 0.5);
    const colour = ['#8a8f99', '#777c88', '#9aa0a8'][index % 3] as string;
    parts.push({
      shape: lump,
      colour,
      at: [left, 0.05, top],
      turn: [way, way, 0],
      size: [size, 0.7 * size, size],
    });
    // Every third stone has a clump of five reeds by it: 6 clumps for 16 stones.
    if (index % 3) continue;
    for (let blade = 0; blade < 5; blade += 1) {
      const [a, b] = round(way + between(-0.12, 0.12), (r - 0.3) * shore(way) + between(-0.4, 0.2));
      const tall = between(0.8, 1.5);
      const turn = [between(-0.2, 0.2), 0, between(-0.2, 0.2)] as const;
      // A reed's origin is its middle, so half its height puts its foot on the ground. Only the
      // first of a clump bears a head.
      parts.push({ shape: reed, colour: '#5f9a3f', at: [a, tall / 2, b], turn, size: [1, tall, 1] });
      if (!blade) parts.push({ shape: head, colour: '#7a4a2a', at: [a, tall, b] });
    }
  }
  for (let index = 0; index < 1.6 * r; index += 1) {
    // The root spreads lilies evenly over the area, and 0.12 keeps them off the middle. With r 4.4
    // they lie 1.1 to 3.3 out, inside the shore's narrowest 3.65.
    const [a, b] = round(2.4 * index, (r - 1.1) * Math.sqrt(between(0.12, 1)));
    const size = between(0.3, 0.52);
    parts.push({
      shape: leaf,
      colour: index % 2 ? '#4f9a4a' : '#3f8540',
      at: [a, 0.06, b],
      turn: [0, index, 0],
      size,
    });
    // Turned over, the cone opens upward as a blossom.
    if (index % 3 === 1)
      parts.push({ shape: petal, colour: '#ff9ad0', at: [a, 0.14, b], turn: [Math.PI, 0, 0] });
  }
  return parts;
}

/** What stands round them and in them. */
export const banks = (): Part[] => PONDS.flatMap(bank);

/** Returns what lets the water move. */
export function makeWater(scene: Scene): (t: number) => void {
  // One picture and one material for all ponds, so a single offset moves all the water.
  const ripples = ripplePicture();
  const surface = new MeshStandardMaterial({ vertexColors: true, map: ripples, roughness: 0.25 });
  for (const { x, z, r } of PONDS) {
    const water = new Mesh(
      tint(blob(r), (colour, x, _, z) => colour.set(Math.hypot(x, z) > 0.5 * r ? '#4fb6c4' : '#1c6a94')),
      surface,
    );
    water.position.set(x, 0.035, z);
    water.receiveShadow = true;
    scene.add(water);
  }
  // Sways a little sideways and drifts steadily the other way.
  return (t) => void ripples.offset.set(0.03 * Math.sin(0.4 * t), 0.02 * t);
}
