// What stands beside the tracks, each time at other places: rocks and palms, towers and lights, pines and mountains.
import {
  BoxGeometry,
  type BufferGeometry,
  type Color,
  ConeGeometry,
  CylinderGeometry,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  RepeatWrapping,
  type Scene,
  SphereGeometry,
} from 'three';
import {
  between,
  type Crowd,
  colours,
  detail,
  FRUGAL,
  join,
  makeCrowd,
  type Part,
  paintTexture,
  softDot,
  tint,
} from '../three/kit3d.ts';
import { type Course, SAMPLES, type Spot, sampleAt } from './course.ts';
import { cabinShape, driftShape, pondShape, snowmanShape } from './winter.ts';

interface Place extends Spot {
  turn: number;
  /** Metres from its middle to its edge. */
  wide: number;
}

/** Nothing reaches nearer to the middle of a road: so it stays behind the walls. */
const CLEAR = 15.5;
const ROAD_EDGE = 6;
/** Round the middle of a stand. */
const STAND = 9;

/** The course, and what stands beside it already. */
interface Site {
  course: Course;
  taken: readonly Spot[];
}

/**
 * So many places beside the road, between two distances from its edge, for things between two sizes. Fewer, where there
 * is no room.
 */
function scatter(
  { course, taken }: Site,
  count: number,
  [low, high]: readonly [number, number],
  [thin, broad]: readonly [number, number],
): Place[] {
  const places: Place[] = [];
  // The whole course is checked, not just the sample the place came from, because a place beside
  // one stretch may lie on another. Every tenth sample is enough for that and saves time. A place
  // 8 wide has to be 23.5 from each of them. Places found earlier are not compared, so things of
  // one kind may overlap.
  const isClear = (place: Place) =>
    taken.every(({ x, z }) => Math.hypot(x - place.x, z - place.z) >= STAND + place.wide) &&
    course.samples.every(
      ({ x, z }, index) => index % 10 || Math.hypot(x - place.x, z - place.z) >= CLEAR + place.wide,
    );
  // The limit on tries ends the loop where there is no room: for 26 places it gives up after 208.
  for (let tries = 0; tries < 8 * count && places.length < count; tries += 1) {
    const { x, z, nx, nz } = sampleAt(course, Math.floor(SAMPLES * Math.random()));
    // Distances count from the road's edge, so 2 to 14 means 8 to 20 from its middle, on either
    // side; isClear then refuses what is too near.
    const off = (ROAD_EDGE + between(low, high)) * (Math.random() < 0.5 ? -1 : 1);
    const place = { x: x + off * nx, z: z + off * nz, turn: between(0, 6), wide: between(thin, broad) };
    if (isClear(place)) places.push(place);
  }
  return places;
}

/** A table of rock in layers, 1 high and 1 wide at its foot, with rubble round it. */
function rockTower(): BufferGeometry {
  const layers: Part[] = [];
  const tones = ['#a34a2c', '#c0623a', '#d67c4c', '#b5573a', '#c96a40', '#e08e5c'];
  for (const [index, colour] of tones.entries()) {
    // These are the radii at the foot and the top of a layer. Each odd layer narrows by 0.07 more,
    // so the next one juts out over it: layer 1 ends at 0.825 and layer 2 begins at 0.89.
    const [low, high] = [1 - 0.055 * index, 0.95 - 0.055 * index - (index % 2 ? 0.07 : 0)];
    const shape = new CylinderGeometry(high, low, 1 / 6, 7);
    layers.push({ shape, colour, at: [0, (index + 0.5) / 6, 0], turn: [0, 0.09 * index, 0] });
  }
  const rubble = new ConeGeometry(0.3, 0.16, 5);
  for (let stone = 0; stone < 5; stone += 1) {
    // Steps of 1.3 radians spread five stones nearly round the circle, just outside the foot,
    // which has radius 1.
    const way = 1.3 * stone;
    layers.push({ shape: rubble, colour: '#a8523a', at: [1.05 * Math.cos(way), 0.05, 1.05 * Math.sin(way)] });
  }
  return join(layers);
}

