// What grows and stands on the clearing and round it.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  IcosahedronGeometry,
  MeshStandardMaterial,
  type Object3D,
  type Scene,
  SphereGeometry,
} from 'three';
import { detail, FRUGAL, join, makeCrowd, type Part } from '../three/kit3d.ts';
import { HALF } from './arena.ts';
import { isBare } from './places.ts';

/**
 * Three cones overlap above a trunk. A cone's origin is its middle, so the lowest tier, at 2 and
 * 1.7 tall, spans 1.15 to 2.85 and hides the trunk's top at 1.4; the next begins at 2.1.
 */
function tree(): BufferGeometry {
  const crown = new ConeGeometry(1, 1, 7);
  // The height doubles as the turn, so the seven corners of one tier do not line up with those of
  // the next.
  const tier = (y: number, wide: number, tall: number, colour: string): Part => ({
    shape: crown,
    colour,
    at: [0, y, 0],
    turn: [0, y, 0],
    size: [wide, tall, wide],
  });
  return join([
    { shape: new CylinderGeometry(0.25, 0.35, 1.4, 6), colour: '#6b4423', at: [0, 0.7, 0] },
    tier(2, 1.5, 1.7, '#176330'),
    tier(2.9, 1.2, 1.6, '#1f7a3a'),
    tier(3.75, 0.8, 1.5, '#2f9648'),
  ]);
}

/**
 * A circle is made upright, facing along z; the quarter turn lays it down with its face up.
 */
const flat = (corners: number) => new CircleGeometry(1, corners).rotateX(-Math.PI / 2);

function flower(colour: string): BufferGeometry {
  if (FRUGAL) {
    return join([
      { shape: flat(6), colour, size: 0.17 },
      { shape: flat(4), colour: '#ffb02e', at: [0, 0.02, 0], size: 0.06 },
    ]);
  }
  // One ball serves for petals and heart. Neighbouring petals stand about 0.13 apart and are 0.18
  // wide, so they leave no gap between them.
  const ball = new SphereGeometry(1, 8, 6);
  const petals = Array.from({ length: 5 }, (_, petal): Part => {
    const way = (2 * Math.PI * petal) / 5;
    const at = [0.11 * Math.cos(way), 0, 0.11 * Math.sin(way)] as const;
    return { shape: ball, colour, at, size: [0.09, 0.04, 0.09] };
  });
  return join([...petals, { shape: ball, colour: '#ffb02e', at: [0, 0.03, 0], size: 0.06 }]);
}

const tuft = () =>
  join(
    ['#4f8f3a', '#6fb04a', '#3f7a34'].map((colour, blade): Part => {
      // Blades 0, 1 and 2 get -0.5, 0 and 0.5: the outer two stand to the sides and tip outward,
      // the middle one stays upright.
      const lean = (blade - 1) / 2;
      const shape = new ConeGeometry(0.06, 0.55, 3, 1, true);
      return { shape, colour, at: [0.16 * lean, 0.24, 0.1 * (blade % 2)], turn: [0, 0, -lean] };
    }),
  );

/** A stone with moss on it. */
const stone = () =>
  join([
    { shape: new DodecahedronGeometry(1), colour: '#8a8f99' },
    {
      shape: new DodecahedronGeometry(0.72),
      colour: '#5d8f45',
      at: [-0.12, 0.42, -0.05],
      size: [1, 0.75, 1],
    },
  ]);

const bush = () => {
  // All three balls reach below 0, so a bush has no visible underside on level ground.
  const ball = new IcosahedronGeometry(1, FRUGAL ? 0 : 1);
  return join([
    { shape: ball, colour: '#2c7a35', at: [0, 0.3, 0], size: [0.8, 0.6, 0.7] },
    { shape: ball, colour: '#3d9440', at: [0.6, 0.25, 0.15], size: [0.55, 0.5, 0.5] },
    { shape: ball, colour: '#256b31', at: [-0.5, 0.2, 0.25], size: [0.5, 0.42, 0.5] },
  ]);
};

