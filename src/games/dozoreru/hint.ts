// The tile to take next: the first one of a way that clears the heap, when it is found in time.
import { nameOf } from '../shared/layers/heap.ts';
import { freeTiles, type Game, SLOTS } from './rules.ts';

const BUDGET = 3000;

/** None when no tile is free. */
export function bestMove({ heap, icons, alive, tray }: Game, budget = BUDGET): number | undefined {
  const left = Uint8Array.from(alive);
  /** For each picture its tiles in the tray. */
  const held: number[] = [];
  for (const tile of tray) held[icons[tile]!] = (held[icons[tile]!] ?? 0) + 1;
  const met = new Set<string>();
  let count = 0;

  /** The free tiles, the most promising first. */
  function moves(): number[] {
    const free = freeTiles(heap, left);
    const open: number[] = [];
    for (const tile of free) open[icons[tile]!] = (open[icons[tile]!] ?? 0) + 1;
    const value = (tile: number) => {
      const icon = icons[tile]!;
      const has = held[icon] ?? 0;
      const lying = heap.below[tile]!.reduce((sum, lower) => sum + left[lower]!, 0);
      const isNear = has + open[icon]! >= 3;
      return [0, 40, 100][has]! + (isNear ? 30 : 0) + 2 * heap.places[tile]!.z + 3 * lying;
    };
    return free
      .map((tile) => ({ tile, value: value(tile) }))
      .sort((a, b) => b.value - a.value)
      .map(({ tile }) => tile);
  }

  /** What the tray holds follows from what is left of the heap, so that alone names a position. */
  function search(filled: number): number | undefined {
    count += 1;
    const name = nameOf(left);
    if (count > budget || met.has(name)) return undefined;
    met.add(name);
    for (const tile of moves()) {
      const icon = icons[tile]!;
      const before = held[icon] ?? 0;
      const next = before === 2 ? filled - 2 : filled + 1;
      if (next >= SLOTS) continue;
      left[tile] = 0;
      held[icon] = (before + 1) % 3;
      const isCleared = !left.includes(1) || search(next) !== undefined;
      left[tile] = 1;
      held[icon] = before;
      if (isCleared) return tile;
      if (count > budget) return undefined;
    }
    return undefined;
  }

  return search(tray.length) ?? moves()[0];
}
