// The critters, from the smallest to the largest.

export type Pattern = 'speck' | 'swirl' | 'shine' | 'snow' | 'crater' | 'bands' | 'land' | 'ring' | 'sun';

interface Piece {
  name: string;
  colour: string;
  pattern: Pattern;
  /** A merge that makes it brings twice as many points. */
  points: number;
}

export const PIECES: readonly Piece[] = [
  { name: 'Pebble', colour: '#9aa3b8', pattern: 'speck', points: 1 },
  { name: 'Marble', colour: '#4fc3f7', pattern: 'swirl', points: 3 },
  { name: 'Gumball', colour: '#ff6b9d', pattern: 'shine', points: 6 },
  { name: 'Snowball', colour: '#e6f3ff', pattern: 'snow', points: 10 },
  { name: 'Ember', colour: '#ff7a45', pattern: 'crater', points: 15 },
  { name: 'Moon', colour: '#f3e3a3', pattern: 'crater', points: 21 },
  { name: 'Frost', colour: '#7fdcff', pattern: 'bands', points: 28 },
  { name: 'Ocean', colour: '#3f7bff', pattern: 'land', points: 36 },
  { name: 'Giant', colour: '#f0a35e', pattern: 'bands', points: 45 },
  { name: 'Ringo', colour: '#b98cff', pattern: 'ring', points: 55 },
  { name: 'Sun', colour: '#ffc928', pattern: 'sun', points: 66 },
];
/** For two of the largest. */
export const SUPERNOVA = 500;

/** How often each of the smallest is handed out. */
const CHANCES: readonly number[] = [5, 4, 3.4, 2.4, 1.6];
export const LARGEST_DROPPED = CHANCES.length - 1;

export function anyPiece(random: () => number): number {
  let left = random() * CHANCES.reduce((a, b) => a + b);
  return Math.max(
    0,
    CHANCES.findIndex((chance) => {
      left -= chance;
      return left <= 0;
    }),
  );
}
