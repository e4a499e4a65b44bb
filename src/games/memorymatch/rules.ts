// Dirudu Zazod: cards lie face down, each picture twice. A try turns two; a pair stays open.
import { type Random, shuffle } from '../base/chance.ts';

export const LEVELS: readonly (readonly [cols: number, rows: number])[] = [
  [4, 3],
  [4, 4],
  [5, 4],
  [6, 4],
  [6, 5],
];

export const pairsOf = (level: number): number => {
  const [cols, rows] = LEVELS[level]!;
  return (cols * rows) / 2;
};

/** For so many tries on so many pairs. */
export function starsFor(moves: number, pairs: number): number {
  if (moves <= Math.round(1.6 * pairs)) return 3;
  return moves <= Math.round(2.3 * pairs) ? 2 : 1;
}

/** The pictures, each with the colour of its card and of its sparks. */
export const FACES: readonly { e: string; c: string }[] = [
  { e: '🐶', c: '#ffb84d' },
  { e: '🐱', c: '#ff7eb6' },
  { e: '🦊', c: '#ff8a3d' },
  { e: '🐼', c: '#8fd3ff' },
  { e: '🐸', c: '#7ee081' },
  { e: '🦁', c: '#ffd23f' },
  { e: '🐙', c: '#c792ff' },
  { e: '🦄', c: '#ff9ad5' },
  { e: '🍓', c: '#ff5c7a' },
  { e: '🍉', c: '#5fe0a0' },
  { e: '🍕', c: '#ffc46b' },
  { e: '🚀', c: '#6fb8ff' },
  { e: '🌈', c: '#7fe6ff' },
  { e: '⚽', c: '#b6f36b' },
  { e: '🎸', c: '#ff7a6b' },
];

/** A picture for each card, row by row. */
export function deal(level: number, random: Random): number[] {
  const chosen = shuffle([...FACES.keys()], random).slice(0, pairsOf(level));
  return shuffle([...chosen, ...chosen], random);
}

/** Points of a pair, when it is so manieth in a row. */
export const pointsOf = (combo: number): number => 100 + 50 * (combo - 1);

const WAYS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

/** The nearest card that way that isn't found yet, or the same one. */
export function nextCard(
  cols: number,
  from: number,
  key: string,
  isFound: (card: number) => boolean,
  count: number,
): number {
  const [dx, dy] = WAYS[key] ?? [0, 0];
  const place = (card: number) => [card % cols, Math.floor(card / cols)] as const;
  const [x, y] = place(from);
  let best = from;
  let least = Number.POSITIVE_INFINITY;
  for (let card = 0; card < count; card += 1) {
    const [cx, cy] = place(card);
    const along = (cx - x) * dx + (cy - y) * dy;
    const across = Math.abs((cx - x) * dy) + Math.abs((cy - y) * dx);
    if (card === from || along <= 0 || isFound(card) || along + 1.6 * across >= least) continue;
    best = card;
    least = along + 1.6 * across;
  }
  return best;
}
