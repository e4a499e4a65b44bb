// The six designs in which the tiles are laid out, each in four sizes. The order in which a design makes its tiles
// belongs to it: a tile is known by its place in the list.
import type { Place } from '../shared/layers/heap.ts';

const run = (count: number): number[] => [...Array(Math.max(0, count)).keys()];

/** Row by row from the upper left. */
const block = (z: number, x0: number, y0: number, columns: number, rows: number): Place[] =>
  run(rows).flatMap((r) => run(columns).map((c) => ({ x: x0 + 2 * c, y: y0 + 2 * r, z })));

/** Rows of so many tiles, each centred on the longest. */
function centred(z: number, x0: number, y0: number, lengths: readonly number[]): Place[] {
  const longest = Math.max(...lengths);
  return lengths.flatMap((length, r) => block(z, x0 + longest - length, y0 + 2 * r, length, 1));
}

/** A tile for each "#". */
const drawn = (z: number, x0: number, y0: number, lines: readonly string[]): Place[] =>
  lines.flatMap((line, r) =>
    [...line].flatMap((sign, c) => (sign === '#' ? [{ x: x0 + 2 * c, y: y0 + 2 * r, z }] : [])),
  );

interface Design {
  name: string;
  /** Sizes go from 0 to 3. */
  places(size: number): Place[];
}

const DESIGNS: readonly Design[] = [
  {
    name: 'Diamond',
    places(size) {
      const w = 2 * size;
      return [
        ...centred(0, 0, 0, [3 + w, 5 + w, 7 + w, 5 + w, 3 + w]),
        ...centred(1, 2, 2, [3 + w, 5 + w, 3 + w]),
        ...block(2, 5, 4, 2 + w, 1),
      ];
    },
  },
  {
    name: 'Stone Bridge',
    places(size) {
      const span = 2 + size;
      const towers = [0, 4 + 2 * span].flatMap((x) => [
        ...block(0, x, 0, 2, 5),
        ...block(1, x + 1, 1, 1, 4),
        ...block(2, x + 1, 3, 1, 2),
      ]);
      const deck = [...block(0, 4, 2, span, 3), ...block(1, 4, 4, span, 1)];
      return [...towers, ...deck, ...(size ? block(2, 5, 4, span - 1, 1) : [])];
    },
  },
  {
    name: 'Pyramid',
    places(size) {
      const [columns, rows] = [7 + 2 * size, size < 2 ? 4 : 5];
      return run(rows).flatMap((k) => block(k, 2 * k, k, columns - 2 * k, rows - k));
    },
  },
  {
    name: 'Butterfly',
    places(size) {
      const o = '#'.repeat(size);
      const [tip, wing] = [`${o}###..###${o}`, `${o}########${o}`];
      return [
        ...drawn(0, 0, 0, [tip, wing, `.${o}######${o}.`, wing, tip]),
        ...drawn(1, 1 + 2 * size, 1, Array(4).fill('##...##')),
        ...block(1, 7 + 2 * size, 1, 1, 4),
        ...block(2, 7 + 2 * size, 3, 1, 2),
        ...(size ? drawn(2, 2 + 2 * size, 3, ['#....#']) : []),
      ];
    },
  },
  {
    name: 'Castle',
    places(size) {
      const columns = 7 + 2 * size;
      const last = columns - 2;
      const wall = run(columns - 1).flatMap((c) =>
        [0, 1, 2, 3]
          .filter((r) => c === 0 || c === last || r === 0 || r === 3)
          .map((r) => ({ x: 1 + 2 * c, y: 1 + 2 * r, z: 1 })),
      );
      const towers = [0, 8].flatMap((y) => [0, 2 * (columns - 1)].map((x) => ({ x, y, z: 2 })));
      return [...block(0, 0, 0, columns, 5), ...wall, ...towers, { x: columns - 1, y: 3, z: 1 }];
    },
  },
  {
    name: 'Lantern',
    places(size) {
      const w = 2 * size;
      return [
        ...centred(0, 2, 0, [4 + w, 6 + w, 8 + w, 8 + w, 6 + w, 4 + w]),
        // Each end cap lies half a row off the two rows that it touches.
        { x: 0, y: 5, z: 0 },
        { x: 18 + 2 * w, y: 5, z: 0 },
        ...centred(1, 4, 2, [4 + w, 6 + w, 6 + w, 4 + w]),
        ...centred(2, 6, 4, [4 + w, 4 + w]),
      ];
    },
  },
];

const LARGEST = 3;

/** The design of a level. Tiles go in pairs, so one too many is left out. */
export function designOf(level: number): { name: string; places: Place[] } {
  const { name, places } = DESIGNS[(level - 1) % DESIGNS.length]!;
  const all = places(Math.min(LARGEST, Math.floor((level - 1) / DESIGNS.length)));
  return { name, places: all.slice(0, all.length - (all.length % 2)) };
}
