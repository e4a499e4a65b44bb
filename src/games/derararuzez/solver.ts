// Looks for a way to clear the whole table, so that a hint never leads into a dead end.
import { countOf, nameOf } from '../shared/layers/heap.ts';
import { anyPair, freeTiles, isFree, type Pair, type Table } from './rules.ts';

interface Move {
  pair: Pair;
  value: number;
}

const BUDGET = 6000;

/** All pairs in an order that clears the table; none when it isn't found within so many positions. */
function solve({ setup, alive, faces }: Table): Pair[] | undefined {
  const { heap, leftOf, rightOf } = setup;
  // What lies high or has many neighbours opens up the table.
  const weight = heap.places.map(({ z }, tile) => 3 * z + leftOf[tile]!.length + rightOf[tile]!.length);
  const left = Uint8Array.from(alive);
  const met = new Set<string>();
  let count = 0;

  function moves(): Move[] {
    const groups: number[][] = [];
    const groupOf: (number[] | undefined)[] = [];
    for (const tile of freeTiles(setup, left)) {
      const face = faces[tile]!;
      const group = groupOf[face];
      if (group) {
        group.push(tile);
        continue;
      }
      groupOf[face] = [tile];
      groups.push(groupOf[face]);
    }
    const found: Move[] = [];
    const add = (a: number, b: number, bonus = 0) =>
      found.push({ pair: [a, b], value: bonus + weight[a]! + weight[b]! });
    for (const group of groups) {
      if (group.length < 2) continue;
      // With all four free, any two are as good as any others.
      if (group.length === 2 || group.length === 4) add(group[0]!, group[1]!, group.length - 2);
      else for (const [at, a] of group.entries()) for (const b of group.slice(at + 1)) add(a, b);
    }
    return found.sort((a, b) => b.value - a.value);
  }

  function search(tiles: number): Pair[] | undefined {
    if (!tiles) return [];
    count += 1;
    const name = nameOf(left);
    if (count > BUDGET || met.has(name)) return undefined;
    met.add(name);
    for (const { pair } of moves()) {
      const [a, b] = pair;
      left[a] = left[b] = 0;
      const rest = search(tiles - 2);
      left[a] = left[b] = 1;
      if (rest) return [pair, ...rest];
      if (count > BUDGET) return undefined;
    }
    return undefined;
  }

  return search(countOf(left));
}

/** The way known before, if what is left of it still clears the table. */
function restOfWay({ setup, alive, faces, way }: Table): Pair[] | undefined {
  const pairs = way.filter(([a, b]) => alive[a] && alive[b] && faces[a] === faces[b]);
  const paired = new Set(pairs.flat());
  // Tiles whose twins went with others are now each other's.
  const single = new Map<number, number>();
  for (const [tile, face] of faces.entries()) {
    if (!alive[tile] || paired.has(tile)) continue;
    const twin = single.get(face);
    if (twin === undefined) single.set(face, tile);
    else if (single.delete(face)) pairs.push([twin, tile]);
  }
  const left = Uint8Array.from(alive);
  const rest: Pair[] = [];
  while (pairs.length) {
    const next = pairs.findIndex((pair) => pair.every((tile) => isFree(setup, tile, left)));
    if (next < 0) return undefined;
    const [pair] = pairs.splice(next, 1) as [Pair];
    for (const tile of pair) left[tile] = 0;
    rest.push(pair);
  }
  return rest;
}

/** The pair to take next. Where no way is found, any that matches. */
export function hintFor(table: Table): Pair | undefined {
  const way = solve(table) ?? restOfWay(table);
  if (way) table.way = way;
  return way?.[0] ?? anyPair(table);
}
