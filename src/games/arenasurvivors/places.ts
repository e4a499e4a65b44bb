// The places on the clearing: a paved circle among ruins, where a run begins, ways from it into the woods, and ponds.
// Nothing here stands in anybody's way.
import {
  BufferGeometry,
  CatmullRomCurve3,
  CircleGeometry,
  Float32BufferAttribute,
  Mesh,
  MeshStandardMaterial,
  type Scene,
  type Texture,
  Vector3,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { FRUGAL, join, paintTexture } from '../three/kit3d.ts';
import { banks, makeWater, PONDS } from './ponds.ts';
import { ruins } from './ruins.ts';

const random = chanceOf('paving');
const between = (low: number, high: number) => low + random() * (high - low);

/** Of the paved circle; half of a way's width. */
const [CIRCLE, WAY] = [5.4, 1.7];

/**
 * Pairs of x and z, five for each way, from 4 off the centre to 50. They start inside the circle,
 * whose paving covers the blunt ends.
 */
const WAYS = (
  [
    [4, 0, 14, -3, 26, 4, 36, -5, 50, 0],
    [0, 4, -4, 14, 3, 26, -3, 37, 0, 50],
    [-4, 0, -13, 4, -25, -3, -36, 4, -50, 0],
    [0, -4, 4, -13, -4, -25, 4, -36, 0, -50],
  ] as const
).map((flat) => {
  const corners = [0, 2, 4, 6, 8].map((at) => new Vector3(flat[at], 0, flat[at + 1]));
  // Points at equal distances along the curve, one more than the number given. They serve both the
  // drawn band and the test for bare ground.
  return new CatmullRomCurve3(corners).getSpacedPoints(FRUGAL ? 26 : 60);
});

/** Whether nothing grows there. */
export const isBare = (x: number, z: number): boolean =>
  Math.hypot(x, z) < CIRCLE + 0.6 ||
  PONDS.some((pond) => Math.hypot(x - pond.x, z - pond.z) < pond.r + 1.2) ||
  WAYS.some((way) => way.some((at) => Math.hypot(x - at.x, z - at.z) < WAY + 0.3));

const STONES = ['#8f8a7c', '#7f7b70', '#9d9788', '#747066'] as const;

/** A stone with a light upper edge. */
function pave(c: CanvasRenderingContext2D, outline: () => void): void {
  // The outline just adds to the path, so a new path has to begin here; otherwise each fill would
  // paint the earlier stones again.
  c.beginPath();
  outline();
  c.fillStyle = STONES[Math.floor(4 * random())] as string;
  c.fill();
  c.lineWidth = 1.6;
  c.strokeStyle = 'rgba(255,246,214,0.2)';
  c.stroke();
}

/** Tears holes into an edge and lets moss grow, so that the grass seems to come back. */
function wear(c: CanvasRenderingContext2D, holes: readonly (readonly [x: number, y: number])[]): void {
  for (const [x, y] of holes) {
    // Erases down to nothing, and the material's alpha test then cuts a real hole there.
    c.globalCompositeOperation = 'destination-out';
    c.beginPath();
    c.arc(x, y, between(2, 8), 0, 2 * Math.PI);
    c.fill();
    // Paints just where something is left, so moss neither fills the hole nor spills over the
    // edge. This mode stays set afterwards, which is why wearing comes last in both pictures.
    c.globalCompositeOperation = 'source-atop';
    c.fillStyle = 'rgba(74,116,52,0.4)';
    c.beginPath();
    c.arc(x + between(-9, 9), y + between(-9, 9), between(5, 14), 0, 2 * Math.PI);
    c.fill();
  }
}

/** Cobbles in earth. The ways run upwards in it. */
const wayPicture = () =>
  paintTexture(
    256,
    (c) => {
      c.fillStyle = '#4b4632';
      // Leaves 14 pixels clear on either side, so the stones, which start between 8 and 22, give
      // the way a ragged border.
      c.fillRect(14, 0, 228, 256);
      for (let row = 0; row < 8; row += 1) {
        let left = between(8, 22);
        while (left < 222) {
          // The last stone is cut to end at 240 at most. As a row stops at 222, it still gets more
          // than 18 pixels, enough for two corners of radius 9.
          const wide = Math.min(between(26, 48), 244 - left);
          const [x, y] = [left, 32 * row + 2];
          pave(c, () => c.roundRect(x, y, wide - 4, 27, 9));
          left += wide;
        }
      }
      const edges = Array.from(
        { length: 46 },
        (_, index) => [index % 2 ? 13 : 243, between(0, 256)] as const,
      );
      wear(c, edges);
    },
    [1, 1],
  );

/** Rings of stones round a sun. */
const circlePicture = () =>
  paintTexture(1024, (c) => {
    // From here on the origin is the middle, also for the holes worn at the end.
    c.translate(512, 512);
    c.fillStyle = '#4b4632';
    c.arc(0, 0, 496, 0, 2 * Math.PI);
    c.fill();
    for (const [inner, outer, count] of [
      [172, 256, 13],
      [264, 336, 19],
      [344, 412, 26],
      [420, 492, 32],
    ] as const) {
      // Each ring starts at an angle of its own, so the joints do not line up.
      const turn = random();
      for (let stone = 0; stone < count; stone += 1) {
        const [from, to] = [stone, stone + 1].map((at) => turn + (2 * Math.PI * at) / count) as [
          number,
          number,
        ];
        // Five pixels as an angle at the inner edge. Taken off both ends of a stone, it leaves a
        // joint that widens outwards.
        const gap = 5 / inner;
        pave(c, () => {
          c.arc(0, 0, outer, from + gap, to - gap);
          // Runs back along the inner edge, so that the two arcs and the straight lines between
          // them enclose one stone.
          c.arc(0, 0, inner, to - gap, from + gap, true);
          c.closePath();
        });
      }
    }
    c.fillStyle = '#3c5f78';
    c.beginPath();
    c.arc(0, 0, 164, 0, 2 * Math.PI);
    c.fill();
    c.fillStyle = '#d3a548';
    for (let ray = 0; ray < 12; ray += 1) {
      // The turns add up: twelve of 30 degrees make a full circle, with long and short rays in
      // alternation.
      c.rotate(Math.PI / 6);
      c.beginPath();
      c.moveTo(0, ray % 2 ? -152 : -124);
      c.lineTo(22, -78);
      c.lineTo(-22, -78);
      c.fill();
    }
    c.beginPath();
    c.arc(0, 0, 66, 0, 2 * Math.PI);
    c.fill();
    const edge = Array.from({ length: 90 }, (_, index) => {
      // Two of three holes bite into the rim, the third falls somewhere on the paving. The index
      // is used as an angle in radians, which scatters them round the circle.
      const far = index % 3 ? 496 : between(170, 480);
      return [far * Math.cos(index), far * Math.sin(index)] as const;
    });
    wear(c, edge);
  });

/** A band along a way, as wide as it is. */
function bandShape(way: readonly Vector3[]): BufferGeometry {
  const [corners, spots, order]: [number[], number[], number[]] = [[], [], []];
  let far = 0;
  for (const [index, at] of way.entries()) {
    // At the ends of the way the point itself stands in for the missing neighbour.
    const [before, after] = [
      way[Math.max(0, index - 1)] ?? at,
      way[Math.min(way.length - 1, index + 1)] ?? at,
    ];
    // At right angles to the direction from one neighbour to the other, and half a way long: a way
    // along x gets its edges at z -1.7 and 1.7.
    const side = new Vector3(before.z - after.z, 0, after.x - before.x).setLength(WAY);
    // Counted in widths of the way, so the picture repeats after 3.4 units and the cobbles keep
    // their proportions.
    far += before.distanceTo(at) / (2 * WAY);
    corners.push(at.x - side.x, 0, at.z - side.z, at.x + side.x, 0, at.z + side.z);
    spots.push(0, far, 1, far);
    const first = 2 * index;
    // Two triangles back to the previous pair of corners, which the first point does not have.
    // Their order makes them face up; reversed, they would be invisible from above.
    if (index) order.push(first - 2, first - 1, first, first - 1, first + 1, first);
  }
  const band = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(corners, 3))
    .setAttribute('uv', new Float32BufferAttribute(spots, 2))
    .setIndex(order);
  band.computeVertexNormals();
  return band;
}

/** Returns what lets the water move. */
export function makePlaces(scene: Scene): (t: number) => void {
  const lay = (shape: BufferGeometry, map: Texture, up: number) => {
    // Cut out, not blended: large transparent shapes would cost too much.
    const look = new MeshStandardMaterial({ map, alphaTest: 0.5, roughness: 0.95 });
    const mesh = new Mesh(shape, look);
    mesh.position.y = up;
    mesh.receiveShadow = true;
    scene.add(mesh);
  };
  const cobbles = wayPicture();
  // Ways and circle lie at different heights above the grass, so they do not flicker where they
  // overlap, and the circle comes out on top.
  for (const way of WAYS) lay(bandShape(way), cobbles, 0.016);
  lay(new CircleGeometry(CIRCLE, 48).rotateX(-Math.PI / 2), circlePicture(), 0.03);

  const look = { vertexColors: true, roughness: 0.9, flatShading: true };
  // Ruins and banks become one mesh, drawn in one go.
  const stones = new Mesh(join([...ruins(), ...banks()]), new MeshStandardMaterial(look));
  stones.castShadow = stones.receiveShadow = true;
  scene.add(stones);
  return makeWater(scene);
}
