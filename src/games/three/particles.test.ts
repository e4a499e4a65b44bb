/*
 * Drives the particle pool with just enough of a page stubbed for its texture, and reads the
 * results straight from the geometry's buffers. Gravity and speed are zero, so a spark moves by
 * drift alone.
 */
import { type BufferGeometry, type Points, Scene, Vector3 } from 'three';
import { expect, it, vi } from 'vitest';

// The engine's page, as far as sparks need one.
const context = new Proxy({}, { get: () => () => ({ addColorStop() {} }), set: () => true });
vi.stubGlobal('document', { createElement: () => ({ getContext: () => context }) });
vi.stubGlobal('location', { hash: '#full' });
vi.stubGlobal('matchMedia', () => ({ matches: false }));
/**
 * Loaded only now, since a static import would run before the stubs.
 */
const { makeParticles } = await import('./particles.ts');

function open(slots: number, gravity = 0) {
  const scene = new Scene();
  const pool = makeParticles(scene, slots, 0.3, gravity);
  const { geometry } = scene.children[0] as Points<BufferGeometry>;
  const read = (name: string, slot: number) =>
    [0, 1, 2].map((axis) => geometry.getAttribute(name).getComponent(slot, axis));
  return { pool, at: (slot: number) => read('position', slot), light: (slot: number) => read('color', slot) };
}

it('lets the oldest go when more fly than there is room for', () => {
  const { pool, at } = open(9);
  pool.burst(new Vector3(1, 0, 0), '#ffffff', 9, 0);
  pool.burst(new Vector3(2, 0, 0), '#ffffff', 1, 0);
  pool.update(0.01);
  // The tenth spark wraps round to slot 0; slots 1 and 8 keep the first burst.
  expect([at(0)[0], at(1)[0], at(8)[0]]).toEqual([2, 1, 1]);
});

it('burns brighter than its colour, fades, and is gone', () => {
  vi.spyOn(Math, 'random').mockReturnValue(2 / 3); // a life of exactly the second asked for
  const { pool, at, light } = open(1);
  pool.burst(new Vector3(), '#ffffff', 1, 0, 0.9, 1);
  const seen = [1e-6, 0.5, 0.6].map((dt) => {
    pool.update(dt, new Vector3(0, 3, 0));
    return [Number(light(0)[0]?.toFixed(2)), at(0)[1]];
  });
  // Age is taken off before the light is set: 1.8 × 0.5 / 1 gives 0.9. The last step overruns the
  // life, and parking overrides the drift.
  expect(seen).toEqual([
    [1.8, 3],
    [0.9, 6],
    [0, -999],
  ]);
});
