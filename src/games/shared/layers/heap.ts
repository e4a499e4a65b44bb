// Tiles heaped up in layers: which lies on which, the order in which they are painted, and the one under a point.

/** Half tiles across and down; the layer, 0 at the bottom. */
export interface Place {
  x: number;
  y: number;
  z: number;
}

/** For each tile whether it is still there: 1 or 0. */
export type Flags = ArrayLike<number>;

export interface Heap {
  readonly places: readonly Place[];
  /** For each tile those that lie on it, on whatever layer, and those that it lies on. */
  readonly above: readonly (readonly number[])[];
  readonly below: readonly (readonly number[])[];
  /** From the bottom up, and on each layer from the upper left. */
  readonly order: readonly number[];
}

export const liesOn = (upper: Place, lower: Place): boolean =>
  upper.z > lower.z && Math.abs(upper.x - lower.x) < 2 && Math.abs(upper.y - lower.y) < 2;

/** For each place the others that stand so to it. */
export const relatives = (
  places: readonly Place[],
  isOne: (other: Place, place: Place) => boolean,
): number[][] =>
  places.map((place) => places.flatMap((other, index) => (isOne(other, place) ? [index] : [])));

export function heapOf(places: readonly Place[]): Heap {
  const order = [...places.keys()].sort((a, b) => {
    const [one, other] = [places[a]!, places[b]!];
    return one.z - other.z || one.x + one.y - other.x - other.y || one.x - other.x;
  });
  const below = relatives(places, (other, place) => liesOn(place, other));
  return { places, above: relatives(places, liesOn), below, order };
}

/** Searches ask this hundreds of thousands of times. */
export function isAnyLeft(tiles: readonly number[], alive: Flags): boolean {
  for (let index = 0; index < tiles.length; index += 1) if (alive[tiles[index]!]) return true;
  return false;
}

export const isCovered = ({ above }: Heap, tile: number, alive: Flags): boolean =>
  isAnyLeft(above[tile]!, alive);

/** The topmost tile that is there and is hit, or −1. */
export function topmost({ order }: Heap, alive: Flags, isHit: (tile: number) => boolean): number {
  return order.findLast((tile) => alive[tile] && isHit(tile)) ?? -1;
}

export const countOf = (alive: Flags): number => {
  let count = 0;
  for (let tile = 0; tile < alive.length; tile += 1) count += alive[tile] ? 1 : 0;
  return count;
};

/** A name for what is left of a heap, for searches that must not look at the same thing twice. */
export function nameOf(alive: Flags): string {
  let name = '';
  for (let tile = 0; tile < alive.length; ) {
    let part = 0;
    for (let bit = 0; bit < 16; bit += 1, tile += 1) part = 2 * part + (alive[tile] ? 1 : 0);
    name += String.fromCharCode(part);
  }
  return name;
}
