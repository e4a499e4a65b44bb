// What stands and floats on the road: obstacles that show by their arrows how to pass them, coins and power-ups.
import {
  AdditiveBlending,
  BoxGeometry,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  MeshBasicMaterial,
  MeshStandardMaterial,
  OctahedronGeometry,
  PlaneGeometry,
  type Scene,
  TorusGeometry,
} from 'three';
import { type Crowd, colours, detail, FRUGAL, join, makeCrowd, type Part, softDot } from '../three/kit3d.ts';
import { VAVU_COLORS } from './boards.ts';
import { type Item, type Obstacle, POWER_UPS, POWERS } from './road.ts';
import type { Run } from './rules.ts';

/**
 * Fills the road anew in each frame from the items of the run. Shapes, materials and crowds are
 * made once; the function that makeThings returns then clears every crowd, goes through the items
 * and, for each one that still shows, sets the place of its crowd and adds it with its colour.
 * Nothing about an item is remembered from one frame to the next. One place serves a whole crowd,
 * so whatever differs between items has to be set before each add.
 */
const MOST = 40;
const COINS = 160;
/** Behind the rider, nothing that could be taken is seen from here on. */
const MISSED_Z = 2.5;

/**
 * Two geometries because they need two materials: the solid one takes the light of the scene, the
 * glowing one ignores it and is tinted in the colour of its kind.
 */
interface Shapes {
  solid: BufferGeometry;
  glow: BufferGeometry;
}

/** Of a panel that shines, so that an obstacle stands out on the dark road from far away. */
const PANEL = '#b4b4b4';
const INK = '#1a0624';

/** An arrow of two bars on the side that faces the rider; 1 points up, −1 down. */
const arrow = (x: number, y: number, z: number, way: 1 | -1, size: number): Part[] =>
  [-1, 1].map((side) => ({
    shape: new BoxGeometry(0.44, 0.15, 0.04),
    colour: INK,
    at: [x + 0.155 * side * size, y, z] as const,
    turn: [0, 0, -0.7 * side * way] as const,
    size,
  }));

/**
 * The layers step towards the rider: the body ends at z 0.17, the panel fills 0.17 to 0.19 and the
 * arrows reach about 0.22. Arrows set further back would sink into the panel.
 */
function barrier(): Shapes {
  return {
    solid: join([
      { shape: new BoxGeometry(2, 0.78, 0.34), colour: '#2a0a30', at: [0, 0.47, 0] },
      { shape: new BoxGeometry(2.1, 0.14, 0.5), colour: '#12061e', at: [0, 0.07, 0] },
      ...[-0.94, 0.94].map((x) => ({
        shape: new BoxGeometry(0.13, 0.95, 0.45),
        colour: '#e9e4ff',
        at: [x, 0.47, 0] as const,
      })),
    ]),
    glow: join([
      ...[0.86, 0.16].map((y) => ({ shape: new BoxGeometry(1.8, 0.07, 0.4), at: [0, y, 0] as const })),
      { shape: new BoxGeometry(1.76, 0.6, 0.02), colour: PANEL, at: [0, 0.51, 0.18] },
      ...[-0.56, 0, 0.56].flatMap((x) => arrow(x, 0.5, 0.2, 1, 0.9)),
    ]),
  };
}

/**
 * The bar's lower face is at 1.55 − 0.175 = 1.375, which leaves the way under it open. The arrows
 * point down and, being more in number, are smaller than the barrier's.
 */