function palm(): BufferGeometry {
  const ring = new CylinderGeometry(0.16, 0.24, 0.75, 7);
  const parts: Part[] = [];
  for (let step = 0; step < 7; step += 1) {
    // The lean grows with the square, so the stem bends more towards its top: 0.02 at the second
    // ring, 0.72 at the last. The crown is set at 0.75 to meet it. Rings are 0.75 tall but only
    // 0.72 apart, so no gap opens between them.
    const lean = 0.02 * step * step;
    const colour = step % 2 ? '#8f6038' : '#a8744a';
    const thin = 1 - 0.06 * step;
    parts.push({
      shape: ring,
      colour,
      at: [lean, 0.36 + 0.72 * step, 0],
      turn: [0, 0, -0.05 * step],
      size: [thin, 1, thin],
    });
  }
  const nut = new SphereGeometry(0.17, 7, 5);
  // A leaf hangs in an arc, folded along its middle.
  const leaf = new PlaneGeometry(2.9, 0.9, 5, 2).rotateX(-Math.PI / 2).translate(1.45, 0, 0);
  const at = leaf.getAttribute('position');
  for (let corner = 0; corner < at.count; corner += 1) {
    const [out, side] = [at.getX(corner), at.getZ(corner)];
    // A leaf is about 0.6 of the plane's width at the stem, widest before its middle and 0.25 at
    // the tip. Without Math.min the sine would go below zero at the tip, and the width with it,
    // which would turn the leaf over there.
    const wide = 0.25 + 1.1 * Math.sin((Math.PI * Math.min(1, out / 2.9 + 0.12)) ** 1) * 0.9;
    at.setXYZ(corner, out * 0.94, 0.28 * out - 0.21 * out * out - 0.5 * Math.abs(side), side * wide);
  }
  // The plane's own normals all point up, so they have to be worked out again once the corners
  // have moved.
  leaf.computeVertexNormals();
  for (let index = 0; index < 7; index += 1) {
    const colour = index % 2 ? '#3f9a3c' : '#5cb944';
    // Seven leaves at steps of 0.9 radians come to 6.3, almost exactly one full turn.
    parts.push({ shape: leaf, colour, at: [0.75, 5.1, 0], turn: [0, 0.9 * index, 0] });
    if (index < 3)
      parts.push({
        shape: nut,
        colour: '#6b4526',
        at: [0.75 + 0.2 * Math.cos(2 * index), 4.9, 0.2 * Math.sin(2 * index)],
      });
  }
  return join(parts);
}

function pine(): BufferGeometry {
  // Snow is a share of the cone's height, counted from its middle, above which it is white. The
  // foot lies at -0.5, so the top cone with -0.6 is white all over, while 0.4 leaves only the tip
  // of the lowest one white.
  const branches = (y: number, wide: number, tall: number, snow: number) =>
    tint(new ConeGeometry(wide, tall, detail(9, 6), 2).translate(0, y, 0), (colour, _, at) =>
      colour.set(at > y + snow * tall ? '#f6fbff' : at > y - 0.3 * tall ? '#2f7a58' : '#1f5a46'),
    );
  return join([
    { shape: new CylinderGeometry(0.22, 0.3, 1.2, 6), colour: '#6b4a38', at: [0, 0.6, 0] },
    { shape: branches(2.1, 1.9, 2.4, 0.4) },
    { shape: branches(3.5, 1.45, 2.1, 0.35) },
    { shape: branches(4.8, 1, 1.9, -0.6) },
  ]);
}

/** 1 high and 1 wide. */
const mountain = () => {
  const cone = new ConeGeometry(1, 1, 6, 4).translate(0, 0.5, 0);
  const at = cone.getAttribute('position');
  for (let corner = 0; corner < at.count; corner += 1) {
    const [x, y, z] = [at.getX(corner), at.getY(corner), at.getZ(corner)];
    // Foot and tip keep their shape; the rows between move in or out by up to 22 percent. Nine is
    // a whole number, so the sine runs on smoothly where atan2 jumps from π to -π, and corners
    // that share a spot stay together.
    const dent = y > 0.9 || y < 0.1 ? 1 : 1 + 0.22 * Math.sin(9 * Math.atan2(z, x) + 7 * y);
    at.setXYZ(corner, x * dent, y, z * dent);
  }
  const shape = tint(cone, (colour, _, y) =>
    colour.set(y > 0.45 ? '#ffffff' : y > 0.2 ? '#e8f0fa' : '#b4c6de'),
  );
  return join([{ shape }]);
};

/**
 * The order matters: city takes the first for the lamps on the right of the road and the second
 * for those on the left.
 */
const NEON = Object.values(colours({ cyan: '#22e6ff', pink: '#ff3fd2', gold: '#ffd447' }));
/** Metres across the light round a lamp's foot. */
const POOL = FRUGAL ? 5 : 9;
/** Rows of windows on towers up to 20, 30 and 40 high. */
const ROWS = [5, 9, 13];

const windowTexture = () => {
  const map = paintTexture(
    128,
    (c) => {
      c.fillStyle = '#120c2a';
      c.fillRect(0, 0, 128, 128);
      const lights = ['#ffd98a', '#7ae8ff', '#ff9af0', '#ffe9c0'];
      for (let field = 0; field < 16; field += 1) {
        const [column, row] = [field % 4, Math.floor(field / 4)];
        const isLit = Math.random() < 0.55;
        c.fillStyle = isLit ? (lights[Math.floor(4 * Math.random())] as string) : '#1e1644';
        c.globalAlpha = isLit ? between(0.35, 0.9) : 1;
        c.fillRect(32 * column + 7, 32 * row + 8, 18, 15);
        c.globalAlpha = 1;
      }
    },
    [1, 1],
  );
  // A house asks for more than one picture's height, such as 13 / 4 = 3.25, so the picture has to
  // repeat; otherwise its last line of pixels would be drawn out up the wall.
  map.wrapS = map.wrapT = RepeatWrapping;
  return map;
};

