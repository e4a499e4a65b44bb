// The houses on both sides of the road: each that is left behind stands up again at the far end, as another one.
import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  DoubleSide,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  type Scene,
} from 'three';
import { between, FRUGAL, join, makeCrowd } from '../three/kit3d.ts';
import { VAVU_COLORS } from './boards.ts';
import type { Paint } from './paint.ts';
import { makeStreet } from './street.ts';
import { makeWindowTexture, SIGNS, signTexture } from './windows.ts';

const BLOCKS = 70;
const APART = 5.5;
const BEHIND = 20;
const NEON = [VAVU_COLORS.cyan, VAVU_COLORS.pink, VAVU_COLORS.gold, VAVU_COLORS.orange].map(
  (of) => new Color(of),
);

interface Block {
  x: number;
  z: number;
  w: number;
  h: number;
  d: number;
  neon: Color;
  /** Of its sign, if it has one. */
  sign: number;
}

/** Unit boxes, standing in the middle as one: plain, in steps, or with a crown. */
const towers = (): BufferGeometry[] => {
  const storey = (w: number, low: number, high: number) => {
    const shape = new BoxGeometry(w, high - low, w);
    // Windows of one size all the way up.
    const at = shape.getAttribute('uv');
    for (let corner = 0; corner < at.count; corner += 1) {
      at.setXY(corner, w * at.getX(corner), (high - low) * at.getY(corner));
    }
    return { shape, at: [0, (low + high) / 2, 0] as const };
  };
  return [
    join([storey(1, -0.5, 0.46), storey(0.84, 0.46, 0.5)]),
    join([storey(1, -0.5, 0.1), storey(0.78, 0.1, 0.36), storey(0.5, 0.36, 0.5)]),
    join([storey(1, -0.5, 0.34), storey(1.08, 0.34, 0.4), storey(0.7, 0.4, 0.5)]),
  ];
};

/** Tubes of light along the edges of a unit box. */
function edges(): BufferGeometry {
  const corners = [-0.5, 0.5].flatMap((x) => [-0.5, 0.5].map((z) => [x, z] as const));
  return join([
    ...corners.map(([x, z]) => ({ shape: new BoxGeometry(0.022, 0.62, 0.022), at: [x, -0.2, z] as const })),
    ...[-0.5, 0.5].flatMap((side) => [
      { shape: new BoxGeometry(1.02, 0.008, 0.022), at: [0, 0.105, side] as const },
      { shape: new BoxGeometry(0.022, 0.008, 1.02), at: [side, 0.105, 0] as const },
    ]),
  ]);
}

/**
 * Things that stand on the wet ground: each shows a second time in it, upside down. Without a graphics card it doesn't.
 */
function makeMirrored(scene: Scene, shape: BufferGeometry, look: Material, most: number) {
  const real = makeCrowd(scene, shape, look, most);
  const turned = Object.assign(look.clone(), { side: look.side === DoubleSide ? DoubleSide : BackSide });
  const image = FRUGAL ? undefined : makeCrowd(scene, shape, turned, most);
  return {
    clear() {
      real.clear();
      image?.clear();
    },
    /** Its middle and its size. */
    stand(at: readonly [number, number, number], size: readonly [number, number, number], colour?: Color) {
      real.place.position.set(...at);
      real.place.scale.set(...size);
      real.add(colour);
      if (!image) return;
      image.place.position.set(at[0], -at[1], at[2]);
      image.place.scale.set(size[0], -size[1], size[2]);
      image.add(colour);
    },
  };
}

export interface City {
  /** Moves it on by so many metres. */
  move(step: number): void;
}

export function makeCity(scene: Scene, paint: Paint): City {
  const wall = new MeshStandardMaterial({
    ...{ color: '#150a38', metalness: 0.3, roughness: 0.6 },
    ...{ emissive: '#ffffff', emissiveMap: makeWindowTexture(), emissiveIntensity: 0.85 },
  });
  const crowds = towers().map((shape) => makeMirrored(scene, shape, wall, BLOCKS));
  const neon = new MeshBasicMaterial({ color: new Color(1.3, 1.3, 1.3) });
  const tubes = makeMirrored(scene, edges(), neon, BLOCKS);
  const panel = new PlaneGeometry(1, 1);
  const signs = SIGNS.map((word, index) => {
    const map = signTexture(word, `#${NEON[index % NEON.length]?.getHexString()}`);
    const look = new MeshBasicMaterial({ map, color: new Color(1.15, 1.15, 1.15) });
    return makeMirrored(scene, panel, look, 20);
  });

  function placeBlock(index: number, z: number): Block {
    const w = between(4, 10);
    const side = index % 2 ? 1 : -1;
    return {
      ...{ w, h: between(6, 36), d: between(4, 10), z },
      x: side * (9 + w / 2 + between(0, 8)),
      neon: NEON[Math.floor(Math.random() * NEON.length)] as Color,
      sign: Math.random() < 0.45 ? Math.floor(Math.random() * SIGNS.length) : -1,
    };
  }
  const blocks = Array.from({ length: BLOCKS }, (_, index) => placeBlock(index, -APART * index));

  const street = makeStreet(scene, paint);
  /** The nearest one. The others follow in their order. */
  let first = 0;
  const blockAt = (place: number) => blocks[(first + place) % BLOCKS] as Block;

  function drawBlock({ x, z, w, h, d, neon, sign }: Block, index: number): void {
    crowds[index % crowds.length]?.stand([x, h / 2, z], [w, h, d]);
    tubes.stand([x, h / 2, z], [w, h, d], neon);
    const tall = Math.min(9, 0.6 * h);
    const beside = x - Math.sign(x) * (w / 2 + tall / 6);
    signs[sign]?.stand([beside, 0.45 * h + 1, z + d / 2 + 0.1], [tall / 3, tall, 1]);
  }

  return {
    move(step) {
      for (const crowd of [...crowds, ...signs]) crowd.clear();
      tubes.clear();
      for (const block of blocks) block.z += step;
      while (blockAt(0).z > BEHIND) {
        Object.assign(blockAt(0), placeBlock(first, blockAt(BLOCKS - 1).z - APART));
        first = (first + 1) % BLOCKS;
      }
      // Near ones first: what they hide is not painted.
      for (let place = 0; place < BLOCKS; place += 1) drawBlock(blockAt(place), (first + place) % BLOCKS);
      street(step);
    },
  };
}
