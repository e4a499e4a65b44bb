// Explosions: sparks, a ball of fire and a ring that runs out over the field; and the shaking of the view.
import {
  AdditiveBlending,
  BufferGeometry,
  type Camera,
  Color,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  type Scene,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { detail, makeParticles, type ParticlePool, softDot } from '../three/kit3d.ts';

/**
 * The effects sit in a ring buffer of this many slots. A nineteenth blast while eighteen still run
 * takes over the slot that was started longest ago and begins it anew.
 */
const RINGS = 18;
const PARTICLES = 1600;
const FIRE_S = 0.22;

/** Flat, from 0.75 to 1, softer inwards than outwards. */
function ringShape(): BufferGeometry {
  const steps = detail(56, 28);
  // Each entry is [radius, brightness]. Under additive blending black adds nothing, so both rims
  // with brightness 0 melt into the field and the ring peaks at 0.94.
  const circles = [
    [0.68, 0],
    [0.94, 1],
    [1, 0],
  ] as const;
  const places: number[] = [];
  const light: number[] = [];
  for (let step = 0; step < steps; step += 1) {
    for (const [inner, outer] of [circles.slice(0, 2), circles.slice(1)] as (typeof circles)[0][][]) {
      const corner = ([far, bright]: readonly [number, number], at: number) => {
        const angle = (2 * Math.PI * at) / steps;
        places.push(far * Math.cos(angle), 0, far * Math.sin(angle));
        light.push(bright, bright, bright);
      };
      // Two triangles for each piece of a band, wound so that their front faces up (+y). The
      // material draws front sides only, so the reverse order would hide the ring from above.
      const quad = [
        [inner, step],
        [outer, step + 1],
        [outer, step],
        [inner, step],
        [inner, step + 1],
        [outer, step + 1],
      ] as const;
      for (const [circle, at] of quad) corner(circle as readonly [number, number], at);
    }
  }
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(places, 3))
    .setAttribute('color', new Float32BufferAttribute(light, 3));
}

export interface Explosions {
  readonly sparks: ParticlePool;
  explode(x: number, z: number, colour: string, count?: number, speed?: number): void;
  shockRing(x: number, z: number, colour: string, size: number): void;
  /** Goes on by itself for that many seconds, weaker and weaker. */
  shake(amount: number): void;
  step(dt: number): void;
  /** Draws with the camera moved aside, and puts it back. */
  shaken(camera: Camera, draw: () => void): void;
}

export function makeExplosions(scene: Scene): Explosions {
  const sparks = makeParticles(scene, PARTICLES, 0.42, 0);
  const shape = ringShape();
  const glowing = { transparent: true, depthWrite: false, blending: AdditiveBlending };
  // All slots share one ring geometry, but each has its own two materials, because colour and
  // opacity differ from wave to wave.
  const waves = Array.from({ length: RINGS }, () => {
    const ring = new Mesh(shape, new MeshBasicMaterial({ ...glowing, vertexColors: true }));
    const fire = new Sprite(new SpriteMaterial({ ...glowing, map: softDot() }));
    ring.visible = fire.visible = false;
    scene.add(ring, fire);
    return { ring, fire, age: 0, life: 0, size: 1 };
  });
  let next = 0;
  let shaking = 0;
  const [at, way, paint] = [new Vector3(), new Vector3(), new Color()];
  const white = new Color('#ffffff');

  // Life grows with size: 0.6 s at size 1. With a size of 0 or more it lasts at least 0.45 s,
  // longer than FIRE_S, and step() relies on that: it skips a slot once the ring is hidden, so the
  // fire must be out by then.
  function shockRing(x: number, z: number, colour: string, size: number): void {
    const wave = waves[next] as (typeof waves)[0];
    next = (next + 1) % RINGS;
    Object.assign(wave, { age: 0, life: 0.45 + 0.15 * size, size });
    for (const part of [wave.ring, wave.fire]) {
      part.position.set(x, 0.15, z);
      part.material.color.set(colour).multiplyScalar(2);
      part.visible = true;
    }
  }

  return {
    sparks,
    shockRing,
    // With the default speed of 9, sparks leave at 2.7 to 9.9 along the field and between -1.62
    // and 3.78 upwards. Each third one is white, starting with the first: 9 of 26.
    explode(x, z, colour, count = 26, speed = 9) {
      paint.set(colour);
      at.set(x, 0.2, z);
      for (let made = 0; made < count; made += 1) {
        const angle = 2 * Math.PI * Math.random();
        const pace = speed * (0.3 + 0.8 * Math.random());
        way.set(pace * Math.cos(angle), 0.6 * speed * (Math.random() - 0.3), pace * Math.sin(angle));
        sparks.spark(at, way, made % 3 ? paint : white, 0.4 + 0.5 * Math.random());
      }
      shockRing(x, z, colour, 1);
    },
    // The amount is both strength and seconds, since step() takes dt off it. After shake(0.5) the
    // view moves by at most 0.25 each way and is still after half a second. A new call replaces
    // what was left, even if that was stronger.
    shake(amount) {
      shaking = amount;
    },
    step(dt) {
      shaking = Math.max(0, shaking - dt);
      for (const wave of waves) {
        if (!wave.ring.visible) continue;
        wave.age += dt;
        const t = wave.age / wave.life;
        wave.ring.visible = t < 1;
        // At size 1 the ring spreads from 0.5 to 2.7 while it fades.
        wave.ring.scale.setScalar(0.5 + 2.2 * wave.size * t);
        wave.ring.material.opacity = 1 - t;
        const burnt = wave.age / FIRE_S;
        wave.fire.visible = burnt < 1;
        // The fire swells from 2.4 to 4 times the root of the size; that factor stops at 1.5,
        // reached at size 2.25.
        wave.fire.scale.setScalar((2.4 + 1.6 * burnt) * Math.min(1.5, Math.sqrt(wave.size)));
        wave.fire.material.opacity = 1 - burnt;
      }
      sparks.update(dt);
    },
    shaken(camera, draw) {
      // The old place is kept and written back rather than the shift subtracted, so no error
      // builds up in the camera over many frames.
      const { x, z } = camera.position;
      camera.position.x += (Math.random() - 0.5) * shaking;
      camera.position.z += (Math.random() - 0.5) * shaking;
      draw();
      camera.position.x = x;
      camera.position.z = z;
    },
  };
}
