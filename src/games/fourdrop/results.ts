// The panel at the end of a game: who won, the score, and what can be done now.

import { discIcon } from './discs.ts';
import type { Match } from './match.ts';
import { isAgainstTv, SIDES } from './ways.ts';

interface Words {
  title: string;
  line: string;
  score: string;
  next: string;
}

/** Discs of the winner. */
const discs = ({ moves }: Match) => Math.ceil(moves / 2);

function wordsFor(match: Match, wins: number, isNewWin: boolean): Words {
  const { way, winner, tally, firstTurn } = match;
  const [, red, gold] = tally;
  if (isAgainstTv(way)) {
    return {
      title: ["It's a draw", 'You win!', 'The TV wins'][winner]!,
      line: ['The board is full', `🎉 ${way.name} beaten in ${discs(match)} moves`, 'So close! Try again'][
        winner
      ]!,
      score: `You ${red}  –  ${gold} TV`,
      next: `👑 Wins vs TV: ${wins}${isNewWin ? '  (+1)' : ''}`,
    };
  }
  return {
    title: winner ? `${SIDES[winner].name} wins!` : "It's a draw",
    line: winner ? `Four in a row in ${discs(match)} moves` : 'The board is full',
    score: `Red ${red}  –  ${gold} Gold`,
    next: `${SIDES[firstTurn].name} starts next`,
  };
}

/** What the panel at the end says. */
export function resultOf(match: Readonly<Match>, wins: number, isNewWin: boolean) {
  const { winner, way } = match;
  const { title, line, score, next } = wordsFor(match, wins, isNewWin);
  const colour = winner ? SIDES[winner].colour : '#ffc21a';
  const cheers = winner !== 0 && !(isAgainstTv(way) && winner === 2);
  return {
    outcome: winner === 0 ? 'draw' : cheers ? 'won' : 'lost',
    title,
    ...(winner && { icon: discIcon(winner) }),
    lines: [line, score, { words: next, isNew: isNewWin }],
    look: {
      fill: ['#4a2114', '#170a06'],
      rim: colour,
      letters: { bottom: Kit.shade(colour, 0.35) },
      ...(cheers && { rays: Kit.shade(colour, 0.4) }),
    },
    // Whoever dropped the last disc may still be pressing.
    ready: 2.2,
  } as const;
}
