// The clearing in the woods where a run takes place, and its light. Nothing here stands in anybody's way.
import {
  AdditiveBlending,
  BufferGeometry,
  DirectionalLight,
  Float32BufferAttribute,
  Fog,
  HemisphereLight,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { modulo, paintTexture, softDot, tint } from '../three/kit3d.ts';
import { HALF } from './arena.ts';
import { makePlaces } from './places.ts';
import { plant } from './plants.ts';

export const DUSK = '#0b1a12';
const random = chanceOf('meadow');
const between = (low: number, high: number) => low + random() * (high - low);

/** Of the ground: farther than anybody sees from the arena's edge. */
const SIDE = 198;
const SQUARE = 32;
const PICTURE = 8 * SQUARE;
const BLADES = ['rgba(120,180,70,0.3)', 'rgba(16,44,18,0.32)', 'rgba(84,140,58,0.35)'] as const;

/** Squares of two greens, with blades of grass all over them. */
const makeGrassTexture = () =>
  paintTexture(
    PICTURE,
    (c) => {
      for (let square = 0; square < 64; square += 1) {
        const [column, row] = [square % 8, Math.floor(square / 8)];
        c.fillStyle = (column + row) % 2 ? '#356a2f' : '#2f5d2a';
        c.fillRect(column * SQUARE, row * SQUARE, SQUARE, SQUARE);
      }
      for (let blade = 0; blade < 1500; blade += 1) {
        const [x, y] = [between(0, PICTURE), between(0, PICTURE)];
        c.strokeStyle = BLADES[blade % 3] as string;
        c.lineWidth = between(0.8, 1.8);
        c.beginPath();
        c.moveTo(x, y);
        c.lineTo(x + between(-3, 3), y - between(3, 8));
        c.stroke();
      }
    },
    [SIDE / 8.25, SIDE / 8.25],
  );

/** Lighter and darker patches, and shade under the trees. */
function ground(): BufferGeometry {
  const plain = new PlaneGeometry(SIDE, SIDE, 36, 36).rotateX(-Math.PI / 2);
  return tint(plain, (colour, x, _, z) => {
    const isWood = Math.max(Math.abs(x), Math.abs(z)) > HALF + 1;
    const patch = 0.3 * Math.sin(0.21 * x + 1) * Math.cos(0.17 * z) + between(-0.09, 0.09);
    colour.setScalar(isWood ? 0.55 : 1.3 + patch);
  });
}

const FIREFLIES = 60;
/** They live in a square of that side round the player. */
const AROUND = 44;

function makeFireflies(scene: Scene) {
  const homes = Array.from({ length: FIREFLIES }, () => ({
    x: between(0, AROUND),
    y: between(0.6, 3),
    z: between(0, AROUND),
  }));
  const at = new Float32BufferAttribute(new Float32Array(3 * FIREFLIES), 3);
  const look = { size: 0.34, map: softDot(), color: '#e8ff8a', transparent: true, depthWrite: false };
  const flies = new Points(
    new BufferGeometry().setAttribute('position', at),
    new PointsMaterial({ ...look, blending: AdditiveBlending }),
  );
  flies.frustumCulled = false;
  scene.add(flies);
  return (x: number, z: number, t: number) => {
    const [left, top] = [x - AROUND / 2, z - AROUND / 2];
    for (const [fly, home] of homes.entries()) {
      at.setXYZ(
        fly,
        left + modulo(home.x + 0.8 * Math.sin(0.5 * t + fly) - left, AROUND),
        home.y + 0.4 * Math.sin(1.3 * t + 2 * fly),
        top + modulo(home.z + 0.8 * Math.cos(0.4 * t + fly) - top, AROUND),
      );
    }
    at.needsUpdate = true;
  };
}

/** Returns what brings the light and the fireflies to the player, and moves the water. */
export function makeMeadow(scene: Scene): (x: number, z: number, t: number) => void {
  scene.fog = new Fog(DUSK, 32, 70);
  const sun = new DirectionalLight('#fff0d0', 2.2);
  sun.castShadow = true;
  sun.shadow.mapSize.setScalar(1024);
  Object.assign(sun.shadow.camera, { left: -22, right: 22, top: 22, bottom: -22, near: 1, far: 60 });
  sun.shadow.normalBias = 0.05;
  scene.add(new HemisphereLight('#cfe8ff', '#203018', 1.1), sun, sun.target);

  const grass = new MeshStandardMaterial({ map: makeGrassTexture(), vertexColors: true, roughness: 0.95 });
  const floor = new Mesh(ground(), grass);
  floor.receiveShadow = true;
  // Last, so that nothing is painted that something else hides.
  floor.renderOrder = 1;
  scene.add(floor);
  plant(scene, between);
  const drawPlaces = makePlaces(scene);
  const drawFireflies = makeFireflies(scene);

  return (x, z, t) => {
    sun.position.set(x + 10, 20, z + 8);
    sun.target.position.set(x, 0, z);
    drawFireflies(x, z, t);
    drawPlaces(t);
  };
}
