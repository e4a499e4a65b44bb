// Boulders far below the fight, in the haze of the nebula: they show how deep space is, and how fast the ship flies.
import { Color, MeshStandardMaterial, type Scene } from 'three';
import { rng } from '../base/chance.ts';
import { between, makeCrowd } from '../three/kit3d.ts';
import { rockShape } from './models.ts';

const BOULDERS = 34;
const [FIRST_Z, LAST_Z] = [-100, 24];
const STONE = new Color('#6f6a78');

interface Boulder {
  x: number;
  y: number;
  z: number;
  size: number;
  turn: number;
}

export interface Debris {
  /** In the light of that nebula, and dark: nobody shall think that they have to be shot. */
  paint(haze: string): void;
  step(dt: number): void;
}

export function makeDebris(scene: Scene): Debris {
  const stone = new MeshStandardMaterial({ roughness: 1 });
  const crowd = makeCrowd(scene, rockShape(rng(21), 2), stone, BOULDERS);
  const boulders: Boulder[] = Array.from({ length: BOULDERS }, () => {
    const deep = Math.random();
    return {
      ...{ x: between(-64, 64), y: -24 - 36 * deep, z: between(FIRST_Z, LAST_Z) },
      ...{ size: between(0.4, 1) * (1 + 1.5 * deep), turn: between(0, 6) },
    };
  });

  return {
    paint(haze) {
      stone.color.set(haze).lerp(STONE, 0.3).multiplyScalar(0.12);
      stone.emissive.set(haze).multiplyScalar(0.05);
    },
    step(dt) {
      crowd.clear();
      for (const boulder of boulders) {
        const { x, y, size } = boulder;
        boulder.z += 6 * dt;
        boulder.turn += (0.4 / size) * dt;
        if (boulder.z > LAST_Z) boulder.z = FIRST_Z;
        crowd.place.position.set(x, y, boulder.z);
        crowd.place.rotation.set(boulder.turn, x, 0.5 * boulder.turn);
        crowd.place.scale.setScalar(size);
        crowd.add();
      }
    },
  };
}
