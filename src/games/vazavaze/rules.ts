// The quiz without its show: categories, how a round is drawn, and what an answer is worth.
import { type Random, shuffle } from '../base/chance.ts';
import { QUESTIONS, type Question, type Topic } from './questions.ts';

/** Questions in a round, and seconds for each. */
export const TOTAL = 10;
export const TIME = 15;

interface Category {
  id: string;
  name: string;
  /** Without one, all topics are mixed. */
  topic?: Topic;
  icon: string;
  color: string;
  tip: string;
}

export const CATS: readonly Category[] = [
  { id: 'mixed', name: 'Mixed', icon: '🎲', color: '#ffc53d', tip: 'A bit of everything' },
  {
    id: 'gk',
    name: 'General knowledge',
    topic: 'General knowledge',
    icon: '💡',
    color: '#ff7a45',
    tip: 'Everyday facts',
  },
  {
    id: 'cricket',
    name: 'Cricket',
    topic: 'Cricket',
    icon: '🏏',
    color: '#3d8bff',
    tip: 'World Cups and legends',
  },
  {
    id: 'geo',
    name: 'Geography',
    topic: 'Geography',
    icon: '🌍',
    color: '#22c7b8',
    tip: 'Capitals, rivers, peaks',
  },
  {
    id: 'science',
    name: 'Science',
    topic: 'Science',
    icon: '🔬',
    color: '#ff4f9a',
    tip: 'Planets, bodies, nature',
  },
  {
    id: 'islamic',
    name: 'Islamic knowledge',
    topic: 'Islamic knowledge',
    icon: '🕌',
    color: '#7bd23f',
    tip: 'Quran, prayer, history',
  },
];

export const drawRound = (topic: Topic | undefined, random: Random): Question[] =>
  shuffle(
    QUESTIONS.filter((one) => !topic || one.topic === topic),
    random,
  ).slice(0, TOTAL);

export function mixAnswers({ right, wrong }: Question, random: Random) {
  const answers = shuffle([right, ...wrong], random);
  return { answers, rightIx: answers.indexOf(right) };
}

/** From 100 to 150: an early answer is worth more. */
export const pointsFor = (timeLeft: number): number => 100 + Math.floor((Math.max(0, timeLeft) * 10) / 3);

export const starsFor = (correct: number): number =>
  correct >= 9 ? 3 : correct >= 7 ? 2 : correct >= 5 ? 1 : 0;

export type Way = 'left' | 'right' | 'up' | 'down';

const STEPS = { left: [-1, 0], right: [1, 0], up: [0, -1], down: [0, 1] } as const;

/** A step over a grid that is filled row by row; it goes on at the other side. */
export function moveCursor(cur: number, way: Way, cols: number, rows: number): number {
  const [dx, dy] = STEPS[way];
  const x = ((cur % cols) + dx + cols) % cols;
  const y = (Math.floor(cur / cols) + dy + rows) % rows;
  return y * cols + x;
}
