// The end of a round: its stars, its score, and the ways on. And the page that waits for the player.

import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { OutcomeOptions } from '../shared/screens/outcome.ts';
import { GOLD, type Quiz } from './round.ts';
import { CATS, starsFor } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * The place is the number of stars, so there must be one title for each result of `starsFor`, 0 to
 * 3.
 */
const TITLES = ['Better luck next time', 'Well played!', 'Great show!', 'Superstar!'] as const;

/**
 * It leaves out the two ways on, which the caller adds, since they belong to the running round.
 */
export function resultOf(quiz: Quiz): Omit<OutcomeOptions, 'again' | 'menu'> {
  const { correct, round, newBest, bestStreak, bests, catIx } = quiz;
  const stars = starsFor(correct);
  const { id, name, icon } = CATS[catIx]!;
  const best = newBest ? '🎉 New best score!' : `👑 Best ${bests[id]}  ·  ${icon} ${name}`;
  return {
    outcome: stars ? 'won' : 'over',
    title: TITLES[stars]!,
    look: { fill: ['#2f2a8c', '#0d0a3c'], rim: GOLD, letters: { bottom: '#b9c4ff' } },
    stars,
    landing: { first: 0.7, next: 0.35, isArched: true },
    caption: `${correct} of ${round.length} right`,
    // As a function it reads `shown` anew at each call, so the figure can go on counting up while
    // the panel is open.
    figure: () => String(Math.round(quiz.shown)),
    lines: [{ words: best, isNew: newBest }, ...(bestStreak > 1 ? [`🔥 Best streak ${bestStreak}`] : [])],
    ready: 1.4,
    other: 'other categories',
  };
}

export function drawPause(c: Context, { layout }: Quiz): void {
  const { W, H, u } = layout;
  c.fillStyle = 'rgba(2,6,25,0.72)';
  // The shade reaches 20 past each edge, so a picture that is shifted by no more than that shows
  // no bright strip.
  c.fillRect(-20, -20, W + 40, H + 40);
  outlined(c, 'Paused', W / 2, 0.42 * H, 90 * u, { bottom: GOLD });
  const words = Kit.touchFirst() ? 'Tap to carry on' : 'OK to carry on  ·  Back for games';
  write(c, words, W / 2, 0.56 * H, { size: 34 * u, colour: 'rgba(255,255,255,0.85)', room: 0.92 * W });
}
