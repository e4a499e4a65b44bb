// All that a run has many of, in arrays made once: nothing is allocated while it is played.
import { clamp } from '../base/numbers.ts';

export interface Enemies {
  readonly capacity: number;
  x: Float32Array;
  z: Float32Array;
  hp: Float32Array;
  /** Seconds for which it still shows a hit, and until a blade can hurt it again. */
  flash: Float32Array;
  cooldown: Float32Array;
  phase: Float32Array;
  kind: Uint8Array;
  alive: Uint8Array;
}

export function makeEnemies(capacity: number): Enemies {
  const numbers = () => new Float32Array(capacity);
  return {
    capacity,
    x: numbers(),
    z: numbers(),
    hp: numbers(),
    flash: numbers(),
    cooldown: numbers(),
    phase: numbers(),
    kind: new Uint8Array(capacity),
    alive: new Uint8Array(capacity),
  };
}

/** What comes newest takes the place of the oldest. */
interface Ring {
  next: number;
}

export interface Bullets extends Ring {
  x: Float32Array;
  z: Float32Array;
  vx: Float32Array;
  vz: Float32Array;
  /** Seconds left; at 0 or below there is none. */
  life: Float32Array;
  /** Hits that it still flies on after. */
  pierce: Uint8Array;
}

export function makeBullets(capacity: number): Bullets {
  const numbers = () => new Float32Array(capacity);
  return {
    next: 0,
    x: numbers(),
    z: numbers(),
    vx: numbers(),
    vz: numbers(),
    life: numbers(),
    pierce: new Uint8Array(capacity),
  };
}

export interface Gems extends Ring {
  x: Float32Array;
  z: Float32Array;
  value: Uint8Array;
  alive: Uint8Array;
  pulled: Uint8Array;
}

export const makeGems = (capacity: number): Gems => ({
  next: 0,
  x: new Float32Array(capacity),
  z: new Float32Array(capacity),
  value: new Uint8Array(capacity),
  alive: new Uint8Array(capacity),
  pulled: new Uint8Array(capacity),
});

/** The slot for the next one of a ring. */
export function nextSlot(ring: Ring, { length }: { length: number }): number {
  const slot = ring.next;
  ring.next = (slot + 1) % length;
  return slot;
}

const CELL = 2;
const CELLS = 56;
const EDGE = (CELL * CELLS) / 2;
const cellOf = (at: number) => clamp(Math.floor((at + EDGE) / CELL), 0, CELLS - 1);

export interface Grid {
  /** Once a frame: sorts the enemies by where they stand. */
  build(): void;
  /** Looks up who stood in the cells round a point and still lives; `found` holds their slots, so many as it says. */
  near(x: number, z: number, radius: number): number;
  readonly found: Uint16Array;
}

/** Whoever asks for the neighbours of one enemy must not look at all the others. */
export function makeGrid({ capacity, x, z, alive }: Enemies): Grid {
  const heads = new Int32Array(CELLS * CELLS).fill(-1);
  const others = new Int32Array(capacity);
  const found = new Uint16Array(capacity);
  return {
    found,
    build() {
      heads.fill(-1);
      for (let slot = 0; slot < capacity; slot += 1) {
        if (!alive[slot]) continue;
        const cell = cellOf(x[slot]!) + CELLS * cellOf(z[slot]!);
        others[slot] = heads[cell]!;
        heads[cell] = slot;
      }
    },
    near(atX, atZ, radius) {
      let count = 0;
      const [left, right] = [cellOf(atX - radius), cellOf(atX + radius)];
      const last = cellOf(atZ + radius);
      for (let row = cellOf(atZ - radius); row <= last; row += 1) {
        for (let column = left; column <= right; column += 1) {
          for (let slot = heads[column + CELLS * row]!; slot >= 0; slot = others[slot]!) {
            if (alive[slot]) found[count++] = slot;
          }
        }
      }
      return count;
    },
  };
}
