// Whoever goes through a pond sinks in to the knee, and rings run out from there over the water.
import { AdditiveBlending, Color, MeshBasicMaterial, RingGeometry, type Scene } from 'three';
import { detail, FRUGAL, makeCrowd } from '../three/kit3d.ts';
import { depthAt } from './ponds.ts';

/** Of somebody of the size 1. */
const KNEE = 0.42;
const MOST = 120;
/** Rings at a time, and how many come in a second. */
const [RINGS, OFTEN] = [2, 0.7];
/** Without a graphics card light is added to what the eye sees, not to what is there. */
const BRIGHT = FRUGAL ? 0.1 : 0.34;

export interface Wading {
  /** Before anybody is placed: the rings of the last frame go. */
  begin(age: number): void;
  /** How far somebody of that size sinks in there. `phase` sets the rings of one apart from another's. */
  sink(x: number, z: number, size: number, phase?: number): number;
}

export function makeWading(scene: Scene): Wading {
  const flat = new RingGeometry(0.92, 1, detail(32, 12)).rotateX(-Math.PI / 2);
  const shine = new MeshBasicMaterial({
    color: '#b8f0ff',
    transparent: true,
    blending: AdditiveBlending,
    depthWrite: false,
  });
  const rings = makeCrowd(scene, flat, shine, MOST);
  const light = new Color();
  let now = 0;
  return {
    begin(age) {
      now = age;
      rings.clear();
    },
    sink(x, z, size, phase = 0) {
      const depth = depthAt(x, z);
      if (!depth) return 0;
      for (let ring = 0; ring < RINGS; ring += 1) {
        const k = (OFTEN * now + phase + ring / RINGS) % 1;
        rings.place.position.set(x, 0.045, z);
        rings.place.scale.setScalar(size * (0.7 + 1.1 * k));
        rings.add(light.setScalar(BRIGHT * depth * (1 - k)));
      }
      return KNEE * size * depth;
    },
  };
}
