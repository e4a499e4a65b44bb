// What each level asks for. It follows from the level's number alone.
import { rng } from '../base/chance.ts';

/** The kinds of stones, by their goals' words. Each has a shape and a colour of its own. */
export const KINDS = [
  { words: 'red hearts', colour: '#ff3b5c', shape: 'heart' },
  { words: 'orange hexes', colour: '#ff8c1a', shape: 'hex' },
  { words: 'yellow stars', colour: '#ffd23f', shape: 'star' },
  { words: 'green squares', colour: '#2fd27a', shape: 'square' },
  { words: 'blue diamonds', colour: '#3d8bff', shape: 'diamond' },
  { words: 'purple triangles', colour: '#b45cff', shape: 'tri' },
] as const;

/** So many stones of a kind; without a kind, so many points. */
export interface Goal {
  kind?: number;
  need: number;
}

export interface Level {
  /** How many kinds are in play. */
  kinds: number;
  goals: readonly Goal[];
  moves: number;
  /** Points for two and for three stars; the first place is for the meter only. */
  stars: readonly [number, number, number];
}

/** From this level on nothing gets harder. */
const HARDEST = 25;

export function levelOf(number: number): Level {
  const draw = rng(Math.imul(number, 7919) + 13);
  draw();
  draw();
  const kinds = number < 3 ? 5 : 6;
  const grade = Math.min(number, HARDEST) - 1;
  const pattern = (number - 1) % 3;
  let moves = 22 + Math.floor(grade / 3);
  let goals: Goal[];
  if (pattern === 0) {
    if (number === 1) moves -= 2;
    const kind = number === 1 ? 0 : Math.floor(draw() * kinds);
    goals = [{ kind, need: 20 + Math.round(0.6 * grade) }];
  } else if (pattern === 1) {
    moves = 20 + Math.floor(grade / 4);
    goals = [{ need: 100 * Math.round((moves * (150 + 2.5 * grade)) / 100) }];
  } else {
    const need = 12 + Math.round(0.7 * grade);
    const first = Math.floor(draw() * kinds);
    const other = Math.floor(draw() * (kinds - 1));
    goals = [
      { kind: first, need },
      { kind: other >= first ? other + 1 : other, need },
    ];
  }
  const [{ kind, need }] = goals as [Goal];
  const points = kind === undefined ? need : 0;
  const base = 210 * moves;
  return {
    kinds,
    goals,
    moves,
    stars: [points, Math.max(1.25 * points, base), Math.max(1.6 * points, 1.45 * base)],
  };
}

export const starsFor = ({ stars }: Level, score: number): number =>
  score >= stars[2] ? 3 : score >= stars[1] ? 2 : 1;

export const sentenceOf = ({ goals }: Level): string =>
  goals
    .map(({ kind, need }, index) => {
      if (kind === undefined) return `Reach ${need} points`;
      return `${index ? '' : 'Clear '}${need} ${KINDS[kind]!.words}`;
    })
    .join(' and ');