function house(rows: number): BufferGeometry {
  const box = new BoxGeometry(1, 1, 1).translate(0, 0.5, 0);
  const [pictures, normals] = [box.getAttribute('uv'), box.getAttribute('normal')];
  // The picture holds four rows of windows, so 5 rows stretch over 1.25 pictures. Top and bottom
  // take one single point, in the dark margin between the windows, and so stay plain.
  for (let corner = 0; corner < pictures.count; corner += 1) {
    const isRoof = Math.abs(normals.getY(corner)) > 0.5;
    pictures.setXY(
      corner,
      isRoof ? 0 : pictures.getX(corner),
      isRoof ? 0 : (pictures.getY(corner) * rows) / 4,
    );
  }
  return box;
}

/** Sets up all of a track beside its road. */
export function makeScenery(scene: Scene): (index: number, course: Course, taken: readonly Spot[]) => void {
  const facets = new MeshStandardMaterial({ vertexColors: true, roughness: 1, flatShading: true });
  const leaves = new MeshStandardMaterial({ vertexColors: true, roughness: 0.8, side: 2 });
  const windows = windowTexture();
  const walls = new MeshBasicMaterial({ map: windows });
  const shining = new MeshBasicMaterial();
  shining.color.setScalar(1.35);
  // Every crowd is made once and filled again for each track, so all of them are listed here to be
  // emptied together.
  const all: Crowd[] = [];
  const crowd = (shape: BufferGeometry, look: Material, most: number) => {
    const made = makeCrowd(scene, shape, look, most);
    all.push(made);
    return made;
  };
  const rocks = crowd(rockTower(), facets, 26);
  const palms = crowd(palm(), leaves, 40);
  // Each size needs room for all 110 houses, 40 towers and 70 plain ones, since chance may give
  // them all the same size.
  const houses = ROWS.map((rows) => crowd(house(rows), walls, 110));
  // Twelve edges for each of the 40 towers that city asks for. Whoever raises that number has to
  // raise this one too.
  const bars = crowd(new BoxGeometry(1, 1, 1), shining, 40 * 12);
  const posts = crowd(new CylinderGeometry(0.09, 0.09, 3, 6).translate(0, 1.5, 0), shining, 110);
  const pines = crowd(pine(), facets, 70);
  const snow = new MeshStandardMaterial({
    vertexColors: true,
    roughness: 1,
    flatShading: true,
    emissive: '#1e2f4c',
  });
  const mountains = crowd(mountain(), snow, 14);
  const cabins = crowd(cabinShape(), facets, 16);
  const snowmen = crowd(snowmanShape(), leaves, 18);
  const drifts = crowd(driftShape(), snow, 90);
  const ponds = crowd(pondShape(), facets, 7);
  const dark = { map: softDot(), color: '#1a1030', transparent: true, opacity: 0.42, depthWrite: false };
  const shades = crowd(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), new MeshBasicMaterial(dark), 120);
  // Blending 2 is additive: a pool brightens what lies under it. Neither pools nor shades write
  // depth, so where they overlap none cuts a hole in another.
  const lit = { map: softDot(), transparent: true, opacity: 0.5, depthWrite: false, blending: 2 as const };
  const pools = crowd(new PlaneGeometry(POOL, POOL).rotateX(-Math.PI / 2), new MeshBasicMaterial(lit), 110);

  const stand = (
    { place, add }: Crowd,
    at: Place,
    size: readonly [number, number, number],
    colour?: Color,
  ) => {
    place.position.set(at.x, 0, at.z);
    place.rotation.set(0, at.turn, 0);
    place.scale.set(...size);
    add(colour);
  };
  function shade({ x, z }: Spot, wide: number): void {
    // The shift to one side grows with the size, as if the light came at a slant. Heights keep
    // flat things from flickering through each other: the road lies at 0.02, its kerbs at 0.03,
    // shades at 0.04 and pools at 0.06.
    shades.place.position.set(x + 0.12 * wide, 0.04, z + 0.1 * wide);
    shades.place.scale.setScalar(wide);
    shades.add();
  }

  function desert(site: Site): void {
    for (const place of scatter(site, 26, [30, 140], [8, 16])) {
      const { wide } = place;
      stand(rocks, place, [wide, between(10, 32), wide * between(0.8, 1.1)]);
      shade(place, 3.2 * wide);
    }
    for (const place of scatter(site, 40, [2, 14], [0, 0])) {
      const size = between(0.85, 1.25);
      stand(palms, place, [size, size, size]);
      shade(place, 6);
    }
  }

  /** A tower with its twelve edges drawn in light. */
  function tower(place: Place): void {
    const [wide, deep, tall] = [between(5, 10), between(5, 10), between(10, 40)];
    const colour = NEON[Math.floor(NEON.length * Math.random())] as Color;
    // A height of 10 to 20 gives house 0, 20 to 30 house 1, and from 30 on house 2; Math.min
    // catches exactly 40, which would give 3. Below 10 the index would be -1.
    stand(houses[Math.min(2, Math.floor(tall / 10) - 1)] as Crowd, place, [wide, tall, deep]);
    const [sine, cosine] = [Math.sin(place.turn), Math.cos(place.turn)];
    const bar = (x: number, y: number, z: number, size: readonly [number, number, number]) => {
      // Bars are given in the tower's own directions and turned here by hand, the same way
      // rotation turns the house, so they stay on its edges. After a quarter turn, x = 1 ends up
      // at z = -1.
      bars.place.position.set(place.x + x * cosine + z * sine, y, place.z - x * sine + z * cosine);
      bars.place.rotation.set(0, place.turn, 0);
      bars.place.scale.set(...size);
      bars.add(colour);
    };
    const thin = 0.16;
    // Each of the four passes draws one upright, one edge along the width and one along the depth.
    // Adding 0.5 turns -0.5 and 0.5 into 0 and 1, the foot and the roof.
    for (const a of [-0.5, 0.5]) {
      for (const b of [-0.5, 0.5]) {
        bar(a * wide, tall / 2, b * deep, [thin, tall, thin]);
        bar(0, (a + 0.5) * tall, b * deep, [wide, thin, thin]);
        bar(a * wide, (b + 0.5) * tall, 0, [thin, thin, deep]);
      }
    }
  }

  function city(site: Site): void {
    // The 7 is about half the diagonal of the widest tower, 10 by 10, so its corners keep clear of
    // the road however it is turned.
    for (const place of scatter(site, 40, [14, 120], [7, 7])) tower(place);
    // The rest of the city: houses without neon, farther out.
    for (const place of scatter(site, 70, [32, 170], [9, 9])) {
      // This is a place in ROWS, not a number of rows: 0, 1 and 2 give houses 8, 16 and 24 high
      // with 5, 9 and 13 rows of windows.
      const rows = Math.floor(between(0, 3));
      stand(houses[rows] as Crowd, place, [between(7, 13), 8 * (rows + 1), between(7, 13)]);
    }
    // Lamps follow the road evenly and skip the checks of scatter. They stand 8 from its middle,
    // so a pool 9 across reaches in over the kerb and the asphalt.
    for (let index = 0; index < SAMPLES; index += 14) {
      const { x, z, nx, nz } = sampleAt(site.course, index);
      for (const [side, colour] of [
        [8, NEON[0]],
        [-8, NEON[1]],
      ] as const) {
        const place = { x: x + side * nx, z: z + side * nz, turn: 0, wide: 0 };
        stand(posts, place, [1, 1, 1], colour);
        pools.place.position.set(place.x, 0.06, place.z);
        pools.add(colour);
      }
    }
  }

  function alps(site: Site): void {
    for (const place of scatter(site, 70, [2, 40], [0, 2])) {
      const size = between(0.8, 1.6);
      stand(pines, place, [size, size, size]);
      shade(place, 5.5 * size);
    }
    for (const place of scatter(site, 7, [12, 60], [8, 14])) {
      // The longer half of a pond is exactly the width that scatter kept clear, so its shore
      // cannot come nearer than CLEAR to the samples checked.
      stand(ponds, place, [place.wide, 1, 0.75 * place.wide]);
    }
    for (const place of scatter(site, 16, [8, 55], [4, 4])) stand(cabins, place, [1.2, 1.2, 1.2]);
    for (const place of scatter(site, 18, [8, 16], [0, 0])) stand(snowmen, place, [1, 1, 1]);
    for (const place of scatter(site, 90, [8, 70], [0, 3])) {
      const size = between(2, 5);
      stand(drifts, place, [size, between(2, 5), size]);
    }
    for (const place of scatter(site, 14, [80, 220], [25, 50])) {
      const { wide } = place;
      stand(mountains, place, [wide, between(40, 80), wide]);
    }
  }

  const worlds = [desert, city, alps];
  return (index, course, taken) => {
    // The crowds are shared by all three worlds, so what the last track left has to go first. An
    // index without a world leaves the roadside empty.
    for (const kind of all) kind.clear();
    worlds[index]?.({ course, taken });
  };
}
