// Looks for a way to clear the whole table, so that a hint never leads into a dead end.
import { countOf, type Flags, nameOf } from '../shared/layers/heap.ts';
import { freeTiles, type Pair, type Setup } from './rules.ts';

interface Move {
  pair: Pair;
  value: number;
}

const BUDGET = 6000;
const DONE: Pair = [-1, -1];

/** The pair that a whole solution begins with; none when it isn't found within so many positions. */
export function firstOfSolution(
  setup: Setup,
  alive: Flags,
  faces: readonly number[],
  budget = BUDGET,
): Pair | undefined {
  const { heap, leftOf, rightOf } = setup;
  // What lies high or has many neighbours opens up the table.
  const weight = heap.places.map(({ z }, tile) => 3 * z + leftOf[tile]!.length + rightOf[tile]!.length);
  const left = Uint8Array.from(alive);
  const met = new Set<string>();
  let count = 0;

  function moves(): Move[] {
    const groups = new Map<number, number[]>();
    for (const tile of freeTiles(setup, left)) {
      const group = groups.get(faces[tile]!);
      if (group) group.push(tile);
      else groups.set(faces[tile]!, [tile]);
    }
    const found: Move[] = [];
    const add = (a: number, b: number, bonus = 0) =>
      found.push({ pair: [a, b], value: bonus + weight[a]! + weight[b]! });
    for (const group of groups.values()) {
      // With all four free, any two are as good as any others.
      if (group.length === 2 || group.length === 4) add(group[0]!, group[1]!, group.length - 2);
      else for (const [at, a] of group.entries()) for (const b of group.slice(at + 1)) add(a, b);
    }
    return found.sort((a, b) => b.value - a.value);
  }

  function search(tiles: number): Pair | undefined {
    if (!tiles) return DONE;
    count += 1;
    const name = nameOf(left);
    if (count > budget || met.has(name)) return undefined;
    met.add(name);
    for (const { pair } of moves()) {
      const [a, b] = pair;
      left[a] = left[b] = 0;
      const isSolved = search(tiles - 2);
      left[a] = left[b] = 1;
      if (isSolved) return pair;
      if (count > budget) return undefined;
    }
    return undefined;
  }

  const first = search(countOf(left));
  return first === DONE ? undefined : first;
}