function beam(): Shapes {
  const pole = new CylinderGeometry(0.07, 0.09, 1.7, detail(10, 6));
  return {
    solid: join([
      { shape: new BoxGeometry(2.2, 0.35, 0.31), colour: '#3a1604', at: [0, 1.55, 0] },
      ...[-1.05, 1.05].flatMap((x): Part[] => [
        { shape: pole, colour: '#9aa2bd', at: [x, 0.85, 0] },
        { shape: new BoxGeometry(0.34, 0.12, 0.5), colour: '#4a5068', at: [x, 0.06, 0] },
        { shape: new BoxGeometry(0.2, 0.46, 0.42), colour: '#c9cee2', at: [x, 1.55, 0] },
      ]),
    ]),
    glow: join([
      ...[1.73, 1.37].map((y) => ({ shape: new BoxGeometry(1.9, 0.06, 0.36), at: [0, y, 0] as const })),
      { shape: new BoxGeometry(1.9, 0.3, 0.02), colour: PANEL, at: [0, 1.55, 0.165] },
      ...[-0.6, -0.2, 0.2, 0.6].flatMap((x) => arrow(x, 1.55, 0.185, -1, 0.56)),
    ]),
  };
}

/**
 * Here w and d are half the width and depth, but h is the whole height. The tubes are centred on
 * the edges of the box, so a part of each stands out; set inside, they would be hidden.
 */
function wall(): Shapes {
  const [w, h, d] = [1.05, 3.4, 1.5];
  const tube = 0.07;
  const uprights = [-w, w].flatMap((x) => [-d, d].map((z) => [x, z] as const));
  return {
    solid: join([
      { shape: new BoxGeometry(2.1, h, 3), colour: '#0f2650', at: [0, h / 2, 0] },
      { shape: new BoxGeometry(1.6, 1.5, 0.08), colour: '#081228', at: [0, 1.25, d] },
    ]),
    glow: join([
      ...uprights.map(([x, z]) => ({ shape: new BoxGeometry(tube, h, tube), at: [x, h / 2, z] as const })),
      ...[0.04, 2.6, h].flatMap((y): Part[] => [
        ...[-d, d].map((z) => ({
          shape: new BoxGeometry(2.1, y === 2.6 ? 0.18 : tube, tube),
          at: [0, y, z] as const,
        })),
        ...[-w, w].map((x) => ({
          shape: new BoxGeometry(tube, y === 2.6 ? 0.18 : tube, 3),
          at: [x, y, 0] as const,
        })),
      ]),
      // A cross: there is no way through.
      ...[-0.8, 0.8].map((turn) => ({
        shape: new BoxGeometry(1.5, 0.14, 0.05),
        at: [0, 1.25, d + 0.06] as const,
        turn: [0, 0, turn] as const,
      })),
    ]),
  };
}

