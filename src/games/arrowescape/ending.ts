// What the panels of a board that is cleared, and of one that is lost, say.
import { counted, write } from '../shared/paint/texts.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import type { Round } from './round.ts';
import { starsFor } from './rules.ts';

/**
 * Turns a finished round into the options of its outcome panel. resultOf picks the lost or the won
 * set by the round's state, and the tilted heart goes on the lost one only. Both leave out
 * `again`, which the caller has to add.
 */
function drawHeart(c: CanvasRenderingContext2D, x: number, y: number, size: number): void {
  c.save();
  c.translate(x, y);
  c.rotate(-0.12);
  write(c, '♥', 0, 0, { size: 1.2 * size, colour: 'rgba(255,190,205,0.6)' });
  write(c, '♥', 0, 0, { size, colour: '#3a0f30' });
  c.restore();
}

export function resultOf({ game: { mistakes, hints }, state }: Readonly<Round>) {
  // Any state other than 'failed' gets the winning panel, so the state must have left 'playing'
  // before this is called.
  if (state === 'failed') {
    return {
      outcome: 'lost',
      title: 'OUT OF HEARTS',
      cloth: { top: '#e8395c', bottom: '#8c1440', seam: '#ffc2cd' },
      more: { high: 1.8, draw: (c, x, y, u) => drawHeart(c, x, y + 0.9 * u, 1.5 * u) },
      lines: ['Look for an arrow with a clear way out.'],
      look: {
        fill: ['#7a1f4a', '#2a0c2c'],
        rim: '#ff6b81',
        letters: { top: '#ffffff', bottom: '#ffe0e4' },
      },
      comes: 0.9,
      next: 'Try again',
    } satisfies Omit<OutcomeOptions, 'again'>;
  }
  // One mistake and one hint read "1 bump  ·  1 hint". Without mistakes the hints are not
  // mentioned, so a run with hints still reads as perfect.
  return {
    outcome: 'won',
    title: 'BOARD CLEARED!',
    cloth: { top: '#19b8e8', bottom: '#2a4fd0', seam: '#c9f8ff' },
    stars: starsFor(mistakes),
    landing: { first: 0.35, next: 0.22, notes: [880, 1100, 1320] },
    lines: [
      mistakes ? `${counted(mistakes, 'bump')}  ·  ${counted(hints, 'hint')}` : 'No bumps. Perfect run!',
    ],
    look: {
      fill: ['#2b4fb8', '#111c58'],
      rim: '#7ef9ff',
      rays: '#7ef9ff',
      letters: { top: '#ffffff', bottom: '#d9fbff' },
    },
    comes: 0.3,
    ready: 0.7,
    next: 'Next level',
    tap: 'Tap for the next level',
  } satisfies Omit<OutcomeOptions, 'again'>;
}
