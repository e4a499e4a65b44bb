// What the panel of a level that is solved says.
import { counted } from '../shared/paint/texts.ts';
import type { Round } from './round.ts';
import { starsFor } from './rules.ts';

/**
 * The count of hints alone decides the title, the stars and the first line, with 0 as the perfect
 * case. A next board of 6 after one of 5 is announced as bigger; one of equal size is only named.
 */
export function resultOf({ game: { hints, puzzle }, nextN }: Readonly<Round>) {
  const size = `${nextN} × ${nextN}`;
  return {
    outcome: 'won',
    title: hints ? 'Level complete!' : 'Perfect!',
    cloth: { top: '#14b4e6', bottom: '#b52fd6', seam: '#c9f8ff' },
    stars: starsFor(hints),
    landing: { first: 0.25, next: 0.25 },
    lines: [
      hints ? `${counted(hints, 'hint')} used` : 'Solved with no hints',
      nextN > puzzle.N ? `Next: a bigger ${size} board!` : `Next: ${size}`,
    ],
    look: {
      fill: ['#26338f', '#10153f'],
      rim: '#7ef9ff',
      rays: '#9b7bff',
      letters: { top: '#ffffff', bottom: '#d9fbff' },
    },
    next: 'Next level',
    tap: 'Tap for the next level',
  } as const;
}
