// How the computer chooses where to fire. It sees what a person would: its own marks, and which ships are still afloat.
import type { Random } from '../base/chance.ts';
import { indexOf, isInside, type Mark, type Square } from './rules.ts';

interface Sight {
  size: number;
  marks: readonly Mark[];
  /** The lengths of the ships still afloat. */
  afloat: readonly number[];
}

const [LEFT, RIGHT, UP, DOWN] = [
  { x: -1, y: 0 },
  { x: 1, y: 0 },
  { x: 0, y: -1 },
  { x: 0, y: 1 },
] as const;

const step = ({ x, y }: Square, by: Square, times = 1): Square => ({
  x: x + times * by.x,
  y: y + times * by.y,
});

/** The open squares beside these, one for each side by which they touch. */
export function besides(
  { size, marks }: Pick<Sight, 'size' | 'marks'>,
  squares: readonly Square[],
): Square[] {
  return squares.flatMap((square) =>
    [LEFT, RIGHT, UP, DOWN]
      .map((by) => step(square, by))
      .filter((next) => isInside(size, next) && !marks[indexOf(size, next)]),
  );
}

export const hitsOf = ({ size, marks }: Pick<Sight, 'size' | 'marks'>): Square[] =>
  marks.flatMap((mark, index) => (mark === 'hit' ? [{ x: index % size, y: Math.floor(index / size) }] : []));

/** Where lines of hits go on. */
function lineEnds({ size, marks }: Sight, hits: readonly Square[]): Square[] {
  const markOf = (square: Square) => (isInside(size, square) ? marks[indexOf(size, square)] : 'miss');
  const ends: Square[] = [];
  for (const hit of hits) {
    for (const by of [RIGHT, DOWN]) {
      if (markOf(step(hit, by)) !== 'hit') continue;
      for (const way of [1, -1]) {
        let end = hit;
        while (markOf(end) === 'hit') end = step(end, by, way);
        if (!markOf(end)) ends.push(end);
      }
    }
  }
  return ends;
}

/** Undefined when every square has been fired at. */
export function chooseSquare(skill: number, sight: Sight, random: Random): Square | undefined {
  const { size, marks, afloat } = sight;
  const any = (squares: readonly Square[]) => squares[Math.floor(random() * squares.length)];
  const open = marks.flatMap((mark, index) =>
    mark ? [] : [{ x: index % size, y: Math.floor(index / size) }],
  );
  if (!skill) return any(open);
  const hits = hitsOf(sight);
  const ends = lineEnds(sight, hits);
  if (ends.length) return any(ends);
  const beside = besides(sight, hits);
  if (beside.length && (skill === 2 || random() < 0.85)) return any(beside);
  if (skill === 2) {
    // No ship that is left fits between these diagonals.
    const gap = Math.min(5, Math.max(2, Math.min(...afloat)));
    const lattice = open.filter(({ x, y }) => (x + y) % gap === 0);
    if (lattice.length) return any(lattice);
  }
  return any(open);
}
