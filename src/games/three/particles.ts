// Glowing sparks, as many as a game made room for: nothing is allocated while it runs.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  type CanvasTexture,
  Color,
  type ColorRepresentation,
  DynamicDrawUsage,
  Points,
  PointsMaterial,
  type Scene,
  Vector3,
} from 'three';
import { paintTexture } from './shapes.ts';

const DOT_SIZE = 32;
/** Far below everything. */
const PARKED = -999;
/** At first a spark is brighter than its colour, so that it blooms. */
const GLOW = 1.8;

let dot: CanvasTexture | undefined;

/** A soft round light, made once: for points, halos and suns. */
export function softDot(): CanvasTexture {
  dot ??= paintTexture(DOT_SIZE, (c) => {
    const middle = DOT_SIZE / 2;
    const light = c.createRadialGradient(middle, middle, 0, middle, middle, middle);
    light.addColorStop(0, 'rgba(255,255,255,1)');
    light.addColorStop(0.4, 'rgba(255,255,255,0.6)');
    light.addColorStop(1, 'rgba(255,255,255,0)');
    c.fillStyle = light;
    c.fillRect(0, 0, DOT_SIZE, DOT_SIZE);
  });
  return dot;
}

export interface ParticlePool {
  /** They fly up as far as `up` says, 0 for sideways only, for so many seconds. A full pool lets the oldest go. */
  burst(
    at: Vector3,
    colour: ColorRepresentation,
    count: number,
    speed: number,
    up?: number,
    seconds?: number,
  ): void;
  /** A single one. */
  spark(at: Vector3, velocity: Vector3, colour: Color, seconds: number): void;
  /** Once a frame; the drift is how far the world has moved in it. */
  update(dt: number, drift?: Vector3): void;
}

const between = (low: number, high: number) => low + Math.random() * (high - low);

/**
 * The size is in scene units, gravity in those per second squared. Before a bright sky light can't be seen: there, bits of
 * paper fly, which keep their colour.
 */
export function makeParticles(
  scene: Scene,
  slots = 800,
  size = 0.3,
  gravity = 9,
  isPaper = false,
): ParticlePool {
  const life = new Float32Array(slots);
  const lives = new Float32Array(slots);
  const velocity = new Float32Array(3 * slots);
  const position = new Float32Array(3 * slots).fill(PARKED);
  const colour = new Float32Array(3 * slots);
  const shown = new BufferAttribute(position, 3).setUsage(DynamicDrawUsage);
  const light = new BufferAttribute(new Float32Array(3 * slots), 3).setUsage(DynamicDrawUsage);
  let head = 0;

  const geometry = new BufferGeometry().setAttribute('position', shown).setAttribute('color', light);
  const material = new PointsMaterial({
    size,
    map: softDot(),
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    ...(isPaper ? { alphaTest: 0.6 } : { blending: AdditiveBlending }),
  });
  const points = new Points(geometry, material);
  points.frustumCulled = false;
  points.visible = false;
  scene.add(points);
  const paint = new Color();
  const way = new Vector3();

  function spark(at: Vector3, pace: Vector3, of: Color, seconds: number): void {
    pace.toArray(velocity, 3 * head);
    at.toArray(position, 3 * head);
    of.toArray(colour, 3 * head);
    lives[head] = life[head] = seconds;
    head = (head + 1) % slots;
  }

  return {
    spark,
    burst(at, of, count, speed, up = 0.9, seconds = 0.8) {
      paint.set(of);
      for (let made = 0; made < count; made += 1) {
        way.set(between(-0.5, 0.5), between(0, up), between(-0.5, 0.5));
        way.setLength(speed * between(0.35, 1.35));
        spark(at, way, paint, seconds * between(0.6, 1.2));
      }
    },
    update(dt, drift) {
      points.visible = false;
      for (let slot = 0; slot < slots; slot += 1) {
        const left = life[slot] as number;
        if (left <= 0) continue;
        points.visible = true;
        life[slot] = left - dt;
        const at = 3 * slot;
        velocity[at + 1] = (velocity[at + 1] as number) - gravity * dt;
        const glow = isPaper ? 1 : (GLOW * Math.max(0, left - dt)) / (lives[slot] as number);
        for (let axis = 0; axis < 3; axis += 1) {
          const moved = (position[at + axis] as number) + (velocity[at + axis] as number) * dt;
          position[at + axis] = moved + (drift?.getComponent(axis) ?? 0);
          light.array[at + axis] = (colour[at + axis] as number) * glow;
        }
        if (left <= dt) position[at + 1] = PARKED;
      }
      if (points.visible) shown.needsUpdate = light.needsUpdate = true;
    },
  };
}
