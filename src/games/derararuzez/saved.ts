// The level reached and the game in its middle.
import { list, readStored, record, whole } from '../shared/screens/stored.ts';
import { FACES, setUp, type Table } from './rules.ts';

/**
 * Keeps two things in the store, the level reached and one unfinished game, under keys that share
 * a prefix. A stored game first has to fit a shape of whole numbers in range, and readGame then
 * measures it against the layout of the level before handing it out.
 */
export const ID = 'derararuzez';
const [LEVEL, GAME] = [`${ID}.level`, `${ID}.game`] as const;

const isGame = record({
  level: whole(1),
  start: list(whole(0, FACES - 1)),
  faces: list(whole(0, FACES - 1)),
  alive: list(whole(0, 1)),
});

export const readLevel = (): number => readStored(LEVEL, whole(1), 1);
export const saveLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** Every face has its twin, or the table could never be cleared. */
function isPaired(faces: readonly number[], alive: readonly number[]): boolean {
  const single = new Set<number>();
  for (const [tile, face] of faces.entries()) {
    // A second tile of a face takes it out of the set and a third puts it back, so faces 4, 4, 4
    // leave one over and fail.
    if (alive[tile] && !single.delete(face)) single.add(face);
  }
  return !single.size;
}

export function readGame(level: number): Pick<Table, 'start' | 'faces' | 'alive'> | undefined {
  const game = readStored(GAME, isGame);
  if (game?.level !== level || !game.alive.includes(1)) return undefined;
  const { start, faces, alive } = game;
  const count = setUp(level).heap.places.length;
  const isWhole = [start, faces, alive].every(({ length }) => length === count);
  // The start is tested as if all tiles still lay there, the present faces only where tiles are
  // left.
  return isWhole && isPaired(start, Array(count).fill(1)) && isPaired(faces, alive) ? game : undefined;
}

export const saveGame = ({ level, start, faces, alive }: Table): void =>
  Kit.store.set(GAME, { level, start, faces, alive });
export const forgetGame = (): void => Kit.store.set(GAME, null);
