// What the panel after a level says.
import type { Round } from './round.ts';
import { LEVELS } from './rules.ts';

/** The stars go on up the scale of the pairs. */
const LANDING = { first: 0.33, next: 0.28, notes: [880, 1174.66, 1567.98] } as const;

export const isLast = ({ level }: Round) => level === LEVELS.length - 1;

export function resultOf(round: Readonly<Round>) {
  const record = round.newBest ? '  ·  🎉 new record' : '';
  const next = isLast(round) ? 'play again' : 'next level';
  return {
    outcome: 'won',
    title: isLast(round) ? 'All levels done!' : `Level ${round.level + 1} clear!`,
    stars: round.earned,
    landing: LANDING,
    figure: String(round.score),
    lines: [`${round.moves} moves  ·  best combo ×${Math.max(1, round.bestCombo)}${record}`],
    look: { fill: ['#1c6678', '#07202b'], rays: '#ffe08a', letters: { bottom: '#9beeff' } },
    // Nobody means the panel by a press that was still for the cards.
    ready: 1,
    next,
    tap: `Tap for ${next}`,
    other: 'choose a level',
  } as const;
}
