/*
 * Checks the rules for placing ships and how squares are chosen to fire at, without any screen.
 * Small positions are written with names such as E5 and turned into the flat list of marks that
 * the rules use. Choices made by chance are drawn many times from seeded numbers, so the tests
 * compare the set of possible squares or an average, not a single draw.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { chooseSquare } from './gunner.ts';
import {
  autoPlace,
  canPlace,
  indexOf,
  isSunk,
  type Mark,
  newSide,
  type Side,
  type Square,
  shoot,
  squaresOf,
} from './rules.ts';

const nameOf = ({ x, y }: Square) => `${'ABCDEFGHIJ'[x]}${y + 1}`;
/**
 * The inverse of `nameOf`: E5 is x = 4, y = 4. Everything after the letter is read as the number,
 * so A10 works too.
 */
const squareOf = (name: string): Square => ({
  x: 'ABCDEFGHIJ'.indexOf(name[0]!),
  y: Number(name.slice(1)) - 1,
});

it('places ships inside the sea, beside each other but not across', () => {
  const side = newSide(1);
  const ship = { length: 5, down: false, y: 0 };
  // From column 5 a ship of 5 ends on the last column, as 5 + 5 = 10; from column 6 it would need
  // an eleventh.
  expect([canPlace(side, { ...ship, x: 5 }), canPlace(side, { ...ship, x: 6 })]).toEqual([true, false]);
  side.ships.push({ ...ship, x: 5, hits: 0 });
  expect(canPlace(side, { ...ship, x: 5, y: 1 })).toBe(true);
  // The upright ship starts on column 7 of row 0, which the first ship covers with columns 5 to 9.
  expect(canPlace(side, { length: 2, down: true, x: 7, y: 0 })).toBe(false);
  const random = rng(4);
  for (const skill of [0, 1]) {
    const own = newSide(skill);
    autoPlace(own, random);
    expect(own.ships.map(({ length }) => length)).toEqual(own.fleet);
    const squares = own.ships.flatMap(squaresOf).map(nameOf);
    // A square used twice would make the set smaller than the sum of the lengths.
    expect(new Set(squares).size).toBe(own.fleet.reduce((a, b) => a + b));
  }
});

/** All squares at which the computer may fire, with these marks on the sea. */
function targets(skill: number, marks: Readonly<Record<string, Mark>>, afloat = [5, 4, 3, 3, 2]): string[] {
  const all = Array<Mark>(100).fill(undefined);
  for (const [name, mark] of Object.entries(marks)) all[indexOf(10, squareOf(name))] = mark;
  const random = rng(9);
  // The hunting cases have at most four squares to choose from, so 400 draws practically surely
  // show each of them. The result is sorted, so expected lists must be in the order of their
  // names.
  const found = Array.from({ length: 400 }, () =>
    nameOf(chooseSquare(skill, { size: 10, marks: all, afloat }, random)!),
  );
  return [...new Set(found)].sort();
}

it.each([
  ['round a hit', { E5: 'hit' }, ['D5', 'E4', 'E6', 'F5']],
  ['at the ends of a line', { E5: 'hit', F5: 'hit' }, ['D5', 'G5']],
  ['beside a line that is blocked', { A1: 'hit', B1: 'hit', C1: 'miss' }, ['A2', 'B2']],
  ['not round a ship that is sunk', { E5: 'sunk', F5: 'sunk', A1: 'hit' }, ['A2', 'B1']],
] as const)('hunts %s', (_, marks, expected) => {
  expect(targets(2, marks)).toEqual(expected);
});

it('looks only where the smallest ship could still lie, and follows nothing as a beginner', () => {
  // A ship of length `gap` covers that many squares in a row, and exactly one has a sum x + y
  // divisible by it. Firing at these alone still finds the ship, and with 5 and 4 afloat every
  // fourth square is enough.
  const isOn = (gap: number) => (name: string) => {
    const { x, y } = squareOf(name);
    return (x + y) % gap === 0;
  };
  expect(targets(2, {}).every(isOn(2))).toBe(true);
  expect(targets(2, {}, [5, 4]).every(isOn(4))).toBe(true);
  // One square of 100 is marked, so a choice that ignores the hit spreads over nearly all the
  // other 99.
  expect(targets(0, { E5: 'hit' }).length).toBeGreaterThan(80);
});

/** How many shots a strength needs for a whole fleet. */
function shotsOf(skill: number, random: () => number): number {
  const foe: Side = newSide(1);
  const gunner = newSide(1);
  autoPlace(foe, random);
  for (;;) {
    // Taken anew before each shot, because sinking a ship changes which lengths are left to look
    // for.
    const afloat = foe.ships.filter((ship) => !isSunk(ship)).map(({ length }) => length);
    const square = chooseSquare(skill, { size: 10, marks: gunner.marks, afloat }, random)!;
    // A square chosen twice fails here, which also bounds the loop: there are only 100 squares to
    // fire at.
    expect(gunner.marks[indexOf(10, square)]).toBeUndefined();
    if (shoot(gunner, foe, square).won) return gunner.fired;
  }
}

it('needs fewer shots the stronger it is called', () => {
  const random = rng(21);
  // Each strength plays 300 games, which evens out lucky ones. All draw from one generator in
  // turn, so the margins below leave room for chance.
  const [beginner, normal, hard] = [0, 1, 2].map(
    (skill) => Array.from({ length: 300 }, () => shotsOf(skill, random)).reduce((a, b) => a + b) / 300,
  );
  expect(beginner! - normal!).toBeGreaterThan(10);
  expect(normal! - hard!).toBeGreaterThan(2);
});
