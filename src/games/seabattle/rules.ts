// Two hidden fleets on two seas, and the shots at them.
import type { Random } from '../base/chance.ts';

export interface Square {
  x: number;
  y: number;
}

/** For each strength: the sea's side, and the lengths of the ships in the order in which they are placed. */
export const SEAS = [
  { size: 8, fleet: [4, 3, 3, 2] },
  { size: 10, fleet: [5, 4, 3, 3, 2] },
  { size: 10, fleet: [5, 4, 3, 3, 2] },
] as const;
export const SHIP_NAMES: Readonly<Record<number, string>> = {
  5: 'Carrier',
  4: 'Battleship',
  3: 'Cruiser',
  2: 'Patrol boat',
};

export interface Ship {
  length: number;
  /** Its left or upper end. */
  x: number;
  y: number;
  /** It lies from there down, not to the right. */
  down: boolean;
  hits: number;
}

export const isSunk = ({ length, hits }: Ship): boolean => hits === length;
export const squaresOf = ({ length, x, y, down }: Omit<Ship, 'hits'>): Square[] =>
  Array.from({ length }, (_, step) => (down ? { x, y: y + step } : { x: x + step, y }));

/** What a shot has shown of a square. */
export type Mark = 'miss' | 'hit' | 'sunk' | undefined;

export interface Side {
  size: number;
  fleet: readonly number[];
  ships: Ship[];
  /** By its shots over the other side's sea. */
  marks: Mark[];
  aim: Square;
  fired: number;
  hits: number;
}

export const indexOf = (size: number, { x, y }: Square): number => y * size + x;
export const isInside = (size: number, { x, y }: Square): boolean => x >= 0 && y >= 0 && x < size && y < size;

export function newSide(skill: number): Side {
  const { size, fleet } = SEAS[skill]!;
  const middle = Math.floor(size / 2);
  return {
    size,
    fleet,
    ships: [],
    marks: Array<Mark>(size * size).fill(undefined),
    aim: { x: middle, y: middle },
    fired: 0,
    hits: 0,
  };
}

const shipAt = ({ ships }: Side, { x, y }: Square): Ship | undefined =>
  ships.find((ship) => squaresOf(ship).some((square) => square.x === x && square.y === y));

/** Ships may touch, but not cross. */
export const canPlace = (side: Side, ship: Omit<Ship, 'hits'>): boolean =>
  squaresOf(ship).every((square) => isInside(side.size, square) && !shipAt(side, square));

/** The length of the ship that is to be placed now; undefined when all are. */
export const nextLength = ({ ships, fleet }: Side): number | undefined => fleet[ships.length];

const ATTEMPTS = 50;
const TRIES = 300;

/** Places the whole fleet by chance. */
export function autoPlace(side: Side, random: Random): void {
  const any = () => Math.floor(random() * side.size);
  for (let attempt = 0; attempt < ATTEMPTS && nextLength(side) !== undefined; attempt += 1) {
    side.ships = [];
    for (const length of side.fleet) {
      for (let tries = 0; tries < TRIES; tries += 1) {
        const ship = { length, down: random() < 0.5, x: any(), y: any() };
        if (!canPlace(side, ship)) continue;
        side.ships.push({ ...ship, hits: 0 });
        break;
      }
    }
  }
}

export interface Shot {
  hit?: Ship;
  sunk: boolean;
  /** The whole fleet is sunk. */
  won: boolean;
}

export function shoot(from: Side, at: Side, square: Square): Shot {
  const ship = shipAt(at, square);
  from.fired += 1;
  from.marks[indexOf(from.size, square)] = ship ? 'hit' : 'miss';
  if (!ship) return { sunk: false, won: false };
  from.hits += 1;
  ship.hits += 1;
  const sunk = isSunk(ship);
  if (sunk) for (const part of squaresOf(ship)) from.marks[indexOf(from.size, part)] = 'sunk';
  return { hit: ship, sunk, won: at.ships.every(isSunk) };
}
