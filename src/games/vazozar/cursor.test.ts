/*
 * Checks on one crowded level that the arrow keys can bring the highlight from any parked vehicle
 * to every other one and to both buttons.
 */
import { expect, it } from 'vitest';
import { type Focus, movedOn } from './cursor.ts';
import { layOut } from './layout.ts';
import type { Level, Vehicle } from './rules.ts';

it('comes by arrows to a vehicle that is as far as its neighbours', () => {
  const parked: [dir: Vehicle['dir'], r: number, c: number, len: 2 | 3][] = [
    ['left', 2, 3, 2],
    ['right', 5, 6, 2],
    ['left', 4, 1, 3],
    ['left', 1, 2, 2],
    ['up', 4, 0, 2],
    ['right', 3, 5, 2],
    ['up', 0, 0, 3],
    ['right', 0, 3, 3],
    ['right', 4, 6, 2],
    ['right', 0, 5, 2],
  ];
  const vs = parked.map(([dir, r, c, len]) => ({ dir, r, c, len, color: 0 }));
  const level: Level = { rows: 6, cols: 7, vs, queue: [] };
  const layout = layOut(1920, 1080, level);
  for (const start of vs.keys()) {
    const reached = new Set<Focus>([start]);
    // A `Set` also visits what is added during the loop, so this follows the arrows until no new
    // place turns up.
    for (const focus of reached) {
      for (const key of ['left', 'right', 'up', 'down']) {
        reached.add(movedOn(layout, level, [...vs.keys()], focus, key));
      }
    }
    // The ten vehicles and the two buttons, 12 in all.
    expect(reached.size).toBe(vs.length + 2);
  }
});
