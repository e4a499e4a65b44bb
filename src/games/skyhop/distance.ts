// What is far away or floats in the air: towers of rock, clouds, the sun, and sparks round the shaft.
import {
  AdditiveBlending,
  BoxGeometry,
  BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  MeshBasicMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
} from 'three';
import {
  between,
  type Crowd,
  detail,
  FRUGAL,
  join,
  makeCrowd,
  modulo,
  type Part,
  softDot,
  sunPicture,
} from '../three/kit3d.ts';
import { hash } from './hash.ts';
import { jagged } from './ornaments.ts';
import type { Paint } from './paint.ts';

const PILLARS = 18;
const CLOUDS = 12;
const WHITE = new Color('#ffffff');
const MOTES = 70;

/** The roots of a rock that floats. */
const roots = (wide: number, colour: string): Part[] =>
  [0, 1, 2, 3].map((index) => {
    const long = 15 - 3 * index;
    const way = 2.2 * index;
    const off = index ? 0.48 * wide : 0;
    return {
      shape: new ConeGeometry(wide - off, long, 7, 1, true),
      colour,
      at: [off * Math.cos(way), -20 - long / 2, off * Math.sin(way)],
      turn: [Math.PI, 0, 0],
    };
  });

const BAR = new BoxGeometry(1, 1, 1);
const PANE = new PlaneGeometry(0.9, 1.5);

/** What stands far away in each world, 40 high. The last two shine in the dark. */
const TOWERS: readonly (() => BufferGeometry)[] = [
  () =>
    join([
      { shape: new CylinderGeometry(2, 4.5, 40, 7) },
      { shape: new CylinderGeometry(1.2, 2, 2.5, 7), colour: '#f0e8e0', at: [0, 21.2, 0] },
      ...roots(4.5, '#b8b0b0'),
    ]),
  () =>
    join([
      { shape: new CylinderGeometry(1.6, 5.5, 30, 7), at: [0, -5, 0] },
      // Snow is brighter than the rock's own colour.
      { shape: new CylinderGeometry(0, 2.6, 14, 7), colour: new Color(1.9, 1.6, 1.35), at: [0, 13, 0] },
      ...roots(5.5, '#c0c8d8'),
    ]),
  () =>
    join([
      { shape: new CylinderGeometry(2, 4.5, 40, 7), colour: '#3a1410' },
      ...roots(4.5, '#2a0c0a'),
      ...[1.35, 1.75].flatMap((way, index) =>
        jagged(13, 2.9, 0.42, way, ['#ffc04a', '#ff8a2a', '#ff5a14']).map((part) => ({
          ...part,
          // Along the front, which leans back.
          at: [part.at[0] + index - 0.5, part.at[1] - 19, 4.2 - 0.055 * part.at[1]] as const,
        })),
      ),
    ]),
  () =>
    join([
      { shape: BAR, colour: '#1d2050', size: [6.4, 46, 6] },
      { shape: BAR, colour: '#272c68', at: [0, 25, 0], size: [4.2, 6, 4] },
      { shape: BAR, colour: '#ff3df2', at: [0, 31, 0], size: [0.25, 7, 0.25] },
      ...Array.from({ length: 64 }, (_, index): Part => {
        const lit = Math.floor(6 * hash(index, 61));
        const colour = ['#2b3072', '#2b3072', '#2dfcff', '#ffd98a', '#b38cff', '#ff7af4'][lit] as string;
        const at = [-2.25 + 1.5 * (index % 4), -21 + 2.7 * Math.floor(index / 4), 3.02] as const;
        return { shape: PANE, colour, at };
      }),
    ]),
];

/** The distance: tapering towers of rock, clouds, and a sun with its halo. All sink more slowly than the walls. */
export function makeDistance(scene: Scene, paint: Paint) {
  const shining = new MeshBasicMaterial({ vertexColors: true });
  const kinds = TOWERS.map((shape, world) =>
    makeCrowd(scene, shape(), world < 2 ? paint.pillar : shining, PILLARS),
  );
  const puff = new SphereGeometry(1.6, detail(20), detail(14));
  const cloud = join(
    [0.75, 1.3, 1.1, 0.7].map((size, index) => ({
      shape: puff,
      at: [1.7 * (index - 1.5), 0.35 * size, 0] as const,
      size: [size, 0.8 * size, size] as const,
    })),
  );
  const clouds = makeCrowd(scene, cloud, paint.cloud, CLOUDS);
  const towers = Array.from({ length: PILLARS }, (_, index) => ({
    x: (index % 2 ? 1 : -1) * between(14, 54),
    z: -between(30, 80),
    size: between(0.6, 1.5),
    base: between(0, 120),
    round: Number.NaN,
    world: 0,
  }));
  const puffs = Array.from({ length: CLOUDS }, (_, index) => ({
    x: (index % 2 ? 1 : -1) * between(7, 31),
    z: -between(8, 38),
    size: between(0.7, 1.3),
    base: between(0, 100),
  }));
  const look = { map: sunPicture(), blending: AdditiveBlending, depthWrite: false, fog: false };
  const sun = new Sprite(new SpriteMaterial(look));
  sun.scale.setScalar(80);
  scene.add(sun);

  return (view: number, clock: number, world: number) => {
    for (const kind of kinds) kind.clear();
    for (const tower of towers) {
      const up = tower.base - 0.45 * view;
      // It takes the world's shape when it comes back from above, out of sight.
      const round = Math.floor(up / 120);
      if (round !== tower.round) Object.assign(tower, { round, world });
      const { place, add } = kinds[tower.world] as Crowd;
      place.position.set(tower.x, view + modulo(up, 120) - 50, tower.z);
      place.scale.setScalar(tower.size);
      add();
    }
    clouds.clear();
    for (const { x, z, size, base } of puffs) {
      const sway = 2 * Math.sin(0.1 * clock + base);
      clouds.place.position.set(x + sway, view + modulo(base - 0.25 * view, 100) - 45, z);
      clouds.place.scale.setScalar(size);
      clouds.add();
    }
    sun.position.set(-20, view + 26, -150);
    sun.material.color.copy(paint.haze);
    // Where light adds up beyond white, the sky's own colour would drown in it.
    if (!FRUGAL) sun.material.color.lerp(WHITE, 0.6).multiplyScalar(1.9);
  };
}

/** Sparks that float in the air round the shaft. */
export function makeMotes(scene: Scene, paint: Paint) {
  const places = Array.from({ length: MOTES }, () => [between(-13, 13), between(0, 20), between(-6, 6)]);
  const at = new Float32BufferAttribute(new Float32Array(3 * MOTES), 3);
  const material = new PointsMaterial({ size: 0.16, map: softDot(), transparent: true, depthWrite: false });
  const points = new Points(new BufferGeometry().setAttribute('position', at), material);
  points.frustumCulled = false;
  scene.add(points);
  return (view: number, clock: number) => {
    for (const [index, [x = 0, y = 0, z = 0]] of places.entries()) {
      const up = modulo(y - 0.35 * clock * (1 + (index % 3)) - view, 20) - 10;
      at.setXYZ(index, x + 0.6 * Math.sin(0.7 * clock + index), view + up, z);
    }
    at.needsUpdate = true;
    material.color.copy(paint.spark);
  };
}
