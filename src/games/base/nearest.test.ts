import { expect, it } from 'vitest';
import { rng } from './chance.ts';
import { nearest, type Ways } from './nearest.ts';

const KEYS = ['left', 'right', 'up', 'down'];
type Places = { x: number; y: number }[];

/** How many places arrows lead to from the first one, and from how many they lead to it. */
function joined(places: Places, ways: Ways): [number, number] {
  const steps = places.flatMap((_, from) => KEYS.map((key) => [from, nearest(places, from, key, ways)]));
  const count = (start: number, end: number) => {
    const reached = new Set([0]);
    for (const place of reached) for (const way of steps) if (way[start] === place) reached.add(way[end]!);
    return reached.size;
  };
  return [count(0, 1), count(1, 0)];
}

it('goes straight ahead first', () => {
  const places = [
    { x: 0, y: 0 },
    { x: 30, y: 20 },
    { x: 60, y: 0 },
    { x: 30, y: 60 },
  ];
  const way = (key: string) => nearest(places, 0, key, { sideWeight: 2 });
  expect(KEYS.map(way)).toEqual([0, 2, 0, 1]);
});

it('leads from everywhere to everything, however the places lie', () => {
  const random = rng(11);
  const scattered = () => Array.from({ length: 12 }, () => ({ x: 900 * random(), y: 600 * random() }));
  // Left over on a grid, where many lie equally far; on half a grid, as tiles on tiles do.
  const grid = (across: number, down: number, share: number) => () =>
    Array.from({ length: across * down }, (_, cell) => ({
      x: 60 * (cell % across),
      y: 60 * Math.floor(cell / across),
    })).filter(() => random() < share);
  let tied = 0;
  for (const make of [scattered, grid(8, 7, 0.3), grid(15, 11, 0.1)]) {
    for (let board = 0; board < 150; board += 1) {
      const places = make();
      if (places.length < 2) continue;
      for (const sideWeight of [2, 3]) {
        const all = joined(places, { sideWeight });
        expect(all, JSON.stringify(places)).toEqual([places.length, places.length]);
        tied += 1;
      }
    }
  }
  expect(tied).toBeGreaterThan(800);
});
