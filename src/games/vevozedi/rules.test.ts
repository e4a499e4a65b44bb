/*
 * Tries the rules of the field through their exported functions, without drawing anything. The
 * first test lets reveal lay the mines from a seeded chance; the others build small fields with
 * fieldOf, where the place of every mine is known. Since reveal and toggleFlag change the field in
 * place, the order of the calls within a test matters.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  around,
  chain,
  chord,
  type Field,
  LEVELS,
  newField,
  reveal,
  safeTiles,
  toggleFlag,
} from './rules.ts';

const [EASY, , HARD] = LEVELS as [(typeof LEVELS)[0], (typeof LEVELS)[0], (typeof LEVELS)[0]];

/** A field as a picture: "*" is a mine; all tiles are closed. */
function fieldOf(...rows: string[]): Field {
  const level = {
    ...EASY,
    cols: rows[0]!.length,
    rows: rows.length,
    mines: rows.join('').split('*').length - 1,
  };
  const field = newField(level, false);
  for (const [tile, sign] of [...rows.join('')].entries()) field.mine[tile] = sign === '*' ? 1 : 0;
  for (const tile of field.adj.keys()) {
    field.adj[tile] = around(field, tile).filter((near) => field.mine[near]).length;
  }
  // Without this the first reveal would lay mines of its own on top of those in the picture.
  field.placed = true;
  return field;
}
const openTiles = (field: Field) => field.open.reduce((sum, open) => sum + open, 0);

it('keeps the first tile and all round it free of mines, on every field and wherever it is', () => {
  for (const level of LEVELS) {
    for (const isTall of [false, true]) {
      for (let start = 0; start < level.cols * level.rows; start += 7) {
        const field = newField(level, isTall);
        const outcome = reveal(field, start, rng(start));
        expect([start, ...around(field, start)].some((tile) => field.mine[tile])).toBe(false);
        expect(field.mine.reduce((sum, mine) => sum + mine, 0)).toBe(level.mines);
        // No mine touches the start, so its neighbours open with it: at least 4 tiles, even in a
        // corner.
        expect('opened' in outcome && outcome.opened.length).toBeGreaterThan(3);
      }
    }
  }
  expect(safeTiles(newField(HARD, true))).toBe(176);
});

it('opens what is empty in rings, up to the numbers and round the flags', () => {
  const field = fieldOf('......', '......', '.....*');
  toggleFlag(field, 2);
  const outcome = reveal(field, 0, rng(1));
  const rings = 'opened' in outcome ? outcome.opened : [];
  expect(rings.find(({ tile }) => tile === 0)?.ring).toBe(0);
  // Tile 16 is in row 2, column 4, so four steps away. It touches the mine, so it opens but
  // carries the opening no further.
  expect(rings.find(({ tile }) => tile === 16)?.ring).toBe(4);
  expect([openTiles(field), field.opened, field.open[2], field.open[17]]).toEqual([16, 16, 0, 0]);
  // A number opens alone.
  const numbers = fieldOf('.*.');
  expect(reveal(numbers, 0, rng(1))).toEqual({ opened: [{ tile: 0, ring: 0 }] });
  expect(reveal(numbers, 1, rng(1))).toEqual({ hit: 1 });
});

it('opens round a number only when as many flags stand there', () => {
  const field = fieldOf('*.*', '...');
  field.open[4] = 1;
  toggleFlag(field, 0);
  expect(chord(field, 4)).toEqual([]);
  toggleFlag(field, 1);
  // One of the two flags is wrong: a mine is among the rest.
  expect(chord(field, 4)).toEqual([2, 3, 5]);
  toggleFlag(field, 1);
  toggleFlag(field, 2);
  expect(chord(field, 4)).toEqual([1, 3, 5]);
  for (const tile of [1, 3, 5]) toggleFlag(field, tile);
  expect([chord(field, 4), field.flagsUsed]).toEqual([[], 5]);
});

it('sets off the other mines from near to far, but none under a flag', () => {
  const field = fieldOf('*..*.*', '......', '*.....');
  toggleFlag(field, 5);
  // Seen from tile 3, mine 0 is 3 away and mine 12 about 3.6 (3 across, 2 down). Mine 5 is only 2
  // away, but flagged.
  expect(chain(field, 3)).toEqual([0, 12]);
});
