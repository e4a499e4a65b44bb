// How large each level is, and how its heap is built: layers that lie half a tile off, each row its own mirror image.
import type { Random } from '../base/chance.ts';
import { liesOn, type Place } from '../shared/layers/heap.ts';

interface Level {
  /** Tiles, as many as can be reached. */
  target: number;
  layers: number;
  rows: number;
  columns: number;
  kinds: number;
  /** While the pictures are dealt, no set begins that would bring more tiles into the tray. */
  cap: number;
}

export const KINDS = 14;

const roomOf = (columns: number, rows: number, layers: number): number => {
  let room = 0;
  for (let z = 0; z < layers; z += 1) room += Math.max(0, columns - z) * Math.max(0, rows - z);
  return room;
};

export function levelOf(level: number): Level {
  const target = 3 * Math.min(42, 6 + 2 * (level - 1));
  const layers = Math.min(6, 2 + Math.floor((level - 1) / 3));
  const rows = level < 3 ? 4 : 5;
  return {
    target,
    layers,
    rows,
    columns: [5, 7, 9].find((columns) => 0.8 * roomOf(columns, rows, layers) >= target) ?? 11,
    kinds: Math.min(KINDS, 3 + Math.floor(0.7 * (level - 1))),
    cap: level < 3 ? 2 : level < 7 ? 4 : 5,
  };
}

/** One try: each place is kept with that chance, and nothing floats. */
function pile({ layers, rows, columns }: Level, keep: number, random: Random): Place[] {
  const heap: Place[] = [];
  for (let z = 0; z < layers && z < rows; z += 1) {
    const wide = columns - z;
    for (let r = 0; r < rows - z; r += 1) {
      const chance = z ? keep : Math.min(1, keep + 0.15);
      const half = Array.from({ length: Math.ceil(wide / 2) }, () => random() < chance);
      for (let c = 0; c < wide; c += 1) {
        const place = { x: z + 2 * c, y: z + 2 * r, z };
        if (!half[Math.min(c, wide - 1 - c)]) continue;
        if (!z || heap.some((lower) => liesOn(place, lower))) heap.push(place);
      }
    }
  }
  return heap;
}

/** Takes tiles off the top, those in the middle first. */
function trim(heap: Place[], count: number): Place[] {
  const left = [...heap];
  while (left.length > count) {
    const top = Math.max(...left.map(({ z }) => z));
    const xs = left.map(({ x }) => x);
    const middle = (Math.min(...xs) + Math.max(...xs)) / 2;
    let best = -1;
    for (const [index, { x, z }] of left.entries()) {
      const isNearer = best < 0 || Math.abs(x - middle) < Math.abs(left[best]!.x - middle);
      if (z === top && isNearer) best = index;
    }
    left.splice(best, 1);
  }
  return left;
}

const TRIES = 300;

export function buildHeap(number: number, random: Random): Place[] {
  const level = levelOf(number);
  const { target } = level;
  const off = (heap: Place[]) => Math.abs(heap.length - target);
  let best: Place[] | undefined;
  let keep = 0.85;
  for (let attempt = 0; attempt < TRIES; attempt += 1) {
    const heap = pile(level, keep, random);
    if (!best || off(heap) < off(best)) best = heap;
    if (heap.length >= target && heap.length <= target + 4) break;
    keep = Math.min(1, Math.max(0.25, keep + (heap.length < target ? 0.02 : -0.02)));
  }
  const count = best!.length;
  return trim(best!, count > target + 2 ? target : Math.max(3, count - (count % 3)));
}
