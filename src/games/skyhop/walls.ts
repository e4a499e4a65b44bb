// The two walls of the shaft. They never grow: the same blocks are moved to the segments in view.
import { type BufferGeometry, ConeGeometry, Float32BufferAttribute, type Scene } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { type Crowd, detail, join, makeCrowd, type Part } from '../three/kit3d.ts';
import { hash } from './hash.ts';
import { makeOrnaments } from './ornaments.ts';
import type { Paint } from './paint.ts';
import { type Side, wallX } from './shaft.ts';
import { worldAt } from './worlds.ts';

const SEGMENT = 2.3;
/**
 * 18 segments of 2.3 cover 41.4 metres of shaft.
 */
const SEGMENTS = 18;

/** From a block's middle to its front. */
const FRONT = 1.88;

/** A block of 2 × 2.5 × 3.8, weathered: dented all over, dark where no light gets in. */
function rockBlock(): BufferGeometry {
  const box = new RoundedBoxGeometry(2, 2.5, 3.8, detail(4, 1), 0.35);
  // mergeVertices joins only corners that agree in every attribute. With normals and picture
  // coordinates left on, the faces would stay apart at the edges and could not be shaded as one
  // surface.
  box.deleteAttribute('uv');
  box.deleteAttribute('normal');
  const block = mergeVertices(box);
  const at = block.getAttribute('position');
  const pictures: number[] = [];
  const shades: number[] = [];
  for (let corner = 0; corner < at.count; corner += 1) {
    const [x, y, z] = [at.getX(corner), at.getY(corner), at.getZ(corner)];
    // The dent hangs on the position alone, and pulls x and z towards the middle while the height
    // stays whole.
    const dent = 1 - 0.09 * hash(Math.round(7 * x + 3 * y), Math.round(9 * z - 5 * y));
    at.setXYZ(corner, x * dent, y, z * dent);
    // Adding x and z lets the picture run on across the front as well as the sides, where one of
    // the two hardly changes.
    pictures.push((x + z) / 4, y / 4);
    // Halfway through the depth this goes from 0.5 at the bottom to 1.05 at the top; the front is
    // a little lighter than the back.
    const shade = 0.5 + 0.22 * (y + 1.25) + 0.07 * z;
    shades.push(shade, shade, shade);
  }
  block.setAttribute('uv', new Float32BufferAttribute(pictures, 2));
  block.setAttribute('color', new Float32BufferAttribute(shades, 3));
  block.computeVertexNormals();
  return block;
}

/** What lies on a block and hangs over its edges: moss, snow with icicles, lava or light, by its material. */
function cap(): BufferGeometry {
  const drip = new ConeGeometry(1, 1, detail(6), 1, true);
  const parts: Part[] = [{ shape: new RoundedBoxGeometry(2.04, 0.28, 3.86, detail(2, 1), 0.12) }];
  for (let place = 0; place < 11; place += 1) {
    const [a, b] = [hash(place, 1), hash(place, 2)];
    // Squaring keeps long drips rare: a = 0.5 gives about 0.36, a = 1 gives 0.77.
    const long = 0.22 + 0.55 * a * a;
    // A cone is placed by its middle and turned upside down here, so half its length down leaves
    // the wide end at height 0 and the tip at -long.
    const at = [-0.92 + 0.184 * place, -long / 2, 1.84 - 0.08 * b] as const;
    parts.push({
      shape: drip,
      colour: '#c4ccc4',
      at,
      turn: [Math.PI, 0, 0],
      size: [0.1 + 0.07 * b, long, 0.08],
    });
    parts.push({
      shape: drip,
      colour: '#f4fff0',
      at: [-0.9 + 1.8 * b, 0.2, 1.6 * a],
      turn: [0.5 * (a - 0.5), place, 0.7 * (b - 0.5)],
      size: [0.05, 0.2 + 0.2 * a, 0.05],
    });
  }
  return join(parts);
}

/** Brings the walls to the height in the middle of the view. */
export function makeWalls(scene: Scene, paint: Paint): (view: number, daily: boolean) => void {
  // Each segment adds at most one block per side to a crowd, so twice the segments is room enough
  // for each of them.
  const blocks = makeCrowd(scene, rockBlock(), paint.rock, 2 * SEGMENTS);
  const caps = makeCrowd(scene, cap(), paint.moss, 2 * SEGMENTS);
  const ornaments = makeOrnaments().map((kinds) =>
    kinds.map(({ shape, material }) => makeCrowd(scene, shape, material, 2 * SEGMENTS)),
  );
  const crowds = [blocks, caps, ...ornaments.flat()];
  for (const { mesh } of crowds) mesh.castShadow = mesh.receiveShadow = true;

  function placeBlock(k: number, side: Side, daily: boolean): void {
    // Chance comes from segment and side alone, so a block looks the same each time it is placed
    // again; real random numbers would make the walls flicker.
    const a = hash(k, side);
    const o = hash(k + 9, 3 * side);
    const y = SEGMENT * k;
    const half = 0.8 + 0.4 * a;
    // The block is 1 wide from middle to side before scaling, so moving it out by half sets its
    // inner side at the wall's face, give or take a small shift.
    const x = wallX(side, y) + side * (half + 0.12 * (o - 0.5));
    const z = 0.6 * (a - 0.5);
    const turn = 0.12 * (o - 0.5);
    const put = ({ place, add }: Crowd, up: number, tall: number) => {
      place.position.set(x, y + up, z);
      place.rotation.set(0, turn, 0);
      place.scale.set(half, tall, 1);
      add();
    };
    // Even at o = 0 a block is 2.5 × 0.95 = 2.375 tall, more than the 2.3 between segments, so
    // neighbours overlap without a gap.
    put(blocks, 0, 0.95 + 0.15 * o);
    if (o > 0.4) put(caps, 1.2, 1);
    const chance = hash(k, side + 5);
    if (chance < 0.5) return;
    // Segments below the ground have a negative height and take the ornaments of height 0.
    const kinds = ornaments[worldAt(Math.max(0, y), daily)] as Crowd[];
    const { place, add } = kinds[chance < 0.75 ? 0 : 1] as Crowd;
    // Flat on the block's front, which is turned as the block is.
    const aside = 0.4 * half * (a - 0.5);
    // The turn is at most a few hundredths, so it stands in for its own sine and the cosine counts
    // as 1.
    place.position.set(x + aside + FRONT * turn, y + 0.4 * (o - 0.5), z + FRONT - aside * turn);
    place.rotation.set(0, turn, 0.3 * (a - 0.5));
    place.scale.setScalar(0.75 + 0.4 * a);
    add();
  }

  return (view, daily) => {
    for (const crowd of crowds) crowd.clear();
    // From 18 metres below the middle of the view to about 23 above it. At a view of 4 the first
    // segment is -7.
    const first = Math.floor((view - 18) / SEGMENT);
    for (let k = first; k < first + SEGMENTS; k += 1) {
      for (const side of [-1, 1] as const) placeBlock(k, side, daily);
    }
  };
}