export function makeThings(scene: Scene): (run: Run, clock: number) => void {
  const solid = new MeshStandardMaterial({ vertexColors: true, metalness: 0.35, roughness: 0.4 });
  // The colour multiplies those of the vertices: a channel of 0.5 becomes 0.85, and a full one
  // goes beyond white to 1.7.
  const light = new MeshBasicMaterial({ vertexColors: true, color: new Color(1.7, 1.7, 1.7) });
  const { pink, orange, cyan } = colours(VAVU_COLORS);
  const white = new Color('#ffffff');
  const obstacle = ({ solid: dark, glow }: Shapes, colour: Color) => ({
    dark: makeCrowd(scene, dark, solid, MOST),
    glow: makeCrowd(scene, glow, light, MOST),
    colour,
  });
  // Typed by Obstacle, so a new kind does not compile until it has its shapes and colour here.
  const obstacles: Record<Obstacle, ReturnType<typeof obstacle>> = {
    barrier: obstacle(barrier(), pink),
    beam: obstacle(beam(), orange),
    wall: obstacle(wall(), cyan),
  };

  // The light that an obstacle throws on the road before it.
  const pool = new PlaneGeometry(4.4, 6).rotateX(-Math.PI / 2).translate(0, 0.03, 1.2);
  // Without writing depth, a pool cannot hide another transparent one behind it.
  const shine = { map: softDot(), transparent: true, opacity: 0.42, depthWrite: false };
  // All three kinds share this crowd, hence 3 × 40 = 120 places.
  const pools = makeCrowd(
    scene,
    pool,
    new MeshBasicMaterial({ ...shine, blending: AdditiveBlending }),
    3 * MOST,
  );

  const gold = new MeshStandardMaterial({
    color: '#ffc82e',
    metalness: 0.55,
    roughness: 0.25,
    emissive: '#b46a00',
  });
  // The stone fits into the ring: the hole has a radius of 0.32 − 0.09 = 0.23, and the stretched
  // stone reaches 0.17 × 1.3 = 0.221.
  const coin = join([
    { shape: new TorusGeometry(0.32, 0.09, detail(9, 5), detail(22, 11)) },
    { shape: new OctahedronGeometry(0.17), size: [1, 1.3, 0.4] },
  ]);
  const coins = makeCrowd(scene, coin, gold, COINS);
  const crystal = new MeshBasicMaterial({ color: new Color(1.5, 1.5, 1.5) });
  const stones = makeCrowd(scene, new OctahedronGeometry(0.42), crystal, 10);
  const ring = new TorusGeometry(0.7, 0.05, detail(8, 5), detail(36, 18));
  const rings = makeCrowd(scene, ring, new MeshBasicMaterial(), 10);
  const powerColours = Object.fromEntries(POWERS.map((power) => [power, new Color(POWER_UPS[power].colour)]));
  // A crowd missing from this list would not be cleared, and its things would pile up from frame
  // to frame.
  const all: readonly Crowd[] = [
    ...Object.values(obstacles).flatMap(({ dark, glow }) => [dark, glow]),
    ...[pools, coins, stones, rings],
  ];

  /** What the rider ran into breaks down at once: it would fill the view. */
  const standing = ({ state, x, deadFor }: Run, item: Item) =>
    state === 'dead' && Math.abs(item.x - x) < 1.2 && item.z > -4 ? Math.max(0, 1 - 4 * deadFor) : 1;

  return (run, clock) => {
    const { items } = run;
    for (const crowd of all) crowd.clear();
    for (const item of items) {
      const { x, y, z } = item;
      // What was missed shrinks before it fills the view.
      const size = Math.min(1, (MISSED_Z - z) / 1.5);
      // Obstacles ignore the size, so the test for it comes after this branch. For the others, z 1
      // gives 1, z 1.75 gives 0.5, and from 2.5 on they are left out.
      if (item.type === 'obs') {
        const { dark, glow, colour } = obstacles[item.kind];
        const tall = standing(run, item);
        // With deadFor at 0.1 the obstacle has 0.6 of its height; from 0.25 on it has none and is
        // skipped together with its pool.
        if (!tall) continue;
        // Both parts sink alike. The height is set even when it is 1, or the place would keep that
        // of an obstacle that broke down before.
        for (const { place } of [dark, glow]) {
          place.position.set(x, 0, z);
          place.scale.y = tall;
        }
        dark.add();
        glow.add(colour);
        if (FRUGAL) continue;
        pools.place.position.set(x, 0, z);
        pools.add(colour);
      } else if (size <= 0) continue;
      else if (item.type === 'coin') {
        coins.place.position.set(x, y, z);
        coins.place.scale.setScalar(size);
        // The share of z puts coins in a row out of step: two that lie 10 apart differ by 1.2
        // radians.
        coins.place.rotation.y = 4 * clock + 0.12 * z;
        coins.add();
      } else {
        // Stone and ring use the same height, so the stone stays in the middle of its ring as both
        // bob by 0.15.
        const up = y + 0.15 * Math.sin(4 * clock);
        stones.place.position.set(x, up, z);
        stones.place.scale.setScalar(size);
        stones.place.rotation.y = 3 * clock;
        stones.add(powerColours[item.kind]);
        rings.place.position.set(x, up, z);
        rings.place.scale.setScalar(size);
        rings.place.rotation.set(0.4 * Math.sin(2 * clock), 1.5 * clock, 0);
        rings.add(white);
      }
    }
  };
}
