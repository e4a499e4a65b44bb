/*
 * Checks the rules without a page: the designs and number of faces for 25 levels, whole games
 * played along the hints, and the way back from a dead end. Tables are opened, changed and read
 * directly. All tests draw from one seeded generator, so adding or reordering them changes the
 * deals that later ones get.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { isCleared, openTable, reshuffle, starsFor, takePair, undo } from './rules.ts';
import { hintFor } from './solver.ts';

const random = rng(4);

it('lays out six designs in four sizes, with two pairs of each face', () => {
  const counts = Array.from({ length: 25 }, (_, index) => {
    const { setup, faces } = openTable(index + 1, random);
    const layers: number[] = [];
    for (const { z } of setup.heap.places) layers[z] = (layers[z] ?? 0) + 1;
    return `${setup.name} ${layers.join('+')} ${new Set(faces).size}`;
  });
  // Name, tiles on each layer, number of faces. Level 1 has 36 tiles, so 18 pairs share 9 faces.
  // Level 21 has 77 pairs, which would ask for 39 faces but gets all 37. Level 25 repeats the size
  // of level 19.
  expect(counts).toEqual([
    'Diamond 23+11+2 9',
    'Stone Bridge 26+10+4 10',
    'Pyramid 28+15+6+1 13',
    'Butterfly 34+20+2 14',
    'Castle 35+17+4 14',
    'Lantern 38+20+8 17',
    'Diamond 33+17+4 14',
    'Stone Bridge 29+11+6 12',
    'Pyramid 36+21+10+3 18',
    'Butterfly 44+20+4 17',
    'Castle 45+21+4 18',
    'Lantern 50+28+12 23',
    'Diamond 43+23+6 18',
    'Stone Bridge 32+12+6 13',
    'Pyramid 55+36+21+10+2 31',
    'Butterfly 54+20+4 20',
    'Castle 55+25+4 21',
    'Lantern 62+36+16 29',
    'Diamond 53+29+8 23',
    'Stone Bridge 35+13+8 14',
    'Pyramid 65+44+27+14+4 37',
    'Butterfly 64+20+4 22',
    'Castle 65+29+4 25',
    'Lantern 74+44+20 35',
    'Diamond 53+29+8 23',
  ]);
});

it.each([1, 5, 12, 15, 21, 24])('clears level %i along its hints, also after a shuffle', (level) => {
  const table = openTable(level, random);
  // A quarter of the tiles is half of the pairs: 9 of 18 on level 1.
  const half = table.alive.length / 4;
  while (!isCleared(table)) {
    // The shuffle raises `helps` to 1, so it happens once, and one help leaves two stars.
    if (!table.helps && table.history.length > half) reshuffle(table, random);
    const pair = hintFor(table);
    expect(pair).toBeDefined();
    takePair(table, pair!);
  }
  expect(starsFor(table.helps)).toBe(2);
});

it('steps back to a table that can be cleared when two tiles are left in one stack', () => {
  // On the diamond tile 34 lies on 28 and tiles 0 and 2 are at both ends of the upper row.
  const faces = Array<number>(36).fill(5);
  // All faces are alike, so only the positions decide what can be taken.
  const alive = faces.map((_, tile) => (tile === 34 || tile === 28 || tile === 0 || tile === 2 ? 1 : 0));
  const table = openTable(1, random, { start: faces, faces: [...faces], alive: [...alive] });
  expect(table.setup.heap.above[28]).toContain(34);
  takePair(table, [0, 2]);
  expect(table.isStuck).toBe(true);

  // The same four-tile deal after the pair is gone, but opened without a history: there is nothing
  // to step back to, and the failed shuffle costs no help.
  const stuck = openTable(1, random, { start: faces, faces: [...faces], alive: [...table.alive] });
  expect([reshuffle(stuck, random), stuck.helps]).toEqual([undefined, 0]);

  expect(reshuffle(table, random)).toBe('steppedBack');
  expect(table.alive).toEqual(alive);
  // Stepping back empties the history and then stores the table as it was before the new faces, so
  // exactly one undo is left.
  expect([undo(table), table.alive, undo(table)]).toEqual([true, alive, false]);
});
