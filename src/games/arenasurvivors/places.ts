// The places on the clearing: a paved circle among ruins, where a run begins, ways from it into the woods, and ponds.
// Nothing here stands in anybody's way.
import {
  BoxGeometry,
  BufferGeometry,
  CatmullRomCurve3,
  CircleGeometry,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  Float32BufferAttribute,
  Mesh,
  MeshStandardMaterial,
  type Scene,
  type Texture,
  Vector3,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { detail, FRUGAL, join, type Part, paintTexture, tint } from '../three/kit3d.ts';

const random = chanceOf('ruins');
const between = (low: number, high: number) => low + random() * (high - low);

/** Of the paved circle; half of a way's width. */
const [CIRCLE, WAY] = [5.4, 1.7];

const WAYS = (
  [
    [4, 0, 14, -3, 26, 4, 36, -5, 50, 0],
    [0, 4, -4, 14, 3, 26, -3, 37, 0, 50],
    [-4, 0, -13, 4, -25, -3, -36, 4, -50, 0],
    [0, -4, 4, -13, -4, -25, 4, -36, 0, -50],
  ] as const
).map((flat) => {
  const corners = [0, 2, 4, 6, 8].map((at) => new Vector3(flat[at], 0, flat[at + 1]));
  return new CatmullRomCurve3(corners).getSpacedPoints(FRUGAL ? 26 : 60);
});

const PONDS = [
  { x: 13.5, z: -10.5, r: 4.4 },
  { x: -20, z: 17, r: 6 },
  { x: 27, z: 25, r: 5.2 },
  { x: -27, z: -25, r: 6.4 },
] as const;

/** Whether nothing grows there. */
export const isBare = (x: number, z: number): boolean =>
  Math.hypot(x, z) < CIRCLE + 0.6 ||
  PONDS.some((pond) => Math.hypot(x - pond.x, z - pond.z) < pond.r + 1.2) ||
  WAYS.some((way) => way.some((at) => Math.hypot(x - at.x, z - at.z) < WAY + 0.3));

const STONES = ['#8f8a7c', '#7f7b70', '#9d9788', '#747066'] as const;

/** A stone with a light upper edge. */
function pave(c: CanvasRenderingContext2D, outline: () => void): void {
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
    c.globalCompositeOperation = 'destination-out';
    c.beginPath();
    c.arc(x, y, between(2, 8), 0, 2 * Math.PI);
    c.fill();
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
      c.fillRect(14, 0, 228, 256);
      for (let row = 0; row < 8; row += 1) {
        let left = between(8, 22);
        while (left < 222) {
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
      const turn = random();
      for (let stone = 0; stone < count; stone += 1) {
        const [from, to] = [stone, stone + 1].map((at) => turn + (2 * Math.PI * at) / count) as [
          number,
          number,
        ];
        const gap = 5 / inner;
        pave(c, () => {
          c.arc(0, 0, outer, from + gap, to - gap);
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
    const [before, after] = [
      way[Math.max(0, index - 1)] ?? at,
      way[Math.min(way.length - 1, index + 1)] ?? at,
    ];
    const side = new Vector3(before.z - after.z, 0, after.x - before.x).setLength(WAY);
    far += before.distanceTo(at) / (2 * WAY);
    corners.push(at.x - side.x, 0, at.z - side.z, at.x + side.x, 0, at.z + side.z);
    spots.push(0, far, 1, far);
    const first = 2 * index;
    if (index) order.push(first - 2, first - 1, first, first - 1, first + 1, first);
  }
  const band = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(corners, 3))
    .setAttribute('uv', new Float32BufferAttribute(spots, 2))
    .setIndex(order);
  band.computeVertexNormals();
  return band;
}

/** Uneven all round, the same for each size. */
const shore = (way: number) => 1 + 0.1 * Math.sin(3 * way) + 0.07 * Math.sin(5 * way + 1);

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

/** The bank with its stones, reeds and lilies. */
function bank({ x, z, r }: (typeof PONDS)[number]): Part[] {
  const parts: Part[] = [{ shape: blob(r + 0.5), colour: '#6b6540', at: [x, 0.012, z] }];
  const round = (way: number, far: number) => [x + far * Math.cos(way), z + far * Math.sin(way)] as const;
  const lump = new DodecahedronGeometry(1);
  const [reed, head] = [new ConeGeometry(0.05, 1, 3, 1, true), new CylinderGeometry(0.07, 0.07, 0.3, 5)];
  const [leaf, petal] = [
    new CircleGeometry(1, 9, 0.4, 5.6).rotateX(-Math.PI / 2),
    new ConeGeometry(0.16, 0.2, 5),
  ];
  const stones = Math.round((FRUGAL ? 2 : 3.6) * r);
  for (let index = 0; index < stones; index += 1) {
    const way = (2 * Math.PI * index) / stones + between(-0.15, 0.15);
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
    if (index % 3) continue;
    for (let blade = 0; blade < 5; blade += 1) {
      const [a, b] = round(way + between(-0.12, 0.12), (r - 0.3) * shore(way) + between(-0.4, 0.2));
      const tall = between(0.8, 1.5);
      const turn = [between(-0.2, 0.2), 0, between(-0.2, 0.2)] as const;
      parts.push({ shape: reed, colour: '#5f9a3f', at: [a, tall / 2, b], turn, size: [1, tall, 1] });
      if (!blade) parts.push({ shape: head, colour: '#7a4a2a', at: [a, tall, b] });
    }
  }
  for (let index = 0; index < 1.6 * r; index += 1) {
    const [a, b] = round(2.4 * index, (r - 1.1) * Math.sqrt(between(0.12, 1)));
    const size = between(0.3, 0.52);
    parts.push({
      shape: leaf,
      colour: index % 2 ? '#4f9a4a' : '#3f8540',
      at: [a, 0.06, b],
      turn: [0, index, 0],
      size,
    });
    if (index % 3 === 1)
      parts.push({ shape: petal, colour: '#ff9ad0', at: [a, 0.14, b], turn: [Math.PI, 0, 0] });
  }
  return parts;
}

/** Stumps of columns round the paved circle, fallen ones, and corners of walls farther out. */
function ruins(): Part[] {
  const drum = new CylinderGeometry(0.42, 0.46, 1, detail(12, 7));
  const foot = new BoxGeometry(1.2, 0.24, 1.2);
  const brick = new BoxGeometry(1, 0.4, 0.55);
  const [light, dark] = ['#b3b0a4', '#949184'];
  const parts: Part[] = [];
  const column = (x: number, z: number, tall: number) => {
    parts.push(
      { shape: foot, colour: dark, at: [x, 0.12, z], turn: [0, x, 0] },
      {
        shape: drum,
        colour: light,
        at: [x, 0.24 + tall / 2, z],
        turn: [0.03 * x, 0, 0.03],
        size: [1, tall, 1],
      },
    );
  };
  const fallen = (x: number, z: number, way: number) => {
    for (let piece = 0; piece < 3; piece += 1) {
      const far = 1.25 * piece + (piece === 2 ? 0.3 : 0);
      const at = [x + far * Math.cos(way), 0.4, z + far * Math.sin(way)] as const;
      parts.push({
        shape: drum,
        colour: piece % 2 ? dark : light,
        at,
        turn: [0, -way, Math.PI / 2],
        size: [1, 1.15, 1],
      });
    }
  };
  for (const [index, tall] of [0.9, 0.4, 1.3, 0.6, 0.5, 1, 0.35, 0.8].entries()) {
    // Between the ways.
    const way = (Math.PI / 2) * (index >> 1) + (index % 2 ? 1.06 : 0.52);
    column(6.9 * Math.cos(way), 6.9 * Math.sin(way), tall);
  }
  fallen(8.6, 5.2, 0.5);
  fallen(-9.4, -6.4, 2.7);
  for (const [x, z, turn] of [
    [-12, -13, 0.3],
    [21, 12, 1.2],
    [-30, 10, 2],
    [10, 32, 0.8],
    [-12, 34, 2.6],
    [33, -16, 0.2],
    [14, -31, 1.7],
    [-35, -12, 2.9],
  ] as const) {
    column(x + 2.4, z - 1.6, between(0.4, 1.2));
    for (const [side, long] of [
      [0, 5],
      [1, 3],
    ] as const) {
      const way = turn + (side * Math.PI) / 2;
      for (let index = 0; index < long; index += 1) {
        const high = Math.max(1, Math.round(2.4 - 0.6 * index + between(-0.3, 0.3)));
        for (let row = 0; row < high; row += 1) {
          const far = 1.04 * index + 0.5 + (row % 2) * 0.2;
          parts.push({
            shape: brick,
            colour: (index + row) % 2 ? light : dark,
            at: [x + far * Math.cos(way), 0.2 + 0.41 * row, z + far * Math.sin(way)],
            turn: [0, between(-0.06, 0.06) - way, 0],
          });
        }
      }
    }
  }
  return parts;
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
  for (const way of WAYS) lay(bandShape(way), cobbles, 0.016);
  lay(new CircleGeometry(CIRCLE, 48).rotateX(-Math.PI / 2), circlePicture(), 0.03);

  const look = { vertexColors: true, roughness: 0.9, flatShading: true };
  const stones = new Mesh(join([...ruins(), ...PONDS.flatMap(bank)]), new MeshStandardMaterial(look));
  stones.castShadow = stones.receiveShadow = true;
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
  scene.add(stones);
  return (t) => void ripples.offset.set(0.03 * Math.sin(0.4 * t), 0.02 * t);
}