const mushroom = () => {
  // Only the upper half of a sphere, open below; the stem ends inside it.
  const cap = new SphereGeometry(1, detail(12, 6), detail(6, 3), 0, 2 * Math.PI, 0, 0.5 * Math.PI);
  // Heights grow with `size`, so the parts stay joined: the stem ends at 0.47, above the cap's rim
  // at 0.42, and the spot lies at 0.69, just over the cap's top at 0.68.
  const one = (x: number, z: number, size: number): Part[] => [
    {
      shape: new CylinderGeometry(0.09, 0.12, 0.5, 5, 1, true),
      colour: '#f3e6cf',
      at: [x, 0.22 * size, z],
      size,
    },
    { shape: cap, colour: '#d8a869', at: [x, 0.42 * size, z], size: [0.34 * size, 0.26 * size, 0.34 * size] },
    { shape: flat(5), colour: '#fff4e4', at: [x + 0.06, 0.69 * size, z + 0.05], size: 0.08 * size },
  ];
  return join([...one(0, 0, 1.2), ...one(0.42, 0.2, 0.8)]);
};

/** A low post with a lamp. */
const post = () =>
  join([
    { shape: new CylinderGeometry(0.24, 0.34, 1.5, 6), colour: '#6f7681', at: [0, 0.75, 0] },
    { shape: new CylinderGeometry(0.36, 0.3, 0.16, 6), colour: '#8f97a3', at: [0, 1.55, 0] },
    { shape: new DodecahedronGeometry(0.24), colour: new Color(2.6, 1.7, 0.6), at: [0, 1.85, 0] },
  ]);

type Between = (low: number, high: number) => number;

/**
 * All kinds share one material, because their colours are in the shapes. Places, turns and shades
 * are drawn from `between` in the order of the calls, so a draw added early shifts what comes
 * after it.
 */
export function plant(scene: Scene, between: Between): void {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.9, flatShading: true });

  // One `place` object serves for all copies of a crowd, so `set` has to write both position and
  // scale each time.
  function scatter(
    shape: BufferGeometry,
    count: number,
    set: (place: Object3D, index: number) => void,
  ): void {
    const crowd = makeCrowd(scene, shape, look, count);
    crowd.mesh.castShadow = crowd.mesh.receiveShadow = true;
    for (let index = 0; index < count; index += 1) {
      crowd.place.rotation.y = between(0, 6);
      set(crowd.place, index);
      // A grey round 1 makes copies darker or lighter without changing their hue.
      crowd.add(new Color().setScalar(between(0.85, 1.15)));
    }
  }
  const anywhere = (y: number, smallest: number, largest: number) => (place: Object3D) => {
    // Draws again until the spot is not bare. This ends only as long as `isBare` leaves some of
    // the square free.
    do place.position.set(between(-HALF, HALF), y, between(-HALF, HALF));
    while (isBare(place.position.x, place.position.z));
    place.scale.setScalar(between(smallest, largest));
  };

  // The second row is turned by half a step, 1.5 degrees, to stand in the gaps of the first, and
  // 10 farther out.
  for (const row of [0, 1]) {
    scatter(tree(), 120, ({ position, scale }, index) => {
      const way = (2 * Math.PI * (index + row / 2)) / 120;
      // Along the sides of the square, also at its corners. On the viewer's side none may hide the player.
      const first = Math.sin(way) > 0.6 ? 51 : 48;
      // Dividing by the larger of the two makes a square of the circle: 50 stays 50 at 0 degrees
      // and becomes 70.7 at 45, which is x = z = 50.
      const far = between(first, 56) / Math.max(Math.abs(Math.cos(way)), Math.abs(Math.sin(way))) + 10 * row;
      position.set(far * Math.cos(way), 0, far * Math.sin(way));
      scale.setScalar(between(0.8, 1.5));
    });
  }
  scatter(stone(), 30, anywhere(0.2, 0.4, 1.1));
  scatter(bush(), 44, anywhere(0, 0.8, 1.5));
  scatter(mushroom(), 40, anywhere(0, 0.8, 1.3));
  // The colour is part of the shape, so each colour needs a crowd of its own.
  for (const colour of ['#ffe066', '#ff8ad8', '#e8e8e4'])
    scatter(flower(colour), 54, anywhere(0.1, 0.9, 1.6));
  scatter(tuft(), FRUGAL ? 300 : 900, anywhere(0, 0.8, 1.5));
  // They show where the arena ends.
  const edge = HALF + 1;
  // Four posts a step, one for each side. Step 0 gives the four corners and step 7 ends at 0.75 of
  // `edge`; the next corner belongs to the following side, so no two posts share a spot.
  scatter(post(), 32, ({ position, scale }, index) => {
    const along = -edge + ((index >> 2) * edge) / 4;
    const sides = [
      [along, -edge],
      [edge, along],
      [-along, edge],
      [-edge, -along],
    ] as const;
    const [x, z] = sides[(index % 4) as 0 | 1 | 2 | 3];
    position.set(x, 0, z);
    scale.setScalar(1);
  });
}
